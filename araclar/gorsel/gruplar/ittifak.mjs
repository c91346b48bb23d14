// What an alliance shows on the map: towers, emblems, banners; and the castle and badges in the colours of a side.
import sharp from "sharp";
import { SHAPE } from "../model/alliance.js";
import { ROOF } from "../model/palette.js";
import { cutSheet, img, saveSheet } from "../sheets.mjs";
import { OUT } from "../ortam.mjs";
import { animal, disc, HEAD, with_ } from "./figur.mjs";

/** Outline, cloth, its shade, and an animal or a figure. */
const ARMA = {
  a01: ["shield", "#c8323e", "#8e1f2c", "aslan"],
  a02: ["disc", "#2f6bd8", "#1d3f94", "kartal"],
  a03: ["eight", "#2c8f5a", "#1b5f3c", "ayi"],
  a04: ["kite", "#6a49c0", "#43298a", "kurt"],
  a05: ["shield", "#e0932a", "#a5641a", "boga"],
  a06: ["disc", "#147a7c", "#0c5052", "ejder"],
  a07: ["eight", "#46588c", "#2c3a62", "kule"],
  a08: ["kite", "#a8203c", "#701328", "kiliclar"],
  a09: ["shield", "#1f93c9", "#14648c", "capa"],
  a10: ["disc", "#7a2fa0", "#501c6c", "gunes"],
  a11: ["eight", "#1d2a66", "#101a44", "ay"],
  a12: ["kite", "#c23a86", "#86245a", "yildiz"],
};
const EJDER = { model: "creature", args: { code: "ates", t: 0.1 }, yaw: -46, elev: 6, aim: [0.84, 1.56, 0] };
/** The head of an animal in a square of px. */
const bas = (a, code, px) =>
  code === "ejder"
    ? a.draw({ ...EJDER, w: px, h: px, ppu: px * 0.5, n: 24 })
    : a.draw({ ...with_(animal(code), { stage: 1, still: 1, look: 0.15 }), yaw: -62, elev: 8, w: px, h: px, ppu: px * 0.58, aim: HEAD[code][0], n: 24 });

const DUZ = (w, h) => ({ w, h, foot: [w / 2, h / 2], elev: 0, n: 24 });
async function arma(a, [shape, c, , sey]) {
  const hayvan = sey in HEAD || sey === "ejder";
  const levha = await a.draw({ model: "emblem", args: { shape, c, figure: hayvan ? undefined : sey }, ...DUZ(256, 256), ppu: 250 });
  if (!hayvan) return a.png(levha);
  const ic = SHAPE[shape].map(([x, y]) => `${128 + x * 180},${128 - y * 180}`).join(" ");
  const kalip = Buffer.from(`<svg width="256" height="256"><polygon points="${ic}"/></svg>`);
  const kafa = await sharp(await a.png(await bas(a, sey, 256))).composite([{ input: kalip, blend: "dest-in" }]).png().toBuffer();
  return img(levha).composite([{ input: kafa }]).png().toBuffer();
}

/** Nine round badges: the sides of the map wear the eagle, the lion and the bear. */
const ROZET = [
  [animal("kartal"), HEAD.kartal[0], "#2f6bd8"],
  [animal("aslan"), HEAD.aslan[0], "#c8323e"],
  [{ model: "beast", args: { kind: "lion", as: { mane: null, coat: "#f0892e", belly: "#fff0d8", dark: "#3a2430" } } }, HEAD.aslan[0], "#147a7c"],
  [animal("ayi"), HEAD.ayi[0], "#2c8f5a"],
  [animal("boga"), HEAD.boga[0], "#e0932a"],
  [{ model: "beast", args: { kind: "horse" } }, [0.78, 1.24, 0], "#6a49c0"],
  [{ model: "eagle", args: { stage: 0 } }, [0.2, 0.94, 0], "#46588c"],
  [{ model: "owl" }, [0.04, 0.44, 0], "#1d2a66"],
  [{ model: "snake" }, [0.08, 0.36, 0], "#a8203c"],
];

export default {
  async kule(a) {
    await a.all(
      [1, 2, 3].flatMap((rank) => ["", "catlak", "yanan"].map((state) => [rank, state])),
      async ([rank, state]) =>
        a.save(await a.draw({ model: "keep", args: { rank, state }, w: 640, h: 640, ppu: 236, foot: [320, 528], elev: 30, n: 24 }), `ik/kule-${rank}${state && `-${state}`}.webp`),
    );
  },
  async arma(a) {
    await a.all(Object.entries(ARMA), async ([kod, tur]) => {
      const resim = await arma(a, tur);
      await a.save(sharp(resim), `ik/${kod}.webp`);
      const bez = await a.draw({ model: "standard", args: { w: 256, h: 384, c: tur[1], dark: tur[2] }, ...DUZ(256, 384), ppu: 1 });
      await a.save(img(bez).composite([{ input: await sharp(resim).resize(168).png().toBuffer(), left: 44, top: 84 }]), `ik/sancak-${kod}.webp`);
    });
    const buyuk = { w: 320, h: 512, c: "#2f5fd0", dark: "#1d3c94", field: 0.76 };
    await a.save(await a.draw({ model: "standard", args: buyuk, ...DUZ(320, 512), ppu: 1 }), "ik/sancak-buyuk.webp");
  },
  async taraf(a) {
    const us = await a.draw({ model: "castle", args: { lv: 5, mark: ROOF }, w: 620, h: 620, ppu: 200, foot: [310, 500], elev: 30, n: 24 });
    // The game turns all blue into red or green: shade on stone must not be taken for it.
    for (let i = 0; i < us.data.length; i += 4) {
      const [r, g, b] = us.data.subarray(i, i + 3);
      if (b > r + 18 && b > g + 6 && b - r < 60) us.data[i + 2] = Math.min(r + 18, g + 6);
    }
    await saveSheet(cutSheet(640, 640, [{ p: us, x: 10, y: 10 }]), `${OUT}us.webp`);
    const rozetler = await a.all(ROZET, async ([m, aim, c], i) => {
      const kafa = await a.draw({ ...with_(m, { still: 1, look: 0.2, stage: m.args?.stage ?? 1 }), yaw: -58, elev: 8, w: 290, h: 290, ppu: 184, aim, n: 24 });
      const zemin = `<svg width="290" height="290"><radialGradient id="g" cy=".3"><stop offset="0" stop-color="#fff" stop-opacity=".35"/><stop offset="1" stop-opacity=".25"/></radialGradient><rect width="290" height="290" fill="${c}"/><rect width="290" height="290" fill="url(#g)"/><circle cx="145" cy="145" r="138" fill="none" stroke="#e0a030" stroke-width="14"/></svg>`;
      const { data } = await sharp(Buffer.from(zemin)).composite([{ input: await a.png(disc(kafa, 130)) }]).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
      return { p: disc({ data, w: 290, h: 290 }, 145), x: 37 + 330 * (i % 3), y: 37 + 330 * Math.floor(i / 3) };
    });
    await saveSheet(cutSheet(1024, 1024, rozetler), `${OUT}rozetler.webp`);
  },
};
