// The shop window: what the covers of the bundles promise, gift chests, and the two figures of the guide.
import * as THREE from 'three';
import { beast, eagle } from './beasts.js';
import { castle } from './buildings.js';
import { chest, gear, gem, ingots } from './gear.js';
import { rnd } from './nature.js';
import { person } from './people.js';
import { sign, sword } from './signs.js';
import { drop, throne } from './things.js';
import { trophy } from './trophies.js';
import { CREAM, GOLD, GOLD_D, NAVY, RED, ROOF, WOOD, WOOD_D } from './palette.js';

const TAU = Math.PI * 2,
  m = { finish: 'metal' },
  FRONT = -Math.PI / 2; // figures look along +x: this turns them to the viewer
const JEWEL = ['#3f9bff', '#ff4a6a', '#46d070', '#b45cf2', '#ffb02e'];

export const jewel = (f, at, s, c, rot = [0, 0, 0]) => f.at(at, rot, s, () => gem(f, { c }));

/** Sand glass: gold plates and posts, sand in both bulbs. */
export function hourglass(f, { c = GOLD, sand = '#ffb52e' } = {}) {
  for (const y of [0, 0.92]) {
    f.cyl([0, y, 0], 0.42, 0.42, 0.11, c, { r: 0.04, ...m });
    f.ring([0, y + 0.055, 0], 0.42, 0.03, GOLD_D, { rot: [Math.PI / 2, 0, 0], ...m });
  }
  const bulb = (from, to, k) => // outline of the glass between two heights, k times as wide
    [[0, from], ...[[0.27, 0.12], [0.31, 0.26], [0.25, 0.4], [0.07, 0.515], [0.25, 0.63], [0.31, 0.77], [0.27, 0.91]].filter(([, y]) => y >= from && y <= to).map(([r, y]) => [r * k, y]), [0, to]];
  f.turn([0, 0, 0], bulb(0.1, 0.92, 1), '#8fcdf7', { r: 0.05, finish: 'gloss', seg: 48 });
  f.turn([0, 0, 0], bulb(0.1, 0.41, 1.06), sand, { r: 0.04, glow: 0.3, seg: 48 });
  f.turn([0, 0, 0], bulb(0.51, 0.78, 1.06), sand, { r: 0.04, glow: 0.3, seg: 48 });
  for (let i = 0; i < 4; i++) f.cyl([Math.cos(i * 1.571 + 0.5) * 0.36, 0.08, Math.sin(i * 1.571 + 0.5) * 0.36], 0.04, 0.04, 0.86, c, m);
}

const COIN = new THREE.LatheGeometry([[0, -1], [1, -1], [1, 1], [0.82, 1], [0.76, 0.4], [0, 0.4]].map((p) => new THREE.Vector2(...p)), 22);
/** Heap of coins over a half round ground of radius R; stones lie among them. */
export function heap(f, R, H, { seed = 3, deep = 0.7, stones = 9, coin = 0.13 } = {}) {
  const q = rnd(seed),
    h = (u) => H * (1 - u ** 1.7),
    list = [];
  f.turn([0, 0, 0], [0, 1, 0.85, 0.6, 0.3, 0].map((u, i) => (i ? [R * u, h(u) * 0.94] : [0, 0])), GOLD_D, { r: 0.02, scale: [1, 1, deep], seg: 48 });
  const n = Math.round((R * R * 2.6) / (coin * coin));
  for (let i = 0; i < n; i++) {
    const u = Math.sqrt((i + 0.5) / n),
      a = i * 2.39996 + q() * 0.5,
      lean = Math.atan((H / R) * 1.7 * u ** 0.7) * 0.8;
    list.push({ at: [Math.cos(a) * u * R, h(u) + 0.015 + q() * 0.03, Math.sin(a) * u * R * deep], rot: [Math.sin(a) * lean + (q() - 0.5) * 0.7, 0, -Math.cos(a) * lean + (q() - 0.5) * 0.7], s: [coin, 0.022, coin], c: ['#ffb52e', '#ffc94a', '#f79f1c'][i % 3] });
  }
  f.many(COIN, list, m);
  for (let i = 0; i < stones; i++) {
    const a = (i / stones) * Math.PI * 0.92 + 0.12 + q() * 0.2,
      u = 0.34 + 0.5 * q();
    jewel(f, [Math.cos(a) * u * R, h(u) + 0.07, Math.sin(a) * u * R * deep + 0.05], 0.2 + q() * 0.12, JEWEL[i % 5], [0.5, q() * 6, (q() - 0.5) * 1.2]);
  }
}

