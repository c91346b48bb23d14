// What is given and worn as an honour: cups, wax seal, crest with a globe, set jewel, empty seat, the alliance's chest.
import * as THREE from 'three';
import { chest } from './gear.js';
import { sign } from './signs.js';
import { GOLD, GOLD_D, RED, SKIN } from './palette.js';

const m = { finish: 'metal' },
  gloss = { finish: 'gloss' };

/** Raised arm that shows its strength. */
const arm = (f) =>
  f.clay(0.05, { cell: 0.018 }, () => {
    f.limb([[-0.42, -0.2, 0], [0.12, -0.26, 0]], [0.17, 0.15], SKIN);
    f.ell([-0.13, -0.08, 0.02], [0.2, 0.17, 0.16], SKIN);
    f.limb([[0.14, -0.25, 0], [0.2, 0.18, 0]], [0.15, 0.12], SKIN);
    f.ell([0.15, 0.32, 0.03], [0.19, 0.16, 0.16], SKIN, { k: 0.02 });
    for (let i = 0; i < 3; i++) f.ell([0.0, 0.4 - i * 0.085, 0.09], [0.07, 0.045, 0.07], SKIN, { k: 0.012 });
  });
const CUP = {
  savasci: { c: '#e0304a', field: '#7c1430', rim: GOLD },
  guc: { c: '#ffb021', field: '#c2242f', rim: GOLD_D },
  ittifak: { c: '#2f6bf0', field: '#183a9c', rim: GOLD },
};
const HONOUR = {
  kupa(f, { kind }) {
    const { c, field, rim } = CUP[kind];
    f.turn([0, -0.98, 0], [[0, 0], [0.42, 0], [0.42, 0.14], [0.34, 0.17], [0.34, 0.26], [0.13, 0.34], [0.09, 0.46], [0.18, 0.54], [0, 0.54]], rim, { r: 0.035, seg: 64, ...m });
    f.turn([0, -0.46, 0], [[0, 0], [0.22, 0.02], [0.5, 0.28], [0.62, 0.62], [0.66, 1.02], [0.58, 1.02], [0.5, 0.7], [0, 0.5]], c, { r: 0.05, seg: 72, finish: kind === 'guc' ? 'metal' : 'gloss' });
    f.ring([0, 0.55, 0], 0.645, 0.065, rim, { rot: [Math.PI / 2, 0, 0], ...m });
    f.ring([0, -0.4, 0], 0.26, 0.05, rim, { rot: [Math.PI / 2, 0, 0], ...m });
    for (const s of [1, -1]) {
      f.tube([[s * 0.6, 0.42, 0], [s * 0.86, 0.5, 0], [s * 0.95, 0.2, 0], [s * 0.74, -0.06, 0], [s * 0.5, -0.12, 0]], 0.065, rim, { n: 40, ...m });
      f.ball([s * 0.88, 0.5, 0], 0.095, rim, m);
    }
    f.at([0, 0.1, 0.7], [-0.14, 0, 0], 1, () => {
      f.ball([0, 0, -0.02], [0.42, 0.42, 0.07], rim, { seg: 64, ...m });
      f.ball([0, 0, 0.02], [0.35, 0.35, 0.06], field, { seg: 64 });
      f.at([0, 0, 0.13], null, kind === 'guc' ? 0.62 : 0.54, () => (kind === 'savasci' ? sign(f, { code: 'kiliclar' }) : kind === 'guc' ? arm(f) : sign(f, { code: 'kalkan', c: '#e23b4e', hi: '#ff7a86' })));
    });
  },
  /** Wax with a plain field of three fifths for a text. */
  muhur(f) {
    f.clay(0.1, { cell: 0.022, ...gloss }, () => {
      for (let i = 0; i < 15; i++) {
        const a = (i / 15) * Math.PI * 2,
          r = 0.8 + 0.05 * Math.sin(i * 2.7);
        f.ell([Math.cos(a) * r, Math.sin(a) * r * 0.98, -0.04], [0.19 + 0.025 * Math.sin(i * 3.3), 0.18, 0.1], '#d81f38');
      }
      f.ell([0, 0, -0.06], [0.84, 0.82, 0.08], '#d81f38');
    });
    f.turn([0, 0, -0.02], [[0, 0], [0.78, 0], [0.76, 0.1], [0.7, 0.19], [0.64, 0.14], [0.62, 0.11], [0, 0.11]], '#c2182f', { r: 0.03, seg: 96, rot: [Math.PI / 2, 0, 0], finish: 'gloss' });
  },
  /** Globe between banners over a laurel; land: rows of 0 and 1 from north to south, Greenwich in the middle. */
  tepe(f, { land }) {
    const R = 0.62,
      g = new THREE.SphereGeometry(R, 300, 200),
      p = g.attributes.position,
      colour = new Float32Array(p.count * 3),
      [sea, soil, v] = ["#2f86ee", "#6cc64a", "#fff"].map((x) => new THREE.Color(x)),
      q = new THREE.Vector3(),
      turn = -0.52; // Turkey looks at the viewer
    for (let i = 0; i < p.count; i++) {
      q.fromBufferAttribute(p, i);
      const lon = Math.atan2(q.x, q.z) - turn,
        lat = Math.asin(Math.max(-1, Math.min(1, q.y / R))),
        x = ((lon / (Math.PI * 2) + 1.5) % 1) * land[0].length,
        y = (0.5 - lat / Math.PI) * land.length,
        at = (a, b) => +land[Math.max(0, Math.min(land.length - 1, b))][(a + land[0].length) % land[0].length],
        [i0, j0] = [Math.floor(x - 0.5), Math.floor(y - 0.5)],
        [u, w] = [x - 0.5 - i0, y - 0.5 - j0],
        k = (at(i0, j0) * (1 - u) + at(i0 + 1, j0) * u) * (1 - w) + (at(i0, j0 + 1) * (1 - u) + at(i0 + 1, j0 + 1) * u) * w,
        t = Math.min(1, Math.max(0, (k - 0.36) / 0.24));
      q.multiplyScalar(1 + 0.035 * t);
      p.setXYZ(i, q.x, q.y, q.z);
      v.copy(sea).lerp(soil, t);
      colour.set([v.r, v.g, v.b], 3 * i);
    }
    g.setAttribute('color', new THREE.BufferAttribute(colour, 3));
    g.computeVertexNormals();
    f.add(g, '#fff', { vertexColors: true, at: [0, 0.1, 0.1], rot: [0.42, 0, 0], ...gloss });
    f.ring([0, 0.1, 0.1], R + 0.07, 0.05, GOLD, { arc: Math.PI * 1.3, rot: [0, 0.2, 0.55 - Math.PI * 0.9], ...m });
    // banners fan out on both sides
    [['#e23b4e', 0.6, 1.1], ['#ffb52e', 0.94, 1.12], ['#3fae5a', 1.24, 1.0]].forEach(([a, r, k], i) => {
      for (const s of [1, -1])
        f.at([s * 0.16, -0.46, -0.12 - i * 0.05], [0, 0, -s * r], 1, () => {
          f.cyl([0, 0, 0], 0.035, 0.03, 1.36 * k, '#a8622f');
          f.ball([0, 1.38 * k, 0], 0.06, GOLD, m);
          f.plate([s * 0.02, 1.02 * k, 0], [[0, 0.28], [s * 0.6, 0.22], [s * 0.46, 0.0], [s * 0.6, -0.22], [0, -0.22]], 0.06, s > 0 ? a : ['#3573f0', '#b45cf2', '#16a89c'][i], { r: 0.025 });
        });
    });
    for (const s of [1, -1]) {
      const P = (u) => [s * (0.14 + u * 1.5), -0.62 + u * u * 0.42, 0.3];
      f.tube([0, 0.25, 0.5, 0.75, 1].map(P), 0.03, GOLD_D, { n: 30, ...m });
      for (let i = 0; i < 8; i++)
        for (const k of [1, -1]) {
          const [x, y] = P(0.1 + i * 0.12),
            a = Math.atan((0.1 + i * 0.12) * 0.6) + k * 0.8;
          f.ball([x + s * Math.cos(a) * 0.13, y + Math.sin(a) * 0.13, 0.3 + 0.02 * k], [0.15, 0.06, 0.04], k > 0 ? '#ffc94a' : GOLD, { rot: [0, 0, s * a], seg: 24, ...m });
        }
    }
    f.ball([0, -0.6, 0.36], [0.2, 0.17, 0.1], GOLD, m).ball([0, -0.6, 0.45], [0.12, 0.1, 0.06], RED, gloss);
  },
  /** Blue stone between gold scrolls. */
  mucevher(f) {
    for (const s of [1, -1]) {
      for (const [x, r, c] of [[0.56, 0.2, '#ff4a66'], [0.83, 0.14, '#46d070']]) {
        f.ball([s * x, 0, 0], [r, r, 0.1], GOLD, { seg: 48, ...m });
        f.add(new THREE.SphereGeometry(1, 8, 5), c, { at: [s * x, 0, 0.06], scale: [r * 0.7, r * 0.7, 0.1], flat: 1, glow: 0.16, ...gloss });
      }
      f.ball([s * 1, 0, 0], 0.06, GOLD, m);
    }
    f.ball([0, 0, 0], [0.42, 0.5, 0.14], GOLD, { seg: 64, ...m });
    f.add(new THREE.SphereGeometry(1, 10, 7), '#2f8bff', { at: [0, 0, 0.08], scale: [0.31, 0.38, 0.18], flat: 1, glow: 0.16, ...gloss });
    for (const y of [-0.52, 0.52]) f.ball([0, y, 0.02], 0.08, GOLD, m);
    for (let i = 0; i < 14; i++) f.ball([Math.cos(i * 0.449) * 0.365, Math.sin(i * 0.449) * 0.44, 0.1], 0.03, '#fff0b8', m);
  },
  /** Armchair that waits for somebody. */
  koltuk(f) {
    const c = '#3f63c8', d = '#2c4aa4';
    f.box([0, 0.3, -0.16], [0.86, 0.96, 0.2], c, { r: 0.1 });
    f.box([0, 0.34, -0.04], [0.62, 0.66, 0.08], d, { r: 0.04 });
    f.box([0, -0.24, 0.1], [0.8, 0.24, 0.66], '#5580e8', { r: 0.09 });
    for (const s of [1, -1]) {
      f.box([s * 0.5, -0.16, 0.08], [0.2, 0.46, 0.7], c, { r: 0.09 });
      f.ball([s * 0.5, 0.07, 0.4], [0.1, 0.1, 0.05], GOLD, m);
      f.cyl([s * 0.42, -0.58, 0.3], 0.05, 0.07, 0.2, GOLD, m);
      f.ball([s * 0.4, 0.8, -0.14], 0.085, GOLD, m);
    }
  },
  /** Closed chest with a ribbon and the shield of the alliance. */
  sandik(f) {
    chest(f, { wood: '#2f62d8', metal: GOLD });
    f.clay(0.03, { cell: 0.02 }, () => {
      for (const s of [1, -1]) {
        f.limb([[0, 0.42, 0.02], [s * 0.2, 0.62, 0.04], [s * 0.36, 0.5, 0.06], [s * 0.18, 0.4, 0.06], [0, 0.42, 0.04]], [0.06, 0.075, 0.08, 0.06, 0.06], '#f0445a');
        f.limb([[0, 0.41, 0.04], [s * 0.16, 0.4, 0.24], [s * 0.24, 0.34, 0.36]], [0.06, 0.06, 0.04], RED);
      }
      f.ell([0, 0.46, 0.06], [0.1, 0.095, 0.1], '#ff6a7a');
    });
    f.at([0, -0.08, 0.42], [-0.06, 0, 0], 0.46, () => sign(f, { code: 'kalkan', c: '#e23b4e', hi: '#ff7a86' }));
  },
};
export const honour = (f, a) => HONOUR[a.code](f, a);
