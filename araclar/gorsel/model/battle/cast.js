// Who and what plays in the films. n: phases of its movement; coarse: coarser skins for what is seen small.
import * as THREE from 'three';
import { ARMY } from '../army.js';
import { banner, castle, tower } from '../buildings.js';
import { mountain, rock, tree } from '../nature.js';
import { CREAM, GOLD, ROOF, STEEL, WOOD_D } from '../palette.js';
import { person } from '../people.js';
import { TROOP } from '../troops.js';
import { BRICK } from './masonry.js';
import { ease } from './time.js';

const TAU = Math.PI * 2;
const FOE_ROOF = '#9a2fc4';
const OWN = { hat: 'ram', cloth: '#2f6bff', skirt: '#2450c9', sleeve: '#2f6bff', helm: STEEL, look: 0 };
const FOE = { hat: 'hood', hood: '#7a3fd0', cloth: '#8b45d6', skirt: '#5a2aa0', look: 0 };
const sword = [[0.04, 0.12, -0.36], [0.12, 0.42, -0.36]];
const up = (s, q) => [[0.02, 0.14, s * 0.36], [0.04 + q * 0.08, 0.46, s * (0.34 + q * 0.1)]];

/** Both arms wave above the head. */
const waving = (t) => ({ [-1]: up(-1, Math.sin(t * TAU * 2)), 1: up(1, Math.cos(t * TAU * 2)) });

/** Both fists of the giant: raised, brought down at t 0.5, drawn back. */
function blow(t) {
  const down = ease(t, 0.4, 0.5) * (1 - ease(t, 0.66, 1)),
    up = ease(t, 0, 0.34) * (1 - ease(t, 0.42, 0.52));
  return { up, down, lean: down * 0.46 - up * 0.16 };
}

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
const helmet = (f) =>
  f.clay(0.02, { cell: 0.05, finish: 'metal' }, () => {
    f.ell([0, 0.1, 0], 0.34, STEEL);
    f.slice([0, -1, 0], 0);
  });
