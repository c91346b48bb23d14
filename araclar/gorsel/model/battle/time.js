// Small helpers of movement. Every film is a pure function of time: any frame can be drawn alone, on any page.
export { rnd } from '../nature.js';
export const clamp = (v, a = 0, b = 1) => Math.min(b, Math.max(a, v));
/** 0 before a, 1 after b, soft between. */
export const ease = (t, a, b) => {
  const u = clamp((t - a) / (b - a));
  return u * u * (3 - 2 * u);
};
/** 0 before a, 1 after b, steady between. */
export const span = (t, a, b) => clamp((t - a) / (b - a));
export const mix = (a, b, u) => (Array.isArray(a) ? a.map((v, i) => v + (b[i] - v) * u) : a + (b - a) * u);

const G = 7;
/** Seconds until something thrown upwards with speed v from height h lands. */
const flight = (h, v) => (v + Math.sqrt(Math.max(0, v * v + 2 * G * h))) / G;
/** Where a stone is tau seconds after it was thrown: it flies, bounces once and lies. spin counts its turning. */
export function toss([x, y, z], [a, b, c], tau, floor) {
  const first = flight(y - floor, b),
    t = Math.min(tau, first);
  if (tau <= first) return { at: [x + a * t, y + b * t - (G / 2) * t * t, z + c * t], spin: t };
  const up = Math.min(2, (G * first - b) * 0.28),
    second = (2 * up) / G,
    s = Math.min(tau - first, second);
  return { at: [x + a * (first + s * 0.4), floor + up * s - (G / 2) * s * s, z + c * (first + s * 0.4)], spin: first + s * 0.5 };
}
/** Bow of an arrow or a shot from a to b: place and slope at u 0..1. */
export function arc(a, b, high, u) {
  const at = mix(a, b, u);
  at[1] += 4 * high * u * (1 - u);
  const d = [b[0] - a[0], b[1] - a[1] + 4 * high * (1 - 2 * u), b[2] - a[2]];
  return { at, turn: Math.atan2(-d[2], d[0]), lean: Math.atan2(d[1], Math.hypot(d[0], d[2])) };
}
/** Light of explosions at these moments. */
export const flash = (t, moments) => Math.max(...moments.map((m) => Math.exp(-3 * Math.abs(t - m))));
/** A shaken camera after blows: [[time, strength] …]. */
export function shake(t, blows) {
  let k = 0;
  for (const [at, s] of blows) if (t > at) k += s * Math.exp(-(t - at) * 5);
  return [Math.sin(t * 61) * k, Math.sin(t * 53 + 1) * k, Math.sin(t * 47 + 2) * k];
}
/** Angle of an upright picture, twice as high as wide: it sees more above and below than a square one, and not much less at the sides. */
const higher = (fov) => (Math.atan(Math.tan((fov * Math.PI) / 360) * 1.44) * 360) / Math.PI;
/**
 * A shot: the camera goes from one place to the next between two moments. eye, look: [first, last]; focus: the ball in which shadows fall
 * [x, y, z, radius]; fire(t): a light that flickers [x, y, z, strength]; steady: without easing in and out; tall: what differs in an
 * upright picture.
 */
export function pan(from, until, { tall, ...shot }) {
  const way = shot.steady ? span : ease;
  return {
    until,
    view(t, upright) {
      const { eye, look, fov, focus, fire } = upright ? { ...shot, fov: higher(shot.fov), ...tall } : shot;
      const u = way(t, from, until + 0.15); // still on the move when the picture is cut
      return { eye: mix(...eye, u), look: mix(...look, u), fov, focus, fire: fire?.(t) };
    },
  };
}
