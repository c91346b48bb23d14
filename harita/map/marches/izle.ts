// The view goes along with an army until a finger takes the map.
import { tuval } from "../engine/cozunurluk";
import { kamGit } from "../engine/gezinme";
import { bakisIste } from "../engine/kare";
import { sinirla } from "../engine/koordinat";
import { M, type Nokta, type Rota } from "../engine/ortak";
import { kare } from "./bekle";
import { arkaNokta, konvoyKalan } from "./kayit";
import { rotaYer } from "./kirik";

let izlenen: Rota | null = null;

function yeri(r: Rota): Nokta | null {
  const k = M.konvoy;
  if (k?.r === r) return k.kusatma ? null : rotaYer(r, 1 - konvoyKalan(k) / r.saniye).n;
  const e = M.ARKA.find((x) => x.r === r);
  return e ? arkaNokta(e) : null;
}
async function izle(r: Rota): Promise<void> {
  while (izlenen === r) {
    const p = yeri(r);
    if (!p) break;
    [M.kam.x, M.kam.y] = p;
    sinirla(M.gorus);
    bakisIste();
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
  tuval().addEventListener("pointerdown", () => {
    izlenen = null;
  });
}
