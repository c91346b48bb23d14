import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum } from "../tipler";
import { yeniDurum } from "../yeni-durum";

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 18, 12) }); // a Wednesday
  return () => {
    BV.ayarUygula({});
    vi.useRealTimers();
  };
});
const zengin = (ek: Partial<Durum> = {}): Durum => ({ ...yeniDurum(), elmas: 10_000_000, canta: {}, ...ek });

describe("gems", () => {
  it("stop at the week's and the month's limit, and name the one that is nearer", () => {
    vi.setSystemTime(new Date(2026, 2, 31));
    const d = zengin({ harcama: { hafta: "2026-3-23", ht: 3_000_000, ay: "2026-3", at: 3_000_000 } });
    const once = structuredClone(d);
    expect(BV.elmasHarca(d, 700_000)).toBe("Aylık elmas sınırı: en çok 600.000 elmas daha harcayabilirsin");
    expect(d).toEqual(once);
    expect(BV.elmasHarca(d, 600_000)).toBe("");
    expect(d.harcama).toEqual({ hafta: "2026-3-30", ht: 600_000, ay: "2026-3", at: 3_600_000 });

    vi.setSystemTime(new Date(2026, 3, 1)); // the same week, another month
    expect(BV.elmasHarca(d, 3_000_001)).toBe("Haftalık elmas sınırı: en çok 3.000.000 elmas daha harcayabilirsin");
    vi.setSystemTime(new Date(2026, 3, 6));
    expect(BV.harcamaKalan(d)).toBe(3_600_000);
  });

  it("put out the fire", () => {
    const d = { ...yeniDurum(), elmas: 400, yangin: Date.now() + 1000 };
    expect(BV.yanginSondur(d)).toBe("Elmas yetmiyor (500 gerekir)");
    expect(BV.yanginKalan(d)).toBe(1000);
    d.elmas = 500;
    expect([BV.yanginSondur(d), d.elmas, d.yangin]).toEqual(["", 0, 0]);
    expect(BV.yanginSondur(d)).toBe("Kalen yanmıyor");
  });
});

describe("a bundle", () => {
  it.each([
    ["h1", "Bu paketi bu hafta aldın", new Date(2026, 2, 23)],
    ["a1", "Bu paketi bu ay aldın", new Date(2026, 3, 1)],
    ["e1", "Bu paket yalnız bir kez alınabilir", null],
  ])("%s can be bought once in its period", (k, hata, yenisi) => {
    const d = zengin();
    expect(BV.paketAl(d, k)).toBe("");
    expect(d.canta).toEqual(BV.PAKET.find((p) => p.k === k)!.ic);
    const once = structuredClone(d);
    expect(BV.paketAl(d, k)).toBe(hata);
    expect(d).toEqual(once);
    vi.setSystemTime(yenisi ?? new Date(2030, 0, 1));
    expect(BV.paketAlindi(d, k)).toBe(!yenisi);
  });

  it("costs half in a campaign, and half its contents without a price of its own", () => {
    const h1 = BV.PAKET[0]!;
    expect(BV.paketFiyat({ ...h1, fiyat: undefined })).toBe(h1.fiyat);
    BV.ayarUygula({ KAMPANYA: 1 });
    expect(BV.paketFiyat(h1)).toBe(10_750);
    expect(BV.paketDeger(h1)).toBe(43_000); // worth as much as ever
  });

  it("with a VIP card starts VIP at once, but keeps the card while VIP runs", () => {
    const d = zengin();
    BV.paketAl(d, "v1");
    expect([BV.vipKalan(d), d.canta.vip]).toEqual([10 * 86_400_000, undefined]);
    expect(BV.satinAl(d, "vip")).toBe(true);
    expect(d.canta.vip).toBe(1);
  });
});

it("sells sets as their contents, and nothing that is not for sale", () => {
  const d = zengin({ elmas: 720_000 });
  expect(BV.satinAl(d, "kytakim")).toBe(true);
  expect([d.elmas, Object.keys(d.canta)]).toEqual([0, BV.KIYAFET.map(([p]) => `ky_${p}_1`)]);
  d.elmas = 1e6;
  const once = structuredClone(d);
  for (const k of ["kep", "s1", "yok", "constructor", "kep1000"]) expect(BV.satinAl(d, k)).toBe(false);
  expect(d).toEqual(once);
});

it("has a catalogue row for everything that bundles and speed-ups name", () => {
  const kendiYeri = /^(ky_|_pars1$)/;
  const anilan = [...BV.PAKET, ...BV.URUN].flatMap((x) => Object.keys(x.ic ?? {})).filter((k) => !kendiYeri.test(k));
  const satirlar = new Set(BV.URUN.map((u) => u.k));
  expect([...anilan, ...BV.HIZ_ESYA.map(([k]) => k)].filter((k) => !satirlar.has(k))).toEqual([]);
  expect(satirlar.size).toBe(BV.URUN.length);
});

describe("the trader", () => {
  const kese = { dem: 100_000, ate: 100_000, gum: 100_000 };

  it.each([
    ["gd", 12, { gum: 99_997, dem: 100_012 }],
    ["da", 10_000, { dem: 80_000, ate: 110_000 }],
    ["da", 50_001, "Demir yetmiyor (100.002 gerekir)"],
    ["ag", 0.5, "Geçersiz"],
    ["ag", -5, "Geçersiz"],
    ["xx", 1, "Geçersiz"],
  ])("row %s, %d units", (k, n, beklenen) => {
    const d = zengin(kese);
    const once = structuredClone(d);
    const hata = BV.takas(d, k, n);
    if (typeof beklenen === "string") expect([hata, d]).toEqual([beklenen, once]);
    else expect([hata, d]).toEqual(["", { ...once, ...beklenen, takasH: d.takasH }]);
  });

  it("gives 20 million a week, which turns on Monday 00:00 in UTC+3", () => {
    vi.setSystemTime(Date.UTC(2026, 2, 22, 20, 59, 59));
    const d = zengin({ dem: 1e8 });
    expect(BV.takas(d, "da", 19_999_000)).toBe("");
    expect(BV.takas(d, "da", 1001)).toBe("Haftalık takas sınırı: bu hafta en çok 1.000 daha alabilirsin");
    vi.setSystemTime(Date.UTC(2026, 2, 22, 21));
    expect(BV.takasKalan(d)).toBe(20_000_000);
  });

  it("never leaves a player richer, whatever he trades in a row", () => {
    const d = zengin(kese);
    const deger = () => d.dem + d.ate + 10 * d.gum; // no row gives more by this measure than it takes
    for (let i = 0, once = deger(); i < 600; i++, once = deger()) {
      BV.takas(d, BV.TUCCAR[(i * 7) % 6]!.k, 1 + ((i * 131) % 997));
      expect(deger()).toBeLessThanOrEqual(once);
      expect(Math.min(d.dem, d.ate, d.gum)).toBeGreaterThanOrEqual(0);
    }
  });
});
