// Paints what lives on the map beside the page, on canvases that the page only places.
import { okunur } from "../../core/okunur";
import type { KayitKalemi } from "./kalem";
import { Oynatici } from "./oynat";
import type { Firca } from "./yuzey";

export type CanliIstek =
  | { t: "tuval"; tuvaller: OffscreenCanvas[] }
  /** A large picture that nobody else has; the answer tells its size. */
  | { t: "resim"; no: number; dosya: Blob }
  | { t: "birak"; nolar: number[] }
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

export type CanliYanit =
  | { t: "bitti" }
  /** Without a size: it can't be decoded here. */
  | { t: "resim"; no: number; boy?: readonly [en: number, boy: number] };
const yolla = (y: CanliYanit) => postMessage(y);

let oynatici: Oynatici;
let firca: Firca;
const resimler = new Map<number, ImageBitmap>();
const bitti = () => yolla({ t: "bitti" });
function birak(nolar: Iterable<number>): void {
  for (const no of nolar) {
    resimler.get(no)?.close();
    resimler.delete(no);
  }
}

/** So many pixels are handed to the graphics chip at once: paintings go on in between. */
const SERIT = 1 << 19;
async function resimAc(no: number, dosya: Blob): Promise<void> {
  const kaynak = await createImageBitmap(dosya);
  const { width: en, height: boy } = kaynak;
  if (!okunur()) {
    resimler.set(no, kaynak);
    return yolla({ t: "resim", no, boy: [en, boy] });
  }
  const serit = Math.min(boy, Math.ceil(SERIT / en));
  const oku = new OffscreenCanvas(en, serit).getContext("2d", { willReadFrequently: true })!;
  oku.globalCompositeOperation = "copy";
  const c = new OffscreenCanvas(en, boy).getContext("2d")!;
  for (let y = 0; y < boy; y += serit) {
    oku.drawImage(kaynak, 0, -y);
    c.putImageData(oku.getImageData(0, 0, en, serit), 0, y);
    await new Promise((devam) => setTimeout(devam));
  }
  kaynak.close();
  resimler.set(no, c.canvas.transferToImageBitmap());
  yolla({ t: "resim", no, boy: [en, boy] });
}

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
  if (data.t === "resim") return void resimAc(data.no, data.dosya).catch(() => yolla({ t: "resim", no: data.no }));
  if (data.t === "birak") return birak(data.nolar);
  for (const [no, resim] of data.resimler) resimler.set(no, resim);
  birak(data.birakilan);
  oynatici.oynat(data.kayit, resimler);
  if (data.acik) cipiBekle();
  // A canvas hands its picture over with the next display frame: told sooner, the page would show the one before.
  if (data.gorunmez) requestAnimationFrame(() => requestAnimationFrame(bitti));
  else bitti();
};
