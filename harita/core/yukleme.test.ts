import { beforeEach, describe, expect, it, vi } from "vitest";
import { sahne } from "./test-ekrani";

let s: ReturnType<typeof sahne>;
beforeEach(() => {
  vi.useFakeTimers({ now: 1e12 });
  s = sahne({ "PUT /kale": () => ({}), "GET /hesap/durum": () => ({ var: true }) });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", { elmas: 50, kale: 5, ar: { a1: 3, a2: 2 }, canta: { hiz: 9, kep: 4 }, tas: ["s1"] });
  return () => vi.useRealTimers();
});
const yuklemeler = () => s.gidenler("PUT /kale").length;

it("sends one upload for a burst of saves, and the next one 15 s after the last reply", async () => {
  const BV = await s.ac();
  for (let i = 0; i < 10; i++) BV.kaydet(BV.yukle());
  await vi.advanceTimersByTimeAsync(2900);
  expect(yuklemeler()).toBe(0);
  await vi.advanceTimersByTimeAsync(200); // the screen's first upload takes the burst along
  expect(yuklemeler()).toBe(1);
  await vi.advanceTimersByTimeAsync(1900);
  BV.kaydet(BV.yukle());
  await vi.advanceTimersByTimeAsync(12_900);
  expect(yuklemeler()).toBe(1);
  await vi.advanceTimersByTimeAsync(200);
  expect(yuklemeler()).toBe(2);

  const d = BV.yukle();
  d.canta.kalkan2 = 1;
  BV.kullan(d, "kalkan2");
  BV.kaydet(d);
  await vi.advanceTimersByTimeAsync(10);
  expect(s.gidenler("PUT /kale")[2]?.govde, "a shield does not wait").toHaveProperty("durum.kalkan", d.kalkan);
});

it("shortens the reports of a mailbox that is too long for the server", async () => {
  s.sunucu["PUT /kale"] = ({ govde }) => (JSON.stringify(govde).length > 20_000 ? 413 : {});
  const BV = await s.ac();
  const veri = {
    tip: "savunma",
    destekler: Array.from({ length: 900 }, (_, i) => ({ ad: `${i}`, giden: 5, kalan: 5 })),
  };
  BV.kaydet({ ...BV.yukle(), posta: [{ z: 1, baslik: "", govde: "", tur: "zafer", yeni: 0, veri: veri as never }] });
  expect(await BV.sunucuyaYaz(true)).toBe(false);
  expect(await BV.sunucuyaYaz(true)).toBe(true);
});

it("joins an upload that is under way, but flushes behind it", async () => {
  const BV = await s.ac();
  let birak = () => {};
  s.sunucu["PUT /kale"] = () => new Promise((r) => (birak = () => r({})));
  const ilk = BV.sunucuyaYaz(true);
  await vi.advanceTimersByTimeAsync(0);
  const d = BV.yukle();
  d.elmas = 51;
  BV.kaydet(d);
  const son = BV.sonKayit();
  expect(yuklemeler()).toBe(1);
  s.sunucu["PUT /kale"] = () => ({});
  birak();
  await Promise.all([ilk, son]);
  expect(s.gidenler("PUT /kale").map((i) => (i.govde!.durum as { elmas: number }).elmas)).toEqual([50, 51]);
});

it("sends what was saved meanwhile when the page is left before the reply, and ignores what comes late", async () => {
  const BV = await s.ac();
  const birak: ((yanit: object) => void)[] = [];
  s.sunucu["PUT /kale"] = () => new Promise((r) => birak.push(r));
  void BV.sunucuyaYaz(true);
  await vi.advanceTimersByTimeAsync(0);
  vi.stubGlobal("document", { ...document, hidden: true });
  const birlikte = BV.sunucuyaYaz(true); // nothing new: the one on the way will do
  const d = BV.yukle();
  d.elmas = 51;
  BV.kaydet(d);
  const son = BV.sunucuyaYaz(true);
  await vi.advanceTimersByTimeAsync(0);
  const [ilk, ikinci] = s.gidenler("PUT /kale").map((i) => i.govde as { sira: number; durum: { elmas: number } });
  expect([ilk!.durum.elmas, ikinci!.durum.elmas, ikinci!.sira > ilk!.sira]).toEqual([50, 51, true]);
  birak[1]!({});
  birak[0]!({ eski: true, duzelt: { elmas: 0 } });
  expect(await Promise.all([birlikte, son])).toEqual([true, true]);
  expect(s.oku("brenvald_kale").elmas).toBe(51);
});

