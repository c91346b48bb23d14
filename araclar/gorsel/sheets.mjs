// Sheets for the figure cutter: lay, check, and the pre-cut atlas. Pictures are {data, w, h} RGBA.
import sharp from 'sharp';
import { kabuktan } from './ortam.mjs';

const { figurleriKes } = await kabuktan('kes-piksel');

export const raw = async (s) => {
  const { data, info } = await s.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return { data, w: info.width, h: info.height };
};
export const img = (p) => sharp(Buffer.from(p.data.buffer, p.data.byteOffset, p.data.length), { raw: { width: p.w, height: p.h, channels: 4 } });

/** Box of what is at least half opaque. */
export function bounds({ data, w, h }, min = 128) {
  let x0 = w,
    y0 = h,
    x1 = -1,
    y1 = -1;
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++)
      if (data[4 * (x + w * y) + 3] >= min) {
        if (x < x0) x0 = x;
        if (x > x1) x1 = x;
        if (y < y0) y0 = y;
        if (y > y1) y1 = y;
      }
  return { x: x0, y: y0, w: x1 - x0 + 1, h: y1 - y0 + 1 };
}
export const crop = async (p, min = 24) => {
  const b = bounds(p, min);
  return raw(img(p).extract({ left: b.x, top: b.y, width: b.w, height: b.h }));
};
/** Largest connected piece only, small holes closed: what the cutter must see as one figure. */
function onePiece(p) {
  const { data, w, h } = p,
    on = new Uint8Array(w * h),
    lab = new Int32Array(w * h),
    q = new Int32Array(w * h);
  for (let i = 0; i < w * h; i++) on[i] = data[4 * i + 3] >= 128 ? 1 : 0;
  const grow = (s, v, id) => {
    let a = 0,
      e = 0;
    q[e++] = s;
    lab[s] = id;
    while (a < e) {
      const i = q[a++],
        x = i % w;
      for (const j of [x ? i - 1 : -1, x < w - 1 ? i + 1 : -1, i - w, i + w])
        if (j >= 0 && j < w * h && !lab[j] && on[j] === v) {
          lab[j] = id;
          q[e++] = j;
        }
    }
    return e;
  };
  let best = 0,
    keep = 0,
    id = 0,
    lost = 0;
  for (let i = 0; i < w * h; i++)
    if (on[i] && !lab[i]) {
      const n = grow(i, 1, ++id);
      if (n > best) {
        lost += best;
        best = n;
        keep = id;
      } else lost += n;
    }
  for (let i = 0; i < w * h; i++) on[i] = lab[i] === keep ? 1 : 0;
  // the cutter leaves white holes under 40 px white: fill them with the colour at their left
  lab.fill(0);
  for (let i = 0; i < w * h; i++)
    if (!on[i] && !lab[i]) {
      const n = grow(i, 0, ++id),
        hole = n < 60 && !q.subarray(0, n).some((j) => j % w === 0 || j % w === w - 1 || j < w || j >= w * (h - 1));
      if (!hole) continue;
      for (const j of q.slice(0, n).sort()) {
        data.copyWithin(4 * j, 4 * j - 4, 4 * j - 1);
        data[4 * j + 3] = 255;
        on[j] = 1;
        best++;
      }
    }
  return { on, area: best, lost };
}

/**
 * figs: [{p, x, y}] placed pictures; specks: [[x, y, size]]. Returns {data, w, h} RGB, white ground, hard edges,
 * channels <= 240 in steps of 8 (the file is half as large, and nobody sees it), and the loss (pixels of loose parts that were dropped; keep it near 0).
 */
export function cutSheet(W, H, figs, specks = []) {
  const out = Buffer.alloc(W * H * 3, 255);
  let lost = 0;
  for (const { p, x, y } of figs) {
    const o = onePiece(p);
    lost += o.lost;
    for (let j = 0; j < p.h; j++)
      for (let i = 0; i < p.w; i++) if (o.on[i + j * p.w]) for (let c = 0; c < 3; c++) out[3 * (x + i + W * (y + j)) + c] = Math.min(240, 8 * Math.round(p.data[4 * (i + j * p.w) + c] / 8));
  }
  for (const [x, y, s] of specks) for (let j = 0; j < s; j++) for (let i = 0; i < s; i++) out.fill(60, 3 * (x + i + W * (y + j)), 3 * (x + i + W * (y + j)) + 3);
  return { data: out, w: W, h: H, lost };
}
export const saveSheet = (s, file) =>
  sharp(s.data, { raw: { width: s.w, height: s.h, channels: 3 } })
    .webp({ lossless: true, effort: 5 })
    .toFile(file);

