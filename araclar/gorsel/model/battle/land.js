// The ground of the films and what stands around.
import * as THREE from 'three';
import { noise, rnd } from '../nature.js';

const c = new THREE.Color(),
  d = new THREE.Color();
/** Meadow with a worn track towards the gate. height(x, z); track(x, z): 1 on it. */
export function meadow(f, { height, track, grass = ['#5ea636', '#8ecb4c'], earth = '#cda268', R = 26 }) {
  const colour = (x, _y, z) => {
    const n = noise(x * 1.1 + 40, z * 1.1 + 40) * 0.6 + noise(x * 3.1 + 9, z * 3.1 + 70) * 0.4;
    c.set(grass[0]).lerp(d.set(grass[1]), Math.min(1, Math.max(0, (n - 0.25) * 2)));
    const k = Math.min(1, Math.max(0, track(x, z) * 1.5 + (n - 0.5) * 1.1));
    return `#${c.lerp(d.set(earth), k * k * (3 - 2 * k)).getHexString()}`;
  };
  f.land([0, 0, -2], R, 90, (x, z) => height(x, z - 2), (x, y, z) => colour(x, y, z - 2));
  const q = rnd(8),
    tuft = [];
  for (let i = 0; i < 1500; i++) {
    const [x, z] = [(q() - 0.5) * 20, 13 - q() * 17];
    if (track(x, z) > 0.4) continue;
    const s = 0.7 + q() * 0.7;
    tuft.push({ at: [x, height(x, z) + 0.05 * s, z], rot: [0, 0, (q() - 0.5) * 0.9], s: [0.03 * s, 0.16 * s, 0.03 * s], c: q() > 0.5 ? grass[0] : grass[1] });
  }
  f.many(new THREE.ConeGeometry(1, 1, 4), tuft);
}
/** Woods and peaks all round the field, and behind the viewer's first place. */
export function horizon(stage, height) {
  const q = rnd(31);
  for (let i = 0; i < 44; i++) {
    const s = i % 2 ? 1 : -1,
      x = s * (6 + q() * 12),
      z = -2 - q() * 13;
    stage.put(i % 3 ? 'pine' : 'oak', [x, height(x, z) - 0.05, z], { s: 1 + q() * 0.9, turn: q() * 6 });
  }
  for (let i = 0; i < 26; i++) {
    const x = (i / 25 - 0.5) * 34;
    stage.put(i % 3 ? 'pine' : 'oak', [x, height(x, 18) - 0.05, 17.5 + q() * 3], { s: 1.3 + q() });
  }
  for (const [x, z, s] of [[-15, -24, 5], [-5, -27, 4], [7, -27, 4.4], [16, -23, 5.4], [-11, 24, 4], [2, 25, 4.6], [13, 24, 4.2]]) stage.put('peak', [x, -0.6, z], { s });
}
