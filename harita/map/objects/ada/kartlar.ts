// What opens over an island's window: a farm, the support centre, the store.

import { BV } from "../../../core/bv";
import { aynen } from "../../../core/dil";
import type { Kaynak } from "../../../core/tipler";
import { tr } from "../../../core/yardimci";
import { bilgi } from "../../../shell/bilgi";
import { h } from "../../../shell/isaret";
import { cubukSatiri, gerekenler, karsiSatirlari, kaynakSim, pSim, tanitim } from "../../../shell/parca";
import { type Pencere, pencereAc } from "../../../shell/pencere";
import { type BenimAda, benimAda } from "./durum";
import { adaIslem } from "./islem";

export const KAYNAKLAR: readonly Kaynak[] = ["dem", "ate", "gum"];
const SIMGE: Record<Kaynak, string> = { dem: "⛏️", ate: "🔥", gum: "🪙" };
const tam = (n: number) => tr(Math.floor(n));

export const birikenler = (a: BenimAda): Record<Kaynak, number> => {
  const t = { dem: 0, ate: 0, gum: 0 };
  for (const c of a.cft) t[BV.adaCftTur(c.i)] += c.birikmis;
  return t;
};
export const topla = (k: Record<Kaynak, number>): number => k.dem + k.ate + k.gum;
export const garnizonSay = (a: BenimAda): number => a.garnizon.reduce((t, g) => t + g.n, 0);

/** Brings what the farms hold into the island's store. */
export const adaTopla = (no: number): Promise<void> =>
  adaIslem(
    () => BV.adaTopla(no),
    () => bilgi("Toplandı: ada deposuna eklendi"),
  );
/** Sends what lies in the island's store to the castle; the server's events bring it there. */
export const adaAktar = (no: number): Promise<void> =>
  adaIslem(
    () => BV.adaAktar(no),
    ({ aktarilan: a }) => {
      if (a && topla(a) < 1) bilgi("Ada deposu boş");
      else if (a) bilgi(`Ana kaleye aktarıldı: ${tam(a.dem)} Demir · ${tam(a.ate)} Lav · ${tam(a.gum)} Gümüş`);
      void BV.olayCek().catch(() => {});
    },
  );

const ENGEL = { ust: "En üst seviye", kaynak: "Ada deposunda kaynak yetmiyor" };

export function adaCftKart(no: number, i: number): void {
  const tur = BV.adaCftTur(i);
  const ad = BV.CFT_AD[tur];
  const ciftlik = () => benimAda(no)!.cft.find((x) => x.i === i)!;
  const icerik = () => {
    const a = benimAda(no)!;
    const c = ciftlik();
    const kale = Math.floor(BV.yukleOku().kale);
    const [dem, ate] = BV.cftBedel(c.sv);
    const engel = BV.cftYukseltEngel(c.sv, kale, a.depo.dem, a.depo.ate);
    const ust = engel?.neden === "ust";
    const sonra = ust ? c.saatlik : BV.adaSaatlik(no, c.sv + 1, i);
    const depo = c.saatlik * BV.CFT_DEPO_SAAT;
    const bedel = (k: "dem" | "ate", n: number) => ({
      simge: kaynakSim(k),
      deger: tr(n),
      sende: `Depoda ${tam(a.depo[k])}`,
      tamam: a.depo[k] >= n,
    });
    return {
      ad: `${ad} · ${c.sv}`,
      amblem: tur === "gum" ? "gorsel/panel/amb-gumus.webp" : window.BV_KAYNAK?.[tur === "dem" ? 0 : 1],
      yan: h`${tanitim(`gorsel/panel/cf-${tur}.webp`, { adim: !ust && c.sv })}
        ${cubukSatiri("Depo", c.birikmis / Math.max(1, depo), `${tam(c.birikmis)} / ${tr(depo)}`, c.birikmis >= depo ? "altin" : "")}
        <p class="p-not">${`(${BV.CFT_DEPO_SAAT} saatte dolar, dolunca üretim durur)`}</p>`,
      ic: ust
        ? h`<p class="p-uyari iyi">${ENGEL.ust}</p>`
        : h`${karsiSatirlari([
            ["Saatlik Üretim", tr(c.saatlik), tr(sonra), "s-saat"],
            ["Depo", tr(depo), tr(sonra * BV.CFT_DEPO_SAAT), "amb-depo"],
          ])}<h4>Yükseltme Gereksinimleri</h4>${gerekenler([
            bedel("dem", dem),
            bedel("ate", ate),
            { simge: pSim("amb-kale"), deger: `Kale Sv ${c.sv + 1}`, sende: `Sende Sv ${kale}`, tamam: kale > c.sv },
          ])}<p class="p-not">${`Bedel ada deposundan · beklemeden yükselir · üst sınır Sv ${Math.min(BV.CFT_MAX, kale)}`}</p>
          ${engel && h`<p class="p-uyari">${engel.neden === "kale" ? `Kale Sv ${c.sv + 1} gerekli` : ENGEL[engel.neden]}</p>`}`,
      alt: h`<button class="dg" data-is="topla">Hepsini topla</button>${!ust && h`<button class="bv-altin" data-is="yukselt" ${engel && h`disabled`}>Yükselt</button>`}`,
    };
  };
  pencereAc("bvacf", icerik, {
    topla(_, p) {
      p.kapat();
      return adaTopla(no);
    },
    yukselt: () =>
      adaIslem(
        () => BV.adaYukselt(no, i, ciftlik().sv + 1),
        () => {
          window.bvEfekt?.("insaatBitti");
          bilgi(`${SIMGE[tur]} ${ad} çiftliği Sv ${ciftlik().sv} oldu`);
        },
      ),
  });
}

