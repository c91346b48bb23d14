// What hangs at the left under the top bar: one column, so that no strip ever lies on another.
import "./serit.css";

/** From the top: threats to the player and to his allies, the island that the player stands on, the armies of castle and map. */
const SIRA = ["bvgelen", "bvsaldiri", "adaserit", "bvsfk", "seferler"];

/** Puts a strip in its place of the column. It leaves by `remove()`. */
export function ustSerit(serit: HTMLElement): void {
  let sutun = document.getElementById("bvseritler");
  if (!sutun) {
    sutun = document.createElement("div");
    sutun.id = "bvseritler";
    document.body.append(sutun);
  }
  serit.style.order = String(SIRA.indexOf(serit.id));
  if (serit.parentElement !== sutun) sutun.append(serit);
}
