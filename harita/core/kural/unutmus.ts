// Uploads of a castle are numbered, mostly by the clock. What the numbers tell stands in harita/core/kalenin-yolu.md.
import { sayi } from "../yardimci";

/** Of two windows that upload in the same moment one may write over the number of the other. */
const AYNI_ANDA_MS = 500;
/**
 * Is a device's castle older than the server's, whose last upload it does not know? `bilinen`: the newest number that it knows the
 * server to have, those that it has given since, and the one that it gives now.
 */
export const unutmus = (sunucunun: number, bilinen: readonly unknown[]): boolean =>
  sunucunun > sayi(bilinen[0]) && bilinen.every((s) => Math.abs(sayi(s) - sunucunun) > AYNI_ANDA_MS);
