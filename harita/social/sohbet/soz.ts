// One line of a conversation: who said it, and what. The chat and the voice room show their lines alike.
import { BV } from "../../core/bv";
import { aynen, cevir } from "../../core/dil";
import { h, type Isaret } from "../../shell/isaret";
import { basHarf } from "../../shell/parca";
import type { Eylem } from "../../shell/pencere";
import { gidenler, vazgec, yenidenGonder } from "../giden";
import type { Kanal, SohbetSatiri } from "./depo";
import "./sohbet.css";

/** Who said it: his picture over his initial. A tap shows his card. */
function bvSohbetAv({ ad, kim, resim, ben }: SohbetSatiri): Isaret {
  const src = window.bvResimSrc?.(ben ? BV.benimResim() : resim);
  return h`<button class="sav" data-is="kisi" data-k="${kim ?? 0}" data-ad="${ad}" tabindex="-1" aria-label="${aynen(ad)}"><i>${basHarf((ben && BV.yukleOku().kaleAd) || ad)}</i>${src && h`<img src="${src}" alt="">`}</button>`;
}
export function soz(s: SohbetSatiri, metin: Isaret): Isaret {
  const ad = s.ben && s.ad === "Sen" ? cevir(s.ad) : s.ad;
  return h`<div class="soz ${s.ben && "ben"} ${s.cins && `c${s.cins}`}">${bvSohbetAv(s)}<div><button class="ad" data-is="kisi" data-k="${s.kim ?? 0}" data-ad="${s.ad}">${
    s.itt && h`<span class="bvitt" data-cevirme>[${s.itt}]</span> `
  }<b data-cevirme>${ad}</b>${s.vip && h` <em class="bvvip">VIP</em>`}</button><p>${metin}</p></div></div>`;
}

/** What did not go waits under the others until the player decides. */
export const gitmeyenler = (kanal: Kanal): Isaret[] =>
  gidenler(kanal)
    .filter(({ hata }) => hata)
    .map(
      ({ ik, m }) =>
        h`<div class="soz ben gitmedi"><div><p><span data-cevirme>${m}</span></p><small>⚠ Gönderilemedi <button data-is="tekrar">Tekrar gönder</button> <button data-is="vazgec" data-k="${ik}">Sil</button></small></div></div>`,
    );
export const gitmeyenEylem = (kanal: () => Kanal): Record<string, Eylem> => ({
  tekrar: () => yenidenGonder(kanal()),
  vazgec: (e) => vazgec(e.dataset.k!),
});
