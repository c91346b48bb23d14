// What the ground is painted from, in a few files: the home country's bare land, its coasts, what grows on it, the same for a
// nearer look, and what other countries have besides. A phone on a slow line paints with the first ones while others are on
// their way, and fetches first what its view shows.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import sharp from "sharp";
import { DUNYA } from "../harita/dunya.mjs";
import { OUT } from "./ortam.mjs";

const sirali = (bas, kac) => Array.from({ length: kac }, (_, i) => `${bas}-${String(i + 1).padStart(2, "0")}`);
const YUZ = ["cimen", "k-tr-ton"];
const KIYI = ["k-tr-kara", "k-tr-kiyi", "deniz", ...sirali("kayalik", 3), ...sirali("yelken", 2), ...sirali("balik", 2)];
const DAG = ["dag-01", "dag-02", "dag-03", "dag-06"];
const BITKI = [
  ...[...sirali("koru", 4), ...sirali("cam", 12), ...sirali("tarla", 8), "cayir"],
  ...[...sirali("cali", 4), ...sirali("kaya", 3), ...sirali("golet", 2)],
];
/** Sand and snow, which the home country has, too. */
const BOLGE = ["kum", "k-doku-7", "kar", "k-doku-1", ...sirali("palm", 3), "kaktus-01", ...sirali("karcam", 2)];
const UZAK = ["tundra", "k-doku-8", "k-kara", "k-kiyi", "k-ton"];
/** By name, as the game's folder knows them. */
export const ZEMIN_KAYNAK = [...YUZ, ...KIYI, ...BITKI, ...DAG, ...BOLGE, ...UZAK].map((ad) => `zemin/${ad}`);
/** Names, and how much smaller than drawn from near: the first view shows all of it from further away. */
const kucuk = (adlar, kat) => adlar.map((ad) => [ad, kat]);
const PAKETLER = {
  yuz: [["sinif"], ["ic"], ["cimen", 0.5], ["k-tr-ton", 0.66]],
  kiyi: kucuk(KIYI, 1),
  ev: [...kucuk(BITKI, 0.5), ...kucuk(DAG, 0.7), ...kucuk(BOLGE, 1)],
  yakin: kucuk(["cimen", ...BITKI, ...DAG], 1),
  dunya: kucuk(UZAK, 1),
};

/** Land classes around the home country, in world km: a fortieth of all, and enough for its tiles. */
const [X0, Y0, X1, Y1] = [1355, -5380, 4616, -3107];
/** Column, row, width and height as 16 bit numbers, then the cells. */
function evSinif() {
  const siniflar = readFileSync(join(OUT, "zemin/k-sinif.bin"));
  const [i0, j0, i1, j1] = [X0 - DUNYA.x0, Y0 - DUNYA.y0, X1 - DUNYA.x0, Y1 - DUNYA.y0].map((km) => Math.floor(km / DUNYA.adim));
  const satirlar = Array.from({ length: j1 - j0 }, (_, j) => siniflar.subarray((j0 + j) * DUNYA.en + i0, (j0 + j) * DUNYA.en + i1));
  return gzipSync(Buffer.concat([Buffer.from(Uint16Array.of(i0, j0, i1 - i0, j1 - j0).buffer), ...satirlar]), { level: 9 });
}

/** Side of one square of `ic`, in pixels of the mask: about so many. */
const IC_KARE = 16;
/**
 * Where the home country's land is solid all around, one number for a square of the mask: there is neither sea nor coast to
 * paint. Width and height as 16 bit numbers, then the squares.
 */
async function icKara() {
  const maske = sharp(join(OUT, "zemin/k-tr-kara.webp")).extractChannel("alpha");
  const { data, info } = await maske.raw().toBuffer({ resolveWithObject: true });
  const [en, boy] = [info.width, info.height].map((n) => Math.round(n / IC_KARE));
  const kara = new Uint8Array(en * boy).fill(1);
  for (const [n, opak] of data.entries()) {
    const [x, y] = [n % info.width, Math.floor(n / info.width)];
    if (opak < 254) kara[Math.floor((y * boy) / info.height) * en + Math.floor((x * en) / info.width)] = 0;
  }
  const cevre = [-1, 0, 1].flatMap((j) => [-1, 0, 1].map((i) => j * en + i));
  const dolu = kara.map((_, n) => (cevre.every((k) => kara[n + k]) ? 1 : 0));
  return gzipSync(Buffer.concat([Buffer.from(Uint16Array.of(en, boy).buffer), dolu]), { level: 9 });
}

/** The line of the coast is cut along this one: it must stay exact. */
const MASKELER = new Set(["k-tr-kara", "k-kara"]);
async function resim(ad, kat, eski) {
  const dosya = readFileSync(join(OUT, `zemin/${ad}.webp`));
  if (MASKELER.has(ad)) return sharp(dosya).webp({ lossless: true, effort: 6 }).toBuffer();
  if (eski && kat === 1) return dosya;
  const { width } = await sharp(dosya).metadata();
  const im = sharp(dosya).resize(Math.round(width * kat));
  return (eski ? im.webp({ quality: 80, effort: 5 }) : im.avif({ quality: 37, effort: 4, tune: "ssim" })).toBuffer();
}
/** One line that lists names and lengths, then the files one after another. */
async function paket(icinde, eski) {
  const veriler = { sinif: evSinif, ic: icKara };
  const dosyalar = await Promise.all(icinde.map(([ad, kat]) => veriler[ad]?.() ?? resim(ad, kat, eski)));
  const liste = icinde.map(([ad], i) => [ad, dosyalar[i].length]);
  return Buffer.concat([Buffer.from(`${JSON.stringify(liste)}\n`), ...dosyalar]);
}
/** All of them by file name; those of `-webp` are for browsers that can't read the others. */
export async function zeminPaketleri() {
  const dosyalar = Object.entries(PAKETLER).flatMap(([ad, icinde]) => [
    [`${ad}.paket`, icinde, false],
    [`${ad}-webp.paket`, icinde, true],
  ]);
  return Promise.all(dosyalar.map(async ([ad, icinde, eski]) => [ad, await paket(icinde, eski)]));
}
