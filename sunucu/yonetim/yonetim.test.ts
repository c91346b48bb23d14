// What the staff does reaches whom it names, once, and as the question said.
import Database from "libsql";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Istek, Olay } from "../../harita/core/sozlesme";
import { Deneme, paket } from "../deneme";
import { Dunya } from "../dunya";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { BV } from "../kural";
import { vadeKur } from "../saat";
import { GUN } from "../yol";
import { haberPostala } from "./haber";

const deneme = new Deneme();
const { iste, oyuncu, olaylar } = deneme;
const posta = vi.spyOn(console, "log").mockImplementation(() => {});
let yonetici: HazirOyuncu;
let cihaz: string;
beforeEach(async () => {
  await deneme.ac();
  yonetici = await oyuncu("orta");
  vi.stubEnv("YONETICI", String(yonetici.id));
  cihaz = (await iste("POST /yon2/kur", yonetici.anahtar, { sifre: "ikinci-şifre", hatirla: true })).y.anahtar;
});
afterEach(deneme.kapat);

const yap = async (yol: string, govde?: object) =>
  iste(`${govde ? "POST" : "GET"} /yonetim/${yol}`, yonetici.anahtar, govde, cihaz);
const oku = async (yol: string) => (await yap(yol)).y;
/** Works on the world while the server is down. */
async function arada<T>(is: (dunya: Dunya) => T): Promise<Awaited<T>> {
  await deneme.kapat();
  const dunya = new Dunya(deneme.dosya, true);
  const sonuc = await is(dunya);
  dunya.kapat();
  await deneme.ac();
  return sonuc;
}

test("settings and prices reach every phone, bad ones nobody, and both outlive a restart", async () => {
  const ayar = async () => (await iste("GET /ayar")).y.ayar;
  for (const [k, v] of [
    ["TUR_K", 0.5],
    ["TUR_K", "0,3"],
    ["TUR_K", undefined],
    ["constructor", 3],
    ["FIYAT_UST", 3],
  ])
    expect((await yap("ayar", { k, v })).kod, `${k} = ${v}`).toBe(400);
  for (const [k, v] of [
    ["isin", 0],
    ["isin", 2.5],
    ["isin", 10_000_001],
    ["yok", 5],
  ])
    expect((await yap("fiyat", { k, v })).kod, `${k} = ${v}`).toBe(400);
  expect(await ayar()).toEqual({});

  expect((await yap("ayar", { k: "TUR_K", v: 0.3 })).y).toEqual({ deger: 0.3 });
  expect((await yap("fiyat", { k: "isin", v: 777 })).y).toEqual({ fiyat: 777 });
  expect((await yap("kampanya", { ac: true })).y).toEqual({ kampanya: true });
  const yeni = { TUR_K: 0.3, "FIYAT.isin": 777, KAMPANYA: 1 };
  expect(await ayar()).toEqual(yeni);
  BV.ayarUygula({});
  await deneme.kapat();
  await deneme.ac();
  expect([await ayar(), BV.TUR_K, BV.URUN.find((u) => u.k === "isin")]).toMatchObject([yeni, 0.3, { fiyat: 389 }]);
  expect((await oku("fiyatlar")).liste).toContainEqual(
    expect.objectContaining({ k: "isin", fiyat: 777, degisti: true }),
  );

  for (const [yol, govde] of [
    ["ayar", { k: "TUR_K", v: null }],
    ["fiyat", { k: "isin", v: null }],
    ["kampanya", { ac: false }],
  ] as const)
    await yap(yol, govde);
  expect(await ayar()).toEqual({});
});

