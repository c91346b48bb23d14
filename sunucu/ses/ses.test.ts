// Voice rooms: a seat has one player, who was sent out stays out, and who has gone frees his place.
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { json } from "node:stream/consumers";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SesOdaDurumu } from "../../harita/core/sozlesme";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { Deneme } from "../deneme";

let deneme: Deneme;
let [sahip, biri, oburu] = ["", "", ""];
vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  deneme = new Deneme(1);
  await deneme.ac();
  [sahip, biri, oburu] = await Promise.all(
    [1, 2, 3].map(async () => {
      const { anahtar } = (await deneme.iste("POST /hesap/yeni")).y;
      await deneme.iste("PUT /kale", anahtar, { durum: yeniDurum() });
      return anahtar;
    }),
  );
  process.env.YONETICI = "1";
});
afterEach(async () => {
  delete process.env.YONETICI;
  await deneme.kapat();
  vi.useRealTimers();
});
const yap = (kim: string, is: string, govde: object = {}) => deneme.iste(`POST /ittifak/ses-genel/${is}`, kim, govde);
const oda = async (kim: string): Promise<SesOdaDurumu> => (await deneme.iste("GET /ittifak/ses-genel", kim)).y;

test("a seat is taken once, and free again when its player is not heard of", async () => {
  expect((await yap(biri, "otur", { no: 7 })).y.hata).toBe("Önce odaya gir");
  const kisi = (await yap(biri, "gir")).y.durum.kisi;
  await yap(oburu, "gir");
  expect((await yap(biri, "otur", { no: 7 })).y.ben.koltuk).toBe(7);
  expect((await yap(oburu, "otur", { no: 7 })).y.hata).toBe("Koltuk dolu");
  await yap(biri, "mik", { acik: true });
  vi.setSystemTime(Date.now() + 60_000);
  await deneme.kapat();
  await deneme.ac(); // a restart costs nobody his seat
  expect((await oda(oburu)).koltuklar[7]).toMatchObject({ id: 2, mik: 1 });
  vi.setSystemTime(Date.now() + 60_000);
  await oda(oburu);
  vi.setSystemTime(Date.now() + 60_000);
  expect(await oda(oburu)).toMatchObject({ kisi, ben: { koltuk: -1 } });
  expect((await yap(oburu, "otur", { no: 7 })).y.ben.koltuk).toBe(7);
});

test("who comes in learns from the sound's own service where to connect", async () => {
  let kac = 0;
  const servis = createServer(async (istek, yanit) => {
    const { oda, oyuncu } = (await json(istek)) as Record<string, number>;
    yanit.end(JSON.stringify({ url: "wss://ses.ornek.test", token: `${oda}|${oyuncu}|${++kac}` }));
  }).listen(0, "127.0.0.1");
  await once(servis, "listening");
  process.env.SES = `http://127.0.0.1:${(servis.address() as AddressInfo).port}`;
  const ik = "bir-dilek"; // a phone asks again when the answer got lost: a token is good for a moment
  for (const token of ["0|2|1", "0|2|2"])
    expect((await yap(biri, "gir", { ik })).y).toMatchObject({ url: "wss://ses.ornek.test", token });
  await yap(sahip, "yonet", { hedef: 2, is: "at" });
  expect((await yap(biri, "gir", { ik })).kod).toBe(403);
  expect((await deneme.iste("POST /ittifak/ses/gir", oburu)).y.hata).toBe("Bir ittifakta değilsin");
  expect(kac, "only who may come in gets one").toBe(2);
  servis.closeAllConnections();
  await new Promise((bitti) => servis.close(bitti));
  vi.spyOn(console, "error").mockImplementationOnce(() => {});
  expect((await yap(oburu, "gir")).kod).toBe(409);
  delete process.env.SES;
});

test("the owner decides over everybody, a room admin over those who are none", async () => {
  for (const kim of [sahip, biri, oburu]) await yap(kim, "gir");
  const yonet = async (kim: string, hedef: number, is: string) => (await yap(kim, "yonet", { hedef, is })).kod;
  expect([await yonet(biri, 3, "sustur"), (await yap(biri, "yetkili", { hedef: 2, ver: true })).kod]).toEqual([
    403, 403,
  ]);
  for (const hedef of [2, 3]) await yap(sahip, "yetkili", { hedef, ver: true });
  expect(await yonet(biri, 3, "sustur")).toBe(403);
  await yap(sahip, "yetkili", { hedef: 3, ver: false });
  expect([await yonet(biri, 3, "sustur"), await yonet(biri, 3, "at"), await yonet(biri, 1, "indir")]).toEqual([
    200, 403, 403,
  ]);
  expect((await yap(oburu, "otur", { no: 5 })).y.hata).toBe("Bu odada susturuldun");
  await yap(oburu, "cik"); // who only writes in the chat is kept out, too
  expect(await yonet(sahip, 3, "at")).toBe(200);
  expect((await oda(oburu)).ben.yasak).toBe(true);
  expect((await yap(oburu, "gir")).y.hata).toBe("1 saat bu odaya giremezsin");
  vi.setSystemTime(Date.now() + 3_600_001);
  expect((await yap(oburu, "gir")).y.durum.ben).toMatchObject({ yasak: false, susturma: true });
  await yap(sahip, "kayitsiz-yaz", { acik: false });
  expect((await deneme.iste("POST /sohbet", biri, { kanal: "genel", yazi: "Selam" })).kod).toBe(403);
});
