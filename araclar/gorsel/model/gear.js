// Things: outfit pieces in four metals, gems, chests. Seen from the front (+z), about 1 unit high, centre at the origin.
import * as THREE from 'three';
import { crest } from './beasts.js';
import { GOLD, RED, RUST, WOOD_D } from './palette.js';

// bronze, silver, violet, gold: [plate, rim, jewel]
const TIER = [
  ['#c97a3e', '#8f4f22', '#ffcf8a'],
  ['#aebbdc', '#6d7ba8', '#5ac8ff'],
  ['#8a55e0', '#ffb52e', '#ff7ad0'],
  ['#ffae1f', '#c9701a', '#e2303e'],
];

export function gear(f, { kind, t = 1, animal }) {
  const [c, d, j] = animal ? [TIER[t - 1][0], TIER[t - 1][1], '#ff7a1e'] : TIER[t - 1],
    m = { finish: 'metal' };
  if (animal && kind === 'kilic') {
    // claws instead of a sword
    f.at([0, -0.06, 0], [0, 0, -0.35], 1, () => {
      for (const i of [-1, 0, 1])
        f.at([i * 0.24, 0, 0], [0, 0, -i * 0.2], 1, () =>
          f.plate([0, 0, 0], [[-0.1, -0.1], [0.1, -0.1], [0.13, 0.16], [0.07, 0.42], [-0.06, 0.62], [-0.02, 0.36], [-0.09, 0.14]], 0.1, t === 1 ? '#dba070' : '#e3eafb', { r: 0.04, ...m }),
        );
      f.box([0, -0.16, 0], [0.86, 0.22, 0.2], c, { r: 0.08, ...m });
      f.box([0, -0.33, 0], [0.62, 0.16, 0.18], d, { r: 0.06, ...m });
      f.ball([0, -0.16, 0.11], [0.08, 0.08, 0.04], j, { finish: 'gloss' });
    });
    return;
  }
  ({
    migfer() {
      // open face between two cheek guards: a closed ball would read as a bell
      f.clay(0.03, { cell: 0.015, ...m }, () => {
        f.ell([0, 0.1, -0.02], [0.42, 0.44, 0.45], c);
        f.ell([0, -0.16, -0.04], [0.42, 0.36, 0.42], c, { k: 0.1 });
        f.slice([0, -1, 0], 0.44);
        f.ell([0, -0.3, 0.42], [0.27, 0.4, 0.4], c, { cut: true });
        f.ell([0, -0.56, 0], [0.3, 0.34, 0.5], c, { cut: true });
      });
      f.ball([0, -0.1, -0.06], [0.34, 0.38, 0.3], '#2a1c3a');
      f.ring([0, 0.09, -0.01], 0.43, 0.05, d, { arc: Math.PI, rot: [Math.PI / 2, 0, 0], ...m });
      f.plate([0, 0.04, 0.44], [[-0.05, 0.1], [0.05, 0.1], [0.045, -0.22], [0, -0.28], [-0.045, -0.22]], 0.08, d, m);
      f.ball([0, 0.11, 0.49], [0.075, 0.085, 0.045], j, { finish: 'gloss' });
      f.at([0, 0.05, -0.02], [0, -Math.PI / 2, 0], 0.46, () => crest(f, t > 2 ? RED : d, 1.1));
    },
    zirh() {
      f.clay(0.06, { cell: 0.016, ...m }, () => {
        f.ell([0, 0.05, 0], [0.4, 0.46, 0.26], c);
        for (const s of [1, -1]) f.ell([s * 0.16, 0.14, 0.12], [0.2, 0.2, 0.16], c);
        f.slice([0, -1, 0], 0.36).slice([0, 1, 0], 0.42);
        f.ell([0, 0.5, 0], [0.17, 0.2, 0.4], c, { cut: true });
        for (const s of [1, -1]) f.ell([s * 0.5, 0.2, 0], [0.16, 0.2, 0.4], c, { cut: true });
      });
      for (const s of [1, -1]) {
        f.ball([s * 0.36, 0.22, 0], [0.19, 0.17, 0.21], d, m);
        f.ball([s * 0.4, 0.25, 0.12], [0.07, 0.07, 0.09], c, m);
      }
      for (let i = 0; i < 3; i++) f.box([0, -0.2 - i * 0.09, 0.02], [0.6 + i * 0.05, 0.085, 0.46], i % 2 ? c : d, { r: 0.04, ...m });
      if (!animal) return f.ball([0, 0.1, 0.27], [0.08, 0.1, 0.05], j, { finish: 'gloss' });
      // a paw on the chest: both sets lie side by side in the shop
      f.ball([0, 0.02, 0.28], [0.15, 0.11, 0.07], '#fff3d8');
      for (const [x, y] of [[-0.17, 0.13], [-0.06, 0.21], [0.06, 0.21], [0.17, 0.13]]) f.ball([x, y, 0.27], [0.052, 0.07, 0.06], '#fff3d8');
    },
    kalkan() {
      const o = (k) =>
        [
          [0, 0.46],
          [0.2, 0.4],
          [0.4, 0.42],
          [0.41, 0.05],
          [0.3, -0.25],
          [0, -0.5],
          [-0.3, -0.25],
          [-0.41, 0.05],
          [-0.4, 0.42],
          [-0.2, 0.4],
        ].map(([x, y]) => [x * k, y * k]);
      f.plate([0, 0, 0], o(1), 0.12, d, { r: 0.05, ...m });
      f.plate([0, 0, 0.05], o(0.82), 0.1, c, { r: 0.045, ...m });
      f.box([0, 0, 0.1], [0.07, 0.68, 0.05], d, { r: 0.02, ...m });
      f.box([0, 0.1, 0.1], [0.6, 0.07, 0.05], d, { r: 0.02, ...m });
      f.ball([0, 0.1, 0.13], [0.12, 0.12, 0.06], j, { finish: 'gloss' });
    },
    kilic() {
      f.at([0, 0, 0], [0, 0, -0.7], 1, () => {
        f.plate([0, 0.14, 0], [[-0.085, -0.3], [0.085, -0.3], [0.1, 0.36], [0, 0.52], [-0.1, 0.36]], 0.07, t === 1 ? '#dba070' : '#d3dcf4', { r: 0.03, ...m });
        f.box([0, -0.2, 0], [0.42, 0.09, 0.11], c, { r: 0.04, ...m });
        f.cyl([0, -0.46, 0], 0.045, 0.045, 0.24, WOOD_D);
        f.ball([0, -0.5, 0], 0.075, d, m);
        f.ball([0, -0.2, 0.06], 0.05, j, { finish: 'gloss' });
      });
    },
    eldiven() {
      f.at([0, 0, 0], [0, -0.3, 0.12], 1, () => {
        f.turn([0, -0.5, 0], [[0, 0], [0.27, 0], [0.2, 0.3], [0, 0.3]], d, { r: 0.04, scale: [1, 1, 0.75], ...m });
        f.turn([0, -0.46, 0], [[0, 0], [0.235, 0.02], [0.235, 0.1], [0, 0.1]], c, { scale: [1.06, 1, 0.8], r: 0.02, ...m });
        f.clay(0.04, { cell: 0.015, ...m }, () => {
          f.ell([0, 0.0, 0], [0.24, 0.24, 0.14], c);
          for (let i = 0; i < 4; i++)
            f.limb([[-0.16 + i * 0.107, 0.12, 0], [-0.18 + i * 0.12, 0.4 - Math.abs(i - 1.4) * 0.05, 0.02]], [0.068, 0.06], c, { k: 0.015 });
          f.limb([[0.16, -0.08, 0.03], [0.36, 0.1, 0.06]], [0.08, 0.062], c, { k: 0.03 });
        });
        f.ball([0, 0.0, 0.13], [0.07, 0.07, 0.04], j, { finish: 'gloss' });
      });
    },
    cizme() {
      f.at([-0.06, 0, 0], [0, 0.5, 0], 1, () => {
        f.clay(0.07, { cell: 0.016, ...m }, () => {
          f.limb([[-0.1, 0.32, 0], [-0.1, -0.28, 0]], [0.2, 0.17], c);
          f.ell([0.12, -0.34, 0], [0.32, 0.15, 0.18], c);
          f.slice([0, 1, 0], 0.36).slice([0, -1, 0], 0.46);
        });
        f.turn([-0.1, 0.26, 0], [[0, 0], [0.21, 0], [0.24, 0.14], [0, 0.14]], d, { r: 0.04, ...m });
        f.box([0.08, -0.47, 0], [0.66, 0.07, 0.36], WOOD_D, { r: 0.03 });
        f.box([-0.1, -0.06, 0], [0.4, 0.07, 0.39], d, { r: 0.03, ...m });
        f.ball([0.1, -0.06, 0.06], [0.05, 0.07, 0.07], j, { finish: 'gloss' });
      });
    },
  })[kind]();
}

