// What no honest phone asks for: each wish is refused by the server itself, whatever the phone allows.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { retYazisi } from "../harita/core/retler";
import { kepHaftasi } from "../harita/core/yardimci";
import { Deneme, Hat, paket } from "./deneme";
import type { HazirOyuncu } from "./hesap/oyuncular";
import { kaleYani } from "./ittifak/kule-yeri";
import { BV } from "./kural";
import type { IttifakK, Oyuncu } from "./tipler";
import { yereKoy } from "./yeryuzu/yer";
import { GUN, SAAT } from "./yol";

const deneme = new Deneme();
const { iste, oyuncu } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});

let ben: HazirOyuncu;
let dost: HazirOyuncu;
let yeni: HazirOyuncu;
let kalkanli: HazirOyuncu;
let kurucu: HazirOyuncu;
/** A rally of somebody else. */
let yabanci: number;
beforeAll(async () => {
  await deneme.ac();
  [ben, dost, kurucu] = [await oyuncu(), await oyuncu(), await oyuncu()];
  [yeni, kalkanli] = [await oyuncu("yeni"), await oyuncu("zengin")];
  vi.stubEnv("YONETICI", String(ben.id));
  await iste("POST /yon2/kur", ben.anahtar, { sifre: "ikinci-şifre", hatirla: true });
  await iste("POST /ittifak/kur", ben.anahtar, { ...paket(ben), ad: "Bozkır", kisa: "BZK" });
  const { id } = (await iste("GET /ittifak", ben.anahtar)).y.ittifak;
  await iste("POST /ittifak/katil", dost.anahtar, { ...paket(dost), id });
  await iste("PUT /kale", yeni.anahtar, paket(yeni)); // it gets its place
  const toplu = { hedefId: dost.id, kisi: 10, dk: 7, ordu: { koc: 50 }, dostlu: false, koor: "" };
  yabanci = (await iste("POST /toplu/ac", kurucu.anahtar, { ...paket(kurucu), ...toplu })).y.id;
});
const hat = new Hat(Math.random);
afterAll(async () => {
  hat.kapat();
  await deneme.kapat();
});

const sefer = (hedef: HazirOyuncu, tur: string, ek: object = {}, durum: object = {}) => ({
  ...paket(ben, { durum: { ...ben.kale.durum!, kalkan: 0, ...durum } }),
  ...{ hedefId: hedef.id, tur, ordu: { karinca: 50 }, dostlu: false, koor: "", ...ek },
});
test.each<[ret: string, yol: string, govde: () => object]>([
  ["İkinci şifre zaten kurulu", "POST /yon2/kur", () => ({ sifre: "bir başkası", hatirla: true })],
  ["Şifre yanlış", "POST /yon2/gir", () => ({ sifre: "bir başkası", hatirla: true })],
  ["Bu kale yeni oyuncu korumasında", "POST /sefer", () => sefer(yeni, "saldiri")],
  ["Bu kalenin kalkanı açık", "POST /sefer", () => sefer(kalkanli, "saldiri")],
  ["Bugünkü gönderme sınırın doldu", "POST /sefer", () => sefer(dost, "yardim", { dem: BV.IK.gonder + 1 })],
  ["Kaynak yetmiyor", "POST /sefer", () => sefer(dost, "yardim", { dem: 100 }, { dem: 99 })],
  ["Bu ittifakta değilsin", "POST /toplu/katil", () => ({ ...paket(ben), id: yabanci, ordu: { koc: 50 } })],
  ["Bu kademeye henüz ulaşmadın", "POST /basarim/al", () => ({ ...paket(ben), kod: "zafer", kademe: 3 })],
  ["Hedef henüz dolmadı", "POST /ittifak/hedef-al", () => ({ ...paket(ben), k: BV.IK_HEDEF[0]!.k })],
  ["Ada hakkın yok: kaleni yükselt", "POST /ada/kur", () => ({ ...paket(ben), no: BV.ADA_SV.length, x: 900, y: 500 })],
])("%s", async (ret, yol, govde) => {
  expect((await iste(yol, ben.anahtar, govde())).y.hata).toBe(ret);
});

// These are asked where everything else would be allowed: by a rich administrator, whose alliance is made to fit.
const { dunya } = hat;
const simdi = Date.now();
const { k: hedefK, hedef: hedefN } = BV.IK_HEDEF[0]!;
const hafta = { h: kepHaftasi(simdi), n: { [hedefK]: hedefN } };
const tek = (sal: number) => ({ sal, sav: 0, gan: 0, kor: 0 });
const kule = (ek: object) => ({ x: 0, y: 0, sv: 1, can: 1e6, t: 0, kalkan: 0, depo: { dem: 0, ate: 0 }, ...ek });
const sandik = (h: Oyuncu, acan: number[], z = simdi) =>
  dunya.sandiklar.set(9, { id: 9, ittifak: h.ittifak, tur: "buyuk", kimden: "", acan, z });
