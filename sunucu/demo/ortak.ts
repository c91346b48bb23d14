// What the neighbours' turns share.
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { DK } from "../yol";
import type { Zar } from "./botlar";

/** One of the list; undefined when it is empty. */
export const sec = <T>(zar: Zar, liste: readonly T[]): T | undefined => liste[Math.floor(zar() * liste.length)];

const BURADA_MS = 3 * DK;
/** Does a real player sit at his phone? */
export const oynuyor = (dunya: Dunya, h: Oyuncu, simdi: number): boolean =>
  !h.bot && simdi - dunya.sonIstek(h) <= BURADA_MS;
