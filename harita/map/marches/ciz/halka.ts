// An army around the creature or castle that it fights: it fans out into a ring, lunges in turns and breathes fire.
import { efektCiz } from "../../engine/efekt";
import { kaleCizimi } from "../../engine/kale-duzen";
import { etkBoy, yaratikBoy } from "../../engine/nesne-boy";
import { M, type Nokta, type Yuruyen } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import { rotaKirik } from "../kirik";
import { NESNE } from "../nesne";
import { uzaklik } from "../yol";
import { alevPuskur } from "./alev";
import { ACILMA_SN, acilma, devMi, duzen, halkadakiler, halkaYeri, type Satir, ucanMi } from "./dizi";
import { ekranYolu } from "./ekran-yolu";
import { birimCiz, type Figur } from "./figur";
import { kaleSahnesi } from "./kale-savas";
import { bvKareBasla, KARE } from "./kare";
import { DURMA, orduBoyu, YRT_BOY } from "./kolon";
import { orduSancakIcerik } from "./kolon-ek";
import { komutanlariCiz, konvoyKomutan } from "./komutan";
import { sancakCiz } from "./sancak";
import { type Kavga, yaratikSahnesi, yrtDost, yrtDostVar, yrtKomutan } from "./yaratik-savas";

/** The ground lies flat: circles on it are ellipses. */
const YATIK = 0.62;
/** A creature that the map does not know is fought as one of this level. */
const SEVIYE = 10;

function alevHalkasi({ g, d, simdi }: Sahne, { cx, cy, R, n }: Kavga): void {
  const i = acilma(n);
  const rx = 1.18 * R;
  g.save();
  g.globalAlpha = 0.55 * i;
  g.strokeStyle = "#ff6a10";
  g.lineWidth = 5 * d;
  g.shadowColor = "#ff3a00";
  g.shadowBlur = 14 * d;
  g.beginPath();
  g.ellipse(cx, cy, rx, rx * YATIK, 0, 0, 7);
  g.stroke();
  g.restore();
  for (let j = 0; j < 16; j++) {
    const a = (j / 16) * 2 * Math.PI;
    const boy = R * (0.34 + 0.06 * Math.sin(2.3 * j));
    efektCiz(g, "ates", cx + Math.cos(a) * rx, cy + Math.sin(a) * rx * YATIK, boy, simdi + 173 * j, "lighter", 0.9 * i);
  }
}

const ARI_SN = 1.7;
function ariAtesi({ g, simdi }: Sahne, f: Figur, { cx, cy, R, n }: Kavga, px: number): void {
  const j = f.no;
  const t = (n - ACILMA_SN + 0.53 * j) / ARI_SN;
  const [kez, pay] = [Math.floor(t), t - Math.floor(t)];
  if (n < ACILMA_SN || pay > 0.55) return;
  const boy = f.boy * px;
  const agiz: Nokta = [f.x + Math.sign(Math.cos(f.aci)) * 0.4 * boy, f.y - 9 * px - 0.62 * boy];
  const hedef: Nokta = [cx + 0.15 * R * Math.sin(7.1 * kez + j), cy - 0.12 * R];
  alevPuskur(g, agiz, hedef, { t: pay / 0.55, boy: 0.14 * boy, simdi, tohum: 31 * j + kez });
}

const ARKA = -Math.PI / 2;
const ARKA_PAY = 0.75;
/** An army that comes from behind a castle gathers beside it, where its leader is seen. */
function yandan(f: number): number {
  const fark = Math.atan2(Math.sin(f - ARKA), Math.cos(f - ARKA));
  return Math.abs(fark) < ARKA_PAY ? ARKA + (fark < 0 ? -ARKA_PAY : ARKA_PAY) : f;
}
/** The fight as its drawers take it; null when there is nothing to stand around. */
function kavgaKur(s: Sahne, { r, h, t0 = s.simdi }: Yuruyen, px: number): Kavga | null {
  const { gorus, simdi } = s;
  const [x0, y0] = rotaKirik(r) ?? r.p[0];
  const ortak = { n: Math.max(0, (simdi - t0) / 1000), f: Math.atan2(y0 - r.p[1][1], x0 - r.p[1][0]) };
  const yaratik = r.yaratik ?? r.etk;
  const sv = r.yaratik?.sv || h?.seviye || SEVIYE;
  const enAz = 44 * gorus.olcek();
  if (yaratik) {
    const c = r.etk ? etkBoy(gorus, !!r.etk.resimli) : yaratikBoy(gorus, sv);
    const [cx, cy] = gorus.zeminEkran(yaratik.o);
    return { ...ortak, cx, cy, R: 1.3 * Math.max(78 * px, enAz, (r.etk ? 0.7 : 0.85) * c), o: yaratik.o, sv, c };
  }
  const kale = h && kaleCizimi(h.o, gorus);
  if (!kale) return null;
  const { ax, ay, s: b, o } = kale;
  const R = Math.max(60 * px, enAz, 0.66 * b);
  return { ...ortak, f: yandan(ortak.f), cx: ax, cy: ay + 0.15 * b, R, o, sv, c: 0.8 * b };
}

