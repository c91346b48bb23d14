// Composition step: icons from the installed emoji package and own plates, by sharp alone. Runs at build time.
import { existsSync } from 'node:fs';
import sharp from 'sharp';
import { EMOJI } from './ortam.mjs';

export function emojiYolu(ch) {
  const cp = [...ch].map((c) => c.codePointAt(0).toString(16));
  return [cp, cp.filter((c) => c !== 'fe0f'), [...cp, 'fe0f']].map((c) => `${EMOJI}${c.join('-')}.webp`).find(existsSync);
}
function emoji(ch) {
  const f = emojiYolu(ch);
  if (!f) throw new Error(`no picture for ${ch}`); // a missing picture stops the build
  return f;
}
/** What a picture looks like when it is cast in a metal: colours from its darkest to its brightest places. */
const METAL = {
  gold: [[0, 92, 38, 10], [0.3, 196, 104, 22], [0.55, 246, 166, 30], [0.8, 255, 214, 92], [1, 255, 248, 214]],
  silver: [[0, 84, 92, 138], [0.3, 150, 164, 204], [0.55, 204, 214, 238], [0.8, 236, 241, 252], [1, 255, 255, 255]],
};
function ton(metal, v) {
  const i = Math.max(1, metal.findIndex((a) => a[0] >= v));
  const [a, b] = [metal[i - 1], metal[i]];
  const u = (v - a[0]) / (b[0] - a[0]);
  return [1, 2, 3].map((k) => a[k] + (b[k] - a[k]) * u);
}
async function dok(im, metal, ters) {
  const { data, info } = await sharp(await im.png().toBuffer()).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const parlak = [];
  for (let i = 0; i < data.length; i += 4) if (data[i + 3] > 128) parlak.push(0.3 * data[i] + 0.59 * data[i + 1] + 0.11 * data[i + 2]);
  parlak.sort((a, b) => a - b);
  const [alt, ust] = [0.03, 0.97].map((q) => parlak[Math.floor(q * (parlak.length - 1))]);
  for (let i = 0; i < data.length; i += 4) {
    let v = Math.min(1, Math.max(0, (0.3 * data[i] + 0.59 * data[i + 1] + 0.11 * data[i + 2] - alt) / (ust - alt + 12)));
    if (ters) v = 1 - v;
    const c = ton(metal, 0.12 + 0.84 * v);
    for (let k = 0; k < 3; k++) data[i + k] = c[k];
  }
  return sharp(data, { raw: { width: info.width, height: info.height, channels: 4 } });
}

/**
 * layers: [source, cx, cy, size, {rot, flip, hue, sat, light, gold, silver, disc}] in per cent of the square; source = an emoji, or a file of ours.
 * o.rim: dark outline of that many pixels, for icons that stand on busy ground.
 */
export async function icon(size, layers, o = {}) {
  const parts = [];
  for (const [src, cx, cy, s, m = {}] of layers) {
    const px = Math.round((size * s) / 100);
    const ham = sharp(src.includes('.') ? src : emoji(src));
    // a bust in a badge keeps its frame, or its cut edges would stand in the field
    let im = (m.disc ? ham : ham.trim({ threshold: 1 })).resize(px, px, { fit: 'inside', kernel: 'lanczos3' });
    if (m.flip) im = im.flop();
    if (m.hue || m.sat || m.light) im = im.modulate({ hue: m.hue || 0, saturation: m.sat || 1, brightness: m.light || 1 });
    for (const metal of ['gold', 'silver']) if (m[metal]) im = await dok(im, METAL[metal], m[metal] < 0);
    if (m.rot) im = sharp(await im.png().toBuffer()).rotate(m.rot, { background: { r: 0, g: 0, b: 0, alpha: 0 } });
    if (m.disc) {
      // what stands in a round badge ends at its rim: disc = diameter of the badge's field in per cent of the icon
      const { data, info } = await im.png().toBuffer({ resolveWithObject: true });
      const [x, y] = [(size * 50) / 100 - ((size * cx) / 100 - info.width / 2), (size * 50) / 100 - ((size * cy) / 100 - info.height / 2)];
      const daire = `<svg width="${info.width}" height="${info.height}"><circle cx="${x}" cy="${y}" r="${(size * m.disc) / 200}"/></svg>`;
      im = sharp(data).composite([{ input: Buffer.from(daire), blend: 'dest-in' }]);
    }
    const { data, info } = await im.png({ compressionLevel: 1 }).toBuffer({ resolveWithObject: true });
    parts.push({ input: data, left: Math.round((size * cx) / 100 - info.width / 2), top: Math.round((size * cy) / 100 - info.height / 2) });
  }
  const flat = sharp({ create: { width: size, height: size, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } }).composite(
    parts.map((p) => ({ ...p, left: Math.max(0, p.left), top: Math.max(0, p.top) })),
  );
  if (!o.rim) return flat;
  const top = await flat.png({ compressionLevel: 1 }).toBuffer(),
    a = await sharp(top).extractChannel(3).blur(o.rim).linear(4, 0).raw().toBuffer();
  const dark = await sharp({ create: { width: size, height: size, channels: 3, background: o.rimColor || '#2a1850' } })
    .joinChannel(a, { raw: { width: size, height: size, channels: 1 } })
    .png({ compressionLevel: 1 })
    .toBuffer();
  return sharp(dark).composite([{ input: top }]);
}
