// The figures' part of the map's start: nothing is loaded before the first army leaves.
import { KOLON } from "../isaret-ciz";
import { kareYuklemeKur } from "./kare";
import { kolonCiz } from "./kolon";

/** Whoever draws sieges enters himself here; true when he has drawn one. */
export const KUSATMA: { ciz?: NonNullable<typeof KOLON.ciz> } = {};

export function figurKur(): void {
  kareYuklemeKur();
  KOLON.ciz = (s, y) => (y.kusatma ? !!KUSATMA.ciz?.(s, y) : kolonCiz(s, y));
}
