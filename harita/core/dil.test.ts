import { expect, it, vi } from "vitest";
import { yerAynen } from "./dil";

const SOZLUK: Record<string, string> = { "1. Ada": "Island 1", "İttifak Kulesi": "Alliance Tower", maden: "mine" };

it.each([
  ["Ece", "<Ece>"],
  ["maden · 1. Ada", "<maden> · <Island 1>"],
  ["Ece · Zümrüt", "<Ece · Zümrüt>"],
  ["Ece · maden", "<Ece> · <mine>"],
  ["[KRT] İttifak Kulesi", "<[KRT]> <Alliance Tower>"],
  ["maden", "<maden>"],
])("of %s only what the game calls so is read in the reader's language", (ad, beklenen) => {
  vi.stubGlobal("BV_DIL", { kod: "en", cevir: (m: string) => SOZLUK[m] ?? m });
  expect(yerAynen(ad).replaceAll("\u2068", "<").replaceAll("\u2069", ">")).toBe(beklenen);
  vi.stubGlobal("BV_DIL", undefined);
  expect(yerAynen(ad)).toBe(ad);
});
