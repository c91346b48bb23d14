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
    // No world counts faster than milliseconds. A copy from before an update that went wrong is minutes old, too.
    for (const ad of SAYILAR) dunya.atla(ad, Math.max(0, bosluk));
    if (!eski) return;
    dunya.anlar.set("ilkKayip", dunya.no("hesap")); // from this number on accounts began on the lost day
    dunya.anlar.set("geriKondu", simdi);
  });
  if (!eski) return;
  console.log(
    `The data is ${(bosluk / SAAT).toFixed(1)} hours old: what castles have won since then is believed, once.`,
  );
}

const geriKondu = (dunya: Dunya): number => {
  const an = dunya.anlar.get("geriKondu") ?? 0;
  return Date.now() < an + INANMA_MS ? an : 0;
};
/** Has his phone not spoken since? An account that is younger has nothing that got lost. */
export const inanilir = (dunya: Dunya, { emek, olusturma }: Oyuncu): boolean =>
  (emek?.t ?? olusturma) < geriKondu(dunya);
/**
 * Did the account of a key that has left no mark here get lost? A nameless one has a single key. A registered phone tells its
 * account's number: where that one is registered here too, its player has logged in on the lost day, and can do so again.
 */
export const kayipMi = (dunya: Dunya, anahtar: string, id: number): boolean =>
  !dunya.anahtarlar.has(anahtar) &&
  geriKondu(dunya) > 0 &&
  (id >= (dunya.anlar.get("ilkKayip") ?? 0) || !dunya.oyuncular.get(id)?.eposta);
