// What is noted of players, so that the staff can look it up: when they were here.
import { kepGunu } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { DK, GUN, SAAT } from "../yol";
import { gunSay } from "./olcum";

/** Who comes back sooner has not been away. */
export const ARA_MS = 15 * DK;
const SAKLANAN_MS = 7 * GUN;

/** So many parts has a minute: in each of them other players' visits are written down. */
const DILIM = 30;
export const ZIYARET_MS = DK / DILIM;

/** What comes back notes who is here. */
export function ziyaretKur(dunya: Dunya): () => void {
  let sira = 0;
  return () => {
    sira = (sira + 1) % DILIM;
    const simdi = Date.now();
    dunya.islem(() => {
      for (const [id, t] of dunya.gorulenler) if (id % DILIM === sira && t >= simdi - 2 * DK) ziyaretYaz(dunya, id, t);
    });
  };
}
function ziyaretYaz(dunya: Dunya, id: number, t: number): void {
  const h = dunya.oyuncular.get(id);
  if (!h) return;
  const eskiler = dunya.ziyaretler.get(id);
  if (kepGunu(eskiler?.at(-1)?.[1] ?? 0) !== kepGunu(t)) gunSay(dunya, "aktif");
  const dil = dunya.diller.get(id);
  if (dil && dil !== h.dil) dunya.oyuncular.set(id, Object.assign(h, { dil }));
  dunya.ziyaretler.set(
    id,
    uzat(eskiler, t).filter(([, son]) => son > Date.now() - SAKLANAN_MS),
  );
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

/** When today began. Days are those of UTC+3, wherever a player is. */
export const gunBasi = (simdi: number): number => Math.floor((simdi + 3 * SAAT) / GUN) * GUN - 3 * SAAT;
