/*
 * Pins the linear and mixing sequences, the window seed and the words of spots and squares to
 * fixed numbers, so that a change in rounding or constants fails here.
 */
import { expect, test } from "vitest";
import { dogrusal, kareOzeti, karisik, ozet, pay1, pay2, pay3, pencereTohumu } from "./tohum";

// Computed a second time with whole numbers of any length, so that the two ways check each other.
const UINT = 2 ** 32;

test("the linear sequence keeps the rounding of 64-bit floats", () => {
  for (const [tohum, beklenen] of [
    [4242, [1744812643, 2118039040, 539471360, 1542014464, 1504116224, 25056768]],
    [9191, [1990843284, 800179712, 486899200, 2075842112, 290777344, 1982162240]],
    [5151, [1965306732, 429718784, 1793976640, 735969280, 1367748608, 952279040]],
  ] as const) {
    const f = dogrusal(tohum);
    // Multiplying undoes the division in the draw, and rounding recovers the whole state. From the
    // second step the product passes 2^53 and loses low bits: 2118039040 is a multiple of 256.
    expect(beklenen.map(() => Math.round(f() * 2147483647))).toEqual(beklenen);
  }
});

test("the window moves a seed, also while its product is negative", () => {
  // 82870 * 40503 wraps to -938483686; adding 4242 and masking the sign bit gives 1209004204.
  expect([4242, 9191, 7331].map((k) => pencereTohumu(k, 82870))).toEqual([1209004204, 1209009153, 1209007293]);
  expect(pencereTohumu(4242, 83242)).toBe(1224071320);
});

test("words of spots and squares", () => {
  for (const [k, w, ...beklenen] of [
    [1, 82870, 532541886, 3165503046, 2853791305],
    [1000001, 82870, 2816902182, 1579897102, 2718598449],
    [16104746, 82870, 3689526325, 3053844129, 3867623604],
    [91003, 83242, 379965988, 2136967828, 3212484819],
  ] as const) {
    const h = ozet(k, w);
    // Dividing by a power of two is exact here, so the fractions can be compared without
    // tolerance.
    expect([pay1(h), pay2(h), pay3(h)]).toEqual(beklenen.map((b) => b / UINT));
  }
  expect(pay3(kareOzeti(500, 200))).toBeCloseTo(0.931395895, 9);
});

test("the mixing sequence", () => {
  const f = karisik(1007919);
  expect([f(), f(), f(), f()]).toEqual([1388080067, 4223925895, 58963108, 3251213826].map((b) => b / UINT));
});
