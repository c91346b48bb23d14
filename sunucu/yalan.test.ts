// What a phone makes up harms nobody else. Each test is a lie that was believed once.
import { gzipSync } from "node:zlib";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Durum } from "../harita/core/tipler";
import { durumTamamla, yeniDurum } from "../harita/core/yeni-durum";
import { Deneme, paket } from "./deneme";
import type { HazirOyuncu } from "./hesap/oyuncular";
import { BV } from "./kural";
import { paketDenetle } from "./paket";
import { savas } from "./savas/savas";
import type { Oyuncu } from "./tipler";
import { butceden, GUN, SAAT, sinirla, vakitAyir } from "./yol";

const deneme = new Deneme();
const { iste, olaylar, oyuncu } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});
beforeAll(deneme.ac);
afterAll(deneme.kapat);

test("a castle with odd fields can be beaten", () => {
  const alanlar = [
    ..."tuzak tuzakHasar tuzakQ telafiP borc ist sur surT yangin gorev toplam insaat kuyruk iyilesme ar arQ bilQ dstQ".split(
      " ",
    ),
    ..."suru yarali canta hazir bina dostK dostP kmKiy kmTas sonKayip tas tasSure dkG kepG harcama".split(" "),
  ];
  const delta = {
    surD: -50,
    tuzakOran: 0.5,
    suru: { koc: -9 },
    yarali: { koc: 4 },
    dem: -5,
    tas: "s1",
    dk: { dk1: 1 },
  };
  const telafi = { i: 1, dem: 5, ate: 5, hiz: 1 };
  for (const alan of alanlar)
    for (const x of ["x", 5, true, null, [], [null], {}, { ok: "x", koc: null }]) {
      const d = durumTamamla({ ...yeniDurum(), tuzak: { ok: 40 }, [alan]: x });
      try {
        for (const is of [BV.islerBitir, BV.bilIsle, BV.tuzakIsle, BV.surIsle]) is(d);
      } catch {
        continue; // such an upload is refused
      }
      const saldir = () => {
        const [ben, o] = [yeniDurum(), d].map((d) => ({ d, ordu: d.suru, dostlu: true, komSv: 0, ek: 0 }));
        savas({ saldiran: [ben!], kat: 1, savunan: o!, destek: [], kalede: true, alan: 0 }, () => 0.5);
        BV.olayUygula(d, { id: 1, tip: "savunma", delta: { ...delta, telafi, zafer: false }, bedel: true });
      };
      expect(saldir, `${alan}: ${JSON.stringify(x)}`).not.toThrow();
    }
});

test("one body can't keep the server busy, nor can many", async () => {
  const o = await oyuncu();
  const yukle = (durum: object) =>
    iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, ...durum } as Durum }));
  const listeler = (n: number) => ({ q: Array.from({ length: n }, () => Array.from({ length: 150 }, () => [])) });
  expect([(await yukle(listeler(900))).kod, (await yukle(listeler(60))).kod]).toEqual([413, 400]);
  /** As it comes from a phone, and in pieces without a length, as some proxies pass it on. */
  const sikismis = async (metin: string, boy: number) => {
    const headers = { authorization: `Bearer ${o.anahtar}`, "content-encoding": "gzip", "x-bv-boy": `${boy}` };
    const kodlar: number[] = [];
    for (const body of [gzipSync(metin), new Blob([gzipSync(metin)]).stream()])
      kodlar.push((await deneme.al("/kale", { method: "PUT", headers, body, ...{ duplex: "half" } })).status);
    return kodlar;
  };
  const uzun = `{"x":"${"x".repeat(2e6)}"}`;
  expect([await sikismis(uzun, 3e6), await sikismis(uzun, 9000)], "two megabytes in two kilobytes").toEqual([
    [413, 413],
    [400, 400],
  ]);
  expect(await sikismis(JSON.stringify(paket(o)), 1e5)).toEqual([200, 200]);
  const bitmeyen = new ReadableStream({ start: (akis) => akis.enqueue(new Uint8Array(9000)) });
  const yabanci = await deneme.al("/kale", { method: "PUT", body: bitmeyen, ...{ duplex: "half" } });
  expect(yabanci.status, "nobody's castle is not waited for").toBe(401);
  const postasi = Array.from({ length: 60 }, () => o.kale.durum!.posta![0]!);
  expect((await yukle({ posta: postasi })).kod).toBe(200);
  const d = structuredClone(o.kale.durum!) as Durum; // lost a thousand times, and opened no chest
  for (let i = 0; i < 1000; i++)
    BV.olayUygula(d, { id: i, tip: "savunma", delta: { telafi: { i, dem: 5, ate: 5, hiz: 0 } } });
  expect((await yukle(d)).kod).toBe(200);
  expect(d.telafiP!.reduce((t, { dem }) => t + dem, 0)).toBe(5000);
  for (d.kale = 50; !BV.tuzakKur(d, "ok", 100); ); // work for days, by the hundred
  d.tuzakQ!.shift();
  for (let i = 0; i < 50; i++) BV.tuzakOnar(Object.assign(d, { tuzakHasar: { ok: 1 } }), "ok");
  expect(() => paketDenetle({ durum: d })).not.toThrow();

  vi.useFakeTimers({ toFake: ["Date"] });
  const al = (n: number) => () => butceden("deneme", n, 100, 60_000);
  for (const n of [60, 40]) expect(al(n)).not.toThrow();
  expect(al(1)).toThrow("Çok sık");
  vi.advanceTimersByTime(30_000);
  expect(al(49)).not.toThrow();
  expect(al(20)).toThrow("Çok sık");

  // Guesses of the same moment stay counted when the right password takes its own call back.
  const say = () => sinirla("deneme", 3, 60_000);
  const [geriAl] = [say(), say(), say()];
  geriAl!();
  expect(say).not.toThrow();
  expect(say).toThrow("Çok sık");
  vi.useRealTimers();
});

