// Outfits of companion and commander, the companion's spirit and books. All are bag items; worn ones count.
import { BV } from "../bv";
import type { Durum, Parca } from "../tipler";
import { adet, arasi, cantaAl, cantaEkle, kepGunu, sayi } from "../yardimci";

/** Bonus kinds: attack, defence, health, march speed, gathering, carrying. */
export type BonusTuru = "sal" | "sav" | "can" | "hiz" | "top" | "yuk";

/** Piece, name, bonus kind, per cent per tier; the order is also that of the gem rows. */
export const KIYAFET: [k: Parca, ad: string, tur: BonusTuru, yuzde: number][] = [
  ["migfer", "Miğfer", "sav", 10],
  ["zirh", "Zırh", "sav", 10],
  ["kalkan", "Kalkan", "can", 10],
  ["kilic", "Kılıç", "sal", 10],
  ["eldiven", "Eldiven", "sal", 10],
  ["cizme", "Çizme", "hiz", 10],
];
export const KY_KAT: number[] = [0, 1, 2, 3, 4];
export const KY_AD: string[] = ["", "Bronz", "Gümüş", "Mor", "Altın"];
export const KY_RENK: string[] = ["", "#cd7f32", "#dfe6f2", "#b76bff", "#ffd166"];
export const KY_DOV: Record<"sayfa" | "dem" | "gum", number> = { sayfa: 5, dem: 50_000, gum: 2000 };
/** Spare pieces of the same tier that raise a worn one. */
export const KY_BIR_YEDEK: number = 2;
/** Level-1 gems that a broken piece gives, by tier. */
export const KY_BOZ: number[] = [0, 1, 3, 9, 27];

export const DR_AD: string[] = ["", "Bronz Ruh", "Gümüş Ruh", "Mor Ruh", "Altın Titan"];
export const DR_YUZDE: number[] = [0, 3, 6, 10, 16];

export interface DostKitabi {
  ad: string;
  simge: string;
  xp: number;
  deger: number;
}
export type KitapKod = "dk1" | "dk2" | "dk3";
export const DK: Record<KitapKod, DostKitabi> & { gunAdet: number; gunDeger: number; adet: number } = {
  dk1: { ad: "Küçük Dost Kitabı", simge: "📗", xp: 500, deger: 1 },
  dk2: { ad: "Orta Dost Kitabı", simge: "📘", xp: 2500, deger: 5 },
  dk3: { ad: "Büyük Dost Kitabı", simge: "📕", xp: 10_000, deger: 20 },
  gunAdet: 6,
  gunDeger: 40,
  adet: 50,
};
export const PARS: [tur: BonusTuru, ad: string, simge: string][] = [
  ["sal", "Saldırı Parşömeni", "⚔️"],
  ["sav", "Savunma Parşömeni", "🛡️"],
  ["can", "Can Parşömeni", "❤️"],
  ["hiz", "Yürüyüş Parşömeni", "🐎"],
  ["top", "Toplama Parşömeni", "⛏️"],
  ["yuk", "Yük Parşömeni", "📦"],
];
export const PARS_SV: number = 5;

const EN_UST = 4;
const GECERSIZ = "Geçersiz";
const parcaMi = (k: string): k is Parca => BV.KIYAFET.some(([x]) => x === k);
const kademe = (x: unknown, enCok = EN_UST) => {
  const n = Math.floor(sayi(x));
  return n >= 1 && n <= enCok ? n : 0;
};
const tasSv = (t: unknown, i: number, j: number) => kademe((t as number[][] | undefined)?.[i]?.[j], BV.DTAS_SV);
/** Rows of gem levels with every odd value emptied. */
const yuvalar = (t: unknown, n: number): number[][] =>
  Array.from({ length: 6 }, (_, i) => Array.from({ length: n }, (_, j) => tasSv(t, i, j)));