test("a gift for a group: counting gives nothing, a repeated wish gives once, others get none", async () => {
  const [a, b] = [await oyuncu("orta"), await oyuncu("zengin")];
  const hediye: Istek<"POST /yonetim/toplu-hediye"> = {
    grup: "sv",
    svMin: 1,
    svMax: 20,
    elmas: 500,
    dem: -3,
    not: "Selam",
  };
  const { kisi } = (await yap("toplu-hediye", { ...hediye, onizle: true })).y;
  expect(await olaylar(a.anahtar)).toEqual([]);
  await Promise.all([1, 2].map(() => yap("toplu-hediye", { ...hediye, ik: "hediye-1" })));
  const gelen = (await olaylar(a.anahtar)).filter((o) => o.tip === "hediye");
  expect(gelen).toMatchObject([{ delta: { elmas: 500 }, posta: { govde: "\u2068Selam\u2069\nHediyen: 500 Elmas" } }]);
  expect(gelen[0]!.delta).not.toHaveProperty("dem");
  expect(await olaylar(b.anahtar)).toEqual([]);
  expect((await yap("toplu-hediye", { ...hediye, elmas: 0 })).y.hata).toBe("Hediye seç");
  expect((await oku("toplu-hediyeler")).liste).toMatchObject([{ yazi: "500 Elmas", grup: "sv", kisi }]);
});

test("only the picture that was on the screen is taken away", async () => {
  const o = await oyuncu("orta");
  const koy = (resim: string) =>
    arada((dunya) =>
      dunya.islem(() => {
        const h = dunya.oyuncular.get(o.id)!;
        dunya.resimSahipleri.set(resim, { sahip: h.id, sikayet: [yonetici.id] });
        dunya.oyuncular.set(h.id, Object.assign(h, { resim }));
      }),
    );
  await koy("eski.jpg");
  const [{ id, resim }] = (await oku("resimler")).resimler;
  await koy("yeni.jpg");
  expect((await yap("resim-kaldir", { hedefId: id, resim })).y.hata).toBe("Oyuncu resmini değiştirmiş");
  expect((await yap("resim-kaldir", { hedefId: id, resim: "yeni.jpg" })).kod).toBe(200);
});

test("a purchase that was refused can be looked up by player and by order", async () => {
  const o = await oyuncu("orta");
  const al = (jeton: string) => iste("POST /elmas/play", o.anahtar, { urun: "elmas_e1", jeton });
  expect((await al("gerçek-mi")).kod).toBe(402);
  await al("test-1");
  await al("test-1");
  const { ozet, satin, deneme: hepsi } = await oku(`odeme?q=${BV.oyuncuNo(o.id)}`);
  expect([ozet, satin.length]).toEqual([{ adet: 1, elmas: 6000, deneme: 1 }, 1]);
  expect(hepsi.map((d: { sonuc: string }) => d.sonuc)).toEqual(["tekrar", "verildi", "hata"]);
  expect(JSON.stringify(hepsi), "the token opens a purchase").not.toMatch(/gerçek|test-1/);
  expect((await oku(`odeme?q=${satin[0].siparis}`)).satin).toHaveLength(1);
  expect((await oku("odeme?q=99999")).satin).toHaveLength(0);
});

test("a jump that nothing explains is noted, a gift of the staff is not", async () => {
  const o = await oyuncu("orta");
  const { durum } = o.kale;
  await yap("ver", { hedefId: o.id, elmas: 90_000, dem: 0, ate: 0, gum: 0, xp: 0, adet: 0, not: "" });
  const [olay] = await olaylar(o.anahtar);
  const yukle = (elmas: number, kale = durum!.kale) =>
    iste("PUT /kale", o.anahtar, paket(o, { durum: { ...durum!, elmas, kale }, olayTamam: olay!.id }));
  await yukle(durum!.elmas + 90_000, 13);
  expect((await oku("suphe")).liste).toEqual([]);
  expect((await oku("kale?d=gun")).liste).toMatchObject([{ id: o.id, eski: 12, yeni: 13 }]);
  await yukle(durum!.elmas + 190_000, 13);
  expect((await oku("suphe")).liste).toMatchObject([{ hesapId: o.id, ayrinti: expect.stringContaining("+100.000") }]);
});

