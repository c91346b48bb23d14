import { afterEach, describe, expect, it } from "vitest";
import { BV } from "../kurallar";
import type { Durum } from "../tipler";

afterEach(() => BV.ayarUygula({}));

describe("live settings", () => {
  it.each([
    ["SEFER_KAT", 10_000, 10_000],
    ["SEFER_KAT", "12000", 12_000],
    ["SEFER_KAT", 25_000, 9936],
    ["TUR_TAVAN", 1, 1],
    ["TUR_TAVAN", 1.01, 0.85],
    ["KALKAN_YASAK_DK", 0, 0],
    ["KALKAN_YASAK_DK", null, 30],
    ["KALKAN_YASAK_DK", " ", 30],
    ["KALKAN_YASAK_DK", [], 30],
    ["IK.R0", 40, 40],
    ["IK.kalkanBekle", "x", 24],
  ])("%s = %j gives %d, and its old value when it is gone", (anahtar, deger, sonuc) => {
    const ilk = BV.ayarAl(anahtar);
    BV.ayarUygula({ [anahtar]: deger });
    expect(BV.ayarAl(anahtar)).toBe(sonuc);
    BV.ayarUygula({});
    expect(BV.ayarAl(anahtar)).toBe(ilk);
  });

  it("reach the rules", () => {
    BV.ayarUygula({ SEFER_KAT: 10_000, TUR_SAYI: 2, "IK.R0": 40 });
    expect([BV.seferSiniri({ kale: 3 } as Durum), BV.turSavas(1).tur, BV.ikR(7)]).toEqual([30_000, 2, 40]);
  });

  it("stand in the shop's words", () => {
    BV.ayarUygula({ BSEFER_YUZDE: 35 });
    expect(BV.URUN.find((u) => u.k === "bsefer")!.yazi).toContain("35");
  });

  it("set prices, and a campaign halves them", () => {
    const urun = (k: string) => BV.URUN.find((u) => u.k === k)!;
    const satilik = BV.URUN.filter((u) => !u.satilmaz);
    const satilmaz = BV.URUN.find((u) => u.satilmaz)!;
    const [a, b, c] = satilik.map((u) => u.k) as [string, string, string];
    const ilkler = BV.URUN.map((u) => u.fiyat);
    BV.ayarUygula({
      [`FIYAT.${a}`]: 999.9,
      [`FIYAT.${b}`]: 1,
      [`FIYAT.${c}`]: 0,
      [`FIYAT.${satilmaz.k}`]: 5,
      KAMPANYA: "1",
    });
    expect([urun(a), urun(b)]).toMatchObject([
      { fiyat: 500, tamFiyat: 999 },
      { fiyat: 1, tamFiyat: 1 },
    ]);
    expect(urun(c).tamFiyat).toBe(ilkler[BV.URUN.indexOf(urun(c))]);
    expect(satilmaz.fiyat).toBe(ilkler[BV.URUN.indexOf(satilmaz)]);
    BV.ayarUygula({});
    expect([BV.KAMPANYA, ...BV.URUN.map((u) => u.fiyat)]).toEqual([false, ...ilkler]);
  });
});

describe("an alliance", () => {
  it.each([
    ["Kurucu", "ayar", true],
    ["Yardımcı", "ayar", false],
    ["Komutan", "kule", false],
    ["Komutan", "isaret", true],
    ["Yardımcı", "toString", false],
    ["Kurucu", "yeni", true],
    ["Kimse", "isaret", false],
  ])("lets a %s use the right %s: %s", (rol, yetki, izin) => {
    expect(BV.ikYetki(rol, yetki)).toBe(izin);
  });

  it("owns the area that is drawn", () => {
    const r = 27.5;
    const koseler = BV.ikCokgen(r);
    for (const [i, [x, y]] of koseler.entries()) {
      const [x2, y2] = koseler[(i + 1) % koseler.length]!;
      const [ox, oy] = [(x + x2) / 2, (y + y2) / 2];
      for (const [px, py] of [
        [x, y],
        [ox, oy],
      ] as const) {
        expect(BV.ikIcinde(px * 0.999, py * 0.999, r)).toBe(true);
        expect(BV.ikIcinde(px * 1.001, py * 1.001, r)).toBe(false);
      }
    }
    expect([BV.ikIcinde(0, 2 * r, r), BV.ikIcinde(1.1 * r, 0, r), BV.ikIcinde(1.2 * r, 0, r)]).toEqual([
      true,
      true,
      false,
    ]);
  });

  it("counts its levels within their limits", () => {
    expect([14, -2, undefined].map((sal) => BV.ikTekYuzde({ sal: sal as number }, "sal"))).toEqual([10, 0, 0]);
    expect([BV.ikAlanSav(3, { kor: 4 }), BV.ikGarKap(), BV.ikTekBedel(2)]).toEqual([0.07, 1_000_000, 13_500]);
    expect([45, 60, 360, 125].map(BV.dkYaz)).toEqual(["45 dk", "1 sa 0 dk", "6 sa 0 dk", "2 sa 5 dk"]);
  });
});
