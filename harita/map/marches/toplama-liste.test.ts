import { beforeEach, expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Maden } from "../dunya/kayitlar";
import type { Rota } from "./kayitlar";

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

it("a mine promises what others have left in it, and no more time than that takes", async () => {
  const [mx, my] = [700, 400];
  const toplama = [{ id: 1, hid: 1, mx, my, miktar: 30_000 }];
  const s = sahne({ "GET /harita/toplamalar": () => ({ toplama, kalan: [{ mx, my, alinan: 60_000 }] }) });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  await s.ac();
  const { koorDunya } = await import("../dunya/koordinat");
  const { kalanYatak, tplYukle } = await import("./toplama-liste");
  await tplYukle();
  const plan = (x: number) => {
    const maden = { o: koorDunya(x, my), tur: 0, sv: 8 } as Maden;
    const yatak = kalanYatak(maden);
    const { hedefMiktar, sure } = window.BV!.toplamaHesap(yatak, { karinca: 1e6 }, false);
    return [yatak.kalan, hedefMiktar, Math.round(sure / 60)];
  };
  expect([plan(mx), plan(mx + 50)]).toEqual([
    [10_000, 10_000, 40],
    [100_000, 100_000, 400],
  ]);
});

it.each([
  ["all of a full mine", 100_000, 2000, false],
  ["as much as it can carry", 80_000, 1000, true],
  ["all that others had left", 10_000, 1000, false],
])(
  "who brings %s is told to send more carriers only where they were missing",
  async (_, hedefMiktar, karinca, eksik) => {
    const s = sahne();
    const BV = await s.ac();
    Object.assign(window, { bvBilgi: () => {} });
    const { M } = await import("../engine/ortak");
    M.benim = { o: [0, 0], ad: "Ev", us: true, sahip: "mavi" } as never;
    const { duranEkle } = await import("./kayit");
    const { seferBitir } = await import("./bitir");
    const kaynak = { o: [9, 9], tur: 0, sv: 8 } as Maden;
    const r = { tur: "topla", kaynak, p: [[0, 0], kaynak.o], km: 12, saniye: 60, hedef: null } as Rota;
    await seferBitir(duranEkle({ ad: "Demir Sv 8", t0: 0, sure: 10, r, ordu: { karinca }, hedefMiktar }), 1);
    expect(BV.yukle().posta![0]!.govde.includes("Taşıma yetmedi")).toBe(eksik);
  },
);