test("an answer lies in the player's mailbox and beside his question", async () => {
  const o = await oyuncu("orta");
  await iste("POST /destek", o.anahtar, { yazi: "Elmasım <b>yok</b>\nBakar mısınız?" });
  const [soru] = (await oku("mesajlar")).mesajlar;
  expect(soru).toMatchObject({ kimden: o.id, cevap: "" });
  await yap("mesaj-cevap", { id: soru.id, yazi: "Bakıyoruz.\nSelam" });
  expect(await olaylar(o.anahtar)).toMatchObject([
    { posta: { baslik: "Yönetimden cevap", govde: "\u2068Bakıyoruz.\u2069\n\u2068Selam\u2069" } }, // as it was written
  ]);
  expect((await iste("GET /destek/benim", o.anahtar)).y.mesajlar).toMatchObject([{ cevap: "Bakıyoruz.\nSelam" }]);
  await yap("mesaj-sil", { id: soru.id });
  expect((await yap("mesaj-cevap", { id: soru.id, yazi: "Selam" })).kod).toBe(404);
});

test("an event of creatures is announced, ends, and reports to whoever began it", async () => {
  const bos = { kisiHak: 0, mesaj: "", kep: 0, dtAdet: 0, dtSv: 1, dem: 0, ate: 0, gum: 0 };
  for (const g of [
    { sv: 12, oran: 150 },
    { sv: 40, oran: 20 },
    { sv: 12, oran: 20, elmas: 0 },
  ])
    expect((await yap("yaratik-etk", { ...bos, sinir: 5, saat: 2, elmas: 10, ...g })).kod).toBe(400);
  await yap("yaratik-etk", { ...bos, sv: 12, oran: 100, sinir: 5, saat: 2, elmas: 10 });
  expect((await iste("GET /yaratik-etk")).y.liste).toMatchObject([{ sv: 12, odul: { elmas: 10 } }]);
  const [{ id }] = (await oku("yaratik-etkler")).liste;
  await yap("yaratik-etk-kapat", { id });
  expect((await yap("yaratik-etk-kapat", { id })).kod).toBe(409);
  expect((await iste("GET /yaratik-etk")).y.liste).toEqual([]);
  const { anahtar } = await oyuncu("zengin");
  const av = async (gec: number) => (await iste("POST /kazanc", anahtar, { tur: "yaratik", sv: 12, gec })).y.hediye;
  expect([await av(0), await av(60)], "one that was won in time, and is told of late").toEqual([undefined, {}]);
  await arada((dunya) => {
    vadeKur(dunya)();
    vadeKur(dunya)();
  });
  const basliklar = (await olaylar(yonetici.anahtar)).map((o: Olay) => o.posta?.baslik);
  expect(basliklar).toEqual(["🎁 Yaratık Etkinliği başladı", "🎁 Yaratık Etkinliği bitti"]);
});

test("news by e-mail go to each once, as many a day as there are mails, the rest on the next", async () => {
  const { kisi } = (await yap("guncelleme-posta", { onizle: true })).y;
  await arada((dunya) =>
    dunya.islem(() => {
      for (let i = 0; i < 260; i++) {
        const h = dunya.oyuncuAc();
        dunya.epostaVer(h, `o${i}@ornek.test`);
        dunya.oyuncular.set(h.id, h);
      }
    }),
  );
  await yap("guncelleme-posta", {});
  const simdi = Date.now();
  posta.mockClear();
  await arada(async (dunya) => {
    const baska = new Database(deneme.dosya);
    baska.exec("begin immediate"); // nobody else can write, as on a full disk
    await expect(haberPostala(dunya)).rejects.toThrow("cannot be written");
    baska.close();
    for (let i = 0; i < 20; i++) await haberPostala(dunya);
    expect(posta).toHaveBeenCalledTimes(250);
    vi.setSystemTime(simdi + GUN);
    for (let i = 0; i < 5; i++) await haberPostala(dunya);
    vi.useRealTimers();
  });
  const kimlere = posta.mock.calls.map(([yazi]) => String(yazi).split(" için")[0]);
  expect([kimlere.length, new Set(kimlere).size]).toEqual([260 + kisi, 260 + kisi]);
  expect((await oku("guncelleme-posta")).kampanya).toMatchObject([{ kanal: "eposta", giden: 260 + kisi, hatali: 0 }]);
});
