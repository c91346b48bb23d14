// What a member of the staff would do for himself: each is refused, and what he did stays in sight.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Olay } from "../../harita/core/sozlesme";
import { Hat, paket } from "../deneme";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { BV } from "../kural";
import { GUN } from "../yol";
import { ayarlariUygula } from "./ayarlar";
import { anlikAl } from "./geri-yukle";
import { haberPostala } from "./haber";
import { YETKILER } from "./yetki";

const hat = new Hat(Math.random);
const { dunya } = hat;
const posta = vi.spyOn(console, "log").mockImplementation(() => {});

const [yonetici, mod, modB] = [hat.oyuncu("zengin"), hat.oyuncu("orta"), hat.oyuncu("orta")];
const [dost, biri] = [hat.oyuncu("orta"), hat.oyuncu("orta")];
let ittifak: number;
function iste(kim: HazirOyuncu, yol: string, govde: object = {}) {
  const [kod, metin] = hat.cevapla(yol, { ...govde }, kim.anahtar, `cihaz-${kim.id}`);
  return { kod, y: JSON.parse(metin) };
}
const yap = (yol: string, govde: object, kim = mod) => iste(kim, `POST /yonetim/${yol}`, govde);
const bak = (yol: string, govde: object = {}) => iste(yonetici, `GET /yonetim/${yol}`, govde).y;
const kayitlar = (q = ""): { ne: string; ayrinti?: string; kim: number }[] => bak("kayit", { q }).kayit;
const olaylar = (kim: HazirOyuncu): Olay[] => dunya.olaylar.get(kim.id) ?? [];

beforeAll(() => {
  ayarlariUygula(dunya);
  vi.stubEnv("YONETICI", String(yonetici.id));
  for (const { id } of [yonetici, mod]) dunya.geciciCihazlar.set(`cihaz-${id}`, { hesap: id, bitis: Date.now() + GUN });
  yap("moderator", { hedefId: mod.id, yetkiler: Object.keys(YETKILER) }, yonetici);
  yap("moderator", { hedefId: modB.id, yetkiler: ["oyuncu"] }, yonetici);
  for (const o of [yonetici, mod, modB, dost, biri]) iste(o, "PUT /kale", paket(o));
  ittifak = dunya.oyuncular.get(mod.id)!.ittifak; // they all begin in the same one
  for (const o of [modB, biri]) iste(o, "POST /ittifak/ayril", paket(o));
});
afterAll(() => hat.kapat());

test("a moderator does nothing to himself, his alliance or others of the staff", () => {
  iste(mod, "POST /destek", { yazi: "Bana cevap" });
  const [{ id: mektup }] = bak("mesajlar").mesajlar;
  const once = kayitlar();
  const { hazine } = dunya.ittifaklar.get(ittifak)!;
  for (const [kim, ret] of [
    [mod, "Kendine uygulayamazsın"],
    [dost, "Kendi ittifakına uygulayamazsın"],
    [modB, "Moderatöre yalnız yönetici uygular"],
    [yonetici, "Yöneticiye uygulanamaz"],
  ] as const) {
    const oncekiler = olaylar(kim);
    for (const [yol, govde] of [
      ["ver", { elmas: 1e12 }],
      ["ver", { elmas: -1e12 }],
      ["isinla", {}],
      ["isim", { ad: "Başka" }],
      ["eposta", { eposta: "benim@ornek.test" }],
      ["sifre", { sifre: "yeni-şifre" }],
      ["yasak", { yasak: true, gun: 0 }],
      ["dondur", { tur: "tatil", gun: 7 }],
      ["sustur", { gun: 7 }],
    ] as const)
      expect(yap(yol, { hedefId: kim.id, ...govde }).y.hata, yol).toBe(ret);
    expect(olaylar(kim)).toEqual(oncekiler);
  }
  expect(yap("mesaj-cevap", { id: mektup, yazi: "Selam" }).kod).toBe(409);
  for (const is of [{ is: "hazine", miktar: 1e12 }, { is: "dagit" }])
    expect(yap("ittifak", { id: ittifak, ...is }).y.hata).toBe("Kendi ittifakına uygulayamazsın");
  expect(dunya.ittifaklar.get(ittifak)?.hazine).toBe(hazine);
  expect(kayitlar()).toEqual(once);
  expect(posta.mock.calls.join(), "nobody is told of what did not happen").not.toContain("değişti");
});

