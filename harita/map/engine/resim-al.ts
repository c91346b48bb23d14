// Pictures for the map: decoded beside the page where the device can, and never a reason to stop.
import { uyu } from "../../core/yardimci";
import { type Resim, yuzeyAc } from "./yuzey";

/** A worker lies somewhere else than the page: it gets the page's address as its name, and can load before any message. */
const kok = (): string => (typeof document === "undefined" ? self.name : document.baseURI);
export const adresi = (yol: string): string => new URL(yol, kok()).href;

function resimden(adres: string): Promise<Resim | undefined> {
  return new Promise((tamam) => {
    if (typeof Image === "undefined") return tamam(undefined);
    const img = new Image();
    img.onload = () => {
      const c = yuzeyAc(img.naturalWidth, img.naturalHeight);
      c.drawImage(img, 0, 0);
      tamam(c.canvas);
    };
    img.onerror = () => tamam(undefined);
    img.src = adres;
  });
}

/** Decodes a picture that has arrived; `undefined` for a broken one. */
export async function resimYap(dosya: Blob): Promise<Resim | undefined> {
  try {
    return await createImageBitmap(dosya);
  } catch {
    const adres = URL.createObjectURL(dosya);
    const resim = await resimden(adres);
    URL.revokeObjectURL(adres);
    return resim;
  }
}
const KOPUK_MS = [1000, 2000, 4000, 8000, 16_000];
/**
 * Asks again as long as the line is cut: whoever opens the map in that moment would have no castles there until the next visit. An
 * answer is taken as it is.
 */
export async function hatGelince<T>(al: () => Promise<T>): Promise<T> {
  for (let i = 0; ; i++)
    try {
      return await al();
    } catch (e) {
      if (!(e instanceof TypeError)) throw e;
      await uyu(KOPUK_MS[Math.min(i, KOPUK_MS.length - 1)]!);
    }
}
/** The server has pictures in a smaller format for those who say that they know it, as pages do by themselves. */
export const RESIM_ISTEGI = { headers: { accept: "image/avif,image/webp,*/*" } };
let beklenen = 0;
/** Is a picture on its way that somebody wants to draw? */
export const resimBekler = (): boolean => beklenen > 0;
/** A missing or broken picture is `undefined`. */
export async function resimAl(adres: string, priority?: RequestPriority): Promise<Resim | undefined> {
  beklenen++;
  try {
    const dosya = await hatGelince(async () => {
      const yanit = await fetch(adresi(adres), { ...RESIM_ISTEGI, priority });
      return yanit.ok ? await yanit.blob() : undefined;
    });
    return dosya && (await createImageBitmap(dosya));
  } catch {
    if (typeof Image !== "undefined") return await resimden(adres);
    // A worker of a browser that doesn't know that format after all.
    const yanit = await fetch(adresi(adres)).catch(() => null);
    return yanit?.ok ? await resimYap(await yanit.blob()) : undefined;
  } finally {
    beklenen--;
  }
}
