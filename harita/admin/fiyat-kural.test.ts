import { expect, test, vi } from "vitest";
import { BV } from "../core/kurallar";
import { adimla, carp, fiyatOku, grubu, gruplari } from "./fiyat-kural";

const UST = 10_000_000;
test.each([
  ["kdem", "kaynak"],
  ["avt", "kaynak"],
  ["ihiz60", "hiz"],
  ["hizlicek", "savas"],
  ["kalkan8", "savas"],
  ["dt3", "dost"],
  ["dttakim", "dost"],
  ["kristal24", "dost"],
  ["ky_kilic_1", "ekipman"],
  [Object.keys(BV.TAS)[0]!, "ekipman"],
  ["vip", "diger"],
  ["constructor", "diger"],
])("%s stands under %s", (k, grup) => {
  expect(grubu(k)).toBe(grup);
});
test("prices as they are typed and stepped", () => {
  expect(["1.500", " 1 500 ", "", "12,5", "x", "99.9"].map(fiyatOku)).toEqual([1500, 1500, 0, 0, 0, 999]);
  expect([adimla(100, -1, UST), adimla(100, 1, UST), adimla(99, 1, UST), adimla(1, -1, UST)]).toEqual([
    90, 110, 100, 1,
  ]);
  expect([carp(1, 0.5, UST), carp(9_000_000, 2, UST)]).toEqual([1, UST]);
});
test("a search looks into names, keys and descriptions, the cheapest first", () => {
  const satir = (k: string, ad: string, fiyat: number, degisti = false) => ({
    k,
    ad,
    fiyat,
    yazi: "",
    simge: "",
    varsayilan: 1,
    degisti,
  });
  const hepsi = [satir("hiz60", "Kum Saati", 800), satir("hiz5", "IŞIK", 75), satir("vip", "VIP", 5, true)];
  const adlar = (...a: ["hepsi" | "dg" | "savas", string]) =>
    gruplari(hepsi, ...a).map((g) => [g.ad, ...g.satirlar.map((s) => s.k)]);
  expect(adlar("hepsi", "HIZ")).toEqual([]); // a dotless I is another letter
  expect(adlar("hepsi", "hiz")).toEqual([["Hızlandırma", "hiz5", "hiz60"]]);
  expect(adlar("hepsi", "ışık")).toEqual([["Hızlandırma", "hiz5"]]);
  expect(adlar("dg", "")).toEqual([["Diğer", "vip"]]);
  expect(adlar("savas", "")).toEqual([]);

  const document = { documentElement: { lang: "de" } };
  const BV_DIL = { kod: "de", cevir: (s: string) => s.replace("Kum Saati", "Sanduhr aus Inseln") };
  vi.stubGlobal("document", document).stubGlobal("BV_DIL", BV_DIL);
  expect(adlar("hepsi", "INSEL")).toEqual([["Hızlandırma", "hiz60"]]);
  vi.unstubAllGlobals();
});