it("goes on behind the server's newest number when the store was wiped and the clock is late", async () => {
  const BV = await s.ac();
  let enYeni = 2e12;
  s.sunucu["PUT /kale"] = ({ govde }) => {
    const sira = govde!.sira as number;
    if (sira < enYeni) return { eski: true, sira: enYeni };
    enYeni = sira;
    return {};
  };
  await BV.sunucuyaYaz(true);
  expect([yuklemeler(), enYeni > 2e12]).toEqual([2, true]);
});

it("has what it has forgotten with the first answer, and begins anew for nothing else", async () => {
  const BV = await s.ac();
  const donuyor = { arka: [{ bitis: 9, r: { tur: "donus" } }] };
  s.yaz("brenvald_yolda", donuyor);
  await BV.sunucuyaYaz(true);
  const { sira, durum } = s.gidenler("PUT /kale")[0]!.govde as { sira: number; durum: object };
  s.yaz("brenvald_yolda", { arka: [{ bitis: 5, r: { tur: "canavar" } }] });
  s.sunucu["GET /ben"] = () => ({ kale: { durum: { ...durum, elmas: 70 }, x: 1, y: 1, sira: sira + 1000 } });
  for (const [sunucunun, kez] of [
    [sira, 0],
    [sira + 1000, 1],
    [sira + 1000, 1],
  ] as const) {
    s.sunucu["GET /hesap/durum"] = () => ({ var: true, sira: sunucunun });
    await s.ac();
    await vi.advanceTimersByTimeAsync(100);
    expect(s.konum.reload).toHaveBeenCalledTimes(kez);
  }
  const { elmas, _yolda } = s.oku("brenvald_kale");
  expect([elmas, yuklemeler()]).toEqual([70, 1]);
  expect([s.oku("brenvald_yolda"), _yolda], "its armies go on where they were then").toEqual([donuyor, undefined]);

  // Another window has played while the phone had stopped this one, which does not read yet what that has stored.
  const uyanan = await s.ac();
  (await import("./durum-paketi")).yineGoruldu();
  s.sunucu["GET /hesap/durum"] = () => ({ var: true, sira: sira + 9000 });
  await uyanan.yasakBak();
  expect(s.konum.reload).toHaveBeenCalledOnce();
});

it("keeps nobody waiting for a castle that the server refuses for good, however often it is saved", async () => {
  const BV = await s.ac();
  s.sunucu["PUT /kale"] = () => {
    BV.kaydet(BV.yukle());
    return 400;
  };
  const bitti = vi.fn();
  void (await import("./yukleme")).kaleTaninsin().then(bitti);
  await vi.advanceTimersByTimeAsync(1000);
  expect(bitti).toHaveBeenCalled();
});

it("goes on with the server's castle where the device takes nothing: each new page would begin anew", async () => {
  await (await s.ac()).sunucuyaYaz(true);
  const sira = Date.now() + 1000;
  s.sunucu["GET /hesap/durum"] = () => ({ var: true, sira });
  s.sunucu["GET /ben"] = () => ({ kale: { durum: { elmas: 70 }, x: 1, y: 1, sira } });
  vi.setSystemTime(Date.now() + 60_000);
  vi.stubGlobal("localStorage", { ...localStorage, setItem: () => expect.fail("full"), removeItem: () => {} });
  const BV = await s.ac();
  await vi.advanceTimersByTimeAsync(100);
  BV.kaydet({ ...BV.yukle(), dem: 5 });
  await BV.sunucuyaYaz(true);
  expect([s.konum.reload.mock.calls.length, s.gidenler("PUT /kale").at(-1)!.govde]).toMatchObject([
    0,
    { durum: { elmas: 70, dem: 5 } },
  ]);
});

