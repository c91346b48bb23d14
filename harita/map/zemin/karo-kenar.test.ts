import { expect, test } from "vitest";
import { Gorus, KAMERA_MODU } from "../dunya/koordinat";
import { boslukKur, type Duran } from "./agac-bosluk";
import { engeller } from "./karo";
import { type Karo, type KaroYeri, karoAnahtar, karoBuda, karoKoy } from "./karo-bellek";
import { karoKenari, karolariIzle } from "./karo-kenar";
import type { Goz } from "./pafta";

test("land that comes in is painted anew once, with the rims of its neighbours, and none of them keeps a soft rim", () => {
  const alan = { z: 10, i0: 0, j0: 0, i1: 1, j1: 0 };
  const [sol, sag]: KaroYeri[] = [
    { z: 10, i: 0, j: 0 },
    { z: 10, i: 1, j: 0 },
  ] as const;
  const koy = (yer: KaroYeri, karo: Partial<Karo> = {}) =>
    karoKoy(karoAnahtar(yer), { goz: {} as Goz, surum: 1, bosluklar: [], ...karo });
  const bak = () => karolariIzle(alan, 0.5).length;

  koy(sol!);
  expect([bak(), bak()]).toEqual([1, 0]); // the right one is missing
  expect([karoKenari(sol!) > 0, karoKenari({ ...sol!, i: -1 })]).toEqual([true, 0]);

  koy(sag!, { bekler: true });
  expect(bak()).toBe(0); // it does not show yet
  koy(sag!, { sade: true });
  const [kutu] = karolariIzle(alan, 0.5);
  expect(kutu!.x0).toBeLessThan(512 / 10);
  expect(karoKenari(sol!)).toBeGreaterThan(0); // woods don't end at bare land

  koy(sag!);
  expect([bak(), bak()]).toEqual([1, 0]);
  expect([sol!, sag!].map(karoKenari)).toEqual([0, 0]);
});

test("what has gone leaves its clearing to new land, too, as long as any land shows it", () => {
  const gorus = new Gorus({ x: 0, y: 0, z: 20 }, 512, 512, 1, KAMERA_MODU.normal);
  const duranlar: Duran[] = [
    { o: [1, 1], en: 50, ust: 50, alt: 0 },
    { o: [9, 9], en: 50, ust: 50, alt: 0, kale: true },
  ];
  boslukKur({ yakin: [() => duranlar], uzak: [] });
  const yerler = () => engeller(gorus).map((b) => b.x);
  karoKoy(karoAnahtar({ z: 20, i: 0, j: 0 }), { goz: {} as Goz, surum: 1, bosluklar: engeller(gorus) });
  expect(yerler()).toEqual([1, 9]);
  duranlar.length = 0;
  expect(yerler()).toEqual([1]);
  karoBuda(0);
  expect(yerler()).toEqual([]);
});
