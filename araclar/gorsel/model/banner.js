// Banners that tell how a battle ended. Model pixels, seen straight from the front, centre at the origin.
import * as THREE from 'three';
import { rnd } from './nature.js';
import { GOLD, RED, STEEL, WOOD, WOOD_D } from './palette.js';

/** Hanging cloth w wide from y = top down to hem(x), x from -1 to 1. Folds deepen downwards, so that text above them stays readable. */
function cloth(f, { w, top, hem, colour, fold = 16, z = 0 }) {
  const [nx, ny] = [220, 140];
  const pos = [];
  const col = [];
  const idx = [];
  for (let j = 0; j <= ny; j++)
    for (let i = 0; i <= nx; i++) {
      const x = (i / nx) * 2 - 1;
      const v = j / ny;
      const y = top + (hem(x) - top) * v;
      pos.push((x * w) / 2, y, z + Math.cos(x * 9.5) * fold * (0.25 + v * v) + Math.cos(x * 1.6) * 20);
      const c = new THREE.Color(colour(x, v, (top - y) / w, (y - hem(x)) / w));
      col.push(c.r, c.g, c.b);
    }
  for (let j = 0; j < ny; j++)
    for (let i = 0; i < nx; i++) {
      const a = i + j * (nx + 1);
      idx.push(a, a + nx + 1, a + 1, a + 1, a + nx + 1, a + nx + 2);
    }
  const g = new THREE.BufferGeometry();
  g.setAttribute('position', new THREE.Float32BufferAttribute(pos, 3));
  g.setAttribute('color', new THREE.Float32BufferAttribute(col, 3));
  g.setIndex(idx);
  g.computeVertexNormals();
  f.add(g, '#fff', { vertexColors: true, side: 1 });
}
function rod(f, y, w, c, end, o = {}) {
  f.add(new THREE.CylinderGeometry(15, 15, w, 24), c, { at: [0, y, 30], rot: [0, 0, Math.PI / 2], ...o });
  for (const s of [1, -1]) {
    f.ball([(s * w) / 2, y, 30], [30, 30, 30], end, { ...o, seg: 40 });
    f.ball([(s * (w + 46)) / 2, y, 30], [15, 15, 15], end, { ...o, seg: 30 });
  }
}
const m = { finish: 'metal' };

/** Golden banner of victory, torn one of defeat. */
export function outcome(f, { won }) {
  if (won) {
    rod(f, 196, 800, GOLD, RED, m);
    // swallow tails behind the main cloth
    for (const s of [1, -1])
      f.at([s * 300, 0, -90], [0, 0, s * 0.05], 1, () =>
        cloth(f, { w: 200, top: 190, hem: (x) => -262 + Math.abs(x) * -14 + (1 - Math.abs(x)) * 62, colour: (x, v, t, b) => (Math.abs(x) > 0.82 || b < 0.09 ? '#ffc94a' : '#d92f45'), fold: 9 }),
      );
    cloth(f, {
      w: 690,
      top: 190,
      hem: (x) => -196 - (1 - Math.abs(x)) * 66,
      colour: (x, v, t, b) => (Math.abs(x) > 0.955 || b < 0.026 ? '#f08a12' : Math.abs(x) > 0.925 || b < 0.05 ? '#fff0b8' : '#ffc437'),
    });
    for (const s of [1, -1])
      for (let i = 0; i < 7; i++) {
        // laurel
        const a = 0.15 + i * 0.3;
        const [x, y] = [s * Math.sin(a) * 128, 148 - Math.cos(a) * 104];
        f.ball([x, y, 70], [15, 36, 10], i % 2 ? '#3aa646' : '#58c04e', { rot: [0, 0, s * (a - 2.1)], seg: 24 });
        f.ball([x * 0.84, 148 + (y - 148) * 0.84, 74], [12, 28, 9], '#7bd35e', { rot: [0, 0, s * (a - 0.9)], seg: 24 });
      }
    f.ball([0, 152, 66], [88, 88, 26], GOLD, { ...m, seg: 64 });
    f.ball([0, 152, 78], [74, 74, 24], RED, { seg: 64 });
    const star = Array.from({ length: 10 }, (_, i) => {
      const [r, a] = [i % 2 ? 25 : 55, (i * Math.PI) / 5 + Math.PI / 2];
      return [Math.cos(a) * r, Math.sin(a) * r];
    });
    f.plate([0, 150, 108], star, 22, '#ffd04a', { r: 8, ...m });
    return;
  }
  const R = rnd(11);
  const tooth = Array.from({ length: 34 }, () => R());
  const torn = (base, deep) => (x) => {
    const u = (x + 1) * 16.4;
    const i = Math.floor(u);
    return base - deep * (tooth[i] + (tooth[i + 1] - tooth[i]) * (u - i)) - (Math.abs(x - 0.3) < 0.05 ? -70 : 0);
  };
  rod(f, 196, 760, WOOD, WOOD_D);
  cloth(f, {
    w: 700,
    top: 190,
    hem: torn(-150, 116),
    colour: (x, v, t, b) => (Math.abs(x) > 0.95 || b < 0.02 ? '#2b2456' : Math.abs(x) > 0.92 ? '#7a6fb8' : '#423a7c'),
    fold: 18,
  });
  for (const [x, y, a] of [[-270, -150, 0.5], [296, -120, -0.4]])
    f.at([x, y, 60], [0, 0, a], 1, () => {
      // arrows that stuck in it
      f.add(new THREE.CylinderGeometry(6, 6, 120, 12), WOOD, { at: [0, 44, 0] });
      for (const s of [1, -1]) f.plate([s * 9, 92, 0], [[0, -22], [s * 15, -8], [s * 15, 26], [0, 14]], 8, '#e8def5', { r: 3 });
    });
  // a split shield
  for (const s of [1, -1])
    f.at([s * 11, 146 - (s > 0 ? 10 : 0), 62], [0, 0, s * -0.12], 1, () => {
      const half = (k) => [[0, 84 * k], [s * 74 * k, 66 * k], [s * 70 * k, -14 * k], [s * 38 * k, -66 * k], [0, -96 * k], [s * 16, -40 * k], [s * -6, 4], [s * 14, 44 * k]];
      f.plate([0, 0, 0], half(1), 34, STEEL, { r: 10, ...m });
      f.plate([s * 7, 0, 16], half(0.78), 22, s > 0 ? '#9c2f52' : '#b03a58', { r: 7 });
    });
}

