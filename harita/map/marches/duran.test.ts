// Armies that stand with others: what the server tells of them, and where they are when their host moves.
import { beforeEach, expect, it, vi } from "vitest";
import type { GidisTuru } from "../../core/kural/sefer-turleri";
import type { DuranOlayi } from "../../core/sozlesme";
import { sahne } from "../../core/test-ekrani";
import type { Hedef, Rota } from "./kayitlar";

const T = Date.UTC(2026, 5, 1, 12);
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  return () => vi.useRealTimers();
});
const posta = (baslik: string) => ({ baslik, govde: "", tur: "brenvald", z: T });

/** A map with one army of ten that stands somewhere; `giden` is how the server lists it. */
async function harita(tur: GidisTuru, hedef: Partial<Hedef>, giden: object[] = []) {
  const s = sahne({
    "GET /destek": () => ({ gelen: [], giden }),
    "GET /sefer/giden": () => ({ seferler: [] }),
    "GET /toplu": () => ({ liste: [] }),
    "GET /olaylar": () => ({ olaylar: [] }),
  });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  await s.ac();
  const soylenen: string[] = [];
  Object.assign(window, { bvBilgi: (yazi: string) => soylenen.push(yazi) });
  Object.assign(document, { querySelector: () => null });
  const { M } = await import("../engine/ortak");
  M.benim = { o: [0, 0], ad: "Ev", us: true, sahip: "mavi" } as never;
  const m = { ...(await import("./kayit")), ...(await import("./destek")) };
  (await import("./duran-haber")).duranHaberKur();
  const yer = { o: [9, 9], ad: "Yer", gercek: true, ...hedef } as Hedef;
  const r = { tur, p: [[0, 0], yer.o], km: 12, saniye: 60, hedef: yer, seferId: 5, ordu: { koc: 10 } } as Rota;
  m.duranEkle({ ad: "Ordu", t0: T - 60_000, sure: Number.POSITIVE_INFINITY, r, ordu: { koc: 10 } });
  return { M, m, soylenen, sunucu: s.sunucu };
}

it.each<[string, GidisTuru, Partial<Hedef>, Partial<DuranOlayi>, string[], number]>([
  [
    "a tower falls",
    "kule",
    { kule: "ASL" },
    { tip: "kuleBirlik", kalan: { koc: 10 }, bitti: true, posta: posta("🗼 [ASL] kulesi yıkıldı") },
    ["🗼 [ASL] kulesi yıkıldı"],
    10,
  ],
  [
    "the garrison of an own island is beaten, which another mail tells",
    "agar",
    { ada: 3 },
    { tip: "destek", kalan: { koc: 4 }, bitti: true },
    [],
    4,
  ],
  ["everybody fell", "destek", {}, { tip: "destek", kalan: {}, bitti: true, posta: posta("Düştü") }, ["Düştü"], 0],
])("%s", async (_, tur, hedef, olay, yazilar, donen) => {
  const { M, m, soylenen } = await harita(tur, hedef);
  window.bvKuleOlay!({ id: 1, sefer: 5, ...olay } as DuranOlayi);
  vi.advanceTimersByTime(2000);
  expect([soylenen, M.SEFER, m.DISARDA.koc ?? 0]).toEqual([yazilar, [], donen]);
});

/** The army as the server's list of those that stand somewhere has it. */
const giden = { seferId: 5, ordu: { koc: 10 }, n: 10, hedef: 0, x: 40, y: 50, sv: 4, ad: "Yer" };
it("a garrison goes along with an island that moves", async () => {
  const { M, m } = await harita("agar", { ada: 3 }, [{ ...giden, ada: 3, kusatma: false }]);
  await m.destekEsitle();
  const { koorDunya } = await import("../dunya/koordinat");
  expect(M.SEFER[0]!.r.p[1]).toEqual(koorDunya(40, 50));
});

it("a list that is older than a tower's fall does not bring its besiegers back there", async () => {
  const { M, m } = await harita("kule", { kule: "ASL" }, [{ ...giden, kule: "ASL", kusatma: true }]);
  window.bvKuleOlay!({ id: 1, sefer: 5, tip: "kuleBirlik", kalan: { koc: 10 }, bitti: true } as DuranOlayi);
  await m.destekEsitle();
  expect([M.SEFER, m.DISARDA.koc]).toEqual([[], 10]);
});

it("an army that took a tower while its player slept stays there when it has held against others since", async () => {
  const { M, m } = await harita("kule", { kule: "ASL" });
  const { varis, varisKur } = await import("./varis");
  varisKur((await import("../varislar")).VARISLAR);
  const [s] = M.SEFER;
  m.yerindenAl(s!);
  const savas = { id: 1, sefer: 5, tip: "kuleBirlik", kalan: { koc: 7 }, bitti: false } as const;
  (await import("../../core/sefer-sonuc")).sonucYaz([savas]);
  await varis({ r: s!.r, t: T, onde: false, gec: true });
  expect([M.SEFER.map(({ ordu }) => ordu.koc), m.DISARDA.koc]).toEqual([[7], 7]);
});

