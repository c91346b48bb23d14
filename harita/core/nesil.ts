// Which records may still be saved. A login, a reset and a logout put another castle into the store while windows and
// timers of this page hold records of the old one; a saved old record would replace the new castle, on the server too.
import { BV } from "./bv";

const kokeni = new WeakMap<object, number>();
let simdiki = 0;
/** The castle with which the page began to play. */
let ilk = 0;
let ayrildi = false;

/** Notes that a record comes from the castle that is stored now. */
export function damgala<T extends object>(kayit: T): T {
  kokeni.set(kayit, simdiki);
  return kayit;
}
/** Call it before another castle is written to the store. */
export function yeniNesil(): void {
  simdiki++;
}
/** Call it when the page's castle is there: copies that nobody notes come from this one. */
export function oyunBasladi(): void {
  ilk = simdiki;
}
/** Call it before the store is emptied: this page belongs to no account any more and changes nothing until it is left. */
export function hesaptanAyril(): void {
  ayrildi = true;
}
export function ayrildiMi(): boolean {
  return ayrildi;
}

/** Is the castle of this page still the one in the store? What the page knows of another one, such as its armies, stays out of it. */
export function ayniKale(): boolean {
  return !ayrildi && simdiki === ilk && !BV.oturumEski();
}

/** The key of the account that has no castle yet: it is new, or the server said so. */
let kalesiz: string | undefined;
export function kaleYok(anahtar: string): void {
  kalesiz = anahtar;
}
export const kalesizMi = (anahtar: string): boolean => anahtar === kalesiz;

export function eskiMi(kayit: object): boolean {
  return ayrildi || (kokeni.get(kayit) ?? ilk) !== simdiki;
}