test("a moderator's gift for all reaches neither him nor those whom he may not help, and his monster pays him nothing", async () => {
  const hediyesi = (kim: HazirOyuncu) => olaylar(kim).filter((o) => o.delta?.elmas === 77).length;
  yap("toplu-hediye", { grup: "herkes", svMin: 1, svMax: 50, elmas: 77 });
  yap("guncelleme-posta", { kanal: "oyun", elmas: 77 });
  yap("duyuru", { baslik: "Bayram", govde: "Kutlu olsun", elmas: 77, dem: 0, ate: 0, gum: 0 });
  expect([mod, dost, modB, yonetici, biri].map(hediyesi)).toEqual([0, 0, 0, 0, 3]);
  // What goes with it is for everybody, and promises nothing to those who get nothing.
  const mektuplari = (kim: HazirOyuncu) =>
    ["Brenvald güncellendi", "Bayram"].map((baslik) =>
      olaylar(kim)
        .find((o) => o.posta?.baslik.includes(baslik))
        ?.posta?.govde.includes("Hediyen: "),
    );
  expect([mod, dost, modB, yonetici].map(mektuplari)).toEqual(Array(4).fill([false, false]));
  expect(mektuplari(biri)).toEqual([true, true]);
  yap("guncelleme-posta", { elmas: 77 });
  posta.mockClear();
  await haberPostala(dunya);
  const postasi = (kim: HazirOyuncu) => posta.mock.calls.find(([yazi]) => String(yazi).includes(kim.eposta))?.join();
  expect([dost, biri].map((kim) => postasi(kim)!.includes("Hediyen: "))).toEqual([false, true]);

  const canavar = { gorsel: "cerber", ad: "Kerberos", x: 700, y: 420, hak: 5, saat: 5, can: 0, elmas: 1000 };
  expect(yap("etkinlik", canavar).y).toEqual({});
  const [{ id }] = iste(biri, "GET /harita/etkinlik").y.etkinlikler;
  const saldir = (kim: HazirOyuncu) => iste(kim, "POST /etkinlik/saldir", { id, ordu: { koc: 50 } });
  expect([saldir(mod).kod, saldir(biri).kod]).toEqual([409, 200]);
  expect(yap("etkinlik", { ...canavar, x: 702 }).kod, "on another monster").toBe(409);

  yap("yaratik-etk", { sv: 12, oran: 100, sinir: 5, kisiHak: 0, saat: 1, elmas: 10, dtSv: 1 });
  yap("yaratik-etk-kapat", { id: 1 });
  hat.gec(1000); // he has its report
  const avla = (kim: HazirOyuncu) => iste(kim, "POST /kazanc", { tur: "yaratik", sv: 12, gec: 60 }).y.hediye;
  expect([avla(mod), avla(biri)], "what they have hunted before its end").toEqual([undefined, {}]);
});

test("a moderator's events give nobody more in a week than the largest pack is worth, an administrator's what he likes", () => {
  dunya.islem(() => {
    const h = dunya.oyuncular.get(mod.id)!;
    dunya.oyuncular.set(h.id, Object.assign(h, { odul: { ...h.odul, etkinlik: undefined } }));
  });
  const canavar = { gorsel: "cerber", ad: "Kerberos", x: 760, y: 420, hak: 5, saat: 5, can: 0 };
  const gunler = { sv: 12, oran: 100, sinir: 1000, saat: 24, kisiHak: 0, dtSv: 5 };
  const BOL: [yol: string, govde: object][] = [
    ["etkinlik", { ...canavar, elmas: 100_001 }],
    ["etkinlik", { ...canavar, elmas: 1, hak: "1e999" }],
    ["etkinlik", { ...canavar, dem: 1e12 }],
    ["etkinlik", { ...canavar, kep: 34 }],
    ["yaratik-etk", { ...gunler, elmas: 60_001 }],
    ["yaratik-etk", { ...gunler, elmas: 24_001, kisiHak: 100 }],
    ["yaratik-etk", { ...gunler, dtAdet: 3, kisiHak: 1 }],
  ];
  for (const [yol, govde] of BOL)
    expect(yap(yol, govde), JSON.stringify(govde)).toMatchObject({
      kod: 409,
      y: { hata: expect.stringContaining("haftalık sınırın 2.400.000, kalan 2.400.000") },
    });
  // Five attacks in rallies at full damage, and the first place.
  expect(yap("etkinlik", { ...canavar, elmas: 50_000 }).y).toEqual({});
  expect(yap("yaratik-etk", { ...gunler, elmas: 30_001 }).y.hata).toContain("kalan 1.200.000");
  expect(yap("yaratik-etk", { ...gunler, elmas: 30_000 }).y).toEqual({});
  expect(yap("yaratik-etk", { ...gunler, elmas: 1 }).kod).toBe(409);
  expect(yap("yaratik-etk", { ...gunler, elmas: 1e9 }, yonetici).y).toEqual({});
});

