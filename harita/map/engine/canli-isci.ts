// Paints what lives on the map beside the page, on canvases that the page only places.
import type { KayitKalemi } from "./kalem";
import { Oynatici } from "./oynat";
import type { Firca } from "./yuzey";

export type CanliIstek =
  | { t: "tuval"; tuvaller: OffscreenCanvas[] }
  | {
      t: "boya";
      kayit: ReturnType<KayitKalemi["al"]>;
      /** Pictures that come new, by their numbers, and those that nobody has any more. */
      resimler: [no: number, resim: ImageBitmap][];
      birakilan: number[];
      /** The page shows that canvas as soon as it hears that it is painted. */
      gorunmez: boolean;
    };

let oynatici: Oynatici;
const resimler = new Map<number, ImageBitmap>();
const bitti = () => postMessage("bitti");
self.onmessage = ({ data }: MessageEvent<CanliIstek>) => {
  if (data.t === "tuval") {
    oynatici = new Oynatici(data.tuvaller.map((c) => c.getContext("2d") as Firca));
    return;
  }
  for (const [no, resim] of data.resimler) resimler.set(no, resim);
  for (const no of data.birakilan) {
    resimler.get(no)?.close();
    resimler.delete(no);
  }
  oynatici.oynat(data.kayit, resimler);
  // A canvas hands its picture over with the next display frame: told sooner, the page would show the one before.
  if (data.gorunmez) requestAnimationFrame(() => requestAnimationFrame(bitti));
  else bitti();
};
