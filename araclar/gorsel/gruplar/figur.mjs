// Companions, troops, the commander: walking, standing, as busts and portraits.
import sharp from "sharp";
import { bounds, crop, cut, cutSheet, img } from "../sheets.mjs";

const BEAST = { aslan: "lion", boga: "bull", kurt: "wolf", ayi: "bear", kartal: null };
export const animal = (code) => (BEAST[code] ? { model: "beast", args: { kind: BEAST[code] } } : { model: "eagle", args: {} });
const troop = (code) => ({ model: "troop", args: { code } });
const TROOPS = ["koc", "ari", "at", "gergedan", "karinca"];
export const KRAL = { hat: "crown", beard: "#efe8f2", cape: "#c92d4b", cloth: "#7b3fd0", hold: "sword", robe: 0.2 };
export const KRALICE = { hat: "crown", long: 1, hair: "#ffb13d", robe: 0.03, cape: "#2f6bff", cloth: "#f0457c" };
export const with_ = (m, args) => ({ ...m, args: { ...m.args, ...args } });
/** Where to look for a head, and how close. The shell names the portraits in this order. */
export const HEAD = {
  aslan: [[0.55, 1.08, 0], "sky", "#5fc2ff"],
  boga: [[0.72, 0.9, 0], "green", "#7fd08a"],
  kurt: [[0.64, 1.12, 0], "purple", "#a98aec"],
  kartal: [[0.24, 1.2, 0], "red", "#ff9a94"],
  ayi: [[0.6, 1.02, 0], "navy", "#6f93ee"],
};
/** Clears everything outside a disc. */
export function disc(p, r) {
  const [cx, cy] = [(p.w - 1) / 2, (p.h - 1) / 2];
  for (let y = 0; y < p.h; y++)
    for (let x = 0; x < p.w; x++) p.data[4 * (x + p.w * y) + 3] *= Math.max(0, Math.min(1, r - Math.hypot(x - cx, y - cy)));
  return p;
}

const WALK = { side: { yaw: -18 }, front: { yaw: -90, look: 0 }, back: { yaw: 90, look: 0 } };
/** Combined walk sheet: 6 side, 6 front, 6 back frames and 22 specks = 40 pieces. */
const walk = (codes) => async (a) => {
  for (const code of codes) {
    const m = code in BEAST ? animal(code) : troop(code);
    const job = (v, k, ppu, n) => ({
      ...with_(m, { t: k / 6 + 0.02, ...("look" in WALK[v] ? { look: 0 } : {}) }),
      yaw: WALK[v].yaw,
      ppu,
      w: 480,
      h: 420,
      foot: [240, 390],
      n,
    });
    // one scale for all frames: measure quick drafts first
    const draft = await a.all(Object.keys(WALK), async (v) => {
      const b = await a.all([0, 1, 2], async (k) => bounds(await a.draw(job(v, k, 100, 1))));
      return Math.min((v === "side" ? 455 : 216) / Math.max(...b.map((x) => x.w)), 335 / Math.max(...b.map((x) => x.h)));
    });
    const ppu = 100 * Math.min(...draft);
    const figs = [];
    await a.all(Object.keys(WALK), (v, g) =>
      a.all([...Array(6).keys()], async (k) => {
        const q = await a.draw(job(v, k, ppu, 16));
        const b = bounds(q);
        const [step, x0, y0] = [[480, 20, 20], [235, 20, 400], [235, 1500, 400]][g];
        figs.push({ p: await crop(q, 128), x: x0 + step * k, y: y0 + Math.round(335 - (q.foot[1] + 10 - b.y)) }); // one ground line a row
      }),
    );
    const sheet = cutSheet(2920, 760, figs, [...Array(22).keys()].map((i) => [300 + i * 100, 376, 8]));
    const pieces = cut(sheet, 99).length;
    if (pieces !== 40 || sheet.lost > 40) console.log(`${code}: ${pieces} pieces, ${sheet.lost} loose px`);
    await a.sheetOut(sheet, `yuru-${code}-hepsi.webp`, figs, 40);
  }
};

