// The grid of land classes, from outlines, heights and rain.
import { alan, DUNYA, derece, izdusum, SINIF } from "./dunya.mjs";
import { gurultu } from "./gurultu.mjs";
import { SIRADAGLAR, YAGIS } from "./tablo.mjs";
import { boya } from "./tarama.mjs";

/** Lakes smaller than this, in km², are land. */
const GOL = 150;
/** Rain by distance from the equator in degrees. */
const KUSAK = [
  [0, 0.86],
  [8, 0.8],
  [13, 0.52],
  [18, 0.3],
  [25, 0.22],
  [32, 0.34],
  [38, 0.46],
  [48, 0.6],
  [60, 0.62],
  [75, 0.5],
];
/** The ground of these classes is painted only inside these boxes: x0, y0, x1, y1. */
const KAR = [-8409, -8079, 7239, -4023];
const KUM = [-6621, -5127, 9771, 2787];
const TUNDRA = [-9603, -8163, 12669, -6045];

/** Only the outer outline of a lake counts towards its size; its islands stay land. */
export const buyukGoller = (goller) => goller.filter(([dis]) => alan(dis.map(izdusum)) > GOL);

/** Height in km at a longitude and latitude: between airports, the nearer the heavier. */
function rakimKur(rakimlar) {
  const [EN, BOY] = [521, 211]; // half degrees from 111° W, 75° N
  const izgara = new Float32Array(EN * BOY);
  for (let j = 0; j < BOY; j++)
    for (let i = 0; i < EN; i++) {
      const [boylam, enlem] = [-111 + i * 0.5, 75 - j * 0.5];
      const c = Math.cos((enlem * Math.PI) / 180);
      let [toplam, agirlik] = [0, 0];
      for (const [b, e, km] of rakimlar) {
        const dy = e - enlem;
        if (dy > 12 || dy < -12) continue;
        const dx = (b - boylam) * c;
        const d = dx * dx + dy * dy;
        if (d > 144) continue;
        const q = 1 / (d * d + 0.05);
        toplam += q * km;
        agirlik += q;
      }
      izgara[j * EN + i] = agirlik ? toplam / agirlik : 0;
    }
  const sikistir = (v, ust) => Math.max(0, Math.min(ust - 1.001, v));
  return (boylam, enlem) => {
    const [x, y] = [sikistir((boylam + 111) * 2, EN), sikistir((75 - enlem) * 2, BOY)];
    const [i, j] = [x | 0, y | 0];
    const [u, v, k] = [x - i, y - j, j * EN + i];
    return (
      (izgara[k] * (1 - u) + izgara[k + 1] * u) * (1 - v) + (izgara[k + EN] * (1 - u) + izgara[k + EN + 1] * u) * v
    );
  };
}

/** From a point to the line between two others. */
export function parcaUzakligi(x, y, a, b) {
  const [dx, dy] = [b[0] - a[0], b[1] - a[1]];
  const t = Math.max(0, Math.min(1, ((x - a[0]) * dx + (y - a[1]) * dy) / (dx * dx + dy * dy || 1)));
  return Math.hypot(x - a[0] - t * dx, y - a[1] - t * dy);
}
const siralar = SIRADAGLAR.map(({ genislik, noktalar }) => {
  const p = noktalar.map(izdusum);
  const [xler, yler] = [p.map((q) => q[0]), p.map((q) => q[1])];
  return {
    genislik,
    p,
    sol: Math.min(...xler) - genislik,
    sag: Math.max(...xler) + genislik,
    ust: Math.min(...yler) - genislik,
    alt: Math.max(...yler) + genislik,
  };
});

