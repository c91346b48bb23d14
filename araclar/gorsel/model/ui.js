// Window frames, buttons, badges: the same studio, seen straight from the front (elev 0), so nine-slices stretch cleanly.
import * as THREE from 'three';
import { CREAM, RED } from './palette.js';

const rr = (w, h, r, cls = THREE.Shape) => {
  const s = new cls(),
    x = w / 2,
    y = h / 2;
  s.moveTo(-x + r, -y);
  s.lineTo(x - r, -y);
  s.absarc(x - r, -y + r, r, -Math.PI / 2, 0);
  s.lineTo(x, y - r);
  s.absarc(x - r, y - r, r, 0, Math.PI / 2);
  s.lineTo(-x + r, y);
  s.absarc(-x + r, y - r, r, Math.PI / 2, Math.PI);
  s.lineTo(-x, -y + r);
  s.absarc(-x + r, -y + r, r, Math.PI, 1.5 * Math.PI);
  return s;
};
/** Rounded plate; b = soft edge. hole: [w, h, r] makes a frame. */
function slab(f, at, w, h, r, d, c, o = {}) {
  const b = o.b ?? d * 0.45,
    s = rr(w - 2 * b, h - 2 * b, Math.max(0.001, r - b));
  if (o.hole) s.holes.push(rr(o.hole[0] + 2 * b, o.hole[1] + 2 * b, o.hole[2] + b, THREE.Path));
  const g = new THREE.ExtrudeGeometry(s, { depth: Math.max(0.001, d - 2 * b), bevelEnabled: true, bevelSize: b, bevelThickness: b, bevelSegments: 6, curveSegments: 14 });
  return f.add(g, c, { at: [at[0], at[1], at[2] + b], ...o });
}
const AU = '#ee9418',
  AU_D = '#b8600f';
/** Button plate, w x h pixels: dark rim, pillow, light line under the upper edge; plain along x between the caps. */
export function button(f, { w, h, kind }) {
  const K = {
      gold: [AU_D, '#f6a51c', '#ffdc7c'],
      navy: [AU, '#0b319e', '#6f9bff'],
      red: ['#8f1f38', '#dc3044', '#ff9a94'],
      green: ['#1c6e38', '#37ab4c', '#a2ee92'],
      purple: ['#472690', '#7643d4', '#c0a0ff'],
      buy: [AU, '#2f9c45', '#b6f59c'],
    }[kind],
    r = Math.min(h * 0.36, 62),
    e = h * 0.075;
  slab(f, [0, 0, 0], w, h, r, 24, K[0], { b: 10, finish: K[0] === AU ? 'metal' : 'matte' });
  slab(f, [0, e * 0.25, 4], w - 2 * e, h - 2.3 * e, r - e, 34, K[1], { b: Math.min(16, h * 0.1) });
  slab(f, [0, h * 0.33, 37], w - r * 2, h * 0.05, h * 0.024, 2, K[2], { b: 0.9, noCast: true, glow: 0.25 });
}
/** Window frame 1024 x 1536 with banner, socket for an emblem and close mark; slices 232 / 56 / 92. Model pixels, y up. */
export function frame(f, { w = 1024, h = 1536 }) {
  const T = h / 2,
    Lx = -w / 2,
    P = (x, y) => [Lx + x, T - y];
  slab(f, [0, -20, -30], w - 34, h - 74, 40, 20, '#16276e', { b: 6, finish: 'flat' });
  slab(f, [0, -20, -14], w - 20, h - 60, 44, 34, AU, { b: 14, finish: 'metal', hole: [w - 84, h - 124, 20] });
  slab(f, [0, -20, -18], w - 74, h - 114, 26, 16, '#8d4a12', { b: 5, hole: [w - 100, h - 140, 16] });
  for (const sx of [1, -1])
    for (const y of [52, h - 14]) {
      // corner pieces with a jewel
      if (y < 100) continue;
      const [x, yy] = [sx * (w / 2 - 29), T - y + 16];
      f.ball([x, yy, 14], [26, 26, 18], AU, { finish: 'metal', seg: 48 });
      f.ball([x, yy, 26], [16, 16, 12], '#2f7bff', { finish: 'gloss', seg: 32 });
    }
  slab(f, [0, T - 117, -4], w - 40, 186, 40, 40, '#1d49b8', { b: 14, finish: 'flat' }); // banner
  slab(f, [0, T - 117, -2], w - 24, 202, 44, 34, AU, { b: 12, finish: 'metal', hole: [w - 62, 164, 28] });
  const tx = (300 + w - 224) / 2,
    tw = w - 524; // title plate, between emblem and close mark
  slab(f, [...P(tx, 116), 22], tw, 100, 46, 24, AU, { b: 9, finish: 'metal' });
  slab(f, [...P(tx, 116), 34], tw - 24, 78, 36, 18, '#14235f', { b: 5, finish: 'flat' });
  const [ex, ey] = P(117, 128);
  f.ball([ex, ey, 24], [71, 71, 30], AU, { finish: 'metal', seg: 64 });
  f.ball([ex, ey, 44], [59, 59, 16], '#12307c', { seg: 64 });
  const [cx, cy] = P(w - 18 - 75, 44 + 75);
  close(f, [cx, cy, 30], 56);
}
export function close(f, at, r) {
  f.at(at, null, r / 56, () => {
    f.ball([0, 0, 0], [58, 58, 26], AU, { finish: 'metal', seg: 64 });
    f.ball([0, 0, 14], [47, 47, 24], RED, { finish: 'gloss', seg: 64 });
    for (const s of [1, -1]) slab(f, [0, 0, 32], 58, 15, 7, 14, '#fff6ea', { b: 5, rot: [0, 0, s * 0.785] });
  });
}
/** Round badge under icons: gold ring, coloured dome. */
export function badge(f, { r = 110, kind = 'navy' }) {
  const c = { navy: '#1d45ae', gold: '#f6a51c', red: RED, green: '#37ab4c', purple: '#7643d4', sky: '#35a8ee' }[kind];
  f.ball([0, 0, 0], [r, r, r * 0.3], kind === 'gold' ? AU_D : AU, { finish: 'metal', seg: 96 });
  f.ball([0, 0, r * 0.2], [r * 0.83, r * 0.83, r * 0.24], c, { seg: 96 });
}

