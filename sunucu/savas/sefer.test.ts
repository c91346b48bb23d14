// Armies meet: nobody fights with soldiers that he doesn't have, and every march ends once, with the same result for both.

import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ACELE } from "../../harita/core/acele";
import { savasSonucu } from "../../harita/core/sefer-sonuc";
import type { Olay, YerelOrdu } from "../../harita/core/sozlesme";
import type { Durum, GozcuRaporu, SavasRaporu, SavunmaRaporu } from "../../harita/core/tipler";
import { Deneme, paket } from "../deneme";
import { Dunya } from "../dunya";
import { type HazirOyuncu, hazirOyuncu } from "../hesap/oyuncular";
import { BV } from "../kural";
import { paketAl } from "../paket";
import type { IttifakK, Oyuncu } from "../tipler";
import { evdekiler } from "./evde";
import { hedefBul } from "./hedef";
import { dostEvde } from "./saflar";
import { ganimet } from "./savas";
import { seferEkle, yolSuresi } from "./sefer";
import { seferVardi } from "./varis";

const deneme = new Deneme();
const { iste, olaylar, oyuncu } = deneme;
vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(async () => {
  process.env.HIZLI = "1000"; // every way takes a second
  vi.useFakeTimers({ toFake: ["Date"] }); // which does not pass until a test waits for its armies
  await deneme.ac();
  return () => void vi.useRealTimers();
});
afterEach(deneme.kapat);

/** What he is told once the armies have arrived. */
async function varinca(o: HazirOyuncu): Promise<Olay[]> {
  vi.useRealTimers();
  const geldi = async () => {
    const liste = await olaylar(o.anahtar);
    return liste.length > 0 && liste;
  };
  return vi.waitUntil(geldi, { interval: 100, timeout: 20_000 });
}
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

/** His castle moves to a free place nearby, in a spiral: mountains and other castles can be wide in one direction. */
async function yakinaTasin(o: HazirOyuncu, { x, y }: HazirOyuncu["kale"]): Promise<void> {
  for (let i = 0, konum: unknown = true; konum; i++) {
    const yer = { x: Math.round(x! + (5 + i) * Math.cos(i)), y: Math.round(y! + (5 + i) * Math.sin(i)) };
    const yanit = await iste("PUT /kale", o.anahtar, paket(o, yer));
    expect(yanit.kod).toBe(200);
    konum = yanit.y.konum; // his old place: the new one is taken
  }
}

test("an army whose price is back stays at home, also when its request arrives after all", async () => {
  const [a, b] = [await oyuncu("orta"), await oyuncu("orta")];
  const ik = "gec-kalan";
  for (const ek of [{ vazgec: 1 }, {}]) expect((await sefer(a, b, { ik, ...ek })).y.tamam).toBe(false);
  expect((await iste("GET /sefer/giden", a.anahtar)).y.seferler).toEqual([]);
});

test("an attack takes only who is there, and both sides count the same battle", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const { y } = await sefer(a, b);
  expect(y.ordu).toEqual({ koc: 312_000, karinca: 5 });
  expect((await iste("GET /olaylar", b.anahtar)).y.gelen).toMatchObject([{ id: y.id, tur: "saldiri", asker: 312_005 }]);
  expect((await sefer(a, b, { ordu: { koc: 1 } })).y).toEqual({ hata: "Askerlerin kalede değil" });
  const [saldiri] = await varinca(a);
  const [savunma] = await varinca(b);
  expect(saldiri).toMatchObject({ tip: "saldiri", sefer: y.id, delta: { zafer: true } });
  expect(savunma).toMatchObject({ tip: "savunma", delta: { dem: -saldiri!.delta!.dem! } });
  expect(savunma!.delta).not.toHaveProperty("zafer"); // he has attacked nobody
  const rapor = (await iste(`GET /rapor?id=${savunma!.posta!.veri!.raporId}`, b.anahtar)).y.rapor;
  expect(rapor).toMatchObject({ ben: true, veri: { tip: "savunma", A: savasSonucu(saldiri!)!.A } });
  expect((await iste(`GET /rapor?id=${rapor.id}`, a.anahtar)).kod).toBe(403);
});

