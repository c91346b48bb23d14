// One line of a conversation: who said it, and what. The chat and the voice room show their lines alike.
import { BV } from "../../core/bv";
import { aynen, cevir, oyuncuAdi } from "../../core/dil";
import { h, type Isaret } from "../../shell/isaret";
import { basHarf } from "../../shell/parca";
import type { Eylem } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import { type Giden, gideni, yenidenGonder } from "../giden";
import { type Kanal, type SohbetSatiri, sohbettenVazgec } from "./depo";
import "./sohbet.css";

const kimin = ({ ben, ad }: SohbetSatiri): string => (ben && ad === "Sen" ? cevir(ad) : oyuncuAdi(ad));
/** Who said it: his picture over his initial. A tap shows his card. */
export function bvSohbetAv(s: SohbetSatiri): Isaret {
  const { ad, kim, resim, ben } = s;
  const src = window.bvResimSrc?.(ben ? BV.benimResim() : resim);
  return h`<button class="sav" data-is="kisi" data-k="${kim ?? 0}" data-ad="${ad}" tabindex="-1" aria-label="${aynen(kimin(s))}"><i>${basHarf((ben && BV.yukleOku().kaleAd) || ad)}</i>${src && h`<img src="${src}" alt="">`}</button>`;
}
/** Under what the server does not have yet: why, and what the player can do about it. `z` marks a private message. */
export function gidenNotu({ ik, hata, bekler }: Giden, z?: number): Isaret | false {
  const yazi = hata ? "⚠ Gönderilemedi" : bekler && "⏳ Bağlantı gelince gönderilecek";
  return (
    !!yazi &&
    h`<small>${cevir(yazi)} ${hata && h`<button data-is="tekrar">${cevir("Tekrar gönder")}</button>`} <button data-is="vazgec" data-k="${ik}" data-z="${z}">${cevir("Sil")}</button></small>`
  );
}
export const gidenHali = ({ hata, bekler }: Giden): string => (hata ? "gitmedi" : bekler ? "bekler" : "yolda");

export function soz(s: SohbetSatiri, metin: Isaret): Isaret {
  const giden = s.ik ? gideni(s.ik) : undefined;
  return h`<div class="soz ${s.ben && "ben"} ${s.cins && `c${s.cins}`} ${giden && gidenHali(giden)}">${bvSohbetAv(s)}<div><button class="ad" data-is="kisi" data-k="${s.kim ?? 0}" data-ad="${s.ad}">${
    s.itt && h`<span class="bvitt" data-cevirme>[${s.itt}]</span> `
  }<b data-cevirme>${kimin(s)}</b>${s.vip && h` <em class="bvvip">VIP</em>`}</button><p>${metin}</p>${giden && gidenNotu(giden)}</div></div>`;
}

export const gidenEylem = (kanal: () => Kanal): Record<string, Eylem> => ({
  tekrar: () => yenidenGonder(kanal()),
  vazgec: birKez((e) => sohbettenVazgec(kanal(), e.dataset.k!)),
});

declare global {
  interface Window {
    bvSohbetAv?: typeof bvSohbetAv;
  }
}
