// What marches besides the troops of troops.js: scout, archer, war giant, supply cart.
import { beast, step } from './beasts.js';
import { person } from './people.js';
import { saddle, TROOP } from './troops.js';
import { GOLD, IRON, NAVY, RED, RUST, STEEL, WOOD, WOOD_D } from './palette.js';

const TAU = Math.PI * 2;
const soft = (u) => (u <= 0 ? 0 : u >= 1 ? 1 : u * u * (3 - 2 * u));
const mix = (a, b, u) => a.map((v, i) => v + (b[i] - v) * u);

/** Scout: hooded cloak, spyglass at the ready. */
function scout(f, o) {
  const p = person(f, {
    ...o,
    hat: 'hood',
    hood: '#5b3fd0',
    cape: '#5b3fd0',
    capeLen: 0.6,
    cloth: '#2f66e0',
    skirt: '#2450c9',
    look: o.look ?? 0.3,
    arms: { [-1]: [[0.16, -0.1, -0.4], [0.4, 0.1, -0.24]] },
  });
  const [x, y, z] = p.hand[-1];
  f.at([x + 0.02, y + 0.06, z + 0.02], [0, 0.12, -Math.PI / 2 + 0.1], 1, () => {
    f.cyl([0, -0.16, 0], 0.07, 0.08, 0.24, WOOD_D);
    f.cyl([0, 0.06, 0], 0.09, 0.1, 0.24, '#8a4a26');
    f.cyl([0, 0.28, 0], 0.115, 0.125, 0.12, GOLD, { finish: 'metal' });
    f.cyl([0, 0.03, 0], 0.1, 0.1, 0.05, GOLD, { finish: 'metal' });
    f.ball([0, 0.4, 0], [0.1, 0.02, 0.1], '#9fe4ff', { finish: 'gloss' });
  });
}

/** The ram's kind with a bow, in a siege. draw: 0 bow lowered, 1 string at the cheek; loose: just shot (0..1). */
function archer(f, { raise = 0, draw = 0, arrow = 0, ...o }) {
  const bow = mix([0.4, -0.24, -0.3], [0.54, 0.2, -0.1], raise),
    string = mix([0.3, -0.22, 0.2], mix([0.44, 0.16, 0.02], [0.06, 0.2, 0.26], draw), raise),
    elbow = mix([0.1, -0.2, 0.38], mix([0.22, 0.0, 0.34], [-0.26, 0.2, 0.46], draw), raise);
  const p = person(f, {
    ...o,
    still: 1,
    hat: 'ram',
    helm: STEEL,
    cloth: '#d9413f',
    skirt: '#b32c3a',
    look: 0.34,
    arms: { [-1]: [mix([0.14, -0.16, -0.38], [0.3, 0.04, -0.32], raise), bow], [1]: [elbow, string] },
  });
  const b = p.hand[-1],
    h = p.hand[1];
  f.at(b, [0, 0, (1 - raise) * -0.5 + raise * 0.12], 1, () => {
    const bend = 0.16 + draw * 0.1;
    f.tube([[-bend - 0.04, 0.56, 0], [0.0, 0.36, 0], [0.07, 0, 0], [0.0, -0.36, 0], [-bend - 0.04, -0.56, 0]], 0.045, '#b8652f', { n: 32 });
    f.cyl([0.07, -0.1, 0], 0.06, 0.06, 0.2, GOLD, { finish: 'metal' });
    for (const s of [1, -1]) f.ball([-bend - 0.04, s * 0.57, 0], 0.055, GOLD, { finish: 'metal' });
  });
  // string from tip to hand to tip
  const a = (1 - raise) * -0.5 + raise * 0.12,
    tip = (s) => {
      const [x, y] = [-0.2 - draw * 0.1, s * 0.56];
      return [b[0] + x * Math.cos(a) - y * Math.sin(a), b[1] + x * Math.sin(a) + y * Math.cos(a), b[2]];
    };
  const mid = draw > 0.02 ? h : mix(tip(1), tip(-1), 0.5);
  for (const s of [1, -1]) f.tube([tip(s), mix(tip(s), mid, 0.5), mid], 0.016, '#fff6e4', { n: 4 });
  if (!arrow) return;
  const dir = Math.atan2(b[1] - h[1] + 0.02, b[0] - h[0]);
  f.at([h[0], h[1], h[2]], [0, Math.atan2(h[2] - b[2], b[0] - h[0]), 0], 1, () =>
    f.at([0, 0, 0], [0, 0, dir - Math.PI / 2], 1, () => {
      f.cyl([0, -0.04, 0], 0.03, 0.03, 0.58, '#e8b070');
      f.turn([0, 0.5, 0], [[0, 0], [0.07, 0.02], [0, 0.2]], STEEL, { finish: 'metal', r: 0.005 });
      f.clay(0.02, { cell: 0.024, light: 1 }, () => f.limb([[0, 0.5, 0], [0, 0.58, 0], [-0.06, 0.7, 0]], [0.07, 0.08, 0.01], '', { cols: ['#ffd84a', '#ff8a1e'] }));
    }),
  );
}

