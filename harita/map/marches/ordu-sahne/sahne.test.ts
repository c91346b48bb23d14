import { describe, expect, it, vi } from "vitest";
import { duzen } from "../ciz/dizi";
import { type An, type Asker, halkada, type SahneKaydi, type Sayfalar } from "./an";
import { yerleriBul } from "./an-kur";
import { birlikCiz } from "./birlik";
import { cemberCiz } from "./cember";
import { onderCiz, yarikCiz } from "./dev";
import { etkiCiz, etkiKur } from "./etki";
import type { Doku, Resim } from "./firca";
import { birlikKur, suruTam, yerAl } from "./plan";

vi.stubGlobal("window", {});
// Nothing can paint here.
const yaziBoya = vi.hoisted(() => vi.fn((_yazi: string) => ({})));
vi.mock("./boya", async (asil) => ({ ...(await asil<object>()), yaziBoya, okBoya: () => ({}) }));

const doku = (ad: string): Doku & { ad: string } => ({ ad, width: 128, height: 128 });
const kareler = (ad: string, n: number) => Array.from({ length: n }, () => doku(ad));
const SAYFALAR: Sayfalar = {
  gergedan: kareler("gergedan", 24),
  okcu: kareler("okcu", 24),
  ari: kareler("ari", 24),
  brenvaldYum: kareler("yumruk", 40),
  ates: kareler("ates", 16),
  yuvarlak: doku("yuvarlak"),
  golge: doku("golge"),
  isik: doku("isik"),
};
const ordu = { koc: 9000, at: 0, gergedan: 900, ari: 900, karinca: 0 };
const kayit = (ek: Partial<SahneKaydi> = {}): SahneKaydi => ({
  ...{ t0: 0, W: 824, H: 1830, d: 2, cx: 400, cy: 900, kb: 200, halkaK: 1, komsu: [], aci: 0 },
  ...{
    benimki: false,
    birimBoy: 32,
    cikis: 560,
    lider: null,
    brenvald: false,
    bvN: 0,
  },
  ...{ bvBas: null, komBas: null, dost: null, kale: null },
  duzen: duzen({ r: { tur: "saldiri", p: [[0, 0], [9, 0]], km: 9, saniye: 9, hedef: null, ordu } }), // biome-ignore format: a short road
  ...ek,
});

/** Plays a siege up to a moment, and gives what its last frame shows. */
function oyna(son: number, ek: Partial<SahneKaydi> = {}, s = SAYFALAR) {
  const k = kayit(ek);
  const { G } = yerleriBul(0, k);
  const hal: An["hal"] = { t0: 0, birim: birlikKur(G, k.durak), etki: etkiKur(), son: new Set() };
  let resimler: Resim[] = [];
  const cizgi = vi.fn();
  const f = { resim: (r: Resim) => void resimler.push(r), altCizgi: cizgi, ustCizgi: cizgi };
  let an!: An;
  for (let F = 0; F <= son + 1e-9; F += 1 / 30) {
    resimler = [];
    an = { ...yerleriBul(F, k), f, s, doku: () => doku("kayit"), hal };
    for (const ciz of [cemberCiz, birlikCiz, onderCiz, yarikCiz, etkiCiz]) ciz(an);
  }
  const olan = (ad: string) => resimler.filter((r) => (r.doku as { ad?: string }).ad === ad && (r.alfa ?? 1) > 0);
  return { an, olan, resimler };
}

const yerler = (an: An) => {
  const tam = suruTam(an.hal.birim);
  return an.hal.birim.map((a): [Asker, ReturnType<typeof yerAl>] => [a, yerAl(an, a, tam)]);
};

