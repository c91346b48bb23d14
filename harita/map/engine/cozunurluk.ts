// How many pixels the map's surface has: as many as the screen where the phone is quick, fewer where it is not.
import { depo } from "../../core/yardimci";
import { Gorus, HS, KAMERA_MODU, type KameraModu, sinirla } from "../dunya/koordinat";
import { M } from "./ortak";

/** Light mode: an old phone, to be spared whatever can be left out. */
export const HAFIF = depo.oku("brenvald_hafif") === "1";

const BASAMAK = [2, 1.5, 1.25, 1];
const EN_UZUN = 4096;

/** The surface's pixel ratio under a cap. Whole and half steps of the screen's own keep lines and texts sharp. */
export function oran(cihaz: number, sinir: number, en: number, boy: number): number {
  const tavan = Math.min(cihaz, sinir, EN_UZUN / Math.max(en, boy, 1));
  return tavan >= cihaz ? cihaz : cihaz / (Math.ceil((2 * cihaz) / tavan - 0.001) / 2);
}
/** The smallest step of surface pixels that is a whole number of the screen's. */
export function pikAdim(cihaz: number, dpr: number): number {
  const q = cihaz / dpr;
  return [1, 2, 3, 4].find((t) => Math.abs(q * t - Math.round(q * t)) < 0.02) ?? 1;
}
interface Hiz {
  /** The cap, the slow frames in a row, and when the last of them was. */
  sinir: number;
  say: number;
  t: number;
}
const HIZLI_MS = 40;
const YAVAS_MS = 110;
/** Slow frames farther apart don't belong together. */
const ARA_MS = 3000;
/** The next lower cap after three slow frames in a row; a quick one between them, or a rest, starts the count again. */
export function yavasla(h: Hiz, ms: number, t: number): Hiz {
  if (ms < HIZLI_MS) return { ...h, say: 0 };
  if (ms <= YAVAS_MS) return h;
  const say = t - h.t > ARA_MS ? 1 : h.say + 1;
  return say < 3 ? { ...h, say, t } : { sinir: BASAMAK.find((b) => b < h.sinir) ?? h.sinir, say: 0, t };
}

let mod: KameraModu = KAMERA_MODU.egik;
let sinir = 1.5;
let hiz: Hiz = { sinir, say: 0, t: 0 };
const cihaz = () => devicePixelRatio || 1;
/**
 * The window as it was last told, and how much larger it shows frame and names: to ask in every frame would lay out the page in
 * every frame.
 */
export let pencere = { en: 0, boy: 0, buyut: 1 };
const pencereOku = () => {
  const buyut = Number(getComputedStyle(document.documentElement).getPropertyValue("--buyut")) || 1;
  pencere = { en: innerWidth, boy: innerHeight, buyut };
};
/** The highest resolution that this phone gets. */
export const dprSinir = (): number => sinir;
export const adim = (): number => pikAdim(cihaz(), M.gorus.dpr);

let c: HTMLCanvasElement | undefined;
export const tuval = (): HTMLCanvasElement => (c ??= document.getElementById("c") as HTMLCanvasElement);

/** As long as the player has not moved the view, it shows the world around his castle. */
function sigdir(): void {
  const { kam, gorus, benim } = M;
  kam.z = gorus.zDol();
  [kam.x, kam.y] = benim?.o ?? [(HS.x0 + HS.x1) / 2, (HS.y0 + HS.y1) / 2];
  sinirla(gorus);
}
/** Fits the view to the window; true when it changed. The view keeps its part of the world. */
export function boyut(): boolean {
  sinir = hiz.sinir;
  const r = oran(cihaz(), sinir, pencere.en, pencere.boy);
  const [W, H] = [Math.floor(pencere.en * r), Math.floor(pencere.boy * r)];
  if (M.gorus.W === W && M.gorus.H === H && M.gorus.dpr === r) return false;
  if (M.gorus.W) M.kam.z *= r / M.gorus.dpr;
  M.gorus = new Gorus(M.kam, W, H, r, mod);
  if (!M.etkilesim) sigdir();
  return true;
}
/** After each frame, with what the still layer took. `olagan`: a slow one tells of a slow phone. */
export function hizDenetle(ms: number, olagan: boolean): void {
  if (olagan || ms < HIZLI_MS) hiz = yavasla(hiz, ms, performance.now());
}

export function cozunurlukKur(): void {
  const kamera = depo.oku("brenvald_kamera") ?? "egik";
  mod = KAMERA_MODU[kamera as keyof typeof KAMERA_MODU] ?? KAMERA_MODU.normal;
  if (!depo.oku("brenvald_dpr_v6")) {
    depo.sil("brenvald_dpr");
    depo.yaz("brenvald_dpr_v6", "1");
  }
  if (HAFIF) sinir = 1;
  else if (depo.oku("brenvald_net2") !== "0" && cihaz() >= 2) sinir = Math.min(3, cihaz());
  hiz.sinir = sinir;
  pencereOku();
  addEventListener("resize", pencereOku, true); // before anybody who draws on it
  boyut();
}
