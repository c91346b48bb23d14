// Moving figures: all frames of one figure in one scale, on one ground line.
import { statSync } from "node:fs";
import { OUT } from "./ortam.mjs";
import { bounds, crop, cut, cutSheet, saveSheet } from "./sheets.mjs";

const HAM = 420; // draft: large enough for every figure at 100 pixels a unit
/** Boxes of all frames, measured from quick drafts: units, from the figure's own ground point (y down), and the box round them all. */
async function olc(a, isler) {
  const kareler = await a.all(isler, async (is) => {
    const b = bounds(await a.draw({ ...is, ppu: 100, w: 2 * HAM, h: 2 * HAM, foot: [HAM, 1.5 * HAM], n: 1 }));
    return { x0: (b.x - HAM) / 100, x1: (b.x + b.w - HAM) / 100, y0: (b.y - 1.5 * HAM) / 100, y1: (b.y + b.h - 1.5 * HAM) / 100 };
  });
  const uc = (k, f) => f(...kareler.map((b) => b[k]));
  return { kareler, x0: uc("x0", Math.min), x1: uc("x1", Math.max), y0: uc("y0", Math.min), y1: uc("y1", Math.max) };
}

/** Single pictures of a walk seen from several sides, one size and one scale for all: bakislar = [[file name without its number, turn]]. */
export async function tekler(a, { bakislar, kare, n, en, boy }) {
  const isler = bakislar.flatMap(([ad, yaw]) => [...Array(n).keys()].map((k) => ({ dosya: `${ad}${k + 1}.webp`, is: kare(k / n, yaw) })));
  const k = await olc(a, isler.map((i) => i.is));
  const ppu = Math.min((en / 2 - 2) / Math.max(-k.x0, k.x1), (boy - 3) / (k.y1 - k.y0));
  await a.all(isler, async ({ dosya, is }) =>
    a.save(await a.draw({ ...is, ppu, w: en, h: boy, foot: [en / 2, boy - 1 - k.y1 * ppu], n: 12 }), dosya, { quality: 84, alphaQuality: 90, effort: 6 }),
  );
}

/**
 * A strip or grid of equal cells. kare(t, k): the job of one frame; zemin: height of the ground point in its cell (0..1),
 * without it the lowest foot stands at `ayak` of the height, which is the lower edge; orta: the figure's ground point stays in the middle of its cell;
 * ppu: a scale that other strips share.
 */
export async function serit(a, file, { kare, n, en, boy, sutun = n, zemin, ayak = 1, orta, ppu, pay = 2, gecis = 12, ...webp }) {
  const { isler, olcek, foot } = await hucrede(a, { kare, n, en, boy, zemin, ayak, orta, ppu, pay });
  const hucreler = await a.all(isler, async (is, i) => [await a.png(await a.draw({ ...is, ppu: olcek, w: en, h: boy, foot, n: gecis })), i % sutun, Math.floor(i / sutun)]);
  await a.save(a.grid(hucreler, en, boy, sutun, Math.ceil(n / sutun)), file, { quality: 84, alphaQuality: 90, effort: 6, ...webp });
  return olcek;
}
/** The scale in which all frames fit into their cells, and where the figure stands in them. */
export async function hucrede(a, { kare, n, en, boy, zemin, ayak = 1, orta, ppu, pay = 2 }) {
  const isler = [...Array(n).keys()].map((k) => kare(k / n, k));
  const k = await olc(a, isler);
  const genis = orta ? 2 * Math.max(-k.x0, k.x1) : k.x1 - k.x0;
  const yuksek = zemin ? Math.min((zemin * boy - pay) / -k.y0, ((1 - zemin) * boy - pay) / Math.max(0.01, k.y1)) : (boy * ayak - pay - 1) / (k.y1 - k.y0);
  const olcek = ppu ?? Math.min((en - 2 * pay) / genis, yuksek);
  const foot = [en / 2 - (orta ? 0 : ((k.x0 + k.x1) / 2) * olcek), zemin ? zemin * boy : boy * ayak - 1 - k.y1 * olcek];
  return { isler, olcek, foot };
}

/** Sheet of a flying kind: six frames from the side, below them six from the front and six from behind, each as high as the others of its row. */
export async function ucus(a, file, { kare, boy }) {
  const bolumler = [[-18, 20, 480, 460, 360], [-90, 20, 225, 215, 740], [90, 1560, 225, 215, 740]];
  const figs = (
    await a.all(bolumler, async ([yaw, x0, adim, en, yer]) => {
      const isler = [...Array(6).keys()].map((k) => kare(k / 6, yaw));
      const o = await olc(a, isler);
      const ppu = Math.min(boy / (o.y1 - o.y0), (en - 4) / (o.x1 - o.x0));
      return a.all(isler, async (is, k) => {
        const foot = [en / 2 + 10 - ((o.x0 + o.x1) / 2) * ppu, boy + 10 - o.y1 * ppu];
        const q = await a.draw({ ...is, ppu, w: en + 20, h: boy + 20, foot, n: 12 });
        const b = bounds(q);
        return { p: await crop(q, 128), x: x0 + adim * k + b.x - 10, y: yer - boy - 10 + b.y };
      });
    })
  ).flat();
  const sheet = cutSheet(2920, 760, figs);
  const adet = cut(sheet, 99).length;
  await saveSheet(sheet, OUT + file);
  console.log(`${String(Math.round(statSync(OUT + file).size / 1024)).padStart(6)} KB ${file}${adet === 18 && sheet.lost < 40 ? "" : `: ${adet} pieces, ${sheet.lost} loose px`}`);
}

/** Views of a marching figure: [end of the file's name, turn]. Diagonals up and down face right like the side view. */
const GORUSLER = [["", -18], ["-yukari", 90], ["-asagi", -90], ["-capraz-yukari", 45], ["-capraz-asagi", -54]];

/** Sheets of single figures that the game cuts out: n frames in a row for every view, at most en x boy each, every `adim` pixels; W: width of the sheet. */
export async function yuruyus(a, ad, { kare, n, en, boy, adim, W }) {
  const bakislar = await a.all(GORUSLER, async ([ek, yaw]) => {
    const isler = [...Array(n).keys()].map((k) => kare(k / n, yaw));
    return { ek, isler, olcu: await olc(a, isler) };
  });
  const ppu = Math.min(...bakislar.flatMap(({ olcu }) => olcu.kareler.map((b) => Math.min((en - 3) / (b.x1 - b.x0), (boy - 3) / (b.y1 - b.y0)))));
  for (const { ek, isler, olcu } of bakislar) {
    const figs = await a.all(isler, async (is, k) => {
      const b = olcu.kareler[k];
      const foot = [en / 2 + 20 - ((b.x0 + b.x1) / 2) * ppu, boy + 20 - olcu.y1 * ppu];
      const q = await a.draw({ ...is, ppu, w: en + 40, h: boy + 40, foot, n: 12 });
      const { y } = bounds(q);
      const p = await crop(q, 128);
      return { p, x: 10 + adim * k + Math.round((en - p.w) / 2), y: y - 10 }; // the lowest foot of the row: 10 px above the edge
    });
    const sheet = cutSheet(W, boy + 20, figs);
    const adet = cut(sheet, 99).length;
    const dosya = `video-${ad}${ek}.webp`;
    await saveSheet(sheet, OUT + dosya);
    console.log(`${String(Math.round(statSync(OUT + dosya).size / 1024)).padStart(6)} KB ${dosya}${adet === n && sheet.lost < 40 ? "" : `: ${adet} pieces, ${sheet.lost} loose px`}`);
  }
}
