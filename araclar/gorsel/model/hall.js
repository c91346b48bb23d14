// The hall in which a companion is chosen: a round pedestal under a great window at night.
import * as THREE from 'three';
import { GOLD, RED, NAVY } from './palette.js';
import { banner } from './buildings.js';

const TAU = Math.PI * 2;
/** The pedestal's top lies at the origin; its radius is 1.6. o.wide: pedestal at the left, calm wall at the right. */
export function hall(f, o = {}) {
  const stone = '#7f7bb4', dark = '#565394', floor = '#4c4c8e', Y = -0.62, m = { finish: 'metal' };
  f.box([0, Y - 0.1, -2], [30, 0.2, 16], floor, { r: 0.02 });
  const tile = [];
  for (let i = -14; i < 15; i++)
    for (let j = -6; j < 7; j++) tile.push({ at: [i * 1.02 + (j % 2) * 0.5, Y, j * 1.02], s: [0.97, 0.05, 0.97], c: (i + j) % 2 ? '#5a5aa2' : '#52529a' });
  f.many(new THREE.BoxGeometry(1, 1, 1), tile);

  // pedestal
  f.turn([0, Y, 0], [[0, 0], [2.08, 0], [2.04, 0.16], [1.82, 0.2], [1.78, 0.44], [1.66, 0.5], [1.6, 0.62], [0, 0.62]], '#b9b4e2', { r: 0.04, seg: 96 });
  f.ring([0, Y + 0.17, 0], 2.0, 0.05, GOLD, { rot: [Math.PI / 2, 0, 0], ...m });
  f.ring([0, -0.012, 0], 1.56, 0.05, GOLD, { rot: [Math.PI / 2, 0, 0], ...m });
  f.ring([0, -0.005, 0], 1.1, 0.022, '#ffe6a8', { rot: [Math.PI / 2, 0, 0], glow: 0.4 });
  for (let i = 0; i < 16; i++) {
    const a = (i / 16) * TAU;
    f.ball([Math.cos(a) * 1.81, Y + 0.32, Math.sin(a) * 1.81], 0.07, i % 2 ? '#6fb4ff' : '#ffd77a', { glow: 0.7 });
  }

  // back wall with a window to the night
  const z = -4.6;
  f.box([0, 3.4, z - 0.4], [34, 9.4, 0.4], dark, { r: 0.02 });
  const arch = (w, h) => {
    const p = [[-w / 2, 0], [w / 2, 0], [w / 2, h - w / 2]];
    for (let i = 1; i < 16; i++) {
      const a = (i / 16) * Math.PI;
      p.push([(Math.cos(a) * w) / 2, h - w / 2 + (Math.sin(a) * w) / 2]);
    }
    p.push([-w / 2, h - w / 2]);
    return p;
  };
  const pane = (x, w, h, moon) =>
    f.at([x, 0.2, z], null, 1, () => {
      f.plate([0, -0.16, 0], arch(w + 0.5, h + 0.34), 0.3, stone, { r: 0.06 });
      f.plate([0, 0, 0.1], arch(w, h), 0.2, '#2b58c4', { r: 0.02, glow: 0.55 });
      if (moon) {
        f.ball([w * 0.12, h * 0.66, 0.22], [0.56, 0.56, 0.02], '#fff6d8', { glow: 1 });
        f.ball([w * 0.02, h * 0.7, 0.24], [0.48, 0.48, 0.02], '#2b58c4', { glow: 0.55 });
      }
      for (let i = 0; i < 9; i++) f.ball([Math.sin(i * 5.1) * w * 0.38, h * (0.2 + ((i * 0.37) % 0.62)), 0.22], 0.035, '#fff', { glow: 1 });
      f.box([0, h * 0.45, 0.24], [0.09, h * 0.9, 0.06], stone, { r: 0.02 });
      for (const y of [0.3, 0.62]) f.box([0, h * y, 0.24], [w, 0.09, 0.06], stone, { r: 0.02 });
    });
  pane(0, 2.6, 4.6, 1);
  for (const x of o.wide ? [-4.2, 4.2] : [-4.2, 4.2]) pane(x, 1.5, 3.6);
  for (const s of [1, -1]) {
    for (const [x, zz] of [[2.35, -3.7], [6.2, -3.7]])
      f.at([s * x, Y, zz], null, 1, () => {
        f.turn([0, 0, 0], [[0, 0], [0.52, 0], [0.5, 0.22], [0.36, 0.36], [0.32, 4.9], [0.5, 5.1], [0.5, 5.4], [0, 5.4]], stone, { r: 0.05, seg: 40 });
        f.ring([0, 0.5, 0], 0.37, 0.05, GOLD, { rot: [Math.PI / 2, 0, 0], ...m });
        f.ring([0, 4.86, 0], 0.36, 0.05, GOLD, { rot: [Math.PI / 2, 0, 0], ...m });
        banner(f, [0, 3.7, 0.42], 0.62, 1.3, x < 3 ? RED : NAVY);
      });
    // braziers
    f.at([s * 2.75, Y, -1.5], null, 1, () => {
      f.cyl([0, 0, 0], 0.22, 0.09, 0.16, '#6a5a3a', m);
      f.cyl([0, 0.1, 0], 0.07, 0.07, 1.1, GOLD, m);
      f.turn([0, 1.15, 0], [[0, 0], [0.16, 0.02], [0.34, 0.24], [0.28, 0.24], [0, 0.12]], GOLD, { r: 0.03, ...m });
      f.ball([0, 1.5, 0], [0.2, 0.28, 0.2], '#ff9a2e', { glow: 1 });
      f.ball([0, 1.56, 0.05], [0.11, 0.2, 0.11], '#ffe79a', { glow: 1 });
    });
  }
}
