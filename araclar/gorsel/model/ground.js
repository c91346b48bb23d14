// Ground tiles without a seam: T units wide and 2 T deep, which is square on screen at 30 degrees.
// What stands out in a tile repeats across the whole land, so nothing does: no large stone, no bright spot, no cloud.
import * as THREE from 'three';
import { h2, rnd } from './nature.js';

const T = 5.12;

/** Noise that repeats after n cells in x and m in y. */
function wrap(x, y, n, m = n) {
  const i = Math.floor(x),
    j = Math.floor(y),
    u = x - i,
    v = y - j,
    a = u * u * (3 - 2 * u),
    b = v * v * (3 - 2 * v),
    g = (p, q) => h2(((p % n) + n) % n, ((q % m) + m) % m);
  return (g(i, j) * (1 - a) + g(i + 1, j) * a) * (1 - b) + (g(i, j + 1) * (1 - a) + g(i + 1, j + 1) * a) * b;
}
const clamp = (v) => Math.min(1, Math.max(0, v));

/** The plane of a tile; colour(x, z) with x and z from 0 to 1 over the tile sets each point of a mesh of n by 2 n cells. */
function sheet(f, n, colour, o) {
  const g = new THREE.PlaneGeometry(T * 1.2, T * 2.4, n, n * 2).rotateX(-Math.PI / 2),
    P = g.attributes.position,
    C = new Float32Array(P.count * 3),
    c = new THREE.Color();
  for (let i = 0; i < P.count; i++) {
    colour(c, P.getX(i) / T, P.getZ(i) / T / 2);
    C.set([c.r, c.g, c.b], 3 * i);
  }
  g.setAttribute('color', new THREE.BufferAttribute(C, 3));
  f.add(g, '#fff', { vertexColors: true, raw: true, ...o });
}

/**
 * o.lo, o.hi: ground colours; o.wind: ripples of sand or snow; o.tuft: colours and o.tufts: number of grass tufts;
 * o.stone, o.stones; o.flower: colours, o.flowers; o.bunch: they grow in bunches of up to so many, larger and wider apart.
 */
export function turf(f, o = {}) {
  const lo = new THREE.Color(o.lo || '#6cb43c'),
    hi = new THREE.Color(o.hi || '#86c848'),
    R = rnd(o.seed || 5);
  sheet(f, 220, (c, x, z) => {
    let v = wrap(x * 9, z * 9, 9) * 0.35 + wrap(x * 19 + 3, z * 19, 19) * 0.35 + wrap(x * 43, z * 43, 43) * 0.3;
    if (o.wind) v += o.wind * Math.sin(Math.PI * 2 * (11 * z + 2 * x + 0.9 * wrap(x * 5, z * 5, 5)));
    c.copy(lo).lerp(hi, clamp((v - 0.25) * 2));
  });

  const put = (list, at, e) => {
    for (const dx of [-T, 0, T])
      for (const dz of [-2 * T, 0, 2 * T]) {
        const [x, z] = [at[0] + dx, at[2] + dz];
        if (Math.abs(x) < T * 0.56 && Math.abs(z) < T * 1.12) list.push({ ...e, at: [x, at[1], z] });
      }
  };
  /** Spread evenly: one in every cell of a grid, so that no gap and no cluster gives the tile away. */
  const spread = (count, each) => {
    const n = Math.round(Math.sqrt(count));
    for (let i = 0; i < n * n; i++) each([(((i % n) + R()) / n - 0.5) * T, 0, ((Math.floor(i / n) + R()) / n - 0.5) * 2 * T]);
  };
  const tuft = [],
    stone = [],
    flower = [],
    blades = o.tuft || ['#5ca032', '#9bd354'];
  spread(o.tufts ?? 480, (p) => {
    const s = 0.55 + R() * 0.55,
      c = blades[R() > 0.45 ? 0 : 1];
    for (let b = -1; b < 2; b++) put(tuft, [p[0] + b * 0.02, 0.025 * s, p[2]], { rot: [0, 0, -b * 0.5], s: [0.017 * s, 0.085 * s, 0.017 * s], c });
  });
  spread(o.stones ?? 0, (p) => {
    const s = 0.5 + R() * 0.5;
    put(stone, p, { rot: [0, R() * 6, 0], s: [0.05 * s, 0.03 * s, 0.04 * s], c: o.stone });
  });
  const petals = o.flower || ['#f2f7d8', '#f4e27a', '#f3c3c8'];
  spread(o.flowers ?? 81, ([x, , z]) => {
    const c = petals[(R() * petals.length) | 0];
    const [wide, size] = o.bunch ? [1.9, 1.33] : [1, 1];
    for (let k = R() * (o.bunch || 3); k > 0; k--)
      put(flower, [x + (R() - 0.5) * 0.16 * wide, 0.03, z + (R() - 0.5) * 0.3 * wide], { s: [0.017, 0.016, 0.017].map((v) => v * size), c });
  });
  if (tuft.length) f.many(new THREE.ConeGeometry(1, 1, 5), tuft);
  if (stone.length) f.many(new THREE.SphereGeometry(1, 10, 8), stone);
  if (flower.length) f.many(new THREE.SphereGeometry(1, 8, 6), flower);
}

/** Open sea in sunlight: a calm swell with short glints on it, like the water before the castle of the start screen. */
export function water(f) {
  const N = 7,
    deep = new THREE.Color('#58b2ea'),
    swell = new THREE.Color('#74c5f4'),
    glint = new THREE.Color('#d2f1ff');
  /** 0 to 1: how much of a glint covers the point. They are short, flat and soft, one in most cells of a grid. */
  const glints = (x, z) => {
    let most = 0;
    for (let j = Math.floor(z * 2 * N) - 1; j <= Math.floor(z * 2 * N) + 1; j++)
      for (let i = Math.floor(x * N) - 1; i <= Math.floor(x * N) + 1; i++) {
        const [a, b] = [((i % N) + N) % N, ((j % (2 * N)) + 2 * N) % (2 * N)],
          r = h2(a + 31, b + 7);
        if (r < 0.35) continue;
        const u = (x * N - i - 0.2 - 0.6 * h2(a, b)) / (0.1 + 0.2 * r),
          v = (z * 2 * N - j - 0.2 - 0.6 * h2(a, b + 57)) / 0.055;
        if (Math.abs(u) < 1) most = Math.max(most, r * (1 - u * u) * Math.exp(-v * v));
      }
    return most;
  };
  sheet(
    f,
    720,
    (c, x, z) => {
      c.copy(deep).lerp(swell, clamp(0.6 * wrap(x * 6, z * 14, 6, 14) + 0.4 * wrap(x * 13, z * 32, 13, 32)));
      c.lerp(glint, 0.7 * glints(x, z));
    },
    { light: 1 },
  );
}
