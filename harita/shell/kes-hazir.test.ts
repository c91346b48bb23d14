import { expect, test } from "vitest";
import { type HazirListe, hazirSatirlar } from "./kes-hazir";

type Satir = NonNullable<HazirListe[string]>["f"][number];
const f = (kx: number, alan: number): Satir => [0, 0, 1, 1, kx, 0, alan];
const liste: HazirListe = {
  "a.webp|3": { a: "a", f: [f(0, 5), f(10, 9), f(20, 7)] },
  "b.webp|20": { a: "b", f: [f(0, 5), f(10, 9)] },
};

test.each([
  ["a.webp", 3, [0, 10, 20]],
  ["a.webp", 2, [10, 20]], // the largest, still from left to right
  ["a.webp", 4, null], // there may be a fourth
  ["b.webp", 30, [0, 10]], // there were no more than two
  ["c.webp", 1, null],
])("%s: %i figures", (yol, n, beklenen) =>
  expect(hazirSatirlar(liste, yol, n)?.f.map((s) => s[4]) ?? null).toEqual(beklenen),
);
