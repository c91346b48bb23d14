// How the armies of the films move: they charge, they run for their lives, they cheer.
import * as THREE from 'three';
import { trail } from './effects.js';
import { ease, rnd, toss } from './time.js';

/** n places in rows of `cols`; k is each one's own chance. */
export const ranks = (n, cols, [dx, dz] = [0.85, 1.05], seed = 1) =>
  Array.from({ length: n }, (_, i) => {
    const R = rnd((i + 1) * 7 + seed * 131);
    R();
    const row = Math.floor(i / cols);
    return { x: ((i % cols) - (cols - 1) / 2 + (row % 2 ? 0.25 : -0.25)) * dx + (R() - 0.5) * dx * 0.8, z: row * dz + (R() - 0.5) * dz * 0.7, k: R(), i };
  });
const SIZE = { rider: 0.5, rhino: 0.66, soldier: 0.44, fleeing: 0.44, foe: 0.42, cheering: 0.46 };
const turnTo = (toward, k) => (toward < 0 ? 1 : -1) * (Math.PI / 2) + (k - 0.5) * 0.25;

/** Runs towards the wall (toward -1) or towards the viewer (1). kind(p) names who runs at a place. */
export function run(stage, list, t, { from, pace, toward = -1, ground, kind, lane = (x) => x, step = 2.3 }) {
  for (const p of list) {
    const z = from + p.z + toward * t * pace * (0.9 + p.k * 0.2),
      x = lane(p.x, z),
      who = kind(p),
      y = ground(x, z);
    stage.put(who, [x, y + Math.abs(Math.sin((t * step + p.k) * 6.28)) * 0.06, z], { s: SIZE[who], turn: turnTo(toward, p.k), phase: t * step + p.k });
    trail(stage, [x, y, z - toward * 0.2], t, p.k, { back: [0, -toward] });
  }
}
/** Two groups beside a free middle, hopping with joy, their faces to the viewer. */
export function cheer(stage, list, t, { ground, gap = 1.5, front = 3, calm = 9 }) {
  const [near, wide, deep] = stage.upright ? [front + 2.6, 0.42, 0.95] : [front, 0.75, 0.62];
  for (const p of list) {
    const side = p.i % 2 ? 1 : -1,
      z = near - p.z * deep,
      x = side * ((stage.upright ? 0.5 + 0.12 * (near - z) : gap) + Math.abs(p.x) * wide),
      hop = Math.max(0, Math.sin((t * 1.5 + p.k) * 6.28)) * 0.17 * (1 - 0.6 * ease(t, calm, calm + 1.5));
    stage.put('cheering', [x, ground(x, z) + hop, z], { s: SIZE.cheering, turn: -Math.PI / 2 - side * 0.35 + (p.k - 0.5) * 0.5, phase: t * 1.5 + p.k });
  }
}
const PAPER = ['#ffd23e', '#3f7bff', '#ffffff', '#ff6a7a'].map((c) => new THREE.Color(c));
/** Paper that rains on the winners, at both sides of the picture. */
export function confetti(stage, t, since) {
  const R = rnd(77);
  for (let i = 0; i < 70; i++) {
    const [a, b, c, d] = [R(), R(), R(), R()],
      fall = (t - since) * (0.7 + 0.4 * a) - b * 2.6;
    if (fall < 0) continue;
    const x = (i % 2 ? 1 : -1) * (1.5 + 2.4 * c) * (stage.upright ? 0.5 : 1) + 0.2 * Math.sin(t * 3 + i);
    stage.put('paper', [x, Math.max(0.05, 5 - (fall % 4.8)), 1.5 + 3.5 * d], { tint: PAPER[i % 4], turn: i + t * 2, tilt: t * (4 + 3 * a), lean: i });
  }
}
/** Defenders on the wall; those whom a blow reaches fly off: hit(x) gives its moment, or nothing; toward: the viewer (1) or away (-1). */
export function guard(stage, places, t, { hit = () => null, floor = () => 0, joy = 1, toward = 1 } = {}) {
  for (const [i, [x, y, z]] of places.entries()) {
    const k = (i * 0.37) % 1,
      at = hit(x);
    if (at && t > at) {
      const f = toss([x, y, z], [(k - 0.5) * 3, 4.2 + k * 1.4, toward * (1.4 + k * 2)], t - at, floor(x, z) + 0.12);
      if (t - at < 1.6) stage.put('foeFleeing', f.at, { s: SIZE.foe, turn: -1.57 + f.spin * (k - 0.5) * 7, tilt: f.spin * 4, phase: t * 2 });
      continue;
    }
    stage.put('foe', [x, y + joy * 0.14 * Math.max(0, Math.sin((t * 1.6 + k) * 6.28)), z], { s: SIZE.foe, turn: -1.57 + (k - 0.5) * 0.6, phase: t * 1.4 + k });
  }
}
/** What a beaten army leaves behind. */
export function remains(stage, ground, seed = 1) {
  const R = rnd(seed * 17 + 2);
  for (let i = 0; i < 16; i++) {
    const s = i % 2 ? 1 : -1,
      x = s * (0.9 + R() * 3.6) * (stage.upright ? 0.55 : 1),
      z = 1.6 + R() * 5;
    stage.put(i % 3 ? 'shield' : 'helmet', [x, ground(x, z) + 0.02, z], { s: 0.5, turn: R() * 6, lean: (R() - 0.5) * 0.5 });
  }
}
