import { expect, test } from "vitest";
import { oran, pikAdim, yavasla } from "./cozunurluk";

test.each([
  // screen's ratio, cap, window → surface's ratio
  [3, 1.5, 412, 915, 1.5],
  [2.75, 1.5, 412, 915, 1.375],
  [3, 3, 1400, 700, 2],
  [2, 3, 390, 844, 2],
  [1, 1.5, 1280, 800, 1],
])("a screen of ratio %d capped at %d (%d × %d) is painted at %d", (cihaz, sinir, en, boy, sonuc) => {
  expect(oran(cihaz, sinir, en, boy)).toBe(sonuc);
});
test("pixels move by whole pixels of the screen", () => {
  expect([pikAdim(2, 2), pikAdim(3, 2), pikAdim(2.75, 1.375)]).toEqual([1, 2, 1]);
});
test("three slow frames in a row lower the resolution, down to 1; those far apart never do", () => {
  const gor = (ara: number, sureler: number[]) => {
    let h = { sinir: 3, say: 0, t: 0 };
    return sureler.map((ms, i) => {
      h = yavasla(h, ms, (i + 1) * ara);
      return h.sinir;
    });
  };
  const yavas = Array<number>(12).fill(120);
  expect(gor(200, [120, 60, 120, 39, 120, 120, 60, 120])).toEqual([3, 3, 3, 3, 3, 3, 3, 2]);
  expect(gor(200, yavas).filter((_, i) => i % 3 === 2)).toEqual([2, 1.5, 1.25, 1]);
  expect(gor(20_000, yavas).at(-1)).toBe(3);
});
