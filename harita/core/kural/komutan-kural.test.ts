import { describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { KomutanSavasi } from "./komutan-kural";

describe("the commander's levels", () => {
  it("need more experience each, up to the last", () => {
    const gerekler = Array.from({ length: 41 }, (_, sv) => BV.komutanGerek(sv));
    expect([0, 1, 2, 10, 20, 39, 40].map((sv) => gerekler[sv])).toEqual([0, 220, 480, 4000, 12_000, 38_220, 0]);
    expect(gerekler.reduce((a, b) => a + b)).toBe(566_800);
    expect(BV.komutanGerek("x" as never)).toBe(0);
  });

  it.each([
    ["rise through several levels", [1, 5000, 10], [6, 900, 5]],
    ["stop at the cap with a full bar", [1, 5000, 3], [3, 780, 2]],
    ["wait there until the castle grows", [3, 780, 3], [3, 780, 0]],
    ["and go on then", [3, 780, 4], [4, 0, 1]],
    ["hold nothing at the top", [40, 500, 40], [40, 0, 0]],
    ["are never lowered by a cap", [5, 10, 2], [5, 10, 0]],
    ["survive a damaged record", [Number.NaN, Number.NaN, Number.NaN], [1, 0, 0]],
  ] as const)("%s", (_, [sv, xp, tavan], [yeniSv, yeniXp, atladi]) => {
    expect(BV.komutanSeviye(sv, xp, tavan)).toEqual({ sv: yeniSv, xp: yeniXp, atladi });
  });

  it("count only the experience that the cap let in", () => {
    expect(BV.komutanXpEkle(1, 0, 5000, 3).eklenen).toBe(1480);
    expect(BV.komutanXpEkle(1, 0, 1480, 3).eklenen).toBe(1480);
    expect(BV.komutanXpEkle(40, 500, 10, 40).eklenen).toBe(0);
  });

  it.each([
    [1, 0, 10, 1, 15],
    [9, 3419, 10, 3, 1],
    [10, 0, 10, 1, 0],
    [12, 0, 10, 1, 0],
  ])("%i with %i XP reaches the cap %i with books of kind %i: %i", (sv, xp, tavan, tur, n) => {
    expect(BV.komutanKitapSay(sv, xp, tavan, tur)).toBe(n);
  });
});

it.each([
  [0, 0, 0, 0],
  [1, 4.4, 0, 0],
  [10, 8, 6, 0],
  [20, 12, 9, 12],
  [30, 16, 12, 16],
  [40, 20, 15, 20],
])("skills at level %i: attack %d, speed %d, defence %d", (sv, sal, hiz, sav) => {
  expect(BV.komutanBonus(sv)).toMatchObject({ sal, hiz, sav });
  expect([BV.komKatSal(sv), BV.komHizYuzde(sv), BV.komKatSav(sv)]).toEqual([1 + sal / 100, hiz, 1 + sav / 100]);
});
it("shows closed skills with the value of their opening", () => {
  expect(BV.komutanBonus(0).yetenek.map((y) => [y.deger, y.acik])).toEqual([
    [4.4, false],
    [6, false],
    [12, false],
  ]);
});
it.each([
  [1.2, 32],
  [1, 10],
  [undefined, 10],
  [null, 10],
])("lays the factor %s over a table of per cents", (carpan, sal) => {
  expect(BV.komBonusTablo({ sal: 10 }, carpan)).toEqual({ sal });
});

it.each<[string, Partial<KomutanSavasi>, number | string]>([
  ["a victory", { kazandi: true }, 400],
  ["in a rally", { kazandi: true, toplu: true }, 320],
  ["a defeat with half an army", { n: 50 }, 60],
  ["a castle held", { yon: "sav", kazandi: true }, 200],
  ["a castle lost", { yon: "sav" }, 60],
  ["an enemy five levels below", { kazandi: true, benSv: 15 }, 400],
  ["and six", { kazandi: true, benSv: 16 }, 100],
  ["a tiny army", { n: 19 }, "az"],
  ["a tiny army against a friend", { n: 1, ayniIttifak: true }, "ittifak"],
  ["a newcomer", { yeniHesap: true, ciftSay: 9 }, "yeni"],
  ["the fourth time", { ciftSay: 3 }, "cift"],
])("experience of a battle: %s", (_, savas, beklenen) => {
  const sonuc = BV.komutanSavasXp({ n: 100, sinir: 100, karsiSv: 10, benSv: 10, ...savas });
  expect(sonuc).toEqual(typeof beklenen === "number" ? { xp: beklenen, yok: null } : { xp: 0, yok: beklenen });
});

it("draws for the middle book only from castle level 20 on, after the small one", () => {
  const zar = vi.fn().mockReturnValueOnce(99).mockReturnValueOnce(100).mockReturnValueOnce(39);
  expect(BV.komutanKitapZar(zar, 19)).toEqual({ kk1: 1, kk2: 0 });
  expect(BV.komutanKitapZar(zar, 20)).toEqual({ kk1: 0, kk2: 1 });
  expect(zar).toHaveBeenCalledTimes(3);
});
