// What makes land a country: woods, fields, ponds, rocks and bushes. Each picture is a whole group that stands in the grass.
import * as THREE from 'three';
import { noise, rnd, rock, tree } from './nature.js';

const TAU = Math.PI * 2;

/** A wood: tall in the middle, lower at the rim. o.n: seed; o.kinds: what grows there; o.count trees */
export function copse(f, o = {}) {
  const R = rnd(o.n * 131 + 7),
    kinds = o.kinds || ['round', 'pine', 'round', 'tall'],
    [rx, rz] = o.r || [2.0, 2.5],
    spots = [];
  for (let k = 0; k < 900 && spots.length < (o.count || 20); k++) {
    const a = R() * TAU,
      d = Math.sqrt(R()),
      [x, z] = [Math.cos(a) * d * rx, Math.sin(a) * d * rz];
    if (spots.every((s) => Math.hypot(s.x - x, (s.z - z) * 0.8) > 0.68)) spots.push({ x, z, d });
  }
  spots.forEach(({ x, z, d }, i) => f.at([x, 0, z], null, 0.98 - 0.3 * d + R() * 0.12, () => tree(f, { kind: kinds[i % kinds.length], seed: o.n * 17 + i })));
  grass(f, R, 46, () => {
    const a = R() * TAU;
    return [Math.cos(a) * rx * 1.08, Math.sin(a) * rz * 1.06];
  });
}
/** Tufts of tall grass. */
function grass(f, R, n, spot) {
  const list = [];
  for (let i = 0; i < n; i++) {
    const [x, z] = spot();
    for (let b = -1; b < 2; b++) list.push({ at: [x + b * 0.05, 0.08, z], rot: [0, 0, -b * 0.4], s: [0.03, 0.2 + R() * 0.1, 0.03], c: ['#4c9c38', '#6cb944', '#8fce55'][i % 3] });
  }
  f.many(new THREE.ConeGeometry(1, 1, 6), list);
}

