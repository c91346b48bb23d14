// Cuts sheets beside the page, so that it keeps answering.
import { figurleriKes } from "./kes-piksel";

export interface KesmeIsi {
  no: number;
  dosya: Blob;
  n: number;
}

async function coz(dosya: Blob): Promise<ImageData> {
  const resim = await createImageBitmap(dosya);
  const c = new OffscreenCanvas(resim.width, resim.height).getContext("2d", { willReadFrequently: true })!;
  c.drawImage(resim, 0, 0);
  return c.getImageData(0, 0, resim.width, resim.height);
}
addEventListener("message", async (o: MessageEvent<KesmeIsi>) => {
  const { no, dosya, n } = o.data;
  try {
    const { data, width, height } = await coz(dosya);
    const figurler = figurleriKes(data, width, height, n);
    postMessage({ no, figurler }, { transfer: figurler.map((f) => f.piksel.buffer) });
  } catch {
    postMessage({ no }); // the page tries it by itself
  }
});
