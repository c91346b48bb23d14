// The road of an army on the map: two rails with chevrons that run in its direction, broken off at castles.

import { damgala } from "../../engine/damga";
import type { Kalem } from "../../engine/kalem";
import { M } from "../../engine/ortak";
import { gorunur, type Sahne } from "../../engine/ressam";
import { kaleDuzeni, kaleYeri, uzakBoy } from "../../yerler/kale-duzen";
import type { Yuruyen } from "../kayitlar";
import { DURAK } from "../ordu-sahne/an";
import { savasSn } from "../varis";
import { kavgaliMi, kavgaYeri, savastigi } from "./kavga-yeri";
import type { KoseYol, YolNoktasi } from "./kose-yol";
import { kusatmaGeom, YATIK } from "./kusatma-yeri";

/** An ellipse that a drawing leaves out. */
type Delik = readonly [x: number, y: number, rx: number, ry: number];

/** Others that no road runs over: who draws them enters them here. */
export const YOL_DISI: ((s: Sahne) => readonly Delik[])[] = [];
/** A box as the ellipse through its corners. */
const kutuDelik = (x: number, y: number, w: number, h: number): Delik => [
  x + w / 2,
  y + h / 2,
  w / Math.SQRT2,
  h / Math.SQRT2,
];
let duranlar: { simdi: number; delikler: readonly Delik[] } = { simdi: -1, delikler: [] };
/** What stands on the screen and no road runs over: castles with their names, and whatever was entered. Made once a frame. */
function duranDelikler(s: Sahne): readonly Delik[] {
  if (duranlar.simdi === s.simdi) return duranlar.delikler;
  const delikler = YOL_DISI.flatMap((al) => al(s));
  for (const k of kaleDuzeni(s.gorus)) {
    const [x, y] = kaleYeri(s.gorus, k);
    if (x + k.s < s.x0 || x - k.s > s.x1 || y + k.s < s.y0 || y - k.s > s.y1) continue;
    delikler.push([x, y - 0.08 * k.s, 0.52 * k.en, 0.46 * k.s]);
    const { uzak, plaka } = k.etiket;
    if (uzak)
      delikler.push(kutuDelik(x - uzak.en / 2 - uzak.amblem, y + uzak.y - uzak.fs, uzak.en + uzak.amblem, 2 * uzak.fs));
    if (plaka) delikler.push(kutuDelik(x + plaka.x, y + plaka.y - 0.8 * plaka.A, plaka.en, 1.6 * plaka.A));
  }
  if (s.gorus.uzakGorunum()) {
    const boy = uzakBoy(s.gorus, s.d);
    for (const { o } of M.uzakCizilen) {
      const [x, y] = s.gorus.ekran(o);
      if (gorunur(s, x, y, boy)) delikler.push([x, y, 0.5 * boy, 0.42 * boy]);
    }
  }
  duranlar = { simdi: s.simdi, delikler };
  return delikler;
}

/** No road is drawn over castles, nor where its army fights or has fought. */
export function yolDelik(s: Sahne, { r, diger, kusatma }: Yuruyen): Delik[] {
  const kaleler = [...duranDelikler(s)];
  const savas = r.tur === "donus" ? savastigi(r) : (diger?.saldiri ?? !!savasSn(r)) ? r : undefined;
  const k = savas && kavgaYeri(s, savas, 0);
  if (!k) return kaleler;
  const { cx, cy, c, o, durak, halka = durak } = k;
  if (kavgaliMi(savas)) return [...kaleler, [cx, cy - 0.45 * c, 0.42 * c, 0.5 * c]];
  const geom = kusatmaGeom(s, o);
  const dis = geom.Rx * DURAK * (kusatma ? 1 : durak / halka);
  return [...kaleler, [geom.cx, geom.cy, dis, dis * YATIK]];
}

/** The player's own roads, and the narrower, paler ones of others. */
const KENDI = { ray: 4.6, ok: 3.8, adim: 24 };
const BASKA = { ray: 3, ok: 2.6, adim: 32 };
const PAY = 60;
const DUSMAN = "#ff6a5c";

