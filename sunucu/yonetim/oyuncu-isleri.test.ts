// What the staff does to players: it holds, it ends by itself, it can be looked up, and it reaches nobody else's account.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { Deneme, paket } from "../deneme";
import { Dunya } from "../dunya";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { BV } from "../kural";
import { GUN } from "../yol";
import { anlikAl } from "./geri-yukle";

const deneme = new Deneme();
const { iste, oyuncu, olaylar } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});

let yonetici: HazirOyuncu;
let mod: HazirOyuncu;
const cihazlar = new Map<HazirOyuncu, string>();
const yap = (yol: string, govde: object, kim = yonetici) =>
  iste(`POST /yonetim/${yol}`, kim.anahtar, govde, cihazlar.get(kim));
const bak = async (yol: string) =>
  (await iste(`GET /yonetim/${yol}`, yonetici.anahtar, undefined, cihazlar.get(yonetici))).y;
const cihazVer = async (kim: HazirOyuncu) =>
  cihazlar.set(kim, (await iste("POST /yon2/kur", kim.anahtar, { sifre: "ikinci-şifre", hatirla: true })).y.anahtar);

beforeAll(async () => {
  await deneme.ac();
  [yonetici, mod] = [await oyuncu("zengin"), await oyuncu("orta")];
  vi.stubEnv("YONETICI", String(yonetici.id));
  await cihazVer(yonetici);
  await yap("moderator", { hedefId: mod.id, yetkiler: ["oyuncu"] });
  await cihazVer(mod);
});
afterAll(deneme.kapat);

test("an army that is under way finds nobody to fight on holiday", async () => {
  vi.stubEnv("HIZLI", "1000"); // every way takes a second
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const istek = { hedefId: b.id, tur: "saldiri", ordu: { koc: 500 }, dostlu: false, koor: "" };
  expect((await iste("POST /sefer", a.anahtar, { ...paket(a), ...istek })).y).toHaveProperty("id");
  await yap("dondur", { hedefId: b.id, tur: "tatil", gun: 7 });
  const donus = expect.objectContaining({ tip: "seferHata", hata: "Bu kale tatil modunda" });
  await vi.waitFor(async () => expect(await olaylar(a.anahtar)).toContainEqual(donus), {
    timeout: 5000,
    interval: 200,
  });
});

test("a ban keeps him out of everything until its day, a mute only out of the general chat", async () => {
  const o = await oyuncu("orta");
  const giris = () => iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre });
  const yaz = (kanal: string) => iste("POST /sohbet", o.anahtar, { kanal, yazi: "Selam" });
  await iste("POST /ittifak/kur", o.anahtar, { ad: "Deneme", kisa: "DNM" });
  await yap("sustur", { hedefId: o.id, gun: 1 });
  expect((await yaz("genel")).y.hata).toBe("Genel sohbete 24 saat yazamazsın");
  expect((await yaz("ittifak")).kod).toBe(200);

  expect((await yap("yasak", { hedefId: o.id, yasak: true, gun: 3 })).kod).toBe(200);
  const durum = () => iste("GET /hesap/durum", o.anahtar);
  expect((await durum()).y).toMatchObject({ yasak: true, bitis: expect.any(Number) });
  const yukleme = () => iste("PUT /kale", o.anahtar, paket(o));
  for (const istek of [giris, yukleme, () => yaz("ittifak"), () => iste("GET /ben", o.anahtar)])
    expect(await istek()).toMatchObject({
      kod: 403,
      y: { hata: expect.stringMatching(/^Hesabın yasaklandı · bitiş .+ GMT\+3/) },
    });

  // The end that lies further away holds.
  await yap("dondur", { hedefId: o.id, tur: "tatil", gun: 0 });
  expect((await durum()).y).toMatchObject({ yasak: true, tatil: true, bitis: null });
  await yap("dondur", { hedefId: o.id, tur: "yasak", gun: 1 });
  const simdi = Date.now();
  const saat = vi.spyOn(Date, "now").mockImplementation(() => simdi + GUN + 1000);
  expect((await durum()).y.yasak).toBeUndefined();
  expect([(await yukleme()).kod, (await yaz("genel")).kod]).toEqual([200, 200]);
  saat.mockRestore();
});