const CROP = {
  wheat: { base: '#d9ab3f', c: ['#f0c95a', '#e5b84a', '#f7d977'], s: [0.062, 0.1, 0.075], rows: 0.125, step: 0.1 },
  plough: { base: '#8a5a35', c: ['#a06a3f', '#96623a', '#ab7547'], s: [0.055, 0.045, 0.12], rows: 0.15, step: 0.13 },
  green: { base: '#6f9a3a', c: ['#5fae3c', '#74c04a', '#51a03a'], s: [0.07, 0.075, 0.07], rows: 0.18, step: 0.145 },
  pale: { base: '#b9cf62', c: ['#c9dc74', '#bdd268', '#d6e584'], s: [0.05, 0.04, 0.06], rows: 0.14, step: 0.13 },
  flax: { base: '#7f9a55', c: ['#a58be0', '#b59cea', '#9378d4'], s: [0.06, 0.07, 0.065], rows: 0.16, step: 0.11 },
};
/** Four parcels with hedges between them. o.n: seed; o.crops: what grows on each; o.turn in radians */
export function field(f, o = {}) {
  const R = rnd(o.n * 97 + 3),
    W = o.w || 4.6,
    D = o.d || 5.2,
    turn = o.turn ?? 0.22,
    crops = o.crops || ['wheat', 'plough', 'green', 'pale'],
    blob = new THREE.SphereGeometry(1, 8, 6),
    bush = [];
  // Two bands of parcels; the cut between neighbours is slanted.
  const mid = 0.46 + R() * 0.1,
    cut = [0.4 + R() * 0.2, 0.38 + R() * 0.24],
    at = (u, v) => {
      const x = (u - 0.5) * W + (noise(u * 3 + o.n, v * 3) - 0.5) * 0.5,
        z = (v - 0.5) * D + (noise(u * 3, v * 3 + o.n) - 0.5) * 0.7;
      return [x * Math.cos(turn) - z * Math.sin(turn) * 0.9, x * Math.sin(turn) + z * Math.cos(turn)];
    },
    boxes = [
      [0, cut[0], 0, mid],
      [cut[0], 1, 0, mid + 0.05],
      [0, cut[1], mid, 1],
      [cut[1], 1, mid + 0.05, 1],
    ];
  boxes.forEach(([u0, u1, v0, v1], k) => {
    const c = CROP[crops[k % crops.length]];
    if (!c) return;
    const g = 0.022,
      [a, b, p, q] = [u0 + g, u1 - g, v0 + g, v1 - g],
      N = 10,
      edge = [];
    for (let i = 0; i < N; i++) edge.push(at(a + ((b - a) * i) / N, p));
    for (let i = 0; i < N; i++) edge.push(at(b, p + ((q - p) * i) / N));
    for (let i = 0; i < N; i++) edge.push(at(b - ((b - a) * i) / N, q));
    for (let i = 0; i < N; i++) edge.push(at(a, q - ((q - p) * i) / N));
    const s = new THREE.Shape(edge.map(([x, z]) => new THREE.Vector2(x, -z)));
    f.add(new THREE.ExtrudeGeometry(s, { depth: 0.015, bevelEnabled: true, bevelSize: 0.05, bevelThickness: 0.03, bevelSegments: 3 }).rotateX(-Math.PI / 2), c.base, { at: [0, 0, 0] });
    const list = [],
      along = k % 2 === 0,
      [lu, lv] = [(b - a) * W, (q - p) * D],
      rows = Math.round((along ? lu : lv) / c.rows),
      steps = Math.round((along ? lv : lu) / c.step);
    for (let r = 0; r < rows; r++)
      for (let t = 0; t < steps; t++) {
        const [x, y] = [(r + 0.5) / rows, (t + 0.5 + (R() - 0.5) * 0.3) / steps],
          [X, Z] = along ? at(a + (b - a) * x, p + (q - p) * y) : at(a + (b - a) * y, p + (q - p) * x),
          j = 0.85 + R() * 0.3;
        list.push({ at: [X, 0.04, Z], rot: [0, (along ? 0 : Math.PI / 2) - turn, 0], s: c.s.map((v) => v * j), c: c.c[(R() * 3) | 0] });
      }
    f.many(blob, list);
  });
  const hedge = (u0, v0, u1, v1, gap) => {
    const n = Math.round(Math.hypot((u1 - u0) * W, (v1 - v0) * D) / 0.17);
    for (let i = 0; i <= n; i++) {
      if (noise(i * 0.35 + u0 * 9, v0 * 9 + o.n) < gap) continue;
      const t = i / n,
        [x, z] = at(u0 + (u1 - u0) * t, v0 + (v1 - v0) * t),
        s = 0.1 + R() * 0.05;
      bush.push({ at: [x, 0.07, z], s: [s * 1.15, s * 1.1, s], c: ['#3f9440', '#52a845', '#69b94e'][(R() * 3) | 0] });
    }
  };
  hedge(0, mid, cut[1], mid, 0.3);
  hedge(cut[0], 0, cut[0], mid, 0.42);
  hedge(cut[1], mid, cut[1], 1, 0.42);
  hedge(0, 0, 1, 0, 0.45);
  hedge(1, 0, 1, 1, 0.5);
  hedge(0, 0, 0, 1, 0.55);
  f.many(new THREE.SphereGeometry(1, 12, 9), bush);
  const corner = [[0, 0, 'round'], [1, mid, 'tall'], [cut[1], 1, 'round'], [0, mid, 'tall']];
  for (let i = 0; i < 2; i++) {
    const [u, v, kind] = corner[(i * 2 + o.n) % 4],
      [x, z] = at(u, v);
    f.at([x, 0, z], null, 0.72, () => tree(f, { kind, seed: o.n * 5 + i }));
  }
  if (crops.includes('wheat') && o.n % 2)
    for (let i = 0; i < 3; i++) {
      const [x, z] = at(0.12 + i * 0.1, 0.14 + (i % 2) * 0.14);
      f.cyl([x, 0.03, z], 0.12, 0.12, 0.2, '#f4cf6a', { rot: [Math.PI / 2, 0, 0.4] });
    }
}

