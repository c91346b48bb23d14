// What would hurt players: a castle overwritten, a reward paid twice or never, an account in the wrong hands.
import { mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import Database from "libsql";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Olay } from "../harita/core/sozlesme";
import { durumTamamla } from "../harita/core/yeni-durum";
import { apiKur, YOLLAR } from "./api";
import { Deneme, paket } from "./deneme";
import { DepoHatasi } from "./depo";
import { Dunya } from "./dunya";
import type { HazirOyuncu } from "./hesap/oyuncular";
import { BV } from "./kural";
import { SAAT } from "./yol";

const deneme = new Deneme();
const { dosya, klasor, ac, kapat, iste, oyuncu, olaylar } = deneme;
const posta = vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(ac);
afterEach(kapat);

const sonKod = () => /^\d{6}$/m.exec(String(posta.mock.lastCall?.[0]))![0];

test("only these paths answer without a living key", async () => {
  const herkese = [
    "GET /ayar",
    ...["adalar", "amblemler", "etkinlik", "isaretler", "kaleler", "kuleler", "toplamalar", "yuruyusler"].map(
      (ad) => `GET /harita/${ad}`,
    ),
    "GET /hesap/durum", // a dead key too, see below
    "GET /ittifak/isaretler",
    "GET /kale/ozet",
    "GET /komutan/oyuncu",
    "GET /mesaj",
    "GET /oyuncu/ekipman",
    "GET /oyuncu/kart",
    "GET /oyunda",
    "GET /sohbet",
    "GET /surum",
    "GET /yaratik-etk",
    "POST /ceviri",
    "POST /hesap/giris",
    "POST /hesap/google",
    "POST /hesap/sifre-iste",
    "POST /hesap/sifre-yeni",
    "POST /hesap/yeni",
    "POST /tani",
  ];
  const o = await oyuncu();
  const { eposta, sifre } = o;
  expect((await iste("POST /hesap/giris", undefined, { eposta, sifre })).kod).toBe(200); // from here on the first key is dead
  for (const yol of Object.keys(YOLLAR).filter((y) => !herkese.includes(y)))
    for (const anahtar of [undefined, "yok", o.anahtar])
      expect(await iste(yol, anahtar, yol.startsWith("GET") ? undefined : paket(o)), yol).toEqual({
        kod: 401,
        y: { hata: "Giriş gerekli" },
      });
  expect((await iste("POST /hazir-oyuncu", o.anahtar, { tur: "zengin" })).kod).toBe(403);
});

test("a device is told that its account is gone only when it is", async () => {
  const o = await oyuncu();
  const yeni = (await iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre })).y.anahtar;
  expect((await iste("GET /hesap/durum", o.anahtar)).y).toEqual({ var: true, kayitli: true });
  expect((await iste("GET /hesap/durum", yeni)).y).toEqual({ var: true, kayitli: true, eposta: o.eposta });
  const adsiz = (await iste("POST /hesap/yeni")).y.anahtar;
  expect((await iste("GET /hesap/durum", adsiz)).y).toEqual({ var: true, adressiz: true });
  await iste("POST /hesap/cikis", adsiz);
  expect((await iste("GET /ben", adsiz)).kod, "a copy of that phone has no other way in").toBe(200);
  await kapat();
  await ac();
  expect((await iste("GET /hesap/durum", o.anahtar)).y.var).toBe(true);
  await iste("POST /hesap/sil", yeni, { onay: "SIL" });
  for (const anahtar of [o.anahtar, yeni]) expect((await iste("GET /hesap/durum", anahtar)).y).toEqual({ var: false });
});

test("an upload that a newer one has overtaken changes nothing, and its events stay forgotten", async () => {
  const o = await oyuncu();
  await iste("POST /ciftlik/topla", o.anahtar, { ...paket(o), bina: 0 });
  await iste("POST /ciftlik/topla", o.anahtar, { ...paket(o), bina: 4 });
  const [ilk, son] = (await olaylar(o.anahtar)).map(({ id }) => id);
  await iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, dem: 222 }, olayTamam: son }));
  await iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, dem: 111 }, olayTamam: ilk }));
  expect((await iste("GET /ben", o.anahtar)).y.kale.durum.dem).toBe(222);
  expect(await olaylar(o.anahtar)).toEqual([]);
});

