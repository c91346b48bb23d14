// The blacksmith's windows: forging, merging and breaking outfit pieces, and merging gems.

import { BV } from "../core/bv";
import { terim } from "../core/dil";
import type { Durum, Parca } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { h, type Isaret } from "../shell/isaret";
import { dugme, kademeAdi, liste, satir } from "../shell/parca";
import { type Eylem, type Icerik, pencereAc } from "../shell/pencere";
import { kaymadiysa } from "../shell/tik";
import { acilir } from "./kahraman";
import { kiyafetRes, mucevherRes, parcaBilgi, parcaResim } from "./yuva";
import "./demirci.css";

const TUR: Record<string, string> = { sal: "saldırı", sav: "savunma", can: "can", hiz: "yürüyüş hızı" };
const KADEMELER = [1, 2, 3, 4];

function parcaKutusu(d: Durum, i: number): Isaret {
  const { k, ad, tur, yuzde } = parcaBilgi(i);
  const giyili = adet(BV.dostK(d)[k]);
  return satir({
    resim: parcaResim("dost", k, giyili),
    ad,
    yazi: h`${TUR[tur]} · kademe başına %${yuzde}<br>${
      giyili
        ? h`<span style="color:${BV.KY_RENK[giyili]}">Giyili: ${BV.KY_AD[giyili]} (+%${yuzde * BV.KY_KAT[giyili]!})</span>`
        : "Giyili değil"
    }`,
    son: h`${giyili > 0 && dugme("Çıkar", { is: "cikar", veri: { k } })}${dugme("🔨 Döv", { is: "dov", veri: { k }, tur: "ana" })}`,
    ek: h`<div class="kademeler">${KADEMELER.map((t) => {
      const n = BV.cantaAdet(d, BV.kyKod(k, t));
      const bag = (is: string, yazi: string, olur: boolean) =>
        olur && h`<button data-is="${is}" data-k="${k}" data-n="${t}">${yazi}</button>`;
      return h`<div class="${!n && "yok"}"><img src="${kiyafetRes("dost", k, t)}" alt=""><b style="color:${BV.KY_RENK[t]}">${kademeAdi(BV.KY_AD[t]!)} · ${tr(n)}</b>
        ${bag("giy", "Giy", n > 0)}${bag("birles", "3→1", n >= 3 && t < 4)}${bag("yukselt", "⬆ Giyiliyi yükselt", t === giyili && t < 4 && n >= BV.KY_BIR_YEDEK)}${bag("boz", "Bozdur", n > 0)}</div>`;
    })}</div>`,
  });
}

export function bvDemirci(parca?: string, kapaninca?: () => void): void {
  let yalniz = BV.KIYAFET.findIndex(([k]) => k === parca);
  const icerik = (): Icerik => {
    const d = BV.yukle();
    const { sayfa, dem, gum } = BV.KY_DOV;
    return {
      ad: "🔨 DEMİRCİ · DOST KIYAFETİ",
      ic: h`<p class="p-not">Döv: ${sayfa} 📜 + ${tr(dem)} Demir + ${tr(gum)} ${BV.GUM_AD} → Bronz · 3 aynı parça → üst kademe<br>Sende: 📜 ${tr(BV.cantaAdet(d, "psayfa"))} · Demir ${tr(d.dem)} · ${BV.GUM_AD} ${tr(d.gum)}</p>
        ${liste(BV.KIYAFET.flatMap((_, i) => (yalniz < 0 || yalniz === i ? parcaKutusu(d, i) : [])))}`,
      alt: yalniz >= 0 && h`<button class="dg" data-is="hepsi">Bütün parçalar ›</button>`,
    };
  };
  const ad = (e: HTMLElement) => BV.KIYAFET.find(([x]) => x === e.dataset.k)?.[1];
  const islem = (kural: (d: Durum, k: Parca, n: number) => string, yazi: (e: HTMLElement) => string): Eylem =>
    kaymadiysa((e) => durumDegistir((d) => kural(d, e.dataset.k as Parca, Number(e.dataset.n)), yazi(e)));
  pencereAc(
    "bvdemirci",
    icerik,
    {
      dov: islem(BV.kyDov, (e) => `🔨 ${terim(`Bronz ${ad(e)}`)} dövüldü`),
      cikar: islem(BV.kyCikar, () => "Çıkarıldı, çantanda"),
      giy: islem(BV.kyGiy, () => "🛡️ Giyildi"),
      birles: islem(BV.kyBirlestir, (e) => `⚒️ 3 parça birleşti: ${BV.KY_AD[Number(e.dataset.n) + 1]}`),
      yukselt: islem(
        (d, k) => BV.kyGiyiliBirlestir(d, k, "dost"),
        () => "⬆️ Giyili parça yükseldi",
      ),
      boz: (e, p) => window.bvKyBoz?.(e.dataset.k!, Number(e.dataset.n), p.ciz),
      hepsi() {
        yalniz = -1;
      },
    },
    { kapaninca },
  );
}

