import { expect, test } from "vitest";
import { sarim, seritler } from "./durgun";

test("a strip that comes in takes the place of what left: after any way the layer holds the whole view", () => {
  const [W, H] = [7, 5];
  const kat: string[][] = Array.from({ length: H }, () => Array<string>(W).fill(""));
  const boya = (ox: number, oy: number, p: { x0: number; y0: number; x1: number; y1: number }) => {
    for (const yer of sarim(W, H, ox, oy))
      for (let y = Math.max(p.y0, yer.y0); y < Math.min(p.y1, yer.y1); y++)
        for (let x = Math.max(p.x0, yer.x0); x < Math.min(p.x1, yer.x1); x++)
          kat[y + yer.dy]![x + yer.dx] = `${x - ox},${y - oy}`; // the world's pixel that shows there
  };
  let [ox, oy] = [-23, 11];
  boya(ox, oy, { x0: 0, y0: 0, x1: W, y1: H });
  for (const [dx, dy] of [
    [3, 0],
    [0, -2],
    [-1, 1],
    [-3, -2],
    [2, 2],
    [0, 0],
  ] as const) {
    ox += dx;
    oy += dy;
    for (const p of seritler(W, H, dx, dy)) boya(ox, oy, p);
    for (const yer of sarim(W, H, ox, oy))
      for (let y = yer.y0; y < yer.y1; y++)
        for (let x = yer.x0; x < yer.x1; x++) expect(kat[y + yer.dy]![x + yer.dx]).toBe(`${x - ox},${y - oy}`);
  }
});
