// What the ground is painted from, in two files: the home country's pictures in the order in which its first view needs them, and
// what other countries have besides. A phone on a slow line paints with the first ones while the others are on their way.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { OUT } from "./ortam.mjs";

const sirali = (bas, kac) => Array.from({ length: kac }, (_, i) => `${bas}-${String(i + 1).padStart(2, "0")}`);
const EV = [
  ...["k-tr-ton", "cimen", "k-tr-kara", "k-tr-kiyi", "deniz"],
  ...[...sirali("koru", 4), ...sirali("cam", 12), ...sirali("tarla", 8), "cayir"],
  ...[...sirali("cali", 4), ...sirali("kaya", 3), ...sirali("golet", 2), "dag-01", "dag-02", "dag-03", "dag-06"],
];
const DUNYA = [
  ...["kum", "k-doku-7", "kar", "k-doku-1", "tundra", "k-doku-8"],
  ...[...sirali("palm", 3), "kaktus-01", ...sirali("karcam", 2), "k-kara", "k-kiyi", "k-ton"],
];
export const PAKETLER = { ev: EV, dunya: DUNYA };
/** By name, as the game's folder knows them. */
export const ZEMIN_KAYNAK = [...EV, ...DUNYA].map((ad) => `zemin/${ad}`);

/** One line that lists names and lengths, then the files one after another. */
export function zeminPaketi(adlar) {
  const dosyalar = adlar.map((ad) => readFileSync(join(OUT, `zemin/${ad}.webp`)));
  const liste = adlar.map((ad, i) => [ad, dosyalar[i].length]);
  return Buffer.concat([Buffer.from(`${JSON.stringify(liste)}\n`), ...dosyalar]);
}
