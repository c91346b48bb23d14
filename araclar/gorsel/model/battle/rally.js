// Siege of a rally: the war giant walks in front. Won: its fists break the wall. Lost: it runs, burning, before everybody else.
import { cheer, confetti, guard, ranks, remains, run } from './army.js';
import { breach, cast, GUARDS, height, place, STONES } from './castle.js';
import { blaze, burst, flame, shot, trail, volley } from './effects.js';
import { build } from './masonry.js';
import { AMBER, EMBER } from './moods.js';
import { clamp, ease, flash, pan } from './time.js';

const BIG = 1.3;
const ARMY = ranks(36, 8, [0.95, 1.0], 5);
const kind = ({ i }) => (i % 9 === 4 ? 'rider' : i % 13 === 6 ? 'rhino' : 'soldier');
/** The army leaves a lane for its giant. */
const aside = (x) => x + Math.sign(x || 1) * 0.75;

/** Flags of the allies, carried along. */
function flags(stage, t, z, toward = -1) {
  for (const [i, x] of [-2.9, -1.7, 1.8, 3.0].entries()) {
    const at = z + (i % 2) * 1.2 + toward * t * 1.6;
    stage.put(i ? `ally${i - 1}` : 'flag', [x, height(x, at) + 0.1 * Math.abs(Math.sin(t * 9 + i)), at], { s: 0.8, phase: t * 1.4 + i * 0.3, turn: 0.3 });
  }
}

const BLOWS = [2.2, 3.1];
const HITS = [[BLOWS[0], [0.1, 1.3, 0.2]], [BLOWS[1], [1.4, 0.9, 0.2]]];
const falls = breach(HITS, 1.35);
function smash(stage, t) {
  const next = BLOWS.find((b) => t < b + 0.45) ?? BLOWS[1];
  stage.put('giantBlow', [0.1, 0, 1.75], { s: BIG, turn: Math.PI / 2, phase: clamp(0.5 + (t - next) / 0.9, 0, 0.99) });
}

export const won = {
  seconds: 6.4,
  mood: AMBER,
  cast,
  shakes: [[0.4, 0.03], [0.9, 0.03], [1.4, 0.04], [BLOWS[0], 0.14], [BLOWS[1], 0.14]],
  shots: [
    pan(0, 1.65, { eye: [[-1.9, 2.9, 0.9], [-1.5, 0.75, 0.9]], look: [[0.3, 1.3, 7], [0.1, 1.75, 5]], fov: 50, tall: { eye: [[-1.7, 3, 0.7], [-1.3, 0.9, 0.5]], fov: 76 }, focus: [0, 0, 4, 9] }),
    pan(1.65, 3.9, { eye: [[-4.3, 1.2, 1.9], [-4.0, 1.5, 2.7]], look: [[0.1, 1.6, 0.7], [0.3, 1.6, 0.5]], fov: 50, tall: { eye: [[-5.2, 1.1, 2.2], [-4.9, 1.3, 3]], look: [[0.2, 2, 1], [0.3, 2, 0.9]], fov: 60 }, focus: [0, 0, 1, 7], steady: 1 }),
    pan(3.9, 6.4, { eye: [[0, 2.3, 11.8], [0, 2.9, 10.8]], look: [[0, 1.7, 0], [0, 1.85, 0]], fov: 40, focus: [0, 0, 1, 9] }),
  ],
  play(stage, t, scene) {
    place(stage, scene === 2 ? 'castleWon' : 'castle');
    build(stage, STONES, t, falls, { blast: [0.1, 0.8, 0.9], power: 2.9, back: 0.5, floor: height });
    if (scene < 2) guard(stage, GUARDS, t, { hit: (x) => (Math.abs(x) < 2 ? HITS[x < 0.9 ? 0 : 1][0] + 0.03 : null), joy: 0.3, toward: -1 });
    if (scene === 0) stage.put('giant', [0, 0, 6.6 - t * 1.5], { s: BIG, turn: Math.PI / 2, phase: t * 1.15 });
    if (scene === 1) smash(stage, t);
    if (scene === 2) stage.put('giantJoy', [stage.upright ? -1.3 : -2.15, height(-2.15, 1.5), 1.5], { s: BIG, turn: -Math.PI / 2 + 0.3, phase: t * 1.2 });
    if (scene < 2) {
      run(stage, ARMY, t, { from: scene ? 7.4 : 5.4, pace: 1.5, ground: height, kind, lane: aside });
      flags(stage, t, scene ? 9 : 6.2);
    } else {
      cheer(stage, ARMY, t, { ground: height, gap: 1.6, front: 4.3, calm: 4.8 });
      confetti(stage, t, 3.6);
      for (const [i, x] of (stage.upright ? [0.75, 0.95, 1.15] : [1.35, 1.75, 2.15]).entries()) stage.put(`ally${i}`, [x, height(x, 1.2), 1.0 + i * 0.35], { s: 2.1 - i * 0.46, phase: t * 1.1 + i * 0.3 });
    }
    HITS.forEach(([at, p], i) => {
      burst(stage, [p[0], 0.1, -0.3], t - at - 0.15, { s: 1.1, seed: i + 4, life: 1.9, n: 16, a: 0.5 });
      burst(stage, [p[0], 1.3, 0], t - at, { s: 0.5, seed: i + 8, life: 0.7, n: 10, c: '#fff3d8' });
    });
    volley(stage, [-3, 1, 11], [0, 1.6, -0.6], t, 0.2, { n: 14, wide: 5, high: 2.6, fly: 1.1, hot: 1, stay: 0 });
  },
};

