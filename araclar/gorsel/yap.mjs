// Renders our own pictures into the game's folder: npm run gorsel [-- group …]. `bak` makes contact sheets instead.
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import sharp from "sharp";
import { oturt } from "./liste.mjs";
import { HERE, OUT, PARCA } from "./ortam.mjs";
import { atlas, img, saveSheet } from "./sheets.mjs";
import { studio } from "./shoot.mjs";

const istenen = process.argv.slice(2);
if (istenen[0] === "bak") {
  await import("./bak.mjs");
  process.exit();
}

const gruplar = {};
for (const f of readdirSync(join(HERE, "gruplar")).sort()) Object.assign(gruplar, (await import(`./gruplar/${f}`)).default);
const yok = istenen.filter((g) => !gruplar[g]);
if (yok.length) {
  console.error(`No such group: ${yok.join(", ")}. There are: ${Object.keys(gruplar).join(", ")}`);
  process.exit(1);
}

const s = await studio(Number(process.env.TARAYICI) || 8); // one a core; TARAYICI=4 leaves the others free
const KESIK = join(HERE, "kesik.json");
const kesik = {}; // rows of the sheets made in this run
const all = (list, f) => Promise.all(list.map(f));

/** What every group works with. */
const a = {
  draw: s.draw,
  html: s.html,
  all,
  async save(p, file, o = {}) {
    const yol = (o.parca ? PARCA : OUT) + file;
    mkdirSync(dirname(yol), { recursive: true });
    const { parca, ...webp } = o;
    await (await oturt(p.data ? img(p) : p, `gorsel/${file}`)).webp({ quality: 90, alphaQuality: 95, effort: 5, smartSubsample: true, ...webp }).toFile(yol);
    console.log(`${String(Math.round(statSync(yol).size / 1024)).padStart(6)} KB ${file}`);
    return p;
  },
  /** A cut sheet, its atlas and its rows. */
  async sheetOut(sheet, file, figs, n) {
    mkdirSync(`${OUT}kesik`, { recursive: true });
    await saveSheet(sheet, OUT + file);
    const name = `kesik/${file.replace(".webp", "")}-${n}.webp`;
    kesik[`gorsel/${file}|${n}`] = await atlas(sheet, figs, n, OUT + name, `gorsel/${name}`);
    console.log(`${String(Math.round((statSync(OUT + file).size + statSync(OUT + name).size) / 1024)).padStart(6)} KB ${file} + atlas`);
  },
  /** Pictures side by side, by column and row: [[png, column, row] …]. */
  grid: (cells, w, h, cols, rows) =>
    sharp({ create: { width: w * cols, height: h * rows, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } }).composite(
      cells.map(([input, c, r]) => ({ input, left: c * w, top: r * h })),
    ),
  png: (p) => img(p).png({ compressionLevel: 1 }).toBuffer(),
};

for (const g of istenen.length ? istenen : Object.keys(gruplar)) {
  const t = Date.now();
  await gruplar[g](a);
  console.log(`${g}: ${((Date.now() - t) / 1000).toFixed(1)} s`);
}
const eski = existsSync(KESIK) ? JSON.parse(readFileSync(KESIK, "utf8")) : {}; // read last: two runs may stand side by side
writeFileSync(KESIK, `${JSON.stringify(Object.fromEntries(Object.entries({ ...eski, ...kesik }).sort()))}\n`);
await s.close();
process.exit();