export default {
  yuru: walk(["at"]),

  /** Growth stages of the companions. */
  async hayvan(a) {
    await a.all(Object.keys(BEAST), async (code) => {
      const figs = await a.all([[420, 410, 20], [620, 650, 470], [760, 900, 1120]], async ([w, h, x], stage) => {
        const p = await crop(await a.draw({ ...with_(animal(code), { stage, still: 1, t: 0.1, cell: 0.022 }), yaw: -26, fit: [w, h], n: 24 }), 128);
        return { p, x, y: 940 - p.h };
      });
      await a.sheetOut(cutSheet(1900, 960, figs), `hayvan-${code}.webp`, figs, 3);
    });
  },
  async suru(a) {
    const figs = await a.all(TROOPS, async (code, i) => {
      const p = await crop(await a.draw({ ...with_(troop(code), { t: 0.08 }), yaw: -20, fit: [430, 400] }), 128);
      return { p, x: 10 + 446 * i, y: 430 - p.h };
    });
    await a.sheetOut(cutSheet(2250, 440, figs), "suru.webp", figs, 5);
  },

  /** Figures that stand on the pedestals: clean alpha edge, no shadow. */
  async heykel(a) {
    const d = { fit: [512, 640], elev: 18, yaw: -32 };
    await a.all(Object.keys(BEAST), async (c) =>
      a.save(await a.draw({ ...with_(animal(c), { stage: 1, still: 1, t: 0.1, cell: 0.024 }), ...d }), `dost/heykel-${c}.webp`),
    );
    // people are slim: room at their sides keeps them as tall as the animals
    await a.all([["kral", KRAL], ["kralice", KRALICE]], async ([c, o]) => {
      const p = await a.draw({ model: "person", args: { still: 1, look: 0.1, ...o }, ...d, fit: [512, 590], yaw: -74 });
      const left = Math.floor((512 - p.w) / 2);
      await a.save(img(p).extend({ left, right: 512 - p.w - left, background: { r: 0, g: 0, b: 0, alpha: 0 } }), `komutan/heykel-${c}.webp`);
    });
  },
  /** Heads in a gold ring, for the companion's and the commander's button. */
  async baslar(a) {
    const head = async (job, kind, file) => {
      const back = await a.draw({ model: "badge", args: { r: 95, kind }, w: 192, h: 192, ppu: 1, foot: [96, 96], elev: 0 });
      const p = disc(await a.draw({ yaw: -62, w: 192, h: 192, ppu: 132, elev: 8, n: 24, ...job }), 80);
      await a.save(img(back).composite([{ input: await a.png(p) }]), file);
    };
    await a.all(Object.entries(HEAD), ([code, [aim, kind]]) =>
      head({ ...with_(animal(code), { stage: 1, still: 1, look: 0.15 }), aim }, kind, `dost/dost-dugme-${code}.webp`),
    );
    await a.all([["k1", KRALICE, "purple"], ["k7", KRAL, "navy"]], ([f, o, kind]) =>
      head({ model: "person", args: { still: 1, look: 0.1, ...o }, yaw: -76, aim: [0.05, 1.2, 0], ppu: 150 }, kind, `komutan/komutan-dugme-${f}.webp`),
    );
    await a.all(
      [["koc", [0.04, 1, 0.06], 128], ["ari", [0.05, 1.05, 0], 86], ["at", [0.1, 1.41, 0], 92], ["gergedan", [0.75, 0.74, 0], 120], ["karinca", [0.4, 0.92, 0], 140]],
      async ([code, aim, ppu]) =>
        a.save(await a.draw({ ...with_(troop(code), { still: 1, t: 0.1, look: 0.1 }), yaw: -52, w: 256, h: 256, ppu: ppu * 1.25, aim, elev: 10 }), `os-${code}.webp`),
    );
  },
  /** Portraits of players who have no picture of their own. */
  async portre(a) {
    const figs = await a.all(Object.entries(HEAD), async ([code, [aim, , ground]], i) => {
      const p = await a.draw({ ...with_(animal(code), { stage: 1, still: 1, look: 0.2 }), yaw: -58, w: 340, h: 340, ppu: 222, aim, elev: 8, n: 24 });
      const svg = `<svg width="340" height="340"><radialGradient id="g" cy=".35"><stop offset="0" stop-color="${ground}"/><stop offset="1" stop-color="#28408c"/></radialGradient><rect width="340" height="340" fill="url(#g)"/></svg>`;
      const { data } = await sharp(Buffer.from(svg)).composite([{ input: await a.png(p) }]).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
      return { p: disc({ data, w: 340, h: 340 }, 170), x: 10 + 356 * i, y: 20 };
    });
    const placed = await a.all(figs, async (f) => ({ ...f, p: await crop(f.p, 128) }));
    const sheet = cutSheet(1800, 380, placed);
    if (cut(sheet, 20).length !== 5) console.log("portre:", cut(sheet, 20).length, "pieces");
    await a.sheetOut(sheet, "portre.webp", placed, 20);
  },
  /** Full figures of the training window, and of the commander facing the player. */
  async boy(a) {
    await a.all(TROOPS, async (code) =>
      a.save(await a.draw({ ...with_(troop(code), { still: 1, t: 0.1, look: 0.25 }), yaw: -40, elev: 10, fit: [400, 500], n: 24 }), `panel/egit-${code}.webp`),
    );
    await a.all([["k1", KRALICE], ["k7", KRAL]], async ([f, o]) => {
      const job = { model: "person", args: { still: 1, look: 0, ...o }, yaw: -84, elev: 8, w: 625, h: 768, ppu: 412, foot: [312, 742], n: 24 };
      await a.save(await a.draw(job), `komutan/${f}-boy.webp`);
      await a.save(await a.draw({ ...job, w: 256, h: 256, ppu: 230, foot: undefined, aim: [0, 1.06, 0] }), `komutan/${f}-portre.webp`);
    });
  },
  /** Troops on their painted page: five portraits with their ground, read by their place. */
  async taslak(a) {
    const rows = [["koc", 220, 432], ["ari", 523, 754], ["at", 846, 1070], ["gergedan", 1146, 1367], ["karinca", 1455, 1672]];
    const AIM = { koc: [[0.05, 0.88, 0], 112], ari: [[0.15, 0.95, 0], 78], at: [[0.1, 1.22, 0], 76], gergedan: [[0.2, 0.66, 0], 88], karinca: [[0.05, 0.66, 0], 122] };
    const parts = await a.all(rows, async ([code, top, bottom], i) => {
      const [w, h] = [201, bottom - top + 4];
      const [aim, ppu] = AIM[code];
      const p = await a.draw({ ...with_(troop(code), { still: 1, t: 0.1, look: 0.3 }), yaw: -34, elev: 10, w, h, ppu, aim, n: 24 });
      const c = ["#e2685c", "#9a6be0", "#4f8ef0", "#7d8fc4", "#e0a04a"][i];
      const svg = `<svg width="${w}" height="${h}"><radialGradient id="g" cy=".4" r=".75"><stop offset="0" stop-color="${c}"/><stop offset="1" stop-color="#1c2f6e"/></radialGradient><rect width="${w}" height="${h}" fill="url(#g)"/></svg>`;
      return { input: await sharp(Buffer.from(svg)).composite([{ input: await a.png(p) }]).png().toBuffer(), left: 56, top: top - 2 };
    });
    await a.save(sharp({ create: { width: 851, height: 1849, channels: 3, background: "#16224e" } }).composite(parts), "asker-taslak.webp", { quality: 84 });
  },
};
