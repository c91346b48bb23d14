// Puts the composed pictures together, at every build: in seconds, and not at all while nothing has changed.
import { createHash } from "node:crypto";
import { copyFileSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import sharp from "sharp";
import { yeniKlasor, yerineKoy } from "../yerine-koy.mjs";
import { HARITA_OZEL } from "./bilesim-harita.mjs";
import { bayraklar, hucreler, HUCRELI } from "./bilesim-sosyal.mjs";
import { FON, KOPYA, MENU, RESIMLER, SIMGE2 } from "./bilesim.mjs";
import { FILM_KAYNAK, filmler } from "./film.mjs";
import { harfDosyalari } from "./harfler.mjs";
import { icon } from "./icons.mjs";
import { ILK_KAYNAK, ilkResimler } from "./ilk-resim.mjs";
import { BAYRAK, EMOJI, HERE, KABUK, OUT, URETILEN } from "./ortam.mjs";
import { askerResimleri, cercevePaketi, cerceveParcalari, cerceveResimleri, dostTaslaklari, parcalar } from "./parcalar.mjs";
import { atlas, crop, cut, cutSheet, fitArea, img, raw, saveSheet } from "./sheets.mjs";
import { BIZIM, isaretler, yaziTipleri } from "./yazi-tipi.mjs";
import { ZEMIN_KAYNAK, zeminPaketleri } from "./zemin-paket.mjs";

const DAMGA = join(URETILEN, ".damga");
const SIMGE = join(URETILEN, "simge");
const ONBELLEK = join(HERE, "../../node_modules/.cache");
const KESIK = readFileSync(join(HERE, "kesik.json"), "utf8");
const AVLU = `${OUT}kale2/dik.webp`;
/** They are their typeface's own stamp: a new one in a text has that made again, and no picture. */
const ISARETLER = isaretler(join(HERE, "../.."));
const ISARET_DAMGASI = ISARETLER.join("");
/** What the pieces of the frame are cut from. */
const PARCALI = ["kesik/arayuz-5", "kesik/portre-20", "kesik/simge-2", "maden-demirkan", "acilis-perde", "taslak", "asker-taslak", "kesik/suru-5", "kesik/yuru-at-hepsi-40", ...["aslan", "kartal", "ayi"].map((k) => `kesik/hayvan-${k}-3`), ...ILK_KAYNAK.map((f) => f.replace(".webp", ""))];

/** Changes with the code, the tables, the emoji package and every picture of ours that goes into another. */
function kaynakOzeti() {
  const katmanlar = JSON.stringify([RESIMLER, HUCRELI, FON, MENU, SIMGE2, BIZIM]).match(/[^"]+\.webp/g);
  const asillar = [...Object.values(KOPYA), ...PARCALI, ...FILM_KAYNAK, ...ZEMIN_KAYNAK].map((k) => `${OUT}${k}.webp`);
  const kod = readdirSync(HERE).filter((f) => /\.mjs$/.test(f)).map((f) => join(HERE, f));
  const h = createHash("sha256").update(readFileSync(join(EMOJI, "../package.json"))).update(readFileSync(join(BAYRAK, "package.json"))).update(KESIK).update(cerceveResimleri().join());
  for (const f of new Set([...kod, ...katmanlar, ...asillar, AVLU, ...KABUK].sort())) if (existsSync(f)) h.update(readFileSync(f));
  return h.digest("hex");
}
const ozet = kaynakOzeti();
const ayni = (damga, deger) => existsSync(damga) && readFileSync(damga, "utf8") === deger;
async function simgeYazisi() {
  mkdirSync(`${YENI}simge`, { recursive: true });
  for (const [ad, dosya] of Object.entries(await yaziTipleri(ISARETLER))) writeFileSync(`${YENI}simge/${ad}`, dosya);
  writeFileSync(`${YENI}simge/.damga`, ISARET_DAMGASI);
}
/** The stamp goes first and comes back last: what a build that is killed meanwhile leaves passes for no version's pictures. */
function koy(yeni, yer) {
  sharp.cache(false); // it keeps files open, and Windows moves no such file
  rmSync(DAMGA, { force: true });
  yerineKoy(yeni, yer);
  writeFileSync(DAMGA, ozet);
}
const resimlerAyni = ayni(DAMGA, ozet);
if (resimlerAyni && ayni(join(SIMGE, ".damga"), ISARET_DAMGASI)) process.exit();

const KLASOR = dirname(URETILEN);
const YENI_KLASOR = yeniKlasor(KLASOR);
const YENI = `${YENI_KLASOR}/gorsel/`;
if (resimlerAyni) {
  await simgeYazisi();
  koy(`${YENI}simge`, SIMGE);
  process.exit();
}

console.log("Putting the pictures together: a minute or two, and only where they have changed.");
const yol = (ad) => {
  const y = `${YENI}${ad}.webp`;
  mkdirSync(dirname(y), { recursive: true });
  return y;
};

await Promise.all(
  Object.entries(RESIMLER).map(async ([ad, [boy, ...l]]) => (await icon(boy, l)).webp({ quality: 90, alphaQuality: 95, effort: 3 }).toFile(yol(ad))),
);

const hucreli = Object.fromEntries(Object.entries(HUCRELI).map(([ad, h]) => [ad, () => hucreler(h)]));
await Promise.all(Object.entries({ ...HARITA_OZEL, ...hucreli, bayraklar }).map(async ([ad, yap]) => (await yap()).webp({ quality: 84, alphaQuality: 95, effort: 4 }).toFile(yol(ad))));

await simgeYazisi();
for (const [ad, dosya] of Object.entries(await harfDosyalari())) writeFileSync(`${YENI}${ad}.woff2`, dosya);

/** Window grounds: the courtyard, far and dim, under a faint sign. */
async function fonlar() {
  const [en, boy] = [880, 1600];
  const perde = `<svg width="${en}" height="${boy}"><defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#1c3774" stop-opacity=".82"/><stop offset="1" stop-color="#0a1638" stop-opacity=".92"/></linearGradient></defs><rect width="${en}" height="${boy}" fill="url(#g)"/></svg>`;
  const avlu = await sharp(AVLU).resize(en, boy, { fit: "cover" }).blur(9).modulate({ saturation: 0.5, brightness: 0.42 }).png().toBuffer();
  const solgun = { input: Buffer.from([255, 255, 255, 40]), raw: { width: 1, height: 1, channels: 4 }, tile: true, blend: "dest-in" };
  await Promise.all(
    Object.entries(FON).map(async ([ad, kaynak]) => {
      const isaret = await sharp(await (await icon(620, [[kaynak, 50, 50, 96]])).png().toBuffer()).composite([solgun]).png().toBuffer();
      await sharp(avlu)
        .composite([{ input: Buffer.from(perde) }, { input: isaret, left: 130, top: 470 }])
        .removeAlpha()
        .webp({ quality: 76 })
        .toFile(yol(ad));
    }),
  );
}

/** A sheet of two rows of four icons. `tam`: the figure whose outline has an exact size and area. */
async function sayfa(ad, simgeler, { altSol, tam, benek = 0 }) {
  const figs = await Promise.all(
    simgeler.map(async (l, i) => {
      const c = await crop(await raw(await icon(440, l)), 128);
      const alt = i > 3;
      const [w, h] = [alt ? 409 : 400, alt ? 440 : 430];
      const k = Math.min(w / c.w, h / c.h);
      const p = i === tam?.sira ? await fitArea(c, w, h, tam.alan) : await crop(await raw(img(c).resize(Math.round(c.w * k), Math.round(c.h * k))), 128);
      return { p, x: (alt ? altSol : 24) + 436 * (i % 4), y: (alt ? 519 : 20) + Math.round((h - p.h) / 2) };
    }),
  );
  const sheet = cutSheet(1760, 980, figs, [...Array(benek).keys()].map((i) => [60 + 210 * i, 476, 16]));
  const adet = cut(sheet, 99).length;
  if (adet !== figs.length + benek) throw new Error(`${ad}: ${adet} pieces instead of ${figs.length + benek}`);
  await saveSheet(sheet, yol(ad));
  return { sheet, figs };
}
const liste = JSON.parse(KESIK);
const [menu, simge2] = await Promise.all([
  sayfa("menu", MENU, { altSol: 12, tam: { sira: 4, alan: 102_395 }, benek: 8 }),
  sayfa("simge2", SIMGE2, { altSol: 24 }),
  fonlar(),
]);
liste["gorsel/menu.webp|16"] = await atlas(menu.sheet, menu.figs, 16, yol("kesik/menu-16"), "gorsel/kesik/menu-16.webp");
liste["gorsel/simge2.webp|20"] = await atlas(simge2.sheet, simge2.figs, 20, yol("kesik/simge2-20"), "gorsel/kesik/simge2-20.webp");
writeFileSync(`${YENI}kesik/liste.json`, JSON.stringify(liste));
function kesik(a) {
  const dosya = [YENI, OUT].map((kok) => join(kok, a.replace("gorsel/", ""))).find(existsSync);
  if (!dosya) throw new Error(`${a} is not there`);
  return dosya;
}
writeFileSync(`${YENI}kesik/taslak-dost.json`, JSON.stringify(await dostTaslaklari(liste, kesik)));
writeFileSync(`${YENI}kesik/taslak-avlu.json`, JSON.stringify(await ilkResimler(yol)));
for (const [ad, resim] of Object.entries({ ...parcalar(liste, kesik), ...(await cerceveParcalari(liste, kesik)), ...(await askerResimleri(liste, kesik)) })) await resim.webp({ quality: 90, effort: 5 }).toFile(yol(`kesik/${ad}`));

await filmler(join(YENI, "film"), ONBELLEK);
mkdirSync(`${YENI}zemin`, { recursive: true });
for (const [ad, icerik] of await zeminPaketleri()) writeFileSync(`${YENI}zemin/${ad}`, icerik);

for (const [kopya, asil] of Object.entries(KOPYA)) copyFileSync([`${YENI}${asil}.webp`, `${OUT}${asil}.webp`].find(existsSync) ?? asil, yol(kopya));
// The curtain of castle and map stands for a second or two: it may be plainer than the picture that it is made from.
const perde = sharp(`${OUT}acilis-perde.webp`).resize({ width: 720 });
await Promise.all([perde.clone().webp({ quality: 55, effort: 6 }).toFile(yol("perde")), perde.clone().avif({ quality: 34, effort: 6 }).toFile(`${yol("perde")}.avif`)]);
writeFileSync(`${YENI}cerceve.bin`, await cercevePaketi(kesik));
koy(YENI_KLASOR, KLASOR);
