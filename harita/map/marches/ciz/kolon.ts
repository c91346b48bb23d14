// An army on the road: its formation set onto the road's picture on the screen.
import { arasi } from "../../../core/yardimci";
import { kaleCizimi, kaleEkranBoy } from "../../engine/kale-duzen";
import { GORUNME, type Gorus, type Nokta } from "../../engine/koordinat";
import { M, type Taraf, type Yuruyen } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import { DIGER_NOKTA } from "../diger";
import { devMi, dostMu, duzen, duzenBoy, type Satir } from "./dizi";
import { ekranYolu } from "./ekran-yolu";
import { birimCiz, type Figur } from "./figur";
import { ARABA_YON, bvKareBasla, KARE } from "./kare";
import { mesaleleriCiz, sancaklariCiz, sancaktarlar } from "./kolon-ek";
import { komutanlariCiz, konvoyKomutan } from "./komutan";
import type { KoseYol } from "./kose-yol";
import { izCiz, tozCiz } from "./toz";
import { boyPayi, siralar, type Toplanma } from "./yerlesim";
import { delikKirp, yolDelik } from "./yol-cizgi";

export const RENK: Record<Taraf, string> = { mavi: "#3b8bff", kirmizi: "#ff4d5e", yesil: "#35d07f" };
const ORDU_BOY = 0.873;
/** Armies that fight a creature are drawn smaller. */
export const YRT_BOY = 0.725;
/** An attacking column keeps this far from its target, in units. */
export const DURMA = 75;

/** Pixels a unit, before the castle's size sets a floor. A column never takes more than half its road. */
function ordaBoy(d: number, z: number, yolPx: number, boy: number): number {
  const r = z / 6;
  if (r > 4.5) return (d * Math.min(1.7, 0.19 * r) * 1.3) / 2;
  return Math.max(0.21 * d, Math.min((d * Math.min(1.7, Math.max(0.85, 0.19 * r))) / 2, (yolPx * 0.5) / boy));
}
const enAzBoy = (gorus: Gorus) => (0.3 * kaleEkranBoy(gorus)) / 32 / ORDU_BOY;

const toplarMi = ({ r }: Pick<Yuruyen, "r">): boolean => !!r.kaynak || r.tip === "topla";
const yardimMi = ({ r }: Pick<Yuruyen, "r">): boolean => !!r.yardim || r.tip === "yardim";
/** Soldiers on foot, not a scout and not a cart. */
const orduMu = (y: Yuruyen): boolean => !y.gozcu && !toplarMi(y) && !yardimMi(y) && !y.r.agac;
function saldirir(y: Yuruyen): boolean {
  if (y.diger) return y.diger.saldiri && !y.donus;
  const { r } = y;
  if (y.donus || !orduMu(y) || r.destek || r.kamp) return false;
  return (
    !!r.yaratik || !!r.etk || !!r.kuleSal || (!!r.hedef && r.hedef !== M.benim && r.hedef.sahip !== M.benim?.sahip)
  );
}

/** The height of a marching soldier in units. */
function yuruyusBirimBoy(dizi: readonly Satir[]): number {
  const s = dizi.find(([t]) => !dostMu(t) && !devMi(t)) ?? dizi[0];
  if (!s) return 50;
  return (KARE.get(s[0])?.yan?.[0]?.c.height ?? 5 * s[3]) / 5;
}

/** Pixels a unit for soldiers on foot: in the middle of a road of so many pixels, and beside a castle. */
export function orduBoyu(
  { gorus, d, zd }: Pick<Sahne, "gorus" | "d" | "zd">,
  dizi: readonly Satir[],
  yolPx: number,
): { n: number; kale: number } {
  const n = ORDU_BOY * Math.max(ordaBoy(d, zd, yolPx, duzenBoy(dizi)), enAzBoy(gorus));
  const kale = (0.17 * kaleEkranBoy(gorus)) / yuruyusBirimBoy(dizi);
  return { n: Math.max(0.5 * n, Math.min(n, kale)), kale };
}

