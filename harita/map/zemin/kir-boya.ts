// Woods, fields, ponds, rocks and bushes of the open country. Each is a whole group in one picture, and stands where the noise
// of `desen.ts` wants it, in a grid that is fixed to the world.
import type { Gorus } from "../dunya/koordinat";
import { DENIZ, dagVar, KAR, KAYA, SIK_ORMAN, type SinifIzgara, sinifBul } from "../dunya/sinif";
import { resimCiz } from "../engine/boylar";
import type { Firca, Resim } from "../engine/yuzey";
import { type Bosluk, doluMu, type Elips, ekrandakiler } from "./bosluk";
import { birde, cicek, orman, pay, tarim } from "./desen";
import type { Izler } from "./irmak-boya";

/** Is the view near enough for the country's own shapes? */
export const kirGorunur = (gorus: Gorus): boolean => gorus.zd > 1.5;
/** From far off, where castles are small, the country keeps back: its opacity there, 1 from nearer. */
export const uzakta = (gorus: Gorus, opak: number): number => opak + (1 - opak) * birde((gorus.zd - 4) / 3);

export type KirTuru = "tarla" | "golet" | "koru" | "kaya" | "cali";
export type KirResimleri = Record<KirTuru, Resim[]>;
interface Olcu {
  /** Side lengths of the squares that hold one each, and its width, in km. */
  kare: readonly [number, number];
  en: number;
  /** The share of its picture below its point. */
  alt: number;
  /** How far it leaves the middle of its square, as a share of it. */
  oyna: number;
  /** Its opacity from far off. */
  uzak: number;
  /** Lies on the ground. */
  yassi?: true;
}
/** In this order they take their places. */
const OLCU: Record<KirTuru, Olcu> = {
  tarla: { kare: [10.4, 19], en: 10.4, alt: 0.5, oyna: 0.2, uzak: 0.5, yassi: true },
  golet: { kare: [23, 52], en: 7, alt: 0.5, oyna: 0.45, uzak: 0.5, yassi: true },
  koru: { kare: [7.3, 12.4], en: 10.2, alt: 0.42, oyna: 0.45, uzak: 0.75 },
  kaya: { kare: [12, 27], en: 3.3, alt: 0.35, oyna: 0.45, uzak: 0.5 },
  cali: { kare: [4.6, 9.7], en: 2.3, alt: 0.4, oyna: 0.45, uzak: 0.5 },
};
/** Sizes are steps of this, so that a few copies of each picture serve them all. */
const BOY_ADIM = 0.15;
/** Smaller ones are left out, in window pixels. */
const EN_KUCUK = 18;
/** So far outside of the view stand groups that reach into it, and those to which they give way, in km. */
const KENAR_KM = 13;

/** Which size a group has at a place, 0 for none. `r`: the square's own number. */
function boyu(tur: KirTuru, sinif: SinifIzgara, x: number, y: number, r: number): number {
  const s = sinifBul(sinif, x, y);
  if (s === DENIZ) return 0;
  const t = tarim(sinif, x, y);
  if (tur === "tarla") return t > 0 && r < 0.8 ? 0.8 + 0.3 * r : 0;
  if (tur === "cali") {
    const acik = s !== KAR && s <= SIK_ORMAN && t < -0.05;
    return acik && r < 0.62 && cicek(x, y) > 0.55 - 0.08 * r ? 0.75 + 0.6 * r : 0;
  }
  const w = orman(sinif, x, y);
  if (tur === "koru") {
    const etek = dagVar(sinif, x, y) ? 0.17 : 0; // woods gather at the foot of mountains
    return w + etek > 0 && t < -0.035 ? Math.min(1.1, 0.72 + 4 * (w + etek)) : 0;
  }
  if (w > -0.05 || t > -0.06 || s === KAR) return 0;
  if (tur === "kaya") return r < (s === KAYA ? 0.7 : 0.3) ? 0.7 + r : 0;
  const golet = [0, 0, 0, 0.42, 0.42, 0.12, 0.42, 0, 0];
  return r < golet[s]! ? 0.8 + r : 0;
}
/** Is there sea at the point, or this far from it? */
export const denizeYakin = (sinif: SinifIzgara, x: number, y: number, dx: number, dy: number): boolean =>
  [-1, 0, 1].some((u) => [-1, 0, 1].some((v) => sinifBul(sinif, x + u * dx, y + v * dy) === DENIZ));

