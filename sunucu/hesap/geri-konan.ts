// A store that was put back from a copy knows less than the phones, which have played on since. Held against it, nearly every
// honest player would be a liar: what a castle's next upload tells is believed, once.
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { DK, GUN, SAAT } from "../yol";

/** The note may have been put back along with the data, or be missing: then only their age tells. An update takes less than this. */
const KAPALI_MS = 10 * DK;
/** Whoever stays away for longer had time for what he did on the lost day. */
const INANMA_MS = 30 * GUN;
/**
 * Phones remember things and players by these numbers: what the lost day gave out must not come again for something else. No
 * world counts one of them up sooner than after so many ms.
 */
const SAYILAR = { hesap: 1000, sefer: 1, toplama: 1, toplu: 1, rapor: 1, mesaj: 1 };

/** A running server notes the time every minute and when it stops, in the data and beside them. */
export function yasiyor(dunya: Dunya): void {
  const simdi = Date.now();
  dunya.anlar.set("yasiyor", simdi);
  dunya.izBirak(simdi);
}
/** What a server leaves when it stops is all that its phones know, wherever it is started next. */
export function durdu(dunya: Dunya): void {
  yasiyor(dunya);
  dunya.anlar.set("durdu", dunya.anlar.get("yasiyor")!);
}

/** Call it when the server starts, before anything else is written. */
export function geriKonduMu(dunya: Dunya): void {
  const simdi = Date.now();
  const son = dunya.anlar.get("yasiyor") ?? simdi;
  const bosluk = simdi - son;
  // Alone on a new machine, and copied from a server that ran: there play may have gone on.
  const tasindi = !dunya.sonIz && dunya.anlar.get("yasiyor") !== dunya.anlar.get("durdu");
  const eski = tasindi || dunya.sonIz > son + 1000 || bosluk > KAPALI_MS;
  dunya.islem(() => {
    yasiyor(dunya);
    if (!eski) return;
    dunya.anlar.set("geriKondu", simdi);
    for (const [ad, ms] of Object.entries(SAYILAR)) dunya.atla(ad, Math.max(0, Math.ceil(bosluk / ms)));
  });
  if (!eski) return;
  console.log(
    `The data is ${(bosluk / SAAT).toFixed(1)} hours old: what castles have won since then is believed, once.`,
  );
}

const geriKondu = (dunya: Dunya): number => dunya.anlar.get("geriKondu") ?? 0;
const sonYukleme = ({ emek, olusturma }: Oyuncu): number => emek?.t ?? olusturma;
/** Has his phone not spoken since? An account that is younger has nothing that got lost. */
export const inanilir = (dunya: Dunya, h: Oyuncu): boolean =>
  sonYukleme(h) < geriKondu(dunya) && Date.now() < geriKondu(dunya) + INANMA_MS;
/**
 * Did the account of a key that has left no mark here get lost? A nameless one has a single key. A registered phone tells its
 * account's number: where that one is registered here too, its player has logged in on the lost day, and can do so again.
 */
export const kayipMi = (dunya: Dunya, anahtar: string, id: number): boolean =>
  geriKondu(dunya) > 0 && !dunya.anahtarlar.has(anahtar) && !dunya.oyuncular.get(id)?.eposta;
/**
 * His player logs in again, and the castle on that phone goes on where it is newer than the one here: it was uploaded `gecen` ms
 * ago, and on the lost day, whatever the phone's clock says. It has had what was to be told him before.
 */
export function telefondaKalsin(dunya: Dunya, h: Oyuncu, anahtar: string, gecen: number): boolean {
  const son = Math.min(Date.now() - gecen, geriKondu(dunya));
  if (dunya.anahtarlar.has(anahtar) || !inanilir(dunya, h) || son < sonYukleme(h)) return false;
  const yeniler = dunya.olaylar.get(h.id)?.filter((o) => o.id > son);
  dunya.olaylar.set(h.id, yeniler ?? []);
  return true;
}