const digerleri = (h: Oyuncu) => [...dunya.oyuncular.values()].filter((o) => o !== h);
const dolu = (h: Oyuncu) => digerleri(h).find((o) => o.eposta)!.eposta;
const yoldasi = (h: Oyuncu) => digerleri(h).find((o) => o.ittifak === h.ittifak)!.id;
const adasi = (h: Oyuncu) => [...dunya.adalar.values()].find((a) => a.sahip === h.id);
const odul = { dem: 5, ate: 0, gum: 0, elmas: 0, kep: 0 };
const canavar = { id: 1, ad: "", gorsel: "cerber", x: 0, y: 0, can: 1e9, hasar: 0, zayif: "at", hak: 5 } as const;
const vurmus = (h: Oyuncu) =>
  dunya.etkinlikler.set(1, {
    ...{ ...canavar, ...odul, bitis: simdi + SAAT, toplular: [] },
    vuranlar: { [h.id]: { hasar: 0, n: canavar.hak } },
  });
/** A rally of an ally that waits for others, or has left. */
const toplu = (h: Oyuncu, kisi: number, kimler: number[], ek: object = {}) =>
  dunya.toplular.set(9, {
    ...{ id: 9, hesap: yoldasi(h), hedef: yoldasi(h), kisi, dostlu: false, acilis: simdi, kalkis: simdi + SAAT },
    ...{ uyeler: kimler.map((hesap) => ({ hesap, ordu: { koc: 5 }, varis: simdi })), ...ek },
  });

/** His armies, one after the other, stand with an ally, where nobody else has room. */
const doldur = (h: Oyuncu, n: number) => {
  for (let i = 0; i < n; i++)
    dunya.duranlar.set(50 + i, { sefer: 50 + i, hesap: h.id, yer: { hesap: yoldasi(h) }, ordu: { karinca: 1e6 } });
};

