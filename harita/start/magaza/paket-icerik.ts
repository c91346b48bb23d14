// What a bundle's page tells of it: a line for each thing in it, what it comes to, and what the player hears after buying.

import { BV } from "../../core/bv";
import { cevir, terim } from "../../core/dil";
import type { Paket } from "../../core/kural/paket-tablo";
import { tr } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import { esyaSim } from "../../shell/parca";
import { urunBul } from "./kural";

export interface IcerikSatiri {
  resim: Isaret;
  /** How many; a gem's higher levels come by merging and have none. */
  n?: number;
  ad: string;
  alt?: string;
}
interface PaketSayfasi {
  satirlar: IcerikSatiri[];
  /** The sum in large letters, and the words before and after it. */
  toplam: readonly [once: string, deger: string, sonra: string];
  /** Below it: parts that stay whole where the line breaks. */
  alt: string[];
  alindi: string;
}

const BONUS: Record<string, string> = { sal: "Saldırı", sav: "Savunma", can: "Can", hiz: "Yürüyüş" };
const simge = (yol: string): Isaret => h`<img src="gorsel/${yol}.webp" alt="">`;

/** Outfit pieces, with the bonus of the bronze ones that are in the bundle and of the golden ones that they can become. */
function kiyafet(p: Paket, kim: "dost" | "komutan"): PaketSayfasi {
  const [bronz, altin] = [BV.KY_KAT[1]!, BV.KY_KAT[4]!];
  const bonus: Record<string, number> = {};
  const satirlar = BV.KIYAFET.map(([k, ad, tur, yuzde]): IcerikSatiri => {
    const n = p.ic[BV.kyKod(k, 1)] ?? 0;
    bonus[tur] = (bonus[tur] ?? 0) + yuzde * bronz * n;
    return {
      resim: simge(`${kim}/ky-${k}-1`),
      n,
      ad: `Bronz ${ad}`,
      alt: `${BONUS[tur]} +%${yuzde * bronz} · Altın %${yuzde * altin}`,
    };
  });
  const toplamlar = Object.entries(BONUS).map(([tur, ad]) => `${ad} +%${bonus[tur] ?? 0}`);
  const dosta = kim === "dost";
  return {
    satirlar,
    toplam: [dosta ? "Dostuna" : "Komutanına", "6 parça Bronz takım", ""],
    alt: [...toplamlar, ...(dosta ? [] : ["her orduda"])],
    alindi: `🎁 ${terim(p.ad)} alındı: ${
      dosta
        ? "6 parça dost kıyafeti çantana kondu (Dost › Demirci'den giy)"
        : "6 parça komutan kıyafeti çantana kondu (Komutan › Kıyafet'den giy)"
    }`,
  };
}

function mucevher(p: Paket): PaketSayfasi {
  const n = p.ic.dt1 ?? 0;
  return {
    satirlar: [
      { resim: simge("mg/dost-tasi"), n, ad: "Mücevher Sv 1", alt: `Her biri +%${BV.dtY(1)}` },
      ...[2, 3, 4, 5].map((sv) => ({
        resim: simge(`dost/dt${Math.min(sv, 4)}`),
        ad: `Mücevher Sv ${sv}`,
        alt: `+%${BV.dtY(sv)} · 3× Sv ${sv - 1} birleşir`,
      })),
      { resim: simge("mg/kristal-takimi"), ad: "Kıyafet yuvası", alt: "Her parçada yuva" },
    ],
    toplam: ["", `${n} mücevher`, `· toplam +%${BV.dtY(1) * n}`],
    alt: ["Dost ve komutan kıyafet yuvalarına takılır"],
    alindi: `🎁 Mücevher Paketi alındı: ${n} Mücevher Sv 1 çantana kondu`,
  };
}

/** A long name stands on two lines: broken at its dot, else behind its first word, which says little in other languages. */
function ikiSatir(ad: string): [ad: string, alt?: string] {
  const nokta = ad.indexOf(" · ");
  if (nokta >= 0) return [ad.slice(0, nokta), ad.slice(nokta + 3)];
  const ceviri = cevir(ad);
  const bosluk = ceviri === ad && ad.length > 15 ? ad.indexOf(" ") : -1;
  return bosluk < 0 ? [ceviri] : [ad.slice(0, bosluk), ad.slice(bosluk + 1)];
}
function gelisme(p: Paket): PaketSayfasi {
  let dakika = 0;
  const kaynak = { dem: 0, ate: 0, gum: 0 };
  const satirlar = Object.entries(p.ic).map(([k, n]): IcerikSatiri => {
    const u = urunBul(k);
    dakika += Number(/^hiz(\d+)$/.exec(k)?.[1] ?? 0) * n;
    if (u?.ver) kaynak[u.ver[0]] += u.ver[1] * n;
    const [ad, alt] = ikiSatir(u?.ad ?? k);
    return { resim: u ? esyaSim(k) : h``, n, ad, ...(alt !== undefined && { alt }) };
  });
  const saat = Math.round(dakika / 60);
  return {
    satirlar,
    toplam: [`${Math.floor(saat / 24)} gün ${saat % 24} saat`, "Hızlandırma", ""],
    alt: [`${tr(kaynak.dem)} Demir`, `${tr(kaynak.ate)} Lav`, `${tr(kaynak.gum)} Gümüş`],
    alindi: "🎁 Gelişme Paketi alındı: hızlandırmalar ve kaynak sandıkları çantana kondu",
  };
}

export function paketSayfasi(p: Paket): PaketSayfasi {
  if (!p.sayfa) return gelisme(p);
  return p.sayfa === "mucevher" ? mucevher(p) : kiyafet(p, p.sayfa);
}