test("a phone that has lost its count goes on behind the newest upload", async () => {
  const o = await oyuncu();
  const yukle = async (sira: number) =>
    (await iste("PUT /kale", o.anahtar, paket(o, { sira, x: o.kale.x, y: o.kale.y }))).y;
  expect([await yukle(5000), await yukle(12), await yukle(5001)]).toEqual([{}, { eski: true, sira: 5000 }, {}]);
});

test("the castle of a phone that has forgotten its last minutes does not replace the newer one", async () => {
  const o = await oyuncu();
  const yukle = async (sira: number, siralar: number[], dem: number) => {
    const durum = { ...o.kale.durum!, dem };
    const { y } = await iste("PUT /kale", o.anahtar, paket(o, { sira, siralar, durum, x: o.kale.x, y: o.kale.y }));
    return [y, (await iste("GET /ben", o.anahtar)).y.kale.durum.dem];
  };
  expect(await yukle(10_000, [0], 1)).toEqual([{}, 1]);
  expect(await yukle(12_000, [0, 10_000, 11_000], 2)).toEqual([{}, 2]); // the one between never arrived
  expect(await yukle(15_000, [10_000, 11_000], 3)).toEqual([{ eski: true, sira: 12_000 }, 2]);
  expect(await yukle(16_000, [12_000], 4)).toEqual([{}, 4]);
  // Two windows at the same moment, of which each knows only its own number.
  expect(await yukle(16_040, [12_000], 5)).toEqual([{}, 5]);
  expect(await yukle(20_000, [12_000, 16_005], 6)).toEqual([{}, 6]);
});

test("a shield covers its castle as long as the phone says, also by a clock that is hours late", async () => {
  const o = await oyuncu();
  const kalkanli = async (geri: number, ek: object) => {
    const durum = { ...o.kale.durum!, kalkan: Date.now() - geri + 2 * SAAT };
    await iste("PUT /kale", o.anahtar, paket(o, { durum, ...ek }));
    return !!(await iste(`GET /kale/ozet?id=${o.id}`)).y.kalkanli;
  };
  const gec = 9 * SAAT;
  expect(await kalkanli(gec, { saat: Date.now() - gec })).toBe(true);
  expect(await kalkanli(gec, { saat: Date.now() })).toBe(false);
  expect(await kalkanli(0, {})).toBe(true);
});

test("a login that arrives once more when its player has come in leaves him in", async () => {
  const { eposta, sifre } = await oyuncu();
  const gir = async (dilek: string, yol = "giris") =>
    (await iste(`POST /hesap/${yol}`, undefined, { eposta, sifre, idToken: `test:${eposta}`, dilek })).y.anahtar;
  const anahtar = await gir("ilk-giris");
  await gir("ilk-giris", "google");
  expect((await iste("GET /ben", anahtar)).kod).toBe(200);
  await gir("baska-telefon");
  expect((await iste("GET /ben", anahtar)).kod).toBe(401);
});

test("a tap made seconds before another phone logs in reaches that phone once", async () => {
  const o = await oyuncu("orta");
  const durum = { ...o.kale.durum!, dem: 9000, canta: { hiz: 2 }, insaat: [] };
  await iste("PUT /kale", o.anahtar, paket(o, { durum, sira: 1 }));
  await iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre }); // the answer gets lost
  const { y } = await iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre });
  const is = { kod: "koc", bitis: Date.now() + 1e6, sure: 1000 };
  const son = { ...durum, dem: 8000, canta: { hiz: 1 }, insaat: [is] } as never;
  for (const [sira, giden] of [durum, son, son].entries())
    expect((await iste("PUT /kale", o.anahtar, paket(o, { durum: giden, sira: sira + 1 }))).kod).toBe(401);
  const [devir, ...baska] = await olaylar(y.anahtar);
  const d = BV.olayUygula({ ...y.kale.durum, dem: 8500, elmas: 7 }, devir!);
  expect([d.dem, d.canta, d.insaat, d.elmas, baska]).toEqual([7500, { hiz: 1 }, [is], 7, []]);

  await iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre });
  const bozuk = paket(o, { durum: { ...durum, tuzakQ: [null] } as never, sira: 9 });
  expect((await iste("PUT /kale", y.anahtar, bozuk)).kod, "the rules cannot compute with it").toBe(400);
});

