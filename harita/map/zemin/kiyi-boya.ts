// Coasts. The masks of the land have a pixel for each kilometre or more: blown up, their edge would be a wide haze. The line
// where a mask is half solid is the coast; here it gets a sharp edge, with sand on its one side and surf on the other.

const KUM = [236, 217, 160];
const KOPUK = [250, 254, 255];
/** Widths in screen pixels, at one surface pixel a screen pixel; the beach is a real one when it is seen from near. */
const KUM_EN = 5;
const KUM_KM = 0.55;
/** The surf is solid at the beach and runs out over this width; a thin wave rolls in behind it, where there is room. */
const KOPUK_EN = 7;
const DALGA = { uzak: 11, yari: 2, opak: 0.55 };
/** Over so many of its own pixels a mask goes from clear to solid, as `karadan` undoes it. */
const MASKE_EN = 1.5;

/** How far a point lies inland, as a share of the mask's edge, by its opacity from 0 to 1: the inverse of a smooth step. */
const karadan = (a: number): number => -Math.sin(Math.asin(1 - 2 * a) / 3);

/** How solid the foam is so many screen pixels off the beach. */
function kopuk(uzak: number): number {
  const kiyida = Math.max(0, 1 - uzak / KOPUK_EN);
  const dalgada = Math.max(0, 1 - Math.abs(uzak - DALGA.uzak) / DALGA.yari);
  return Math.max(0.95 * kiyida ** 1.2, DALGA.opak * dalgada);
}

/**
 * Sharpens the opacity in `maske` and puts sand and foam into `kiyi`. `olcek`: how many surface pixels one of the mask's
 * became; `z`: surface pixels a km.
 */
export function kiyiBoya(maske: ImageData, kiyi: ImageData, olcek: number, dpr: number, z: number): void {
  const kum = Math.max(KUM_EN * dpr, KUM_KM * z);
  const tablo = new Uint8ClampedArray(4 * 256);
  const keskin = new Uint8ClampedArray(256);
  for (let a = 0; a < 256; a++) {
    const ic = MASKE_EN * olcek * karadan(a / 255);
    keskin[a] = 127.5 + 127.5 * ic;
    const [renk, opak] = ic >= 0 ? [KUM, 1 - ic / kum] : [KOPUK, kopuk(-ic / dpr)];
    tablo.set([...renk, 255 * Math.max(0, opak)], 4 * a);
  }
  const [m, k] = [maske.data, new Uint32Array(kiyi.data.buffer)];
  const renkler = new Uint32Array(tablo.buffer);
  for (let i = 3, n = 0; i < m.length; i += 4, n++) {
    const a = m[i]!;
    if (a === 0 || a === 255) continue;
    k[n] = renkler[a]!;
    m[i] = keskin[a]!;
  }
}
