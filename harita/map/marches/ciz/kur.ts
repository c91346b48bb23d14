// The figures' part of the map's start: no picture is loaded before the first army leaves.
import { KOLON } from "../isaret-ciz";
import { sahneYukleKur } from "../ordu-sahne/yukle";
import { kusatmaCiz } from "./halka";
import { kareKur } from "./kare";
import { kolonCiz } from "./kolon-ciz";
import { sahneyeVer } from "./kusatma";
import { tozKur } from "./toz";

export function figurKur(): void {
  kareKur();
  sahneYukleKur();
  tozKur();
  KOLON.ciz = (s, y) => (y.kusatma ? sahneyeVer(s, y) || kusatmaCiz(s, y) : kolonCiz(s, y));
}