test("a march is called back or fights, never both, and a restart in the middle changes nothing", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const [ilk, ikinci] = [(await sefer(a, b)).y, (await sefer(a, b, { tur: "gozcu" })).y];
  expect((await iste("POST /sefer/iptal", b.anahtar, { id: ilk.id })).y.tamam).toBe(false);
  expect((await iste("POST /sefer/iptal", a.anahtar, { id: ilk.id })).y).toEqual({ tamam: true });
  await deneme.kapat();
  await deneme.ac();
  expect((await varinca(a)).map(({ tip, sefer: id }) => [tip, id])).toEqual([["gozcu", ikinci.id]]);
  expect((await varinca(b)).map((o) => o.tip)).toEqual(["gozetlendi"]);
  expect((await iste("POST /sefer/iptal", a.anahtar, { id: ikinci.id })).y.tamam).toBe(false);
});

test("an item hurries an army once, whenever the castle is uploaded without it, and whatever phone comes next", async () => {
  process.env.HIZLI = "1";
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const kale = (ohiz: number) =>
    paket(a, { durum: { ...a.kale.durum!, kalkan: 0, elmas: 0, canta: { ...a.kale.durum!.canta, ohiz } } });
  const { id } = (await sefer(a, b, kale(1))).y;
  const hizlandir = async (anahtar = a.anahtar) => (await iste("POST /sefer/hizlandir", anahtar, { id })).y.tamam;
  await iste("PUT /kale", a.anahtar, kale(0));
  expect([await hizlandir(), await hizlandir()]).toEqual([true, false]);

  await iste("PUT /kale", a.anahtar, kale(2));
  expect(await hizlandir()).toBe(true);
  const { anahtar } = (await iste("POST /hesap/giris", undefined, { eposta: a.eposta, sifre: a.sifre })).y;
  await iste("PUT /kale", a.anahtar, { ...kale(1), sira: 1 }); // the old phone's last word
  expect([await hizlandir(anahtar), await hizlandir(anahtar)]).toEqual([true, false]);
});

test("whoever is attacked is told to look at once, and every march that finds nothing writes why", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("zengin")];
  const acele = async () => {
    const yanit = await deneme.al("/takip", { headers: { authorization: `Bearer ${b.anahtar}` } });
    return yanit.headers.get(ACELE);
  };
  const { adalar } = (await iste("GET /harita/adalar")).y;
  const [ada, digeri] = adalar.filter((x: { sahip: number }) => x.sahip === b.id);
  await olaylar(b.anahtar);
  const kalkansiz = { durum: { ...b.kale.durum!, kalkan: 0 } };
  await iste("PUT /kale", b.anahtar, paket(b, kalkansiz));
  expect(await acele()).toBe("0");
  const saldiri = (await sefer(a, b, { ordu: { koc: 9000 } })).y;
  expect(await acele()).toBe("1");
  const { gelen } = (await iste("GET /olaylar", b.anahtar)).y;
  expect([gelen.length, await acele()]).toEqual([1, "0"]);
  // Nobody guards this island: its owner reads what it cost him.
  await sefer(a, b, { tur: "ada", ada: ada.id, ordu: { koc: 9000 } });
  await vi.waitFor(async () => expect(await olaylar(b.anahtar)).toHaveLength(2), { timeout: 9000, interval: 100 });
  const yagma = (await olaylar(b.anahtar)).find((o) => o.posta!.baslik.startsWith("Adan yağmalandı"))!;
  expect(yagma.posta!.veri).toMatchObject({ yer: "ada", adaAd: ada.isim, satir: [], turlar: [] });
  const [, ganimet] = await olaylar(a.anahtar);
  expect(savasSonucu(ganimet!)!.ganimet).toEqual((yagma.posta!.veri as SavunmaRaporu).kayip);

  const ikinci = (await sefer(a, b, { tur: "ada", ada: digeri.id, ordu: { koc: 9000 } })).y;
  await iste("PUT /kale", b.anahtar, paket(b)); // the shield goes up
  vi.setSystemTime(Date.now() + 8 * 3_600_000); // and is over when the server wakes up
  await vi.waitFor(async () => expect(await olaylar(a.anahtar)).toHaveLength(3), { timeout: 9000, interval: 100 });
  expect((await olaylar(a.anahtar)).map((o) => [o.sefer, o.tip])).toEqual([
    [saldiri.id, "saldiri"],
    [expect.any(Number), "saldiri"],
    [ikinci.id, "seferHata"],
  ]);
  expect((await olaylar(a.anahtar))[2]!.posta).toMatchObject({ govde: "Bu adanın kalkanı açık." });
});

