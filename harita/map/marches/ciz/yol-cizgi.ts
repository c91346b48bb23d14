// The road of an army on the map: two rails with chevrons that run in its direction, broken off at castles.

import { damgaAl, damgala } from "../../engine/damga";
import type { Kalem } from "../../engine/kalem";
import { M } from "../../engine/ortak";
import { gorunur, type Sahne } from "../../engine/ressam";
import type { Firca } from "../../engine/yuzey";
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

/** Lines over each other, by their widths; "" is the colour of what they draw. */
type Cizgiler = readonly (readonly [en: number, renk: string])[];
interface Stil {
  ray: number;
  ok: number;
  adim: number;
  rayCizgi: Cizgiler;
  okCizgi: Cizgiler;
}
/** The player's own roads, and the narrower, paler ones of others. */
const KENDI: Stil = {
  ...{ ray: 4.6, ok: 3.8, adim: 24 },
  rayCizgi: [
    [5.4, "rgba(0,0,0,.28)"],
    [3.8, "rgba(0,0,0,.55)"],
    [2.2, ""],
  ],
  okCizgi: [
    [3.8, "rgba(0,0,0,.6)"],
    [2, ""],
  ],
};
const BASKA: Stil = {
  ...{ ray: 3, ok: 2.6, adim: 32 },
  rayCizgi: [
    [1.6, "#33281e"],
    [1, ""],
  ],
  okCizgi: [[1.4, ""]],
};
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
export function kirp(
  a: Pick<YolNoktasi, "x" | "y">,
  b: Pick<YolNoktasi, "x" | "y">,
  s: Sahne,
  pay: number,
): [number, number] | null {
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

/** A road as it lies on the screen, and the parts of it that show. */
export interface Ray {
  yol: KoseYol;
  renk: string;
  baska: boolean;
  parcalar: readonly (readonly [bas: number, son: number])[];
}
export function rayBul(
  s: Sahne,
  yol: KoseYol,
  renk: string,
  delikler: readonly Delik[],
  baska: boolean,
): Ray | undefined {
  if (yol.boy < 1) return undefined;
  const [k0, k1] = yol.kose ?? [0, 0];
  const uzaklar = [0, ...(yol.kose ? Array.from({ length: 17 }, (_, i) => k0 + ((k1 - k0) * i) / 16) : []), yol.boy];
  const noktalar = uzaklar.map((u) => yol(u));
  const parcalar = noktalar.slice(1).flatMap((b, i) => {
    const a = noktalar[i]!;
    const t = kirp(a, b, s, PAY * s.d);
    if (!t) return [];
    const boy = uzaklar[i + 1]! - uzaklar[i]!;
    return deliksiz(a, b, delikler).flatMap(([u, v]) => {
      const [bas, son] = [Math.max(u, t[0]), Math.min(v, t[1])];
      return bas < son ? [[uzaklar[i]! + bas * boy, uzaklar[i]! + son * boy] as const] : [];
    });
  });
  return parcalar.length ? { yol, renk, baska, parcalar } : undefined;
}

function cizgiCek(
  g: Pick<Kalem, "strokeStyle" | "lineWidth" | "stroke">,
  d: number,
  liste: Cizgiler,
  boya: string,
): void {
  for (const [en, renk] of liste) {
    g.strokeStyle = renk || boya;
    g.lineWidth = en * d;
    g.stroke();
  }
}
/** A chevron with its middle at `x`, as a path. */
function okYolu(c: Firca, x: number, b: number): void {
  c.moveTo(x - b, -b);
  c.lineTo(x + 0.4 * b, 0);
  c.lineTo(x - b, b);
}
const okBoyasi = (renk: string) => (renk === DUSMAN ? "#ffd2cc" : "#fff");
/** How far the chevrons have run. */
const okKay = ({ simdi, d }: Sahne, ara: number): number => ((simdi / 75) * d) % ara;

/** Chevrons point in so many directions. */
const YONLER = 64;
function kendiYolu(s: Sahne, { yol, renk, parcalar }: Ray): void {
  const { g, d } = s;
  const { ray, ok, adim, rayCizgi, okCizgi } = KENDI;
  g.beginPath();
  for (const yan of [-ray * d, ray * d]) {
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
  cizgiCek(g, d, rayCizgi, renk);
  const ara = adim * d;
  const kay = okKay(s, ara) + ara / 2;
  const b = ok * d;
  const boya = okBoyasi(renk);
  const uzak = Math.SQRT2 * b + 2 * d;
  for (const [u, v] of parcalar)
    for (let w = kay + ara * Math.ceil((u - kay) / ara); w < Math.min(v, yol.boy - b); w += ara) {
      const { x, y, aci } = yol(w);
      const yon = Math.round((aci * YONLER) / (2 * Math.PI));
      const kutu = () => ({ yan: uzak, ust: uzak, alt: uzak });
      damgala(g, x, y, `ok|${b}|${boya}|${yon}`, kutu, (c) => {
        c.rotate((yon * 2 * Math.PI) / YONLER);
        okYolu(c, 0, b);
        cizgiCek(c, d, okCizgi, boya);
      });
    }
}

/** So many chevrons are one picture. */
const SERIT = 16;
function serit(d: number, renk: string) {
  const { ray, ok, adim, rayCizgi, okCizgi } = BASKA;
  const yan = (SERIT * adim * d) / 2;
  const boy = (ray + 1) * d + 1;
  return damgaAl(
    `yol|${d}|${renk}`,
    () => ({ yan, ust: boy, alt: boy }),
    (c) => {
      c.globalAlpha = 0.5;
      for (const y of [-ray * d, ray * d]) {
        c.moveTo(-yan - boy, y);
        c.lineTo(yan + boy, y);
      }
      cizgiCek(c, d, rayCizgi, renk);
      c.beginPath();
      for (let i = 0; i < SERIT; i++) okYolu(c, (i + 0.5) * adim * d - yan, ok * d);
      cizgiCek(c, d, okCizgi, okBoyasi(renk));
    },
  );
}
/** There can be dozens: drawn as the player's own ones they would cost the graphics chip as much as the rest of the map. */
function baskaYolu(s: Sahne, { yol, renk, parcalar }: Ray): void {
  const { g, d } = s;
  const ara = BASKA.adim * d;
  const { resim, y: ust } = serit(d, renk);
  const kay = okKay(s, ara);
  for (const [bas, son] of parcalar)
    for (let u = bas; u < son; ) {
      const sx = (((u - kay) % ara) + ara) % ara;
      const en = Math.min(son - u, SERIT * ara - sx);
      const [a, b] = [yol(u), yol(u + en)]; // in a bend that is less far than on the road
      const [dx, dy] = [b.x - a.x, b.y - a.y];
      g.save();
      g.translate(a.x, a.y);
      g.rotate(Math.atan2(dy, dx));
      g.drawImage(resim, sx, 0, en, resim.height, 0, -ust, Math.hypot(dx, dy), resim.height);
      g.restore();
      u += en;
    }
}
/** Its rails, and the chevrons that run between them. */
export const yolCiz = (s: Sahne, ray: Ray): void => (ray.baska ? baskaYolu : kendiYolu)(s, ray);
