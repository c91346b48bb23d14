// The two commanders on the map: on foot from five sides, on horseback, and as a small face.
import { tekler } from "../serit.mjs";
import { KRAL, KRALICE } from "./figur.mjs";

const GORUS = [["yuru", -18], ["on", -90], ["arka", 90], ["capon", -54], ["caparka", 45]];
/** Hems end above the feet, or they would glide. */
const yuruyus = (f, kim) => (a) =>
  tekler(a, {
    bakislar: GORUS.map(([ad, yaw]) => [`komutan/${f}-${ad}`, yaw]),
    kare: (t, yaw) => ({ model: "person", args: { ...kim, robe: 0.2, capeLen: 0.62, t, look: Math.abs(yaw) === 90 ? 0 : 0.3 }, yaw, elev: 18 }),
    n: 12,
    en: 192,
    boy: 224,
  });

export default {
  "komutan-k1": yuruyus("k1", KRALICE),
  "komutan-k7": yuruyus("k7", KRAL),
  async "komutan-at"(a) {
    await a.all([["k1", KRALICE], ["k7", KRAL]], async ([f, who]) => {
      await a.save(await a.draw({ model: "troop", args: { code: "binici", who, still: 1, t: 0.1 }, yaw: 204, elev: 14, fit: [229, 256], n: 24 }), `komutan/${f}-binici.webp`);
      await a.save(await a.draw({ model: "person", args: { still: 1, look: 0, ...who }, yaw: -84, elev: 8, w: 96, h: 96, ppu: 112, aim: [0, 1.16, 0], n: 24 }), `komutan/${f}-k.webp`);
    });
  },
};