/** Asks how many spare pieces of one kind to turn into gems. */
export function bvKyBoz(parca: string, kademe: number, sonra?: () => void): void {
  const ad = BV.KIYAFET.find(([k]) => k === parca)?.[1];
  const k = parca as Parca;
  const n = ad ? BV.cantaAdet(BV.yukle(), BV.kyKod(k, kademe)) : 0;
  const her = BV.KY_BOZ[kademe] ?? 0;
  if (!n) {
    bilgi("Çantanda bu parça yok");
    return;
  }
  acilir(
    "bvkyboz",
    {
      ad: "Bozdur",
      renk: BV.KY_RENK[kademe] ?? "#c9962e",
      bas: h`<div class="degis"><img src="${kiyafetRes("dost", k, kademe)}" alt=""><i>→</i><img src="${mucevherRes(1)}" alt=""></div><b>${BV.KY_AD[kademe]} ${ad} · × ${tr(n)}</b>`,
      liste: h`<p>Her parça +${her} Mücevher Sv 1 verir. Bozdurulan parça geri gelmez.</p>
      <button class="bv-altin" data-is="boz" data-n="1">Bozdur · 1 tane (+${her})</button>
      ${n > 1 && h`<button class="dg" data-is="boz" data-n="${n}">Hepsini bozdur · ${tr(n)} tane (+${tr(n * her)})</button>`}`,
    },
    {
      boz(e) {
        const kac = Number(e.dataset.n);
        if (durumDegistir((d) => BV.kyBoz(d, k, kademe, kac), `💠 +${tr(kac * her)} Mücevher Sv 1`)) sonra?.();
      },
    },
  );
}

export function bvBirlestir(kapaninca?: () => void): void {
  const icerik = (): Icerik => {
    const d = BV.yukle();
    return {
      ad: "⚒️ TAŞ BİRLEŞTİRME",
      ic: h`<p class="p-not">Mücevher + Sv 1 Mücevherler → bir üst seviye mücevher</p>
        ${liste(
          [1, 2, 3, 4, 5].map((n) => {
            const elde = BV.cantaAdet(d, `dt${n}`);
            const bedel = BV.DT_YUK[n - 1];
            const ek = bedel ? ` · + ${bedel} Sv 1 → Sv ${n + 1}` : " · en üst seviye";
            return satir({
              resim: mucevherRes(n),
              ad: `Mücevher Sv ${n} · +%${BV.dtY(n)}`,
              yazi: `Çantada: ${tr(elde)}${ek}`,
              son:
                !!bedel &&
                dugme(`⬆️ Sv ${n + 1}`, {
                  is: "birles",
                  veri: { n },
                  tur: "ana",
                  kapali: elde < 1 || BV.dtYakit(d, n) < bedel,
                }),
            });
          }),
        )}
        <p class="p-not">Parşömen Sayfası: ${tr(BV.cantaAdet(d, "psayfa"))} · sayfalar Demirci'de kıyafet dövmeye harcanır</p>`,
      alt: h`<button class="dg" data-is="dost">📜 Parşömenler</button>`,
    };
  };
  pencereAc(
    "bvbirles",
    icerik,
    {
      birles(e) {
        const n = Number(e.dataset.n);
        durumDegistir((d) => BV.dtasBirlestir(d, n), `💠 Mücevher birleşti: Sv ${n + 1}`);
      },
      dost(_, p) {
        kapaninca = undefined; // the player goes on, and not back to where he came from
        p.kapat();
        window.bvDost?.();
      },
    },
    { kapaninca: () => kapaninca?.() },
  );
}

declare global {
  interface Window {
    bvDemirci?: typeof bvDemirci;
    bvKyBoz?: typeof bvKyBoz;
    bvBirlestir?: typeof bvBirlestir;
  }
}
