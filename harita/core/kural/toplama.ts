// What a mine holds, and how long an army digs there.
import { BV } from "../bv";
import type { Durum, Ordu } from "../tipler";
import { adet, askerToplam } from "../yardimci";

/** Iron, lava, silver. */
export const KAYNAK_AD = ["Demir yatağı", "Lav kuyusu", "Gümüş damarı"] as const;
export const KAYNAK_BIRIM = ["Demir", "Lav", "Gümüş"] as const;

/** Hours by mine level, and the silver of each level. */
export const TOPLAMA_SAAT: number[] = [0, 1, 2, 4, 6, 8, 12, 16, 20];
export const GUM_MIKTAR: number[] = [0, 2000, 3000, 6000, 10_000, 14_000, 18_000, 22_000, 26_000];
/** A mine holds so much for each of its hours. */
export const TOPLAMA_HIZ: number = 5000;
/** Every army digs so many times that an hour: to empty mines sooner, raise this one. */
export const TOPLAMA_HIZ_KAT: number = 1.5;
const EN_AZ_SN = 3;

export interface Yatak {
  tur: 0 | 1 | 2;
  sv: number;
  /** What is left in it, in its own resource, when it is not full. */
  kalan?: number;
}
const duzey = (tablo: readonly number[], sv: number) => tablo[sv] ?? tablo.at(-1)!;

/** What a mine holds, counted as iron. */
export function kaynakMiktar(sv: number): number {
  return duzey(BV.TOPLAMA_SAAT, sv) * BV.TOPLAMA_HIZ;
}
/** How much of its own resource a mine gives for a unit of iron. */
export function kaynakKat({ tur, sv }: Yatak): number {
  return tur === 2 ? duzey(BV.GUM_MIKTAR, sv) / BV.kaynakMiktar(sv) : 1;
}

export interface ToplamaPlani {
  /** Counted as iron. */
  hedefMiktar: number;
  hizKat: number;
  /** Seconds. */
  sure: number;
}
export function toplamaHesap(yatak: Yatak, ordu: Ordu, dostlu: boolean, d: Durum = BV.yukle()): ToplamaPlani {
  const { sv, kalan = Infinity } = yatak;
  const hedefMiktar = Math.min(BV.kaynakMiktar(sv), kalan / BV.kaynakKat(yatak), BV.tasima(ordu, d));
  const tasiyici = adet(ordu.karinca) / Math.max(1, askerToplam(ordu));
  const ek = BV.parsYuzde(d, "top") + BV.arEk(d, "top") + BV.topHizEk(d);
  const hizKat = (1 + tasiyici) * (dostlu ? 1.5 : 1) * (1 + ek / 100);
  const saat = hedefMiktar / (BV.TOPLAMA_HIZ * BV.TOPLAMA_HIZ_KAT * hizKat);
  return { hedefMiktar, hizKat, sure: Math.max(EN_AZ_SN, saat * 3600 * BV.vipKat(d)) };
}
