// Who marches over the map, seen from five sides.
import { serit, yuruyus } from "../serit.mjs";

const kare = (model, args) => (t, yaw) => ({ model, args: { ...args, t, ...(Math.abs(yaw) === 90 ? { look: 0 } : {}) }, yaw, elev: 18 });
const asker = (code) => kare("troop", { code });

export default {
  gozcu: (a) => yuruyus(a, "gozcu", { kare: asker("gozcu"), n: 12, en: 240, boy: 360, adim: 252, W: 3040 }),
  muhafiz: (a) => yuruyus(a, "gergedan2", { kare: asker("gergedan"), n: 12, en: 300, boy: 320, adim: 312, W: 3760 }),
  brenvald: (a) => yuruyus(a, "brenvald6", { kare: asker("brenvald"), n: 10, en: 390, boy: 500, adim: 400, W: 4020 }),

  /** The cart is equally large from every side: the views from front and back are as much higher as their cells. */
  async araba(a) {
    const bakis = (yaw) => (t) => asker("araba")(t, yaw);
    const ppu = await serit(a, "video-araba.webp", { kare: bakis(-18), n: 12, en: 256, boy: 192 });
    for (const [ek, yaw] of [["on", -90], ["arka", 90], ["capraz-on", -54], ["capraz-arka", 45]])
      await serit(a, `video-araba-${ek}.webp`, { kare: bakis(yaw), n: 12, en: 256, boy: 256, ppu });
  },
};
