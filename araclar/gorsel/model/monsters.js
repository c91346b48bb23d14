// What lives on the map: creatures that stand at their place and threaten. t = 0..1 is one closed loop: some five seconds with
// breaths and one gesture of each kind's own, or (three heads) one second in which all heads sway.
import { beast, headOf, KIND } from './beasts.js';
import { GOLD, STEEL, WOOD_D, CREAM } from './palette.js';

const TAU = Math.PI * 2;
const soft = (u) => (u <= 0 ? 0 : u >= 1 ? 1 : u * u * (3 - 2 * u));
/** Rises over a..b, falls over c..d. */
const wave = (t, a, b, c, d) => soft((t - a) / (b - a)) * (1 - soft((t - c) / (d - c)));
const EYE = '#ffd23e';

/** Glowing eye under a heavy lid; s = side, r = size. Head units, looking along +x. */
function fierceEye(f, [x, y, z], r, lid, c = EYE) {
  const s = Math.sign(z);
  f.ball([x, y, z], [r * 0.8, r * 1.05, r], c, { glow: 1 });
  f.ball([x + r * 0.62, y - r * 0.05, z + s * r * 0.05], [r * 0.3, r * 0.62, r * 0.26], '#2a1230', { finish: 'gloss' });
  f.box([x + r * 0.1, y + r * 0.86, z], [r * 1.9, r * 0.62, r * 2.4], lid, { r: r * 0.28, rot: [-s * 0.5, 0, -0.2] });
}
const fang = (f, at, h, r = h * 0.3) => f.cyl([at[0], at[1] - h, at[2]], r * 0.15, r, h, '#fff6e4', { r: 0.01 });

/** Shadow wolf: bristling back, howls. */
function wolf(f, { t = 0 }) {
  const howl = wave(t, 0.52, 0.64, 0.8, 0.94),
    breath = Math.sin(t * TAU * 3) * 0.012,
    dark = '#4b36a6';
  const as = { coat: '#7450e0', belly: '#b59cff', snout: '#cbb8ff', dark: '#4b36a6', nose: '#1c1436', eye: EYE, fierce: '#30235e', H: 0.72 + breath, chest: 0.35 };
  const p = beast(f, { kind: 'wolf', still: 1, t, as, look: 0.35 - howl * 0.2, nod: -0.12 + howl * 0.95 + Math.sin(t * TAU * 2) * 0.03, swing: 1 });
  f.clay(0.03, { cell: 0.022 }, () => {
    // bristles from the shoulders to the tail, higher while it howls
    for (let i = 0; i < 6; i++) {
      const x = p.fx + 0.04 - i * 0.16,
        h = (0.34 - Math.abs(i - 1) * 0.035) * (1 + howl * 0.3),
        y = p.Y + 0.25 - i * 0.012;
      for (const z of i % 2 ? [0] : [-0.13, 0.13]) f.limb([[x + 0.06, y - 0.06, z], [x - h * 0.75, y + h * 0.9, z * 1.6]], [0.17, 0.012], i % 2 ? '#5a41bc' : dark);
    }
  });
}

