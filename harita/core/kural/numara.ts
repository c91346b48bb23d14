// Numbers as players read them: their own, and the points of the map.
import { BV } from "../bv";
import { adet, sayi } from "../yardimci";

/** What is added to a map point's x and y to get the numbers that players see. */
export const KOOR_OFS: [number, number] = [7000, 4000];

/** The number that players see in place of an account's id. */
export function oyuncuNo(id: unknown): number {
  const n = adet(id);
  return n && 10_000 + n;
}

const tam = (x: unknown) => Math.round(sayi(Number(x)));
/** A map point as players read it: 7120-3964. */
export function koorGos(x: unknown, y: unknown): string {
  return `${tam(x) + BV.KOOR_OFS[0]}-${tam(y) + BV.KOOR_OFS[1]}`;
}
export function koorIc(a: unknown, b: unknown): [number, number] {
  return [tam(a) - BV.KOOR_OFS[0], tam(b) - BV.KOOR_OFS[1]];
}
