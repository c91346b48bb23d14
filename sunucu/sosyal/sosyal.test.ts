// Where players meet: nobody's words or gems get lost, doubled, or into the wrong hands.
import { readFileSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import sharp from "sharp";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { OzelMesaj, SohbetMesaji } from "../../harita/core/sozlesme";
import { Deneme, paket } from "../deneme";
import { Dunya } from "../dunya";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { sohbeteYaz } from "./sohbet";

const deneme = new Deneme();
const { iste, oyuncu, olaylar, ac, kapat } = deneme;
const posta = vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(ac);
afterEach(kapat);

/** Works on the world while the server is down. */
async function arada(is: (dunya: Dunya) => void): Promise<void> {
  await kapat();
  const dunya = new Dunya(deneme.dosya, true);
  dunya.islem(() => is(dunya));
  dunya.kapat();
  await ac();
}
const mesajlar = async (o: HazirOyuncu): Promise<OzelMesaj[]> => (await iste("GET /mesaj", o.anahtar)).y.mesajlar;
const genel = async (o?: HazirOyuncu): Promise<SohbetMesaji[]> => (await iste("GET /sohbet", o?.anahtar)).y.genel;

test("a gem is given once, however many phones give it, and only one that was bought", async () => {
  const [a, b] = [await oyuncu("orta"), await oyuncu("yeni")];
  const ver = (ik: string, alici = b.id, elmas: unknown = 5000) =>
    iste("POST /hediye/gonder", a.anahtar, { alici, elmas, kanal: "genel", ik });
  expect((await ver("hediye-0")).y.hata).toBe("Hediye hakkın yetmiyor");
  await iste("POST /elmas/play", a.anahtar, { urun: "elmas_e2", jeton: "test-hediye" });
  const [satin] = await olaylar(a.anahtar);
  await iste("PUT /kale", a.anahtar, paket(a, { durum: { ...a.kale.durum!, elmas: 9000 }, olayTamam: satin!.id }));
  for (const [alici, elmas] of [[a.id], [999], [b.id, 1], [b.id, -5000], [b.id, "5000x"]])
    expect((await ver("hediye-1", alici as number, elmas)).kod).toBe(400);

  const yanitlar = await Promise.all(["hediye-2", "hediye-3", "hediye-2", "hediye-3"].map((ik) => ver(ik)));
  expect(yanitlar.map(({ kod }) => kod).sort()).toEqual([200, 200, 409, 409]); // 9,000 gems are enough for one
  const elmas = async (o: HazirOyuncu) => (await olaylar(o.anahtar)).map(({ delta }) => delta?.elmas);
  expect([await elmas(a), await elmas(b)]).toEqual([[-5000], [5000]]);
  expect((await genel()).map(({ ek }) => ek)).toMatchObject([{ hediye: { alici: b.id, elmas: 5000 } }]);
  const { gonderilen, hak, hafta } = (await iste("GET /hediye/gecmis", a.anahtar)).y;
  expect([gonderilen.length, hak, hafta]).toEqual([1, 26_000, 5000]);
});

test("first rewards: each is paid once, and the guide goes on where it stopped", async () => {
  const o = await oyuncu("yeni");
  const odul = async (yol: string, ik?: string) => (await iste(`POST /odul/${yol}`, o.anahtar, { ik })).y;
  expect([await odul("kale"), await odul("rehber")]).toMatchObject([{ verilen: 0 }, { adim: 0, verilen: 0 }]);
  const toplam = { ...o.kale.durum!.toplam, uret: 9 };
  await iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, kale: 2, kaleAd: "Ova", toplam } }));
  await iste("POST /resim/avatar", o.anahtar, { kod: "kurt" });
  await Promise.all([odul("kale"), odul("kale"), odul("rehber", "kayipti"), odul("rehber", "kayipti")]);
  expect(await odul("kale")).toEqual({ ad: true, resim: true, verilen: 0 });
  expect(await odul("rehber")).toMatchObject({ adim: 1, ek: { cft: 1, ad: true, eposta: true } });
  expect((await olaylar(o.anahtar)).map(({ delta }) => delta?.elmas)).toEqual([500, 500, 20]);
  const ciftlikli = { ...o.kale.durum!, kale: 2, kaleAd: "Ova", toplam, dem: 1e6, ate: 1e6 };
  await iste("POST /ciftlik/yukselt", o.anahtar, { ...paket(o, { durum: ciftlikli }), bina: 0 });
  expect(await odul("rehber")).toMatchObject({ adim: 3, verilen: 50 });
  // A phone that lost the first answer is told what that brought, and where it stands now.
  expect(await odul("rehber", "kayipti")).toMatchObject({ adim: 3, ek: { cft: 2 }, verilen: 20 });
});

