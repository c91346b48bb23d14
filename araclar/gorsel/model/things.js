// Things around the castle: farm beds, traps, the throne, drops of lava.
import * as THREE from 'three';
import { GOLD, IRON, RED, WOOD, WOOD_D, STEEL, NAVY } from './palette.js';
import { rnd } from './nature.js';
import { ore } from './signs.js';
import { wall, tower, flag } from './buildings.js';

const ORE = {
  dem: { ore: IRON, soil: '#6b4a44', glow: 0.06 },
  ate: { soil: '#4d3a50' },
  gum: { ore: '#d3def4', soil: '#6d7a90', glow: 0.06 },
};

/** A farm bed of the castle: planks around soil, and what grows in it. */
export function farm(f, { kind }) {
  const K = ORE[kind], R = rnd({ dem: 3, ate: 8, gum: 14 }[kind]);
  f.box([0, 0.07, 0], [1.16, 0.14, 0.98], K.soil, { r: 0.05 });
  for (const s of [1, -1]) {
    f.box([0, 0.11, s * 0.5], [1.26, 0.2, 0.1], WOOD, { r: 0.04 });
    f.box([s * 0.6, 0.11, 0], [0.1, 0.2, 1.06], '#c77b3f', { r: 0.04 });
    for (const z of [1, -1]) f.cyl([s * 0.6, 0, z * 0.5], 0.085, 0.075, 0.3, WOOD_D, { r: 0.03 });
  }
  GROWS[kind](f, K);
  if (kind !== 'ate')
    for (let i = 0; i < 7; i++)
      f.add(new THREE.IcosahedronGeometry(0.06 + R() * 0.03, 0), K.ore, { at: [-0.46 + i * 0.155, 0.17, 0.36 + (i % 2) * 0.05], rot: [i, i * 2, 0], finish: 'gloss', flat: 1, glow: K.glow });
}
/** Three beds that differ in outline too: ore under a pickaxe, a small volcano, coins. */
const GROWS = {
  dem(f) {
    f.at([0, 0.12, -0.12], null, 0.5, () => ore(f));
    f.at([0.1, 0.62, 0.06], [0, 0.3, -0.62], 1, () => {
      f.cyl([0, -0.1, 0], 0.045, 0.04, 0.62, WOOD_D);
      f.tube([[-0.34, 0.34, 0], [-0.16, 0.48, 0], [0.16, 0.48, 0], [0.34, 0.34, 0]], 0.062, '#c6d0f0', { finish: 'metal' });
    });
  },
  ate(f) {
    f.clay(0.05, { cell: 0.022 }, () => {
      f.limb([[0, 0.1, -0.1], [0, 0.44, -0.1], [0, 0.74, -0.1]], [0.44, 0.31, 0.2], '#8d6f8e');
      for (const [x, z, r] of [[-0.36, 0.1, 0.18], [0.38, 0.06, 0.2], [-0.2, -0.3, 0.2], [0.24, -0.28, 0.2]]) f.ell([x, 0.14, z], [r, r * 1.1, r], '#775b78');
      f.ell([0, 0.97, -0.1], [0.17, 0.16, 0.17], '#5a3358', { cut: true });
      f.slice([0, -1, 0], -0.08);
    });
    const lava = (list, r) => {
      f.tube(list, r, '#ff7a1e', { glow: 0.6 });
      for (const p of [list[0], list.at(-1)]) f.ball(p, r, '#ff7a1e', { glow: 0.6 });
    };
    f.ball([0, 0.87, -0.1], [0.17, 0.07, 0.17], '#ffa52e', { glow: 0.7 });
    lava([[0.02, 0.9, 0.06], [0.06, 0.66, 0.17], [-0.02, 0.42, 0.28], [0.02, 0.16, 0.36]], 0.075);
    lava([[-0.12, 0.88, 0.02], [-0.22, 0.66, 0.06], [-0.25, 0.5, 0.12]], 0.055);
    lava([[0.14, 0.88, -0.02], [0.24, 0.62, 0.04]], 0.05);
    f.cyl([0, 0.12, 0.34], 0.46, 0.46, 0.06, '#ff7a1e', { glow: 0.6, scale: [1, 1, 0.3] });
    for (const [x, z, r] of [[-0.26, 0.36, 0.05], [0.2, 0.38, 0.065], [0.34, 0.32, 0.04]]) f.ball([x, 0.18, z], r, '#ffd86a', { glow: 0.9 });
  },
  gum(f, K) {
    const coin = (r, h) => {
      f.cyl([0, 0, 0], r, r, h, '#aebde0', { r: 0.03, finish: 'metal' });
      f.ring([0, h, 0], r * 0.72, 0.018, '#8497c4', { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
    };
    const R = rnd(9);
    for (const [x, z, n] of [[-0.32, -0.08, 5], [0.03, -0.2, 7], [0.36, -0.06, 4], [-0.12, 0.2, 3]])
      for (let i = 0; i < n; i++) f.at([x + (R() - 0.5) * 0.05, 0.13 + i * 0.1, z + (R() - 0.5) * 0.04], null, 1, () => coin(0.19, 0.1));
    f.at([0.2, 0.28, 0.26], [1.15, 0, -0.2], 1, () => coin(0.18, 0.08));
  },
};

/** Seat without a commander. A round place in its back takes the player's picture. */
export function throne(f) {
  const m = { finish: 'metal' };
  for (const s of [1, -1]) {
    f.box([s * 0.36, 0.11, 0.02], [0.16, 0.22, 0.5], GOLD, { r: 0.05, ...m });
    f.box([s * 0.42, 0.52, 0.1], [0.15, 0.1, 0.5], GOLD, { r: 0.045, ...m });
    f.cyl([s * 0.42, 0.26, 0.28], 0.055, 0.055, 0.26, GOLD, m);
    f.ball([s * 0.42, 0.54, 0.34], 0.09, RED, { finish: 'gloss' });
    f.cyl([s * 0.44, 0.2, -0.16], 0.075, 0.06, 1.12, GOLD, m);
    f.ball([s * 0.44, 1.38, -0.16], 0.095, '#3f7bff', { finish: 'gloss' });
  }
  f.box([0, 0.28, 0.04], [0.84, 0.16, 0.6], GOLD, { r: 0.06, ...m });
  f.box([0, 0.39, 0.06], [0.7, 0.13, 0.5], RED, { r: 0.06 });
  f.box([0, 0.72, -0.16], [0.78, 0.72, 0.14], RED, { r: 0.05 });
  f.ball([0, 1.1, -0.14], [0.47, 0.47, 0.1], GOLD, { ...m, seg: 64 });
  f.ball([0, 1.1, -0.08], [0.4, 0.4, 0.09], '#1c3f96', { seg: 64 });
  for (let i = -2; i < 3; i++) {
    const h = 0.2 - Math.abs(i) * 0.035;
    f.cyl([i * 0.13, 1.54 - Math.abs(i) * 0.045, -0.14], 0.065, 0.02, h, GOLD, m);
    f.ball([i * 0.13, 1.56 + h - Math.abs(i) * 0.045, -0.14], 0.035, i % 2 ? '#3f7bff' : RED, { finish: 'gloss' });
  }
}

/** Traps behind the wall: arrow tower, stone thrower, spike pit. */
export function trap(f, { code }) {
  ({
    ok() {
      for (const x of [-0.3, 0.3]) for (const z of [-0.26, 0.26]) f.cyl([x, 0, z], 0.07, 0.055, 0.95, WOOD, { r: 0.02 });
      for (const y of [0.3, 0.62]) f.box([0, y, 0.28], [0.74, 0.07, 0.05], WOOD_D, { r: 0.02 });
      f.box([0, 0.98, 0], [0.9, 0.1, 0.78], '#c77b3f', { r: 0.03 });
      for (let i = 0; i < 5; i++) f.box([-0.36 + i * 0.18, 1.12, 0.35], [0.13, 0.24, 0.06], WOOD, { r: 0.025 });
      f.roof([0, 1.5, 0], 0.66, 0.5, '#d8402f');
      for (const x of [-0.34, 0.34]) f.cyl([x, 1.0, -0.2], 0.04, 0.04, 0.55, WOOD_D);
      f.at([0, 1.2, 0.42], [0.35, 0, 0], 1, () => {
        f.ring([0, 0, 0], 0.26, 0.035, WOOD_D, { arc: Math.PI, rot: [0, 0, Math.PI / 2] });
        f.add(new THREE.CylinderGeometry(0.022, 0.022, 0.62, 10), '#ffe0a8', { at: [0, 0, 0.1], rot: [Math.PI / 2, 0, 0] });
        f.add(new THREE.ConeGeometry(0.06, 0.15, 12), STEEL, { at: [0, 0, 0.47], rot: [Math.PI / 2, 0, 0], finish: 'metal' });
      });
    },
    tas() {
      for (const s of [1, -1]) {
        f.box([0, 0.16, s * 0.3], [1.3, 0.13, 0.12], WOOD, { r: 0.04 });
        f.at([0.05, 0.2, s * 0.3], [0, 0, 0.42], 1, () => f.box([0, 0.28, 0], [0.11, 0.62, 0.1], '#c77b3f', { r: 0.03 }));
        f.at([0.35, 0.2, s * 0.3], [0, 0, -0.42], 1, () => f.box([0, 0.28, 0], [0.11, 0.62, 0.1], '#c77b3f', { r: 0.03 }));
        for (const x of [-0.45, 0.45]) {
          f.ball([x, 0.16, s * 0.42], [0.2, 0.2, 0.06], WOOD_D);
          f.ring([x, 0.16, s * 0.45], 0.17, 0.03, STEEL, { finish: 'metal' });
        }
      }
      f.box([0.2, 0.72, 0], [0.12, 0.12, 0.8], WOOD_D, { r: 0.04 });
      f.at([0.2, 0.72, 0], [0, 0, 0.62], 1, () => {
        f.box([-0.12, 0.12, 0], [0.11, 1.34, 0.11], '#e0995a', { r: 0.04 });
        f.turn([-0.12, 0.78, 0], [[0, 0], [0.17, 0.02], [0.22, 0.13], [0.16, 0.13], [0, 0.07]], WOOD_D, { r: 0.02 });
        f.ball([-0.12, 0.94, 0], 0.19, '#a79cc2');
      });
      for (const [x, z] of [[-0.75, 0.2], [-0.9, -0.05], [-0.72, -0.22]]) f.ball([x, 0.12, z], 0.14, '#a79cc2');
    },
    cukur() {
      f.turn([0, 0, 0], [[0.74, 0], [0.86, 0.1], [0.7, 0.2], [0.6, 0.06], [0.74, 0]], '#b98e62', { r: 0.03, seg: 48, scale: [1, 1, 0.8] });
      f.cyl([0, 0, 0], 0.66, 0.66, 0.06, '#35222e', { scale: [1, 1, 0.8] });
      const R = rnd(5);
      for (let i = 0; i < 11; i++) {
        const a = i * 2.4, r = 0.15 * Math.sqrt(i), x = Math.cos(a) * r, z = Math.sin(a) * r * 0.75;
        f.at([x, 0.03, z], [R() * 0.3 - 0.15, 0, R() * 0.4 - 0.2], 1, () => {
          f.cyl([0, 0, 0], 0.065, 0.055, 0.42 + R() * 0.16, '#d9a066', { r: 0.01 });
          f.cyl([0, 0.44, 0], 0.062, 0.004, 0.26, '#f5d3a0', { r: 0.01 });
        });
      }
      for (const [x, z] of [[-0.8, 0.3], [0.82, 0.22], [0.4, 0.62], [-0.36, 0.64]]) f.ball([x, 0.06, z], [0.11, 0.08, 0.1], '#b3a9bf');
    },
  })[code]();
}

/** A piece of castle wall between two towers. */
export function rampart(f, { wide = 0 }) {
  const w = wide ? 2.5 : 0.62;
  wall(f, -w, w, 0, 0.86);
  for (const s of [1, -1]) tower(f, s * w, 0, { r: 0.3, h: 1.16, roof: wide ? NAVY : null, gold: 1, seed: 5 + s, flag: wide ? RED : null });
  if (!wide) flag(f, [0, 0.9, 0], 0.6, RED);
}

/** A drop of lava with a bright heart. */
export function drop(f, { c = '#ff7a1e', hi = '#ffd35a' }) {
  f.turn([0, -0.5, 0], [[0, 0], [0.22, 0.03], [0.36, 0.18], [0.38, 0.36], [0.28, 0.6], [0.12, 0.86], [0.03, 1.06], [0, 1.1]], c, { r: 0.07, finish: 'gloss', glow: 0.45, seg: 48 });
  f.turn([0.02, -0.44, 0.2], [[0, 0], [0.14, 0.03], [0.21, 0.14], [0.18, 0.28], [0.06, 0.5], [0, 0.53]], hi, { r: 0.04, glow: 0.9, scale: [1, 1, 0.85] });
  f.ball([-0.17, 0.04, 0.29], [0.045, 0.11, 0.03], '#fff3c4', { glow: 0.9, rot: [0, 0, 0.3] });
}
/** Rally stone with its banner. */
export function rallyStone(f) {
  f.clay(0.04, { cell: 0.022 }, () => {
    f.stone([0, 0.2, 0], [0.6, 0.44, 0.5], '#a79cc2', { seed: 6, soft: 0.14 }).stone([0.4, 0.08, 0.2], [0.3, 0.24, 0.28], '#9186ad', { seed: 9, soft: 0.14 }).slice([0, -1, 0], 0);
  });
  f.cyl([-0.05, 0.3, 0], 0.05, 0.04, 1.5, WOOD_D);
  f.ball([-0.05, 1.84, 0], 0.08, GOLD, { finish: 'metal' });
  f.plate([0.0, 1.34, 0], [[0, 0.36], [0.8, 0.3], [0.58, 0.04], [0.8, -0.26], [0, -0.3]], 0.08, RED, { r: 0.03 });
  f.ball([0.26, 1.38, 0.05], [0.13, 0.13, 0.03], GOLD, { finish: 'metal' });
}