/** Rock giant with crystals on its shoulders: beats the ground. */
function giant(f, { t = 0 }) {
  const up = wave(t, 0.46, 0.6, 0.68, 0.74),
    hit = wave(t, 0.7, 0.74, 0.84, 0.96),
    breath = Math.sin(t * TAU * 3) * 0.014 + up * 0.05 - hit * 0.08,
    [c, d, moss, ore] = ['#a894c0', '#7f6c9c', '#79c23c', '#4fe3ff'];
  const y = (v) => v + breath;
  f.clay(0.03, { cell: 0.026 }, () => {
    f.stone([0, y(1.0), 0], [0.5, 0.46, 0.6], c, { seed: 4, soft: 0.16 });
    f.stone([0.02, y(0.64), 0], [0.36, 0.28, 0.4], d, { seed: 7, soft: 0.16 });
    f.paint([-0.14, y(1.5), 0], [0.62, 0.22, 0.78], moss);
    for (const s of [1, -1]) {
      f.stone([0.0, 0.36, s * 0.27], [0.2, 0.24, 0.2], c, { seed: 11, soft: 0.18 });
      f.stone([0.07, 0.13, s * 0.3], [0.3, 0.16, 0.24], d, { seed: 12, soft: 0.18 });
      // arm: hangs, goes up over the head, comes down on the ground
      const k = Math.sin(t * TAU * 2 + s) * 0.025,
        mix = (a, b, e) => a.map((v, i) => v + (b[i] - v) * up * (1 - hit) + (e[i] - v) * hit);
      f.stone([0.04, y(1.12), s * 0.68], [0.24, 0.26, 0.22], d, { seed: 21, soft: 0.18 });
      const elbow = mix([0.1, 0.8 + k, s * 0.78], [0.12, 1.4, s * 0.8], [0.26, 0.76, s * 0.74]),
        fist = mix([0.22, 0.5 + k, s * 0.8], [0.2, 1.68, s * 0.68], [0.46, 0.38, s * 0.68]);
      f.limb([[0.04, y(1.12), s * 0.68], elbow, fist], 0.12, d);
      f.stone(elbow, [0.18, 0.22, 0.18], c, { seed: 22, soft: 0.18 });
      f.stone(fist, [0.27, 0.25, 0.26], c, { seed: 23, soft: 0.18 });
    }
  });
  for (const s of [1, -1])
    for (const [x, h, z, a] of [[-0.06, 0.4, 0.62, 0.32], [0.1, 0.27, 0.72, 0.6], [-0.2, 0.26, 0.54, 0.05]])
      f.turn([x, y(1.26), s * z], [[0, 0], [0.075, 0], [0.09, h * 0.6], [0, h]], ore, { seg: 6, r: 0.005, finish: 'gloss', flat: 1, glow: 0.35, rot: [s * a, 0, x] });
  f.at([0.36, y(1.28) - hit * 0.08, 0], [0, -0.1, up * 0.35 - hit * 0.2], 0.31, () => {
    f.clay(0.04, { cell: 0.02 }, () => {
      f.stone([0, 0, 0], [1, 0.9, 1], c, { seed: 31, soft: 0.2 });
      f.stone([0.32, -0.55 - up * 0.16, 0], [0.82, 0.4, 0.84], d, { seed: 32, soft: 0.2 });
      f.paint([-0.2, 1.0, 0], [1.1, 0.34, 1.1], moss);
    });
    for (const s of [1, -1]) {
      fierceEye(f, [0.84, 0.1, s * 0.38], 0.19, d, ore);
      f.cyl([1.0, -0.48 - up * 0.16, s * 0.34], 0.11, 0.02, 0.3, '#fff1d6', { r: 0.01 });
    }
  });
}