/** Cut gem; kind by colour. */
export function gem(f, { c = '#2f9bff', n = 8 }) {
  const g = new THREE.LatheGeometry([[0, -0.46], [0.46, 0.12], [0.3, 0.34], [0, 0.36]].map((p) => new THREE.Vector2(...p)), n);
  f.add(g, c, { finish: 'gloss', flat: 1, rot: [0.25, 0.2, 0], glow: 0.16 });
}
/** Three bars of steel with ends of rust. */
export function ingots(f) {
  const bar = (x, y, z, ry) =>
    f.at([x, y, z], [0, ry, 0], 1, () => {
      f.plate([0, 0, 0], [[-0.17, 0], [0.17, 0], [0.12, 0.2], [-0.12, 0.2]], 0.74, '#626a92', { r: 0.045, finish: 'metal' });
      f.box([0, 0.243, 0], [0.17, 0.03, 0.66], '#dfe6ff', { r: 0.012, glow: 0.25 });
      f.plate([0, 0.03, 0.345], [[-0.115, 0], [0.115, 0], [0.08, 0.13], [-0.08, 0.13]], 0.06, RUST[1], { r: 0.02, finish: 'metal' });
    });
  bar(-0.2, 0, 0, 0);
  bar(0.2, 0, 0, 0);
  bar(0, 0.22, 0, 0);
}
/** Treasure chest. fill: colour or colours of what lies in it; bars: ingots on top; open 0..1; metal colour; lining: colour of the lid's inside; h height of its body. */
export function chest(f, { fill, open = fill ? 1 : 0, metal = GOLD, wood = '#b5713c', bars, lining, h = 0.44 }) {
  const m = { finish: 'metal' };
  f.box([0, 0.02 - h / 2, 0], [1.0, h, 0.66], wood, { r: 0.05 });
  for (const x of [-0.43, 0, 0.43]) f.box([x, 0.02 - h / 2, 0], [0.11, h + 0.04, 0.7], metal, { r: 0.03, ...m });
  f.box([0, 0.0, 0], [1.05, 0.08, 0.71], metal, { r: 0.03, ...m });
  f.at([0, 0.04, -0.33], [-open * 1.15, 0, 0], 1, () => {
    f.clay(0.02, { cell: 0.022 }, () => {
      f.limb([[-0.34, 0, 0.33], [0.34, 0, 0.33]], [0.33, 0.33], wood);
      f.slice([0, -1, 0], 0);
      for (const s of [1, -1]) f.slice([s, 0, 0], 0.49);
    });
    for (const x of [-0.43, 0, 0.43]) f.ring([x, 0, 0.33], 0.335, 0.045, metal, { arc: Math.PI, rot: [0, Math.PI / 2, 0], ...m });
    if (lining) f.box([0, 0, 0.33], [0.94, 0.05, 0.62], metal, { r: 0.02, ...m }).box([0, -0.016, 0.33], [0.82, 0.04, 0.5], lining, { r: 0.02 });
  });
  f.box([0, -0.02, 0.36], [0.2, 0.22, 0.07], metal, { r: 0.04, ...m });
  f.ball([0, -0.03, 0.4], [0.035, 0.05, 0.02], '#3a2030');
  if (bars) f.at([0, 0.12, 0.02], [0, 0.5, 0], 0.78, () => ingots(f));
  if (fill)
    for (let i = 0; i < 26; i++) {
      const a = i * 2.4,
        r = 0.075 * Math.sqrt(i),
        q = [Math.cos(a) * r * 1.05, 0.13 - r * 0.24, Math.sin(a) * r * 0.6];
      f.add(new THREE.IcosahedronGeometry(0.125, 0), [fill].flat()[i % [fill].flat().length], { at: q, rot: [a, i, 0], flat: 1, finish: 'gloss', glow: 0.16 });
    }
}