test("guests of one address share the server's time, and the thousands behind a mobile carrier's don't pay for them", () => {
  let id = 1e9;
  const gelen = (kisi: number, gun: number, adres: string) => {
    const olusturma = Date.now() - gun * GUN - 1;
    for (const son = id + kisi; id < son; id++) vakitAyir({ id, olusturma } as Oyuncu, adres, 60);
  };
  expect(() => gelen(100, 0, "operatör")).toThrow("Çok sık");
  gelen(5000, 1, "operatör");
  gelen(1, 0, "başkası");
});

test("a made-up castle plays on, but sends nobody against others until the staff has looked", async () => {
  const [o, hedef, yonetici] = [await oyuncu(), await oyuncu(), await oyuncu()];
  vi.stubEnv("YONETICI", String(yonetici.id));
  const sifre = { sifre: "ikinci-şifre", hatirla: true };
  const cihaz = (await iste("POST /yon2/kur", yonetici.anahtar, sifre)).y.anahtar;
  const ordu = { koc: 1e9, ari: 1e9, at: 1e9, gergedan: 1e9, karinca: 0 };
  const yalan = paket(o, { durum: { ...o.kale.durum!, kale: 100, suru: ordu, kalkan: 1e14 } });
  const saldir = () =>
    iste("POST /sefer", o.anahtar, { ...yalan, tur: "saldiri", hedefId: hedef.id, ordu, dostlu: false });
  const incelemede = { hata: expect.stringContaining("yönetim bakana kadar") };
  expect((await saldir()).y).toEqual(incelemede);
  expect((await iste("PUT /kale", o.anahtar, yalan)).kod).toBe(200);
  const toplu = { ...yalan, hedefId: hedef.id, kisi: 3, dk: 1, ordu, dostlu: false };
  expect((await iste("POST /toplu/ac", o.anahtar, toplu)).y).toEqual(incelemede);
  expect((await iste("GET /ben", o.anahtar)).y.kale.durum).toMatchObject({ kale: 100, suru: ordu });

  // What others meet of it is no more than the game has.
  const { sv, dt } = (await iste(`GET /kale/ozet?id=${o.id}`)).y;
  expect([sv, dt]).toEqual([50, 0]);
  const { ilk } = (await iste("GET /siralama", hedef.anahtar)).y;
  expect(ilk.map((s: { id: number }) => s.id)).not.toContain(o.id);
  const { y } = await iste(`GET /yonetim/oyuncu-detay?id=${o.id}`, yonetici.anahtar, undefined, cihaz);
  expect(y.ordu.koc).toBe(11 * BV.KISLA_KAP);

  const supheler = async () =>
    (await iste("GET /yonetim/suphe", yonetici.anahtar, undefined, cihaz)).y.durdurulan.map(
      (s: { hesapId: number }) => s.hesapId,
    );
  expect(await supheler()).toEqual([o.id]);
  const kaldir = () => iste("POST /yonetim/suphe-kaldir", yonetici.anahtar, { hedefId: o.id }, cihaz);
  expect([(await kaldir()).kod, (await kaldir()).kod, await supheler()]).toEqual([200, 409, []]);
  expect((await saldir()).kod).toBe(200);
});

