// Turns a picture of fire into light, beside the page: it is added to whatever lies below, of which it covers a part.
import { okunur } from "../../../core/okunur";
import { resimAl } from "../../engine/resim-al";
import { yuzeyAc } from "../../engine/yuzey";
import type { Isik } from "./firca";

/** With less, fire on a meadow is all yellow; with more it looks cut out. */
const ORTER = 0.75;
addEventListener("message", async ({ data: yol }: MessageEvent<string>) => {
  const resim = await resimAl(yol);
  if (!resim) return postMessage(null);
  if (!okunur()) return postMessage(resim, { transfer: [resim as ImageBitmap] }); // it covers what it should light
  const { width, height } = resim;
  const g = yuzeyAc(width, height);
  g.drawImage(resim, 0, 0);
  const { data } = g.getImageData(0, 0, width, height);
  for (let i = 0; i < data.length; i += 4) {
    const alfa = data[i + 3]! / 255;
    for (let j = i; j < i + 3; j++) data[j]! *= alfa;
    data[i + 3]! *= ORTER;
  }
  const piksel = new Uint8Array(data.buffer);
  postMessage({ width, height, piksel } satisfies Isik, { transfer: [piksel.buffer] });
});
