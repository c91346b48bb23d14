// The way home: when the own castle is out of view, a pill shows its direction and distance, and leads there.
import "./pus.css";
import { tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { GORUNME } from "../dunya/koordinat";
import { M } from "./ortak";
import type { Ressam, Sahne } from "./ressam";

/** A distance: 3,4 below ten kilometres, whole ones from there. */
export const kmYaz = (km: number): string => (km < 10 ? km.toFixed(1).replace(".", ",") : tr(km));

let pus: HTMLElement;
let aci: number | undefined;
/** Distance to the castle, and the one that is shown: it counts up to it. */
let hedef = 0;
let gosterilen: number | null = null;
let sayiyor = false;
/** Not with each frame: every new number has the page laid out again. */
const SAY_MS = 80;

function say(): void {
  sayiyor = gosterilen !== null;
  if (gosterilen === null) return;
  gosterilen += (hedef - gosterilen) * 0.3;
  sayiyor = Math.abs(hedef - gosterilen) >= 0.05;
  if (sayiyor) setTimeout(say, SAY_MS);
  else gosterilen = hedef;
  const metin = kmYaz(gosterilen);
  const b = pus.querySelector("b")!;
  if (b.textContent !== metin) b.textContent = metin;
}
function pusGuncelle({ gorus, zd }: Sahne): void {
  if (!M.benim) return;
  const [x, y] = gorus.ekran(M.benim.o);
  if (zd < GORUNME || (x >= 0 && y >= 0 && x <= gorus.W && y <= gorus.H)) {
    if (!pus.hidden) pus.hidden = true; // setting it again would have the page's styles looked at in every frame
    gosterilen = null;
    return;
  }
  const [dx, dy] = [M.benim.o[0] - gorus.kam.x, M.benim.o[1] - gorus.kam.y];
  hedef = Math.hypot(dx, dy);
  gosterilen ??= hedef;
  const yeni = 10 * Math.round((Math.atan2(dy * gorus.mod.egik, dx) * 18) / Math.PI);
  if (yeni !== aci) pus.style.setProperty("--aci", `${yeni}deg`);
  aci = yeni;
  if (pus.hidden) pus.hidden = false;
  if (!sayiyor) say();
}
export const pusRessami: Ressam = { ad: "pus", katman: "sayfa", dunya: "da", ciz: pusGuncelle };

export function ustGuncelle(): void {
  window.bvUstGuncelle?.();
}

export function pusKur(): void {
  pus = document.createElement("button");
  pus.id = "bvpus";
  pus.hidden = true;
  pus.innerHTML = String(h`<i>➤</i><span>Kalen · <b></b> km</span>`);
  pus.onclick = () => window.kalemeDon?.();
  document.body.append(pus);
}
