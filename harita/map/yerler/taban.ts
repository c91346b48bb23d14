// The ground under castles and mines: soft feet, a shadow, earth and grass, so that a picture stands in the land and does not
// float over it. The same picture always gets the same ground.
import { okunur } from "../../core/okunur";
import type { Kutu } from "../dunya/koordinat";
import { type Firca, olcekle, type Resim, yuzeyAc } from "../engine/yuzey";

/**
 * A picture with its ground. Who wants the figure w × h with its foot at y draws `resim` w · gE wide and h · gB high, centred,
 * with its top at y − h + h · gK.
 */
export interface Sprite {
  resim: Resim;
  /** Size of the figure alone. */
  en: number;
  boy: number;
  gE: number;
  gB: number;
  gK: number;
  /** The picture halved again and again, where that was done beside the page. */
  yarilar?: Resim[];
  /** Stands on its own piece of land. */
  ada?: boolean;
  /** The part of `resim` in which something is to be seen, as shares of it; all of it where that was not looked up. */
  dolu?: Kutu;
}

interface Ayaklar {
  c: Firca;
  piksel: ImageData;
  w: number;
  h: number;
  /** The lowest solid pixel of each column, −1 for none. */
  ayak: Int16Array;
  /** First and last column with a foot; highest and lowest foot. */
  L: number;
  R: number;
  F0: number;
  F: number;
  /** The highest row with a solid pixel. */
  T: number;
}
function ayaklariBul(resim: Resim, enCokEn: number): Ayaklar | null {
  if (!okunur()) return null;
  const oran = Math.min(1, enCokEn / resim.width);
  const c = yuzeyAc(Math.round(resim.width * oran), Math.round(resim.height * oran), { willReadFrequently: true });
  const { width: w, height: h } = c.canvas;
  c.imageSmoothingQuality = "high";
  c.drawImage(resim, 0, 0, w, h);
  const piksel = c.getImageData(0, 0, w, h);
  const ayak = new Int16Array(w).fill(-1);
  for (let x = 0; x < w; x++)
    for (let y = h - 1; y >= 0; y--)
      if (piksel.data[4 * (y * w + x) + 3]! > 40) {
        ayak[x] = y;
        break;
      }
  const dolu = [...ayak.keys()].filter((x) => ayak[x]! >= 0);
  if (!dolu.length) return null;
  const feet = dolu.map((x) => ayak[x]!);
  const ilk = piksel.data.findIndex((v, i) => i % 4 === 3 && v > 40);
  return {
    c,
    piksel,
    w,
    h,
    ayak,
    L: dolu[0]!,
    R: dolu.at(-1)!,
    F0: Math.min(...feet),
    F: Math.max(...feet),
    T: Math.floor(ilk / 4 / w),
  };
}
/** Lets each column run out above its foot: over `bant(x)` rows, down to the share `kalan` of its opacity. */
function yumusat({ c, piksel, w, ayak }: Ayaklar, bant: (x: number) => number, kalan: number): void {
  for (let x = 0; x < w; x++) {
    const b = bant(x);
    for (let y = Math.max(0, Math.ceil(ayak[x]! - b)); y <= ayak[x]!; y++)
      piksel.data[4 * (y * w + x) + 3]! *= kalan + (1 - kalan) * Math.max(0, (ayak[x]! - y) / b);
  }
  c.putImageData(piksel, 0, 0);
}

function golge(
  c: Firca,
  x: number,
  y: number,
  rx: number,
  ry: number,
  renk: string,
  duraklar: [number, number][],
): void {
  const g = c.createRadialGradient(0, 0, 0, 0, 0, 1);
  for (const [yer, opak] of duraklar) g.addColorStop(yer, `rgba(${renk},${opak})`);
  c.save();
  c.translate(x, y);
  c.scale(rx, ry);
  c.fillStyle = g;
  c.beginPath();
  c.arc(0, 0, 1, 0, 7);
  c.fill();
  c.restore();
}

/** For pictures that bring their own piece of land: one shadow. */
export function adaTabani(resim: Resim): Sprite {
  const a = ayaklariBul(resim, 720);
  if (!a) return { ...tabansiz(resim), ada: true, dolu: { x0: 0.13, x1: 0.89, y0: 0.25, y1: 0.99 } }; // as most castles are
  const { w, h, L, R, F0, F, T } = a;
  yumusat(a, (x) => 0.035 * h * (0.6 + 0.4 * Math.abs(Math.sin(0.7 * x) * Math.sin(0.19 * x + 1.3))), 0.25);
  const [u, k] = [Math.round(0.05 * w), Math.round(0.05 * h)];
  const c = yuzeyAc(w + 2 * u, h + k);
  const P = Math.max(0.1 * h, F - F0);
  golge(c, (L + R) / 2 + u, F - 0.3 * P, (1.05 * (R - L)) / 2, 0.62 * P, "14,10,4", [
    [0, 0.55],
    [0.7, 0.35],
    [1, 0],
  ]);
  c.drawImage(a.c.canvas, u, 0);
  const [en, boy] = [w + 2 * u, h + k];
  const dolu = { x0: (L + u) / en, x1: (R + u) / en, y0: T / boy, y1: F / boy };
  return { resim: c.canvas, en: w, boy: h, gE: en / w, gB: boy / h, gK: 0, ada: true, dolu };
}

