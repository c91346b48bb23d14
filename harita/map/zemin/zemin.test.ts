import { expect, test } from "vitest";
import { type Nokta, proj } from "../dunya/koordinat";
import { SINIF_H, SINIF_W, sinifBul } from "../dunya/sinif";
import { bolgeAdi } from "../dunya/uzak-yer";
import { fazlalar } from "./karo-kasa";
import { izgaraCoz, kirmizidanSinif } from "./zemin-yukle";

test("a point's land class at the borders of cells and of the world", () => {
  const izgara = new Uint8Array(SINIF_W * SINIF_H).fill(5);
  izgara[1] = 3;
  for (const [x, y, sinif] of [
    [-9591, -8307, 5],
    [-9585.001, -8307, 5],
    [-9585, -8307, 3],
    [-9591.1, -8307, 0],
    [-9591, -8307.1, 0],
    [12849, 0, 0],
    [0, 3405, 0],
    [12848.9, 3404.9, 5],
    [Number.NaN, 0, 0],
  ] as const)
    expect(sinifBul(izgara, x, y), `${x} ${y}`).toBe(sinif);
});

async function gzip(b: Uint8Array<ArrayBuffer>): Promise<Uint8Array> {
  const akis = new Blob([b]).stream().pipeThrough(new CompressionStream("gzip"));
  return new Uint8Array(await new Response(akis).arrayBuffer());
}

test("land classes come plain, compressed, or out of the picture's red", async () => {
  const izgara = new Uint8Array(SINIF_W * SINIF_H).fill(4);
  expect(await izgaraCoz(izgara)).toBe(izgara);
  expect((await izgaraCoz(await gzip(izgara)))?.[7]).toBe(4);
  expect(await izgaraCoz(await gzip(izgara.subarray(1)))).toBeNull();
  expect(await izgaraCoz(new TextEncoder().encode("<!doctype html>"))).toBeNull();
  expect([0, 13, 14, 29, 30, 65, 66, 110, 148, 183, 216, 238].map((r) => kirmizidanSinif[r])).toEqual([
    6, 6, 3, 3, 0, 0, 4, 2, 8, 5, 7, 1,
  ]);
});

test("regions of the world", () => {
  for (const [boylam, enlem, ad] of [
    [30, 20, "Afrika"],
    [50, 30, "Orta Doğu"],
    [100, 40, "Asya"],
    [-100, 40, "Kuzey Amerika"],
    [-60, -10, "Güney Amerika"],
    [-20, 70, "Grönland"],
    [135, -25, "Avustralya"],
    [10, 50, "Avrupa"],
    [37, 55, "Rusya"],
    [42, 15, "Orta Doğu"],
  ] as const)
    expect(bolgeAdi(proj(boylam, enlem) as Nokta), ad).toBe(ad);
});

test("the store of tiles keeps its newest and drops those of other forms", () => {
  const hepsi = Array.from({ length: 170 }, (_, i) => ({ a: `1|${i}`, t: i }));
  expect(fazlalar([{ a: "0|5", t: 999 }, ...hepsi])).toEqual(["0|5", ...hepsi.slice(0, 30).map((k) => k.a)]);
  expect(fazlalar(hepsi.slice(0, 160))).toEqual([]);
});
