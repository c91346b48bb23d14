// What the ground is painted from, in a few files: the home country's bare land, what grows on it, and what other
// countries have besides. A phone on a slow line paints with the first ones while the others are on their way.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { DUNYA } from "../harita/dunya.mjs";
import { OUT } from "./ortam.mjs";

const sirali = (bas, kac) => Array.from({ length: kac }, (_, i) => `${bas}-${String(i + 1).padStart(2, "0")}`);
/** The home country's bare land comes over two connections, because many other pictures share the line. */
const YUZ = ["k-tr-ton", "cimen"];
const KIYI = ["k-tr-kara", "k-tr-kiyi", "deniz"];
const EV = [
  ...[...sirali("koru", 4), ...sirali("cam", 12), ...sirali("tarla", 8), "cayir"],
  ...[...sirali("cali", 4), ...sirali("kaya", 3), ...sirali("golet", 2), "dag-01", "dag-02", "dag-03", "dag-06"],
];
const UZAK = [
  ...["kum", "k-doku-7", "kar", "k-doku-1", "tundra", "k-doku-8"],
  ...[...sirali("palm", 3), "kaktus-01", ...sirali("karcam", 2), "k-kara", "k-kiyi", "k-ton"],
];
export const PAKETLER = { yuz: ["sinif", ...YUZ], kiyi: KIYI, ev: EV, dunya: UZAK };
/** By name, as the game's folder knows them. */
export const ZEMIN_KAYNAK = [...YUZ, ...KIYI, ...EV, ...UZAK].map((ad) => `zemin/${ad}`);

/** Land classes around the home country, in world km: a fortieth of all, and enough for its tiles. */
const [X0, Y0, X1, Y1] = [1355, -5380, 4616, -3107];
/** Column, row, width and height as 16 bit numbers, then the cells. */
function evSinif() {
  const siniflar = readFileSync(join(OUT, "zemin/k-sinif.bin"));
  const [i0, j0, i1, j1] = [X0 - DUNYA.x0, Y0 - DUNYA.y0, X1 - DUNYA.x0, Y1 - DUNYA.y0].map((km) => Math.floor(km / DUNYA.adim));
  const satirlar = Array.from({ length: j1 - j0 }, (_, j) => siniflar.subarray((j0 + j) * DUNYA.en + i0, (j0 + j) * DUNYA.en + i1));
  return gzipSync(Buffer.concat([Buffer.from(Uint16Array.of(i0, j0, i1 - i0, j1 - j0).buffer), ...satirlar]), { level: 9 });
}

/** One line that lists names and lengths, then the files one after another. */
export function zeminPaketi(adlar) {
  const dosyalar = adlar.map((ad) => (ad === "sinif" ? evSinif() : readFileSync(join(OUT, `zemin/${ad}.webp`))));
  const liste = adlar.map((ad, i) => [ad, dosyalar[i].length]);
  return Buffer.concat([Buffer.from(`${JSON.stringify(liste)}\n`), ...dosyalar]);
}
