// The frame's pictures as the game shows them: a start then cuts and scales nothing.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import sharp from "sharp";
import { HERE, kabuktan, OUT } from "./ortam.mjs";

const { belirgin, siraliSatirlar } = await kabuktan("figur-sec");

const sirali = (f) => siraliSatirlar(belirgin(f), 200);
/** Sheets whose figures become files of their own: [sheet, number of figures, names in their order, order, height] */
const SAYFALAR = [
  ["arayuz", 5, ["altin", "lacivert", "cerceve", "sayac", "rozet"], (f) => f],
  ["menu", 16, ["gorev", "ittifak", "canta", "posta", "kale", "harita", "guc", "hizlandir"].map((k) => `simge-${k}`), sirali, 96],
  ["simge2", 20, ["elmas", "hediye", "kupa", "migfer", "ayar", "cekic", "kalkan", "durbun"].map((k) => `simge-${k}`), sirali, 96],
  ["portre", 20, ["aslan", "boga", "kurt", "kartal", "ayi"].map((k) => `portre-${k}`), sirali, 176],
  ["simge", 2, [null, "lav"], (f) => f, 96],
];
/** The pieces by the names of their files. `dosya` finds the file of a ready cut. */
export function parcalar(liste, dosya) {
  const kesilen = SAYFALAR.flatMap(([ad, n, adlar, sirala, boy]) => {
    const { a, f } = liste[`gorsel/${ad}.webp|${n}`];
    const figurler = sirala(f.map(([left, top, width, height, kx, ky, alan]) => ({ left, top, width, height, kx, ky, alan })));
    return adlar.flatMap((parca, i) => {
      if (!parca) return [];
      const { left, top, width, height } = figurler[i];
      const resim = sharp(dosya(a)).extract({ left, top, width, height });
      return [[parca, boy ? resim.resize({ height: boy }) : resim]];
    });
  });
  const demir = sharp(`${OUT}maden-demirkan.webp`).resize(96, 96, { fit: "contain", background: { r: 0, g: 0, b: 0, alpha: 0 } });
  return { ...Object.fromEntries(kesilen), demir };
}

const KOK = join(HERE, "../..");
/** Whatever picture these modules name stands around every screen. */
const CERCEVE = ["dugmeler", "cerceve-resim", "ustbar"].map((ad) => join(KOK, `harita/shell/${ad}.ts`));
export const cerceveResimleri = () => [...new Set(CERCEVE.flatMap((f) => readFileSync(f, "utf8").match(/gorsel\/[\w/-]+\.webp/g)))];
/** Heights in which phones with three pixels per pixel show them. */
const BOYLAR = [
  [/menu-/, 116],
  [/ssavas/, 44],
  [/(demir|lav)\./, 96],
  [/amb-|elmas/, 66],
  [/ust-rozet/, 66],
  [/ust-|ik-/, 174],
  [/./, 140],
];
/** All of them in one file: a line that lists names and lengths, then the pictures one after another. */
export async function cercevePaketi(dosya) {
  const adlar = cerceveResimleri();
  const resimler = await Promise.all(
    adlar.map((ad) => {
      const height = BOYLAR.find(([k]) => k.test(ad))[1];
      return sharp(dosya(ad)).resize({ height, withoutEnlargement: true }).avif({ quality: 58, effort: 7 }).toBuffer();
    }),
  );
  return Buffer.concat([Buffer.from(`${JSON.stringify(adlar.map((ad, i) => [ad, resimler[i].length]))}\n`), ...resimler]);
}

/** So wide stand the companions in the first view: the cub on the pedestal, the adult on a card; the third only stands in. */
const DOST_EN = [420, 216, 130];

