// The figures' part of the map's start: nothing is loaded before the first army leaves.
import { KOLON } from "../isaret-ciz";
import { kusatmaCiz } from "./halka";
import { kareYuklemeKur } from "./kare";
import { kolonCiz } from "./kolon";

export function figurKur(): void {
  kareYuklemeKur();
  KOLON.ciz = (s, y) => (y.kusatma ? kusatmaCiz : kolonCiz)(s, y);
}