it("an army that is called home at the moment at which its tower falls does not stay there for ever", async () => {
  const { M, m, sunucu } = await harita("kule", { kule: "ASL" });
  sunucu["POST /destek/geri"] = () => {
    window.bvKuleOlay!({ id: 1, sefer: 5, tip: "kuleBirlik", kalan: { koc: 10 }, bitti: true } as DuranOlayi);
    return { http: 404, hata: "Bu birlik artık orada değil" };
  };
  await (await import("./bitir")).seferBitir(M.SEFER[0]!, 0);
  expect([M.SEFER, m.DISARDA.koc]).toEqual([[], 10]);
});

it("armies arrive and rallies leave on time, however long the map's code takes to read the first lists", async () => {
  const { M, m, sunucu } = await harita("destek", {});
  const yolda = {
    id: 6,
    tur: "saldiri",
    x: 40,
    y: 50,
    sv: 4,
    hedefId: 9,
    ad: "Yer",
    ordu: { koc: 3 },
    toplamMs: 60_000,
  };
  sunucu["GET /sefer/giden"] = () => ({ seferler: [{ ...yolda, kalanMs: T + 30_000 - Date.now() }] });
  const toplu = { id: 7, kurucuId: 8, durum: "bekliyor", ordu: { koc: 2 } };
  sunucu["GET /toplu"] = () => ({ liste: [{ ...toplu, kalan: (T + 30_000 - Date.now()) / 1000 }] });
  (await import("../../core/baglanti")).onceSor(["/sefer/giden", "/toplu"]);
  await vi.advanceTimersByTimeAsync(5000);
  await (await import("./esitle")).seferGidenEsitle();
  expect(M.ARKA.map((e) => m.arkaKalan(e))).toEqual([25]);
  await (await import("./toplu")).topluGeriYukle();
  expect(M.SEFER.at(-1)!.topluCikis).toBe(T + 30_000);
});

it("who joins a rally uses one march", async () => {
  const { M, m } = await harita("katilim", {});
  const { r } = M.SEFER[0]!;
  m.arkaEkle({ ...r });
  expect(m.seferSayisi()).toBe(1);
});

it.each([
  ["has ended before its time: its founder was thrown out of the alliance", 60_000, "Brenvald iptal edildi"],
  ["never set off while he slept", -3_600_000, "Brenvald yola çıkamadı"],
])("a rally that %s gathers no longer, once it is known that it did not fight", async (_, kalan, yazi) => {
  const { M, m, soylenen, sunucu } = await harita("katilim", {});
  const { topluBak } = await import("./toplu");
  m.topluKoy({ r0: M.SEFER[0]!.r, b: M.benim!, kisi: 10, sure: 120, bitis: T + kalan, id: 7 });
  const { "GET /olaylar": olaylar } = sunucu;
  sunucu["GET /olaylar"] = () => 502;
  await topluBak();
  expect([M.topluBekle?.id, soylenen]).toEqual([7, []]);
  sunucu["GET /olaylar"] = olaylar!;
  await topluBak();
  expect([M.topluBekle, soylenen]).toEqual([null, [yazi]]);
});

it.each<GidisTuru>(["destek", "katilim"])("an army that is gone is home when it is known who fell: %s", async (tur) => {
  const { M, m, sunucu } = await harita(tur, {});
  const { topluEsitle } = await import("./toplu");
  const bak = async () => {
    await Promise.all([m.destekEsitle(), topluEsitle()]);
    return M.SEFER.length;
  };
  const { "GET /olaylar": olaylar } = sunucu;
  sunucu["GET /olaylar"] = () => 502;
  expect(await bak()).toBe(1);
  sunucu["GET /olaylar"] = olaylar!;
  expect(await bak()).toBe(0);
});

it.each([
  ["", { liste: [{ id: 7, ben: true, durum: "yolda" }] }],
  [", also when no list has told that it left", 502],
  [", also when his clock is put back", 502, 300_000],
])("who has fought in a rally does not walk home once more when he is called back%s", async (_, liste, geri = 0) => {
  const { M, m, sunucu } = await harita("katilim", {});
  const { seferBitir } = await import("./bitir");
  const { topluEsitle } = await import("./toplu");
  const { tik } = await import("./tik");
  Object.assign(M.SEFER[0]!, { topluCikis: T - 60_000 });
  Object.assign(M.SEFER[0]!.r, { tgit: 7 });
  tik();
  vi.setSystemTime(T - geri);
  tik();
  sunucu["GET /toplu"] = () => liste;
  sunucu["POST /toplu/ayril"] = () => ({}); // the rally is over
  await topluEsitle();
  await seferBitir(M.SEFER[0]!, 0);
  sunucu["GET /toplu"] = () => ({ liste: [] });
  await topluEsitle();
  expect(m.tumYollar()).toEqual([]);
});

it("the castle moves also while the server can't be asked to let go of an army", async () => {
  const { M, m } = await harita("destek", {});
  const { herkesEve } = await import("./cagir");
  m.arkaEkle({ ...M.SEFER[0]!.r, tur: "topla", tplRez: 7, kaynak: {} } as Rota);
  const bitti = vi.fn();
  void herkesEve().then(bitti);
  expect(M.ARKA).toEqual([]); // he may turn to his castle now, and this page stores nothing more
  await vi.advanceTimersByTimeAsync(2000);
  expect([bitti.mock.calls.length, M.SEFER.length]).toEqual([1, 1]);
});