const TOPRAK = ["96,68,38", "122,92,52", "70,50,28"];
const CIM = ["#2f5a1c", "#44752a", "#5f9436", "#7dae45"];

/** For everything else: trodden earth with tufts of grass around the feet. */
export function cimTabani(resim: Resim): Sprite {
  const a = ayaklariBul(resim, 640);
  if (!a) return tabansiz(resim);
  const { w, h, ayak, L, R, F0, F } = a;
  yumusat(a, (x) => 0.07 * h * (0.55 + 0.45 * Math.abs(Math.sin(0.9 * x) * Math.sin(0.23 * x + 1.7))), 0);
  const [m, g] = [Math.round(0.12 * w), Math.round(0.14 * h)];
  const c = yuzeyAc(w + 2 * m, h + g);
  const [A, Z, M] = [(L + R) / 2 + m, (R - L) / 2, F - F0];
  const [v, S] = [F - 0.24 * M, 0.26 * M];

  // The order of the draws decides where every blade stands.
  let tohum = 48271;
  const rnd = () => {
    tohum = (16807 * tohum) % 2147483647;
    return tohum / 2147483647;
  };
  const leke = (x: number, y: number, rx: number, ry: number, renk: string, opak: number) =>
    golge(c, x, y, rx, ry, renk, [
      [0, opak],
      [0.65, 0.7 * opak],
      [1, 0],
    ]);
  const tutam = (x: number, y: number) => {
    for (let n = 3 + Math.floor(3 * rnd()); n > 0; n--) {
      const q = h * (0.03 + 0.04 * rnd());
      const k = (rnd() - 0.5) * 0.035 * h;
      const x1 = x + (rnd() - 0.5) * 0.012 * w;
      c.strokeStyle = CIM[Math.floor(4 * rnd())]!;
      c.lineWidth = w * (0.0035 + 0.003 * rnd());
      c.lineCap = "round";
      c.beginPath();
      c.moveTo(x1, y);
      c.quadraticCurveTo(x1 + 0.2 * k, y - 0.6 * q, x1 + k, y - q);
      c.stroke();
    }
  };

  leke(A, v, 1.08 * Z, 1.2 * S, "18,12,4", 0.55);
  for (let n = 0; n < 30; n++) {
    const aci = 6.28 * rnd();
    const [rx, ry] = [h * (0.04 + 0.04 * rnd()), h * (0.025 + 0.025 * rnd())];
    leke(A + Math.cos(aci) * 0.96 * Z, v + Math.sin(aci) * S, rx, ry, TOPRAK[n % 3]!, 0.75);
  }
  c.drawImage(a.c.canvas, m, 0);
  const adim = Math.max(4, w / 42);
  for (let x = L; x <= R; x += adim) {
    const f = ayak[Math.round(x)]!;
    if (!(f >= 0)) continue;
    const px = x + m + (rnd() - 0.5) * adim;
    const py = f + h * (0.006 + 0.014 * rnd());
    if (rnd() < 0.45) {
      const [rx, ry] = [h * (0.018 + 0.02 * rnd()), h * (0.01 + 0.012 * rnd())];
      leke(px, py, rx, ry, TOPRAK[Math.floor(3 * rnd())]!, 0.95);
    }
    tutam(px, py + 0.006 * h);
  }
  for (let n = 0; n < 20; n++) {
    const aci = 0.3768 + 0.38 * rnd() * 6.28;
    tutam(A + Math.cos(aci) * Z * (0.98 + 0.08 * rnd()), v + Math.sin(aci) * S * 1.08);
  }
  return { resim: c.canvas, en: w, boy: h, gE: 1.24, gB: 1.14, gK: 0.03 };
}

/** The picture alone, for devices on which pixels can't be read. */
export const tabansiz = (resim: Resim): Sprite => ({ resim, en: resim.width, boy: resim.height, gE: 1, gB: 1, gK: 0 });
export const boyaIndir = (resim: Resim, boy: number): Resim =>
  resim.height > boy + 20 ? olcekle(resim, (resim.width * boy) / resim.height, boy) : resim;
