// What each troop kind is for.
import { BV } from "../core/bv";
import { terim } from "../core/dil";
import { BINA_ADI, BIRIMLER } from "../core/kural/birlikler";
import type { Birim, Durum } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { h, type Isaret } from "../shell/isaret";
import { cubuk, liste, satir } from "../shell/parca";
import { type Icerik, pencereAc } from "../shell/pencere";
import { askerResmi } from "./asker-resim";
import "./asker.css";

const ASKER_TANIM: Record<Birim, { rol: string; yazi: string }> = {
  koc: {
    rol: "Ön saf",
    yazi: "Ön saf. Ucuz ve hızlı üretilir. Kendi kaleni savunurken 1,5 kat güçlüdür. Fırtına Süvarilerine üstündür (+%25), Gök Akıncılara karşı zayıftır.",
  },
  ari: {
    rol: "Uzaktan vuran",
    yazi: "Havadan vurur: en yüksek saldırı ondadır ama kaybı 1,3 kat fazladır. Koç Muhariplerine üstündür (+%25), Fırtına Süvarilerine karşı zayıftır. Gözcü akıncı keşfe 5 kat hızlı gider.",
  },
  at: {
    rol: "Hızlı baskın",
    yazi: "Hızlı baskıncı: iyi taşır. Gök Akıncılara üstündür (+%25), Koç Muhariplerine karşı zayıftır. Ganimet seferlerinin asıl gücüdür.",
  },
  gergedan: {
    rol: "Kale yıkan",
    yazi: "Kale kırıcı. Kalelere ve yaratıklara karşı 1,5 kat güçlüdür. Pahalıdır ve yavaş üretilir.",
  },
  karinca: {
    rol: "İşçi / taşıyıcı",
    yazi: "Savaşmaz. En çok yükü o taşır: kaynak toplamaya ve ganimeti eve getirmeye gönderilir. Savaşta kaybı diğerlerinin yarısıdır.",
  },
};

function kart(b: Birim, d: Durum): Isaret {
  const { rol, yazi } = ASKER_TANIM[b];
  const satirlar = Object.values(BV.BIRLIK);
  const enCok = (i: 0 | 1 | 2) => Math.max(...satirlar.map((s) => s[i]));
  const [saldiri, guc] = BV.BIRLIK[b];
  const oran = (ad: string, deger: number, ust: number) =>
    h`<div><span>${ad}</span><b>${tr(deger)}</b>${cubuk(deger && Math.max(0.04, deger / ust), "altin")}</div>`;
  return satir({
    resim: askerResmi(b),
    ad: h`${BV.AD[b]} <em>${rol}</em>`,
    yazi,
    ek: h`<div class="oranlar">${oran("Saldırı", saldiri, enCok(0))}${oran("Taşıma", BV.yuk(b, d), enCok(2) * BV.yukKat(d))}${oran("Güç", guc, enCok(1))}</div>
      <small>${`Üretildiği yer: ${terim(BINA_ADI[b])} · Elinde: ${tr(adet(d.suru[b]))}`}</small>`,
  });
}

function icerik(): Icerik {
  const d = BV.yukle();
  return {
    ad: "ASKERLER",
    amblem: "gorsel/panel/s-asker.webp",
    ic: h`<p class="p-not">Hangi asker ne işe yarar · sefer sınırın ${tr(BV.seferSiniri(d))} asker</p>
      ${liste(BIRIMLER.map((b) => kart(b, d)))}`,
    alt: h`<button class="dg kp">Kapat</button>`,
  };
}

export function bvAskerler(): void {
  pencereAc("bvasker", icerik);
}

declare global {
  interface Window {
    bvAskerler?: typeof bvAskerler;
  }
}
