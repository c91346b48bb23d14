// The castle page's working copy of the player's state. This file alone owns it: the page's windows ask for it with
// `durum()`, change it in place and end with `sakla()`.
import { BV } from "../../core/bv";
import { kendiYazar } from "../../core/gorunur";
import type { Durum } from "../../core/tipler";
import { depo } from "../../core/yardimci";

const ANAHTAR = "brenvald_kale";

let kopya: Durum | undefined;
/** The stored text that the copy was read from or written as. */
let metin: string | null = null;

function yukle(): Durum {
  kopya = BV.yukle();
  metin = depo.oku(ANAHTAR);
  return kopya;
}

/**
 * The state as it stands now. Another window, tab or page may have saved since: then its record replaces ours whole, so
 * that no change of theirs is ever overwritten and no field that they dropped comes back. Call it at the moment of use;
 * what is kept from an earlier call may be an older record.
 */
export function durum(): Durum {
  if (!kopya) return yukle();
  const simdiki = depo.oku(ANAHTAR);
  // Nothing stored any more: a logout or deletion emptied the store, and this page is about to leave.
  return simdiki === metin || simdiki === null ? kopya : yukle();
}

const AYNI_MS = 60_000;
let sonYazma = 0;
/**
 * Saves the copy. A page that the phone app keeps in the background, or whose castle was removed, writes nothing; one beside
 * the window that plays writes only what the player does there (`zorla`). False when it has to be saved later.
 */
export function sakla(zorla = false): boolean {
  if (!kopya || window.BV_GIZLI || !(zorla || kendiYazar())) return false;
  const simdiki = depo.oku(ANAHTAR);
  if (simdiki !== metin) return true; // somebody else saved in between; their record holds
  // While jobs run the page is drawn twice a second: the same castle need not go to the store and the server each time.
  if (Date.now() - sonYazma < AYNI_MS && JSON.stringify(kopya) === metin) return true;
  sonYazma = Date.now();
  BV.kaydet(kopya);
  metin = depo.oku(ANAHTAR);
  return true;
}

let ciz: (() => void) | undefined;
/** The redraw of the courtyard and its card; the module that draws them says how. */
export function gosterBagla(f: () => void): void {
  ciz = f;
}
/** Shows the state as it is now. Every window calls it after a change. */
export function goster(): void {
  ciz?.();
}
/** The end of every change made on this page. */
export function bitir(): void {
  sakla(true);
  goster();
}