it("starts again with the server's castle when the device has forgotten its last minutes", async () => {
  let son = 0;
  const kayitli: { sira: number; siralar?: number[] }[] = [];
  s.sunucu["PUT /kale"] = ({ govde }) => {
    const g = govde as { sira: number; siralar?: number[] };
    kayitli.push(g);
    if (g.siralar && son > g.siralar[0]! && !g.siralar.includes(son)) return { eski: true, sira: son };
    son = g.sira;
    return {};
  };
  let BV = await s.ac();
  await BV.sunucuyaYaz(true);
  const eski = ["kale", "sira", "siralar"].map(
    (k) => [`brenvald_${k}`, localStorage.getItem(`brenvald_${k}`)!] as const,
  );
  for (const elmas of [60, 70]) {
    BV.kaydet({ ...BV.yukle(), elmas });
    await BV.sunucuyaYaz(true);
  }
  expect(s.konum.reload).not.toHaveBeenCalled();

  // It dies before its store is on the disk, and its player goes on where the line is dead.
  for (const [k, v] of eski) localStorage.setItem(k, v);
  const avda = { arka: [{ bitis: 9 }] };
  s.yaz("brenvald_odenen", [
    { ik: "a", hesap: 1 },
    { ik: "b", hesap: 2 },
  ]);
  vi.setSystemTime(Date.now() + 60_000);
  s.sunucu["GET /ben"] = () => {
    const durum = { elmas: 70, dem: 5000, bakimT: Date.now() - 60_000, _yolda: {} };
    return { kale: { durum, x: 1, y: 1, resim: "yeni.jpg", sira: son } };
  };
  const ac = async () => {
    BV = await s.ac();
    await (await import("./sakli-kale")).kaleHazir();
  };
  for (const dem of [100, 200]) {
    await ac(); // he turns to the next screen before the server has answered
    const d = BV.yukle();
    BV.kaydet({ ...d, dem: d.dem - dem });
    s.yaz("brenvald_yolda", avda); // an army that he sends meanwhile goes on, and one that fights does it once
    dispatchEvent(new Event("pagehide"));
  }
  const giden = { ik: "c", hesap: 1, t: Date.now() }; // an army that leaves while the phone hears what it has forgotten
  s.yaz("brenvald_odenen", [...s.oku("brenvald_odenen"), giden]);
  await BV.sunucuyaYaz(true);
  expect(s.konum.reload).toHaveBeenCalledOnce();
  await ac();
  await BV.sunucuyaYaz(true);
  const { elmas, dem } = BV.yukle();
  expect([elmas, dem, son, s.konum.reload.mock.calls.length]).toEqual([70, 4700, kayitli.at(-1)!.sira, 1]);
  expect([s.oku("brenvald_yolda"), s.oku("brenvald_odenen")]).toEqual([avda, [{ ik: "b", hesap: 2 }, giden]]);
  expect(BV.benimResim()).toBe("yeni.jpg");
  await BV.sunucuyaYaz(true);
  expect(kayitli.at(-1)!.siralar, "asked once a page: another window may have noted its numbers over these").toBe(
    undefined,
  );
  // A new phone that was set up from a copy of this one plays on, with the right time or a fast clock, and this page is still
  // open. It slept before it could read the answer to its last upload.
  for (const [i, saat] of [1000, 7_200_000].entries()) {
    await ac();
    const yuklendi = BV.sunucuyaYaz(true);
    await vi.waitFor(() => expect(son).toBe(kayitli.at(-1)!.sira));
    vi.setSystemTime(Date.now() + 3_600_000);
    (await import("./durum-paketi")).yineGoruldu();
    const d = BV.yukle();
    BV.bakimIsle(d);
    BV.kaydet(d);
    vi.setSystemTime(Date.now() + 5000);
    await yuklendi;
    son += saat;
    await BV.sunucuyaYaz(true);
    expect(s.konum.reload).toHaveBeenCalledTimes(2 + i);
    const { ate, bakimT } = s.oku("brenvald_kale");
    expect([ate, Date.now() - bakimT], "the troops eat there what they ate here").toEqual([100_000, 60_000]);
  }
  await ac();
  for (let i = 0; i < 3; i++) {
    await BV.sunucuyaYaz(true);
    son += 1000;
    vi.setSystemTime(Date.now() + 60_000);
  }
  expect(
    s.konum.reload,
    "both are looked at: each would begin anew after each upload of the other",
  ).toHaveBeenCalledTimes(3);
});

