// Which soldiers stand in the castle. The phone knows armies that only it sees, the server those that it runs: whichever
// count is larger holds, or the same soldiers could march twice.
import type { Durum, Ordu } from "../harita/core/tipler";
import { adet } from "../harita/core/yardimci";
import type { Dunya } from "./dunya";
import { birimler, orduTopla } from "./savas";
import type { Oyuncu } from "./tipler";
import { DK } from "./yol";

/** The longest way and a siege are over by then: what a phone once called outside has come home. */
const UNUTMA_MS = 70 * DK;

/** His armies that the server runs, wherever they are. */
function sunucudaki(dunya: Dunya, h: Oyuncu): Ordu[] {
  const ordular: Ordu[] = [];
  for (const tablo of [dunya.seferler, dunya.duranlar, dunya.toplamalar])
    for (const k of tablo.values()) if (k.hesap === h.id) ordular.push(k.ordu);
  for (const t of dunya.toplular.values())
    for (const u of t.uyeler) if (u.hesap === h.id && !(t.sefer && t.hesap === h.id)) ordular.push(u.ordu);
  return ordular;
}
/** How many of his armies are out. */
export const disaridaSay = (dunya: Dunya, h: Oyuncu): number => sunucudaki(dunya, h).length;

/** `cihaz` is what his phone counts as outside; for an army that has left already it says nothing. */
export function evdekiler(
  dunya: Dunya,
  h: Oyuncu,
  d: Durum = dunya.guncel(h),
  cihaz: Ordu = Date.now() - dunya.sonIstek(h) < UNUTMA_MS ? h.disarda : {},
): Ordu {
  const bilinen = orduTopla(sunucudaki(dunya, h));
  const evde = (k: keyof Ordu) => Math.max(0, adet(d.suru[k]) - Math.max(adet(cihaz[k]), adet(bilinen[k])));
  return Object.fromEntries(birimler().map((k) => [k, evde(k)]));
}
