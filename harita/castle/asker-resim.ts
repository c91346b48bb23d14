// Pictures of the troops for the troops and armies windows: from the painted sketch, until it is there from the sprite sheets.
import type { Birim } from "../core/tipler";
import { birlikResimleri, birlikResmi } from "./birlik-resim";

/** The sketch and the framed page share one grid of 851 by 1849. */
const SAYFA_EN = 851;
const SAYFA_BOY = 1849;
type Bant = readonly [ust: number, alt: number];
const RESIM_SATIR: Record<Birim, Bant> = {
  koc: [212, 440],
  ari: [515, 762],
  at: [838, 1078],
  gergedan: [1138, 1375],
  karinca: [1447, 1680],
};

const taslak: Partial<Record<Birim, string>> = {};
export const askerResmi = (b: Birim): string | undefined => taslak[b] ?? birlikResmi(b);

let taslakIsi: Promise<void> | undefined;
function taslakKes(): Promise<void> {
  taslakIsi ??= (async () => {
    const img = new Image();
    img.src = "gorsel/asker-taslak.webp";
    await img.decode();
    const sx = img.naturalWidth / SAYFA_EN;
    const sy = img.naturalHeight / SAYFA_BOY;
    for (const [b, [ust, alt]] of Object.entries(RESIM_SATIR) as [Birim, Bant][]) {
      const boy = alt - ust - 16;
      const tuval = document.createElement("canvas");
      tuval.width = 260;
      tuval.height = Math.round((260 * boy) / 197);
      const c = tuval.getContext("2d")!;
      c.drawImage(img, 58 * sx, (ust + 8) * sy, 197 * sx, boy * sy, 0, 0, tuval.width, tuval.height);
      taslak[b] = tuval.toDataURL("image/webp", 0.9);
    }
  })().catch(() => {});
  return taslakIsi;
}

/** Cuts the pictures, once a screen, and draws again when they are there. */
export function askerResimleri(ciz: () => void): void {
  void taslakKes().then(ciz);
  void birlikResimleri().then(ciz);
}
