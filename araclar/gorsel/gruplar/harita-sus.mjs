// Ornaments, prizes and frames of the map's windows.
import sharp from "sharp";

const FLAT = { elev: 0, n: 20, ppu: 1 };
const orta = (w, h) => ({ w, h, foot: [w / 2, h / 2], ...FLAT });

export default {
  async sus(a) {
    const ciz = async (code, fit, file, elev = 0, args = {}) => a.save(await a.draw({ model: "trophy", args: { code, ...args }, fit, elev, n: 20 }), file);
    await ciz("tac", [256, 160], "kp-tac.webp", 14);
    await ciz("defne", [384, 128], "kp-defne.webp");
    await ciz("flama", [160, 320], "kp-flama.webp", 4);
    await ciz("tepe", [384, 160], "ps-tepe.webp", 8);
    await a.all(["s", "v"].flatMap((k) => [1, 2, 3].map((sort) => [k, sort])), ([k, sort]) =>
      ciz("tas", [192, 192], `tas-${k}${sort}.webp`, 0, { sort, c: k === "s" ? "#ff3a4a" : "#2f86ff" }),
    );
    // layers of icons: a dragon's head, a drop of lava, one bar of iron
    const bas = { model: "creature", args: { code: "ates", t: 0.1 }, yaw: -46, elev: 6, w: 256, h: 256, ppu: 178, aim: [0.84, 1.56, 0], n: 20 };
    await a.save(await a.draw(bas), "bas-ejder.webp", { parca: 1 });
    await a.save(await a.draw({ model: "drop", elev: 4, fit: [192, 192], n: 20 }), "damla.webp", { parca: 1 });
  },
  /** Closed, open, and its lid where it lay: one scale, one place. */
  async paket(a) {
    const kare = async (part) => [await a.png(await a.draw({ model: "trophy", args: { code: "paket", part }, yaw: -28, elev: 20, w: 200, h: 200, ppu: 104, foot: [100, 168], n: 20 })), part, 0];
    await a.save(a.grid(await a.all([0, 1, 2], kare), 200, 200, 3, 1), "hediye-paket.webp");
  },
  async levha(a) {
    await a.save(await a.draw({ model: "trophy", args: { code: "serit" }, ...orta(450, 150) }), "odul-serit.webp");
    await a.save(await a.draw({ model: "plate", args: { w: 556, h: 196, r: 64, e: 17, c: "#4a1742" }, ...orta(560, 200) }), "panel/tabela-etk.webp");
    await a.save(await a.draw({ model: "plate", args: { w: 1236, h: 776, r: 70, e: 26, c: "#14235f" }, ...orta(1240, 780) }), "mg/pk-cerceve.webp");
    await a.all([["mavi", "navy"], ["altin", "gold"]], async ([ad, kind]) => a.save(await a.draw({ model: "button", args: { w: 298, h: 98, kind }, ...orta(300, 100) }), `mg/pk-dug-${ad}.webp`));
  },
  /** Grounds of the army dialog: mines in their country, the lair of a creature. */
  async arka(a) {
    const [w, h] = [1024, 512];
    const fon = async (kind, gok, orta_) => {
      const p = await a.png(await a.draw({ model: "backdrop", args: { kind }, w, h, ppu: 110, foot: [w / 2, 400], elev: 12, n: 16, sm: 2048 }));
      const svg = (icerik) => Buffer.from(`<svg width="${w}" height="${h}"><defs><linearGradient id="g" x2="0" y2="1">${gok}</linearGradient><radialGradient id="o" cy=".55" r=".5">${orta_}</radialGradient></defs>${icerik}</svg>`);
      const resim = await sharp(svg(`<rect width="${w}" height="${h}" fill="url(#g)"/>`)).composite([{ input: p }]).png().toBuffer();
      await a.save(sharp(await sharp(resim).removeAlpha().blur(1.6).toBuffer()).composite([{ input: svg(`<rect width="${w}" height="${h}" fill="url(#o)"/>`) }]).removeAlpha(), `os-arka-${kind}.webp`, { quality: 80 });
    };
    await fon("kaynak", `<stop stop-color="#5aa6f0"/><stop offset=".7" stop-color="#cfeaff"/>`, `<stop stop-color="#e8f6ff" stop-opacity=".55"/><stop offset="1" stop-color="#1b3476" stop-opacity=".28"/>`);
    await fon("yaratik", `<stop stop-color="#1c1240"/><stop offset="1" stop-color="#4a2a78"/>`, `<stop stop-color="#ff9a5a" stop-opacity=".42"/><stop offset=".55" stop-color="#7a3aa0" stop-opacity=".25"/><stop offset="1" stop-color="#120a2c" stop-opacity=".6"/>`);
  },
};
