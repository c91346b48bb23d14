// The neighbours: they visit who is there, fight beside him, and leave him alone while he is away.
import Database from "libsql";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { savasSonucu } from "../../harita/core/sefer-sonuc";
import type { OzelMesaj, SohbetMesaji } from "../../harita/core/sozlesme";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { koor } from "../../harita/map/dunya/koordinat";
import { Deneme, paket } from "../deneme";
import { Dunya } from "../dunya";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { vadeKur } from "../saat";
import { madenler } from "../yeryuzu/arazi";
import { etkinlikToplusu } from "../yeryuzu/etkinlik";
import { toplamaDoldu } from "../yeryuzu/toplama";
import { yerlestir } from "../yeryuzu/yer";
import { botOrdusu } from "./botlar";
import { demoKur } from "./demo";
import { demoTuru } from "./demo-tur";

const deneme = new Deneme(1);
const { iste, olaylar, oyuncu } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(async () => {
  process.env.HIZLI = "1000";
  await deneme.ac();
});
afterEach(async () => {
  vi.useRealTimers();
  await deneme.kapat();
});

test("somebody who plays is attacked by an army that he beats; nobody touches him over a weekend", () => {
  const dunya = new Dunya(`${deneme.klasor}/hafta-sonu.db`);
  const vadeler = vadeKur(dunya);
  const bas = Date.now();
  const h = dunya.islem(() => {
    demoKur(dunya, 1);
    const o = dunya.oyuncuAc();
    dunya.kaleler.set(o.id, { ...yeniDurum(), kale: 9, suru: botOrdusu(9) });
    yerlestir(dunya, o);
    dunya.ozetle(o);
    return o;
  });
  vi.useFakeTimers({ toFake: ["Date"] });
  const gecir = (dk: number, oynuyor: boolean) => {
    for (let i = 0; i < dk; i++) {
      vi.setSystemTime(Date.now() + 60_000);
      if (oynuyor) dunya.gorundu(h);
      dunya.islem(() => demoTuru(dunya));
      vadeler();
    }
    return (dunya.olaylar.get(h.id) ?? []).map(({ tip, posta }) => [
      tip,
      posta?.veri?.tip === "savunma" ? posta.veri.kazandi : undefined,
    ]);
  };
  vi.setSystemTime(bas);
  expect(gecir(30, true)).toEqual([
    ["gozetlendi", undefined],
    ["savunma", true],
  ]);
  expect(gecir(48 * 60, false).length).toBe(2);
  dunya.kapat();
});

test("neighbours dig where every phone shows a mine, and leave it full", () => {
  const dunya = new Dunya(`${deneme.klasor}/maden.db`);
  dunya.islem(() => {
    demoKur(dunya, 1);
    for (let i = 0; i < 60; i++) demoTuru(dunya);
  });
  const yerleri = madenler().map(({ o }) => koor(o).join());
  const kazilan = [...dunya.toplamalar.values()].map(({ mx, my }) => `${mx},${my}`);
  expect(kazilan.length).toBeGreaterThan(0);
  expect(yerleri).toEqual(expect.arrayContaining(kazilan));
  dunya.islem(() => {
    for (const t of dunya.toplamalar.values()) toplamaDoldu(dunya, t);
  });
  expect([dunya.toplamalar.size, dunya.alinanlar.size]).toEqual([0, 0]);
  dunya.kapat();
});

