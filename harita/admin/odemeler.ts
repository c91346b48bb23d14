// Gems that were paid for, and every attempt: for players who say that theirs never came.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { h } from "../shell/isaret";
import { liste, satir } from "../shell/parca";
import { bolum, notCiz, oyuncuAc, yukle } from "./cerceve";
import { kimYaz } from "./kart";
import { sayiYaz, zamanYaz } from "./yazi";

const SONUC: Record<string, readonly [yazi: string, renk: string]> = {
  verildi: ["✔ Elmas verildi", "iyi"],
  tekrar: ["↺ Zaten işlenmiş", "soluk"],
  hata: ["✖ Hata", "kotu"],
};
const paketYaz = (urun: string): string => urun.replace("elmas_", "Paket ");

/** What was searched for; another visit of the section begins without it. */
let aranan = "";
let arandi = false;

export const odeme = bolum<Yanit<"GET /yonetim/odeme">>({
  getir() {
    if (!arandi) aranan = "";
    arandi = false;
    return BV.yonetim(`odeme?q=${encodeURIComponent(aranan)}`);
  },
  ciz: ({ ozet, satin, deneme }) =>
    h`<form class="ara" data-is="ara"><input name="q" value="${aranan}" placeholder="Oyuncu ID ya da sipariş no (GPA.…)" aria-label="Oyuncu ID ya da sipariş no" autocomplete="off"><button class="dg">Ara</button></form>
    <p class="p-not">${`Son 30 gün: ${sayiYaz(ozet?.adet)} satın alma · ${sayiYaz(ozet?.elmas)} elmas`}${ozet?.deneme > 0 && ` · ${sayiYaz(ozet.deneme)} deneme kartı`}<br>Oyuncu "ödedim, gelmedi" derse ID'siyle ara: aşağıda her denemesi ve hatası görünür; elmas gelmediyse Oyuncular › Ver ile elle ekle.</p>
    <div class="sutunlar"><section><h3>Satın almalar</h3>${
      satin?.length
        ? liste(
            satin.map((s) =>
              satir({
                ad: kimYaz(s.hesapId, s.ad, "Oyuncu"),
                yazi: h`${paketYaz(s.urun)}${s.deneme && h` <span class="dikkat">(deneme kartı)</span>`}\n${`${s.siparis || "-"} · ${zamanYaz(s.zaman)}`}`,
                son: h`<span class="iyi">${`+${sayiYaz(s.elmas)} 💎`}</span>`,
                is: "oyuncu",
                veri: { id: s.hesapId },
              }),
            ),
          )
        : notCiz("Satın alma yok")
    }</section><section><h3>Bütün denemeler (hatalar dahil)</h3>${
      deneme?.length
        ? liste(
            deneme.map((d) => {
              const [yazi, renk] = SONUC[d.sonuc] ?? [d.sonuc, ""];
              return satir({
                ad: h`<span class="${renk}">${yazi}</span> · ${kimYaz(d.hesapId, d.ad, "Oyuncu")}`,
                yazi: [paketYaz(d.urun), d.ayrinti, d.siparis, zamanYaz(d.zaman)].filter(Boolean).join(" · "),
                is: "oyuncu",
                veri: { id: d.hesapId },
              });
            }),
          )
        : notCiz("Kayıt yok")
    }</section></div>`,
  eylemler: {
    ara(e) {
      aranan = e.querySelector("input")!.value.trim();
      arandi = true;
      void yukle();
    },
    oyuncu: (e) => oyuncuAc(Number(e.dataset.id), "para"),
  },
});
