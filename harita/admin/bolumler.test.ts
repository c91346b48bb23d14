// What the sections make of the server's figures, where a wrong word would send staff the wrong way.
import { expect, test } from "vitest";
import "../core/kurallar";
import { donmaAyir } from "./donma";
import { yaratikOdulu, yaratikOzeti } from "./etkinlik";
import { yukselisi } from "./kaleler";
import { kucuk } from "./kart";
import { calismaYaz, etkinligi } from "./pano";

const DK = 60_000;
const SIMDI = Date.parse("2026-03-05T12:00:00Z");
const kale = { id: 1, ad: "Ova", resim: "", sv: 8, ittifak: "", son: 0 };

test.each([
  ["a jump tells its levels", { eski: 7, yeni: 9, zaman: SIMDI - 5 * DK, n: 2 }, "▲ Sv 7 → 9 +2", "5 dk önce · 2 kez"],
  ["one level does not", { eski: 7, yeni: 8, zaman: SIMDI - 5 * DK, n: 1 }, "▲ Sv 7 → 8", "5 dk önce"],
  ["days and hours", { bitis: SIMDI + 1500 * DK }, "🔨 Sv 8 → 9", "1 g 1 sa kaldı"],
  ["nearly an hour", { bitis: SIMDI + 59.4 * DK }, "🔨 Sv 8 → 9", "59 dk kaldı"],
  ["finished, but his phone sleeps", { bitis: SIMDI - 1 }, "🔨 Sv 8 → 9", "bitti, oyuncu girince işlenir"],
  ["raises of the week", { n: 3, zaman: SIMDI - 120 * DK }, "▲ 3 kez", "son 2 sa önce (7 gün)"],
])("a castle: %s", (_, ek, cip, yazi) => {
  expect(yukselisi({ ...kale, ...ek }, SIMDI)).toMatchObject({ cip, yazi });
});
test("a castle where nothing happened has no badge", () => {
  expect(yukselisi({ ...kale, n: 0 }, SIMDI)).toBeNull();
});

test.each([
  [
    "[1.21.68 turkiye.html] DONMA 2052 ms · acilistan 31 sn · harita",
    { etiket: "1.21.68 turkiye.html", ms: 2052, sn: 31, kalan: "harita" },
  ],
  ["[1.21.68 kale.html] HATA x is not a function", { etiket: "1.21.68 kale.html", kalan: "HATA x is not a function" }],
  ["without a tag", { etiket: "", kalan: "without a tag" }],
  [`[a] ${"x".repeat(900)}`, { etiket: "a", kalan: "x".repeat(400) }],
])("a report: %.50s", (m, parcalar) => {
  expect(donmaAyir(m)).toEqual(parcalar);
});

test("who was here fourteen minutes ago plays, after sixteen he has left", () => {
  const ayr = {
    sv: 5,
    itt: "KRT",
    kayitli: false,
    n: 2,
    sn: 3900,
    ot: [[SIMDI - 60 * DK, SIMDI - 14 * DK]] as [number, number][],
  };
  const [oyunda, cikti] = [14, 16].map((dk) => etkinligi({ ...ayr, son: SIMDI - dk * DK }, "", SIMDI));
  expect([oyunda!.oyunda, cikti!.oyunda]).toEqual([true, false]);
  expect([oyunda!.oturum, cikti!.oturum]).toEqual([
    expect.stringContaining("son işlem"),
    expect.stringContaining("çıkış"),
  ]);
  expect(oyunda!.gun).toBe("Son 24 saat: 2 giriş · toplam 1 sa 5 dk");
});
test("the server's running time", () => {
  expect([90_000, 86_399].map(calismaYaz)).toEqual(["1 g 1 sa", "0 g 23 sa"]);
});

test("an event of creatures says what it comes to", () => {
  const ozet = (oran: string) => yaratikOzeti({ sv: "12", oran, sinir: "100" });
  expect(ozet("20")).toMatch(/her 5 tanesinden .* yaklaşık 500 yaratık .* günde 20 hediye/);
  expect(["40", "150"].map((oran) => /her (\d+) tanesinden/.exec(ozet(oran))![1])).toEqual(["3", "1"]);
  expect(ozet("")).toBe("");
  expect(yaratikOdulu({ dtSv: 3 })).toBe(""); // a level without a jewel is no gift
  expect(yaratikOdulu({ dtSv: 3, dtAdet: 2, elmas: 1500 })).toBe("2 Mücevher Sv3 + 1.500 Elmas");
});

test("a search within a list finds names as any keyboard writes them", () => {
  expect([" ivan", "Ivan", "[İST]", "Şah"].map(kucuk)).toEqual(["ivan", "ivan", "[ist]", "sah"]);
});
