// How creatures look: one strip of frames for five levels each.
import { h, type Isaret } from "../../shell/isaret";
import { kareIste } from "../engine/kare";
import { resimAl } from "../engine/resim-al";
import { olcekle, type Resim } from "../engine/yuzey";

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
  /** Frames that have been shown, as pictures of their own: with the strip a browser would have to hold all of it for each. */
  kesilen: Resim[];
}
const KADEME = 4;
/** One frame, halved as long as it stays at least as high as it is drawn. */
function kareAl({ resim, kare, kesilen }: Serit, no: number, boy: number): Resim {
  const kademe = Math.max(0, Math.min(KADEME - 1, Math.floor(Math.log2(resim.height / boy))));
  const [yer, kat] = [KADEME * (no % kare) + kademe, 2 ** kademe];
  kesilen[yer] ??= olcekle(resim, resim.width / kare / kat, resim.height / kat, [(no % kare) / kare, 1 / kare]);
  return kesilen[yer]!;
}
const seritler = new Map<string, Serit | null>();
export function serit(yol: string, kare: number): Serit | null {
  const s = seritler.get(yol);
  if (s !== undefined) return s;
  seritler.set(yol, null);
  void resimAl(yol).then((resim) => {
    if (resim) seritler.set(yol, { resim, kare, kesilen: [] });
    kareIste();
  });
  return null;
}
/** Is there a picture for everything that moves in view? */
export const seritlerHazir = (): boolean => [...seritler.values()].every(Boolean);
export const yaratikSeridi = (sv: number): Serit | null => serit(adres(kusak(sv)), KARE);

/** How wide a frame of this height is. */
export const kareEni = ({ resim, kare }: Serit, boy: number): number => (boy * resim.width) / kare / resim.height;
/** Draws one frame standing on (x, y). */
export function kareCiz(
  g: CanvasRenderingContext2D,
  serit: Serit,
  no: number,
  [x, y]: readonly [number, number],
  boy: number,
  ters = false,
): number {
  const resim = kareAl(serit, no, boy);
  const en = kareEni(serit, boy);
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
