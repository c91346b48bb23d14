// Everyday things that stand for a feature: icons are put together from them. About 1 unit high, seen from the front (+z).
import * as THREE from 'three';
import { gear } from './gear.js';
import { CREAM, GOLD, GOLD_D, IRON, RED, ROOF, RUST, STEEL, WOOD, WOOD_D } from './palette.js';

const m = { finish: 'metal' };
const arc = (r, a0, a1, n = 12) => Array.from({ length: n + 1 }, (_, i) => [Math.cos(a0 + ((a1 - a0) * i) / n) * r, Math.sin(a0 + ((a1 - a0) * i) / n) * r]);

export function sword(f) {
  f.plate([0, 0.16, 0], [[-0.1, -0.34], [0.1, -0.34], [0.115, 0.4], [0, 0.6], [-0.115, 0.4]], 0.09, '#cfdbf8', { r: 0.035, ...m });
  f.box([0, 0.1, 0.045], [0.035, 0.6, 0.02], '#8fa3d0', { r: 0.01 });
  f.box([0, -0.22, 0], [0.5, 0.12, 0.14], GOLD, { r: 0.055, ...m });
  f.cyl([0, -0.5, 0], 0.06, 0.06, 0.26, '#8c3a2a');
  f.ball([0, -0.54, 0], 0.095, GOLD, m);
  f.ball([0, -0.22, 0.075], 0.065, RED, { finish: 'gloss' });
}
/** Thick arrow head and chevrons, all pointing up. */
const chevron = (w, h, t) => [[0, h], [w, 0], [w, -t], [0, h - t], [-w, -t], [-w, 0]];

