// The figures' part of the map's start: nothing is loaded before the first army leaves.
import { KOLON } from "../isaret-ciz";
import { kavgaCiz } from "./halka";
import { kareYuklemeKur } from "./kare";
import { kolonCiz } from "./kolon";

export function figurKur(): void {
  kareYuklemeKur();
  KOLON.ciz = (s, y) => (y.kusatma ? kavgaCiz : kolonCiz)(s, y);
}
