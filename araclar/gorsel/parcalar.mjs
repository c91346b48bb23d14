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
