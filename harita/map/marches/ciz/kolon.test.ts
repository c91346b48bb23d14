import { beforeEach, expect, it, vi } from "vitest";
import { sahne } from "../../../core/test-ekrani";
import type { Yer } from "../../dunya/kayitlar";
import type { Nokta } from "../../dunya/koordinat";
import type { Rota, Yuruyen } from "../kayitlar";
import type { SahneKaydi } from "../ordu-sahne/an";
import { boyPayi } from "./yerlesim";

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  return () => vi.useRealTimers();
});

/** A brush that leaves nothing behind. */
const g: object = new Proxy({}, { get: () => () => g, set: () => true });
/** A map on which an army walks from the own castle to another one, for so many seconds. */
async function harita(saniye: number, is: object) {
  const BV = await sahne().ac();
  BV.komutanBen = () => ({ gorunum: "kral" }) as never;
  const { M } = await import("../../engine/ortak");
  const { kolonKur } = await import("./kolon");
  const kale = (o: Nokta, sahip: string) => ({ o, ad: "", us: true, sahip }) as Yer;
  M.benim = kale([0, 0], "mavi");
  M.ILCE.push(M.benim, kale([saniye, 0], "yesil"));
  Object.assign(M.gorus, { W: 800, H: 1600 });
  M.kam.z = 19.2 * M.gorus.dpr;
  const r = { ...is, p: [[0, 0], [saniye, 0]], km: saniye, saniye, hedef: M.ILCE[1], ordu: { koc: 500 } } as Rota; // biome-ignore format: a short road
  const kur = (y: Yuruyen, simdi: number) =>
    kolonKur({ gorus: M.gorus, d: M.gorus.dpr, zd: M.gorus.zd, simdi } as never, y);
  return { M, r, kur };
}
const AV = { tur: "canavar", yaratik: { o: [12, 0], sv: 1 } } as const;

it.each([
  ["a newcomer's first hunt", 12, AV],
  ["an attack on a neighbour", 18, { tur: "saldiri" }],
  ["a rally of five", 40, { tur: "brenvald", toplu: 5, topluN: 5 }],
])("%s, %i s long: nobody jumps, or is suddenly larger", async (_, saniye, is) => {
  const { r, kur } = await harita(saniye, is);
  const y: Yuruyen = { r, t0d: 0 };
  let once = new Map<number, readonly number[]>();
  for (let t = 0; t < saniye; t += 1 / 30) {
    vi.setSystemTime(1000 * t);
    const { figurler, kom } = kur(Object.assign(y, { gidilen: t, kalan: saniye - t }), 1000 * t);
    const simdi = new Map(figurler.map((f) => [f.no, [f.x, f.y, f.pay]]));
    if (kom) simdi.set(-1, [kom.x, kom.y, 1]);
    for (const [no, [x, sy, pay]] of simdi as Map<number, [number, number, number]>) {
      const [ox = x, oy = sy, eski = pay] = once.get(no) ?? [];
      expect(Math.hypot(x - ox, sy - oy), `figure ${no} after ${t} s`).toBeLessThan(6);
      expect(Math.abs(pay - eski), `figure ${no} after ${t} s`).toBeLessThan(0.05);
    }
    once = simdi;
  }
});

it("who attacks a near neighbour is seen on his way", async () => {
  const { r, kur } = await harita(20, { tur: "saldiri" });
  vi.setSystemTime(12_000);
  const { figurler } = kur({ r, t0d: 0, gidilen: 12, kalan: 8 }, 0);
  expect(figurler.filter((f) => f.opak).length).toBeGreaterThan(figurler.length / 2);
});

it("who attacks the castle next to his own stops before its walls", async () => {
  const { M, r, kur } = await harita(8, { tur: "saldiri" });
  const { duvarUzak, kaleCizimi } = await import("../../yerler/kale-duzen");
  vi.setSystemTime(8000);
  const { kom, yol } = kur({ r, t0d: 0, gidilen: 8, kalan: 0 }, 0);
  expect(kom!.p).toBeLessThanOrEqual(yol.boy - duvarUzak(kaleCizimi(r.p[1], M.gorus), Math.PI));
});

