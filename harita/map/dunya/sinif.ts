// The land classes of the world: one byte for every 6 × 6 km. Everybody who asks what the ground is at a point, on the
// page, in the tile worker and on the game server, asks here.
import { DUNYA } from "./koordinat";
import { sinPay } from "./tohum";

export const SINIF_W = 3740;
export const SINIF_H = 1952;
export const DENIZ = 0;
export const KAR = 1;
export const KAYA = 2;
export const SIK_ORMAN = 6;
export const COL = 7;
export const TUNDRA = 8;

/** Bytes from north to south, each row from west to east. */
export type SinifIzgara = Uint8Array;

/** The class at a point; outside the world is sea. */
export function sinifBul(izgara: SinifIzgara, x: number, y: number): number {
  const { x0, y0, x1, y1 } = DUNYA;
  const sutun = Math.floor(((x - x0) / (x1 - x0)) * SINIF_W);
  const satir = Math.floor(((y - y0) / (y1 - y0)) * SINIF_H);
  if (!(sutun >= 0 && satir >= 0 && sutun < SINIF_W && satir < SINIF_H)) return DENIZ;
  return izgara[satir * SINIF_W + sutun]!;
}

// Mountains

/** At most one mountain stands in each square of this many km. */
export const DAG_ARALIK = 60;
interface Dag {
  wx: number;
  wy: number;
  r: number;
  r2: number;
}
export function dagHucre(izgara: SinifIzgara, i: number, j: number): Dag | null {
  const r = sinPay(41.3 * i + 289.1 * j);
  if (r > 0.4) return null;
  const r2 = sinPay(97.7 * i + 59.9 * j);
  const wx = (i + 0.25 + 1.2 * r) * DAG_ARALIK;
  const wy = (j + 0.25 + 0.5 * r2) * DAG_ARALIK;
  const sinif = sinifBul(izgara, wx, wy);
  return sinif === KAR || sinif === KAYA ? { wx, wy, r, r2 } : null;
}

/** The mountains of a grid by square, as far as somebody has asked: the world's generation does so several million times. */
const daglar = new WeakMap<SinifIzgara, Map<number, Dag | null>>();

/** Whether a mountain stands at or near a point. */
export function dagVar(izgara: SinifIzgara, x: number, y: number): boolean {
  let tablo = daglar.get(izgara);
  if (!tablo) {
    tablo = new Map();
    daglar.set(izgara, tablo);
  }
  const a = Math.floor(x / DAG_ARALIK);
  const b = Math.floor(y / DAG_ARALIK);
  for (let i = a - 1; i <= a + 1; i++)
    for (let j = b - 1; j <= b + 1; j++) {
      const no = i * 1024 + j;
      let dag = tablo.get(no);
      if (dag === undefined) {
        dag = dagHucre(izgara, i, j);
        tablo.set(no, dag);
      }
      if (dag && Math.abs(dag.wx - x) < 26 && Math.abs(dag.wy - y) < 18) return true;
    }
  return false;
}
