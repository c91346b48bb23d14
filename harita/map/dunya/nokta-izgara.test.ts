/*
 * Compares the grid's nearest-point search with a plain scan over the same 300 seeded points.
 */
import { expect, test } from "vitest";
import { noktaIzgara } from "./nokta-izgara";
import { karisik } from "./tohum";

test("the nearest point is the same as by looking at all of them", () => {
  const rnd = karisik(5);
  const izgara = noktaIzgara<number>(40);
  expect(izgara.enYakin(0, 0)).toBeNull();
  const noktalar = Array.from({ length: 300 }, (): [number, number] => [
    Math.round((rnd() - 0.5) * 3000),
    Math.round((rnd() - 0.5) * 3000),
  ]);
  for (const [i, p] of noktalar.entries()) izgara.ekle(p, i);
  for (let n = 0; n < 300; n++) {
    // Queries reach 2500 km from the centre but points only 1500, so some start outside the filled
    // squares.
    const [x, y] = [(rnd() - 0.5) * 5000, (rnd() - 0.5) * 5000];
    const uzaklik = noktalar.map(([a, b]) => (a - x) ** 2 + (b - y) ** 2);
    // `indexOf` takes the first minimum, as the grid does for ties.
    expect(izgara.enYakin(x, y)!.v).toBe(uzaklik.indexOf(Math.min(...uzaklik)));
  }
});
