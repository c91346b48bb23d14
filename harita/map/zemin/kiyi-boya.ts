// Coasts. The masks of the land have a pixel for each kilometre or more: blown up, their edge would be a wide haze. The line
// where a mask is half solid is the coast; here it gets a sharp edge, with sand on its one side and foam on the other.

const [KUM, KOPUK] = [
  [236, 217, 160],
  [226, 246, 250],
];
/** Widths in screen pixels, at one surface pixel a screen pixel; the beach is a real one when it is seen from near. */
const KUM_EN = 5;
const KUM_KM = 0.55;
const KOPUK_EN = 3;

/**
 * Sharpens the opacity in `maske` and puts sand and foam into `kiyi`. `olcek`: how many surface pixels one of the mask's
 * became; `z`: surface pixels a km.
 */
export function kiyiBoya(maske: ImageData, kiyi: ImageData, olcek: number, dpr: number, z: number): void {
  // The mask's own edge is soft over about one and a half of its pixels.
  const piksel = 255 / (1.5 * olcek);
  const [kum, kopuk] = [Math.max(KUM_EN * dpr, KUM_KM * z) * piksel, KOPUK_EN * dpr * piksel];
  const tablo = new Uint8ClampedArray(4 * 256);
  const keskin = new Uint8ClampedArray(256);
  for (let a = 0; a < 256; a++) {
    const ic = a - 127.5;
    keskin[a] = 127.5 + (127.5 * ic) / Math.max(1, piksel);
    const [renk, opak] = ic >= 0 ? [KUM, 1 - ic / kum] : [KOPUK, 0.7 * (1 + ic / kopuk)];
    tablo.set([...renk!, 255 * Math.max(0, opak)], 4 * a);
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