/** Scorpion of the desert: snaps its claws, stabs with its tail. */
function scorpion(f, { t = 0 }) {
  const stab = wave(t, 0.56, 0.62, 0.68, 0.84),
    back = wave(t, 0.4, 0.54, 0.56, 0.62),
    sw = Math.sin(t * TAU * 2) * 0.04,
    [c, d, light, sting] = ['#f08c22', '#a8431e', '#ffc04a', '#8a3fe0'],
    B = 0.42 + Math.sin(t * TAU * 3) * 0.012 - stab * 0.03;
  f.clay(0.04, { cell: 0.024 }, () => {
    // overlapping plates
    for (let i = 0; i < 6; i++) f.ell([0.2 - i * 0.15, B + 0.02 - i * 0.006, 0], [0.19, 0.215 - i * 0.014, 0.36 - i * 0.034], i % 2 ? d : c, { k: 0.015, rot: [0, 0, 0.3] });
    f.ell([0.4, B + 0.02, 0], [0.31, 0.23, 0.34], c);
    f.ell([0.62, B - 0.05, 0], [0.15, 0.12, 0.22], light, { k: 0.03 });
  });
  const base = [-0.6, B + 0.06],
    tail = [...Array(8)].map((_, i) => [2.5 - i * (0.36 - back * 0.07 + stab * 0.1), 0.225]);
  const pts = [base];
  for (const [a, r] of tail) pts.push([pts.at(-1)[0] + Math.cos(a) * r, pts.at(-1)[1] + Math.sin(a) * r]);
  const P = pts.map(([x, y], i) => [x, y, sw * i * 0.6]);
  f.clay(0.02, { cell: 0.024 }, () => {
    f.limb(P, P.map((_, i) => 0.13 - i * 0.006), d);
    P.slice(0, -1).forEach((p, i) => {
      const n = P[i + 1];
      f.ell([(p[0] + n[0]) / 2, (p[1] + n[1]) / 2, p[2]], [0.17, 0.22 - i * 0.009, 0.22 - i * 0.009], i % 2 ? light : c, { k: 0.012, rot: [0, 0, Math.atan2(n[1] - p[1], n[0] - p[0])] });
    });
  });
  const [e, q] = [P.at(-1), P.at(-2)],
    a = Math.atan2(e[1] - q[1], e[0] - q[0]) - 0.5;
  f.clay(0.03, { cell: 0.02 }, () => {
    f.ell(e, [0.23, 0.19, 0.19], sting, { rot: [0, 0, a] });
    f.limb([[e[0] + Math.cos(a) * 0.1, e[1] + Math.sin(a) * 0.1, e[2]], [e[0] + Math.cos(a - 0.5) * 0.3, e[1] + Math.sin(a - 0.5) * 0.3, e[2]], [e[0] + Math.cos(a - 0.9) * 0.42, e[1] + Math.sin(a - 0.9) * 0.42, e[2]]], [0.11, 0.07, 0.015], '#b26bff');
  });
  for (const s of [1, -1]) {
    f.clay(0.03, { cell: 0.024 }, () => {
      for (let i = 0; i < 4; i++) {
        const x = 0.26 - i * 0.2,
          l = Math.max(0, Math.sin(t * TAU * 4 + i * 1.6 + s)) * 0.03,
          o = (1.5 - i) * 0.12;
        f.limb([[x, B - 0.04, s * 0.24], [x + o * 0.7, B + 0.16 + l, s * 0.52], [x + o * 1.6, 0.05 + l, s * 0.7]], [0.085, 0.075, 0.035], d);
      }
      f.limb([[0.4, B - 0.02, s * 0.26], [0.48, B - 0.02, s * 0.62], [0.74, B - 0.08, s * 0.72]], [0.11, 0.11, 0.1], d);
    });
    // claw: opens and snaps shut, twice for every stab
    const open = 0.3 + 0.22 * Math.sin(t * TAU * 3 + (s > 0 ? 0 : 2.2)) ** 3;
    f.at([0.84, B - 0.08, s * 0.7], [0, s * 0.3, 0.1], 1.08, () =>
      f.clay(0.02, { cell: 0.022 }, () => {
        f.ell([0.04, 0, 0], [0.21, 0.17, 0.2], c);
        f.limb([[0.12, 0.05, s * 0.08], [0.32, 0.07 + open * 0.2, s * (0.08 + open * 0.3)], [0.48, 0.03, s * (0.03 + open * 0.2)]], [0.13, 0.1, 0.02], c);
        f.limb([[0.12, -0.02, -s * 0.08], [0.3, -0.05, -s * (0.08 + open * 0.3)], [0.44, 0, -s * (0.02 + open * 0.2)]], [0.11, 0.075, 0.02], light);
      }),
    );
    fierceEye(f, [0.64, B + 0.13, s * 0.15], 0.1, d);
    f.cyl([0.74, B - 0.24, s * 0.08], 0.01, 0.05, 0.17, '#fff1d6', { r: 0.005 });
  }
}

