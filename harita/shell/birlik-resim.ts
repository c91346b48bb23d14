// Pictures of the troops, by unit, for others to draw with. They are made when somebody first reads them, and appear one by one.
import { BIRIMLER } from "../core/kural/birlikler";
import type { Birim } from "../core/tipler";

type Resimler = Partial<Record<Birim, HTMLCanvasElement>>;
/** Their heights in pixels; who rides is higher. */
const BOY = 90;
const ATLI_BOY = 100;

async function yap(birim: Birim): Promise<HTMLCanvasElement> {
  const resim = new Image();
  resim.src = `gorsel/os-${birim}.webp`;
  await resim.decode();
  const yuzey = document.createElement("canvas");
  yuzey.height = birim === "at" ? ATLI_BOY : BOY;
  yuzey.width = Math.round((yuzey.height * resim.width) / resim.height);
  yuzey.getContext("2d")!.drawImage(resim, 0, 0, yuzey.width, yuzey.height);
  return yuzey;
}

let resimler: Resimler | undefined;
function oku(): Resimler {
  if (resimler) return resimler;
  const r: Resimler = {};
  for (const birim of BIRIMLER)
    yap(birim).then(
      (yuzey) => {
        r[birim] = yuzey;
      },
      () => {}, // a picture that did not come is left out
    );
  resimler = r;
  return r;
}

declare global {
  interface Window {
    readonly birlikResimleri?: Resimler;
    readonly bvBirlikRes?: Resimler;
  }
}
export function birlikResimKur(): void {
  for (const ad of ["birlikResimleri", "bvBirlikRes"] as const) Object.defineProperty(window, ad, { get: oku });
}
