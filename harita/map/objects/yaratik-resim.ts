// How creatures look: one strip of frames for five levels each.
import { h, type Isaret } from "../../shell/isaret";
import { kareIste } from "../engine/kare";
import { resimAl } from "../engine/resim-al";
import { type Resim, yuzeyAc } from "../engine/yuzey";

export const YARATIK_AD = ["Gölge Kurt", "Kaya Devi", "Çöl Akrebi", "Minotor", "Mavi Ejderha", "Ateş Ejderhası"];
const KARE = 30;
export const kusak = (sv: number): number => Math.min(5, Math.floor((Math.max(1, sv) - 1) / 5));
const adres = (k: number) => `gorsel/video-yaratik-${k + 1}.webp`;

/** The first frame of a strip, for cards. */
export const ilkKare = (yol: string, kare: number): Isaret =>
  h`<i class="yk-res" style="background:url(${yol}) 0 0 / ${100 * kare}% 100%"></i>`;
export const yaratikKarti = (sv: number): Isaret => ilkKare(adres(kusak(sv)), KARE);

/**
 * The frames of a strip that moves: asked for when it is first seen. They are pictures of their own, because a browser that
 * draws with the whole strip has to hold all of it for each of them.
 */
type Serit = readonly Resim[];
async function kareler(yol: string, kare: number): Promise<Serit | undefined> {
  const resim = await resimAl(yol);
  if (!resim) return undefined;
  const [en, boy] = [resim.width / kare, resim.height];
  const kes = (no: number): Resim | Promise<Resim> => {
    if ("close" in resim) return createImageBitmap(resim, no * en, 0, en, boy);
    const g = yuzeyAc(en, boy);
    g.drawImage(resim, -no * en, 0);
    return g.canvas;
  };
  const sonuc = await Promise.all(Array.from({ length: kare }, (_, no) => kes(no)));
  if ("close" in resim) resim.close();
  return sonuc;
}
const seritler = new Map<string, Serit | null>();
export function serit(yol: string, kare: number): Serit | null {
  const s = seritler.get(yol);
  if (s !== undefined) return s;
  seritler.set(yol, null);
  void kareler(yol, kare).then((yeni) => {
    if (yeni) seritler.set(yol, yeni);
    kareIste();
  });
  return null;
}
/** Is there a picture for everything that moves in view? */
export const seritlerHazir = (): boolean => [...seritler.values()].every(Boolean);
export const yaratikSeridi = (sv: number): Serit | null => serit(adres(kusak(sv)), KARE);

/** Draws one frame standing on (x, y). */
export function kareCiz(
  g: CanvasRenderingContext2D,
  serit: Serit,
  no: number,
  [x, y]: readonly [number, number],
  boy: number,
  ters = false,
): number {
  const resim = serit[no % serit.length]!;
  const en = (boy * resim.width) / resim.height;
  if (!ters) {
    g.drawImage(resim, x - en / 2, y - boy, en, boy);
    return en;
  }
  g.save();
  g.translate(x, y);
  g.scale(-1, 1);
  g.drawImage(resim, -en / 2, -boy, en, boy);
  g.restore();
  return en;
}

let bekleyen = 0;
/** What moves by frames asks for the next one; one wish for all of them. */
export function canlandir(ms = 80): void {
  clearTimeout(bekleyen);
  bekleyen = window.setTimeout(kareIste, ms);
}
