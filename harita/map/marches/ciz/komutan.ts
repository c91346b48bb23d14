// The commander who rides with an army.
import { BV } from "../../../core/bv";
import { isi } from "../../../core/kural/sefer-turleri";
import { M } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import type { Yuruyen } from "../kayitlar";
import { ADIM_MS, golge } from "./figur";
import { adimBas, adimKaresi, aynali, komutanYuruyusu, yonSec, yuruyenleriIste } from "./kare";

export interface Komutan {
  gorunum?: string;
  sv?: number;
}
/** Height of a commander for a unit of size. */
const KOM_BOY = 1.38;

const yuruyusAl = ({ gorunum }: Komutan) =>
  BV.komutanGorunumVar(gorunum) ? komutanYuruyusu(BV.KOM_GORUNUM[gorunum].dosya) : undefined;
/** Whoever chooses an army will soon see it leave: its pictures come before, the commander's too. */
export function orduHazirla(): void {
  yuruyenleriIste();
  const kom = BV.komutanBen();
  if (kom) yuruyusAl(kom)?.film.kare(0, 30 * M.gorus.dpr);
}

export interface KomutanYeri {
  kom: Komutan;
  x: number;
  y: number;
  /** Where he looks, as an angle on the screen. */
  aci: number;
  /** The size of whom he leads with, in pixels, and whether that is a giant. */
  boy: number;
  dev: boolean;
  hop?: number;
  opak?: number;
}
/** His height beside a leader of this size. */
export const komutanBoyu = ({ boy, dev }: Pick<KomutanYeri, "boy" | "dev">): number =>
  boy * (dev ? 0.43 * 0.68 : 0.95) * KOM_BOY;

/** `T` is the clock of his steps, 0 while he stands still. */
export function komutanFigurCiz({ g }: Sahne, k: KomutanYeri, T: number): void {
  const { kom, x, y, aci, hop = 0, opak = 1 } = k;
  const yuruyus = yuruyusAl(kom);
  if (!yuruyus || !opak) return;
  const yon = yonSec(yuruyus, aci);
  const boy = komutanBoyu(k);
  const kare = adimKaresi(yuruyus, yon, Math.floor(T / ADIM_MS), boy);
  if (!kare) return;
  const govde = k.boy * (k.dev ? 0.43 : 1);
  g.globalAlpha = opak;
  golge(g, x, y, 0.25 * govde, 0.08 * govde, 0.34);
  adimBas(g, yuruyus, kare, boy, [x, y - hop], aynali(yon, aci));
  g.globalAlpha = 1;
}

/** Who leads an army; nobody leads scouts. */
export function konvoyKomutan(y: Yuruyen): Komutan | null {
  if (isi(y.r).dusman === "gozcu") return null;
  return y.diger ? (y.diger.kom ?? null) : BV.komutanBen();
}