/** Window frame 1021 x 1536 with a high banner: seats of one large and two small emblems, title plate, close mark. plain: 1 = none of them. */
export function panel(f, { w = 1021, h = 1536, plain = 0 }) {
  const T = h / 2,
    P = (x, y) => [x - w / 2, T - y],
    m = { finish: 'metal' };
  slab(f, [0, -60, -34], w - 34, h - 170, 44, 20, '#16276e', { b: 6, finish: 'flat' });
  slab(f, [0, -60, -14], w - 20, h - 156, 44, 36, AU, { b: 14, ...m, hole: [w - 84, h - 220, 20] }); // contents begin 58 from the side
  slab(f, [0, -60, -18], w - 74, h - 210, 26, 16, '#8d4a12', { b: 5, hole: [w - 100, h - 236, 16] });
  for (const s of [1, -1]) {
    f.ball([s * (w / 2 - 35), -T + 44, 16], [32, 32, 22], AU, { ...m, seg: 48 });
    f.ball([s * (w / 2 - 35), -T + 44, 32], [20, 20, 15], '#2f7bff', { finish: 'gloss', seg: 32 });
  }
  if (plain) {
    slab(f, [...P(w / 2, 116), -2], w - 150, 150, 60, 40, AU, { b: 14, ...m });
    slab(f, [...P(w / 2, 116), 34], w - 196, 104, 44, 16, '#14235f', { b: 5, finish: 'flat' });
    return;
  }
  slab(f, [...P(w / 2, 116), -4], w - 180, 168, 66, 40, '#1d49b8', { b: 14, finish: 'flat' });
  slab(f, [...P(w / 2, 116), -2], w - 164, 184, 70, 34, AU, { b: 12, ...m, hole: [w - 204, 146, 52] });
  slab(f, [...P(532, 116), 24], 490, 104, 46, 24, AU, { b: 9, ...m });
  slab(f, [...P(532, 116), 36], 466, 82, 36, 18, '#14235f', { b: 5, finish: 'flat' });
  f.ball([...P(221, 113), 24], [76, 76, 30], AU, { ...m, seg: 64 });
  f.ball([...P(221, 113), 44], [63, 63, 16], '#12307c', { seg: 64 });
  for (const x of [85, w - 85]) {
    f.ball([...P(x, 258), 20], [43, 43, 24], AU, { ...m, seg: 48 });
    f.ball([...P(x, 258), 36], [33, 33, 12], '#12307c', { seg: 48 });
  }
  close(f, [...P(860, 109), 30], 50);
}
/** Plate with a gold rim, to be stretched: e = rim width, r = corner, c = ground. */
export function plate(f, { w, h, r = 40, e = 12, c = '#14235f', rim = AU, hole = 0 }) {
  const b = Math.min(12, e * 0.4); // a softer edge would close the frame
  if (!hole) slab(f, [0, 0, 0], w - e, h - e, Math.max(2, r - e / 2), 14, c, { b: 4, finish: 'flat' });
  slab(f, [0, 0, 4], w, h, r, 26, rim, { b, finish: 'metal', hole: [w - 2 * e, h - 2 * e, Math.max(2, r - e)] });
}
/** Gold ring; `tag`: a small plate at its foot. */
export function ring(f, { R, r, tag = 0, c = AU }) {
  f.ring([0, 0, 0], R, r, c, { finish: 'metal' });
  for (let i = 0; i < 12; i++) f.ball([Math.cos(i * 0.524) * R, Math.sin(i * 0.524) * R, r * 0.8], r * 0.26, '#ffe6a8', { glow: 0.4 });
  if (!tag) return;
  slab(f, [0, -R, r * 0.4], R * 0.9, R * 0.42, R * 0.2, r * 1.6, c, { b: r * 0.4, finish: 'metal' });
  slab(f, [0, -R, r * 1.9], R * 0.76, R * 0.29, R * 0.14, r * 0.5, '#14235f', { b: 2, finish: 'flat' });
}
/** Round dark badge with a gold rim. */
export function medal(f, { r, c = '#14235f' }) {
  f.ball([0, 0, 0], [r, r, r * 0.3], AU, { finish: 'metal', seg: 96 });
  f.ball([0, 0, r * 0.2], [r * 0.78, r * 0.78, r * 0.2], c, { seg: 96 });
}
/** Ornate hollow frame with jewels on its corners. */
export function sheet5(f, { w = 400 }) {
  slab(f, [0, 0, 0], w - 24, w - 24, 46, 34, AU, { b: 12, finish: 'metal', hole: [w - 100, w - 100, 22] });
  slab(f, [0, 0, 6], w - 76, w - 76, 30, 30, '#b8600f', { b: 4, hole: [w - 96, w - 96, 20] });
  for (const x of [1, -1])
    for (const y of [1, -1]) {
      f.ball([x * (w / 2 - 40), y * (w / 2 - 40), 20], [38, 38, 24], AU, { finish: 'metal', seg: 48 });
      f.ball([x * (w / 2 - 40), y * (w / 2 - 40), 38], [22, 22, 16], '#2f7bff', { finish: 'gloss', seg: 32 });
    }
}

