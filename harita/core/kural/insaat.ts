// Construction, training and healing: durations, cost growth, the store's protection, compensation, and the first steps.
import { BV } from "../bv";
import type { Birim, Durum, Ordu } from "../tipler";
import { sayi } from "../yardimci";
import { BIRLIKLER, birimMi } from "./birlikler";

/** Name, soldiers a batch, iron, lava and seconds a batch, in the order of the barracks. */
export const URETIM: Record<Birim, [ad: string, parti: number, dem: number, ate: number, sn: number]> = {
  koc: [BIRLIKLER.koc.ad, 10, 1500, 1080, 48.8],
  at: [BIRLIKLER.at.ad, 10, 1800, 1620, 73.2],
  gergedan: [BIRLIKLER.gergedan.ad, 2, 1500, 1350, 19.5],
  ari: [BIRLIKLER.ari.ad, 10, 1200, 1620, 73.2],
  karinca: [BIRLIKLER.karinca.ad, 10, 600, 540, 24.4],
};

/** The castle and its buildings rise no further. */
export const EN_UST_SEVIYE: number = 50;
/** Minutes of the step from each level, 1 to 30. */
export const SURE_KALE: number[] = [
  4.67, 10, 40, 80, 160, 360, 571, 808, 1009, 1229, 1500, 1823, 2217, 2692, 3309, 4062, 4998, 6131, 7520, 8852, 10410,
  12414, 14804, 17643, 21028, 25278, 30340, 36356, 43603, 52340,
];
export const SURE_BINA: number[] = [
  1.12, 2.38, 9.58, 19.2, 38.4, 86.4, 138.5, 193.6, 242, 297, 364, 446, 546, 669, 828, 1022, 1258, 1552, 1916, 2269,
  2686, 3208, 3832, 4584, 5474, 6567, 7875, 9447, 11335, 13604,
];
export const INSAAT_ORAN: number = 0.5;
/** Above this level durations grow by a factor a level. */
export const UST_ESIK: number = 30;
export const UST_ART: number = 1.086;
export const UST_ART_KALE: number = 1.0158;
/** Seconds that one gem finishes. */
export const HIZ_SN: number = 3.6;
/** Soldiers trained at once per barracks level. */
export const EGITIM_KAP: number = 200;
export const EGITIM_UCRET: number = 0.4;
export const IYILESME_UCRET: number = 0.5;
/** From this level costs grow by `ustArt`. */
export const INS_ESIK: number = 15;
export const BEDEL_KAT: number = 3;
export const BEDEL_ART: number = 1.15;
export const KALE_UST_KAT: number = 6;
/** Cost factors by the step's level and by the castle's: the first row that is reached counts. */
export const ADA_EKO: [sv: number, kat: number][] = [
  [40, 4],
  [30, 3],
  [20, 2],
];
export const ADA_KALE_KAT: [sv: number, kat: number][] = [
  [35, 2.5],
  [25, 2],
  [15, 1.6],
  [5, 1.3],
];
/** From this castle level every step also costs silver. */
export const GUM_UST_KALE: number = 15;
export const TELAFI_KAYNAK: number = 0.3;
export const TELAFI_SURE: number = 0.2;
export const REHBER_KALE: number = 3;
export const REHBER_ASKER: number = 5000;

/** What the server adds to the tests of the first steps: a farm's level, the castle's name, the e-mail. */
export interface RehberEki {
  cft?: number;
  ad?: unknown;
  eposta?: unknown;
}
type RehberDurumu = Partial<Durum>;
const toplam = (d: RehberDurumu, k: string) => sayi(d.toplam?.[k]);
export const REHBER: [k: string, yazi: string, odul: number, tamam: (d: RehberDurumu, ek: RehberEki) => boolean][] = [
  ["kale2", "Kaleni yükselt", 20, (d) => sayi(d.kale, 1) >= 2],
  ["ciftlik", "Bir çiftliği yükselt", 20, (_, ek) => sayi(ek.cft, 1) >= 2],
  ["asker", "Asker eğit", 30, (d) => toplam(d, "uret") >= 1],
  ["canavar", "Haritada bir canavar öldür", 30, (d) => toplam(d, "yaratik") >= 1],
  ["kale3", "Kaleni tekrar yükselt", 50, (d) => sayi(d.kale, 1) >= 3],
  ["isim", "Kalene isim ver, e-postanı bağla", 50, (_, ek) => !!ek.ad && !!ek.eposta],
  ["hastane", "Hastaneyi yükselt", 30, (d) => sayi(d.bina?.tamir, 1) >= 2],
  ["destek", "Destek Merkezi kur", 30, (d) => sayi(d.bina?.destek) >= 1],
  ["depo", "Depoyu yükselt", 50, (d) => sayi(d.bina?.depo, 1) >= 2],
];

