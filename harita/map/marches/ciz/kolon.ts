// An army on the road: its formation set onto the road's picture on the screen.
import { isi } from "../../../core/kural/sefer-turleri";
import { arasi } from "../../../core/yardimci";
import type { Gorus } from "../../dunya/koordinat";
import { M } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import { duvarUzak, kaleCizimi, kaleEkranBoy } from "../../yerler/kale-duzen";
import type { Rota, Yuruyen } from "../kayitlar";
import { cikisUzak } from "../ordu-sahne/an";
import { devMi, dostMu, duzen, duzenBoy, type FigurTuru, type Satir, sancakli } from "./dizi";
import { ekranYolu } from "./ekran-yolu";
import { type Figur, RENK } from "./figur";
import { type KavgaYeri, kavgaliMi, kavgaYeri, savastigi, YRT_BOY } from "./kavga-yeri";
import { type KomutanYeri, konvoyKomutan } from "./komutan";
import { type KoseYol, tersYol, type YolNoktasi } from "./kose-yol";
import { sahnelenen } from "./kusatma-izi";
import { boyPayi, siralar, type Toplanma } from "./yerlesim";

const ORDU_BOY = 0.873;
/** Before a target without a ring of its own the first of an attacking column keeps this distance, in units. */
const DURMA = 75;
/** A column takes at most this share of its way home: from close by its head would be in the gate, and its last rows stand. */
const EN_UZUN = 0.7;
/** How far the commander walks before the companion, in units. */
const KOMUTAN_ILERI = 1.05 * 62;

/** Pixels a unit, before the castle's size sets a floor. A column never takes more than half its road. */
function ordaBoy(d: number, z: number, yolPx: number, boy: number): number {
  const r = z / 6;
  if (r > 4.5) return (d * Math.min(1.7, 0.19 * r) * 1.3) / 2;
  return Math.max(0.21 * d, Math.min((d * Math.min(1.7, Math.max(0.85, 0.19 * r))) / 2, (yolPx * 0.5) / boy));
}
const enAzBoy = (gorus: Gorus) => (0.3 * kaleEkranBoy(gorus)) / 32 / ORDU_BOY;

export const gozcuMu = ({ r }: Yuruyen): boolean => isi(r).dusman === "gozcu";
/** Soldiers on foot, not a scout and not a cart. */
const orduMu = (y: Yuruyen): boolean => !gozcuMu(y) && !isi(y.r).araba;
const saldirir = ({ r, diger }: Yuruyen): boolean =>
  r.tur !== "donus" && (diger?.saldiri ?? isi(r).dusman === "saldiri");

/** The height of a marching soldier in units. */
export function yuruyusBirimBoy(dizi: readonly Satir[]): number {
  const s = dizi.find(([t]) => !dostMu(t) && !devMi(t)) ?? dizi[0];
  if (!s) return 50;
  return s[3];
}

/** Pixels a unit for soldiers on foot: in the middle of a road of so many pixels, and beside a castle. */
function orduBoyu({ gorus, d, zd }: Sahne, dizi: readonly Satir[], yolPx: number): { n: number; kale: number } {
  const n = ORDU_BOY * Math.max(ordaBoy(d, zd, yolPx, duzenBoy(dizi)), enAzBoy(gorus));
  const kale = (0.17 * kaleEkranBoy(gorus)) / yuruyusBirimBoy(dizi);
  return { n: Math.max(0.5 * n, Math.min(n, kale)), kale };
}

/** What its drawers need to know of a column: figures, dust, banners, torches. */
export interface Kolon {
  y: Yuruyen;
  yol: KoseYol;
  /** How far its head is along the road, as pixels and as a share; pixels a unit, and a second. */
  bas: number;
  pay: number;
  birim: number;
  hiz: number;
  figurler: KolonFiguru[];
  renk: string;
  kom?: KolonKomutani;
  /** Where it will fight. */
  dovus?: KavgaYeri | null;
}
export interface KolonFiguru extends Figur {
  /** Its way along the road, and the share of its full size. */
  p: number;
  pay: number;
  boyunca: number;
  yana: number;
  sancak?: boolean;
}
/** The middle of a row: its way, the share of its full size, and a unit to the side in pixels. */
interface SiraYeri extends YolNoktasi {
  boyunca: number;
  p: number;
  pay: number;
  opak: number;
  sx: number;
  sy: number;
}
interface KolonKomutani extends KomutanYeri {
  p: number;
}

const GOZCU: readonly Satir[] = [["gozcu", 0, 0, 84]];
const ARABA: readonly Satir[] = [["araba", 0, 0, 118]];
export function dizisi(y: Yuruyen): readonly Satir[] {
  if (gozcuMu(y)) return GOZCU;
  return orduMu(y) ? duzen(y) : ARABA;
}

/** What changes at once (speed-ups shorten the time left) follows softly in the picture of an army. */
export function yumusat(y: Yuruyen, ne: string, yeni: number, simdi: number): number {
  y.ciz ??= {};
  const [eski, t] = (y.ciz[ne] ?? [yeni, simdi]) as [number, number];
  const gecen = simdi - t;
  const deger = gecen > 1500 ? yeni : eski + (yeni - eski) * Math.min(1, gecen / 350);
  y.ciz[ne] = [deger, simdi];
  return deger;
}

