// Places behind windows: the round council hall, the market at night, a stall's counter, an open bag.
import * as THREE from 'three';
import { RoundedBoxGeometry } from 'three/examples/jsm/geometries/RoundedBoxGeometry.js';
import { banner } from './buildings.js';
import { gear } from './gear.js';
import { rnd } from './nature.js';
import { coffer, heap, hourglass, jewel } from './showcase.js';
import { sign, sword } from './signs.js';
import { CREAM, GOLD, GOLD_D, NAVY, RED, ROOF, WOOD, WOOD_D } from './palette.js';

const m = { finish: 'metal' };
const arch = (w, h) => [[-w / 2, 0], [w / 2, 0], ...Array.from({ length: 17 }, (_, i) => [(Math.cos((i / 16) * Math.PI) * w) / 2, h - w / 2 + (Math.sin((i / 16) * Math.PI) * w) / 2])];

/** Awning with scallops, w wide, its front edge at the origin. */
function awning(f, w, n, a = RED, b = CREAM) {
  const s = w / n;
  for (let i = 0; i < n; i++) {
    const x = (i - (n - 1) / 2) * s,
      c = i % 2 ? b : a;
    f.at([x, 0.22, -0.32], [0.62, 0, 0], 1, () => f.box([0, 0, 0], [s * 1.01, 0.08, 0.84], c, { r: 0.02 }));
    f.ball([x, -0.04, 0.02], [s * 0.5, s * 0.52, 0.05], c);
  }
  f.box([0, 0.47, -0.68], [w + 0.16, 0.09, 0.12], GOLD, { r: 0.04, ...m });
}
function lantern(f, at, s = 1, cord = 0.5) {
  f.at(at, null, s, () => {
    f.cyl([0, 0.12, 0], 0.012, 0.012, cord, '#3a2c4a');
    f.roof([0, 0.1, 0], 0.15, 0.13, GOLD, m);
    f.ball([0, 0, 0], [0.115, 0.14, 0.115], '#ffcf6a', { glow: 1 });
    f.cyl([0, -0.17, 0], 0.08, 0.1, 0.05, GOLD_D, m);
  });
}