test("neither guests without an army nor a made-up one take an event away from the others", async () => {
  const [yonetici, o, yalanci] = [await oyuncu(), await oyuncu(), await oyuncu()];
  vi.stubEnv("YONETICI", String(yonetici.id));
  const cihaz = (await iste("POST /yon2/kur", yonetici.anahtar, { sifre: "ikinci-şifre" })).y.anahtar;
  const baslat = (yol: string, ek: object) =>
    iste(`POST /yonetim/${yol}`, yonetici.anahtar, { saat: 2, elmas: 10, ...ek }, cihaz);
  const hediye = { sv: 12, oran: 100, sinir: 3, kisiHak: 1 };
  for (let i = 0; i < 2; i++) await baslat("yaratik-etk", hediye);
  await baslat("etkinlik", { gorsel: "cerber", ad: "Kerberos", x: 700, y: 420, hak: 5 });
  const [{ id }] = (await iste("GET /harita/etkinlik")).y.etkinlikler;
  const ordu = { koc: 1e9, ari: 1e9, at: 1e9, gergedan: 1e9, karinca: 0 };
  await iste(
    "PUT /kale",
    yalanci.anahtar,
    paket(yalanci, { durum: { ...yalanci.kale.durum!, kale: 100, suru: ordu } }),
  );
  const misafir = (await iste("POST /hesap/yeni")).y.anahtar;
  const avla = async (kim: string) =>
    !!(await iste("POST /kazanc", kim, { tur: "yaratik", sv: 12, ordu: {} })).y.hediye;
  const vur = async (kim: string) => (await iste("POST /etkinlik/saldir", kim, { id, ordu: { koc: 50 } })).kod;
  const kimler = [misafir, yalanci.anahtar, o.anahtar];
  expect([await Promise.all(kimler.map(avla)), await vur(yalanci.anahtar), await vur(o.anahtar)]).toEqual([
    [false, false, true],
    403,
    200,
  ]);
  const gelen = (await olaylar(o.anahtar)).filter(({ posta }) => posta?.baslik === "🎁 Yaratık hediyesi");
  expect([gelen.length, await avla(o.anahtar)], "one of each event for these creatures").toEqual([2, false]);
});

test("who has no castle on the map is neither heard nor seen", async () => {
  const { anahtar } = (await iste("POST /hesap/yeni")).y;
  const o = await oyuncu();
  const yol = { x0: 100, y0: 100, x1: 200, y1: 100, sure: 60, tur: "savas", n: 9 };
  const isler: [string, object][] = [
    ["POST /yuruyus", yol],
    ["POST /sohbet", { kanal: "genel", yazi: "Selam" }],
    ["POST /mesaj", { kimeId: o.id, yazi: "Selam" }],
    ["POST /takip", { id: o.id, ac: true }],
    ["POST /ittifak/ses-genel/gir", {}],
    ["POST /toplama/basla", { mx: 900, my: 500, sv: 1, tur: 0, miktar: 20, sure: 3600, yol: 5, ordu: { koc: 1 } }],
  ];
  for (const [is, govde] of isler) expect((await iste(is, anahtar, govde)).kod, is).toBe(409);
});

test("an army is announced on a way from or to its own castle", async () => {
  const o = await oyuncu();
  const { x, y } = o.kale as { x: number; y: number };
  const duyur = async ([x0, y0, x1, y1]: number[]) =>
    (await iste("POST /yuruyus", o.anahtar, { x0, y0, x1, y1, sure: 60, tur: "savas", n: 9 })).kod;
  const yollar = [
    [x, y, x + 90, y],
    [x + 30, y + 1, x + 90, y], // hurried on its way: it goes on from where it is
    [x + 90, y - 50, x, y],
    [x + 90, y + 50, x + 90, y],
    [x - 40, y, x + 90, y],
  ];
  expect(await Promise.all(yollar.map(duyur))).toEqual([200, 200, 200, 409, 409]);
});

