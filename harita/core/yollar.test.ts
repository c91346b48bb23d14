import { beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { sahne } from "./test-ekrani";
import { yeniDurum } from "./yeni-durum";

let s: ReturnType<typeof sahne>;
beforeEach(() => {
  s = sahne();
  s.yaz("brenvald_hesap", { id: 7, anahtar: "a" });
  s.yaz("brenvald_kale", { dem: 5 });
});

it("sends the player's state only where something starts, and the call's own fields win", async () => {
  s.sunucu["POST /toplu/ayril"] = () => ({});
  s.sunucu["POST /toplu/katil"] = () => ({});
  const BV = await s.ac();
  await BV.topluSunucu("ayril", { id: 3 });
  await BV.topluSunucu("katil", { id: 3, ordu: { koc: 1 }, x: 9 } as never);
  expect(s.gidenler("POST /toplu/ayril")[0]!.govde).toEqual({ id: 3, ik: expect.any(String) });
  expect(s.gidenler("POST /toplu/katil")[0]!.govde).toMatchObject({ id: 3, x: 9, durum: { dem: 5 } });
});

it("answers a screen's first questions from those sent ahead, once, and never from before the player did something", async () => {
  s.sunucu["GET /ada"] = () => ({ us: 0, adalar: [] });
  s.sunucu["POST /toplu/ayril"] = () => ({});
  const BV = await s.ac();
  const { onceSor } = await import("./baglanti");
  const sorulan = () => s.gidenler("GET /ada").length;
  onceSor(["/ada", "/harita/adalar"]);
  expect(await BV.adaDurum()).toMatchObject({ us: 0 });
  expect(sorulan()).toBe(1);
  await BV.adaDurum();
  expect(sorulan()).toBe(2);

  onceSor(["/ada"]);
  await BV.topluSunucu("ayril", { id: 3 });
  await BV.adaDurum();
  expect(sorulan()).toBe(4);

  s.sunucu["GET /harita/adalar"] = () => ({ adalar: [] }); // its first answer got lost
  expect(await BV.adaListe()).toEqual({ adalar: [] });
});

it("asks again for a lost answer under the same key, until the player has seen what became of it", async () => {
  const BV = await s.ac();
  const yukselt = () => BV.ciftlikYukselt(3).catch(() => {});
  await yukselt(); // no connection
  await yukselt();
  s.sunucu["POST /ciftlik/yukselt"] = () => "<h1>Otel Wi-Fi</h1>";
  await yukselt(); // goes again with cookies
  s.sunucu["POST /ciftlik/yukselt"] = () => ({ http: 402, hata: "Kaynak yetmiyor" });
  await yukselt();
  await yukselt(); // a refusal was an answer: this is another wish
  s.sunucu["POST /ciftlik/yukselt"] = () => ({ http: 429, hata: "Çok sık" });
  await yukselt(); // it decides nothing, also not about requests before it
  delete s.sunucu["POST /ciftlik/yukselt"];
  await Promise.all([yukselt(), yukselt()]);
  await Promise.all([yukselt(), yukselt()]);
  await new Promise((r) => setTimeout(r, 2));
  s.sunucu["GET /ciftlik"] = () => ({ binalar: [] });
  await BV.ciftlikDurum();
  await yukselt();
  const ikler = s.gidenler("POST /ciftlik/yukselt").map((i) => i.govde!.ik);
  expect(ikler.map((ik) => ikler.indexOf(ik))).toEqual([0, 0, 0, 0, 0, 5, 6, 6, 8, 8, 6, 11]);
});

it("tries to log in are one wish until the player is in, whichever way he takes", async () => {
  const eposta = "ben@ornek.test";
  vi.stubGlobal("BrenvaldApp", { googleGiris: () => queueMicrotask(() => window.bvGoogleSonuc!("jeton")) });
  const gir = async () => (await s.ac()).hesapGiris(eposta, "gizli-1").catch(() => {});
  await gir();
  await gir(); // on a new page
  await (await s.ac()).googleKaydol(undefined, true).catch(() => {});
  s.sunucu["POST /hesap/giris"] = () => ({ id: 8, anahtar: "b", eposta });
  await gir();
  await gir();
  const dilekler = [...s.gidenler("POST /hesap/google"), ...s.gidenler("POST /hesap/giris")].map((i) => i.govde!.dilek);
  expect(dilekler.map((d) => dilekler.indexOf(d))).toEqual([0, 0, 0, 0, 4]);
});

it("tells of a gathering in its order, also when the page was closed before the server could be reached", async () => {
  const ilk = await s.ac();
  await ilk.toplamaKisalt(4, 60);
  await ilk.toplamaBitir(4, 500, true);
  const madende = () => s.istekler.filter(({ yol }) => yol.startsWith("POST /toplama/"));
  expect(new Set(madende().map(({ yol }) => yol))).toEqual(new Set(["POST /toplama/kisalt"]));

  s.istekler.length = 0;
  vi.setSystemTime(Date.now() + 3_600_000);
  onTestFinished(() => void vi.useRealTimers());
  for (const yol of ["POST /toplama/kisalt", "POST /toplama/bitir"]) s.sunucu[yol] = () => ({});
  const BV = await s.ac();
  await Promise.all([BV.kazancBekleyen(), BV.kazancBekleyen()]);
  expect(madende()).toMatchObject([
    { yol: "POST /toplama/kisalt", govde: { id: 4, kalan: 60, gec: 3600 } },
    { yol: "POST /toplama/bitir", govde: { id: 4, miktar: 500, odul: 1 } },
  ]);
});

it("takes a price that comes along with the reply before the caller goes on; what is missing is owed", async () => {
  const bedel = (id: number, dem: number) => ({ id, tip: "ciftlik", bedel: true, delta: { dem } });
  s.sunucu["POST /ciftlik/yukselt"] = () => ({ sv: 2, olaylar: [bedel(1, -8)] });
  s.sunucu["GET /olaylar"] = () => ({ olaylar: [bedel(1, -8)] });
  const BV = await s.ac();
  await BV.ciftlikYukselt(3);
  await BV.olayCek();
  expect(s.oku("brenvald_kale")).toMatchObject({ dem: 0, borc: { dem: 3 } });
  const d = BV.yukle();
  d.dem += 10;
  BV.kaydet(d);
  expect([s.oku("brenvald_kale").dem, s.oku("brenvald_kale").borc]).toEqual([7, undefined]);
});

it("tells a castle without a place from a server that does not answer", async () => {
  const BV = await s.ac();
  expect(await BV.sunucuKonum()).toBeNull();
  await expect(BV.sunucuKonumKesin()).rejects.toThrow("Bağlantı yok");
  let kaleler: object[] = [
    { id: "7", x: 0, y: 0 },
    { id: 8, x: 1, y: 1 },
  ];
  s.sunucu["GET /harita/kaleler"] = () => ({ kaleler });
  expect(await BV.sunucuKonumKesin()).toEqual({ yok: true });
  expect((await BV.gercekKaleler()).map((k) => k.id)).toEqual([8]);
  kaleler = [{ id: 7, x: "3", y: 0 }];
  expect(await BV.sunucuKonum()).toEqual({ x: 3, y: 0 });
  expect(await BV.sunucuSeferIptal(4)).toEqual({ tamam: false, hata: "Bağlantı yok" });
  s.sunucu["POST /sefer/iptal"] = () => new Response("", { status: 502 }); // of a proxy, while the server starts anew
  expect(await BV.sunucuSeferIptal(4)).toEqual({ tamam: false, hata: "Bağlantı yok" });
});

it("gives no allowance for a sending that comes back on the next day", async () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 23, 59) });
  const BV = await s.ac();
  const d = yeniDurum();
  BV.gonderYaz(d, 1000);
  expect(BV.gonderKalan(d)).toBe(BV.IK.gonder - 1000);
  vi.setSystemTime(new Date(2026, 0, 6, 0, 1));
  BV.gonderYaz(d, -1000);
  expect(BV.gonderKalan(d)).toBe(BV.IK.gonder);
  vi.useRealTimers();
});

