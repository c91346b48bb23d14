// The five troop kinds, the companion's experience, power and upkeep.
import { BV } from "../bv";
import type { Birim, Durum } from "../tipler";
import { adet, askerToplam, sayi } from "../yardimci";
import { BIRIMLER, BIRLIKLER, sutun } from "./birlikler";

/** Attack, power, carry. */
export const BIRLIK = Object.fromEntries(
  BIRIMLER.map((b) => [b, [BIRLIKLER[b].saldiri, BIRLIKLER[b].guc, BIRLIKLER[b].yuk]]),
) as Record<Birim, [saldiri: number, guc: number, yuk: number]>;
export const AD: Record<Birim, string> = sutun(BIRLIKLER, "ad");
/** Per cent of a unit's attack per level of its barracks. */
export const KISLA_PUAN: number = 4;
/** Soldiers that a barracks holds per level. */
export const KISLA_KAP: number = 16000;
/** Which enemy heavy unit each unit beats. */
export const USTUN: Partial<Record<Birim, Birim>> = sutun(BIRLIKLER, "yener");
export const USTUN_KAT: number = 1.55;
/** Rams that defend their castle. */
export const ROL_KAT: number = 1.5;
/** Lava prices follow iron prices by this factor. */
export const LAV_KAT: number = 1.35;
/** Lava a soldier eats an hour. */
export const BAKIM_SAAT: number = 0.05;
/** Lava a soldier on the march costs, before `LAV_KAT`. */
export const SEFER_ATE: number = 0.1;

/** Whom an army fights: a castle, a creature, or an attacker at home; and the enemy's heavy unit. */
export interface SavasHali {
  tur?: string;
  agir?: string;
}

export function xpGerek(sv: number): number {
  return 400 * sv;
}
/** Adds experience and levels the companion up, never above the castle; gives the levels gained. */
export function tecrube(d: Durum, n: number): number {
  d.xp = sayi(d.xp) + sayi(n);
  d.yoldasSv = Math.max(1, sayi(d.yoldasSv, 1));
  let atlanan = 0;
  while (d.yoldasSv < d.kale && d.xp >= BV.xpGerek(d.yoldasSv)) {
    d.xp -= BV.xpGerek(d.yoldasSv);
    d.yoldasSv++;
    atlanan++;
  }
  return atlanan;
}

export function guc(d: Durum): number {
  const binalar = Object.values(d.bina ?? {}).reduce<number>((t, sv) => t + sayi(sv), 0);
  const ordu = BIRIMLER.reduce((t, b) => t + adet(d.suru?.[b]) * BV.BIRLIK[b][1], 0);
  return 1200 * sayi(d.kale, 1) + 150 * binalar + ordu + 600 * sayi(d.yoldasSv, 1);
}
export function kislaKat(d: Durum, b: Birim): number {
  return 1 + (BV.KISLA_PUAN / 100) * sayi(d.bina?.[b], 1);
}
/** Attack of one soldier. */
export function birlikGuc(d: Durum, b: Birim, hal?: SavasHali): number {
  let guc = BV.BIRLIK[b][0] * BV.kislaKat(d, b) * (1 + (BV.AR_PUAN / 100) * BV.arSv(d, b));
  if (hal?.tur === "savunma" && b === "koc") guc *= BV.ROL_KAT;
  if (hal?.agir && BV.USTUN[b] === hal.agir) guc *= BV.USTUN_KAT;
  return guc;
}

export function askerSay(d: Durum): number {
  return askerToplam(d.suru) + askerToplam(d.yarali);
}
export function bakimSaatlik(d: Durum): number {
  return Math.round(BV.askerSay(d) * BV.BAKIM_SAAT);
}
/** Lava that a march of so many soldiers costs. */
export function seferMasraf(n: number): number {
  return Math.ceil(adet(n) * BV.SEFER_ATE * BV.LAV_KAT);
}
/** Upkeep leaves the lava that a full march needs. */
export function bakimTaban(d: Durum): number {
  return BV.seferMasraf(BV.seferSiniri(d));
}
/** Moves what runs in a castle to another clock: the phone's, which was set right, or the server's. */
export function saatKaydir(d: Durum, ms: number): void {
  const isler = [...BV.insaatlar(d), ...Object.values(d.kuyruk), d.iyilesme, ...BV.tuzakKuyruk(d)];
  for (const is of [...isler, ...Object.values(d.arQ ?? {}), d.bilQ, d.dstQ]) if (is) is.bitis += ms;
  for (const an of ["surT", "yangin", "kalkanYasak"] as const) if (d[an]) d[an] += ms;
}
/** Lets the troops eat what they ate since the last time; true when the record changed. */
export function bakimIsle(d: Durum): boolean {
  const simdi = Date.now();
  const son = sayi(d.bakimT);
  if (!son || son > simdi + 60_000) {
    if (son) BV.saatKaydir(d, simdi - son);
    d.bakimT = simdi;
    return true;
  }
  if (simdi - son < 60_000) return false;
  d.bakimT = simdi;
  const yenen = (BV.askerSay(d) * BV.BAKIM_SAAT * (simdi - son)) / 3_600_000;
  const taban = BV.bakimTaban(d);
  if (yenen >= 1 && d.ate > taban) d.ate = Math.max(taban, Math.floor(d.ate - yenen));
  return true;
}