/** The part of the road on which an army shows. */
interface Acik {
  bas: number;
  son: number;
  /** Within this many pixels of them it fades. */
  kenar: number;
}
const gorunurluk = (p: number, { bas, son, kenar }: Acik) => arasi(Math.min(p - bas, son - p) / kenar, 0, 1);

interface Uclar {
  /** Pixels a unit there, and the head's way. */
  bas: number;
  son: number;
  basla: number;
  bitis: number;
  acik: Acik;
  dovus?: KavgaYeri | null;
  /** See `Toplanma`. */
  cikar: boolean;
  girer?: number;
  /** The share of their usual distance at which rows follow each other. */
  sik: number;
}
/**
 * How a column begins and ends: row by row through a gate, into a mine or out of a camp; all at once where it has fought or will
 * fight.
 */
function uclar(s: Sahne, y: Yuruyen, o: { yol: KoseYol; n: number; kucuk: number; uzun: number }): Uclar {
  const { yol, n, kucuk } = o;
  const { r } = y;
  const duvar = (no: 0 | 1, aci: number) => duvarUzak(kaleCizimi(r.p[no], s.gorus), aci);
  const boyu = (savas: Rota) => (kavgaliMi(savas) ? YRT_BOY : 1) * n;
  const geldigi = savastigi(r);
  const cikar = !geldigi;
  const dovusur = saldirir(y);
  const girer = !dovusur && r.tur !== "agac";
  const son = dovusur ? boyu(r) : kucuk;
  const bas = geldigi ? boyu(geldigi) : kucuk;

  const giris = yol.boy - duvar(1, yol(yol.boy).aci + Math.PI);
  const dovus = dovusur ? kavgaYeri(s, r, n) : undefined;
  const durak = dovusur ? (dovus?.durak ?? Math.max((DURMA + KOMUTAN_ILERI) * n, 0.55 * kaleEkranBoy(s.gorus))) : 0;
  const sahneden = !!geldigi && sahnelenen.has(geldigi);
  const ayrildigi = geldigi && kavgaYeri(s, geldigi, n);
  const ayrilis = (sahneden ? ayrildigi?.halka : ayrildigi?.durak) ?? 0;
  const sik = geldigi && !sahneden ? arasi((EN_UZUN * (giris - ayrilis)) / (o.uzun * bas), 0.2, 1) : 1;
  const uzun = o.uzun * sik;
  const bitis = girer ? giris + uzun * son : yol.boy - durak;
  const kapi = Math.min(duvar(0, yol(0).aci), Math.max(0, bitis));
  const ileri = orduMu(y) && konvoyKomutan(y) ? KOMUTAN_ILERI : 0;
  return {
    bas,
    son,
    basla: Math.min(
      bitis,
      cikar
        ? kapi - ileri * bas
        : Math.min(giris, sahneden ? cikisUzak(ayrilis, kaleEkranBoy(s.gorus), uzun * bas) : ayrilis + uzun * bas),
    ),
    bitis,
    acik: {
      bas: cikar ? kapi : Number.NEGATIVE_INFINITY,
      son: girer ? giris : Number.POSITIVE_INFINITY,
      kenar: 0.06 * kaleEkranBoy(s.gorus),
    },
    cikar,
    girer: girer ? uzun * son : undefined,
    sik,
    dovus,
  };
}

/** Who was called back goes as he came, only backwards: nobody changes his place, and the leader walks last. */
function donenKolon(s: Sahne, y: Yuruyen, geldi: Rota): Kolon {
  const pay = (y.r.km - (y.gidilen ?? 0)) / geldi.km || 0;
  const gecen = pay * geldi.saniye;
  const zaman = { gidilen: pay * geldi.km, kalan: geldi.saniye - gecen, t0d: Date.now() - 1000 * gecen };
  y.ciz ??= {}; // what follows softly there must outlast the copy
  const k = kolonKur(s, { ...y, ...zaman, r: geldi });
  const { boy } = k.yol;
  const ters = <T extends { p: number; aci: number }>(f: T): T => ({ ...f, p: boy - f.p, aci: f.aci + Math.PI });
  const renk = RENK[M.benim?.sahip ?? "mavi"];
  return {
    ...k,
    y,
    renk,
    yol: tersYol(k.yol),
    bas: boy - k.bas,
    figurler: k.figurler.map((f) => ({ ...ters(f), boyunca: -f.boyunca, yana: -f.yana, renk })),
    kom: k.kom && ters(k.kom),
    dovus: undefined,
  };
}