it("shows the staff nothing before it is known what became of a deed whose answer got lost, and does it no more", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const BV = await s.ac();
  s.sunucu["POST /yonetim/yasak"] = () => new Promise((_, kop) => setTimeout(kop, 8000, new TypeError("lost")));
  const olan: string[] = [];
  const bak = () =>
    BV.yonetim("oyuncu-detay?id=3").then(
      () => olan.push("bakti"),
      (e: Error) => olan.push(e.message),
    );
  BV.yonetim("yasak", { hedefId: 3, yasak: true, gun: 0 }).catch((e: Error) => olan.push(e.message));
  await vi.advanceTimersByTimeAsync(100);
  s.sunucu["GET /yonetim/oyuncu-detay"] = () => ({});
  void bak();
  await vi.advanceTimersByTimeAsync(60_000);
  void bak();
  s.sunucu["POST /yonetim/yasak"] = ({ govde }) => (govde!.vazgec ? { tamam: false } : {});
  await vi.advanceTimersByTimeAsync(20_000);
  expect(olan).toEqual(["Bağlantı yok", "İşlem yapılamadı", "bakti"]);
});

it("a player who is followed once more is followed, and what was shared in the chat is shared once, also when the first answer had got lost", async () => {
  const BV = await s.ac();
  const dokun = () => Promise.allSettled([BV.takipEt(3, true), BV.sohbetGonder("genel", "Kale 5:7")]);
  await dokun();
  await new Promise((r) => setTimeout(r, 2));
  s.sunucu["GET /takip/durum"] = s.sunucu["GET /sohbet"] = () => ({});
  await Promise.all([BV.takipDurum(3), BV.sohbetAl()]);
  await dokun();
  const dilekler = (yol: string) => new Set(s.gidenler(yol).map((i) => i.govde!.ik)).size;
  expect([dilekler("POST /takip"), dilekler("POST /sohbet")]).toEqual([2, 1]);
});

