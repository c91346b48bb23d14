import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "./kurallar";
import { sahne } from "./test-ekrani";
import type { Durum } from "./tipler";
import { durumTamamla, yeniDurum } from "./yeni-durum";

const SAAT = 3_600_000;

describe("loading", () => {
  let s: ReturnType<typeof sahne>;
  beforeEach(() => {
    s = sahne();
  });

  it("gives a new castle and stores nothing when there is none", async () => {
    const BV = await s.ac();
    expect(BV.yukle()).toMatchObject({ dem: 150_000, elmas: 1000, canta: { isin: 2, hiz60: 16, kalkan2: 1 } });
    expect(s.oku("brenvald_kale")).toBeNull();
  });

  it("sends due patients home, as many as are wounded, and stores it at once", async () => {
    const iyilesme = { sure: 5, bitis: Date.now() - 1, birlik: { koc: 50, ari: 2 } };
    s.yaz("brenvald_kale", { suru: { koc: 100 }, yarali: { koc: 30, ari: 9 }, iyilesme });
    const d = (await s.ac()).yukle();
    expect([d.suru.koc, d.suru.ari, d.yarali.koc, d.yarali.ari, d.iyilesme]).toEqual([130, 2, 0, 7, null]);
    expect(s.oku("brenvald_kale").suru.koc).toBe(130);
  });

  it("keeps one shared record until the stored text changes", async () => {
    s.yaz("brenvald_kale", { dem: 5 });
    const BV = await s.ac();
    const ilk = BV.yukleOku();
    expect(BV.yukleOku()).toBe(ilk);
    s.yaz("brenvald_kale", { dem: 6 });
    expect(BV.yukleOku().dem).toBe(6);
  });
});

it.each<[string, object, Partial<Durum>]>([
  ["an emptied bag stays empty", { canta: {} }, { canta: {} }],
  ["a missing building gets its first level", { bina: { koc: 7 } }, { bina: { ...yeniDurum().bina, koc: 7 } }],
  ["numbers that were lost count as nothing", { dem: null, kale: "x", xp: -3 }, { dem: 0, kale: 1, xp: 0 }],
  ["odd fields get their default", { kuyruk: null, hazir: 3, suru: 0 }, { kuyruk: {}, hazir: yeniDurum().hazir }],
  ["unknown fields stay", { ileride: 1 }, { ileride: 1 } as object],
])("an older record: %s", (_, kayitli, sonuc) => {
  expect(durumTamamla(kayitli)).toEqual({ ...yeniDurum(), ...sonuc });
});

describe("the mailbox", () => {
  beforeEach(() => {
    vi.useFakeTimers({ now: 100 * SAAT });
    return () => vi.useRealTimers();
  });
  const ekle = (d: Durum, baslik: string, tur = "zafer", z?: number) => BV.postaEkle(d, baslik, "", tur, null, null, z);

  it("orders by time and distrusts a time ahead of now", () => {
    const d = yeniDurum();
    ekle(d, "simdi");
    ekle(d, "eski", "zafer", 99 * SAAT);
    ekle(d, "ileri", "zafer", 100 * SAAT + 120_000);
    expect(d.posta!.map((p) => [p.baslik, p.z / SAAT])).toEqual([
      ["ileri", 100],
      ["simdi", 100],
      ["eski", 99],
    ]);
  });

  it("holds 60 mails and 15 scout reports", () => {
    const d = yeniDurum();
    for (let i = 0; i < 16; i++) ekle(d, `g${i}`, "gozcu");
    expect([d.posta!.length, d.posta!.at(-1)!.baslik]).toEqual([15, "g1"]);
    for (let i = 0; i < 60; i++) ekle(d, `z${i}`);
    expect([d.posta!.length, d.posta!.at(-1)!.baslik]).toEqual([60, "z0"]);
  });
});

it("turns the stones of older versions into gems once, and drops the expired ones", () => {
  const d = { ...yeniDurum(), tas: ["s1", null, "gtas"], tasSure: { s2: 5 }, canta: { v3: 2, s2: 4, hiz: 1 } };
  expect(BV.eskiTasCevir(d)).toBe(true);
  expect(d.canta).toEqual({ hiz: 1, dt2: 1, dt4: 3 });
  expect([BV.eskiTasCevir(d), d.tas, BV.eskiTasCevir({ kale: 1 } as Durum)]).toEqual([false, undefined, false]);
});
