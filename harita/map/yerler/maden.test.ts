import { beforeEach, expect, test, vi } from "vitest";
import type { Maden, Yer } from "../dunya/kayitlar";
import { koor, type Nokta } from "../dunya/koordinat";
import { PENCERE_MS } from "../dunya/tohum";
import { yerler } from "../dunya/yerler";
import { M, ORDULAR } from "../engine/ortak";
import { kaleAltiTemizle, kaynakVar, madenAlindi, madenKur, tplMadenKoru } from "./maden";

vi.mock("../engine/kare", () => ({ ciz() {} }));
const BASI = 82_870 * PENCERE_MS + 1000;
const yazi = (m: Maden) => `${m.o}|${m.tur}|${m.sv}`;

beforeEach(() => {
  const kayit = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (k: string) => kayit.get(k) ?? null,
    setItem: (k: string, v: string) => kayit.set(k, v),
  });
  vi.useFakeTimers({ now: BASI });
  M.ILCE.length = M.KAYNAK.length = ORDULAR.SEFER.length = M.TOPLAMALAR.length = 0;
  const hucre = Array.from({ length: 900 }, (_, i): [number, number, number, number] => {
    const [x, y] = [2300 + 26 * (i % 30), -4600 + 26 * Math.floor(i / 30)];
    return [x, y, x + 13, y + 13];
  });
  M.ILCE.push(...yerler({ kara: [], hucre, hucreKm: 26 }));
  M.benim = Object.assign(M.ILCE[450]!, { us: true });
  madenKur();
});

test("a window's mines are the same again, less the emptied one", () => {
  const once = M.KAYNAK.map(yazi);
  const [alinan] = M.KAYNAK.splice(5, 1);
  M.KAYNAK.push(alinan!);
  madenAlindi(alinan!);
  madenKur();
  expect(M.KAYNAK.map(yazi)).toEqual(once.filter((m) => m !== yazi(alinan!)));
  expect(M.KAYNAK.every((m) => kaynakVar(m.ilce) === m)).toBe(true);
});

test("in the next window only the mine at which an army works is still there", () => {
  const eski = M.KAYNAK.map(yazi);
  const is = M.KAYNAK[7]!;
  ORDULAR.SEFER.push({ r: { tur: "topla", kaynak: is } } as (typeof M.SEFER)[0]);
  vi.setSystemTime(BASI + PENCERE_MS);
  madenKur();
  expect(M.KAYNAK[0]).toBe(is);
  const kalan = M.KAYNAK.map(yazi).filter((m) => eski.includes(m));
  expect(kalan.length).toBeLessThan(eski.length / 5);
});

test("castles clear their land, but not the goal of an army", () => {
  const [a, b] = [M.KAYNAK[0]!, M.KAYNAK.at(-1)!];
  for (const { o } of [a, b]) M.ILCE.push({ ...M.ILCE[0]!, o, us: true, kopya: true, gercek: true } as Yer);
  ORDULAR.SEFER.push({ r: { tur: "topla", kaynak: b } } as (typeof M.SEFER)[0]);
  kaleAltiTemizle();
  expect([M.KAYNAK.includes(a), M.KAYNAK.includes(b)]).toEqual([false, true]);
});

test("a gathering that the server counts has a mine, once", () => {
  const [mx, my] = koor([2500, -4000] as Nokta);
  M.TOPLAMALAR.push({ mx, my, tur: 2, sv: 6, bit: BASI + 1000 } as (typeof M.TOPLAMALAR)[0]);
  expect([tplMadenKoru(), tplMadenKoru()]).toEqual([true, false]);
  expect(M.KAYNAK.at(-1)).toMatchObject({ o: [2500, -4000], tur: 2, sv: 6, koru: true });
  madenKur();
  expect(M.KAYNAK.filter((m) => m.koru)).toHaveLength(1);
  vi.setSystemTime(BASI + 5000);
  madenKur();
  expect(M.KAYNAK.filter((m) => m.koru)).toHaveLength(0);
});
