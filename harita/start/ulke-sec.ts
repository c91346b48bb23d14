// The choice of a country, with a search.
import { tarihDili } from "../core/dil";
import { ULKE_KODLARI } from "../core/kural/ulke-kod";
import { bilgi } from "../shell/bilgi";
import { h } from "../shell/isaret";
import { dugme } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import "./ulke-sec.css";

/** So that Türkiye, turkiye and TÜRKİYE all match "turk". */
const aranan = (metin: string, dil = "tr"): string =>
  metin.toLocaleLowerCase(dil).replaceAll("ı", "i").normalize("NFD").replace(/\p{M}/gu, "");

export function bvUlkeSec(secince?: (kod: string) => void): void {
  const U = window.BV_ULKE!;
  const dil = tarihDili();
  const secili = U.oku();
  const ulkeler = ULKE_KODLARI.filter((kod) => kod !== secili)
    .map((kod) => ({ kod, ad: U.ad(kod), ara: `${aranan(U.ad(kod), dil)} ${kod.toLowerCase()}` }))
    .sort((a, b) => a.ad.localeCompare(b.ad, dil));
  let metin = "";

  const icerik = () => {
    const bulunan = ulkeler.filter(({ ara }) => ara.includes(aranan(metin.trim(), dil)));
    return {
      ad: "🌍 Ülkeni seç",
      yan: h`<p class="p-not">Bayrağın profilinde adının yanında görünür</p>${
        secili &&
        h`<div class="secili">${U.resim(secili, 40)}<span><b data-cevirme>${U.ad(secili)}</b><small>Seçili ülken</small></span><i>✓</i></div>`
      }<label class="ara"><span>🔍</span><input type="search" data-is="ara" placeholder="Ülke ara…" aria-label="Ülke ara…" autocomplete="off" enterkeyhint="search"></label>`,
      ic: h`<div class="ulkeler" data-cevirme>${bulunan.map(
        ({ kod, ad }) => h`<button data-is="sec" data-k="${kod}">${U.resim(kod, 30)}<span>${ad}</span></button>`,
      )}</div>${!bulunan.length && h`<p class="p-not">Bulunamadı</p>`}`,
      alt: !!secili && dugme("🚫 Bayrak gösterme", { is: "sec", veri: { k: "" }, tur: "sakin" }),
    };
  };
  pencereAc(
    "bvulke",
    icerik,
    {
      ara(e) {
        metin = (e as HTMLInputElement).value;
      },
      sec(e, p) {
        const kod = e.dataset.k!;
        U.kaydet(kod).then(
          () => bilgi(kod ? `✓ ${U.ad(kod)}` : "Bayrak kaldırıldı"),
          (hata: Error) => bilgi(hata.message || "Bağlantı yok"),
        );
        p.kapat();
        secince?.(kod);
      },
    },
    { tam: true },
  );
}

declare global {
  interface Window {
    bvUlkeSec?: typeof bvUlkeSec;
  }
}
