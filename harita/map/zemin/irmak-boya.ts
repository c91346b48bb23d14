// Streams and the bridges over them. A stream runs where a wide wave of noise crosses zero, and bends round what stands on the map.
import type { Gorus } from "../dunya/koordinat";
import { DENIZ, type SinifIzgara, sinifBul } from "../dunya/sinif";
import type { Firca } from "../engine/yuzey";
import { type Bosluk, ekrandakiler } from "./bosluk";
import { birde, gurultu, susuz, YATIK } from "./desen";
import { type Patika, patikaEni } from "./patika-boya";

/** 0 in the middle of a stream. They all run from north to south, so far from one another, and wind on the way. */
const ARA_KM = 75;
function dalga(x: number, y: number): number {
  const yol =
    (x + 0.24 * y) / ARA_KM + 1.5 * gurultu(x / 70, (y * YATIK) / 52, 9) + 0.13 * gurultu(x / 11, (y * YATIK) / 9, 10);
  return Math.sin(Math.PI * yol) / Math.PI;
}
/** Pixels between the points at which the wave is looked at, on the world's own pixels. */
const adimi = ({ dpr }: Gorus): number => (dpr < 1.5 ? 10 : 16);
const EN_KM = 0.62;
const KALINLIK = 5;
/** From the bank to the water: colour, width, and how far down it lies. */
const KATLAR = [
  ["rgba(30,96,48,.28)", 2, 0],
  ["#cdbd84", 1.3, 0.03],
  ["#2f8fb4", 1, 0],
  ["#4db9d6", 0.78, 0.1],
] as const;

const irmakEni = ({ kam, dpr }: Gorus) => Math.max(EN_KM * kam.z, 2.2 * dpr);

/** So far outside of the view somebody asks for the wave, in km. */
const KENAR_KM = 9;
/** The wave at a point of the surface. Nearer to 0 than 0.03 lies a stream. */
export type Akis = (x: number, y: number) => number;
/** Things push: each adds a bump to the wave, with the sign that the wave has in the thing's middle. */
export function akis(gorus: Gorus, bosluklar: readonly Bosluk[]): Akis {
  const { z } = gorus.kam;
  const ze = z * gorus.mod.egik;
  const en = irmakEni(gorus);
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  const itenler = ekrandakiler(gorus, bosluklar, KENAR_KM * z + 1.5 * en, 1.7).flatMap((b) => {
    const v = dalga((b.x - ox) / z, (b.y - oy) / ze);
    if (Math.abs(v) > 0.28) return [];
    return [{ x: b.x, y: b.y, rx: 1.7 * b.rx + 1.5 * en, ry: 1.7 * b.ry + 1.5 * en, yon: v < 0 ? -0.6 : 0.6 }];
  });
  return (x, y) => {
    let v = dalga((x - ox) / z, (y - oy) / ze);
    for (const t of itenler) {
      const u = ((x - t.x) / t.rx) ** 2 + ((y - t.y) / t.ry) ** 2;
      if (u < 1) v += t.yon * (1 - u) ** 2;
    }
    return v;
  };
}

/** What runs through a view: whatever grows there stays off it. */
export interface Izler {
  yollar: readonly Patika[];
  dalgasi: Akis;
}

/** Where water runs at a point: 0 for good, 1 for none. Streams dry up towards desert and snow, and small islands have none. */
function kuruluk(sinif: SinifIzgara, x: number, y: number): number {
  const ada = [-1, 1].every(
    (u) => sinifBul(sinif, x + 20 * u, y) === DENIZ && sinifBul(sinif, x, y + 34 * u) === DENIZ,
  );
  return ada ? 1 : birde(2 * susuz(sinif, x, y));
}

/** A point of the line, and the way that the line runs there. */
interface Uc {
  x: number;
  y: number;
  tx: number;
  ty: number;
}
function egriEkle(yol: Path2D, a: Uc, b: Uc): void {
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const u = Math.hypot(dx, dy) / 3;
  const [p, q] = [a, b].map(({ tx, ty }) => (tx * dx + ty * dy < 0 ? -u : u)) as [number, number];
  yol.moveTo(a.x, a.y);
  yol.bezierCurveTo(a.x + p * a.tx, a.y + p * a.ty, b.x - q * b.tx, b.y - q * b.ty, b.x, b.y);
}

