// Copies of pictures in the sizes in which they are drawn.
import { type Kalem, KayitKalemi, UzakResim } from "./kalem";
import { olcekle, type Resim } from "./yuzey";

const yarilar = new WeakMap<Resim, Resim[]>();
/** Copies that somebody has made already, each half as large as the one before. */
export const yarilariVer = (resim: Resim, kucukler: Resim[]): unknown => yarilar.set(resim, [resim, ...kucukler]);

/** The picture halved as often as it stays at least as high as wanted: scaled down at once it would flicker. */
export function mipKare(resim: Resim, boy: number): Resim {
  if (!(boy > 0) || resim.height <= 2 * boy) return resim;
  const dizi = yarilar.get(resim) ?? [resim];
  yarilar.set(resim, dizi);
  for (let n = 1; n <= 5; n++) {
    const onceki = dizi[n - 1]!;
    dizi[n] ??= olcekle(onceki, onceki.width / 2, onceki.height / 2);
    if (dizi[n]!.height <= 2 * boy || dizi[n]!.height <= 12) return dizi[n]!;
  }
  return dizi[5]!;
}

let boylar = new WeakMap<Resim, Map<number, Resim>>();
/** Sizes of one picture that are kept: every tree has its own, and two zooms are in use. */
const EN_COK_BOY = 64;
/** They are made again when they are next drawn. */
export function boylariBirak(): void {
  boylar = new WeakMap();
}
/** Draws a picture that stands still. It is scaled once to exactly this size, and copied from then on. */
export function resimCiz(g: Kalem, resim: Resim | UzakResim, k: { x: number; y: number; w: number; h: number }): void {
  if (g instanceof KayitKalemi) return g.boydaCiz(resim, k.x, k.y, k.w, k.h);
  if (resim instanceof UzakResim) return; // only what lives is drawn with them
  const [en, boy] = [Math.round(k.w), Math.round(k.h)];
  let dizi = boylar.get(resim);
  if (!dizi) {
    dizi = new Map();
    boylar.set(resim, dizi);
  }
  let hazir = dizi.get(en * 8192 + boy);
  if (!hazir) {
    if (dizi.size >= EN_COK_BOY) dizi.clear();
    hazir = olcekle(mipKare(resim, boy), en, boy);
    dizi.set(en * 8192 + boy, hazir);
  }
  g.drawImage(hazir, Math.round(k.x), Math.round(k.y));
}
