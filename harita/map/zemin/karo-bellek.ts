// The ground tiles in memory: which pictures there are, in the order of their last use.
import type { Gorus, Kutu } from "../dunya/koordinat";
import type { Bosluk } from "./bosluk";
import { type Goz, gozBirak, KARO_T, paftalariTopla } from "./pafta";

export interface Karo {
  goz: Goz;
  /** The ground's version that it shows; an older one is still shown until the new picture is there. */
  surum: number;
  /** The tree-free spots with which it was painted. */
  bosluklar: readonly Bosluk[];
  /** Not shown yet: others that the view misses are still being painted, and half a mountain is worse than none. */
  bekler?: boolean;
  /** Bare land: it comes once more, with all that grows there. */
  sade?: boolean;
}
/** A tile's place: the zoom it belongs to and its column and row from the world's zero. */
export interface KaroYeri {
  z: number;
  i: number;
  j: number;
}
export interface KaroAlani {
  z: number;
  i0: number;
  j0: number;
  i1: number;
  j1: number;
}

const KARO = new Map<string, Karo>();
/** Raised by whatever changes the ground everywhere: borders, a castle that has moved. */
let surum = 1;
export const zeminSurum = (): number => surum;
export function surumArtir(): void {
  surum++;
  degisen++;
}
/** Counts whatever happens to the tiles. */
let degisen = 0;
export const karoDegisti = (): number => degisen;
/** A tile's picture no longer tells the truth. */
export function karoEskit(karo: Karo): void {
  karo.surum = 0;
  degisen++;
}
export const karoTaze = (karo: Karo | undefined): boolean => karo?.surum === surum;

const zNo = (z: number) => Math.round(10_000 * z);
export const karoAnahtar = ({ z, i, j }: KaroYeri): string => `${zNo(z)}|${i}|${j}`;

export const karoAl = (yer: KaroYeri): Karo | undefined => KARO.get(karoAnahtar(yer));
export const karoSayisi = (): number => KARO.size;
/** The tree-free spots that finished land of this zoom shows, but for those of castles: these give their trees back. */
export const acikYerler = (z: number): Bosluk[] =>
  [...KARO].flatMap(([anahtar, karo]) =>
    karoTaze(karo) && anahtar.startsWith(`${zNo(z)}|`) ? karo.bosluklar.filter((b) => !b.kale) : [],
  );
/** Marks a tile as the one used last. */
export function karoKullan(anahtar: string, karo: Karo): void {
  KARO.delete(anahtar);
  KARO.set(anahtar, karo);
}
export function karoKoy(anahtar: string, karo: Karo): void {
  const eski = KARO.get(anahtar);
  if (eski) gozBirak(eski.goz);
  karoKullan(anahtar, karo);
  degisen++;
}
/** Drops what was not used for longest. */
export function karoBuda(enCok: number): void {
  for (const [anahtar, karo] of KARO) {
    if (KARO.size <= enCok) return;
    KARO.delete(anahtar);
    gozBirak(karo.goz);
    degisen++;
  }
}
/** Drops all but those of a view. */
export function karoAyikla(alan: KaroAlani): void {
  const kalanlar = [...karolar(alan)].flatMap((yer) => karoAl(yer) ?? []);
  for (const [anahtar, karo] of KARO) if (!kalanlar.includes(karo)) KARO.delete(anahtar);
  const gozler = paftalariTopla(kalanlar.map((karo) => karo.goz));
  for (const [i, karo] of kalanlar.entries()) karo.goz = gozler[i]!;
  degisen++;
}

// Geometry

/** Width and height of a tile in km. */
const boylar = (z: number, egik: number): [number, number] => [KARO_T / z, KARO_T / (z * egik)];
/** The tiles that a part of the view touches. */
export function karoAlani(gorus: Gorus, x0 = 0, y0 = 0, x1 = gorus.W, y1 = gorus.H): KaroAlani {
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  const kare = (v: number) => Math.floor(v / KARO_T);
  return {
    z: gorus.kam.z,
    i0: kare(x0 - ox),
    j0: kare(y0 - oy),
    i1: kare(x1 - 1 - ox),
    j1: kare(y1 - 1 - oy),
  };
}
export function* karolar({ z, i0, j0, i1, j1 }: KaroAlani): Generator<KaroYeri> {
  for (let j = j0; j <= j1; j++) for (let i = i0; i <= i1; i++) yield { z, i, j };
}
export const genislet = (a: KaroAlani, n: number): KaroAlani => ({
  z: a.z,
  i0: a.i0 - n,
  j0: a.j0 - n,
  i1: a.i1 + n,
  j1: a.j1 + n,
});
export function karoKutu({ z, i, j }: KaroYeri, egik: number): Kutu {
  const [en, boy] = boylar(z, egik);
  return { x0: i * en, y0: j * boy, x1: (i + 1) * en, y1: (j + 1) * boy };
}
