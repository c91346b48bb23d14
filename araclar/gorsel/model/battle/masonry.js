// Walls and towers of single toy stones, and how they come down.
import * as THREE from 'three';
import { rnd, toss } from './time.js';

export const BRICK = [0.44, 0.25, 0.4];
const [W, H] = BRICK;
/** Further chances of the same stone. */
const luck = (r, n) => (r * n) % 1;
const TONES = ['#f7e8d0', '#efdcc0', '#e6cfb2', '#fff1dc', '#d9bd9f'].map((c) => new THREE.Color(c));

/** A straight wall along x from a to b, its foot at z, with battlements. Each stone: { at, turn, tint, r: its own chance }. */
export function wall(a, b, z, rows, seed = 1) {
  const R = rnd(seed * 77 + 1),
    out = [];
  for (let j = 0; j <= rows; j++)
    for (let x = a + (j % 2 ? W / 2 : 0), i = 0; x <= b + 0.01; x += W, i++) {
      if (j === rows && i % 2) continue;
      out.push({ at: [x, H * (j + 0.5), z], turn: (R() - 0.5) * 0.05, tint: TONES[(R() * 5) | 0], r: R() });
    }
  return out;
}
/** A round tower: rings of stones round (x, z), standing at height y. */
export function drum([x, y, z], r, rows, seed = 1) {
  const R = rnd(seed * 91 + 2),
    n = Math.round((2 * Math.PI * r) / W),
    out = [];
  for (let j = 0; j <= rows; j++)
    for (let i = 0; i < n; i++) {
      if (j === rows && i % 2) continue;
      const a = ((i + (j % 2) / 2) / n) * 2 * Math.PI,
        q = j >= rows - 1 ? r * 1.1 : r;
      out.push({ at: [x + Math.sin(a) * q, y + H * (j + 0.5), z + Math.cos(a) * q], turn: a, tint: TONES[(R() * 5) | 0], r: R() });
    }
  return out;
}

/** Throws a stone out of its wall. blast: [x, y, z] where the blow fell; power; back: push along z. */
function hurl({ at, r }, [x, y, z], power, back) {
  const d = [at[0] - x, at[1] - y, at[2] - z],
    l = Math.hypot(...d) + 0.5,
    k = (power * (0.6 + r)) / l;
  return [d[0] * k + (luck(r, 17) - 0.5) * 1.6, Math.abs(d[1]) * k * 0.8 + power * 0.35 * luck(r, 29), back * (0.3 + luck(r, 41)) * power * 0.5 + d[2] * k];
}
/** Places the stones of a wall at time t. falls(stone) gives the moment at which it breaks loose, or nothing; floor(x, z): the ground. */
export function build(stage, stones, t, falls, { blast, power = 2.4, back = 1, floor = () => 0 } = {}) {
  for (const s of stones) {
    const tau = t - (falls?.(s) ?? 1e9);
    if (tau <= 0) {
      stage.put('brick', s.at, s);
      continue;
    }
    const ground = floor(s.at[0], s.at[2]) + H * (0.35 + luck(s.r, 7) * 1.1),
      { at, spin } = toss(s.at, hurl(s, blast, power, back), tau, ground);
    stage.put('brick', at, { turn: s.turn + spin * (s.r - 0.5) * 7, tilt: spin * (luck(s.r, 13) - 0.3) * 6, lean: spin * (luck(s.r, 23) - 0.5) * 7, tint: s.tint });
  }
}

const FULL = 1.8; // how far it turns over until the last stone has left it
/** Place and turn of what stood at `at` on a tower that tips to the right over its hinge since tau seconds; chance r: when it breaks away. */
export function tip(at, r, tau, { hinge: [hx, hy], time, floor }) {
  const loose = time * (0.74 + 0.26 * r),
    s = Math.min(Math.max(0, tau), loose) / time,
    a = FULL * s * s,
    [dx, dy] = [at[0] - hx, at[1] - hy],
    [c, n] = [Math.cos(a), Math.sin(a)],
    p = [hx + dx * c + dy * n, hy + dy * c - dx * n, at[2]];
  if (tau <= loose) return { at: p, roll: -a };
  const w = (2 * FULL * s) / time,
    f = toss(p, [(dy * c - dx * n) * w * 0.7 + r, -(dx * c + dy * n) * w * 0.4 + r * 1.2, (luck(r, 31) - 0.5) * 2.2], tau - loose, floor(p[0], p[2]) + H * (0.4 + luck(r, 7)));
  return { at: f.at, roll: -a - f.spin * 3 * (r + 0.3) };
}
/** A tower that breaks at height `cut` and topples from the moment `start`. */
export function fell(stage, stones, t, o) {
  for (const s of stones) {
    const { at, roll } = s.at[1] + (s.r - 0.5) * 0.5 < o.cut ? s : tip(s.at, s.r, t - o.start, o);
    stage.put('brick', at, { turn: s.turn, tint: s.tint, roll });
  }
}
