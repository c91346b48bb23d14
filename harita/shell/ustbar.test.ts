import { expect, test, vi } from "vitest";
import { adAyikla } from "./diyalog";
import { kisaSayi } from "./ustbar";

test.each([
  [0, "0"],
  [9999, "9.999"],
  [10_000, "10,0 B"],
  [12_345, "12,3 B"],
  [99_999, "100,0 B"],
  [100_000, "100 B"],
  [999_999, "1000 B"],
  [1_234_567, "1,23 Mn"],
  [12_345_678, "12,3 Mn"],
  [-1500, "-1.500"],
])("%d in the top bar: %s", (n, yazi) => {
  expect(kisaSayi(n)).toBe(yazi);
});

test("a language without a short form for thousands gets them whole", () => {
  vi.stubGlobal("BV_DIL", { kod: "de", cevir: (m: string) => m });
  vi.stubGlobal("document", { documentElement: { lang: "de" } });
  expect([149_500, 1_234_567].map(kisaSayi)).toEqual(["149.500", expect.stringContaining("1,23\u00a0Mio.")]);
  vi.unstubAllGlobals();
});

test("a typed name is fit to stand anywhere", () => {
  expect(adAyikla("  <b>Kızıl \n  Tepe</b> ", 16)).toBe("bKızıl Tepe/b");
  expect(adAyikla(" <> ", 16)).toBe("");
  expect(adAyikla("abcdef", 4)).toBe("abcd");
});
