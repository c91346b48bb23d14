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
    damgalar.clear();
    kareIste();
  });
}

/** What a stamp needs around its zero point: to both sides, upwards and downwards. */
interface Kutu {
  yan: number;
  ust: number;
  alt: number;
}
let kalip: OffscreenCanvasRenderingContext2D | null | undefined;
/** All stamps are painted on one canvas, where there is such a one: to make a canvas takes longer than a text on it. */
function damgaYap(x: number, y: number, en: number, boy: number, ciz: (c: Firca) => void): Damga {
  if (typeof OffscreenCanvas !== "undefined")
    kalip ??= new OffscreenCanvas(1, 1).getContext("2d", { willReadFrequently: true });
  const c = kalip ?? yuzeyAc(en, boy);
  if (kalip) Object.assign(kalip.canvas, { width: en, height: boy });
  c.translate(x, y);
  c.lineJoin = c.lineCap = "round";
  ciz(c);
  return kalip ? kirp(kalip, x, y) : { resim: c.canvas, x, y };
}
/** Takes the stamp without its empty margins: whoever paints it pays for them, too. */
function kirp(c: OffscreenCanvasRenderingContext2D, x: number, y: number): Damga {
  const { canvas } = c;
  const { width: en, height: boy } = canvas;
  const noktalar = new Uint32Array(c.getImageData(0, 0, en, boy).data.buffer);
  let [sol, ust, sag, alt] = [en, boy, 0, 0];
  for (let i = 0; i < noktalar.length; i++) {
    if (!noktalar[i]) continue;
    const [px, py] = [i % en, Math.floor(i / en)];
    sol = Math.min(sol, px);
    sag = Math.max(sag, px + 1);
    ust = Math.min(ust, py);
    alt = py + 1;
  }
  if (sol < sag) {
    const dolu = c.getImageData(sol, ust, sag - sol, alt - ust);
    Object.assign(canvas, { width: dolu.width, height: dolu.height });
    c.putImageData(dolu, 0, 0);
    [x, y] = [x - sol, y - ust];
  }
  return { resim: canvas.transferToImageBitmap(), x, y };
}

/** A stamp to be drawn by other measures than `damgala`'s. `no` names everything that its picture depends on. */
export function damgaAl(no: string, kutu: () => Kutu, ciz: (c: Firca) => void): Damga {
  let d = damgalar.get(no);
  if (!d) {
    yaziTipiIzle();
    const { yan, ust, alt } = kutu();
    const [dx, dy] = [Math.ceil(yan), Math.ceil(ust)];
    d = damgaYap(dx, dy, 2 * dx, dy + Math.ceil(alt), ciz);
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
    () => ({ yan: (yaziEn(yazi, boy) + boy) / 2 + kenarEn, ust: 1.3 * boy + kenarEn, alt: 0.9 * boy + kenarEn }),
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
