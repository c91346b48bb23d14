// What the land and the castles on it need when the map opens.
import { efektKur } from "./efekt";
import { ciz } from "./kare";
import { karoKur } from "./karo";
import { resimlerKur } from "./resimler";
import { duzZeminYukle } from "./zemin-duz";

export function zeminKur(): void {
  void duzZeminYukle().then(ciz);
  karoKur();
  void resimlerKur();
  efektKur();
}