describe("troops", () => {
  it("file in, stand in their rings by scene time 5, rams on the flanks", () => {
    for (const aci of [0, 1.2, Math.PI / 2, -2.5]) {
      const { an } = oyna(5, { aci });
      for (const [a, p] of yerler(an)) {
        expect(p?.yurur).toBe(false);
        const ro = Math.hypot((p!.x - an.k.cx) / an.A, (p!.y - an.k.cy) / an.B);
        expect(ro).toBeCloseTo(a.halka, 5);
        if (a.rol === "gergedan") expect(Math.abs(p!.x - an.k.cx) / an.A).toBeGreaterThan(0.6 * a.halka);
      }
    }
  });

  it.each([1.5, 0.7])("nobody jumps, from where the army stood (%f radii) to the marching column", (durak) => {
    const k = kayit({ aci: 0.7, durak });
    const basi = yerleriBul(0, k);
    const birim = birlikKur(basi.G, durak);
    const [x, y] = halkada(basi as An, durak, basi.G);
    const tam = suruTam(birim);
    const onceki = new Map(birim.map((a) => [a.id, { x, y }]));
    let enUzak = 0;
    for (let F = 0; F < 11; F += 1 / 60) {
      const an = { ...yerleriBul(F, k), f: {}, s: SAYFALAR, hal: { birim } } as unknown as An;
      for (const a of birim) {
        const p = yerAl(an, a, tam);
        const eski = onceki.get(a.id);
        if (p && eski) enUzak = Math.max(enUzak, Math.hypot(p.x - eski.x, p.y - eski.y));
        if (p) onceki.set(a.id, p);
      }
    }
    const { A } = yerleriBul(0, k);
    expect(enUzak).toBeLessThan((3.5 * A * 1.2) / 60);
  });

  it("stand on the marching column at the end; who has no place in it is gone", () => {
    const { an, olan } = oyna(12.5);
    const satir = (tur: string) => an.k.duzen.filter(([t]) => t === tur).length;
    expect(olan("okcu")).toHaveLength(Math.min(72, satir("koc")));
    expect(olan("gergedan")).toHaveLength(Math.min(24, satir("gergedan")));
    const enArka = Math.max(...olan("okcu").map((r) => r.x));
    expect(enArka).toBeLessThan(an.k.cx - 0.4 * an.k.kb); // clear of the walls, on the side from which they came
  });

  it("fade where they gather when neither column nor level is told", () => {
    expect(oyna(12.5, { duzen: undefined }).olan("okcu")).toEqual([]);
    expect(yaziBoya.mock.lastCall![0]).toMatch(/-[1-9][\d.]+$/); // the castle is hit all the same
  });

  it("look at the castle: those behind it are seen from the front, those before it from behind", () => {
    const yonler: Doku[] = kareler("yon", 108);
    const { an, resimler } = oyna(4.5, {}, { ...SAYFALAR, yonler });
    const ucta = (yon: 1 | -1) =>
      resimler
        .filter((r) => yonler.includes(r.doku) && yon * (r.y - an.k.cy) > 1.24 * an.B)
        .map((r) => Math.floor(yonler.indexOf(r.doku) / 6))
        .filter((gorunus) => gorunus < 9); // the archers'
    expect(new Set(ucta(-1))).toEqual(new Set([1, 6])); // standing, and on one knee
    expect(new Set(ucta(1))).toEqual(new Set([0, 5]));
  });

  it("leave castles near by uncovered", () => {
    const { an } = oyna(5);
    const [x, y] = halkada(an, 1.26, 1);
    const komsu = [{ x, y, s: 120 }];
    const { resimler } = oyna(5, { komsu });
    const ustunde = resimler.filter((r) => r.z > 0 && r.z < 1e5 && Math.hypot((r.x - x) / 74, (r.y - y) / 54) < 0.9);
    expect(ustunde).toEqual([]);
  });
});

it("the commander walks without a jump from the march to the head of the column", () => {
  const k = kayit({ aci: 0.7, komBas: { x: 80, y: 640, bh: 50 } });
  expect(yerleriBul(0, k).kom).toMatchObject({ x: 80, y: 640, kay: 0, yuru: true });
  let eski = yerleriBul(0, k).kom;
  for (let F = 0; F <= 12.5; F += 1 / 60) {
    const { kom } = yerleriBul(F, k);
    expect(Math.hypot(kom.x - eski.x, kom.y - eski.y)).toBeLessThan(12);
    eski = kom;
  }
  const { T, V, N } = yerleriBul(12.5, k);
  expect(eski.x).toBeCloseTo(T[0] + V[0] * 1.3125 * N, 0);
});