const FIRES = [[0.95, [0.2, 2.3, 4.7]], [1.45, [-0.3, 1.9, 4.2]], [2.2, [1.9, 0.1, 6.8]], [2.7, [-2.1, 0.1, 7.4]], [3.2, [0.9, 0.1, 7]]];
export const lost = {
  seconds: 6.4,
  mood: EMBER,
  cast,
  shakes: [...FIRES.map(([at]) => [at, 0.05]), [2.1, 0.05], [2.5, 0.05], [2.9, 0.06], [3.3, 0.07]],
  shots: [
    pan(0, 1.75, { eye: [[-1.4, 3.6, -2.6], [-0.5, 3.0, -0.5]], look: [[0, 1.4, 6], [0, 1.5, 6]], fov: 50, tall: { fov: 62, look: [[0, 2, 6], [0, 2, 6]] }, focus: [0, 0, 5, 9], fire: (t) => [0, 2.6, 3.6, 16 * flash(t, [1, 1.5])] }),
    pan(1.75, 3.9, { eye: [[1.5, 0.8, 11], [0.7, 1.0, 14.6]], look: [[0, 1.8, 0], [0, 1.9, 0]], fov: 44, focus: [0, 0, 7, 9], steady: 1, fire: (t) => [0, 2, 6.2, 16 + 7 * Math.sin(t * 17)] }),
    pan(3.9, 6.4, { eye: [[0, 2.2, 11], [0, 3.0, 12.4]], look: [[0, 1.7, 0], [0, 1.8, 0]], fov: 40, focus: [0, 0, 2, 9], fire: (t) => [1.2, 0.8, 7, 2 + 0.4 * Math.sin(t * 13)] }),
  ],
  play(stage, t, scene) {
    place(stage, 'castle');
    build(stage, STONES, t);
    guard(stage, GUARDS, t);
    if (scene === 0) {
      stage.put('giant', [0, 0, 5.6 - t * 0.9], { s: BIG, turn: Math.PI / 2, phase: t * 1.1 });
      run(stage, ARMY, t, { from: 4.4, pace: 1.1, ground: height, kind, lane: aside });
      flags(stage, t, 6);
    } else if (scene === 1) {
      const z = 4.6 + (t - 1.7) * 2.5;
      stage.put('giant', [0.1, 0.1 * Math.abs(Math.sin(t * 9)), z], { s: BIG, turn: -Math.PI / 2 + 0.15 * Math.sin(t * 6), phase: t * 1.9, lean: -0.12 });
      flame(stage, [0.15, 2.72, z + 0.2], t, { s: 0.8, seed: 3, wide: 0.15 });
      trail(stage, [0, 0, z - 0.4], t, 0.4, { s: 0.6, back: [0, -1] });
      run(stage, ARMY, t - 1.7, { from: 4.4, pace: 2.3, toward: 1, ground: height, kind: ({ i }) => (i % 9 === 4 ? 'rider' : 'fleeing'), lane: (x, z2) => aside(x) * (1 + 0.12 * Math.max(0, z2 - 5)), step: 3 });
    }
    for (const [i, [at, p]] of FIRES.entries()) {
      shot(stage, [p[0] * 0.6, 2.4, -2], p, 1.6, t, [at - 0.8, at], { seed: i, s: 0.8 });
      blaze(stage, p, t - at, { s: 0.9, seed: i + 1 });
      if (i > 1 && t > at + 0.3) flame(stage, p, t, { s: 0.6 * ease(t, at + 0.3, at + 0.8), seed: i });
    }
    volley(stage, [0, 1.9, 0], [0, 0.05, 6], t, -0.5, { n: 24, wide: 5.6, high: 2.2, fly: 1, hot: 1, seed: 3 });
    if (scene === 2) {
      remains(stage, height, 5);
      stage.put('hornedHelmet', [0.5, height(0.5, 4.6), 4.6], { s: 1.35, turn: 0.9, lean: 0.25 });
    }
  },
};
