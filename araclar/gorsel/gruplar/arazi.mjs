// The land of the map: ground without seams, what grows and rises on it, mines.
import { img } from "../sheets.mjs";

const ZEMIN = {
  cimen: { model: "turf" },
  deniz: { model: "water" },
  kum: { model: "turf", args: { lo: "#e6c080", hi: "#f4d79a", wind: 0.13, tuft: ["#c9a557", "#b78f45"], tufts: 36, stone: "#dcb27a", stones: 36, flowers: 0 } },
  kar: { model: "turf", args: { lo: "#d6e4f4", hi: "#fbfdff", wind: 0.09, tufts: 0, stone: "#c6d6ea", stones: 25, flowers: 0 } },
  tundra: {
    model: "turf",
    args: { lo: "#8f9f68", hi: "#b3bd84", tuft: ["#7d8a52", "#c2b678"], tufts: 400, stone: "#bdbab2", stones: 49, flower: ["#e8edf2", "#c98fa0"] },
  },
};
const iki = (i) => String(i + 1).padStart(2, "0");

export default {
  async zemin(a) {
    await a.all(Object.entries(ZEMIN), async ([ad, d]) => {
      const p = await a.draw({ ...d, w: 1024, h: 1024, ppu: 200, foot: [512, 512], elev: 30, n: 16, sm: 2048 });
      await a.save(img(p).removeAlpha(), `zemin/${ad}.webp`, { quality: 82 });
    });
  },
  async agac(a) {
    const agac = (ad, kind, seed) =>
      a.draw({ model: "tree", args: { kind, seed }, fit: [200, 144], elev: 30, sm: 256 }).then((p) => a.save(p, `zemin/${ad}.webp`));
    await a.all("pine round tall pine round blossom pine tall round pine tall round".split(" "), (kind, i) => agac(`cam-${iki(i)}`, kind, i * 5 + 2));
    await a.all([3, 8, 14], (seed, i) => agac(`palm-${iki(i)}`, "palm", seed));
    await a.all([2, 7], (seed, i) => agac(`karcam-${iki(i)}`, "snow", seed));
    await agac("kaktus-01", "cactus", 4);
  },
  async dag(a) {
    await a.all([1, 2, 3, 6], async (seed) => a.save(await a.draw({ model: "mountain", args: { seed }, fit: [900, 560], elev: 30 }), `zemin/dag-0${seed}.webp`));
  },
  async maden(a) {
    await a.all([["atessu", "lava"], ["gumus", "silver"]], async ([n, kind]) =>
      a.save(await a.draw({ model: "mine", args: { kind }, fit: [480, 440], elev: 30 }), `maden-${n}.webp`),
    );
  },
  async doga(a) {
    await a.all([1, 2, 3, 4, 5], async (n) => {
      const p = await a.draw({ model: "grove", args: { n }, w: 320, h: 256, ppu: 128, foot: [160, 206], elev: 30, n: 24 });
      await a.save(p, `doga-${n}.webp`);
    });
  },
};