/** Minotaur with a double axe: lifts it and bellows. */
function minotaur(f, { t = 0 }) {
  const up = wave(t, 0.48, 0.62, 0.78, 0.92),
    br = Math.sin(t * TAU * 3) * 0.014,
    [fur, dark, cloth] = ['#a8452c', '#6f2a26', '#6a35b8'],
    y = (v) => v + br + up * 0.03;
  f.clay(0.07, { cell: 0.026 }, () => {
    f.ell([0.02, y(1.06), 0], [0.37, 0.36, 0.5], fur);
    f.ell([-0.1, y(1.26), 0], [0.3, 0.24, 0.38], dark);
    f.limb([[0, 0.62, 0], [0.02, y(0.92), 0]], [0.3, 0.33], fur);
    f.paint([0.34, y(1.02), 0], [0.17, 0.28, 0.36], '#d0744a');
    for (const s of [1, -1]) {
      f.limb([[0, 0.58, s * 0.17], [0.1, 0.36, s * 0.26], [-0.04, 0.2, s * 0.28]], [0.21, 0.17, 0.11], fur);
      f.ell([0.05, 0.08, s * 0.29], [0.18, 0.1, 0.14], '#3c2838', { k: 0.03 });
      f.ell([-0.01, y(1.2), s * 0.48], [0.21, 0.2, 0.2], fur);
    }
  });
  f.turn([0, 0.36, 0], [[0, 0], [0.37, 0], [0.34, 0.26], [0, 0.26]], cloth, { r: 0.04, seg: 40 });
  f.ring([0, 0.62, 0], 0.325, 0.06, GOLD, { rot: [Math.PI / 2, 0, 0], finish: 'metal' });
  f.ball([0.34, 0.62, 0], [0.06, 0.1, 0.1], '#ff4a5a', { finish: 'gloss' });
  // near arm hangs with a fist, far arm carries the axe
  f.clay(0.04, { cell: 0.024 }, () => {
    f.limb([[0, y(1.18), 0.5], [-0.02, y(0.9), 0.7], [0.2, y(0.72) + up * 0.06, 0.72]], [0.18, 0.14, 0.13], fur);
    f.ell([0.26, y(0.68) + up * 0.06, 0.72], [0.16, 0.15, 0.15], dark, { k: 0.01 });
  });
  const h = [0.34 - up * 0.06, 0.86 + up * 0.62, -0.74];
  f.clay(0.04, { cell: 0.024 }, () => {
    f.limb([[0, y(1.18), -0.5], [0.08, 0.94 + up * 0.36, -0.76], h], [0.18, 0.14, 0.13], fur);
    f.ell(h, 0.15, dark, { k: 0.01 });
  });
  for (const s of [1, -1]) f.ring([s > 0 ? 0.12 : h[0] - 0.04, s > 0 ? y(0.77) + up * 0.06 : h[1] - 0.08, s * 0.72], 0.14, 0.045, GOLD, { rot: [1.1, 0, 0.5], finish: 'metal' });
  f.at(h, [0, 0.5, -0.16 + up * 0.3], 1, () => {
    f.cyl([0, -0.5, 0], 0.045, 0.045, 1.2, WOOD_D);
    for (const s of [1, -1])
      f.plate([s * 0.04, 0.5, 0], [[0, 0.12], [s * 0.16, 0.1], [s * 0.36, 0.3], [s * 0.44, 0.02], [s * 0.36, -0.28], [s * 0.16, -0.1], [0, -0.12]], 0.1, STEEL, { r: 0.04, finish: 'metal' });
    f.ball([0, 0.5, 0], [0.11, 0.17, 0.1], GOLD, { finish: 'metal' });
  });
  const b = { ...KIND.bull, coat: fur, snout: '#e8b088', fierce: dark, eye: EYE };
  f.at([0.3, y(1.42), 0], [0, -0.15, -0.14 + up * 0.5], 0.36, () => {
    headOf(f, b, 'bull', 1, 0.36);
    f.ring([1.16, -0.46, 0], 0.2, 0.055, GOLD, { finish: 'metal', rot: [0, Math.PI / 2, 0] });
  });
}