/** Chest standing on the ground; rank 1 wood and steel, 2 wood and gold, 3 violet and gold with jewels. What lies in it shines; bars: iron instead of stones. */
export function coffer(f, { rank = 2, open = 0.9, bars, tint, h = 0.44 }) {
  const [wood, metal, c] = [null, ['#a8683c', '#8fa3d0', ['#3f9bff', '#7cc0ff', '#3f9bff']], ['#b5602c', GOLD, ['#3f9bff', '#46d070', '#ffb02e']], ['#6a35c8', GOLD, JEWEL]][rank],
    q = rnd(rank * 5 + 2);
  f.at([0, h, 0], null, 1, () => {
    chest(f, { open, metal, wood, h, bars, lining: open ? ['', '#4a6fd0', '#c22f4a', '#e04a8a'][rank] : null });
    if (rank === 3)
      for (const x of [-0.215, 0.215]) {
        f.at([x, -h * 0.5, 0.34], [-0.2, 0, 0], 0.2, () => gem(f, { c: '#ff4a6a' }));
        f.ring([x, 0.01 - h * 0.5, 0.335], 0.11, 0.022, GOLD, m);
      }
    f.box([0, 0.03, 0], [0.9, 0.05, 0.56], '#ffe9a0', { glow: 0.9, r: 0.02 });
    if (bars) return;
    for (let i = 0; i < 10 + rank * 4; i++) {
      const a = i * 2.4,
        r = Math.sqrt(i / (10 + rank * 4));
      jewel(f, [Math.cos(a) * r * 0.37, 0.06 + (1 - r * r) * (0.06 + rank * 0.05), Math.sin(a) * r * 0.2 + 0.04], 0.2 + q() * 0.1, tint ?? c[i % c.length], [q() - 0.2, q() * 6, q() - 0.5]);
    }
  });
}

/** The torso's plate over a person's cloth. */
function cuirass(f, Y, c, d) {
  f.turn([0, Y, 0], [[0, 0.06], [0.29, 0.06], [0.3, 0.14], [0.29, 0.28], [0.23, 0.4], [0, 0.42]], c, { r: 0.05, ...m });
  f.ring([0, Y + 0.1, 0], 0.295, 0.035, d, { rot: [Math.PI / 2, 0, 0], ...m });
  f.ball([0.27, Y + 0.27, 0], [0.05, 0.08, 0.07], '#3f9bff', { finish: 'gloss' });
}
const BRONZE = ['#d98a4a', '#9a5526'];
const ruler = (f, king) => {
  const o = king
    ? { hat: 'crown', beard: '#efe8f2', cape: '#c92d4b', cloth: '#7b3fd0', hold: 'sword', shield: ROOF }
    : { hat: 'crown', long: 1, hair: '#ffb13d', cape: '#2f6bff', cloth: '#f0457c', hold: 'sword' };
  const { Y } = person(f, { still: 1, look: 0, robe: 0.2, pad: BRONZE[0], glove: BRONZE[0], ...o });
  cuirass(f, Y, ...BRONZE);
};

/** Poles, planks and a ladder before a wall that grows. */
function scaffold(f, w, tiers) {
  for (let i = 0; i <= 3; i++) f.cyl([-w / 2 + (i * w) / 3, 0, 0.16], 0.032, 0.028, tiers * 0.5 + 0.24, '#d69a5a');
  for (let k = 1; k <= tiers; k++) {
    f.box([0, k * 0.5, 0.08], [w + 0.16, 0.05, 0.24], '#e9b274', { r: 0.018 });
    f.box([0, k * 0.5 - 0.22, 0.17], [w, 0.035, 0.035], WOOD, { r: 0.01, rot: [0, 0, k % 2 ? 0.3 : -0.3] });
  }
  for (const s of [1, -1]) f.cyl([w * 0.36 + s * 0.07, 0, 0.3], 0.02, 0.02, tiers * 0.5 + 0.1, WOOD_D, { rot: [-0.12, 0, 0] });
  for (let i = 1; i < tiers * 5; i++) f.box([w * 0.36, i * 0.1, 0.3 - i * 0.012], [0.14, 0.022, 0.022], WOOD_D, { r: 0.008 });
}
const builder = (f, o = {}) => person(f, { still: 1, look: 0, hat: 'cap', cloth: '#f28a2e', legs: '#3f62b8', hold: 'hammer', ...o });

