import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum, TuzakIsi } from "../tipler";
import { yeniDurum } from "../yeni-durum";

const DK = 60_000;
const T = Date.UTC(2026, 2, 18, 12);
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  return () => vi.useRealTimers();
});
const kale = (ek: Partial<Durum> = {}): Durum => ({ ...yeniDurum(), ...ek });

it.each<[string, Partial<Durum>, boolean, number]>([
  ["is built whole", {}, true, 10_000],
  ["regrows 5 % an hour", { sur: 5000, surT: T - 60 * DK }, true, 5500],
  ["burns 1 % a minute", { sur: 9000, surT: T - 60 * DK, yangin: T + DK }, true, 3000],
  ["burns down to nothing", { sur: 5000, surT: T - 60 * DK, yangin: T + DK }, true, 0],
  ["waits for a whole minute", { sur: 5000, surT: T - DK + 1 }, false, 5000],
  ["is never higher than whole", { sur: 12_000, surT: T }, true, 10_000],
  ["goes on after the clock was set back", { sur: 5000, surT: T + 900 * DK }, true, 5000],
])("the wall %s", (_, once, degisti, sur) => {
  const d = kale(once);
  expect([BV.surIsle(d), d.sur]).toEqual([degisti, sur]);
  expect(BV.surIsle(d)).toBe(false);
  expect(d.surT).toBeLessThanOrEqual(T);
});

describe("traps", () => {
  const bitisler = (d: Durum) => d.tuzakQ!.map((q) => (q.bitis - T) / 1000);

  it("are built one batch after another, and stand when their time is over", () => {
    const d = kale({ tuzakHasar: { tas: 10 } });
    expect([BV.tuzakKur(d, "tas", 100), BV.tuzakKur(d, "tas", 50), BV.tuzakOnar(d, "tas")]).toEqual(["", "", ""]);
    expect(bitisler(d)).toEqual([600, 900, 930]);
    expect([BV.tuzakIsle(d, T + 899_999), BV.tuzakSay(d), BV.tuzakKuyrukSay(d)]).toEqual([1, 100, 60]);
    expect([BV.tuzakIsle(d, T + 930_000), BV.tuzakSay(d), BV.tuzakHasarSay(d)]).toEqual([2, 160, 0]);
  });

  it("need room", () => {
    const d = kale({ kale: 3, tuzak: { ok: 5990 }, tuzakHasar: { ok: 20 } });
    const once = structuredClone(d);
    expect(BV.tuzakKur(d, "ok", 20)).toBe("Tuzak yeri yetmiyor (5.990 / 6.000)");
    for (const [k, n] of [["yok", 1] as const, ["ok", 0.9] as const, ["toString", 1] as const])
      expect(BV.tuzakKur(d, k, n)).toBe("Geçersiz");
    expect(d).toEqual(once);
    expect(BV.tuzakOnar(d, "ok")).toBe("");
    expect([d.tuzakQ![0]!.n, d.tuzakHasar]).toEqual([10, { ok: 10 }]);
    expect(BV.tuzakOnar(d, "ok")).toBe("Tuzak yeri yetmiyor");
    expect(BV.tuzakOnar(d, "tas")).toBe("Hasarlı tuzak yok");
  });

  it("of a damaged queue are neither lost nor do they block it", () => {
    const d = kale({ tuzakQ: [{ i: "a", k: "ok", n: 5 } as TuzakIsi, { i: "b", k: "eski" as never, n: 9, bitis: T }] });
    expect(BV.tuzakKur(d, "ok", 1)).toBe("");
    expect([d.tuzak, bitisler(d)]).toEqual([{ ok: 5 }, [3]]);
  });

  it.each([
    ["no army in sight", undefined, 1400],
    ["an army of nobody", {}, 1400],
    ["guards alone: the right target, but they shrug traps off", { gergedan: 10 }, 560],
    ["others than the trap is made for, without guards", { ari: 10 }, 1260],
    ["a mixed army", { koc: 90, gergedan: 10 }, 1680],
  ])("are as strong as the enemy lets them be: %s", (_, ordu, guc) => {
    expect(BV.tuzakGuc({ tuzak: { tas: 100 } } as Durum, ordu)).toBe(guc);
  });
  it("gain with the castle's level", () => {
    expect(BV.tuzakGuc(kale({ kale: 25, tuzak: { tas: 100 } }))).toBe(2800);
  });
});

describe("farms", () => {
  it.each([
    [30, 40, 0, "ust", 409, "En üst seviyede"],
    [5, 5, 1e9, "kale", 409, "Çiftlik kale seviyesini geçemez (kale Sv 5)"],
    [1, 2, 14_999, "kaynak", 402, "Kaynak yetmiyor"],
  ])("of level %i at castle %i with %i iron stay as they are", (sv, kaleSv, dem, neden, kod, yazi) => {
    expect(BV.cftYukseltEngel(sv, kaleSv, dem, 1e9)).toEqual({ neden, kod, yazi });
  });
  it("give and hold what their level says", () => {
    expect(BV.cftYukseltEngel(1, 2, 15_000, 14_175)).toBeNull();
    expect([BV.cftSaatlik(1, "gum"), BV.cftSaatlik(30, "dem")]).toEqual([1000, 46_500]);
    expect([BV.farmDepo(), BV.farmDepo(30)]).toEqual([
      [5000, 5000, 1500],
      [60_000, 60_000, 18_000],
    ]);
    expect([BV.adaHak(14), BV.adaHak(35), BV.adaSaatlik(4, 1, 12)]).toEqual([1, 4, 2625]);
    const f = { x: 0, y: 0, sv: 1, t: T - 30 * DK, dem: 0, ate: 4000, gum: Number.NaN };
    expect(BV.farmGuncelle(f)).toMatchObject({ t: T, dem: 2500, ate: 5000, gum: 750 });
  });
});