export function irmaklariCiz(c: Firca, gorus: Gorus, sinif: SinifIzgara, { dalgasi }: Izler, opak: number): void {
  const { W, H, kam, mod } = gorus;
  const en = irmakEni(gorus);
  const adim = adimi(gorus);
  const ze = kam.z * mod.egik;
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  const [i0, j0] = [Math.floor(-ox / adim) - 3, Math.floor(-oy / adim) - 3];
  const [n, m] = [Math.ceil(W / adim) + 7, Math.ceil(H / adim) + 7];
  const f = new Float32Array(n * m);
  let [az, cok] = [1, -1];
  for (let j = 0, k = 0; j < m; j++)
    for (let i = 0; i < n; i++, k++) {
      const v = dalgasi((i0 + i) * adim + ox, (j0 + j) * adim + oy);
      f[k] = v;
      az = Math.min(az, v);
      cok = Math.max(cok, v);
    }
  if (az > 0 || cok < 0) return;

  // The line where the wave is zero, square by square, in a few widths. Two squares see the same slope in the point that they
  // share, and so the line runs on without a corner.
  const yollar = Array.from({ length: KALINLIK }, () => new Path2D());
  const uc = (k: number, yon: number): Uc => {
    const t = f[k]! / (f[k]! - f[k + yon]!);
    const egim = (d: number) => (1 - t) * (f[k + d]! - f[k - d]!) + t * (f[k + yon + d]! - f[k + yon - d]!);
    const [x, y] = [(k % n) + (yon === 1 ? t : 0), Math.floor(k / n) + (yon === 1 ? 0 : t)];
    const [gx, gy] = [egim(1), egim(n)];
    const u = Math.hypot(gx, gy) || 1;
    return { x: (i0 + x) * adim + ox, y: (j0 + y) * adim + oy, tx: -gy / u, ty: gx / u };
  };
  for (let j = 1; j < m - 2; j++)
    for (let i = 1; i < n - 2; i++) {
      const k = j * n + i;
      const [p, q, r, s] = [f[k]! < 0, f[k + 1]! < 0, f[k + n + 1]! < 0, f[k + n]! < 0];
      if (p === q && q === r && r === s) continue;
      const uclar: Uc[] = [];
      if (p !== q) uclar.push(uc(k, 1));
      if (q !== r) uclar.push(uc(k + 1, n));
      if (s !== r) uclar.push(uc(k + n, 1));
      if (p !== s) uclar.push(uc(k, n));
      const [wx, wy] = [((i0 + i) * adim) / kam.z, ((j0 + j) * adim) / ze];
      const kuru = kuruluk(sinif, wx, wy);
      if (kuru === 1) continue;
      const kalin = KALINLIK * gurultu(wx / 9, (wy * YATIK) / 9, 12) * (1 - kuru);
      const yol = yollar[Math.min(KALINLIK - 1, Math.floor(kalin))]!;
      for (let u = 0; u + 1 < uclar.length; u += 2) egriEkle(yol, uclar[u]!, uclar[u + 1]!);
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

/** A wooden bridge wherever a path crosses a stream. */
export function kopruleriCiz(c: Firca, gorus: Gorus, sinif: SinifIzgara, { yollar, dalgasi }: Izler): void {
  const boy = 0.95 * irmakEni(gorus);
  const en = 1.5 * patikaEni(gorus);
  for (const yol of yollar)
    for (let i = 1; i < yol.length; i++) {
      const [[ax, ay], [bx, by]] = [yol[i - 1]!, yol[i]!];
      const [p, q] = [dalgasi(ax, ay), dalgasi(bx, by)];
      if (p < 0 === q < 0) continue;
      const t = p / (p - q);
      const [x, y] = [ax + t * (bx - ax), ay + t * (by - ay)];
      if (x < -2 * boy || x > gorus.W + 2 * boy || y < -2 * boy || y > gorus.H + 2 * boy) continue;
      if (kuruluk(sinif, ...gorus.dunya(x, y)) === 1) continue;
      kopru(c, x, y, Math.atan2(by - ay, bx - ax), boy, en);
    }
}
/** `boy`: half its length. */
function kopru(c: Firca, x: number, y: number, yon: number, boy: number, en: number): void {
  c.save();
  c.lineCap = "butt";
  const kat = (renk: string, kalin: number, asagi: number, yana = 0) => {
    c.setTransform(1, 0, 0, 1, x, y + asagi * en);
    c.rotate(yon);
    c.strokeStyle = renk;
    c.lineWidth = kalin * en;
    c.beginPath();
    c.moveTo(-boy, yana * en);
    c.lineTo(boy, yana * en);
    c.stroke();
  };
  kat("rgba(16,52,70,.4)", 1.1, 0.28);
  kat("#7a4a2a", 1.1, 0.1);
  kat("#a9683a", 1, 0);
  c.setLineDash([0.24 * en, 0.07 * en]);
  kat("#cf9257", 0.94, 0);
  c.setLineDash([]);
  for (const yan of [-0.5, 0.5]) kat("#8a5630", 0.16, -0.12, yan);
  c.restore();
}