test("letters: both have them, each deletes for himself, and two of one name stay apart", async () => {
  const [a, b, c] = [await oyuncu("orta"), await oyuncu("orta"), await oyuncu("orta")]; // all of one name
  const yaz = (o: HazirOyuncu, kimeId: number, yazi: string) => iste("POST /mesaj", o.anahtar, { kimeId, yazi });
  await yaz(b, a.id, "ilk <b>\n");
  await yaz(c, a.id, "ikinci");
  await yaz(a, b.id, "cevap");
  const satirlar = (liste: OzelMesaj[]) => liste.map(({ kim, ben, m }) => [kim, ben, m]);
  expect(satirlar(await mesajlar(a))).toEqual([
    [b.id, false, "ilk <b>"],
    [c.id, false, "ikinci"],
    [b.id, true, "cevap"],
  ]);
  expect(new Set((await mesajlar(a)).map(({ ad }) => ad)).size).toBe(2);
  await iste("POST /mesaj/sil", a.anahtar, { kim: b.id });
  await yaz(b, a.id, "yine ben");
  expect(satirlar(await mesajlar(a))).toEqual([
    [c.id, false, "ikinci"],
    [b.id, false, "yine ben"],
  ]);
  expect(await mesajlar(b)).toHaveLength(3);
  expect((await yaz(a, a.id, "kendim")).kod).toBe(400);
  await kapat();
  await ac();
  expect(await mesajlar(b)).toHaveLength(3);
});

test("the chat: its list is sent again only after a change, and tells everybody which lines are his", async () => {
  const [a, b] = [await oyuncu("orta"), await oyuncu("orta")];
  await iste("POST /sohbet", a.anahtar, { kanal: "genel", yazi: '  x  <i>"ben":false,  ' });
  expect([(await genel(a)).at(-1), (await genel(b)).at(-1), (await genel()).at(-1)]).toMatchObject([
    { ben: true, m: 'x  <i>"ben":false,' },
    { ben: false },
    { ben: false },
  ]);
  const sor = (o: HazirOyuncu, imza = "") =>
    deneme.al("/sohbet", { headers: { authorization: `Bearer ${o.anahtar}`, "if-none-match": imza } });
  const imza = (await sor(a)).headers.get("etag")!;
  expect([(await sor(a, imza)).status, (await sor(b, imza)).status]).toEqual([304, 200]);
  await iste("POST /sohbet", b.anahtar, { kanal: "genel", yazi: "y" });
  expect((await sor(a, imza)).status).toBe(200);
  expect((await iste("POST /sohbet", a.anahtar, { kanal: "ittifak", yazi: "z" })).y.hata).toBe(
    "Bir ittifakta değilsin",
  );

  await arada((dunya) => {
    const h = dunya.oyuncular.get(b.id)!;
    for (let i = 0; i < 150; i++) sohbeteYaz(dunya, h, 0, `satır ${i}`);
  });
  const liste = await genel(a);
  expect([liste.length, liste[0]?.m, liste.at(-1)?.m]).toEqual([60, "satır 90", "satır 149"]);
});