/** Scalloped skin between the fingers of a wing. */
function membrane(f, tips, root, c) {
  const out = [root[0]];
  tips.forEach((p, i) => {
    out.push(p);
    const q = tips[i + 1] ?? root[1];
    const m = [(p[0] + q[0]) / 2 + (0.12 - p[0]) * 0.2, (p[1] + q[1]) / 2 + (0.1 - (p[1] + q[1]) / 2) * 0.3];
    for (let k = 1; k < 6; k++) {
      const u = k / 6;
      out.push([0, 1].map((j) => (1 - u) ** 2 * p[j] + 2 * u * (1 - u) * m[j] + u * u * q[j]));
    }
  });
  f.plate([0, 0, 0], [...out, root[1]], 0.05, c, { r: 0.022, glow: 0.18 });
}

/** Head of a dragon; jaw 0..1 opens. Head units, looking along +x. */
function drakeHead(f, { c, belly, fin, eye, jaw = 0, horn = CREAM }) {
  f.clay(0.05, { cell: 0.02 }, () => {
    f.ell([0, 0.08, 0], [0.92, 0.8, 0.84], c);
    f.limb([[0.4, 0, 0], [1.25, -0.08, 0]], [0.56, 0.4], c, { k: 0.12 });
    for (const s of [1, -1]) {
      f.ell([1.46, 0.2, s * 0.22], [0.17, 0.15, 0.15], c);
      f.limb([[-0.3, 0.0, s * 0.66], [-0.86, 0.12, s * 1.16]], [0.3, 0.04], fin, { k: 0.03 });
      f.limb([[-0.3, -0.34, s * 0.6], [-0.74, -0.42, s * 1.0]], [0.24, 0.04], fin, { k: 0.03 });
    }
    for (let i = 0; i < 3; i++) f.limb([[0.25 - i * 0.42, 0.72 - i * 0.06, 0], [-0.05 - i * 0.46, 1.12 - i * 0.12, 0]], [0.17, 0.02], fin, { k: 0.02 });
  });
  f.at([0.1, -0.42, 0], [0, 0, -0.08 - jaw * 0.36], 1, () => {
    f.clay(0.04, { cell: 0.02 }, () => f.limb([[0.1, 0, 0], [1.02, 0.02, 0]], [0.38, 0.24], belly));
    if (jaw > 0.05) f.ball([0.62, 0.22, 0], [0.56, 0.14, 0.3], '#c42a4a');
  });
  for (const s of [1, -1]) {
    fierceEye(f, [0.56, 0.36, s * 0.58], 0.2, c, eye);
    fang(f, [1.36, -0.28, s * 0.24], 0.3, 0.1);
    fang(f, [0.98, -0.34, s * 0.34], 0.2, 0.08);
    f.clay(0.01, { cell: 0.016 }, () => f.limb([[-0.3, 0.6, s * 0.42], [-0.85, 1.0, s * 0.62], [-1.2, 1.55, s * 0.56]], [0.23, 0.17, 0.03], horn));
  }
}

