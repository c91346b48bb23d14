// Who and what plays in the films. n: phases of its movement; coarse: coarser skins for what is seen small.
import * as THREE from 'three';
import { keep } from '../alliance.js';
import { ARMY } from '../army.js';
import { castle, tower } from '../buildings.js';
import { mountain, rock, tree } from '../nature.js';
import { GOLD, RED, ROOF, STEEL, STONE, WOOD, WOOD_D } from '../palette.js';
import { person } from '../people.js';
import { TROOP } from '../troops.js';
import { BRICK } from './masonry.js';

const TAU = Math.PI * 2;
const OWN = { hat: 'ram', cloth: '#2f6bff', skirt: '#2450c9', sleeve: '#2f6bff', helm: STEEL, look: 0 };
const FOE = { hat: 'hood', hood: '#7a3fd0', cloth: '#8b45d6', skirt: '#5a2aa0', look: 0 };
const sword = [[0.04, 0.12, -0.36], [0.12, 0.42, -0.36]];
const up = (s, q) => [[0.02, 0.14, s * 0.36], [0.04 + q * 0.08, 0.46, s * (0.34 + q * 0.1)]];

/** Both arms wave above the head. */
const waving = (t) => ({ [-1]: up(-1, Math.sin(t * TAU * 2)), 1: up(1, Math.cos(t * TAU * 2)) });

/** A flag of cloth on its pole: w by h, waves with t. */
function flag(f, t, c, rim, { w = 0.9, h = 0.56, pole = 1.9 } = {}) {
  f.cyl([0, 0, 0], 0.035, 0.028, pole, WOOD_D);
  f.ball([0, pole + 0.03, 0], 0.07, GOLD, { finish: 'metal' });
  const wave = (x) => Math.sin(x * 5 - t * TAU) * 0.1 * Math.min(1, x * 1.6);
  for (const [col, a, b, z] of [[rim, 0, 1, 0], [c, 0.12, 0.88, 0.012], [c, 0.12, 0.88, -0.012]]) {
    const g = new THREE.PlaneGeometry(w * (b === 1 ? 1 : 0.9), h * (b - a), 16, 4),
      p = g.attributes.position;
    for (let i = 0; i < p.count; i++) {
      const x = p.getX(i) + (w * (b === 1 ? 1 : 0.9)) / 2;
      p.setXYZ(i, x, p.getY(i) - 0.1 * x * x, wave(x) + z);
    }
    g.computeVertexNormals();
    f.add(g, col, { at: [0.02, pole - 0.06 - h / 2, 0], side: 1 });
  }
}
const arrow = (f) => {
  f.cyl([0, 0, 0], 0.022, 0.022, 0.62, '#e8b070', { rot: [0, 0, -Math.PI / 2] });
  f.cyl([0.62, 0, 0], 0.05, 0.005, 0.14, STEEL, { rot: [0, 0, -Math.PI / 2], finish: 'metal' });
  for (const s of [0, 1.57]) f.box([0.06, 0, 0], [0.16, 0.11, 0.015], '#fff1d6', { rot: [s, 0, 0], r: 0.005 });
};
const shield = (f) => {
  f.ball([0, 0.06, 0], [0.3, 0.06, 0.3], '#2f6bff', { finish: 'gloss' });
  f.ring([0, 0.07, 0], 0.28, 0.04, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
  f.ball([0, 0.12, 0], [0.1, 0.05, 0.1], GOLD, { finish: 'metal' });
};
const roof = (c) => (f) => {
  f.roof([0, 0, 0], 1, 1.7, c);
  f.ring([0, 0.04, 0], 0.98, 0.05, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
};

const walk = (n, coarse, make) => ({ n, coarse, make });
export const CAST = {
  soldier: walk(8, 1.5, (f, t) => person(f, { ...OWN, t, hold: 'sword', shield: '#2f6bff', arms: { [-1]: sword } })),
  fleeing: walk(8, 1.3, (f, t) => person(f, { ...OWN, t, scared: 1, arms: waving(t) })),
  cheering: walk(6, 1.4, (f, t) => person(f, { ...OWN, still: 1, hold: 'sword', shield: '#2f6bff', arms: { [-1]: [[0.02, 0.14, -0.36], [0.1, 0.42 + 0.08 * Math.sin(t * TAU), -0.34]] } })),
  foe: walk(6, 1.6, (f, t) => person(f, { ...FOE, still: 1, hold: 'sword', arms: waving(t) })),
  foeFleeing: walk(8, 1.6, (f, t) => person(f, { ...FOE, t, scared: 1, arms: waving(t) })),
  rider: walk(8, 1.6, (f, t) => TROOP.at(f, { t, look: 0 })),
  rhino: walk(8, 1.6, (f, t) => TROOP.gergedan(f, { t, look: 0 })),
  raider: walk(8, 1.6, (f, t) => TROOP.ari(f, { t, look: 0 })),
  giant: walk(12, 1.3, (f, t) => ARMY.brenvald(f, { t, look: 0 })),
  castle: { make: (f) => castle(f, { lv: 8, roof: '#7a3fd0', mark: '#b02a6a' }) },
  castleWon: { make: (f) => castle(f, { lv: 8, roof: '#7a3fd0', mark: ROOF }) },
  turret: { make: (f) => tower(f, 0, 0, { r: 0.4, h: 1.6, roof: '#7a3fd0', roofH: 0.9, gold: 1, seed: 3 }) },
  keep: { make: (f) => keep(f, { rank: 3, state: '' }) },
  brick: { tinted: 1, make: (f) => f.box([0, 0, 0], BRICK, '#fff', { r: 0.045, seg: 1 }) },
  roof: { make: roof('#7a3fd0') },
  flag: walk(10, 1, (f, t) => flag(f, t, '#2f6bff', GOLD)),
  foeFlag: walk(10, 1, (f, t) => flag(f, t, '#8b2fc0', '#3a1560')),
  arrow: { make: arrow },
  shield: { make: shield },
  shot: { make: (f) => f.clay(0.03, { cell: 0.05 }, () => f.stone([0, 0, 0], 0.3, '#6a4a58', { seed: 4 })) },
  pine: { make: (f) => tree(f, { kind: 'pine', seed: 4 }) },
  oak: { coarse: 1.5, make: (f) => tree(f, { kind: 'round', seed: 7 }) },
  rock: { coarse: 1.5, make: (f) => rock(f, [0, 0, 0], 1, '#b3a8c2', 3) },
  peak: { coarse: 2, make: (f) => mountain(f, { seed: 4, green: false }) },
};
