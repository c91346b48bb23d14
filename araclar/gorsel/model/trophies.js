// Ornaments and prizes of the map: crown, laurel, pennant, hills with flags, gift package, loot ribbon, polished stones.
import * as THREE from 'three';
import { plate } from './ui.js';
import { CREAM, GOLD, GOLD_D, IRON, RED, ROOF, RUST, WOOD_D } from './palette.js';

const m = { finish: 'metal' };

/** Round gold box lid with a ribbon; y = its lower edge. */
function lid(f, y) {
  f.box([0, y + 0.12, 0], [1.16, 0.24, 1.16], '#3f7cf2', { r: 0.06 });
  for (const r of [0, Math.PI / 2]) f.box([0, y + 0.125, 0], [0.26, 0.26, 1.19], GOLD, { r: 0.05, rot: [0, r, 0], ...m });
  f.clay(0.03, { cell: 0.02, ...m }, () => {
    for (const s of [1, -1]) {
      f.limb([[0, y + 0.3, 0], [s * 0.26, y + 0.56, 0.05], [s * 0.44, y + 0.42, 0.08], [s * 0.2, y + 0.28, 0.08], [0, y + 0.3, 0]], [0.07, 0.085, 0.09, 0.07, 0.07], GOLD);
      f.limb([[0, y + 0.3, 0.05], [s * 0.2, y + 0.27, 0.3], [s * 0.28, y + 0.25, 0.5]], [0.07, 0.07, 0.05], GOLD);
    }
    f.ell([0, y + 0.34, 0.04], [0.13, 0.12, 0.13], '#ffc23e');
  });
}

