// Members of `BV` that other parts of the game will add. They are optional, so callers compile and must test for them;
// whoever builds one deletes its line here.
import type { Durum } from "./tipler";

declare module "./bv" {
  interface Cekirdek {
    /** Number of islands that the player may found. */
    adaHak?(d: Durum): number;
  }
}
