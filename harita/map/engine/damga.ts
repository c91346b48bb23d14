// Stamps: texts and signs that show on the map in every frame, painted once. Setting a font alone can take longer than the rest
// of a frame, because the page's styles must be up to date for it.
import type { Kalem } from "./kalem";
import { kareIste } from "./kare";
import { yaziTipi } from "./yazi";
import { yaziEn } from "./yazi-olc";
import { type Firca, type Resim, yuzeyAc } from "./yuzey";

interface Damga {
  resim: Resim;
  /** Where its zero point lies in the picture. */
  x: number;
  y: number;
}
const EN_COK = 600;
const damgalar = new Map<string, Damga>();

/** Whoever paints a text for the first time may still get another typeface than the page's own. */
let izlenir = false;
function yaziTipiIzle(): void {
  if (izlenir) return;
  izlenir = true;
  document.fonts.addEventListener("loadingdone", () => {
    damgalariBirak();
    kareIste();
  });
}
/** They are painted again when they are next drawn. */
export const damgalariBirak = (): void => damgalar.clear();

/** What a stamp needs around its zero point: to both sides, upwards and downwards. */
interface Kutu {
  yan: number;
  ust: number;
  alt: number;
}
let kalip: OffscreenCanvasRenderingContext2D | null | undefined;
/** All stamps are painted on one canvas, where there is such a one: to make a canvas takes longer than a text on it. */
function damgaYap(en: number, boy: number, ciz: (c: Firca) => void): Resim {
  if (typeof OffscreenCanvas !== "undefined")
    kalip ??= new OffscreenCanvas(1, 1).getContext("2d", { willReadFrequently: true });
  const c = kalip ?? yuzeyAc(en, boy);
  if (kalip) Object.assign(kalip.canvas, { width: en, height: boy });
  ciz(c);
  return kalip?.canvas.transferToImageBitmap() ?? c.canvas;
}

/** A stamp to be drawn by other measures than `damgala`'s. `no` names everything that its picture depends on. */
export function damgaAl(no: string, kutu: () => Kutu, ciz: (c: Firca) => void): Damga {
  let d = damgalar.get(no);
  if (!d) {
    yaziTipiIzle();
    const { yan, ust, alt } = kutu();
    const [dx, dy] = [Math.ceil(yan), Math.ceil(ust)];
    const resim = damgaYap(2 * dx, dy + Math.ceil(alt), (c) => {
      c.translate(dx, dy);
      c.lineJoin = c.lineCap = "round";
      ciz(c);
    });
    d = { resim, x: dx, y: dy };
    if (damgalar.size >= EN_COK) damgalar.clear();
    damgalar.set(no, d);
  }
  return d;
}
/** Draws a stamp with its zero point at (x, y). */
export function damgala(g: Kalem, x: number, y: number, no: string, kutu: () => Kutu, ciz: (c: Firca) => void): void {
  const d = damgaAl(no, kutu, ciz);
  g.drawImage(d.resim, Math.round(x) - d.x, Math.round(y) - d.y);
}

interface YaziBicimi {
  /** Pixels of the surface. */
  boy: number;
  kalin?: number;
  renk: string;
  /** An outline, and its width. */
  kenar?: string;
  kenarEn?: number;
  /** The point is the middle of the text, not of its base line. */
  orta?: true;
}
/** A text with its middle at a point. */
export function yaziBas(g: Kalem, yazi: string, x: number, y: number, b: YaziBicimi): void {
  const { boy, kalin, renk, kenar = "", kenarEn = 0, orta } = b;
  damgala(
    g,
    x,
    y,
    `${yazi}|${boy}|${kalin}|${renk}|${kenar}|${kenarEn}|${orta}`,
    () => {
      const [ust, alt] = orta ? [0.95, 0.75] : [1.3, 0.9];
      return { yan: (yaziEn(yazi, boy) + 0.4 * boy) / 2 + kenarEn, ust: ust * boy + kenarEn, alt: alt * boy + kenarEn };
    },
    (c) => {
      c.font = yaziTipi(boy, kalin);
      c.textAlign = "center";
      if (orta) c.textBaseline = "middle";
      if (kenar) {
        c.strokeStyle = kenar;
        c.lineWidth = kenarEn;
        c.strokeText(yazi, 0, 0);
      }
      c.fillStyle = renk;
      c.fillText(yazi, 0, 0);
    },
  );
}