test("a picture is painted anew and leaves the disk with its player", async () => {
  const [a, b] = [await oyuncu("orta"), await oyuncu("orta")];
  const ciz = (kenar: number) =>
    sharp({ create: { width: kenar, height: kenar, channels: 3, background: "#a52" } }).withExif({
      IFD0: { Copyright: "GIZLI-YER" },
    });
  const yukle = async (dosya: Buffer, tur = "jpeg") =>
    iste("POST /resim", a.anahtar, { veri: `data:image/${tur};base64,${dosya.toString("base64")}` });
  const resim = await ciz(256).jpeg().toBuffer();
  expect(resim.includes("GIZLI-YER")).toBe(true);
  const { dosya } = (await yukle(resim)).y;
  for (const bozuk of [await ciz(300).jpeg().toBuffer(), await ciz(256).png().toBuffer(), resim.subarray(0, 80)])
    expect((await yukle(bozuk)).y.hata).toBe("Resim okunamadı");

  const al = (ad: string) => deneme.al(`/resim/${ad}`);
  const yanit = await al(dosya);
  const gelen = Buffer.from(await yanit.arrayBuffer());
  expect([yanit.headers.get("content-type"), gelen.includes("GIZLI-YER")]).toEqual(["image/jpeg", false]);
  expect((await sharp(gelen).metadata()).width).toBe(256);
  for (const ad of ["..%2Fveri.db", "yok.jpg", "__proto__"]) expect((await al(ad)).status).toBe(404);

  await iste("POST /mesaj", a.anahtar, { kimeId: b.id, yazi: "Selam" });
  await iste("POST /takip", b.anahtar, { id: a.id, ac: true });
  await iste("POST /sohbet", a.anahtar, { kanal: "genel", yazi: "Ben gidiyorum" });
  await iste("POST /hesap/sil", a.anahtar, { onay: "SIL" });
  expect((await al(dosya)).status).toBe(404);
  const onunki = (await genel(b)).filter(({ kim }) => kim === a.id);
  expect([await mesajlar(b), (await iste("GET /takip", b.anahtar)).y.takip, onunki]).toEqual([[], [], []]);
  await kapat();
  const kayit = readFileSync(deneme.dosya);
  expect(kayit.includes(gelen.toString("base64").slice(200, 400))).toBe(false);
  await ac();
});

test("whoever registers an address of somebody else's learns nothing; its owner gets a mail", async () => {
  const [a, b] = [await oyuncu("yeni"), await oyuncu("yeni")];
  const dene = async (eposta: string) => {
    const bagla = await iste("POST /hesap/bagla", a.anahtar, { eposta, sifre: "gizli-1" });
    return [bagla, await iste("POST /hesap/dogrula", a.anahtar, { kod: "x" })];
  };
  expect(await dene(b.eposta)).toEqual(await dene("kimse@ornek.test"));
  expect(posta.mock.calls.map(String).filter((m) => m.includes(b.eposta))).toEqual([
    expect.stringContaining("kayıtlı bir kalen var"),
  ]);
});

test("translations come from the service that is set, once for many readers", async () => {
  const cevir = async () => (await iste("POST /ceviri", undefined, { metin: "Selam", hedef: "en" })).y;
  expect(await cevir()).toEqual({ ceviri: "[en] Selam" });
  let sorulan = 0;
  const servis = createServer((istek, yanit) => {
    istek.resume().on("end", () => yanit.end(++sorulan === 1 ? "bozuk" : '{"translatedText":"Hello"}'));
  }).listen(0, "127.0.0.1");
  await new Promise((tamam) => servis.once("listening", tamam));
  vi.stubEnv("CEVIRI", `http://127.0.0.1:${(servis.address() as AddressInfo).port}`);
  const soylenen = vi.spyOn(console, "error").mockImplementation(() => {});
  expect([await cevir(), await cevir(), await cevir()]).toEqual([
    { hata: "Çeviri yapılamadı" },
    { ceviri: "Hello" },
    { ceviri: "Hello" },
  ]);
  expect(sorulan).toBe(2);
  servis.close();
  vi.stubEnv("CEVIRI", "ceviri.ornek.test:5000");
  await iste("POST /ceviri", undefined, { metin: "Günaydın", hedef: "en" });
  expect(soylenen.mock.calls.flat(), "for whoever runs the server").toEqual([
    "The translation service answered without a translatedText",
    "The translation service did not answer: unknown scheme",
  ]);
  soylenen.mockRestore();
  vi.unstubAllEnvs();
});
