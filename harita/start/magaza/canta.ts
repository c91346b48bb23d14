// The bag: what the player owns and what can be done with it, and the trader who changes one resource into another.

import { BV } from "../../core/bv";
import { terim } from "../../core/dil";
import type { Urun } from "../../core/kural/urun";
import type { Durum } from "../../core/tipler";
import { kalanMs, sureSoyle, tr } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, type Isaret } from "../../shell/isaret";
import { bos, dugme, kaynakSim } from "../../shell/parca";
import type { Eylem, Pencere } from "../../shell/pencere";
import { birKez, birKezKaymadiysa } from "../../shell/tik";
import { yerindeKullan } from "./harita-ipucu";
import { hucre, urunResmi } from "./hucre";
import {
  cantaSatirlari,
  cantaSayisi,
  cipteMi,
  hizMi,
  kullanYazisi,
  mucevherMi,
  sandiklariAc,
  sandikVar,
  urunBul,
  type YedekParca,
  yedekParcalar,
} from "./kural";
import { cipler, type Secim } from "./sekme";

// --- Items -----------------------------------------------------------------------------------------------------------

function parcaHucresi({ k, ad, kademe, n }: YedekParca): Isaret {
  const veri = { k, n: kademe };
  return hucre({
    k,
    is: "boz",
    veri: h` data-n="${kademe}"`,
    ipucu: `Takılı olmayan ekipman. Her parça +${BV.KY_BOZ[kademe]} Mücevher Sv 1 verir.`,
    resim: h`<img src="gorsel/dost/ky-${k}-${kademe}.webp" alt="">`,
    ad: h`<span style="color:${BV.KY_RENK[kademe]}">${`${BV.KY_AD[kademe]} ${ad}`}</span>`,
    yazi: `× ${tr(n)}`,
    dugme: dugme("Bozdur", { is: "boz", veri }),
  });
}

export function cantaSekmesi(d: Durum, { cip, urun }: Secim): Isaret {
  const satirlar = cantaSatirlari(d);
  const parcalar = yedekParcalar(d);
  if (!satirlar.length && !parcalar.length)
    return bos("Çantan boş. Mağazadan eşya alabilirsin.", { resim: "gorsel/mg/sk-canta.webp" });
  return h`${cipler(cip)}
    ${(cip === "hepsi" || cip === "kaynak") && sandikVar(d) && h`<button class="dg sandiklar" data-is="sandiklar">📦 Bütün kaynak sandıklarını aç</button>`}
    <div class="uiz">${satirlar
      .filter(({ k }) => cipteMi(cip, k))
      .map((u) =>
        hucre({
          k: u.k,
          resim: urunResmi(u),
          ad: u.ad,
          yazi: `× ${tr(cantaSayisi(d, u.k))}`,
          dugme: dugme(kullanYazisi(d, u), { is: "kullan", veri: { k: u.k } }),
          secili: urun === u.k,
        }),
      )}${(cip === "hepsi" || cip === "ekipman") && parcalar.map(parcaHucresi)}</div>`;
}

// --- Using -----------------------------------------------------------------------------------------------------------

/** Opens several chests; what could not be opened stays in the bag. */
function cokKullan(u: Urun, n: number): void {
  let oldu = 0;
  const bitti = durumDegistir((d) => {
    while (oldu < n && !BV.kullan(d, u.k)) oldu++;
    return oldu ? "" : "Kullanılamadı";
  });
  if (bitti) bilgi(`${tr(oldu)} × ${terim(u.ad)} kullanıldı: +${tr(oldu * u.ver![1])}`);
}

function kullan(k: string, p: Pencere): void {
  const u = urunBul(k);
  if (!u) return;
  const n = cantaSayisi(BV.yukle(), k);
  if (mucevherMi(k) || k === "psayfa") {
    p.kapat();
    ac(k === "psayfa" ? "bvDemirci" : "bvDost");
  } else if (u.harita || hizMi(k)) {
    p.kapat(); // its place is the map or the castle
    yerindeKullan(u.harita ? k : "hiz");
  } else if (u.ver && n > 1) {
    window.bvAdetSor?.(u, n, (kac) => cokKullan(u, kac));
  } else {
    const kullanilsin = () => durumDegistir((d) => BV.kullan(d, k), `${terim(u.ad)} kullanıldı`);
    const suren = k === "bsefer" ? kalanMs(BV.yukle().bSefer) : 0;
    if (!suren) kullanilsin();
    else
      window.bvOnay?.(
        `Büyük Sefer sürüyor. Şimdi kullanırsan ${u.saat} saat baştan başlar, kalan ${terim(sureSoyle(suren))} kaybolur.`,
        kullanilsin,
        "Yine de kullan",
      );
  }
}

function sandiklar(): void {
  let t = { dem: 0, ate: 0, gum: 0 };
  const acildi = durumDegistir((d) => {
    t = sandiklariAc(d);
    return t.dem + t.ate + t.gum > 0; // none are left when another window opened them
  });
  if (acildi) bilgi(`📦 Sandıklar açıldı: +${tr(t.dem)} Demir, +${tr(t.ate)} Lav, +${tr(t.gum)} Gümüş`);
}

// --- Trade -----------------------------------------------------------------------------------------------------------

export const takasSekmesi = (): Isaret =>
  h`<div class="takaslar">${BV.TUCCAR.map(({ k, al, ver, oran, ters, ad: [verilen, alinan], adet }) => {
    const baslik = ters ? `1 ${verilen} → ${ters} ${alinan}` : `${oran} ${verilen} → 1 ${alinan}`;
    return h`<section><h4>${kaynakSim(al)}<span>${baslik}</span>${kaynakSim(ver)}</h4><div>${adet.map((n) =>
      dugme(`+${tr(n)} ${alinan}`, { is: "takas", veri: { k, n } }),
    )}</div></section>`;
  })}</div>`;
/** What there is to trade with, and how much of it this week. */
export const takasOzeti = (d: Durum): Isaret =>
  h`<p>${`Sende: ${tr(Math.floor(d.dem))} Demir · ${tr(Math.floor(d.ate))} Lav · ${tr(Math.floor(d.gum))} Gümüş`}</p><p>${`Bu hafta takastan alabileceğin: ${tr(BV.takasKalan(d))} / ${tr(BV.TAKAS_HAFTA)}`}</p>`;

export const CANTA_EYLEMLERI: Record<string, Eylem> = {
  kullan: birKezKaymadiysa((e, p) => kullan(e.dataset.k!, p)),
  boz: (e, p) => window.bvKyBoz?.(e.dataset.k!, Number(e.dataset.n), p.ciz),
  sandiklar: birKez(sandiklar),
  takas: birKez((e) => durumDegistir((d) => BV.takas(d, e.dataset.k!, Number(e.dataset.n)), "Takas yapıldı")),
};
