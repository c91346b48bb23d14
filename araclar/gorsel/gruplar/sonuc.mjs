// What belongs to no window: the banners of victory and defeat, small ornaments, the guide's title picture.
import { join } from "node:path";
import sharp from "sharp";
import { HERE, OUT } from "../ortam.mjs";
import { crop, cut, cutSheet } from "../sheets.mjs";

export default {
  async afis(a) {
    const figs = await a.all([[1, 20], [0, 980]], async ([won, x]) => {
      const p = await crop(await a.draw({ model: "outcome", args: { won }, elev: 0, fit: [900, 560], pad: 0, n: 24 }), 128);
      return { p, x: x + Math.round((900 - p.w) / 2), y: 30 + Math.round((560 - p.h) / 2) };
    });
    const sheet = cutSheet(1900, 620, figs);
    if (cut(sheet, 9).length !== 2 || sheet.lost > 40) console.log("afis:", cut(sheet, 9).length, "pieces,", sheet.lost, "loose px");
    await a.sheetOut(sheet, "afis.webp", figs, 2);
  },
  async parca(a) {
    const figs = await a.all([...Array(24).keys()], async (n) => {
      const p = await crop(await a.draw({ model: "ornament", args: { n }, elev: 0, fit: [140, 140], pad: 1, n: 12 }), 128);
      return { p, x: 10 + 165 * (n % 6) + ((140 - p.w) >> 1), y: 10 + 172 * Math.floor(n / 6) + ((140 - p.h) >> 1) };
    });
    const sheet = cutSheet(1000, 700, figs);
    if (cut(sheet, 99).length !== 24) console.log("profil-parca:", cut(sheet, 99).length, "pieces");
    await a.sheetOut(sheet, "profil-parca.webp", figs, 24);
  },
  /** The castle at dusk. */
  async rehber(a) {
    const [w, h] = [880, 495];
    const p = await a.draw({ model: "opening", args: { wide: 1 }, w, h, ppu: 56, elev: 14, foot: [440, 446], n: 24, sm: 4096 });
    const gok = await sharp(join(HERE, "model/dawn.svg")).resize(w, h, { fit: "fill" }).png().toBuffer();
    const aksam = `<svg width="${w}" height="${h}"><defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#8f7fe0"/><stop offset=".45" stop-color="#ffb59a"/><stop offset="1" stop-color="#6a5cae"/></linearGradient></defs><rect width="${w}" height="${h}" fill="url(#g)"/></svg>`;
    await sharp(gok)
      .composite([{ input: await a.png(p) }, { input: Buffer.from(aksam), blend: "multiply" }])
      .removeAlpha()
      .jpeg({ quality: 84, mozjpeg: true })
      .toFile(`${OUT}rehber-0.jpg`);
  },
};
