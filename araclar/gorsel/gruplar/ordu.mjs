// Who marches over the map, seen from five sides.
import { serit, ucus, yuruyus } from "../serit.mjs";

const kare = (model, args) => (t, yaw) => ({ model, args: { ...args, t, ...(Math.abs(yaw) === 90 ? { look: 0 } : {}) }, yaw, elev: 18 });
/** march: flags and lances as on the road. All kinds are drawn equally high, so these set how large each looks. */
const asker = (code) => kare("troop", { code, march: 1 });

const DOST = { aslan: ["beast", { kind: "lion" }], kartal: ["eagle", {}], ayi: ["beast", { kind: "bear" }], boga: ["beast", { kind: "bull" }], kurt: ["beast", { kind: "wolf" }] };

export default {
  gozcu: (a) => yuruyus(a, "gozcu", { kare: asker("gozcu"), n: 12, en: 240, boy: 360, adim: 252, W: 3040 }),
  muhafiz: (a) => yuruyus(a, "gergedan2", { kare: asker("gergedan"), n: 12, en: 300, boy: 320, adim: 312, W: 3760 }),
  brenvald: (a) => yuruyus(a, "brenvald6", { kare: asker("brenvald"), n: 10, en: 390, boy: 500, adim: 400, W: 4020 }),

  ...Object.fromEntries(["at", "koc"].map((code) => [`birlik-${code}`, (a) => yuruyus(a, code, { kare: asker(code), n: 12, en: 300, boy: 320, adim: 312, W: 3760 })])),
  ...Object.fromEntries(Object.entries(DOST).map(([ad, [model, args]]) => [`dost-${ad}`, (a) => yuruyus(a, ad, { kare: kare(model, args), n: 10, en: 400, boy: 310, adim: 412, W: 4128 })])),

  /** From the front and from behind the wings stay up: the column is narrow. */
  akinci: (a) =>
    ucus(a, "yuru-ari-hepsi.webp", {
      boy: 336,
      kare: (t, yaw) => ({ model: "troop", args: { code: "ari", t, steady: 1, ...(yaw === -18 ? { flap: [0.72, 0.42], look: 0.3 } : { flap: [1.12, 0.24], wing: 0.72, look: 0 }) }, yaw, elev: 18 }),
    }),

  /** The cart is equally large from every side: the views from front and back are as much higher as their cells. */
  async araba(a) {
    const bakis = (yaw) => (t) => asker("araba")(t, yaw);
    const ppu = await serit(a, "video-araba.webp", { kare: bakis(-18), n: 12, en: 256, boy: 192 });
    for (const [ek, yaw] of [["on", -90], ["arka", 90], ["capraz-on", -54], ["capraz-arka", 45]])
      await serit(a, `video-araba-${ek}.webp`, { kare: bakis(yaw), n: 12, en: 256, boy: 256, ppu });
  },
};