test("a moderator gets into no account of the staff", async () => {
  expect((await iste("GET /olaylar", mod.anahtar)).y).toMatchObject({ yonetici: false, modYetki: ["oyuncu"] });
  const baska = await oyuncu("orta");
  await yap("moderator", { hedefId: baska.id, yetkiler: ["odeme"] });
  for (const hedef of [yonetici, baska])
    for (const [yol, govde] of [
      ["eposta", { eposta: "benim@ornek.test" }],
      ["sifre", { sifre: "yeni-şifre" }],
    ] as const)
      expect((await yap(yol, { hedefId: hedef.id, ...govde }, mod)).kod, yol).toBe(409);
  for (const [yol, govde] of [
    ["yasak", { yasak: true, gun: 1 }],
    ["dondur", { tur: "tatil", gun: 1 }],
    ["sustur", { gun: 1 }],
    ["moderator", { yetkiler: ["oyuncu"] }],
  ] as const)
    expect((await yap(yol, { hedefId: yonetici.id, ...govde })).y.hata, yol).toBe("Yöneticiye uygulanamaz");
});

test("who has an address that the staff has replaced opens the castle with Google no more", async () => {
  const o = await oyuncu("orta");
  const google = (anahtar?: string) => iste("POST /hesap/google", anahtar, { idToken: `test:${o.eposta}` });
  expect((await google(o.anahtar)).y).toEqual({ eposta: o.eposta });
  await yap("eposta", { hedefId: o.id, eposta: "yeni-google@ornek.test" });
  expect((await google()).kod).toBe(404);
});

test("a phone that still names the replaced address changes the password, and not the address back", async () => {
  const o = await oyuncu("orta");
  const eposta = "yeni-adres@ornek.test";
  await yap("eposta", { hedefId: o.id, eposta });
  const bagla = { eposta: o.eposta, sifre: "yeni-şifre" };
  expect((await iste("POST /hesap/bagla", o.anahtar, bagla)).y).toEqual({ eposta });
  expect((await iste("POST /hesap/giris", undefined, { ...bagla, eposta })).y.id).toBe(o.id);
  expect((await iste("POST /hesap/bagla", mod.anahtar, bagla)).y).toEqual({ dogrulama: true });
});

test("what is given is what the answer and the log say, once for each wish", async () => {
  const o = await oyuncu("orta");
  const { elmas } = o.kale.durum!;
  const istek = { hedefId: o.id, elmas: -9e9, dem: 500.7, ate: 0, gum: 0, xp: -5, adet: 5000, not: "", urun: "hiz60" };
  const yazi = `-${elmas.toLocaleString("tr")} Elmas, 500 Demir, 1.000 Hızlandırma · 1 saat`;
  const hepsi = await Promise.all([1, 2].map(() => yap("ver", { ...istek, ik: "ver-bir-kere" }, mod)));
  expect(hepsi.map(({ y }) => y)).toEqual([{ yazi }, { yazi }]);
  expect((await olaylar(o.anahtar)).map(({ delta }) => delta)).toEqual([
    { elmas: -elmas, dem: 500, urun: { hiz60: 1000 } },
  ]);
  for (const [urun, adet] of [
    ["kep1000", 2],
    ["telafi", 1], // opened, it would be empty
  ] as const)
    expect((await yap("ver", { ...istek, elmas: 0, dem: 0, urun, adet })).kod, urun).toBe(400);
  expect((await bak(`oyuncu-detay?id=${o.id}`)).yonetim).toEqual([
    {
      ne: "Kaynak gönderildi / alındı",
      ayrinti: yazi,
      kim: `${mod.kale.durum!.kaleAd} · ID ${BV.oyuncuNo(mod.id)}`,
      zaman: expect.any(Number),
    },
  ]);
});

test("lost soldiers come back once, whoever asks, and the wounded are not lost", async () => {
  const o = await oyuncu("orta");
  await deneme.kapat();
  const dunya = new Dunya(deneme.dosya, true);
  const { koc } = o.kale.durum!.suru;
  dunya.islem(() => {
    const h = dunya.oyuncular.get(o.id)!;
    anlikAl(dunya, h, Date.now() - 3_600_000);
    dunya.olayEkle(h, { tip: "savunma", delta: { suru: { koc: -900 }, yarali: { koc: 300 } } });
  });
  dunya.kapat();
  await deneme.ac();
  const zaman = encodeURIComponent(new Date().toISOString());
  const { anlik, simdi, yazi } = await bak(`geri-onizle?id=${o.id}&zaman=${zaman}`);
  expect([anlik.suru.koc, simdi.suru.koc, yazi]).toEqual([koc, koc - 900, "600 Koç Muharibi"]);
  const geri = { hedefId: o.id, anlikId: anlik.id };
  expect([(await yap("geri-yukle", geri)).y, (await yap("geri-yukle", geri, mod)).kod]).toEqual([{ yazi }, 409]);
  expect((await olaylar(o.anahtar)).at(-1)!.delta).toEqual({ suru: { koc: 600 } });
});
