import { beforeEach, expect, it, vi } from "vitest";
import type { An, SahneKaydi, Sayfalar } from "./an";
import { yerleriBul } from "./an-kur";
import { onderCiz, yarikCiz } from "./dev";
import { alevAt, etkiCiz, etkiKur, etkiTasi, kaleAtesi } from "./etki";
import type { Resim } from "./firca";
import { hasar } from "./sayi";

const metinler: string[] = [];
vi.mock("./boya", async (asil) => ({
  ...(await asil<object>()),
  yaziBoya: (metin: string) => void metinler.push(metin),
}));
const sesler: string[] = [];
vi.stubGlobal("window", { bvEfekt: (ad: string) => void sesler.push(ad) });
beforeEach(() => {
  metinler.length = sesler.length = 0;
});

const doku = { width: 100, height: 100 };
const kareler = (n: number) => Array.from({ length: n }, () => ({ ...doku }));
const s = { ates: kareler(16), brenvaldYum: kareler(40) } as unknown as Sayfalar;
const k = {
  W: 800,
  H: 1600,
  d: 2,
  cx: 400,
  cy: 800,
  kb: 300,
  halkaK: 1,
  aci: -1.5,
  sv: 10,
  komOran: 1.31,
} as SahneKaydi;

/** Plays what leads the siege and its effects; gives the pictures of the last frame. */
function oyna(ek: Partial<SahneKaydi>, son: number): Resim[] {
  const hal: An["hal"] = { t0: 0, birim: [], etki: etkiKur(), son: new Set() };
  let resimler: Resim[] = [];
  const f = { resim: (r: Resim) => void resimler.push(r), altCizgi() {}, ustCizgi() {} };
  for (let F = 0; F <= son; F += 1 / 30) {
    resimler = [];
    const an: An = { ...yerleriBul(F, { ...k, ...ek }), f, s, doku: () => doku, hal };
    for (const ciz of [onderCiz, yarikCiz, etkiCiz]) ciz(an);
  }
  return resimler;
}
const an = (F: number, etki = etkiKur()): An => ({ F, k, doku: () => doku, hal: { etki } }) as unknown as An;
const lider = { film: { sahneKaresi: () => undefined } } as unknown as SahneKaydi["lider"];

it("the leader calls three bolts, roars once, and the cracks do the greatest damage", () => {
  oyna({ lider }, 12.5);
  expect(sesler).toEqual(["kukreme", "yarik"]);
  expect(metinler.filter((m) => !m.startsWith("KRİTİK!"))).toHaveLength(3);
  const kritik = metinler.filter((m) => m.startsWith("KRİTİK!")).map((m) => Number(m.replace(/\D/g, "")));
  expect(kritik).toEqual([expect.closeTo(27_000, -4), expect.closeTo(145_000, -5)]);
});

it("at most ten giants strike the castle, each turned towards it; only their leader's blows are heard", () => {
  const devler = oyna({ lider, brenvald: true, bvN: 12 }, 3).filter((r) => s.brenvaldYum!.includes(r.doku));
  expect(devler).toHaveLength(10);
  for (const r of devler) expect(r.sola).toBe(r.x > k.cx);
  sesler.length = 0;
  oyna({ lider, brenvald: true, bvN: 12 }, 5.9);
  expect(sesler).toEqual(["yumruk", "yumruk", "yarik"]);
});

it("a siege without a leader has its cracks all the same", () => {
  oyna({ lider: null }, 5);
  expect(sesler).toEqual(["yarik"]);
});

it("four small damage numbers find a place, a big one always does", () => {
  const a = an(1);
  for (const n of [1, 2, 3, 4, 5]) hasar(a, 1000 * n);
  hasar(a, 7000, { buyuk: true });
  hasar(a, 8000, { buyuk: true });
  expect(metinler).toEqual(["-1.000", "-2.000", "-3.000", "-4.000", "-7.000", "-8.000"]);
  expect(a.hal.etki.sayi).toHaveLength(5);
  hasar(an(2.4, a.hal.etki), 9000);
  expect(metinler.at(-1)).toBe("-9.000");
});

it("what burns stays on the castle while the camera moves and comes closer", () => {
  const a = an(1);
  expect([1, 2, 3].map(() => kaleAtesi(a, 430, 780, 40, 2))).toEqual([true, true, false]);
  alevAt(a, [400, 700], [30, -90], 10, 900);
  etkiTasi(a.hal.etki, [400, 800, 300], [100, 200, 600]);
  expect(a.hal.etki.kaleAtesi[0]).toMatchObject({ yer: [[160, 160]], b: 80 });
  expect(a.hal.etki.alev[0]).toMatchObject({ yer: [[100, 0], [100, 400]], hiz: [60, -180], b: 20 }); // biome-ignore format: two points
});
