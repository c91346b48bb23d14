// Turns a picture into one that only adds light, beside the page: without opacity of its own, whatever lies below shines through.
import { resimAl } from "../../engine/resim-al";
import { yuzeyAc } from "../../engine/yuzey";
import type { Isik } from "./firca";

addEventListener("message", async ({ data: yol }: MessageEvent<string>) => {
  const resim = await resimAl(yol);
  if (!resim) return postMessage(null);
  const { width, height } = resim;
  const g = yuzeyAc(width, height);
  g.drawImage(resim, 0, 0);
  const { data } = g.getImageData(0, 0, width, height);
  for (let i = 0; i < data.length; i += 4) {
    const alfa = data[i + 3]! / 255;
    for (let j = i; j < i + 3; j++) data[j]! *= alfa;
    data[i + 3] = 0;
  }
  const piksel = new Uint8Array(data.buffer);
  postMessage({ width, height, piksel } satisfies Isik, { transfer: [piksel.buffer] });
});