/** Small ornaments, 140 pixels: rosettes, corners, bars. */
export function ornament(f, { n }) {
  const c = ['#2f6bff', RED, '#37ab4c', '#7643d4'][n % 4];
  const [kind, big] = [Math.floor(n / 8), Math.floor(n / 4) % 2];
  if (kind === 0) {
    for (let i = 0; i < 8; i++) f.ball([Math.cos(i * 0.785) * 42, Math.sin(i * 0.785) * 42, 0], big ? [24, 24, 14] : [30, 17, 14], GOLD, { ...m, rot: [0, 0, i * 0.785], seg: 32 });
    f.ball([0, 0, 8], [38, 38, 18], GOLD, { ...m, seg: 48 });
    f.ball([0, 0, 18], [26, 26, 16], c, { finish: 'gloss', seg: 48 });
  } else if (kind === 1) {
    f.at([-48, -48, 0], null, 1, () => {
      for (const [x, y] of [[48, 0], [0, 48]]) f.box([x, y, 0], x ? [104, 26, 24] : [26, 104, 24], GOLD, { r: 11, ...m });
      f.ball([0, 0, 10], [24, 24, 18], c, { finish: 'gloss', seg: 40 });
      if (big) f.ball([34, 34, 0], [22, 22, 14], GOLD, { ...m, seg: 40 }).box([20, 20, 0], [44, 16, 14], GOLD, { r: 6, rot: [0, 0, 0.785], ...m });
    });
  } else {
    f.box([0, 0, 0], [128, big ? 20 : 32, 24], GOLD, { r: 9, ...m });
    f.ball([0, 0, 10], [30, 30, 20], GOLD, { ...m, seg: 40 });
    f.ball([0, 0, 24], [20, 20, 14], c, { finish: 'gloss', seg: 40 });
  }
}

/** Standard of an army, w by h, hanging from its rod. o.c: cloth; o.dark: hem and folds; o.field: room for a picture, as share of the width. */
export function standard(f, { w, h, c, dark, field = 0 }) {
  const top = h / 2 - 24;
  rod(f, top, w - 66, GOLD, RED, m);
  const alt = (x) => -h / 2 + 8 + (1 - Math.abs(x)) * w * 0.2;
  cloth(f, {
    w: w * 0.84,
    top,
    hem: alt,
    fold: w * 0.035,
    colour: (x, _v, _t, e) => (e < 0.06 || Math.abs(x) > 0.93 ? '#f2b234' : e < 0.1 || Math.abs(x) > 0.88 ? dark : c),
  });
  if (field) {
    const [y, r] = [h * 0.07, (field * w) / 2];
    const kare = (k) => [[-k, -k], [k, -k], [k, k], [-k, k]];
    f.plate([0, y, 46], kare(r), 12, GOLD, { r: 5, ...m });
    f.plate([0, y, 56], kare(r - 10), 8, '#16276e', { r: 3 });
  }
}