export function kyKod(parca: string, sv: number): string {
  return `ky_${parca}_${sv}`;
}
export function drKod(sv: number): string {
  return `druh_${sv}`;
}

// What the record holds, cleaned: rules never see an odd value.
const giyilen = (k: Durum["dostK"]) =>
  Object.fromEntries(BV.KIYAFET.map(([p]) => [p, kademe(k?.[p])])) as Record<Parca, number>;
export function dostK(d: Durum): Record<Parca, number> {
  return giyilen(d.dostK);
}
export function kmKiy(d: Durum): Record<Parca, number> {
  return giyilen(d.kmKiy);
}
export function dostR(d: Durum): number {
  return kademe(d.dostR);
}
export function dostP(d: Durum): { sv: number[]; t: number[][]; v2?: 1 } {
  const p = d.dostP;
  const sv = Array.from({ length: 6 }, (_, i) => arasi(Math.floor(sayi(p?.sv?.[i], 1)), 1, BV.PARS_SV));
  return { sv, t: yuvalar(p?.t, 3), ...(p?.v2 || !p?.t ? { v2: 1 as const } : {}) };
}
export function kmTas(d: Durum): number[][] {
  return yuvalar(d.kmTas, BV.KM_TAS_YER);
}

// Bonus totals in per cent. Every look at an army's power asks for them several times: they read only the rows they need.
const birHane = (x: number) => Math.round(10 * x) / 10;
const turunki = (tur: string, yuzde: (parca: Parca, i: number, kademeYuzdesi: number) => number) =>
  BV.KIYAFET.reduce((top, [p, , tr, y], i) => (tr === tur ? top + yuzde(p, i, y) : top), 0);
function tasYuzdesi(t: unknown, i: number, n: number): number {
  let top = 0;
  for (let j = 0; j < n; j++) top += BV.dtY(tasSv(t, i, j));
  return top;
}

export function dtY(sv: number): number {
  return sayi(sv) * BV.DT_KAT;
}
export function parsTemel(d: Durum | null | undefined, tur: string): number {
  return d ? turunki(tur, (_, i) => tasYuzdesi(d.dostP?.t, i, 3)) : 0;
}
export function kyYuzde(d: Durum, tur: string): number {
  const ruh = tur === "sal" || tur === "sav" || tur === "can" ? BV.DR_YUZDE[BV.dostR(d)]! : 0;
  return ruh + turunki(tur, (p, _, y) => y * BV.KY_KAT[kademe(d.dostK?.[p])]!);
}
export function kmYuzde(d: Durum, tur: string): number {
  if (!d.kmKiy && !d.kmTas) return 0;
  return turunki(tur, (p, i, y) => y * BV.KY_KAT[kademe(d.kmKiy?.[p])]! + tasYuzdesi(d.kmTas, i, BV.KM_TAS_YER));
}
export function dostYuzde(d: Durum | null | undefined, tur: string): number {
  return d ? birHane(BV.parsTemel(d, tur) + BV.kyYuzde(d, tur)) : 0;
}
export function parsYuzde(d: Durum | null | undefined, tur: string): number {
  return d ? birHane(BV.parsTemel(d, tur) + BV.kyYuzde(d, tur) + BV.kmYuzde(d, tur)) : 0;
}

