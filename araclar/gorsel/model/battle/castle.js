// Siege of a castle. Won: burning shots tear its wall open and the morning shines through. Lost: the wall holds, the army runs.
import { cheer, confetti, guard, ranks, remains, run } from './army.js';
import { CAST } from './cast.js';
import { blaze, burst, flame, shot, volley } from './effects.js';
import { horizon, meadow } from './land.js';
import { build, wall } from './masonry.js';
import { DAWN, NIGHT } from './moods.js';
import { ease, flash, pan } from './time.js';

export const height = (x, z) => 0.7 * ease(-z, 1.2, 4.5) + 0.05 * Math.sin(x * 1.3 + z) * ease(z, 0.5, 2) - 0.02 * Math.abs(x) * ease(z, 0, 6);
const track = (x, z) => Math.max(0, 1 - Math.abs(x + Math.sin(z * 0.5) * 0.4) / 1.5) * ease(z, -6, -1);
export const cast = { ...CAST, ground: { make: (f) => meadow(f, { height, track }) } };

export const STONES = wall(-7.4, 7.4, 0, 7, 3);
export const GUARDS = [-4.9, -4.1, -1.7, -0.9, -0.2, 0.6, 1.5, 4, 4.8].map((x) => [x, 1.76, -0.12]);
const TURRETS = [-5.9, -2.75, 2.75, 5.9];
const ARMY = ranks(34, 7);
const kind = ({ i }) => (i % 9 === 3 ? 'rider' : 'soldier');

/** Land, castle and the four towers of its wall. */
export function place(stage, castle, turrets = TURRETS) {
  stage.put('ground', [0, 0, 0]);
  horizon(stage, height);
  stage.put(castle, [0, 0.72, -7], { s: 1.66 });
  for (const x of turrets) stage.put('turret', [x, 0, 0], { s: 1.65 });
}
/** When a stone breaks loose. The gap is wide at the top and narrow at the foot; hits: [[moment, [x, y, z]] …]. */
export const breach = (hits, wide = 1.15) => ({ at: [x, y], r }) => {
  if (Math.abs(x) > wide + y * 0.62 + (r - 0.5) * 0.5) return null;
  const [at, p] = hits.reduce((a, b) => (Math.abs(a[1][0] - x) < Math.abs(b[1][0] - x) ? a : b));
  return at + Math.hypot(x - p[0], y - p[1]) * 0.08 + r * 0.06;
};

const HITS = [[1.95, [-0.6, 1.1, 0.2]], [2.3, [0.9, 0.8, 0.2]]];
const falls = breach(HITS);
export const won = {
  seconds: 6.2,
  mood: DAWN,
  cast,
  shakes: HITS.map(([at]) => [at, 0.09]),
  shots: [
    pan(0, 1.75, { eye: [[-3.4, 3.9, 13.6], [-1.9, 1.15, 8.2]], look: [[0.4, 1.4, 0], [0.3, 1.8, 0]], fov: 42, focus: [0, 0, 3, 10] }),
    pan(1.75, 3.7, { eye: [[3.7, 1.15, 6.3], [2.5, 1.35, 5.9]], look: [[0, 1.1, 0], [-0.1, 1.3, 0]], fov: 46, focus: [0, 0, 1, 7], steady: 1 }),
    pan(3.7, 6.2, { eye: [[0, 2.4, 11.6], [0, 3.0, 10.6]], look: [[0, 1.7, 0], [0, 1.8, 0]], fov: 40, focus: [0, 0, 1, 9] }),
  ],
  play(stage, t, scene) {
    place(stage, scene === 2 ? 'castleWon' : 'castle');
    build(stage, STONES, t, falls, { blast: [0, 0.7, -0.7], power: 2.7, floor: height });
    if (scene < 2) guard(stage, GUARDS, t, { hit: (x) => (Math.abs(x) < 2 ? HITS[x < 0.2 ? 0 : 1][0] + 0.04 : null), joy: 0.3 });
    if (scene < 2) run(stage, ARMY, t, { from: scene ? 6.2 : 4.2, pace: 1.7, ground: height, kind });
    else cheer(stage, ARMY, t, { ground: height, calm: 4.6 });
    shot(stage, [-7, 1, 14], HITS[0][1], 3.4, t, [0.75, HITS[0][0]], { seed: 1 });
    shot(stage, [6, 1, 14], HITS[1][1], 3.6, t, [1.05, HITS[1][0]], { seed: 2 });
    volley(stage, [-3, 1, 11], [0, 1.6, -0.6], t, 0.2, { n: 16, wide: 5, high: 2.6, fly: 1.1, hot: 1, stay: 0 });
    HITS.forEach(([at, p], i) => {
      blaze(stage, p, t - at, { s: 1.1, seed: i + 1 });
      burst(stage, [p[0], 0.1, 0.1], t - at - 0.12, { s: 1.3, seed: i + 4, life: 2.3, n: 24, a: 0.7 });
    });
    if (scene < 2) return;
    confetti(stage, t, 3.4);
    for (const [i, x] of (stage.upright ? [-2.35, 1.0] : [-3.35, 1.6]).entries()) stage.put('flag', [x, height(x, 1.1), 1.1], { s: (stage.upright ? 1.6 : 1.9) * ease(t, 3.4, 4.2), phase: t * 1.1 + i * 0.4 });
  },
};

