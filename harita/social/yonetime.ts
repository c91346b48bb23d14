// Writing to the game's management, and what it answered.

import { BV } from "../core/bv";
import { cevir } from "../core/dil";
import { YONETIME_HARF } from "../core/kural/sinirlar";
import type { Yanit } from "../core/sozlesme";
import { saati } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { alan } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import { gunlerle } from "./gun";
import "./yonetime.css";

const EN_AZ = 3;

type Yazi = Yanit<"GET /destek/benim">["mesajlar"][number];
let yazisma: Yazi[] = [];
/** Asks for the exchange anew; gives true when there is something to show. */
export async function yazismaGetir(): Promise<boolean> {
  try {
    yazisma = (await BV.destekBenim()).mesajlar ?? [];
    return yazisma.length > 0;
  } catch {
    return false;
  }
}

type Soz = readonly [zaman: Yazi["zaman"] | null, ic: Isaret];
const sozleri = ({ yazi, zaman, cevap, cevap_zaman }: Yazi): Soz[] => [
  [
    zaman,
    h`<div class="sen"><small>Sen · ${saati(zaman)}</small><span dir="auto" data-cevirme>${yazi}</span></div>${!cevap && h`<small class="bekle">Cevap bekleniyor…</small>`}`,
  ],
  ...(cevap
    ? [
        [
          cevap_zaman,
          h`<div class="cevap"><img src="gorsel/yonetim-amblem.webp" alt=""><div><small>Brenvald Yönetim · ${saati(cevap_zaman)}</small><span dir="auto" data-cevirme>${cevap}</span></div></div>`,
        ] as const,
      ]
    : []),
];
export const yazismalar = (): Isaret | false =>
  yazisma.length > 0 &&
  h`<section class="yazisma"><h3>Yönetimle yazışmaların</h3>${gunlerle(
    yazisma.flatMap(sozleri),
    ([zaman]) => zaman,
    ([, ic]) => ic,
  )}</section>`;

export function bvDestek(): void {
  pencereAc(
    "bvsira",
    () => ({
      ad: "✉ Yönetime yaz",
      ic: h`<p class="p-not">Sorun, öneri ya da şikâyetini yaz. Cevap posta kutuna gelir.</p><form class="p-form" id="yonetime" data-is="gonder">${alan(
        "Mesajın",
        { ad: "yazi", satir: 6, enCok: YONETIME_HARF, ek: h`placeholder="${cevir("Mesajın (en çok 500 harf)")}"` },
      )}</form>`,
      alt: h`<button class="bv-altin" form="yonetime">Gönder</button>`,
    }),
    {
      async gonder(e, p) {
        const yazi = e.querySelector("textarea")!.value.trim();
        if (yazi.length < EN_AZ) return bilgi("Mesajını yaz");
        try {
          await BV.destekYaz(yazi);
          p.kapat();
          bilgi("Mesajın yönetime iletildi");
          window.bvPosta?.("ayni");
        } catch (hata) {
          bilgi((hata as Error).message || "Gönderilemedi");
        }
      },
    },
    { dar: true, sinif: "yonetime" },
  );
}

declare global {
  interface Window {
    bvDestek?: typeof bvDestek;
  }
}
