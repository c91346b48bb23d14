import { describe, expect, test } from "vitest";
import { DUNYA, Gorus, HS, KAMERA_MODU, type Kamera, koor, koorDunya, sinirla } from "./koordinat";

const gorus = (kam: Kamera, mod: keyof typeof KAMERA_MODU = "egik", [W, H] = [824, 1830], dpr = 2) =>
  new Gorus(kam, W!, H!, dpr, KAMERA_MODU[mod]);

test("the server counts from the corner of the home box", () => {
  expect([HS.x0, HS.y0, HS.x1, HS.y1].map((n) => n.toFixed(3))).toEqual([
    "2079.379",
    "-4876.270",
    "3933.198",
    "-3717.634",
  ]);
  expect(koor([HS.x0, HS.y0])).toEqual([0, 0]);
  expect(koor(koorDunya(965, 668))).toEqual([965, 668]);
});

describe.each(["normal", "egik", "3b"] as const)("camera %s", (mod) => {
  test("a point of the screen and its point of the world belong together, at the corners too", () => {
    const g = gorus({ x: 3000, y: -4200, z: 15.36 }, mod);
    for (const [x, y] of [
      [0, 0],
      [824, 0],
      [0, 1830],
      [824, 1830],
      [412, 915],
      [100, 1500],
    ] as const) {
      const [ex, ey] = g.ekran(g.dunya(x, y));
      expect(ex).toBeCloseTo(x, 6);
      expect(ey).toBeCloseTo(y, 6);
    }
  });
  test("each level is known by its number, and the world is never smaller than the view", () => {
    const g = gorus({ x: 0, y: 0, z: 1e-6 }, mod);
    sinirla(g);
    expect(g.kam.z).toBe(g.zDol());
    expect(g.kam.x).toBeGreaterThanOrEqual(DUNYA.x0);
    g.seviyeZ().forEach((z, i) => {
      g.kam.z = z;
      expect([g.seviyeNe(), g.seviyede()]).toEqual([i, true]);
    });
  });
});

test("a seated view puts the world on whole pixels, less than one of them away", () => {
  const g = gorus({ x: 3011.37, y: -4203.91, z: 15.36 });
  for (const adim of [1, 2]) {
    const o = g.oturt(adim);
    for (const n of o.sifir()) expect(Math.abs(n / adim - Math.round(n / adim))).toBeLessThan(1e-6);
    const [a, b] = [g.ekran([3000, -4200]), o.ekran([3000, -4200])];
    expect(Math.hypot(a[0] - b[0], a[1] - b[1])).toBeLessThan(adim);
  }
});

test("a view wider than the world stands over its middle", () => {
  const g = gorus({ x: -9000, y: -4000, z: 0.001 }, "egik", [3000, 400], 1);
  sinirla(g);
  expect(g.kam.x).toBe(1629);
});