const PLACE = {
  /** Columns in a half circle round a floor of rings; the middle is free. */
  meclis(f) {
    f.cyl([0, -0.1, 0], 13, 13, 0.1, '#4a4a90', { seg: 96 });
    [[5.4, '#5d5ca8'], [4.7, '#44448a'], [3.4, '#5654a0'], [3.1, '#c98a2a'], [3.0, '#4c4a94'], [1.5, '#c98a2a'], [1.4, '#2f4fb0']].forEach(([r, c], i) => f.cyl([0, i * 0.006, 0], r, r, 0.01, c, { seg: 96, r: 0.002 }));
    f.add(new THREE.CylinderGeometry(6.1, 6.1, 9, 96, 1, true, Math.PI / 2, Math.PI), '#4b4a92', { at: [0, 4.4, 0], side: 1 });
    for (let i = -4; i <= 4; i++) {
      const a = i * 0.36,
        [x, z] = [Math.sin(a), -Math.cos(a)];
      f.at([x * 5.3, 0, z * 5.3], [0, -a, 0], 1, () => {
        f.turn([0, 0, 0], [[0, 0], [0.42, 0], [0.4, 0.2], [0.27, 0.34], [0.24, 3.7], [0.4, 3.9], [0.4, 4.1], [0, 4.1]], '#8f8ccc', { r: 0.04, seg: 40 });
        f.ring([0, 0.42, 0], 0.28, 0.04, GOLD, { rot: [Math.PI / 2, 0, 0], ...m }).ring([0, 3.66, 0], 0.27, 0.04, GOLD, { rot: [Math.PI / 2, 0, 0], ...m });
      });
      if (i === 4) continue;
      const b = a + 0.18,
        k = (Math.abs(i + 0.5) - 0.5) % 2; // window or banner, the same on both sides
      f.at([Math.sin(b) * 5.9, 0, -Math.cos(b) * 5.9], [0, -b, 0], 1, () => {
        f.plate([0, 0.5, 0], arch(1.36, 3), 0.14, '#7a78bc', { r: 0.04 });
        f.plate([0, 0.66, 0.07], arch(1.08, 2.7), 0.1, k ? '#2f62cc' : '#3a2f78', { r: 0.02, glow: k ? 0.5 : 0 });
        if (!k) banner(f, [0, 2.9, 0.16], 0.7, 1.5, i === 0 || i === -1 ? RED : NAVY);
      });
    }
    f.add(new THREE.TorusGeometry(5.3, 0.24, 16, 120, Math.PI), '#a7a2dc', { at: [0, 4.3, 0], rot: [-Math.PI / 2, 0, 0] });
    f.add(new THREE.TorusGeometry(5.12, 0.07, 12, 120, Math.PI), GOLD, { at: [0, 4.5, 0], rot: [-Math.PI / 2, 0, 0], ...m });
  },
  /** Rows of stalls under arches; lanterns over them. */
  carsi(f) {
    const R = rnd(5),
      tile = [];
    for (let i = -9; i < 10; i++) for (let j = -6; j < 24; j++) tile.push({ at: [i * 0.62 + (j % 2) * 0.3, -0.03, j * 0.62], s: [0.58, 0.06, 0.58], c: ['#6a5c8c', '#75669a', '#5f5280'][(R() * 3) | 0] });
    f.many(new RoundedBoxGeometry(1, 1, 1, 2, 0.12), tile);
    f.box([0, 4, -3.6], [14, 9, 0.3], '#3b3470', { r: 0.02 });
    for (let i = -2; i <= 2; i++) {
      f.plate([i * 2.3, 0, -3.4], arch(1.9, 4.6), 0.16, '#6d62a8', { r: 0.05 });
      f.plate([i * 2.3, 0, -3.3], arch(1.6, 4.35), 0.14, '#1d2c74', { r: 0.02, glow: 0.3 });
      for (let k = 0; k < 6; k++) f.ball([i * 2.3 + (R() - 0.5) * 1.2, 2.4 + R() * 1.6, -3.2], 0.025, '#fff', { glow: 1 });
    }
    const stall = (x, z, a, b, s = 1) =>
      f.at([x, 0, z], null, s, () => {
        for (const q of [-0.86, 0.86]) f.cyl([q, 0, 0.1], 0.05, 0.045, 1.6, WOOD_D);
        f.box([0, 0.32, 0.1], [1.7, 0.62, 0.6], WOOD, { r: 0.05 });
        f.box([0, 0.66, 0.12], [1.84, 0.09, 0.74], '#e0995a', { r: 0.035 });
        for (let i = 0; i < 6; i++) jewel(f, [-0.65 + i * 0.26, 0.82, 0.2], 0.24, ['#3f9bff', '#ff4a6a', '#46d070', '#ffb02e'][(i + ((x * 3) | 0) + 8) % 4], [0.3, i, 0.2]);
        f.at([0, 1.56, 0.5], null, 1, () => awning(f, 2, 8, a, b));
        lantern(f, [0.6, 1.2, 0.36], 1, 0.2);
      });
    stall(-2.2, -2, '#2f9e8a', CREAM);
    stall(0, -2.2, RED, CREAM);
    stall(2.2, -2, ROOF, CREAM);
    stall(-2.7, 1.1, '#e0932a', CREAM, 1.14);
    stall(2.7, 1.1, '#8a4ad0', CREAM, 1.14);
    for (let i = 0; i < 9; i++) lantern(f, [(i - 4) * 0.9, 3.7 - Math.cos((i - 4) * 0.75) * 0.24, -1], 1.2);
  },
  /** Blocks of a castle wall, 7 by 8.4. */
  duvar(f) {
    const R = rnd(8),
      list = [];
    for (let j = -9; j < 10; j++)
      for (let x = -4.6 + (j % 2) * 0.3; x < 4.6; ) {
        const w = 0.72 + R() * 0.5;
        list.push({ at: [x + w / 2, j * 0.5, R() * 0.06], s: [w - 0.05, 0.45, 0.3], c: ['#4d62b4', '#4557a6', '#5a70c4', '#4a5cae'][(R() * 4) | 0] });
        x += w;
      }
    f.box([0, 0, -0.1], [11, 11, 0.1], '#1d2a66', { r: 0.01 });
    f.many(new RoundedBoxGeometry(1, 1, 1, 3, 0.1), list);
  },
  /** Quilted cloth with a crown or a tower in every other field. */
  kumas(f) {
    f.box([0, 0, -0.2], [11, 11, 0.1], '#2c4494', { r: 0.01 });
    for (let j = -5; j <= 5; j++)
      for (let i = -4; i <= 4; i++) {
        const [x, y] = [i * 1.16 + (j & 1) * 0.58, j * 0.84];
        f.box([x, y, -0.12], [0.78, 0.78, 0.16], '#3a56b0', { r: 0.07, rot: [0, 0, Math.PI / 4], scale: [1.02, 0.74, 1] });
        f.ball([x + 0.58, y, -0.06], 0.035, '#8fa8ee');
        if (j & 1) f.plate([x, y - 0.02, 0], [[-0.16, -0.12], [0.16, -0.12], [0.21, 0.12], [0.09, 0.02], [0, 0.17], [-0.09, 0.02], [-0.21, 0.12]], 0.05, '#5674d0', { r: 0.015 });
        else f.plate([x, y - 0.02, 0], [[-0.13, -0.17], [0.13, -0.17], [0.13, 0.06], [0.18, 0.06], [0.18, 0.18], [0.09, 0.18], [0.09, 0.11], [0.04, 0.11], [0.04, 0.18], [-0.04, 0.18], [-0.04, 0.11], [-0.09, 0.11], [-0.09, 0.18], [-0.18, 0.18], [-0.18, 0.06], [-0.13, 0.06]], 0.05, '#5674d0', { r: 0.015 });
      }
  },
  /** Three swags of small pennants, 8.4 wide. */
  flama(f) {
    const y = (x) => -0.1 * Math.sin((((x + 4.2) % 2.8) / 2.8) * Math.PI);
    for (let k = 0; k < 3; k++) f.tube(Array.from({ length: 9 }, (_, i) => [-4.2 + k * 2.8 + i * 0.35, y(-4.2 + i * 0.349), 0]), 0.022, GOLD, m);
    for (let i = 0; i < 30; i++) f.plate([-4.06 + i * 0.28, y(-4.06 + i * 0.28), 0.03], [[-0.11, 0], [0.11, 0], [0, -0.22]], 0.04, ['#ffc23e', CREAM, '#ff8a3a'][i % 3], { r: 0.015 });
    for (let k = 0; k < 4; k++) f.ball([-4.2 + k * 2.8, 0, 0.05], 0.075, GOLD, m);
  },
  /** Counter of a stall, 920 by 240: wares at both ends. */
  tezgah(f) {
    f.box([0, 0, -1], [10, 4, 0.1], '#3a2050', { r: 0.01 });
    f.box([0, -1.02, 0], [10, 0.42, 1.3], '#b0642f', { r: 0.05 });
    f.box([0, -0.8, 0.02], [10, 0.1, 1.42], '#e0995a', { r: 0.04 });
    for (const s of [1, -1]) f.cyl([s * 4.46, -1, 0.5], 0.09, 0.08, 2.4, WOOD_D);
    f.at([0, 0.86, 0.5], null, 1, () => awning(f, 9.9, 33));
    f.at([-3.5, -0.76, 0], [0, 0.2, 0], 1.26, () => coffer(f, { rank: 3, open: 0.7 }));
    f.at([-2.66, -0.76, 0.4], null, 0.86, () => hourglass(f));
    f.at([3.62, -0.18, 0.1], [-0.1, -0.25, 0], 1.22, () => sign(f, { code: 'kalkan' }));
    f.at([2.78, -0.3, 0.1], null, 0.92, () => sign(f, { code: 'varil' }));
    for (const [x, s, c] of [[-4.24, 0.5, '#46d070'], [-2.96, 0.36, '#ff4a6a'], [3.12, 0.4, '#3f9bff'], [4.26, 0.5, '#b45cf2']]) jewel(f, [x, -0.58, 0.6], s, c, [0.5, x, 0.3]);
    for (const x of [-4.1, 4.1]) lantern(f, [x, 0.52, 0.3], 0.9, 0.2);
  },
  /** Open leather bag at the left, what was in it at the right. */
  canta(f) {
    f.box([0, -1.1, 0], [10, 0.4, 3], '#5a3352', { r: 0.02 });
    f.box([0, 0, -1.3], [10, 4, 0.1], '#3b2346', { r: 0.01 });
    f.at([-3.42, -0.98, 0], [0, 0.25, 0], 1.2, () => {
      f.clay(0.08, { cell: 0.026 }, () => {
        f.ell([0, 0.42, 0], [0.9, 0.62, 0.5], '#b85f2a').ell([0, 0.2, 0.02], [0.95, 0.32, 0.54], '#b85f2a');
        f.slice([0, 1, 0], 0.78).slice([0, -1, 0], 0);
        f.ell([0, 0.9, 0], [0.76, 0.4, 0.38], '#5a2a1c', { cut: true });
      });
      // the flap lies back; its straps hang
      f.clay(0.05, { cell: 0.026 }, () => f.limb([[-0.6, 0.9, -0.46], [0.6, 0.9, -0.46]], [0.2, 0.2], '#e58a3e').limb([[-0.52, 1.2, -0.62], [0.52, 1.2, -0.62]], [0.16, 0.16], '#e58a3e'));
      f.ring([0, 0.78, 0], 0.86, 0.06, '#8a4a24', { rot: [Math.PI / 2, 0, 0], scale: [1, 0.56, 1] });
      for (const x of [-0.42, 0.42]) {
        f.box([x, 0.42, 0.5], [0.13, 0.6, 0.07], '#8a4a24', { r: 0.03, rot: [-0.06, 0, 0] });
        f.box([x, 0.36, 0.54], [0.22, 0.18, 0.07], GOLD, { r: 0.04, ...m });
      }
      f.at([-0.38, 1.16, 0], [0, 0, 0.3 + Math.PI], 0.9, () => sword(f));
      f.at([0.42, 0.72, -0.04], [0, 0, -0.24], 0.62, () => hourglass(f));
      for (const [x, z, s, c] of [[-0.04, 0.12, 0.5, '#3f9bff'], [0.22, 0.24, 0.36, '#ff4a6a'], [-0.3, 0.22, 0.34, '#46d070']]) jewel(f, [x, 0.92, z], s, c, [0.4, x * 9, 0.2]);
    });
    f.at([2.78, -0.36, 0.5], [0, -0.2, 0], 1.04, () => gear(f, { kind: 'cizme', t: 4 }));
    f.at([3.62, -0.24, 0], [0, -0.2, 0], 1.36, () => gear(f, { kind: 'migfer', t: 4 }));
    f.at([4.3, -0.1, -0.3], [-0.1, -0.3, 0], 1.3, () => sign(f, { code: 'kalkan', c: '#7a3fd8', hi: '#a06cf2' }));
    f.at([3.3, -0.9, 1], null, 0.46, () => heap(f, 1, 0.5, { stones: 3, coin: 0.24 }));
  },
};
export const place = (f, a) => PLACE[a.code](f, a);
