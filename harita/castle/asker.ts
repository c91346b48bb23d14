// What each troop kind is for: a page painted as a frame, or a plain list until the painting is there.
import type { Birim, Durum } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { doldur, h, type Isaret } from "../shell/isaret";
import { katman } from "../shell/katman";
import { askerResimleri, askerResmi, type Bant, RESIM_SATIR, SAYFA_BOY, taslakResmi } from "./asker-resim";
import "./asker.css";

interface Tanim {
  b: Birim;
  ad: string;
  rol: string;
  yazi: string;
  bina: string;
  bant: Bant;
}
const ASKER_TANIM: readonly Tanim[] = [
  {
    b: "koc",
    ad: "Koç Muharibi",
    rol: "Ön saf",
    yazi: "Ön saf. Ucuz ve hızlı üretilir. Kendi kaleni savunurken 1,5 kat güçlüdür. Fırtına Süvarilerine üstündür (+%25), Gök Akıncılara karşı zayıftır.",
    bina: "Muharip Kışlası",
    bant: [203, 458],
  },
  {
    b: "ari",
    ad: "Gök Akıncı",
    rol: "Uzaktan vuran",
    yazi: "Havadan vurur: en yüksek saldırı ondadır ama kaybı 1,3 kat fazladır. Koç Muhariplerine üstündür (+%25), Fırtına Süvarilerine karşı zayıftır. Gözcü akıncı keşfe 5 kat hızlı gider.",
    bina: "Ejderha Yuvası",
    bant: [503, 788],
  },
  {
    b: "at",
    ad: "Fırtına Süvarisi",
    rol: "Hızlı baskın",
    yazi: "Hızlı baskıncı: iyi taşır. Gök Akıncılara üstündür (+%25), Koç Muhariplerine karşı zayıftır. Ganimet seferlerinin asıl gücüdür.",
    bina: "Süvari Ahırı",
    bant: [828, 1092],
  },
  {
    b: "gergedan",
    ad: "Çelik Muhafız",
    rol: "Kale yıkan",
    yazi: "Kale kırıcı. Kalelere ve yaratıklara karşı 1,5 kat güçlüdür. Pahalıdır ve yavaş üretilir.",
    bina: "Çelik Atölyesi",
    bant: [1128, 1398],
  },
  {
    b: "karinca",
    ad: "Taşıyıcı",
    rol: "İşçi / taşıyıcı",
    yazi: "Savaşmaz. En çok yükü o taşır: kaynak toplamaya ve ganimeti eve getirmeye gönderilir. Savaşta kaybı diğerlerinin yarısıdır.",
    bina: "Taşıyıcı Kampı",
    bant: [1438, 1702],
  },
];

/** The painted page, and its proportions once it has loaded. */
let oran = 0;
function cerceveYukle(): void {
  const img = new Image();
  img.onload = () => {
    oran = img.naturalWidth / img.naturalHeight;
  };
  img.src = "gorsel/asker-cerceve.webp";
}

function metin(t: Tanim, d: Durum, cerceveli: boolean): Isaret {
  const BV = window.BV!;
  const satirlar = Object.values(BV.BIRLIK);
  const enCok = (i: 0 | 1 | 2) => Math.max(...satirlar.map((s) => s[i]));
  const [saldiri, guc] = BV.BIRLIK[t.b];
  const cubuk = (ad: string, deger: number, ust: number) => {
    const oran = deger / ust;
    const en = deger ? (cerceveli ? Math.max(5, oran * 92) : Math.max(4, oran * 100)) : 0;
    return h`<div class="aob"><span>${ad}</span><i><u style="width:${en.toFixed(1)}%"></u></i><b>${tr(deger)}</b></div>`;
  };
  return h`<div class="at"><h3>${t.ad} <small>${t.rol}</small></h3><p>${t.yazi}</p>
    <div class="aoz">${cubuk("Saldırı", saldiri, enCok(0))}${cubuk("Taşıma", BV.yuk(t.b, d), enCok(2) * BV.yukKat(d))}${cubuk("Güç", guc, enCok(1))}</div>
    <p class="au">Üretildiği yer: ${t.bina} · Elinde: ${tr(adet(d.suru[t.b]))}</p></div>`;
}

/** On a smaller page the letters, which grow with it, could not be read. */
const EN_DAR = 340;
const cerceveEni = () => Math.min(innerWidth, 0.97 * innerHeight * oran, 520);

function cerceveli(d: Durum, ipucu: string): Isaret {
  const en = cerceveEni();
  const yuzde = (y: number) => `${((y / SAYFA_BOY) * 100).toFixed(2)}%`;
  return h`<div class="asf" role="dialog" aria-label="Askerler" style="width:${en}px;height:${en / oran}px;font-size:${0.0305 * en}px">
    <h2>ASKERLER</h2><p class="alt">${ipucu}</p>
    ${ASKER_TANIM.map((t) => {
      const [ust, alt] = RESIM_SATIR[t.b];
      const src = askerResmi(t.b);
      return h`${src && h`<img class="${taslakResmi(t.b) ? "tas" : ""}" src="${src}" alt="" style="top:${yuzde(ust + 6)};height:${yuzde(alt - ust - 12)}">`}
        <div class="asm" style="top:${yuzde(t.bant[0])};height:${yuzde(t.bant[1] - t.bant[0])}">${metin(t, d, true)}</div>`;
    })}<button class="kp">Kapat</button></div>`;
}

const kartli = (
  d: Durum,
  ipucu: string,
): Isaret => h`<div class="kutu uzun" role="dialog" aria-label="Askerler"><h2>ASKERLER</h2><p class="alt">${ipucu}</p>
  <div class="akz">${ASKER_TANIM.map((t) => h`<div class="ak">${askerResmi(t.b) && h`<img src="${askerResmi(t.b)!}" alt="">`}${metin(t, d, false)}</div>`)}</div><button class="kp tam">Kapat</button></div>`;

let ciz = () => {};

function bvAskerler(): void {
  const BV = window.BV!;
  const pen = katman("bvasker");
  const d = BV.yukle();
  const cerceveVar = oran > 0; // chosen at each opening
  ciz = () => {
    if (!pen.classList.contains("acik")) return;
    const yerlesim = cerceveVar && cerceveEni() >= EN_DAR ? cerceveli : kartli;
    doldur(pen, yerlesim(d, `Hangi asker ne işe yarar · sefer sınırın ${tr(BV.seferSiniri(d))} asker`));
  };
  pen.classList.add("acik");
  ciz();
  askerResimleri(() => ciz());
}

declare global {
  interface Window {
    bvAskerler?: typeof bvAskerler;
  }
}
export function askerKur(): void {
  window.bvAskerler = bvAskerler;
  addEventListener("resize", () => ciz());
  cerceveYukle();
}
