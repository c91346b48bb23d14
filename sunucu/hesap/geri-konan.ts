// A store that was put back from a copy knows less than the phones, which have played on since. Held against it, nearly every
// honest player would be a liar: what a castle's next upload tells is believed, once.
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { DK, GUN, SAAT } from "../yol";

/** A running server writes every minute, whatever its players do. An update takes less than this. */
const KAPALI_MS = 10 * DK;
/** Whoever stays away for longer had time for what he did on the lost day. */
const INANMA_MS = 30 * GUN;
/** Phones remember things by these numbers: what the lost day gave out must not come again for something else. */
const SAYILAR = ["sefer", "toplama", "toplu", "rapor", "mesaj"];

export const yasiyor = (dunya: Dunya): unknown => dunya.anlar.set("yasiyor", Date.now());

/** Call it when the server starts, before anything else is written. */
export function geriKonduMu(dunya: Dunya): void {
  const simdi = Date.now();
  const bosluk = simdi - (dunya.anlar.get("yasiyor") ?? simdi);
  const eski = bosluk > KAPALI_MS;
  dunya.islem(() => {
    yasiyor(dunya);
    if (!eski) return;
    dunya.anlar.set("geriKondu", simdi);
    for (const ad of SAYILAR) dunya.atla(ad, bosluk); // no world counts faster than milliseconds
  });
  if (!eski) return;
  console.log(
    `The data is ${(bosluk / SAAT).toFixed(1)} hours old: what castles have won since then is believed, once.`,
  );
}

/** Has his phone not spoken since? An account that is younger has nothing that got lost. */
export function inanilir(dunya: Dunya, { emek, olusturma }: Oyuncu): boolean {
  const geriKondu = dunya.anlar.get("geriKondu") ?? 0;
  return (emek?.t ?? olusturma) < geriKondu && Date.now() < geriKondu + INANMA_MS;
}
