import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum } from "../tipler";
import { yeniDurum } from "../yeni-durum";

const DK = 60_000;
const SAAT = 60 * DK;
const T = Date.UTC(2026, 2, 18, 12);
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  return () => vi.useRealTimers();
});
/** A player who holds one of the item, and no job, wound or loss. */
const eldeki = (k: string, ek: Partial<Durum> = {}): Durum => ({
  ...yeniDurum(),
  insaat: [],
  canta: { [k]: 1 },
  ...ek,
});

describe("an item that can't be used now stays in the bag", () => {
  it.each<[string, Partial<Durum>, string]>([
    ["kalkan24", { canta: {} }, "Çantanda yok"],
    ["s2", { tasSure: { s2: T } }, "Çantanda yok"],
    ["kalkan24", { kalkan: T + 30 * SAAT }, "Kalkan zaten açık (2 gün kaldı): süre üst üste eklenmez, bitince kullan"],
    ["kalkan24", { kalkan: T + 90 * DK }, "Kalkan zaten açık (2 sa kaldı): süre üst üste eklenmez, bitince kullan"],
    ["kristal2", { kristal: T + 1 }, "Kristal zaten açık (1 sa kaldı): süre üst üste eklenmez, bitince kullan"],
    ["kalkan3", { kalkanYasak: T + 20 * DK }, "Kalkanını bozdun: 20 dk sonra kalkan açabilirsin"],
    ["ikalkan", { kalkanYasak: T + DK }, "İttifak › 🗼 İttifak Kulesi penceresinden aç"],
    ["isin", {}, 'Haritada boş bir araziye dokun, "Buraya ışınlan"a bas'],
    ["s1", {}, "Profilindeki taş yuvasına dokunarak tak"],
    ["ohiz", {}, "Haritada, sol üstteki ordu listesinde yoldaki ordunun » düğmesine bas"],
    ["reset", {}, "Geri getirilecek kayıp yok (son 24 saatte ölen asker olmalı)"],
    [
      "reset",
      { sonKayip: { t: T - 25 * SAAT, birlik: { koc: 7 } } },
      "Geri getirilecek kayıp yok (son 24 saatte ölen asker olmalı)",
    ],
    ["ilac", {}, "Yaralı asker yok"],
    [
      "hiz",
      { insaat: [{ kod: "kale", bitis: T }] },
      "Süren inşaat ya da eğitim yok (kale ekranında Hızlandır düğmesinden de kullanılır)",
    ],
    ["hiz60", {}, "Kale ekranında Hızlandır düğmesinden kullanılır"],
    ["ttas", {}, "Brenvald kurarken harcanır: haritada bir kaleye dokun, Brenvald Kur'a bas"],
    ["adaisin", {}, "Bu eşya ilgili pencerede kullanılır, burada harcanmaz"],
    ["bilinmez", {}, "Bu eşya ilgili pencerede kullanılır, burada harcanmaz"],
  ])("%s, %o", (k, ek, yazi) => {
    const d = eldeki(k, ek);
    const once = structuredClone(d);
    expect(BV.kullan(d, k)).toBe(yazi);
    expect(d).toEqual(once);
  });
});

describe("a used item works once and is gone", () => {
  const yarali = { koc: 5, ari: 0, at: 0, gergedan: 2, karinca: 0 };
  it.each<[string, Partial<Durum>, Partial<Durum>]>([
    ["kdem", { dem: 1 }, { dem: 20_001 }],
    ["kalkan3", {}, { kalkan: T + 3 * SAAT }],
    ["kristal24", {}, { kristal: T + 24 * SAAT }],
    ["tophiz24", {}, { topHiz: T + 24 * SAAT }],
    ["bsefer", { bSefer: T + SAAT }, { bSefer: T + 8 * SAAT }],
    ["gozengel", {}, { gozEngel: T + 24 * SAAT }],
    ["vip", { vip: T }, { vip: T + 240 * SAAT }],
    [
      "ilac",
      { yarali, iyilesme: { sure: 9000, bitis: T + SAAT, birlik: { koc: 3 } } },
      {
        suru: { ...yeniDurum().suru, koc: 665, gergedan: 68 },
        yarali: { koc: 0, ari: 0, at: 0, gergedan: 0, karinca: 0 },
        iyilesme: null,
      },
    ],
    [
      "reset",
      { sonKayip: { t: T - 23 * SAAT, birlik: { koc: 7 } } },
      { suru: { ...yeniDurum().suru, koc: 664 }, sonKayip: null },
    ],
    [
      "hiz",
      {
        insaat: [
          { kod: "kale", bitis: T + SAAT },
          { kod: "at", bitis: T + 3 * SAAT },
        ],
      },
      {
        insaat: [
          { kod: "kale", bitis: T + SAAT },
          { kod: "at", bitis: T + SAAT },
        ],
      },
    ],
  ])("%s, %o", (k, once, sonra) => {
    const d = eldeki(k, once);
    expect(BV.kullan(d, k)).toBe("");
    expect(d).toEqual({ ...eldeki(k, once), canta: {}, ...sonra });
  });
});

it("whatever the shop sells works here, or the bag says where", () => {
  const yazi = "Bu eşya ilgili pencerede kullanılır, burada harcanmaz";
  const bosuna = BV.URUN.filter(({ k, ic }) => {
    const d = eldeki(k);
    return !ic && (BV.kullan(d, k) === yazi || (d.kalkan && !k.startsWith("kalkan"))); // a time without a field of its own
  });
  expect(bosuna.map(({ k }) => k)).toEqual(["adaisin"]); // the map says it
});

it("opens compensation chests from the oldest on", () => {
  const d = eldeki("telafi", {
    dem: 0,
    ate: 0,
    telafiP: [
      { i: 1, dem: 100, ate: 7 },
      { i: 2, dem: 200, ate: 0 },
    ],
  });
  expect([BV.kullan(d, "telafi"), d.dem, d.ate, d.canta.telafi]).toEqual(["", 100, 7, 1]);
  expect([BV.kullan(d, "telafi"), d.dem, d.canta.telafi]).toEqual(["", 300, 0]);
  d.canta.telafi = 3; // a count without chests corrects itself
  expect([BV.kullan(d, "telafi"), d.dem, d.canta.telafi]).toEqual(["Sandık boş", 300, 0]);
});

it("lets a broken shield be raised at once when the live settings say so", () => {
  BV.ayarUygula({ KALKAN_YASAK_DK: 0 });
  const d = eldeki("kalkan2", { kalkan: T + SAAT });
  BV.kalkanBoz(d);
  expect([BV.kullan(d, "kalkan2"), BV.kalkanKalan(d)]).toEqual(["", 2 * SAAT]);
  BV.ayarUygula({});
  BV.kalkanBoz(d);
  expect(BV.kalkanYasakKalan(d)).toBe(30 * DK);
});

it.each([
  [14, 0, 3, 3],
  [15, 0, 4, 3],
  [16, 0, 4, 4],
  [20, 1, 6, 5],
])("castle %i with VIP %i: %i armies, %i builders", (kale, vip, ordu, insaatci) => {
  const d = { kale, vip: T + vip };
  expect([BV.orduHakki(d), BV.insaatciSay(d)]).toEqual([ordu, insaatci]);
});
