// What others meet of a castle: no more than the game has, whatever was uploaded.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import type { Zamanlayici } from "../../harita/core/kural/esya";
import type { Duzelt } from "../../harita/core/sozlesme";
import type { Bina, Durum, Tuzak } from "../../harita/core/tipler";
import { sayi } from "../../harita/core/yardimci";
import { BV } from "../kural";
import type { Kale, Oyuncu } from "../tipler";
import { DK, SAAT } from "../yol";

/** The longest that an item of these works, in hours. */
const enUzun = (desen: RegExp): number => Math.max(...BV.URUN.filter((u) => desen.test(u.k)).map((u) => u.saat ?? 0));
const SURELER = Object.entries({
  kalkan: enUzun(/^kalkan/),
  kristal: enUzun(/^kristal/),
  bSefer: enUzun(/^bsefer/),
  topHiz: enUzun(/^tophiz/),
  gozEngel: 24,
  vip: 240,
} satisfies Record<Zamanlayici, number>) as [Zamanlayici, number][];

/**
 * Notes when by the server's clock his shield, VIP and the like end. Only an item that is used sets another end: who turns his
 * phone's clock would have an old shield back, or one for two hours that lasts a year. `once` is the old castle as others met it.
 */
export function sureleriYaz(h: Oyuncu, eski: Kale | undefined, once: Durum, yeni: Kale): void {
  const simdi = Date.now();
  const sureler: Oyuncu["sureler"] = {};
  for (const [alan, saat] of SURELER) {
    const bitis = sayi(yeni[alan]);
    const bilinen = once[alan];
    const ayni = bitis === eski?.[alan] || bitis === bilinen; // or what the server has told his phone
    if (bitis) sureler[alan] = (ayni && bilinen) || Math.min(bitis + (h.saatFarki ?? 0), simdi + saat * SAAT);
  }
  h.sureler = sureler;
}
/** A phone whose clock was set right still has the ends that it wrote before: it would promise a shield that is over. */
export function sureleriDuzelt({ sureler, saatFarki = 0 }: Oyuncu, d: Kale): Duzelt | undefined {
  const gec = (["kalkan", "vip", "kristal"] as const).filter((alan) => sayi(d[alan]) > sayi(sureler?.[alan]) + 10 * DK);
  if (!gec.length || Math.abs(saatFarki) > 5 * DK) return undefined;
  return { tas: d.tas, tasSure: d.tasSure, ek: Object.fromEntries(gec.map((alan) => [alan, sureler?.[alan]])) };
}

/** `kale` is the castle as it was uploaded: what events have changed since is new. */
export function oyunaSigdir(d: Durum, kale: Kale | undefined, { emek, suphe, saatFarki = 0, sureler }: Oyuncu): void {
  const yuklendi = emek?.t ?? Date.now();
  for (const [alan, saat] of SURELER) {
    const bitis = sayi(d[alan]);
    const bilinen = bitis === kale?.[alan] ? sureler?.[alan] : undefined;
    if (bitis) d[alan] = bilinen ?? Math.min(bitis + saatFarki, yuklendi + saat * SAAT);
  }
  d.kale = Math.min(d.kale, BV.EN_UST_SEVIYE);
  d.yoldasSv = Math.min(d.yoldasSv, d.kale);
  for (const [k, sv] of Object.entries(d.bina)) d.bina[k as Bina] = Math.min(sv, BV.EN_UST_SEVIYE);
  for (const [k, sv] of Object.entries(d.ar ?? {})) d.ar![k] = Math.min(sayi(sv), BV.AR_UST);
  for (const [k, n] of Object.entries(d.tuzak ?? {})) d.tuzak![k as Tuzak] = Math.min(n, BV.tuzakKap(d));
  if (!suphe) return;
  for (const b of BIRIMLER) d.suru[b] = Math.min(d.suru[b], sayi(d.bina[b], 1) * BV.KISLA_KAP);
}
