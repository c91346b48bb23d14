// What the open sea shows here and there: crags, small ships, leaping fish. Each stands in its own ring of light water.
import * as THREE from 'three';
import { rnd, rock } from './nature.js';
import { GOLD, WOOD, WOOD_D } from './palette.js';

const TAU = Math.PI * 2;

/** Light water and foam around whatever breaks the surface: a soft, wavy ring. */
function wash(f, R, rx, rz, foam = 0.12) {
  const [p, q] = [R() * TAU, R() * TAU],
    line = (k) => {
      const s = new THREE.Shape(
        Array.from({ length: 64 }, (_, i) => {
          const a = (i / 64) * TAU,
            r = k * (1 + 0.03 * Math.sin(2 * a + p) + 0.03 * Math.sin(5 * a + q));
          return new THREE.Vector2(Math.cos(a) * rx * r, Math.sin(a) * rz * r);
        }),
      );
      return new THREE.ShapeGeometry(s).rotateX(-Math.PI / 2);
    };
  f.add(line(1 + 2.1 * foam), '#7fd6f7', { at: [0, 0, 0], light: 1 });
  f.add(line(1 + foam), '#e9fbff', { at: [0, 0.01, 0], light: 1 });
  f.add(line(1), '#8fdcf8', { at: [0, 0.02, 0], light: 1 });
}

/** Crags in the surf, one with a gull. o.n: seed */
function crag(f, o) {
  const R = rnd(o.n * 83 + 11),
    c = ['#b3a3c4', '#a596b8', '#c4b5cf'],
    list = [[-0.35, -0.15, 0.62], [0.5, 0.05, 0.42], [0.02, 0.5, 0.27], [-1.02, 0.35, 0.2], [1.05, 0.42, 0.17]];
  wash(f, R, 1.3, 1.05);
  list.slice(0, 3 + o.n).forEach(([x, z, s], i) => rock(f, [x + (R() - 0.5) * 0.2, -0.04, z], s * (0.9 + R() * 0.25), c[i % 3], i * 7 + o.n));
  if (o.n !== 1) return;
  f.at([-0.35, 0.8, -0.05], null, 0.55, () => {
    f.clay(0.05, { cell: 0.02 }, () => {
      f.ell([0, 0.14, 0], [0.22, 0.15, 0.15], '#ffffff');
      f.ell([0.17, 0.34, 0], [0.11, 0.11, 0.1], '#ffffff');
      f.ell([-0.2, 0.17, 0], [0.16, 0.06, 0.1], '#9fb3cf');
    });
    f.cyl([0.25, 0.33, 0], 0.035, 0.01, 0.14, '#ffb02e', { rot: [0, 0, -Math.PI / 2] });
  });
}

/** A round little ship under full sail. o.c: colour of its stripes and its flag */
function ship(f, o) {
  const R = rnd(o.n * 29 + 4);
  wash(f, R, 1.12, 0.6);
  f.at([0, 0, 0], [0, 0.3, 0], 1, () => {
    f.clay(0.08, { cell: 0.028 }, () => {
      f.limb([[-0.92, 0.62, 0], [-0.52, 0.26, 0], [0.52, 0.26, 0], [0.98, 0.66, 0]], [0.09, 0.34, 0.34, 0.08], WOOD);
      f.ell([0, 0.6, 0], [0.62, 0.24, 0.26], WOOD_D, { cut: true });
      f.paint([0, 0.5, 0], [1.2, 0.07, 0.6], GOLD);
      f.slice([0, -1, 0], 0);
    });
    f.cyl([0, 0.2, 0], 0.06, 0.045, 1.75, WOOD_D);
    // the sail bellies in the wind, with two stripes
    f.clay(0.03, { cell: 0.024 }, () => {
      f.ell([0.02, 1.2, 0], [0.82, 0.78, 0.42], '#fff6e6');
      f.ell([0.02, 1.2, -0.24], [0.9, 0.86, 0.42], '#fff6e6', { cut: true });
      for (const y of [1.0, 1.4]) f.paint([0, y, 0.2], [1.2, 0.09, 0.6], o.c);
      f.slice([0, 1, 0], 1.62);
      f.slice([0, -1, 0], -0.8);
    });
    f.cyl([-0.62, 1.62, 0.06], 0.04, 0.04, 1.28, WOOD_D, { rot: [0, 0, -Math.PI / 2] });
    f.plate([0.02, 1.76, 0], [[0, 0], [-0.46, 0.12], [0, 0.24]], 0.03, o.c, { r: 0.01 });
  });
}

/** Two dolphins that leap out of the water. o.c: colour of their backs */
function fish(f, o) {
  const R = rnd(o.n * 61 + 2);
  for (const [x, z, s, lean] of [[-0.42, -0.12, 1, 0.22], [0.62, 0.46, 0.76, -0.12]])
    f.at([x, 0, z], null, s, () => {
      wash(f, R, 0.62, 0.3, 0.16);
      f.at([0, 0.16, 0], [0, 0, lean], 1, () => {
        f.clay(0.04, { cell: 0.02 }, () => {
          f.limb([[-0.56, 0, 0], [-0.36, 0.3, 0], [0, 0.46, 0], [0.32, 0.36, 0], [0.5, 0.2, 0]], [0.05, 0.13, 0.21, 0.19, 0.12], o.c);
          f.limb([[0.5, 0.18, 0], [0.68, 0.08, 0]], [0.08, 0.05], o.c, { k: 0.06 });
          f.limb([[-0.02, 0.6, 0], [-0.16, 0.78, 0]], [0.1, 0.03], o.c);
          for (const u of [1, -1]) f.limb([[-0.56, 0, 0], [-0.74, -0.02, u * 0.17]], [0.06, 0.04], o.c);
          f.limb([[0.14, 0.28, 0.14], [0.02, 0.06, 0.28]], [0.08, 0.03], o.c);
          f.paint([0.16, 0.16, 0.06], [0.52, 0.17, 0.3], '#fff6ea');
        });
        f.ball([0.4, 0.34, 0.14], 0.045, '#2a2233', { finish: 'gloss' });
      });
      const drop = [];
      for (let i = 0; i < 7; i++) {
        const a = (i / 7) * TAU + R();
        drop.push({ at: [Math.cos(a) * 0.5, 0.06 + 0.16 * R(), Math.sin(a) * 0.26], s: [0.04, 0.05, 0.04], c: '#effcff' });
      }
      f.many(new THREE.SphereGeometry(1, 8, 6), drop);
    });
}

const KIND = { crag, ship, fish };
/** o.kind crag|ship|fish */
export const sea = (f, o) => KIND[o.kind](f, o);
