import { beforeEach, expect, it, vi } from "vitest";
import type { Olay } from "../../core/sozlesme";
import { sahne } from "../../core/test-ekrani";
import type { Maden, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import type { Rota } from "./kayitlar";

const T = Date.UTC(2026, 5, 1, 12);
let s: ReturnType<typeof sahne>;
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  s = sahne();
  return () => vi.useRealTimers();
});

const yer = (x: number, y: number, ek: Partial<Yer> = {}) => ({ o: [x, y], ad: "Yer", ...ek }) as Yer;
/** A map page with the same places each time, as a reload gives it. */
async function harita() {
  await s.ac();
  const { M } = await import("../engine/ortak");
  const modul = { ...(await import("./kayit")), ...(await import("./depo")), M };
  M.benim = yer(0, 0, { us: true, sahip: "mavi" });
  M.ILCE.push(M.benim, yer(9, 9), yer(50, 0, { us: true, gercek: true, hesapId: 7, sahip: "yesil" }));
  return modul;
}
const yol = (ek: Partial<Rota>, x = 9) =>
  ({ tur: "saldiri", p: [[0, 0], [x, 9] as Nokta], km: 12, saniye: 60, hedef: null, ...ek }) as Rota;

it("brings every army back once, where it is by now", async () => {
  let h = await harita();
  const [benim, bos, komsu] = h.M.ILCE as [Yer, Yer, Yer];
  const maden: Maden = { o: [5, 5], ilce: bos, tur: 1, sv: 4 };
  h.yolYukle();
  const arka = (r: Rota) => h.arkaEkle(r);
  arka(yol({ hedef: komsu, seferId: 4, ordu: { koc: 10 } }));
  arka(yol({ tur: "donus", nereden: "saldiri", hedef: benim, ordu: { ari: 3 }, dondu: yol({ hedef: komsu }) }));
  arka(yol({ tur: "topla", hedef: bos, kaynak: maden, ordu: { koc: 5 } }));
  arka(yol({ tur: "katilim", hedef: komsu, tgit: 3, ordu: { at: 2 } }));
  arka(yol({ tur: "agoz", hedef: { o: [9, 9], ad: "Ada", gercek: true, ada: 12, seviye: 6 }, seferId: 5 }));
  arka(yol({ tur: "agac", agac: { o: [1, 1], ilce: bos, tur: "agac" }, ordu: { koc: 100 } }));
  h.oneKoy({ r: yol({ hedef: komsu, seferId: 4 }), t0d: T }); // the same march twice, as two writers could leave it
  h.duranEkle({ ad: "Kamp", t0: T, sure: Infinity, r: yol({ tur: "kamp", hedef: bos }), ordu: { at: 2 } });
  h.yolSakla();
  const { sefer } = s.oku("brenvald_yolda");

  vi.setSystemTime(T + 50_000);
  h = await harita();
  h.yolSakla(); // too early: nothing may be lost by it
  h.yolYukle();
  h.disardaSay();
  expect(h.DISARDA).toEqual({ koc: 15, ari: 3, at: 2, gergedan: 0, karinca: 0 });
  const [saldiri, donus, toplama, , gozcu] = h.M.ARKA;
  expect(h.M.ARKA).toHaveLength(5);
  expect(h.M.ARKA.map((e) => h.arkaKalan(e))).toEqual([10, 10, 10, 10, 10]);
  expect([saldiri!.r.hedef, donus!.r.hedef]).toEqual([h.M.ILCE[2], h.M.benim]);
  expect(donus!.r).toMatchObject({ tur: "donus", dondu: { hedef: h.M.ILCE[2] } });
  expect(saldiri!.esitBekle).toBe(T + 62_000);
  expect(h.madeni(toplama!.r)).toBe(h.M.KAYNAK[0]);
  expect(gozcu!.r.hedef).toMatchObject({ gercek: true, ada: 12, seviye: 6 });
  expect(h.M.SEFER[0]).toMatchObject({ sure: Infinity, r: { tur: "kamp" } });
  h.yolSakla();
  const kayit = s.oku("brenvald_yolda");
  expect(kayit.sefer, "as it was: nobody has moved it").toEqual(sefer);

  vi.setSystemTime(T + 3_600_000);
  h = await harita();
  h.yolYukle();
  h.yolSakla();
  expect(s.oku("brenvald_yolda"), "nor those who could be home by now").toEqual(kayit);
});

it("another player who logs in on this phone gets none of them", async () => {
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.sunucu["POST /hesap/giris"] = () => ({ id: 2, anahtar: "b" });
  const h = await harita();
  h.yolYukle();
  h.arkaEkle(yol({ ordu: { koc: 10 } }));
  h.yolSakla();
  expect(s.oku("brenvald_yolda").arka).toHaveLength(1);
  const savas = vi.fn();
  (await import("./varis")).varisKur({ savas } as never);
  h.oneKoy({ r: yol({}), t0d: T });
  const { BV } = await import("../../core/bv");
  await BV.hesapGiris("b@ornek.com", "gizli1");
  h.yolSakla(); // the old page is left only now
  expect(s.oku("brenvald_yolda")).toBeNull();
  (await import("./on")).onAdim(T + 90_000);
  expect(savas, "the army in front fights with the next player's castle").not.toHaveBeenCalled();
});

