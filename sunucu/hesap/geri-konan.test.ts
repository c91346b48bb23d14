// A copy of the data was put back: it is a day older than what the phones hold.
import { copyFileSync, rmSync } from "node:fs";
import Database from "libsql";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { DurumPaketi } from "../../harita/core/sozlesme";
import type { Durum } from "../../harita/core/tipler";
import { Deneme, paket } from "../deneme";
import { DK, GUN, SAAT } from "../yol";
import type { HazirOyuncu } from "./oyuncular";

let deneme: Deneme;
const konsol = vi.spyOn(console, "log").mockImplementation(() => {});
const soylenen = () => konsol.mock.calls.filter(([yazi]) => /hours old/.test(yazi)).length;
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  konsol.mockClear();
  deneme = new Deneme();
  return deneme.ac();
});
afterEach(async () => {
  await deneme.kapat();
  vi.useRealTimers();
});

const gec = (ms: number) => vi.setSystemTime(Date.now() + ms);
/** Lives through a time that a copy from its beginning then takes back. */
async function kaybet(ms: number, yasa = async () => {}): Promise<void> {
  const { dosya } = deneme;
  await deneme.kapat();
  copyFileSync(dosya, `${dosya}.kopya`);
  await deneme.ac();
  await yasa();
  gec(ms);
  await deneme.kapat();
  copyFileSync(`${dosya}.kopya`, dosya);
  await deneme.ac();
}

/** Uploads a castle, then sends a scout, whose number comes back: nobody does who is under suspicion. */
async function yukle(o: HazirOyuncu, hedef: HazirOyuncu, ek: Partial<Durum>): Promise<number> {
  gec(1000);
  const kale = paket(o, { durum: { ...o.kale.durum!, ...ek } });
  await deneme.iste("PUT /kale", o.anahtar, kale);
  const gozcu = { ...kale, tur: "gozcu", hedefId: hedef.id, ordu: {} };
  return (await deneme.iste("POST /sefer", o.anahtar, gozcu)).y.id ?? 0;
}
const kazanan = (n: number) => ({ canta: { ky_migfer_4: n } });

test("what a castle has won on the lost day is believed once, and only where something got lost", async () => {
  const [a, b, hedef] = [await deneme.oyuncu(), await deneme.oyuncu(), await deneme.oyuncu()];
  const ilk = await yukle(a, hedef, {});
  expect(await yukle(b, hedef, kazanan(9)), "nothing got lost").toBe(0);

  await kaybet(GUN);
  expect(soylenen()).toBe(1);
  const yeni = await deneme.oyuncu();
  expect(yeni.id - hedef.id, "phones know players of the lost day by their numbers").toBeGreaterThan(1e4);
  expect(await yukle(yeni, hedef, kazanan(9))).toBe(0);
  expect((await yukle(a, hedef, kazanan(9))) - ilk, "and its armies").toBeGreaterThan(1e6);
  expect(await yukle(a, hedef, kazanan(9))).toBeGreaterThan(0);
  expect(await yukle(a, hedef, kazanan(18))).toBe(0);
  await deneme.oldur();
  expect(soylenen()).toBe(1);
  expect(await yukle(b, hedef, {}), "under suspicion before").toBe(0);
});

test("a castle whose damaged record was deleted goes on as its phone tells it, and is believed once", async () => {
  const [a, hedef] = [await deneme.oyuncu(), await deneme.oyuncu()];
  await yukle(a, hedef, {});
  await deneme.kapat();
  const db = new Database(deneme.dosya);
  db.exec(`delete from kale where k = ${a.id}`);
  db.close();
  await deneme.ac();
  expect(await yukle(a, hedef, {})).toBeGreaterThan(0);
  expect(await yukle(a, hedef, kazanan(9))).toBe(0);
});