test("the data file is its owner's alone, and an empty one is no new world", async () => {
  const baska = join(klasor, "baska.db");
  apiKur({ dosya: baska, gelistirme: false }).kapat();
  if (process.platform !== "win32") expect(statSync(baska).mode & 0o777).toBe(0o600); // there its folder decides
  writeFileSync(baska, "");
  expect(() => apiKur({ dosya: baska, gelistirme: false })).toThrow(/missing or empty/);
  rmSync(`${baska}.anahtar`);
  mkdirSync(`${baska}.anahtar`); // as little to be read as one of root's
  expect(() => apiKur({ dosya: baska, gelistirme: false })).toThrow(DepoHatasi);
});

test("a castle that nobody could read ends the start, and not the game of all who meet it", () => {
  const bozuk = join(klasor, "bozuk.db");
  apiKur({ dosya: bozuk, gelistirme: false }).kapat();
  const db = new Database(bozuk);
  db.exec(`insert into kale (k, v) values (1, '{"kale":')`);
  db.close();
  expect(() => apiKur({ dosya: bozuk, gelistirme: false })).toThrow(/"kale" .* is damaged/);
});

test("a single letter that the disk has spoilt ends neither the server nor its start", () => {
  const dosya = join(klasor, "harf.db");
  new Dunya(dosya).kapat();
  const db = new Database(dosya);
  for (const tablo of ["oyuncu", "kale", "posta"])
    db.exec(`insert into ${tablo} (k, v) values (1, cast(x'5b224bff225d' as text))`);
  db.close();
  const dunya = new Dunya(dosya);
  const okunan = [dunya.oyuncular.get(1), dunya.kaleler.get(1), dunya.postalar.oku(1)];
  expect(okunan).toEqual([["K\ufffd"], ["K\ufffd"], ["K\ufffd"]]);
  dunya.kapat();
});

test("while the disk is full nothing is promised, the console says so once, and then play goes on", async () => {
  const o = await oyuncu();
  const yukle = async (dem: number) =>
    (await iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, dem } }))).kod;
  const soylenen = vi.spyOn(console, "error").mockImplementation(() => {});
  const baska = new Database(dosya);
  baska.exec("begin immediate"); // nobody else can write, as on a full disk
  expect([await yukle(111), await yukle(222)]).toEqual([503, 503]);
  baska.close();
  expect((await iste("GET /ben", o.anahtar)).y.kale.durum.dem).toBe(o.kale.durum!.dem);
  expect(await yukle(333)).toBe(200);
  expect(soylenen.mock.calls).toEqual([[expect.stringContaining("cannot be written")]]);
  soylenen.mockRestore();
});

test("a store that cannot take the last steps says so when it closes", () => {
  const yol = join(klasor, "dolu.db");
  const dunya = new Dunya(yol, true);
  const baska = new Database(yol);
  baska.exec("begin immediate"); // nobody else can write, as on a full disk
  dunya.islem(() => dunya.oyuncuAc());
  const soylenen = vi.spyOn(console, "error").mockImplementation(() => {});
  dunya.kapat();
  baska.close();
  expect(String(soylenen.mock.calls[0])).toContain("dolu.db cannot be written");
  soylenen.mockRestore();
});

test("what waits for a player survives a restart and reaches his next phone once", async () => {
  const o = await oyuncu();
  await iste("POST /elmas/play", o.anahtar, { urun: "elmas_e1", jeton: "test-yeni-telefon" });
  await kapat();
  await ac();
  const { y } = await iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre });
  expect(y.kale.durum.elmas).toBe(o.kale.durum!.elmas); // the stored castle is without them, the event brings them
  const [olay, ...baska] = await olaylar(y.anahtar);
  expect([olay?.delta, baska]).toEqual([{ elmas: 6000 }, []]);
  await iste("PUT /kale", y.anahtar, paket(o, { olayTamam: olay!.id }));
  expect(await olaylar(y.anahtar)).toEqual([]);
});

test.each<[string, object]>([
  ["at home", {}],
  ["trained meanwhile", { suru: { koc: 0 }, kuyruk: { koc: { adet: 660, bas: 0, bitis: 1 } } }],
  ["healed meanwhile", { suru: { koc: 0 }, yarali: { koc: 660 }, iyilesme: { bitis: 1, birlik: { koc: 660 } } }],
])("a player who is away loses the same soldiers once, %s, and his device comes to the same numbers", (_ne, kale) => {
  const dunya = new Dunya(join(klasor, "uzakta.db"), true);
  const h = dunya.islem(() => dunya.oyuncuAc());
  dunya.islem(() => dunya.kaleKoy(h, durumTamamla(kale)));
  for (let saldiri = 0; saldiri < 2; saldiri++) {
    const { koc } = dunya.guncel(h).suru;
    const delta = { suru: { koc: -koc / 2 }, yarali: { koc: Math.floor(koc / 4) }, dem: -1000 };
    dunya.islem(() => dunya.olayEkle(h, { tip: "savunma", delta }));
  }
  const { suru, yarali, dem } = dunya.guncel(h);
  expect([suru.koc, yarali.koc, dem]).toEqual([165, 247, 148_000]);
  const cihaz = dunya.olaylar.get(h.id)!.reduce((d, { posta: _, ...olay }) => BV.olayUygula(d, olay), BV.yukle());
  expect(cihaz.suru).toEqual(suru);
  dunya.kapat();
});

