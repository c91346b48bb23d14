import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../../core/kurallar";
import { yeniDurum } from "../../core/yeni-durum";
import type { Yer } from "../dunya/kayitlar";
import { Gorus, KAMERA_MODU, type Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import type { RotaTur } from "../marches/kayitlar";
import { kaleyeSor, saldiriEngeli, topluEngeli } from "./cikis-denetle";
import { TIK } from "./dagit";
import { dogaUret, engelUret } from "./engel";
import { acilar } from "./halka";
import { birimSec, kazanmaSansi, kismi, type Secim, sigdir } from "./ordu-hesap";
import { kuleVurus, yaratikUzak } from "./vurus";
import { yaratikKur } from "./yaratik";
import { evYaratiklari } from "./yaratik-yer";

const secim = (koc: number, ari = 0, at = 0): Secim => ({ koc, ari, at, gergedan: 0, karinca: 0 });
const yer = (x: number, ek: Partial<Yer> = {}): Yer => ({
  o: [x, 0],
  ad: `Bölge ${x}`,
  il: 0,
  us: false,
  sahip: null,
  hs: [[x - 13, -13, x + 13, -13, x + 13, 13, x - 13, 13]],
  x0: x - 13,
  y0: -13,
  x1: x + 13,
  y1: 13,
  ...ek,
});

describe("army dialog", () => {
  const evde = secim(60_000, 30_000, 10_000);
  it("fits the march limit, each kind by its share", () => {
    expect(sigdir(evde, 50_000)).toEqual(secim(30_000, 15_000, 5000));
    expect(kismi(evde, 0.5, 1e6)).toEqual(secim(30_000, 15_000, 5000));
    expect(kismi(evde, 0.5, 50_000)).toEqual(secim(15_000, 7500, 2500));
  });
  it.each([
    [99_999, 20_000],
    [-5, 0],
    [Number.NaN, 0],
    [7.9, 7],
  ])("a slider at %s stops at the room that is left", (n, beklenen) => {
    expect(birimSec(secim(0, 20_000, 10_000), "koc", n, evde, 50_000).koc).toBe(beklenen);
  });
  it.each([
    [100, 50],
    [90, 0],
    [110, 100],
    [80, 0],
  ])("power %i against 100 wins in %i of 100 fights", (guc, sans) => expect(kazanmaSansi(guc, 100)).toBe(sans));
});

describe("who may be attacked", () => {
  beforeEach(() => void M.ikIliski.set("AYI", "dost"));
  const tatilde = { seviye: 5, gercek: true as const, tatil: true };
  it.each([
    [{ seviye: 20 }, 5, /Yeni oyuncu korumasındasın/],
    [tatilde, 12, /tatil/],
    [{ seviye: 12, gercek: true as const, kalkanli: true }, 12, /kalkanı açık/],
    [{ seviye: 5 }, 12, /yeni oyuncu korumasında/],
    [{ seviye: 12, ittifakKisa: "AYI" }, 12, /Dost ittifak/],
    [{ seviye: 6 }, 6, /^$/],
  ])("%j by a castle of level %i", (h, sv, neden) => expect(saldiriEngeli(h, sv)).toMatch(neden));
  it("a rally looks at the level first", () => expect(topluEngeli(tatilde, 12)).toMatch(/korumasında/));
  it("a shield is given up only for an army that can leave", () => {
    const d = { ...yeniDurum(), kalkan: Date.now() + 60_000 };
    const [sonra, bvOnay] = [vi.fn(), vi.fn()];
    vi.stubGlobal("window", { bvOnay });
    for (const hak of [0, 1]) {
      Object.assign(BV, { yukle: () => d, yukleOku: () => d, orduHakki: () => hak });
      kaleyeSor(sonra);
      expect([sonra, bvOnay].map((f) => f.mock.calls.length)).toEqual([1, hak]);
    }
  });
});

describe("under the finger", () => {
  const g = new Gorus({ x: 0, y: 0, z: 20 }, 800, 800, 1, KAMERA_MODU.normal);
  it("a creature is hit at its body, a tower up to its top", () => {
    expect([yaratikUzak(g, [0, 0], [0, -2], 1), yaratikUzak(g, [0, 0], [9, 0], 1)]).toEqual([0, Infinity]);
    expect([kuleVurus(g, [0, 0], [0, -7], 100), kuleVurus(g, [0, 0], [0, -9], 100)]).toEqual([true, false]);
  });
  it("in a far view, where it covers several, the one that it touches", () => {
    vi.stubGlobal("document", { getElementById: () => null });
    Object.assign(BV, { yukle: yeniDurum, yukleOku: yeniDurum });
    yaratikKur();
    const uzaktan = new Gorus({ x: 0, y: 0, z: 7.68 }, 800, 800, 1, KAMERA_MODU.egik);
    M.benim = yer(99);
    M.KAYNAK.push({ o: [0, -7], ilce: yer(0), tur: 0, sv: 1 });
    M.YARATIK.push(...[0, 7].map((y) => ({ o: [0, y] as Nokta, ilce: yer(0), sv: 1 })));
    // The mine, the level under the first creature, the second creature.
    const secilen = [-7, 2, 6].map((y) => {
      M.plan = null;
      const ac = TIK.yaratik!([0, y], uzaktan);
      if (ac) ac();
      return M.plan && (M.plan as RotaTur<"canavar">).yaratik.o[1];
    });
    expect(secilen).toEqual([null, 0, 7]);
  });
});

describe("the same world for everybody", () => {
  beforeEach(() => void Object.assign(BV, { yukle: yeniDurum }));
  it("a busy place takes its draws all the same", () => {
    const yerler = [0, 30, 60, 90].map((x) => yer(x));
    const cek = () => {
      const sayilar = [0.01, 0.5, 0.9, 0.1, 0.02, 0.99, 0.03, 0.2];
      return () => sayilar.shift()!;
    };
    const hepsi = evYaratiklari(yerler, cek(), () => false);
    expect(hepsi.map((y) => [y.o[0], y.sv])).toEqual([
      [0, 8],
      [60, 30],
      [90, 2],
    ]);
    expect(evYaratiklari(yerler, cek(), (y) => y === yerler[0])).toEqual(hepsi.slice(1));
    expect(engelUret(yerler, (y) => y === yerler[0], new Set())).toEqual(
      engelUret(yerler, () => false, new Set()).filter((e) => e.ilce !== yerler[0]),
    );
  });
  it("woods stay inside their place", () => {
    const doga = dogaUret([{ o: [0, 0], ilce: yer(0), tur: "agac" }]);
    expect(doga).toHaveLength(4);
    expect(doga.every((d) => Math.abs(d.o[0]) < 13 && Math.abs(d.o[1]) < 13)).toBe(true);
  });
});

it("the ring stands over the castle", () => {
  const a = acilar(5);
  expect(a[0]).toBeCloseTo(-Math.PI / 2 - 1.44);
  expect(a).toHaveLength(5);
});
