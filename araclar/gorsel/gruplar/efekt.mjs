// Effects that the map plays over its figures: fire, battle, dust, foam, footprints.
import sharp from "sharp";
import { serit } from "../serit.mjs";

/** One frame of a fire with the light that it throws round itself. foot: where it stands in the cell. */
async function alev(a, t, { en, boy, ppu, foot, args }) {
  const p = await a.png(await a.draw({ model: "fire", args: { ...args, t }, w: en, h: boy, ppu, foot, elev: 12, n: 4 }));
  const [x, y, r] = [foot[0], foot[1] - 0.36 * ppu, 0.5 * ppu];
  const isik = `<svg width="${en}" height="${boy}"><radialGradient id="i"><stop stop-color="#ffa62a" stop-opacity=".5"/><stop offset=".55" stop-color="#ff7a1a" stop-opacity=".2"/><stop offset="1" stop-color="#ff6a10" stop-opacity="0"/></radialGradient><ellipse cx="${x}" cy="${y}" rx="${Math.min(r, x, en - x)}" ry="${Math.min(1.25 * r, boy - y)}" fill="url(#i)"/></svg>`;
  return sharp(Buffer.from(isik)).composite([{ input: await sharp(p).blur(0.6).png().toBuffer() }]).png().toBuffer();
}
const KARE = 16;
const alevSeridi = async (a, ad, o) =>
  a.save(a.grid(await a.all([...Array(KARE).keys()], async (k) => [await alev(a, k / KARE, o), k, 0]), o.en, o.boy, KARE, 1), ad, { quality: 82, alphaQuality: 85, effort: 6 });

export default {
  async ates(a) {
    await alevSeridi(a, "efekt-ates-saydam.webp", { en: 128, boy: 192, ppu: 145, foot: [64, 172] });
    await alevSeridi(a, "efekt-ates.webp", { en: 128, boy: 192, ppu: 152, foot: [64, 186] });
    await alevSeridi(a, "efekt-yangin.webp", { en: 112, boy: 192, ppu: 98, foot: [46, 187], args: { smoke: 1, wide: 0.08 } });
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
