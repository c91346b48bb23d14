// Streams and the bridges over them. A stream runs where a wide wave of noise crosses zero, and bends round what stands on the map.
import type { Gorus } from "../dunya/koordinat";
import { DENIZ, type SinifIzgara, sinifBul } from "../dunya/sinif";
import type { Firca } from "../engine/yuzey";
import { type Bosluk, ekrandakiler } from "./bosluk";
import { birde, dalga, gurultu, susuz, YATIK } from "./desen";
import { type Patika, patikaEni } from "./patika-boya";

/** Pixels between the points at which the wave is looked at, on the world's own pixels. */
const adimi = ({ dpr }: Gorus): number => (dpr < 1.5 ? 10 : 16);
const EN_KM = 0.62;
/** From the bank to the water: colour, width, and how far down it lies. */
const KATLAR = [
  ["rgba(30,96,48,.28)", 2, 0],
  ["#cdbd84", 1.3, 0.03],
  ["#3a9fd6", 1, 0],
  ["#62c2ee", 0.78, 0.1],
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

/** A point of the line: the way that the stream runs there, and half its width. */
interface Uc {
  x: number;
  y: number;
  tx: number;
  ty: number;
  en: number;
}
/** The piece of a stream between two points, `kat` times as wide. All pieces turn the same way round, so they melt into one. */
function parcaEkle(yol: Path2D, a: Uc, b: Uc, kat: number): void {
  const u = Math.hypot(b.x - a.x, b.y - a.y) / 3;
  const [pa, pb] = [kat * a.en, kat * b.en];
  const [ax, ay, bx, by] = [a.ty * pa, -a.tx * pa, b.ty * pb, -b.tx * pb];
  const [ux, uy, vx, vy] = [a.tx * u, a.ty * u, b.tx * u, b.ty * u];
  yol.moveTo(a.x + ax, a.y + ay);
  yol.bezierCurveTo(a.x + ax + ux, a.y + ay + uy, b.x + bx - vx, b.y + by - vy, b.x + bx, b.y + by);
  yol.lineTo(b.x - bx, b.y - by);
  yol.bezierCurveTo(b.x - bx - vx, b.y - by - vy, a.x - ax + ux, a.y - ay + uy, a.x - ax, a.y - ay);
  yol.closePath();
}

/** The line where the wave is zero, square by square. */
function cizgi(gorus: Gorus, sinif: SinifIzgara, { dalgasi }: Izler): [Uc, Uc][] {
  const { W, H, kam, mod } = gorus;
  const en = irmakEni(gorus);
  const adim = adimi(gorus);
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  const [i0, j0] = [Math.floor(-ox / adim) - 3, Math.floor(-oy / adim) - 3];
  const [n, m] = [Math.ceil(W / adim) + 7, Math.ceil(H / adim) + 7];
  const f = new Float32Array(n * m);
  for (let j = 0, k = 0; j < m; j++)
    for (let i = 0; i < n; i++, k++) f[k] = dalgasi((i0 + i) * adim + ox, (j0 + j) * adim + oy);

  /** Where the line cuts the side from one sample to the next. Both squares of the side see the same point, way and width. */
  const uc = (k: number, yon: number): Uc => {
    const t = f[k]! / (f[k]! - f[k + yon]!);
    const egim = (d: number) => (1 - t) * (f[k + d]! - f[k - d]!) + t * (f[k + yon + d]! - f[k + yon - d]!);
    const x = (i0 + (k % n) + (yon === 1 ? t : 0)) * adim;
    const y = (j0 + Math.floor(k / n) + (yon === 1 ? 0 : t)) * adim;
    const [gx, gy] = [egim(1), egim(n)];
    const u = Math.hypot(gx, gy) || 1;
    const [wx, wy] = [x / kam.z, y / (kam.z * mod.egik)];
    const kalin = (0.7 + 0.64 * gurultu(wx / 9, (wy * YATIK) / 9, 12)) * (1 - kuruluk(sinif, wx, wy));
    return { x: x + ox, y: y + oy, tx: -gy / u, ty: gx / u, en: (kalin * en) / 2 };
  };
  const sonuc: [Uc, Uc][] = [];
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
      for (let u = 0; u + 1 < uclar.length; u += 2) {
        const [a, b] = [uclar[u]!, uclar[u + 1]!];
        if (a.en + b.en > 0) sonuc.push((b.x - a.x) * a.tx + (b.y - a.y) * a.ty < 0 ? [b, a] : [a, b]);
      }
    }
  return sonuc;
}

export function irmaklariCiz(c: Firca, gorus: Gorus, sinif: SinifIzgara, izler: Izler, opak: number): void {
  const parcalar = cizgi(gorus, sinif, izler);
  if (!parcalar.length) return;
  const en = irmakEni(gorus);
  c.save();
  c.globalAlpha = opak;
  for (const [renk, kat, kay] of KATLAR) {
    const yol = new Path2D();
    for (const [a, b] of parcalar) parcaEkle(yol, a, b, kat);
    c.fillStyle = renk;
    c.setTransform(1, 0, 0, 1, 0, kay * en);
    c.fill(yol);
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