/** 1 on the ridge of a mountain range, 0 outside all of them. */
export function sirt(x, y) {
  let m = 0;
  for (const s of siralar) {
    if (x < s.sol || x > s.sag || y < s.ust || y > s.alt) continue;
    let d = parcaUzakligi(x, y, s.p[0], s.p[0]);
    for (let i = 1; i < s.p.length; i++) d = Math.min(d, parcaUzakligi(x, y, s.p[i - 1], s.p[i]));
    m = Math.max(m, 1 - d / s.genislik);
  }
  return m;
}
/** Where a range breaks up into peaks. */
const doruk = (x, y) => sirt(x, y) * (-0.6 + 3.2 * gurultu(x / 34 + 9, y / 34));

function yagmur(boylam, enlem) {
  const a = Math.abs(enlem);
  const i = KUSAK.findIndex(([e], k) => k && a <= e);
  const [[p, u], [q, v]] = [KUSAK[i - 1], KUSAK[i]];
  let yagis = u + ((v - u) * (a - p)) / (q - p);
  for (const [b, e, rx, ry, fark] of YAGIS) {
    const [dx, dy] = [(boylam - b) / rx, (enlem - e) / ry];
    const d = dx * dx + dy * dy;
    if (d < 1) yagis += fark * (1 - d) * (1.6 - 0.6 * (1 - d));
  }
  return yagis;
}

/** One byte a cell, rows from north to south. */
export function sinifla({ kara, goller, rakimlar }) {
  const { x0, y0, adim, en, boy } = DUNYA;
  const siniflar = new Uint8Array(en * boy);
  boya(siniflar, kara.flat(), DUNYA, 1);
  for (const gol of buyukGoller(goller)) boya(siniflar, gol, DUNYA, SINIF.deniz);

  const rakim = rakimKur(rakimlar);
  for (let r = 0; r < boy; r++)
    for (let c = 0; c < en; c++) {
      const k = r * en + c;
      if (siniflar[k]) siniflar[k] = sinif(x0 + (c + 0.5) * adim, y0 + (r + 0.5) * adim, r, rakim);
    }
  return siniflar;
}

/** The land ends before the world does, with a ragged edge, because the view reaches a little beyond. Rows left until there. */
export const kenaraPay = (x, y, satir = (y - DUNYA.y0) / DUNYA.adim - 0.5) =>
  Math.min(satir - 24, DUNYA.boy - 1 - satir - 3) - gurultu(x / 70 + 50, y / 70) * 14;

function sinif(x, y, satir, rakim) {
  const [boylam, enlem] = derece(x, y);
  const genis = gurultu(x / 180, y / 180);
  const ince = gurultu(x / 70 + 50, y / 70);
  if (kenaraPay(x, y, satir) < 0) return SINIF.deniz;

  let sicaklik = 27.5 - 0.0092 * enlem * enlem - 5.6 * (rakim(boylam, enlem) + sirt(x, y) * 1.6);
  if (boylam > -12 && boylam < 32 && enlem > 43)
    sicaklik += 7 * Math.min(1, (32 - boylam) / 14) * Math.min(1, (enlem - 43) / 8);
  sicaklik += (ince - 0.5) * 3;
  const yagis = yagmur(boylam, enlem) + (genis - 0.5) * 0.28;

  // A class ends at a wavy line before its box does, so that no straight edge shows.
  const kutuda = ([a, b, c, d]) => Math.min(x - a, c - x, y - b, d - y) > 12 + ince * 260;
  const kar = sicaklik < -13 && kutuda(KAR);
  if (doruk(x, y) > 0.36) return kar ? SINIF.kar : SINIF.kaya;
  if (kar) return SINIF.kar;
  if (sicaklik < -6.5) return x <= TUNDRA[2] && y >= TUNDRA[1] && y <= TUNDRA[3] ? SINIF.tundra : SINIF.kaya;
  if (yagis < 0.13 && kutuda(KUM)) return SINIF.kum;
  if (yagis < 0.34) return SINIF.kurak;
  if (yagis < 0.53) return SINIF.cayir;
  if (yagis < 0.78) return sicaklik < 4 && ince > 0.56 ? SINIF.sikOrman : SINIF.orman;
  return SINIF.sikOrman;
}