/** The standard of a troop of archers. It stands behind its bearer, and flies to the right. */
export function colours(f, { t }) {
  f.cyl([0, 0, 0], 0.035, 0.03, 1.74, WOOD_D);
  f.ball([0, 1.77, 0], 0.07, GOLD, { finish: 'metal' });
  const wave = (u) => 0.07 * u * Math.sin(TAU * (u * 0.8 - t));
  f.clay(0.02, { cell: 0.024 }, () => {
    for (let i = 0; i < 12; i++) {
      const u = i / 11;
      for (const [v, c] of [[0.04, GOLD], [0.14, '#d9413f'], [0.24, '#d9413f'], [0.34, '#d9413f'], [0.44, GOLD]]) f.ell([0.06 + u * 0.66, 1.68 - v * (1 - u * 0.25) - wave(u) - u * 0.05, 0], [0.06, 0.065, 0.025], c);
    }
  });
}

/** War giant of a rally. t: its walk; blow: { up, down, lean } of both fists while it beats a wall. */
function titan(f, o) {
  const t = o.t ?? 0,
    w = o.still || o.blow ? 0 : 1,
    { up = 0, down = 0, lean = 0 } = o.blow || {},
    [skin, plate, trim, hair] = ['#e9a876', '#2f62e0', GOLD, '#ff7a1e'],
    bob = 0.035 * w * Math.cos(t * TAU * 2) - down * 0.12,
    m = { finish: 'metal' };
  const fists = {};
  // legs
  f.clay(0.05, { cell: 0.028 }, () => {
    for (const s of [1, -1]) {
      const [a, l] = step(t + (s > 0 ? 0 : 0.5)),
        x = w ? a * 0.26 : s * 0.24 - 0.02,
        y = 0.13 + l * 0.16 * w;
      f.limb([[0, 0.66 + bob, s * 0.23], [x * 0.5 + 0.05 + l * 0.08 * w, 0.42 + l * 0.1 * w, s * 0.27], [x, y + 0.06, s * 0.28]], [0.25, 0.21, 0.18], '#7a4a2e');
      f.ell([x + 0.07, y - 0.01, s * 0.28], [0.27, 0.14, 0.19], '#4a3048', { k: 0.02 });
    }
  });
  for (const s of [1, -1]) {
    const [a, l] = step(t + (s > 0 ? 0 : 0.5)),
      x = w ? a * 0.26 : s * 0.24 - 0.02;
    f.ring([x + 0.01, 0.3 + l * 0.16 * w, s * 0.28], 0.19, 0.05, trim, { ...m, rot: [Math.PI / 2, 0, 0] });
  }
  f.at([0, 0.64 + bob, 0], [0, w * 0.1 * Math.sin(t * TAU), -lean], 1, () => {
    f.clay(0.07, { cell: 0.028 }, () => {
      f.ell([0.02, 0.2, 0], [0.4, 0.34, 0.44], skin);
      f.ell([0, 0.56, 0], [0.42, 0.36, 0.56], skin);
      f.limb([[0, 0.7, 0], [0.1, 0.94, 0]], [0.26, 0.2], skin);
    });
    // breastplate, belt, apron
    f.clay(0.03, { cell: 0.024, ...m }, () => {
      f.ell([0.01, 0.56, 0], [0.47, 0.4, 0.6], plate);
      f.slice([0, -1, 0], -0.34);
      f.ell([0.06, 1.06, 0], [0.36, 0.3, 0.36], plate, { cut: true });
    });
    f.ring([0.01, 0.36, 0], 0.49, 0.05, trim, { ...m, rot: [Math.PI / 2, 0, 0], scale: [0.92, 1.14, 1] });
    f.ball([0.46, 0.56, 0], [0.08, 0.15, 0.15], trim, m);
    f.ball([0.51, 0.56, 0], [0.06, 0.09, 0.09], '#ff4a5a', { finish: 'gloss' });
    f.turn([0, -0.24, 0], [[0, 0], [0.43, 0], [0.42, 0.28], [0, 0.28]], NAVY, { r: 0.05, seg: 44 });
    f.ring([0, -0.2, 0], 0.43, 0.035, trim, { ...m, rot: [Math.PI / 2, 0, 0] });
    f.ring([0, 0.06, 0], 0.42, 0.07, WOOD_D, { rot: [Math.PI / 2, 0, 0] });
    f.ball([0.43, 0.06, 0], [0.07, 0.13, 0.14], trim, m);
    for (const s of [1, -1]) {
      const q = w * Math.sin(t * TAU + (s > 0 ? Math.PI : 0));
      let e = [-0.02 + q * 0.16, 0.36 + Math.abs(q) * 0.02, s * 0.84],
        h = [0.16 + q * 0.4, 0.06 + Math.max(0, q) * 0.16, s * 0.82];
      if (o.blow) {
        const lag = s > 0 ? 1 : 0.94;
        e = mix(mix(e, [0.02, 1.06, s * 0.78], up), [0.5, 0.5, s * 0.62], down * lag);
        h = mix(mix(h, [-0.06, 1.5, s * 0.42], up), [0.98, 0.36, s * 0.34], down * lag);
      }
      fists[s] = h;
      f.clay(0.05, { cell: 0.028 }, () => {
        f.limb([[0, 0.66, s * 0.54], e, h], [0.22, 0.18, 0.17], skin);
        f.ell(h, [0.23, 0.22, 0.22], skin, { k: 0.02 });
        for (const k of [-1, 0, 1]) f.ell([h[0] + 0.15, h[1] + 0.02, h[2] + k * 0.11], 0.085, skin, { k: 0.012 });
      });
      const c = mix(e, h, 0.62),
        d = [h[0] - e[0], h[1] - e[1], h[2] - e[2]],
        l = Math.hypot(...d);
      // bracer along the forearm
      f.at(c, [Math.asin(d[2] / l), 0, Math.atan2(d[1], d[0]) - Math.PI / 2], 1, () => {
        f.cyl([0, -0.13, 0], 0.2, 0.225, 0.24, plate, m);
        f.ring([0, 0.11, 0], 0.215, 0.035, trim, { ...m, rot: [Math.PI / 2, 0, 0] });
      });
      f.ball([0, 0.78, s * 0.6], [0.3, 0.24, 0.27], trim, m);
      f.ball([0, 0.84, s * 0.63], [0.24, 0.21, 0.22], plate, m);
      f.cyl([0, 1.0, s * 0.68], 0.075, 0.01, 0.22, '#fff1d6', { r: 0.01, rot: [s * 0.4, 0, 0] });
    }
    // head: horned helmet, burning beard
    f.at([0.2, 1.08, 0], [0, -(o.look ?? 0.35), lean * 0.7 - down * 0.1], 0.33, () => {
      f.clay(0.05, { cell: 0.02 }, () => {
        f.ell([0, 0, 0], [0.95, 0.95, 0.98], skin);
        f.ell([0.98, -0.1, 0], [0.2, 0.17, 0.2], '#f08a5a', { k: 0.03 });
        f.limb([[0.5, -0.5, -0.62], [0.74, -0.72, 0], [0.5, -0.5, 0.62]], [0.34, 0.46, 0.34], hair, { k: 0.03 });
        for (const z of [-0.46, 0, 0.46]) f.limb([[0.72, -0.74, z], [0.78, -1.3 - (z ? 0 : 0.3), z * 0.9]], [0.3, 0.05], z ? '#ffa02a' : hair, { k: 0.03 });
        f.ell([0.95, -0.34, 0], [0.18, 0.14, 0.5], '#ffa02a', { k: 0.02 });
      });
      f.clay(0.03, { cell: 0.02, ...m }, () => {
        f.ell([-0.06, 0.16, 0], [1.12, 1.12, 1.14], STEEL);
        f.ell([1.15, -0.42, 0], [1.0, 1.0, 0.96], STEEL, { cut: true });
        f.ell([0, -1.4, 0], [2, 0.85, 2], STEEL, { cut: true });
      });
      f.box([0.96, 0.56, 0], [0.18, 0.2, 1.16], trim, { r: 0.07, ...m });
      f.box([1.02, 0.2, 0], [0.14, 0.6, 0.16], trim, { r: 0.05, ...m });
      for (const s of [1, -1]) {
        f.ball([0.84, 0.1, s * 0.4], [0.13, 0.2, 0.17], '#fff04a', { glow: 1 });
        f.ball([0.96, 0.08, s * 0.41], [0.04, 0.11, 0.06], '#5a1a10');
        f.box([0.9, 0.34, s * 0.42], [0.24, 0.13, 0.46], hair, { r: 0.05, rot: [-s * 0.4, 0, 0] });
        f.clay(0.02, { cell: 0.02 }, () => f.limb([[-0.05, 0.5, s * 0.9], [0, 0.72, s * 1.45], [0.22, 1.4, s * 1.66]], [0.3, 0.25, 0.03], '#fff1d6'));
        f.ring([-0.04, 0.54, s * 1.04], 0.3, 0.07, trim, { ...m, rot: [0.35, 0, 0] });
      }
    });
    // cape
    f.clay(0.1, { cell: 0.03 }, () => {
      for (let i = 0; i < 7; i++) {
        const z = (i - 3) * 0.17,
          k = Math.sin(t * TAU * 2 + i) * 0.02 * w;
        f.limb([[-0.2, 0.92 - Math.abs(z) * 0.12, z], [-0.46, 0.6, z * 1.06], [-0.54 - k, -0.14, z * 1.12]], [0.17, 0.15, 0.12], i === 0 || i === 6 ? '#b52842' : RED);
      }
    });
  });
  return fists;
}

