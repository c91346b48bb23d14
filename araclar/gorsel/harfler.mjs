// The letters that the game's own texts need, out of the typeface's two files for half of Europe: one small file, and
// beside it the few that Turkish and the lira's sign take from the other one. All other letters stay where they are.
import { readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import subsetFont from "subset-font";
import { carpiYaziTipi } from "./yazi-tipi.mjs";

const DOSYALAR = join(dirname(fileURLToPath(import.meta.resolve("@fontsource-variable/baloo-2/package.json"))), "files");
const ASCII = String.fromCharCode(...Array.from({ length: 95 }, (_, i) => 32 + i));
/** The styles name the same letters as ranges: `temel.css`. */
const HARFLER = { latin: `${ASCII}\u00a0·»ÂÇÎÖ×ÛÜâçîöûüı–—’“”•…‹›€−`, "latin-ext": "ĞğİŞş₺" };

export async function harfDosyalari() {
  const dosyalar = Object.entries(HARFLER).map(async ([ad, harfler]) => {
    const asil = readFileSync(join(DOSYALAR, `baloo-2-${ad}-wght-normal.woff2`));
    return [`baloo-${ad}`, await subsetFont(asil, harfler, { targetFormat: "woff2" })];
  });
  return { ...Object.fromEntries(await Promise.all(dosyalar)), carpi: await subsetFont(carpiYaziTipi(), "✕", { targetFormat: "woff2" }) };
}
