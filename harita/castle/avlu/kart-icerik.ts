// What the card of a building or of the castle says.
import { BV } from "../../core/bv";
import { birimMi } from "../../core/kural/birlikler";
import type { Durum } from "../../core/tipler";
import { sayi, tekOndalik, tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { type Bedel, bedelSatiri, cubukSatiri, pSim, type Rakam, rakamSatirlari, tanitim } from "../../shell/parca";
import { type Icerik, pencereBul } from "../../shell/pencere";
import { kalanSn, sureY } from "../sure";
import { BINA, type EkBina } from "./duzen";
import { ekSv } from "./etiket";
import { binaSv, insaatKalan, insaatSure, insBul, iyKalan, kislaBos, kislaDolu, kislaKap, maliyet } from "./formul";
import { AMBLEM, EK_BILGI } from "./metin";
import { durum } from "./sayfa";
import { binaAdi, binaRes, binaSatir, ekYukVeri } from "./yukselt";

/** The card's window. */
export const KART = "panel";
export type Secim = { tur: "bina"; i: number } | { tur: "kale" } | { tur: "ek"; kod: EkBina };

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
/** The next card asks anew. */
export const destekUnut = (): void => {
  destekZamani = 0;
};
/** Asks the server how many supporters stand in the castle, at most every 15 s. */
function destekSor(): void {
  if (Date.now() - destekZamani <= 15_000) return;
  destekZamani = Date.now();
  BV.destekListe()
    .then((yanit) => {
      destekSay = yanit.gelen.reduce((t, g) => t + sayi(g.n), 0);
      pencereBul(KART)?.ciz();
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

function binaKarti(d: Durum, i: number): Kart {
  const { kod, ad, yazi } = BINA[i]!;
  const sv = binaSv(d, kod);
  const b = birimMi(kod) && kod;
  const insaat = insBul(d, kod);
  const egitim = b && d.kuyruk[b];
  const ust = sv >= BV.EN_UST_SEVIYE;
  const kart: Kart = {
    resim: binaRes(kod, sv),
    ad,
    sv,
    amblem: AMBLEM[kod]!,
    satirlar: binaSatir(d, kod),
    yazi:
      b && b !== "karinca"
        ? `${yazi} Kışla her seviyede bu birliğin bütün askerlerine +%${BV.KISLA_PUAN} güç verir; önceden eğitilenler de güçlenir.`
        : yazi,
    durumlar: [
      insaat && `🔨 İnşaat: Sv ${sv + 1} · kalan ${sureY(insaatKalan(d, kod))}`,
      b && egitim && `⚔ Üretiliyor: +${tr(egitim.adet)} ${BV.URETIM[b][0]} · kalan ${sureY(kalanSn(egitim.bitis))}`,
      kod === "tamir" && d.iyilesme && `🏥 İyileşiyor · kalan ${sureY(iyKalan(d))}`,
    ],
    bedel: insaat || ust ? null : { bedel: maliyet(d, sv), sn: insaatSure(d, sv) },
    d2: insaat ? { yazi: HIZLANDIR } : { yazi: "Yükselt", kapali: ust },
  };
  if (b) {
    kart.yer = [
      "Kapasite",
      `${tr(kislaDolu(d, b))} / ${tr(kislaKap(d, b))}`,
      kislaDolu(d, b) / kislaKap(d, b),
      !kislaBos(d, b),
    ];
    kart.d1 = { yazi: egitim ? HIZLANDIR : `${BV.URETIM[b][0]} Eğit` };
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

function kartOku(d: Durum, s: Secim): Kart {
  if (s.tur === "kale") return kaleKarti(d);
  return s.tur === "ek" ? ekKarti(d, s.kod) : binaKarti(d, s.i);
}

export function kartIcerik(s: Secim): Icerik {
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
      ${k.bedel && h`<div id="pbedel"><div>${bedelSatiri(k.bedel.bedel, d)}</div><div>${pSim("s-saat")}${sureY(k.bedel.sn)}</div></div>`}`,
    ic: h`${rakamSatirlari(k.satirlar ?? [])}
      <p class="p-yazi">${k.yazi}</p>`,
    alt: h`${dugme("d1", "dg")}${dugme("d2", "bv-altin yy")}`,
  };
}