test("a rally whose target has raised his shield never sets off: nobody loses his own, and the stone comes back", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  const toplu = { ...paket(a), hedefId: b.id, kisi: 1, dk: 5, ordu: { koc: 9 }, dostlu: false, koor: "" };
  process.env.HIZLI = "150"; // two seconds until it sets off
  expect((await iste("POST /toplu/ac", a.anahtar, toplu)).kod).toBe(200);
  const kalkan = Date.now() + 60_000;
  await iste("PUT /kale", b.anahtar, paket(b, { durum: { ...b.kale.durum!, kalkan } }));
  const sonu = async () => (await olaylar(a.anahtar)).find((o) => o.tip === "seferHata");
  await vi.waitFor(async () => expect(await sonu()).toBeDefined(), { timeout: 9000, interval: 100 });
  expect(await sonu()).toMatchObject({ hata: "Bu kalenin kalkanı açık", delta: { urun: { ttas: 1 } } });
});

test("a rally that is called off says so to its members; one whose target leaves the game makes room for the next", async () => {
  const [a, b, gidecek, kalan] = [await oyuncu("zengin"), await oyuncu("zengin"), await oyuncu(), await oyuncu()];
  await iste("POST /ittifak/kur", a.anahtar, { ad: "Fırtına", kisa: "FRT" });
  await iste("POST /ittifak/katil", b.anahtar, { id: (await iste("GET /ittifak", a.anahtar)).y.ittifak.id });
  process.env.HIZLI = "1";
  await yakinaTasin(b, a.kale); // who lives far away does not arrive in time
  const ac = async (hedef: HazirOyuncu) => {
    const toplu = { ...paket(a), hedefId: hedef.id, kisi: 10, dk: 7, ordu: { koc: 9 }, dostlu: false, koor: "" };
    const { kod, y } = await iste("POST /toplu/ac", a.anahtar, toplu);
    expect([kod, (await iste("POST /toplu/katil", b.anahtar, { ...paket(b), id: y.id, ordu: { at: 5 } })).kod]).toEqual(
      [200, 200],
    );
    return y.id;
  };
  const sonMektup = async (o: HazirOyuncu) => (await olaylar(o.anahtar)).at(-1)?.posta?.govde;
  const id = await ac(gidecek);
  await iste("POST /toplu/iptal", a.anahtar, { id });
  expect([await sonMektup(a), await sonMektup(b)]).toEqual([undefined, "Brenvald iptal edildi."]);
  await ac(gidecek);
  await iste("POST /hesap/sil", gidecek.anahtar, { onay: "SIL" });
  expect([await sonMektup(a), await sonMektup(b)]).toEqual(Array(2).fill("Hedef artık orada değil."));
  await ac(kalan);
});

test("help that comes back does not count against the day's limit: it can be sent again", async () => {
  const [a, b] = [await oyuncu("zengin"), await oyuncu("orta")];
  await iste("POST /ittifak/kur", a.anahtar, { ad: "Kervan", kisa: "KRV" });
  await iste("POST /ittifak/katil", b.anahtar, { id: (await iste("GET /ittifak", a.anahtar)).y.ittifak.id });
  const yolla = () => sefer(a, b, { tur: "yardim", dem: BV.IK.gonder, ate: 0, ordu: { koc: 1 } });
  expect((await yolla()).kod).toBe(200);
  expect((await yolla()).y.hata).toBe("Bugünkü gönderme sınırın doldu");
  await yakinaTasin(b, b.kale); // meanwhile
  expect((await varinca(a))[0]).toMatchObject({ tip: "seferHata", delta: { dem: BV.IK.gonder } });
  expect((await yolla()).kod).toBe(200);
});

