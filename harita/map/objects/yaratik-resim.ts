// How creatures look: one strip of frames for five levels each.
import { h, type Isaret } from "../../shell/isaret";
import { kareIste } from "../engine/kare";
import { resimAl } from "../engine/resim-al";
import type { Resim } from "../engine/yuzey";

export const YARATIK_AD = ["Gölge Kurt", "Kaya Devi", "Çöl Akrebi", "Minotor", "Mavi Ejderha", "Ateş Ejderhası"];
const KARE = 30;
export const kusak = (sv: number): number => Math.min(5, Math.floor((Math.max(1, sv) - 1) / 5));
const adres = (k: number) => `gorsel/video-yaratik-${k + 1}.webp`;

/** The first frame of a strip, for cards. */
export const ilkKare = (yol: string, kare: number): Isaret =>
  h`<i class="yk-res" style="background:url(${yol}) 0 0 / ${100 * kare}% 100%"></i>`;
export const yaratikKarti = (sv: number): Isaret => ilkKare(adres(kusak(sv)), KARE);

/** A strip that moves: asked for when it is first seen. */
interface Serit {
  resim: Resim;
  kare: number;
}
const seritler = new Map<string, Serit | null>();
export function serit(yol: string, kare: number): Serit | null {
  const s = seritler.get(yol);
  if (s !== undefined) return s;
  seritler.set(yol, null);
  void resimAl(yol).then((resim) => {
    if (resim) seritler.set(yol, { resim, kare });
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
  { resim, kare }: Serit,
  no: number,
  [x, y]: readonly [number, number],
  boy: number,
  ters = false,
): number {
  const w = resim.width / kare;
  const en = (boy * w) / resim.height;
  g.save();
  g.translate(x, y);
  if (ters) g.scale(-1, 1);
  g.drawImage(resim, (no % kare) * w, 0, w, resim.height, -en / 2, -boy, en, boy);
  g.restore();
  return en;
}

let bekleyen = 0;
/** What moves by frames asks for the next one; one wish for all of them. */
export function canlandir(ms = 80): void {
  clearTimeout(bekleyen);
  bekleyen = window.setTimeout(kareIste, ms);
}
