// Fills a surface with a texture that is fixed to the world, so that neighbouring tiles run on.
import type { Gorus } from "../dunya/koordinat";
import { type Firca, olcekle, type Resim, yuzeyAc } from "../engine/yuzey";

/** A texture shrunk far would show its repetition as a grid of dots: smaller copies of it melt into its colour instead. */
const kucukler = new WeakMap<Resim, Resim[]>();
function dokuBoyu(im: Resim, en: number): Resim {
  const dizi = kucukler.get(im) ?? [im];
  kucukler.set(im, dizi);
  const n = en < 24 ? 10 : Math.max(0, Math.floor(Math.log2(im.width / en)));
  while (dizi.length <= n) {
    const son = dizi.at(-1)!;
    dizi.push(olcekle(son, son.width / 2, son.height / 2));
  }
  return dizi[n]!;
}

function doldur(c: Firca, im: Resim, en: number, x: number, y: number): void {
  const olcek = en / im.width;
  c.save();
  c.setTransform(olcek, 0, 0, olcek, x, y);
  c.fillStyle = c.createPattern(im, "repeat")!;
  c.fillRect(-x / olcek, -y / olcek, c.canvas.width / olcek, c.canvas.height / olcek);
  c.restore();
}

const tamlar = new WeakMap<Resim, Map<number, Resim>>();
const EN_COK = 3;
/** The texture in exactly this width, made once a zoom: for each tile it is copied then, and not scaled. */
function tamEn(doku: Resim, en: number): Resim {
  const im = dokuBoyu(doku, en);
  if (en >= im.width || en < 24) return im; // large copies would take more memory than they are worth
  let dizi = tamlar.get(doku);
  if (!dizi) {
    dizi = new Map();
    tamlar.set(doku, dizi);
  }
  let tam = dizi.get(en);
  if (!tam) {
    if (dizi.size >= EN_COK) dizi.clear();
    const c = yuzeyAc(en, en);
    c.imageSmoothingQuality = "medium";
    doldur(c, im, en, 0, 0);
    tam = c.canvas;
    dizi.set(en, tam);
  }
  return tam;
}

/** `km`: the texture's width in the world. It is rounded to whole pixels. */
export function dokuSer(c: Firca, gorus: Gorus, doku: Resim, km: number): void {
  const en = Math.max(1, Math.round(km * gorus.kam.z));
  const [x, y] = gorus.sifir().map((o) => Math.round(o) - Math.ceil(Math.round(o) / en) * en) as [number, number]; // small numbers keep the edges exact
  doldur(c, tamEn(doku, en), en, x, y);
}
