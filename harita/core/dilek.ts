// Request keys. A request that does something carries a key that was made for the player's wish: when its answer was lost
// and the same is asked again, by the browser or by the player's next tap, the server knows it and does nothing twice.
import { jeton } from "./yardimci";

/** After this time the same tap means the same thing once more. */
const OMUR_MS = 10 * 60_000;

interface Dilek {
  ik: string;
  t: number;
}
/** Wishes of which nobody knows what became of them, by what was asked; the same can have been wished twice. */
const cevapsiz = new Map<string, Dilek[]>();

/** A wish by what is asked, and who asks. */
export const dilekAdi = (adres: string, govde: object | undefined, hesap: unknown): string =>
  `${adres} ${JSON.stringify(govde ?? {})} ${hesap}`;

function bekleyenler(ne: string, dilekler: Dilek[]): void {
  if (dilekler.length) cevapsiz.set(ne, dilekler);
  else cevapsiz.delete(ne);
}

/** The key for a wish: an old one when a request for the same stayed without an answer. */
export function dilekAl(ne: string, omur: number = OMUR_MS): string {
  const dilekler = cevapsiz.get(ne) ?? [];
  const eski = dilekler.pop(); // a second request beside this one is a wish of its own
  bekleyenler(ne, dilekler);
  return eski && performance.now() - eski.t < omur ? eski.ik : jeton();
}
const digerleri = (ne: string, ik: string): Dilek[] => cevapsiz.get(ne)?.filter((d) => d.ik !== ik) ?? [];
/** The next request for the same is this wish once more. */
export function dilekCevapsiz(ne: string, ik: string): void {
  bekleyenler(ne, [...digerleri(ne, ik), { ik, t: performance.now() }]);
}
/** Somebody sees to this wish himself; whoever wishes the same meanwhile wishes it a second time. */
export function dilekUstlen(ne: string, ik: string): void {
  bekleyenler(ne, digerleri(ne, ik));
}

/** "/ciftlik/topla" and "/ciftlik" are about the same. Whether a letter or a chat line came only its own answer shows. */
const konu = (yol: string) => !/^\/(destek|sohbet) /.test(yol) && yol.split(/[/? ]/, 2)[1];
/**
 * The player has been shown what became of his wishes: from here on a tap is a new one. Only what was lost before the
 * answer was asked for is known by it.
 */
export function dilekGoruldu(yol: string, soruldu: number): void {
  for (const [ne, dilekler] of cevapsiz)
    if (konu(ne) === konu(yol)) {
      const yeniler = dilekler.filter(({ t }) => t >= soruldu);
      bekleyenler(ne, yeniler);
    }
}
