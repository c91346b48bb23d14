// Nobody gets more than his rights: every path of the staff, asked by everybody, with and without the second password.
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { YOLLAR } from "../api";
import { Deneme } from "../deneme";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { type Kim, YETKILER, type Yetki } from "./yetki";

const deneme = new Deneme();
const { iste, oyuncu } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});
const HEPSI = Object.keys(YETKILER) as Yetki[];
const yollar = Object.entries(YOLLAR).flatMap(([yol, satir]) =>
  / \/yonetim\//.test(yol) ? [[yol, (satir as { yetki?: Kim }).yetki] as const] : [],
);

let yonetici: HazirOyuncu;
let cihaz: string;
beforeAll(async () => {
  await deneme.ac();
  yonetici = await oyuncu("zengin");
  vi.stubEnv("YONETICI", String(yonetici.id));
  cihaz = (await iste("POST /yon2/kur", yonetici.anahtar, { sifre: "ikinci-şifre", hatirla: true })).y.anahtar;
});
afterAll(deneme.kapat);
/** What the door says; "acik" when the request got through to be answered or refused for what it asks. */
async function kapi(yol: string, anahtar: string | undefined, yon?: string): Promise<string | number> {
  const { kod, y } = await iste(yol, anahtar, yol.startsWith("GET") ? undefined : {}, yon);
  return [401, 428].includes(kod) || y.hata === "Yetkin yok" ? kod : "acik";
}

test("whoever has an administrator's phone alone does not get to the second password by another address", async () => {
  const yaz = vi.mocked(console.log);
  const kodu = () => /^\d{6}$/m.exec(String(yaz.mock.lastCall))![0];
  const nereye = async () => (await iste("POST /yon2/unuttum", yonetici.anahtar, {})).y.eposta;
  const kendi = await nereye();
  await iste("POST /hesap/bagla", yonetici.anahtar, { eposta: "yabanci@baska.test", sifre: "yepyeni" });
  expect((await iste("POST /hesap/dogrula", yonetici.anahtar, { kod: kodu() })).y.tamam).toBe(true);
  expect(await nereye()).toBe(kendi);
  await iste("POST /yon2/gir", yonetici.anahtar, { sifre: "ikinci-şifre", hatirla: true });
  expect(await nereye()).toBe("y***@baska.test");
});

test("nobody begins with a number that is an administrator's in the settings", async () => {
  const yeni = async () => (await iste("POST /hesap/yeni", undefined, {})).y;
  const { id } = await yeni();
  vi.stubEnv("YONETICI", `${yonetici.id},${id + 1}`);
  expect((await yeni()).id).toBe(id + 2);
  vi.stubEnv("YONETICI", String(yonetici.id));
});

test("each path opens to its right alone", async () => {
  const mod = await oyuncu("orta");
  const yap = (yetkiler: string[]) =>
    iste("POST /yonetim/moderator", yonetici.anahtar, { hedefId: mod.id, yetkiler }, cihaz);
  expect(await kapi("POST /yonetim/resim-kaldir", mod.anahtar, cihaz)).toBe(403);
  let onun = "";
  for (const yetki of HEPSI) {
    expect((await yap([yetki])).kod).toBe(200);
    onun ||= (await iste("POST /yon2/kur", mod.anahtar, { sifre: "moderatör", hatirla: false })).y.anahtar;
    for (const [yol, kim] of yollar) {
      const acilir = kim === "gorevli" || [kim].flat().includes(yetki);
      expect(await kapi(yol, mod.anahtar, onun), `${yol} with ${yetki}`).toBe(acilir ? "acik" : 403);
      expect(await kapi(yol, mod.anahtar, cihaz), `${yol} with another's device`).toBe(acilir ? 428 : 403);
    }
  }
  await yap([]);
  expect(await kapi("POST /yonetim/resim-kaldir", mod.anahtar, onun)).toBe(403);
  await yap(["resim"]);
  expect(await kapi("POST /yonetim/resim-kaldir", mod.anahtar, onun), "his device is forgotten").toBe(428);
});

test("players, strangers and dead keys stay outside, administrators come in with the second password", async () => {
  const [o, olu] = [await oyuncu("yeni"), await oyuncu("yeni")];
  await iste("POST /hesap/cikis", olu.anahtar);
  for (const [yol, kim] of yollar) {
    expect(kim, `${yol} says who may`).toBeTruthy();
    const gelenler = [undefined, "yok", olu.anahtar, o.anahtar, yonetici.anahtar];
    const yanitlar = await Promise.all(gelenler.map((a) => kapi(yol, a)));
    expect(yanitlar, yol).toEqual([401, 401, 401, 403, 428]);
    expect(await kapi(yol, o.anahtar, cihaz), yol).toBe(403);
    expect(await kapi(yol, yonetici.anahtar, cihaz), yol).toBe("acik");
  }
});
