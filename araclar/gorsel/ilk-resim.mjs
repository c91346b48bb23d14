// What a phone shows of courtyard and map at first, each picture as large as it stands there: whole and sharp before the full
// ones, which weigh up to five times as much, have come.
import { readdirSync } from "node:fs";
import { basename } from "node:path";
import sharp from "sharp";
import { OUT } from "./ortam.mjs";

/** Widths in a phone's own pixels. */
const EN = [
  [/^kale-sv/, 260],
  [/^maden-/, 290],
  [/\/dik/, 1080],
  [/\/yan/, 1700],
  [/maket/, 360],
  [/depo|destek|arsa|iskele/, 230],
  [/tamir|arastirma/, 200],
  [/kule/, 160],
  [/cf-|sur/, 96],
  [/./, 138],
];
/**
 * These differ from player to player, or with the way the phone is held: files of their own, which the game knows by their
 * names. All else makes one file.
 */
const AYRI = /^(kale-sv|maden-)|\/(dik|yan|maket-|heykel-|taht)/;

const icinde = (klasor, hangi) => readdirSync(OUT + klasor).filter((f) => hangi.test(f)).map((f) => klasor + f);

export const ILK_KAYNAK = [...icinde("", /^(kale-sv\d+|maden-(demirkan|atessu|gumus))\.webp$/), ...icinde("kale2/", /./), ...icinde("dost/", /^heykel-/), ...icinde("komutan/", /^heykel-/), "mg/taht.webp", "mg/sur.webp"];

/** Writes the files of their own, and gives the addresses of the others by the picture that they stand for. */
export async function ilkResimler(yol) {
  const satirlar = ILK_KAYNAK.map(async (ad) => {
    const resim = sharp(OUT + ad).resize({ width: EN.find(([hangi]) => hangi.test(ad))[1] });
    if (!AYRI.test(ad)) {
      const veri = await resim.avif({ quality: 42, effort: 7 }).toBuffer();
      return [[`gorsel/${ad}`, `data:image/avif;base64,${veri.toString("base64")}`]];
    }
    await resim.webp({ quality: 84, alphaQuality: 90, effort: 4 }).toFile(yol(`ilk/${basename(ad, ".webp")}`));
    return [];
  });
  return Object.fromEntries((await Promise.all(satirlar)).flat());
}
