import { expect, test, vi } from "vitest";
import { BV } from "../../core/bv";
import type { Kim, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { Cakisma } from "../engine/cakisma";
import { M } from "../engine/ortak";
import { type Ayrilan, kaleAyristir } from "./kale-ayir";
import { plakalar, uzakAdlar } from "./kale-etiket";
import type { KaleKaydi } from "./kale-kaydi";
import { kaleListesiKur, yananlar } from "./kale-listesi";
import { taraflaBoya } from "./sprite-yap";

vi.mock("../engine/yazi-olc", () => ({ yaziEn: (metin: string, punto: number) => 0.6 * punto * metin.length }));

const kale = (ax: number, ay: number): Ayrilan => ({ ax, ay, dx: 9, dy: 9 });

test("overlapping castles move apart, but never far from their land", () => {
  const ust = [kale(50, 50), kale(50, 50)];
  kaleAyristir(ust, 100);
  expect(ust.map((k) => [k.dx, k.dy])).toEqual([
    [-30, 0],
    [30, 0],
  ]);
  const komsu = [kale(0, 0), kale(90, 0), kale(500, 0)];
  kaleAyristir(komsu, 100);
  expect(komsu.map((k) => k.dx)).toEqual([-5, 5, 0]);
  const yigin = Array.from({ length: 40 }, (_, i) => kale(i * 3, i * 2));
  kaleAyristir(yigin, 100);
  for (const k of yigin) expect(Math.hypot(k.dx, k.dy)).toBeLessThanOrEqual(30 + 1e-9);
});

test.each([
  ["has room between the castles", 100, ["alt", "ust"]],
  ["would be read as the other castle's", 80, ["alt", undefined]],
])("a name that finds no room below its castle stands above it, unless it %s", (_, ara, adlar) => {
  const kaydi = (ad: string, kim: Kim, ay: number): KaleKaydi => ({
    ...{ yer: { gercek: true, kaleAd: ad } as Yer, kim, etiket: {} },
    ...{ s: 64, en: 64, alt: 24, ax: 0, ay, dx: 0, dy: 0, govde: { x0: -25, y0: -32, x1: 25, y1: 25 } },
  });
  const kaleler = [kaydi("Mergen", "savas", 0), kaydi("Selim", "uye", ara)];
  const dolu = new Cakisma();
  dolu.koy({ x0: -30, x1: 30, y0: ara + 30, y1: ara + 40 });
  uzakAdlar(kaleler, 1, 1, dolu);
  expect(kaleler.map(({ etiket: { uzak } }) => uzak && (uzak.y > 0 ? "alt" : "ust"))).toEqual(adlar);
});

test.each([1, 1.3, 1.5])("a castle alone on its land has its name, shown %s times as large", (buyut) => {
  const kale: KaleKaydi = {
    ...{ yer: { gercek: true, kaleAd: "Mergen" } as Yer, kim: "savas", etiket: {} },
    ...{ s: 158, en: 158, alt: 60, ax: 0, ay: 0, dx: 0, dy: 0, govde: { x0: -70, y0: -90, x1: 70, y1: 60 } },
  };
  plakalar([kale], 1, buyut, 0.48, new Cakisma());
  expect(kale.etiket.plaka?.isim).toBe("Mergen");
});

test("a fire burns as long as the server says, and one that has just begun outlives an older list", () => {
  const a: Nokta = [1, 2];
  const b: Nokta = [3, 4];
  const yanan = () => M.YANANLAR.map((y) => [y.o, Math.round((y.bitis - Date.now()) / 1000)]);
  const bas = Date.now() - 60_000;
  M.YANANLAR.push({ o: a, bas, bitis: bas + 1_800_000 }, { o: b, bas: Date.now(), bitis: Date.now() + 9000 });
  yananlar([{ o: a, kalan: 70_000 }]);
  expect(M.YANANLAR.at(-1)!.bas).toBe(bas); // still smoke, not flames again
  yananlar([
    { o: a, kalan: 0 },
    { o: b, kalan: 0 },
  ]);
  expect(yanan()).toEqual([[b, 9]]);
  M.YANANLAR.length = 0;
});

test("an empty world is asked for its castles again after seconds", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("window", {});
  M.benim = {} as Yer;
  const al = vi.fn().mockRejectedValueOnce(new Error("no answer")).mockRejectedValue(new Error("later"));
  Object.assign(BV, { gercekKaleler: al });
  kaleListesiKur();
  await window.bvGercekYenile!();
  await vi.advanceTimersByTimeAsync(7000);
  expect(al).toHaveBeenCalledTimes(3);
  window.BV_GERCEK = 40; // they have come: the next list comes with the minute
  await vi.advanceTimersByTimeAsync(20_000);
  expect(al).toHaveBeenCalledTimes(4);
  M.benim = null;
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("only what is blue takes the side's colour", () => {
  const p = new Uint8ClampedArray([40, 80, 200, 255, 200, 40, 30, 255]);
  expect([...taraflaBoya(p, "kirmizi")]).toEqual([200, 60, 40, 255, 200, 40, 30, 255]);
  expect([...taraflaBoya(p, "yesil")]).toEqual([40, 200, 70, 255, 200, 40, 30, 255]);
  expect([...taraflaBoya(p, "mavi")]).toEqual([...p]);
});
