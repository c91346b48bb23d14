// Drawing surfaces for the page and for the tile worker, which has no page.
import { okunur } from "../../core/okunur";

type Yuzey = HTMLCanvasElement | OffscreenCanvas;
export type Firca = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;
/** A picture that is ready to be drawn, with its own size. */
export type Resim = Yuzey | ImageBitmap;

export function yuzeyAc(en: number, boy: number, secenek?: CanvasRenderingContext2DSettings): Firca {
  let tuval: Yuzey;
  if (typeof document === "undefined") {
    tuval = new OffscreenCanvas(en, boy);
    // In ordinary memory: a worker reads and encodes its pictures, and the page's frames don't wait for them on the chip.
    secenek = { willReadFrequently: true, ...secenek };
  } else {
    tuval = document.createElement("canvas");
    tuval.width = en;
    tuval.height = boy;
  }
  const c = tuval.getContext("2d", secenek) as Firca | null;
  if (!c) throw new Error("no drawing surface");
  return c;
}

/** A copy of a picture in another size, or of a part: where it begins and how wide it is, as shares of the whole. */
export function olcekle(
  resim: Resim,
  en: number,
  boy: number,
  [sol, pay]: readonly [number, number] = [0, 1],
): Firca["canvas"] {
  const c = yuzeyAc(Math.max(1, Math.round(en)), Math.max(1, Math.round(boy)));
  const { width, height } = c.canvas;
  c.imageSmoothingQuality = "high";
  c.drawImage(resim, sol * resim.width, 0, pay * resim.width, resim.height, 0, 0, width, height);
  return c.canvas;
}
export const boyaGetir = (resim: Resim, boy: number) => olcekle(resim, (resim.width * boy) / resim.height, boy);

/** A picture on its way from a worker to the page. Its pixels are handed over, not copied; where they can't be read it goes itself. */
export type Pikseller = { en: number; veri: ArrayBuffer } | ImageBitmap;
/** Only for surfaces in ordinary memory, as a worker's are. */
export function pikselleri(c: Firca): Pikseller {
  const { width: en, height } = c.canvas;
  if (!okunur()) return (olcekle(c.canvas, en, height) as OffscreenCanvas).transferToImageBitmap();
  return { en, veri: c.getImageData(0, 0, en, height).data.buffer };
}
export const pikselDevri = (p: Pikseller): Transferable => ("veri" in p ? p.veri : p);
/** Pixels of a picture that is worth its place on the chip: that hands out large blocks, and keeps each for its smallest picture. */
const CIPE_DEGER = 1 << 18;
/**
 * A picture from its pixels. It lies where the page's canvases are painted, on phones on the graphics chip, and nowhere else: any
 * other picture stays in the page's memory, too, and its copies on the chip stay there long after it was closed.
 */
export function pikselden(p: Pikseller): Resim {
  if (!("veri" in p)) return p;
  const { en, veri } = p;
  const piksel = new ImageData(new Uint8ClampedArray(veri), en);
  const c = new OffscreenCanvas(en, piksel.height).getContext("2d", {
    willReadFrequently: en * piksel.height < CIPE_DEGER,
  })!;
  c.putImageData(piksel, 0, 0);
  return c.canvas.transferToImageBitmap();
}

/** Takes a canvas out of the page. Without the second step its picture stays on the chip until the page is tidied, for minutes. */
export function tuvalSil(c: HTMLCanvasElement): void {
  c.remove();
  c.width = 0;
}
