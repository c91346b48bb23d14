import { expect, test, vi } from "vitest";
import type { Sahne } from "../../engine/ressam";
import { koseYol } from "./kose-yol";
import { rayBul, yolCiz } from "./yol-cizgi";

vi.mock("../../engine/damga", () => ({ damgaAl: () => ({ resim: { width: 512, height: 10 }, x: 256, y: 5 }) }));

test("the pieces of another player's road meet, also in a sharp bend", () => {
  const parcalar: { bas: number[]; son: number[] }[] = [];
  let [x, y, aci] = [0, 0, 0];
  const g = {
    ...{ save() {}, restore() {} },
    translate: (dx: number, dy: number) => ([x, y] = [dx, dy]),
    rotate: (a: number) => (aci = a),
    drawImage: (...[, , , , , , , en]: number[]) =>
      parcalar.push({ bas: [x, y], son: [x + en! * Math.cos(aci), y + en! * Math.sin(aci)] }),
  };
  const s = { g, d: 1, simdi: 1000, x0: 0, y0: 0, x1: 800, y1: 800 } as unknown as Sahne;
  yolCiz(s, rayBul(s, koseYol([50, 700], [400, 100], [500, 750], 140), "#fff", [], true)!);
  expect(parcalar.length).toBeGreaterThan(16);
  for (const [i, { bas }] of parcalar.slice(1).entries())
    for (const k of [0, 1]) expect(bas[k]).toBeCloseTo(parcalar[i]!.son[k]!, 3);
});
