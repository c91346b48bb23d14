// Raising the castle, its buildings, the support centre and the watchtower.

import { BV } from "../../core/bv";
import { aynen, terim } from "../../core/dil";
import { birimMi } from "../../core/kural/birlikler";
import type { Bina, Durum, InsaatKod } from "../../core/tipler";
import { adet, arti, tekOndalik, tr } from "../../core/yardimci";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, type Isaret } from "../../shell/isaret";
import {
  type Bedel,
  bedelHucreleri,
  type Gereken,
  gerekenler,
  type KarsiRakam,
  karsiSatirlari,
  miktar,
  pSim,
  type Rakam,
  rakamSatirlari,
  tanitim,
  yeter,
} from "../../shell/parca";
import { type Icerik, type Pencere, pencereAc } from "../../shell/pencere";
import { sureY } from "../sure";
import { BINA } from "./duzen";
import { binaSv, bitirElmas, insaatSure, insBul, kislaKap, maliyet } from "./formul";
import { AMBLEM, BILGI, EK_BILGI } from "./metin";
import { durum } from "./sayfa";
import { isKisaldi } from "./tik";

export type EkYukseltilen = "destek" | "kule";
const EGITILIYOR = "Bu binada asker eğitiliyor: eğitim bitince yükseltebilirsin";

/** Takes a price, or nothing when one of the resources is short. */
export function ode(d: Durum, [dem, ate, gum = 0]: Bedel): boolean {
  if (d.dem < dem || d.ate < ate || d.gum < gum) return false;
  d.dem -= dem;
  d.ate -= ate;
  d.gum -= gum;
  return true;
}
/** Why a price can't be paid. */
export const odenemez = (d: Durum, bedel: Bedel): string =>
  bedel[2] > 0 && d.gum < bedel[2] ? `${BV.GUM_AD} yetmiyor: haritadaki Gümüş damarlarından topla` : "Kaynak yetmiyor";

const kaleKademe = (sv: number): number => (sv >= 40 ? 5 : sv >= 30 ? 4 : sv >= 20 ? 3 : sv >= 10 ? 2 : 1);
export const binaRes = (kod: string, sv: number): string =>
  kod === "kale" ? `gorsel/kale2/maket-${kaleKademe(sv)}.webp` : `gorsel/kale2/${kod}.webp`;
export const binaAdi = (d: Durum, kod: InsaatKod): string =>
  kod === "kale" ? aynen(d.kaleAd) || "Kale" : (BINA.find((b) => b.kod === kod)?.ad ?? "");

/** What a building gives at its present level. */
export function binaSatir(d: Durum, kod: Bina): Rakam[] {
  const sv = binaSv(d, kod);
  if (kod === "depo") return [["Korunan Kaynak", `%${tekOndalik(BV.depoKoruSv(sv))}`, "amb-kalkan"]];
  if (!birimMi(kod)) return [];
  const satirlar: Rakam[] = [];
  if (kod !== "karinca") {
    const arastirma = BV.arSv(d, kod) * BV.AR_PUAN;
    const toplam = 100 * (BV.kislaKat(d, kod) * (1 + arastirma / 100) * BV.ekGuc(d) - 1);
    satirlar.push(
      ["Kışla Gücü", arti(sv * BV.KISLA_PUAN), "s-kilic"],
      ["Araştırma", arti(arastirma), "amb-sise"],
      ["Ekipman + Mücevher", arti(BV.parsYuzde(d, "sal")), "s-migfer"],
      ["Toplam Saldırı", arti(toplam), "s-kilic"],
      ["Birim Gücü", tekOndalik(BV.birlikGuc(d, kod)), "s-kilic"],
    );
  }
  satirlar.push(
    ["Sağlam", tr(adet(d.suru[kod])), "s-asker"],
    ["Yaralı", tr(adet(d.yarali[kod])), "amb-sifa"],
    ["Bir Seferde Eğitim", tr(sv * BV.EGITIM_KAP), "s-migfer"],
  );
  return satirlar;
}