test("a clock that is turned trains nobody", async () => {
  const [o, hedef] = [await oyuncu("orta"), await oyuncu()];
  const d = o.kale.durum!;
  const adet = BV.KISLA_KAP * (d.bina.koc ?? 1);
  const yukle = (kac: number, saat: number) => {
    const kuyruk = { koc: { adet, bas: Date.now(), bitis: Date.now() + 10 * SAAT } };
    const durum = { ...d, suru: { ...d.suru, koc: d.suru.koc + kac * adet }, kuyruk, kalkan: 0 };
    return iste("PUT /kale", o.anahtar, paket(o, { durum, saat }));
  };
  for (let kac = 0; kac < 5; kac++) for (const ileri of [0, 11 * SAAT]) await yukle(kac, Date.now() + ileri);
  const sefer = { tur: "saldiri", hedefId: hedef.id, ordu: { koc: 9 }, dostlu: false };
  const { y } = await iste("POST /sefer", o.anahtar, { ...paket(o), ...sefer });
  expect(y.hata).toContain("yönetim bakana kadar");
});

test("a clock that is turned brings no old shield back, and makes none longer or shorter", async () => {
  const o = await oyuncu("zengin");
  let bitis = 0;
  const yukle = async (kalkan: number, ileri: number) => {
    const durum = { ...o.kale.durum!, kalkan };
    const { y } = await iste("PUT /kale", o.anahtar, paket(o, { durum, saat: Date.now() + ileri }));
    const { kalkanli } = (await iste(`GET /kale/ozet?id=${o.id}`)).y;
    bitis = y.duzelt?.ek.kalkan;
    return [!!kalkanli, bitis && Math.round((bitis - Date.now()) / SAAT)];
  };
  const { kalkan } = o.kale.durum!; // from before its end was noted
  expect(await yukle(kalkan!, GUN)).toEqual([true, undefined]);
  const dun = Date.now() - 24 * SAAT;
  expect([await yukle(dun, 0), await yukle(dun, -30 * GUN)]).toEqual([
    [false, undefined],
    [false, undefined],
  ]);
  const seneye = Date.now() + 365 * GUN + 2 * SAAT; // a shield for two hours, used on a phone that is a year ahead
  expect([await yukle(seneye, 365 * GUN), await yukle(seneye, 0)]).toEqual([
    [true, undefined],
    [true, 2],
  ]);
  expect(await yukle(bitis, GUN)).toEqual([true, undefined]); // the phone holds the server's end now
});

test("mines are not emptied in a moment by somebody who says that he has paid for their time", async () => {
  const o = await oyuncu("zengin");
  const ordu = { karinca: 90_000 };
  const { sure, hedefMiktar } = BV.toplamaHesap({ tur: 0, sv: 8 }, ordu, false, durumTamamla(o.kale.durum!));
  const maden = { my: 20, tur: 0, sv: 8, ordu, dostlu: false, sure: Math.round(sure), miktar: hedefMiktar };
  for (let m = 0; m < 6; m++) {
    const { id } = (await iste("POST /toplama/basla", o.anahtar, { ...maden, mx: 20 * m, yol: 1, oto: 1, varildi: 1 }))
      .y;
    for (const gec of [0, 0, 1e9, 1e9]) await iste("POST /toplama/kisalt", o.anahtar, { id, kalan: 0, gec });
    await iste("POST /toplama/bitir", o.anahtar, { id, miktar: 1e9, odul: 1 });
  }
  const gelen = (await olaylar(o.anahtar)).reduce((t, { delta }) => t + (delta?.dem ?? 0), 0);
  expect(gelen).toBeLessThan(2 * hedefMiktar);
});

