// The frame's pictures as the game shows them, in one small file: a first start then cuts and scales nothing.
import sharp from "sharp";
import { kabuktan, OUT } from "./ortam.mjs";

const { belirgin, siraliSatirlar } = await kabuktan("figur-sec");

const sirali = (f) => siraliSatirlar(belirgin(f), 200);
/** [sheet, number of figures cut from it, order, height] */
const SAYFALAR = [
  ["arayuz", 5, (f) => f],
  ["menu", 16, sirali, 96],
  ["simge2", 20, sirali, 96],
  ["portre", 20, sirali, 160],
];
const adres = async (resim) => `data:image/webp;base64,${(await resim.webp({ quality: 88, alphaQuality: 90, effort: 5 }).toBuffer()).toString("base64")}`;

/** Addresses of the pieces by the path of their sheet. `dosya` finds the file of a ready cut. */
export async function parcalar(liste, dosya) {
  const kes = async (ad, n, sirala, boy) => {
    const { a, f } = liste[`gorsel/${ad}.webp|${n}`];
    const figurler = sirala(f.map(([left, top, width, height, kx, ky, alan]) => ({ left, top, width, height, kx, ky, alan })));
    return Promise.all(
      figurler.map(({ left, top, width, height }) => {
        const parca = sharp(dosya(a)).extract({ left, top, width, height });
        return adres(boy ? parca.resize({ height: boy }) : parca);
      }),
    );
  };
  const demir = sharp(`${OUT}maden-demirkan.webp`).resize(96, 96, { fit: "contain", background: { r: 0, g: 0, b: 0, alpha: 0 } });
  const [, lav] = await kes("simge", 2, (f) => f, 48);
  const sonuc = await Promise.all(SAYFALAR.map(async ([ad, ...kural]) => [`gorsel/${ad}.webp`, await kes(ad, ...kural)]));
  return { ...Object.fromEntries(sonuc), "gorsel/simge.webp": [await adres(demir), lav] };
}

const TASLAK_DOST_EN = 130;
const kucuk = (resim, en) => resim.resize({ width: en }).webp({ quality: 45, alphaQuality: 40, effort: 6 }).toBuffer();
const veri = (b) => `data:image/webp;base64,${b.toString("base64")}`;

/** Small blurred pictures of the companions at each age, all in one file: they stand in until the real ones are there. */
export async function dostTaslaklari(liste, dosya) {
  const dost = ["aslan", "kartal", "ayi"].map(async (kod) => {
    const { a, f } = liste[`gorsel/hayvan-${kod}.webp|3`];
    const resimler = f.map(async ([left, top, width, height]) => veri(await kucuk(sharp(dosya(a)).extract({ left, top, width, height }), TASLAK_DOST_EN)));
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