it("tries again by itself when there was no answer, or the server could not save", async () => {
  delete s.sunucu["PUT /kale"];
  const BV = await s.ac();
  expect(await BV.sunucuyaYaz(true)).toBe(false);
  s.sunucu["PUT /kale"] = () => "<h1>Otel Wi-Fi</h1>";
  expect(await BV.sonKayit()).toBe(false);
  s.sunucu["PUT /kale"] = () => ({});
  await vi.advanceTimersByTimeAsync(20_000);
  const n = yuklemeler();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([n >= 3, yuklemeler()]).toEqual([true, n]);

  s.sunucu["PUT /kale"] = () => ({ http: 503, hata: "Oyun şu an kaydedemiyor, biraz sonra dene" });
  expect(await BV.sunucuyaYaz(true)).toBe(false);
  s.sunucu["PUT /kale"] = () => ({});
  await vi.advanceTimersByTimeAsync(60_000);
  expect(yuklemeler()).toBe(n + 2);
});

it("uploads nothing in the place of a castle that turned unreadable", async () => {
  const BV = await s.ac();
  localStorage.setItem("brenvald_kale", '{"kale":5,"dem":24');
  await BV.sunucuyaYaz(true);
  expect(yuklemeler()).toBe(0);
});

describe("the reply", () => {
  it("gives the stone back when the castle may not move to where it was paid for", async () => {
    const BV = await s.ac();
    const { isinOdendi } = await import("./isin");
    let birak = (_: object) => {};
    s.sunucu["PUT /kale"] = () => new Promise((r) => (birak = r));
    s.yaz("brenvald_konum", { x: 1, y: 1 });
    const eski = BV.sunucuyaYaz(true);
    await vi.advanceTimersByTimeAsync(0);
    s.yaz("brenvald_konum", { x: 5, y: 5 });
    isinOdendi(5, 5);
    birak({}); // says nothing about the new place
    await eski;
    s.sunucu["PUT /kale"] = ({ govde }) => (govde!.x === 5 ? { konum: { x: 1, y: 1 } } : {});
    for (let i = 0; i < 2; i++) await BV.sunucuyaYaz(true);
    expect([s.oku("brenvald_konum"), s.oku("brenvald_kale").canta.isin]).toEqual([{ x: 1, y: 1 }, 1]);
  });

  it("replaces the whole castle and starts the page again", async () => {
    const BV = await s.ac();
    const eski = BV.yukle();
    s.yaz("brenvald_ittifak", { kisa: "KRT" });
    s.yaz("brenvald_odenen", [{ hesap: 1 }, { hesap: 2 }]);
    const durum = { kale: 1, _yoldas: { kod: "ayi", ad: "" }, _kilit: 8 };
    s.sunucu["PUT /kale"] = () => ({ sifir: { t: 77, durum }, duzelt: { elmas: 0 } });
    await BV.sunucuyaYaz(true);
    BV.kaydet(eski);
    expect(s.oku("brenvald_kale")).toEqual({
      ...{ kale: 1, _kilit: 8, _kilitGordu: 8, _sifirGordu: 77 },
      _iz: expect.any(String),
    });
    expect([s.oku("brenvald_ittifak"), s.oku("brenvald_yoldas").kod]).toEqual([null, "ayi"]);
    expect(s.oku("brenvald_odenen"), "another account's open price is its own").toEqual([{ hesap: 2 }]);
    expect(s.konum.reload).toHaveBeenCalledOnce();
  });

  it.each([
    ["sets the gems", { elmas: 80 }, { elmas: 80, kale: 5 }],
    ["lowers, never raises", { kale: 9, ek: { dem: 7, gum: 1e9 } }, { kale: 5, dem: 7, gum: 30_000 }],
    [
      "takes away what bag and research may not hold",
      { ek: { canta: { hiz: 5 }, ar: { a1: 1 } } },
      { canta: { hiz: 5, kep: 0 }, ar: { a1: 1, a2: 0 } },
    ],
  ])("corrects the state: %s", async (_, duzelt, sonuc) => {
    s.sunucu["PUT /kale"] = () => ({ duzelt });
    const BV = await s.ac();
    await BV.sunucuyaYaz(true);
    expect(s.oku("brenvald_kale")).toMatchObject(sonuc);
    expect(s.oku("brenvald_kale").tas).toBeUndefined();
  });
});