/** The companions at each age, all in one file: each with its full size, and as light as its first view allows. */
export async function dostTaslaklari(liste, dosya) {
  const dost = ["aslan", "kartal", "ayi"].map(async (kod) => {
    const { a, f } = liste[`gorsel/hayvan-${kod}.webp|3`];
    const resimler = f.map(async ([left, top, width, height], i) => {
      const resim = sharp(dosya(a)).extract({ left, top, width, height }).resize({ width: DOST_EN[i], withoutEnlargement: true });
      return [width, height, `data:image/avif;base64,${(await resim.avif({ quality: 45, effort: 6 }).toBuffer()).toString("base64")}`];
    });
    return [kod, await Promise.all(resimler)];
  });
  return Object.fromEntries(await Promise.all(dost));
}

/** Bands of the picture that the bars are designed after, with round corners: [top, height] in its own measure. */
const TASLAK_EN = 887;
const BARLAR = { ustbar: [0, 142], altbar: [1584, 190] };

/** Pieces of the frame that styles may paint, as files of their own: a page loads one when it first shows. */
export async function cerceveParcalari(liste, dosya) {
  const { a, f } = liste["gorsel/arayuz.webp|5"];
  const [[left, top, width, height]] = f;
  // The green frame is the gold one in another light.
  const yesil = sharp(dosya(a)).extract({ left, top, width, height }).modulate({ hue: 75, saturation: 1.15 });
  const taslak = `${OUT}taslak.webp`;
  const en = (await sharp(taslak).metadata()).width;
  const kat = en / TASLAK_EN;
  const barlar = Object.entries(BARLAR).map(([ad, [ust, boy]]) => {
    const [y, h] = [Math.round(ust * kat), Math.round(boy * kat)];
    const bicim = `<svg width="${en}" height="${h}"><rect width="${en}" height="${h}" rx="${40 * kat}"/></svg>`;
    const serit = sharp(taslak).extract({ left: 0, top: y, width: en, height: h }).ensureAlpha();
    return [ad, serit.composite([{ input: Buffer.from(bicim), blend: "dest-in" }])];
  });
  return { yesil, ...Object.fromEntries(barlar) };
}

/** Troops in the painted sketch of 851 by 1849: top and bottom of each. */
const SATIR = { koc: [212, 440], ari: [515, 762], at: [838, 1078], gergedan: [1138, 1375], karinca: [1447, 1680] };
/** The same from their own sheet, from left to right; the rider comes from his walk. */
const SURU = ["koc", "ari", null, "gergedan", "karinca"];

/** Pictures of the troops for the windows that show them. */
export async function askerResimleri(liste, dosya) {
  const taslak = `${OUT}asker-taslak.webp`;
  const { width, height } = await sharp(taslak).metadata();
  const [sx, sy] = [width / 851, height / 1849];
  const boyali = Object.entries(SATIR).map(([ad, [ust, alt]]) => {
    const boy = alt - ust - 16;
    const kutu = { left: 58 * sx, top: (ust + 8) * sy, width: 197 * sx, height: boy * sy };
    const tam = Object.fromEntries(Object.entries(kutu).map(([k, v]) => [k, Math.round(v)]));
    return [`asker-${ad}`, sharp(taslak).extract(tam).resize(260, Math.round((260 * boy) / 197), { fit: "fill" })];
  });
  const kes = ({ a }, [left, top, w, h], boy) => sharp(dosya(a)).extract({ left, top, width: w, height: h }).resize({ height: boy });
  const suru = liste["gorsel/suru.webp|5"];
  const yuru = liste["gorsel/yuru-at-hepsi.webp|40"];
  const kareler = belirgin(yuru.f.map((satir) => ({ satir, alan: satir[6], orta: satir[5] + satir[3] / 2 })), 0.15);
  const sinir = (Math.min(...kareler.map((k) => k.orta)) + Math.max(...kareler.map((k) => k.orta))) / 2;
  const [yandan] = kareler.filter((k) => k.orta < sinir).sort((a, b) => a.satir[4] - b.satir[4]);
  const birlik = SURU.flatMap((ad, i) => (ad ? [[`birlik-${ad}`, kes(suru, suru.f[i], 90)]] : []));
  return Object.fromEntries([...boyali, ...birlik, ["birlik-at", kes(yuru, yandan.satir, 100)]]);
}