/** The giant has lost it. */
const hornedHelmet = (f) => {
  helmet(f);
  f.ring([0, 0.04, 0], 0.33, 0.04, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
  for (const s of [1, -1]) f.clay(0.02, { cell: 0.03 }, () => f.limb([[0, 0.2, s * 0.28], [0, 0.26, s * 0.48], [0.07, 0.5, s * 0.56]], [0.1, 0.085, 0.01], CREAM));
};
const arch = (w, h) => [[-w, 0], [w, 0], [w, h], [w * 0.7, h + w * 0.7], [0, h + w], [-w * 0.7, h + w * 0.7], [-w, h]];
/** Lit window of a tower. */
const slit = (f) => {
  f.plate([0, -0.04, 0], arch(0.17, 0.36), 0.1, GOLD, { r: 0.02, finish: 'metal' });
  f.plate([0, 0, 0.04], arch(0.11, 0.32), 0.08, '#ffd35a', { r: 0.01, glow: 0.6 });
};
const gate = (f) => {
  f.plate([0, 0, 0], arch(0.42, 0.62), 0.2, '#d0b59c', { r: 0.04 });
  f.plate([0, 0, 0.07], arch(0.32, 0.56), 0.14, WOOD_D, { r: 0.02 });
  for (const y of [0.2, 0.5]) f.box([0, y, 0.16], [0.6, 0.07, 0.04], GOLD, { r: 0.02, finish: 'metal' });
};
const roof = (c) => (f) => {
  f.roof([0, 0, 0], 1, 1.7, c);
  f.ring([0, 0.04, 0], 0.98, 0.05, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
};

const walk = (n, coarse, make) => ({ n, coarse, make });
export const CAST = {
  soldier: walk(12, 2.4, (f, t) => person(f, { ...OWN, t, hold: 'sword', shield: '#2f6bff', arms: { [-1]: sword } })),
  fleeing: walk(12, 2.4, (f, t) => person(f, { ...OWN, t, scared: 1, arms: waving(t) })),
  cheering: walk(12, 2.4, (f, t) => person(f, { ...OWN, still: 1, hold: 'sword', shield: '#2f6bff', arms: { [-1]: [[0.02, 0.14, -0.36], [0.1, 0.42 + 0.08 * Math.sin(t * TAU), -0.34]] } })),
  foe: walk(10, 2.4, (f, t) => person(f, { ...FOE, still: 1, hold: 'sword', arms: waving(t) })),
  foeFleeing: walk(8, 2.4, (f, t) => person(f, { ...FOE, t, scared: 1, arms: waving(t) })),
  rider: walk(12, 2.4, (f, t) => TROOP.at(f, { t, look: 0 })),
  rhino: walk(12, 2.4, (f, t) => TROOP.gergedan(f, { t, look: 0 })),
  raider: walk(14, 2.4, (f, t) => TROOP.ari(f, { t, look: 0 })),
  giant: walk(26, 1.8, (f, t) => ARMY.brenvald(f, { t, look: 0 })),
  giantBlow: walk(27, 1.8, (f, t) => ARMY.brenvald(f, { t: 0.1, look: 0, blow: blow(t) })),
  giantJoy: walk(20, 1.8, (f, t) => ARMY.brenvald(f, { t: 0.1, look: 0, blow: { up: 0.86 + 0.14 * Math.sin(t * TAU), lean: -0.08 } })),
  castle: { coarse: 2, make: (f) => castle(f, { lv: 8, roof: FOE_ROOF, mark: '#b02a6a' }) },
  castleWon: { coarse: 2, make: (f) => castle(f, { lv: 8, roof: FOE_ROOF, mark: ROOF }) },
  turret: { coarse: 1.6, make: (f) => tower(f, 0, 0, { r: 0.4, h: 1.6, roof: FOE_ROOF, roofH: 0.9, gold: 1, seed: 3 }) },
  brick: { tinted: 1, make: (f) => f.box([0, 0, 0], BRICK, '#fff', { r: 0.045, seg: 1 }) },
  roof: { make: roof(FOE_ROOF) },
  slit: { coarse: 2, make: slit },
  gate: { coarse: 2, make: gate },
  pennant: { make: (f) => banner(f, [0, 0, 0], 0.42, 0.8, '#8b2fc0') },
  hoop: { make: (f) => f.ring([0, 0, 0], 1, 0.045, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' }) },
  flag: walk(26, 1, (f, t) => flag(f, t, '#2f6bff', GOLD)),
  foeFlag: walk(26, 1, (f, t) => flag(f, t, '#8b2fc0', '#3a1560')),
  ...Object.fromEntries(['#e23b4e', '#2fa84a', '#f7a21b'].map((c, i) => [`ally${i}`, walk(26, 1, (f, t) => flag(f, t, c, CREAM))])),
  paper: { tinted: 1, make: (f) => f.box([0, 0, 0], [0.13, 0.012, 0.08], '#fff', { r: 0.004, seg: 1 }) },
  arrow: { coarse: 3, make: arrow },
  shield: { coarse: 2, make: shield },
  helmet: { make: helmet },
  hornedHelmet: { coarse: 2, make: hornedHelmet },
  shot: { make: (f) => f.clay(0.03, { cell: 0.05 }, () => f.stone([0, 0, 0], 0.3, '#6a4a58', { seed: 4 })) },
  pine: { coarse: 3, make: (f) => tree(f, { kind: 'pine', seed: 4 }) },
  oak: { coarse: 3, make: (f) => tree(f, { kind: 'round', seed: 7 }) },
  rock: { coarse: 2.5, make: (f) => rock(f, [0, 0, 0], 1, '#b3a8c2', 3) },
  peak: { coarse: 4, make: (f) => mountain(f, { seed: 4, green: false }) },
};
