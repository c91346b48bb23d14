import { beforeAll, expect, it, vi } from "vitest";
import { BV } from "../core/kurallar";
import type { Durum } from "../core/tipler";
import { yeniDurum } from "../core/yeni-durum";
import {
  adimi,
  anahtar,
  gorunenAdim,
  type RehberKaydi,
  rehberBitti,
  rehberSusuyor,
  sorulacak,
} from "./ilk-rehber-kural";

beforeAll(() => void vi.stubGlobal("BV", BV));
const kalesi = (ek: Partial<Durum>): Durum => ({ ...yeniDurum(), ...ek });
const insaat = (kod: "kale" | "depo") => [{ kod, bitis: Date.now() + 3000 }] as Durum["insaat"];

it.each<[string, Partial<Durum>, RehberKaydi, string | undefined]>([
  ["begins", {}, {}, "kale2"],
  ["raises the castle", { insaat: insaat("kale") }, {}, "ciftlik"],
  ["pressed a farm's button", { kale: 2 }, { adim: 1, cftBasti: 1 }, "asker"],
  ["raised the castle twice before all else", { kale: 3 }, { adim: 1, ek: { cft: 1 } }, "ciftlik"],
  ["did that, and beat the creature now", { kale: 3, toplam: { yaratik: 1 } }, { adim: 4 }, "isim"],
  ["builds the last one", { kale: 3, insaat: insaat("depo") }, { adim: 8 }, undefined],
])("shows who %s the next step", (_, ek, r, k) => {
  expect(anahtar(gorunenAdim(kalesi(ek), r))).toBe(k);
});

it("waits at the sixth step for the address, and leads past a name that is given", () => {
  const hastaneli = kalesi({ kale: 3, kaleAd: "Yuva" });
  const yol = (ek: RehberKaydi["ek"]) => {
    const r = { adim: 5, ek };
    const k = anahtar(gorunenAdim(hastaneli, r))!;
    return [k, adimi(k, r).dugmeler.some((s) => s.includes("data-is=ad"))];
  };
  expect([yol({}), yol({ ad: "Yuva" })]).toEqual([
    ["isim", true],
    ["isim", false],
  ]);
});

it("asks for each finished step at once and only once, the last one too", () => {
  const d = kalesi({ kale: 2 });
  const simdi = 100_000;
  expect(
    sorulacak(kalesi({ insaat: insaat("kale") }), { adim: 0 }, { son: simdi - 9000, adim: undefined }, simdi),
  ).toBe(false);
  expect(sorulacak(d, { adim: 0 }, { son: simdi - 9000, adim: undefined }, simdi)).toBe("odul");
  expect(sorulacak(d, { adim: 0 }, { son: simdi - 9000, adim: 0 }, simdi)).toBe(false);
  expect(sorulacak(d, { adim: 0 }, { son: simdi - 31_000, adim: 0 }, simdi)).toBe("haber"); // the answer got lost
  const depolu = kalesi({ kale: 3, bina: { ...d.bina, depo: 2 } });
  expect(sorulacak(depolu, { adim: 8 }, { son: 0, adim: 7 }, simdi)).toBe("odul");
});

it.each<[string, number, RehberKaydi, boolean]>([
  ["goes on at level 6", 6, { adim: 7 }, false],
  ["is over at level 7", 7, { adim: 7 }, true],
  ["waits for no server at level 6", 6, {}, true],
  ["was closed for good", 3, { adim: 3, kapat: 1 }, true],
  ["was gone through", 3, { adim: 9 }, true],
])("%s", (_, kale, r, bitti) => {
  expect(rehberBitti(kalesi({ kale }), r)).toBe(bitti);
});

it("leaves a beginner who closed it alone for six hours, or until level 3", () => {
  const [once, sonra] = [3_600_000, 7 * 3_600_000];
  expect([once, sonra].map((t) => rehberSusuyor(kalesi({ kale: 2 }), 0, t))).toEqual([true, false]);
  expect(rehberSusuyor(kalesi({ kale: 3 }), 0, once)).toBe(false);
});
