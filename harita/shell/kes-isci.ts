// Cuts sheets beside the page, so that it keeps answering.
import { figurleriKes } from "./kes-piksel";

export interface KesmeIsi {
  no: number;
  piksel: Uint8ClampedArray<ArrayBuffer>;
  en: number;
  boy: number;
  n: number;
}

addEventListener("message", (o: MessageEvent<KesmeIsi>) => {
  const { no, piksel, en, boy, n } = o.data;
  const figurler = figurleriKes(piksel, en, boy, n);
  postMessage({ no, figurler }, { transfer: figurler.map((f) => f.piksel.buffer) });
});
