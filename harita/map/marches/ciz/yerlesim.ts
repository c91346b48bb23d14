// How large the figures of a column are and how far apart: small near both ends of the road, full in between. Pure.

const smooth = (w: number) => w * w * (3 - 2 * w);
const arasi01 = (x: number) => Math.min(1, Math.max(0, x));
const KUCUK_SN = 7;
const BUYUME_SN = 4;

export interface Toplanma {
  /** Pixels a unit, on the way and at the two ends. */
  n: number;
  bas: number;
  son: number;
  /** Seconds since the head left, and until the army has arrived. */
  gecen: number;
  kalan: number;
  /** Pixels the column walks in a second. */
  hiz: number;
  /** Rows leave a castle one after the other; else all set out at once. */
  cikar: boolean;
  /** How long the column is that walks into a castle row by row; else all arrive at once. */
  girer?: number;
}
/** The size of a figure so many pixels behind the head, as a share of the full one. */
export function boyPayi(t: Toplanma, geri: number): number {
  const ciktigi = t.gecen - (t.cikar ? geri / t.hiz : 0);
  const varacagi = t.kalan - (t.girer ? (t.girer - geri) / t.hiz : 0);
  const w = smooth(arasi01((Math.min(ciktigi, varacagi) - KUCUK_SN) / BUYUME_SN));
  // A short way leaves no time to grow: in its middle one end's size goes over into the other's.
  const sure = Math.min(BUYUME_SN, Math.max(0.1, ciktigi + varacagi));
  const orta = smooth(arasi01(0.5 + (ciktigi - varacagi) / (2 * sure)));
  const hedef = Math.min(t.n, t.bas + (t.son - t.bas) * orta);
  return (hedef + (t.n - hedef) * w) / t.n;
}

/** The rows' places behind the head when their figures shrink: the gaps shrink with them. */
export function siralar(boyunca: readonly number[], pay: (a: number) => number): Map<number, number> {
  const sira = [...new Set(boyunca)].sort((a, b) => b - a);
  let yer = new Map(sira.map((a) => [a, a]));
  for (let tur = 0; tur < 2; tur++) {
    const yeni = new Map([[sira[0]!, sira[0]!]]);
    for (let i = 1; i < sira.length; i++) {
      const [once, a] = [sira[i - 1]!, sira[i]!];
      const [p, q] = [pay(yer.get(once)!), pay(yer.get(a)!)];
      yeni.set(a, yeni.get(once)! + (a - once) * (i === 1 ? Math.max(p, q) : (p + q) / 2));
    }
    yer = yeni;
  }
  return yer;
}
