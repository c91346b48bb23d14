import { expect, it } from "vitest";
import "../core/kurallar";
import { ekipmanOku } from "./ekipman";

type Gelen = Parameters<typeof ekipmanOku>[0];
const ozet = (gelen: unknown) => {
  const { parcalar, toplam } = ekipmanOku(gelen as Gelen);
  return [parcalar.map((p) => [p.kademe, ...p.taslar]), Object.fromEntries(toplam)];
};

it("adds up outfits and gems, and only those that exist", () => {
  // A shield of tier 9, a sword whose tier is markup and gems of no level come from no player's castle.
  const kiy = { migfer: 2, kalkan: 9, kilic: '2" onerror="alert(1)', cizme: 4 };
  const tas = [[3, 1], [5, 0], [-2, 7, Number.NaN], []];
  expect(ozet({ kiy, tas })).toEqual([
    [[2, 3, 1], [0, 5], [0], [0], [0], [4]],
    { sav: 20 + 30 + 10 + 50, can: 0, sal: 0, hiz: 40 },
  ]);
  expect(ozet({})).toEqual([Array(6).fill([0]), { sav: 0, can: 0, sal: 0, hiz: 0 }]);
});
