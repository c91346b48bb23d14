// What would fill disk, memory or the line in a month of play.
import { afterAll, expect, test, vi } from "vitest";
import { Deneme, Hat, paket } from "./deneme";
import { ELDE_HARF } from "./depo";
import { misafirDonsun, misafirleriUnut } from "./hesap/misafir";
import { GUN, SAAT } from "./yol";
import { dagit, herkese } from "./yonetim/dagitim";

const hat = new Hat(Math.random);
const { dunya } = hat;
afterAll(() => hat.kapat());

test("of a reply only what cannot be made anew is kept, and a flood of wishes not for long", () => {
  const o = hat.oyuncu("orta");
  const iste = (yol: string, govde: object) => JSON.parse(hat.cevapla(yol, { ...govde }, o.anahtar)[1]);
  const istek = { ...paket(o), bina: -1, ik: "topla-1" };
  const ilk = iste("POST /ciftlik/topla", istek);
  expect(ilk.binalar).toHaveLength(12);
  expect(iste("POST /ciftlik/topla", istek)).toMatchObject({ toplanan: ilk.toplanan, binalar: { length: 12 } });
  const kalan = (yol: string, ik: string) => dunya.yanitlar.oku(`${o.id}|${yol}|${ik}`);
  expect(kalan("POST /ciftlik/topla", "topla-1")).toEqual({ toplanan: ilk.toplanan });

  for (let i = 0; i < 1100; i++) iste("POST /ittifak/ses-genel/kalk", { ik: `kalk-${i}` });
  return dunya.diskte().then(() => {
    dunya.eskileriSil(Date.now() + 2 * SAAT);
    expect(["kalk-0", "kalk-1099"].map((ik) => kalan("POST /ittifak/ses-genel/kalk", ik))).toEqual([{}, undefined]);
    dunya.eskileriSil(Date.now() + 100 * GUN);
    expect(kalan("POST /ciftlik/topla", "topla-1"), "paid ones go, too").toBeUndefined();
  });
});

test("a guest who never sent a castle is forgotten after weeks, and there again when his phone speaks", () => {
  const o = hat.oyuncu("orta");
  const [yeni, anahtar] = dunya.islem(() => {
    const h = dunya.oyuncuAc();
    dunya.anahtarVer(h);
    return [h, h.anahtarlar[0]!];
  });
  const kalanlar = () => [o, yeni].map(({ id }) => dunya.oyuncular.has(id));
  dunya.islem(() => misafirleriUnut(dunya, Date.now() + 30 * GUN));
  expect(kalanlar()).toEqual([true, true]);
  dunya.islem(() => misafirleriUnut(dunya, Date.now() + 50 * GUN));
  expect([...kalanlar(), dunya.anahtarlar.has(anahtar)]).toEqual([true, false, false]);
  misafirDonsun(dunya, anahtar);
  const { id, olusturma } = yeni; // a castle may have grown on it all the time
  expect(dunya.anahtardan(anahtar)).toMatchObject({ id, olusturma });

  dunya.islem(() => dunya.misafirler.yaz("eski", 9999)); // as it was noted once
  misafirDonsun(dunya, "eski");
  expect(dunya.anahtardan("eski")).toMatchObject({ id: 9999, olusturma: expect.any(Number) });
});

test("what a phone says of its armies is known as far as it counts, and is not more with each upload", () => {
  const o = hat.oyuncu("yeni");
  const ordu = { koc: 5, uzun: "x" };
  const yalan = { ...paket(o), disarda: ordu, yerel: [{ ordu, ms: 1000, olay: 9e13, q: [1] }] };
  for (let i = 0; i < 3; i++) expect(hat.cevapla("PUT /kale", structuredClone(yalan), o.anahtar)[0]).toBe(200);
  const kalan = { koc: 5, ari: 0, at: 0, gergedan: 0, karinca: 0 };
  const { disarda, yerel } = dunya.oyuncular.get(o.id)!;
  expect([disarda, yerel]).toEqual([kalan, [{ ordu: kalan, t: expect.any(Number) }]]);
});

test("castles that have no room in memory are there all the same, also after a step that was taken back", async () => {
  const kale = (harf: string) => ({ ...dunya.kaleler.get(o.id)!, kaleAd: harf.repeat(1e6) });
  const o = hat.oyuncu("yeni");
  const sayi = Math.ceil(ELDE_HARF / 1e6) + 2;
  const ilk = 1e9;
  for (let i = 0; i < sayi; i++) dunya.islem(() => dunya.kaleler.set(ilk + i, kale("a")));
  await dunya.diskte();
  const boz = () => {
    dunya.kaleler.set(ilk, kale("b"));
    dunya.kaleler.delete(ilk + 1);
    dunya.kaleler.set(ilk - 1, kale("b"));
    expect([-1, 0, 1].map((i) => dunya.kaleler.get(ilk + i)?.kaleAd?.[0])).toEqual(["b", "b", undefined]);
    throw new Error("taken back");
  };
  expect(() => dunya.islem(boz)).toThrow("taken back");
  expect([-1, 0, 1].map((i) => dunya.kaleler.get(ilk + i)?.kaleAd?.[0])).toEqual([undefined, "a", "a"]);
  expect([...dunya.kaleler.keys()].filter((id) => id >= ilk - 1)).toHaveLength(sayi);
});

test("what hundreds get is handed out in turns, to each once", () => {
  const kimler = dunya.islem(() => Array.from({ length: 450 }, () => dunya.oyuncuAc()));
  const alanlar = [0, 1, 2, 3].map((tur) => {
    dunya.islem(() => (tur ? dagit(dunya) : herkese(dunya, kimler, () => ({ tip: "hediye", delta: { dem: 1 } }))));
    return kimler.filter((h) => dunya.olaylar.get(h.id)?.length === 1).length;
  });
  expect(alanlar).toEqual([200, 400, 450, 450]);
});

test("an alliance's record comes compressed, and again only when it has changed", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  const deneme = new Deneme(1);
  await deneme.ac();
  const { anahtar } = (await deneme.iste("POST /hesap/yeni")).y;
  const sor = (etag = "") =>
    deneme.al("/ittifak", { headers: { authorization: `Bearer ${anahtar}`, "if-none-match": etag } });
  const ilk = await sor();
  expect([ilk.headers.get("content-encoding"), (await ilk.json()).liste.length > 3]).toEqual(["gzip", true]);
  expect((await sor(ilk.headers.get("etag")!)).status).toBe(304);
  await deneme.kapat();
});
