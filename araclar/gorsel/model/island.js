// Islands: the one on the map, and the player's own from inside, whose pads, beds and walks lie on the layout of its window.
import * as THREE from 'three';
import { RoundedBoxGeometry } from 'three/examples/jsm/geometries/RoundedBoxGeometry.js';
import { castle } from './buildings.js';
import { noise, rnd, rock, tree } from './nature.js';
import { STONE_D, WOOD, WOOD_D } from './palette.js';

/** Centres in percent of the picture, widths in percent of its width; what stands there has its foot on the point. */
const UC = (xler, y, en) => xler.map((x) => [x, y, en]);
const DIK = {
  w: 1024,
  h: 1536,
  pad: [[50, 20, 26], [22.5, 21, 18], [77.1, 20.3, 13]],
  bed: [
    [...UC([30.5, 50, 69.3], 29.3, 12), ...UC([31.7, 50, 68.2], 37.8, 8.6)],
    [...UC([30, 50, 69.5], 45.9, 12), ...UC([31.7, 50, 68.4], 53.7, 8.6)],
    [...UC([29.3, 50, 70.5], 62.2, 12), ...UC([31.3, 50, 68.8], 70.3, 8.6)],
  ],
  walk: [[20, 40.4, 80, 40.4], [20, 56.4, 80, 56.4], [20, 74.9, 80, 74.9], [22, 24.8, 78, 24.8], [80, 24.8, 80, 74.9], [50, 74.9, 50, 88]],
  sign: [[16.5, 32.5], [15.8, 48.5], [15, 64.8]],
  land: [50, 49, 46, 38],
  pier: [50, 88, 97],
  tree: [[12, 26, 'palm'], [88, 27, 'round'], [90, 36, 'palm'], [9, 40, 'palm'], [91, 52, 'tall'], [8, 57, 'round'], [90, 66, 'palm'], [10, 73, 'pine'], [22, 81, 'palm'], [34, 84, 'round'], [66, 84, 'blossom'], [79, 81, 'palm'], [35, 14.5, 'pine'], [66, 14.5, 'pine'], [27, 15.5, 'blossom'], [74, 15, 'round']],
};
const YAN = {
  w: 1536,
  h: 1024,
  pad: [[50, 27, 22], [24.7, 28.5, 15], [75.2, 27, 8.5]],
  bed: [
    [...UC([14.3, 21.6, 29.4], 44.1, 6.1), ...UC([13.2, 20.9, 28.7], 59.4, 4.5)],
    [...UC([42.9, 50.4, 57.9], 44.1, 6.1), ...UC([42.4, 50.4, 58.4], 59.4, 4.5)],
    [...UC([71.5, 79, 86.3], 44.1, 6.1), ...UC([72.4, 80.2, 87.9], 59.4, 4.5)],
  ],
  walk: [[20, 68.5, 80, 68.5], [36.2, 36, 36.2, 68.5], [24, 36, 76, 36], [64.6, 36, 64.6, 68.5], [50, 68.5, 50, 84]],
  sign: [[21, 66.5], [50.2, 66.5], [79.5, 66.5]],
  land: [50, 48, 47, 37],
  pier: [50, 84, 98],
  tree: [[12, 31, 'palm'], [36.5, 20, 'pine'], [63.5, 20, 'blossom'], [86, 32, 'palm'], [7, 46, 'palm'], [93, 47, 'round'], [6.5, 60, 'round'], [94, 61, 'palm'], [13, 75, 'palm'], [25, 80, 'blossom'], [36, 82, 'palm'], [64, 82, 'round'], [76, 80, 'palm'], [88, 75, 'pine']],
};
/** Ground between the beds of iron, lava and silver. */
const TOPRAK = ['#a9a4bd', '#a8685a', '#c9d3de'];

