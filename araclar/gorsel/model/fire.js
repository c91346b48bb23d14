// The fire of the battle films as a model for sprites: a closed loop over t = 0..1.
import { Puffs } from './battle/puffs.js';
import { rnd } from './nature.js';

const TAU = Math.PI * 2;
/** Flames one unit high, times s. smoke: how much of it rises above; wide: radius of what they burn on. */
function flames(puffs, { at: [X, Y, Z] = [0, 0, 0], s = 1, t = 0, smoke = 0, wide = 0.04, seed = 1 }) {
  const R = rnd(seed * 19 + 7),
    put = (x, y, z, o) => puffs.put([X + x * s, Y + y * s, Z + z * s], { ...o, s: o.s * s });
  for (let i = 0; i < 16 * smoke; i++) {
    const [a, b] = [R(), R()],
      u = (t + i / (16 * smoke)) % 1;
    put(u * u * 0.34 + (a - 0.5) * 0.2 + 0.04 * Math.sin(TAU * (t + a)), 0.6 + u * 1.1, -0.3, { s: 0.15 + 0.2 * u, c: '#6c5c78', a: 0.55 * Math.min(1, u * 4) * (1 - u) ** 0.8, seed: b, gone: u * 0.55 });
  }
  for (let i = 0; i < 34; i++) {
    const [a, b, k] = [R(), R(), R()],
      u = (t * (a < 0.4 ? 3 : 2) + b) % 1,
      w = k * TAU,
      side = Math.sqrt((i % 7) / 6), // from the hot middle to the red rim
      d = (wide + 0.15) * side * (1 - u * 0.9);
    put(Math.cos(w) * d + 0.07 * u * Math.sin(TAU * (t * 2 + a)), u * (1.02 - 0.34 * side), Math.sin(w) * d - side * 0.3, {
      s: (0.2 + wide * 0.3) * (1 - u * 0.76) * Math.min(1, 0.55 + u * 4),
      seed: k,
      heat: Math.max(0.36, 0.95 - u * 0.55 - side * 0.4),
      gone: -0.1 + u * 0.3,
    });
  }
}
/** Several fires in one figure. */
export function fires(f, list) {
  const puffs = new Puffs(f.root);
  for (const o of list) flames(puffs, o);
  puffs.show({ position: { x: 0, y: 60, z: 100 } });
}
export const fire = (f, o) => fires(f, [o]);
