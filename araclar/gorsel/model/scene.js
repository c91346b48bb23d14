// Courtyard: one 3D scene whose pads, paths and beds lie exactly on the pixels of the layout table.
import * as THREE from 'three';
import { RoundedBoxGeometry } from 'three/examples/jsm/geometries/RoundedBoxGeometry.js';
import { noise, rnd, tree, mountain, rock } from './nature.js';
import { tower, wall, banner, castle } from './buildings.js';
import { beast, eagle } from './beasts.js';
import { GOLD, RED, NAVY, WOOD, WOOD_D, STONE, STONE_D, ROOF } from './palette.js';

const U = 100; // layout pixels a unit; the camera looks down 30 degrees, so a unit of depth is 50 pixels
const DIK = {
  w: 720,
  h: 1680,
  mid: [360, 960],
  castle: [360, 958, 124],
  pedestal: [[215, 790], [498, 790]],
  pad: [[88, 947, 52], [78, 1029, 52], [215, 947, 52], [71, 1120, 52], [82, 730, 66], [218, 1029, 52], [543, 660, 56], [358, 1186, 62], [612, 770, 60], [180, 658, 58]],
  bed: [498, 555, 612, 668].flatMap((x) => [985, 1064, 1146].map((y) => [x, y])),
  path: [
    [[110, 785], [610, 785]],
    [[230, 728], [500, 728]],
    [[80, 1188], [654, 1188]],
    [[360, 785], [360, 1700]],
    [[146, 785], [146, 1188]],
    [[230, 728], [230, 785]],
    [[500, 728], [500, 785]],
    [[440, 958], [440, 1188]],
    [[280, 958], [146, 958]],
  ],
  back: 606,
  front: 1388,
  moat: [92, 34],
  tower: [1.1, 1],
  scale: 1,
  walls: [-3.45, -1.25, 1.25, 3.45],
  banners: [-2.4, 0, 2.4],
  peaks: [[-2.5, 0.9, 1.45, 4], [2.6, 1.1, 1.65, 9], [0.1, 0.5, 0.72, 6]],
  trees: [
    [30, 860, 0.5, 'round'],
    [300, 700, 0.42, 'blossom'],
    [430, 705, 0.42, 'blossom'],
    [690, 880, 0.55, 'tall'],
    [600, 915, 0.42, 'pine'],
    [520, 880, 0.36, 'round'],
    [28, 1270, 0.6, 'pine'],
    [692, 1265, 0.6, 'round'],
    [226, 1290, 0.5, 'round'],
    [490, 1292, 0.5, 'blossom'],
    [130, 1310, 0.45, 'blossom'],
    [590, 1300, 0.5, 'pine'],
    [55, 1575, 0.85, 'round'],
    [150, 1605, 0.7, 'pine'],
    [232, 1560, 0.5, 'blossom'],
    [30, 1670, 0.95, 'pine'],
    [665, 1580, 0.9, 'tall'],
    [560, 1600, 0.7, 'round'],
    [700, 1690, 1.0, 'pine'],
    [490, 1560, 0.5, 'pine'],
    [190, 1690, 0.8, 'round'],
    [560, 1700, 0.8, 'blossom'],
  ],
  rocks: [[280, 1620, 0.2], [455, 1650, 0.24], [110, 1545, 0.18], [620, 1540, 0.2], [660, 935, 0.14]],
  lamps: [[312, 1262], [408, 1262]],
  clouds: [[120, 250, 1], [560, 190, 1.2], [330, 110, 0.9], [650, 330, 0.6], [60, 70, 0.8]],
};
const YAN = {
  w: 1300,
  h: 732,
  mid: [650, 462],
  castle: [650, 462, 116],
  pedestal: [[470, 472], [825, 472]],
  pad: [[142, 317, 42], [131, 392, 42], [293, 317, 42], [133, 468, 42], [304, 392, 42], [270, 246, 70], [870, 246, 58], [477, 346, 48], [1020, 246, 46], [432, 246, 52]],
  bed: [987, 1050, 1113, 1175].flatMap((x) => [350, 427, 508].map((y) => [x, y])),
  path: [
    [[445, 277], [905, 277]],
    [[55, 518], [555, 518]],
    [[758, 518], [925, 518]],
    [[555, 518], [758, 518]],
    [[925, 277], [925, 518]],
    [[650, 500], [650, 760]],
    [[218, 277], [218, 518]],
    [[218, 277], [445, 277]],
    [[470, 470], [470, 518]],
    [[825, 470], [825, 518]],
    [[905, 277], [1080, 277]],
  ],
  back: 196,
  front: 604,
  moat: [58, 20],
  tower: [0.56, 0.62],
  scale: 0.84,
  walls: [-6.4, -3.9, -1.4, 1.4, 3.9, 6.4],
  banners: [-5.1, -2.6, 0, 2.6, 5.1],
  peaks: [[-5, 1.6, 1.15, 4], [4.9, 1.7, 1.25, 9], [-2.2, 1.2, 0.8, 6], [2.3, 1.2, 0.85, 2]],
  trees: [
    [28, 262, 0.5, 'pine'],
    [60, 236, 0.42, 'round'],
    [585, 250, 0.34, 'blossom'],
    [715, 250, 0.34, 'blossom'],
    [385, 420, 0.4, 'round'],
    [372, 470, 0.34, 'pine'],
    [740, 330, 0.32, 'round'],
    [28, 440, 0.46, 'tall'],
    [1262, 300, 0.5, 'pine'],
    [1240, 262, 0.42, 'round'],
    [1268, 420, 0.5, 'tall'],
    [1258, 520, 0.46, 'blossom'],
    [885, 420, 0.32, 'round'],
    [800, 330, 0.3, 'pine'],
    [28, 566, 0.46, 'round'],
    [180, 572, 0.38, 'blossom'],
    [330, 570, 0.4, 'pine'],
    [480, 572, 0.36, 'round'],
    [840, 572, 0.36, 'blossom'],
    [1000, 572, 0.4, 'pine'],
    [1150, 570, 0.38, 'round'],
    [40, 724, 0.6, 'pine'],
    [170, 736, 0.56, 'round'],
    [330, 730, 0.5, 'blossom'],
    [470, 738, 0.5, 'pine'],
    [850, 736, 0.52, 'round'],
    [1000, 728, 0.5, 'blossom'],
    [1140, 738, 0.58, 'pine'],
    [1270, 726, 0.62, 'tall'],
  ],
  rocks: [[250, 722, 0.16], [560, 726, 0.16], [760, 722, 0.18], [1070, 720, 0.15]],
  lamps: [[604, 548], [696, 548]],
  clouds: [[150, 52, 0.5], [420, 30, 0.42], [900, 40, 0.5], [1170, 60, 0.4]],
};

