// What stands between a finger and the player's gems.
import { bilgi } from "../../shell/bilgi";

/** So long a price must stand there before the player can have read it. */
const OKUMA_MS = 700;

/** The prices that the player has before him, and since when. */
const gorulen = new Map<string, { fiyat: number; beri: number }>();
/** Tells what a drawing shows. */
export function fiyatGosterildi(k: string, fiyat: number): void {
  const eski = gorulen.get(k);
  if (eski?.fiyat !== fiyat) gorulen.set(k, { fiyat, beri: eski ? Date.now() : 0 });
}
/**
 * Prices follow the server, also while a window is open. True when this one is what the player read on his button; else he
 * is told, and the next drawing shows it.
 */
export function fiyatAyni(k: string, fiyat: number): boolean {
  const g = gorulen.get(k);
  if (g?.fiyat === fiyat && Date.now() - g.beri >= OKUMA_MS) return true;
  bilgi("Fiyat değişti");
  return false;
}
