// Thousands of random steps with armies, over a connection that loses messages: no soldier is lost, none is in two places,
// and what was dug comes home once.
import { beforeEach, expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Birim, Ordu } from "../../core/tipler";
import { yeniDurum } from "../../core/yeni-durum";
import type { Maden, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { denemeSunucu } from "./deneme-sunucu";
import type { DuranSefer, Is, Rota } from "./kayitlar";

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 5, 1, 12) });
  return () => vi.useRealTimers();
});

function zarYap(tohum: number): () => number {
  let a = tohum;
  return () => {
    a = (a * 16_807) % 2_147_483_647;
    return a / 2_147_483_647;
  };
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

async function oyun(tohum: number) {
  const zar = zarYap(tohum);
  const sunucu = denemeSunucu(zar);
  const s = sahne(sunucu.kapi);
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  const canta = { geri: 1e6, ohiz: 1e6, hizlicek: 1e6 };
  const ilk = { ...yeniDurum(), kale: 20, canta, rehberBitti: 1, elmas: 1e9, bina: { ...yeniDurum().bina, tamir: 30 } };
  s.yaz("brenvald_kale", ilk);
  vi.stubGlobal("fetch", async (adres: string, { method = "GET", body }: RequestInit = {}) => {
    const yol = `${method} ${adres.replace("/api", "")}`;
    const yanit = await sunucu.kapi[yol]!({ yol, govde: JSON.parse(String(body ?? "{}")), anahtar: "a" });
    const { http: status = 200, ...veri } = yanit as { http?: number };
    return { ok: status < 300, status, text: async () => JSON.stringify(veri) };
  });
  const yer = (o: Nokta, ek: Partial<Yer>) => ({ o, ad: "Yer", us: true, ...ek }) as Yer;
  /** A map page, as far as armies need one. */
  async function sayfaAc() {
    const BV = await s.ac();
    vi.clearAllTimers(); // the test itself says when the page looks for news; of the page before nothing goes on
    document.getElementById = eleman as never;
    document.createElement = eleman as never;
    const { koorDunya } = await import("../dunya/koordinat");
    const { M } = await import("../engine/ortak");
    const m = {
      ...(await import("./kayit")),
      ...(await import("./depo")),
      ...(await import("./cagir")),
      ...(await import("./sonuc")),
      ...(await import("./esitle")),
      ...(await import("./tik")),
      ...(await import("./toplu")),
      ...(await import("./destek")),
      ...(await import("./on")),
      ...(await import("./bitir")),
      ...(await import("./toplama")),
    };
    m.seferDinle(m.yolSakla);
    window.bvDurumDegisti = m.seferDegisti;
    window.BV_DISARDA = m.DISARDA;
    M.benim = yer(koorDunya(0, 7), { sahip: "mavi" });
    const komsu = { sahip: "yesil", gercek: true, seviye: 9 } as const;
    M.ILCE.push(M.benim, ...[2, 3, 4].map((id) => yer(koorDunya(10 * id, 7), { ...komsu, hesapId: id })));
    const maden: Maden = { o: koorDunya(3, 3), ilce: M.benim, tur: 0, sv: 1 };
    M.KAYNAK.push(maden);
    m.yolYukle();
    m.toplamaKur();
    m.madenSavaslari();
    m.toplamalariBildir();
    m.seferDegisti();
    return { BV, M, m, maden, bos: yer(koorDunya(3, 7), { us: false }) };
  }
  window.bvOnay = (_, evet) => evet();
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
  const komsu = () => sec(g.M.ILCE.slice(1))!;
  const dolu = (o: Ordu) => Object.values(o).some((n) => n > 0);

  async function destekle(o: Ordu): Promise<void> {
    const hedef = komsu();
    const { sure, id } = await g.m.seferBaslat(hedef.hesapId!, "destek", o, false, "");
    g.m.yuruyus({ ...yol(hedef, { tur: "destek" }, o), dostlu: false, saniye: sure, seferId: id });
  }

  /** The page dies, with all that it was waiting for, and a new one reads the store. */
  async function yenile(): Promise<void> {
    vi.clearAllTimers();
    void (await s.ac()).olayCek(); // another screen learns of it
    await gec(2000);
    g = await sayfaAc();
    const { BV, m } = g;
    let hazir = false;
    void m
      .ogren()
      .then(() => BV.olayCek())
      .then(() => m.ogren(m.destekEsitle))
      .then(() => m.ogren(m.topluGeriYukle))
      .then(() => {
        hazir = true;
      });
    while (!hazir) await bekle(1);
  }
  async function baskaTelefon(): Promise<void> {
    sunucu.hat.kayip = 0; // or he could not log in
    s.yaz("brenvald_yolda", {});
    await yenile();
  }
  /** Time passes, and whatever was waited for goes on: faster than the timers' own way, which waits for real ones. */
  async function gec(ms: number): Promise<void> {
    sunucu.zaman.simdi += ms;
    vi.advanceTimersByTime(ms);
    for (let i = 0; i < 60; i++) await null;
  }
  async function bekle(saniye: number): Promise<void> {
    for (let t = 0; t < saniye; t += 1) {
      await gec(500);
      await gec(500);
      g.m.tik();
      if (t % 3 === 0) void g.m.topluBak();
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
    [3, "attacks", () => git((o) => g.m.gercekYola(yol(komsu(), { tur: "saldiri" }, o)))],
    [1, "scouts", () => g.m.gercekYola(yol(komsu(), { tur: "gozcu" }))],
    [2, "supports", () => git(destekle)],
    [3, "gathers", () => git((o) => g.m.yuruyus(yol(g.bos, { tur: "topla", kaynak: g.maden }, o)))],
    [
      1,
      "opens a rally",
      () => git((o) => !g.M.topluBekle && g.m.topluBaslat(yol(komsu(), { tur: "saldiri" }, o), komsu(), 10, 2)),
    ],
    [2, "recalls", () => yuruyen(g.m.geriCagirSor)],
    [2, "hurries", () => yuruyen(g.m.hizlandirSor)],
    [2, "ends a stay", () => duran((d) => g.m.seferBitir(d, zar()))],
    [1, "hurries a gathering", () => duran((d) => d.sure < Infinity && g.m.toplamaHizlandirSor(d))],
    [0.3, "calls all home", () => g.m.tumunuCek()],
    [1, "fetches events", () => g.BV.olayCek()],
    [1, "looks after support", () => g.m.destekEsitle()],
    [1, "is raided at a mine", () => duran((d) => sunucu.baskin(d.tid))],
    [1, "reloads", yenile, true],
    [0.2, "takes another phone", baskaTelefon, true],
    [0.2, "sets the clock", () => vi.setSystemTime(Date.now() + (zar() - 0.5) * 200_000)],
  ];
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
  return { sayfa: () => g, sunucu, ilk, adim, bekle };
}
it.each([2, 9, 14, 17, 29, 35, 36, 40])("no soldier is lost or in two places (%i)", async (tohum) => {
  const { sayfa, sunucu, ilk, adim, bekle } = await oyun(tohum);
  /** What the player did and read. */
  const neler: string[] = [];
  let kazilan = 0;
  window.bvBilgi = (yazi: unknown) => {
    neler.push(`"${yazi}"`);
    const [, demir = "0"] = /: \+([\d.]+) Demir$/.exec(String(yazi)) ?? [];
    kazilan += Number(demir.replaceAll(".", ""));
  };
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
      `server ${JSON.stringify([sunucu.yolda, sunucu.duran, sunucu.toplular])}`,
    ].join("\n");
  };
  for (let i = 0; i < 400; i++) {
    sunucu.hat.kayip = i % 100 < 60 ? 0.15 : 0;
    neler.push(await adim());
    const { BV, M, m } = sayfa();
    const { suru } = BV.yukle();
    for (const [k, n] of Object.entries(m.DISARDA))
      if (n > suru[k as Birim]) expect.fail(`step ${i}: ${n} of ${suru[k as Birim]} ${k} are out\n${durum()}`);
    const idler = [...M.ARKA, ...M.SEFER, ...m.BEKLEYEN].map((e) => e.r.seferId).filter(Boolean);
    if (new Set(idler).size < idler.length) expect.fail(`step ${i}: one army twice\n${durum()}`);
  }
  // Everybody goes home, and everybody is there.
  sunucu.hat.kayip = 0;
  const { BV, m } = sayfa();
  for (const is of [BV.olayCek, m.seferGidenEsitle, m.destekEsitle, m.tumunuCek, m.tumunuCek, BV.olayCek]) {
    void is();
    await bekle(60);
  }
  if (m.seferSayisi()) expect.fail(`somebody stays out\n${durum()}`);
  expect(Object.values(m.DISARDA).every((n) => n === 0)).toBe(true);
  expect(sunucu.hatalar).toEqual([]);
  const { suru, dem } = BV.yukle();
  expect(dem - ilk.dem, "iron").toBe(kazilan - sunucu.iz.kapilan);
  for (const [k, n] of Object.entries(ilk.suru) as [Birim, number][])
    expect(suru[k], k).toBe(n - (sunucu.dusenler[k] ?? 0));
});