/** What the next level changes. */
function yukKarsi(d: Durum, kod: InsaatKod): KarsiRakam[] {
  const sv = binaSv(d, kod);
  if (kod === "kale") {
    const satirlar: KarsiRakam[] = [["Bina ve Dost Üst Sınırı", String(sv), String(sv + 1), "amb-kale"]];
    const once = BV.insaatciSay(d);
    const sonra = BV.insaatciSay({ ...d, kale: sv + 1 });
    if (once !== sonra) satirlar.push(["İnşaatçı", String(once), String(sonra), "s-baret"]);
    return satirlar;
  }
  const sonraki = { ...d, bina: { ...d.bina, [kod]: sv + 1 } };
  if (kod === "depo") {
    const koru = (s: number) => `%${tekOndalik(BV.depoKoruSv(s))}`;
    return [["Korunan Kaynak", koru(sv), koru(sv + 1), "amb-kalkan"]];
  }
  if (kod === "tamir")
    return [["Yaralı Kapasitesi", tr(BV.hastaneKapasite(d)), tr(BV.hastaneKapasite(sonraki)), "amb-sifa"]];
  if (!birimMi(kod)) return [];
  const satirlar: KarsiRakam[] = [
    [`${BV.URETIM[kod][0]} Kapasitesi`, tr(kislaKap(d, kod)), tr(kislaKap(sonraki, kod)), "s-asker"],
    ["Bir Seferde Eğitim", tr(sv * BV.EGITIM_KAP), tr((sv + 1) * BV.EGITIM_KAP), "s-migfer"],
  ];
  if (kod !== "karinca")
    satirlar.unshift(["Kışla Gücü", arti(sv * BV.KISLA_PUAN), arti((sv + 1) * BV.KISLA_PUAN), "s-kilic"]);
  return satirlar;
}

const egitiliyor = (d: Durum, kod: InsaatKod) => birimMi(kod) && !!d.kuyruk[kod];
const mesgul = (calisan: number, n: number) => `İnşaatçılar meşgul (${calisan}/${n})`;

/** Why this building can't be raised now; empty when it can, resources aside. */
function yukEngel(d: Durum, kod: InsaatKod): string {
  const sv = binaSv(d, kod);
  if (sv >= BV.EN_UST_SEVIYE) return "En üst seviye";
  if (kod !== "kale" && sv >= d.kale) return `Kale Sv ${sv + 1} gerekli`;
  if (egitiliyor(d, kod)) return EGITILIYOR;
  const n = BV.insaatciSay(d);
  return BV.insaatlar(d).length >= n ? mesgul(n, n) : "";
}

/** Pays for a construction and starts it; gives why not. */
function insaatBaslat(d: Durum, kod: InsaatKod): string {
  const kale = kod === "kale";
  const sv = binaSv(d, kod);
  const isler = BV.insaatlar(d);
  const n = BV.insaatciSay(d);
  const bedel = maliyet(d, sv, kale);
  if (insBul(d, kod)) return `${terim(binaAdi(d, kod))} zaten yükseltiliyor`;
  if (egitiliyor(d, kod)) return EGITILIYOR;
  if (isler.length >= n) {
    const sonraki = n < 5 ? ` · Kale ${n === 3 ? 16 : 20}. seviyede ${n + 1}. inşaatçı gelir` : "";
    return mesgul(n, n) + sonraki;
  }
  if (!ode(d, bedel)) return odenemez(d, bedel);
  isler.push({ kod, bitis: Date.now() + 1000 * insaatSure(d, sv, kale) });
  d.insaat = isler;
  window.bvEfekt?.("insaat");
  return "";
}

// The window is the same for all; only what it says and how the step starts differ.
interface Yukseltme {
  ad: string;
  amblem: string;
  resim: string;
  sv: number;
  bilgi?: () => void;
  satirlar: KarsiRakam[];
  bedel: Bedel;
  sn: number;
  ekHucre: (Gereken | false)[];
  /** Why the step can't be made now, resources aside. */
  engel: string;
  /** Pays for the step and starts it; gives why not. */
  basla: (d: Durum) => string;
  /** The step that now runs is done at once. */
  bitir: (d: Durum) => void;
}
const uyariYaz = (y: Yukseltme, d: Durum) => y.engel || (yeter(y.bedel, d) ? "" : "Kaynak yetmiyor");

