// The home land: its outlines, and the squares with one place each on which castles stand.
import { alan, icinde, izdusum, sinifAt } from "./dunya.mjs";
import { karma } from "./gurultu.mjs";
import { MAVI_VATAN } from "./mavi-vatan.mjs";

const KARE = 26; // km
const PAY = 6; // km between a place and the edge of its square
const KARA_PAYI = 0.7; // of a square's 8 × 8 samples
const ADA = 100; // km²

const kesir = (v) => v - Math.floor(v);
/** The mountain of a 60 km cell, as the game places it; undefined where none stands. */
function dag(siniflar, i, j) {
  const a = kesir(43758.5453 * Math.sin(41.3 * i + 289.1 * j));
  if (a > 0.4) return;
  const b = kesir(43758.5453 * Math.sin(97.7 * i + 59.9 * j));
  const [x, y] = [(i + 0.25 + 1.2 * a) * 60, (j + 0.25 + 0.5 * b) * 60];
  const s = sinifAt(siniflar, x, y);
  return s === 1 || s === 2 ? [x, y] : undefined;
}
function dagUstunde(siniflar, [x, y]) {
  const [a, b] = [Math.floor(x / 60), Math.floor(y / 60)];
  for (let i = a - 1; i <= a + 1; i++)
    for (let j = b - 1; j <= b + 1; j++) {
      const m = dag(siniflar, i, j);
      if (m && Math.abs(m[0] - x) < 26 && Math.abs(m[1] - y) < 18) return true;
    }
  return false;
}

const disHalkalar = (cokgenler) => cokgenler.map(([dis]) => dis.map(izdusum));

/** Islands in the home seas that belong to other countries: without them a mine of the sea would lie on their hills. */
function adalar(kara, yurt) {
  const denizler = MAVI_VATAN.map((h) => h.map(izdusum));
  return disHalkalar(kara).filter((halka) => {
    const a = alan(halka);
    if (a <= ADA || a > 60000) return false;
    const orta = [0, 1].map((k) => halka.reduce((t, p) => t + p[k], 0) / halka.length);
    return denizler.some((d) => icinde(orta, d)) && !yurt.some((h) => icinde(orta, h));
  });
}

/** What `veri/harita.json` holds. The order of `hucre` is for good: players' places, mines and marches count on it. */
export function haritaVerisi({ kara, turkiye }, siniflar) {
  const yurt = disHalkalar(turkiye);
  const karada = (p) => yurt.some((h) => icinde(p, h)) && sinifAt(siniflar, ...p) > 0;

  function karadaMi(x, y) {
    let n = 0;
    for (let a = 0; a < 8; a++)
      for (let b = 0; b < 8; b++) if (karada([x + ((a + 0.5) * KARE) / 8, y + ((b + 0.5) * KARE) / 8])) n++;
    return n / 64 >= KARA_PAYI;
  }
  function yer(x, y, c, r) {
    const adaylar = Array.from({ length: 60 }, (_, t) => [
      Math.round(x + PAY + karma(c * 64 + t, r) * (KARE - 2 * PAY)),
      Math.round(y + PAY + karma(r * 64 + t, c + 999) * (KARE - 2 * PAY)),
    ]).filter(karada);
    return adaylar.find((p) => !dagUstunde(siniflar, p)) ?? adaylar[0];
  }

  const hucre = [];
  for (let r = 0, y = -4706; y < -3960; r++, y += KARE)
    for (let c = 0, x = 2210; x < 3890; c++, x += KARE) if (karadaMi(x, y)) hucre.push([x, y, ...yer(x, y, c, r)]);

  const onda = (v) => +v.toFixed(1);
  return {
    kara: [...yurt, ...adalar(kara, yurt)].map((h) => h.slice(0, -1).flatMap((p) => p.map(onda))),
    bozkir: [],
    hucre,
    hucreKm: KARE,
    kaynak: "Natural Earth",
  };
}
