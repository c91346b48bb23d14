// The neighbours talk like people: they answer, they fit in, and they know when to be quiet.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { karisik } from "../../harita/map/dunya/tohum";
import { Deneme } from "../deneme";
import { Dunya } from "../dunya";
import { hazirOyuncu } from "../hesap/oyuncular";
import { mesajYaz, yazismasi } from "../sosyal/mesaj";
import { satirlari, sohbeteYaz } from "../sosyal/sohbet";
import type { Oyuncu } from "../tipler";
import { DK, SAAT } from "../yol";
import { demoKur } from "./demo";
import { demoTuru } from "./demo-tur";

const deneme = new Deneme();
let dunya: Dunya;
let h: Oyuncu;
let komsu: Oyuncu;
beforeAll(() => {
  dunya = new Dunya(deneme.dosya, true);
  dunya.islem(() => demoKur(dunya, 1));
  const { id } = dunya.islem(() => hazirOyuncu(dunya, "orta", "x", { tuz: "", ozet: "" }));
  h = dunya.oyuncular.get(id)!;
  komsu = [...dunya.oyuncular.values()].find((b) => b.bot && b.ittifak !== h.ittifak && !b.tatil)!;
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.setSystemTime(Date.now() + 2 * DK); // what was said at the beginning counts too
});
afterAll(() => {
  vi.useRealTimers();
  dunya.kapat();
});

const zar = karisik(5);
/** Lets time pass, with the player at his phone or not. */
function gecir(ms: number, oynuyor: boolean): void {
  for (const son = Date.now() + ms; Date.now() < son; ) {
    vi.setSystemTime(Date.now() + 5000);
    if (oynuyor) dunya.gorundu(h);
    dunya.islem(() => demoTuru(dunya, zar));
  }
}
const soylenen = () => [0, ...dunya.ittifaklar.keys()].flatMap((k) => satirlari(dunya, k)).filter((s) => !s.ek);

test("a message is answered, and nobody answers for ever", () => {
  const yaz = (m: string) => {
    dunya.islem(() => mesajYaz(dunya, h.id, komsu.id, m));
    gecir(DK, true);
    return yazismasi(dunya, h.id, komsu.id)!.satirlar.at(-1)!;
  };
  expect(yaz("Selam, kalen NEREDE?")).toMatchObject({ kim: komsu.id, m: expect.stringMatching(/\d{4}-\d{4}/) });
  for (let i = 0; i < 6; i++) yaz(`Peki ${i}`);
  expect(yaz("Orada mısın?").kim).toBe(h.id);
});

test("at most two lines a minute, none twice in a row of talks, and silence when nobody reads", () => {
  const bas = Date.now();
  for (let i = 0; i < 40; i++) {
    dunya.islem(() => sohbeteYaz(dunya, h, i % 2 ? h.ittifak : 0, `Selam! ${i}`)); // somebody who asks for answers
    gecir(2 * DK, true);
  }
  const onlar = soylenen().filter((s) => s.hesap !== h.id && s.z >= bas);
  expect(onlar.length).toBeGreaterThan(5);
  for (const s of onlar) expect(onlar.filter(({ z }) => z >= s.z && z < s.z + DK).length).toBeLessThanOrEqual(2);
  expect(new Set(onlar.map((s) => s.kanal + s.m)).size).toBe(onlar.length);
  expect(onlar.filter((s) => /[{}]|undefined/.test(s.m))).toEqual([]);

  gecir(5 * DK, false);
  const sayi = soylenen().length;
  gecir(2 * SAAT, false);
  expect(soylenen()).toHaveLength(sayi);
});
