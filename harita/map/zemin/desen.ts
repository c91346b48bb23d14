// What the open country looks like at a point: noise that is fixed to the world, so that every device and every neighbouring
// tile shows the same woods, farmland, meadows and hills.
import { DUNYA } from "../dunya/koordinat";
import { SINIF_H, SINIF_W, type SinifIzgara } from "../dunya/sinif";

/** A repeatable number in [0, 1) for a grid point. */
export function pay(x: number, y: number, tohum: number): number {
  let n = (Math.imul(x, 374761393) + Math.imul(y, 668265263) + Math.imul(tohum, 974634777)) | 0;
  n = Math.imul(n ^ (n >>> 13), 1274126177);
  return ((n ^ (n >>> 16)) >>> 0) / 4294967296;
}
/** The same, running on between the grid's points. */
export function gurultu(x: number, y: number, tohum: number): number {
  const i = Math.floor(x);
  const j = Math.floor(y);
  const u = x - i;
  const v = y - j;
  const a = u * u * (3 - 2 * u);
  const b = v * v * (3 - 2 * v);
  const p = pay(i, j, tohum);
  const q = pay(i, j + 1, tohum);
  return (p + (pay(i + 1, j, tohum) - p) * a) * (1 - b) + (q + (pay(i + 1, j + 1, tohum) - q) * a) * b;
}
export const birde = (v: number): number => (v < 0 ? 0 : Math.min(v, 1));

/** The camera looks along the ground and squashes it: what is stretched from north to south as much looks round. */
export const YATIK = 0.42;
/** Two waves, turned because such noise runs visibly along its axes; `km`: length of the longer one. */
function desen(x: number, y: number, km: number, tohum: number): number {
  const u = (0.8 * x - 0.6 * YATIK * y) / km;
  const v = (0.6 * x + 0.8 * YATIK * y) / km;
  return 0.66 * gurultu(u, v, tohum) + 0.34 * gurultu(2.7 * u + 5, 2.7 * v, tohum + 1);
}

/** From which value of their noise on woods and farmland lie, by land class; above 1: never. */
const ORMAN = [0.7, 1.2, 0.66, 0.48, 0.59, 0.7, 0.42, 1.2, 1.2];
const TARIM = [0.72, 1.2, 0.9, 0.7, 0.61, 0.59, 0.9, 1.2, 1.2];
/** Snow and desert, where no stream runs. */
const SUSUZ = [0, 1, 0, 0, 0, 0, 0, 1, 0.3];

const SINIF_KM = (DUNYA.x1 - DUNYA.x0) / SINIF_W;
/** A value of the land classes, running on between the middles of their squares: their edges would draw rectangles. */
function sinifta(tablo: readonly number[], sinif: SinifIzgara, x: number, y: number): number {
  const u = (x - DUNYA.x0) / SINIF_KM - 0.5;
  const v = (y - DUNYA.y0) / SINIF_KM - 0.5;
  const i = Math.max(0, Math.min(SINIF_W - 2, Math.floor(u)));
  const j = Math.max(0, Math.min(SINIF_H - 2, Math.floor(v)));
  const a = birde(u - i);
  const b = birde(v - j);
  const k = j * SINIF_W + i;
  const ust = tablo[sinif[k]!]! * (1 - a) + tablo[sinif[k + 1]!]! * a;
  const alt = tablo[sinif[k + SINIF_W]!]! * (1 - a) + tablo[sinif[k + SINIF_W + 1]!]! * a;
  return ust * (1 - b) + alt * b;
}

/** Above 0 in woods, and more the deeper in them; `tarim` the same for farmland. */
export const orman = (sinif: SinifIzgara, x: number, y: number): number =>
  desen(x, y, 21, 1) - sinifta(ORMAN, sinif, x, y);
export const tarim = (sinif: SinifIzgara, x: number, y: number): number =>
  desen(x, y, 33, 3) - sinifta(TARIM, sinif, x, y);
export const susuz = (sinif: SinifIzgara, x: number, y: number): number => sinifta(SUSUZ, sinif, x, y);
/** Above about a half flowers grow. */
export const cicek = (x: number, y: number): number => desen(x, y, 11, 5);
/** 1 in hilly country, 0 on the plains between. */
const tepelik = (x: number, y: number): number => birde((desen(x, y, 46, 7) - 0.46) / 0.16);

const TEPE_KM = 8.5;
/** Domes end here: none that is farther than the neighbouring squares can reach in. */
const TEPE_UZAK = 0.72;
/** How the light from the upper left falls on the hills: above 0 lit, below in shade. They are low domes that lean on one another. */
export function tepeIsigi(x: number, y: number): number {
  const guc = tepelik(x, y);
  if (!guc) return 0;
  const w = y * YATIK;
  const u = x / TEPE_KM + 0.5 * gurultu(x / 10, w / 10, 74);
  const v = (1.5 * w) / TEPE_KM + 0.5 * gurultu(x / 10 + 9, w / 10, 75);
  const i = Math.floor(u);
  const j = Math.floor(v);
  // The nearest dome, with the way to its top, and how far the next one is.
  let en = TEPE_UZAK;
  let en2 = TEPE_UZAK;
  let dx = 0;
  let dy = 0;
  for (let b = j - 1; b <= j + 1; b++)
    for (let a = i - 1; a <= i + 1; a++) {
      const r = pay(a, b, 73);
      const p = u - a - 0.1 - 0.8 * pay(a, b, 71);
      const q = v - b - 0.1 - 0.8 * pay(a, b, 72);
      const d = (p * p + q * q) * (0.6 + 1.5 * r * r);
      if (d < en) {
        en2 = en;
        en = d;
        dx = p;
        dy = q;
      } else if (d < en2) en2 = d;
    }
  const sirt = birde((en2 - en) / 0.26); // soft where two meet
  return -guc * (0.62 * dx + 0.78 * dy) * sirt;
}

/** 0 in the middle of a stream. They all run from north to south, so far from one another, and wind on the way. */
const ARA_KM = 75;
export function dalga(x: number, y: number): number {
  const yol =
    (x + 0.24 * y) / ARA_KM + 1.5 * gurultu(x / 70, (y * YATIK) / 52, 9) + 0.13 * gurultu(x / 11, (y * YATIK) / 9, 10);
  return Math.sin(Math.PI * yol) / Math.PI;
}
/** Does a stream run at or near the point, as long as nothing pushes it aside? */
export const irmakta = (x: number, y: number): boolean => Math.abs(dalga(x, y)) < 0.045;
