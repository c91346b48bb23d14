// Sheets that belong to no window: the banners of victory and defeat, small ornaments.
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
};