test("a castle that was moved away from its enemies stays there; what an absent player is told stays bounded", async () => {
  const o = await oyuncu();
  await kapat();
  const dunya = new Dunya(dosya, true);
  const posta = { baslik: "Gözetlendin", govde: "", tur: "gozcu" };
  dunya.islem(() => {
    const h = dunya.oyuncular.get(o.id)!;
    dunya.oyuncular.set(h.id, Object.assign(h, { x: 900, y: 500 }));
    dunya.olayEkle(h, { tip: "otoIsin", konum: { x: 900, y: 500 }, posta });
    for (let i = 0; i < 400; i++) dunya.olayEkle(h, { tip: "gozetlendi", posta });
  });
  dunya.kapat();
  await ac();
  const eski = paket(o, { x: o.kale.x, y: o.kale.y });
  expect((await iste("PUT /kale", o.anahtar, eski)).y.konum).toEqual({ x: 900, y: 500 });
  const gelen = await olaylar(o.anahtar);
  expect(gelen).toHaveLength(61);
  expect(gelen[0]).toHaveProperty("konum", { x: 900, y: 500 });
  await iste("PUT /kale", o.anahtar, { ...eski, olayTamam: gelen.at(-1)!.id });
  expect((await iste("GET /ben", o.anahtar)).y.kale).toMatchObject({ x: o.kale.x, y: o.kale.y });
});

test.each<[string, object, Olay["delta"]]>([
  ["POST /elmas/play", { urun: "elmas_e2", jeton: "test-iki-kere" }, { elmas: 31_000 }],
  ["POST /kazanc", { tur: "topla", sv: 1, kaynak: 0, miktar: 9999, ik: "ik-topla-1" }, { dem: 5000 }],
  ["POST /kazanc", { tur: "topla", sv: 2, kaynak: 2, miktar: 700, ik: "ik-topla-2" }, { gum: 700 }],
  ["POST /basarim/al", { kod: "zafer", kademe: 1 }, { elmas: 50, urun: { psayfa: 1 } }],
  ["POST /giris/odul", {}, { ...BV.GIRIS_ODUL[0] }],
  ["POST /vip/gunluk", {}, { dem: 100_000, ate: 100_000, urun: { kep: 6 } }],
])("%s %o pays once, however often it arrives", async (yol, govde, delta) => {
  const o = await oyuncu("zengin");
  const hepsi = Array.from({ length: 4 }, () => iste(yol, o.anahtar, { ...paket(o), ...govde }));
  expect((await Promise.all(hepsi)).some(({ kod }) => kod === 200)).toBe(true);
  expect((await olaylar(o.anahtar)).map((olay) => olay.delta)).toEqual([delta]);
});

test("the hunts of an evening in Berlin leave the next morning its own", async () => {
  const o = await oyuncu("orta");
  const avla = async () => (await iste("POST /kazanc", o.anahtar, { tur: "yaratik", sv: 1, ordu: {}, dilim: 60 })).kod;
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2027-01-05T21:30:00Z") });
  try {
    let kod = 200;
    while (kod === 200) kod = await avla();
    expect(kod).toBe(409);
    vi.setSystemTime(new Date("2027-01-06T08:00:00Z"));
    expect(await avla()).toBe(200);
  } finally {
    vi.useRealTimers();
  }
});

