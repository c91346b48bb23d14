// Sheets of tiles. A graphics chip hands out its memory in large blocks, and one small picture that lives on keeps a whole block of
// tiles that are gone: after a tour the map had twice what it used. So tiles lie together on a few large surfaces, whose places are
// used again and again.
import { kaldir } from "../engine/kaldir";
import { type Firca, type Pikseller, type Resim, yuzeyAc } from "../engine/yuzey";

/** Side of a tile in device pixels. */
export const KARO_T = 512;
/** Rows and columns: large enough for the chip to take a sheet's memory for it alone, also with one row less. */
const SIRA = 3;

/** A tile's place on its sheet. */
export interface Goz {
  c: Firca;
  x: number;
  y: number;
}
interface Pafta {
  c: Firca;
  bos: Goz[];
}
let paftalar: Pafta[] = [];

function paftaAc(satir = SIRA): Pafta {
  const c = yuzeyAc(SIRA * KARO_T, satir * KARO_T, { alpha: false });
  const bos = Array.from({ length: SIRA * satir }, (_, k) => ({
    c,
    x: (k % SIRA) * KARO_T,
    y: Math.floor(k / SIRA) * KARO_T,
  }));
  const pafta = { c, bos };
  paftalar.push(pafta);
  return pafta;
}
/** On the fullest sheet that has one: others may become empty. */
function gozAl(): Goz {
  const [pafta = paftaAc()] = paftalar.filter((p) => p.bos.length).sort((a, b) => a.bos.length - b.bos.length);
  return pafta.bos.shift()!;
}
export function gozBirak(goz: Goz): void {
  paftalar.find((p) => p.c === goz.c)?.bos.push(goz);
}

/** A worker's pixels have nothing else on the page; any other picture is copied. */
export function gozeKoy(resim: Pikseller | Resim): Goz {
  const goz = gozAl();
  if ("veri" in resim) goz.c.putImageData(new ImageData(new Uint8ClampedArray(resim.veri), resim.en), goz.x, goz.y);
  else goz.c.drawImage(resim, goz.x, goz.y);
  return goz;
}
export const gozCiz = (g: Pick<Firca, "drawImage">, { c, x, y }: Goz, ex: number, ey: number): void =>
  g.drawImage(c.canvas, x, y, KARO_T, KARO_T, ex, ey, KARO_T, KARO_T);

/** Copies the tiles that are left to as few sheets as hold them, and lets all others go; their new places. */
export function paftalariTopla(gozler: readonly Goz[]): Goz[] {
  const eski = paftalar;
  paftalar = [];
  for (let n = gozler.length; n > 0; n -= SIRA ** 2) paftaAc(Math.max(SIRA - 1, Math.min(SIRA, Math.ceil(n / SIRA))));
  const yeni = gozler.map((eskisi) => {
    const goz = gozAl();
    gozCiz(goz.c, eskisi, goz.x, goz.y);
    return goz;
  });
  for (const { c } of eski) c.canvas.width = 0;
  return yeni;
}

let kalkan: Pafta[] = [];
/** While nobody looks they are put away. Tiles that come meanwhile get other sheets. */
export function paftalariKaldir(): void {
  kalkan.push(...paftalar);
  paftalar = [];
  for (const { c } of kalkan) {
    const { width, height } = c.canvas;
    const birak = () => {
      c.canvas.width = 0;
    };
    kaldir(c.canvas, birak, (resim) => {
      Object.assign(c.canvas, { width, height });
      c.drawImage(resim, 0, 0);
      resim.close();
    });
  }
}
/** They are back, and take new tiles again. */
export function paftalarGeldi(): void {
  paftalar.push(...kalkan);
  kalkan = [];
}
