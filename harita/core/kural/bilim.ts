// Research, the watchtower and the support centre: long jobs that the core starts, prices and completes.
import { BV } from "../bv";
import type { Bina, Birim, Durum } from "../tipler";
import { sayi } from "../yardimci";
import { birimMi, SAVASANLAR } from "./birlikler";

export const AR_KOD: Birim[] = SAVASANLAR;
/** Name, sign, per cent a level. */
export const AR_EK: Record<string, [ad: string, simge: string, yuzde: number]> = {
  top: ["Toplama Hızı", "⛏️", 3],
  yuk: ["Taşıma Kapasitesi", "📦", 3],
  ins: ["İnşaat Hızı", "🔨", 2],
  egt: ["Eğitim Hızı", "🏋️", 2],
  hst: ["Hastane Kapasitesi", "🏥", 5],
  sur: ["Sur Dayanıklılığı", "🧱", 10],
  sef: ["Sefer Ustalığı", "🚩", 2],
};
/** Per cent attack a research level gives its unit. */
export const AR_PUAN: number = 5;
/** Castle level at which research opens. */
export const AR_KALE: number = 10;
export const AR_UST: number = 20;
export const AR_EK_UST: number = 10;
export const KULE_FARK: number = 2;
/** Lead of a target's tower at which a scout still sees anything, and everything. */
export const GOZ_FARK: number = 10;
export const GOZ_TAM: number = 6;
/** Support troops per level of the support centre. */
export const DESTEK_ASKER: number = 33413;
const DESTEK_UST = 30;

type Bedel = [dem: number, ate: number, gum: number];
export type BilimTuru = "kule" | "ar";

const bittiMi = (is: { bitis: number } | null | undefined) => !!is?.bitis && is.bitis <= Date.now();
const ekonomi = (kod: string) => Object.hasOwn(BV.AR_EK, kod);

export function bilQ(d: Durum): NonNullable<Durum["bilQ"]> | null {
  return d.bilQ?.bitis ? d.bilQ : null;
}
export function arQ(d: Durum, kod: string): { bitis: number } | null {
  return d.arQ?.[kod]?.bitis ? d.arQ[kod] : null;
}
export function arCalisan(d: Durum): boolean {
  return BV.AR_KOD.some((k) => {
    const is = BV.arQ(d, k);
    return !!is && !bittiMi(is);
  });
}
/** Research level; a finished job counts before it is applied. */
export function arSv(d: Durum, kod: string): number {
  const eski = d.bilQ?.tur === "ar" && d.bilQ.kod === kod && bittiMi(d.bilQ) ? 1 : 0;
  return sayi(d.ar?.[kod]) + eski + (bittiMi(d.arQ?.[kod]) ? 1 : 0);
}
export function kuleSv(d: Durum): number {
  return sayi(d.bina?.kule, 1) + (d.bilQ?.tur === "kule" && bittiMi(d.bilQ) ? 1 : 0);
}
export function kuleSavunma(d: Durum): number {
  const L = BV.kuleSv(d);
  const yuzde = L <= 10 ? 1.5 * L : L <= 20 ? L + 5 : 25 + 0.5 * (L - 20);
  return Math.min(30, yuzde) / 100;
}
/** Bonus per cent of an economy line; other keys give nothing. */
export function arEk(d: Durum | null | undefined, kod: string): number {
  if (!d || !ekonomi(kod)) return 0;
  return Math.min(BV.AR_EK_UST, BV.arSv(d, kod)) * BV.AR_EK[kod]![2];
}
export function arTavan(d: Durum, kod: string): number {
  if (ekonomi(kod)) return Math.min(BV.AR_EK_UST, Math.max(1, Math.floor(sayi(d.kale, 1) / 2)));
  return Math.min(BV.AR_UST, sayi(d.bina?.[kod as Bina], 1));
}

const yuze = (x: number) => 100 * Math.round(x / 100);
function bedel(hamDem: number, gumOran: number): Bedel {
  const dem = yuze(hamDem); // lava and silver follow the price that is charged
  return [dem, yuze(0.7 * dem * BV.LAV_KAT), yuze(dem * gumOran)];
}
/** The tower's and the support centre's prices grow alike; the support centre is one step ahead. */
function binaBedeli(sv: number, ek: 0 | 1, d?: Durum): Bedel {
  const m = Math.min(sv, BV.INS_ESIK) + ek;
  const ust = sv >= BV.INS_ESIK ? BV.BEDEL_KAT * BV.ustArt(sv) : 1;
  const kat = d ? BV.kaleBedelKat(sv, d.kale) : 1;
  return bedel(Math.max(1000, 60 * m ** 3 * ust * kat), d && BV.binaGumVar(d, sv, false) ? BV.GUM_ORAN : 0);
}
export function bilBedel(tur: BilimTuru, sv: number, d?: Durum): Bedel {
  return tur === "kule" ? binaBedeli(sv, 0, d) : bedel(60_000 * (sv + 1) ** 2.5, 0.05);
}
function sure(d: Durum, sn: number): number {
  return BV.rehberHizli(d, "bina") ? 3 : Math.max(5, Math.round(sn * BV.vipKat(d)));
}
export function bilSure(d: Durum, tur: BilimTuru, sv: number): number {
  return sure(d, tur === "kule" ? 60 * sv ** 2 : 1200 * (sv + 1) ** 1.982);
}

