// What shop and bag are built from: the cell of an item, the button with its price, the cover over what is locked.
import { aynen } from "../../core/dil";
import type { Urun } from "../../core/kural/urun";
import { tr } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import { esyaSim, miktar } from "../../shell/parca";
import { fiyatGosterildi } from "./alis";
import type { Kilit } from "./kural";

/** The campaign's mark on the corner of what costs half. */
export const yariMarki = h`<mark class="kmr">%50</mark>`;

interface AlDugmesi {
  is: string;
  k: string;
  fiyat: number;
  /** The former price, struck through. */
  eski?: number | false;
  kilit: Kilit | null;
}
export function alDugmesi({ is, k, fiyat, eski, kilit }: AlDugmesi): Isaret {
  fiyatGosterildi(`${is} ${k}`, fiyat);
  const kapali = kilit && h` disabled title="${kilit.donem} elmas hakkın yetmiyor"`;
  return h`<button class="bv-altin al" data-is="${is}" data-k="${k}"${kapali}>${eski && h`<s class="kms">${tr(eski)}</s>`}${miktar("elmas", fiyat)}</button>`;
}

/** Lies over what the spending limit forbids. */
export const kapak = (kilit: Kilit | null): Isaret | null =>
  kilit &&
  h`<div class="hakyok"><b>${`🔒 ${kilit.donem} hakkın buna yetmiyor`}</b><span>${`${aynen(kilit.gun)} tarihinden itibaren alabilirsin`}</span></div>`;

interface Hucre {
  k: string;
  resim: Isaret;
  ad: string | Isaret;
  yazi: string | Isaret;
  dugme: Isaret;
  /** What a tap beside the button does: by itself it tells what the item is for. */
  is?: string;
  veri?: Isaret;
  ipucu?: string;
  /** A mark on its corner. */
  mark?: Isaret | false;
  secili?: boolean;
  kilit?: Kilit | null;
}
export const hucre = (x: Hucre): Isaret =>
  h`<div class="hucre${x.secili && " sec"}${x.kilit && " kilitli"}"><button class="tanit" data-is="${x.is ?? "sec"}" data-k="${x.k}"${x.veri}${x.ipucu && h` title="${x.ipucu}"`}${x.kilit && h` disabled`}><span class="res">${x.resim}</span><b>${x.ad}</b><small>${x.yazi}</small></button>${x.dugme}${x.mark}${kapak(x.kilit ?? null)}</div>`;

/** An item's picture, with the hours that it lasts. */
export const urunResmi = (u: Urun): Isaret => h`${esyaSim(u.k)}${!!u.saat && h`<i class="saat">${`${u.saat} sa`}</i>`}`;
