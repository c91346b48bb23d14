// What the items of the courtyard say: names, levels, signs, and the jobs that run in them.
import { BV } from "../../core/bv";
import { cevir } from "../../core/dil";
import { birimMi } from "../../core/kural/birlikler";
import type { Durum, Egitim } from "../../core/tipler";
import { saatYaz, sayi } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { yeter } from "../../shell/parca";
import { resimKoy } from "../../shell/taslak";
import { kalanSn } from "../sure";
import { BINA, type EkBina } from "./duzen";
import { binaSv, insaatKalan, insBul, maliyet } from "./formul";
import { EK_BILGI } from "./metin";
import { binaEl, ekBinaEl, plaka } from "./sahne";
import { binaRes } from "./yukselt";

const bul = (id: string) => document.getElementById(id)!;

export const yaz = (el: Element | null, metin: string) => {
  if (el && el.textContent !== metin) el.textContent = metin;
};
/** The badge over an item; while it shows, the item stands in front of its neighbours. */
function rozet(el: HTMLElement, metin: string): void {
  const r = el.querySelector<HTMLElement>(".rz")!;
  if (r.textContent === metin) return;
  r.textContent = metin;
  r.hidden = !metin;
  el.style.zIndex = metin ? "66" : (el.dataset.z ?? "");
}

function egitHalka(el: HTMLElement, kod: string, is: Egitim | null | undefined): void {
  let halka = el.querySelector<HTMLElement>(".eh");
  el.classList.toggle("egitiyor", !!is);
  if (!is) {
    halka?.remove();
    el.querySelector(".cikan")?.remove();
    return;
  }
  if (!halka) {
    el.insertAdjacentHTML(
      "beforeend",
      String(
        h`<span class="eh"><i></i><img src="gorsel/os-${kod}.webp" alt=""><img class="cv" src="gorsel/ada/ust-halka.webp" alt=""><b></b></span><span class="cikan"><i class="kare yuruyen" style="--satir:1;animation-duration:.6s"></i></span>`,
      ),
    );
    halka = el.querySelector<HTMLElement>(".eh")!;
  }
  const n = kalanSn(is.bitis);
  const toplam = is.bas ? Math.max(1, (is.bitis - is.bas) / 1000) : 0;
  const oran = toplam ? Math.min(1, Math.max(0, 1 - n / toplam)) : 0;
  halka.style.setProperty("--dolu", `${(360 * oran).toFixed(1)}deg`);
  yaz(halka.querySelector("b"), n > 0 ? saatYaz(n) : "✓");
}

const ilkSoz = (ad: string): string => cevir(ad).split(" ")[0]!;

export function binalariCiz(d: Durum): void {
  BINA.forEach(({ kod, ad }, i) => {
    const el = binaEl(i);
    const insaat = insBul(d, kod);
    const egitim = birimMi(kod) ? d.kuyruk[kod] : null;
    yaz(el.querySelector(".bad"), ilkSoz(ad));
    plaka(el, binaSv(d, kod));
    rozet(el, insaat ? `🔨 ${saatYaz(insaatKalan(d, kod))}` : "");
    egitHalka(el, kod, egitim);
    el.classList.toggle("uretiyor", !!(insaat || egitim));
  });
}

/** Level of the support centre, the watchtower, or of the furthest research line. */
export function ekSv(d: Durum, kod: EkBina): number {
  if (kod === "destek") return BV.destekSv(d);
  if (kod === "kule") return BV.kuleSv(d);
  return Math.max(0, ...BV.AR_KOD.map((k) => BV.arSv(d, k)));
}
function ekEtiket(d: Durum, kod: EkBina): string {
  if (kod === "kule") return "Kule";
  if (kod === "destek") return BV.destekQ(d) ? "🔨 Destek" : BV.destekSv(d) > 0 ? "Destek" : "Destek · kur";
  if (BV.bilQ(d)?.tur === "ar" || BV.arCalisan(d)) return "⚗️ Araştırılıyor";
  return d.kale >= BV.AR_KALE ? "Araştırma" : `Araştırma · kale ${BV.AR_KALE}`;
}
/** What stands there: the house, its scaffolding, or the plot that waits for it. */
function ekResmi(d: Durum, kod: EkBina): string {
  if (kod === "destek" && !BV.destekSv(d)) return BV.destekQ(d) ? "iskele" : "arsa";
  return kod === "arastirma" && d.kale < BV.AR_KALE ? "arsa" : kod;
}
const EK_BINALAR = ["destek", "kule", "arastirma"] as const;
export function ekleriCiz(d: Durum): void {
  for (const kod of EK_BINALAR) {
    const el = ekBinaEl(kod);
    resimKoy(el.querySelector("img")!, `gorsel/kale2/${ekResmi(d, kod)}.webp`);
    plaka(el, ekSv(d, kod));
    yaz(el.querySelector(".bad"), ekEtiket(d, kod));
    el.setAttribute("aria-label", EK_BILGI[kod][0]);
  }
}

export function minikaleCiz(d: Durum): void {
  const el = bul("minikale");
  const sv = Math.max(1, Math.floor(sayi(d.kale, 1)));
  resimKoy(el.querySelector("img")!, binaRes("kale", sv));
  yaz(el.querySelector(".mkn"), String(sv));
  const insaat = insBul(d, "kale");
  const olur =
    !insaat && sv < BV.EN_UST_SEVIYE && yeter(maliyet(d, sv, true), d) && BV.insaatlar(d).length < BV.insaatciSay(d);
  const etiket = el.querySelector<HTMLElement>(".mke")!;
  const metin = insaat ? `🔨 ${saatYaz(insaatKalan(d, "kale"))}` : olur ? "▲ Yükselt" : "";
  yaz(etiket, metin);
  etiket.hidden = !metin;
  etiket.classList.toggle("olur", olur);
}