export function courtyard(f, o = {}) {
  const L = o.wide ? YAN : DIK,
    [moat, mw] = L.moat,
    X = (x) => (x - L.mid[0]) / U,
    Z = (y) => ((y - L.mid[1]) / U) * 2,
    R = rnd(11);
  const seg = (x, y, [a, b]) => {
    const dx = b[0] - a[0],
      dy = (b[1] - a[1]) * 2,
      l = dx * dx + dy * dy,
      t = Math.max(0, Math.min(1, ((x - a[0]) * dx + (y - a[1]) * 2 * dy) / l));
    return Math.hypot(x - a[0] - t * dx, (y - a[1]) * 2 - t * dy);
  };
  const disc = (x, y, [a, b, r]) => Math.hypot(x - a, (y - b + 10) * 2) - r;
  // distance (layout px) to paved ground: < 0 on it
  const paved = (x, y, rim = 0) => {
    let d = 1e3;
    for (const p of L.path) d = Math.min(d, seg(x, y, p) - (p[1][1] > L.h ? 30 * L.scale : 21 * L.scale));
    for (const p of L.pad) d = Math.min(d, disc(x, y, p) + rim);
    return Math.min(d, disc(x, y, [L.castle[0], L.castle[1] - 18, L.castle[2]]) + rim);
  };
  const water = (y) => Math.abs(y - (L.front + moat)) < mw;

  // ground
  const w = L.w / U + 0.4,
    z0 = Z(L.back - 46),
    z1 = Z(L.h + 20),
    nx = Math.round(w * 34),
    nz = 760,
    g = new THREE.PlaneGeometry(w, z1 - z0, nx, nz).rotateX(-Math.PI / 2).translate(0, 0, (z0 + z1) / 2),
    P = g.attributes.position,
    C = new Float32Array(P.count * 3),
    k = new THREE.Color(),
    k2 = new THREE.Color();
  for (let i = 0; i < P.count; i++) {
    const x = P.getX(i) * U + L.mid[0],
      y = (P.getZ(i) * U) / 2 + L.mid[1],
      n = noise(x / 70, y / 35) * 0.6 + noise(x / 24, y / 12) * 0.4,
      d = paved(x, y) + (n - 0.5) * 10;
    k.set('#68b03c').lerp(k2.set('#8ecb4c'), Math.min(1, Math.max(0, (n - 0.28) * 2.1)));
    if (d < 10) k.lerp(k2.set('#d8a869'), Math.min(1, (10 - d) / 9));
    if (d < -2) k.set('#b98e62');
    const wd = Math.abs(y - (L.front + moat) + Math.sin(x / 60) * 4);
    if (wd < mw + 12 * L.scale) k.set('#d9b27a');
    if (wd < mw + 4) P.setY(i, -0.3);
    C.set([k.r, k.g, k.b], 3 * i);
  }
  g.computeVertexNormals();
  g.setAttribute('color', new THREE.BufferAttribute(C, 3));
  f.add(g, '#fff', { vertexColors: true, raw: true });
  f.box([0, -0.16, Z(L.front + moat)], [w + 0.4, 0.1, mw * 0.05], '#3fb4ea', { finish: 'gloss', r: 0.01 });
  for (let i = 0; i < w * 3.4; i++) f.box([(R() - 0.5) * w * 0.92, -0.105, Z(L.front + moat) + (R() - 0.5) * mw * 0.032], [0.2 + R() * 0.3, 0.012, 0.035], '#b9ecff', { r: 0.005 });

  // paving, tufts, flowers
  const stone = [],
    tuft = [],
    flower = [],
    tone = ['#efdcc0', '#e3cba8', '#d9bd9a', '#f6e8d2'];
  for (let zz = z0, row = 0; zz < z1; zz += 0.2, row++)
    for (let xx = 0.1 - w / 2 + (row % 2) * 0.085; xx < w / 2 - 0.1; xx += 0.17) {
      const jx = xx + (R() - 0.5) * 0.035,
        jz = zz + (R() - 0.5) * 0.04,
        x = jx * U + L.mid[0],
        y = (jz * U) / 2 + L.mid[1],
        d = paved(x, y);
      if (water(y)) continue;
      if (paved(x, y, 9) < -3)
        stone.push({ at: [jx, 0.012, jz], rot: [0, (R() - 0.5) * 0.25, 0], s: [0.152 + R() * 0.014, 0.05 + R() * 0.012, 0.176 + R() * 0.016], c: tone[(R() * 4) | 0] });
      else if (d > 12 && R() < 0.2 && !L.bed.some(([a, b]) => Math.abs(a - x) < 34 && Math.abs(b - 14 - y) < 26)) {
        const c = R() > 0.5 ? '#62ac30' : '#a6dc5c',
          s = 0.7 + R() * 0.6;
        for (let b = -1; b < 2; b++) tuft.push({ at: [jx + b * 0.022, 0.03 * s, jz], rot: [0, 0, -b * 0.45], s: [0.02 * s, 0.1 * s, 0.02 * s], c });
        if (R() < 0.16) flower.push({ at: [jx + 0.05, 0.022, jz + 0.03], s: [0.032, 0.024, 0.032], c: ['#fff', '#ffd84a', '#ff8fb2', '#fff'][(R() * 4) | 0] });
      }
    }
  f.many(new RoundedBoxGeometry(1, 1, 1, 2, 0.24), stone);
  f.many(new THREE.ConeGeometry(1, 1, 5), tuft);
  f.many(new THREE.SphereGeometry(1, 8, 6), flower);

  // raised rims of the pads, pedestals, plateau of the castle
  for (const [x, y, r] of L.pad)
    f.turn([X(x), 0, Z(y - 10)], [[(r - 9) / U, 0], [(r + 1) / U, 0], [(r + 1) / U, 0.07], [(r - 9) / U, 0.07], [(r - 9) / U, 0]], STONE_D, { r: 0.025, seg: 48 });
  const c = L.castle;
  f.turn([X(c[0]), 0, Z(c[1] - 28)], [[(c[2] - 14) / U, 0], [c[2] / U, 0], [c[2] / U, 0.08], [(c[2] - 14) / U, 0.08], [(c[2] - 14) / U, 0]], STONE, { r: 0.03, seg: 64 });
  for (const [x, y] of L.pedestal)
    f.at([X(x), 0, Z(y) + 0.36 * L.scale], null, L.scale, () => {
      f.turn([0, 0, 0], [[0, 0], [0.5, 0], [0.47, 0.1], [0.4, 0.12], [0.4, 0.2], [0, 0.2]], STONE, { r: 0.03, seg: 48 });
      f.ring([0, 0.2, 0], 0.385, 0.02, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
    });
  for (const [x, y] of L.bed)
    f.at([X(x), 0, Z(y - 14)], null, 1, () => {
      f.box([0, 0.03, 0], [0.5, 0.1, 0.72], '#8a5632', { r: 0.04 });
      for (let i = 0; i < 4; i++) f.box([-0.17 + i * 0.113, 0.08, 0], [0.075, 0.06, 0.62], '#a36a3f', { r: 0.028 });
      for (const s of [1, -1]) {
        f.box([0, 0.06, s * 0.37], [0.56, 0.12, 0.05], WOOD, { r: 0.02 });
        f.box([s * 0.265, 0.06, 0], [0.05, 0.12, 0.76], WOOD, { r: 0.02 });
      }
    });

  // walls and towers
  const zb = Z(L.back),
    zf = Z(L.front);
  f.at([0, 0, 0], null, 1, () => {
    const end = L.walls.at(-1),
      [th, fh] = L.tower;
    wall(f, -end, end, zb, 0.72 * L.scale);
    for (const x of L.walls) tower(f, x, zb, { r: 0.27 * L.scale, h: 1.1 * L.scale, roof: ROOF, gold: 1, flag: Math.abs(x) < 2 ? RED : null, seed: x * 3 + 20 });
    for (const x of L.banners) banner(f, [x, 0.58 * L.scale, zb + 0.13], 0.22, 0.3 * L.scale, x ? NAVY : RED);
    wall(f, -end - 0.05, -0.62, zf, 0.62 * fh);
    wall(f, 0.62, end + 0.05, zf, 0.62 * fh);
    for (const s of [1, -1]) {
      tower(f, s * 0.68, zf, { r: 0.26 * L.scale, h: th * 0.91, roofH: 0.65 * fh, roof: ROOF, gold: 1, flag: fh === 1 ? RED : null, seed: 30 + s, win: fh === 1 ? 1 : 0 });
      tower(f, s * end, zf, { r: 0.3 * L.scale, h: th * 0.86, roofH: 0.75 * fh, roof: ROOF, gold: 1, seed: 40 + s, win: fh === 1 ? 1 : 0 });
    }
    // bridge
    for (let i = 0; i < 13; i++) f.box([0, 0.05, zf + 0.62 + i * 0.19], [0.86, 0.08, 0.17], i % 2 ? '#c58148' : '#b5713c', { r: 0.03 });
    for (const s of [1, -1]) {
      f.box([s * 0.44, 0.22, zf + 1.76], [0.06, 0.06, 2.3], WOOD, { r: 0.02 });
      for (let i = 0; i < 5; i++) f.box([s * 0.44, 0.12, zf + 0.68 + i * 0.54], [0.09, 0.36, 0.09], WOOD_D, { r: 0.03 });
    }
  });

  // far land, trees, clouds
  const far = Z(L.back - 42);
  for (const [x, z, s, seed] of L.peaks) f.at([x, 0, far - z], null, s, () => mountain(f, { seed }));
  for (let i = 0; i < w / 0.45; i++)
    f.at([0.2 - w / 2 + i * 0.45, 0, far + 0.1 + (i % 3) * 0.16], null, 0.6 + R() * 0.3, () => tree(f, { seed: i + 3, kind: ['pine', 'round', 'pine', 'tall'][i % 4] }));
  for (const [x, y, s, kind] of L.trees)
    f.at([X(x), 0, Z(y)], null, s, () => tree(f, { kind, seed: x + y }));
  for (const [x, y, r] of L.rocks)
    rock(f, [X(x), 0, Z(y)], r, '#c9b8c4', x);
  for (const [x, y] of L.lamps)
    f.at([X(x), 0, Z(y)], null, 1, () => {
      f.cyl([0, 0, 0], 0.045, 0.03, 0.46, '#4a4668');
      f.ball([0, 0.52, 0], [0.075, 0.09, 0.075], '#ffdf7a', { glow: 0.9 });
      f.roof([0, 0.58, 0], 0.1, 0.1, '#4a4668');
    });
  for (const [x, y, s] of L.clouds)
    f.at([X(x), (L.mid[1] + (far - 3) * 50 - y) / 86.6, far - 3], null, s, () =>
      f.clay(0.1, { noCast: true, cell: 0.04 }, () => {
        for (const [a, b, r] of [
          [0, 0, 0.34],
          [-0.42, -0.06, 0.24],
          [0.42, -0.05, 0.27],
          [0.18, 0.17, 0.25],
          [-0.7, -0.1, 0.14],
          [0.74, -0.1, 0.15],
        ])
          f.ell([a, b, 0], [r * 1.15, r, r], '#ffffff');
        f.slice([0, -1, 0], 0.16);
      }),
    );
}

/** Opening picture: castle on a cliff above the sea, the companions on the near shore. Camera elev 14, origin = middle of the shore. o.wide: seen from further away; o.side: with more land at the right. */
export function opening(f, o = {}) {
  const R = rnd(3);
  f.box([0, -0.62, -8.5], [40, 0.2, 25], '#2f9fe0', { finish: 'gloss', r: 0.02 });
  const glint = [];
  for (let i = 0; i < 150; i++) glint.push({ at: [(R() - 0.5) * 9, -0.515, -3 - R() * 15], s: [0.1 + R() * 0.35, 0.01, 0.06], c: R() > 0.4 ? '#bfeaff' : '#ffe9c8' });
  f.many(new THREE.SphereGeometry(1, 8, 6), glint, { finish: 'flat' });
  f.at([0, -0.6, -10], null, 1, () => {
    // island
    f.clay(0.05, { cell: 0.05 }, () => {
      for (const [x, z, a, h, b, s] of [
        [0, 0, 2.0, 1.5, 1.5, 3],
        [-1.5, 0.4, 0.9, 1.0, 0.8, 5],
        [1.6, 0.3, 1.0, 1.15, 0.8, 8],
        [-2.3, 0.7, 0.5, 0.5, 0.5, 9],
        [2.5, 0.6, 0.5, 0.6, 0.5, 12],
      ])
        f.stone([x, 0.1, z], [a, h, b], x ? '#a8806c' : '#b58c74', { seed: s, soft: 0.12 });
      f.ell([0, 1.36, 0], [1.85, 0.26, 1.4], '#7cc242', { k: 0.2 });
      f.ell([-1.5, 0.9, 0.4], [0.72, 0.24, 0.62], '#8bd04e', { k: 0.2 });
      f.ell([1.65, 1.04, 0.3], [0.76, 0.25, 0.62], '#7cc242', { k: 0.2 });
    });
    f.at([0, 1.55, 0.05], null, 1.02, () => castle(f, { lv: 10 }));
    for (const [x, y, z, s, k] of [
      [-1.5, 1.08, 0.5, 0.6, 'pine'],
      [-1.15, 1.1, 0.75, 0.5, 'round'],
      [-1.85, 1.04, 0.35, 0.5, 'blossom'],
      [1.6, 1.24, 0.5, 0.62, 'pine'],
      [2.0, 1.2, 0.3, 0.5, 'round'],
      [1.25, 1.22, 0.7, 0.45, 'blossom'],
    ])
      f.at([x, y, z], null, s, () => tree(f, { kind: k, seed: x * 7 + 30 }));
  });
  for (const [x, z, s, q] of [
    [-3.6, -20, 1.7, 4],
    [3.7, -20.5, 1.9, 9],
    [-0.9, -21, 0.9, 6],
    [1.5, -21, 0.8, 2],
  ])
    f.at([x, -0.55, z], null, s, () => mountain(f, { seed: q, c: ['#a893c8', '#b7a2d4', '#9a85bc'], green: false }));
  f.clay(0.3, { cell: 0.09 }, () => {
    f.ell([0, -0.62, 1.2], [7, 0.62, 3.6], '#74bb3e');
    f.ell([-3, -0.4, 0.2], [2.2, 0.5, 1.8], '#83c846');
    f.ell([3.2, -0.4, 0.4], [2.2, 0.46, 1.8], '#83c846');
    f.ell([0, -0.5, 9], [9, 0.9, 7], '#5fa836');
    if (o.wide) f.ell([0, -1.4, 17], [18, 1.7, 14], '#5fa836');
  });
  const tuft = [];
  for (let i = 0; i < (o.wide ? 800 : 500); i++) {
    const x = (R() - 0.5) * (o.wide ? 11 : 7.6),
      z = -1 + R() * 12;
    tuft.push({ at: [x, 0.03 + (z > 3 ? 0.2 : 0), z], rot: [0, 0, (R() - 0.5) * 0.8], s: [0.03, 0.17, 0.03], c: R() > 0.5 ? '#5aa52f' : '#a4dc5c' });
  }
  f.many(new THREE.ConeGeometry(1, 1, 5), tuft);
  if (o.wide) {
    for (const [x, z, s, q] of [[-7, -20, 1.8, 3], [7.2, -20.5, 1.7, 7], [-5.2, -21, 1.1, 8], [5.4, -21, 1.2, 5]])
      f.at([x, -0.55, z], null, s, () => mountain(f, { seed: q, c: ['#a893c8', '#b7a2d4', '#9a85bc'], green: false }));
    for (const [x, z, s, k] of [[-4.9, 0.2, 1.3, 'pine'], [4.9, 0.1, 1.35, 'round'], [-5.2, 2.4, 1.3, 'round'], [5.1, 2.6, 1.2, 'blossom'], [-4.4, -1, 1, 'blossom'], [4.4, -1.1, 1, 'pine']])
      f.at([x, 0, z], null, s, () => tree(f, { kind: k, seed: x * 5 + 44 }));
  }
  if (o.side) {
    f.clay(0.3, { cell: 0.09 }, () => {
      f.ell([8.5, -0.5, 1.6], [6, 0.62, 3.4], '#74bb3e');
      f.ell([-6.5, -0.5, 1.4], [4, 0.6, 3], '#74bb3e');
    });
    for (const [x, z, s, q] of [[9.6, -21, 1.2, 4], [11.6, -20, 1.8, 12], [14, -21, 1.3, 6], [-9.4, -21, 1.3, 2]])
      f.at([x, -0.55, z], null, s, () => mountain(f, { seed: q, c: ['#a893c8', '#b7a2d4', '#9a85bc'], green: false }));
    for (const [x, z, s, k] of [[6.6, 0.6, 1.2, 'pine'], [7.9, 1.4, 1.35, 'round'], [9.4, 0.7, 1.3, 'pine'], [10.4, 2, 1.2, 'blossom']])
      f.at([x, 0, z], null, s, () => tree(f, { kind: k, seed: x * 5 + 44 }));
  }
  const put = (x, z, s, ry, fn) => f.at([x * (o.wide ? 1.28 : 1), 0.0, z], [0, ry, 0], s * (o.wide ? 1.3 : 1), fn),
    D = -Math.PI / 2;
  put(0, 1.5, 1.2, D, () => beast(f, { kind: 'lion', stage: 2, still: 1, look: 0 }));
  put(-1.25, 0.9, 1.05, D + 0.35, () => beast(f, { kind: 'wolf', stage: 1, still: 1, look: 0 }));
  put(1.3, 0.9, 1.12, D - 0.35, () => beast(f, { kind: 'bear', stage: 1, still: 1, look: 0 }));
  put(-2.5, 0.6, 1.1, D + 0.6, () => eagle(f, { stage: 1, still: 1, look: 0 }));
  put(2.65, 0.5, 1.05, D - 0.55, () => beast(f, { kind: 'bull', stage: 1, still: 1, look: 0 }));
  for (const [x, z, s, k] of [
    [-3.5, -0.4, 1.1, 'round'],
    [3.6, -0.5, 1.15, 'pine'],
    [-3.3, 3.6, 0.8, 'blossom'],
    [3.4, 3.9, 0.8, 'round'],
  ])
    f.at([x, 0, z], null, s, () => tree(f, { kind: k, seed: x * 5 + 40 }));
  const clouds = o.wide // none behind the lines of the start screen
    ? [[-4.5, 10.4, 1.1], [4.3, 11.2, 1.3], [-3.7, 14.2, 0.9], [3.2, 15.2, 1], [-4.7, 6.9, 0.8], [3.9, 6.5, 0.6]]
    : [[-2.2, 9.6, 1.1], [2.3, 8.4, 1.3], [0.2, 10.9, 0.9], [-2.9, 6.9, 0.8]];
  for (const [x, y, s] of clouds)
    f.at([x, y - 6, -26], null, s, () =>
      f.clay(0.1, { noCast: true, cell: 0.04 }, () => {
        for (const [a, b, r] of [
          [0, 0, 0.34],
          [-0.42, -0.06, 0.24],
          [0.42, -0.05, 0.27],
          [0.18, 0.17, 0.25],
          [-0.7, -0.1, 0.14],
          [0.74, -0.1, 0.15],
        ])
          f.ell([a, b, 0], [r * 1.15, r, r], '#fff0f4');
        f.slice([0, -1, 0], 0.16);
      }),
    );
}
