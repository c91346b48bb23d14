import { beforeEach, describe, expect, it } from "vitest";
import { BV } from "../../core/kurallar";
import { saatYaz } from "../../core/yardimci";
import { yeniDurum } from "../../core/yeni-durum";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { turVer } from "./eski-kayit";
import type { Rota } from "./kayitlar";
import { rotaKirik, rotaYer, yolEngel } from "./kirik";
import { sureYaz, yolSuresi, yolTuru } from "./yol";

const durum = { ...yeniDurum(), rehberBitti: 1 };
let hiz = 0;
const yer = (x: number, y: number, ek: Partial<Yer> = {}) => ({ o: [x, y], ad: "K", us: true, ...ek }) as Yer;
const yol = (x: number, y: number, ek: Partial<Rota> = {}, bas: Nokta = [0, 0]) =>
  ({ tur: "saldiri", p: [bas, [x, y]], km: 1, saniye: 60, hedef: null, ...ek }) as Rota;

beforeEach(() => {
  hiz = 0;
  Object.assign(BV, { yukleOku: () => durum, komutanHiz: () => hiz });
  M.benim = yer(0, 0, { sahip: "mavi" });
  M.ILCE = [];
  M.KAYNAK.length = M.YARATIK.length = 0;
});

it.each([
  [1, "gozcu", 0, 3],
  [1, "saldiri", 0, 10],
  [100, "saldiri", 0, 98],
  [100, "saldiri", 50, 65],
  [100, "gozcu", 50, 10],
  [100, "toplama", 0, 49],
  [50_000, "yaratik", 0, 3600],
] as const)("%i km as %s with +%i %% take %i s", (km, tur, ek, saniye) => {
  hiz = ek;
  expect(yolSuresi(km, tur)).toBe(saniye);
});
it("hurries to the first creatures of a new player", () => {
  const yeni = yeniDurum();
  BV.yukleOku = () => yeni;
  expect(yolSuresi(500, "yaratik")).toBe(12);
  yeni.toplam = { yaratik: 1 };
  expect(yolSuresi(500, "yaratik")).toBe(3);
});
it("writes durations and clocks", () => {
  expect([sureYaz(3599.7), sureYaz(65), saatYaz(3601), saatYaz(59.2), saatYaz(-4)]).toEqual([
    "1 sa 0 dk",
    "1 dk 5 sn",
    "1:00:01",
    "1:00",
    "0:00",
  ]);
});
it.each<[string, object, boolean?]>([
  ["gozcu", { gozcu: true }, true],
  ["yardim", { destek: true, yardim: true }],
  ["ciftlik", { farm: 0 }],
  ["donus", {}, true],
  ["savas", { kuleSal: true, kirmizi: true }],
  ["destek", { destek: true }],
])("shows others as %s what older versions stored as %j", (tur, izler, donus = false) => {
  const r = { ...yol(1, 1), tur: undefined, ...izler };
  expect(yolTuru(turVer(r as never, { donus }))).toBe(tur);
});

describe("the bend", () => {
  const egik = M.gorus.mod.egik;
  it("makes an L that the way home retraces", () => {
    const kose = rotaKirik(yol(100, 20 / egik))!;
    const eve = rotaKirik(yol(0, 0, { hedef: M.benim }, [100, 20 / egik]))!;
    for (const [x, y] of [kose, eve]) expect([x, y * egik]).toEqual([expect.closeTo(20), expect.closeTo(20)]);
  });
  it("bows on a straight line, to one side or the other by the march's number", () => {
    const kose = (seferId: number) => rotaKirik(yol(100, 0, { seferId }))!;
    expect([kose(4)[0], kose(4)[1] * egik, kose(5)[1] * egik]).toEqual([50, expect.closeTo(12), expect.closeTo(-12)]);
    expect(rotaKirik(yol(0, 0))).toBeNull();
  });
  it("goes round a castle, and counts the obstacles once", () => {
    const r = yol(100, 20 / egik);
    M.ILCE = [yer(60, 20 / egik)];
    const kose = rotaKirik(r)!;
    expect(kose[0]).toBeCloseTo(80);
    M.ILCE = [];
    expect(rotaKirik(r)).toBe(kose);
    r.p = [[0, 0], r.p[1]];
    expect(rotaKirik(r)).not.toBe(kose);
  });
  it("weighs castles, mines and creatures, but not those at the ends", () => {
    M.ILCE = [yer(30, 4), yer(4, 0), yer(60, 5)];
    M.KAYNAK.push({ o: [70, 2], ilce: yer(0, 0), tur: 0, sv: 4 });
    expect(yolEngel([0, 0], [50, 0], [100, 0], 1)).toBe(4);
  });
  it("puts an army on its leg", () => {
    const r = yol(100, 0, { M: [0, 100 / egik] });
    const boy = 100 + Math.hypot(100, 100);
    expect(rotaYer(r, 50 / boy).n).toEqual([0, expect.closeTo(50 / egik)]);
    expect(rotaYer(r, 2).n).toEqual([100, expect.closeTo(0)]);
  });
});