export function isle(f, { wide = 0 }) {
  const L = wide ? YAN : DIK,
    U = 100, // picture pixels a unit; a unit of depth is 50, because the camera looks down 30 degrees
    px = ([x, y]) => [(x * L.w) / 100, (y * L.h) / 100],
    X = (x) => (x - L.w / 2) / U,
    Z = (y) => (y - L.h / 2) / 50,
    R = rnd(4);
  const pads = L.pad.map(([x, y, w]) => [...px([x, y]), (w * L.w) / 200]);
  const beds = L.bed.map((g) => g.map(([x, y, w]) => [...px([x, y]), (w * L.w) / 200]));
  const disc = (x, y, [a, b, r]) => Math.hypot(x - a, (y - b + r * 0.3) * 2) - r;
  const walks = L.walk.map(([a, b, c, d]) => [...px([a, b]), ...px([c, d])]);
  const walk = (x, y) =>
    Math.min(
      ...walks.map(([a, b, c, d]) => {
        const [dx, dy] = [c - a, (d - b) * 2],
          t = Math.max(0, Math.min(1, ((x - a) * dx + (y - b) * 2 * dy) / (dx * dx + dy * dy)));
        return Math.hypot(x - a - t * dx, (y - b) * 2 - t * dy) - L.w * (wide ? 0.013 : 0.021);
      }),
    );
  const [lx, ly, lw, lh] = [...px(L.land), (L.land[2] * L.w) / 100, (L.land[3] * L.h) / 100];
  /** 0 at the shore, 1 in the middle, below zero at sea; measured in shares of the island. */
  const shore = (x, y) => 1 - (Math.abs((x - lx) / lw) ** 3.2 + Math.abs((y - ly) / lh) ** 3.2) ** (1 / 3.2) + (noise(x / 90 + 3, y / 45) - 0.5) * 0.07;

  const [w, d] = [L.w / U + 0.4, L.h / 50 + 0.6],
    nx = Math.round(w * 30),
    nz = Math.round(d * 16),
    g = new THREE.PlaneGeometry(w, d, nx, nz).rotateX(-Math.PI / 2),
    P = g.attributes.position,
    C = new Float32Array(P.count * 3),
    k = new THREE.Color(),
    k2 = new THREE.Color(),
    mix = (c, t) => k.lerp(k2.set(c), Math.min(1, Math.max(0, t)));
  for (let i = 0; i < P.count; i++) {
    const x = P.getX(i) * U + L.w / 2,
      y = P.getZ(i) * 50 + L.h / 2,
      n = noise(x / 70, y / 35) * 0.6 + noise(x / 24, y / 12) * 0.4,
      s = shore(x, y);
    if (s < 0) {
      // shallow water, a line of foam along the beach
      k.set('#7fe0dc');
      mix('#2ba6d0', -s * 7 + (n - 0.5) * 0.5);
      mix('#1c82ba', -s * 4 - 0.45);
      if (s > -0.012 || (s < -0.03 && s > -0.038)) k.set('#e6fbf6');
      P.setY(i, -0.12);
    } else {
      k.set('#f3d998');
      mix('#68b03c', (s - 0.055) * 40);
      if (s > 0.06) mix('#8ecb4c', (n - 0.3) * 1.9);
      beds.forEach((grup, j) => {
        const yakin = Math.min(...grup.map((b) => disc(x, y, b)));
        mix(TOPRAK[j], (26 - yakin + (n - 0.5) * 26) / 16);
      });
      const yol = walk(x, y) + (n - 0.5) * 8;
      if (s > 0.03) mix('#e7cb96', (6 - yol) / 7);
      if (Math.min(...pads.map((p) => disc(x, y, p))) < 0) k.set('#dcc4a2');
      if (Math.min(...beds.flat().map((b) => disc(x, y, b))) < 0) k.set('#8f6240');
    }
    C.set([k.r, k.g, k.b], 3 * i);
  }
  g.computeVertexNormals();
  g.setAttribute('color', new THREE.BufferAttribute(C, 3));
  f.add(g, '#fff', { vertexColors: true, raw: true, noCast: 1 });

  // paving on the pads, furrows in the beds, grass and flowers between
  const stone = [],
    tuft = [],
    flower = [],
    tone = ['#efdcc0', '#e3cba8', '#d9bd9a', '#f6e8d2'];
  for (let zz = -d / 2, row = 0; zz < d / 2; zz += 0.2, row++)
    for (let xx = -w / 2 + (row % 2) * 0.085; xx < w / 2; xx += 0.17) {
      const [x, y] = [xx * U + L.w / 2, zz * 50 + L.h / 2],
        near = Math.min(...beds.flat().map((b) => disc(x, y, b)));
      if (Math.min(...pads.map((p) => disc(x, y, p))) < -12)
        stone.push({ at: [xx, 0.012, zz], rot: [0, (R() - 0.5) * 0.25, 0], s: [0.155, 0.055, 0.18], c: tone[(R() * 4) | 0] });
      else if (shore(x, y) > 0.09 && near > 30 && walk(x, y) > 9 && Math.min(...pads.map((p) => disc(x, y, p))) > 8 && R() < 0.2) {
        const c = R() > 0.5 ? '#62ac30' : '#a6dc5c';
        for (let b = -1; b < 2; b++) tuft.push({ at: [xx + b * 0.022, 0.03, zz], rot: [0, 0, -b * 0.45], s: [0.02, 0.1, 0.02], c });
        if (R() < 0.22) flower.push({ at: [xx + 0.05, 0.022, zz + 0.03], s: [0.032, 0.024, 0.032], c: ['#fff', '#ffd84a', '#ff8fb2'][(R() * 3) | 0] });
      }
    }
  f.many(new RoundedBoxGeometry(1, 1, 1, 2, 0.24), stone);
  f.many(new THREE.ConeGeometry(1, 1, 5), tuft);
  f.many(new THREE.SphereGeometry(1, 8, 6), flower);
  const rim = ([x, y, r], c, h) => {
    const q = r / U;
    f.turn([X(x), 0, Z(y - r * 0.3)], [[q * 0.93, 0], [q * 1.02, 0], [q * 1.02, h], [q * 0.93, h], [q * 0.93, 0]], c, { r: 0.02, seg: 48 });
  };
  for (const p of pads) rim(p, STONE_D, 0.08);
  beds.forEach((grup, j) => {
    for (const b of grup) {
      rim(b, ['#8f8aa8', '#8a4c40', '#a9b8c8'][j], 0.07);
      for (let i = -2; i < 3; i++)
        f.box([X(b[0]) + (i * b[2]) / 2.9 / U, 0.03, Z(b[1] - b[2] * 0.3)], [b[2] / 4.4 / U, 0.05, (b[2] / U) * 1.5 * Math.sqrt(1 - (i / 2.9) ** 2)], '#a6734a', { r: 0.02 });
    }
  });

  // boards: the window writes on them
  const board = ([x, y], bw, bh) => {
    const [a, b] = px([x, y]),
      up = bh / 2 + 0.16;
    f.at([X(a), up, Z(b + up * 86.6)], null, 1, () => {
      for (const s of [1, -1]) f.box([s * (bw / 2 - 0.12), -bh / 2 - 0.06, -0.03], [0.09, 0.36, 0.09], WOOD_D, { r: 0.03 });
      f.box([0, 0, 0], [bw, bh, 0.09], WOOD_D, { r: 0.05 });
      f.box([0, 0, 0.04], [bw - 0.1, bh - 0.1, 0.09], '#c58148', { r: 0.04 });
    });
  };
  for (const s of L.sign) board(s, wide ? 1.7 : 1.55, 0.46);

  // pier and boat
  const [, , p1] = L.pier,
    [ax, az] = [X((L.pier[0] * L.w) / 100), Z((L.pier[1] * L.h) / 100)],
    n = Math.round((Z((p1 * L.h) / 100) - az) / 0.2);
  for (let i = 0; i < n; i++) f.box([ax, 0.03, az + i * 0.2], [0.8, 0.08, 0.18], i % 2 ? '#c58148' : '#b5713c', { r: 0.03 });
  for (let i = 0; i <= n; i += 4) for (const s of [1, -1]) f.cyl([ax + s * 0.42, -0.15, az + i * 0.2], 0.07, 0.06, 0.4, WOOD_D);
  f.at([ax + 1.15, -0.1, az + n * 0.13], [0, 0.5, 0], 0.9, () => {
    f.clay(0.05, { cell: 0.03 }, () => {
      f.ell([0, 0.16, 0], [0.6, 0.22, 0.26], WOOD);
      f.ell([0, 0.34, 0], [0.5, 0.2, 0.18], WOOD, { cut: true });
      f.slice([0, 1, 0], 0.28);
    });
    f.cyl([0, 0.1, 0], 0.03, 0.025, 1.1, WOOD_D);
    f.plate([0.03, 0.3, 0], [[0, 0], [0.5, 0.05], [0, 0.78]], 0.03, '#fff6e4', { r: 0.01 });
  });
  for (const [x, y, kind] of L.tree) {
    const [a, b] = px([x, y]);
    f.at([X(a), 0, Z(b)], null, wide ? 0.56 : 0.62, () => tree(f, { kind, seed: x + y }));
  }
  for (let i = 0; i < 26; i++) {
    const a = (i / 26) * Math.PI * 2 + R(),
      [x, y] = [lx + Math.cos(a) * lw * 1.015, ly + Math.sin(a) * lh * 1.015];
    if (i % 2 && Math.abs(x - lx) > 90 && pads.every((p) => disc(x, y, p) > 60)) rock(f, [X(x), -0.1, Z(y)], 0.1 + R() * 0.14, '#c9b8c4', i + 1);
  }
}

