// The banner of a battle that was fought before the player's eyes.
import type { Figur } from "../../shell/kes";
import "./afis.css";

/** Loaded when the first battle is over. */
let resimler: Promise<Figur[]> | undefined;
export function afisGoster(kazandi: boolean, yazi: string): void {
  resimler ??= Promise.resolve(window.brenvaldFigurler?.("gorsel/afis.webp", 2) ?? []).catch(() => []);
  void resimler.then((r) => goster(r[kazandi ? 0 : 1], kazandi, yazi));
}
function goster(resim: Figur | undefined, kazandi: boolean, yazi: string): void {
  if (!resim) return;
  const afis = document.createElement("div");
  afis.className = `bvafis${kazandi ? "" : " kayip"}`;
  const tuval = document.createElement("canvas");
  [tuval.width, tuval.height] = [resim.width, resim.height];
  tuval.getContext("2d")?.drawImage(resim, 0, 0);
  const b = document.createElement("b");
  b.textContent = yazi;
  afis.append(tuval, b);
  document.body.append(afis);
  setTimeout(() => afis.classList.add("gidiyor"), 2300);
  setTimeout(() => afis.remove(), 2700);
}
