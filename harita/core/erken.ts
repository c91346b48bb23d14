// What a screen asks the server at its start anyway is asked in one go, before the code that wants the answers runs: one after
// another, each question would cost a slow line its whole delay.

/** An answer is as good as a new one for this long: on a slow line the code that wants it comes many seconds later. */
const TAZE_MS = 30_000;

interface Soru<C> {
  t: number;
  anahtar: string;
  cevap: Promise<C | null>;
}
const sorulan = new Map<string, Soru<unknown>>();

/** `sor` sends one question. Failures are nobody's concern: whoever wants the answer asks again. */
export function erkenSor<C>(adresler: readonly string[], anahtar: string, sor: (adres: string) => Promise<C>): void {
  const t = performance.now();
  for (const adres of adresler) sorulan.set(adres, { t, anahtar, cevap: sor(adres).catch(() => null) });
}
/** The answer for the first who asks the same, and when it was asked for. */
export function erkenAl<C>(adres: string, anahtar: string | undefined): Soru<C> | undefined {
  const soru = sorulan.get(adres);
  sorulan.delete(adres);
  return soru && soru.anahtar === anahtar && performance.now() - soru.t < TAZE_MS ? (soru as Soru<C>) : undefined;
}
/** The player has done something: what was asked before lacks it. */
export function erkenUnut(): void {
  sorulan.clear();
}
