// Siege of a tower on its hill. Won: it topples, the sky lies open. Lost: rolling fire chases the army down.
import { cheer, confetti, guard, ranks, remains, run } from './army.js';
import { CAST } from './cast.js';
import { blaze, breath, burst, flame, shot, volley } from './effects.js';
import { horizon, meadow } from './land.js';
import { drum, fell, tip } from './masonry.js';
import { NOON, STORM } from './moods.js';
import { ease, pan, span } from './time.js';

const TOP = 1.15;
const height = (x, z) => TOP * (1 - ease(Math.hypot(x, z * 0.9), 1.7, 5.6)) + 0.05 * Math.sin(x * 1.1 + z * 0.7);
const track = (x, z) => Math.max(0, 1 - Math.abs(x + Math.sin(z * 0.7) * 0.5) / 1.2) * ease(z, 0.6, 1.6);
const cast = { ...CAST, ground: { make: (f) => meadow(f, { height, track, grass: ['#4f9a34', '#86c848'] }) } };

const STONES = drum([0, TOP - 0.1, 0], 1.05, 13, 4);
/** What is fixed to the tower: model, place, turn, size. */
const FRONT = (a, y, r = 1.24) => [Math.sin(a) * r, TOP + y, Math.cos(a) * r];
const FITTINGS = [
  ['hoop', [0, TOP + 2.72, 0], 0, 1.27],
  ['pennant', FRONT(0, 2.5, 1.3), 0, 1.15],
  ['slit', FRONT(-0.75, 1.9), -0.75, 1],
  ['slit', FRONT(0.75, 1.9), 0.75, 1],
  ['slit', FRONT(-0.35, 1.05), -0.35, 1],
  ['roof', [0, TOP + 3.2, 0], 0, 0.74],
  ['foeFlag', [0, TOP + 4.2, 0], 0, 0.62],
];
const GUARDS = Array.from({ length: 8 }, (_, i) => [Math.sin(i * 0.785 + 0.3) * 0.98, TOP + 3.25, Math.cos(i * 0.785 + 0.3) * 0.98]);
const TARGET = [0, TOP + 3, 0]; // of the raiders' fire
const FALL = { hinge: [1.05, TOP + 0.9], cut: TOP + 0.95, start: 2.1, time: 1.25, floor: height };
const ARMY = ranks(30, 6, [0.95, 1.05], 3);
const kind = ({ i }) => (i % 10 === 2 ? 'rhino' : 'soldier');

/** Raiders in the air circle the tower; out: how far. */
function sky(stage, t, { out = 3.4, n = 3, y = 4.2, pace = 0.9, spit } = {}) {
  for (let i = 0; i < n; i++) {
    const a = t * pace + (i / n) * 6.283 + 2.2,
      at = [Math.cos(a) * out, y + 0.4 * Math.sin(t * 2 + i * 2), Math.sin(a) * out];
    const turn = -a - Math.PI / 2 - (spit ? 0.9 : 0);
    stage.put('raider', at, { s: 0.75, turn, phase: t * 2.6 + i * 0.3, lean: -0.1 });
    if (spit) breath(stage, [at[0] + Math.cos(turn) * 1.02, at[1] + 0.78, at[2] - Math.sin(turn) * 1.02], TARGET, t, spit, i + 1);
  }
}
function place(stage) {
  stage.put('ground', [0, 0, 0]);
  horizon(stage, height);
}

/** Where something on the tower is while the tower falls. */
function fallen(at, t, o = {}) {
  const f = tip(at, 0.9, t - FALL.start, FALL);
  return [f.at, { ...o, roll: f.roll }];
}

