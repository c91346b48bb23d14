// Thousands of random steps with armies, over a connection that loses messages: no soldier is lost, none is in two places,
// and what was dug comes home once.
import { beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { birimleri } from "../../harita/core/kural/birlikler";
import type { Delta, Toplama, YeniOlay } from "../../harita/core/sozlesme";
import { sahne } from "../../harita/core/test-ekrani";
import type { Ordu } from "../../harita/core/tipler";
import { adet, askerToplam, cantaAl, uyu } from "../../harita/core/yardimci";
import type { Maden, Yer } from "../../harita/map/dunya/kayitlar";
import { Gorus, KAMERA_MODU, koor, type Nokta } from "../../harita/map/dunya/koordinat";
import type { DuranSefer, Is, Rota } from "../../harita/map/marches/kayitlar";
import { Hat } from "../deneme";
import type { Oyuncu } from "../tipler";
import { dostMu, kalkani } from "./hedef";
import { destekYeri, seferEkle } from "./sefer";
import { seferVardi } from "./varis";

beforeEach(() => {
  process.env.HIZLI = "10";
  vi.useFakeTimers({
    now: Date.UTC(2026, 5, 1, 12),
    toFake: ["Date", "performance", "setTimeout", "clearTimeout", "setInterval", "clearInterval"],
  });
  return () => vi.useRealTimers();
});

function zarYap(tohum: number): () => number {
  let a = tohum;
  return () => {
    a = (a * 16_807) % 2_147_483_647;
    return a / 2_147_483_647;
  };
}
/** What the page waits for never comes. The clock goes on: else it would go back to where the game began. */
function susturZaman(): void {
  const simdi = Date.now();
  vi.clearAllTimers();
  vi.setSystemTime(simdi);
}
/** An element that takes whatever is done to it. */
const eleman = () => ({
  innerHTML: "",
  classList: { add() {}, remove() {}, toggle() {} },
  style: {},
  append() {},
  replaceChildren() {},
  querySelector: () => null,
});

/** `kac` friends of the player open rallies, and join his. */
async function oyun(tohum: number, kac = 0) {
  const zar = zarYap(tohum);
  vi.spyOn(Math, "random").mockImplementation(zar);
  const hat = new Hat(zar);
  onTestFinished(() => hat.kapat());
  const { dunya } = hat;
  const o = hat.oyuncu("zengin");
  const h = dunya.oyuncular.get(o.id)!;
  const s = sahne();
  vi.stubGlobal("fetch", hat.fetch);
  s.yaz("brenvald_hesap", { id: o.id, anahtar: o.anahtar });
  const canta = { geri: 1e6, ohiz: 1e6, hizlicek: 1e6, ttas: 1e6, adaisin: 1e6 };
  // No more than one march can take: an army that is counted twice shows.
  const suru = { koc: 30_000, ari: 25_000, at: 25_000, gergedan: 9000, karinca: 9000 };
  const ilk = { ...dunya.kaleler.get(o.id)!, suru, canta, elmas: 1e9, dem: 1e9, ate: 1e9, kalkan: 0 };
  dunya.islem(() => dunya.kaleKoy(h, structuredClone(ilk)));
  s.yaz("brenvald_kale", ilk);

  /** All that the server has told the player. */
  const giden: YeniOlay[] = [];
  const ekle = dunya.olayEkle.bind(dunya);
  dunya.olayEkle = (kim, olay) => {
    if (kim.id === o.id) giden.push(structuredClone(olay));
    ekle(kim, olay);
  };
  const arkadaslar = Array.from({ length: kac }, (_, i) => {
    const a = hat.oyuncu("zengin");
    const k = dunya.oyuncular.get(a.id)!;
    dunya.islem(() => dunya.oyuncular.set(k.id, Object.assign(k, { x: h.x! + 1 + i, y: h.y! + 1 })));
    return { ...a, k };
  });
  const arkadas = (yol: string, govde: object) => {
    const { kale, anahtar } = sec(arkadaslar)!;
    hat.saatiyle(() =>
      hat.cevapla(yol, { durum: kale.durum, disarda: null, olayTamam: 0, ik: zar(), ...govde }, anahtar),
    );
  };
  const botlar = [...dunya.oyuncular.values()].filter((b) => b.bot && b.ozet!.sv > 5);
  const dostlar = botlar.filter((b) => dostMu(dunya, h, b) && destekYeri(dunya, { hesap: b.id }).bos > 100).slice(0, 2);
  const dusmanlar = botlar.filter((b) => !dostMu(dunya, h, b) && !kalkani(dunya, b));
  /** Somebody attacks an army at a mine. */
  const baskin = (toplama?: number) =>
    hat.saatiyle(() => {
      const t = dunya.toplamalar.get(toplama ?? 0);
      if (!t) return;
      const [b] = dusmanlar;
      const kim = { hesap: b!.id, tur: "maden", hedef: { toplama: t.id }, dostlu: false } as const;
      const ordu = { koc: Math.round(2 * zar() * askerToplam(t.ordu)) };
      dunya.islem(() => seferVardi(dunya, seferEkle(dunya, { ...kim, p: [b!.x!, b!.y!, t.mx, t.my], ordu }, 0)));
    });
  const yer = (o: Nokta, ek: Partial<Yer>) => ({ o, ad: "Yer", us: true, ...ek }) as Yer;
  /** A map page, as far as armies need one. */
  async function sayfaAc() {
    const BV = await s.ac();
    susturZaman(); // the test itself says when the page looks for news; of the page before nothing goes on
    document.getElementById = eleman as never;
    document.querySelector = (() => null) as never;
    document.createElement = eleman as never;
    const { koorDunya } = await import("../../harita/map/dunya/koordinat");
    const { M } = await import("../../harita/map/engine/ortak");
    const m = {
      ...(await import("../../harita/map/marches/kayit")),
      ...(await import("../../harita/map/marches/depo")),
      ...(await import("../../harita/map/marches/cagir")),
      ...(await import("../../harita/map/marches/sonuc")),
      ...(await import("../../harita/map/marches/esitle")),
      ...(await import("../../harita/map/marches/tik")),
      ...(await import("../../harita/map/marches/toplu")),
      ...(await import("../../harita/map/marches/destek")),
      ...(await import("../../harita/map/marches/on")),
      ...(await import("../../harita/map/marches/bitir")),
      ...(await import("../../harita/map/marches/toplama")),
      ...(await import("../../harita/map/marches/toplama-liste")),
      ...(await import("../../harita/map/marches/duran-haber")),
      ...(await import("../../harita/map/marches/masraf")),
      ...(await import("../../harita/map/marches/nesne")),
      ...(await import("../../harita/map/marches/varis")),
      ...(await import("../../harita/core/israr")),
      ...(await import("../../harita/map/objects/cikis-denetle")),
    };
    m.seferDinle(m.yolSakla);
    Object.assign(window, { bvDurumDegisti: m.seferDegisti, BV_DISARDA: m.DISARDA });
    const kale = (k: Oyuncu, ek: Partial<Yer>) => yer(koorDunya(k.x!, k.y!), { hesapId: k.id, gercek: true, ...ek });
    const ev = kale(h, { sahip: "mavi", gercek: undefined });
    M.benim = ev;
    M.ILCE.push(
      ev,
      ...[...arkadaslar.map(({ k }) => k), ...dostlar, ...dusmanlar].map((k) =>
        kale(k, { sahip: "yesil", seviye: k.ozet!.sv }),
      ),
    );
    const maden: Maden = { o: koorDunya(h.x! + 5, h.y! + 5), ilce: ev, tur: 0, sv: 8 };
    M.KAYNAK.push(maden);
    m.varisKur((await import("../../harita/map/varislar")).VARISLAR);
    m.yolYukle();
    m.toplamaKur();
    m.duranHaberKur();
    m.topluKur();
    susturZaman();
    Object.assign(m.NESNE, {
      kalkanSor: (sonra: () => void) => sonra(),
      orduSec: (_: object, onay: (o: Ordu) => unknown) => git(onay),
    });
    m.madenSavaslari();
    m.toplamalariBildir();
    m.seferDegisti();
    return { BV, M, m, maden, bos: yer(koorDunya(h.x! + 5, h.y! + 5), { us: false }) };
  }
  Object.assign(window, { bvOnay: (_: string, evet: () => void) => evet() });
  let secilen: Ordu = { koc: 900 };
  vi.doMock("../../harita/map/objects/ordu-sec", () => ({
    orduSec: (_: object, onay: (o: Ordu) => void) => onay({ ...secilen }),
  }));
  let g = await sayfaAc();

  const sec = <T>(liste: readonly T[]): T | undefined => liste[Math.floor(zar() * liste.length)];
  const ordu = (): Ordu => {
    const { suru } = g.m.evdeki(g.BV.yukle());
    return Object.fromEntries(Object.entries(suru).map(([k, n]) => [k, Math.floor(n * zar())]));
  };
  const yol = <T extends Is>(hedef: Yer, is: T, o?: Ordu) => {
    const p: Rota["p"] = [g.M.benim!.o, hedef.o];
    return { ...is, p, km: 20, saniye: 5 + Math.floor(zar() * 30), hedef, ordu: o };
  };
  const bul = (k: Oyuncu | undefined) => g.M.ILCE.find((y) => y.hesapId === k!.id)!;
  const komsu = () => bul(sec(dusmanlar));
  const dolu = (o: Ordu) => Object.values(o).some((n) => n > 0);

  async function destekle(o: Ordu): Promise<void> {
    const hedef = bul(sec(dostlar));
    const { sure, id, ordu: giden } = await g.m.seferBaslat(hedef.hesapId!, "destek", o, false, "");
    g.m.yuruyus({ ...yol(hedef, { tur: "destek" }, giden), dostlu: false, saniye: sure, seferId: id });
  }

  async function yardimEt(ordu: Ordu): Promise<void> {
    const hedef = bul(sec(dostlar));
    const yuk = { dem: Math.floor(5000 * zar()), ate: 100 };
    const { sure, id } = await g.m.seferBaslat(hedef.hesapId!, "yardim", ordu, false, "", yuk);
    g.m.yuruyus({ ...yol(hedef, { tur: "yardim", yuk }, ordu), dostlu: false, saniye: sure, seferId: id });
  }
  function adaTasi(): Promise<unknown> {
    const { no, x, y } = [...dunya.adalar.values()].find((a) => a.sahip === h.id)!;
    const govde = { no, x: x + Math.sign(zar() - 0.5), y };
    return g.m.sonucaDek("/ada/tasi", govde, () => g.BV.adaTasi(no, govde.x, y));
  }
  const tasla = (o: Ordu) => {
    const d = g.BV.yukle();
    cantaAl(d, "ttas");
    g.BV.kaydet(d);
    return g.m.topluBaslat(yol(komsu(), { tur: "saldiri" }, o), komsu(), 1, 1);
  };

  function topla(o: Ordu): void {
    secilen = o;
    g.m.topla(yol(g.bos, { tur: "topla", kaynak: g.maden }));
  }
  const saat = () => hat.saatiyle(() => Date.now());
  /** When the phone woke last. */
  let uyandi = 0;
  /** The phone sleeps for hours: its clock goes on, and nothing else of it. */
  function uyuyakal(dk = Math.ceil(600 * zar() ** 3)): void {
    if (s.oku("brenvald_kazanc_bekleyen")) return; // whom the server has not heard to be home would dig on
    for (let i = 0; i < dk; i++) hat.gec(60_000);
    vi.setSystemTime(Date.now() + 60_000 * dk);
    uyandi = saat();
    g.m.tik();
  }
  /** The map, which looks at it every second, has noticed before any answer comes. */
  function saatKur(): void {
    vi.setSystemTime(Date.now() + (zar() - 0.5) * 200_000);
    g.m.tik();
  }
  /** What an army has dug that was just being sent as the phone fell asleep only this page can tell: its player waits for that. */
  async function uyur(): Promise<void> {
    const sorulan = g.m.sorulanMadenler.size;
    uyuyakal();
    await (sorulan ? bekle(20) : gec(400));
  }

  async function katil(): Promise<void> {
    const { liste } = await g.BV.topluListe();
    const t = sec(liste.filter((t) => !t.benKurucu && t.durum === "bekliyor"));
    if (t) window.bvTopluKatilGercek!(t);
  }

  /** The page dies, with all that it was waiting for, and a new one reads the store. */
  async function yenile(): Promise<void> {
    if (zar() < 0.8) dispatchEvent(new Event("pagehide")); // else the phone has killed it
    susturZaman();
    void (await s.ac()).olayCek(); // another screen learns of it, and sometimes of what was paid for
    if (zar() < 0.5) (await import("../../harita/shell/odenen")).yarimOdenenler();
    for (let i = 8 * zar(); i > 0; i--) await gec(1000);
    susturZaman();
    g = await sayfaAc();
    const { m } = g;
    let hazir = false;
    m.yarimIsler();
    void m
      .ogren()
      .then(() => m.ogren(m.olaylar))
      .then(() => m.ogren(m.destekEsitle))
      .then(() => m.ogren(m.topluGeriYukle))
      .then(() => {
        hazir = true;
      });
    while (!hazir) await bekle(1);
  }
  async function baskaTelefon(): Promise<void> {
    // There he would not read what his armies have dug.
    const odenir = (tid: number) => (dunya.toplamalar.get(tid)?.bit ?? 0) < saat() + 20_000;
    if (saat() - uyandi < 20_000 || g.M.SEFER.some((s) => s.tid && odenir(s.tid))) return;
    hat.kayip = 0; // or he could not log in
    s.yaz("brenvald_yolda", {});
    await yenile();
  }
  /** Time passes, and whatever was waited for goes on: faster than the timers' own way, which waits for real ones. */
  async function gec(ms: number): Promise<void> {
    hat.gec(ms);
    vi.advanceTimersByTime(ms);
    for (let i = 0; i < 60; i++) await null;
  }
  async function bekle(saniye: number): Promise<void> {
    for (let t = 0; t < saniye; t += 1) {
      await gec(500);
      await gec(500);
      g.m.tik();
      if (t % 3 === 0) void g.m.topluBak();
      if (t % 5 === 0) void g.BV.olayCek();
      if (t % 10 === 0) void g.m.topluEsitle();
    }
  }
  const git = (is: (o: Ordu) => unknown) => {
    const o = ordu();
    return dolu(o) && is(o);
  };
  const duran = (is: (d: DuranSefer) => unknown) => {
    const d = sec(g.M.SEFER);
    return d && is(d);
  };
  const yuruyen = (is: (r: Rota) => unknown) => {
    const r = sec([...g.m.yollar()]);
    return r && is(r);
  };
  /** How often, what it is called, what happens; the last mark: time passes in it. */
  const isler: [sik: number, ad: string, is: () => unknown, surer?: true][] = [
    [4, "waits", () => bekle(1 + 20 * zar()), true],
    [1, "is away", () => bekle(60 * zar()), true],
    [3, "attacks", () => git((o) => g.m.masrafOde(o) && g.m.gercekYola(yol(komsu(), { tur: "saldiri" }, o)))],
    [1, "scouts", () => g.m.gercekYola(yol(komsu(), { tur: "gozcu" }))],
    [2, "supports", () => git(({ koc = 0 }) => destekle({ koc: Math.min(50, koc) }))],
    [1, "sends help", () => git(({ koc = 0 }) => yardimEt({ koc: Math.min(50, koc) }))],
    [1, "opens a rally of one", () => git((o) => !g.M.topluBekle && tasla(o))],
    [1, "moves an island", adaTasi],
    [1, "gathers without asking", () => git((o) => g.m.yuruyus(yol(g.bos, { tur: "topla", kaynak: g.maden }, o)))],
    [2, "gathers", () => git(topla)],
    [1, "sleeps", uyur, true],
    [
      1,
      "opens a rally",
      () => git((o) => !g.M.topluBekle && g.m.topluBaslat(yol(komsu(), { tur: "saldiri" }, o), komsu(), 10, 2)),
    ],
    [2, "recalls", () => yuruyen((r) => r.tur !== "katilim" && g.m.geriCagirSor(r))],
    [2, "hurries", () => yuruyen((r) => r.tur !== "katilim" && g.m.hizlandirSor(r))],
    [2, "ends a stay", () => duran((d) => g.m.seferBitir(d, (Date.now() - d.t0) / 1000 / d.sure))],
    [1, "hurries a gathering", () => duran((d) => d.sure < Infinity && g.m.toplamaHizlandirSor(d))],
    [0.3, "calls all home", () => g.m.tumunuCek()],
    [1, "fetches events", () => g.BV.olayCek()],
    [1, "looks after support", () => g.m.destekEsitle()],
    [2, "looks after its marches", () => g.m.seferGidenEsitle()],
    [1, "is raided at a mine", () => duran((d) => baskin(d.tid))],
    [1, "reloads", yenile, true],
    [0.2, "takes another phone", baskaTelefon, true],
    [0.2, "sets the clock", saatKur],
  ];
  const rakip = () => ({ hedefId: sec(dusmanlar)!.id, kisi: 10, dk: 2, ordu: { koc: 900 } });
  const bekleyen = () => ({ id: g.M.topluBekle?.id, ordu: { koc: 500, at: 100 } });
  if (kac)
    isler.push(
      [3, "a friend opens a rally", () => arkadas("POST /toplu/ac", rakip())],
      [4, "a friend joins", () => arkadas("POST /toplu/katil", bekleyen())],
      [5, "joins a rally", katil],
    );
  const toplam = isler.reduce((t, [n]) => t + n, 0);
  const adim = async () => {
    let z = zar() * toplam;
    const [, ad, is, surer] = isler.find(([n]) => {
      z -= n;
      return z < 0;
    })!;
    const biten = Promise.resolve(is()).catch(() => {}); // what the player starts goes on behind his next steps
    if (surer) await biten;
    else await gec(400);
    return ad;
  };
  /** The player joins a friend's hopeless rally; his phone has not heard the answer yet. */
  async function topluyaKatil(): Promise<void> {
    const { id } = dusmanlar.reduce((a, b) => (a.ozet!.sv > b.ozet!.sv ? a : b));
    arkadas("POST /toplu/ac", { ...rakip(), hedefId: id });
    void katil();
    while (![...dunya.toplular.values()].some((t) => t.uyeler.some((u) => u.hesap === h.id))) await gec(50);
  }
  return { sayfa: () => g, hat, h, giden, ilk, adim, bekle, gec, yol, topla, destekle, uyuyakal, topluyaKatil };
}
/** A game in which `yolla` sends 900 soldiers to a mine; what the server is asked for it takes so long. */
async function madende(ms: number) {
  const { sayfa, hat, gec, bekle, uyuyakal } = await oyun(1);
  const { M, m, maden, bos } = sayfa();
  vi.stubGlobal("fetch", async (adres: string, istek?: RequestInit) => {
    const yanit = await hat.fetch(adres, istek);
    if (adres.endsWith("/toplama/basla")) await uyu(ms);
    return yanit;
  });
  const { topla } = await import("../../harita/map/objects/cikis-denetle");
  const yol = { p: [M.benim!.o, maden.o] as Rota["p"], km: 20, saniye: 60, hedef: bos };
  return { sayfa, M, m, maden, hat, gec, bekle, uyuyakal, yolla: () => topla({ tur: "topla", kaynak: maden, ...yol }) };
}
it("an army sets out for a mine once, also when a list tells of it before its own answer", async () => {
  const { m, gec, yolla } = await madende(3000);
  yolla();
  for (let i = 0; i < 60; i++) {
    void m.seferGidenEsitle();
    await gec(100);
  }
  expect([m.tumYollar().length, m.DISARDA.koc]).toEqual([1, 900]);
});
it("an army sets out for a mine once, also when its player leaves the map before the answer", async () => {
  const { M, m, maden, gec, bekle, yolla } = await madende(3000);
  const [mx, my] = koor(maden.o);
  M.TOPLAMALAR = [{ mx, my, miktar: 99_900 }] as Toplama[];
  yolla();
  await gec(100);
  dispatchEvent(new Event("pagehide"));
  const gidenler = () => [m.tumYollar().length, m.DISARDA.koc];
  expect(gidenler()).toEqual([1, 900]);
  for (let i = 0; i < 60; i++) await gec(100); // the browser has kept the page
  expect(gidenler()).toEqual([1, 900]);
  await bekle(110);
  expect(m.tumYollar()).toMatchObject([{ tur: "donus" }]); // it was soon done with what others had left there
});
it.each([
  ["digs there", 5, ["topla"], 0],
  ["has dug and is home", 3000, [], 1],
  ["has dug and is home, also when it had just set out", 3000, [], 1, true],
])("an army whose player fell asleep as he sent it to a mine %s", async (_, dk, disarda, mektup, yolda = false) => {
  const { sayfa, M, m, hat, gec, bekle, uyuyakal, yolla } = await madende(3000);
  yolla();
  Object.assign(document, { hidden: true });
  while (!(yolda ? M.konvoy : hat.dunya.toplamalar.size)) await gec(50);
  uyuyakal(dk);
  await bekle(20);
  expect(m.tumYollar().map((r) => r.tur)).toEqual(disarda);
  const { posta = [] } = sayfa().BV.yukle();
  expect(posta.filter(({ tur }) => tur === "topla")).toHaveLength(mektup);
});
it("an army sets out for a mine whole, also when a list tells of another one that waits for its answer", async () => {
  const { sayfa, hat, gec, yol, topla } = await oyun(1);
  const { M, m } = sayfa();
  const hedef = M.ILCE.at(-1)!;
  hat.dunya.oyuncular.get(hedef.hesapId!)!.x! += 3000; // a long way
  vi.stubGlobal("fetch", async (adres: string, istek?: RequestInit) => {
    const yanit = await hat.fetch(adres, istek);
    return adres.endsWith("/sefer") ? new Promise(() => {}) : yanit;
  });
  void m.gercekYola(yol(hedef, { tur: "saldiri" }, { koc: 29_000 }));
  while (!hat.dunya.seferler.size) await gec(50);
  void m.seferGidenEsitle();
  while (!m.DISARDA.koc) await gec(50);
  topla({ koc: 1000 });
  for (let i = 0; i < 60; i++) await gec(50);
  expect(m.DISARDA.koc).toBe(30_000);
});
it("an army digs with those whom the server let go, whoever else seems to be out as its answer comes", async () => {
  const { M, m, hat, gec, yolla } = await madende(3000);
  yolla();
  while (!hat.dunya.toplamalar.size) await gec(50);
  // Who has fought for a friend stands there until the next list of rallies, with those who fell.
  const r = { tur: "katilim", tgit: 1, p: M.benim!.o, km: 0, saniye: 1, hedef: null } as unknown as Rota;
  m.duranEkle({ ad: "", r, ordu: { koc: 29_900 }, dostlu: false, t0: Date.now(), sure: Infinity });
  while (!M.konvoy) await gec(50);
  expect(M.konvoy.r.ordu).toEqual({ koc: 900 });
});
it("who fell in a friend's rally while his player slept is not sent out once more", async () => {
  const { sayfa, hat, h, gec, uyuyakal, topluyaKatil } = await oyun(1, 1);
  const { BV, m } = sayfa();
  await topluyaKatil();
  uyuyakal(5);
  const yasayan = hat.saatiyle(() => hat.dunya.guncel(h)).suru.koc;
  expect(yasayan).toBeLessThan(30_000);
  for (let i = 0; i < 100; i++) {
    await gec(50);
    expect(m.evdeki(BV.yukle()).suru.koc).toBeLessThanOrEqual(yasayan);
  }
});
it("the rally that gathers stays on the map when the answer about an earlier one comes at last", async () => {
  const { sayfa, hat, h, gec, yol, uyuyakal } = await oyun(1);
  const { M, m } = sayfa();
  const hedef = M.ILCE.at(-1)!;
  let bekle = 9000;
  vi.stubGlobal("fetch", async (adres: string, istek?: RequestInit) => {
    const yanit = await hat.fetch(adres, istek);
    if (adres.endsWith("/toplu/ac")) await uyu(bekle);
    return yanit;
  });
  const benim = () => [...hat.dunya.toplular.values()].find((t) => t.hesap === h.id)?.id;
  const kur = async () => {
    m.topluBaslat(yol(hedef, { tur: "saldiri" }, { koc: 900 }), hedef, 10, 2);
    while (!benim()) await gec(50);
  };
  await kur();
  uyuyakal(10);
  bekle = 0;
  await kur();
  for (let i = 0; i < 200; i++) await gec(50);
  expect(M.topluBekle?.id).toBe(benim());
});
it("an army that is called home as the phone wakes does not go to its mine after all", async () => {
  const { m, hat, gec, bekle, uyuyakal, yolla } = await madende(3000);
  yolla();
  while (!hat.dunya.toplamalar.size) await gec(50);
  uyuyakal(5);
  while (!m.tumYollar().length) {
    void m.seferGidenEsitle();
    await gec(20);
  }
  void m.herkesEve();
  await bekle(20);
  expect(m.tumYollar()).toEqual([]);
});
it("an army digs on when the phone's clock is put forward, also while a list is on its way", async () => {
  const { M, m, gec, bekle, yolla } = await madende(500);
  yolla();
  await bekle(70);
  const [s] = M.SEFER;
  void m.seferGidenEsitle();
  await gec(50);
  vi.setSystemTime(Date.now() + 1000 * s!.sure);
  for (let i = 0; i < 80; i++) {
    m.tik();
    await gec(50);
  }
  expect(M.SEFER).toEqual([s]);
});
it("an attack does not set out when its player has slept since he sent it: it was fought by then", async () => {
  const { sayfa, hat, gec, bekle, yol, uyuyakal } = await oyun(1);
  const { M, m } = sayfa();
  const hedef = M.ILCE.at(-1)!;
  hat.dunya.oyuncular.get(hedef.hesapId!)!.x! += 3000; // a long way
  void m.gercekYola(yol(hedef, { tur: "saldiri" }, { koc: 900 }));
  while (!hat.dunya.seferler.size) await gec(50);
  uyuyakal(60);
  await bekle(40);
  expect(m.tumYollar().filter((r) => r.tur === "saldiri")).toEqual([]);
});
it.each(["saldiri", "gozcu", "brenvald"] as const)("an army goes where its target stands by now (%s)", async (tur) => {
  const { sayfa, hat, bekle, yol } = await oyun(1);
  const { M, m } = sayfa();
  const hedef = M.ILCE.at(-1)!;
  const k = hat.dunya.oyuncular.get(hedef.hesapId!)!;
  k.x! += 3000; // since the map's list came
  const [x, y] = hedef.o;
  M.gorus = new Gorus({ x, y, z: 1 }, 400, 800, 1, KAMERA_MODU.normal);
  const kalemeDon = vi.fn();
  Object.assign(window, { kalemeDon });
  if (tur === "brenvald") m.topluBaslat(yol(hedef, { tur: "saldiri" }, { koc: 900 }), hedef, 10, 2);
  else void m.gercekYola(yol(hedef, { tur }, { koc: 900 }));
  while (!M.konvoy) await bekle(1);
  const { r } = M.konvoy;
  expect([r.tur, ...koor(r.p[1])]).toEqual([tur, k.x, k.y]);
  expect(r.km).toBeGreaterThan(2000);
  if (tur !== "brenvald") expect(kalemeDon).toHaveBeenCalledWith(true, r.p[1]); // the view follows what he has just looked at
});
it("an army joins its rally where the founder stands by now", async () => {
  const { sayfa, hat, h, gec, topluyaKatil } = await oyun(1, 1);
  const k = [...hat.dunya.oyuncular.values()].find((o) => o.x === h.x! + 1 && o.y === h.y! + 1)!;
  k.x! += 20; // since the map's list came
  await topluyaKatil();
  const { M, m } = sayfa();
  while (!M.ARKA.length && !M.konvoy) await gec(50);
  const [r] = m.yollar();
  expect([r!.tur, ...koor(r!.p[1])]).toEqual(["katilim", k.x, k.y]);
});
it("a scout goes on while his player calls all armies home, and reports", async () => {
  const { sayfa, hat, giden, bekle, yol, destekle } = await oyun(1);
  const { M, m } = sayfa();
  const hedef = M.ILCE.at(-1)!;
  hat.dunya.oyuncular.get(hedef.hesapId!)!.x! += 3000; // a long way
  void m.gercekYola(yol(hedef, { tur: "gozcu" }));
  void destekle({ koc: 10 });
  await bekle(2);
  m.tumunuCek();
  await bekle(4);
  const yoldakiler = () => [...m.yollar()].map(({ tur }) => tur);
  expect(yoldakiler()).toEqual(["gozcu"]);
  await bekle(200);
  expect([giden.filter(({ tip }) => tip === "gozcu").length, yoldakiler()]).toEqual([1, []]);
});
it.each([
  ["/destek/geri", "destek", 10],
  ["/sefer/iptal", "saldiri", 20],
])("all others are called home, however long the answer to %s takes", async (bekleyen, kalan, asker) => {
  const { sayfa, hat, bekle, yol, destekle } = await oyun(1);
  const { M, m, maden, bos } = sayfa();
  void destekle({ koc: 10 });
  await bekle(60);
  m.yuruyus(yol(bos, { tur: "topla", kaynak: maden }, { koc: 30 }));
  await bekle(60);
  const hedef = M.ILCE.at(-1)!;
  hat.dunya.oyuncular.get(hedef.hesapId!)!.x! += 3000; // a long way
  void m.gercekYola(yol(hedef, { tur: "saldiri" }, { koc: 20 }));
  await bekle(9);
  vi.stubGlobal("fetch", (adres: string, istek?: RequestInit) =>
    adres.endsWith(bekleyen) ? new Promise(() => {}) : hat.fetch(adres, istek),
  );
  const disarda = () =>
    m
      .tumYollar()
      .map(({ tur }) => tur)
      .sort();
  expect(disarda()).toEqual(["destek", "saldiri", "topla"]);
  m.tumunuCek();
  await bekle(4);
  expect([disarda(), m.DISARDA.koc]).toEqual([[kalan], asker]);
});
const { TOHUMLAR = "2 9 14 16 28 35 69 70 120 152", TOPLU_TOHUMLAR = "2 3 4" } = process.env;
const tohumlar = (metin: string, arkadas: number) => metin.split(" ").map((t) => [Number(t), arkadas] as const);
it.each([...tohumlar(TOHUMLAR, 0), ...tohumlar(TOPLU_TOHUMLAR, 2)])(
  "no soldier is lost or in two places (%i, %i friends)",
  async (tohum, arkadas) => {
    const { sayfa, hat, h, giden, ilk, adim, bekle } = await oyun(tohum, arkadas);
    const { dunya } = hat;
    /** What the player did and read. */
    const neler: string[] = [];
    let kazilan = 0;
    const bvBilgi = (yazi: unknown) => {
      neler.push(`"${yazi}"`);
      const [, demir = "0"] = /: \+([\d.]+) Demir$/.exec(String(yazi)) ?? [];
      kazilan += Number(demir.replaceAll(".", ""));
    };
    Object.assign(window, { bvBilgi });
    const dokum = (ad: string, liste: readonly { r: Partial<Rota>; ordu?: Ordu }[]) =>
      liste.map((e) => `${ad} ${e.r.seferId ?? "-"} ${JSON.stringify(e.ordu ?? e.r.ordu)}`);
    const durum = () => {
      const { M, m } = sayfa();
      return [
        neler.slice(-30).join(", "),
        ...dokum("in front", M.konvoy ? [M.konvoy] : []),
        ...dokum("behind", M.ARKA),
        ...dokum("standing", M.SEFER),
        ...dokum("being settled", m.BEKLEYEN),
        `rally ${JSON.stringify(M.topluBekle?.r0.ordu)}`,
        `server ${JSON.stringify([dunya.seferler, dunya.duranlar, dunya.toplular].map((t) => [...t.values()].filter((k) => k.hesap === h.id)))}`,
      ].join("\n");
    };
    for (let i = 0; i < 400; i++) {
      hat.kayip = i % 100 < 60 ? 0.15 : 0;
      neler.push(await adim());
      const { BV, M, m } = sayfa();
      const { suru } = BV.yukle();
      m.disardaSay();
      // Who has fought for a friend stands there until the next list of rallies, with those who fell.
      const savasan = M.SEFER.filter(({ r }) => r.tur === "katilim" && !dunya.toplular.has(r.tgit));
      for (const [k, n] of birimleri(m.DISARDA))
        if (n - savasan.reduce((t, { ordu }) => t + adet(ordu[k]), 0) > suru[k])
          expect.fail(`step ${i}: ${n} of ${suru[k]} ${k} are out\n${durum()}`);
      const idler = [...(M.konvoy ? [M.konvoy] : []), ...M.ARKA, ...M.SEFER, ...m.BEKLEYEN]
        .map((e) => e.r.seferId)
        .filter(Boolean);
      if (new Set(idler).size < idler.length) expect.fail(`step ${i}: one army twice\n${durum()}`);
    }
    // Everybody goes home, and everybody is there.
    hat.kayip = 0;
    const { BV, m } = sayfa();
    for (const is of [BV.olayCek, m.seferGidenEsitle, m.destekEsitle, m.tumunuCek, m.tumunuCek, BV.olayCek]) {
      void is();
      await bekle(60);
    }
    if (m.seferSayisi()) expect.fail(`somebody stays out\n${durum()}`);
    expect(Object.values(m.DISARDA).every((n) => n === 0)).toBe(true);
    const simdi = BV.yukle();
    const topla = (say: (d: Delta) => number | undefined, liste = giden) =>
      liste.reduce((t, { delta }) => t + ((delta && say(delta)) ?? 0), 0);
    // Every price once, for what the server did, whichever answers came.
    const yapilan = (yol: string, say: (govde: Record<string, unknown>) => number) =>
      [...hat.yapilan.values()].reduce((t, y) => t + (y.yol === yol ? say(y.govde) : 0), 0);
    const yuk = (k: "dem" | "ate") => yapilan("POST /sefer", (y) => adet(y[k]));
    const lav = ({ tur, ordu }: Record<string, unknown>) =>
      tur === "saldiri" ? BV.seferMasraf(askerToplam(ordu as Ordu)) : 0;
    expect(simdi.dem - ilk.dem, "iron").toBe(topla((d) => d.dem) - yuk("dem"));
    expect(simdi.ate - ilk.ate, "lava").toBe(topla((d) => d.ate) - yuk("ate") - yapilan("POST /sefer", lav));
    const taslar = yapilan("POST /toplu/ac", ({ kisi }) => Number(kisi === 1)) - topla((d) => d.urun?.ttas);
    expect(1e6 - simdi.canta.ttas!, "stones for rallies").toBe(taslar);
    const tasinan = yapilan("POST /ada/tasi", () => 1);
    expect(1e6 - simdi.canta.adaisin!, "stones for islands").toBe(tasinan);
    // What a phone claims for later waits until that much time has passed. Who is called home digs on until the server hears of it.
    const odenen = giden.filter((e) => e.tip === "toplama" || e.tip === "ganimet");
    const sonradan = yapilan("POST /toplama/bitir", ({ id, miktar }) => {
      const odeme = odenen.filter((e) => e.tip === "toplama" && e.toplamaId === id);
      return Math.max(0, topla((d) => d.dem, odeme) - adet(miktar));
    });
    expect(
      topla((d) => d.dem, odenen),
      "dug",
    ).toBeLessThanOrEqual(kazilan + sonradan);
    const madenler = odenen.flatMap((e) => (e.tip === "toplama" ? e.toplamaId : []));
    expect(madenler).toEqual([...new Set(madenler)]);
    for (const [k, n] of birimleri(ilk.suru)) expect(simdi.suru[k], k).toBe(n + topla((d) => d.suru?.[k]));
  },
);
