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
      /** Somebody looks at the map: what is painted must not pile up. */
      acik: boolean;
    };

let oynatici: Oynatici;
let firca: Firca;
const resimler = new Map<number, ImageBitmap>();
const bitti = () => postMessage("bitti");

/** A chip that has painted all within this time keeps up, and is not asked again for a while. */
const YETISIR_MS = 30;
const SORMA_MS = 1000;
let sorulacak = 0;
/**
 * Waits until the graphics chip has painted what it was given. One that falls behind gets the next picture only then: what
 * piles up there would hold up all else, even the next page for seconds.
 */
function cipiBekle(): void {
  const basi = performance.now();
  if (basi < sorulacak) return;
  firca.getImageData(0, 0, 1, 1);
  const simdi = performance.now();
  if (simdi - basi < YETISIR_MS) sorulacak = simdi + SORMA_MS;
}
self.onmessage = ({ data }: MessageEvent<CanliIstek>) => {
  if (data.t === "tuval") {
    const fircalar = data.tuvaller.map((c) => c.getContext("2d", { willReadFrequently: false }) as Firca);
    firca = fircalar[0]!;
    oynatici = new Oynatici(fircalar);
    return;
  }
  for (const [no, resim] of data.resimler) resimler.set(no, resim);
  for (const no of data.birakilan) {
    resimler.get(no)?.close();
    resimler.delete(no);
  }
  oynatici.oynat(data.kayit, resimler);
  if (data.acik) cipiBekle();
  // A canvas hands its picture over with the next display frame: told sooner, the page would show the one before.
  if (data.gorunmez) requestAnimationFrame(() => requestAnimationFrame(bitti));
  else bitti();
};
