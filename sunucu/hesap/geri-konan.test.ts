// The data is a day older than what the phones hold, as after a copy was put back.
import { afterEach, expect, test, vi } from "vitest";
import type { Durum } from "../../harita/core/tipler";
import { Deneme, paket } from "../deneme";
import { DK, GUN } from "../yol";
import type { HazirOyuncu } from "./oyuncular";

const deneme = new Deneme();
afterEach(async () => {
  await deneme.kapat();
  deneme.sil();
  vi.useRealTimers();
});

test("what a castle has won on the lost day is believed once, and only where something can have got lost", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const konsol = vi.spyOn(console, "log").mockImplementation(() => {});
  const soylenen = () => konsol.mock.calls.filter(([yazi]) => /hours old/.test(yazi)).length;
  await deneme.ac();
  const [a, b, hedef] = [await deneme.oyuncu(), await deneme.oyuncu(), await deneme.oyuncu()];
  const adsiz = (await deneme.iste("POST /hesap/yeni")).y;
  const seferler: number[] = [];
  /** Uploads a castle, then sends a scout: nobody does who is under suspicion. */
  const yukle = async (o: HazirOyuncu, ek: Partial<Durum>) => {
    vi.setSystemTime(Date.now() + 1000);
    const kale = paket(o, { durum: { ...o.kale.durum!, ...ek } });
    await deneme.iste("PUT /kale", o.anahtar, kale);
    const gozcu = { ...kale, tur: "gozcu", hedefId: hedef.id, ordu: {} };
    const { kod, y } = await deneme.iste("POST /sefer", o.anahtar, gozcu);
    if (kod === 200) seferler.push(y.id);
    return kod;
  };
  const kazanan = (n: number) => ({ canta: { ky_migfer_4: n } });
  expect(await yukle(a, {})).toBe(200);
  expect((await deneme.iste("GET /hesap/durum", "of another world")).y, "nothing got lost").toEqual({ var: true });
  await deneme.kapat();
  expect(soylenen(), "a new world").toBe(0);

  vi.setSystemTime(Date.now() + 3 * DK);
  await deneme.ac();
  expect(await yukle(b, {})).toBe(200);
  await deneme.kapat();
  expect([soylenen(), seferler[1]! - seferler[0]! > 1e5], "minutes can be an update, or a copy from before it").toEqual(
    [0, true],
  );

  vi.setSystemTime(Date.now() + GUN);
  await deneme.ac();
  expect(soylenen()).toBe(1);
  const kayip = async (id = 0) => (await deneme.iste(`GET /hesap/durum?id=${id}`, "of the lost day")).y.kayip;
  expect([await kayip(), await kayip(hedef.id), await kayip(adsiz.id), await kayip(adsiz.id + 1)]).toEqual(
    [true, undefined, true, true], // nameless, logged in, registered, and began on the lost day
  );
  const yeni = await deneme.oyuncu();
  expect([await yukle(yeni, kazanan(9)), await yukle(a, kazanan(9))]).toEqual([403, 200]);
  expect([await yukle(a, kazanan(9)), await yukle(a, kazanan(18))]).toEqual([200, 403]);
  expect(seferler[2]! - seferler[1]!, "phones know armies of the lost day by their numbers").toBeGreaterThan(1e6);
  await deneme.oldur();
  expect(soylenen()).toBe(1);
  expect(await yukle(b, kazanan(9)), "also after another restart").toBe(200);

  await deneme.kapat();
  vi.setSystemTime(Date.now() + GUN);
  await deneme.ac();
  expect(await yukle(a, {}), "under suspicion before").toBe(403);
  expect(await kayip(yeni.id), "who began before the next long stop is there").toBeUndefined();
});
