// Request keys. A request that does something carries a key that was made for the player's wish: when its answer was lost
// and the same is asked again, by the browser or by the player's next tap, the server knows it and does nothing twice.
import { jeton } from "./yardimci";

/** After this time the same tap means the same thing once more. */
const OMUR_MS = 10 * 60_000;

interface Dilek {
  ik: string;
  t: number;
}
/** Wishes whose answer never came, by what was asked. */
const cevapsiz = new Map<string, Dilek>();

/** A wish by what is asked, and who asks. */
export const dilekAdi = (adres: string, govde: object | undefined, hesap: unknown): string =>
  `${adres} ${JSON.stringify(govde ?? {})} ${hesap}`;

/** The key for a wish: the old one when the last request for the same stayed without an answer. */
export function dilekAl(ne: string, omur: number = OMUR_MS): string {
  const eski = cevapsiz.get(ne);
  cevapsiz.delete(ne); // a second request beside this one is a wish of its own
  return eski && performance.now() - eski.t < omur ? eski.ik : jeton();
}
/** The next request for the same is this wish once more. */
export function dilekCevapsiz(ne: string, ik: string): void {
  cevapsiz.set(ne, { ik, t: performance.now() });
}

/** "/ciftlik/topla" and "/ciftlik" are about the same. */
const konu = (yol: string) => yol.split(/[/?]/, 2)[1];
/**
 * The player has been shown what became of his wishes: from here on a tap is a new one. Only what was lost before the
 * answer was asked for is known by it.
 */
export function dilekGoruldu(yol: string, soruldu: number): void {
  for (const [ne, { t }] of cevapsiz) if (t < soruldu && konu(ne) === konu(yol)) cevapsiz.delete(ne);
}
