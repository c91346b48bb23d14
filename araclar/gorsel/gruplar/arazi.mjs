// The land of the map: ground without seams, what grows and rises on it, mines.
import { img } from "../sheets.mjs";

const ZEMIN = {
  cimen: { model: "turf", args: { lo: "#6fb63e", hi: "#84c647", tufts: 144, tuft: ["#62a637", "#93cf50"], flowers: 9 } },
  cayir: {
    model: "turf",
    args: { lo: "#549f3a", hi: "#70b845", tufts: 900, tuft: ["#3f8a33", "#8fca4f"], flowers: 100, bunch: 9, flower: ["#fff6e0", "#ffd94f", "#ff8fb0", "#ff6f5a", "#c3a2f2"], seed: 8 },
  },
  deniz: { model: "water" },
  kum: { model: "turf", args: { lo: "#e6c080", hi: "#f4d79a", wind: 0.13, tuft: ["#c9a557", "#b78f45"], tufts: 36, stone: "#dcb27a", stones: 36, flowers: 0 } },
  kar: { model: "turf", args: { lo: "#d6e4f4", hi: "#fbfdff", wind: 0.09, tufts: 0, stone: "#c6d6ea", stones: 25, flowers: 0 } },
  tundra: {
    model: "turf",
    args: { lo: "#8f9f68", hi: "#b3bd84", tuft: ["#7d8a52", "#c2b678"], tufts: 400, stone: "#bdbab2", stones: 49, flower: ["#e8edf2", "#c98fa0"] },
  },
};
/** What grows in each wood, on the four parcels of each field, and how the fields are turned. */
const KORU = ["round tall pine tall", "pine pine tall", "tall round pine round", "round blossom tall round round tall round"];
const TARLA = [
  ["wheat plough green pale", 0.24],
  ["pale wheat plough wheat", -0.2],
  ["green wheat plough green", 0.08],
  ["wheat pale wheat plough", -0.34],
  ["flax green wheat pale", 0.36],
  ["plough green pale wheat", -0.08],
  ["wheat wheat green plough", 0.16],
  ["green pale wheat wheat", -0.26],
];
/** The rim of a mountain's grass fades into the land on which it stands. */
function eteksiz({ data, w, h }) {
  const dolu = (i) => data[4 * i + 3] > 24;
  const uzak = new Float32Array(w * h).fill(1e3); // to the nearest clear pixel on the left, on the right, below
  for (let y = 0; y < h; y++)
    for (const [x0, yon] of [[0, 1], [w - 1, -1]])
      for (let x = x0, n = 0; x >= 0 && x < w && n < w; x += yon) {
        n = dolu(x + w * y) ? n + 1 : 0;
        uzak[x + w * y] = Math.min(uzak[x + w * y], n / 2.2);
      }
  for (let x = 0; x < w; x++)
    for (let y = h - 1, n = 0; y >= 0; y--) {
      n = dolu(x + w * y) ? n + 1 : 0;
      uzak[x + w * y] = Math.min(uzak[x + w * y], n);
    }
  const boy = 0.085 * h;
  for (let i = 0; i < w * h; i++) {
    const [r, g, b] = data.subarray(4 * i, 4 * i + 3);
    const yesil = Math.min(1, Math.max(0, (g - Math.max(r, b)) / 18)); // rock keeps its edge
    const t = Math.min(1, uzak[i] / boy);
    data[4 * i + 3] *= 1 - yesil * (1 - t * t * (3 - 2 * t));
  }
  return { data, w, h };
}
/** Grass is as fresh as the castle's lawn: more saturated, then more contrast and light. */
const taze = (im) => {
  const [s, r, g, b] = [1.16, 0.213, 0.715, 0.072];
  const satir = (k) => [r, g, b].map((v, i) => v * (1 - s) + (i === k ? s : 0));
  return im.recomb([satir(0), satir(1), satir(2)]).linear(1.05 * 1.03, -0.025 * 1.03 * 255);
};
const iki = (i) => String(i + 1).padStart(2, "0");

export default {
  async zemin(a) {
    await a.all(Object.entries(ZEMIN), async ([ad, d]) => {
      const p = await a.draw({ ...d, w: 1024, h: 1024, ppu: 200, foot: [512, 512], elev: 30, n: 16, sm: 2048 });
      const im = img(p).removeAlpha();
      await a.save(["cimen", "cayir"].includes(ad) ? taze(im) : im, `zemin/${ad}.webp`, { quality: { cimen: 92, cayir: 62 }[ad] ?? 76 });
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
    await a.all([1, 2, 3, 6], async (seed) => a.save(await a.draw({ model: "mountain", args: { seed, green: "low" }, fit: [900, 560], elev: 30 }).then(eteksiz), `zemin/dag-0${seed}.webp`));
  },
  /** Whole groups of the open country, drawn with the light of the trees. */
  async kir(a) {
    const grup = (ad, i, model, args, fit, shadow) =>
      a.draw({ model, args: { n: i + 1, ...args }, fit, elev: 34, shadow, sm: 2048 }).then((p) => a.save(p, `zemin/${ad}-${iki(i)}.webp`, { quality: 64, alphaQuality: 70 }));
    await a.all(KORU, (k, i) => grup("koru", i, "copse", { kinds: k.split(" ") }, [440, 400], 0.24));
    await a.all(TARLA, ([k, turn], i) => grup("tarla", i, "field", { crops: k.split(" "), turn }, [520, 440]));
    await a.all([0, 1], (i) => grup("golet", i, "pond", {}, [400, 300]));
    await a.all([0, 1, 2], (i) => grup("kaya", i, "boulders", {}, [220, 180], 0.3));
    await a.all([0, 1, 2, 3], (i) => grup("cali", i, "thicket", {}, [160, 130], 0.3));
  },
  /** What breaks the surface of the open sea. */
  async deniz(a) {
    const ciz = (ad, args, fit) => a.draw({ model: "sea", args, fit, elev: 34, sm: 2048 }).then((p) => a.save(p, `zemin/${ad}.webp`, { quality: 76 }));
    await a.all([1, 2, 3], (n) => ciz(`kayalik-${iki(n - 1)}`, { kind: "crag", n }, [200, 170]));
    await a.all(["#e23b4e", "#3573f0"], (c, i) => ciz(`yelken-${iki(i)}`, { kind: "ship", n: i + 1, c }, [180, 200]));
    await a.all(["#4f6fdc", "#6f7fb8"], (c, i) => ciz(`balik-${iki(i)}`, { kind: "fish", n: i + 1, c }, [200, 130]));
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
