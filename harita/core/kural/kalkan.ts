// Shield, protection of new players, armies, builders, VIP and fire: timers of the state and what they allow.
import { BV } from "../bv";
import type { Durum } from "../tipler";
import { kalanMs, sayi } from "../yardimci";

/** Minutes after a broken shield in which no new one may be raised. */
export const KALKAN_YASAK_DK: number = 30;
/** Highest castle level with new-player protection. */
export const YENI_KORUMA: number = 5;
export const YANGIN_DK: number = 30;
export const SONDUR_ELMAS: number = 500;

type Sureler = Partial<Pick<Durum, "kale" | "kalkan" | "kalkanYasak" | "kristal" | "vip" | "yangin">>;

export function kalkanKalan(d: Sureler): number {
  return kalanMs(d.kalkan);
}
export function kalkanYasakKalan(d: Sureler): number {
  return kalanMs(d.kalkanYasak);
}
export function kalkanBoz(d: Durum): void {
  d.kalkan = 0;
  d.kalkanYasak = Date.now() + BV.KALKAN_YASAK_DK * 60_000;
}
export function yeniKoruma(d: Sureler): boolean {
  return sayi(d.kale, 1) <= BV.YENI_KORUMA;
}
const esik = (sv: number, dort: number) => (sv >= 20 ? 5 : sv >= dort ? 4 : 3);
/** Armies that may be out at once. */
export function orduHakki(d: Sureler): number {
  return esik(sayi(d.kale, 1), 15) + (BV.vipKalan(d) > 0 ? 1 : 0);
}
/** Constructions at once. */
export function insaatciSay(d: Sureler): number {
  return esik(sayi(d.kale, 1), 16);
}
export function kristalKalan(d: Sureler): number {
  return kalanMs(d.kristal);
}
export function vipKalan(d: Sureler): number {
  return kalanMs(d.vip);
}
export function vipKat(d: Sureler): number {
  return BV.vipKalan(d) > 0 ? 0.75 : 1;
}
export function yanginKalan(d: Sureler | null | undefined): number {
  return kalanMs(d?.yangin);
}
export function yanginSondur(d: Durum): string {
  if (!BV.yanginKalan(d)) return "Kalen yanmıyor";
  const hata = BV.elmasHarca(d, BV.SONDUR_ELMAS);
  if (!hata) d.yangin = 0;
  return hata;
}
