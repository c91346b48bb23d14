import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../../core/kurallar";
import type { Durum } from "../../core/tipler";
import { yeniDurum } from "../../core/yeni-durum";
import { sureY } from "../sure";
import { egitimSiparisi, enCokEgitim, insaatSure, iyBedel, iyPlan, maliyet } from "./formul";
import { surenler, tikIsle } from "./tik";

const T = new Date(2026, 2, 18, 12).getTime();
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  return () => {
    vi.useRealTimers();
  };
});
const kale = (ek: Partial<Durum> = {}): Durum => ({ ...yeniDurum(), rehberBitti: 1, surT: T, ...ek });
const binalar = (sv: number) => ({ koc: sv, at: sv, gergedan: sv, ari: sv, depo: sv, karinca: sv, tamir: sv });

it.each([
  [1, false, [500, 500, 0]],
  [5, false, [7800, 7400, 0]],
  [14, false, [171_200, 161_800, 0]],
  [15, false, [902_000, 852_400, 135_300]],
  [10, true, [156_000, 147_400, 23_400]],
  [16, true, [15_559_800, 14_704_000, 2_334_000]],
])("the step from level %i (castle: %s) costs %j", (sv, kaleMi, bedel) => {
  expect(maliyet(kale({ kale: sv }), sv, kaleMi)).toEqual(bedel);
});

it("every level up to the top has a price and a duration that never fall", () => {
  for (const kaleMi of [false, true])
    for (let sv = 2; sv < 50; sv++) {
      const [once, simdi] = [sv - 1, sv].map((s) => {
        const d = kale({ kale: s });
        return [...maliyet(d, s, kaleMi), insaatSure(d, s, kaleMi)];
      });
      expect(simdi!.every((n, i) => Number.isFinite(n) && n >= once![i]!)).toBe(true);
    }
});

it("says durations", () => {
  expect([59, 60, 3600, 86_400, 90_061].map(sureY)).toEqual([
    "59 sn",
    "1 dk 0 sn",
    "1 sa 0 dk",
    "1 gün 0 sa",
    "1 gün 1 sa",
  ]);
});

describe("training", () => {
  it("is limited by room, barracks and resources, and wounded soldiers need room too", () => {
    const zengin = { dem: 1e12, ate: 1e12, gum: 1e12, kale: 3, bina: binalar(3) };
    expect(enCokEgitim(kale(zengin), "koc")).toBe(600);
    const suru = { ...yeniDurum().suru, koc: 47_000 };
    const yarali = { ...yeniDurum().yarali, koc: 995 };
    expect(enCokEgitim(kale({ ...zengin, suru, yarali }), "koc")).toBe(5);
    const d = kale({ kale: 20, bina: binalar(20), dem: 5e6, ate: 3e6, gum: 2e5 });
    const n = enCokEgitim(d, "gergedan");
    const oder = (k: number) =>
      egitimSiparisi(d, "gergedan", k).bedel.every((b, i) => b <= [d.dem, d.ate, d.gum][i]! + 1);
    expect([oder(n), oder(n + 2)]).toEqual([true, false]);
    expect(enCokEgitim(kale({ dem: 0 }), "koc")).toBe(1);
  });
});

describe("healing", () => {
  const yarali = { koc: 900, at: 300, gergedan: 41, ari: 0, karinca: 7 };
  it("takes everybody whom iron and lava can heal, priced as it will be paid", () => {
    const d = kale({ kale: 12, bina: binalar(12), yarali });
    const tam = iyBedel(d);
    const bol = { ...d, dem: tam.bedel[0], ate: tam.bedel[1], gum: 0 };
    expect(iyPlan(bol)).toMatchObject({ n: 1248, tam: true, bedel: tam.bedel });
    for (const pay of [0.9, 0.37, 0.01]) {
      const az = { ...d, dem: Math.floor(tam.bedel[0] * pay), ate: Math.floor(tam.bedel[1] * pay) };
      const plan = iyPlan(az);
      expect(plan).toMatchObject({ tam: false, ...iyBedel(az, plan.birlik) });
      expect([plan.bedel[0] <= az.dem, plan.bedel[1] <= az.ate, plan.n > 1248 * pay * 0.9]).toEqual([true, true, true]);
    }
    expect(iyPlan({ ...d, dem: 0 }).n).toBe(0);
  });
});

describe("the tick", () => {
  it("finishes everything that ended meanwhile, once, and tells each of it", () => {
    const d = kale({
      kale: 5,
      bina: binalar(5),
      insaat: [
        { kod: "kale", bitis: T - 5000 },
        { kod: "depo", bitis: T - 1 },
        { kod: "at", bitis: T + 1 },
      ],
      kuyruk: { koc: { adet: 20, bas: T - 9000, bitis: T - 10 } },
      yarali: { ...yeniDurum().yarali, ari: 40 },
      iyilesme: { sure: 60, bitis: T, birlik: { ari: 100 } },
      dstQ: { bitis: T - 86_400_000 },
    });
    const once = structuredClone(d);
    const tik = tikIsle(d, T, new Map());
    expect(tik.bitenler.map((i) => i.tur).sort()).toEqual(["calisma", "egitim", "insaat", "iyilesme", "kale"]);
    expect(tik.bitenler.find((i) => i.tur === "iyilesme")?.n).toBe(40);
    expect([d.kale, d.bina.depo, d.bina.at, d.suru.koc, d.suru.ari, d.yarali.ari]).toEqual([
      6,
      6,
      5,
      once.suru.koc + 20,
      once.suru.ari + 40,
      0,
    ]);
    expect(d.insaat).toHaveLength(1);
    const sonra = structuredClone(d);
    expect(tikIsle(d, T, tik.surenler)).toMatchObject({ degisti: false, bitenler: [] });
    expect(d).toEqual(sonra);
  });

  it("also tells what the core finished first", () => {
    const d = kale({ kuyruk: { koc: { adet: 20, bas: T, bitis: T + 400 } } });
    const onceki = surenler(d);
    vi.setSystemTime(T + 500);
    BV.islerBitir(d);
    expect(tikIsle(d, T + 500, onceki).bitenler).toEqual([{ tur: "egitim", bitis: T + 400 }]);
  });
});