/** Cart that carriers pull home: crates, ore and a blue cover. */
function cart(f, { t = 0 }) {
  const turn = (t * TAU) / 4, // eight spokes: a quarter turn closes the loop
    jolt = 0.014 * Math.sin(t * TAU * 2),
    R = 0.33;
  f.at([0.5, 0, 0], null, 0.7, () => TROOP.karinca(f, { t, bare: 1, look: 0.3 }));
  for (const s of [1, -1]) {
    f.tube([[0.36, 0.36, s * 0.22], [0.0, 0.4, s * 0.28], [-0.3, 0.46, s * 0.3]], 0.04, WOOD, { n: 12 });
    for (const x of [-0.16, -0.82])
      f.at([x, R, s * 0.5], [0, 0, -turn], 1, () => {
        f.ring([0, 0, 0], R - 0.05, 0.052, WOOD_D);
        f.ring([0, 0, s * 0.012], R - 0.012, 0.026, GOLD, { finish: 'metal' });
        for (let i = 0; i < 4; i++) f.box([0, 0, 0], [2 * R - 0.1, 0.055, 0.05], WOOD, { r: 0.02, rot: [0, 0, (i * Math.PI) / 4] });
        f.ball([0, 0, s * 0.03], [0.09, 0.09, 0.07], GOLD, { finish: 'metal' });
      });
  }
  f.at([-0.5, jolt, 0], [0, 0, jolt], 1, () => {
    f.box([0, 0.5, 0], [1.08, 0.1, 0.82], WOOD_D, { r: 0.04 });
    for (const s of [1, -1]) {
      f.box([0, 0.68, s * 0.4], [1.1, 0.28, 0.08], '#c77b3f', { r: 0.035 });
      f.box([0, 0.84, s * 0.4], [1.16, 0.07, 0.11], GOLD, { r: 0.03, finish: 'metal' });
      for (const x of [-0.38, 0, 0.38]) f.box([x, 0.66, s * 0.43], [0.08, 0.3, 0.06], WOOD_D, { r: 0.02 });
    }
    for (const x of [0.53, -0.53]) f.box([x, 0.68, 0], [0.08, 0.28, 0.8], '#c77b3f', { r: 0.035 });
    // load
    f.box([0.3, 0.94, 0.12], [0.38, 0.4, 0.42], '#e0995a', { r: 0.04, rot: [0, 0.1, 0] });
    f.box([0.3, 0.94, 0.12], [0.41, 0.08, 0.45], WOOD, { r: 0.02, rot: [0, 0.1, 0] });
    f.clay(0.03, { cell: 0.026 }, () => {
      f.ell([0.3, 0.9, -0.22], [0.24, 0.22, 0.18], '#f4dcae');
      f.ell([-0.04, 0.92, 0.2], [0.2, 0.24, 0.19], '#f4dcae');
      f.ell([-0.04, 1.16, 0.2], [0.09, 0.07, 0.09], '#f4dcae');
    });
    f.clay(0.02, { cell: 0.03 }, () => {
      for (const [x, y, z, r, c, s] of [[0.02, 0.92, -0.16, 0.22, RUST[1], 3], [0.1, 1.08, -0.06, 0.15, IRON, 4]]) f.stone([x, y, z], r, c, { seed: s, soft: 0.12 });
    });
    // blue cover over the rear half, on hoops
    f.clay(0.02, { cell: 0.026 }, () => {
      f.limb([[-0.6, 0.98, 0], [-0.12, 0.98, 0]], [0.47, 0.47], '#3573f0');
      for (const s of [1, -1]) f.limb([[-0.6, 0.84, s * 0.36], [-0.12, 0.84, s * 0.36]], 0.11, '#3573f0');
      f.slice([0, -1, 0], -0.82).slice([1, 0, 0], -0.08).slice([-1, 0, 0], 0.62);
      f.limb([[-0.4, 0.92, 0], [0.4, 0.92, 0]], [0.37, 0.37], '#23408f', { cut: true });
    });
    for (const x of [-0.09, -0.61]) f.ring([x, 0.98, 0], 0.46, 0.045, GOLD, { arc: Math.PI, rot: [0, Math.PI / 2, 0], finish: 'metal' });
  });
}

/** Commander on horseback; who: what the commander looks like. */
function rider(f, { who, ...o }) {
  const p = beast(f, { kind: 'horse', look: 0, ...o, as: { coat: '#f4ece6', belly: '#fffaf2', snout: '#ffd9c4', hair: who.cape, dark: '#d9c8c4' } });
  saddle(f, p, who.cape);
  f.at([-0.02, p.Y + 0.34, 0], null, 0.92, () => person(f, { ...o, ...who, look: 0, robe: 0, sit: true, legs: who.cloth, capeLen: 0.8 }));
}

/** Steel guard against a wall. hit: its run-up's last push, toss: the horn thrown up. */
export function charge(f, { t, hit, toss }) {
  f.at([hit * 0.2, 0, 0], [0, 0, -0.06 * hit + 0.1 * toss], 1, () => TROOP.gergedan(f, { t, look: 0.3, nod: -0.42 * hit + 0.9 * toss }));
}

export const ARMY = { gozcu: scout, okcu: archer, brenvald: titan, araba: cart, binici: rider };
