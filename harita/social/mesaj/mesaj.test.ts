import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../../core/kurallar";
import type { OzelMesaj } from "../../core/sozlesme";
import { engelKur } from "../engel";
import { gidenler } from "../giden";
import {
  konusmaAdi,
  konusmalar,
  konusmaSil,
  mesajKur,
  mesajYaz,
  mesajYokla,
  okunduYap,
  satirlari,
  sessizDegistir,
} from "./depo";

const depo = new Map<string, string>();
const bilgi = vi.fn();
const sunucu = { ben: 1, liste: [] as OzelMesaj[], ulasilmaz: false };
const yazilan: [number, string][] = [];
let no = 0;
const gelen = (kim: number, ad: string, m: string, ek: Partial<OzelMesaj> = {}) => {
  sunucu.liste.push({ id: ++no, ad, kim, ben: false, m, z: 1000 * no, ...ek });
};
const kayit = (ad: string) => JSON.parse(depo.get(`brenvald_mesaj_${ad}`) ?? "null");
const sozler = (ad: string) => satirlari(ad).map((s) => s.m);
const yeni = () => window.bvMesajYeniSay!();

beforeAll(() => {
  vi.useFakeTimers();
  vi.stubGlobal("localStorage", {
    getItem: (k: string) => depo.get(k) ?? null,
    setItem: (k: string, v: string) => void depo.set(k, v),
    removeItem: (k: string) => void depo.delete(k),
  });
  vi.stubGlobal("window", globalThis);
  vi.stubGlobal("document", Object.assign(new EventTarget(), { hidden: false }));
  vi.stubGlobal("bvBilgi", bilgi);
  const core = {
    benimId: () => sunucu.ben,
    oturumEski: () => false,
    mesajAl: async () => ({ mesajlar: structuredClone(sunucu.liste) }),
    async mesajGonder(kime: number, m: string) {
      if (sunucu.ulasilmaz) throw Object.assign(new Error("Bağlantı yok"), { ag: true });
      yazilan.push([kime, m]);
      gelen(kime, sunucu.liste.findLast((x) => x.kim === kime)?.ad ?? "Mert", m, { ben: true });
      return {};
    },
    async mesajSil(kim: number) {
      if (sunucu.ulasilmaz) throw new Error("Bağlantı yok");
      sunucu.liste = sunucu.liste.filter((x) => x.kim !== kim);
      return {};
    },
  };
  vi.stubGlobal("BV", Object.assign(BV, core));
  vi.stubGlobal("addEventListener", () => {});
  engelKur();
  mesajKur();
});
beforeEach(async () => {
  Object.assign(sunucu, { ben: 1, liste: [], ulasilmaz: false });
  depo.clear();
  await mesajYokla(); // forgets the last list
  depo.clear();
  yazilan.length = 0;
  window.BV_MESAJ_ACIK = "";
  vi.clearAllMocks();
});

