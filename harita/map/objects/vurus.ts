// What lies under a finger: the hit boxes of things on the map, as functions of screen numbers. Pure.
import { arasi } from "../../core/yardimci";
import type { Gorus, Nokta } from "../dunya/koordinat";
import { etkBoy, yaratikBoy } from "../engine/nesne-boy";

/** How large an object stands on the screen, for taps: small views keep a finger's width. */
const vurusOlcek = (g: Gorus): number => g.olcek(0.5);

/** A picture that stands on its foot point: `yari` wide to both sides, `boy` high, and a little below. */
function ayakta([x, y]: Nokta, [fx, fy]: Nokta, yari: number, boy: number, alt: number): boolean {
  return Math.abs(fx - x) < yari && y - boy < fy && fy < y + alt;
}

/** A point of the world within a screen distance of a tap. */
export const yakininda = (g: Gorus, o: Readonly<Nokta>, p: Readonly<Nokta>, uzak: number): boolean =>
  g.ekranUzak(o[0] - p[0], o[1] - p[1]) < uzak;

export const ciftlikVurus = (g: Gorus, o: Nokta, p: Nokta): boolean => yakininda(g, o, p, 46 * vurusOlcek(g));

/** `boy` is the tower's height on the screen. */
export const kuleVurus = (g: Gorus, o: Nokta, p: Nokta, boy: number): boolean =>
  ayakta(g.ekran(o), g.ekran(p), Math.max(22 * g.dpr, 0.45 * boy), boy, 16 * g.dpr);

/** How far a tap is from the middle of an island, Infinity beside it. `boy` is the island's height on the screen. */
export function adaUzak(g: Gorus, o: Nokta, p: Nokta, boy: number): number {
  const [x, y] = g.ekran(o);
  const [fx, fy] = g.ekran(p);
  const [yari, ust, alt] = [
    Math.max(24 * g.dpr, 0.45 * boy),
    Math.max(24 * g.dpr, 0.62 * boy),
    Math.max(16 * g.dpr, 0.38 * boy),
  ];
  const icinde = Math.abs(fx - x) <= yari && y - ust <= fy && fy <= y + alt;
  return icinde ? Math.hypot(fx - x, fy - (y - 0.12 * boy)) : Number.POSITIVE_INFINITY;
}

export function etkVurus(g: Gorus, o: Nokta, p: Nokta, resimli: boolean): boolean {
  const boy = etkBoy(g, resimli);
  return ayakta(g.ekran(o), g.ekran(p), Math.max(30 * g.dpr, 0.5 * boy), boy, 14 * g.dpr);
}

/**
 * How far a tap is from a creature's picture with the level below it, Infinity outside of a circle around its middle, which
 * small views enlarge.
 */
export function yaratikUzak(g: Gorus, o: Nokta, p: Nokta, sv: number): number {
  const boy = yaratikBoy(g, sv, 0.5);
  const { z } = g.kam;
  const [x, y] = [(o[0] - p[0]) * z, (o[1] - p[1]) * z * g.mod.egik];
  if (Math.hypot(x, y - boy / 2) >= Math.max(30 * g.dpr, 0.75 * boy)) return Number.POSITIVE_INFINITY;
  return Math.hypot(x, y - arasi(y, -10 * g.dpr, yaratikBoy(g, sv)));
}

/** How far from a mine a tap may be. */
export const madenUzak = (g: Gorus): number => 64 * g.dpr * Math.min(5, Math.max(0.5, (g.zd / 6) * 0.19));