/** `kur` tells the next step of a state: it is asked again at each tap, because the castle may have changed elsewhere. */
function yukseltPenceresi(kod: string, kur: (d: Durum) => Yukseltme): void {
  let gorulen = 0;
  /** The gems that the button names: they follow the time that stands there. */
  let okunan = 0;
  const icerik = (): Icerik => {
    const d = durum();
    const y = kur(d);
    gorulen = y.sv;
    const elmas = bitirElmas(y.sn);
    okunan = elmas;
    const uyari = uyariYaz(y, d);
    const kapali = uyari && h`disabled`;
    return {
      ad: y.ad,
      amblem: `gorsel/panel/amb-${y.amblem}.webp`,
      yan: tanitim(y.resim, { adim: y.sv, bilgi: !!y.bilgi }),
      ic: h`${uyari && h`<p class="p-uyari">${uyari}</p>`}${karsiSatirlari(y.satirlar)}
        <h4>Yükseltme Gereksinimleri</h4>${gerekenler([...bedelHucreleri(y.bedel, d), ...y.ekHucre])}
        <p class="sure">${pSim("s-saat")}Yükseltme Süresi: ${sureY(y.sn)}</p>`,
      alt: h`<button class="dg" data-is="hemen" ${kapali}>Hemen Yükselt ${miktar("elmas", elmas)}</button><button class="bv-altin yy" data-is="yukselt" ${kapali}>Yükselt</button>`,
    };
  };
  /** Sells the step that the window shows, and no other; with gems it is done at once. */
  const yukselt = (p: Pencere, elmas?: number) => {
    const oldu = durumDegistir((d) => {
      const y = kur(d);
      const yeniElmas = bitirElmas(y.sn);
      if (y.sv !== gorulen || yeniElmas > (elmas ?? okunan)) return "Kalen bu arada değişti: yeni bedele bak";
      if (elmas === undefined) return y.basla(d);
      const hata = uyariYaz(y, d) || BV.elmasHarca(d, yeniElmas) || y.basla(d);
      if (hata) return hata;
      y.bitir(d);
      isKisaldi(d);
    });
    if (oldu) p.kapat();
    else p.ciz();
  };
  pencereAc(
    "ypen",
    icerik,
    {
      bilgi: () => kur(durum()).bilgi?.(),
      yukselt: (_, p) => yukselt(p),
      hemen(_, p) {
        const elmas = bitirElmas(kur(durum()).sn);
        window.bvOnay?.(`${tr(elmas)} 💎 ile hemen bitsin mi?`, () => yukselt(p, elmas), "Bitir");
      },
    },
    { sinif: `ypen yuk-${kod}` },
  );
}

const kaleHucresi = (d: Durum, sv: number): Gereken => ({
  simge: pSim("amb-kale"),
  deger: `Kale Sv ${sv + 1}`,
  sende: `Sende Sv ${d.kale}`,
  tamam: d.kale > sv,
});

function insaatAdimi(d: Durum, kod: InsaatKod): Yukseltme {
  const sv = binaSv(d, kod);
  const kale = kod === "kale";
  const n = BV.insaatciSay(d);
  const calisan = BV.insaatlar(d).length;
  return {
    ad: binaAdi(d, kod),
    amblem: AMBLEM[kod]!,
    resim: binaRes(kod, sv + 1),
    sv,
    bilgi: BILGI[kod] && (() => bilgiAc(kod)),
    satirlar: yukKarsi(d, kod),
    bedel: maliyet(d, sv, kale),
    sn: insaatSure(d, sv, kale),
    ekHucre: [
      !kale && kaleHucresi(d, sv),
      { simge: pSim("s-baret"), deger: "İnşaatçı", sende: `${calisan} / ${n}`, tamam: calisan < n },
    ],
    engel: insBul(d, kod) ? `${terim(binaAdi(d, kod))} zaten yükseltiliyor` : yukEngel(d, kod),
    basla: (d) => insaatBaslat(d, kod),
    bitir: (d) => {
      insBul(d, kod)!.bitis = Date.now();
    },
  };
}
export const yukseltAc = (kod: InsaatKod): void => yukseltPenceresi(kod, (d) => insaatAdimi(d, kod));

