// One figure of an army at a point of the ground, walking in a direction.

import { BV } from "../../../core/bv";
import type { Taraf } from "../../dunya/kayitlar";
import type { Kalem } from "../../engine/kalem";
import type { Sahne } from "../../engine/ressam";
import { type Resim, yuzeyAc } from "../../engine/yuzey";
import { atesCiz } from "../../yerler/efekt";
import { devMi, type FigurTuru, ucanMi } from "./dizi";
import { adimBas, adimKaresi, aynali, CAPRAZ, DIK, yonSec, yuruyusu } from "./kare";

export const RENK: Record<Taraf, string> = { mavi: "#3b8bff", kirmizi: "#ff4d5e", yesil: "#35d07f" };

export interface Figur {
  tur: FigurTuru;
  x: number;
  y: number;
  boy: number;
  /** Its number in the formation. */
  no: number;
  /** Where it walks, as an angle on the screen. */
  aci: number;
  /** The army's colour. */
  renk?: string;
  /** The own companion, whose spirit shines. */
  benim?: boolean;
  opak?: number;
}

export const DEV_AGIR = 1.8;
export const DEV_KAT = (0.8 / 0.9) * 0.46;
const GOZCU_KAT = 0.943;
/** A cart's frame leaves room above it for its taller views. */
const ARABA_KAT = 4 / 3;
export const ADIM_MS = 87.5;
const ARI_MS = 190;
const ARABA_MS = 95;

/** Radius of the shadows' picture. */
const DISK = 32;
let disk: Resim | undefined;
function diskYap(): Resim {
  const c = yuzeyAc(2 * DISK, 2 * DISK);
  c.arc(DISK, DISK, DISK - 1, 0, 7);
  c.fill();
  return c.canvas;
}
/** A picture and no shape: there is one under everybody, and filled shapes cost the graphics chip more. */
export function golge(g: Kalem, x: number, y: number, rx: number, ry: number, opak: number): void {
  disk ??= diskYap();
  const { globalAlpha } = g;
  g.globalAlpha = globalAlpha * opak;
  g.drawImage(disk, x - rx, y - ry, 2 * rx, 2 * ry);
  g.globalAlpha = globalAlpha;
}
function isikCiz(g: Kalem, f: Figur, n: number, T: number): void {
  const renk = BV.KY_RENK[BV.dostR(BV.yukleOku())];
  if (!renk) return;
  const r = 0.6 * f.boy * n * (1 + 0.08 * Math.sin(T / 350));
  g.save();
  g.translate(f.x, f.y);
  g.scale(1, 0.38);
  g.globalAlpha *= 0.55;
  const isik = g.createRadialGradient(0, 0, 0, 0, 0, r);
  isik.addColorStop(0, renk);
  isik.addColorStop(1, `${renk}00`);
  g.fillStyle = isik;
  g.beginPath();
  g.arc(0, 0, r, 0, 7);
  g.fill();
  g.restore();
}

/** `n` is how many pixels a unit of the formation takes, `T` the clock of its steps; giants walk on fire with `ates`. */
export function birimCiz(s: Sahne, f: Figur, n: number, T: number, ates = true): void {
  const { opak = 1 } = f;
  if (opak !== 1) s.g.globalAlpha = opak;
  figurCiz(s, f, n, T, ates && opak === 1);
  if (opak !== 1) s.g.globalAlpha = 1;
}
const adimSuresi = (tur: FigurTuru): number =>
  ucanMi(tur) ? ARI_MS : devMi(tur) ? 90 * DEV_AGIR : tur === "araba" ? ARABA_MS : ADIM_MS;
function figurCiz(s: Sahne, f: Figur, n: number, T: number, ates: boolean): void {
  const { g, d } = s;
  const { tur, x, y, aci } = f;
  const dev = devMi(tur);
  const h = f.boy * (dev ? DEV_KAT : 1) * n;
  const boy = h * (tur === "gozcu" ? GOZCU_KAT : tur === "araba" ? ARABA_KAT : 1);
  const yuruyus = yuruyusu(tur);
  const yon = yuruyus && yonSec(yuruyus, aci);
  const kare = yuruyus && adimKaresi(yuruyus, yon!, Math.floor(T / adimSuresi(tur)), boy);
  if (dev && !kare) return;

  const ucar = ucanMi(tur);
  const dik = Math.abs(Math.sin(aci));
  const en = tur !== "araba" ? 0.42 : dik > DIK ? 0.6 * 0.42 : dik > CAPRAZ ? 0.42 : 1.25 * 0.42;
  golge(g, x, y, h * en, 0.13 * h, ucar ? 0.22 : 0.36);
  if (f.benim && tur === "yoldas") isikCiz(g, f, n, T);
  if (!kare) {
    g.fillStyle = tur === "yoldas" ? "#ffd166" : (f.renk ?? "#3b8bff");
    g.beginPath();
    g.arc(x, y - 4 * n, (tur === "yoldas" ? 9 : 4) * n, 0, 7);
    g.fill();
    return;
  }
  const t = 0.42 * boy;
  if (dev && ates && t > 8 * d)
    for (const ayak of [0, 1]) atesCiz(g, x + (ayak ? 0.32 : -0.32) * t, y + 0.14 * t, t, T + 211 * f.no + 397 * ayak);
  adimBas(g, yuruyus!, kare, boy, [x, y - (ucar ? (9 + 2.5 * Math.sin(T / 300)) * n : 0)], aynali(yon!, aci));
}
