// From which side a trooper is seen: he looks where he goes, and at the castle when he has arrived.
import { aynali, yonSec } from "../ciz/kare";
import type { An } from "./an";
import type { Resim } from "./firca";
import type { Adim } from "./plan";

/** `pay`: the picture's height for one of the trooper's own sheet. */
export type Bakis = Pick<Resim, "doku" | "ay" | "sola"> & { pay: number };

/** The sheet of views has six frames of each; its cells are higher than those of the troopers' own sheets. */
const KARE = 6;
const HUCRE = { ay: 0.91, pay: 112 / 96 };
/** Where they begin. Only who kneels is there from the side, too: before his other views. */
const BAS = { okcu: 0, cokuk: 30, sancak: 54, gergedan: 60, ari: 84 };
const SIRA: Record<ReturnType<typeof yonSec>, number> = {
  yan: -1,
  yukari: 0,
  asagi: 1,
  caprazYukari: 2,
  caprazAsagi: 3,
};

/** At a frame from 0 to 5 of what he does; nothing where his own sheet shows him, which is from the side. */
export function bakis(
  { s }: An,
  poz: "okcu" | "cokuk" | "gergedan" | "ari",
  { dx, dy }: Adim,
  kare: number,
): Bakis | undefined {
  const aci = Math.atan2(dy, dx);
  const yon = yonSec({ capraz: true }, aci);
  if (!s.yonler || (yon === "yan" && poz !== "cokuk")) return undefined;
  return { doku: s.yonler[BAS[poz] + KARE * SIRA[yon] + kare]!, ...HUCRE, sola: aynali(yon, aci) };
}

/** The frames of a shot that are there: each stands until the next. */
const ANLAR = [0, 3, 7, 10, 12, 18];
export const atisKaresi = (kare: number): number => ANLAR.findLastIndex((a) => a <= kare);

/** The standard that one archer of nine carries. */
export const sancak = ({ s, F }: An, faz: number): Bakis | undefined =>
  s.yonler && { doku: s.yonler[BAS.sancak + (Math.floor(8 * F + KARE * faz) % KARE)]!, ...HUCRE };
