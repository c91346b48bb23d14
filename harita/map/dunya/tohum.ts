// The numbers from which every device makes the same world. Nothing here may be "tidied": another rounding, another order
// of two draws or integer arithmetic in the linear sequence gives each player another map.

/** Length of one world window: mines and creatures change together on every device. */
export const PENCERE_MS = 6 * 3_600_000;
export const pencereNo = (simdi: number = Date.now()): number => Math.floor(simdi / PENCERE_MS);

export type Cekilis = () => number;

const CARP = 43758.5453;
/** The fraction that a sine leaves: a repeatable number in [0, 1) for a grid cell. */
export function sinPay(aci: number): number {
  const v = CARP * Math.sin(aci);
  return v - Math.floor(v);
}

/** Creatures, obstacles, nature. Product and sum are rounded as 64-bit floats on purpose: from the second step on they are not exact. */
export function dogrusal(tohum: number): Cekilis {
  let a = tohum;
  return () => {
    // The remainder, as exact as `%` and much faster: the world's creatures take a million of them.
    const s = 1103515245 * a + 12345;
    a = s - Math.floor(s / 2147483648) * 2147483648;
    return a / 2147483647;
  };
}
/** A seed that follows the window; the product is a signed 32-bit one and today negative, hence the mask. */
export const pencereTohumu = (k: number, pencere: number): number => (k + Math.imul(pencere, 40503)) & 0x7fffffff;

const UINT = 4294967296;
const karistir = (h: number): number => {
  const m = Math.imul(h ^ (h >>> 15), 2246822519) >>> 0;
  return (m ^ (m >>> 13)) >>> 0;
};
/** The word of a spot in a window. `pay1` to `pay3` read three independent numbers in [0, 1) out of it. */
export const ozet = (anahtar: number, pencere: number): number =>
  karistir((Math.imul(anahtar, 2654435761) ^ Math.imul(pencere, 40503)) >>> 0);
/** The word of a square of the fill grid: the same in every window. */
export const kareOzeti = (sutun: number, satir: number): number =>
  karistir((Math.imul(sutun + 1, 73856093) ^ Math.imul(satir + 1, 19349663)) >>> 0);
export const pay1 = (h: number): number => h / UINT;
export const pay2 = (h: number): number => (Math.imul(h, 3266489917) >>> 0) / UINT;
export const pay3 = (h: number): number => (Math.imul(2654435769 ^ h, 668265263) >>> 0) / UINT;

/** Sub-points and the mines of the home seas. */
export function karisik(tohum: number): Cekilis {
  let s = (1540483477 ^ Math.imul(tohum, 2654435761)) >>> 0;
  return () => {
    s = (Math.imul(s ^ (s >>> 15), 2246822519) + 2654435769) >>> 0;
    s = (s ^ (s >>> 13)) >>> 0;
    return s / UINT;
  };
}