test("an island is founded at sea, its castle stays where it is, and its garrison comes from there", async () => {
  await deneme.kapat();
  deneme.dosya = join(deneme.klasor, "ada.db"); // islands that an earlier test left would be in the way
  await deneme.ac();
  const o = await oyuncu("orta");
  const kalesi = async () => (await iste("GET /harita/kaleler")).y.kaleler.find((k: { id: number }) => k.id === o.id);
  const { x, y } = await kalesi();
  const kur = (yer: object) => iste("POST /ada/kur", o.anahtar, { ...paket(o), no: 1, ...yer });
  expect((await kur({ x: 1200, y: 600 })).y.hata).toBe("Ada yalnız denize kurulur");
  expect((await kur({ x: 120, y: 712 })).kod).toBe(200); // beside a narrow spit
  const ada = (await iste("GET /harita/adalar")).y.adalar.find((a: { sahip: number }) => a.sahip === o.id);
  expect([ada.x, await kalesi()]).toMatchObject([120, { x, y }]);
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

  // The companion goes with one army, and with every army while his crystal runs.
  const kristalsiz = paket(a, { durum: { ...a.kale.durum!, kalkan: 0, kristal: 0 } });
  for (const ek of [{}, {}, kristalsiz]) await sefer(a, b, { ...ek, ordu: { koc: 1 } });
  const { seferler } = (await iste("GET /sefer/giden", a.anahtar)).y;
  expect(seferler.map((s: { dostlu: boolean }) => s.dostlu)).toEqual([true, true, false]);

  const yatak = { my: 20, tur: 0, sv: 1, ordu: { karinca: 10 }, sure: 9000, miktar: 500, oto: 1, yol: 60 };
  const yanitlar = await Promise.all(
    Array.from({ length: 12 }, (_, i) => iste("POST /toplama/basla", a.anahtar, { ...yatak, mx: 50 * i })),
  );
  const { y: harita } = await iste("GET /harita/toplamalar");
  expect(harita.toplama).toHaveLength(BV.orduHakki(a.kale.durum!) - seferler.length);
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
  expect([kalkan! > Date.now(), benim!.tip, onun]).toMatchObject([true, "saldiri", { yenildi: true }]);
  const { kalan } = (await iste("GET /harita/toplamalar")).y;
  expect(kalan).toMatchObject([{ alinan: benim!.delta!.gum! + onun!.delta!.gum! }]);
});

test("a scout counts a place's defence as the army after him will find it", () => {
  const dunya = new Dunya(join(deneme.klasor, "gozcu.db"), true);
  dunya.islem(() => {
    const [a, o, dost] = ["zengin", "zengin", "orta"].map((tur) => {
      const h = dunya.oyuncular.get(hazirOyuncu(dunya, tur, "", {} as never).id)!;
      dunya.kaleKoy(h, {
        ...dunya.kaydi(h)!,
        kalkan: 0,
        kristal: 0,
        tuzak: {},
        suru: { koc: 0, ari: 0, at: 60_000, gergedan: 0, karinca: 0 },
      });
      return h;
    }) as [Oyuncu, Oyuncu, Oyuncu];
    o.yerel = [{ ordu: { at: 1 }, dostlu: true }]; // his companion hunts
    const ada = [...dunya.adalar.values()].find((x) => x.sahip === o.id)!;
    const yerler = { saldiri: { hesap: o.id }, ada: { ada: ada.id }, maden: { toplama: 9 } };
    for (const yer of [yerler.saldiri, yerler.ada])
      dunya.duranlar.set(ada.id + ("ada" in yer ? 1 : 2), { sefer: 1, hesap: dost.id, yer, ordu: { at: 5000 } });
    const kazi = { mx: 5, my: 5, tur: 0, sv: 8, miktar: 9000, bas: 0, bit: Date.now(), ik: "" } as const;
    dunya.toplamalar.set(9, { ...kazi, id: 9, hesap: o.id, ordu: { at: 700 } });

    for (const [tur, gozcu] of [
      ["saldiri", "gozcu"],
      ["ada", "agoz"],
      ["maden", "mgozcu"],
    ] as const) {
      const [g, s] = [gozcu, tur].map((tur_) => {
        const { x, y } = hedefBul(dunya, yerler[tur])!;
        const yol = { hesap: a.id, hedef: yerler[tur], p: [0, 0, x, y] as [number, number, number, number] };
        seferVardi(dunya, seferEkle(dunya, { ...yol, tur: tur_, ordu: { koc: 100 }, dostlu: false }, 60));
        return dunya.olaylar.get(a.id)!.at(-1)!.posta!.veri;
      });
      expect([tur, (g as GozcuRaporu).savunma]).toEqual([tur, (s as SavasRaporu).D]);
    }
  });
  dunya.kapat();
});

