import { expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";

it("who plays on another phone now is asked for by nobody here, unless one path alone refuses him or he signs in anew", async () => {
  const reddet = () => ({ http: 401, hata: "Giriş gerekli" });
  const s = sahne({
    "GET /toplu": reddet,
    "GET /olaylar": () => ({ olaylar: [] }),
    "GET /hesap/durum": () => ({ var: true }),
    "PUT /kale": () => ({}),
  });
  const hesap = { id: 2, anahtar: "b", eposta: "b@ornek.com" };
  s.yaz("brenvald_hesap", hesap);
  s.yaz("brenvald_kale", { kale: 2 });
  const userActivation = { isActive: false };
  vi.stubGlobal("navigator", { userActivation });
  const BV = await s.ac();
  const { digerYolYukle } = await import("./diger");
  const sor = async () => {
    s.istekler.length = 0;
    await digerYolYukle(true);
    for (const is of [BV.topluListe, BV.olaySor, () => BV.sunucuyaYaz(true)]) await is().catch(() => {});
    return [...new Set(s.istekler.map(({ yol }) => yol))].sort();
  };
  const hepsi = ["GET /harita/yuruyusler", "GET /olaylar", "GET /toplu", "PUT /kale"];
  expect(await sor()).toContain("GET /hesap/durum?id=2"); // once: the account itself may be lost
  expect([await sor(), await sor(), await sor()]).toEqual([hepsi, hepsi, hepsi]);

  Object.assign(s.sunucu, { "GET /olaylar": reddet, "PUT /kale": reddet });
  expect([await sor(), await sor()]).toEqual([hepsi, []]); // the castle as it was left goes up once more
  userActivation.isActive = true; // he taps
  expect(await sor()).toEqual(hepsi);

  userActivation.isActive = false;
  s.yaz("brenvald_hesap", { ...hesap, anahtar: "yeni" }); // in another window
  expect(await sor()).toContain("GET /olaylar");
});

it("who was called back in the last seconds besieges nobody; who has arrived does, though the list holds neither", async () => {
  const T = Date.now();
  const ordu = (id: number, tur: string, hid: number, bas: number, bit: number, p: number[]) =>
    ({ id, tur, hid, bas: T + bas, bit: T + bit, p, ad: "" }) as never;
  const sefer = (id: number) => ordu(id, "savas", id, -70_000, -500, [0, 0, 70, 0]);
  const listeler = [
    [sefer(1), sefer(2), sefer(3)],
    [
      ordu(4, "donus", 1, -3000, 64_000, [67, 0, 0, 0]),
      ordu(5, "donus", 2, -9000, 60_000, [70, 0, 0, 0]), // his first army comes home from there
    ],
  ];
  const s = sahne({ "GET /harita/yuruyusler": () => ({ simdi: T, liste: listeler.shift() }) });
  vi.stubGlobal("navigator", {});
  await s.ac();
  const diger = await import("./diger");
  for (const _ of [1, 2]) await diger.digerYolYukle(true);
  expect(diger.DIGER_YOL.map(({ id }) => id)).toEqual([4, 5, 2, 3]);
});
