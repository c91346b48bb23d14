// The banner of the half-price campaign.
import { h, type Isaret } from "../../shell/isaret";
import { kampanyaGun } from "./kural";
import "./kampanya.css";

export function kampanyaSeridi(): Isaret {
  const gun = kampanyaGun();
  const bitis = gun === 1 ? "son gün!" : `bitmesine ${gun} gün`;
  return h`<div class="kmp"><img src="gorsel/mg/kampanya-serit.webp" alt=""><b class="muhur">%50<small>İNDİRİM</small></b><div><strong>YARI YARIYA</strong><span>Her şey yarı fiyatına · %50 kârlı al!</span><em>${`🔥 Bu aya özel · ${bitis}`}</em></div></div>`;
}
