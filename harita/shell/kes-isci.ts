// Cuts pictures beside the page, so that it keeps answering.
import { figurleriKes, type Kesik } from "./kes-piksel";

export interface KesmeIsi {
  no: number;
  dosya: Blob;
  n: number;
}
/** A cut figure with its file, which the next start finds. */
export type KesilenFigur = Kesik & { blob: Blob };
/** Without a result it failed. */
export interface KesmeSonucu {
  no: number;
  figurler?: KesilenFigur[];
}

const yuzey = (w: number, h: number) => new OffscreenCanvas(w, h).getContext("2d", { willReadFrequently: true })!;
async function kes(dosya: Blob, n: number): Promise<KesilenFigur[]> {
  const resim = await createImageBitmap(dosya);
  const c = yuzey(resim.width, resim.height);
  c.drawImage(resim, 0, 0);
  const { data, width, height } = c.getImageData(0, 0, resim.width, resim.height);
  return Promise.all(
    figurleriKes(data, width, height, n).map(async (f) => {
      const k = yuzey(f.w, f.h);
      k.putImageData(new ImageData(f.piksel, f.w, f.h), 0, 0);
      return { ...f, blob: await k.canvas.convertToBlob() };
    }),
  );
}

const yolla = (y: KesmeSonucu, devir: Transferable[] = []) => postMessage(y, { transfer: devir });
addEventListener("message", async ({ data }: MessageEvent<KesmeIsi>) => {
  const { no } = data;
  try {
    const figurler = await kes(data.dosya, data.n);
    yolla(
      { no, figurler },
      figurler.map((f) => f.piksel.buffer),
    );
  } catch {
    yolla({ no }); // the page tries it by itself
  }
});