const spikes = (n, R, r) => Array.from({ length: 2 * n }, (_, i) => [Math.sin((i * Math.PI) / n) * (i % 2 ? r : R), Math.cos((i * Math.PI) / n) * (i % 2 ? r : R)]);
function bust(f, c) {
  f.ball([0, 0.26, 0], [0.24, 0.26, 0.22], '#ffd2a0', { seg: 48 });
  f.clay(0.05, { cell: 0.018 }, () => {
    f.ell([0, -0.36, 0], [0.42, 0.36, 0.26], c);
    f.slice([0, -1, 0], 0.42);
  });
  f.clay(0.03, { cell: 0.016 }, () => {
    f.ell([0, 0.32, -0.03], [0.27, 0.27, 0.25], '#5a3426');
    f.ell([0, 0.16, 0.26], [0.2, 0.24, 0.24], '#5a3426', { cut: true });
  });
  for (const s of [1, -1]) {
    f.ball([s * 0.085, 0.23, 0.205], [0.04, 0.058, 0.03], '#2a1c3a', { finish: 'gloss' });
    f.ball([s * 0.085 - 0.012, 0.252, 0.232], 0.014, '#ffffff', { glow: 0.9 });
  }
}
const SIGN = {
  kilic: (f) => f.at([0, 0, 0], [0, 0, -0.75], 1, () => sword(f)),
  kiliclar(f) {
    f.at([0, 0, -0.06], [0, 0, 0.75], 1, () => sword(f));
    f.at([0, 0, 0.06], [0, 0, -0.75], 1, () => sword(f));
  },
  birlik(f) {
    f.at([0, -0.02, -0.3], [0, 0, 0.8], 1.15, () => sword(f));
    f.at([0, -0.02, -0.22], [0, 0, -0.8], 1.15, () => sword(f));
    f.at([0, 0.02, 0.1], [0, 0, 0], 0.86, () => gear(f, { kind: 'migfer', t: 4 }));
  },
  /** Market stall under a striped awning. */
  tezgah(f) {
    for (const x of [-0.48, 0.48]) for (const z of [-0.2, 0.24]) f.cyl([x, -0.5, z], 0.05, 0.05, 0.9, WOOD_D);
    f.box([0, -0.3, 0.06], [1.1, 0.4, 0.5], WOOD, { r: 0.05 });
    for (const x of [-0.3, 0, 0.3]) f.box([x, -0.3, 0.32], [0.05, 0.34, 0.03], WOOD_D, { r: 0.015 });
    f.box([0, -0.08, 0.08], [1.2, 0.08, 0.62], '#e0995a', { r: 0.035 });
    for (let i = 0; i < 7; i++) {
      const [x, c] = [(i - 3) * 0.19, i % 2 ? CREAM : RED];
      f.at([x, 0.42, 0.12], [0.62, 0, 0], 1, () => f.box([0, 0, 0], [0.192, 0.09, 0.62], c, { r: 0.02 }));
      f.ball([x, 0.235, 0.38], [0.096, 0.1, 0.045], c);
    }
    f.box([0, 0.59, -0.14], [1.36, 0.08, 0.1], GOLD, { r: 0.035, ...m });
    for (const [x, c, r] of [[-0.36, '#3f9bff', 0.1], [-0.18, '#ff5a7a', 0.085], [0.02, '#58d06a', 0.1]])
      f.add(new THREE.IcosahedronGeometry(r, 0), c, { at: [x, 0.04, 0.24], rot: [0.4, x * 9, 0], finish: 'gloss', flat: 1, glow: 0.15 });
    f.ball([0.32, 0.05, 0.2], [0.14, 0.13, 0.12], '#e8b25e').ring([0.32, 0.13, 0.2], 0.06, 0.025, WOOD_D, { rot: [1.57, 0, 0] });
  },
  /** Leather bag with a flap and a gold buckle. */
  canta(f) {
    f.ring([0, 0.3, -0.06], 0.26, 0.05, '#8a4a24', { arc: Math.PI });
    f.clay(0.06, { cell: 0.02 }, () => {
      f.ell([0, -0.12, 0], [0.52, 0.42, 0.26], '#c4692f');
      f.ell([0, -0.3, 0.02], [0.54, 0.24, 0.28], '#c4692f');
    });
    f.clay(0.03, { cell: 0.018 }, () => {
      f.ell([0, 0.1, 0.02], [0.53, 0.3, 0.3], '#e58a3e').ell([0, -0.06, 0.06], [0.4, 0.22, 0.275], '#e58a3e');
      f.slice([0, -1, 0], 0.24);
    });
    for (const x of [-0.28, 0.28]) {
      f.box([x, -0.06, 0.3], [0.1, 0.42, 0.05], '#8a4a24', { r: 0.02 });
      f.box([x, -0.14, 0.33], [0.17, 0.14, 0.05], GOLD, { r: 0.04, ...m });
    }
    f.ball([0, 0.04, 0.33], [0.12, 0.12, 0.06], GOLD, m).ball([0, 0.04, 0.37], [0.065, 0.065, 0.05], '#3f9bff', { finish: 'gloss' });
  },
  /** Letter with a seal. */
  mektup(f) {
    f.box([0, 0, 0], [1.14, 0.8, 0.12], '#fff0cf', { r: 0.05 });
    f.plate([0, 0, 0.035], [[-0.55, 0.37], [0.55, 0.37], [0.05, -0.07], [-0.05, -0.07]], 0.1, '#ffdf9e', { r: 0.03 });
    for (const s of [1, -1]) f.tube([[s * 0.53, -0.35, 0.06], [s * 0.16, -0.02, 0.07]], 0.012, '#e0ab66');
    f.ball([0, -0.06, 0.1], [0.2, 0.2, 0.07], '#c4243f', { finish: 'gloss', seg: 40 });
    f.ball([0, -0.06, 0.145], [0.13, 0.13, 0.04], '#ee4a5f', { finish: 'gloss', seg: 40 });
  },
  /** Brass spyglass. */
  durbun(f) {
    f.at([0, 0, 0], [0, 0, -0.72], 1, () => {
      f.turn([0, -0.66, 0], [[0, 0], [0.13, 0], [0.13, 0.38], [0, 0.38]], GOLD, { r: 0.03, ...m });
      f.turn([0, -0.34, 0], [[0, 0], [0.17, 0], [0.17, 0.42], [0, 0.42]], '#3f6fe0', { r: 0.03 });
      f.turn([0, 0.02, 0], [[0, 0], [0.21, 0], [0.25, 0.56], [0, 0.56]], GOLD, { r: 0.03, ...m });
      for (const [y, r] of [[-0.68, 0.16], [-0.36, 0.19], [0.02, 0.235], [0.5, 0.285]]) f.cyl([0, y, 0], r, r, 0.11, GOLD_D, { r: 0.035, ...m });
      f.ball([0, 0.6, 0], [0.24, 0.09, 0.24], '#8fe0ff', { finish: 'gloss', glow: 0.3, seg: 40 });
    });
  },
  /** Pin of a map. */
  konum(f) {
    f.turn([0, -0.62, 0], [[0, 0], [0.05, 0.03], [0.36, 0.62], [0.44, 0.86], [0.36, 1.12], [0.16, 1.26], [0, 1.28]], RED, { r: 0.12, finish: 'gloss' });
    f.ball([0.12, 0.24, 0.3], [0.2, 0.2, 0.16], '#fff6ea', { seg: 40 });
  },
  yasak(f) {
    f.ring([0, 0, 0], 0.46, 0.085, RED, { finish: 'gloss' });
    f.box([0, 0, 0], [0.88, 0.15, 0.14], RED, { r: 0.05, rot: [0, 0, -0.785], finish: 'gloss' });
  },
  /** Barrel full of lava. */
  varil(f) {
    f.turn([0, -0.5, 0], [[0, 0], [0.34, 0], [0.44, 0.3], [0.44, 0.56], [0.36, 0.84], [0, 0.84]], WOOD, { r: 0.06 });
    for (const [y, r] of [[-0.42, 0.375], [-0.18, 0.45], [0.06, 0.45], [0.27, 0.39]]) f.ring([0, y, 0], r, 0.04, GOLD, { rot: [1.57, 0, 0], ...m });
    f.ball([0, 0.33, 0], [0.33, 0.11, 0.33], '#ff7a1e', { glow: 0.8 });
    f.ball([-0.06, 0.4, 0.06], [0.19, 0.07, 0.17], '#ffd35a', { glow: 0.9 });
    for (const [x, y0, y1, r] of [[0.2, 0.34, -0.1, 0.085], [-0.14, 0.34, 0.16, 0.075]]) {
      const z = 0.36 + r * 0.5;
      f.tube([[x, y0, z - 0.14], [x, y0 - 0.1, z + 0.03], [x, y1, z + 0.07]], r, '#ff8a22', { glow: 0.7 });
      f.ball([x, y1, z + 0.07], r * 1.08, '#ff8a22', { glow: 0.7 });
    }
  },
  /** Ring of stone with light turning in it. */
  gecit(f, { tas = ['#9c8fc4', '#b3a7d4'] }) {
    for (let i = 0; i < 10; i++) {
      const a = (i / 10) * Math.PI * 2 + 0.1;
      f.box([Math.cos(a) * 0.46, Math.sin(a) * 0.46, 0], [0.24, 0.285, 0.26], tas[i % 2], { r: 0.06, rot: [0, 0, a] });
    }
    f.ball([0, 0, -0.06], [0.4, 0.4, 0.07], '#2458d8', { glow: 0.3, seg: 48 });
    for (let k = 0; k < 3; k++) {
      const p = Array.from({ length: 14 }, (_, i) => [Math.cos(k * 2.094 + i * 0.3) * (0.36 - i * 0.026), Math.sin(k * 2.094 + i * 0.3) * (0.36 - i * 0.026), 0.05]);
      f.tube(p, 0.042, k ? '#7fe3ff' : '#e6fbff', { glow: 0.55 });
    }
    for (const a of [1.57, 3.67, 5.76]) f.ball([Math.cos(a) * 0.47, Math.sin(a) * 0.47, 0.13], [0.075, 0.075, 0.05], GOLD, m);
  },
  /** War banner on its pole. */
  sancak(f) {
    f.cyl([-0.4, -0.62, 0], 0.05, 0.045, 1.26, WOOD_D);
    f.ball([-0.4, 0.68, 0], 0.085, GOLD, m);
    f.plate([-0.36, 0.12, 0], [[0, 0.44], [0.98, 0.38], [0.76, 0.06], [0.98, -0.3], [0, -0.34]], 0.1, RED, { r: 0.04 });
    f.plate([-0.36, 0.12, 0.03], [[0, 0.44], [0.12, 0.43], [0.12, -0.34], [0, -0.34]], 0.1, GOLD, { r: 0.03, ...m });
    const star = Array.from({ length: 10 }, (_, i) => [Math.cos((i * Math.PI) / 5 + 1.57) * (i % 2 ? 0.09 : 0.2), Math.sin((i * Math.PI) / 5 + 1.57) * (i % 2 ? 0.09 : 0.2)]);
    f.plate([0.12, 0.15, 0.07], star, 0.06, '#ffcf4a', { r: 0.02, ...m });
  },
  kalkan(f, { c = '#2f66e0', hi = '#5a92ff' }) {
    const o = (k) => [[0, 0.5], [0.2, 0.43], [0.43, 0.42], [0.43, 0.02], [0.3, -0.3], [0, -0.54], [-0.3, -0.3], [-0.43, 0.02], [-0.43, 0.42], [-0.2, 0.43]].map(([x, y]) => [x * k, y * k]);
    f.plate([0, 0, 0], o(1), 0.16, GOLD, { r: 0.06, ...m });
    f.plate([0, 0, 0.07], o(0.78), 0.1, c, { r: 0.045 });
    f.plate([0, 0, 0.09], o(0.78).filter(([x]) => x <= 0), 0.08, hi, { r: 0.02 });
  },
  /** Builder's helmet. */
  baret(f) {
    f.clay(0.03, { cell: 0.018 }, () => {
      f.ell([0, -0.08, 0], [0.44, 0.46, 0.46], '#ffb62a').slice([0, -1, 0], 0.14);
      f.ell([0, -0.16, 0.12], [0.56, 0.07, 0.52], '#ff9d1e');
    });
    for (const x of [-0.18, 0, 0.18]) f.ring([x, -0.08, 0], x ? 0.43 : 0.47, 0.045, '#ffd668', { arc: Math.PI, rot: [0, Math.PI / 2, 0] });
  },
  cekic(f) {
    f.at([0, 0, 0], [0, 0, -0.7], 1, () => {
      f.cyl([0, -0.64, 0], 0.075, 0.065, 0.96, WOOD, { r: 0.03 });
      f.box([0, 0.34, 0], [0.78, 0.34, 0.34], STEEL, { r: 0.07, ...m });
      for (const x of [-0.34, 0.34]) f.box([x, 0.34, 0], [0.13, 0.4, 0.4], GOLD, { r: 0.05, ...m });
    });
  },
  /** Arrows: up twice, left twice, and one that turns back. */
  ok(f, { yon = 'ust', c = '#3fbf4d' }) {
    if (yon === 'don') {
      f.ring([0.04, -0.06, 0], 0.32, 0.1, c, { arc: Math.PI * 1.35, rot: [0, 0, -1.9] });
      f.plate([-0.3, 0.16, 0], [[-0.34, 0], [0.06, 0.34], [0.16, -0.3]], 0.2, c, { r: 0.05 });
      return;
    }
    f.at([0, 0, 0], [0, 0, yon === 'sol' ? Math.PI / 2 : yon === 'sag' ? -Math.PI / 2 : 0], 1, () => {
      for (const y of [-0.26, 0.16]) f.plate([0, y, 0], chevron(0.44, 0.36, 0.24), 0.2, y < 0 ? c : c, { r: 0.05 });
    });
  },
  tik: (f) => f.plate([0, 0, 0], [[-0.5, 0], [-0.32, 0.18], [-0.12, -0.02], [0.34, 0.46], [0.52, 0.28], [-0.12, -0.38]], 0.2, '#37b84a', { r: 0.06 }),
  carpi(f) {
    for (const s of [1, -1]) f.box([0, 0, 0], [1.16, 0.28, 0.24], RED, { r: 0.09, rot: [0, 0, s * 0.785], finish: 'gloss' });
  },
  /** Card of honoured players. */
  kart(f) {
    f.box([0, 0, 0], [1.2, 0.82, 0.1], GOLD, { r: 0.045, ...m });
    f.box([0, 0, 0.03], [1.06, 0.68, 0.09], '#6a2fc0', { r: 0.04 });
    f.plate([0, -0.02, 0.09], [[-0.28, -0.2], [0.28, -0.2], [0.36, 0.2], [0.16, 0.04], [0, 0.28], [-0.16, 0.04], [-0.36, 0.2]], 0.07, '#ffcf4a', { r: 0.02, ...m });
    for (const [x, y, c] of [[-0.36, 0.2, RED], [0, 0.29, '#3f9bff'], [0.36, 0.2, RED]]) f.ball([x, y, 0.1], 0.055, c, { finish: 'gloss' });
  },
  /** Paw print. */
  pati(f, { c = '#fff3d8' }) {
    f.clay(0.09, { cell: 0.02 }, () => {
      f.ell([0, -0.2, 0], [0.3, 0.24, 0.13], c);
      for (const s of [1, -1]) f.ell([s * 0.16, -0.28, 0], [0.17, 0.17, 0.12], c);
    });
    for (const [x, y, r, a] of [[-0.44, 0.02, 0.13, 0.4], [-0.17, 0.29, 0.145, 0.12], [0.17, 0.29, 0.145, -0.12], [0.44, 0.02, 0.13, -0.4]]) f.ball([x, y, 0], [r, r * 1.35, 0.12], c, { rot: [0, 0, a], seg: 32 });
  },
  /** Horn that calls an army home. */
  boru(f) {
    const p = arc(0.42, 3.5, 6.1, 10);
    f.clay(0.02, { cell: 0.016 }, () => p.slice(1).forEach(([x, y], i) => f.limb([[p[i][0], p[i][1] + 0.2, 0], [x, y + 0.2, 0]], [0.06 + i * 0.017, 0.077 + i * 0.017], '#f6e3c2')));
    const [ex, ey] = p[10];
    f.at([ex + 0.01, ey + 0.24, 0], [0, 0, -0.15], 1, () => f.turn([0, 0, 0], [[0, 0], [0.22, 0], [0.28, 0.12], [0.2, 0.12], [0, 0.02]], GOLD, { r: 0.03, ...m }));
    for (const i of [2, 5, 7]) f.ball([p[i][0], p[i][1] + 0.2, 0], 0.09 + i * 0.0175, GOLD, m);
  },
  /** Busts: one, or a group with its first in front. */
  kisi: (f, { c = '#3f8bff' }) => bust(f, c),
  kisiler(f) {
    f.at([-0.36, 0.05, -0.3], null, 0.82, () => bust(f, '#ffb52e'));
    f.at([0.36, 0.05, -0.3], null, 0.82, () => bust(f, '#37ab4c'));
    f.at([0, -0.08, 0.1], null, 0.98, () => bust(f, '#3f8bff'));
  },
  ikili(f) {
    f.at([0.3, 0.07, -0.2], null, 0.92, () => bust(f, '#ffb52e'));
    f.at([-0.2, -0.05, 0.12], null, 1, () => bust(f, '#ff5a6a'));
  },
  /** Folded paper that flies to the right. */
  gonder(f) {
    f.plate([0, 0, 0], [[-0.56, 0.42], [0.62, 0.02], [-0.2, -0.06]], 0.1, '#ffffff', { r: 0.03 });
    f.plate([0, 0, 0], [[-0.56, -0.46], [0.62, 0], [-0.2, -0.06]], 0.1, '#cfe0ff', { r: 0.03 });
    f.plate([0, 0, 0.05], [[-0.42, 0.02], [0.5, 0.02], [-0.2, -0.1]], 0.06, '#9dbcf2', { r: 0.015 });
  },
  noktalar(f) {
    for (const x of [-0.42, 0, 0.42]) f.ball([x, 0, 0], 0.18, GOLD, m);
  },
  izgara(f) {
    for (const x of [-0.38, 0, 0.38]) for (const y of [-0.38, 0, 0.38]) f.box([x, y, 0], [0.28, 0.28, 0.2], x + y > 0.1 ? '#ffc23e' : GOLD, { r: 0.09 });
  },
  /** Medal on its ribbon: c metal, d its rim. */
  madalya(f, { c, d, band = ROOF }) {
    for (const s of [1, -1]) {
      f.plate([0, 0, -s * 0.02], [[s * 0.02, -0.02], [s * 0.26, -0.02], [s * 0.5, 0.62], [s * 0.16, 0.62]], 0.07, band, { r: 0.02 });
      f.plate([0, 0, -s * 0.02 + 0.015], [[s * 0.1, -0.02], [s * 0.18, -0.02], [s * 0.39, 0.62], [s * 0.27, 0.62]], 0.07, CREAM, { r: 0.015 });
    }
    f.ball([0, -0.22, 0.1], [0.46, 0.46, 0.13], d, { ...m, seg: 64 });
    f.ball([0, -0.22, 0.16], [0.37, 0.37, 0.1], c, { ...m, seg: 64 });
    f.plate([0, -0.23, 0.27], spikes(5, 0.25, 0.115), 0.06, '#fffdf4', { r: 0.02, glow: 0.25 });
  },
  /** Plain arrow to the right, or to the left. */
  duzok(f, { c = '#fff6ea', sol }) {
    f.at([0, 0, 0], [0, 0, sol ? Math.PI : 0], 1, () => f.plate([0, 0, 0], [[-0.5, 0.15], [0.02, 0.15], [0.02, 0.42], [0.52, 0], [0.02, -0.42], [0.02, -0.15], [-0.5, -0.15]], 0.22, c, { r: 0.06 }));
  },
  arti(f) {
    const arm = (w, t, z, c) => { f.box([0, 0, z], [w, t, 0.16], c, { r: 0.06 }); f.box([0, 0, z], [t, w, 0.16], c, { r: 0.06 }); };
    arm(1.12, 0.5, 0, '#fff6ea');
    arm(0.94, 0.3, 0.08, '#2fae44');
  },
  /** Two arrows round a coin. */
  takas(f) {
    f.ball([0, 0, 0], [0.27, 0.27, 0.11], GOLD, { ...m, seg: 48 });
    f.ball([0, 0, 0.05], [0.19, 0.19, 0.08], '#ffd35a', { ...m, seg: 48 });
    for (const [s, c] of [[0, '#37b84a'], [Math.PI, '#3f8bff']])
      f.at([0, 0, 0], [0, 0, s], 1, () => {
        f.tube(arc(0.47, 0.35, 2.55, 14).map(([x, y]) => [x, y, 0]), 0.085, c);
        f.at([0.47 * Math.cos(0.3), 0.47 * Math.sin(0.3), 0], [0, 0, 0.3 + Math.PI], 1, () => f.plate([0, 0.02, 0], [[-0.21, -0.02], [0.21, -0.02], [0, 0.3]], 0.19, c, { r: 0.04 }));
      });
  },
  /** Stroke through what is switched off. */
  cizik(f) {
    f.box([0, 0, 0], [1.3, 0.25, 0.12], '#fff6ea', { r: 0.05, rot: [0, 0, 0.785] });
    f.box([0, 0, 0.05], [1.24, 0.15, 0.14], RED, { r: 0.05, rot: [0, 0, 0.785], finish: 'gloss' });
  },
};
/** Heap of iron ore, rust round bright steel: stands on the map and, very small, before every amount of iron. */
export function ore(f) {
  const T = [RUST[0], RUST[1], IRON, RUST[2]];
  const lump = (x, y, z, r, i) =>
    f.clay(0.02, { cell: 0.022, finish: 'metal' }, () => {
      f.stone([x, y, z], [r, r * 0.92, r], T[i % 4], { seed: 3 + i * 2, soft: 0.16, n: 11 });
      f.slice([0, -1, 0], 0);
    });
  [[-0.78, 0.2, 0, 0.32], [-0.26, 0.22, 0.3, 0.38], [0.32, 0.22, 0.28, 0.37], [0.8, 0.2, 0, 0.32], [-0.48, 0.56, -0.06, 0.37], [0.5, 0.56, -0.08, 0.37], [0, 0.62, 0.04, 0.4], [0.02, 1.04, -0.06, 0.38], [0, 0.3, -0.3, 0.4]].forEach((q, i) =>
    lump(...q, i),
  );
}
export const sign = (f, a) => SIGN[a.code](f, a);
