// The figures' part of the map's start: nothing is loaded before the first army leaves.
import { KOLON } from "../isaret-ciz";
import { sahneYukleKur } from "../ordu-sahne/yukle";
import { kusatmaCiz } from "./halka";
import { kareKur, yuruyenleriIste } from "./kare";
import { kolonCiz } from "./kolon";
import { komutanYukle } from "./komutan";
import { sahneyeVer } from "./kusatma";
import { tozKur } from "./toz";

/** Whoever chooses an army will soon see it leave. */
export function orduHazirla(): void {
  yuruyenleriIste();
  komutanYukle();
}

export function figurKur(): void {
  kareKur();
  sahneYukleKur();
  tozKur();
  KOLON.ciz = (s, y) => (y.kusatma ? sahneyeVer(s, y) || kusatmaCiz(s, y) : kolonCiz(s, y));
}