/** Things that float up in the light: [kind, x, y, size, lean]; up lifts the stones among them. */
function rising(f, list, up = 0) {
  const kinds = { saat: () => f.at([0, -0.5, 0], null, 1, () => hourglass(f)), gecit: () => sign(f, { code: 'gecit' }), kalkan: () => sign(f, { code: 'kalkan' }), mor: () => sign(f, { code: 'kalkan', c: '#7a3fd8', hi: '#a06cf2' }) };
  for (const [kind, x, y, s, lean] of list) f.at([x, y, 0], [0, 0, lean], s, kinds[kind]);
  [[-0.86, 2.75, 0.2], [0.98, 2.8, 0.17], [-1.2, 1.35, 0.2], [1.24, 1.2, 0.22], [-0.3, 2.06, 0.16], [0.36, 1.98, 0.15], [-1.24, 2.3, 0.13]].forEach(([x, y, s], i) => jewel(f, [x, y + up, -0.5], s, JEWEL[i % 5], [i, i * 2, 0.4]));
}

const SCENE = {
  /** Weekly: time, a shield and a portal rise from a chest. */
  h1(f) {
    f.at([0, 0, 0], [0, -0.2, 0], 1.62, () => coffer(f, { rank: 1, open: 0.8 }));
    rising(f, [['saat', -0.72, 1.9, 0.92, 0.3], ['gecit', 0.02, 2.72, 0.92, 0], ['kalkan', 0.78, 2.0, 0.94, -0.26]]);
    for (const [x, z, i] of [[-0.62, 0.86, 1], [0.5, 0.92, 3], [0.82, 0.7, 2]]) jewel(f, [x, 0.14, z], 0.34, JEWEL[i], [0.7, x * 9, 0.4]);
  },
  /** Monthly: a royal chest with more of it, on ore and lava. */
  a1(f) {
    f.at([0, 0, 0], [0, -0.2, 0], 1.74, () => coffer(f, { rank: 3, open: 0.8 }));
    rising(f, [['saat', -0.92, 1.94, 0.9, 0.32], ['saat', -0.42, 2.72, 0.74, 0.14], ['gecit', 0.36, 2.86, 0.86, 0], ['mor', 0.94, 2.06, 0.98, -0.28]]);
    f.at([-0.78, 0, 0.95], [0, -0.5, 0], 0.66, () => ingots(f));
    f.at([0.84, 0.36, 0.95], null, 0.66, () => drop(f, {}));
    f.at([0.46, 0.25, 1.1], null, 0.46, () => drop(f, {}));
  },
  /** The great monthly bundle: a heap that buries its chests. */
  a2(f) {
    heap(f, 1.42, 1.4, { stones: 16, coin: 0.125 });
    rising(f, [['saat', -0.84, 2.72, 0.86, 0.3], ['gecit', 0.02, 2.98, 0.9, 0], ['mor', 0.9, 2.74, 0.9, -0.26]], 0.9);
    f.at([-0.5, 0.95, -0.3], [0, 0.35, 0.1], 1.16, () => coffer(f, { rank: 2 }));
    f.at([0.56, 0.93, -0.26], [0, -0.45, -0.12], 1.16, () => coffer(f, { rank: 3 }));
    f.at([0.02, 1.56, 0.5], [0.12, 0, 0.06], 0.74, () => trophy(f, { code: 'tac' }));
    f.at([1.0, 0.96, 0.6], [0, 0, Math.PI - 0.25], 1.05, () => sword(f));
  },
  /** Throne on its steps between two fires. */
  v1(f) {
    for (let i = 0; i < 3; i++) f.turn([0, i * 0.13, -0.1], [[0, 0], [1.22 - i * 0.2, 0], [1.22 - i * 0.2, 0.13], [0, 0.13]], i % 2 ? '#8a7fc8' : '#a79ce0', { r: 0.03, seg: 72, scale: [1, 1, 0.82] });
    for (let i = 0; i < 3; i++) f.ring([0, i * 0.13 + 0.12, -0.1], 1.21 - i * 0.2, 0.022, GOLD, { rot: [Math.PI / 2, 0, 0], scale: [1, 0.82, 1], ...m });
    for (let i = 0; i < 3; i++) f.box([0, i * 0.13 + 0.075, 0.86 - i * 0.17], [0.56, 0.15, 0.26], RED, { r: 0.02 });
    f.at([0, 0.38, -0.12], null, 1.28, () => {
      throne(f);
      f.plate([0, 1.08, 0.02], [[-0.2, -0.13], [0.2, -0.13], [0.27, 0.15], [0.11, 0.04], [0, 0.22], [-0.11, 0.04], [-0.27, 0.15]], 0.07, '#ffcf4a', { r: 0.02, ...m });
    });
    for (const s of [1, -1])
      f.at([s * 0.96, 0.02, 0.5], null, 0.78, () => {
        f.cyl([0, 0, 0], 0.2, 0.1, 0.14, GOLD_D, m).cyl([0, 0.1, 0], 0.06, 0.06, 0.8, GOLD, m);
        f.turn([0, 0.86, 0], [[0, 0], [0.16, 0.02], [0.33, 0.24], [0.27, 0.24], [0, 0.12]], GOLD, { r: 0.03, ...m });
        f.clay(0.06, { cell: 0.022, light: 1 }, () => f.limb([[0, 1.1, 0], [0.03, 1.34, 0], [-0.02, 1.66, 0]], [0.21, 0.16, 0.02], '#ff9a2e'));
        f.ball([0, 1.2, 0.2], [0.1, 0.17, 0.03], '#ffe79a', { light: 1 });
      });
  },
  /** The lion in armour; o.low: his friends before him. */
  dost(f, { low }) {
    if (!low) return f.at([0, 0, 0], [0, FRONT + 0.22, 0], 1, () => beast(f, { kind: 'lion', stage: 2, still: 1, look: 0.1, cell: 0.022 }));
    const ride = { stage: 2, still: 1, look: 0 };
    f.at([-1.95, 0, 0], [0, FRONT + 0.3, 0], 0.95, () => beast(f, { kind: 'wolf', ...ride }));
    f.at([-0.66, 0, 0.1], [0, FRONT + 0.1, 0], 0.95, () => eagle(f, ride));
    f.at([0.68, 0, 0.1], [0, FRONT - 0.1, 0], 0.92, () => beast(f, { kind: 'bear', ...ride }));
    f.at([2.0, 0, 0], [0, FRONT - 0.3, 0], 0.92, () => beast(f, { kind: 'bull', ...ride }));
  },
  /** King and queen in armour; o.low: the pieces of an outfit. */
  komutan(f, { low }) {
    if (!low) {
      f.at([0.42, 0, -0.1], [0, FRONT - 0.16, 0], 1, () => ruler(f, 1));
      f.at([-0.42, 0, 0.1], [0, FRONT + 0.16, 0], 0.96, () => ruler(f, 0));
      return;
    }
    ['eldiven', 'kilic', 'migfer', 'zirh', 'kalkan', 'cizme'].forEach((kind, i) => f.at([(i - 2.5) * 0.92, 0.52, 0], null, 1, () => gear(f, { kind, t: 1 })));
  },
  /** A great stone on its cushion; o.low: stones of five levels. */
  mucevher(f, { low }) {
    if (low) {
      ['#4fc3ff', '#4fd07a', '#b04ae8', '#ff4a5a', '#ffb02e'].forEach((c, i) => jewel(f, [(i - 2) * 1.02 - 0.1, 0.5, 0], 0.62 + i * 0.1, c));
      return;
    }
    cushion(f);
    jewel(f, [0, 0.98, 0], 1.5, '#2aa4ff', [0, 0.2, 0]);
    for (const [x, z, s, c] of [[-0.78, 0.3, 0.66, '#ff4a5a'], [0.78, 0.3, 0.66, '#46d070'], [-0.36, 0.66, 0.5, '#ffb02e'], [0.4, 0.68, 0.5, '#b04ae8']]) jewel(f, [x, 0.44, z], s, c, [0.35, x, x * 0.3]);
  },
  /** The castle under scaffolds; o.low: hourglasses, builders and what they build with. */
  gelisme(f, { low }) {
    if (!low) {
      castle(f, { lv: 8 });
      f.at([-0.84, 0.1, 0.86], null, 1, () => scaffold(f, 0.86, 3));
      f.at([0.9, 0.1, 0.86], null, 1, () => scaffold(f, 0.7, 2));
      f.at([-0.84, 1.62, 0.94], [0, FRONT, 0], 0.36, () => builder(f));
      f.at([0.78, 1.12, 0.94], [0, FRONT, 0], 0.36, () => builder(f, { cloth: '#3fae6a' }));
      return;
    }
    for (const [x, s] of [[-2.6, 1], [2.6, 1], [-1.8, 0.72], [1.8, 0.72]]) f.at([x, 0, 0], null, s, () => hourglass(f));
    f.at([-0.95, 0, 0], [0, 0.2, 0], 0.86, () => coffer(f, { rank: 1, bars: 1 }));
    f.at([0.95, 0, 0], [0, -0.2, 0], 0.86, () => coffer(f, { rank: 2, tint: '#ff8a2e' }));
    f.at([0, 0, 0.1], [0, FRONT, 0], 0.84, () => builder(f));
  },
  /** Ring for a seal, its opening 1 wide, between gifts and sparks of a feast. */
  halka(f) {
    f.ring([0, 0, 0], 1.1, 0.085, GOLD, m);
    for (let i = 0; i < 20; i++) {
      const a = (i / 20) * TAU;
      f.ball([Math.cos(a) * 1.1, Math.sin(a) * 1.1, 0.08], 0.036, '#fff0b8', { glow: 0.6 });
      f.ball([Math.cos(a + 0.157) * 1.22, Math.sin(a + 0.157) * 1.22, -0.05], [0.13, 0.05, 0.05], i % 2 ? '#ffc94a' : '#ff8a3a', { rot: [0, 0, a + 0.157], ...m });
    }
  },
  sandik(f, { rank }) {
    coffer(f, { rank, open: 0.58, h: 0.54 });
    const foot = [[], [], [[-0.5, 0.3, 0], [0.52, 0.24, 2]], [[-0.56, 0.34, 1], [-0.3, 0.24, 4], [0.3, 0.26, 0], [0.56, 0.34, 2]]][rank];
    for (const [x, r, c] of foot) jewel(f, [x, r * 0.4, 0.52], r, JEWEL[c], [0.5, x * 7, x]);
  },
};
function cushion(f) {
  f.clay(0.16, { cell: 0.035 }, () => {
    f.ell([0, 0.16, 0], [1.12, 0.2, 0.8], '#b3204a');
    for (const x of [1, -1]) for (const z of [1, -1]) f.ell([x * 0.92, 0.17, z * 0.6], [0.3, 0.14, 0.24], '#c92d55');
  });
  for (const x of [1, -1]) for (const z of [1, -1]) f.ball([x * 1.2, 0.17, z * 0.76], 0.11, GOLD, m);
}
export const showcase = (f, a) => SCENE[a.code](f, a);

