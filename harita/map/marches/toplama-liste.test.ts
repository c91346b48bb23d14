import { beforeEach, expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Maden } from "../dunya/kayitlar";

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
