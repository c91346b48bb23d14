// What no honest phone asks for: each wish is refused by the server itself, whatever the phone allows.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { Deneme, paket } from "./deneme";
import type { HazirOyuncu } from "./hesap/oyuncular";
import { BV } from "./kural";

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
afterAll(async () => {
  await deneme.kapat();
  deneme.sil();
});

const sefer = (hedef: HazirOyuncu, tur: string, ek: object = {}, durum: object = {}) => ({
  ...paket(ben, { durum: { ...ben.kale.durum!, kalkan: 0, ...durum } }),
  ...{ hedefId: hedef.id, tur, ordu: { karinca: 50 }, dostlu: false, koor: "", ...ek },
});
test.each<[ret: string, yol: string, govde: () => object]>([
  ["İkinci şifre zaten kurulu", "POST /yon2/kur", () => ({ sifre: "bir başkası", hatirla: true })],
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
