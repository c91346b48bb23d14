// A login on another phone ends this one's key. A page that is kept open would go on asking for days, and knows the answer.

let anahtari = "";
const reddeden = new Set<string>();

/** The server wanted a login for this request. */
export function reddedildi(anahtar: string, yol: string): void {
  if (anahtar !== anahtari) reddeden.clear();
  anahtari = anahtar;
  reddeden.add(yol);
}
/** Who is told what happened to him is signed in: an earlier refusal was a mistake. */
export function cevaplandi(anahtar: string, yol: string): void {
  if (anahtar === anahtari && yol === "GET /olaylar") reddeden.clear();
}

/**
 * Is this request to be left out? Two paths must have refused the key; then only the player's own taps still ask. The castle as it
 * was left goes in any case, once, and so does what leads to a login.
 */
export function susar(anahtar: string | undefined, yol: string): boolean {
  if (anahtar !== anahtari || reddeden.size < 2 || yol.startsWith("POST /hesap/")) return false;
  if (yol === "PUT /kale" && !reddeden.has(yol)) return false;
  return globalThis.navigator?.userActivation?.isActive === false; // old browsers don't tell of taps
}
