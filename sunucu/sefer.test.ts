// Armies meet: nobody fights with soldiers that he doesn't have, and every march ends once, with the same result for both.
import { afterAll, afterEach, beforeEach, expect, test, vi } from "vitest";
import { Deneme, paket } from "./deneme";
import { BV } from "./kural";
import type { HazirOyuncu } from "./oyuncular";

const deneme = new Deneme();
const { iste, olaylar, oyuncu } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(async () => {
  process.env.HIZLI = "1000"; // every way takes a second
  await deneme.ac();
});
afterEach(deneme.kapat);
afterAll(deneme.sil);

const bekle = (ms: number) => new Promise((tamam) => setTimeout(tamam, ms));
const sefer = (o: HazirOyuncu, hedef: HazirOyuncu, ek: object = {}) =>
  iste("POST /sefer", o.anahtar, {
    ...paket(o, { durum: { ...o.kale.durum!, kalkan: 0 } }),
    hedefId: hedef.id,
    tur: "saldiri",
    ordu: { koc: 1e9, karinca: 5 },
    dostlu: true,
    koor: "",
    ...ek,
  });

test("an attack takes only who is there, and both sides count the same battle", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const { y } = await sefer(a, b);
  expect(y.ordu).toEqual({ koc: 312_000, karinca: 5 });
  expect((await iste("GET /olaylar", b.anahtar)).y.gelen).toMatchObject([{ id: y.id, tur: "saldiri", asker: 312_005 }]);
  expect((await sefer(a, b, { ordu: { koc: 1 } })).y).toEqual({ hata: "Askerlerin kalede değil" });
  await bekle(1400);
  const [saldiri] = await olaylar(a.anahtar);
  const [savunma] = await olaylar(b.anahtar);
  expect(saldiri).toMatchObject({ tip: "saldiri", sefer: y.id, delta: { zafer: true } });
  expect(savunma).toMatchObject({ tip: "savunma", delta: { zafer: false, dem: -saldiri!.delta!.dem! } });
  const rapor = (await iste(`GET /rapor?id=${savunma!.posta!.veri!.raporId}`, b.anahtar)).y.rapor;
  expect(rapor).toMatchObject({ ben: true, veri: { tip: "savunma", A: saldiri!.posta!.veri!.A } });
  expect((await iste(`GET /rapor?id=${rapor.id}`, a.anahtar)).kod).toBe(403);
});

test("a march is called back or fights, never both, and a restart in the middle changes nothing", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const [ilk, ikinci] = [(await sefer(a, b)).y, (await sefer(a, b, { tur: "gozcu" })).y];
  expect((await iste("POST /sefer/iptal", b.anahtar, { id: ilk.id })).y.tamam).toBe(false);
  expect((await iste("POST /sefer/iptal", a.anahtar, { id: ilk.id })).y).toEqual({ tamam: true });
  await deneme.kapat();
  await deneme.ac();
  await bekle(1400);
  expect((await olaylar(a.anahtar)).map(({ tip, sefer: id }) => [tip, id])).toEqual([["gozcu", ikinci.id]]);
  expect((await olaylar(b.anahtar)).map((o) => o.tip)).toEqual(["gozetlendi"]);
  expect((await iste("POST /sefer/iptal", a.anahtar, { id: ikinci.id })).y.tamam).toBe(false);
});

test("an island is founded at sea, its castle stays where it is, and its garrison comes from there", async () => {
  const o = await oyuncu("orta");
  const kalesi = async () => (await iste("GET /harita/kaleler")).y.kaleler.find((k: { id: number }) => k.id === o.id);
  const { x, y } = await kalesi();
  const kur = (yer: object) => iste("POST /ada/kur", o.anahtar, { ...paket(o), no: 1, ...yer });
  expect((await kur({ x: 1200, y: 600 })).y.hata).toBe("Ada yalnız denize kurulur");
  expect((await kur({ x: 1228, y: 319 })).kod).toBe(200);
  const ada = (await iste("GET /harita/adalar")).y.adalar.find((a: { sahip: number }) => a.sahip === o.id);
  expect([ada.x, await kalesi()]).toMatchObject([1228, { x, y }]);
  await iste("POST /ada/gec", o.anahtar, { ...paket(o), no: 1 });
  expect((await sefer(o, o, { tur: "agar", ada: ada.id, ordu: { at: 9 } })).y.cikis).toEqual([x, y]);
  const { durum } = o.kale;
  const merkezsiz = { ...durum!, bina: { ...durum!.bina, destek: 0 } };
  const ikinci = await sefer(o, o, { durum: merkezsiz, tur: "agar", ada: ada.id });
  expect(ikinci.y.hata).toBe("Bu kalenin Destek Merkezi yok");
});

test("a cheating phone sends no more armies, and no other ones, than an honest one", async () => {
  process.env.HIZLI = "1"; // nobody arrives
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const ada = (await iste("GET /harita/adalar")).y.adalar.find((x: { sahip: number }) => x.sahip === a.id);
  expect((await sefer(b, a, { tur: "agar", ada: ada.id, ordu: { at: 9 } })).y.hata).toContain("ittifakına");
  expect((await sefer(b, a, { tur: "yardim", dem: 5, ate: 0 })).y.hata).toContain("ittifakına");

  // The companion goes with one army.
  for (const koc of [1, 2]) await sefer(a, b, { ordu: { koc } });
  const { seferler } = (await iste("GET /sefer/giden", a.anahtar)).y;
  expect(seferler.map((s: { dostlu: boolean }) => s.dostlu)).toEqual([true, false]);

  const yatak = { my: 20, tur: 0, sv: 1, ordu: { karinca: 10 }, sure: 9000, miktar: 500, oto: 1, yol: 60 };
  const yanitlar = await Promise.all(
    Array.from({ length: 12 }, (_, i) => iste("POST /toplama/basla", a.anahtar, { ...yatak, mx: 50 * i })),
  );
  const { y: harita } = await iste("GET /harita/toplamalar");
  expect(harita.toplama).toHaveLength(BV.orduHakki(a.kale.durum!) - 2);
  expect(yanitlar.at(-1)!.y.hata).toBe("Ordu hakkın dolu");
});

test("whoever fights over a mine keeps his shield, and the mine is emptier afterwards", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const yatak = {
    mx: 10,
    my: 20,
    tur: 2,
    sv: 8,
    ordu: { karinca: 900 },
    sure: 9000,
    miktar: 20_000,
    oto: 1,
    varildi: 1,
  };
  const { id } = (await iste("POST /toplama/basla", b.anahtar, yatak)).y;
  const { kalkan } = a.kale.durum!;
  await sefer(a, b, { ...paket(a), tur: "maden", toplamaId: id });
  await vi.waitFor(async () => expect(await olaylar(a.anahtar)).toHaveLength(1), { timeout: 9000, interval: 200 });
  const [[benim], [onun]] = [await olaylar(a.anahtar), await olaylar(b.anahtar)];
  expect([kalkan! > Date.now(), benim!.tip, onun!.yenildi]).toEqual([true, "saldiri", true]);
  const { kalan } = (await iste("GET /harita/toplamalar")).y;
  expect(kalan).toMatchObject([{ alinan: benim!.delta!.gum! + onun!.delta!.gum! }]);
});
