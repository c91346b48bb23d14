// What each troop kind is for.
import { BV } from "../core/bv";
import type { Birim, Durum } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { h, type Isaret } from "../shell/isaret";
import { type Icerik, pencereAc } from "../shell/pencere";
import { askerResimleri, askerResmi } from "./asker-resim";
import "./asker.css";

interface Tanim {
  b: Birim;
  ad: string;
  rol: string;
  yazi: string;
  bina: string;
}
const ASKER_TANIM: readonly Tanim[] = [
  {
    b: "koc",
    ad: "Koç Muharibi",
    rol: "Ön saf",
    yazi: "Ön saf. Ucuz ve hızlı üretilir. Kendi kaleni savunurken 1,5 kat güçlüdür. Fırtına Süvarilerine üstündür (+%25), Gök Akıncılara karşı zayıftır.",
    bina: "Muharip Kışlası",
  },
  {
    b: "ari",
    ad: "Gök Akıncı",
    rol: "Uzaktan vuran",
    yazi: "Havadan vurur: en yüksek saldırı ondadır ama kaybı 1,3 kat fazladır. Koç Muhariplerine üstündür (+%25), Fırtına Süvarilerine karşı zayıftır. Gözcü akıncı keşfe 5 kat hızlı gider.",
    bina: "Ejderha Yuvası",
  },
  {
    b: "at",
    ad: "Fırtına Süvarisi",
    rol: "Hızlı baskın",
    yazi: "Hızlı baskıncı: iyi taşır. Gök Akıncılara üstündür (+%25), Koç Muhariplerine karşı zayıftır. Ganimet seferlerinin asıl gücüdür.",
    bina: "Süvari Ahırı",
  },
  {
    b: "gergedan",
    ad: "Çelik Muhafız",
    rol: "Kale yıkan",
    yazi: "Kale kırıcı. Kalelere ve yaratıklara karşı 1,5 kat güçlüdür. Pahalıdır ve yavaş üretilir.",
    bina: "Çelik Atölyesi",
  },
  {
    b: "karinca",
    ad: "Taşıyıcı",
    rol: "İşçi / taşıyıcı",
    yazi: "Savaşmaz. En çok yükü o taşır: kaynak toplamaya ve ganimeti eve getirmeye gönderilir. Savaşta kaybı diğerlerinin yarısıdır.",
    bina: "Taşıyıcı Kampı",
  },
];

function metin(t: Tanim, d: Durum): Isaret {
  const satirlar = Object.values(BV.BIRLIK);
  const enCok = (i: 0 | 1 | 2) => Math.max(...satirlar.map((s) => s[i]));
  const [saldiri, guc] = BV.BIRLIK[t.b];
  const cubuk = (ad: string, deger: number, ust: number) => {
    const en = deger ? Math.max(4, (deger / ust) * 100) : 0;
    return h`<div class="aob"><span>${ad}</span><i><u style="width:${en.toFixed(1)}%"></u></i><b>${tr(deger)}</b></div>`;
  };
  return h`<div class="at"><h3>${t.ad} <small>${t.rol}</small></h3><p>${t.yazi}</p>
    <div class="aoz">${cubuk("Saldırı", saldiri, enCok(0))}${cubuk("Taşıma", BV.yuk(t.b, d), enCok(2) * BV.yukKat(d))}${cubuk("Güç", guc, enCok(1))}</div>
    <p class="au">Üretildiği yer: ${t.bina} · Elinde: ${tr(adet(d.suru[t.b]))}</p></div>`;
}

function icerik(): Icerik {
  const d = BV.yukle();
  return {
    ad: "ASKERLER",
    amblem: "gorsel/panel/s-asker.webp",
    ic: h`<p class="alt">Hangi asker ne işe yarar · sefer sınırın ${tr(BV.seferSiniri(d))} asker</p>
      <div class="iki">${ASKER_TANIM.map((t) => h`<div class="ak">${askerResmi(t.b) && h`<img src="${askerResmi(t.b)!}" alt="">`}${metin(t, d)}</div>`)}</div>`,
    alt: h`<button class="dg kp">Kapat</button>`,
  };
}

function bvAskerler(): void {
  askerResimleri(pencereAc("bvasker", icerik).ciz);
}

declare global {
  interface Window {
    bvAskerler?: typeof bvAskerler;
  }
}
export function askerKur(): void {
  window.bvAskerler = bvAskerler;
}