test("a castle's commander learns from an army that it beats, not from a friend's single soldiers", () => {
  const dunya = new Dunya(join(deneme.klasor, "komutan.db"), true);
  const xp = dunya.islem(() => {
    const [a, o] = ["zengin", "zengin"].map((tur) => {
      const h = dunya.oyuncular.get(hazirOyuncu(dunya, tur, "", {} as never).id)!;
      dunya.kaleKoy(h, { ...dunya.kaydi(h)!, kalkan: 0 });
      dunya.ozetle(Object.assign(h, { olusturma: 0, komutan: { ...h.komutan, sv: 1, xp: 0 } }));
      return h;
    }) as [Oyuncu, Oyuncu];
    const kim = { hesap: a.id, hedef: { hesap: o.id }, p: [0, 0, o.x!, o.y!] as [number, number, number, number] };
    return [1, 1, 1, 20_000].map((koc) => {
      seferVardi(dunya, seferEkle(dunya, { ...kim, tur: "saldiri", ordu: { koc }, dostlu: false }, 60));
      return (dunya.olaylar.get(o.id)!.at(-1)!.posta!.veri as SavunmaRaporu).komutanBen!.xp;
    });
  });
  dunya.kapat();
  expect(xp).toEqual([0, 0, 0, expect.toSatisfy((n) => n > 100)]);
});

test("a rally's kills are shared by who fought, and its alliance's research costs the castle more", () => {
  const dunya = new Dunya(join(deneme.klasor, "toplu.db"), true);
  dunya.islem(() => {
    const [o, ...kimler] = ["orta", "zengin", "zengin", "zengin"].map((tur) => {
      const h = dunya.oyuncular.get(hazirOyuncu(dunya, tur, "", {} as never).id)!;
      dunya.kaleKoy(h, { ...dunya.kaydi(h)!, kalkan: 0 });
      dunya.ozetle(Object.assign(h, { oldurdu: 0 }));
      return h;
    }) as [Oyuncu, Oyuncu, Oyuncu, Oyuncu];
    const ordular = [{ koc: 30_000 }, { koc: 10_000, karinca: 9000 }, { karinca: 9000 }];
    const uyeler = kimler.map((h, i) => ({ hesap: h.id, ordu: ordular[i]!, varis: 0 }));
    dunya.ittifaklar.set(7, { id: 7, kisa: "", tek: { gan: 10 } } as IttifakK);
    const kurucu = { hesap: Object.assign(kimler[0], { ittifak: 7 }).id, dostlu: false };
    const [dem] = ganimet(dunya.guncel(o), Infinity, 10);
    dunya.toplular.set(1, { ...kurucu, id: 1, hedef: o.id, kisi: 3, acilis: 0, kalkis: 0, uyeler });
    const yol = { hedef: { hesap: o.id }, p: [0, 0, o.x!, o.y!] as [number, number, number, number] };
    seferVardi(dunya, seferEkle(dunya, { ...kurucu, ...yol, tur: "saldiri", ordu: ordular[0]!, toplu: 1 }, 60));
    const [yarali, olen] = (dunya.olaylar.get(kurucu.hesap)!.at(-1)!.posta!.veri as SavasRaporu).rakipKayip!;
    const pay = (n: number) => Math.floor(n * (yarali + olen));
    expect(kimler.map((h) => h.oldurdu)).toEqual([pay(3 / 4), pay(1 / 4), 0]);
    expect(dunya.olaylar.get(o.id)!.at(-1)!.delta!.dem).toBe(-dem);
  });
  dunya.kapat();
});

test("who has struck is out until he is home again, also while his phone sleeps", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const dunya = new Dunya(join(deneme.klasor, "evde.db"), true);
  const [h, o] = dunya.islem(() => [dunya.oyuncuAc(), dunya.oyuncuAc()] as const);
  const evde = () => evdekiler(dunya, dunya.oyuncular.get(h.id)!).koc;
  const sonra = (sn: number) => vi.setSystemTime(Date.now() + 1000 * sn);
  const yukle = (yerel: YerelOrdu[], olayTamam = 0) =>
    dunya.islem(() => {
      const durum = BV.yukle();
      for (const olay of dunya.olaylar.get(h.id) ?? []) if (olay.id <= olayTamam) BV.olayUygula(durum, olay);
      paketAl(dunya, h, { durum, x: 0, y: 0, ittifak: "", disarda: {}, yerel, olayTamam });
    });
  dunya.islem(() => {
    for (const [kim, x] of [
      [h, 0],
      [o, 60],
    ] as const)
      dunya.oyuncular.set(kim.id, Object.assign(kim, { x, y: 0 }));
  });
  yukle([
    { ordu: { koc: 100 }, ms: 30_000, dostlu: true }, // a hunt
    { ordu: { koc: 40 } }, // a camp
  ]);
  expect([evde(), dostEvde(dunya, h, BV.yukle()).evde]).toEqual([520, false]);
  sonra(31);
  expect([evde(), dostEvde(dunya, h, BV.yukle()).evde]).toEqual([620, true]);

  process.env.HIZLI = "1";
  const yol = yolSuresi(h, BV.yukle(), 60);
  dunya.islem(() => {
    const p: [number, number, number, number] = [0, 0, 60, 0];
    const s = seferEkle(
      dunya,
      { hesap: h.id, tur: "saldiri", hedef: { hesap: o.id }, p, ordu: { koc: 300 }, dostlu: false },
      yol,
    );
    seferVardi(dunya, s);
  });
  const [{ id, delta }] = dunya.olaylar.get(h.id) as [Olay];
  const dusen = -(delta!.suru!.koc ?? 0);
  expect([dusen > 0, evde()]).toEqual([true, 320]);
  yukle([{ ordu: { koc: 40 } }]); // a phone that has not heard of the battle yet
  expect(evde()).toBe(320);
  yukle([{ ordu: { koc: 40 } }, { ordu: { koc: 300 - dusen }, ms: 1000 * yol }], id);
  expect(evde()).toBe(320);
  sonra(yol + 1);
  expect(evde()).toBe(620 - dusen);
  dunya.kapat();
  vi.useRealTimers();
});