// Wearing: the same moves for companion and commander.
type Giyen = "dostK" | "kmKiy";
function giydir(d: Durum, kim: Giyen, parca: Parca, sv: number): void {
  d[kim] = { ...giyilen(d[kim]), [parca]: sv };
}
/** The worn piece goes back to the bag, the new one out of it and on. */
function tak(d: Durum, kim: Giyen, parca: Parca, sv: number): string {
  const eski = giyilen(d[kim])[parca];
  if (!cantaAl(d, BV.kyKod(parca, sv))) return "Çantanda bu parça yok";
  if (eski) cantaEkle(d, BV.kyKod(parca, eski), 1);
  giydir(d, kim, parca, sv);
  return "";
}
function cikar(d: Durum, kim: Giyen, parca: Parca): string {
  const eski = giyilen(d[kim])[parca];
  if (!eski) return "Giyili değil";
  cantaEkle(d, BV.kyKod(parca, eski), 1);
  giydir(d, kim, parca, 0);
  return "";
}
function yukselt(d: Durum, kim: Giyen, parca: Parca, giyilmemis: string): string {
  const sv = giyilen(d[kim])[parca];
  if (!sv) return giyilmemis;
  if (sv >= EN_UST) return "Kıyafet en üst kademede";
  const hata = BV.kepHarca(d, BV.KEP_BEDEL[sv - 1]!);
  if (!hata) giydir(d, kim, parca, sv + 1);
  return hata;
}

export function kyDov(d: Durum, parca: string): string {
  const { sayfa, dem, gum } = BV.KY_DOV;
  if (!parcaMi(parca)) return GECERSIZ;
  if (BV.cantaAdet(d, "psayfa") < sayfa) return `${sayfa} Parşömen Sayfası gerekir`;
  if (sayi(d.dem) < dem) return "Demir yetmiyor";
  if (sayi(d.gum) < gum) return "Gümüş yetmiyor";
  cantaAl(d, "psayfa", sayfa);
  d.dem -= dem;
  d.gum -= gum;
  cantaEkle(d, BV.kyKod(parca, 1), 1);
  return "";
}
export function kyBirlestir(d: Durum, parca: string, sv: number): string {
  if (!parcaMi(parca) || !kademe(sv, EN_UST - 1)) return "Bu parça birleştirilemez";
  if (!cantaAl(d, BV.kyKod(parca, sv), 3)) return "Aynı kademeden 3 parça gerekir";
  cantaEkle(d, BV.kyKod(parca, sv + 1), 1);
  return "";
}
/** Raises a worn piece with spare ones; `kip` "km" is the commander. */
export function kyGiyiliBirlestir(d: Durum, parca: string, kip?: string): string {
  if (!parcaMi(parca)) return GECERSIZ;
  const kim: Giyen = kip === "km" ? "kmKiy" : "dostK";
  const sv = giyilen(d[kim])[parca];
  if (!sv) return "Bu parça giyili değil";
  if (sv >= EN_UST) return "Kıyafet en üst kademede";
  if (!cantaAl(d, BV.kyKod(parca, sv), BV.KY_BIR_YEDEK)) return "Çantada aynı kademeden 2 parça gerekir";
  giydir(d, kim, parca, sv + 1);
  return "";
}
export function kyBoz(d: Durum, parca: string, sv: number, n = 1): string {
  if (!parcaMi(parca) || !kademe(sv)) return GECERSIZ;
  const elde = BV.cantaAdet(d, BV.kyKod(parca, sv));
  if (!elde) return "Çantanda bu parça yok";
  const kac = Math.min(Math.max(1, adet(n)), elde);
  cantaAl(d, BV.kyKod(parca, sv), kac);
  cantaEkle(d, "dt1", kac * BV.KY_BOZ[sv]!);
  return "";
}
export function kyGiy(d: Durum, parca: string, sv: number): string {
  return parcaMi(parca) && kademe(sv) ? tak(d, "dostK", parca, sv) : "Çantanda bu parça yok";
}
export function kyGiyEnIyi(d: Durum, parca: string): string {
  const sv = [4, 3, 2, 1].find((n) => BV.cantaAdet(d, BV.kyKod(parca, n)) > 0);
  return sv ? BV.kyGiy(d, parca, sv) : "Çantanda bu kıyafet yok: mağazadaki Kıyafet Takımı ya da Sv 10+ canavarlar";
}
export function kyCikar(d: Durum, parca: string): string {
  return parcaMi(parca) ? cikar(d, "dostK", parca) : "Giyili değil";
}
export function kyYukselt(d: Durum, parca: string): string {
  return parcaMi(parca) ? yukselt(d, "dostK", parca, "Önce kıyafeti dövdür") : "Önce kıyafeti dövdür";
}
export function kmKyTak(d: Durum, parca: string, sv: number): string {
  if (!parcaMi(parca) || !kademe(sv)) return GECERSIZ;
  if (!BV.cantaAdet(d, BV.kyKod(parca, sv))) return "Çantanda bu parça yok";
  return BV.kmKiy(d)[parca] === sv ? "Bu kıyafet zaten giyili" : tak(d, "kmKiy", parca, sv);
}
export function kmKyCikar(d: Durum, parca: string): string {
  return parcaMi(parca) ? cikar(d, "kmKiy", parca) : "Giyili değil";
}
export function kmKyYukselt(d: Durum, parca: string): string {
  const giydir = "Önce bu parçayı komutana giydir";
  return parcaMi(parca) ? yukselt(d, "kmKiy", parca, giydir) : giydir;
}

