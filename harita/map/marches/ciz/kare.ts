// How those walk who march over the map: one film for each, with the same views in the same order.

import { HAYVANLAR } from "../../../core/kural/sinirlar";
import { yoldasTuru } from "../../../core/sakli-yoldas";
import type { Nokta } from "../../dunya/koordinat";
import { Film, type FilmKaresi } from "../../engine/film";
import type { Kalem } from "../../engine/kalem";
import { M } from "../../engine/ortak";
import type { Resim } from "../../engine/yuzey";
import { devMi, type FigurTuru } from "./dizi";

const YONLER = ["yan", "yukari", "asagi", "caprazYukari", "caprazAsagi"] as const;
type Yon = (typeof YONLER)[number];

export interface Yuruyus {
  film: Film;
  /** Steps of each view. */
  adim: number;
  /** Is there a view between the side and the front or back? */
  capraz: boolean;
  /** Where the figure stands in its frame: the ground, as a share of the height, and its axis, as one of the width. */
  zemin: number;
  eksen: number;
}
const yuruyen = (ad: string, boy: number, adim: number, capraz = true): Yuruyus => ({
  ...{ film: new Film(ad, boy), adim, capraz },
  ...{ zemin: 20 / 21, eksen: 4 / 7 },
});
const duz = (ad: string, boy: number): Yuruyus => ({ ...yuruyen(ad, boy, 12), zemin: 1, eksen: 0.5 });
const FILM: Record<string, Yuruyus | undefined> = {
  ...Object.fromEntries(HAYVANLAR.map((ad) => [ad, yuruyen(ad, 336, 10)])),
  brenvald: yuruyen("brenvald6", 336, 10),
  gozcu: yuruyen("gozcu", 336, 12),
  gergedan: yuruyen("gergedan2", 168, 12),
  at: yuruyen("at", 168, 12),
  koc: yuruyen("koc", 168, 12),
  ari: yuruyen("ari", 168, 6, false),
  araba: duz("araba", 256),
  k1: duz("k1", 224),
  k7: duz("k7", 224),
};

let kod: string | undefined;
export function yoldasKod(): string {
  kod ??= yoldasTuru();
  return kod;
}
export function yuruyusu(tur: FigurTuru): Yuruyus | undefined {
  if (tur === "yoldas") return FILM[yoldasKod()];
  return FILM[devMi(tur) ? "brenvald" : tur.replace("d_", "")];
}
export const komutanYuruyusu = (dosya: string): Yuruyus | undefined => FILM[dosya];

/** Above the first the figure is seen from the front or from behind, above the second in between. */
export const DIK = 0.82;
export const CAPRAZ = 0.38;
/** `aci` is the way on the screen. */
export function yonSec({ capraz }: Pick<Yuruyus, "capraz">, aci: number): Yon {
  const s = Math.sin(aci);
  if (capraz && Math.abs(s) > CAPRAZ && Math.abs(s) <= DIK) return s < 0 ? "caprazYukari" : "caprazAsagi";
  return Math.abs(s) <= 0.7 ? "yan" : s < 0 ? "yukari" : "asagi";
}
export const aynali = (yon: Yon, aci: number): boolean => yon !== "yukari" && yon !== "asagi" && Math.cos(aci) < 0;

const kareNo = ({ adim }: Yuruyus, yon: Yon, no: number) => YONLER.indexOf(yon) * adim + (no % adim);
/** A step of a figure that is drawn `boy` high; undefined while its film is on its way. */
export const adimKaresi = (y: Yuruyus, yon: Yon, no: number, boy: number): FilmKaresi | undefined =>
  y.film.kare(kareNo(y, yon, no), boy / y.zemin);
/** The same for the siege's scene. */
export const sahneAdimi = (y: Yuruyus, yon: Yon, no: number, boy: number): FilmKaresi<Resim> | undefined =>
  y.film.sahneKaresi(kareNo(y, yon, no), boy / y.zemin);
/** A siege is near: its scene shows the companion, or the giants of a rally. */
export function sahneOnderleriniIste(): void {
  for (const tur of ["yoldas", "brenvald"] as const) yuruyusu(tur)?.film.sahneyeIste();
}
/** Draws it with its foot on a point, mirrored where it looks the other way. */
export function adimBas(
  g: Kalem,
  { zemin, eksen }: Yuruyus,
  { resim, x, y, w, h }: FilmKaresi,
  boy: number,
  [ax, ay]: Readonly<Nokta>,
  ters: boolean,
): void {
  const tam = boy / zemin;
  const en = (tam * w) / h;
  if (ters) g.scale(-1, 1); // and back: much lighter than to save and restore all that a canvas knows
  g.drawImage(resim, x, y, w, h, (ters ? -ax : ax) - eksen * en, ay - boy, en, tam);
  if (ters) g.scale(-1, 1);
}

export function yuruyenleriIste(): void {
  for (const [tur, boy] of [
    ["yoldas", 62],
    ["koc", 32],
    ["at", 32],
    ["gergedan", 32],
    ["ari", 32],
  ] as const)
    yuruyusu(tur)?.film.kare(0, (boy * M.gorus.dpr) / 2);
}
/** The device is short of memory, and nobody is on the road. */
function bvKareBirak(): void {
  for (const y of Object.values(FILM)) y!.film.birak();
}
declare global {
  interface Window {
    bvKareBirak?: typeof bvKareBirak;
  }
}
export function kareKur(): void {
  window.bvKareBirak = bvKareBirak;
  addEventListener("bv-harita-geldi", () => {
    kod = undefined; // the player may have chosen another companion meanwhile
  });
}
