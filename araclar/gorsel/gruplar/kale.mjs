// The castle: courtyard in both orientations, its houses and beds, what moves in it; and how it stands on the map.
import { join } from "node:path";
import sharp from "sharp";
import { HERE } from "../ortam.mjs";
import { img } from "../sheets.mjs";

const sky = (file, w, h) => sharp(join(HERE, "model", file), { density: 144 }).resize(w, h, { fit: "fill" }).png().toBuffer();
const under = async (a, p, ground) => sharp(ground).composite([{ input: await a.png(p) }]).removeAlpha();

export default {
  async avlu(a) {
    const d = { model: "courtyard", ppu: 200, elev: 30, n: 20, sm: 4096 };
    const dik = await a.draw({ ...d, w: 1440, h: 3360, foot: [720, 1920] });
    await a.save(await under(a, dik, await sky("sky.svg", 1440, 3360)), "kale2/dik.webp", { quality: 80 });
    const yan = await a.draw({ ...d, args: { wide: 1 }, w: 2600, h: 1464, foot: [1300, 924] });
    await a.save(await under(a, yan, await sky("sky-wide.svg", 2600, 1464)), "kale2/yan.webp", { quality: 80 });
  },
  async evler(a) {
    const shape = { elev: 30, shadow: 0.42 };
    const house = (fit) => async (code) => a.save(await a.draw({ model: "house", args: { code }, yaw: -24, fit, ...shape }), `kale2/${code}.webp`);
    await a.all(["koc", "at", "gergedan", "ari", "karinca"], house([384, 420]));
    await a.all(["depo", "tamir", "destek", "kule", "arastirma", "arsa", "iskele"], house([512, 900]));
    await a.all([1, 3, 5, 7, 10], async (lv, i) =>
      a.save(await a.draw({ model: "castle", args: { lv }, fit: [768, 1100], pad: 10, ...shape }), `kale2/maket-${i + 1}.webp`),
    ); // one width, one foot
  },
  async tarla(a) {
    await a.all(["dem", "ate", "gum"], async (kind) => {
      const d = { model: "farm", args: { kind }, elev: 30, n: 24 };
      const p = await a.draw({ ...d, fit: [256, 232], pad: 1 });
      await a.save(img(p).extend({ top: 0, bottom: 256 - p.h, left: Math.floor((256 - p.w) / 2), right: Math.ceil((256 - p.w) / 2), background: { r: 0, g: 0, b: 0, alpha: 0 } }), `kale2/cf-${kind}.webp`);
      await a.save(await a.draw({ ...d, yaw: -20, elev: 24, fit: [480, 360] }), `panel/cf-${kind}.webp`);
    });
  },
  /** Smoke, sparks, glitter; and the people who walk through the courtyard. */
  async canli(a) {
    const cell = [["puff", "smoke"], ["glitter", "fire"], ["glitter", "silver"]].flatMap(([model, kind], r) => [0, 1, 2, 3].map((k) => [model, kind, r, k]));
    const fx = await a.all(cell, async ([model, kind, r, k]) => [
      await a.png(await a.draw({ model, args: { kind, t: k / 4 }, w: 128, h: 128, ppu: 100, foot: [64, 112], elev: 0, n: 8 })),
      k,
      r,
    ]);
    await a.save(a.grid(fx, 128, 128, 4, 3), "ada/cf-efekt.webp");
    const WALKER = [
      { model: "person", args: { cloth: "#5aa53f", trim: "#c58148", pads: false, hat: "cap", capcol: "#e0a04a", legs: "#b98a5a" } },
      { model: "person", args: { hat: "knight", cloth: "#2f6bff", hold: "lance", shield: "#2f6bff" } },
      { model: "beast", args: { kind: "wolf", stage: 0, as: { coat: "#c98a4c", belly: "#fff0d8" } } },
      { model: "person", args: { hat: "cap", hold: "hammer", cloth: "#e2782c", legs: "#4f6bb0", pads: false } },
    ];
    const people = await a.all([...Array(16).keys()], async (i) => {
      const [r, k] = [Math.floor(i / 4), i % 4];
      const { model, args } = WALKER[r];
      return [await a.png(await a.draw({ model, args: { ...args, t: k / 4 + 0.02 }, yaw: -18, ppu: r === 2 ? 82 : 84, w: 160, h: 160, foot: [80, 153], n: 12 })), k, r];
    });
    await a.save(a.grid(people, 160, 160, 4, 4), "ada/kale-yuruyen.webp");
  },
  /** Throne, wall, traps. */
  async sur(a) {
    await a.save(await a.draw({ model: "throne", elev: 16, fit: [512, 900], n: 24 }), "mg/taht.webp");
    await a.all(["ok", "tas", "cukur"], async (code) =>
      a.save(await a.draw({ model: "trap", args: { code }, yaw: code === "cukur" ? 0 : -24, elev: 22, fit: [256, 256], n: 24 }), `mg/bvb-${code}.webp`),
    );
    const back = await a.draw({ model: "medal", args: { r: 95, c: "#2456b8" }, w: 192, h: 192, ppu: 1, foot: [96, 96], elev: 0 });
    const wall = await a.png(await a.draw({ model: "rampart", elev: 12, fit: [136, 128], n: 24 }));
    const { width, height } = await sharp(wall).metadata();
    await a.save(img(back).composite([{ input: wall, left: Math.round((192 - width) / 2), top: Math.round(92 - height / 2) }]), "mg/sur.webp");
    const wide = await a.draw({ model: "rampart", args: { wide: 1 }, w: 960, h: 320, ppu: 150, foot: [480, 262], elev: 12, n: 20 });
    const veil = `<svg width="960" height="320"><defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="#2b58c4"/><stop offset="1" stop-color="#f0a878"/></linearGradient><linearGradient id="v"><stop stop-color="#0d1c3e" stop-opacity=".25"/><stop offset=".28" stop-color="#0d1c3e" stop-opacity=".86"/><stop offset=".72" stop-color="#0d1c3e" stop-opacity=".86"/><stop offset="1" stop-color="#0d1c3e" stop-opacity=".25"/></linearGradient></defs><rect width="960" height="320" fill="url(#X)"/></svg>`;
    await a.save(
      sharp(Buffer.from(veil.replace("#X", "#s"))).composite([{ input: await a.png(wide) }, { input: Buffer.from(veil.replace("#X", "#v")) }]).removeAlpha(),
      "mg/sur-bas.webp",
      { quality: 84 },
    );
  },
  async haritaKale(a) {
    // ten tiers at one scale on one square canvas, so that the castle grows on the map
    await a.all([1, 6, 11, 15, 20, 25, 30, 35, 40, 45], async (l, i) =>
      a.save(await a.draw({ model: "castle", args: { lv: i + 1, ground: 1 }, w: 760, h: 760, ppu: 160, foot: [380, 630], elev: 30 }), `kale-sv${l}.webp`),
    );
  },
};