/** The figures of a sheet as the game cuts them: [{kx, ky, w, h, alan}] by left edge. */
export function cut({ data, w, h }, n) {
  const rgba = new Uint8ClampedArray(w * h * 4).fill(255);
  for (let i = 0; i < w * h; i++) for (let c = 0; c < 3; c++) rgba[4 * i + c] = data[3 * i + c];
  return figurleriKes(rgba, w, h, n);
}

/** Pre-cut atlas of a sheet: rows as the device would cut them, pictures with their own soft edges. Returns its entry for liste.json. */
export async function atlas(sheet, figs, n, file, path) {
  let x = 2,
    y = 2,
    line = 0,
    W = 0;
  const rows = [],
    parts = [],
    MAX = 2048;
  for (const c of cut(sheet, n)) {
    if (x + c.w + 2 > MAX) {
      x = 2;
      y += line + 2;
      line = 0;
    }
    const g = figs.find((f) => f.x === c.kx && f.y === c.ky && f.p.w === c.w && f.p.h === c.h);
    const speck = () => ({ data: Buffer.alloc(c.w * c.h * 4, Buffer.from([60, 60, 60, 255])), w: c.w, h: c.h });
    if (!g && c.alan > 600) throw new Error(`${path}: figure at ${c.kx}, ${c.ky} is not one of the placed ones`);
    parts.push({ input: await img(g ? g.p : speck()) .png({ compressionLevel: 1 }) .toBuffer(), left: x, top: y });
    rows.push([x, y, c.w, c.h, c.kx, c.ky, c.alan]);
    x += c.w + 2;
    line = Math.max(line, c.h);
    W = Math.max(W, x);
  }
  await sharp({ create: { width: W, height: y + line + 2, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } })
    .composite(parts)
    .webp({ quality: 90, alphaQuality: 100, effort: 5 })
    .toFile(file);
  return { a: path, f: rows };
}

/** Makes a figure fill w x h exactly with exactly `area` pixels: pixels on the outline go or come by their blurred cover. */
export async function fitArea(p, w, h, area) {
  const c = await crop(p, 128),
    q = await raw(img(c).resize(w, h, { fit: 'fill' })),
    d = q.data;
  for (let round = 0; round < 99; round++) {
    const o = onePiece(q);
    let n = o.area; // again each round: taking pixels may cut off a corner
    for (let i = 0; i < w * h; i++) d[4 * i + 3] = o.on[i] ? 255 : 0;
    if (n === area) return q;
    const on = (x, y) => x >= 0 && y >= 0 && x < w && y < h && d[4 * (x + w * y) + 3] > 0,
      list = [];
    for (let y = 0; y < h; y++)
      for (let x = 0; x < w; x++) {
        if (on(x, y) === n < area) continue;
        let s = 0,
          side = 0;
        for (let j = -2; j < 3; j++) for (let i = -2; i < 3; i++) s += on(x + i, y + j) ? 1 : 0;
        for (const [i, j] of [
          [1, 0],
          [-1, 0],
          [0, 1],
          [0, -1],
        ])
          side += on(x + i, y + j) ? 1 : 0;
        if (n > area ? side < 4 && side > 1 && s > 9 && x > 1 && y > 1 && x < w - 2 && y < h - 2 : side > 0) list.push([n > area ? s : -s, x, y]);
      }
    if (!list.length) break;
    list.sort((a, b) => a[0] - b[0]);
    for (const [, x, y] of list.slice(0, Math.abs(area - n))) {
      const i = 4 * (x + w * y);
      if (n > area) {
        d[i + 3] = 0;
        n--;
        continue;
      }
      const [sx, sy] = [[1, 0], [-1, 0], [0, 1], [0, -1]]
          .map(([a, b]) => [x + a, y + b])
          .find(([a, b]) => on(a, b)),
        k = 4 * (sx + w * sy);
      d[i] = d[k];
      d[i + 1] = d[k + 1];
      d[i + 2] = d[k + 2];
      d[i + 3] = 255;
      n++;
    }
  }
  throw new Error(`outline cannot reach ${area} px in ${w} x ${h}`);
}