/** Dragon on its four feet, or hydra: heads 1 or 3, wings, colours; bigger than the flying mounts of the troops. */
function wyrm(f, { t = 0, heads = 1, wings = 1, c, belly, fin, eye = EYE, breath = 0 }) {
  const three = heads === 3,
    br = Math.sin(t * TAU * (three ? 1 : 3)) * 0.014,
    Y = 0.66 + br,
    roar = wave(t, 0.5, 0.6, 0.8, 0.92),
    sw = Math.sin(t * TAU * (three ? 1 : 2)) * 0.07;
  const neck = (i) => {
    const p = t * TAU + i * 2.1,
      z = three ? (i - 1) * 0.56 : 0,
      up = three ? (i === 1 ? 0.5 : 0.1) : 0,
      jaw = three ? Math.max(0, Math.sin(p * 1 + 0.6)) ** 2 * 0.9 : roar,
      dx = Math.sin(p) * (three ? 0.06 : 0.02) + (three ? jaw * 0.08 : roar * 0.12),
      dy = Math.cos(p) * (three ? 0.05 : 0.015) - (three ? 0 : roar * 0.02);
    return { z, jaw, turn: three ? -z * 0.9 : -0.1, at: [0.66 + dx - (three && i === 1 ? 0.2 : 0), 1.42 + up + dy, z * 1.35 + Math.sin(p + 1) * (three ? 0.05 : 0.015)], tilt: -0.22 + (three ? Math.sin(p) * 0.12 : roar * 0.26) };
  };
  const N = three ? [0, 1, 2].map(neck) : [neck(0)];
  f.clay(0.1, { cell: 0.028 }, () => {
    f.ell([-0.12, Y - 0.04, 0], [0.5, 0.4, 0.4], c);
    f.ell([0.24, Y + 0.08, 0], [0.36, 0.42, three ? 0.46 : 0.36], c);
    for (const { at, z } of N) {
      const [x, y, w] = at;
      f.limb([[0.26, Y + 0.26, z * 0.6], [0.5, Y + 0.42, z * 1.1], [x - 0.26, y - 0.26, w], [x - 0.08, y - 0.04, w]], three ? [0.22, 0.17, 0.14, 0.15] : [0.28, 0.22, 0.18, 0.18], c, { k: 0.06 });
    }
    f.limb([[-0.45, Y - 0.06, 0], [-0.8, 0.4, 0.12 + sw], [-0.98, 0.26, 0.42 + sw], [-0.78, 0.22, 0.74 + sw * 2], [-0.44, 0.3, 0.9 + sw * 3]], [0.28, 0.2, 0.15, 0.1, 0.04], c);
    for (const s of [1, -1]) {
      f.ell([-0.26, 0.48, s * 0.34], [0.27, 0.3, 0.18], c, { k: 0.06 });
      f.limb([[-0.2, 0.34, s * 0.4], [-0.28, 0.16, s * 0.42]], [0.15, 0.12], c, { k: 0.05 });
      f.limb([[0.34, Y - 0.1, s * 0.3], [0.44, 0.36, s * 0.38], [0.4, 0.14, s * 0.38]], [0.17, 0.13, 0.11], c, { k: 0.05 });
      for (const x of [-0.18, 0.48]) f.ell([x, 0.09, s * 0.41], [0.2, 0.1, 0.15], c, { k: 0.03 });
    }
    f.paint([0.46, Y - 0.12, 0], [0.26, 0.42, 0.26], belly);
    for (const { at, z } of N) f.paint([at[0] - 0.02, Y + 0.42, z * 1.15 + (at[2] - z * 1.15) * 0.5], [0.26, 0.5, 0.12], belly);
  });
  f.clay(0.02, { cell: 0.022 }, () => {
    for (let i = 0; i < 5; i++) f.limb([[0.12 - i * 0.16, Y + 0.36 - i * 0.035 - (i === 4 ? 0.06 : 0), 0], [0.02 - i * 0.18, Y + 0.62 - i * 0.05 - (i === 4 ? 0.08 : 0), 0]], [0.1, 0.015], fin);
    f.limb([[-0.46, 0.3, 0.9 + sw * 3], [-0.24, 0.42, 0.96 + sw * 3]], [0.12, 0.02], fin);
    for (const s of [1, -1]) for (const x of [-0.18, 0.48]) for (const k of [-1, 0, 1]) f.limb([[x + 0.13, 0.08, s * 0.41 + k * 0.08], [x + 0.25, 0.03, s * 0.41 + k * 0.1]], [0.045, 0.012], CREAM);
  });
  for (const { at, turn, tilt, jaw } of N)
    f.at(at, [0, turn, tilt], three ? 0.27 : 0.34, () => {
      drakeHead(f, { c, belly, fin, eye, jaw });
      if (breath && jaw > 0.3)
        f.clay(0.08, { cell: 0.026, light: 1 }, () => {
          const k = jaw * (1 + 0.14 * Math.sin(t * TAU * 12));
          f.limb([[1.0, -0.36, 0], [1.5 + 0.2 * k, -0.5, 0], [1.7 + 0.5 * k, -0.52 - 0.1 * k, 0], [1.8 + 1.1 * k, -0.5, 0]], [0.12, 0.24 * k, 0.26 * k, 0.01], '', { cols: ['#fff2a0', '#ffc42e', '#ff7a1a'] });
        });
    });
  if (!wings) return;
  const flap = 0.5 + Math.sin(t * TAU * 2) * 0.06 - roar * 0.16;
  for (const s of [1, -1])
    f.at([-0.04, Y + 0.26, s * 0.2], [s * flap, s * 0.34, 0.1], 1, () => {
      const bone = [[0.1, 0, 0], [0.24, 0.62, 0], [-0.16, 1.2, 0]];
      const tips = [[-0.16, 1.2], [-0.62, 1.02], [-0.88, 0.66], [-0.8, 0.26]];
      membrane(f, tips, [[0.2, 0.5], [-0.3, 0]], fin);
      f.clay(0.02, { cell: 0.022 }, () => {
        f.limb(bone, [0.1, 0.075, 0.03], c);
        for (const p of tips.slice(1)) f.limb([[0.24, 0.6, 0], [p[0], p[1], 0]], [0.055, 0.018], c);
        f.limb([[0.24, 0.62, 0], [0.34, 0.76, 0]], [0.06, 0.01], CREAM);
      });
    });
}