/** What the drawers around a column need to know of it: dust, banners, torches. */
export interface Kolon {
  y: Yuruyen;
  yol: KoseYol;
  /** The head's way, pixels a unit, the share of the road behind it, and the hold-back before the target. */
  m: number;
  n: number;
  f: number;
  dur: number;
  figurler: KolonFiguru[];
  renk: string;
  lider?: KolonFiguru;
}
export interface KolonFiguru extends Figur {
  /** Its way along the road, and the share of its full size. */
  p: number;
  pay: number;
  boyunca: number;
  yana: number;
  sancak?: boolean;
}

function dizisi(y: Yuruyen): readonly Satir[] {
  if (y.gozcu) return [["gozcu", 0, 0, 84]];
  if (!orduMu(y) && ARABA_YON.yan) return [["araba", 0, 0, 118]];
  return duzen(y);
}

/** Speed-ups shorten the time left at once; the figures' sizes follow softly. */
function kalanYumusat(y: Yuruyen, kalan: number, simdi: number): number {
  y.ciz ??= {};
  const { kalS, boyT } = y.ciz as { kalS?: number; boyT?: number };
  const gecen = simdi - (boyT ?? Number.NEGATIVE_INFINITY);
  const yeni = kalS === undefined || gecen > 1500 ? kalan : kalS + (kalan - kalS) * Math.min(1, gecen / 350);
  Object.assign(y.ciz, { kalS: yeni, boyT: simdi });
  return yeni;
}

function kolonKur(s: Sahne, y: Yuruyen): Kolon {
  const { gorus, d, zd, simdi } = s;
  const { r } = y;
  const sade = dizisi(y);
  const dizi = orduMu(y) ? [...sade, ...sancaktarlar(sade)] : sade;
  const yol = ekranYolu(s, r);
  const f = r.km > 0 ? arasi((y.m ?? 0) / r.km, 0, 1) : 0;
  const m = yol.boy * f;
  const ordu = orduMu(y);
  const kb = kaleEkranBoy(gorus);

  const tur = toplarMi(y) || yardimMi(y) ? (ARABA_YON.yan ? 0.78 : 0.39) : 1;
  const { n, kale: c } = ordu
    ? orduBoyu(s, sade, yol.boy)
    : { n: ORDU_BOY * tur * ordaBoy(d, zd, yol.boy, duzenBoy(sade)), kale: 0 };
  const dusmandan = !!y.donus && !!r.kirmizi && !!r.dusmanKale;
  const saldiri = saldirir(y);
  const dur = saldiri ? DURMA * f : 0;

  let pay = (_a: number) => 1;
  if (ordu) {
    const kucuk = Math.min(c, 0.45 * n);
    const hz = y.hz ?? 1;
    const gecen = y.t0d === undefined ? 99 : Math.max(0, (Date.now() - y.t0d) / 1000);
    const kalan = y.kalan === undefined ? 99 : kalanYumusat(y, y.kalan / hz, simdi);
    const sure = gecen < 99 ? gecen + Math.max(0, kalan) : r.saniye / hz;
    const t: Toplanma = {
      n,
      bas: dusmandan ? c : y.donus && r.yrtDon ? YRT_BOY * n : kucuk,
      son: saldiri && (r.yaratik || r.etk) ? YRT_BOY * n : saldiri ? c : kucuk,
      gecen,
      kalan,
      hiz: Math.max(0.001, yol.boy) / Math.max(1, sure),
      yol: y.donus ? undefined : m,
      kale: kb,
    };
    pay = (a) => boyPayi(t, -a * n);
  }
  const yerler = siralar(
    dizi.map((x) => x[1]),
    pay,
  );

  const basKale = kaleCizimi(r.p[0], gorus);
  const sonKale = kaleCizimi(r.p[1], gorus);
  const cikis = y.donus || !basKale ? 0 : basKale.s * (y.gozcu ? 0.15 : 0.5);
  const giris = y.donus ? yol.boy - 0.3 * (sonKale?.s ?? 0) : Number.POSITIVE_INFINITY;
  const renk = y.diger?.renk ?? (saldiri ? RENK.kirmizi : RENK[M.benim?.sahip ?? "mavi"]);
  const minik = 32 * n < 9 * d;
  const figurler: KolonFiguru[] = [];
  dizi.forEach(([t, a, c, boy], no) => {
    const sancak = no >= sade.length;
    if (minik && no % 2 && !devMi(t) && !sancak) return;
    if (y.kayip?.has(no) || (t === "yoldas" && y.dostsuz)) return;
    const boyunca = yerler.get(a) ?? a;
    const p = m + (boyunca - dur) * n;
    if (p < cikis || p > giris) return;
    const q = pay(boyunca);
    const { x, y: py, aci } = yol(p);
    const yana = c * q;
    figurler.push({
      tur: t,
      x: x - Math.sin(aci) * yana * n,
      y: py + Math.cos(aci) * yana * n,
      boy,
      no,
      aci,
      renk,
      benim: !y.diger,
      p,
      pay: q,
      boyunca,
      yana,
      sancak,
    });
  });
  return { y, yol, m, n, f, dur, figurler, renk, lider: figurler.find((x) => !x.no) };
}

