import { expect, it } from "vitest";
import { BV } from "../kurallar";
import { yeniDurum } from "../yeni-durum";

const d = yeniDurum();
// Level 1 castle: a carrier takes 80, a ram 20. 60,000 in all, a quarter of them carriers.
const ordu = { karinca: 500, koc: 1500 };

it.each([
  ["the mine's hold", { tur: 0, sv: 5 }, { karinca: 750, koc: 0 }, false, 40_000, 2, 9600],
  ["a mixed army", { tur: 0, sv: 5 }, ordu, false, 40_000, 1.25, 15_360],
  ["the companion", { tur: 0, sv: 5 }, ordu, true, 40_000, 1.875, 10_240],
  ["what the army carries", { tur: 1, sv: 8 }, { koc: 100 }, false, 2000, 1, 960],
  ["next to nothing", { tur: 1, sv: 8 }, { koc: 0 }, false, 0, 1, 3],
] as const)("a gathering is planned by %s", (_, yatak, giden, dostlu, hedefMiktar, hizKat, sure) => {
  expect(BV.toplamaHesap(yatak, giden, dostlu, d)).toEqual({ hedefMiktar, hizKat, sure });
});
it("silver mines hold less, beyond the table as much as at its end", () => {
  expect(BV.kaynakMiktar(5) * BV.kaynakKat({ tur: 2, sv: 5 })).toBe(14_000);
  expect([BV.kaynakMiktar(12), BV.kaynakKat({ tur: 1, sv: 12 })]).toEqual([100_000, 1]);
});
