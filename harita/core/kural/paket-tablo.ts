// Bundles for gems, and the trader's exchange rows.
import type { Kaynak } from "../tipler";

export type PaketDonem = "hafta" | "ay" | "bir";
export interface Paket {
  k: string;
  donem: PaketDonem;
  ad: string;
  fiyat?: number;
  ic: Record<string, number>;
  /** What the contents are worth, where the catalogue's prices don't tell. */
  deger?: number;
  eskiFiyat?: number;
  gelisme?: boolean;
  avantaj?: boolean;
  sayfa?: "dost" | "komutan" | "mucevher";
  gor?: Record<string, number>;
}
const takim = (n: number): Record<string, number> =>
  Object.fromEntries(["migfer", "zirh", "kalkan", "kilic", "eldiven", "cizme"].map((p) => [`ky_${p}_1`, n]));

export const PAKET: Paket[] = [
  {
    k: "h1",
    donem: "hafta",
    ad: "Haftalık Paket",
    fiyat: 21_500,
    ic: { hiz: 3, isin: 1, kalkan3: 2, kristal2: 2, tophiz24: 2 },
  },
  {
    k: "a1",
    donem: "ay",
    ad: "Aylık Paket",
    fiyat: 63_000,
    ic: { hiz: 8, isin: 2, kalkan12: 2, kristal24: 1, ilac: 2, dem: 1, ate: 1, tophiz24: 2 },
  },
  {
    k: "a2",
    donem: "ay",
    ad: "Aylık Büyük Paket",
    fiyat: 151_000,
    ic: { hiz: 20, isin: 4, kalkan24: 2, kristal24: 3, ilac: 5, dem: 3, ate: 3, ohiz: 2, geri: 2, tophiz24: 4 },
  },
  {
    k: "g1",
    donem: "ay",
    ad: "Gelişme Paketi",
    fiyat: 65_000,
    ic: { hiz1440: 2, hiz480: 15, hiz60: 40, ohiz: 2, isin: 3, adaisin: 1, kdem: 250, kate: 150, kgum: 100 },
    gelisme: true,
  },
  {
    k: "v1",
    donem: "hafta",
    ad: "Haftalık VIP Paket",
    fiyat: 135_000,
    ic: { vip: 1, kdem: 50, kate: 50, kgum: 25, hiz: 12, isin: 3, kalkan24: 3, kristal24: 3, ilac: 5, tophiz24: 6 },
  },
  {
    k: "e1",
    donem: "bir",
    ad: "Ekipman Paketi",
    fiyat: 2_400_000,
    ic: { ...takim(2), dt1: 30 },
    avantaj: true,
    deger: 2_640_000,
    eskiFiyat: 1_071_000,
    gor: { kytakim: 1, kmtakim: 1, dt1: 30 },
  },
  { k: "dp1", donem: "ay", ad: "Dost Ekipman Paketi", fiyat: 360_000, ic: takim(1), sayfa: "dost", deger: 720_000 },
  {
    k: "kp1",
    donem: "ay",
    ad: "Komutan Ekipman Paketi",
    fiyat: 360_000,
    ic: takim(1),
    sayfa: "komutan",
    deger: 720_000,
  },
  { k: "mp1", donem: "ay", ad: "Mücevher Paketi", fiyat: 360_000, ic: { dt1: 18 }, sayfa: "mucevher", deger: 720_000 },
];
export const PAKET_DONEM: Record<PaketDonem, [siklik: string, alindi: string]> = {
  hafta: ["haftada bir kez", "Bu hafta alındı"],
  ay: ["ayda bir kez", "Bu ay alındı"],
  bir: ["oyuncu başına bir kez", "Alındı"],
};

export interface TakasSatiri {
  k: string;
  /** What the player pays, and what he receives. */
  al: Kaynak;
  ver: Kaynak;
  /** Paid per unit received, or units received per one paid. */
  oran?: number;
  ters?: number;
  ad: [verilen: string, alinan: string];
  adet: number[];
}
const COK = [10_000, 100_000, 1_000_000];
const AZ = [1000, 10_000, 100_000];
export const TUCCAR: TakasSatiri[] = [
  { k: "da", al: "dem", ver: "ate", oran: 2, ad: ["Demir", "Lav"], adet: COK },
  { k: "ad", al: "ate", ver: "dem", oran: 2, ad: ["Lav", "Demir"], adet: COK },
  { k: "dg", al: "dem", ver: "gum", oran: 40, ad: ["Demir", "Gümüş"], adet: AZ },
  { k: "ag", al: "ate", ver: "gum", oran: 30, ad: ["Lav", "Gümüş"], adet: AZ },
  { k: "gd", al: "gum", ver: "dem", ters: 5, ad: ["Gümüş", "Demir"], adet: COK },
  { k: "ga", al: "gum", ver: "ate", ters: 4, ad: ["Gümüş", "Lav"], adet: COK },
];
/** Units a player may receive from the trader in one trade week. */
export const TAKAS_HAFTA: number = 20_000_000;

/** Gems for real money; the store knows a pack as `elmas_<k>`. `ek` is the bonus shown, in per cent. */
export const ELMAS_PAKET: { k: string; ad: string; usd: number; elmas: number; ek: number }[] = [
  { k: "e1", ad: "Avuç", usd: 0.99, elmas: 6000, ek: 0 },
  { k: "e2", ad: "Kese", usd: 4.99, elmas: 31_000, ek: 3 },
  { k: "e3", ad: "Sandık", usd: 9.99, elmas: 65_000, ek: 8 },
  { k: "e4", ad: "Büyük Sandık", usd: 19.99, elmas: 135_000, ek: 12 },
  { k: "e5", ad: "Hazine", usd: 49.99, elmas: 350_000, ek: 17 },
  { k: "e6", ad: "Kral Hazinesi", usd: 99.99, elmas: 720_000, ek: 20 },
];