test("a gathering is paid once, whether or not the phone learned that the server runs it", async () => {
  const o = await oyuncu("zengin");
  const yatak = { my: 20, tur: 0, sv: 1, ordu: { karinca: 900 }, sure: 9000, miktar: 500, oto: 1, varildi: 1 };
  const basla = (mx: number, ik: string, ek = {}) =>
    iste("POST /toplama/basla", o.anahtar, { ...yatak, mx, ik, ...ek });
  const al = (ik: string, miktar = 7) =>
    iste("POST /kazanc", o.anahtar, { tur: "topla", sv: 1, kaynak: 0, miktar, basla: ik, ik: `al-${ik}` });
  await basla(0, "cevapsiz");
  for (let i = 0; i < 2; i++) await al("cevapsiz");
  await al("gecikmis");
  expect((await basla(50, "gecikmis")).y).toEqual({});
  expect((await olaylar(o.anahtar)).map(({ delta }) => delta)).toEqual([{ dem: 7 }, { dem: 7 }]);
  expect((await iste("GET /sefer/giden", o.anahtar)).y.toplamalar).toEqual([]);

  // Its phone slept until the work was done, and claims it before it has heard that the army is registered.
  await basla(70, "uykudaydi", { sure: 3, miktar: 5000, oto: 0, varildi: 0 });
  await al("uykudaydi", 5000);
  expect((await olaylar(o.anahtar)).at(-1)!.delta).toEqual({ dem: 5000 });

  // Registered when half of the work was done, without the companion, and called home at once.
  const yari = BV.toplamaHesap({ tur: 0, sv: 1 }, yatak.ordu, false, o.kale.durum as Durum).sure / 2;
  const yarida = (await basla(90, "yarida", { sure: yari, miktar: 5000 })).y.id;
  await iste("POST /toplama/bitir", o.anahtar, { id: yarida, miktar: 2500, odul: 1 });
  expect((await olaylar(o.anahtar)).at(-1)!.delta).toEqual({ dem: 2500 });

  // Hurried where the line was dead: what remained then has passed since.
  const { id } = (await basla(110, "hizlandi", { sure: 200, miktar: 5000 })).y;
  await iste("POST /toplama/kisalt", o.anahtar, { id, kalan: 150, gec: 100 });
  const [hizlanan] = (await iste("GET /sefer/giden", o.anahtar)).y.toplamalar;
  expect(Math.round(hizlanan.kalanMs / 10_000)).toBe(5);
  await iste("POST /toplama/bitir", o.anahtar, { id, miktar: 0 });

  for (const ik of ["ilk-ordu", "ikinci-ordu"])
    await iste("POST /toplama/basla", o.anahtar, { ...yatak, mx: 130, ik, miktar: 3000 });
  const { toplamalar } = (await iste("GET /sefer/giden", o.anahtar)).y;
  expect(toplamalar.map((t: { miktar: number }) => t.miktar)).toEqual([3000, 2000]); // the mine holds no more

  // He recalled it without a line, and has played on another phone since: there it went on.
  await basla(150, "devredildi", { miktar: 3000 });
  Object.assign(o, (await iste("POST /hesap/giris", undefined, { eposta: o.eposta, sifre: o.sifre })).y);
  await al("devredildi");
  expect((await iste("GET /sefer/giden", o.anahtar)).y.toplamalar).toContainEqual(
    expect.objectContaining({ ik: "devredildi" }),
  );
});
