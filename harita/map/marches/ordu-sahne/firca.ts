// What the siege scene asks of its renderer: each frame it says anew what is to be seen.
import type { FilmKaresi } from "../../engine/film";

export interface Doku {
  readonly width: number;
  readonly height: number;
}
/** A sheet of equal frames, read left to right, top to bottom. */
export interface Izgara {
  kare: number;
  sutun: number;
}
/** A picture, `boy` pixels high, its anchor at x, y; what has the greater `z` stands in front. */
export interface Resim {
  doku: Doku;
  x: number;
  y: number;
  z: number;
  boy: number;
  /** As wide as the picture asks, when left out. */
  en?: number;
  /** The anchor in fractions of the picture: the middle of a figure's foot when left out. */
  ax?: number;
  ay?: number;
  /** Turned to the left. */
  sola?: boolean;
  aci?: number;
  alfa?: number;
  renk?: number;
}
interface Kalem {
  en: number;
  renk: number;
  alfa: number;
}
/** Through x1, y1, x2, y2 … */
export type CizgiCiz = (noktalar: readonly number[], kalem: Kalem) => void;

export interface Firca {
  resim(r: Resim): void;
  /** On the ground, under all pictures. */
  altCizgi: CizgiCiz;
  /** In the air, over all pictures. */
  ustCizgi: CizgiCiz;
}
export type Kaynak = HTMLImageElement | HTMLCanvasElement | ImageBitmap | OffscreenCanvas;

/** A picture that adds light: colours times their opacity, which itself is less, or 0 where nothing below is covered. */
export interface Isik {
  width: number;
  height: number;
  piksel: Uint8Array<ArrayBuffer>;
}

export interface Cizici extends Firca {
  /** Converts a picture once, and keeps it until the surface is emptied. */
  doku(resim: Kaynak | FilmKaresi<Kaynak>): Doku;
  /** A sheet is kept. */
  izgara(resim: Kaynak | Isik, izgara: Izgara): Doku[];
  /** Shows what was said since the last time, on a surface of this size. */
  ciz(en: number, boy: number): void;
  bosalt(): void;
  /** Gives back everything. */
  kapat(): void;
}