/** From their places in the column, where it stopped, into the ring; none starts nearer than `enAz`. */
function figurleri(y: Yuruyen, dizi: readonly Satir[], { cx, cy, R, n, f }: Kavga, px: number, enAz: number): Figur[] {
  const secilen = halkadakiler(dizi);
  const w = acilma(n);
  const yatik = Math.hypot(Math.cos(f), Math.sin(f) * YATIK);
  const [ux, uy] = [Math.cos(f) / yatik, (Math.sin(f) * YATIK) / yatik];
  return secilen.map(([tur, boyunca, yana, boy], no): Figur => {
    const [aci, pay] = halkaYeri(no, secilen.length, n, f);
    const uzak = w * R * pay + (1 - w) * Math.max(enAz, (px * (DURMA - boyunca)) / yatik);
    const yan = (1 - w) * px * yana;
    const x = cx + Math.cos(aci) * uzak + uy * yan;
    const yy = cy + Math.sin(aci) * uzak * YATIK - ux * yan;
    return { tur, x, y: yy, boy, no, aci: Math.atan2(cy - yy, cx - x), renk: y.diger?.renk, benim: !y.diger };
  });
}
function figurCiz(s: Sahne, f: Figur, { n }: Kavga, px: number): void {
  const durur = n >= ACILMA_SN && !ucanMi(f.tur);
  birimCiz(s, f, px, durur ? 0 : s.simdi, false);
}
/** Whom the leader stands beside, as the commander's drawers ask. */
function onder(lider: Figur, px: number) {
  const buyuk = devMi(lider.tur) && KARE.has(lider.tur);
  const b = lider.boy * px * (buyuk ? 0.62 : 1);
  return { x: lider.x, y: lider.y, b, buyuk, dx: Math.cos(lider.aci), dy: Math.sin(lider.aci) };
}

function yaratikCevresi(s: Sahne, y: Yuruyen, figurler: readonly Figur[], k: Kavga, px: number): void {
  const lider = figurler[0]!;
  const dost = lider.tur === "yoldas" && yrtDostVar("yoldas") ? lider : undefined;
  alevHalkasi(s, k);
  const { yaratik } = y.r;
  if (yaratik && !M.YARATIK.some((x) => uzaklik(x.o, yaratik.o) < 1)) NESNE.yaratikCiz?.(s, yaratik);
  for (const f of figurler.toSorted((p, q) => p.y - q.y)) if (f !== dost) figurCiz(s, f, k, px);
  for (const f of figurler) if (f.tur === "ari") ariAtesi(s, f, k, px);
  if (dost) yrtDost(s, { ...dost, benim: !y.diger }, k, px);
  yrtKomutan(s, konvoyKomutan(y), onder(lider, px), k);
  yaratikSahnesi(s, k);
}

function sancaklar({ g, d, simdi }: Sahne, y: Yuruyen, { cx, cy, R, n, f }: Kavga, px: number): void {
  for (const [i, icerik] of orduSancakIcerik({ y }).entries()) {
    const aci = f + (i ? 0.55 : -0.55) * acilma(n);
    const [x, yy] = [cx + Math.cos(aci) * 1.22 * R, cy + Math.sin(aci) * 0.76 * R];
    sancakCiz(g, x, yy, 60 * px, { renk: y.diger?.renk ?? "#ff4d5e", t: simdi / 1000 + i, icerik, d });
  }
}
function kaleCevresi(s: Sahne, y: Yuruyen, figurler: readonly Figur[], k: Kavga, px: number): void {
  // The castle is painted already: who stands behind its walls can't be seen.
  const arkada = (f: Figur) => f.y < k.cy && Math.abs(f.x - k.cx) < 0.55 * k.c;
  const lider = figurler[0]!;
  const kom = konvoyKomutan(y);
  const l = onder(lider, px);
  const hop = k.n > ACILMA_SN ? Math.max(0, Math.sin((Math.PI * (k.n % 2.4)) / 0.45)) * Number(k.n % 2.4 < 0.45) : 0;
  const yer = kom && {
    kom,
    faz: 0,
    x: l.x + 0.5 * l.b * l.dx,
    y: l.y + 0.5 * l.b * l.dy + 0.2 * l.b,
    hop: 0.22 * l.b * hop,
  };
  const komCiz = (geride: boolean) =>
    yer &&
    komutanlariCiz(s, [yer], {
      liderY: lider.y,
      arkada: geride,
      boy: lider.boy * px,
      dev: l.buyuk,
      dx: l.dx,
      dy: l.dy,
      yurur: k.n < ACILMA_SN,
    });
  for (const f of figurler.toSorted((p, q) => p.y - q.y)) {
    if (arkada(f)) continue;
    if (f === lider) komCiz(true);
    figurCiz(s, f, k, px);
    if (f === lider) komCiz(false);
  }
  for (const f of figurler) if (f.tur === "ari" && !arkada(f)) ariAtesi(s, f, k, px);
  sancaklar(s, y, k, px);
  kaleSahnesi(s, k);
}

/** False when the map shows nothing at the place of this fight. */
export function kusatmaCiz(s: Sahne, y: Yuruyen): boolean {
  const dizi = duzen(y).filter(([t]) => t !== "yoldas" || !y.dostsuz);
  const yaratikla = !!(y.r.yaratik ?? y.r.etk);
  const px = (yaratikla ? YRT_BOY : 1) * orduBoyu(s, dizi, ekranYolu(s, y.r).boy).n;
  const k = kavgaKur(s, y, px);
  if (!k) return false;
  bvKareBasla();
  if (!y.diger) window.bvSavasAn = s.simdi;
  (yaratikla ? yaratikCevresi : kaleCevresi)(s, y, figurleri(y, dizi, k, px, yaratikla ? 0 : k.R), k, px);
  return true;
}