const TROPHY = {
  tac(f) {
    f.turn([0, -0.3, 0], [[0.6, 0], [0.66, 0], [0.74, 0.22], [0.68, 0.22], [0.6, 0]], GOLD, { r: 0.02, seg: 64, ...m });
    f.turn([0, -0.27, 0], [[0, 0], [0.59, 0], [0.62, 0.2], [0.45, 0.44], [0, 0.5]], RED, { r: 0.08, seg: 48 });
    f.ring([0, -0.29, 0], 0.64, 0.055, GOLD_D, { rot: [Math.PI / 2, 0, 0], ...m });
    for (let i = 0; i < 9; i++) {
      const a = (i / 9) * Math.PI * 2 + Math.PI / 2,
        [x, z] = [Math.cos(a), Math.sin(a)],
        h = i % 2 ? 0.24 : 0.36;
      f.at([x * 0.72, -0.12, z * 0.72], [0, -a + Math.PI / 2, 0], 1, () => {
        f.plate([0, 0, 0], [[-0.2, 0], [0.2, 0], [0.07, h * 0.7], [0, h], [-0.07, h * 0.7]], 0.08, GOLD, { r: 0.03, ...m });
        f.ball([0, h + 0.05, 0], 0.075, i % 2 ? CREAM : '#ff5a6a', { finish: 'gloss' });
        f.ball([0, 0.0, 0.05], [0.065, 0.075, 0.05], i % 2 ? '#3f8bff' : RED, { finish: 'gloss' });
      });
    }
  },
  /** Two branches that bend up from a knot. */
  defne(f) {
    for (const s of [1, -1]) {
      const P = (u) => [s * (0.1 + u * 1.5), -0.24 + u * u * 0.66, 0];
      f.tube([0, 0.25, 0.5, 0.75, 1].map(P), 0.026, '#3d8a34', { n: 30 });
      for (let i = 0; i < 9; i++) {
        const u = 0.08 + i * 0.108,
          [x, y] = P(u),
          a = Math.atan(u * 0.88);
        for (const k of [1, -1]) {
          const l = 0.2 - Math.abs(i - 4) * 0.008,
            q = a + k * 0.78;
          f.ball([x + s * Math.cos(q) * l * 0.85, y + Math.sin(q) * l * 0.85, 0.02 * k], [l, 0.072, 0.045], k > 0 ? '#7ed650' : '#4fae3e', { rot: [0, 0, s * q], seg: 24 });
        }
      }
      f.ball([s * 1.66, 0.46, 0], [0.15, 0.07, 0.045], '#8fe060', { rot: [0, 0, s * 0.7], seg: 24 });
    }
    f.ball([0, -0.24, 0.08], [0.13, 0.13, 0.1], GOLD, m).ball([0, -0.24, 0.17], [0.07, 0.07, 0.05], RED, { finish: 'gloss' });
  },
  /** Hanging pennant with a swallow tail. */
  flama(f) {
    const o = (w, h) => [[-w, 0.72], [w, 0.72], [w, -h], [0, -h + 0.34], [-w, -h]];
    f.cyl([0, 0, 0], 0.05, 0.05, 1.06, WOOD_D, { at: [-0.53, 0.8, 0], rot: [0, 0, -Math.PI / 2] });
    for (const s of [1, -1]) f.ball([s * 0.53, 0.8, 0], 0.085, GOLD, m);
    f.plate([0, 0, 0], o(0.42, 1.36), 0.09, GOLD, { r: 0.03, ...m });
    f.plate([0, 0.02, 0.035], o(0.34, 1.22), 0.08, ROOF, { r: 0.03 });
    f.plate([0, 0.02, 0.045], [[-0.34, 0.72], [-0.06, 0.72], [-0.06, -0.92], [-0.34, -1.18]], 0.075, '#5a92ff', { r: 0.02 });
    const star = Array.from({ length: 10 }, (_, i) => [Math.cos((i * Math.PI) / 5 + 1.57) * (i % 2 ? 0.1 : 0.22), Math.sin((i * Math.PI) / 5 + 1.57) * (i % 2 ? 0.1 : 0.22)]);
    f.plate([0, 0.26, 0.1], star, 0.07, '#ffcf4a', { r: 0.02, ...m });
  },
  /** A ridge over which flags march. */
  tepe(f) {
    f.clay(0.12, { cell: 0.03 }, () => {
      for (const [x, r, h, c] of [[-1.25, 0.62, 0.34, '#6fbf3f'], [-0.5, 0.8, 0.5, '#7fcc48'], [0.4, 0.85, 0.62, '#8ad451'], [1.2, 0.66, 0.4, '#74c442']]) f.ell([x, -0.1, 0], [r, h, 0.44], c);
      f.slice([0, -1, 0], 0.06);
    });
    for (const [x, y, k, c] of [[-1.3, 0.2, 0.8, ROOF], [-0.74, 0.34, 0.92, RED], [-0.1, 0.44, 1.02, ROOF], [0.56, 0.5, 1.1, '#ffc23e'], [1.2, 0.26, 0.9, ROOF]])
      f.at([x, y, 0.1], null, k, () => {
        f.cyl([0, -0.12, 0], 0.035, 0.03, 0.86, WOOD_D);
        f.ball([0, 0.77, 0], 0.055, GOLD, m);
        f.plate([0.02, 0.52, 0], [[0, 0.18], [0.46, 0.12], [0.34, 0], [0.46, -0.14], [0, -0.16]], 0.06, c, { r: 0.02 });
      });
  },
  /** Gift package: part 0 closed, 1 open, 2 its lid alone, where it lay. */
  paket(f, { part = 0 }) {
    if (part < 2) {
      f.box([0, 0.42, 0], [1.04, 0.84, 1.04], '#2a5fd8', { r: 0.05 });
      for (const r of [0, Math.PI / 2]) f.box([0, 0.42, 0], [0.26, 0.86, 1.07], GOLD, { r: 0.04, rot: [0, r, 0], ...m });
    }
    if (part === 1) {
      f.box([0, 0.82, 0], [0.92, 0.06, 0.92], '#fff2b0', { r: 0.02, glow: 0.8 });
      for (const [x, z, r, c] of [[-0.24, 0.1, 0.2, IRON], [0.2, 0.18, 0.22, '#ff8a1e'], [0.04, -0.16, 0.24, '#ffd23e'], [0.3, -0.2, 0.16, RUST[1]], [-0.3, -0.22, 0.17, '#ff8a1e'], [-0.02, 0.3, 0.15, '#ffe27a']])
        f.add(new THREE.IcosahedronGeometry(r, 0), c, { at: [x, 0.9, z], rot: [x * 9, z * 9, 0], flat: 1, finish: 'gloss', glow: 0.25 });
    }
    if (part !== 1) lid(f, 0.8);
  },
  /** Ribbon for loot, in pixels: cap, plain part, crest, plain part, cap. */
  serit(f) {
    for (const s of [1, -1]) {
      f.plate([s * 184, -18, -14], [[0, 40], [s * 38, 40], [s * 22, 2], [s * 38, -36], [0, -36]], 14, '#b3283c', { r: 5 });
      f.plate([s * 168, -48, -8], [[-18, 14], [18, 14], [s * 16, -10]], 8, '#7d1830', { r: 2 });
    }
    plate(f, { w: 372, h: 100, r: 26, e: 9, c: '#1a3a8e' });
    f.plate([0, 50, 20], [[-40, -12], [-26, 10], [0, 20], [26, 10], [40, -12]], 16, GOLD, { r: 6, ...m });
    f.ball([0, 52, 34], [12, 12, 9], RED, { finish: 'gloss' });
  },
  /** Stone for weapons: sort 1-3 in ever richer mounts. */
  tas(f, { c, sort = 1 }) {
    const g = new THREE.LatheGeometry([[0, -0.16], [0.34, -0.08], [0.4, 0.02], [0.28, 0.16], [0, 0.2]].map((p) => new THREE.Vector2(...p)), [6, 8, 8][sort - 1]);
    const R = 0.44;
    f.ring([0, 0, 0], R - 0.04, 0.06, sort === 1 ? '#aebbdc' : GOLD, m);
    if (sort > 1)
      for (let i = 0; i < 8; i++) {
        const a = (i * Math.PI) / 4;
        f.ball([Math.cos(a) * (R + 0.02), Math.sin(a) * (R + 0.02), 0], [0.085, 0.085, 0.07], GOLD, m);
      }
    if (sort === 3)
      for (let i = 0; i < 4; i++)
        f.at([0, 0, -0.04], [0, 0, (i * Math.PI) / 2], 1, () => f.plate([0, R + 0.06, 0], [[-0.17, -0.08], [0.17, -0.08], [0.06, 0.08], [0, 0.2], [-0.06, 0.08]], 0.1, GOLD, { r: 0.035, ...m }));
    f.add(g, c, { at: [0, 0, 0.04], rot: [Math.PI / 2, 0, 0.3], finish: 'gloss', flat: 1, glow: 0.2 });
  },
};
export const trophy = (f, a) => TROPHY[a.code](f, a);
