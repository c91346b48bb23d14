import { expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Yer } from "../dunya/kayitlar";
import type { Rota } from "./kayitlar";

it("allies go home from a rally: who lives aside at once, the others out of the column, one by one", async () => {
  await sahne().ac();
  const { M, ORDULAR } = await import("../engine/ortak");
  const { dagil, dagilanYuruyenler, dagiliyor } = await import("./dagil");
  vi.spyOn(performance, "now").mockReturnValue(0);
  const yer = (x: number, y: number, sahip = "mavi") => ({ o: [x, y], ad: "", us: true, sahip }) as unknown as Yer;
  M.benim = yer(0, 0);
  const kaleler = [yer(1, 20), yer(2, -30), yer(100, 60)];
  M.ILCE.push(M.benim, ...kaleler, yer(3, 3, "yesil"));
  const r: Rota = {
    tur: "brenvald",
    p: [
      [0, 0],
      [100, 0],
    ],
    km: 100,
    saniye: 100,
    hedef: null,
    toplu: 5,
    topluN: 12,
  };
  dagil(r);
  const eve: Rota = {
    ...r,
    tur: "donus",
    nereden: "brenvald",
    p: [
      [100, 0],
      [0, 0],
    ],
    hedef: M.benim,
  };
  const bak = (sn: number, m: number) => {
    ORDULAR.konvoy = m < 100 ? { r: eve, gidilen: m } : null;
    return dagilanYuruyenler(1000 * sn, () => 10).map((y) => [
      kaleler.indexOf(y.r.hedef as Yer),
      Math.round(y.gidilen!),
    ]);
  };
  expect(bak(1, 5)).toEqual([]);
  expect(bak(2, 25)).toEqual([
    [-1, 15],
    [-1, 5],
    [2, 0],
  ]);
  expect(bak(12.4, 35)).toEqual([
    [-1, 25],
    [1, 0],
    [2, 21],
  ]);
  expect(bak(13.8, 36).map(([k]) => k)).toEqual([0, 1, 2]);
  expect([bak(60, 100), dagiliyor()]).toEqual([[], false]);

  dagil({ ...r, toplu: 3, topluN: undefined });
  expect(bak(61, 90)).toHaveLength(2);
});
