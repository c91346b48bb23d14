// The map's panel as the armies write into it: who is on the way, what happened, what comes next.
import { h, type Isaret } from "../../shell/isaret";

const panel = () => document.getElementById("panel");

export function panelYaz(icerik: Isaret): void {
  const p = panel();
  if (!p) return;
  p.classList.remove("osgizli");
  p.style.visibility = "";
  p.innerHTML = String(icerik);
}
export function panelBosalt(): void {
  panel()?.replaceChildren();
}
/** A name, what is to be said of it, and the button that can't be pressed while the army acts. */
export function panelSefer(ad: string, yazi: string, ek?: string, dugme = "…"): void {
  panelYaz(
    h`<p><b data-cevirme>${ad}</b>${yazi}${ek && h`<br>${ek}`}</p><button class="bv-altin" id="git" disabled>${dugme}</button>`,
  );
}
/** The text of that button, when it still stands. */
export function gitYaz(yazi: string): void {
  const dugme = panel()?.querySelector("#git");
  if (dugme instanceof HTMLButtonElement && dugme.disabled && dugme.textContent !== yazi) dugme.textContent = yazi;
}