interface EkYukseltme {
  des: boolean;
  sv: number;
  q: { bitis: number } | null;
  ust: boolean;
  m: Bedel;
  sn: number;
}
/** The next step of the support centre or the watchtower. */
export function ekYukVeri(d: Durum, kod: EkYukseltilen): EkYukseltme {
  if (kod === "destek") {
    const sv = BV.destekSv(d);
    return { des: true, sv, q: BV.destekQ(d), ust: sv >= 30, m: BV.destekBedel(sv, d), sn: BV.destekSure(d, sv) };
  }
  const sv = BV.kuleSv(d);
  const q = BV.bilQ(d);
  return {
    des: false,
    sv,
    q: q?.tur === "kule" ? q : null,
    ust: sv >= BV.EN_UST_SEVIYE,
    m: BV.bilBedel("kule", sv, d),
    sn: BV.bilSure(d, "kule", sv),
  };
}

function ekYukEngel(d: Durum, kod: EkYukseltilen): string {
  const { ust, q, sv } = ekYukVeri(d, kod);
  if (ust) return "En üst seviye";
  if (q) return `${EK_BILGI[kod][0]} zaten yükseltiliyor`;
  if (kod === "kule" && BV.bilQ(d)) return "Araştırma Merkezinde bir çalışma sürüyor";
  return sv >= d.kale ? `Kale Sv ${sv + 1} gerekli` : "";
}

function ekYukKarsi(d: Durum, kod: EkYukseltilen): KarsiRakam[] {
  const { sv } = ekYukVeri(d, kod);
  if (kod === "destek")
    return [["Destek Kapasitesi", tr(sv * BV.DESTEK_ASKER), tr((sv + 1) * BV.DESTEK_ASKER), "amb-kalkan"]];
  const sonra = { ...d, bina: { ...d.bina, kule: sv + 1 }, bilQ: null };
  return [["Savunma Gücü", arti(100 * BV.kuleSavunma(d)), arti(100 * BV.kuleSavunma(sonra)), "amb-kule"]];
}

function ekAdim(d: Durum, kod: EkYukseltilen): Yukseltme {
  const { sv, m, sn } = ekYukVeri(d, kod);
  return {
    ad: EK_BILGI[kod][0],
    amblem: AMBLEM[kod]!,
    resim: binaRes(kod, sv + 1),
    sv,
    satirlar: ekYukKarsi(d, kod),
    bedel: m,
    sn,
    ekHucre: [kaleHucresi(d, sv)],
    engel: ekYukEngel(d, kod),
    basla: (d) => (kod === "destek" ? BV.destekBaslat(d) : BV.bilBaslat(d, "kule", "")),
    bitir: (d) => {
      ekYukVeri(d, kod).q!.bitis = Date.now();
    },
  };
}
export const ekYukseltAc = (kod: EkYukseltilen): void => yukseltPenceresi(kod, (d) => ekAdim(d, kod));

/** What a building is for, what its next level brings, and a tip. Lies above the window it was opened from. */
export function bilgiAc(kod: InsaatKod): void {
  const bilgi = BILGI[kod];
  if (!bilgi) return;
  const d = durum();
  const sv = binaSv(d, kod);
  const kart = (baslik: string, yazi: string, satirlar?: Isaret) =>
    h`<section><h4>${baslik}</h4><p>${yazi}</p>${satirlar}</section>`;
  pencereAc("bvbsay", () => ({
    ad: `${kod === "kale" ? "Kale" : binaAdi(d, kod)} · Sv ${sv}`,
    amblem: `gorsel/panel/amb-${AMBLEM[kod]}.webp`,
    yan: tanitim(binaRes(kod, sv)),
    ic: h`${kart("🏛️ Ne işe yarar?", bilgi.ne, kod === "kale" ? undefined : rakamSatirlari(binaSatir(d, kod)))}
      ${kart("⬆️ Yükseltince", bilgi.sonraki, sv < BV.EN_UST_SEVIYE ? karsiSatirlari(yukKarsi(d, kod)) : undefined)}
      ${kart("💡 İpucu", bilgi.ipucu)}`,
  }));
}
