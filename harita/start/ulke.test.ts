import { beforeEach, expect, it, vi } from "vitest";
import { sahne } from "../core/test-ekrani";

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("navigator", { languages: ["es-419", "zh-Hans-CN", "de-AT"], language: "tr" });
  return () => vi.useRealTimers();
});

/** A screen's first seconds on a phone with an account; `elde` is what the phone knows, `hesapta` what the server has. */
async function ekran(elde: string | null, ozet: object | number, yaz: object | number = {}) {
  const s = sahne({ "GET /kale/ozet": () => ozet, "POST /hesap/ulke": () => yaz });
  s.yaz("brenvald_hesap", { id: 7, anahtar: "a" });
  if (elde !== null) s.yaz("brenvald_ulke", elde);
  await s.ac();
  (await import("./ulke")).ulkeKur();
  await vi.advanceTimersByTimeAsync(5000);
  return { elde: localStorage.getItem("brenvald_ulke"), gonderilen: s.gidenler("POST /hesap/ulke").length };
}

it.each([
  ["never chose: the phone's region", null, { ulke: null }, {}, "CN", 1],
  ["the server refuses the guess: asked again later", null, {}, 400, null, 1],
  ["chose on another phone", null, { ulke: "TR" }, {}, "TR", 0],
  ["wants no flag, says the account", null, { ulke: "" }, {}, "", 0],
  ["wants no flag, says the phone", "", { ulke: null }, {}, "", 0],
  ["nobody knows whether he chose", null, 500, {}, null, 0],
])("a player who %s", async (_, elde, ozet, yaz, sonra, gonderilen) => {
  expect(await ekran(elde, ozet, yaz)).toEqual({ elde: sonra, gonderilen });
});

it("draws a flag from its place on the sheet, and none for what is no code", async () => {
  await ekran("TR", {});
  const { resim, bayrak, ad } = window.BV_ULKE!;
  expect(String(resim("TR", 40))).toContain("width:40px;height:30px");
  expect(String(resim("TR"))).toContain("background-position:66.67% 86.67%");
  expect([bayrak("TR"), ad("TR"), resim("tr"), bayrak("AQ")]).toEqual(["🇹🇷", "Türkiye", "", ""]);
});