const KAPAT = h`<button class="dg kp">Kapat</button>`;

export function adaDestekPen(no: number): void {
  pencereAc(
    "bvadapen",
    () => {
      const a = benimAda(no)!;
      const kap = BV.destekKap(BV.yukleOku());
      return {
        ad: "Destek Merkezi",
        yan: tanitim("gorsel/kale2/destek.webp"),
        ic: h`<div class="p-rakam"><span>Adadaki destek askeri</span><b>${tr(garnizonSay(a))}${kap > 0 && ` / ${tr(kap)}`}</b></div>
          ${a.garnizon.length ? a.garnizon.map((g) => h`<div class="p-rakam"><span>${aynen(g.ad)}${g.ben && " (sen)"}</span><b>${`${tr(g.n)} asker`}</b></div>`) : h`<p class="p-not">Adada destek askeri yok</p>`}
          <p class="p-yazi">Adanı savunan yalnız destek askerleridir. Kapasite ana kalendeki Destek Merkezinin seviyesi kadardır. Sen ve ittifak arkadaşların haritada adaya dokunup Destek ile asker gönderebilir; askerler ana kaleden yola çıkar.</p>`,
        alt: KAPAT,
      };
    },
    {},
  );
}

export function adaDepoPen(no: number): void {
  const islet = (is: (no: number) => Promise<void>) => (_: HTMLElement, p: Pencere) => {
    p.kapat();
    return is(no);
  };
  pencereAc(
    "bvadapen",
    () => {
      const a = benimAda(no)!;
      return {
        ad: "Ada Deposu",
        yan: tanitim("gorsel/kale2/depo.webp"),
        ic: h`${KAYNAKLAR.map((k) => h`<div class="p-rakam">${kaynakSim(k)}<span>${BV.CFT_AD[k]}</span><b>${tam(a.depo[k])}</b></div>`)}
          <div class="p-rakam"><span>Çiftliklerde bekleyen</span><b>${tam(topla(birikenler(a)))}</b></div>
          <p class="p-yazi">${`Çiftlik yükseltmeleri bu depodan ödenir. Ada saldırı alırsa deponun %${Math.round(100 * BV.ADA_KORU)}'si korunur.`}</p>`,
        alt: h`<button class="dg kp">Kapat</button><button class="dg" data-is="topla">Topla</button><button class="bv-altin" data-is="aktar">Ana kaleye aktar</button>`,
      };
    },
    { topla: islet(adaTopla), aktar: islet(adaAktar) },
  );
}