// Spirits
export function drBirlestir(d: Durum, sv: number): string {
  if (!kademe(sv, EN_UST - 1)) return "Bu ruh birleştirilemez";
  if (!cantaAl(d, BV.drKod(sv), 3)) return "Aynı kademeden 3 Dost Ruhu gerekir";
  cantaEkle(d, BV.drKod(sv + 1), 1);
  return "";
}
export function drVer(d: Durum, sv: number): string {
  const eski = BV.dostR(d);
  if (!kademe(sv)) return GECERSIZ;
  if (sv <= eski) return "Dostun zaten bu kademede ya da üstünde";
  if (!cantaAl(d, BV.drKod(sv))) return "Çantanda bu ruh yok";
  if (eski) cantaEkle(d, BV.drKod(eski), 1);
  d.dostR = sv;
  return "";
}

// Books
const kitap = (k: string): DostKitabi | null =>
  Object.hasOwn(BV.DK, k) && typeof BV.DK[k as KitapKod] === "object" ? BV.DK[k as KitapKod] : null;

/** Grants one book within the day's limits; 0 when they are reached. */
export function dkVer(d: Durum, k: string): number {
  const deger = kitap(k)?.deger;
  const g = kepGunu();
  const [n, v] = d.dkG?.g === g ? [adet(d.dkG.n), adet(d.dkG.v)] : [0, 0];
  if (!deger || n >= BV.DK.gunAdet || v + deger > BV.DK.gunDeger) return 0;
  d.dkG = { g, n: n + 1, v: v + deger };
  cantaEkle(d, k, 1);
  return 1;
}
/** Books of a kind that bring the companion to the castle's level. */
export function dkGerek(d: Durum, k: string): number {
  const xp = kitap(k)?.xp;
  let gerek = -Math.max(0, sayi(d.xp));
  for (let sv = Math.max(1, sayi(d.yoldasSv, 1)); sv < d.kale; sv++) gerek += BV.xpGerek(sv);
  return xp && gerek > 0 ? Math.ceil(gerek / xp) : 0;
}
export function dkKullan(
  d: Durum,
  k: string,
  n: number,
): { hata: string } | { harcanan: number; xp: number; atla: number } {
  const b = kitap(k);
  if (!b) return { hata: GECERSIZ };
  if (sayi(d.yoldasSv, 1) >= sayi(d.kale, 1)) return { hata: "Dost tavanda: önce kaleni yükselt" };
  const harcanan = Math.min(Math.max(1, adet(n)), BV.cantaAdet(d, k), BV.DK.adet, Math.max(1, BV.dkGerek(d, k)));
  if (harcanan < 1) return { hata: "Yeterli kitap yok" };
  cantaAl(d, k, harcanan);
  const xp = harcanan * b.xp;
  return { harcanan, xp, atla: BV.tecrube(d, xp) };
}