test.each([
  ["alone on a new machine", true],
  ["with all that lay beside it", false],
])("a copy that was put back %s is known by its age, and an update that took minutes is no loss", async (_, yalniz) => {
  const tasi = async (ms: number) => {
    await deneme.kapat();
    if (yalniz) rmSync(`${deneme.dosya}.kilit`);
    gec(ms);
    await deneme.ac();
    return soylenen();
  };
  expect([await tasi(3 * DK), await tasi(GUN)]).toEqual([0, 1]);
  gec(3 * DK);
  await deneme.oldur(["", "-wal"]);
  expect(soylenen(), "made while it ran, and alone on a new machine: play went on there").toBe(2);
});

test("whose account or key got lost is told so, and nobody else", async () => {
  const [kayitli, alinan] = [await deneme.oyuncu(), await deneme.oyuncu()];
  await deneme.iste("POST /hesap/giris", undefined, alinan); // another phone takes it over
  const [adsiz, silinen] = [(await deneme.iste("POST /hesap/yeni")).y, (await deneme.iste("POST /hesap/yeni")).y];
  await deneme.iste("POST /hesap/sil", silinen.anahtar, { onay: "SIL" });
  const kayip = async (anahtar: string, id = 0) =>
    (await deneme.iste(`GET /hesap/durum?id=${id}`, anahtar)).y.kayip ?? false;
  expect(await kayip("of another world"), "nothing got lost").toBe(false);

  let baslayan = { id: 0, anahtar: "" };
  await kaybet(5 * DK, async () => {
    baslayan = await deneme.oyuncu();
  });
  for (const { anahtar, id } of [kayitli, alinan, adsiz, silinen]) expect(await kayip(anahtar, id)).toBe(false);
  expect((await deneme.iste("GET /hesap/durum", silinen.anahtar)).y).toEqual({ var: false });
  expect([await kayip(baslayan.anahtar), await kayip(baslayan.anahtar, baslayan.id)], "began").toEqual([true, true]);
  expect(await kayip("another phone's", adsiz.id), "registered, and changed phones").toBe(true);
  expect(await kayip("another phone's", kayitli.id), "changed phones: can log in again").toBe(false);
});

test.each(["giris", "google"])("%s: who changed phones on the lost day goes on with his castle", async (yol) => {
  const o = await deneme.oyuncu();
  let son = 0;
  const kim = { eposta: o.eposta, sifre: o.sifre, idToken: `test:${o.eposta}` };
  const gir = async (anahtar?: string, id?: number) =>
    (await deneme.iste(`POST /hesap/${yol}`, anahtar, { ...kim, id, gecen: Date.now() - son })).y;
  const yukle = (anahtar: string, dem: number, ek?: Partial<DurumPaketi>) =>
    deneme.iste("PUT /kale", anahtar, paket(o, { durum: { ...o.kale.durum!, dem }, ...ek }));
  gec(GUN);
  await deneme.iste("POST /ciftlik/topla", o.anahtar, { ...paket(o), bina: -1 });
  expect(await deneme.olaylar(o.anahtar), "the copy has an event that the lost day applied").toHaveLength(1);
  const ikinci = { anahtar: "" };
  await kaybet(GUN, async () => {
    ikinci.anahtar = (await gir()).anahtar;
    await yukle(ikinci.anahtar, 111);
    son = Date.now() + GUN + SAAT; // its clock was ahead
  });
  const { anahtar, kale } = await gir(ikinci.anahtar, o.id + 1);
  expect(kale.durum, "another's castle lies there").toBeTruthy();
  gec(DK);
  await deneme.iste("POST /elmas/play", anahtar, { urun: "elmas_e1", jeton: "test-1" });
  const eskiSayfadan = await deneme.iste(`POST /hesap/${yol}`, ikinci.anahtar, { ...kim, id: o.id });
  expect(eskiSayfadan.y.kale.durum).toBeNull();
  const yeni = await gir(ikinci.anahtar, o.id);
  const gelenler = (await deneme.olaylar(yeni.anahtar)).map(({ tip }) => tip);
  expect([yeni.id, yeni.kale.durum, gelenler]).toEqual([o.id, null, ["satin"]]);
  gec(GUN);
  await yukle(yeni.anahtar, 222);
  await deneme.kapat();
  gec(GUN);
  await deneme.ac();
  expect((await gir(ikinci.anahtar, o.id)).kale.durum?.dem, "played elsewhere since").toBe(222);
});