test("what changes nothing is refused and leaves no line", () => {
  const once = kayitlar();
  for (const [yol, govde] of [
    ["yasak", { yasak: false }],
    ["dondur", { tur: "kaldir" }],
    ["sustur", { gun: 0 }],
    ["isim", { ad: biri.kale.durum!.kaleAd }],
    ["eposta", { eposta: biri.eposta }],
    ["moderator", { yetkiler: [] }],
    ["kampanya", { ac: false }],
    ["ayar", { k: "TUR_K", v: null }],
    ["fiyat", { k: "isin", v: null }],
  ] as const)
    expect(yap(yol, { hedefId: biri.id, ...govde }, yonetici).y.hata, yol).toBe("Değişen bir şey yok");
  expect(kayitlar()).toEqual(once);
  expect(yap("moderator", { hedefId: mod.id }, yonetici).kod, "without a list of rights").toBe(400);
  expect(yap("ver", { hedefId: true, elmas: 5 }, yonetici).kod, "true is nobody").toBe(404);
});

test("the log holds what was written in the management's name, old and new addresses, and whoever did it by number", () => {
  const kaynak = { elmas: 5, dem: 0, ate: 0, gum: 0 };
  yap("ver", { hedefId: biri.id, ...kaynak, not: "Bunu kimseye söyleme" });
  yap("duyuru", { ...kaynak, baslik: "Bakım", govde: "Şifrenizi bana yazın" });
  yap("toplu-hediye", { ...kaynak, grup: "herkes", not: "Reklam: orman.test" });
  for (const yazi of ["kimseye söyleme", "şifrenizi bana", "orman.test"]) expect(kayitlar(yazi)).toHaveLength(1);
  expect(kayitlar(String(BV.oyuncuNo(biri.id)))).toHaveLength(1);

  posta.mockClear();
  yap("eposta", { hedefId: biri.id, eposta: "yeni@ornek.test" });
  expect(posta.mock.calls.join()).toContain(`${biri.eposta} için`);
  expect(kayitlar(biri.eposta)).toMatchObject([{ ayrinti: `${biri.eposta} → yeni@ornek.test`, kim: mod.id }]);
  const { yonetim } = bak("oyuncu-detay", { id: biri.id });
  expect(yonetim[0].kim).toBe(`${mod.kale.durum!.kaleAd} · ID ${BV.oyuncuNo(mod.id)}`);
});

test("a theft cannot be pushed out of sight", () => {
  yap("ver", { hedefId: biri.id, elmas: 123_456 });
  let kod = 200;
  for (let i = 0; kod === 200 && i < 400; i++) ({ kod } = yap("sustur", { hedefId: biri.id, gun: 1 }));
  expect(kod, "so many deeds an hour").toBe(429);
  expect(kayitlar("123.456")).toHaveLength(1);
  expect([...kayitlar(), ...bak("kayit", { sayfa: 1 }).kayit]).toHaveLength(dunya.kayitlar.size);
});

test("a castle is not given back to a place where a tower stands by now, and no monster is put there", () => {
  const h = dunya.oyuncular.get(biri.id)!;
  const [x, y] = [h.x!, h.y!];
  dunya.islem(() => {
    anlikAl(dunya, h, Date.now() - 3_600_000);
    dunya.oyuncular.set(h.id, Object.assign(h, { x: x + 60 }));
    const kule = { x, y, sv: 1, can: 1, t: 0, kalkan: 0, depo: { dem: 0, ate: 0 } };
    dunya.ittifaklar.set(ittifak, { ...dunya.ittifaklar.get(ittifak)!, kule });
  });
  expect(bak("geri-onizle", { id: biri.id, zaman: new Date().toISOString() }).konum).toEqual({ x, y, dolu: true });
  const canavar = { gorsel: "cerber", ad: "Kerberos", x, y, hak: 5, saat: 5, can: 0, elmas: 5 };
  expect(yap("etkinlik", canavar, yonetici).y.hata).toBe("Burası dolu, başka bir yer seç");
});

test("the staff finds names as any keyboard writes them", () => {
  yap("isim", { hedefId: biri.id, ad: "Ivan" }, yonetici);
  iste(biri, "POST /ittifak/kur", { ...paket(biri), ad: "İstanbul Şah", kisa: "IST" });
  for (const q of ["ivan", "Ivan"]) expect(bak("oyuncu", { q }).oyuncular, q).toMatchObject([{ id: biri.id }]);
  for (const q of ["ist", "İST", "istanbul sah"])
    expect(bak("ittifaklar", { q }).liste[0], q).toMatchObject({ kisa: "IST" });
  expect(kayitlar("ivan")).toHaveLength(1);
});
