// Building sites of the courtyard: a plot that waits for its house, and one that grows inside its scaffolding.
import { GOLD, RED, STEEL, STONE, STONE_D, WOOD, WOOD_D } from './palette.js';
import { rnd } from './nature.js';

const [W, D] = [0.74, 0.52]; // half of the plot
const CORNERS = [[-W, -D], [W, -D], [W, D], [-W, D]];
const EARTH = ['#c48a52', '#d9a468'];

function earth(f) {
  const R = rnd(5),
    rim = Array.from({ length: 40 }, (_, i) => {
      const a = (i / 40) * Math.PI * 2,
        k = (Math.abs(Math.cos(a)) ** 4 + Math.abs(Math.sin(a)) ** 4) ** -0.25 + 0.03 * Math.sin(a * 5 + 1);
      return [Math.cos(a) * k * W * 1.06, Math.sin(a) * k * D * 1.08];
    });
  f.plate([0, 0.015, 0], rim, 0.05, EARTH[0], { rot: [-Math.PI / 2, 0, 0], r: 0.02 });
  for (let i = 0; i < 7; i++) f.ball([(R() - 0.5) * 1.1, 0.03, (R() - 0.5) * 0.76], [0.1 + R() * 0.12, 0.035, 0.07 + R() * 0.08], EARTH[1]);
}
function planks(f, at, turn, n = 5) {
  const R = rnd(3);
  f.at(at, [0, turn, 0], 1, () => {
    for (let i = 0; i < n; i++) f.box([(R() - 0.5) * 0.06, 0.035 + Math.floor(i / 3) * 0.065, ((i % 3) - 1 + (i > 2 ? 0.5 : 0)) * 0.125], [0.66, 0.055, 0.11], i % 2 ? '#e0a260' : '#cf8a4a', { r: 0.014, rot: [0, (R() - 0.5) * 0.1, 0] });
  });
}
function blocks(f, [x, z]) {
  for (const [a, y, b, t] of [[0, 0.08, 0, 0.1], [0.24, 0.08, 0.05, -0.15], [0.1, 0.23, 0.02, 0.35]]) f.box([x + a, y, z + b], [0.21, 0.15, 0.16], t > 0.2 ? STONE : STONE_D, { r: 0.03, rot: [0, t, 0] });
}
/** A heap of sand with the spade in it. */
function sand(f, [x, z]) {
  f.clay(0.06, { cell: 0.024 }, () => {
    f.ell([x, 0, z], [0.2, 0.17, 0.16], '#f2cf8a');
    f.ell([x + 0.13, 0, z + 0.05], [0.13, 0.1, 0.11], '#f2cf8a');
    f.slice([0, -1, 0], 0);
  });
  f.at([x, 0.12, z], [0.15, 0, 0.3], 1, () => {
    f.cyl([0, 0, 0], 0.022, 0.022, 0.4, WOOD);
    f.cyl([0, 0.4, 0], 0.03, 0.03, 0.05, WOOD_D);
    f.box([0, 0.02, 0], [0.13, 0.12, 0.03], STEEL, { r: 0.02, finish: 'metal' });
  });
}
/** A board on two posts with a hammer of gold. */
function notice(f, [x, z]) {
  f.at([x, 0, z], [0, 0.12, 0], 1, () => {
    for (const s of [1, -1]) f.cyl([s * 0.15, 0, 0], 0.035, 0.03, 0.5, WOOD_D);
    f.box([0, 0.37, 0.03], [0.5, 0.3, 0.06], '#e0a260', { r: 0.03 });
    f.at([0, 0.37, 0.08], [0, 0, -0.6], 1, () => {
      f.box([0, -0.03, 0], [0.045, 0.22, 0.03], WOOD_D, { r: 0.01 });
      f.box([0, 0.08, 0.01], [0.17, 0.08, 0.05], GOLD, { r: 0.015, finish: 'metal' });
    });
  });
}
function plot(f) {
  earth(f);
  for (const [x, z] of CORNERS) {
    f.cyl([x, 0, z], 0.045, 0.04, 0.3, WOOD);
    f.cyl([x, 0.28, z], 0.052, 0.03, 0.06, RED);
  }
  CORNERS.forEach(([x, z], i) => {
    const [u, v] = CORNERS[(i + 1) % 4];
    f.tube([[x, 0.24, z], [(x + u) / 2, 0.17, (z + v) / 2], [u, 0.24, v]], 0.014, '#fff1d6', { n: 12 });
  });
  planks(f, [-0.3, 0.02, 0.24], 0.2);
  blocks(f, [0.28, 0.2]);
  sand(f, [0.34, -0.2]);
  notice(f, [-0.26, -0.1]);
}
function scaffold(f) {
  earth(f);
  f.box([0, 0.05, 0], [1.26, 0.12, 0.86], STONE_D, { r: 0.04 });
  const R = rnd(8);
  // walls that have grown unevenly
  for (const [x, z, n, turn] of [[-0.45, 0.28, 3, 0], [0.45, 0.28, 2, 0], [-0.45, -0.28, 4, 0], [0, -0.28, 4, 0], [0.45, -0.28, 3, 0], [0.54, 0, 2, 1.57]])
    for (let i = 0; i < n; i++) f.box([x, 0.19 + i * 0.155, z], [0.42, 0.145, 0.17], R() > 0.5 ? STONE : STONE_D, { r: 0.03, rot: [0, turn, 0] });
  for (const z of [0.5, -0.46]) {
    for (const x of [-0.7, 0, 0.7]) f.cyl([x, 0, z], 0.036, 0.032, 1.16, WOOD);
    for (const y of [0.5, 0.98]) f.tube([[-0.78, y, z], [0.78, y, z]], 0.028, WOOD_D, { n: 4 });
  }
  for (const [y, x, w] of [[0.54, -0.02, 1.46], [1.02, -0.36, 0.78]]) f.box([x, y, 0.44], [w, 0.045, 0.2], '#e0a260', { r: 0.015 });
  for (const s of [1, -1]) f.cyl([0.34 + s * 0.085, 0, 0.72], 0.02, 0.02, 0.72, WOOD_D, { rot: [-0.3, 0, 0] });
  for (let i = 1; i < 6; i++) f.box([0.34, i * 0.115, 0.72 - i * 0.036], [0.17, 0.025, 0.025], WOOD, { r: 0.008 });
  planks(f, [-0.34, 0, 0.74], 0.1, 3);
  f.box([-0.5, 1.11, 0.44], [0.2, 0.13, 0.15], STONE, { r: 0.03, rot: [0, 0.2, 0] });
}
export const SITE = { arsa: plot, iskele: scaffold };
