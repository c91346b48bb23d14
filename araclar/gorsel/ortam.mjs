// Where the pictures come from and where they go.
import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { basename, dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { transformWithOxc } from "vite";

export const HERE = dirname(fileURLToPath(import.meta.url));
const kok = join(HERE, "../..");
/** Our own renders, kept with the source. */
export const OUT = `${join(kok, "harita/public/gorsel")}/`;
/** Composed from the emoji package at every build. */
export const URETILEN = `${join(kok, "harita/uretilen/gorsel")}/`;
/** Layers of ours that composed pictures use. */
export const PARCA = `${join(HERE, "parca")}/`;
const paket = (ad) => dirname(createRequire(import.meta.url).resolve(`${ad}/package.json`));
export const EMOJI = `${paket("@lobehub/fluent-emoji-3d")}/assets/`;
export const BAYRAK = paket("flag-icons");

/** What the game itself cuts sheets and orders their figures with. These modules import nothing. */
export const KABUK = ["kes-piksel", "figur-sec"].map((ad) => join(kok, `harita/shell/${ad}.ts`));
export async function kabuktan(ad) {
  const dosya = KABUK.find((f) => basename(f, ".ts") === ad);
  const { code } = await transformWithOxc(readFileSync(dosya, "utf8"), dosya);
  return import(`data:text/javascript,${encodeURIComponent(code)}`);
}