/** Still water with a sandy rim, reeds and stones. */
export function pond(f, o = {}) {
  const R = rnd(o.n * 53 + 5),
    line = (k) =>
      Array.from({ length: 72 }, (_, i) => {
        const a = (i / 72) * TAU,
          r = (k - 0.16) * (0.62 + 0.8 * noise(Math.cos(a) * 1.05 + 7.3 * o.n, Math.sin(a) * 1.05 + 3.5)) + 0.16;
        return [Math.cos(a) * r * 1.9, Math.sin(a) * r * 2.3];
      }),
    flat = (pts, y, c, fin) => {
      const s = new THREE.Shape(pts.map(([x, z]) => new THREE.Vector2(x, -z)));
      f.add(new THREE.ShapeGeometry(s).rotateX(-Math.PI / 2), c, { at: [0, y, 0], ...fin });
    };
  const s = new THREE.Shape(line(1.1).map(([x, z]) => new THREE.Vector2(x, -z)));
  f.add(new THREE.ExtrudeGeometry(s, { depth: 0.005, bevelEnabled: true, bevelSize: 0.07, bevelThickness: 0.035, bevelSegments: 4 }).rotateX(-Math.PI / 2), '#dcc283', { at: [0, 0, 0] });
  flat(line(1.04), 0.045, '#7fdfe0');
  flat(line(0.93), 0.05, '#4fc0dc');
  flat(line(0.66), 0.055, '#3eaed4');
  const rim = line(1.08);
  for (let i = 0; i < 6; i++) {
    const [x, z] = rim[(i * 12 + ((R() * 8) | 0)) % 72];
    rock(f, [x, 0, z], 0.13 + R() * 0.13, i % 2 ? '#b9b1c4' : '#a9a3b6', i * 3 + o.n);
  }
  const reed = [];
  for (let i = 0; i < 46; i++) {
    const k = (o.n * 9 + ((i / 23) | 0) * 33 + ((R() * 9) | 0)) % 72,
      [x, z] = rim[k];
    reed.push({ at: [x * 0.98 + (R() - 0.5) * 0.16, 0.17, z * 0.98 + (R() - 0.5) * 0.2], rot: [0, 0, (R() - 0.5) * 0.4], s: [0.022, 0.3 + R() * 0.14, 0.022], c: ['#4d9a3c', '#69b548', '#8cc95a'][i % 3] });
  }
  f.many(new THREE.ConeGeometry(1, 1, 6), reed);
  for (const [x, z, t] of [[-0.5, 0.4, 0.16], [-0.2, 0.62, 0.12], [0.6, -0.3, 0.14]]) f.cyl([x, 0.05, z], t, t, 0.02, '#5fbf55');
  f.ball([-0.5, 0.1, 0.4], 0.06, '#ff9cc0');
  f.at([rim[44][0] * 1.16, 0, rim[44][1] * 1.1], null, 0.8, () => tree(f, { kind: 'round', seed: o.n }));
}

/** Boulders in the grass. */
export function boulders(f, o = {}) {
  const R = rnd(o.n * 71 + 9),
    c = o.c || ['#b3a9bd', '#a59bb2', '#c2b8c6'];
  const big = [[-0.4, -0.2, 0.62], [0.5, 0, 0.46], [0.02, 0.62, 0.32], [-0.95, 0.5, 0.2], [0.98, 0.56, 0.22], [0.55, 0.95, 0.13]];
  big.forEach(([x, z, s], i) => rock(f, [x + (R() - 0.5) * 0.25, 0, z + (R() - 0.5) * 0.3], s * (0.85 + R() * 0.3), c[i % 3], i * 5 + o.n));
  grass(f, R, 12, () => [(R() - 0.5) * 2.3, 0.2 + R() * 0.9]);
}

/** Low bushes, some in flower, with tall grass between. */
export function thicket(f, o = {}) {
  const R = rnd(o.n * 37 + 5),
    petal = ['#fff4f8', '#ff9fc2', '#ffe07a', '#c9a6f5'][o.n % 4],
    flower = [],
    blade = [];
  f.clay(0.06, { cell: 0.03 }, () => {
    for (let i = 0; i < 5 + (o.n % 2) * 2; i++) {
      const [x, z, s] = [(R() - 0.5) * 1.7, (R() - 0.5) * 1.2, 0.2 + R() * 0.14];
      f.ell([x, s * 0.62, z], [s * 1.2, s, s * 1.05], ['#46993d', '#58ad45', '#6cbf4d'][i % 3]);
      for (let k = 0; k < 5; k++) {
        const a = R() * TAU;
        flower.push({ at: [x + Math.cos(a) * s * 0.8, s * (1.0 + R() * 0.42), z + Math.abs(Math.sin(a)) * s * 0.72], s: [0.042, 0.04, 0.042], c: petal });
      }
    }
    f.slice([0, -1, 0], 0);
  });
  for (let i = 0; i < 26; i++) blade.push({ at: [(R() - 0.5) * 2.3, 0.09, (R() - 0.5) * 1.7], rot: [0, 0, (R() - 0.5) * 0.9], s: [0.028, 0.2 + R() * 0.12, 0.028], c: ['#4c9c38', '#7cc24a', '#96d257'][i % 3] });
  f.many(new THREE.ConeGeometry(1, 1, 6), blade);
  f.many(new THREE.SphereGeometry(1, 8, 6), flower);
}