test("help is for jobs that the castle holds, once for each", async () => {
  const [a, b, c] = [await oyuncu(), await oyuncu(), await oyuncu()];
  await iste("POST /ittifak/kur", b.anahtar, { ad: "Yardımlaşanlar", kisa: "YRD" });
  const { liste } = (await iste("GET /ittifak", a.anahtar)).y;
  const katil = (o: HazirOyuncu) => iste("POST /ittifak/katil", o.anahtar, { id: liste[0].id });
  const yardimEt = async () => {
    const { adet, dem } = (await iste("POST /yardim/et", b.anahtar, {})).y;
    return dem && adet;
  };
  const yukle = (o: HazirOyuncu, ek: object) =>
    iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, ...ek } }));
  /** His castle comes, and his phone asks for a job in it. */
  const yardim = async (tur: string, kod: string, durum: object = {}) => {
    await yukle(a, durum);
    const govde = { ...paket(a, { durum: { ...a.kale.durum!, ...durum } }), tur, kod, toplamSn: 900, kalanSn: 900 };
    await iste("POST /yardim/iste", a.anahtar, govde);
    return yardimEt();
  };
  const bitis = Date.now() + 900_000;
  const { bina, suru } = a.kale.durum!;
  await katil(a);
  expect(await yardimEt(), "a building and a training run already when he joins").toBe(2);
  expect([await yardim("insaat", "koc"), await yardim("egitim", "at")]).toEqual([0, 0]);
  const uydurma = { insaat: [{ kod: "uydurma", bitis }], arQ: { uydurma: { bitis } }, kuyruk: { uydurma: { bitis } } };
  expect([await yardim("insaat", "kale"), await yardim("arastirma", "uydurma", uydurma)]).toEqual([0, 0]);
  await iste("POST /ittifak/ayril", a.anahtar);
  await katil(a);
  expect(await yardim("insaat", "koc"), "nor does a new membership bring more").toBe(0);
  // It is told to have ended and to have begun again: only a risen level shows that.
  const [ayni, sonraki] = [{ insaat: [{ kod: "koc", bitis }] }, { bina: { ...bina, koc: bina.koc! + 1 } }];
  expect([await yardim("insaat", "koc", ayni), await yardim("insaat", "koc", { ...ayni, ...sonraki })]).toEqual([0, 1]);
  const egitim = (bas: number) => ({ kuyruk: { at: { adet: 900, bas, bitis: bitis + 9e6 } } });
  expect(await yardim("egitim", "at", egitim(1))).toBe(0);
  const olenli = { ...egitim(2), suru: { ...suru, at: suru.at + 800 } };
  expect(await yardim("egitim", "at", olenli), "he has hurried the first, and some fell meanwhile").toBe(1);
  expect(await yardim("egitim", "at", egitim(2)), "some of them have fallen").toBe(0);
  const tek = { kuyruk: { koc: { adet: 1, bas: 1, bitis: bitis + 9e6 } } };
  expect(await yardim("egitim", "koc", tek), "one soldier, said to take hours").toBe(0);
  const yalan = { ...egitim(3), suru: { ...suru, at: 900_000 } };
  expect(await yardim("egitim", "at", yalan), "a made-up castle brings its friends nothing").toBe(0);

  await katil(c);
  await yardimEt();
  const depo = { insaat: [{ kod: "depo", bitis }] };
  await yukle(c, depo);
  expect(await yardimEt(), "he begins a job, and leaves before his phone can ask").toBe(1);
  await yukle(c, { insaat: [{ kod: "kale", bitis }] });
  await yukle(c, { insaat: [], kale: c.kale.durum!.kale + 1 });
  expect(await yardimEt(), "he has finished it with speed-ups").toBe(0);
});

test("names hold nothing that can't be seen, and nobody is called like the management", async () => {
  const adi = async (o: HazirOyuncu, kaleAd: string) => {
    await iste("PUT /kale", o.anahtar, paket(o, { durum: { ...o.kale.durum!, kaleAd } }));
    return (await iste("GET /harita/kaleler", o.anahtar)).y.kaleler.find((k: { id: number }) => k.id === o.id).ad;
  };
  const o = await oyuncu();
  const adlar = {
    "\u202eavO\u200b": "avO",
    "\u3164 \u2800\ufe0f": "",
    Yönetim: "",
    "Y.ÖNETIM": "",
    "Yön <3": "Yön 3",
  };
  for (const [yazilan, gorunen] of Object.entries(adlar)) {
    await new Promise((tamam) => setTimeout(tamam, 1100)); // the list is made once a second
    expect(await adi(o, yazilan)).toBe(gorunen);
  }
  expect((await iste("POST /ittifak/kur", o.anahtar, { ad: "Yönetim", kisa: "ABC" })).kod).toBe(409);
});
