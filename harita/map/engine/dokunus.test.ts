import { describe, expect, test } from "vitest";
import { Dokunus, type Emir, Teker } from "./dokunus";

const yer = (x: number, y = 0) => ({ x, y });
/** Presses at 0, moves to each x (10 ms apart) and lets go `bekle` ms later. */
function cek(xler: number[], { dpr = 1, bekle = 10, kalkti = true } = {}): Emir[] {
  const d = new Dokunus(() => dpr);
  d.bas(1, yer(0), true);
  const emirler = xler.map((x, i) => d.oynat(1, yer(x), 10 * (i + 1)));
  emirler.push(d.birak(1, yer(xler.at(-1) ?? 0), 10 * xler.length + bekle, kalkti));
  return emirler.filter((e) => e !== null);
}

describe("one finger", () => {
  test.each([
    [15, 1, ["dokun"]],
    [17, 1, []],
    [12, 2, ["dokun"]],
    [12.5, 2, []],
  ])("that moves %d px at a pixel ratio of %d", (x, dpr, isler) => {
    expect(cek([x], { dpr }).map((e) => e.is)).toEqual(isler);
  });
  test("drags from where the drag began, a little behind the finger", () => {
    const [ilk, son] = cek([20, 70, 120], { bekle: 200 });
    expect(ilk).toEqual({ is: "kaydir", bas: yer(20), son: yer(66.5), ilk: true });
    expect(son).toEqual({ is: "kaydir", bas: yer(20), son: yer(116.5), ilk: false });
  });
  test("flicks with half its speed, never faster than 1.2", () => {
    expect(cek([20, 30, 40]).at(-1)).toEqual({ is: "savur", vx: 0.5, vy: 0 });
    expect(cek([20, 100, 200]).at(-1)).toMatchObject({ is: "savur", vx: 1.2 });
    expect(cek([20, 30, 40], { bekle: 100 }).at(-1)).toMatchObject({ is: "kaydir" });
  });
  test("that the platform takes away taps nothing", () => expect(cek([], { kalkti: false })).toEqual([]));
  test("that rests moves the chosen spot", () => {
    const d = new Dokunus(() => 2);
    d.bas(1, yer(5), true);
    expect(d.uzunBasildi()).toEqual({ is: "uzunBas", yer: yer(5) });
    expect(d.oynat(1, yer(90), 500)).toEqual({ is: "uzunOynat", yer: yer(90) });
    expect(d.birak(1, yer(90), 510, true)).toEqual({ is: "uzunBirak", yer: yer(90) });
    expect(d.sayi).toBe(0);
  });
});

test("a pinch makes one step; the finger that is left pans and opens nothing", () => {
  const d = new Dokunus(() => 2);
  d.bas(1, yer(0), true);
  d.bas(2, yer(100), false);
  expect(d.uzunBasildi()).toBeNull();
  const emirler = [
    d.oynat(2, yer(125), 10),
    d.oynat(2, yer(150), 20),
    d.oynat(2, yer(300), 30),
    d.oynat(2, yer(50), 40),
  ];
  expect(emirler).toEqual([null, { is: "seviye", yon: 1, orta: yer(75) }, null, null]);
  expect(d.birak(2, yer(50), 50, true)).toBeNull();
  d.oynat(1, yer(10), 60);
  expect(d.oynat(1, yer(30), 70)).toMatchObject({ is: "kaydir", bas: yer(0) });
  expect(d.birak(1, yer(30), 300, true)).toBeNull();
});
test("a new touch forgets fingers whose end got lost", () => {
  const d = new Dokunus(() => 1);
  d.bas(1, yer(0), true);
  d.bas(7, yer(50), true);
  expect(d.sayi).toBe(1);
  expect(d.birak(7, yer(50), 50, true)).toMatchObject({ is: "dokun" });
});

test.each([
  [
    "two notches 200 ms apart",
    [
      [0, -100],
      [200, -100],
    ],
    [1, 0],
  ],
  [
    "notches that go on",
    [
      [0, 100],
      [90, 100],
      [460, 100],
    ],
    [-1, 0, -1],
  ],
  [
    "the tail of a touchpad",
    [
      [0, -40],
      [200, -80],
      [300, -60],
      [400, -40],
      [480, -30],
      [560, -20],
      [640, -5],
    ],
    [1, 0, 0, 0, 0, 0, 0],
  ],
])("wheel: %s", (_, olaylar, adimlar) => {
  const t = new Teker();
  expect(olaylar.map(([zaman, dy]) => t.cevir(dy!, zaman!))).toEqual(adimlar);
});
