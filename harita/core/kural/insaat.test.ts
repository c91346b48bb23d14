import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum, Ordu } from "../tipler";
import { yeniDurum } from "../yeni-durum";

const DK = 60_000;
const T = Date.UTC(2026, 2, 18, 12);
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  return () => vi.useRealTimers();
});
const kale = (ek: Partial<Durum> = {}): Durum => ({ ...yeniDurum(), rehberBitti: 1, ...ek });

describe("building", () => {
  it.each([
    [1, true, 140],
    [1, false, 34],
    [30, true, 1_570_200],
    [31, true, 1_595_009],
    [31, false, 443_218],
  ])("from level %i (castle: %s) takes %i s", (sv, kaleMi, sn) => {
    expect(BV.insaatSn(sv, kaleMi)).toBe(sn);
  });

  it("takes seconds in the first steps, then research shortens it", () => {
    const yeni = yeniDurum();
    expect([2, 3].map((sv) => BV.insaatSn(sv, true, yeni))).toEqual([3, 1200]);
    expect(BV.insaatSn(29, false, yeni)).toBe(3);
    expect(BV.insaatSn(3, true, kale({ ar: { ins: 10 } }))).toBe(960);
  });

  it("grows dearer with the step and with the castle", () => {
    expect([4, 5, 15, 25, 35].map(BV.adaKaleKat)).toEqual([1, 1.3, 1.6, 2, 2.5]);
    expect(BV.ustArt(20)).toBeCloseTo(1.15 ** 5 * 2);
    expect([BV.kaleBedelKat(10, 35), BV.kaleBedelKat(20, 35), BV.kaleBedelKat(30, 35)]).toEqual([2.5, 1.25, 1]);
    const gumlu = (kaleSv: number, sv: number, kaleMi: boolean) => BV.binaGumVar(kale({ kale: kaleSv }), sv, kaleMi);
    expect([gumlu(10, 9, true), gumlu(10, 10, true), gumlu(14, 14, false), gumlu(15, 1, false)]).toEqual([
      false,
      true,
      false,
      true,
    ]);
  });

  it("of the store protects more and more, up to a tenth", () => {
    expect([-3, 0, 1, 2, 50, 80].map(BV.depoKoruSv)).toEqual([0, 0, 1, 1.2, 10, 10]);
  });
});

describe("training", () => {
  it("takes no time until the first soldiers are there, or with a great army", () => {
    const d = yeniDurum();
    expect(BV.egitimSn(d, "koc")).toBe(0.001);
    expect(BV.egitimSn({ ...d, suru: { ...d.suru, koc: 5000 } }, "koc")).toBeCloseTo(4.88);
    d.kuyruk = { koc: { adet: 10, bas: T - 1, bitis: T } };
    BV.islerBitir(d);
    expect(BV.egitimSn(d, "koc")).toBeCloseTo(4.88);
    expect(BV.egitimSn(kale({ bina: { gergedan: 11 }, ar: { egt: 10 } }), "gergedan")).toBeCloseTo(17.636, 3);
  });

  it("is partly paid back for lost troops", () => {
    const d = kale({ bina: { koc: 3 } });
    expect(BV.telafiHesap(d, { koc: -1000, at: 500, _dostsuz: -1 } as Ordu)).toEqual({
      dem: 52_975,
      ate: 38_142,
      hiz: 0,
    });
    expect(BV.telafiHesap(d, { koc: -100_000 })!.hiz).toBe(16);
    expect(BV.telafiHesap(d, { koc: 5, at: 0 })).toBeNull();
  });
});

it("the first steps are done when the castle or the server says so", () => {
  const bitenler = (d: Durum | null, ek = {}) => BV.REHBER.filter((_, n) => BV.rehberTamam(d, n, ek)).map(([k]) => k);
  expect(bitenler(yeniDurum())).toEqual([]);
  expect(bitenler(null, { ad: "Bozkır", eposta: "a@b.c", cft: 2 })).toEqual(["ciftlik", "isim"]);
  const ilerleyen = kale({ kale: 3, bina: { tamir: 2, depo: 2, destek: 1 }, toplam: { uret: 1, yaratik: 1 } });
  expect(bitenler(ilerleyen, { ad: "Bozkır" })).toEqual([
    "kale2",
    "asker",
    "canavar",
    "kale3",
    "hastane",
    "destek",
    "depo",
  ]);
  expect(BV.rehberTamam(ilerleyen, 9)).toBe(false);
});

describe("troops", () => {
  it("fight better with barracks and research, in their role and against the right enemy", () => {
    const d = kale({ bina: { koc: 5 }, ar: { koc: 4 } });
    const taban = 10 * 1.2 * 1.2;
    expect(BV.birlikGuc(d, "koc")).toBeCloseTo(taban);
    expect(BV.birlikGuc(d, "koc", { tur: "savunma", agir: "at" })).toBeCloseTo(taban * 1.5 * 1.55);
    expect(BV.birlikGuc(d, "koc", { tur: "kale", agir: "ari" })).toBeCloseTo(taban);
    expect(BV.birlikGuc(d, "karinca")).toBe(0);
  });

  it("eat lava once a minute, and leave what a march needs", () => {
    const d = kale({ bakimT: undefined });
    const taban = BV.seferMasraf(9936);
    expect([BV.bakimSaatlik(d), taban, BV.seferMasraf(1), BV.seferMasraf(1000)]).toEqual([80, 1342, 1, 135]);
    expect([BV.bakimIsle(d), d.bakimT, d.ate]).toEqual([true, T, 100_000]);
    vi.setSystemTime(T + 59_000);
    expect(BV.bakimIsle(d)).toBe(false);
    vi.setSystemTime(T + 10 * DK);
    expect([BV.bakimIsle(d), d.ate]).toEqual([true, 99_986]);
    for (const [once, sonra] of [
      [taban + 5, taban],
      [taban - 5, taban - 5],
    ] as const) {
      d.ate = once;
      d.bakimT = Date.now() - 600 * DK;
      expect([BV.bakimIsle(d), d.ate]).toEqual([true, sonra]);
    }
  });
});

it("jobs that began while the phone's clock was a month ahead end with the clock", () => {
  const ay = 30 * 24 * 60 * DK;
  const bitis = T + ay + 5 * DK;
  const d = kale({ bakimT: T + ay, insaat: [{ kod: "koc", bitis }], kuyruk: { at: { adet: 3, bas: T, bitis } } });
  Object.assign(d, {
    arQ: { a1: { bitis } },
    bilQ: { tur: "kule", kod: "", bitis },
    dstQ: { bitis },
    kalkanYasak: bitis,
  });
  expect([BV.bakimIsle(d), BV.bakimIsle(d)]).toEqual([true, false]);
  const isler = [...d.insaat!, d.kuyruk.at!, d.arQ!.a1!, d.bilQ!, d.dstQ!];
  expect([...isler.map((is) => is.bitis), d.kalkanYasak]).toEqual(Array(6).fill(T + 5 * DK));
});

it("the companion learns up to the castle's level, and goes on when the castle has grown", () => {
  const d = kale({ kale: 3 });
  expect([BV.tecrube(d, 1000), d.yoldasSv, d.xp]).toEqual([1, 2, 600]);
  expect([BV.tecrube(d, 5000), d.yoldasSv, d.xp]).toEqual([1, 3, 4800]);
  d.kale = 4;
  expect([BV.tecrube(d, 0), d.yoldasSv, d.xp]).toEqual([1, 4, 3600]);
});
