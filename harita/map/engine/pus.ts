// The way home: when the own castle is out of view, a pill shows its direction and distance, and leads there.
import "./pus.css";
import { tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { GORUNME } from "../dunya/koordinat";
import { M } from "./ortak";
import type { Ressam, Sahne } from "./ressam";

/** 3,4 below ten kilometres, whole ones from there. */
export const pusKm = (km: number): string => (km < 10 ? km.toFixed(1).replace(".", ",") : tr(km));

let pus: HTMLElement;
/** Distance to the castle, and the one that is shown: it counts up to it. */
let hedef = 0;
let gosterilen: number | null = null;
let sayiyor = false;

function say(): void {
  sayiyor = gosterilen !== null;
  if (gosterilen === null) return;
  gosterilen += (hedef - gosterilen) * 0.07;
  sayiyor = Math.abs(hedef - gosterilen) >= 0.05;
  if (sayiyor) requestAnimationFrame(say);
  else gosterilen = hedef;
  const metin = pusKm(gosterilen);
  const b = pus.querySelector("b")!;
  if (b.textContent !== metin) b.textContent = metin;
}
function pusGuncelle({ gorus, zd }: Sahne): void {
  if (!M.benim) return;
  const [x, y] = gorus.ekran(M.benim.o);
  if (zd < GORUNME || (x >= 0 && y >= 0 && x <= gorus.W && y <= gorus.H)) {
    pus.hidden = true;
    gosterilen = null;
    return;
  }
  const [dx, dy] = [M.benim.o[0] - gorus.kam.x, M.benim.o[1] - gorus.kam.y];
  hedef = Math.hypot(dx, dy);
  gosterilen ??= hedef;
  const aci = 10 * Math.round((Math.atan2(dy * gorus.mod.egik, dx) * 18) / Math.PI);
  pus.style.setProperty("--aci", `${aci}deg`);
  pus.hidden = false;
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