it.each([12, 60])("the scene of a siege begins where an army from %i km away stopped", async (km) => {
  const { M, r, kur } = await harita(km, { tur: "saldiri" });
  const { sahneyeVer } = await import("./kusatma");
  const { yerleriBul } = await import("../ordu-sahne/an-kur");
  const y: Yuruyen = { r, t0d: 0, gidilen: km, kalan: 0 };
  const { yol, bas } = kur(y, 0);
  const ciz = vi.fn((_: SahneKaydi) => true);
  window.BVS = { hazir: true, ciz } as never;
  sahneyeVer({ gorus: M.gorus, d: M.gorus.dpr, simdi: 0 } as never, { ...y, kusatma: true });
  const { Q } = yerleriBul(0, ciz.mock.lastCall![0]);
  expect(Math.hypot(Q[0] - yol(bas).x, Q[1] - yol(bas).y)).toBeLessThan(1);
});

it("an army on its way keeps its place when the scene of its siege has come", async () => {
  vi.doMock("../ordu-sahne/sahne", () => ({ sahneAc: async () => ({ hazir: true }) }));
  vi.doMock("../ordu-sahne/cizici", () => ({ ciziciAc: null }));
  const { r, kur } = await harita(40, { tur: "saldiri" });
  const eleman = () => ({ after() {}, remove() {} });
  Object.assign(document, { createElement: eleman, getElementById: eleman });
  vi.setSystemTime(34_000);
  const yerler = () => kur({ r, t0d: 0, gidilen: 34, kalan: 6 }, 0).figurler.map(({ x, y }) => [x, y]);
  const once = yerler();
  await (await import("../ordu-sahne/yukle")).sahneIste();
  expect(window.BVS?.hazir).toBe(true);
  for (let kare = 0; kare < 2; kare++) expect(yerler()).toEqual(once);
});

it("a companion who stays at home does not appear in the fight", async () => {
  const { M, r, kur } = await harita(12, { ...AV, dostlu: false });
  const { onAdim } = await import("../on");
  (await import("../kayit")).oneKoy({ r, dostsuz: true, t0d: 0 });
  onAdim(12_000);
  expect(M.konvoy!.kusatma).toBe(true);
  expect(kur(M.konvoy!, 0).figurler.map((f) => f.tur)).not.toContain("yoldas");
});

it.each([
  ["from a creature close to the castle", 12, { ...AV, varT: 1 }],
  ["from a close neighbour whose siege the map drew", 8, { tur: "saldiri", varT: 1 }],
] as const)("%s the army walks home to its last row", async (_, saniye, is) => {
  const { r, kur } = await harita(saniye, is);
  const yol = (await import("../kayit")).donusRota(r, is.tur, { geldi: r });
  const [bas, orta] = [0, 0.5].map((pay) => {
    vi.setSystemTime(1000 * pay * yol.saniye);
    return kur({ r: yol, t0d: 0, gidilen: pay * yol.km, kalan: (1 - pay) * yol.saniye }, Date.now()).figurler;
  });
  expect(bas!.filter((f) => f.opak).length).toBeGreaterThan(bas!.length / 2);
  expect(bas!.at(-1)!.x - orta!.at(-1)!.x).toBeGreaterThan(10);
});

it.each([
  ["a hunt half out of the gate", 4, 40, AV],
  ["an attack before the walls", 39, 40, { tur: "saldiri" }],
  ["help that is half inside", 38, 40, { tur: "destek" }],
  ["a cart in the bend of its road", 20, 40, { tur: "topla", M: [20, -8] }],
] as const)("%s that is called back turns round on the spot", async (_, t, km, is) => {
  const { M, r, kur } = await harita(km, is);
  const { arkaEkle, arkaYuruyen, donusRota, geriYol } = await import("../kayit");
  const gorunen = (no: number) =>
    kur(arkaYuruyen(M.ARKA[no]!), 0).figurler.flatMap(({ x, y, pay, opak, aci }) =>
      opak ? [[x, y, pay, Math.cos(aci)].map((n) => Math.round(100 * n))] : [],
    );
  arkaEkle(r);
  vi.setSystemTime(1000 * t);
  arkaEkle(donusRota(r, is.tur, geriYol(M.ARKA[0]!)));
  const giden = gorunen(0);
  expect(giden).not.toHaveLength(0);
  expect(gorunen(1)).toEqual(giden.map(([x, y, pay, yon]) => [x, y, pay, -yon!]));
});