type Hazirla = Partial<IttifakK> | ((h: Oyuncu) => unknown);
test.each<[ret: string, yol: string, istek: object | ((h: Oyuncu) => object), hazirla?: Hazirla]>([
  ["Kodun süresi doldu", "POST /yon2/yenile", { kod: "" }],
  ["Bu e-posta başka bir hesapta kayıtlı", "POST /yonetim/eposta", (h) => ({ hedefId: h.id, eposta: dolu(h) })],
  ["Hazine sıfırın altına inmez", "POST /yonetim/ittifak", (h) => ({ id: h.ittifak, is: "hazine", miktar: -1e12 })],
  ["Günlük ödül için kaydol", "POST /giris/odul", {}, (h) => delete h.eposta],
  ["VIP yok", "POST /vip/gunluk", { durum: { vip: 0 } }],
  [BV.KOM_HATA.secili, "POST /komutan/sec", { gorunum: "kral" }],
  [BV.KOM_HATA.tavan, "POST /komutan/kitap", { tur: 1, adet: 1 }],
  [
    BV.KOM_HATA.kitapYok,
    "POST /komutan/kitap",
    { tur: 3, adet: 1 },
    (h) => Object.assign(h.komutan, { sv: 5, esya: {} }),
  ],
  ["Geçersiz", "POST /ittifak/bagis", { dem: -10_000, ate: 0 }],
  ["İttifak seviyesi yetmiyor", "POST /ittifak/tek", { k: "sal" }, { hazine: 1e9, sv: 2, tek: tek(2) }],
  ["En üst seviyede", "POST /ittifak/tek", { k: "sal" }, { hazine: 1e9, sv: 99, tek: tek(BV.IK_TEK_UST) }],
  [
    "Ödülü aldın",
    "POST /ittifak/hedef-al",
    { k: hedefK },
    (h) => {
      Object.assign(dunya.ittifaki(h)!, { hafta });
      Object.assign(h.odul, { hedef: { h: hafta.h, alinan: [hedefK] } });
    },
  ],
  ["Bu sandık açıldı", "POST /ittifak/hediye-ac", { id: 9 }, (h) => sandik(h, [h.id])],
  ["Süresi geçti", "POST /ittifak/hediye-ac", { id: 9 }, (h) => sandik(h, [], simdi - BV.IK_HEDIYE_GUN * GUN)],
  ["Kule günde bir taşınır", "POST /ittifak/kule-tasi", {}, { hazine: 1e9, kule: kule({ tasindi: simdi }) }],
  ["Hazine yetmiyor", "POST /ittifak/kule-tasi", {}, { hazine: 0, kule: kule({}) }],
  [
    "Kule zaten var",
    "POST /ittifak/kule-tasi",
    (h) => dunya.ittifaki(h)!.kule!,
    (h) => {
      const i = dunya.ittifaki(h)!;
      Object.assign(i, { hazine: 1e9, kule: kule(kaleYani(dunya, i, h)) });
    },
  ],
  [
    "Kule buraya kurulamaz", // his castle would stand behind it
    "POST /ittifak/kule-tasi",
    (h) => ({ x: h.x, y: h.y! + 17 }),
    { hazine: 1e9, kule: kule({}) },
  ],
  ["Kalkan zaten açık", "POST /ittifak/kalkan", {}, { kule: kule({ kalkan: simdi + SAAT }) }],
  ["Kalkan için beklemelisin", "POST /ittifak/kalkan", {}, { kule: kule({ kalkan: simdi - SAAT }) }],
  [
    "Bu haftaki hediye sınırın doldu",
    "POST /hediye/gonder",
    (h) => ({ alici: yoldasi(h), elmas: 5000, kanal: "genel" }),
    (h) => Object.assign(h.odul, { hediye: { h: hafta.h, n: 99_000 } }),
  ],
  ["Bu ada zaten kurulu", "POST /ada/kur", { no: 1, x: 0, y: 0 }],
  ["Elmas yetmiyor", "POST /ada/tasi", (h) => ({ ...adasi(h), durum: { elmas: 0, canta: {} } })],
  ["Bir kaleye çok yakın", "POST /ada/tasi", adasi, (h) => yereKoy(dunya, h, adasi(h)!.x + 5, adasi(h)!.y)],
  ["Saldırı hakkın bitti", "POST /etkinlik/saldir", { id: 1, ordu: { koc: 50 } }, vurmus],
  ["Saldırı hakkın bitti", "POST /etkinlik/toplu", { id: 1, dk: 2, tid: 0, ordu: { koc: 50 } }, vurmus],
  [
    "Kaynak yetmiyor",
    "POST /ada/yukselt",
    { no: 1, bina: 0 },
    (h) => dunya.adalar.set(adasi(h)!.id, { ...adasi(h)!, depo: { dem: 0, ate: 0, gum: 0 } }),
  ],
  [
    "Bu Brenvald’ya zaten katıldın",
    "POST /toplu/katil",
    { id: 9, ordu: { koc: 50 } },
    (h) => toplu(h, 10, [yoldasi(h), h.id]),
  ],
  ["Brenvald dolu", "POST /toplu/katil", { id: 9, ordu: { koc: 50 } }, (h) => toplu(h, 1, [yoldasi(h)])],
  ["Brenvald yola çıktı", "POST /toplu/ayril", { id: 9 }, (h) => toplu(h, 10, [yoldasi(h), h.id], { sefer: 1 })],
  [
    "Bu birlik artık orada değil",
    "POST /destek/geri",
    { seferId: 9 },
    (h) => dunya.duranlar.set(9, { sefer: 9, hesap: yoldasi(h), yer: { hesap: h.id }, ordu: { koc: 5 } }),
  ],
  [
    "Yetkin yok",
    "POST /rapor/kaldir",
    { sohbetId: 9 },
    (h) => dunya.sohbetler.set(9, { id: 9, kanal: 0, hesap: yoldasi(h), m: "", z: simdi }),
  ],
  [
    "Ordu hakkın dolu",
    "POST /toplu/katil",
    { id: 9, ordu: { koc: 50 } },
    (h) => {
      toplu(h, 10, [yoldasi(h)]);
      doldur(h, 20);
    },
  ],
  [
    "Destek yeri doldu",
    "POST /sefer",
    (h) => ({ hedefId: yoldasi(h), tur: "destek", ordu: { koc: 50 } }),
    (h) => doldur(h, 1),
  ],
  ["Kule en üst seviyede", "POST /ittifak/ambar", { dem: 5, ate: 5 }, { kule: kule({ sv: BV.IK.ust }) }],
  [
    "İttifak dolu",
    "POST /ittifak/katil",
    { id: 1 },
    (h) => {
      h.ittifak = 0;
      dunya.ittifaklar.get(1)!.uyeler = { ...Array(999).fill({}) };
    },
  ],
  [
    retYazisi("cokSik"),
    "POST /kazanc",
    { tur: "topla", sv: 8, kaynak: 0, miktar: 1e12 },
    (h) => Object.assign(h.harcananSure, { topla: simdi }),
  ],
  ["Dost ittifaka saldırılamaz", "POST /sefer", (h) => ({ hedefId: yoldasi(h), tur: "saldiri", ordu: { koc: 50 } })],
])("%s (%s)", (ret, yol, istek, hazirla = {}) => {
  const o = hat.oyuncu("zengin");
  vi.stubEnv("YONETICI", String(o.id));
  dunya.geciciCihazlar.set("cihaz", { hesap: o.id, bitis: simdi + SAAT });
  const h = dunya.oyuncular.get(o.id)!;
  dunya.islem(() => {
    const i = dunya.ittifaki(h)!;
    if (typeof hazirla === "function") hazirla(h);
    else Object.assign(i, hazirla);
    dunya.oyuncular.set(h.id, h);
    dunya.ittifaklar.set(i.id, i);
  });
  const { durum, ...alanlar } = (typeof istek === "function" ? istek(h) : istek) as { durum?: object };
  const govde = { ...paket(o, { durum: { ...o.kale.durum!, ...durum } }), ...alanlar };
  expect(JSON.parse(hat.cevapla(yol, govde, o.anahtar, "cihaz")[1]).hata).toBe(ret);
});