function ode(d: Durum, [dem, ate, gum]: Bedel): string {
  if (sayi(d.gum) < gum) return `${BV.GUM_AD} yetmiyor`;
  if (sayi(d.dem) < dem || sayi(d.ate) < ate) return "Kaynak yetmiyor";
  d.dem -= dem;
  d.ate -= ate;
  if (gum) d.gum -= gum;
  return "";
}

/** Why a research can't rise now, its price aside. */
function arEngel(d: Durum, kod: string, sv: number): string {
  if (!ekonomi(kod) && !(BV.AR_KOD as string[]).includes(kod)) return "Geçersiz";
  if (sayi(d.kale, 1) < BV.AR_KALE) return "Araştırma Merkezi kale 10. seviyede açılır";
  if (sv >= (ekonomi(kod) ? BV.AR_EK_UST : BV.AR_UST)) return "En üst seviyede";
  const tavan = BV.arTavan(d, kod);
  if (sv < tavan) return "";
  return birimMi(kod)
    ? `Önce ${BV.AD[kod]} binasını yükselt: araştırma bina seviyesini (Sv ${tavan}) geçemez`
    : `Önce kaleni yükselt: bu araştırma kale seviyesinin yarısını (Sv ${tavan}) geçemez`;
}

/** Starts a step of the watchtower or a research. */
export function bilBaslat(d: Durum, tur: BilimTuru, kod: string): string {
  BV.bilIsle(d);
  const kule = tur === "kule";
  const eski = BV.bilQ(d);
  if (kule && eski) return "Kule zaten yükseltiliyor";
  if (!kule && (BV.arQ(d, kod) || (eski?.tur === "ar" && eski.kod === kod))) return "Bu araştırma zaten sürüyor";
  const sv = kule ? BV.kuleSv(d) : BV.arSv(d, kod);
  const engel = kule ? (sv >= sayi(d.kale, 1) ? "Gözcü Kulesi kale seviyesini geçemez" : "") : arEngel(d, kod, sv);
  const hata = engel || ode(d, BV.bilBedel(tur, sv, d));
  if (hata) return hata;
  const bitis = Date.now() + 1000 * BV.bilSure(d, tur, sv);
  if (kule) d.bilQ = { tur: "kule", kod: "", bitis };
  else d.arQ = { ...d.arQ, [kod]: { bitis } };
  return "";
}

export function destekQ(d: Durum): { bitis: number } | null {
  return d.dstQ?.bitis ? d.dstQ : null;
}
export function destekSv(d: Durum): number {
  return sayi(d.bina?.destek);
}
export function destekKap(d: Durum): number {
  return BV.destekSv(d) * BV.DESTEK_ASKER;
}
export function destekBedel(sv: number, d?: Durum): Bedel {
  return binaBedeli(sv, 1, d);
}
export function destekSure(d: Durum, sv: number): number {
  return sure(d, 60 * (sv + 1) ** 2);
}
export function destekBaslat(d: Durum): string {
  BV.bilIsle(d);
  const sv = BV.destekSv(d);
  if (BV.destekQ(d)) return "Destek Merkezi zaten yükseltiliyor";
  if (sv >= DESTEK_UST) return "En üst seviye";
  if (sv >= sayi(d.kale, 1)) return "Destek Merkezi kale seviyesini geçemez";
  const hata = ode(d, BV.destekBedel(sv, d));
  if (!hata) d.dstQ = { bitis: Date.now() + 1000 * BV.destekSure(d, sv) };
  return hata;
}

/** Applies every job that has ended; true when one had. */
export function bilIsle(d: Durum): boolean {
  let degisti = false;
  if (bittiMi(d.dstQ)) {
    d.bina = { ...d.bina, destek: BV.destekSv(d) + 1 };
    d.dstQ = null;
    degisti = true;
  }
  const yukselt = (kod: string) => {
    d.ar = { ...d.ar, [kod]: sayi(d.ar?.[kod]) + 1 };
    degisti = true;
  };
  for (const kod of [...BV.AR_KOD, ...Object.keys(BV.AR_EK)]) {
    if (!bittiMi(d.arQ?.[kod])) continue;
    delete d.arQ![kod];
    yukselt(kod);
  }
  const is = d.bilQ;
  if (is && bittiMi(is)) {
    d.bilQ = null;
    if (is.tur === "kule") d.bina = { ...d.bina, kule: sayi(d.bina?.kule, 1) + 1 };
    else if (is.kod) yukselt(is.kod);
    degisti = true;
  }
  return degisti;
}