/** The parts of a piece between two points that lie outside all ellipses, as shares of it. */
function deliksiz(a: YolNoktasi, b: YolNoktasi, delikler: readonly Delik[]): [number, number][] {
  let kalan: [number, number][] = [[0, 1]];
  const [sol, sag] = a.x < b.x ? [a.x, b.x] : [b.x, a.x];
  const [ust, alt] = a.y < b.y ? [a.y, b.y] : [b.y, a.y];
  for (const [x, y, rx, ry] of delikler) {
    if (x + rx < sol || x - rx > sag || y + ry < ust || y - ry > alt) continue;
    // The line in the measure of the ellipse: where is it one from the middle?
    const [px, py, dx, dy] = [(a.x - x) / rx, (a.y - y) / ry, (b.x - a.x) / rx, (b.y - a.y) / ry];
    const [A, B, C] = [dx * dx + dy * dy, px * dx + py * dy, px * px + py * py - 1];
    const D = B * B - A * C;
    if (!A || D <= 0) continue;
    const [t0, t1] = [(-B - Math.sqrt(D)) / A, (-B + Math.sqrt(D)) / A];
    kalan = kalan.flatMap(([u, v]): [number, number][] => [
      [u, Math.min(v, t0)],
      [Math.max(u, t1), v],
    ]);
    kalan = kalan.filter(([u, v]) => u < v);
  }
  return kalan;
}
/** The part of a piece between two points that lies in the box, as shares of it. */
function kirp(a: YolNoktasi, b: YolNoktasi, s: Sahne, pay: number): [number, number] | null {
  let [t0, t1] = [0, 1];
  for (const [p, q, bas, son] of [
    [a.x, b.x - a.x, s.x0 - pay, s.x1 + pay],
    [a.y, b.y - a.y, s.y0 - pay, s.y1 + pay],
  ] as const) {
    if (!q) {
      if (p < bas || p > son) return null;
      continue;
    }
    const [u, v] = [(bas - p) / q, (son - p) / q];
    t0 = Math.max(t0, Math.min(u, v));
    t1 = Math.min(t1, Math.max(u, v));
  }
  return t0 < t1 ? [t0, t1] : null;
}

/** A road as it lies on the screen: its rails are drawn, and chevrons run along the parts that show. */
export interface Ray {
  yol: KoseYol;
  renk: string;
  baska: boolean;
  parcalar: readonly (readonly [bas: number, son: number])[];
}
export function rayCiz(
  s: Sahne,
  yol: KoseYol,
  renk: string,
  delikler: readonly Delik[],
  baska: boolean,
): Ray | undefined {
  const { g, d } = s;
  const stil = baska ? BASKA : KENDI;
  if (yol.boy < 1) return undefined;
  const [k0, k1] = yol.kose ?? [0, 0];
  const uzaklar = [0, ...(yol.kose ? Array.from({ length: 17 }, (_, i) => k0 + ((k1 - k0) * i) / 16) : []), yol.boy];
  const noktalar = uzaklar.map((u) => yol(u));
  const parcalar = noktalar.slice(1).flatMap((b, i) => {
    const a = noktalar[i]!;
    const t = kirp(a, b, s, PAY * d);
    if (!t) return [];
    const boy = uzaklar[i + 1]! - uzaklar[i]!;
    return deliksiz(a, b, delikler).flatMap(([u, v]) => {
      const [bas, son] = [Math.max(u, t[0]), Math.min(v, t[1])];
      return bas < son ? [[uzaklar[i]! + bas * boy, uzaklar[i]! + son * boy] as const] : [];
    });
  });
  if (!parcalar.length) return undefined;

  g.beginPath();
  for (const yan of [-stil.ray * d, stil.ray * d]) {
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
  if (baska) {
    g.globalAlpha = 0.5;
    cizgi(s, "#33281e", 1.6);
    cizgi(s, renk, 1);
    g.globalAlpha = 1;
  } else {
    cizgi(s, "rgba(0,0,0,.28)", 5.4);
    cizgi(s, "rgba(0,0,0,.55)", 3.8);
    cizgi(s, renk, 2.2);
  }
  return { yol, renk, baska, parcalar };
}
function cizgi(
  { g, d }: { g: Pick<Kalem, "strokeStyle" | "lineWidth" | "stroke">; d: number },
  boya: string,
  en: number,
): void {
  g.strokeStyle = boya;
  g.lineWidth = en * d;
  g.stroke();
}
/** Chevrons point in so many directions. */
const YONLER = 64;
/** Stamps: stroked as lines, they kept the graphics chip busy for longer than everything else on the map. */
export function oklarCiz(s: Sahne, { yol, renk, baska, parcalar }: Ray): void {
  const { g, d, simdi } = s;
  const stil = baska ? BASKA : KENDI;
  const adim = stil.adim * d;
  const kay = (((simdi / 75) * d) % adim) + 0.5 * adim;
  const b = stil.ok * d;
  const boya = renk === DUSMAN ? "#ffd2cc" : "#fff";
  const uzak = Math.SQRT2 * b + 2 * d;
  const kutu = () => ({ yan: uzak, ust: uzak, alt: uzak });
  if (baska) g.globalAlpha = 0.5;
  for (const [u, v] of parcalar)
    for (let w = kay + adim * Math.ceil((u - kay) / adim); w < Math.min(v, yol.boy - b); w += adim) {
      const { x, y, aci } = yol(w);
      const yon = Math.round((aci * YONLER) / (2 * Math.PI));
      damgala(g, x, y, `ok|${b}|${boya}|${yon}`, kutu, (c) => {
        c.rotate((yon * 2 * Math.PI) / YONLER);
        c.moveTo(-b, -b);
        c.lineTo(0.4 * b, 0);
        c.lineTo(-b, b);
        if (!baska) cizgi({ g: c, d }, "rgba(0,0,0,.6)", 3.8);
        cizgi({ g: c, d }, boya, baska ? 1.4 : 2);
      });
    }
  g.globalAlpha = 1;
}