it("a fight that another window has ended while a phone had stopped this one is not won again", async () => {
  const h = await harita();
  h.yolYukle();
  const etkinlik = vi.fn();
  (await import("./varis")).varisKur({ etkinlik } as never);
  const { yuruyus } = await import("./on");
  Object.assign(h.M, { gorus: { ekran: () => [-1, -1], ekranUzak: () => 0, mod: { egik: 1 } } });
  for (const baskasi of [true, false]) {
    yuruyus(yol({ tur: "etkinlik", ordu: {}, dostlu: false }));
    await vi.advanceTimersByTimeAsync(62_000);
    expect(h.M.konvoy).toMatchObject({ kusatma: true });
    h.yolSakla();
    if (baskasi) s.yaz("brenvald_yolda", { arka: [] });
    await vi.advanceTimersByTimeAsync(7000);
    expect(etkinlik).toHaveBeenCalledTimes(baskasi ? 0 : 1);
    h.yoldakilerEve();
    h.yolYukle(); // as the heartbeat does it
  }
});

it("a damaged store costs no more than the damaged army", async () => {
  const r = { ...yol({ hedef: { __b: 1 } as never }), dondu: true }; // of an older version
  s.yaz("brenvald_yolda", { arka: [null, { r: { hedef: { __i: [3, 3] } } }, { bitis: T, donus: true, r }], sefer: 5 });
  vi.spyOn(console, "error").mockImplementation(() => {});
  const h = await harita();
  expect(h.yolYukle()).toBeNull();
  expect(h.M.ARKA).toMatchObject([{ r: { dondu: undefined } }]);
});

it("a speed-up counts whole in what is stored, and for the castle", async () => {
  let h = await harita();
  h.yolYukle();
  h.arkaEkle(yol({ hedef: h.M.benim }));
  h.ekEkle(h.M.ARKA[0]!, 30);
  vi.advanceTimersByTime(1250);
  expect(h.arkaKalan(h.M.ARKA[0]!)).toBeCloseTo(60 - 1.25 - 15, 1);
  const { seferOzeti, seferSatirlari } = await import("./liste-kural");
  expect(seferOzeti(seferSatirlari().kendi).a[0]![2]).toBe("0:29"); // for the castle
  h.yolSakla();
  h = await harita();
  h.yolYukle();
  expect(h.arkaKalan(h.M.ARKA[0]!)).toBeCloseTo(28.75, 1);
});

it("the castle tells what became of the armies since the map was left", async () => {
  const h = await harita();
  h.oneKoy({ r: yol({ hedef: h.M.ILCE[2]! }), kusatma: true, t0: 0, t0d: T });
  h.arkaEkle(yol({ tur: "katilim", hedef: h.M.ILCE[2]!, tgit: 3 }));
  const { seferOzeti, seferSatirlari } = await import("./liste-kural");
  const { ozetSatiri } = await import("../../shell/sefer-ozet-kural");
  const [savasan, katilan] = seferOzeti(seferSatirlari().kendi).a;
  expect(ozetSatiri(savasan!, 20)).toMatchObject({ baslik: "Saldırı · dönüyor", yazi: "0:40" });
  expect(ozetSatiri(savasan!, 60)).toBeNull();
  expect(ozetSatiri(katilan!, 90)).toMatchObject({ yazi: "yerinde" });
});

it("a gathering army that was beaten while the castle was open comes home with who is left", async () => {
  let h = await harita();
  h.yolYukle();
  const r = yol({ tur: "topla", kaynak: { o: [9, 9], ilce: h.M.ILCE[1]!, tur: 0, sv: 4 }, saniye: 60 });
  for (const tid of [7, 8]) h.duranEkle({ ad: "Maden", t0: T, sure: 9000, r, ordu: { koc: 10 }, tid });
  h.yolSakla();
  const savas = { tip: "madenSavas" as const, posta: { baslik: "", govde: "", tur: "savunma", z: T + 20_000 } };
  (await import("../../core/sefer-sonuc")).sonucYaz([
    { ...savas, id: 1, toplamaId: 7, yenildi: true, kalan: { koc: 4 } },
    { ...savas, id: 2, toplamaId: 8, yenildi: false, kalan: { koc: 9 } },
    // Meanwhile all others of his were attacked again and again.
    ...Array.from({ length: 40 }, (_, i): Olay[] => [
      { id: 10 + i, tip: "destek", sefer: 5, kalan: { koc: 99 - i } },
      { ...savas, id: 100 + i, toplamaId: 9, yenildi: false, kalan: { koc: 99 - i } },
      { id: 200 + i, tip: "savunma" },
    ]).flat(),
  ]);
  vi.setSystemTime(T + 50_000);
  h = await harita();
  h.yolYukle();
  (await import("./toplama")).madenSavaslari();
  expect(h.DISARDA.koc).toBe(13);
  expect(h.M.SEFER).toMatchObject([{ tid: 8, ordu: { koc: 9 } }]);
  expect(h.M.ARKA).toMatchObject([{ kalan0: 30, r: { tur: "donus", ordu: { koc: 4 } } }]);
});

