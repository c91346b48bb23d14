// Drawing surfaces for the page and for the tile worker, which has no page.

type Yuzey = HTMLCanvasElement | OffscreenCanvas;
export type Firca = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;
/** A picture that is ready to be drawn, with its own size. */
export type Resim = Yuzey | ImageBitmap;

export function yuzeyAc(en: number, boy: number, secenek?: CanvasRenderingContext2DSettings): Firca {
  let tuval: Yuzey;
  if (typeof document === "undefined") tuval = new OffscreenCanvas(en, boy);
  else {
    tuval = document.createElement("canvas");
    tuval.width = en;
    tuval.height = boy;
  }
  const c = tuval.getContext("2d", secenek) as Firca | null;
  if (!c) throw new Error("no drawing surface");
  return c;
}

/** A copy of a picture (or of a part of it) in another size. */
export function olcekle(resim: Resim, en: number, boy: number): Firca["canvas"] {
  const c = yuzeyAc(Math.max(1, Math.round(en)), Math.max(1, Math.round(boy)));
  c.imageSmoothingQuality = "high";
  c.drawImage(resim, 0, 0, c.canvas.width, c.canvas.height);
  return c.canvas;
}
export const boyaGetir = (resim: Resim, boy: number) => olcekle(resim, (resim.width * boy) / resim.height, boy);
