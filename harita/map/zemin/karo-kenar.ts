// Where finished land meets land that is still being painted: both run out softly there, over the smaller picture below them.
import type { Kutu } from "../dunya/koordinat";
import { type Firca, type Resim, yuzeyAc } from "../engine/yuzey";
import { genislet, type KaroAlani, type KaroYeri, karoAl, karoAnahtar, karoKutu, karolar } from "./karo-bellek";
import { type Goz, gozCiz, KARO_T } from "./pafta";

/** So wide, in device pixels. */
const KENAR = 144;
/** What a tile shows: nothing of its own, bare land, all that grows there. */
type Hal = 0 | 1 | 2;
const hali = (yer: KaroYeri): Hal => {
  const karo = karoAl(yer);
  return !karo || karo.bekler ? 0 : karo.sade ? 1 : 2;
};

/** The tiles in view that are not finished; empty most of the time. */
let yarimlar = new Map<string, { yer: KaroYeri; hal: Hal }>();

const buyut = (k: Kutu, x: number, y: number): Kutu => ({ x0: k.x0 - x, y0: k.y0 - y, x1: k.x1 + x, y1: k.y1 + y });
const alani = (k: Kutu) => (k.x1 - k.x0) * (k.y1 - k.y0);
/** One box in place of many, where that is less to paint: their rims overlap. */
function topla(kutular: Kutu[]): Kutu[] {
  const hepsi = kutular.reduce((a, b) => ({
    x0: Math.min(a.x0, b.x0),
    y0: Math.min(a.y0, b.y0),
    x1: Math.max(a.x1, b.x1),
    y1: Math.max(a.y1, b.y1),
  }));
  return alani(hepsi) < kutular.reduce((toplam, k) => toplam + alani(k), 0) ? [hepsi] : kutular;
}
/** Looks what has come since the last frame; the boxes of the world that show something else now, with the rims around them. */
export function karolariIzle(alan: KaroAlani, egik: number): Kutu[] {
  const yeni: typeof yarimlar = new Map();
  // Those that have just left the view keep their rims: the land beside them still shows.
  const izlenen = yarimlar.size ? genislet(alan, 1) : alan;
  for (const yer of karolar(izlenen)) {
    const anahtar = karoAnahtar(yer);
    const icinde = yer.i >= alan.i0 && yer.i <= alan.i1 && yer.j >= alan.j0 && yer.j <= alan.j1;
    const hal = hali(yer);
    if (hal < 2 && (icinde || yarimlar.has(anahtar))) yeni.set(anahtar, { yer, hal });
  }
  const degisen = new Map<string, KaroYeri>();
  for (const [anahtar, { yer, hal }] of yeni) if (yarimlar.get(anahtar)?.hal !== hal) degisen.set(anahtar, yer);
  for (const [anahtar, { yer }] of yarimlar) if (yer.z === alan.z && !yeni.has(anahtar)) degisen.set(anahtar, yer);
  yarimlar = yeni;
  if (!degisen.size) return [];
  const en = KENAR / alan.z;
  return topla([...degisen.values()].map((yer) => buyut(karoKutu(yer, egik), en, en / egik)));
}

const CEVRE = [-1, 0, 1].flatMap((j) => [-1, 0, 1].map((i) => [i, j] as const)).filter(([i, j]) => i || j);
/** Its neighbours that show another kind of picture, a bit for each; 0 where nothing is to be done. */
export function karoKenari({ z, i, j }: KaroYeri): number {
  if (!yarimlar.size) return 0;
  const benim = yarimlar.get(karoAnahtar({ z, i, j }))?.hal ?? 2;
  // Beyond the view nothing is painted yet, and nobody sees that.
  const hal = (yer: KaroYeri): Hal => yarimlar.get(karoAnahtar(yer))?.hal ?? (karoAl(yer) ? 2 : benim);
  return CEVRE.reduce((no, [a, b], k) => no | (hal({ z, i: i + a, j: j + b }) === benim ? 0 : 1 << k), 0);
}

const MASKE = 32;
const maskeler = new Map<number, Resim>();
/** How solid a tile with such neighbours is. Tiles on both sides of an edge agree about the pixels along it. */
function maske(no: number): Resim {
  const hazir = maskeler.get(no);
  if (hazir) return hazir;
  const c = yuzeyAc(MASKE, MASKE);
  const im = new ImageData(MASKE, MASKE);
  const uzak = (n: number, yon: number) =>
    (yon < 0 ? n + 0.5 : yon > 0 ? MASKE - n - 0.5 : 0) * (KARO_T / MASKE / KENAR);
  for (let y = 0; y < MASKE; y++)
    for (let x = 0; x < MASKE; x++) {
      let opak = 1;
      for (const [k, [a, b]] of CEVRE.entries()) {
        if (!(no & (1 << k))) continue;
        const u = Math.min(1, Math.hypot(uzak(x, a), uzak(y, b)));
        opak = Math.min(opak, u * u * (3 - 2 * u));
      }
      im.data[4 * (y * MASKE + x) + 3] = 255 * opak;
    }
  c.putImageData(im, 0, 0);
  maskeler.set(no, c.canvas);
  return c.canvas;
}

let yuzey: Firca | undefined;
/** The tile's picture with soft rims towards those neighbours; good until the next call. */
export function yumusakKaro(goz: Goz, kenar: number): Resim {
  yuzey ??= yuzeyAc(KARO_T, KARO_T);
  yuzey.globalCompositeOperation = "copy";
  gozCiz(yuzey, goz, 0, 0);
  yuzey.globalCompositeOperation = "destination-in";
  yuzey.imageSmoothingQuality = "low";
  yuzey.drawImage(maske(kenar), 0, 0, KARO_T, KARO_T);
  return yuzey.canvas;
}
