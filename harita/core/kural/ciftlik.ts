// Farms beside the castle (the server keeps them; here their outputs and prices), older farms on the map, and islands.

import { BV } from "../bv";
import { aynen } from "../dil";
import type { Durum, Kaynak, Tarla } from "../tipler";
import { arasi, sayi } from "../yardimci";

export const CFT: Kaynak[] = (["dem", "ate", "gum"] as const).flatMap((k) => [k, k, k, k]);
export const CFT_MAX: number = 30;
/** Hours of output a farm holds. */
export const CFT_DEPO_SAAT: number = 4;
export const CFT_AD: Record<Kaynak, string> = { dem: "Demir", ate: "Lav", gum: "Gümüş" };
export const FARM_SAAT_MS: number = 3_600_000;
export const FARM_EN_COK: number = 4;

/** Castle levels at which the islands open. */
export const ADA_SV: number[] = [5, 15, 25, 35];
/** Farms of each resource on an island. */
export const ADA_CFT_N: number = 6;
export const ADA_KAT: number[] = [1, 1.25, 1.5, 1.75];
export const ADA_CFT_UK: number = 1.5;
/** Share of an island's store that a winner can't take. */
export const ADA_KORU: number = 0.2;
/** Greatest distance from land at which an island may be founded. */
export const ADA_KIYI: number = 20;
export const ADA_ISIM_N: number = 16;

const tam = (sv: unknown) => Math.max(1, Math.floor(sayi(Number(sv), 1)));

export function cftSaatlik(sv: number, tur: string): number {
  const s = 3000 + 1500 * (tam(sv) - 1);
  return tur === "gum" ? Math.round(s / 3) : s;
}
export function cftBedel(sv: number): [dem: number, ate: number] {
  const u = 1000 + 500 * Math.max(1, sayi(Number(sv), 1));
  return [10 * u, Math.round(7 * u * BV.LAV_KAT)];
}
export interface CftEngel {
  neden: "ust" | "kale" | "kaynak";
  kod: number;
  yazi: string;
}
export function cftYukseltEngel(sv: number, kaleSv: number, dem: number, ate: number): CftEngel | null {
  const L = tam(sv);
  const K = tam(kaleSv);
  if (L >= BV.CFT_MAX) return { neden: "ust", kod: 409, yazi: "En üst seviyede" };
  if (L + 1 > K) return { neden: "kale", kod: 409, yazi: `Çiftlik kale seviyesini geçemez (kale Sv ${K})` };
  const bedel = BV.cftBedel(L);
  return dem >= bedel[0] && ate >= bedel[1] ? null : { neden: "kaynak", kod: 402, yazi: "Kaynak yetmiyor" };
}

export function farmHakki(d: Durum): number {
  return Math.min(BV.FARM_EN_COK, Math.floor(sayi(d.kale, 1) / 5));
}
export function farmUretim(_sv?: number): [dem: number, ate: number, gum: number] {
  return [5000, 5000, 1500];
}
export function farmDepo(sv?: number): [dem: number, ate: number, gum: number] {
  const saat = 1 + (11 * (arasi(sayi(sv, 1), 1, 30) - 1)) / 29;
  return BV.farmUretim(sv).map((n) => 100 * Math.round((n * saat) / 100)) as [number, number, number];
}
export function farmGuncelle(f: Tarla): Tarla {
  const simdi = Date.now();
  const saat = f.t ? Math.max(0, simdi - f.t) / BV.FARM_SAAT_MS : 0;
  const uretim = BV.farmUretim(f.sv);
  const depo = BV.farmDepo(f.sv);
  (["dem", "ate", "gum"] as const).forEach((k, i) => {
    f[k] = Math.min(depo[i]!, sayi(f[k]) + uretim[i]! * saat);
  });
  f.t = simdi;
  return f;
}
export function farmBedel(sv: number): [dem: number, ate: number] {
  const L = sayi(sv, 1);
  return [2000 * L, Math.round(1400 * L * BV.LAV_KAT)];
}

export function adaHak(kaleSv: number): number {
  return BV.ADA_SV.filter((sv) => sv <= kaleSv).length;
}
export function adaCftTur(i: number): Kaynak {
  return i < BV.ADA_CFT_N ? "dem" : i < 2 * BV.ADA_CFT_N ? "ate" : "gum";
}
export function adaSaatlik(no: number, sv: number, i: number): number {
  return Math.round(BV.cftSaatlik(sv, BV.adaCftTur(i)) * (BV.ADA_KAT[no - 1] ?? 1) * BV.ADA_CFT_UK);
}
export function adaAd(no: number): string {
  return `${no}. Ada`;
}
export function adaIsim(ada?: { no?: number; isim?: string } | null): string {
  return aynen(ada?.isim) || BV.adaAd(ada?.no ?? 1);
}