it("a gift that waits for the line is the same for who opens its window anew, finds none there and gives it again", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const BV = await s.ac();
  const ver = () => BV.hediyeGonder(3, 5000, "genel").catch((e: Error) => e.message);
  const verilen = () => new Set(s.gidenler("POST /hediye/gonder").map((i) => `${i.anahtar} ${i.govde!.ik}`)).size;
  const ilk = ver();
  await vi.advanceTimersByTimeAsync(5000);
  expect(await ver()).toBe("Bağlantı yok: yanıt bekleniyor");
  s.sunucu["POST /hediye/gonder"] = () => ({});
  s.sunucu["GET /olaylar"] = () => new Promise((gelir) => setTimeout(gelir, 12_000, { olaylar: [] }));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await ver(), "given, but its price is still to come").toBe("Bağlantı yok: yanıt bekleniyor");
  await vi.advanceTimersByTimeAsync(10_000);
  delete s.sunucu["GET /olaylar"];
  expect([await ilk, verilen()]).toEqual([{}, 1]);
  expect([await Promise.all([ver(), ver()]), verilen()], "a double tap on a good line").toEqual([[{}, {}], 3]);

  delete s.sunucu["POST /hediye/gonder"];
  const giden = ver();
  await vi.advanceTimersByTimeAsync(1500);
  s.yaz("brenvald_hesap", { id: 2, anahtar: "baska" }); // in another tab
  await vi.advanceTimersByTimeAsync(10_000);
  expect([await giden, verilen()], "nobody else gives it").toEqual(["Bağlantı yok", 4]);
});