describe("private messages", () => {
  it("the first list is known, what follows is new and the last of it is announced", async () => {
    gelen(7, "Mert", "eski");
    await mesajYokla();
    expect([yeni(), bilgi.mock.calls]).toEqual([0, []]);
    gelen(7, "Mert", "bir");
    gelen(8, "Ece", `iki${"!".repeat(60)}`);
    await mesajYokla();
    expect([yeni(), bilgi.mock.calls]).toEqual([2, [[`✉ Ece: iki${"!".repeat(37)}`]]]);
    okunduYap("Ece");
    expect([yeni(), konusmalar().map((k) => [k.ad, k.yeni])]).toEqual([
      1,
      [
        ["Ece", 0],
        ["Mert", 1],
      ],
    ]);
    // With his conversation on the screen nothing of it is new; once it is closed, it is again.
    window.BV_MESAJ_ACIK = "Mert";
    gelen(7, "Mert", "üç");
    await mesajYokla();
    expect(yeni()).toBe(0);
    window.BV_MESAJ_ACIK = "";
    gelen(7, "Mert", "dört");
    await mesajYokla();
    expect(yeni()).toBe(1);
  });

  it("whom the player does not want to hear is filed in silence", async () => {
    gelen(7, "Mert", "a");
    gelen(8, "Ece", "a");
    await mesajYokla();
    window.bvEngelDegistir!("Mert", 7);
    sessizDegistir("Ece");
    gelen(7, "Mert", "b");
    gelen(8, "Ece", "b");
    await mesajYokla();
    expect([sozler("Mert"), sozler("Ece"), yeni(), bilgi.mock.calls.length]).toEqual([["a", "b"], ["a", "b"], 0, 0]);

    // What was counted before does not call for him any more, until he is heard again.
    gelen(9, "Rüya", "c");
    await mesajYokla();
    const sayilar = () => [yeni(), konusmalar().find((k) => k.ad === "Rüya")!.yeni];
    expect(sayilar()).toEqual([1, 1]);
    window.bvEngelDegistir!("Rüya", 9);
    expect(sayilar()).toEqual([0, 0]);
    window.bvEngelDegistir!("Rüya", 9);
    expect(sayilar()).toEqual([1, 1]);
  });

  it.each(["constructor", "toString", "__proto__", "hasOwnProperty"])("a castle called %s", async (ad) => {
    gelen(7, ad, "a");
    await mesajYokla();
    gelen(7, ad, "b");
    await mesajYokla();
    expect([sozler(ad), yeni(), konusmaAdi(ad, 7)]).toEqual([["a", "b"], 1, ad]);
    okunduYap(ad);
    expect(yeni()).toBe(0);
  });

  it("a new name takes everything along, also when two swap theirs", async () => {
    gelen(7, "Mert", "a");
    gelen(8, "Ece", "b");
    await mesajYokla();
    gelen(7, "Mert", "yeni");
    await mesajYokla();
    sessizDegistir("Ece");
    for (const m of sunucu.liste) m.ad = m.kim === 7 ? "Ece" : "Mert";
    gelen(8, "Mert", "c");
    await mesajYokla();
    expect([sozler("Ece"), sozler("Mert"), yeni()]).toEqual([["a", "yeni"], ["b", "c"], 1]);
    expect([konusmalar().find((k) => k.sessiz)?.ad, kayit("kim")]).toEqual(["Mert", { Ece: 7, Mert: 8 }]);
  });

  it("an answer goes to whom it was written, whoever else has his name", async () => {
    gelen(7, "Mert", "a");
    await mesajYokla();
    const ikinci = konusmaAdi("Mert", 8);
    expect(ikinci).not.toBe("Mert");
    mesajYaz(ikinci, 8, "sana");
    mesajYaz("Mert", 7, "ona");
    await vi.advanceTimersByTimeAsync(0);
    expect(yazilan).toEqual([
      [8, "sana"],
      [7, "ona"],
    ]);
    expect(konusmaAdi("Mert'in yeni adı", 7)).toBe("Mert");
  });

  it("without a line messages wait in their order, and go once it is back", async () => {
    gelen(7, "Mert", "a");
    await mesajYokla();
    sunucu.ulasilmaz = true;
    mesajYaz("Mert", 7, "b");
    mesajYaz("Mert", 7, "c");
    await vi.advanceTimersByTimeAsync(20_000);
    gelen(7, "Mert", "d");
    await mesajYokla();
    expect(sozler("Mert")).toEqual(["a", "d", "b", "c"]);
    expect(gidenler(7).map((g) => g.bekler)).toEqual([true, true]);
    expect(bilgi.mock.calls.filter(([yazi]) => yazi.startsWith("Mesaj"))).toHaveLength(1); // once, not at every try
    sunucu.ulasilmaz = false;
    await vi.advanceTimersByTimeAsync(6000);
    expect([yazilan.map(([, m]) => m), sozler("Mert"), gidenler(7)]).toEqual([["b", "c"], ["a", "d", "b", "c"], []]);
  });

  it("deleted stays deleted, by the server's clock", async () => {
    gelen(7, "Mert", "a");
    await mesajYokla();
    sunucu.ulasilmaz = true; // the server still has it
    vi.setSystemTime(9e12);
    mesajYaz("Mert", 7, "b"); // by a clock that is years ahead
    konusmaSil("Mert");
    gelen(7, "Mert", "c");
    await mesajYokla();
    expect(sozler("Mert")).toEqual(["c"]);

    sunucu.ulasilmaz = false;
    mesajYaz(konusmaAdi("Ece", 8), 8, "ilk söz");
    konusmaSil("Ece");
    await vi.advanceTimersByTimeAsync(0);
    gelen(8, "Ece", "cevap");
    await mesajYokla();
    expect(sozler("Ece")).toEqual(["cevap"]);
  });

  it("another account on the same phone starts with nothing read or deleted", async () => {
    gelen(7, "Mert", "a");
    await mesajYokla();
    konusmaSil("Mert");
    for (const k of ["", "_kim", "_son"]) depo.delete(`brenvald_mesaj${k}`); // as the core does
    sunucu.ben = 2;
    gelen(7, "Mert", "b", { z: 1 });
    await mesajYokla();
    expect([sozler("Mert"), yeni()]).toEqual([["b"], 0]);
  });
});