const FIRES = [[0.9, [-1.4, 0.1, 6.6]], [1.35, [1.6, 0.1, 5.2]], [2.15, [-2.0, 0.1, 6.4]], [2.6, [1.5, 0.1, 7.0]], [3.1, [-0.4, 0.1, 6.2]]];
export const lost = {
  seconds: 6.2,
  mood: NIGHT,
  cast,
  shakes: FIRES.map(([at]) => [at, 0.05]),
  shots: [
    pan(0, 1.75, { eye: [[1.1, 3.7, -2.8], [0.3, 2.9, -0.2]], look: [[0.2, 0.6, 7], [0.2, 0.5, 7]], fov: 50, tall: { fov: 62, look: [[0.2, 1.3, 7], [0.2, 1.1, 7]] }, focus: [0, 0, 5, 9], fire: (t) => [0, 1.5, 6, 14 * flash(t, [1, 1.45])] }),
    pan(1.75, 3.8, { eye: [[1.6, 0.9, 11.4], [0.6, 1.2, 14]], look: [[-0.2, 1.5, 0], [0, 1.7, 0]], fov: 42, focus: [0, 0, 6, 9], steady: 1, fire: (t) => [0, 1.4, 6.4, 18 + 8 * Math.sin(t * 17)] }),
    pan(3.8, 6.2, { eye: [[0, 2.2, 11], [0, 3.0, 12.4]], look: [[0, 1.7, 0], [0, 1.8, 0]], fov: 40, focus: [0, 0, 2, 9], fire: (t) => [1.5, 0.8, 7, 2 + 0.4 * Math.sin(t * 13)] }),
  ],
  play(stage, t, scene) {
    place(stage, 'castle');
    build(stage, STONES, t);
    guard(stage, GUARDS, t);
    if (scene === 0) run(stage, ARMY, t, { from: 4.6, pace: 1.3, ground: height, kind });
    if (scene > 0) run(stage, ARMY, t - 1.7, { from: 4.4, pace: 2.3, toward: 1, ground: height, kind: ({ i }) => (i % 9 === 3 ? 'rider' : 'fleeing'), lane: (x, z) => x * (1 + 0.12 * Math.max(0, z - 5)), step: 3 });
    for (const [i, [at, p]] of FIRES.entries()) {
      shot(stage, [p[0] * 0.6, 2, -1], p, 2.2, t, [at - 0.9, at], { seed: i, s: 0.8 });
      blaze(stage, p, t - at, { s: 0.9, seed: i + 1 });
      if (t > at + 0.3) flame(stage, p, t, { s: 0.55 * ease(t, at + 0.3, at + 0.8), seed: i });
    }
    volley(stage, [0, 1.9, 0], [0, 0.05, 6], t, -0.5, { n: 26, wide: 5.6, high: 2.2, fly: 1, hot: 1, seed: 3 });
    volley(stage, [0, 1.9, 0], [0, 0.05, 7.4], t, 1.7, { n: 22, wide: 5.6, high: 2.2, fly: 1, hot: 1, seed: 5 });
    if (scene === 2) {
      remains(stage, height);
      stage.put('flag', [-0.9, height(-0.9, 4.6) - 0.04, 4.6], { s: 0.85, lean: -0.75, turn: 0.3, phase: 0.3 });
    }
  },
};
