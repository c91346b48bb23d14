// Effects that the map plays over its figures: fire, battle, dust, foam, footprints.
import sharp from "sharp";
import { serit } from "../serit.mjs";

const kis = (v, a = 0, b = 1) => Math.min(b, Math.max(a, v));
const yumusak = (v) => kis(v) ** 2 * (3 - 2 * kis(v));
const rast = (x, y) => {
  const v = Math.sin(x * 127.1 + y * 311.7) * 43758.5453;
  return v - Math.floor(v);
};
/** Noise that repeats every `tur` steps upwards, so that rising fire closes its loop. */
function girdap(x, y, tur) {
  const [i, j] = [Math.floor(x), Math.floor(y)];
  const [u, v] = [yumusak(x - i), yumusak(y - j)];
  const g = (a, b) => rast(a, ((b % tur) + tur) % tur);
  return (g(i, j) * (1 - u) + g(i + 1, j) * u) * (1 - v) + (g(i, j + 1) * (1 - u) + g(i + 1, j + 1) * u) * v;
}
// From the rim inwards. Added to green grass, red becomes orange and orange yellow: so the flame itself is nearly all red.
const ATES = [[0, 190, 0, 0, 0], [0.12, 235, 0, 0, 0.6], [0.42, 255, 10, 0, 0.95], [0.78, 255, 78, 8, 1], [1, 255, 145, 50, 1]];
function renk(v) {
  const i = Math.max(1, ATES.findIndex((a) => a[0] >= v));
  const [a, b] = [ATES[i - 1], ATES[i]];
  const u = (v - a[0]) / (b[0] - a[0]);
  return [1, 2, 3, 4].map((k) => a[k] + (b[k] - a[k]) * u);
}
/** One frame of a flame, w x h, standing on row `yer`. Drawn additively: soft edges, no dark places. */
function alev(t, w, h, yer) {
  const data = Buffer.alloc(w * h * 4);
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const v = (yer - y) / (yer - 6); // 0 at the foot, 1 at the tip
      const s = 0.1 * v * Math.sin(2 * Math.PI * (t + v * 0.9));
      const u = (x - w / 2) / (w / 2) - s;
      const n = 0.66 * girdap(u * 3.1 + 7, v * 3.2 - t * 4, 4) + 0.34 * girdap(u * 6.2 + 31, v * 6.4 - t * 8, 8);
      const en = 0.94 * (v < 0.2 ? Math.sqrt(kis(1 - ((0.2 - v) / 0.205) ** 2)) : ((1.06 - v) / 0.86) ** 0.8);
      if (!(en > 0.01)) continue;
      const ic = 1 - Math.abs(u) / en;
      const [r, g, b, a] = renk(kis(ic * 1.1 - 0.12 + (n - 0.5) * (0.9 + v * 1.5) - v * 0.34));
      data.set([r, g, b, 255 * a * kis((1 - Math.abs((x - w / 2) / (w / 2))) * 9) * kis((h - 1 - y) / 3) * kis(y / 4)], 4 * (x + w * y));
    }
  return sharp(data, { raw: { width: w, height: h, channels: 4 } }).png({ compressionLevel: 1 }).toBuffer();
}

export default {
  async ates(a) {
    const serisi = async (yer) => a.all([...Array(16).keys()], async (k) => [await alev(k / 16, 128, 192, yer), k, 0]);
    const webp = { quality: 82, alphaQuality: 85, effort: 6 };
    await a.save(a.grid(await serisi(177), 128, 192, 16, 1), "efekt-ates-saydam.webp", webp);
    await a.save(a.grid(await serisi(191), 128, 192, 16, 1), "efekt-ates.webp", webp);
  },
  savas: (a) => serit(a, "efekt-savas.webp", { kare: (t) => ({ model: "melee", args: { t }, elev: 8 }), n: 16, en: 192, boy: 192, orta: 1, gecis: 8 }),
  /** Four ages of a puff: small and dense, then large and thin. */
  async toz(a) {
    await a.all([["toz", "dust"], ["kopuk", "foam"]], async ([ad, kind]) => {
      const kareler = await a.all([0, 1, 2, 3], async (k) => {
        const p = await a.draw({ model: "cloud", args: { kind, age: k / 3 }, w: 96, h: 72, ppu: 62, foot: [48, 54], elev: 12, n: 12 });
        for (let i = 3; i < p.data.length; i += 4) p.data[i] *= [0.95, 0.8, 0.56, 0.3][k];
        return [await sharp(await a.png(p)).blur(0.5 + k * 0.5).png().toBuffer(), k, 0];
      });
      await a.save(a.grid(kareler, 96, 72, 4, 1), `efekt-${ad}.webp`);
    });
  },
  /** Right foot of a giant in soft ground: a dark hollow with a light rim at its far side. */
  async iz(a) {
    const sekil = `<path d="M45 62 C62 54 84 60 86 82 C88 102 78 116 72 130 C68 142 40 143 32 130 C24 114 26 72 45 62Z"/><ellipse cx="26" cy="30" rx="14" ry="20" transform="rotate(-8 26 30)"/><ellipse cx="49" cy="27" rx="9.5" ry="14"/><ellipse cx="66" cy="32" rx="8" ry="12" transform="rotate(10 66 32)"/><ellipse cx="80" cy="42" rx="7" ry="10" transform="rotate(18 80 42)"/><ellipse cx="89" cy="56" rx="5.5" ry="8" transform="rotate(24 89 56)"/>`;
    const svg = `<svg width="96" height="144"><defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#1d1608"/><stop offset="1" stop-color="#4a3818"/></linearGradient></defs><g fill="#e8d9a0" opacity=".35" transform="translate(0 2.5)">${sekil}</g><g fill="url(#g)">${sekil}</g></svg>`;
    await a.save(sharp(Buffer.from(svg)), "ayak-izi.webp");
  },
};
