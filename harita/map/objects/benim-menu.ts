// What a tap on the own castle opens: its shield, and the way inside.

import { BV } from "../../core/bv";
import { cevir, terim } from "../../core/dil";
import { adet, sayi, tr } from "../../core/yardimci";
import { durumDegistir } from "../../shell/durum-degistir";
import { ekranAc } from "../../shell/haritaya-git";
import { h, type Isaret } from "../../shell/isaret";
import { pencereAc } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import { kareIste } from "../engine/kare";
import { NESNE } from "../marches/nesne";
import { OZEL } from "./dagit";
import "./nesne.css";

/** The best shield of the bag first. */
const KALKANLAR = ["kalkan72", "kalkan24", "kalkan12", "kalkan8", "kalkan3", "kalkan2"];
const SATILAN = ["kalkan2", "kalkan24"];
const urun = (k: string) => BV.URUN.find((u) => u.k === k);

function benimMenu(): void {
  /** A price is asked about by a second tap. */
  let onay = "";
  const kullan = (k: string, simge: string) => {
    const acildi = durumDegistir(
      (d) => {
        // First whether it can be used at all: what is bought and then refused would be lost.
        const deneme = structuredClone(d);
        deneme.canta[k] = sayi(deneme.canta[k]) + 1;
        const hata = BV.kullan(deneme, k);
        if (hata) return hata;
        if (!BV.cantaAdet(d, k) && !BV.satinAl(d, k))
          return sayi(d.elmas) < (urun(k)?.fiyat ?? 0) ? "Elmas yetmiyor" : "Alınamadı";
        return BV.kullan(d, k);
      },
      simge + terim(`Kalkan açıldı: ${adet(urun(k)?.saat)} saat`),
    );
    if (!acildi) return;
    NESNE.kalkanOku?.();
    kareIste();
  };
  const kart = (k: string): Isaret | false => {
    const u = urun(k);
    if (!u) return false;
    const n = BV.cantaAdet(BV.yukleOku(), k);
    const yazi = n ? `Aç · çantada ${n}` : onay === k ? `Onayla · ${tr(u.fiyat)} 💎` : `💎 ${tr(u.fiyat)}`;
    return h`<button data-is="elmas" data-k="${k}" class="kkart ${k === "kalkan24" && "mor"} ${onay === k && "onay"}"><img src="gorsel/kp-${k}.webp" alt=""><b>${u.saat} Saat</b><span>${yazi}</span></button>`;
  };
  pencereAc(
    "benimmenu",
    () => {
      const d = BV.yukleOku();
      const kalan = BV.kalkanKalan(d);
      const korunan = BV.yeniKoruma(d);
      const cantada = KALKANLAR.find((k) => BV.cantaAdet(d, k) > 0);
      return {
        ad: h`<span data-cevirme>${d.kaleAd || cevir("Kalen")}</span>`,
        amblem: "gorsel/kp-tac.webp",
        yan: h`<p class="kdur ${(kalan > 0 || korunan) && "acik"}">${
          kalan > 0
            ? h`🛡️ Kalkan açık · <b>${BV.dkYaz(Math.ceil(kalan / 60_000))}</b> kaldı`
            : korunan
              ? `🛡️ Yeni oyuncu koruması: kale ${BV.YENI_KORUMA}. seviyeyi geçene kadar sana saldırılamaz`
              : h`⚔️ Kalkan yok • <b>Saldırıya açıksın</b>`
        }</p>${
          cantada &&
          h`<button class="bv-altin kcanta" data-is="canta" data-k="${cantada}">🛡️ Kalkanı hemen aç · ${urun(cantada)?.saat} Saat<small>çantadaki kalkan kullanılır</small></button>`
        }`,
        ic: h`<h4>Elmasla Kalkan Aç</h4><div class="kkartlar">${SATILAN.map(kart)}</div>`,
        alt: h`<button class="kp" id="bmv">Kapat</button><button class="bv-altin" id="bmk" data-is="gir"><img src="gorsel/kp-kale.webp" alt=""> Kaleye Gir</button>`,
      };
    },
    {
      canta: birKez((e) => kullan(e.dataset.k!, "🛡️ ")),
      // The second half of a double tap would answer the question before anybody has read it.
      elmas: birKez((e) => {
        const k = e.dataset.k!;
        if (!BV.cantaAdet(BV.yukleOku(), k) && onay !== k) {
          onay = k;
          return;
        }
        onay = "";
        kullan(k, "");
      }),
      gir(_, p) {
        p.kapat();
        void ekranAc("kale.html");
      },
    },
    { saat: true },
  );
}

declare global {
  interface Window {
    benimMenu?: typeof benimMenu;
  }
}
export function benimMenuKur(): void {
  OZEL.benimMenu = benimMenu;
  window.benimMenu = benimMenu;
}
