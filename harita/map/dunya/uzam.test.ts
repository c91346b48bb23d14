/*
 * Checks the lookups that avoid a full scan: records by square, and outline edges by row. The list
 * tests cover both the selection for a view and the reuse of a cached grid as its list changes.
 * The outline tests cover borders, separate areas and a shape with many edges.
 */
import { expect, test } from "vitest";
import type { Nokta } from "./koordinat";
import { Gorus, KAMERA_MODU } from "./koordinat";
import { gorunen, halkada, icinde, izgara } from "./uzam";

/**
 * Neighbours in the list stand 40 km apart, so reading square by square disturbs the list's order.
 */
const noktalar = (n: number) => Array.from({ length: n }, (_, i) => ({ o: [(i % 50) * 40, i * 3] as Nokta, i }));
const bak = (x: number, y: number) => {
  const gorus = new Gorus({ x, y, z: 10 }, 400, 800, 1, KAMERA_MODU.normal);
  return { gorus, x0: 0, y0: 0, x1: 400, y1: 800 };
};

test("of a long list only what lies around the view comes back, in the list's order", () => {
  // 5000 records are just enough for the table of heads instead of the map.
  const liste = noktalar(5000);
  const bulunan = gorunen(liste, bak(800, 3000), 50);
  const icerde = liste.filter(({ o: [x, y] }) => Math.abs(x - 800) < 25 && Math.abs(y - 3000) < 75);
  // Record 1020 at (800, 3060) meets the condition; an empty selection would let the loop below
  // pass unchecked.
  expect(icerde.length).toBeGreaterThan(0);
  for (const k of icerde) expect(bulunan).toContain(k);
  expect(bulunan.length).toBeLessThan(60);
  expect(bulunan.map((k) => k.i)).toEqual(bulunan.map((k) => k.i).toSorted((a, b) => a - b));
});
test("appended records are added to the squares, another beginning builds them anew", () => {
  const liste = noktalar(400);
  const ilk = izgara(liste);
  liste.push({ o: [9000, 9000], i: 400 });
  expect(izgara(liste)).toBe(ilk);
  // 9000 / 30 = 300 in both directions.
  expect(ilk.get(65536 * 300 + 300)).toEqual([400]);
  // The grid compares the first record by identity, so a new object there is enough to discard it.
  liste[0] = { o: [-500, 0], i: -1 };
  expect(izgara(liste)).not.toBe(ilk);
  liste.length = 0; // refilled in place, as the mines are every six hours
  expect(izgara(liste).size).toBe(0);
});

const kare = (x: number, y: number, s: number) => [x, y, x + s, y, x + s, y + s, x, y + s, x, y];
// An edge counts when exactly one end has y above the point's, so the sides from 0 to 10 count at
// y = 0 but not at y = 10.
test.each([
  ["inside", [5, 5], true],
  ["on the top edge", [5, 0], true],
  ["on the bottom edge", [5, 10], false],
  ["inside the second outline", [25, 25], true],
  ["between them", [15, 15], false],
  ["in a dent of a long outline", [101, 0.2], false],
  ["in a tooth beside it", [100, 0.2], true],
])("a point %s", (_, p, sonuc) => {
  // A comb of 200 teeth: its edges lie in many rows.
  const tarak = [90, 1, 90, 2, 290, 2, 290, 1];
  // Tips stand at even x: at y = 0.2 the tooth at 100 spans 99.8 to 100.2.
  for (let x = 289; x > 90; x--) tarak.push(x, x % 2 ? 1 : 0);
  const alan = { x0: 0, y0: 0, x1: 300, y1: 40, hs: [kare(0, 0, 10), kare(20, 20, 10), tarak] };
  expect(icinde(p as Nokta, alan)).toBe(sonuc);
});
// Zero height would make the row height 0, so it falls back to 1; no edge crosses the point's y.
test("an outline without height holds nothing", () => expect(halkada([1, 5], [0, 5, 9, 5, 4, 5])).toBe(false));