/** A tongue of fire that flickers in a closed loop. */
function burn(f, [x, y, z], h, t, i) {
  const a = Math.sin(t * TAU * 2 + i * 1.9) * 0.16,
    q = h * (1 + 0.16 * Math.sin(t * TAU * 3 + i * 2.7));
  const P = [[x, y, z], [x - q * 0.18, y + q * 0.4, z], [x - q * 0.34, y + q * 0.8, z], [x - q * (0.6 + a), y + q * 1.25, z]];
  f.clay(0.02, { cell: 0.022, light: 1 }, () => f.limb(P, [0.13, 0.12, 0.07, 0.006], '', { cols: ['#ffd84a', '#ffa41e', '#f0501a'] }));
}

/** Hound of lava with three heads: dark plates over a glowing body. */
function cerberus(f, { t = 0 }) {
  const [hot, crust, dark] = ['#ff7a1a', '#5a3a58', '#3e2744'],
    br = Math.sin(t * TAU) * 0.014,
    Y = 0.76 + br;
  f.clay(0.1, { cell: 0.03, light: 1 }, () => {
    f.limb([[0.28, Y + 0.04, 0], [-0.36, Y - 0.04, 0]], [0.37, 0.29], hot);
    for (const s of [1, -1]) {
      f.limb([[0.36, Y - 0.1, s * 0.3], [0.4, 0.16, s * 0.34]], [0.17, 0.12], hot);
      f.limb([[-0.42, Y - 0.14, s * 0.26], [-0.42, 0.16, s * 0.3]], [0.16, 0.11], hot);
    }
  });
  f.clay(0.0, { cell: 0.024 }, () => {
    const S = (at, r, seed, c = crust) => f.stone(at, r, c, { seed, soft: 0.16 });
    for (const s of [1, -1]) {
      S([0.36, Y + 0.12, s * 0.22], [0.27, 0.324, 0.273], 3);
      S([0.02, Y + 0.12, s * 0.2], [0.207, 0.324, 0.254], 5, dark);
      S([-0.3, Y + 0.06, s * 0.18], [0.216, 0.306, 0.244], 8);
      S([0.02, Y - 0.17, s * 0.18], [0.234, 0.171, 0.226], 9);
      S([-0.52, Y - 0.02, s * 0.14], [0.162, 0.234, 0.188], 10, dark);
      S([0.4, Y - 0.22, s * 0.34], [0.198, 0.225, 0.179], 11, dark);
      S([0.42, 0.28, s * 0.35], [0.162, 0.162, 0.16], 12);
      S([0.48, 0.09, s * 0.36], [0.216, 0.108, 0.179], 13, dark);
      S([-0.44, Y - 0.24, s * 0.3], [0.216, 0.234, 0.179], 14, dark);
      S([-0.42, 0.26, s * 0.31], [0.153, 0.153, 0.15], 15);
      S([-0.36, 0.09, s * 0.32], [0.198, 0.108, 0.169], 16, dark);
    }
    S([0.56, Y - 0.04, 0], [0.18, 0.27, 0.244], 17, dark);
  });
  const sw = Math.sin(t * TAU) * 0.1;
  f.clay(0.03, { cell: 0.024 }, () => f.limb([[-0.58, Y + 0.06, 0], [-0.84, Y + 0.2, sw], [-0.98, Y + 0.46, sw * 2]], [0.12, 0.1, 0.05], dark));
  burn(f, [-0.98, Y + 0.46, sw * 2], 0.3, t, 1);
  for (let i = 0; i < 4; i++) burn(f, [0.16 - i * 0.2, Y + 0.36 - i * 0.03, 0], 0.3 - i * 0.02, t, i * 3 + 2);
  [0, 1, 2].forEach((i) => {
    const z = i - 1,
      p = t * TAU + i * 2.1,
      jaw = Math.max(0, Math.sin(p + 0.4)) ** 2;
    const at = [0.72 - Math.abs(z) * 0.1 + Math.sin(p) * 0.04, Y + 0.54 + (z ? 0 : 0.2) + Math.cos(p) * 0.03, z * 0.58];
    f.clay(0.02, { cell: 0.026 }, () => f.limb([[0.34, Y + 0.16, z * 0.3], [at[0] - 0.1, at[1] - 0.06, at[2]]], [0.24, 0.17], dark));
    for (const k of [0, 1]) burn(f, [at[0] - 0.24 - k * 0.12, at[1] + 0.04 - k * 0.18, at[2] * (1 - k * 0.2)], 0.3, t, i * 2 + k);
    f.at(at, [0, -z * 0.5, -0.2 + Math.sin(p) * 0.1], 0.31, () => {
      f.clay(0.04, { cell: 0.02 }, () => {
        f.stone([0, 0.05, 0], [0.98, 0.9, 0.98], crust, { seed: 41 + i, soft: 0.2 });
        f.limb([[0.5, -0.08, 0], [1.2, -0.14, 0]], [0.5, 0.36], crust, { k: 0.08 });
        for (const s of [1, -1]) f.limb([[-0.2, 0.55, s * 0.52], [-0.5, 1.3, s * 0.78]], [0.33, 0.03], dark);
      });
      f.ball([1.5, 0.0, 0], [0.14, 0.13, 0.19], '#241428', { finish: 'gloss' });
      f.at([0.2, -0.42, 0], [0, 0, -0.1 - jaw * 0.45], 1, () => {
        f.clay(0.03, { cell: 0.02 }, () => f.limb([[0.1, -0.04, 0], [0.96, 0, 0]], [0.36, 0.25], dark));
        f.ball([0.56, 0.17, 0], [0.48, 0.12, 0.26], hot, { light: 1 });
      });
      for (const s of [1, -1]) {
        fierceEye(f, [0.7, 0.3, s * 0.46], 0.2, dark, '#ffb01e');
        fang(f, [1.32, -0.38, s * 0.2], 0.28, 0.1);
      }
    });
  });
}

/** Creatures by code. */
export const CREATURE = {
  golge: wolf,
  dev: giant,
  akrep: scorpion,
  minotor: minotaur,
  ejder: (f, o) => wyrm(f, { ...o, c: '#3478ee', belly: '#bfe4ff', fin: '#7a4cf0', eye: '#ffe03e' }),
  ates: (f, o) => wyrm(f, { ...o, c: '#dc3226', belly: '#ffcf6a', fin: '#ff9a1e', eye: '#fff03e', breath: 1 }),
  'hidra-mavi': (f, o) => wyrm(f, { ...o, heads: 3, wings: 0, c: '#2a86e4', belly: '#c8efff', fin: '#32d6f0' }),
  'hidra-kizil': (f, o) => wyrm(f, { ...o, heads: 3, wings: 0, c: '#d62f3c', belly: '#ffd9a0', fin: '#a02adf' }),
  cerber: cerberus,
};