export const won = {
  seconds: 6.2,
  mood: NOON,
  cast,
  shakes: [[1.95, 0.06], [3.25, 0.12]],
  shots: [
    pan(0, 1.7, { eye: [[-7.5, 5.6, 9.5], [-3.2, 3.2, 8.6]], look: [[0, 3.0, 0], [0, 3.1, 0]], fov: 44, focus: [0, 1, 1, 8] }),
    pan(1.7, 3.8, { eye: [[-2.9, 1.1, 7.6], [-1.6, 1.2, 8.6]], look: [[0.3, 2.9, 0], [1.2, 2.0, 0]], fov: 48, focus: [1, 1, 1, 8], steady: 1 }),
    pan(3.8, 6.2, { eye: [[0, 1.5, 10.6], [0, 2.2, 9.8]], look: [[0, 3.0, 0], [0, 3.2, 0]], fov: 40, focus: [0, 1, 1, 8] }),
  ],
  play(stage, t, scene) {
    place(stage);
    fell(stage, STONES, t, FALL);
    for (const [name, at, turn, s] of FITTINGS) stage.put(name, ...fallen(at, t, { turn, s, phase: t }));
    stage.put('gate', FRONT(0, 0.05));
    guard(stage, GUARDS, t, { hit: (x) => 2.2 + x * 0.1, floor: height, joy: 0.3 });
    if (t < 4) sky(stage, t, { spit: [0.3, 2] });
    else sky(stage, t, { out: 6, y: 5.4, n: 2, pace: 0.4 });
    if (t > 0.8 && t < 3.4) flame(stage, fallen([0.3, TOP + 3.3, 0.6], t)[0], t, { s: ease(t, 0.8, 1.6), seed: 3 });
    if (scene < 2) run(stage, ARMY, t, { from: scene ? 5.4 : 3.4, pace: 1.5, ground: height, kind, lane: (x, z) => x * (0.55 + 0.45 * ease(z, 1, 4)) });
    else cheer(stage, ARMY, t, { ground: height, gap: 1.35, front: 3.6, calm: 4.6 });
    blaze(stage, [0.3, TOP + 0.8, 1.1], t - 1.95, { s: 0.9, seed: 2 });
    burst(stage, [0.4, TOP, 1], t - 2.05, { s: 1, seed: 6 });
    burst(stage, [3.4, 0.5, 0.4], t - 3.15, { s: 1.9, seed: 8, n: 34 });
    if (scene < 2) return;
    confetti(stage, t, 3.5);
    stage.put('flag', [0, TOP + 0.7, 0.2], { s: 1.8 * ease(t, 3.5, 4.3), phase: t * 1.1 });
  },
};

const BALLS = [[0.5, -1.2, 1], [0.95, 1.0, 2], [1.9, -0.5, 3], [2.3, 1.5, 4], [2.7, -1.9, 5]];
/** A burning ball that is thrown from the tower and rolls down the hill. */
function ball(stage, t, [start, x, seed]) {
  const age = t - start;
  if (age < 0 || age > 3.2) return;
  const z = 1 + age * 2.9,
    side = x * (0.5 + age * 0.35),
    y = height(side, z) + 0.34 + Math.max(0, 3.6 - age * age * 9) + Math.abs(Math.sin(age * 5)) * 0.25 * Math.exp(-age);
  stage.put('shot', [side, y, z], { s: 1.35, tilt: age * 8, turn: seed });
  flame(stage, [side, y - 0.1, z], t, { s: 0.95, seed, smoke: 0.5, wide: 0.42 });
}
export const lost = {
  seconds: 6.2,
  mood: STORM,
  cast,
  shakes: BALLS.map(([at]) => [at + 0.65, 0.04]),
  shots: [
    pan(0, 1.7, { eye: [[3.6, 1.0, 9.6], [2.2, 1.3, 7.8]], look: [[0, 2.2, 0], [0, 2.6, 0]], fov: 48, focus: [0, 1, 3, 8], fire: (t) => [0, 3.4, 3, 12 * span(t, 0.5, 0.8)] }),
    pan(1.7, 3.8, { eye: [[-1.6, 0.85, 10.2], [-0.6, 1.1, 12.8]], look: [[0.2, 1.9, 0], [0, 2.1, 0]], fov: 44, focus: [0, 0, 6, 9], steady: 1, fire: (t) => [0, 1.6, 5.5, 16 + 5 * Math.sin(t * 17)] }),
    pan(3.8, 6.2, { eye: [[0, 1.2, 11.6], [0, 1.6, 12.6]], look: [[0, 2.7, 0], [0, 2.8, 0]], fov: 42, focus: [0, 1, 2, 9], fire: (t) => [0, 1, 8, 2 * (1 - ease(t, 4, 5))] }),
  ],
  play(stage, t, scene) {
    place(stage);
    for (const s of STONES) stage.put('brick', s.at, s);
    guard(stage, GUARDS, t);
    for (const [name, at, turn, s] of FITTINGS) stage.put(name, at, { turn, s, phase: t });
    stage.put('gate', FRONT(0, 0.05));
    for (const b of BALLS) ball(stage, t, b);
    if (scene === 0) {
      run(stage, ARMY, t, { from: 3.6, pace: 1.1, ground: height, kind, lane: (x, z) => x * (0.6 + 0.4 * ease(z, 1, 4)) });
      sky(stage, t, { out: 3.6, n: 2, y: 4.4 });
    } else run(stage, ARMY, t - 1.7, { from: 3.9, pace: 2.4, toward: 1, ground: height, kind: ({ i }) => (i % 10 === 2 ? 'rhino' : 'fleeing'), lane: (x, z) => x * (1 + 0.12 * Math.max(0, z - 5)), step: 3 });
    volley(stage, [0, TOP + 3.4, 0.5], [0, 0.1, 5.4], t, 0.3, { n: 18, wide: 4.6, high: 1.2, fly: 0.9, hot: 1, seed: 4 });
    if (scene === 2) remains(stage, height, 3);
  },
};