/** Steward of the castle who leads a new player: points to the right, or cheers. */
export function guide(f, { man = 0, cheer = 0 }) {
  const arms = cheer
    ? { 1: [[0.02, 0.1, 0.42], [0.1, 0.42, 0.52]], [-1]: [[0.02, 0.1, -0.42], [0.1, 0.44, -0.52]] }
    : { 1: [[-0.02, -0.2, 0.44], [0.2, -0.3, 0.3]], [-1]: [[0.08, -0.1, -0.36], [0.25, 0.0, -0.54]] };
  const look = man ? { cloth: '#2f9e62', sleeve: CREAM, hair: '#6b3a22', boot: '#7b4426', legs: '#4a5fa8', cape: NAVY } : { cloth: '#18a39c', sleeve: CREAM, hair: '#b3472a', long: 1, robe: 0.12, cape: NAVY };
  const { sh, hand, Y } = person(f, { still: 1, look: cheer ? 0 : 0.12, arms, belt: GOLD, capeLen: 0.7, ...look });
  if (!cheer) f.clay(0.02, { cell: 0.016 }, () => f.limb([hand[-1], [hand[-1][0] + 0.09, hand[-1][1] + 0.03, hand[-1][2] - 0.11]], [0.055, 0.045], '#ffd2a0'));
  // cap with a feather, medal of the castle
  f.at([0.03, sh + 0.3, 0], [0, cheer ? 0 : -0.12, 0], 0.33, () => {
    f.at([-0.12, 0.72, 0], [0.16, 0, 0.1], 1, () => {
      f.ball([0, 0.1, 0], [0.98, 0.42, 1.06], ROOF);
      f.ring([0, -0.05, 0], 0.92, 0.12, GOLD, { rot: [Math.PI / 2, 0, 0], ...m });
      f.clay(0.03, { cell: 0.02 }, () => f.limb([[0.2, 0.1, 0.8], [-0.3, 0.8, 1.05], [-0.95, 1.15, 1.1]], [0.1, 0.22, 0.04], RED));
    });
  });
  f.ball([0.22, Y + 0.27, 0], [0.05, 0.085, 0.085], GOLD, m);
}
