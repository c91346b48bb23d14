// The islands' part of the map's start.
import { adalarKur } from "./adalar";
import { adaKartKur } from "./kart";
import { adaYerlestirKur } from "./yerlestir";

export function adaHaritaKur(): void {
  adaKartKur();
  adaYerlestirKur();
  adalarKur();
}
