// How much iron and lava an ally gets. Whoever opened it sends them.
import { BV } from "../core/bv";
import type { Durum } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h } from "../shell/isaret";
import type { OyuncuKimligi } from "../shell/oyuncu";
import { alan, yazilan } from "../shell/parca";
import { pencereAc } from "../shell/pencere";

/** Why these amounts can't be sent; nothing when they can. */
export function gonderEngeli(d: Durum, dem: number, ate: number): string {
  if (!(dem + ate)) return "Miktar yaz";
  if (d.dem < dem || d.ate < ate) return "Kaynak yetmiyor";
  return dem + ate > BV.gonderKalan(d) ? "Günlük gönderme sınırını aşıyor" : "";
}

const SAYI = h`type="number" inputmode="numeric" min="0" placeholder="0"`;

export function bvKaynakGonder({ ad, devam }: Pick<OyuncuKimligi, "ad"> & { devam: Devam }): void {
  const icerik = () => {
    const d = BV.yukleOku();
    return {
      ad: "📦 Kaynak gönder",
      ic: h`<form id="bvkyn-form" class="p-form" data-is="devam" novalidate><p><b>${yazilan(ad)}</b></p>
        <p>${`Bugün gönderebileceğin: ${tr(BV.gonderKalan(d))} (günlük ${tr(BV.IK.gonder)})`}</p>
        ${alan(`Demir (sende ${tr(Math.floor(d.dem))})`, { ad: "dem", ek: SAYI })}
        ${alan(`Lav (sende ${tr(Math.floor(d.ate))})`, { ad: "ate", ek: SAYI })}</form>`,
      alt: h`<button class="dg kp">Vazgeç</button><button class="bv-altin" form="bvkyn-form">Devam</button>`,
    };
  };
  pencereAc(
    "bvsira",
    icerik,
    {
      devam(form, p) {
        const yazilanlar = new FormData(form as HTMLFormElement);
        const [dem, ate] = [adet(yazilanlar.get("dem")), adet(yazilanlar.get("ate"))];
        const engel = gonderEngeli(BV.yukle(), dem, ate);
        if (engel) return bilgi(engel);
        p.kapat();
        devam(dem, ate);
      },
    },
    { dar: true },
  );
}
type Devam = (dem: number, ate: number) => void;

declare global {
  interface Window {
    /** Asks how much to send; `devam` sends it. */
    bvKaynakGonder?: typeof bvKaynakGonder;
  }
}
