// Streams: they run where a wide wave of noise crosses zero, and bend round what stands on the map.
import type { Gorus } from "../dunya/koordinat";
import type { SinifIzgara } from "../dunya/sinif";
import type { Firca } from "../engine/yuzey";
import { type Bosluk, ekrandakiler } from "./bosluk";
import { gurultu, susuz, YATIK } from "./desen";

/** 0 in the middle of a stream. They all run from north to south, so far from one another, and wind on the way. */
const ARA_KM = 75;
function dalga(x: number, y: number): number {
  const yol =
    (x + 0.24 * y) / ARA_KM + 1.5 * gurultu(x / 70, (y * YATIK) / 52, 9) + 0.13 * gurultu(x / 11, (y * YATIK) / 9, 10);
  return Math.sin(Math.PI * yol) / Math.PI;
}
/** How far a stream is, while nothing pushes it aside: below 0.03 the point lies in it. */
export const irmakUzak = (x: number, y: number): number => Math.abs(dalga(x, y));

/** Pixels between the points at which the wave is looked at, on the world's own pixels. */
const ADIM = 24;
const EN_KM = 0.62;
const KALINLIK = 5;
/** From the bank to the water: colour, width, and how far down it lies. */
const KATLAR = [
  ["rgba(30,96,48,.28)", 2, 0],
  ["#cdbd84", 1.3, 0.03],
  ["#2f8fb4", 1, 0],
  ["#4db9d6", 0.78, 0.1],
] as const;

/** Things push: each adds a bump to the wave, with the sign that the wave has in the thing's middle. */
function itenler(gorus: Gorus, bosluklar: readonly Bosluk[], en: number, ox: number, oy: number) {
  const { z } = gorus.kam;
  return ekrandakiler(gorus, bosluklar, 2 * ADIM, 2).flatMap((b) => {
    const v = dalga((b.x - ox) / z, (b.y - oy) / (z * gorus.mod.egik));
    if (Math.abs(v) > 0.28) return [];
    return [{ x: b.x, y: b.y, rx: 1.7 * b.rx + 1.5 * en, ry: 1.7 * b.ry + 1.5 * en, yon: v < 0 ? -0.6 : 0.6 }];
  });
}

export function irmaklariCiz(
  c: Firca,
  gorus: Gorus,
  sinif: SinifIzgara,
  bosluklar: readonly Bosluk[],
  opak: number,
): void {
  const { W, H, kam, mod, dpr } = gorus;
  const en = Math.max(EN_KM * kam.z, 2.2 * dpr);
  const ze = kam.z * mod.egik;
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  const [i0, j0] = [Math.floor(-ox / ADIM) - 2, Math.floor(-oy / ADIM) - 2];
  const [n, m] = [Math.ceil(W / ADIM) + 5, Math.ceil(H / ADIM) + 5];
  const iten = itenler(gorus, bosluklar, en, ox, oy);
  const f = new Float32Array(n * m);
  let [az, cok] = [1, -1];
  for (let j = 0, k = 0; j < m; j++)
    for (let i = 0; i < n; i++, k++) {
      const [px, py] = [(i0 + i) * ADIM, (j0 + j) * ADIM];
      let v = dalga(px / kam.z, py / ze);
      for (const t of iten) {
        const u = ((px + ox - t.x) / t.rx) ** 2 + ((py + oy - t.y) / t.ry) ** 2;
        if (u < 1) v += t.yon * (1 - u) ** 2;
      }
      f[k] = v;
      az = Math.min(az, v);
      cok = Math.max(cok, v);
    }
  if (az > 0 || cok < 0) return;

  // The line where the wave is zero, square by square, in a few widths.
  const yollar = Array.from({ length: KALINLIK }, () => new Path2D());
  const x = (i: number) => (i0 + i) * ADIM + ox;
  const y = (j: number) => (j0 + j) * ADIM + oy;
  for (let j = 0; j < m - 1; j++)
    for (let i = 0; i < n - 1; i++) {
      const k = j * n + i;
      const [p, q, r, s] = [f[k]!, f[k + 1]!, f[k + n + 1]!, f[k + n]!];
      if (p < 0 === q < 0 && q < 0 === r < 0 && r < 0 === s < 0) continue;
      const uc: [number, number][] = [];
      if (p < 0 !== q < 0) uc.push([x(i + p / (p - q)), y(j)]);
      if (q < 0 !== r < 0) uc.push([x(i + 1), y(j + q / (q - r))]);
      if (s < 0 !== r < 0) uc.push([x(i + s / (s - r)), y(j + 1)]);
      if (p < 0 !== s < 0) uc.push([x(i), y(j + p / (p - s))]);
      const [wx, wy] = [((i0 + i) * ADIM) / kam.z, ((j0 + j) * ADIM) / ze];
      const kuru = susuz(sinif, wx, wy);
      if (kuru > 0.5) continue;
      const kalin = KALINLIK * gurultu(wx / 9, (wy * YATIK) / 9, 12) * (1 - 2 * kuru); // dries up towards desert and snow
      const yol = yollar[Math.min(KALINLIK - 1, Math.floor(kalin))]!;
      for (let u = 0; u + 1 < uc.length; u += 2) {
        yol.moveTo(...uc[u]!);
        yol.lineTo(...uc[u + 1]!);
      }
    }
  c.save();
  c.lineCap = c.lineJoin = "round";
  c.globalAlpha = opak;
  for (const [renk, kat, kay] of KATLAR) {
    c.strokeStyle = renk;
    c.setTransform(1, 0, 0, 1, 0, kay * en);
    for (const [i, yol] of yollar.entries()) {
      c.lineWidth = kat * en * (0.7 + 0.16 * i);
      c.stroke(yol);
    }
  }
  c.restore();
}
