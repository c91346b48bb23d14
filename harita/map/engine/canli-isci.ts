// Paints what lives on the map beside the page, on canvases that the page only places.
import { type Boyama, Oynatici } from "./oynat";
import type { Firca } from "./yuzey";

export type CanliIstek =
  | { t: "tuval"; tuvaller: OffscreenCanvas[] }
  /** `gorunmez`: the page shows that canvas as soon as it hears that it is painted. */
  | ({ t: "boya"; gorunmez: boolean } & Boyama);

let oynatici: Oynatici;
const bitti = () => postMessage("bitti");
self.onmessage = ({ data }: MessageEvent<CanliIstek>) => {
  if (data.t === "tuval") {
    oynatici = new Oynatici(data.tuvaller.map((c) => c.getContext("2d") as Firca));
    return;
  }
  oynatici.oynat(data);
  // A canvas hands its picture over with the next display frame: told sooner, the page would show the one before.
  if (data.gorunmez) requestAnimationFrame(() => requestAnimationFrame(bitti));
  else bitti();
};