/** Cloth ribbon for one line of capitals: a plain middle between folded ends. c cloth, lo its shade, line its seams. */
export function ribbon(f, { w, h, c, lo, dark, line }) {
  const [tail, drop] = [w * 0.13, h * 0.16];
  const [mw, mh] = [w - 1.36 * tail, h - drop];
  for (const s of [1, -1]) {
    const x0 = (s * w) / 2;
    const y = [-h / 2, h / 2 - 1.7 * drop];
    const mid = (y[0] + y[1]) / 2;
    f.plate([0, 0, -20], [[x0, y[1]], [x0 - s * 1.4 * tail, y[1]], [x0 - s * 1.4 * tail, y[0]], [x0, y[0]], [x0 - s * tail * 0.42, mid]], 12, lo, { r: 4 });
    f.plate([0, 0, -8], [[(s * mw) / 2, -h / 2 + drop + 1], [(s * mw) / 2 - s * tail * 0.7, -h / 2 + drop + 1], [(s * mw) / 2 - s * tail * 0.7, -h / 2]], 8, dark, { r: 2 });
  }
  slab(f, [0, drop / 2, 0], mw, mh, h * 0.07, 18, c, { b: 6 });
  for (const s of [1, -1]) slab(f, [0, drop / 2 + s * (mh / 2 - h * 0.1), 17], mw, h * 0.035, h * 0.016, 2, line, { b: 0.8, noCast: true, glow: 0.2 });
}
/** Speech balloon with its tail at the left edge. */
export function balloon(f, { w, h }) {
  const tail = 34;
  const uc = (k, x) => [[-w / 2 + x, -10], [-w / 2 + tail + 30, 34 - k], [-w / 2 + tail + 30, -54 + k]];
  slab(f, [tail / 2, 0, 0], w - tail, h, 52, 20, AU, { b: 8, finish: 'metal' });
  f.plate([0, 0, 8], uc(0, 0), 16, AU, { r: 6, finish: 'metal' });
  slab(f, [tail / 2, 0, 14], w - tail - 20, h - 20, 42, 14, CREAM, { b: 4, glow: 0.3 });
  f.plate([0, 0, 21], uc(13, 20), 13, CREAM, { r: 3, glow: 0.3 });
}
/** Wooden board that hangs on two chains. */
export function board(f, { w, h }) {
  const top = 36;
  for (const s of [1, -1])
    for (let i = 0; i < 4; i++) f.ring([s * w * 0.33, h / 2 - 9 - i * 11, i % 2 ? 12 : 6], i % 2 ? 6 : 9, 4.5, AU, { finish: 'metal' });
  slab(f, [0, -top / 2, -8], w, h - top, 26, 26, '#7b4426', { b: 9 });
  slab(f, [0, -top / 2, 4], w - 24, h - top - 22, 14, 18, '#b06a35', { b: 5 });
  for (const k of [1, -1]) slab(f, [0, -top / 2 + (k * (h - top - 22)) / 6, 21], w - 40, 3, 1.4, 2, '#a5622f', { b: 0.6, noCast: true });
  for (const x of [1, -1]) {
    slab(f, [x * (w / 2 - 17), -top / 2, 12], 26, h - top - 6, 10, 20, AU, { b: 6, finish: 'metal' });
    for (const y of [1, -1]) f.ball([x * (w / 2 - 17), -top / 2 + y * (h / 2 - top / 2 - 22), 32], [7, 7, 5], '#fff0b0', { finish: 'metal' });
  }
}
/** Square dialog border, clear inside: its corners end within 48 pixels, so that the edges stretch. */
export function border(f, { w }) {
  slab(f, [0, 0, 0], w - 10, w - 10, 36, 22, '#1d3c94', { b: 5, hole: [w - 60, w - 60, 12] });
  slab(f, [0, 0, 4], w - 2, w - 2, 38, 28, AU, { b: 6, finish: 'metal', hole: [w - 30, w - 30, 26] });
  slab(f, [0, 0, 10], w - 52, w - 52, 15, 16, AU, { b: 3, finish: 'metal', hole: [w - 66, w - 66, 9] });
  for (const x of [1, -1])
    for (const y of [1, -1]) {
      const [a, b] = [x * (w / 2 - 20), y * (w / 2 - 20)];
      f.ball([a, b, 22], [19, 19, 16], AU, { finish: 'metal', seg: 48 });
      f.ball([a, b, 32], [12, 12, 11], '#2f7bff', { finish: 'gloss', seg: 32 });
    }
}
/** Golden button between two twigs of laurel. */
export function laurelButton(f, { w, h }) {
  button(f, { w, h, kind: 'gold' });
  for (const s of [1, -1])
    for (let i = 0; i < 5; i++) {
      const a = -0.95 + i * 0.42;
      const [x, y] = [s * (w / 2 - 50 + Math.cos(a) * 27), Math.sin(a) * 30 + 2];
      f.ball([x, y, 46], [15, 6.5, 5], i % 2 ? '#4fae3e' : '#3d9a36', { rot: [0, 0, s * (a + 2.0)], seg: 24 });
      f.ball([x - s * 9, y + 3, 48], [13, 6, 5], '#6cc84a', { rot: [0, 0, s * (a + 0.9)], seg: 24 });
    }
}
