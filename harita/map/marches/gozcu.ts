// What a scout tells of a castle without a player. The server reports on the others.

import { BV } from "../../core/bv";
import { terim } from "../../core/dil";
import { AGIRLAR, birimleri, yenen } from "../../core/kural/birlikler";
import type { Birim, Durum, GozcuRaporu, KapaliRapor } from "../../core/tipler";
import { tr } from "../../core/yardimci";
import type { Nokta } from "../dunya/koordinat";
import { hedefAdi, koorYaz } from "./hedef";
import type { Hedef } from "./kayitlar";

/** The unit that such a castle has most of. */
export const kaleAgir = ([x, y]: Readonly<Nokta>): Birim =>
  AGIRLAR[Math.abs(Math.round(7 * x + 13 * y)) % AGIRLAR.length]!;

export function gozcuVeri(
  h: Hedef,
  d: Durum = BV.yukle(),
): { veri: GozcuRaporu | KapaliRapor; baslik: string; govde: string } {
  const sv = h.seviye ?? 12;
  const ad = hedefAdi(h);
  const ortak = { tip: "gozcu" as const, ad, sv, koor: koorYaz(h.o) };
  const baslik = `Gözcü raporu · ${ad} (Sv ${sv})`;
  const [benim, onun] = [BV.kuleSv(d), Math.ceil(sv / 3)];
  if (onun - benim > BV.GOZ_FARK) {
    const govde = `Gözcü Kulesi farkı çok büyük (senin ${benim}, onların ${onun}).`;
    return { veri: { ...ortak, kapali: true, fark: [benim, onun] }, baslik, govde };
  }
  const onluk = (x: number) => 10 * Math.round(sv * x);
  const agir = kaleAgir(h.o);
  const say = (b: Birim) => onluk(b === agir ? 14 : 6);
  const sayi = { koc: say("koc"), ari: say("ari"), at: say("at"), gergedan: onluk(2) };
  const destek = [onluk(4), BV.seferSiniri({ kale: sv } as Durum)] as const;
  const veri: GozcuRaporu = {
    ...ortak,
    kule: [benim, onun],
    yarali: onluk(1),
    karinca: onluk(5),
    ar: Object.fromEntries(BV.AR_KOD.map((k) => [k, Math.floor(sv / 4)])),
    agir,
    sayi,
    depo: [1900 * sv, 1300 * sv],
    toplanmamis: [420 * sv, 290 * sv],
    destek,
    guc: BV.kaleGucu(sv),
    savunma: BV.savunmaGucu(sv),
    dostVar: true,
  };
  const suru = birimleri(sayi).map(([k, n]) => `${BV.AD[k]} ${n}`);
  const govde = [
    `Güç puanı ≈ ${tr(veri.guc)} · kale savunması ${tr(veri.savunma)}`,
    "Dostu kalede: savunmaya katılır.",
    `Sürü: ${suru.join(" · ")}`,
    `Depo: ${tr(1900 * sv)} Demir · ${tr(1300 * sv)} Lav`,
    `Ordu ağırlığı ${terim(BV.AD[agir])}: ${terim(BV.AD[yenen(agir)!])} ile saldırırsan +%25 vurursun.`,
    `Destek askeri (ittifaktan): ≈ ${destek[0]} / ${tr(destek[1])}`,
  ].join("\n");
  return { veri, baslik, govde };
}
