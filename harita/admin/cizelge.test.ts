import { expect, test } from "vitest";
import { otuzGun } from "./cizelge";

const SERI = [
  { g: "2026-01-05", n: 7 },
  { g: "2025-12-07", n: 3 },
  { g: "2025-12-06", n: 9 }, // too old
];
test.each([
  ["an hour before midnight in Istanbul", "2026-01-05T20:00:00Z", "2025-12-07", 7],
  ["an hour after it", "2026-01-05T22:00:00Z", "2025-12-08", 0],
])("the chart's thirty days end today, %s", (_, simdi, ilk, bugun) => {
  const gunler = otuzGun(SERI, Date.parse(simdi));
  expect([gunler.length, gunler[0]!.g, gunler.at(-1)!.n]).toEqual([30, ilk, bugun]);
  expect(gunler.reduce((t, { n }) => t + n, 0)).toBe(ilk === "2025-12-07" ? 10 : 7);
});
test("a missing series is thirty empty days", () => {
  expect(otuzGun(undefined).map(({ n }) => n)).toEqual(Array(30).fill(0));
});
