import { beforeAll, beforeEach, expect, it, vi } from "vitest";
import { BV } from "../core/kurallar";
import type { IttifakTehdidi } from "../core/sozlesme";
import type { Durum } from "../core/tipler";
import { gunAnahtari } from "../core/yardimci";
import { yeniDurum } from "../core/yeni-durum";
import { gonderKalan } from "../core/yollar";
import { gonderEngeli } from "./kaynak";
import { tehditYazisi, yoldakiler } from "./tehdit";
import { yardimKur, yardimUygula, yeniYardimlar } from "./yardim";

const depo = new Map<string, string>();
const T = 1_800_000_000_000;
beforeAll(() => {
  vi.stubGlobal("localStorage", {
    getItem: (k: string) => depo.get(k) ?? null,
    setItem: (k: string, v: string) => void depo.set(k, v),
    removeItem: (k: string) => void depo.delete(k),
  });
  vi.stubGlobal("window", globalThis);
  vi.stubGlobal("document", { hidden: false, getElementById: () => null });
  vi.useFakeTimers({ now: T });
  Object.assign(BV, { gonderKalan });
});
beforeEach(() => depo.clear());

const sn = (n: number) => ({ bitis: T + 1000 * n });
const mesgul = (): Durum => ({
  ...yeniDurum(),
  insaat: [{ kod: "depo", ...sn(500) }],
  kuyruk: { at: { adet: 5, bas: T, ...sn(100) } },
  arQ: { koc: sn(900) },
  bilQ: { tur: "kule", kod: "kule", ...sn(-1) },
});

it("shortens the jobs that still run, never into the past", () => {
  const d = mesgul();
  const gelen = [
    { tur: "insaat", kod: "depo", adet: 2, birim: 60 },
    { tur: "egitim", kod: "at", adet: 3, birim: 60 },
    { tur: "arastirma", kod: "kule", adet: 1, birim: 60 },
    { tur: "arastirma", kod: "koc", adet: 0, birim: 60 },
  ] as const;
  expect(yardimUygula(d, [...gelen], T)).toBe(300);
  expect([d.insaat![0]!.bitis, d.kuyruk.at!.bitis, d.arQ!.koc!.bitis]).toEqual([
    sn(380).bitis,
    sn(1).bitis,
    sn(900).bitis,
  ]);
});

it("takes only what is new out of the sums of older servers", () => {
  const benim = (sayi: number) => [{ id: 7, tur: "insaat", kod: "depo", birim: 60, sayi }] as const;
  const adet = (sayi: number) => yeniYardimlar({ liste: [], benim: [...benim(sayi)] }).map((g) => g.adet);
  expect([adet(3), adet(3), adet(5)]).toEqual([[3], [0], [2]]);
});

it("asks once for each long job, again when that failed or the job ends at another time", async () => {
  let d = mesgul();
  d.insaat!.push({ kod: "kale", ...sn(120 + 5) }); // 120 s are left when the first turn comes
  const iste = vi.fn().mockRejectedValueOnce(new Error("yok")).mockResolvedValue({});
  Object.assign(BV, { yukle: () => d, oturumEski: () => false, yardimIste: iste });
  Object.assign(BV, { yardimListe: async () => ({ liste: [], yeni: [] }) });
  let ittifak: object | null = null;
  Object.assign(globalThis, { bvIttifakOku: () => ittifak, bvIttifakYaz: (yeni: object) => (ittifak = yeni) });
  const istenen = async (ms: number) => {
    iste.mockClear();
    await vi.advanceTimersByTimeAsync(ms);
    return iste.mock.calls.map(([tur, kod, , kalan]) => [tur, kod, kalan].join(" "));
  };
  yardimKur();
  expect(await istenen(5000)).toEqual([]);
  ittifak = { kisa: "KRT" };
  expect(await istenen(25_000)).toEqual(["insaat depo 470", "arastirma koc 870"]);
  expect(await istenen(30_000)).toEqual(["insaat depo 440"]);
  d = { ...d, arQ: { koc: sn(700) } };
  expect(await istenen(30_000)).toEqual(["arastirma koc 610"]);
  expect(await istenen(30_000)).toEqual([]);
  ittifak = { kisa: "BOZ" };
  expect(await istenen(30_000), "by another alliance").toEqual(["insaat depo 350", "arastirma koc 550"]);
  ittifak = null;
  expect(await istenen(30_000)).toEqual([]);
  ittifak = { kisa: "BOZ" };
  expect(await istenen(30_000), "by the one he has come back to").toEqual(["insaat depo 290", "arastirma koc 490"]);
  ittifak = { kisa: "BOZ" };
  expect(await istenen(30_000), "by the one he left for a moment").toEqual(["insaat depo 260", "arastirma koc 460"]);

  yardimUygula(d, [{ tur: "insaat", kod: "depo", adet: 1, birim: 60 }]);
  expect(await istenen(30_000), "helped by the server").toEqual([]);
  vi.clearAllTimers();
  vi.resetModules();
  Object.assign((await import("../core/kurallar")).BV, BV);
  (await import("./yardim")).yardimKur();
  expect(await istenen(5000), "by the next page").toEqual([]);
  iste.mockRejectedValueOnce({ ag: true });
  d = mesgul();
  for (const is of [d.insaat![0]!, d.arQ!.koc!]) is.bitis += 1e6;
  expect((await istenen(30_000)).length, "on a dead line").toBe(1);
});

it("counts the next threat down on the server's clock", () => {
  const t = (tur: IttifakTehdidi["tur"], ad: string, s: number): IttifakTehdidi => {
    return { tur, ad, x: 10, y: 20, sad: "Kaan", sit: "", ...{ bit: T + 1000 * s } };
  };
  const liste = yoldakiler([t("saldiri", "Efe", 65), t("gozcu", "<b>", 9.6), t("saldiri", "Geç", 0)], T);
  const yazi = (s: number) =>
    String(tehditYazisi(yoldakiler(liste, T + 1000 * s), T + 1000 * s))
      .replace(/<\/b>/g, "|")
      .replace(/<[^>]*>/g, "");
  expect(yazi(0)).toBe("🔭 İttifak üyene gözcü geliyor (2)|&lt;b&gt; · 10, 20 · 0:10");
  expect(yazi(10)).toBe("⚔️ İttifak üyene saldırı geliyor|Efe · 10, 20 · 0:55");
});

it.each([
  [0, 0, "Miktar yaz"],
  [9e6, 0, "Kaynak yetmiyor"],
  [1e6, 1, "Günlük gönderme sınırını aşıyor"],
  [5e5, 5e5, ""],
])("%d iron and %d lava for an ally, a million below the day's limit", (dem, ate, engel) => {
  const d = { ...yeniDurum(), dem: 8e6, ate: 8e6, gonderi: { gun: gunAnahtari(), top: 4e6 } };
  expect(gonderEngeli(d, dem, ate)).toBe(engel);
});
