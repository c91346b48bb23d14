// The road of an army on the map: two rails with chevrons that run in its direction, broken off at castles.
import { kaleCizimi } from "../../engine/kale-duzen";
import type { Yuruyen } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import { YOL_SAVAS, yolTuru } from "../yol";
import { kavgaliMi, kavgaYeri, YATIK } from "./kavga-yeri";
import type { KoseYol, YolNoktasi } from "./kose-yol";

/** An ellipse that a drawing leaves out. */
type Delik = readonly [x: number, y: number, rx: number, ry: number];

/** No road is drawn over the castles at its ends, nor where its army fights or has fought. */
export function yolDelik(s: Sahne, { r, donus, diger }: Yuruyen): Delik[] {
  const kaleler = r.p.flatMap((o): Delik[] => {
    const k = kaleCizimi(o, s.gorus);
    return k?.ciz ? [[k.ax, k.ay - 0.15 * k.s, 0.4 * k.s, 0.38 * k.s]] : [];
  });
  const geldi = r.geldi?.varT === undefined ? undefined : r.geldi;
  const savas = donus ? geldi : (diger?.saldiri ?? (YOL_SAVAS.has(yolTuru(r)) && !r.tgit)) ? r : undefined;
  const k = savas && kavgaYeri(s, savas, 0);
  if (!k) return kaleler;
  const { cx, cy, R, c } = k;
  return [...kaleler, kavgaliMi(savas) ? [cx, cy - 0.45 * c, 0.42 * c, 0.5 * c] : [cx, cy, R, R * YATIK]];
}
function delikKirp({ g, x1, y1 }: Sahne, delikler: readonly Delik[]): void {
  for (const [x, y, rx, ry] of delikler) {
    // One after the other: where two castles overlap, an even-odd rule would show the road again.
    g.beginPath();
    g.rect(-50, -50, x1 + 100, y1 + 100);
    g.ellipse(x, y, rx, ry, 0, 0, 7);
    g.clip("evenodd");
  }
}

const RAY = 4.6;
const ADIM = 24;
const OK = 3.8;
const PAY = 60;
const DUSMAN = "#ff6a5c";

/** The part of a piece between two points that lies in the box, as shares of it. */
export function kirp(a: YolNoktasi, b: YolNoktasi, x1: number, y1: number, pay: number): [number, number] | null {
  let [t0, t1] = [0, 1];
  for (const [p, q, son] of [
    [a.x, b.x - a.x, x1],
    [a.y, b.y - a.y, y1],
  ] as const) {
    if (!q) {
      if (p < -pay || p > son + pay) return null;
      continue;
    }
    const [u, v] = [(-pay - p) / q, (son + pay - p) / q];
    t0 = Math.max(t0, Math.min(u, v));
    t1 = Math.min(t1, Math.max(u, v));
  }
  return t0 < t1 ? [t0, t1] : null;
}

export function orduYolu(s: Sahne, yol: KoseYol, renk: string, delikler: readonly Delik[]): void {
  const { g, d, x1, y1, simdi } = s;
  if (yol.boy < 1) return;
  const [k0, k1] = yol.kose ?? [0, 0];
  const uzaklar = [0, ...(yol.kose ? Array.from({ length: 17 }, (_, i) => k0 + ((k1 - k0) * i) / 16) : []), yol.boy];
  const noktalar = uzaklar.map((u) => yol(u));
  const parcalar = noktalar.slice(1).flatMap((b, i) => {
    const t = kirp(noktalar[i]!, b, x1, y1, PAY * d);
    const boy = uzaklar[i + 1]! - uzaklar[i]!;
    return t ? [[uzaklar[i]! + t[0] * boy, uzaklar[i]! + t[1] * boy] as const] : [];
  });
  if (!parcalar.length) return;

  g.save();
  delikKirp(s, delikler);
  g.lineCap = g.lineJoin = "round";
  g.beginPath();
  for (const yan of [-RAY * d, RAY * d]) {
    let son = -1;
    for (const [u, v] of parcalar) {
      for (const w of u === son ? [v] : [u, v]) {
        const p = yol(w);
        const [x, y] = [p.x - Math.sin(p.aci) * yan, p.y + Math.cos(p.aci) * yan];
        if (w === u && u !== son) g.moveTo(x, y);
        else g.lineTo(x, y);
      }
      son = v;
    }
  }
  const ciz = (stil: string, en: number) => {
    g.strokeStyle = stil;
    g.lineWidth = en * d;
    g.stroke();
  };
  ciz("rgba(0,0,0,.28)", 5.4);
  ciz("rgba(0,0,0,.55)", 3.8);
  ciz(renk, 2.2);

  const adim = ADIM * d;
  const kay = (((simdi / 75) * d) % adim) + 0.5 * adim;
  const b = OK * d;
  g.beginPath();
  for (const [u, v] of parcalar)
    for (let w = kay + adim * Math.ceil((u - kay) / adim); w < Math.min(v, yol.boy - b); w += adim) {
      const { x, y, aci } = yol(w);
      const [c, sn] = [Math.cos(aci), Math.sin(aci)];
      g.moveTo(x - b * c + b * sn, y - b * sn - b * c);
      g.lineTo(x + 0.4 * b * c, y + 0.4 * b * sn);
      g.lineTo(x - b * c - b * sn, y - b * sn + b * c);
    }
  ciz("rgba(0,0,0,.6)", 3.8);
  ciz(renk === DUSMAN ? "#ffd2cc" : "#fff", 2);
  g.restore();
}
