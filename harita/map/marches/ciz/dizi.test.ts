import { expect, test } from "vitest";
import { brenvaldDizi, duzen, duzenBoy, halkadakiler, halkaYeri, suruDizi } from "./dizi";
import { koseYol } from "./kose-yol";
import { boyPayi } from "./yerlesim";

const turler = (d: ReturnType<typeof suruDizi>) => [...new Set(d.map((s) => s[0]))];

test("an army's size decides on its rows, its kinds on who is seen", () => {
  for (const [koc, n] of [
    [120_000, 5],
    [119_999, 4],
    [50_000, 4],
    [49_999, 3],
  ] as const)
    expect(suruDizi({ koc })).toHaveLength(1 + n * n);
  expect(turler(suruDizi({ karinca: 9 }))).toEqual(["yoldas", "koc"]);
  expect(turler(suruDizi({ karinca: 9, at: 1 }))).toEqual(["yoldas", "at"]);
  expect(turler(suruDizi())).toEqual(["yoldas", "koc", "at", "gergedan", "ari"]);
  const ari = suruDizi({ ari: 5 }).slice(1);
  expect(ari.map((s) => [+s[1].toFixed(1), s[2]])).toEqual([
    [-103.6, -33.75],
    [-103.6, 33.75],
    [-145.2, -33.75],
    [-145.2, 33.75],
  ]);
});

test("a rally's giants stand in rows, the one in the middle of the first leads", () => {
  const sira = (uye: number) => {
    const devler = brenvaldDizi("brenvald", { koc: 1 }, uye).filter((s) => s[0] === "brenvald");
    return [0, 1, 2, 3].map((a) => devler.filter((s) => s[1] === -90 * a || (!a && s[1] === 0)).length).filter(Boolean);
  };
  for (const [uye, olan] of [
    [1, [1]],
    [Number.NaN, [1]],
    [3, [3]],
    [4, [2, 2]],
    [5, [3, 2]],
    [10, [3, 3, 2, 2]],
    [12, [3, 3, 2, 2]],
  ] as const)
    expect(sira(uye)).toEqual(olan);
  expect(brenvaldDizi("kucuk", {}, 2)[0]).toEqual(["kucuk", 0, -97.5, 152]);
  const r = { tur: "brenvald", toplu: 5, topluN: 4, ordu: { koc: 1 } } as never;
  expect(
    Math.max(
      ...duzen({ r })
        .slice(4)
        .map((s) => s[1]),
    ),
  ).toBeCloseTo((-70 - 56 - 90) * 0.85);
  expect(duzenBoy(duzen({ r }))).toBeGreaterThan(160);
});

test("a road turns its corner without a jump and goes on behind its ends", () => {
  const yol = koseYol([0, 0], [100, 0], [100, 200], 140);
  expect(yol.kose).toEqual([55, 145]);
  let once = yol(-10);
  expect(once).toMatchObject({ x: -10, y: 0 });
  for (let u = -9; u <= 320; u++) {
    const p = yol(u);
    expect(Math.hypot(p.x - once.x, p.y - once.y)).toBeLessThan(1.1);
    expect(Math.abs(p.aci - once.aci)).toBeLessThan(0.1);
    once = p;
  }
  expect(once).toMatchObject({ x: 100, y: 220 });
});

test("figures are small near castles, and grow row by row as they have left one", () => {
  const t = { n: 10, bas: 4, son: 5, hiz: 20, cikar: true, girer: 100 };
  const paylar = (gecen: number, kalan: number) => [0, 100].map((geri) => boyPayi({ ...t, gecen, kalan }, geri));
  expect(paylar(5, 60)).toEqual([0.4, 0.4]);
  expect(paylar(12, 60)).toEqual([1, 0.4]);
  expect(paylar(60, 12)).toEqual([0.5, 1]); // the head goes in five seconds before the last row
  expect(boyPayi({ ...t, gecen: 12, kalan: 60, cikar: false }, 100)).toBe(1);
});

test("an army closes its ring around a creature from the side on which it came", () => {
  const dizi = Array.from({ length: 40 }, (_, i) => i);
  const halka = halkadakiler(dizi);
  expect(halka).toEqual([0, 1, 3, 6, 8, 11, 14, 16, 19, 21, 24, 27, 29, 32, 34, 37]);
  const acilar = (n: number) => halka.map((_, j) => halkaYeri(j, halka.length, n, 2)[0]);
  expect(new Set(acilar(0))).toEqual(new Set([2]));
  const son = acilar(2).sort((a, b) => a - b);
  const ara = son.slice(1).map((a, i) => a - son[i]!);
  expect(Math.max(...ara) - Math.min(...ara)).toBeLessThan(1e-9);
  expect(Math.max(...son) - Math.min(...son)).toBeGreaterThan(1.8 * Math.PI);
  expect(halka.filter((_, j) => halkaYeri(j, halka.length, 1.6, 2)[1] < 1)).toHaveLength(5);
});
