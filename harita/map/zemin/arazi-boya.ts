// The open country's ground: hills with light and shade, flowering meadows, dark ground under woods, warm ground round fields.
// All of it is soft: it is worked out for one pixel in many, and stretched.
import type { Gorus } from "../dunya/koordinat";
import type { SinifIzgara } from "../dunya/sinif";
import { type Firca, yuzeyAc } from "../engine/yuzey";
import { birde, cicek, orman, tarim, tepeIsigi } from "./desen";

/** The samples of a view. They lie on the world's own pixels, so that neighbouring tiles agree. */
interface Izgara {
  /** Device pixels from one to the next. */
  adim: number;
  n: number;
  m: number;
  /** The first one's point in the world and on the surface, and the way to the next in km. */
  x0: number;
  y0: number;
  dx: number;
  dy: number;
  px: number;
  py: number;
}
/** Samples around the surface: smoothing looks at neighbours. */
const KENAR = 3;
function izgara(gorus: Gorus): Izgara {
  const adim = gorus.dpr < 1.5 ? 8 : 12;
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  const i0 = Math.floor(-ox / adim) - KENAR;
  const j0 = Math.floor(-oy / adim) - KENAR;
  const dx = adim / gorus.kam.z;
  const dy = dx / gorus.mod.egik;
  return {
    adim,
    n: Math.ceil((gorus.W - ox) / adim) + KENAR - i0,
    m: Math.ceil((gorus.H - oy) / adim) + KENAR - j0,
    x0: (i0 + 0.5) * dx,
    y0: (j0 + 0.5) * dy,
    dx,
    dy,
    px: i0 * adim + ox,
    py: j0 * adim + oy,
  };
}
/** Worked out for each sample: red, green, blue and opacity. */
type Renk = (x: number, y: number, d: Uint8ClampedArray, o: number) => void;
function ornekle(g: Izgara, renk: Renk): ImageData {
  const im = new ImageData(g.n, g.m);
  for (let j = 0, o = 0; j < g.m; j++)
    for (let i = 0; i < g.n; i++, o += 4) renk(g.x0 + i * g.dx, g.y0 + j * g.dy, im.data, o);
  return im;
}
let kucuk: Firca | undefined;
function ser(c: Firca, g: Izgara, im: ImageData): void {
  if (kucuk?.canvas.width !== g.n || kucuk.canvas.height !== g.m) kucuk = yuzeyAc(g.n, g.m);
  kucuk.putImageData(im, 0, 0);
  c.imageSmoothingQuality = "low";
  c.drawImage(kucuk.canvas, g.px, g.py, g.n * g.adim, g.m * g.adim);
  c.imageSmoothingQuality = "medium";
}

/** Rows of samples in one strip. */
const SERIT = 8;
interface Cayirlar {
  /** The strips in which meadows lie: flowers all over the surface would take longer than all else. */
  seritler: (readonly [x: number, y: number, en: number, boy: number])[];
  /** Cuts a surface full of flowers to the meadows. */
  kes: (c: Firca) => void;
}
export function cayirlar(gorus: Gorus): Cayirlar {
  const g = izgara(gorus);
  const im = ornekle(g, (x, y, d, o) => {
    d[o + 3] = 255 * birde((cicek(x, y) - 0.56) / 0.07);
  });
  const seritler: Cayirlar["seritler"] = [];
  for (let j = 0; j < g.m; j += SERIT) {
    let [az, cok] = [g.n, -1];
    // Smoothing carries a sample into its neighbours.
    for (let k = Math.max(0, j - 1); k < Math.min(g.m, j + SERIT + 1); k++)
      for (let i = 0; i < g.n; i++)
        if (im.data[4 * (k * g.n + i) + 3]) {
          az = Math.min(az, i);
          cok = Math.max(cok, i);
        }
    if (cok >= 0) seritler.push([g.px + (az - 1) * g.adim, g.py + j * g.adim, (cok - az + 3) * g.adim, SERIT * g.adim]);
  }
  const kes = (c: Firca) => {
    c.globalCompositeOperation = "destination-in";
    ser(c, g, im);
  };
  return { seritler, kes };
}

const ISIK = [250, 246, 150] as const;
const GOLGE = [14, 70, 52] as const;
const ORMAN_ALTI = [18, 84, 42] as const;
const TARLA_YANI = [222, 196, 96] as const;
export function araziTonu(c: Firca, gorus: Gorus, sinif: SinifIzgara): void {
  const guc = birde((gorus.zd - 1.5) / 6); // hills of a few pixels would be a rash
  const g = izgara(gorus);
  const im = ornekle(g, (x, y, d, o) => {
    const egim = guc * tepeIsigi(x, y);
    const renk = egim > 0 ? ISIK : GOLGE;
    const a = egim > 0 ? Math.min(0.36, 0.52 * egim) : Math.min(0.4, -0.56 * egim);
    const t = birde((tarim(sinif, x, y) + 0.02) / 0.08);
    const w = t < 1 ? (1 - t) * birde((orman(sinif, x, y) + 0.03) / 0.09) : 0;
    const [p, r] = [0.3 * w, 0.26 * t];
    const opak = a + (p + r) * (1 - a);
    if (opak < 0.004) return;
    for (let q = 0; q < 3; q++) d[o + q] = (renk[q]! * a + (ORMAN_ALTI[q]! * p + TARLA_YANI[q]! * r) * (1 - a)) / opak;
    d[o + 3] = 255 * opak;
  });
  ser(c, g, im);
}
