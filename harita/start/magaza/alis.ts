// What stands between a finger and the player's gems.
import { bilgi } from "../../shell/bilgi";
import type { Eylem } from "../../shell/pencere";

/** A finger that trembles taps twice within this time. */
const TITREME_MS = 350;
/** So long a price must stand there before the player can have read it. */
const OKUMA_MS = 700;

let sonEylem = 0;
/**
 * For whatever costs or uses something: a tap that follows another so closely, often on what has moved under the finger
 * meanwhile, is no wish of the player's.
 */
export const birKez =
  (eylem: Eylem): Eylem =>
  (e, p) => {
    if (Date.now() - sonEylem < TITREME_MS) return undefined;
    const bitti = () => {
      sonEylem = Date.now();
    };
    const sonuc = eylem(e, p);
    bitti();
    return sonuc instanceof Promise ? sonuc.finally(bitti) : sonuc;
  };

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
