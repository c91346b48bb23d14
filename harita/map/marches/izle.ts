// The view goes along with an army until a finger takes the map.

import type { Nokta } from "../dunya/koordinat";
import { sinirla } from "../dunya/koordinat";
import { herKareCiz } from "../engine/canli";
import { tuval } from "../engine/cozunurluk";
import { TANI } from "../engine/dokunus-tani";
import { kamGit } from "../engine/gezinme";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { kare } from "./bekle";
import { arkaNokta, konvoyKalan } from "./kayit";
import type { Rota } from "./kayitlar";
import { rotaYer } from "./kirik";

let izlenen: Rota | null = null;

function yeri(r: Rota): Nokta | null {
  const k = M.konvoy;
  if (k?.r === r) return k.kusatma ? null : rotaYer(r, 1 - konvoyKalan(k) / r.saniye).n;
  const e = M.ARKA.find((x) => x.r === r);
  return e ? arkaNokta(e) : null;
}
async function izle(r: Rota): Promise<void> {
  const { kam } = M;
  let [x, y] = [kam.x, kam.y];
  while (izlenen === r) {
    const p = yeri(r);
    if (!p || kam.x !== x || kam.y !== y) break; // somebody else has moved the view: the way home, a coordinate
    [kam.x, kam.y] = p;
    sinirla(M.gorus);
    [x, y] = [kam.x, kam.y];
    herKareCiz(); // the army must move along with the view
    kareIste();
    await kare();
  }
  if (izlenen === r) izlenen = null;
}
export function izleBasla(r: Rota): void {
  const p = yeri(r) ?? r.p[1];
  izlenen = r;
  kamGit(p, () => void izle(r));
}
export function izleKur(): void {
  TANI.izle = () => !!izlenen;
  tuval().addEventListener("pointerdown", () => {
    izlenen = null;
  });
}
