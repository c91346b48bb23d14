// Wishes that must not stay open: when the answer got lost, the same is asked until the server says what became of it.
import { gecici, hesapOku, type IstekHatasi, soran } from "./baglanti";
import { dilekAdi, dilekAl, dilekCevapsiz, dilekUstlen } from "./dilek";
import { uyu } from "./yardimci";

const BEKLE_MS = [1000, 2000, 4000, 8000];

/**
 * Nobody knows whether the server did it: no answer came, or only one of a gateway in between. Once an answer got lost, a server
 * that is busy or cannot store has not said what became of the first request either.
 */
const belirsiz = (e: IstekHatasi, tekrar: boolean): boolean =>
  !!e.ag || e.kod === 502 || e.kod === 504 || (tekrar && gecici(e));

/**
 * Runs `iste` until there is an answer; a refusal is thrown. `koptu` hears of the first answer that got lost. It gives up when
 * another player takes the device. `tekrar`: an earlier page has lost one already.
 */
export async function yanitaDek<T>(iste: () => Promise<T>, koptu?: () => void, tekrar = false): Promise<T> {
  const benim = soran();
  for (let i = 0; ; i++)
    try {
      return await iste();
    } catch (e) {
      if (!belirsiz(e as IstekHatasi, tekrar || i > 0)) throw e;
      if (!i) koptu?.();
      await uyu(BEKLE_MS[Math.min(i, BEKLE_MS.length - 1)]!);
      if (!benim()) throw e;
    }
}

/** Who closes a window that waits, finds nothing done and taps again, means the same wish. The second half of a double tap comes sooner. */
const CIFT_MS = 2000;
/** Since when each is waited for. */
const beklenenler = new Map<string, number>();
interface Secenek {
  /** The wish's key, when it is older than this page. */
  ik?: string;
  /** Goes ahead of it. */
  once?: () => Promise<unknown>;
  koptu?: () => void;
}
/** The same for `iste`, which sends this body to this path: all its requests carry one key, whatever others learn meanwhile. */
export async function sonucaDek<T>(
  yol: string,
  govde: object | undefined,
  iste: () => Promise<T>,
  secenek: Secenek = {},
): Promise<T> {
  const ne = dilekAdi(yol, govde, hesapOku()?.id);
  if (!secenek.ik && performance.now() - (beklenenler.get(ne) ?? Infinity) > CIFT_MS)
    throw new Error("Bağlantı yok: yanıt bekleniyor");
  const ik = secenek.ik ?? dilekAl(ne);
  beklenenler.set(ne, performance.now());
  try {
    await secenek.once?.();
    return await yanitaDek(() => {
      dilekCevapsiz(ne, ik);
      return iste().finally(() => dilekUstlen(ne, ik));
    }, secenek.koptu);
  } catch (e) {
    if (gecici(e as IstekHatasi)) dilekCevapsiz(ne, ik); // the player's next tap asks again
    throw e;
  } finally {
    beklenenler.delete(ne);
  }
}
