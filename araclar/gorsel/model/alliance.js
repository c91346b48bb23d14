// What an alliance shows on the map: its towers in three states, and the twelve emblems.
import { banner, tower, wall } from './buildings.js';
import { fires } from './fire.js';
import { GOLD, STONE, STONE_D, WOOD, WOOD_D } from './palette.js';
import { rock } from './nature.js';
import { sword } from './signs.js';

const TAU = Math.PI * 2;
const m = { finish: 'metal' };
const RANK = { 1: { r: 0.44, h: 1.36, c: '#7a5cc8' }, 2: { r: 0.47, h: 1.62, c: '#7a5cc8' }, 3: { r: 0.5, h: 1.84, c: '#e0a030' } };

/** A jagged crack on the front of a round wall: [angle, height] from point to point. */
function crack(f, r, pts) {
  for (let i = 0; i + 1 < pts.length; i++) {
    const [[a, y], [b, z]] = [pts[i], pts[i + 1]],
      dx = (b - a) * r,
      mid = (a + b) / 2;
    f.at([Math.sin(mid) * r, (y + z) / 2, Math.cos(mid) * r], [0, mid, 0], 1, () =>
      f.box([0, 0, 0], [0.055 * (1 - i / pts.length) + 0.02, Math.hypot(dx, z - y) + 0.02, 0.03], '#3a2a3c', { rot: [0, 0, -Math.atan2(dx, z - y)], r: 0.008 }),
    );
  }
}

/** o.rank 1-3; o.state: '' whole, 'catlak' cracked, 'yanan' burning. */
export function keep(f, { rank, state }) {
  const { r, h, c } = RANK[rank],
    hurt = !!state;
  f.turn([0, 0, 0], [[0, 0], [r * 1.95, 0], [r * 1.85, 0.1], [0, 0.1]], STONE_D, { r: 0.04, seg: 48 });
  f.at([0, 0.08, 0], null, 1, () => {
    tower(f, 0, 0, { r, h, c: hurt ? '#e2d2be' : STONE, gold: rank > 1, seed: rank, roof: null, win: 1 });
    if (rank > 1) for (const s of [1, -1]) tower(f, s * r * 1.3, -0.06, { r: 0.17, h: h * 0.62, roof: c, roofH: 0.42, gold: rank > 2, seed: 4 + s, win: 0 });
    else for (const s of [1, -1]) f.box([s * r * 1.2, 0.28, 0.1], [0.3, 0.56, 0.34], STONE, { r: 0.06 });
    if (rank > 2) wall(f, -r * 1.5, r * 1.5, r * 1.15, 0.34, { trim: GOLD });
    // its cap stands inside the battlements: the emblem hangs above
    f.turn([0, h - 0.02, 0], [[0, 0], [r * 0.86, 0], [r * 0.6, 0.16], [r * 0.2, 0.24], [0, 0.25]], hurt ? '#57486e' : c, { r: 0.04, seg: 40 });
    f.at([0, 0, r * (rank > 2 ? 1.32 : 1.0)], null, 1, () => {
      f.plate([0, 0, 0], [[-0.17, 0], [0.17, 0], [0.17, 0.26], [0.1, 0.38], [0, 0.42], [-0.1, 0.38], [-0.17, 0.26]], 0.12, WOOD_D, { r: 0.03 });
      f.plate([0, 0, 0.03], [[-0.12, 0], [0.12, 0], [0.12, 0.24], [0, 0.35], [-0.12, 0.24]], 0.12, hurt ? '#4a2f2a' : WOOD, { r: 0.02 });
    });
    if (!hurt) for (const s of [1, -1]) f.at([Math.sin(s * 0.62) * r * 1.04, 0, Math.cos(s * 0.62) * r * 1.04], [0, s * 0.62, 0], 1, () => banner(f, [0, h * 0.8, 0], 0.2, 0.42, c));
    if (hurt) {
      crack(f, r * 0.985, [[0.42, h - 0.2], [0.2, h * 0.74], [0.44, h * 0.6], [0.22, h * 0.42], [0.36, h * 0.3]]);
      crack(f, r * 0.985, [[-0.62, h - 0.24], [-0.42, h * 0.68], [-0.66, h * 0.52], [-0.5, h * 0.36]]);
      crack(f, r * 0.985, [[0.2, h * 0.42], [-0.06, h * 0.34], [-0.16, h * 0.26]]);
    }
    if (state === 'yanan')
      fires(f, [
        { at: [-r * 0.66, h * 0.56 + 0.2, r + 0.4], s: 0.78, smoke: 1, wide: 0.16, t: 0.3 },
        { at: [r * 0.74, h * 0.22 + 0.2, r * (rank > 2 ? 1.5 : 1.08) + 0.36], s: 0.7, smoke: 0.6, wide: 0.14, t: 0.1, seed: 2 },
      ]);
  });
  if (hurt) for (const [x, z, s] of [[-0.66, 0.5, 0.12], [-0.46, 0.66, 0.08], [0.56, 0.6, 0.11], [0.74, 0.36, 0.08]]) rock(f, [x, 0.08, z], s, STONE, x * 9);
}