/** Seconds of the step from a level; with a record its research and the first steps' speed count. */
export function insaatSn(sv: number, kale = false, d?: Durum): number {
  if (d) {
    if (BV.rehberHizli(d, kale ? "kale" : "bina", sv)) return 3;
    return Math.max(3, Math.round(BV.insaatSn(sv, kale) * (1 - BV.arEk(d, "ins") / 100)));
  }
  if (sv > BV.UST_ESIK) {
    const art = kale ? BV.UST_ART_KALE : BV.UST_ART;
    return Math.round(BV.insaatSn(BV.UST_ESIK, kale) * art ** (sv - BV.UST_ESIK));
  }
  const dk = (kale ? BV.SURE_KALE : BV.SURE_BINA)[Math.max(0, sv - 1)] ?? 0;
  return Math.max(3, Math.round(60 * dk * BV.INSAAT_ORAN));
}
/** Training seconds of one soldier. */
export function egitimSn(d: Durum, b: Birim): number {
  if (BV.rehberHizli(d, "egitim")) return 0.001;
  const [, parti, , , sn] = BV.URETIM[b];
  const sv = Math.max(1, sayi(d.bina?.[b], 1));
  return (Math.max(4, sn * 1.085 ** (sv - 1)) / parti) * (1 - BV.arEk(d, "egt") / 100);
}

const satir = (tablo: [number, number][], sv: number) => tablo.find(([esik]) => sv >= esik)?.[1] ?? 1;
export function adaEkoKat(sv: number): number {
  return satir(BV.ADA_EKO, sv);
}
export function ustArt(sv: number): number {
  return BV.BEDEL_ART ** (sv - BV.INS_ESIK) * BV.adaEkoKat(sv);
}
export function adaKaleKat(kaleSv?: number): number {
  return satir(BV.ADA_KALE_KAT, sayi(kaleSv, 1));
}
/** A low step in a high castle pays the castle's factor instead of its own. */
export function kaleBedelKat(sv: number, kaleSv?: number): number {
  return Math.max(BV.adaKaleKat(kaleSv), BV.adaEkoKat(sv)) / BV.adaEkoKat(sv);
}
export function GUM_ORAN_EGT(d: Durum): number {
  return d.kale >= BV.GUM_UST_KALE ? 0.25 : BV.GUM_ORAN;
}
export function binaGumVar(d: Durum, sv: number, kale = false): boolean {
  return (kale && sv >= BV.GUM_SEVIYE) || d.kale >= BV.GUM_UST_KALE;
}

/** Per cent of the resources that a store of this level keeps from looters. */
export function depoKoruSv(sv: number): number {
  const L = Math.min(50, Math.floor(sayi(sv)));
  return L < 1 ? 0 : Math.round(10 * (1 + (9 * (L - 1)) / 49)) / 10;
}
export function depoKoru(d: Durum): number {
  return BV.depoKoruSv(sayi(d.bina?.depo, 1)) / 100;
}

/** Part of what lost troops cost; null when nothing is due. */
export function telafiHesap(d: Durum, fark: Ordu): { dem: number; ate: number; hiz: number } | null {
  let dem = 0;
  let ate = 0;
  let sn = 0;
  for (const [b, n] of Object.entries(fark ?? {})) {
    const kayip = -Math.floor(sayi(n));
    if (kayip <= 0 || !birimMi(b)) continue;
    const [, parti, pDem, pAte] = BV.URETIM[b];
    const f = 1.085 ** (Math.max(1, sayi(d.bina?.[b], 1)) - 1);
    dem += ((kayip * pDem) / parti) * f;
    ate += ((kayip * pAte) / parti) * f;
    sn += kayip * BV.egitimSn(d, b);
  }
  const sonuc = {
    dem: Math.round(dem * BV.TELAFI_KAYNAK),
    ate: Math.round(ate * BV.TELAFI_KAYNAK),
    hiz: Math.round((sn * BV.TELAFI_SURE) / 7200),
  };
  return sonuc.dem + sonuc.ate + sonuc.hiz > 0 ? sonuc : null;
}

/** A new player's first jobs take seconds. */
export function rehberHizli(d: Durum | null | undefined, tur: string, sv?: number): boolean {
  if (!d || d.rehberBitti || sayi(d.kale, 1) > BV.REHBER_KALE) return false;
  if (tur === "kale") return (sv || sayi(d.kale, 1)) < 3;
  if (tur === "egitim") return toplam(d, "uret") < 1 && BV.askerSay(d) < BV.REHBER_ASKER;
  if (tur === "sefer") return toplam(d, "yaratik") < 3;
  return true;
}
export function rehberTamam(d: Durum | null | undefined, n: number, ek?: RehberEki | null): boolean {
  return !!BV.REHBER[n]?.[3](d ?? {}, ek ?? {});
}