test("who hunts at midnight is paid for as many creatures as his phone lets him fight, whatever its clock says", async () => {
  const o = await oyuncu("orta");
  const avla = async (saat: string, n: number) => {
    vi.setSystemTime(new Date(`2027-01-${saat}:00+03:00`));
    let odenen = 0;
    for (; n; n--)
      if ((await iste("POST /kazanc", o.anahtar, { tur: "yaratik", sv: 1, ordu: {} })).kod === 200) odenen++;
    return odenen;
  };
  vi.useFakeTimers({ toFake: ["Date"] });
  try {
    const hak = BV.YARATIK_GUN;
    expect(await avla("05T20:00", hak + 1)).toBe(hak);
    expect([await avla("05T23:57", 3), await avla("06T20:00", hak)], "a fast clock").toEqual([3, hak - 3]);
    expect([await avla("07T20:00", hak - 2), await avla("08T00:03", 2)]).toEqual([hak - 2, 2]);
    expect(await avla("08T20:00", hak + 1), "told late of two").toBe(hak);
    expect(await avla("10T09:00", 2 * hak + 1), "told late of a whole day").toBe(2 * hak);
    expect([await avla("11T20:00", hak), await avla("12T20:00", hak)]).toEqual([hak, hak]);
    await iste("PUT /kale", o.anahtar, paket(o, { saat: Date.now() + 3 * SAAT }));
    expect(await avla("12T21:30", 2), "a clock that is hours fast").toBe(2);
  } finally {
    vi.useRealTimers();
  }
});

test.each([
  ["hours", 5, BV.YARATIK_GUN + BV.YARATIK_VIP_EK],
  ["days", 50, BV.YARATIK_GUN],
])("%s after the end of VIP its hunts count, or no more", async (_, saat, hak) => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2027-01-05T12:00:00Z") }); // around midnight two days pay
  try {
    const o = await oyuncu("zengin");
    vi.setSystemTime(o.kale.durum!.vip! + saat * 3_600_000);
    let n = 0;
    while ((await iste("POST /kazanc", o.anahtar, { tur: "yaratik", sv: 1, ordu: {} })).kod === 200) n++;
    expect(n).toBe(hak);
  } finally {
    vi.useRealTimers();
  }
});

test("a wish for a second book is no repeat of the first", async () => {
  const o = await oyuncu("orta");
  const oku = async (ik: string) =>
    (await iste("POST /komutan/kitap", o.anahtar, { tur: 1, adet: 1, ik })).y.esya.kk1 as number;
  const okunan = ["istek-0001", "istek-0001", "istek-0002", "istek-0001"]; // what is left is told as it is now
  const kalan: number[] = [];
  for (const ik of okunan) kalan.push(await oku(ik));
  expect(kalan).toEqual([5, 5, 4, 4]);
});

test("farms: the same harvest and the same iron count once", async () => {
  const o = await oyuncu();
  const topla = async () => (await iste("POST /ciftlik/topla", o.anahtar, { ...paket(o), bina: -1 })).y.toplanan.dem;
  expect([(await topla()) > 0, (await topla()) < 100]).toEqual([true, true]);

  const [dem, ate] = BV.cftBedel(8);
  const fakir = paket(o, { durum: { ...o.kale.durum!, dem: dem + 10, ate: ate + 10, insaat: [], kuyruk: {} } });
  const p = await oyuncu();
  const yukselt = (bina: number) => iste("POST /ciftlik/yukselt", p.anahtar, { ...fakir, bina, sv: 9 });
  expect((await yukselt(0)).y.sv).toBe(9);
  expect((await yukselt(0)).y.sv).toBe(9); // a request for the same level that comes late
  expect(await yukselt(1)).toEqual({ kod: 402, y: { hata: "Kaynak yetmiyor" } });
});

test("an upload that the rules cannot compute with changes nothing", async () => {
  const o = await oyuncu();
  const bozuk = [
    '{"kale":1e17}',
    '{"suru":{"koc":1e999}}',
    '{"yoldasSv":-1}',
    `{"posta":${"[".repeat(5000)}${"]".repeat(5000)}}`,
    '{"tuzakQ":[null]}',
  ];
  for (const d of bozuk) {
    const govde = JSON.stringify(paket(o, { durum: {} as never })).replace('"durum":{}', `"durum":${d}`);
    const { kod } = await iste("PUT /kale", o.anahtar, govde);
    expect([d.slice(0, 40), kod]).toEqual([d.slice(0, 40), 400]);
  }
  expect((await iste("GET /ben", o.anahtar)).y.kale).toEqual(o.kale);
});

