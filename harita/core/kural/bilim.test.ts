import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum } from "../tipler";
import { yeniDurum } from "../yeni-durum";

const SN = 1000;
const T = Date.UTC(2026, 2, 18, 12);
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  return () => vi.useRealTimers();
});
const kale = (ek: Partial<Durum> = {}): Durum => ({
  ...yeniDurum(),
  rehberBitti: 1,
  kale: 12,
  dem: 1e9,
  ate: 1e9,
  gum: 1e9,
  ...ek,
});

describe("a research", () => {
  it.each<[string, Partial<Durum>, string, string]>([
    ["needs the castle", { kale: 9 }, "koc", "Araştırma Merkezi kale 10. seviyede açılır"],
    [
      "waits for its barracks",
      { bina: { koc: 4 }, ar: { koc: 4 } },
      "koc",
      "Önce Koç Muharibi binasını yükselt: araştırma bina seviyesini (Sv 4) geçemez",
    ],
    [
      "waits for the castle",
      { kale: 11, ar: { ins: 5 } },
      "ins",
      "Önce kaleni yükselt: bu araştırma kale seviyesinin yarısını (Sv 5) geçemez",
    ],
    ["ends at its top level", { kale: 40, ar: { ins: 10 } }, "ins", "En üst seviyede"],
    ["needs silver", { gum: 2999 }, "at", "Gümüş yetmiyor"],
    ["needs lava", { ate: 56_699 }, "at", "Kaynak yetmiyor"],
    ["runs once", { arQ: { at: { bitis: T + 1 } } }, "at", "Bu araştırma zaten sürüyor"],
    [
      "runs once, also in an old record",
      { bilQ: { tur: "ar", kod: "at", bitis: T + 1 } },
      "at",
      "Bu araştırma zaten sürüyor",
    ],
    ["has a name that is known", {}, "karinca", "Geçersiz"],
  ])("%s", (_, ek, kod, yazi) => {
    const d = kale(ek);
    const once = structuredClone(d);
    expect(BV.bilBaslat(d, "ar", kod)).toBe(yazi);
    expect(d).toEqual(once);
  });

  it("is paid, runs beside others and counts once, before and after it is applied", () => {
    const d = kale();
    expect([BV.bilBaslat(d, "ar", "koc"), BV.bilBaslat(d, "ar", "top")]).toEqual(["", ""]);
    expect([1e9 - d.dem, 1e9 - d.ate, 1e9 - d.gum]).toEqual([120_000, 113_400, 6000]);
    expect([BV.arQ(d, "koc")!.bitis, BV.arSv(d, "koc"), BV.arCalisan(d)]).toEqual([T + 1200 * SN, 0, true]);
    vi.setSystemTime(T + 1200 * SN);
    expect([BV.arSv(d, "koc"), BV.arEk(d, "top"), BV.arCalisan(d)]).toEqual([1, 3, false]);
    expect([BV.bilIsle(d), BV.bilIsle(d)]).toEqual([true, false]);
    expect([d.ar, d.arQ]).toEqual([{ koc: 1, top: 1 }, {}]);
  });
});

it("the watchtower has one place for its work, and an old record's research may end there", () => {
  const d = kale({ bilQ: { tur: "ar", kod: "at", bitis: T + 1 } });
  expect(BV.bilBaslat(d, "kule", "")).toBe("Kule zaten yükseltiliyor");
  vi.setSystemTime(T + 1);
  expect([BV.bilBaslat(d, "kule", ""), BV.arSv(d, "at")]).toEqual(["", 1]);
  expect([1e9 - d.dem, 1e9 - d.ate, d.gum]).toEqual([1000, 900, 1e9]);
  vi.setSystemTime(T + 1 + 60 * SN);
  expect(BV.kuleSv(d)).toBe(2);
  expect([BV.bilIsle(d), BV.kuleSv(d), d.bina.kule]).toEqual([true, 2, 2]);
  d.kale = 2;
  expect(BV.bilBaslat(d, "kule", "")).toBe("Gözcü Kulesi kale seviyesini geçemez");
  expect([1, 10, 20, 30, 50].map((kule) => BV.kuleSavunma(kale({ bina: { kule } })))).toEqual([
    0.015, 0.15, 0.25, 0.3, 0.3,
  ]);
});

it("a high step costs silver too, and a high castle makes it dearer", () => {
  expect(BV.bilBedel("kule", 10, kale())).toEqual([78_000, 73_700, 0]);
  expect(BV.bilBedel("kule", 15, kale({ kale: 15 }))).toEqual([972_000, 918_500, 145_800]);
  expect(BV.destekBedel(9, kale({ kale: 4 }))).toEqual([60_000, 56_700, 0]);
});

it("the support centre is built from nothing, and asks for silver first", () => {
  const d = kale({ vip: T + 1, kale: 15 });
  expect(BV.destekBaslat({ ...d, dem: 0, gum: 0 })).toBe("Gümüş yetmiyor");
  expect([BV.destekBaslat(d), BV.destekBaslat(d)]).toEqual(["", "Destek Merkezi zaten yükseltiliyor"]);
  expect(BV.destekQ(d)).toEqual({ bitis: T + 45 * SN });
  vi.setSystemTime(T + 45 * SN);
  expect([BV.bilIsle(d), BV.destekSv(d), BV.destekKap(d)]).toEqual([true, 1, 33_413]);
  const yuksek = (destek: number, kaleSv: number) => BV.destekBaslat(kale({ kale: kaleSv, bina: { destek } }));
  expect([yuksek(30, 30), yuksek(12, 12)]).toEqual(["En üst seviye", "Destek Merkezi kale seviyesini geçemez"]);
});