it("a row that is on its way for two seconds has the sizes of both ends there", () => {
  const t = { n: 1, bas: 0.4, son: 0.7, hiz: 1, cikar: false };
  expect([0, 1, 2].map((gecen) => boyPayi({ ...t, gecen, kalan: 2 - gecen }, 0))).toEqual([0.4, 0.55, 0.7]);
});

/** A hunt on a road with this bend, and where its two banners are drawn. */
async function sancaklar(kose: Nokta) {
  const yerler: number[] = [];
  vi.doMock("../../engine/resim-al", () => ({ resimAl: async () => ({ width: 100, height: 190 }) }));
  vi.doMock("./sancak", () => ({
    buyukSancakCiz: (_: unknown, x: number) => yerler.push(x),
    sancakCiz() {},
    fotoDaire() {},
  }));
  const { M, r, kur } = await harita(40, { ...AV, M: kose });
  const { sancaklariCiz } = await import("./kolon-ek");
  const y: Yuruyen = { r, t0d: 0 };
  const ciz = async (t: number, simdi = 1000 * t) => {
    vi.setSystemTime(1000 * t);
    const k = kur(Object.assign(y, { gidilen: t, kalan: 40 - t }), simdi);
    sancaklariCiz({ g, gorus: M.gorus, d: M.gorus.dpr, simdi } as never, k);
    await null;
  };
  return { M, r, ciz, yerler, farklar: () => yerler.flatMap((x, i) => (i % 2 ? yerler[i - 1]! - x : [])) };
}
it("where the road turns, two banners change sides, and don't jump", async () => {
  const { ciz, yerler, farklar } = await sancaklar([20, -8]);
  for (let t = 12; t < 38; t += 1 / 30) await ciz(t);
  expect(Math.min(...farklar())).toBeLessThan(-20);
  expect(Math.max(...farklar())).toBeGreaterThan(20);
  for (const [i, x] of yerler.entries()) if (i > 1) expect(Math.abs(x - yerler[i - 2]!)).toBeLessThan(8);
});
it("on a level road they keep their sides while the map is dragged", async () => {
  const { M, r, ciz, farklar } = await sancaklar([20, 14.13]);
  r.p[1] = M.ILCE[1]!.o = [40, 14.13];
  for (let i = 0; i < 100; i++) {
    M.kam.x = 30 + 0.0137 * i;
    M.kam.y = 14 + 0.31 * Math.sin(i);
    await ciz(38, 16 * i);
  }
  expect(Math.max(...farklar()) - Math.min(...farklar())).toBeLessThan(1);
});

it("who spreads out around a creature stays on his side of it", async () => {
  const yerler = new Map<number, readonly number[]>();
  const birimCiz = (_: unknown, { no, x, y }: { no: number; x: number; y: number }) => {
    const [ox, oy] = yerler.get(no) ?? [x, y];
    expect(Math.hypot(x - ox!, y - oy!), `figure ${no}`).toBeLessThan(12);
    yerler.set(no, [x, y]);
  };
  vi.doMock("./figur", async (asil) => ({ ...(await asil<object>()), birimCiz }));
  vi.doMock("../../engine/damga", () => ({ damgala() {} }));
  const { M, r } = await harita(12, { ...AV, M: [10, 3] });
  r.ordu = { koc: 500, ari: 500 };
  const { kusatmaCiz } = await import("./halka");
  for (let simdi = 0; simdi < 1100; simdi += 10)
    kusatmaCiz({ g, gorus: M.gorus, d: M.gorus.dpr, zd: M.gorus.zd, simdi } as never, { r, kusatma: true, t0: 0 });
  expect(yerler.size).toBeGreaterThan(9);
});