test("of what a phone uploads others see only what the game knows", async () => {
  const o = await oyuncu();
  const durum = { ...o.kale.durum!, goster: { dost: true, kom: true }, _yoldas: { kod: "ayi", ad: "<b>".repeat(99) } };
  const tuhaf = { dostK: { kilic: 9, "<b>": 1 }, dostP: { t: [["x"]] } };
  await iste("PUT /kale", o.anahtar, paket(o, { durum: { ...durum, ...tuhaf } as never }));
  const { dost } = (await iste(`GET /oyuncu/ekipman?id=${o.id}`)).y;
  expect(dost).toMatchObject({ sv: 10, kiy: { kilic: 0 } });
  expect(JSON.stringify(dost)).not.toMatch(/[<x]|.{600}/);
});

test("a new castle gets a place that everybody sees, and nobody moves onto it", async () => {
  const [a, b] = [await oyuncu("yeni"), await oyuncu("yeni")];
  const yukle = async (o: HazirOyuncu, yer: object = {}) =>
    (await iste("PUT /kale", o.anahtar, paket(o, yer))).y.konum as { x: number; y: number };
  const [ka, kb] = [await yukle(a), await yukle(b)];
  expect(await yukle(b, { x: ka.x + 3, y: ka.y })).toEqual(kb);
  expect(await yukle(b, { x: -3000, y: 500 })).toBeUndefined();
  const { kaleler } = (await iste("GET /harita/kaleler")).y;
  const yerleri = [a, b].map((o) => kaleler.find((k: { id: number }) => k.id === o.id));
  expect(yerleri).toMatchObject([ka, { x: -3000, y: 500 }]);
  const once = Date.now();
  const { simdi, liste } = (await iste("GET /harita/yuruyusler")).y; // compressed, with a last piece of its own
  expect([simdi > once - 500, simdi <= Date.now(), liste]).toEqual([true, true, []]);
});

test("registration: gift once, five tries a code", async () => {
  const { anahtar } = (await iste("POST /hesap/yeni")).y;
  const bagla = () => iste("POST /hesap/bagla", anahtar, { eposta: " Ayşe@Ornek.test", sifre: "gizli-1" });
  const dogrula = async (kod: string) => (await iste("POST /hesap/dogrula", anahtar, { kod })).y;
  expect((await bagla()).y).toEqual({ dogrulama: true });
  const ilk = sonKod();
  const yanlis = ilk === "000000" ? "000001" : "000000";
  for (let i = 0; i < 5; i++) expect((await dogrula(yanlis)).hata).toBe("Kod yanlış");
  expect((await dogrula(ilk)).hata).toBe("Kodun süresi doldu");
  await bagla();
  await kapat();
  await ac();
  expect((await dogrula(sonKod())).hata, "the right one, of a server that has started anew").toBe("Kodun süresi doldu");
  await bagla();
  expect(await dogrula(sonKod())).toEqual({ tamam: true, eposta: "ayşe@ornek.test" });
  expect((await dogrula(sonKod())).tamam).toBe(false);
  expect((await olaylar(anahtar)).map((o) => o.delta)).toEqual([{ elmas: 500, urun: { isin: 1 } }]);
});

test("password reset: nobody learns who has an account, and a new password ends every session", async () => {
  const o = await oyuncu();
  const kodsuz = async (eposta: string) => {
    const yanitlar = [await iste("POST /hesap/sifre-iste", undefined, { eposta })];
    for (let i = 0; i < 6; i++)
      yanitlar.push(await iste("POST /hesap/sifre-yeni", undefined, { eposta, kod: "x", sifre: "yepyeni" }));
    return yanitlar;
  };
  expect(await kodsuz("kimse@ornek.test")).toEqual(await kodsuz(o.eposta));

  await iste("POST /hesap/sifre-iste", undefined, { eposta: o.eposta });
  const govde = { eposta: o.eposta, kod: sonKod(), sifre: "yepyeni" };
  const yarim = await iste("POST /hesap/sifre-yeni", undefined, { ...govde, sifre: "", vazgec: 1 });
  expect(yarim.kod, "a wish that is given up leaves no castle without a password").toBe(400);
  expect((await iste("POST /hesap/sifre-yeni", undefined, govde)).y).toEqual({ tamam: true });
  expect((await iste("GET /ben", o.anahtar)).kod).toBe(401);
  const giris = (sifre: string) => iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre });
  expect([(await giris(o.sifre)).kod, (await giris("yepyeni")).kod]).toEqual([401, 200]);
  await kapat();
  const kayit = readFileSync(dosya, "utf8");
  for (const sir of ["yepyeni", o.anahtar]) expect(kayit).not.toContain(sir);
  await ac();
});
