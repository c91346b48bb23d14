// What others meet of a castle: no more than the game has, whatever was uploaded.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import type { Bina, Durum, Tuzak } from "../../harita/core/tipler";
import { sayi } from "../../harita/core/yardimci";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";

/** The longest that an item of these works, in hours. */
const enUzun = (desen: RegExp): number => Math.max(...BV.URUN.filter((u) => desen.test(u.k)).map((u) => u.saat ?? 0));
const SURELER = {
  kalkan: enUzun(/^kalkan/),
  kristal: enUzun(/^kristal/),
  bSefer: enUzun(/^bsefer/),
  topHiz: enUzun(/^tophiz/),
  gozEngel: 24,
  vip: 240,
};

export function oyunaSigdir(d: Durum, { emek, suphe, saatFarki }: Oyuncu): void {
  const yuklendi = emek?.t ?? Date.now();
  for (const [alan, saat] of Object.entries(SURELER) as [keyof typeof SURELER, number][]) {
    // A shield holds as long as its player is told.
    if (saatFarki && sayi(d[alan])) d[alan] = sayi(d[alan]) + saatFarki;
    const enGec = yuklendi + saat * 3_600_000;
    if (sayi(d[alan]) > enGec) d[alan] = enGec;
  }
  d.kale = Math.min(d.kale, BV.EN_UST_SEVIYE);
  d.yoldasSv = Math.min(d.yoldasSv, d.kale);
  for (const [k, sv] of Object.entries(d.bina)) d.bina[k as Bina] = Math.min(sv, BV.EN_UST_SEVIYE);
  for (const [k, sv] of Object.entries(d.ar ?? {})) d.ar![k] = Math.min(sayi(sv), BV.AR_UST);
  for (const [k, n] of Object.entries(d.tuzak ?? {})) d.tuzak![k as Tuzak] = Math.min(n, BV.tuzakKap(d));
  if (!suphe) return;
  for (const b of BIRIMLER) d.suru[b] = Math.min(d.suru[b], sayi(d.bina[b], 1) * BV.KISLA_KAP);
}
