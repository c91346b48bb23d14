import { expect, test } from "vitest";
import { paketOku } from "./paket";

const govde = new TextEncoder().encode(
  `${JSON.stringify([
    ["a", 3],
    ["bos", 0],
    ["b", 5],
  ])}\nxyz12345`,
);
async function oku(boy: number, son = govde.length) {
  const gelen: string[] = [];
  async function* akis() {
    for (let i = 0; i < son; i += boy) yield govde.slice(i, Math.min(son, i + boy));
  }
  const hata = await paketOku(akis(), (ad, p) => gelen.push(`${ad}=${new TextDecoder().decode(p)}`)).catch(
    (e: Error) => e,
  );
  return { gelen, hata };
}

test("parts come whole, however the line cuts the file", async () => {
  for (const boy of [1, 7, 30, 1000])
    expect(await oku(boy), `${boy} bytes at a time`).toEqual({ gelen: ["a=xyz", "bos=", "b=12345"], hata: undefined });
});
test("a line that breaks leaves the parts that had come, and says so", async () => {
  const { gelen, hata } = await oku(4, govde.length - 2);
  expect(gelen).toEqual(["a=xyz", "bos="]);
  expect(hata).toBeInstanceOf(Error);
  expect((await oku(4, 10)).hata).toBeInstanceOf(Error);
});
