// Pictures put away: a map that nobody sees keeps them as files, which take a tenth, and has them back before it is painted.
import { okunur } from "../../core/okunur";
import { uyu } from "../../core/yardimci";
import { donuyor, uyaninca } from "./uyku";
import type { Resim } from "./yuzey";

/** Smaller ones are not worth it. */
const EN_AZ_PIKSEL = 1 << 15;

/** A phone may have no memory for a moment. */
const ac = (dosya: Blob) => createImageBitmap(dosya).catch(() => uyu(300).then(() => createImageBitmap(dosya)));

/** `birak` is called when there is a file, and `geriAl` with the picture from it; neither when somebody looks before that. */
export function kaldir(
  c: HTMLCanvasElement | OffscreenCanvas,
  birak: () => void,
  geriAl: (r: ImageBitmap) => void,
): void {
  if (donuyor() || !okunur()) return;
  let istenir = false;
  let dosya: Blob | undefined;
  const geldi = (d: Blob | null) => {
    if (istenir || !d) return;
    dosya = d;
    birak();
  };
  if ("toBlob" in c) c.toBlob(geldi);
  else c.convertToBlob().then(geldi, () => {}); // it stays
  uyaninca(async () => {
    istenir = true;
    if (dosya) geriAl(await ac(dosya));
  });
}
/** The same for a picture that is drawn from; `koy` puts the new one in its place. */
export function resmiKaldir(resim: Resim, koy: (yeni: Resim) => void): void {
  const { width, height } = resim;
  if (donuyor() || !("close" in resim) || width * height < EN_AZ_PIKSEL || typeof OffscreenCanvas === "undefined")
    return;
  const c = new OffscreenCanvas(width, height);
  c.getContext("2d", { willReadFrequently: true })!.drawImage(resim, 0, 0);
  kaldir(c, () => resim.close(), koy);
}
