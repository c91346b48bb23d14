// Pictures for the map: decoded beside the page where the device can, and never a reason to stop.
import { dosyaIste, hatGelince, sayfaAdresi } from "../../core/hat";
import { type Resim, yuzeyAc } from "./yuzey";

/** Also in a worker, which can load before any message. */
export const adresi = (yol: string): string => new URL(yol, sayfaAdresi()).href;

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
/** The server has pictures in a smaller format for those who say that they know it, as pages do by themselves. */
export const RESIM_ISTEGI = { headers: { accept: "image/avif,image/webp,*/*" } };
let beklenen = 0;
/** Is a picture on its way that somebody wants to draw? */
export const resimBekler = (): boolean => beklenen > 0;
/** A missing or broken picture is `undefined`. `ac` decodes it where it will be drawn. */
export async function resimAl<T = Resim>(
  adres: string,
  priority?: RequestPriority,
  ac: (dosya: Blob) => Promise<T | Resim> = (dosya) => createImageBitmap(dosya),
): Promise<T | Resim | undefined> {
  beklenen++;
  try {
    // Whoever opens the map while the line is cut would have no castles there until the next visit.
    const dosya = await hatGelince(async () => {
      const yanit = await dosyaIste(adresi(adres), { ...RESIM_ISTEGI, priority });
      return yanit.ok ? await yanit.blob() : undefined;
    });
    return dosya && (await ac(dosya));
  } catch {
    if (typeof Image !== "undefined") return await resimden(adres);
    // A worker of a browser that doesn't know that format after all.
    const yanit = await fetch(adresi(adres)).catch(() => null);
    return yanit?.ok ? await resimYap(await yanit.blob()) : undefined;
  } finally {
    beklenen--;
  }
}
