import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../../core/kurallar";
import type { Durum } from "../../core/tipler";
import { yeniDurum } from "../../core/yeni-durum";
import {
  cantaSatirlari,
  cantaToplam,
  cipi,
  indirim,
  kampanyaGun,
  kilit,
  kullanYazisi,
  sandiklariAc,
  urunBul,
  yedekParcalar,
} from "./kural";
import { paketSayfasi } from "./paket-icerik";

const elinde = (canta: Record<string, number>): Durum => ({ ...yeniDurum(), canta });

it("every item stands under one chip", () => {
  const cipler: Record<string, string> = {
    kaynak: "dem kdem kgum avt",
    hiz: "hiz hiz5 ehiz1440 ohiz tophiz24",
    savas: "kalkan72 ikalkan isin geri hizlicek gozengel ttas ilac telafi",
    dost: "psayfa pstakim kristal24",
    ekipman: "dt1 dttakim kep kep1000 kytakim kmtakim s1 v3",
    diger: "vip bsefer reset adaisin",
  };
  for (const [cip, urunler] of Object.entries(cipler))
    for (const k of urunler.split(" ")) expect([k, cipi(k)]).toEqual([k, cip]);
});

describe("the bag", () => {
  it("shows speed-ups of all kinds as one item, and counts them once", () => {
    const d = elinde({ ihiz60: 3, yhiz60: 2, ky_migfer_2: 3, bilinmez: 9 });
    expect(cantaSatirlari(d).map(({ k }) => k)).toEqual(["hiz60"]);
    expect(yedekParcalar(d)).toEqual([{ k: "migfer", ad: "Miğfer", kademe: 2, n: 3 }]);
    expect(cantaToplam(d)).toBe(8);
  });

  it("opens the small resource chests at once and leaves the big ones", () => {
    const d = { ...elinde({ kdem: 3, kgum: 1, dem: 1 }), dem: 5, gum: 0 };
    expect(sandiklariAc(d)).toEqual({ dem: 60_000, ate: 0, gum: 20_000 });
    expect([d.dem, d.gum, d.canta]).toEqual([60_005, 20_000, { dem: 1 }]);
  });

  it("says on the button where an item is used", () => {
    const d = elinde({});
    const yazilar = {
      dt3: "Tak",
      gozengel: "Tak",
      psayfa: "Demirci",
      ohiz: "Haritada",
      hiz60: "Kalede",
      reset: "Kullan",
    };
    for (const [k, yazi] of Object.entries(yazilar)) expect([k, kullanYazisi(d, urunBul(k)!)]).toEqual([k, yazi]);
    d.sonKayip = { t: Date.now(), birlik: { koc: 7 } };
    expect(kullanYazisi(d, urunBul("reset")!)).toBe("Kullan · +4");
  });
});

describe("the spending limit", () => {
  beforeEach(() => {
    vi.stubEnv("TZ", "Europe/Istanbul"); // it goes by the player's own calendar
    return () => {
      vi.useRealTimers();
      vi.unstubAllEnvs();
    };
  });
  it.each([
    // The week began in this month: month and week are used up, and the month lasts longer.
    ["2026-03-18T12:00+03:00", "2026-03-18T12:00+03:00", "Aylık", "1 Nisan"],
    // On the last days of a month the week outlasts it.
    ["2026-04-29T12:00+03:00", "2026-04-29T12:00+03:00", "Aylık", "4 Mayıs"],
    // Spent in the old month, but still this week.
    ["2026-04-29T12:00+03:00", "2026-05-01T12:00+03:00", "Haftalık", "4 Mayıs"],
    ["2026-12-02T12:00+03:00", "2026-12-31T23:30+03:00", "Aylık", "1 Ocak"],
  ])("used up on %s locks on %s", (harcandi, bugun, donem, gun) => {
    vi.useFakeTimers({ now: new Date(harcandi) });
    const d = { ...yeniDurum(), elmas: BV.AYLIK_ELMAS };
    BV.elmasHarca(d, BV.AYLIK_ELMAS - 100);
    vi.setSystemTime(new Date(bugun));
    expect([kilit(d, 100), kilit(d, 101)]).toEqual([null, { donem, gun }]);
  });
});

it("counts the days that are left of the campaign's month", () => {
  expect([new Date(2026, 6, 30, 12), new Date(2026, 6, 31, 12)].map((g) => kampanyaGun(g.getTime()))).toEqual([2, 1]);
});

describe("a bundle's page", () => {
  const sayfa = (k: string) => paketSayfasi(BV.PAKET.find((p) => p.k === k)!);
  it.each([
    ["g1", "8 gün 16 saat Hızlandırma", "5.000.000 Demir · 3.000.000 Lav · 2.000.000 Gümüş", 80],
    ["dp1", "Dostuna 6 parça Bronz takım", "Saldırı +%20 · Savunma +%20 · Can +%10 · Yürüyüş +%10", 50],
    ["kp1", "Komutanına 6 parça Bronz takım", "Saldırı +%20 · Savunma +%20 · Can +%10 · Yürüyüş +%10 · her orduda", 50],
    ["mp1", "18 mücevher · toplam +%180", "Dost ve komutan kıyafet yuvalarına takılır", 50],
  ])("%s comes to %s", (k, toplam, alt, yuzde) => {
    const p = BV.PAKET.find((x) => x.k === k)!;
    expect(sayfa(k).toplam.join(" ").trim()).toBe(toplam);
    expect(sayfa(k).alt.join(" · ")).toBe(alt);
    expect(indirim(BV.paketFiyat(p), BV.paketDeger(p))).toBe(yuzde);
  });

  it("breaks a long name at its dot or behind its first word", () => {
    expect(sayfa("g1").satirlar.map(({ n, ad, alt }) => [n, ad, alt])).toEqual([
      [2, "Hızlandırma", "24 saat"],
      [15, "Hızlandırma", "8 saat"],
      [40, "Hızlandırma", "1 saat"],
      [2, "Ordu", "Hızlandırma"],
      [3, "Işınlanma Taşı", undefined],
      [1, "Ada", "Işınlanma Taşı"],
      [250, "Demir Sandığı", undefined],
      [150, "Lav Sandığı", undefined],
      [100, "Gümüş Sandığı", undefined],
    ]);
  });
});
