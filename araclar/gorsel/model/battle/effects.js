// What burns, smokes and flies: each effect is a function of the time since it began.
import { arc, clamp, ease, rnd } from './time.js';

const ROUND = -0.6; // a puff so dense that only its round outline is left: sparks

/** Cloud of dust that bursts out and settles. age in seconds; size of the whole. */
export function burst(stage, [x, y, z], age, { s = 1, c = '#ead9bc', life = 2.2, seed = 1, n = 26, a = 0.85, flat = 0.55 } = {}) {
  if (age < 0 || age > life) return;
  const R = rnd(seed * 51 + 3),
    u = age / life,
    out = 1 - Math.exp(-age * 3.2);
  for (let i = 0; i < n; i++) {
    const w = R() * 6.283,
      d = Math.sqrt(R()) * s * (0.35 + 1.5 * out),
      h = R();
    stage.puffs.put([x + Math.cos(w) * d, y + (h * flat * 1.6 * out + age * 0.16 * h) * s + 0.08, z + Math.sin(w) * d * 0.7], { s: s * (0.3 + 0.34 * R()) * (0.5 + 0.8 * out), c, a: a * (1 - u * u), seed: R(), gone: ease(u, 0.25, 1) * 0.8 });
  }
}
/** Ball of fire that turns to smoke. */
export function blaze(stage, [x, y, z], age, { s = 1, seed = 1, smoke = '#5a4a66' } = {}) {
  if (age < 0 || age > 1.6) return;
  const R = rnd(seed * 37 + 11),
    out = 1 - Math.exp(-age * 7);
  for (let i = 0; i < 22; i++) {
    const w = R() * 6.283,
      v = R() * 2 - 0.6,
      d = s * (0.2 + 0.9 * out) * Math.sqrt(R()),
      late = age - R() * 0.1;
    stage.puffs.put([x + Math.cos(w) * d, y + v * d * 0.7 + late * s * 0.6, z + Math.sin(w) * d], { s: s * (0.24 + 0.3 * R()) * (0.6 + out * 0.7), c: smoke, a: clamp(1.7 - age * 1.1), seed: R(), gone: ease(age, 0.25, 1.6) * 0.85, heat: 1 - ease(late, 0.18, 0.6) });
  }
  embers(stage, [x, y, z], age, { s, seed });
}
/** Sparks that fly out and fall. */
function embers(stage, [x, y, z], age, { s = 1, n = 26, seed = 1 } = {}) {
  if (age < 0 || age > 1.5) return;
  const R = rnd(seed * 71 + 5);
  for (let i = 0; i < n; i++) {
    const w = R() * 6.283,
      v = (1 + 2.4 * R()) * s,
      up = (1 + 2.6 * R()) * s;
    stage.puffs.put([x + Math.cos(w) * v * age, Math.max(0.03, y + up * age - 2.6 * age * age), z + Math.sin(w) * v * age], { s: 0.04 * s * (1.5 - age), heat: 1, gone: ROUND });
  }
}
/** A standing fire with its smoke. wide: radius of what it burns on. */
export function flame(stage, [x, y, z], t, { s = 1, seed = 1, smoke = 1, c = '#54465f', wide = 0 } = {}) {
  const R = rnd(seed * 19 + 7);
  for (let i = 0; i < 28; i++) {
    const [a, b, k] = [R(), R(), R()],
      u = (t * (1.2 + 0.6 * a) + b) % 1,
      w = k * 6.283,
      d = (wide + 0.16 * s) * (1 - u * 0.8);
    stage.puffs.put([x + Math.cos(w) * d + 0.05 * s * u * Math.sin(t * 9 + i), y + u * s * 1.15, z + Math.sin(w) * d], { s: (s * 0.27 + wide * 0.22) * (1 - u * 0.75) * Math.min(1, 0.5 + u * 4), seed: k, heat: 1 - u * 0.75, gone: -0.1 + u * 0.35 });
  }
  for (let i = 0; i < 12 * smoke; i++) {
    const [a, b] = [R(), R()],
      u = (t * (0.3 + 0.1 * a) + b) % 1;
    stage.puffs.put([x + (u * 0.9 + (a - 0.5) * 0.4) * s, y + s * (0.8 + u * 2.4), z + (b - 0.5) * 0.3 * s], { s: s * (0.22 + 0.5 * u), c, a: 0.62 * Math.min(1, u * 5) * (1 - u), seed: a, gone: u * 0.6 });
  }
}
/** A burning shot with its tail, in the air from `from` to `to` between the moments a and b. */
export function shot(stage, from, to, high, t, [a, b], { s = 1, seed = 1 } = {}) {
  if (t < a || t > b + 0.5) return;
  const u = (t - a) / (b - a);
  if (u <= 1) stage.put('shot', arc(from, to, high, u).at, { s, turn: t * 5, tilt: t * 7 });
  const R = rnd(seed * 23 + 1);
  for (let i = 0; i < 22; i++) {
    const back = u - (i / 22) * 0.3;
    if (back < 0 || back > 1) continue;
    const p = arc(from, to, high, back).at,
      old = i / 22;
    stage.puffs.put([p[0] + (R() - 0.5) * old * 0.3, p[1] + (R() - 0.5) * old * 0.3 + old * 0.1, p[2]], { s: s * (0.36 - 0.1 * old + 0.16 * R()), c: '#6a5870', a: 0.8 * (1 - old), seed: R(), heat: 1 - ease(old, 0.2, 0.6), gone: old * 0.6 });
  }
}
/** The burning head of an arrow. */
function torch(stage, { at: [x, y, z], turn, lean }, t, size) {
  for (let i = 0; i < 3; i++) {
    const d = size * (0.64 - i * 0.13),
      [w, h] = [Math.cos(lean) * d, Math.sin(lean) * d + i * 0.03];
    stage.puffs.put([x + Math.cos(turn) * w, Math.max(0.08, y + h), z - Math.sin(turn) * w], { s: size * (0.15 - i * 0.025 + 0.03 * Math.sin(t * 29 + i * 2)), seed: (t * 3 + i * 0.3) % 1, heat: 1 - i * 0.25, gone: -0.15 });
  }
}
/** A volley of arrows: n of them leave one after another; burning ones carry a flame. */
export function volley(stage, from, to, t, start, { n = 14, wide = 2.4, fly = 0.9, high = 1.6, hot = 0, seed = 1, stay = 1, s = 0.7 } = {}) {
  const R = rnd(seed * 29 + 3);
  for (let i = 0; i < n; i++) {
    const [a, b, c, d] = [R() - 0.5, R() - 0.5, R() - 0.5, R()],
      go = start + d * 0.45,
      u = (t - go) / fly;
    const end = [to[0] + a * wide, to[1], to[2] + b * wide];
    if (u < 0 || (u > 1 && !stay)) continue;
    const p = arc([from[0] + c * wide * 0.8, from[1], from[2]], end, high, Math.min(u, 0.985));
    stage.put('arrow', p.at, { turn: p.turn, lean: p.lean, s });
    if (hot && u < 3) torch(stage, p, t + i, s);
  }
}
/** Dust that running feet leave behind. */
export function trail(stage, [x, y, z], t, seed, { s = 0.22, c = '#e6d2ac', a = 0.5, back = [0, 1] } = {}) {
  for (let i = 0; i < 3; i++) {
    const u = (t * 1.7 + seed * 3.7 + i / 3) % 1;
    stage.puffs.put([x + back[0] * u * 0.6 + Math.sin(seed * 9 + i * 2) * 0.1, y + 0.06 + u * 0.12, z + back[1] * u * 0.6], { s: s * (0.4 + u * 0.9), c, a: a * (1 - u), seed: (seed + i / 3) % 1, gone: u * 0.6 });
  }
}

/** Fire that a dragon spits from `from` to `to`, between the moments a and b. */
export function breath(stage, from, to, t, [a, b], seed = 1) {
  const R = rnd(seed * 41 + 9);
  for (let i = 0; i < 44; i++) {
    const [q, r] = [R(), R()],
      u = (t * 2.2 + i / 44) % 1,
      born = t - u / 2.2;
    if (born < a || born > b) continue;
    const w = 0.42 * u;
    stage.puffs.put(from.map((v, k) => v + (to[k] - v) * u + ([q, r, (q * 7) % 1][k] - 0.5) * w), { s: 0.13 + 0.36 * u, seed: q, heat: 0.85 - 0.6 * ease(u, 0.3, 1), c: '#5a4a66', gone: -0.1 + ease(u, 0.7, 1) * 0.6 });
  }
}