/** The commander's place: before the companion, behind a giant, and before the troops when nobody else leads them. */
function komutanYeri({ y, yol, n, figurler, lider }: Kolon) {
  const kom = konvoyKomutan(y);
  const ilk =
    lider ??
    (y.dostsuz ? figurler.reduce<KolonFiguru | undefined>((a, b) => (a && a.p >= b.p ? a : b), undefined) : undefined);
  if (!kom || !ilk || ilk.tur === "araba" || ilk.tur === "gozcu") return null;
  const dev = devMi(ilk.tur);
  if (dev && !KARE.get(ilk.tur)?.yan) return null;
  const boy = (lider ? ilk.boy : 62) * n * ilk.pay;
  const ileri = 1.05 * boy * (dev ? -0.62 * 0.55 : lider ? 1 : 0.55);
  const p = yol(ilk.p + ileri);
  const yana = lider ? ilk.yana * n : 0;
  const toz = { p: ilk.p + ileri, boy: 0.8 * boy };
  const yer = { kom, faz: 0, x: p.x - Math.sin(p.aci) * yana, y: p.y + Math.cos(p.aci) * yana, hop: 0 };
  return {
    yer,
    toz: lider && dev ? undefined : toz,
    boy,
    dev,
    dx: Math.cos(p.aci),
    dy: Math.sin(p.aci),
    liderY: ilk.y,
    lider: ilk,
  };
}

function dokunmaYaz({ y, figurler }: Kolon, t: number): void {
  if (!y.diger) return;
  const adim = Math.ceil(figurler.length / 80) || 1;
  const P = figurler.filter((_, i) => i % adim === 0).map((f): Nokta => [f.x, f.y]);
  DIGER_NOKTA.set(y.diger.id, { P, t });
}

/** Draws an army on the road with everything that walks with it. */
export function kolonCiz(s: Sahne, y: Yuruyen): boolean {
  if (s.zd < GORUNME) return false;
  bvKareBasla();
  const k = kolonKur(s, y);
  if (!y.diger && saldirir(y)) window.bvSavasAn = s.simdi;
  const kom = komutanYeri(k);
  const komCiz = (arkada: boolean) => kom && komutanlariCiz(s, [kom.yer], { ...kom, arkada, yurur: true });
  s.g.save();
  delikKirp(s, yolDelik(s, y.r));
  izCiz(s, k);
  tozCiz(s, k, kom?.toz);
  for (const f of k.figurler.sort((a, b) => a.y - b.y)) {
    if (f === kom?.lider) komCiz(true);
    birimCiz(s, f, k.n * f.pay);
  }
  komCiz(false);
  if (k.figurler.length > 1) mesaleleriCiz(s, k);
  if (!y.gozcu) sancaklariCiz(s, k);
  s.g.restore();
  dokunmaYaz(k, s.simdi);
  return true;
}
