// The player's armies: two saved ones, and where the attack power comes from.
import { BV } from "../core/bv";
import { BIRIMLER } from "../core/kural/birlikler";
import type { Birim, Durum, Ordu } from "../core/tipler";
import { adet, arti, askerToplam, tekOndalik, tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { h, type Isaret } from "../shell/isaret";
import { cubuk, rakamSatirlari, satir, secenekler, sekmeler } from "../shell/parca";
import { type Eylem, type Icerik, pencereAc } from "../shell/pencere";
import { kisaSayi } from "../shell/ustbar";
import { askerResmi } from "./asker-resim";
import { type Dagilim, gucDagilimi, logPay, ucePay } from "./guc-dagilim";
import "./ordu.css";

type Gorunum = "ord" | "guc" | "kay" | `b:${Birim}`;
const SEKMELER = [
  ["ord", "Ordum", "gorsel/panel/s-asker.webp"],
  ["guc", "Asker Gücü", "gorsel/panel/s-kilic.webp"],
  ["kay", "Güç Kaynakları", "gorsel/panel/amb-kale.webp"],
] as const;

const iki = (x: number) => x.toFixed(2).replace(".", ",");
const yuzde = (a: number, b: number) => `%${tekOndalik((a / (b || 1)) * 100)}`;
const YUKCU = "(sadece toplama ve taşıma yapar)";

const binaSv = (d: Durum, b: Birim) => d.bina[b] ?? 1;
const resim = (b: Birim) => h`<img src="${askerResmi(b)}" alt="">`;

let d: Durum;
let yuva = 0;
let ordu: Ordu = {};
let gorunum: Gorunum = "ord";

function yuvaYukle(i: number): void {
  yuva = i;
  const kayitli = d.hazir?.[i];
  ordu = Object.fromEntries(BIRIMLER.map((b) => [b, Math.min(adet(d.suru[b]), adet(kayitli?.[b]))]));
}

/** The same share of each kind. */
const payi = (f: number): Ordu => Object.fromEntries(BIRIMLER.map((b) => [b, Math.floor(adet(d.suru[b]) * f)]));

function ozet(): Isaret {
  const n = askerToplam(ordu);
  const sinir = BV.seferSiniri(d);
  return h`<p>Asker <b class="${n >= sinir && "dolu"}">${tr(n)} / ${tr(sinir)}</b> (sefer sınırı)</p>
    <p>Saldırı gücü ${tr(BV.saldiriGucu(d, 1, ordu))} · Taşıma kapasitesi ${tr(BV.tasima(ordu, d))} yük</p>`;
}

const ordularim = (): Isaret => h`${secenekler(
  [0, 1].map((i) => [String(i), d.hazir?.[i] ? `Ordu ${i + 1}` : `Ordu ${i + 1} (boş)`] as const),
  String(yuva),
  "yuva",
)}
  ${BIRIMLER.map((b) => {
    const var_ = adet(d.suru[b]);
    const n = adet(ordu[b]);
    return h`<div class="birlik"><span><b>${BV.AD[b]}</b><small>tanesi ${tr(BV.yuk(b, d))} yük</small></span>
      <input type="range" min="0" max="${var_}" value="${n}" data-is="asker" data-b="${b}" aria-label="${BV.AD[b]}">
      <span class="sayi"><input type="number" inputmode="numeric" min="0" max="${var_}" value="${n}" data-is="asker" data-b="${b}" aria-label="${BV.AD[b]} adedi"><small>/ ${tr(var_)}</small></span></div>`;
  })}<div class="ozet">${ozet()}</div>
  <div class="yanyana"><button class="dg" data-is="bosalt" ${!askerToplam(ordu) && h`disabled`}>Boşalt</button><button class="dg" data-is="doldur">Sınıra kadar doldur</button></div>`;

function askerGucu(g: Dagilim): Isaret {
  return h`${BIRIMLER.map((b) => {
    const kaynak =
      b === "karinca"
        ? YUKCU
        : `Kışla ${arti(BV.KISLA_PUAN * binaSv(d, b))} · Araştırma ${arti(BV.AR_PUAN * BV.arSv(d, b))}`;
    return satir({
      resim: askerResmi(b),
      ad: BV.AD[b],
      yazi: `${tr(adet(d.suru[b]))} asker · ${kaynak}`,
      son: tr(g.birimGuc(b)),
    });
  })}
    <p class="p-yazi">Sefer sınırı ${tr(BV.seferSiniri(d))} (kale Sv ${d.kale}) · yaralı ${tr(BV.yaraliSay(d))} / ${tr(BV.hastaneKapasite(d))}</p>
    <p class="p-yazi">Asker bakımı saatte ${tr(BV.bakimSaatlik(d))} Lav · sefer masrafı asker başına ${(BV.SEFER_ATE * BV.LAV_KAT).toLocaleString("tr")} Lav</p>
    <p class="p-yazi">Bakım, Lav'ı ${tr(BV.bakimTaban(d))} altına indirmez. Lav biterse ordu yola çıkamaz.</p>`;
}

function gucKaynaklari(g: Dagilim): Isaret {
  const diger = `Kale seviyesi ${arti(g.kaleYuzde)}${g.V ? `, taş ve VIP ${arti(g.V)}` : ""}`;
  const satirlar: [string, string, string, number][] = [
    ["panel/s-asker", "Temel Güç", "Askerlerin kendi gücü.", g.B],
    ["panel/amb-kale", "Kışla Seviyesi", `Her seviye o birliğin bütün askerlerine +%${BV.KISLA_PUAN}.`, g.kisla],
    ["panel/amb-sise", "Araştırma", `Birlik araştırmaları, seviye başına +%${BV.AR_PUAN}.`, g.arastirma],
    ["dost/ky-migfer-4", "Ekipmanlar", `Dostunun ve komutanının kıyafetleri: ${arti(g.E)}`, g.ekipman],
    ["dost/dt3", "Mücevherler", `Kıyafetlere takılan mücevherler: ${arti(g.G)}`, g.mucevher],
    ["dost/dost-dugme", "Dost", `Dostunun gücü: ×${iki(g.fD)}`, g.dost],
    ["panel/amb-kalkan", "Diğer Etkenler", diger, g.diger],
  ];
  return h`<h3>Güç Kaynakları Dağılımı</h3>${satirlar.map(([sim, ad, yazi, deger]) =>
    satir({
      resim: `gorsel/${sim}.webp`,
      ad,
      yazi,
      son: h`<span><b>${yuzde(deger, g.T)}</b><br><small>Güç ${tr(deger)}</small></span>`,
      ek: cubuk(deger / (g.T || 1)),
    }),
  )}<p class="p-yazi"><img src="gorsel/panel/s-bilgi.webp" alt="">Asker gücün; kışla seviyesi, araştırma, ekipman, mücevher, dost ve diğer bonusların birleşimiyle artar. Kışla yükselince önceden eğitilen askerler de güçlenir.</p>`;
}

function birlikDetay(g: Dagilim, b: Birim): Isaret {
  const P = g.birimGuc(b);
  const S = adet(d.suru[b]) * BV.BIRLIK[b][0];
  const pay = (f: number) => logPay(f, S, P);
  const [ekipman, mucevher, tasVip] = ucePay(pay(g.fE), g.E, g.G, g.V);
  const sv = binaSv(d, b);
  const ar = BV.arSv(d, b);
  const tabloSatiri = (ad: string, etki: string, guc: number) =>
    h`<tr><td>${ad}</td><td>${etki}</td><td>${tr(guc)}</td></tr>`;
  return h`${satir({
    resim: askerResmi(b),
    ad: BV.AD[b],
    yazi: h`${b === "karinca" && h`${YUKCU}<br>`}${tr(adet(d.suru[b]))} asker · ordunun ${yuzde(P, g.T)}'i`,
  })}
    <div class="gucler"><div class="secili">Dostlu Güç<b>${tr(P)}</b></div><div>Dostsuz Güç<b>${tr(P / g.fD)}</b></div></div>
    <p class="p-yazi">Dost orduyla gidince bu birliğin gücü ×${iki(g.fD)} olur. Dost Kristali açıkken bütün ordular dostla gider.</p>
    <div>${rakamSatirlari([
      ["Sağlam asker", tr(adet(d.suru[b])), "s-asker"],
      ["Yaralı asker", tr(adet(d.yarali[b])), "amb-sifa"],
      ["Tek askerin gücü", tekOndalik(BV.birlikGuc(d, b) * g.fD * g.fK * g.fE), "s-kilic"],
      ["Taşıma (tanesi)", `${tr(BV.yuk(b, d))} yük`, "amb-depo"],
    ])}</div>
    <table><thead><tr><th>Kaynak</th><th>Etkisi</th><th>Gücü</th></tr></thead><tbody>
    ${tabloSatiri("Temel", "—", S)}
    ${b !== "karinca" && [tabloSatiri(`Kışla (Sv ${sv})`, arti(BV.KISLA_PUAN * sv), pay(BV.kislaKat(d, b))), tabloSatiri(`Araştırma (Sv ${ar})`, arti(BV.AR_PUAN * ar), pay(1 + (BV.AR_PUAN / 100) * ar))]}
    ${tabloSatiri("Ekipman", arti(g.E), ekipman)}${tabloSatiri("Mücevher", arti(g.G), mucevher)}${g.V !== 0 && tabloSatiri("Taş + VIP", arti(g.V), tasVip)}
    ${tabloSatiri("Dost", `×${iki(g.fD)}`, pay(g.fD))}${tabloSatiri(`Kale (Sv ${d.kale})`, arti(g.kaleYuzde), pay(g.fK))}</tbody>
    <tfoot><tr><td>Toplam</td><td></td><td>${tr(P)}</td></tr></tfoot></table>`;
}

function icerik(): Icerik {
  d = BV.yukleOku();
  const g = gucDagilimi(BV, d);
  const detay = gorunum.startsWith("b:") ? (gorunum.slice(2) as Birim) : null;
  const ic = detay
    ? birlikDetay(g, detay)
    : gorunum === "guc"
      ? askerGucu(g)
      : gorunum === "kay"
        ? gucKaynaklari(g)
        : ordularim();
  return {
    ad: "ORDUM",
    amblem: "gorsel/panel/s-asker.webp",
    yan: h`<div class="toplam"><span>Toplam Asker Gücü</span><b>${tr(g.T)}</b><small>Asker Sayısı: ${tr(askerToplam(d.suru))}</small></div>
    <div class="birlikler">${BIRIMLER.map((b) => {
      const yarali = adet(d.yarali[b]);
      return h`<button data-is="birim" data-b="${b}" class="${detay === b && "secili"}" aria-label="${`${BV.AD[b]}: ${tr(adet(d.suru[b]))}`}">${resim(b)}<b>${tr(adet(d.suru[b]))}</b><small>${BV.AD[b]}</small><small class="guc">⚔ ${kisaSayi(g.birimGuc(b))}</small>${yarali > 0 && h`<small class="yarali">+${tr(yarali)} yaralı</small>`}</button>`;
    })}</div>
    ${sekmeler(SEKMELER, gorunum)}`,
    ic: h`<div class="p-liste">${ic}</div>`,
    alt: h`<button class="dg" data-is="istatistik">Asker İstatistikleri</button>${gorunum === "ord" && h`<button class="bv-altin" data-is="kaydet">Ordu ${yuva + 1}'i kaydet</button>`}`,
  };
}

const EYLEMLER: Record<string, Eylem> = {
  birim({ dataset: { b } }) {
    gorunum = gorunum === `b:${b}` ? "ord" : `b:${b as Birim}`;
  },
  sekme(e) {
    gorunum = e.dataset.k as Gorunum;
  },
  yuva: (e) => yuvaYukle(Number(e.dataset.k)),
  asker(e) {
    const b = e.dataset.b as Birim;
    const digerleri = askerToplam(ordu) - adet(ordu[b]);
    const yer = Math.max(0, BV.seferSiniri(d) - digerleri);
    ordu[b] = Math.min(adet((e as HTMLInputElement).value), adet(d.suru[b]), yer);
  },
  doldur() {
    ordu = payi(Math.min(1, BV.seferSiniri(d) / Math.max(1, askerToplam(d.suru))));
  },
  bosalt() {
    ordu = payi(0);
  },
  kaydet() {
    const dolu = askerToplam(ordu) > 0;
    durumDegistir(
      (yeni) => {
        const hazir = [...(yeni.hazir ?? [null, null, null])];
        hazir[yuva] = dolu ? { ...ordu } : null;
        yeni.hazir = hazir;
      },
      dolu ? `Ordu ${yuva + 1} kaydedildi` : `Ordu ${yuva + 1} boşaltıldı`,
    );
  },
  istatistik: () => window.bvAskerler?.(),
};

export function bvOrdu(): void {
  d = BV.yukle();
  gorunum = "ord";
  yuvaYukle(0);
  pencereAc("bvordu", icerik, EYLEMLER, { tam: true });
}

declare global {
  interface Window {
    bvOrdu?: typeof bvOrdu;
  }
}
