// Things that lie in the bag: outfits, gems, chests, ores.
import { IRON, RUST } from "../model/palette.js";
import { crop, cut, cutSheet } from "../sheets.mjs";

const DEMIR = [...RUST, IRON];
const PARCALAR = ["migfer", "zirh", "kalkan", "kilic", "eldiven", "cizme"];
export default {
  async kiyafet(a) {
    const d = { yaw: -18, elev: 10, fit: [192, 192], pad: 6, n: 16 };
    const pieces = PARCALAR.flatMap((kind) => [1, 2, 3, 4].map((t) => [kind, t]));
    await a.all(pieces, async ([kind, t]) => {
      await a.save(await a.draw({ model: "gear", args: { kind, t }, ...d }), `komutan/ky-${kind}-${t}.webp`);
      await a.save(await a.draw({ model: "gear", args: { kind, t, animal: 1 }, ...d }), `dost/ky-${kind}-${t}.webp`);
    });
  },
  async mucevher(a) {
    const d = { yaw: -18, elev: 14, fit: [256, 256], pad: 10, n: 16 };
    await a.all(["#4fc3ff", "#4fd07a", "#b04ae8", "#ff4a5a"], async (c, i) => a.save(await a.draw({ model: "gem", args: { c }, ...d }), `dost/dt${i + 1}.webp`));
    await a.save(await a.draw({ model: "gem", args: { c: "#4a3a78", n: 6 }, ...d }), "dost/kara-elmas.webp");
  },
  async sandik(a) {
    const d = { model: "chest", yaw: -24, elev: 22, fit: [256, 256], pad: 4, n: 16 };
    await a.all(
      [["kdem", { fill: DEMIR, metal: "#8fa3d0" }], ["kate", { fill: ["#ff7a1e"] }], ["kgum", { fill: ["#eef3ff"] }], ["telafi", {}], ["dem", { fill: DEMIR, wood: "#2f4fae", bars: 1 }]],
      async ([n, args]) => a.save(await a.draw({ ...d, args }), `magaza-${n}.webp`),
    );
    await a.save(await a.draw({ model: "rallyStone", yaw: -10, elev: 14, fit: [256, 256], pad: 4, n: 16 }), "magaza-ttas.webp");
  },
  /** Iron and lava as every amount shows them. */
  async simge(a) {
    const iron = await crop(await a.draw({ model: "ingots", yaw: -32, elev: 26, fit: [320, 300], n: 24 }), 128);
    const lava = await crop(await a.draw({ model: "drop", elev: 4, fit: [320, 300], n: 24 }), 128);
    const figs = [{ p: iron, x: 16, y: 20 }, { p: lava, x: 364, y: 20 }];
    const sheet = cutSheet(700, 340, figs);
    if (cut(sheet, 9).length !== 2) console.log("simge:", cut(sheet, 9).length, "pieces");
    await a.sheetOut(sheet, "simge.webp", figs, 2);
  },
};
