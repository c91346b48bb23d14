// The battle between players: nobody appears, nobody vanishes, and strength decides.
import { expect, test } from "vitest";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { karisik } from "../../harita/map/dunya/tohum";
import { botOrdusu } from "../demo/botlar";
import { BV } from "../kural";
import { cokDegerli } from "../paket";
import { enBuyukler } from "./rapor";
import { type Birlik, ganimet, savas, toplam } from "./savas";

const birlik = (sv: number, kat = 1): Birlik => ({
  d: { ...yeniDurum(), kale: sv, yoldasSv: sv },
  ordu: botOrdusu(sv, kat),
  dostlu: true,
  komSv: 0,
  ek: 0,
});
const yarim = () => 0.5;

test("every soldier comes home, lies in a hospital that has room, or has fallen", () => {
  const zar = karisik(3);
  const sv = () => 1 + Math.floor(39 * zar());
  for (let i = 0; i < 300; i++) {
    const m = { saldiran: [birlik(sv()), birlik(sv(), zar())], savunan: birlik(sv()), destek: [birlik(sv(), 0.2)] };
    const s = savas({ ...m, kat: 1.2, kalede: zar() < 0.7, alan: 0 }, zar);
    const satirlar = [...s.saldiran, s.savunan, ...s.destek];
    [...m.saldiran, m.savunan, ...m.destek].forEach((b, j) => {
      const satir = satirlar[j]!;
      for (const r of satir) {
        expect([r.giden, Math.min(r.yarali, r.olen, r.kalan) >= 0]).toEqual([b.ordu[r.k], true]);
        expect(r.yarali + r.olen + r.kalan).toBe(r.giden);
      }
      expect(toplam(satir, "yarali")).toBeLessThanOrEqual(BV.hastaneKapasite(b.d));
    });
    expect(s.kazandi).toBe(s.A > s.D);
  }
});

test.each([
  ["an army of twice the size", birlik(12, 2), birlik(12), {}, true],
  ["an army of half the size", birlik(12, 0.5), birlik(12), {}, false],
  ["the same army without its companion", { ...birlik(12, 1.2), dostlu: false }, birlik(12), {}, false],
  ["a castle that allies help to defend", birlik(12, 2), birlik(12), { destek: [birlik(20)] }, false],
])("%s", (_ne, saldiran, savunan, ek, kazanir) => {
  const meydan = { saldiran: [saldiran], kat: 1, savunan, destek: [], kalede: true, alan: 0, ...ek };
  expect(savas(meydan, yarim).kazandi).toBe(kazanir);
});

test("nobody beats guards and carriers more easily", () => {
  const saldiran = [{ ...birlik(12), ordu: { ari: 5000 } }];
  const [muhafiz, suvari] = [{ gergedan: 900, karinca: 50 }, { at: 900 }].map((ordu) =>
    savas({ saldiran, kat: 1, savunan: { ...birlik(12), ordu }, destek: [], kalede: true, alan: 0 }, yarim),
  );
  expect([muhafiz!.agir, muhafiz!.A]).toEqual(["", suvari!.A]);
});

test("an army fells no more than it is itself, in many parts no more than at once, and the rounds tell the same", () => {
  const dusen = (saldiran: number, savunan: number) => {
    const [a, b] = [saldiran, savunan].map((koc) => ({ ...birlik(30), ordu: { koc } })) as [Birlik, Birlik];
    const s = savas({ saldiran: [a], kat: 1, savunan: b, destek: [], kalede: true, alan: 0 }, yarim);
    return [s.saldiran[0]!, s.savunan].map((satir, i) => {
      const [kalan, giden] = [toplam(satir, "kalan"), toplam(satir, "giden")];
      expect(Math.abs(kalan / giden - s.turlar.at(-1)![i]! / 100)).toBeLessThan(giden > 1 ? 0.001 : 1);
      return giden - kalan;
    }) as [number, number];
  };
  expect(Math.max(dusen(1, 200_000)[1], dusen(200_000, 1)[0])).toBeLessThan(3);
  for (const n of [5, 20, 100]) expect(n * dusen(100_000 / n, 200_000)[1]).toBeLessThan(dusen(100_000, 200_000)[1]);
});

test("a single soldier who finds carriers alone fells a few of them, and the rounds tell the same", () => {
  const tek = { ...birlik(30), ordu: { koc: 1 } };
  const tasiyan = { ...birlik(30), ordu: { karinca: 9000 } };
  const { destek, turlar } = savas({ saldiran: [tek], kat: 1, destek: [tasiyan], kalede: false, alan: 0 }, yarim);
  expect(toplam(destek[0]!, "kalan")).toBeGreaterThan(8980);
  expect(turlar.at(-1)![1]).toBeGreaterThan(99);
});

test("loot leaves what the store protects, and is no more than can be carried", () => {
  const ev = { ...yeniDurum(), dem: 1_000_000, ate: 500_000 };
  const [dem, ate] = ganimet(ev, 1e9);
  expect([dem < 250_000, Math.round(dem / ate)]).toEqual([true, 2]);
  const [az, cok] = ganimet(ev, 3000);
  expect([az, cok]).toEqual([2000, 1000]);
  expect(ganimet(ev, 1e9, 10).map((n, i) => Math.round((100 * n) / [dem, ate][i]!))).toEqual([110, 110]);
});

test("sixty reports of battles in which a whole alliance stood fit into an upload", () => {
  const ordular = Array.from({ length: 300 }, (_, i) => ({ ad: `${i}`, giden: i, yarali: 0, olen: 0, kalan: i }));
  const rapor = enBuyukler(ordular);
  expect([cokDegerli(JSON.stringify(Array(60).fill(rapor))), toplam(rapor, "giden")]).toEqual([
    false,
    toplam(ordular, "giden"),
  ]);
});