const round = (n, r, a0 = 0) => Array.from({ length: n }, (_, i) => [Math.sin((i / n) * TAU + a0) * r, Math.cos((i / n) * TAU + a0) * r]);
/** Outlines of the emblems. */
export const SHAPE = {
  shield: [[0, 0.5], [0.22, 0.45], [0.44, 0.46], [0.45, 0.04], [0.33, -0.28], [0, -0.5], [-0.33, -0.28], [-0.45, 0.04], [-0.44, 0.46], [-0.22, 0.45]],
  disc: round(48, 0.49),
  eight: round(8, 0.52, Math.PI / 8),
  kite: [[0, 0.5], [0.42, 0.34], [0.46, 0.02], [0, -0.5], [-0.46, 0.02], [-0.42, 0.34]],
};
const star = (n, R, r) => Array.from({ length: 2 * n }, (_, i) => [Math.sin((i * Math.PI) / n) * (i % 2 ? r : R), Math.cos((i * Math.PI) / n) * (i % 2 ? r : R)]);
const FIGURE = {
  kule(f) {
    f.plate([0, -0.27, 0], [[-0.17, 0], [0.17, 0], [0.14, 0.36], [-0.14, 0.36]], 0.1, STONE, { r: 0.02 });
    f.box([0, 0.13, 0], [0.4, 0.1, 0.12], STONE, { r: 0.02 });
    for (const x of [-0.15, 0, 0.15]) f.box([x, 0.22, 0], [0.09, 0.1, 0.12], STONE, { r: 0.02 });
    f.plate([0, -0.27, 0.04], [[-0.07, 0], [0.07, 0], [0.07, 0.12], [0, 0.18], [-0.07, 0.12]], 0.1, '#3a2a5c', { r: 0.01 });
  },
  kiliclar(f) {
    for (const s of [1, -1]) f.at([0, -0.02, s * 0.03], [0, 0, s * 0.78], 0.5, () => sword(f));
  },
  capa(f) {
    f.ring([0, 0.24, 0], 0.065, 0.026, GOLD, m);
    f.box([0, -0.03, 0], [0.075, 0.44, 0.08], GOLD, { r: 0.03, ...m });
    f.box([0, 0.1, 0], [0.3, 0.07, 0.08], GOLD, { r: 0.03, ...m });
    f.at([0, -0.03, 0], [0, 0, Math.PI + 0.35], 1, () => f.ring([0, 0, 0], 0.23, 0.038, GOLD, { arc: Math.PI - 0.7, ...m }));
    for (const s of [1, -1]) f.plate([s * 0.22, -0.08, 0], [[-0.08, -0.02], [0.08, -0.02], [s * 0.02, 0.12]], 0.08, GOLD, { r: 0.02, ...m });
  },
  gunes(f) {
    f.plate([0, 0, 0], star(12, 0.34, 0.21), 0.06, '#ffb52e', { r: 0.02, ...m });
    f.ball([0, 0, 0.03], [0.19, 0.19, 0.06], '#ffd84a', { finish: 'gloss' });
  },
  ay(f) {
    const ic = round(24, 0.23).map(([x, y]) => [x + 0.12, y + 0.04]);
    const dis = round(40, 0.31);
    // outer rim from horn to horn, then back along the inner one
    const yay = dis.filter(([x, y]) => Math.hypot(x - 0.12, y - 0.04) > 0.235);
    const bas = yay.findIndex(([x, y], i) => i && Math.hypot(x - yay[i - 1][0], y - yay[i - 1][1]) > 0.1);
    const sirali = bas > 0 ? [...yay.slice(bas), ...yay.slice(0, bas)] : yay;
    const geri = ic.filter(([x, y]) => Math.hypot(x, y) < 0.305).sort((a, b) => Math.atan2(b[1] - 0.04, -(b[0] - 0.12)) - Math.atan2(a[1] - 0.04, -(a[0] - 0.12)));
    if (Math.hypot(geri[0][0] - sirali.at(-1)[0], geri[0][1] - sirali.at(-1)[1]) > 0.25) geri.reverse();
    f.plate([0, 0, 0], [...sirali, ...geri], 0.08, '#f4ecd0', { r: 0.02, ...m });
  },
  yildiz(f) {
    f.plate([0, -0.01, 0], star(5, 0.35, 0.155), 0.1, '#ffcf4a', { r: 0.035, ...m });
    f.plate([0, -0.01, 0.05], star(5, 0.2, 0.09), 0.06, '#fff0b0', { r: 0.02, ...m });
  },
};

/** o.shape, o.c: field colour, o.figure: what stands on it (animals are laid over it later). One unit high, seen from the front. */
export function emblem(f, { shape, c, figure }) {
  const line = (k) => SHAPE[shape].map(([x, y]) => [x * k, y * k]);
  f.plate([0, 0, 0], line(0.97), 0.1, '#141b38', { r: 0.03 });
  f.plate([0, 0, 0.05], line(0.86), 0.08, GOLD, { r: 0.025, ...m });
  f.plate([0, 0, 0.09], line(0.74), 0.06, c, { r: 0.02 });
  if (figure) f.at([0, shape === 'kite' ? 0.05 : 0, 0.2], null, shape === 'kite' ? 0.74 : 0.92, () => FIGURE[figure](f));
}
