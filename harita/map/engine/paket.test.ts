import { afterEach, expect, test, vi } from "vitest";
import { paketAc, paketOku } from "./paket";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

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
test("a file comes when the line is back, however long it was cut; one that isn't there is given up", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("self", { name: "http://oyun/" });
  let kesik = 5;
  vi.stubGlobal("fetch", async (adres: string) => {
    if (--kesik > 2) return new Response("", { status: 502 }); // of a proxy, while the server starts anew
    if (kesik > 0) throw new TypeError("Failed to fetch");
    return adres.endsWith("yok.paket") ? new Response("", { status: 404 }) : new Response(govde);
  });
  const al = paketAc("var.paket")("b");
  await vi.advanceTimersByTimeAsync(60_000);
  expect(new TextDecoder().decode(await al)).toBe("12345");
  expect(await paketAc("yok.paket")("b")).toBeUndefined();
});
