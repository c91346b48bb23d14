import { expect, test } from "vitest";
import { tablolariDenetle } from "./denetle.mjs";

test("a text that differs from a translated one in its figures alone needs no translation", async () => {
  const metinler = new Map(["7 dakika", "yedi dakika"].map((m) => [m, {}]));
  const eksikler = (await tablolariDenetle(metinler)).flatMap(({ eksik }) => eksik);
  expect(new Set(eksikler)).toEqual(new Set(["yedi dakika"]));
});
