// The addresses #toplu and #uclu show how a rally looks on the road. Nobody fights: its giants visit a castle and go home.

import type { Nokta } from "../dunya/koordinat";
import { kamGecis } from "../engine/gezinme";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import { hedefAdi } from "../marches/hedef";
import { yuruyus } from "../marches/on";
import { dusmanMi, uzaklik, yolSuresi } from "../marches/yol";

/** Far enough for a road that can be watched. */
const SIRA = 15;
const DENEME = 20;

/** The castles come a moment after the map. */
function demoToplu(kisi: 3 | 5, kalan = DENEME): void {
  const bas = M.benim!.o;
  const kaleler = M.ILCE.filter(dusmanMi).sort((a, b) => uzaklik(bas, a.o) - uzaklik(bas, b.o));
  const kale = kaleler[SIRA - 1];
  if (M.konvoy) return;
  if (!kale) {
    if (kalan) setTimeout(() => demoToplu(kisi, kalan - 1), 500);
    return;
  }
  const p: [Nokta, Nokta] = [bas, kale.o];
  const km = uzaklik(...p);
  const { W, H } = M.gorus;
  kamGecis(Math.min(W, H) / (1.15 * km), [(p[0][0] + p[1][0]) / 2, (p[0][1] + p[1][1]) / 2]);
  const hedef = { o: kale.o, ad: hedefAdi(kale) };
  yuruyus({ tur: "gosteri", p, km, saniye: yolSuresi(km), hedef, toplu: kisi, topluN: kisi });
}
export function topluGosteriKur(): void {
  UST.demoToplu = demoToplu;
}
