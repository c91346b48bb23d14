import { expect, test } from "vitest";
import { CubukYol } from "./cubuk";
import type { Firca } from "./yuzey";

/** A brush that notes where the middle line of each bar begins and ends. */
function firca(ek: Partial<Firca> = {}) {
  const cizgiler: [x0: number, y0: number, x1: number, y1: number][] = [];
  let [x, y, aci] = [0, 0, 0];
  const g = {
    ...{ strokeStyle: "red", lineWidth: 2, lineCap: "butt", shadowBlur: 0 },
    ...{ globalAlpha: 1, globalCompositeOperation: "source-over" },
    ...{ getLineDash: () => [], getTransform: () => ({}), save() {}, restore() {} },
    setTransform: () => ([x, y, aci] = [0, 0, 0]),
    translate: (dx: number, dy: number) => ([x, y] = [dx, dy]),
    rotate: (a: number) => (aci = a),
    fillRect: (bas: number, _: number, boy: number) => {
      const yer = (u: number) => [x + u * Math.cos(aci), y + u * Math.sin(aci)] as const;
      cizgiler.push([...yer(bas), ...yer(bas + boy)]);
    },
    ...ek,
  };
  return { g: g as unknown as Firca, cizgiler };
}

test("bars lie along the lines and curves of a path", () => {
  const duz = new CubukYol();
  duz.git(0, 1, 2);
  duz.cek(0, 1, 12);
  const { g, cizgiler } = firca();
  expect(duz.ciz(0, g)).toBe(true);
  expect(cizgiler.flat().map(Math.round)).toEqual([1, 2, 1, 12]);

  // As a canvas reads them: a whole circle, half of one, and the other half.
  for (const [bas, son, ters, pay] of [
    [0, 7, false, 1],
    [Math.PI, 2 * Math.PI, false, 0.5],
    [0, Math.PI, true, 0.5],
    [6, 0.5, false, (0.5 + 2 * Math.PI - 6) / (2 * Math.PI)],
  ] as const) {
    const yay = new CubukYol();
    yay.yay(0, 50, 50, 20, 20, 0, bas, son, ters);
    const { g, cizgiler } = firca({ lineWidth: 0 });
    yay.ciz(0, g);
    const boy = cizgiler.reduce((t, [a, b, c, d]) => t + Math.hypot(c - a, d - b), 0);
    expect(boy / (40 * Math.PI)).toBeCloseTo(pay, 1);
    for (const [a, b, c, d] of cizgiler)
      expect(Math.abs(Math.hypot((a + c) / 2 - 50, (b + d) / 2 - 50) - 20)).toBeLessThan(0.3);
  }
});

test("what bars can't stand for is stroked", () => {
  const cizgi = () => {
    const yol = new CubukYol();
    yol.git(1, 0, 0);
    yol.cek(1, 9, 0);
    return yol;
  };
  const { g, cizgiler } = firca();
  const egri = cizgi();
  egri.baska();
  const dogru = cizgi();
  dogru.cek(2, 9, 9);
  for (const yol of [egri, dogru]) expect(yol.ciz(1, g)).toBe(false);
  expect(cizgi().ciz(2, g)).toBe(false); // the pen is another one since
  for (const ek of [{ strokeStyle: {} as CanvasGradient }, { shadowBlur: 2 }, { getLineDash: () => [4] }])
    expect(cizgi().ciz(1, firca(ek).g)).toBe(false);
  expect(cizgiler).toEqual([]);
});

test("light is added once, also where bars meet", () => {
  const isik = () => firca({ globalCompositeOperation: "lighter", lineWidth: 12 });
  const halka = new CubukYol();
  halka.yay(0, 0, 0, 90, 60, 0, 0, 7, false);
  const { g, cizgiler } = isik();
  expect(halka.ciz(0, g)).toBe(true);
  for (const [i, [x, y]] of cizgiler.slice(1).entries()) {
    expect(x).toBeCloseTo(cizgiler[i]![2], 5);
    expect(y).toBeCloseTo(cizgiler[i]![3], 5);
  }
  const simsek = new CubukYol();
  for (const [x, y] of [
    [0, 0],
    [9, 9],
    [18, 0],
  ] as const)
    simsek.cek(0, x, y);
  expect(simsek.ciz(0, isik().g)).toBe(false);
});
