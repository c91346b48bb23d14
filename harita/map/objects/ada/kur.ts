// The islands' part of the map's start.
import { adalarKur } from "./adalar";
import { adaYukle } from "./ciz";
import { adaKartKur } from "./kart";
import { adaYerlestirKur } from "./yerlestir";

export function adaHaritaKur(): void {
  adaKartKur();
  adaYerlestirKur();
  adalarKur();
  void adaYukle();
}
