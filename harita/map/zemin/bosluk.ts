// The spots that the ground's painter leaves free, because something stands there.
import type { Gorus } from "../dunya/koordinat";

/** An ellipse on the screen: the world point in it, its half axes, how far below the point it lies. */
export interface Bosluk {
  x: number;
  y: number;
  rx: number;
  ry: number;
  asagi: number;
  /** Castles give their trees back when they leave. */
  kale?: boolean;
}
/** The same in pixels of the surface. */
export interface Elips {
  x: number;
  y: number;
  rx: number;
  ry: number;
}
export function ekrandaki(gorus: Gorus, b: Bosluk): Elips {
  const [x, y] = gorus.ekran([b.x, b.y]);
  return { x, y: y + b.asagi, rx: b.rx, ry: b.ry };
}
/** Those that reach into the surface, grown by a margin of pixels and `kat` times as large. */
export const ekrandakiler = (gorus: Gorus, bosluklar: readonly Bosluk[], pay: number, kat = 1): Elips[] =>
  bosluklar
    .map((b) => ekrandaki(gorus, b))
    .filter(({ x, y, rx, ry }) => {
      const [u, v] = [kat * rx + pay, kat * ry + pay];
      return x > -u && x < gorus.W + u && y > -v && y < gorus.H + v;
    });
/** Is the point in one of them, each grown by these half axes? */
export const doluMu = (yerler: readonly Elips[], x: number, y: number, dx = 0, dy = 0): boolean =>
  yerler.some((k) => ((x - k.x) / (k.rx + dx)) ** 2 + ((y - k.y) / (k.ry + dy)) ** 2 < 1);