it("one that was beaten before the map has seen it arrive does not begin to dig", async () => {
  let h = await harita();
  h.yolYukle();
  const kaynak: Maden = { o: [9, 9], ilce: h.M.ILCE[1]!, tur: 0, sv: 4 };
  h.arkaEkle(yol({ tur: "topla", kaynak, tplRez: 7, ordu: { koc: 10 } }));
  h.yolSakla();
  const posta = { baslik: "", govde: "", tur: "savunma", z: T + 80_000 };
  const savas = { id: 1, tip: "madenSavas" as const, toplamaId: 7, yenildi: true, kalan: { koc: 4 }, posta };
  (await import("../../core/sefer-sonuc")).sonucYaz([savas]);
  vi.setSystemTime(T + 90_000);
  h = await harita();
  h.yolYukle();
  (await import("./varis")).varisKur({ toplama: (await import("./toplama")).toplamaVarisi } as never);
  (await import("./tik")).tik();
  expect([h.M.SEFER, h.M.ARKA]).toMatchObject([[], [{ kalan0: 50, r: { tur: "donus", ordu: { koc: 4 } } }]]);
});

it("report and loot wait until their battle on the map is over", async () => {
  const { oneKoy, yerindenAl, duranEkle } = await harita();
  const { BV } = await import("../../core/bv");
  const { olaylarAl } = await import("../../core/olay");
  (await import("./sonuc")).sonucKur();
  BV.kaydet({ ...BV.yukle(), posta: [] });
  const posta = (baslik: string) => ({ baslik, govde: "", tur: "zafer", z: T - 500.5, veri: { kazandi: true } });
  olaylarAl([
    { id: 1, tip: "saldiri", sefer: 5, delta: { dem: 70 }, posta: posta("Zafer · Yaban") },
    { id: 2, tip: "saldiri", sefer: 6, posta: posta("Zafer · Bozok") },
  ]);
  const bekleyen = () =>
    BV.yukle()
      .posta!.filter((p) => window.bvSavasSuruyor!(p))
      .map((p) => p.baslik);
  const { dem } = BV.yukle();
  const gorunen = () => window.bvSavastanOnce!(BV.yukle()).dem;
  const onde = oneKoy({ r: yol({ seferId: 5 }), kusatma: true });
  expect([bekleyen(), gorunen()]).toEqual([["Zafer · Yaban"], dem - 70]);
  yerindenAl(onde);
  expect([bekleyen(), gorunen()]).toEqual([[], dem]);
  duranEkle({ ad: "Kamp", t0: T, sure: Infinity, r: yol({ tur: "kamp" }), ordu: {} });
  expect(window.bvSavasSuruyor!({ baslik: "Gözetlendin" }), "a mail without a time").toBe(false);
});
it("a member of a rally hears how it went when its siege is over, as the founder does", async () => {
  const h = await harita();
  const { BV } = await import("../../core/bv");
  const { olaylarAl } = await import("../../core/olay");
  const { topluEsitle } = await import("./toplu");
  (await import("./sonuc")).sonucKur();
  BV.kaydet({ ...BV.yukle(), posta: [] });
  const brenvald = { id: 9, hid: 7, ad: "Kurucu", tur: "brenvald", p: [0, 0, 9, 9], bas: T - 60_000, bit: T - 400 };
  s.sunucu["GET /harita/yuruyusler"] = () => ({ simdi: T, liste: [brenvald] });
  s.sunucu["GET /toplu"] = () => ({ liste: [] });
  await (await import("./diger")).digerYolYukle(true);
  const r = yol({ tur: "katilim", tgit: 3, hedef: h.M.ILCE[2]! });
  h.duranEkle({ ad: "Brenvald · Hedef", t0: T - 90_000, sure: Infinity, r, ordu: { koc: 9 } });
  const posta = { baslik: "Zafer · Hedef", govde: "", tur: "zafer", z: T - 300, veri: { kazandi: true } };
  olaylarAl([{ id: 1, tip: "saldiri", delta: { dem: 70 }, posta }]);
  await topluEsitle();
  const { dem } = BV.yukle();
  const gorunen = () => [h.M.SEFER.length, window.bvSavasSuruyor!(posta), window.bvSavastanOnce!(BV.yukle()).dem];
  expect(gorunen()).toEqual([1, true, dem - 70]);
  await vi.advanceTimersByTimeAsync(25_500);
  expect(gorunen()).toEqual([0, false, dem]);
});
