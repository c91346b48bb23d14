import { describe, expect, test } from "vitest";
import { figurleriKes, parmakIzi } from "./kes-piksel";

const RENK: Record<string, [number, number, number]> = {
  ".": [250, 250, 250], // ground
  ",": [246, 246, 246], // its soft shadow, step by step
  ";": [242, 242, 242],
  ":": [222, 222, 222], // too big a step from the ground
  "#": [40, 60, 120],
  a: [250, 200, 250], // as light as the ground, but coloured
};
/** Cuts a picture drawn with letters; each figure as "left,top width×height pixels". */
function kes(n: number, ...satirlar: string[]) {
  const piksel = new Uint8ClampedArray([...satirlar.join("")].flatMap((c) => [...RENK[c]!, 255]));
  return figurleriKes(piksel, satirlar[0]!.length, satirlar.length, n);
}
const ozet = (f: ReturnType<typeof kes>) => f.map((k) => `${k.kx},${k.ky} ${k.w}×${k.h} ${k.alan}`);
const halka = (ic: number) => {
  const en = ic + 4;
  const bos = ".".repeat(en);
  const duvar = `.${"#".repeat(en - 2)}.`;
  return [bos, duvar, ...Array<string>(ic).fill(`.#${".".repeat(ic)}#.`), duvar, bos];
};

describe("figures of a sheet", () => {
  test.each([
    ["touching at a side: one; at a corner: two", [".....", ".##..", ".#.#.", "....."], ["1,1 2×2 3", "3,2 1×1 1"]],
    ["the sheet's edge belongs to the ground", ["..##..", "..##..", "..##..", "......"], ["2,1 2×2 4"]],
    ["a shadow goes with the ground, a clear step stays", [".......", ".,;,.:.", "......."], ["5,1 1×1 1"]],
    ["a pale colour is no ground", [".....", ".aa..", "....."], ["1,1 2×1 2"]],
    ["nothing there", ["....", "....", "...."], []],
  ])("%s", (_, resim, beklenen) => {
    expect(ozet(kes(9, ...resim))).toEqual(beklenen);
  });

  test("the largest ones, from left to right, the larger first; of equals the upper one", () => {
    const resim = ["...........", ".....#.###.", ".........#.", ".#.........", ".....##....", "..........."];
    expect(ozet(kes(3, ...resim))).toEqual(["5,4 2×1 2", "5,1 1×1 1", "7,1 3×2 4"]);
  });

  test("a large hole is clear, a small one keeps its ground", () => {
    const [buyuk] = kes(1, ...halka(7));
    const [kucuk] = kes(1, ...halka(6));
    expect([buyuk!.alan, kucuk!.alan]).toEqual([81 - 49, 64]);
    const orta = (k: typeof buyuk) => [...k!.piksel.slice(4 * (4 * k!.w + 4), 4 * (4 * k!.w + 4) + 4)];
    expect([orta(buyuk), orta(kucuk)]).toEqual([
      [0, 0, 0, 0],
      [250, 250, 250, 255],
    ]);
  });
});

test("a file's fingerprint: length and hash", () => {
  expect(parmakIzi(new TextEncoder().encode("abc"))).toBe("3:7aigaz");
  const uzun = new Uint8Array(100_000);
  const once = parmakIzi(uzun);
  uzun[12 * 5000] = 1; // every twelfth byte counts
  expect(parmakIzi(uzun)).not.toBe(once);
});