test("the chat has a line of every kind before anybody comes, and whoever reads it opens its report", async () => {
  const o = await oyuncu("orta");
  const { genel } = (await iste("GET /sohbet", o.anahtar)).y as { genel: SohbetMesaji[] };
  expect(new Set(genel.map(({ ek }) => Object.keys(ek ?? { yazi: 1 })[0]))).toEqual(
    new Set(["yazi", "rapor", "toplu", "isaret", "hediye"]),
  );
  const { rapor } = genel.map(({ ek }) => ek).find((ek) => ek && "rapor" in ek) as { rapor: { id: number } };
  expect((await iste(`GET /rapor?id=${rapor.id}`, o.anahtar)).y.rapor).toMatchObject({ ben: false, sahip: "Selim" });
  const { mesajlar } = (await iste("GET /mesaj", o.anahtar)).y as { mesajlar: OzelMesaj[] };
  expect([...new Set(mesajlar.map(({ ad }) => ad))]).toEqual(["Selim", expect.stringMatching(/^Selim #\d+$/)]);
});

test("a rally ends for all its members with the same battle", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("zengin")];
  const { kaleler } = (await iste("GET /harita/kaleler")).y;
  const hedef = kaleler.find((k: { ittifak: string; sv: number }) => k.ittifak === "ASL" && k.sv > 5);
  const tatilde = kaleler.find((k: { tatil: boolean }) => k.tatil).id;
  for (const tur of ["saldiri", "gozcu"]) {
    const istek = { ...paket(a), hedefId: tatilde, tur, ordu: { koc: 9 }, dostlu: false, koor: "" };
    expect((await iste("POST /sefer", a.anahtar, istek)).y.hata).toBe("Bu kale tatil modunda");
  }
  const kalkansiz = (o: HazirOyuncu) => paket(o, { durum: { ...o.kale.durum!, kalkan: 0 } });
  const istek = { ...kalkansiz(a), hedefId: hedef.id, kisi: 10, dk: 7, ordu: { koc: 9000 }, dostlu: true, koor: "" };
  process.env.HIZLI = "200"; // two seconds until it sets off
  const { id } = (await iste("POST /toplu/ac", a.anahtar, istek)).y;
  expect((await iste("POST /toplu/katil", b.anahtar, { ...kalkansiz(b), id, ordu: { at: 500 } })).y.ordu).toEqual({
    at: 500,
  });
  const toplusu = async (o: HazirOyuncu) =>
    (await iste("GET /toplu", o.anahtar)).y.liste.find((t: { id: number }) => t.id === id);
  expect(await toplusu(b)).toMatchObject({ durum: "bekliyor", ben: true, asker: 9500 });
  await vi.waitFor(async () => expect(await olaylar(b.anahtar)).toHaveLength(1), { timeout: 15_000, interval: 200 });
  const [[ona], [buna]] = [await olaylar(a.anahtar), await olaylar(b.anahtar)];
  expect([ona!.tip, buna!.tip, buna!.sefer]).toEqual(["saldiri", "saldiri", undefined]);
  const liste = savasSonucu(ona!)!.topluListe!;
  expect(liste.length).toBeGreaterThan(1);
  expect(savasSonucu(buna!)!.topluListe).toEqual(liste);
  expect(await toplusu(a)).toBeUndefined();
});

test("a mine belongs to one army, and pays once, also over a restart", async () => {
  const [a, b] = [await oyuncu("orta"), await oyuncu("orta")];
  const yatak = { mx: 10.4, my: 20.2, tur: 0, sv: 1, ordu: { karinca: 10 }, sure: 3, miktar: 500, oto: 1, varildi: 1 };
  const { id } = (await iste("POST /toplama/basla", a.anahtar, yatak)).y;
  expect((await iste("POST /toplama/basla", b.anahtar, { ...yatak, mx: 10 })).y.hata).toContain("başka bir oyuncu");
  await deneme.kapat();
  await deneme.ac();
  await vi.waitFor(async () => expect(await olaylar(a.anahtar)).toHaveLength(1), { timeout: 9000, interval: 200 });
  await iste("POST /toplama/bitir", a.anahtar, { id, miktar: 500, odul: 1 });
  const [olay, ...baska] = await olaylar(a.anahtar);
  expect([olay, baska]).toMatchObject([{ toplamaId: id }, []]);
  expect((await iste("GET /harita/toplamalar")).y.kalan).toMatchObject([{ alinan: olay!.delta!.dem }]);
});

test("who takes a tower stays and tears it down, until he is called back", async () => {
  const o = await oyuncu("zengin");
  const istek = { ...paket(o), hedefId: 0, tur: "kule", kule: "ASL", ordu: { koc: 90_000 }, dostlu: true, koor: "" };
  const { id } = (await iste("POST /sefer", o.anahtar, istek)).y;
  const isgal = () => olaylar(o.anahtar).then((l) => l.find((x) => x.sefer === id));
  await vi.waitFor(async () => expect(await isgal()).toBeDefined(), { timeout: 9000, interval: 200 });
  expect(await isgal()).toMatchObject({ tip: "kuleIsgal", posta: { veri: { yikimDk: 360 } } });
  const kule = async () =>
    (await iste("GET /harita/kuleler")).y.kuleler.find((k: { etiket: string }) => k.etiket === "ASL");
  expect(await kule()).toMatchObject({ yikim: true, kus: ["KRT"] });
  expect((await iste("GET /destek", o.anahtar)).y.giden).toMatchObject([{ seferId: id, kule: "ASL", kusatma: true }]);
  await iste("POST /destek/geri", o.anahtar, { seferId: id });
  expect([(await kule()).yikim, (await iste("GET /destek", o.anahtar)).y.giden]).toEqual([false, []]);
});

test("a monster that fell pays its conquerors once, whoever else was still to come", async () => {
  const degistir = async (is: (d: Dunya) => void) => {
    await deneme.kapat();
    const dunya = new Dunya(deneme.dosya, true);
    dunya.islem(() => is(dunya));
    dunya.kapat();
    await deneme.ac();
  };
  const [a, b, uyuyan, gec] = [await oyuncu("zengin"), await oyuncu("zengin"), await oyuncu("zengin"), await oyuncu()];
  await degistir(demoTuru);
  const canavarlar = async () => (await iste("GET /harita/etkinlik")).y.etkinlikler;
  const [{ id, can, x: x1, y: y1 }, { id: oteki }] = await canavarlar();
  for (const [{ anahtar, kale }, sure] of [
    [a, 5],
    [a, 50],
    ...[90, 91, 92, 93, 5, 6].map((sn) => [uyuyan, sn] as const), // four are hurried, two of them in time
    [gec, 50],
  ] as const)
    await iste("POST /yuruyus", anahtar, { x0: kale.x, y0: kale.y, x1, y1, sure, tur: "canavar", n: 9 });
  vi.setSystemTime(Date.now() + 9000);
  await iste("POST /etkinlik/toplu", b.anahtar, { id, dk: 2, tid: 0, ordu: { at: 90 } });
  await degistir((d) => d.etkinlikler.set(id, { ...d.etkinlikler.get(id)!, hasar: can - 5 }));
  const { y } = await iste("POST /etkinlik/saldir", a.anahtar, { id, ordu: { koc: 1e9 } });
  expect(y).toMatchObject({ olu: true, kalan: 4, komutan: { sv: 40 } });
  await degistir((d) => {
    const e = d.etkinlikler.get(id)!;
    etkinlikToplusu(d, e, e.toplular[0]!.tid);
  });
  const mektuplar = async () => [(await olaylar(a.anahtar)).length, (await olaylar(b.anahtar)).length];
  expect(await mektuplar()).toEqual([2, 1]);
  const ikinci = { dem: 90_000, ate: 75_000, gum: 15_000, elmas: 180, urun: { kep: 3 } };
  expect((await olaylar(b.anahtar))[0]!.delta, "three times all that an attack brings").toEqual(ikinci);
  const vur = async ({ anahtar }: HazirOyuncu) => {
    const { kod } = await iste("POST /etkinlik/saldir", anahtar, { id, ordu: { koc: 50 } });
    return [kod, (await olaylar(anahtar)).length];
  };
  vi.setSystemTime(Date.now() + 99_000);
  const sonra = [await vur(uyuyan), await vur(uyuyan), await vur(uyuyan), await vur(gec), await vur(a)];
  expect(sonra, "two of his armies were there before it fell, and no others").toEqual([
    [200, 2],
    [200, 3],
    [409, 3],
    [409, 0],
    [409, 2],
  ]);
  expect(await mektuplar()).toEqual([2, 1]);

  // In a rally nobody is the first: each is paid for his hit, and for the victory.
  const katil = (o: HazirOyuncu, dk: number, tid: number) =>
    iste("POST /etkinlik/toplu", o.anahtar, { id: oteki, dk, tid, ordu: { koc: 1e9 } });
  await katil(a, 2, 0);
  const [{ tid }] = (await canavarlar())[0].toplu;
  await katil(b, 0, tid);
  await degistir((d) => etkinlikToplusu(d, d.etkinlikler.get(oteki)!, tid));
  const suren = (await canavarlar()).map((e: { id: number }) => e.id); // a slow machine may have the next one by now
  expect([await mektuplar(), suren.includes(oteki)]).toEqual([[4, 3], false]);
});

test("whoever leaves the game frees who stood with him, and the tower that he besieged", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("zengin")];
  const ada = (await iste("GET /harita/adalar")).y.adalar.find((x: { sahip: number }) => x.sahip === a.id);
  const yolla = (o: HazirOyuncu, govde: object) =>
    iste("POST /sefer", o.anahtar, { ...paket(o), hedefId: 0, dostlu: false, koor: "", ...govde });
  await yolla(a, { tur: "kule", kule: "ASL", ordu: { koc: 90_000 } });
  await yolla(b, { tur: "agar", ada: ada.id, ordu: { at: 90 } });
  const kusatma = async () =>
    (await iste("GET /harita/kuleler")).y.kuleler.find((k: { etiket: string }) => k.etiket === "ASL").yikim;
  const disarda = async () => (await iste("GET /destek", b.anahtar)).y.giden.length;
  await vi.waitFor(async () => expect([await kusatma(), await disarda()]).toEqual([true, 1]), { timeout: 9000 });
  await iste("POST /hesap/sil", a.anahtar, { onay: "SIL" });
  expect([await kusatma(), await disarda()]).toEqual([false, 0]);
  const { at } = b.kale.durum!.suru;
  expect((await yolla(b, { tur: "kule", kule: "ASL", ordu: { at } })).y.ordu).toEqual({ at });
});

test("a newcomer gets no neighbour's number, however long the server was closed", async () => {
  const yeni = async (): Promise<number> => (await iste("POST /hesap/yeni", undefined, {})).y.id;
  await yeni();
  await deneme.kapat();
  const db = new Database(deneme.dosya);
  db.exec("update sayac set v = 900000 where k = 'hesap'");
  db.close();
  await deneme.ac();
  expect(await yeni()).toBe(900_041);
});
