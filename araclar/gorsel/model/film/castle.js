// Siege of a castle. Won: burning shots tear its wall open and the sun shines through. Lost: the wall holds, the army runs.
import { CAST } from './cast.js';
import { blaze, burst, flame, shot, trail, volley } from './effects.js';
import { horizon, meadow } from './land.js';
import { build, wall } from './masonry.js';
import { DAWN, NIGHT } from './moods.js';
import { ease, mix, rnd, shake, span } from './time.js';

const height = (x, z) => 0.7 * ease(-z, 1.2, 4.5) + 0.05 * Math.sin(x * 1.3 + z) - 0.02 * Math.abs(x) * ease(z, 0, 6);
const track = (x, z) => Math.max(0, 1 - Math.abs(x + Math.sin(z * 0.5) * 0.4) / 1.5) * ease(z, -6, -1);
const ground = { coarse: 1, make: (f) => meadow(f, { height, track }) };

const STONES = wall(-7.4, 7.4, 0, 7, 3);
const TURRETS = [-5.9, -2.75, 2.75, 5.9];

/** What stands in both films. */
function place(stage, castle) {
  stage.put('ground', [0, 0, 0]);
  horizon(stage, height);
  stage.put(castle, [0, 0.72, -6], { s: 2 });
}

const HITS = [[1.95, [-0.5, 1.1, 0.2]], [2.3, [0.9, 0.8, 0.2]]];
/** When a stone breaks loose: the gap is wide at the top and narrow at the foot. */
const breach = ({ at: [x, y], r }) => {
  const edge = 1.15 + y * 0.62 + (r - 0.5) * 0.5;
  if (Math.abs(x) > edge) return null;
  return (x < 0.2 ? HITS[0][0] : HITS[1][0]) + Math.hypot(x * 0.12, (y - 1) * 0.05) + r * 0.05;
};

/** Soldiers in ranks: where each runs, with its own pace. */
const RANKS = Array.from({ length: 34 }, (_, i, R = rnd(i * 7 + 3)) => ({ x: ((i % 7) - 3) * 0.85 + (R() - 0.5) * 0.5, z: Math.floor(i / 7) * 1.05 + (R() - 0.5) * 0.5, k: R(), pace: 0.9 + R() * 0.2 }));
function charge(stage, t, from, pace) {
  for (const [i, p] of RANKS.entries()) {
    const z = from + p.z - t * pace * p.pace,
      y = height(p.x, z),
      kind = i % 9 === 3 ? 'rider' : 'soldier',
      s = kind === 'rider' ? 0.5 : 0.44;
    stage.put(kind, [p.x, y + Math.abs(Math.sin((t * 2.2 + p.k) * 6.28)) * 0.05, z], { s, turn: Math.PI / 2 + (p.k - 0.5) * 0.2, phase: t * 2.2 + p.k });
    trail(stage, [p.x, y, z + 0.2], t, p.k);
  }
}
function cheer(stage, t) {
  for (const [i, p] of RANKS.entries()) {
    const side = i % 2 ? 1 : -1,
      x = side * (1.5 + (i % 5) * 0.62 + p.k * 0.3),
      z = 2.1 + Math.floor(i / 10) * 0.75 + p.k * 0.3,
      hop = Math.max(0, Math.sin((t * 1.5 + p.k) * 6.28)) * 0.16 * (1 - ease(t, 4.6, 6.4) * 0.5);
    stage.put('cheering', [x, height(x, z) + hop, z], { s: 0.46, turn: Math.PI / 2 - side * 0.5 + (p.k - 0.5) * 0.6, phase: t * 1.5 + p.k });
  }
}

export const won = {
  seconds: 6.2,
  mood: DAWN,
  cast: { ...CAST, ground },
  shots: [
    { until: 1.75, view: (t) => ({ eye: mix([-4.6, 3.6, 13.4], [-2.2, 1.15, 8.2], ease(t, 0, 1.9)), look: mix([0.4, 1.4, 0], [0.3, 1.7, 0], ease(t, 0, 1.8)), fov: 42, focus: [0, 0, 3, 10] }) },
    { until: 3.7, view: (t) => ({ eye: mix([3.6, 0.75, 5.6], [2.6, 1.05, 5.1], span(t, 1.7, 3.7)), look: mix([0, 1.2, 0], [-0.1, 1.3, 0], span(t, 1.7, 3.7)), fov: 44, focus: [0, 0, 1, 7] }) },
    { until: 9, view: (t) => ({ eye: mix([0, 1.5, 9.6], [0, 1.9, 8.4], ease(t, 3.5, 6.4)), look: mix([0, 2.0, 0], [0, 2.35, 0], ease(t, 3.5, 6.4)), fov: 40, focus: [0, 0, 1, 9] }) },
  ],
  play(stage, t, scene) {
    place(stage, scene === 2 ? 'castleWon' : 'castle');
    build(stage, STONES, t, breach, { blast: [0, 0.7, -0.7], power: 2.6, floor: height });
    for (const x of TURRETS) stage.put('turret', [x, 0, 0], { s: 1.65 });
    if (scene === 0) charge(stage, t, 4.2, 1.7);
    if (scene === 1) charge(stage, t, 5.2, 1.7);
    if (scene === 2) cheer(stage, t);
    shot(stage, [-7, 1, 14], HITS[0][1], 3.4, t, [0.75, HITS[0][0]], { seed: 1 });
    shot(stage, [6, 1, 14], HITS[1][1], 3.6, t, [1.05, HITS[1][0]], { seed: 2 });
    volley(stage, [-3, 1, 11], [0, 1.6, -0.6], t, 0.2, { n: 16, wide: 5, high: 2.6, fly: 1.1, hot: 1, stay: 0 });
    HITS.forEach(([at, p], i) => {
      blaze(stage, p, t - at, { s: 1.1, seed: i + 1 });
      burst(stage, [p[0], 0.1, 0.3], t - at - 0.12, { s: 1.5, seed: i + 4, life: 2.6, n: 34 });
    });
    if (scene === 2) for (const [i, x] of [-2.3, 2.3].entries()) stage.put('flag', [x, height(x, 1.4), 1.2], { s: 1.5 * ease(t, 3.3, 4.1), phase: t * 1.1 + i * 0.4 });
  },
  shakes: [[1.95, 0.1], [2.3, 0.08]],
};

export const lost = { ...won, mood: NIGHT };
