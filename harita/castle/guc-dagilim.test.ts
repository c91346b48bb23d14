import { expect, it } from "vitest";
import { BV } from "../core/kurallar";
import type { Durum } from "../core/tipler";
import { yeniDurum } from "../core/yeni-durum";
import { gucDagilimi } from "./guc-dagilim";

const ordu = { koc: 9000, ari: 4000, at: 7500, gergedan: 1200, karinca: 3000 };
const donanimli: Partial<Durum> = {
  kale: 22,
  yoldasSv: 18,
  vip: Date.now() + 3_600_000,
  ar: { koc: 4, ari: 7 },
  dostK: { kilic: 3, zirh: 1, kalkan: 4 },
  dostP: { sv: [0, 0, 0, 0, 0, 0], t: Array.from({ length: 6 }, () => [3, 1, 0]), v2: 1 },
  kmKiy: { kilic: 2, kalkan: 1 },
  kmTas: Array.from({ length: 6 }, () => [2, 0]),
};

it.each<[string, Partial<Durum>]>([
  ["a new castle", {}],
  ["everything that adds power", { ...donanimli, suru: ordu }],
  ["research without any outfit", { suru: ordu, ar: { at: 9 } }],
  ["carriers only", { ...donanimli, suru: { koc: 0, ari: 0, at: 0, gergedan: 0, karinca: 500 } }],
  ["no troops", { ...donanimli, suru: { koc: 0, ari: 0, at: 0, gergedan: 0, karinca: 0 } }],
])("the sources add up to the total: %s", (_, ek) => {
  const d = { ...yeniDurum(), ...ek };
  const g = gucDagilimi(BV, d);
  const paylar = [g.B, g.kisla, g.arastirma, g.ekipman, g.mucevher, g.dost, g.diger];
  expect(paylar.every((p) => p >= 0)).toBe(true);
  expect(Math.abs(paylar.reduce((a, b) => a + b) - BV.saldiriGucu(d))).toBeLessThan(1);
  const birimler = (["koc", "ari", "at", "gergedan", "karinca"] as const).map(g.birimGuc);
  expect(Math.abs(birimler.reduce((a, b) => a + b) - g.T)).toBeLessThan(1);
});
