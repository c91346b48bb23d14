// Wide grounds behind a picture of the map: full at both sides, calm in the middle.
import { mine, mountain, rnd, rock, tree } from './nature.js';

export function backdrop(f, { kind }) {
  const R = rnd(6);
  if (kind === 'kaynak') {
    for (const [x, z, s, seed] of [[-4.6, -3, 1.5, 2], [-2.2, -4, 1.2, 1], [0.4, -4.6, 1.0, 6], [2.6, -4, 1.25, 3], [4.8, -3, 1.55, 1]]) f.at([x, 0, z], null, s, () => mountain(f, { seed }));
    f.box([0, -0.1, 0], [14, 0.2, 12], '#7cc242', { r: 0.02 });
    for (let i = 0; i < 16; i++) {
      const s = i % 2 ? 1 : -1,
        x = s * (1.9 + R() * 3.4);
      f.at([x, 0, -1.6 + R() * 2.6], null, 0.6 + R() * 0.35, () => tree(f, { kind: i % 3 ? 'pine' : 'round', seed: i + 2 }));
    }
    f.at([-3.3, 0, 0.9], [0, 0.3, 0], 0.9, () => mine(f, { kind: 'iron' }));
    f.at([3.3, 0, 0.9], [0, -0.3, 0], 0.9, () => mine(f, { kind: 'lava' }));
    return;
  }
  const c = ['#5b4a86', '#6d5a9c', '#4a3b72'];
  f.box([0, -0.1, 0], [14, 0.2, 12], '#57467e', { r: 0.02 });
  for (let i = 0; i < 30; i++) {
    // walls of the cave, higher towards the sides; teeth of stone from floor and roof
    const u = (i / 29) * 2 - 1,
      x = u * 5.6,
      h = 0.9 + Math.abs(u) ** 1.5 * 3;
    rock(f, [x, 0, -2.4 - R() * 0.8 + Math.abs(u) * 1.4], h * (0.62 + R() * 0.3), c[i % 3], i + 1);
    f.clay(0.04, { cell: 0.05 }, () => f.limb([[x + R() * 0.3, 4.2, -1.6], [x + R() * 0.2, 4.2 - h * (0.42 + R() * 0.35), -1.4]], [0.4, 0.03], c[(i + 1) % 3]));
  }
  for (let i = 0; i < 10; i++) {
    const s = i % 2 ? 1 : -1,
      x = s * (2.2 + R() * 2.8);
    f.turn([x, 0, 0.4 + R()], [[0, 0], [0.16, 0], [0.2, 0.4 + R() * 0.3], [0, 0.9 + R() * 0.5]], i % 3 ? '#b26bff' : '#4fe3ff', { seg: 6, r: 0.01, finish: 'gloss', flat: 1, glow: 0.5, rot: [0, 0, -s * 0.25] });
  }
  // bones of those who came before
  for (const [x, z, a] of [[-1.9, 1.3, 0.4], [2.1, 1.5, -0.6], [-3.4, 1.9, 1.2]])
    f.at([x, 0.08, z], [0, a, 0], 1, () =>
      f.clay(0.03, { cell: 0.026 }, () => {
        f.limb([[-0.3, 0, 0], [0.3, 0, 0]], 0.06, '#fff1d6');
        for (const s of [1, -1]) for (const k of [1, -1]) f.ell([s * 0.33, 0, k * 0.06], 0.085, '#fff1d6');
      }),
    );
}
