import { expect, test } from "vitest";
import { ilerlet, sarim } from "./durgun";

test("what comes in takes the place of what left: after any way the layer holds the whole view, and paints it seldom", () => {
  const [W, H, PAY] = [7, 5, 3];
  const [en, boy] = [W + PAY, H + PAY];
  const kat: string[][] = Array.from({ length: boy }, () => Array<string>(en).fill(""));
  const gorunen = (x: number, y: number) => ({ x0: x, y0: y, x1: x + W, y1: y + H });
  const noktalar = (p: ReturnType<typeof gorunen>, is: (x: number, y: number, yer: [number, number]) => void) => {
    for (const yer of sarim(p, en, boy))
      for (let y = yer.y0; y < yer.y1; y++) for (let x = yer.x0; x < yer.x1; x++) is(x, y, [x + yer.dx, y + yer.dy]);
  };
  const boya = (p: ReturnType<typeof gorunen>) =>
    noktalar(p, (x, y, [kx, ky]) => {
      kat[ky]![kx] = `${x},${y}`; // the world's pixel that lies there
    });
  let [x, y] = [-23, 11];
  let alan = gorunen(x, y);
  boya(alan);
  let boyanan = 0;
  const yol = [
    [3, 0],
    [0, -2],
    [-1, 1],
    [-3, -2],
    [1, 0],
    [1, 0],
    [1, 0],
    [2, 2],
    [-9, 1],
    [0, 0],
    [40, -30],
  ] as const;
  for (const [dx, dy] of yol) {
    [x, y] = [x + dx, y + dy];
    const yeni = ilerlet(alan, gorunen(x, y), PAY);
    for (const p of yeni.seritler) boya(p);
    if (yeni.seritler.length) boyanan++;
    alan = yeni.alan;
    noktalar(gorunen(x, y), (px, py, [kx, ky]) => expect(kat[ky]![kx]).toBe(`${px},${py}`));
  }
  expect(boyanan).toBeLessThan(yol.length - 3);
});