export function kolonKur(s: Sahne, y: Yuruyen, sade: readonly Satir[] = dizisi(y)): Kolon {
  const { d, zd, simdi } = s;
  const { r } = y;
  if (r.tur === "donus" && r.dondu) return donenKolon(s, y, r.dondu);
  const ordu = orduMu(y);
  const dizi = ordu ? sancakli(sade) : sade;
  const yol = ekranYolu(s, r);
  const f = r.km > 0 ? arasi((y.gidilen ?? 0) / r.km, 0, 1) : 0;
  const saldiri = saldirir(y);
  const tur = isi(r).araba ? 0.78 : 1;
  const { n, kale: c } = ordu
    ? orduBoyu(s, sade, yol.boy)
    : { n: ORDU_BOY * tur * ordaBoy(d, zd, yol.boy, duzenBoy(sade)), kale: 0 };

  const uc = uclar(s, y, {
    yol,
    n,
    kucuk: ordu ? Math.min(c, 0.45 * n) : n,
    uzun: -Math.min(...dizi.map((x) => x[1])),
  });
  const { bas, son, basla, bitis, acik, sik } = uc;
  const m = basla + (bitis - basla) * f;

  const gecen = y.t0d === undefined ? 99 : Math.max(0, (Date.now() - y.t0d) / 1000);
  const kalan = y.kalan === undefined ? 99 : yumusat(y, "kalS", y.kalan, simdi);
  const sure = gecen < 99 ? gecen + Math.max(0, kalan) : r.saniye;
  const hiz = Math.max(0.001, bitis - basla) / Math.max(1, sure);
  const t: Toplanma = { n, bas, son, gecen, kalan, hiz, cikar: uc.cikar, girer: uc.girer };
  const pay = (a: number) => (ordu ? boyPayi(t, -a * n) : 1);
  const yerler = siralar(
    dizi.map((x) => x[1] * sik),
    pay,
  );

  const renk = y.diger?.renk ?? (saldiri ? RENK.kirmizi : RENK[M.benim?.sahip ?? "mavi"]);
  const minik = 32 * n < 9 * d;
  /** Who walks side by side shares all but the place beside the others. */
  const siradaki = new Map<number, SiraYeri>();
  const sira = (a: number): SiraYeri => {
    let s = siradaki.get(a);
    if (!s) {
      const boyunca = yerler.get(a) ?? a;
      const p = m + boyunca * n;
      const yer = yol(p);
      s = {
        ...yer,
        boyunca,
        p,
        pay: pay(boyunca),
        opak: gorunurluk(p, acik),
        sx: -Math.sin(yer.aci) * n,
        sy: Math.cos(yer.aci) * n,
      };
      siradaki.set(a, s);
    }
    return s;
  };
  const kayip = r.tur === "donus" ? r.kayip : undefined;
  const figurler: KolonFiguru[] = [];
  for (const [no, [t, a, c, boy]] of dizi.entries()) {
    const sancak = no >= sade.length;
    if (minik && no % 2 && !devMi(t) && !sancak) continue;
    if (kayip?.has(no) || (t === "yoldas" && y.dostsuz)) continue;
    const { x, y: py, aci, p, boyunca, pay, opak, sx, sy } = sira(a * sik);
    const yana = c * pay;
    figurler.push({
      tur: t === "yoldas" && y.dost ? (y.dost as FigurTuru) : t,
      x: x + sx * yana,
      y: py + sy * yana,
      boy,
      no,
      aci,
      renk,
      benim: !y.diger,
      opak,
      p,
      pay,
      boyunca,
      yana,
      sancak,
    });
  }
  const kom = ordu ? komutanYeri(y, yol, n, figurler, acik) : undefined;
  return { y, yol, bas: m, pay: f, birim: n, hiz, figurler, renk, kom, dovus: uc.dovus };
}

/** The commander's place: before the companion, behind a giant, and before the troops when nobody else leads them. */
function komutanYeri(
  y: Yuruyen,
  yol: KoseYol,
  n: number,
  figurler: readonly KolonFiguru[],
  acik: Acik,
): KolonKomutani | undefined {
  const kom = konvoyKomutan(y);
  const lider = figurler.find((x) => !x.no);
  const ilk = lider ?? (y.dostsuz ? figurler.reduce((a, b) => (a.p >= b.p ? a : b), figurler[0]!) : undefined);
  if (!kom || !ilk) return undefined;
  const dev = devMi(ilk.tur);
  const boy = (lider ? ilk.boy : 62) * n * ilk.pay;
  const p = ilk.p + 1.05 * boy * (dev ? -0.62 * 0.55 : lider ? 1 : 0.55);
  const opak = gorunurluk(p, acik);
  // Between the giants behind the first one, not before the knees of one of them.
  const sutun = ({ yana, pay }: KolonFiguru) => yana / pay; // where he walks in the formation, however small he is
  const arkada =
    dev && figurler.some((x) => x !== ilk && devMi(x.tur) && x.p < p && Math.abs(sutun(x) - sutun(ilk)) < 20);
  const yana = lider ? (ilk.yana + (arkada ? 39 * ilk.pay : 0)) * n : 0;
  const { x, y: py, aci } = yol(p);
  return { kom, p, x: x - Math.sin(aci) * yana, y: py + Math.cos(aci) * yana, boy, dev, aci, opak };
}
