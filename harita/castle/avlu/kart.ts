// The redraw of the castle screen: what its items say, and the building card with its taps.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { gorunur } from "../../core/gorunur";
import type { Birim, Durum, Egitim, Yoldas } from "../../core/tipler";
import { depo, saatYaz, sayi, tekOndalik, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { gorunumTam } from "../../shell/gorunum";
import { h } from "../../shell/isaret";
import { HAYVAN_AD } from "../../shell/oyuncu";
import {
  type Bedel,
  bedelSatiri,
  cubukSatiri,
  pSim,
  type Rakam,
  rakamSatirlari,
  tanitim,
  yeter,
} from "../../shell/parca";
import { type Icerik, pencereAc, pencereBul } from "../../shell/pencere";
import { resimKoy } from "../../shell/taslak";
import { kalanSn, sureY } from "../sure";
import { ciftlikAc } from "./ciftlik-pencere";
import { BINA, type EkBina } from "./duzen";
import { INSAATTA, uretAc } from "./egit";
import { binaSv, insaatKalan, insaatSure, insBul, iyKalan, kislaBos, kislaDolu, kislaKap, maliyet } from "./formul";
import { hastaneAc } from "./hastane";
import { ekHizlandir, hizlandir, insaatHiz } from "./hizlandir";
import { AMBLEM, EK_BILGI } from "./metin";
import { binaEl, ekBinaEl, plaka } from "./sahne";
import { bitir, durum, goster, gosterBagla, sakla } from "./sayfa";
import { binaAdi, binaRes, binaSatir, ekYukseltAc, ekYukVeri, yukseltAc } from "./yukselt";
import "./kart.css";

type Secim = { tur: "bina"; i: number } | { tur: "kale" } | { tur: "ek"; kod: EkBina } | { tur: "dost" } | null;
let secim: Secim = null;
const KIMLIK = "panel";

const bul = (id: string) => document.getElementById(id)!;

// --- The companion's record ------------------------------------------------------------------------------------------

let yoldas: Yoldas = { kod: "aslan", ad: "" };
export function yoldasOku(): void {
  const kayit = depo.json<Partial<Yoldas>>("brenvald_yoldas");
  if (kayit?.kod) yoldas = { kod: String(kayit.kod), ad: String(kayit.ad ?? "") };
}
/** Only known kinds have pictures. */
const yoldasKod = () => (Object.hasOwn(HAYVAN_AD, yoldas.kod) ? yoldas.kod : "aslan");

interface Figur extends HTMLCanvasElement {
  alan: number;
}
let figurler: Figur[] = [];
function yoldasCiz(d: Durum): void {
  const buyuk = d.yoldasSv >= 10;
  const f = figurler[buyuk ? 1 : 0];
  const c = bul("yoldas").querySelector("canvas")!.getContext("2d")!;
  if (!f) return;
  const { width: en, height: boy } = c.canvas;
  const k = Math.min(en / f.width, boy / f.height) * (buyuk ? 0.96 : 0.62);
  c.clearRect(0, 0, en, boy);
  c.imageSmoothingQuality = "high";
  c.drawImage(f, (en - f.width * k) / 2, boy - f.height * k, f.width * k, f.height * k);
}
/** When the statue does not come, the companion's figure is cut from its sheet and stands there instead. */
export function yoldasFigurKur(): void {
  void gorunumTam().then(() => {
    if (bul("yoldas").classList.contains("heykelli")) return;
    window.brenvaldFigurler!(`gorsel/hayvan-${yoldasKod()}.webp`, 3)
      .then((f) => {
        figurler = f as Figur[];
        yoldasCiz(durum());
      })
      .catch(() => {});
  });
}

function heykelCiz(d: Durum): void {
  const el = bul("yoldas");
  const img = el.querySelector<HTMLImageElement>(".hk")!;
  img.onload ??= () => el.classList.add("heykelli");
  resimKoy(img, `gorsel/dost/heykel-${yoldasKod()}.webp`);
  const t = BV.dostR(d);
  const renk = BV.KY_RENK[t];
  el.classList.toggle("ruhlu", t > 0);
  el.style.setProperty("--ruh", renk ?? "");
  img.style.filter = t
    ? `drop-shadow(0 3px 4px rgba(0,0,0,.55)) drop-shadow(0 0 ${6 + 3 * t}px ${renk}) drop-shadow(0 0 ${2 * t}px ${renk})`
    : "";
}

// --- Items of the scene ----------------------------------------------------------------------------------------------

const yaz = (el: Element | null, metin: string) => {
  if (el && el.textContent !== metin) el.textContent = metin;
};
/** The badge over an item; while it shows, the item stands in front of its neighbours. */
function rozet(el: HTMLElement, metin: string): void {
  const r = el.querySelector<HTMLElement>(".rz")!;
  if (r.textContent === metin) return;
  r.textContent = metin;
  r.hidden = !metin;
  el.style.zIndex = metin ? "66" : (el.dataset.z ?? "");
}

function egitHalka(el: HTMLElement, kod: string, is: Egitim | null | undefined): void {
  let halka = el.querySelector<HTMLElement>(".eh");
  el.classList.toggle("egitiyor", !!is);
  if (!is) {
    halka?.remove();
    el.querySelector(".cikan")?.remove();
    return;
  }
  if (!halka) {
    el.insertAdjacentHTML(
      "beforeend",
      String(
        h`<span class="eh"><i></i><img src="gorsel/os-${kod}.webp" alt=""><img class="cv" src="gorsel/ada/ust-halka.webp" alt=""><b></b></span><span class="cikan"><i class="kare yuruyen" style="--satir:1;animation-duration:.6s"></i></span>`,
      ),
    );
    halka = el.querySelector<HTMLElement>(".eh")!;
  }
  const n = kalanSn(is.bitis);
  const toplam = is.bas ? Math.max(1, (is.bitis - is.bas) / 1000) : 0;
  const oran = toplam ? Math.min(1, Math.max(0, 1 - n / toplam)) : 0;
  halka.style.setProperty("--dolu", `${(360 * oran).toFixed(1)}deg`);
  yaz(halka.querySelector("b"), n > 0 ? saatYaz(n) : "✓");
}

const ilkSoz = (ad: string): string => {
  const dil = window.BV_DIL;
  const cevrilmis = dil && dil.kod !== "tr" ? dil.cevir(ad) || ad : ad;
  return cevrilmis.split(" ")[0]!;
};

function binalariCiz(d: Durum): void {
  BINA.forEach(({ kod, ad }, i) => {
    const el = binaEl(i);
    const insaat = insBul(d, kod);
    const egitim = d.kuyruk[kod as Birim];
    yaz(el.querySelector(".bad"), ilkSoz(ad));
    plaka(el, binaSv(d, kod));
    rozet(el, insaat ? `🔨 ${saatYaz(insaatKalan(d, kod))}` : "");
    egitHalka(el, kod, egitim);
    el.classList.toggle("uretiyor", !!(insaat || egitim));
  });
}

/** Level of the support centre, the watchtower, or of the furthest research line. */
function ekSv(d: Durum, kod: EkBina): number {
  if (kod === "destek") return BV.destekSv(d);
  if (kod === "kule") return BV.kuleSv(d);
  return Math.max(0, ...BV.AR_KOD.map((k) => BV.arSv(d, k)));
}
function ekEtiket(d: Durum, kod: EkBina): string {
  if (kod === "kule") return "Kule";
  if (kod === "destek") return BV.destekQ(d) ? "🔨 Destek" : BV.destekSv(d) > 0 ? "Destek" : "Destek · kur";
  if (BV.bilQ(d)?.tur === "ar" || BV.arCalisan(d)) return "⚗️ Araştırılıyor";
  return d.kale >= BV.AR_KALE ? "Araştırma" : `Araştırma · kale ${BV.AR_KALE}`;
}
const EK_BINALAR = ["destek", "kule", "arastirma"] as const;
function ekleriCiz(d: Durum): void {
  for (const kod of EK_BINALAR) {
    const el = ekBinaEl(kod);
    plaka(el, ekSv(d, kod));
    yaz(el.querySelector(".bad"), ekEtiket(d, kod));
    el.setAttribute("aria-label", EK_BILGI[kod][0]);
  }
}

function minikaleCiz(d: Durum): void {
  const el = bul("minikale");
  const sv = Math.max(1, Math.floor(sayi(d.kale, 1)));
  resimKoy(el.querySelector("img")!, binaRes("kale", sv));
  yaz(el.querySelector(".mkn"), String(sv));
  const insaat = insBul(d, "kale");
  const olur =
    !insaat && sv < BV.EN_UST_SEVIYE && yeter(maliyet(d, sv, true), d) && BV.insaatlar(d).length < BV.insaatciSay(d);
  const etiket = el.querySelector<HTMLElement>(".mke")!;
  const metin = insaat ? `🔨 ${saatYaz(insaatKalan(d, "kale"))}` : olur ? "▲ Yükselt" : "";
  yaz(etiket, metin);
  etiket.hidden = !metin;
  etiket.classList.toggle("olur", olur);
}

// --- The card --------------------------------------------------------------------------------------------------------

interface Dugme {
  yazi: string;
  kapali?: boolean;
}
interface Kart {
  resim?: string;
  ad: string;
  sv: number;
  amblem: string;
  satirlar?: Rakam[];
  yazi: string;
  durumlar?: (string | false | null | undefined)[];
  /** label, text, share, full */
  yer?: [etiket: string, yazi: string, oran: number, dolu: boolean];
  bedel?: { bedel: Bedel; sn: number } | null;
  d1?: Dugme;
  d2?: Dugme;
  tecrube?: number;
}
const YER_SIMGE: Record<string, string> = {
  İnşaatçı: "s-baret",
  Kapasite: "s-cadir",
  Yaralı: "amb-sifa",
  Korunan: "amb-kalkan",
};
const HIZLANDIR = "⏳ Hızlandır";

function kaleKarti(d: Durum): Kart {
  const sv = binaSv(d, "kale");
  const insaat = insBul(d, "kale");
  const ust = sv >= BV.EN_UST_SEVIYE;
  const n = BV.insaatlar(d).length;
  const m = BV.insaatciSay(d);
  return {
    resim: binaRes("kale", sv),
    ad: binaAdi(d, "kale"),
    sv,
    amblem: "kale",
    satirlar: [
      ["Güç", tr(BV.guc(d)), "s-kilic"],
      ["Bina ve Dost Üst Sınırı", String(sv), "amb-kale"],
    ],
    yazi: ust
      ? "Kalen en üst seviyede."
      : `Kale seviyesi en önemli seviyedir: diğer binalar ve dostun kale seviyesini geçemez. Sv ${sv + 1} yeni seviyeler açar.`,
    durumlar: [insaat && `🔨 İnşaat: Sv ${sv + 1} · kalan ${sureY(insaatKalan(d, "kale"))}`],
    yer: ["İnşaatçı", `${n} / ${m}`, n / m, n >= m],
    bedel: insaat || ust ? null : { bedel: maliyet(d, sv, true), sn: insaatSure(d, sv, true) },
    d2: insaat ? { yazi: HIZLANDIR } : { yazi: "Yükselt", kapali: ust },
  };
}

let destekSay: number | null = null;
let destekZamani = 0;
/** Asks the server how many supporters stand in the castle, at most every 15 s. */
function destekSor(): void {
  if (Date.now() - destekZamani <= 15_000) return;
  destekZamani = Date.now();
  BV.destekListe()
    .then((yanit) => {
      destekSay = yanit.gelen.reduce((t, g) => t + sayi(g.n), 0);
      if (secim?.tur === "ek" && secim.kod === "destek") goster();
    })
    .catch(() => {});
}

function ekKarti(d: Durum, kod: EkBina): Kart {
  const kart: Kart = {
    resim: `gorsel/kale2/${kod}.webp`,
    ad: EK_BILGI[kod][0],
    sv: ekSv(d, kod),
    amblem: AMBLEM[kod]!,
    yazi: EK_BILGI[kod][1],
    d1: { yazi: kod === "destek" ? "Destekleri Gör" : "Aç" },
  };
  if (kod === "destek") {
    destekSor();
    kart.satirlar = [
      ["Kalendeki Destek", destekSay === null ? "…" : tr(destekSay), "s-asker"],
      ["Destek Kapasitesi", tr(BV.destekKap(d)), "amb-kalkan"],
    ];
  }
  if (kod !== "arastirma") {
    const { q, ust, m, sn, sv } = ekYukVeri(d, kod);
    kart.d2 = q
      ? { yazi: HIZLANDIR }
      : ust
        ? { yazi: "Üst sınır", kapali: true }
        : { yazi: sv > 0 ? "Yükselt" : "Kur" };
    kart.bedel = q || ust ? null : { bedel: m, sn };
  }
  return kart;
}

function dostKarti(d: Durum): Kart {
  const gerek = BV.xpGerek(d.yoldasSv);
  const tavan = d.yoldasSv >= d.kale;
  return {
    ad: aynen(yoldas.ad) || HAYVAN_AD[yoldasKod()]!,
    sv: d.yoldasSv,
    amblem: AMBLEM.destek!,
    yazi: tavan
      ? "Kale seviyesine ulaştı; daha fazla büyümesi için kaleyi yükselt."
      : `Kendiliğinden büyür: tecrübe ${tr(d.xp)} / ${tr(gerek)}. Üretim, savaş ve toplama tecrübe verir.`,
    tecrube: tavan ? 1 : d.xp / gerek,
    d1: { yazi: "🛡️ Dost Kıyafetleri" },
  };
}

function binaKarti(d: Durum, i: number): Kart {
  const { kod, ad, yazi } = BINA[i]!;
  const sv = binaSv(d, kod);
  const u = BV.URETIM[kod as Birim];
  const insaat = insBul(d, kod);
  const egitim = u && d.kuyruk[kod as Birim];
  const ust = sv >= BV.EN_UST_SEVIYE;
  const kart: Kart = {
    resim: binaRes(kod, sv),
    ad,
    sv,
    amblem: AMBLEM[kod]!,
    satirlar: binaSatir(d, kod),
    yazi:
      u && kod !== "karinca"
        ? `${yazi} Kışla her seviyede bu birliğin bütün askerlerine +%${BV.KISLA_PUAN} güç verir; önceden eğitilenler de güçlenir.`
        : yazi,
    durumlar: [
      insaat && `🔨 İnşaat: Sv ${sv + 1} · kalan ${sureY(insaatKalan(d, kod))}`,
      egitim && `⚔ Üretiliyor: +${tr(egitim.adet)} ${u[0]} · kalan ${sureY(kalanSn(egitim.bitis))}`,
      kod === "tamir" && d.iyilesme && `🏥 İyileşiyor · kalan ${sureY(iyKalan(d))}`,
    ],
    bedel: insaat || ust ? null : { bedel: maliyet(d, sv), sn: insaatSure(d, sv) },
    d2: insaat ? { yazi: HIZLANDIR } : { yazi: "Yükselt", kapali: ust },
  };
  if (u) {
    const b = kod as Birim;
    kart.yer = [
      "Kapasite",
      `${tr(kislaDolu(d, b))} / ${tr(kislaKap(d, b))}`,
      kislaDolu(d, b) / kislaKap(d, b),
      !kislaBos(d, b),
    ];
    kart.d1 = { yazi: egitim ? HIZLANDIR : `${u[0]} Eğit` };
  } else if (kod === "tamir") {
    const [n, m] = [BV.yaraliSay(d), BV.hastaneKapasite(d)];
    kart.yer = ["Yaralı", `${tr(n)} / ${tr(m)}`, n / m, false];
    kart.d1 = { yazi: "🏥 Hastane" };
  } else if (kod === "depo") {
    const koru = BV.depoKoruSv(sv);
    kart.yer = ["Korunan", `%${tekOndalik(koru)}`, koru / 10, false];
  }
  return kart;
}

function kartOku(d: Durum, s: NonNullable<Secim>): Kart {
  if (s.tur === "kale") return kaleKarti(d);
  if (s.tur === "ek") return ekKarti(d, s.kod);
  return s.tur === "dost" ? dostKarti(d) : binaKarti(d, s.i);
}

function kartIcerik(s: NonNullable<Secim>): Icerik {
  const d = durum();
  const k = kartOku(d, s);
  const durumlar = (k.durumlar ?? []).filter(Boolean).join(" · ");
  const dugme = (id: "d1" | "d2", sinif: string) =>
    k[id] &&
    h`<button id="${id}" class="${sinif}" data-is="${id}" ${k[id].kapali && h`disabled`}>${k[id].yazi}</button>`;
  return {
    ad: k.ad,
    amblem: `gorsel/panel/amb-${k.amblem}.webp`,
    yan: h`${k.resim && tanitim(k.resim, { sv: k.sv })}
      ${durumlar && h`<p class="durum">${durumlar}</p>`}
      ${k.yer && cubukSatiri(h`${pSim(YER_SIMGE[k.yer[0]]!)}${k.yer[0]}`, k.yer[2], k.yer[1], k.yer[3] ? "kirmizi" : "")}
      ${k.tecrube !== undefined && cubukSatiri("", k.tecrube)}
      ${k.bedel && h`<div id="pbedel"><div>${bedelSatiri(k.bedel.bedel, d)}</div><div>${pSim("s-saat")}${sureY(k.bedel.sn)}</div></div>`}`,
    ic: h`${rakamSatirlari(k.satirlar ?? [])}
      <p class="p-yazi">${k.yazi}</p>`,
    alt: h`${dugme("d1", "dg")}${dugme("d2", "bv-altin yy")}`,
  };
}

// --- Redraw and taps -------------------------------------------------------------------------------------------------

let sonDostSv = 0;
function ciz(): void {
  const d = durum();
  minikaleCiz(d);
  ekleriCiz(d);
  sakla();
  window.bvUstGuncelle?.();
  yaz(bul("kadl"), aynen(d.kaleAd) || "Kalem");
  heykelCiz(d);
  if (d.yoldasSv !== sonDostSv) {
    sonDostSv = d.yoldasSv;
    yoldasCiz(d);
  }
  binalariCiz(d);
  pencereBul(KIMLIK)?.ciz();
}

const panelKapat = () => pencereBul(KIMLIK)?.kapat();
/** Opens the card of what was tapped, which stands out in the courtyard meanwhile. */
function sec(el: HTMLElement, yeni: NonNullable<Secim>): void {
  panelKapat(); // its end forgets what was chosen
  secim = yeni;
  el.classList.add("secili");
  pencereAc(
    KIMLIK,
    () => kartIcerik(yeni),
    { d1, d2 },
    {
      sinif: "ypen",
      kapaninca() {
        secim = null;
        el.classList.remove("secili");
      },
    },
  );
}

function d1(): void {
  const s = secim;
  if (s?.tur === "dost") {
    panelKapat();
    window.bvDost?.();
  } else if (s?.tur === "ek") {
    panelKapat();
    destekZamani = 0;
    if (s.kod === "destek") window.bvDestekMerkezi?.();
    else window.bvBilim?.(s.kod === "kule" ? "kule" : "ar", true);
  } else if (s?.tur === "bina") {
    const d = durum();
    const { kod } = BINA[s.i]!;
    const b = kod as Birim;
    const kisla = kod in BV.URETIM;
    if (kisla && !d.kuyruk[b] && insBul(d, kod)) {
      bilgi(INSAATTA);
      return;
    }
    panelKapat();
    if (kod === "tamir") hastaneAc();
    else if (kisla && d.kuyruk[b]) hizlandir(b);
    else if (kisla) uretAc(b);
    bitir();
  }
}

function d2(): void {
  const s = secim;
  if (s?.tur === "ek" && s.kod !== "arastirma") {
    panelKapat();
    if (ekYukVeri(durum(), s.kod).q) ekHizlandir(s.kod);
    else ekYukseltAc(s.kod);
  } else if (s?.tur === "kale" || s?.tur === "bina") {
    const kod = s.tur === "kale" ? "kale" : BINA[s.i]!.kod;
    panelKapat();
    if (insBul(durum(), kod)) insaatHiz(kod);
    else yukseltAc(kod);
    bitir();
  }
}

function dokun(o: MouseEvent): void {
  if (o.detail > 1) return; // of a double tap the first half opened something, or closed the window that stood here
  const t = o.target as Element;
  const el = t.closest<HTMLElement>(".b, .bx, .cfb, #minikale, #yoldas, #bvsurdg, #tuzaklar [role=button]");
  if (!el) return;
  if (el.matches(".b")) sec(el, { tur: "bina", i: Number(el.dataset.i) });
  else if (el.matches(".bx")) sec(el, { tur: "ek", kod: el.dataset.k as EkBina });
  else if (el.id === "minikale") sec(el, { tur: "kale" });
  else if (el.matches(".cfb")) ciftlikAc(Number(el.dataset.i));
  else if (el.id === "bvsurdg") window.bvSur?.();
  else if (el.id === "yoldas" && !window.bvDost) sec(el, { tur: "dost" });
  else if (el.id === "yoldas") window.bvDost?.();
  else window.bvKomutan?.();
}

/** Binds every tap on the courtyard. */
export function kartKur(): void {
  bul("sahne").addEventListener("click", dokun);
  gosterBagla(ciz);
  setInterval(() => {
    if (gorunur()) minikaleCiz(durum());
  }, 1000);
}
