// What is noted of players, so that the staff can look it up: when they were here.
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { DK, GUN } from "../yol";

/** Who comes back sooner has not been away. */
const ARA_MS = 15 * DK;
const SAKLANAN_MS = 7 * GUN;

/** Runs every minute. */
export function ziyaretleriYaz(dunya: Dunya): void {
  const simdi = Date.now();
  for (const [id, t] of dunya.gorulenler) {
    if (t < simdi - 2 * DK || !dunya.oyuncular.has(id)) continue;
    dunya.ziyaretler.set(
      id,
      uzat(dunya.ziyaretler.get(id), t).filter(([, son]) => son > simdi - SAKLANAN_MS),
    );
  }
}
function uzat(eskiler: [number, number][] = [], t: number): [bas: number, son: number][] {
  const son = eskiler.at(-1);
  return son && t - son[1] < ARA_MS ? [...eskiler.slice(0, -1), [son[0], Math.max(t, son[1])]] : [...eskiler, [t, t]];
}
/** His visits of a week up to this moment, the newest first. */
export function ziyaretleri(dunya: Dunya, h: Oyuncu): [bas: number, son: number][] {
  const t = dunya.gorulenler.get(h.id);
  const eskiler = dunya.ziyaretler.get(h.id);
  return (t ? uzat(eskiler, t) : (eskiler ?? [])).filter(([, son]) => son > Date.now() - SAKLANAN_MS).reverse();
}
