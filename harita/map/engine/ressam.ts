// What a drawer of the map is. The list of all of them, from the ground up, stands in `../ressamlar.ts`.
import type { Kim } from "../dunya/kayitlar";
import type { Gorus } from "../dunya/koordinat";
import type { Kalem } from "./kalem";

/** A text over the map, in device pixels of the surface; the page shows it as an element of its own, sharp at any zoom. */
export type Etiket =
  /** A badge with a number, around its middle: castle (and whose), mine, farm level, a sign, or (none of them) a creature's. */
  | { t: "r"; x: number; y: number; r: number; n: string; c: `k ${Kim}` | "d" | "m" | "i" | "" }
  /** A name on a small plate, around its middle. */
  | { t: "u"; x: number; y: number; fs: number; etk: string; isim: string; kim: Kim }
  /** A name from its left edge; `c` is a variant of the style sheet, `w` its greatest width. */
  | { t: "a"; x: number; y: number; fs: number; etk: string; isim: string; c: string; w?: number };

/** What a drawer gets to draw with. */
export interface Sahne {
  g: Kalem;
  /** Where the points of the world stand in this frame. */
  gorus: Gorus;
  /** The pixel ratio, the zoom a pixel ratio (`gorus.dpr`, `gorus.zd`), and the frame clock in milliseconds. */
  d: number;
  zd: number;
  simdi: number;
  /** The part of the surface to be painted; nothing outside of it shows. Leave out what doesn't touch it. */
  x0: number;
  y0: number;
  x1: number;
  y1: number;
  etiket(e: Etiket): void;
  /** This painting is kept for a while: see `Ressam.yavas`. Otherwise, how far the view has moved since the last such one. */
  yavas?: boolean;
  kay?: readonly [x: number, y: number];
}

/** What the land's drawers get: a canvas, never a brush whose drawing is painted elsewhere. */
export type ZeminSahnesi = Sahne & { g: CanvasRenderingContext2D };

/** Does something at (x, y) that reaches so far to each side, and so far up, touch the part to be painted? */
export const gorunur = ({ x0, y0, x1, y1 }: Sahne, x: number, y: number, yan: number, yukari = yan): boolean =>
  x > x0 - yan && x < x1 + yan && y > y0 - yan && y < y1 + yukari;

export interface Ressam {
  /** Named in error reports. */
  ad: string;
  /**
   * - `zemin`: the land itself, painted flat (the "3B" camera bends it afterwards).
   * - `durgun`: stands still on the land. Land and these are painted once into one layer, which is copied while the view
   *   moves; only the strip that comes in is painted. So a picture may depend on zoom and lists, never on where the view is.
   *   Who changes what they show calls `ciz()`, or `bolgeCiz(box)` when it concerns one place.
   * - `canli`: what moves by itself, on a layer above them that reaches a little beyond the screen: see `canli.ts`. Whoever
   *   moves asks for its next picture with `canlandir()`. Another thread paints it: it draws with a brush, see `kalem.ts`.
   * - `sayfa`: elements of the page above the surface.
   */
  katman: "zemin" | "durgun" | "canli" | "sayfa";
  /** A living one that hardly moves: it is drawn once a second, queues no names, and lies where the last of them stands in the list. */
  yavas?: true;
  /** Shown in the world view too, or only there. */
  dunya?: "da" | "yalniz";
  /** Stays when the page's address asks for the bare land. */
  temizde?: true;
  /** In every frame, before anything is painted: layouts, requests for pictures. `s` covers the whole surface. */
  hazirla?(s: Sahne): void;
  ciz?(s: Sahne): void;
  /** For the whole surface and a little more, whenever they may have changed: names and badges of what `ciz` painted (a live drawer can queue them there). */
  etiketle?(s: Sahne): void;
}