/** An island of the map with a small castle on it. The origin lies on the water line. */
export function islet(f) {
  f.clay(0.12, { cell: 0.035 }, () => {
    f.ell([0, -0.06, 0], [1.62, 0.2, 1.3], '#f0d592');
    for (const [x, z, r] of [[-1.1, 0.5, 0.6], [1.15, 0.45, 0.58], [0.2, 0.95, 0.6], [-0.7, -0.7, 0.6], [0.8, -0.72, 0.6]]) f.ell([x, -0.06, z], [r, 0.16, r * 0.8], '#f6dfa4');
    f.slice([0, -1, 0], 0.06);
  });
  f.clay(0.1, { cell: 0.035 }, () => {
    f.ell([0, 0.08, -0.05], [1.28, 0.2, 0.98], '#7cc242');
    f.ell([-0.6, 0.1, 0.2], [0.62, 0.18, 0.6], '#8bd04e');
    f.ell([0.7, 0.1, 0.1], [0.56, 0.18, 0.6], '#74ba3c');
  });
  f.at([0, 0.2, -0.1], null, 0.72, () => castle(f, { lv: 5 }));
  for (const [x, z, s, kind] of [[-1.12, 0.3, 0.62, 'palm'], [1.14, 0.26, 0.66, 'palm'], [-0.92, -0.32, 0.4, 'round'], [0.98, -0.3, 0.42, 'pine']])
    f.at([x, 0.16, z], null, s, () => tree(f, { kind, seed: x * 9 + 30 }));
  for (const [x, z, s] of [[-1.45, 0.5, 0.14], [1.5, 0.42, 0.12], [-0.5, 1.12, 0.1]]) rock(f, [x, -0.02, z], s, '#b9aab8', x * 5 + 9);
}
