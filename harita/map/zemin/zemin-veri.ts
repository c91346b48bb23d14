// The land as the page's rules ask for it: classes, mountains, open sea.
import type { Nokta } from "../dunya/koordinat";
import { DENIZ, dagVar, type SinifIzgara, sinifBul } from "../dunya/sinif";
import { icinde } from "../dunya/uzam";
import { M } from "../engine/ortak";
import { irmakta, orman, tarim } from "./desen";

/** The class grid; nothing far away can be placed before it is there. */
export const YZ: { sinif?: SinifIzgara } = {};

/** The land's class at a point of the world; sea while nothing is known. */
const sinifAt = (x: number, y: number): number => (YZ.sinif ? sinifBul(YZ.sinif, x, y) : DENIZ);
/** Does a mountain stand at or near the point? */
export const dagUstunde = ([x, y]: Readonly<Nokta>): boolean => !!YZ.sinif && dagVar(YZ.sinif, x, y);
/** Woods and fields reach so far beyond the line where their noise begins. */
const KENAR = -0.08;
/** Grass, and neither woods nor fields, no stream and no mountain: room for something else. */
export function acikArazi([x, y]: Readonly<Nokta>): boolean {
  const { sinif } = YZ;
  if (!sinif) return false;
  return orman(sinif, x, y) < KENAR && tarim(sinif, x, y) < KENAR && !irmakta(x, y) && !dagVar(sinif, x, y);
}
/** Open sea: lakes of the home country do not count. */
export const denizNokta = (p: Readonly<Nokta>): boolean =>
  !!YZ.sinif && sinifAt(...(p as Nokta)) === DENIZ && !M.IL.some((il) => icinde(p, il));
