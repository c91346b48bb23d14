// What the ground needs when the map opens.
import { ciz } from "./kare";
import { karoKur } from "./karo";
import { duzZeminYukle } from "./zemin-duz";

export function zeminKur(): void {
  void duzZeminYukle().then(ciz);
  karoKur();
}
