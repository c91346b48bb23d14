// How many pixels the map's surface has: as many as the screen where the phone is quick, fewer where it is not.
import { depo } from "../../core/yardimci";
import { Gorus, HS, KAMERA_MODU, type KameraModu, sinirla } from "../dunya/koordinat";
import { M } from "./ortak";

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
/** The next lower cap after three slow frames in a row; a quick one between them starts the count again. */
export function yavasla(say: number, ms: number, sinir: number): { say: number; sinir: number } {
  if (ms < 40) return { say: 0, sinir };
  if (ms <= 110) return { say, sinir };
  return say < 2 ? { say: say + 1, sinir } : { say: 0, sinir: BASAMAK.find((b) => b < sinir) ?? sinir };
}

let mod: KameraModu = KAMERA_MODU.egik;
let sinir = 1.5;
let inis = 1.5;
let say = 0;
const cihaz = () => devicePixelRatio || 1;
/** The window as it was last told: to ask for its size in every frame would lay out the page in every frame. */
export let pencere = { en: 0, boy: 0 };
const pencereOku = () => {
  pencere = { en: innerWidth, boy: innerHeight };
};
/** The highest resolution that this phone gets. */
export const dprSinir = (): number => sinir;
export const adim = (): number => pikAdim(cihaz(), M.gorus.dpr);

export const tuval = (): HTMLCanvasElement => document.getElementById("c") as HTMLCanvasElement;

/** As long as the player has not moved the view, it shows the world around his castle. */
function sigdir(): void {
  const { kam, gorus, benim } = M;
  kam.z = gorus.zDol();
  [kam.x, kam.y] = benim?.o ?? [(HS.x0 + HS.x1) / 2, (HS.y0 + HS.y1) / 2];
  sinirla(gorus);
}
/** Fits the surface to the window; true when it changed. The view keeps its part of the world. */
export function boyut(): boolean {
  sinir = inis;
  const r = oran(cihaz(), sinir, pencere.en, pencere.boy);
  const c = tuval();
  const [W, H] = [Math.floor(pencere.en * r), Math.floor(pencere.boy * r)];
  if (c.width === W && c.height === H && M.gorus.dpr === r && M.gorus.W) return false;
  if (M.gorus.W) M.kam.z *= r / M.gorus.dpr;
  c.width = W;
  c.height = H;
  M.gorus = new Gorus(M.kam, W, H, r, mod);
  if (!M.etkilesim) sigdir();
  return true;
}
/** After a painting of the still layer that took this long. */
export function hizDenetle(ms: number): void {
  ({ say, sinir: inis } = yavasla(say, ms, inis));
}

export function cozunurlukKur(): void {
  const kamera = depo.oku("brenvald_kamera") ?? "egik";
  mod = KAMERA_MODU[kamera as keyof typeof KAMERA_MODU] ?? KAMERA_MODU.normal;
  if (!depo.oku("brenvald_dpr_v6")) {
    depo.sil("brenvald_dpr");
    depo.yaz("brenvald_dpr_v6", "1");
  }
  if (depo.oku("brenvald_hafif") === "1") sinir = 1;
  else if (depo.oku("brenvald_net2") !== "0" && cihaz() >= 2) sinir = Math.min(3, cihaz());
  inis = sinir;
  pencereOku();
  addEventListener("resize", pencereOku, true); // before anybody who draws on it
  boyut();
}