interface KirNesnesi {
  /** Row of the world at which it stands. */
  y: number;
  yassi?: true;
  ciz: () => void;
  /** Where no single tree grows for its sake. */
  yer: Elips;
}
export function kirNesneleri(
  c: Firca,
  gorus: Gorus,
  resimler: KirResimleri,
  sinif: SinifIzgara,
  bosluklar: readonly Bosluk[],
  { yollar, dalgasi }: Izler,
): KirNesnesi[] {
  const { W, H, kam, mod } = gorus;
  const ze = kam.z * mod.egik;
  const kenar = KENAR_KM * kam.z;
  const [x0, y0] = gorus.dunya(-kenar, -kenar);
  const [x1, y1] = gorus.dunya(W + kenar, H + kenar);
  const duranlar = ekrandakiler(gorus, bosluklar, 15 * kam.z);
  const yol = yollar.flat();
  const sik = mod.egik > 0.45 ? 0.8 : 1; // seen more from above, rows stand farther apart
  const sonuc: KirNesnesi[] = [];
  const yassilar: Elips[] = [];
  for (const [tur, o] of Object.entries(OLCU) as [KirTuru, Olcu][]) {
    const liste = resimler[tur];
    if (!liste.length || o.en * gorus.zd < EN_KUCUK) continue;
    const opak = uzakta(gorus, o.uzak);
    const no = tur.charCodeAt(0) + 7 * tur.charCodeAt(1);
    const [kx, ky] = [o.kare[0], o.kare[1] * sik];
    for (let j = Math.floor(y0 / ky); j <= Math.floor(y1 / ky); j++)
      for (let i = Math.floor(x0 / kx) - 1; i <= Math.floor(x1 / kx); i++) {
        const x = (i + 0.5 + 0.5 * (j & 1) + o.oyna * (pay(i, j, no) - 0.5)) * kx;
        const y = (j + 0.5 + o.oyna * (pay(i, j, no + 1) - 0.5)) * ky;
        const buyuk = boyu(tur, sinif, x, y, pay(i, j, no + 2));
        if (!buyuk || (tur !== "koru" && dagVar(sinif, x, y))) continue;
        const im = liste[Math.floor(pay(i, j, no + 3) ** 1.3 * liste.length)]!;
        const w = o.en * BOY_ADIM * Math.round(buyuk / BOY_ADIM) * kam.z;
        const h = (w * im.height) / im.width;
        const [ex, ey] = gorus.ekran([x, y]);
        if (Math.abs(dalgasi(ex, ey)) < (o.yassi ? 0.09 : 0.045)) continue;
        if (denizeYakin(sinif, x, y, (0.62 * w) / kam.z, (0.62 * h) / ze)) continue;
        if (doluMu(duranlar, ex, ey, 0.4 * w, 0.34 * h)) continue;
        const [yx, yy] = [Math.max(0.42 * w, 1.3 * kam.z), Math.max(0.36 * h, kam.z)];
        if (yol.some((p) => ((p[0] - ex) / yx) ** 2 + ((p[1] - ey) / yy) ** 2 < 1)) continue;
        if (!o.yassi && doluMu(yassilar, ex, ey, 0.3 * w, 0.25 * h)) continue;
        const k = { x: ex - w / 2, y: ey - (1 - o.alt) * h, w, h };
        const gorunur = k.x < W && k.x + w > 0 && k.y < H && k.y + h > 0;
        const yer = { x: ex, y: ey + (o.alt - 0.5) * h + kam.z, rx: 0.5 * w, ry: 0.5 * h };
        if (o.yassi) yassilar.push(yer);
        sonuc.push({
          y: y + (0.5 * o.alt * h) / ze,
          yassi: o.yassi,
          ciz() {
            if (!gorunur) return;
            c.globalAlpha = opak;
            resimCiz(c, im, k);
            c.globalAlpha = 1;
          },
          yer,
        });
      }
  }
  return sonuc;
}
