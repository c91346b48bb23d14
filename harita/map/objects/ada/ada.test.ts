import { beforeEach, expect, it, vi } from "vitest";
import { BV } from "../../../core/kurallar";
import type { AdaDurumu } from "../../../core/sozlesme";
import { sahne } from "../../../core/test-ekrani";
import { Gorus, KAMERA_MODU } from "../../dunya/koordinat";
import { adaUzak } from "../vurus";
import { adaDolu, adaDurumAl, adaDurumKoy, adaDurumu, adadaMi, adaUsOku, adayaGec } from "./durum";

const ada = (no: number) => ({
  no,
  isim: "",
  x: 10 * no,
  y: 5,
  depo: { dem: 0, ate: 0, gum: 0 },
  cft: [],
  garnizon: [],
});
const durum = (us: number): AdaDurumu => ({ us, adalar: [ada(1), ada(2)] });

let kayit: Map<string, string>;
beforeEach(() => {
  sahne();
  kayit = (localStorage as unknown as { kayit: typeof kayit }).kayit;
  adaDurumKoy(durum(0));
});

it("of several switches the last wish holds, though answers come late", async () => {
  const cevapla: (() => void)[] = [];
  const istenen: number[] = [];
  BV.adaGec = (no = 0) => {
    istenen.push(no);
    return new Promise((ok) => cevapla.push(() => ok(durum(no))));
  };
  const ilk = adayaGec(1);
  void adayaGec(2);
  const son = adayaGec(0); // the window was closed again
  expect(adadaMi()).toBe(true);
  cevapla[0]!();
  await vi.waitFor(() => expect(cevapla).toHaveLength(2));
  cevapla[1]!();
  await Promise.all([ilk, son]);
  expect([istenen, adaDurumu()!.us, adadaMi(), kayit.has("brenvald_ada_o")]).toEqual([[1, 0], 0, false, false]);
});

it("an answer from before the last change is not believed", async () => {
  let cevapla!: () => void;
  BV.adaDurum = () => new Promise((ok) => (cevapla = () => ok(durum(0))));
  BV.adaGec = async (no = 0) => durum(no);
  const eski = adaDurumAl();
  await new Promise((ok) => setTimeout(ok, 5));
  await adayaGec(2);
  cevapla();
  expect([(await eski).us, adaUsOku(), JSON.parse(kayit.get("brenvald_ada_o")!)]).toEqual([
    2,
    2,
    { no: 2, x: 20, y: 5 },
  ]);
});

it.each([
  [4000, 0, true],
  [3500, 0, false],
  [3500, 1_800_000, true],
])("a farm of 1000 an hour with %i in it is full after %i ms: %s", (birikmis, gecen, dolu) => {
  const cft = [
    { i: 0, sv: 1, saatlik: 0, birikmis: 9 },
    { i: 1, sv: 1, saatlik: 1000, birikmis },
  ];
  expect(adaDolu({ cft }, gecen)).toBe(dolu);
});

it("a tap hits an island on its picture, with a finger's room around small ones", () => {
  const g = new Gorus({ x: 0, y: 0, z: 19.2 }, 400, 800, 1, KAMERA_MODU.egik);
  const uzak = (sx: number, sy: number, boy: number) => adaUzak(g, [0, 0], g.dunya(200 + sx, 400 + sy), boy);
  expect([uzak(60, -90, 150), uzak(20, -20, 18)].map(Number.isFinite)).toEqual([true, true]);
  expect([uzak(70, 0, 150), uzak(0, 60, 150), uzak(0, -30, 18)].some(Number.isFinite)).toBe(false);
  expect(uzak(0, -18, 150)).toBeCloseTo(0);
});
