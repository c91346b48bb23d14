// Big figures that lead somewhere, and how the console's lists name a player and tell what the staff did.
import { BV } from "../core/bv";
import { adlarAynen } from "../core/dil";
import { sade } from "../core/yardimci";
import { h, type Isaret } from "../shell/isaret";
import { yazilan } from "../shell/parca";

/** A picture of the console's own; its emoji stands there while the picture is missing. */
export const yonSimge = (ad: string, emoji: string): Isaret =>
  h`<img class="yim" src="gorsel/yon/${ad}.webp" alt=""><i>${emoji}</i>`;

export interface Kart {
  simge: string | Isaret;
  ad: string;
  deger: string;
  renk?: "iyi" | "kotu" | "dikkat" | "vurgu" | undefined;
  /** A second line under the label. */
  ek?: string | undefined;
  /** What a tap does, with this key as `dataset.k`. */
  is?: string;
  k?: string;
  secili?: boolean;
}
export const kartlar = (liste: readonly Kart[]): Isaret =>
  h`<div class="kartlar">${liste.map(({ simge, ad, deger, renk, ek, is, k, secili }) => {
    const ic = h`${typeof simge === "string" ? h`<i>${simge}</i>` : simge}<span><b class="${renk}">${deger}</b><small>${ad}</small>${ek && h`<small class="${renk}">${ek}</small>`}</span>`;
    return is
      ? h`<button data-is="${is}" data-k="${k}" data-ad="${ad}" aria-current="${secili ? "true" : "false"}">${ic}</button>`
      : h`<div>${ic}</div>`;
  })}</div>`;

/** His name as he wrote it. */
const oyuncuAdi = (ad: string | undefined, yoksa = "(kalesiz)"): Isaret | string => (ad ? yazilan(ad) : yoksa);
export const noYaz = (id: number): string => `ID ${BV.oyuncuNo(id)}`;
/** "Bozkır · ID 10003" */
export const kimYaz = (id: number, ad: string | undefined, yoksa?: string): Isaret =>
  h`${oyuncuAdi(ad, yoksa)} <small>${noYaz(id)}</small>`;

/** An alliance's tag as its players chose it. */
export const etiketYaz = (kisa: string | undefined): Isaret | "" =>
  kisa ? h`<span data-cevirme>[${kisa}]</span>` : "";
/** Deeds of the staff whose details are the game's words; a note in them is marked. The others tell what people wrote. */
const OYUNUN_SOZU = new Set([
  "Kaynak gönderildi / alındı",
  "Toplu hediye",
  "Yasaklandı",
  "Tatil moduna alındı",
  "Donduruldu (yasak gibi)",
  "Sohbet engeli",
  "Geri yüklendi",
  "Yaratık Etkinliği başladı",
  "Yaratık Etkinliği kapatıldı",
  "Güncelleme mesajı",
  "Güncelleme e-postası",
  "Şüphe kaldırıldı",
  "Ses şikâyetine bakıldı",
  "Moderatör yetkileri",
  "Oyun ayarı",
  "Mağaza fiyatı",
]);
export const ayrintiYaz = (ne: string, ayrinti: string): Isaret =>
  OYUNUN_SOZU.has(ne) ? h`${adlarAynen(ayrinti, () => [])}` : yazilan(ayrinti);
/** What there is, with a dot between. */
export const noktali = (...parcalar: (string | Isaret | false | undefined)[]): Isaret =>
  h`${parcalar.filter(Boolean).map((p, i) => h`${i > 0 && " · "}${p}`)}`;

/** Typed text against a row's. */
export const kucuk = (yazi: string): string => sade(yazi.trim());
/** A search within the list on the screen. */
export const suzgec = (ipucu: string, deger = ""): Isaret =>
  h`<div class="ara"><input type="search" data-is="suz" value="${deger}" placeholder="${ipucu}" aria-label="${ipucu}" autocomplete="off"></div>`;
