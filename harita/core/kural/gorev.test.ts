import { beforeEach, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum } from "../tipler";
import { yeniDurum } from "../yeni-durum";

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 18, 12) });
  return () => vi.useRealTimers();
});

it("a daily task pays once, on its own day", () => {
  const d: Durum = yeniDurum();
  BV.gorevSay(d, "uret", 49);
  expect(BV.gorevAl(d, "uret")).toBe(false);
  BV.gorevSay(d, "uret");
  expect(["uret", "uret", "toString"].map((k) => BV.gorevAl(d, k))).toEqual([true, false, false]);
  expect([d.ate, d.elmas, d.dem]).toEqual([110_000, 1025, 150_000]);
  BV.gorevSay(d, "zafer");
  vi.setSystemTime(new Date(2026, 2, 19));
  expect([BV.gorevAl(d, "zafer"), BV.gorevDurum(d), d.toplam]).toEqual([
    false,
    { gun: "2026-3-19", say: {}, alindi: {} },
    { uret: 50, zafer: 1 },
  ]);
});

it("achievements count what they name", () => {
  const d: Durum = { ...yeniDurum(), kale: 20, toplam: { yardim: 19.5, topla: 500 } };
  vi.spyOn(BV, "guc").mockReturnValue(2_000_000);
  expect(["kale", "guc", "yardim", "topla", "zafer", "yok"].map((k) => BV.basarimKademe(d, k))).toEqual([
    2, 2, 0, 3, 0, 0,
  ]);
  expect(["kale", "yok", undefined].map(BV.unvanAd)).toEqual(["🏰 Lord", "", ""]);
  vi.restoreAllMocks();
});

it("black diamonds are granted up to five a day of Turkey, and never overspent", () => {
  vi.setSystemTime(Date.UTC(2026, 2, 18, 20, 59));
  const d: Durum = yeniDurum();
  expect([BV.kepVer(d, 4), BV.kepVer(d, 3), BV.kepVer(d, 1), BV.kepBugun(d)]).toEqual([4, 1, 0, 5]);
  vi.setSystemTime(Date.UTC(2026, 2, 18, 21));
  expect([BV.kepBugun(d), BV.kepVer(d, 9), BV.kepVer(d, -2)]).toEqual([0, 5, 0]);
  expect([BV.kepHarca(d, 30), BV.kepHarca(d, 10), BV.cantaAdet(d, "kep")]).toEqual([
    "30 Kara Elmas gerekir (sende 10)",
    "",
    0,
  ]);
});
