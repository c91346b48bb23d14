import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Birim, Durum, Ordu } from "../tipler";
import { durumTamamla, yeniDurum } from "../yeni-durum";

const T = new Date(2026, 2, 18, 12).getTime();
const sans = (x: number) => vi.spyOn(Math, "random").mockReturnValue(x);
beforeEach(() => {
  vi.useFakeTimers({ now: T });
  sans(0.5);
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  };
});
const kale = (ek: Partial<Durum> = {}): Durum => ({ ...yeniDurum(), rehberBitti: 1, ...ek });

describe("a fight in rounds", () => {
  it.each([
    ["equals", 1, [90.5, 81.9, 74.1, 67.1, 60.7].map((x) => [x, x]), 0.393, 0.393],
    [
      "a crushing attack",
      100,
      [
        [100, 15],
        [97, 0],
      ],
      0.03,
      1,
    ],
    [
      "a hopeless one",
      0.05,
      [
        [15, 99.9],
        [10, 98],
      ],
      0.9,
      0.02,
    ],
  ])("of %s", (_, oran, turlar, ka, kd) => {
    const sonuc = BV.turSavas(oran);
    expect(sonuc).toMatchObject({ tur: turlar.length, turlar });
    expect([sonuc.ka, sonuc.kd].map((x) => Number(x.toFixed(3)))).toEqual([ka, kd]);
  });
  it("takes any ratio", () => {
    expect(BV.turSavas(Number.NaN)).toEqual(BV.turSavas(0));
    expect(BV.turSavas(Number.POSITIVE_INFINITY)).toEqual(BV.turSavas(1000));
  });
});

it("an army's power, worked out by hand", () => {
  const d = kale({ kale: 10, yoldasSv: 5, vip: T + 1, ar: { yuk: 10, sef: 5 }, bSefer: T + 1000 });
  // 100 × 10 × 1.04, companion 2 × 1.6 / 1.4, castle 1.4, VIP 5 %
  const yalniz = 100 * 10 * 1.04 * 3.2 * 1.05;
  const ordu = { koc: 100 };
  expect([1, 2, 3, 5].map((n) => BV.saldiriGucu(d, n, ordu))).toEqual(
    [1, 2 * 1.2, 3 * 1.3, 5 * 1.4].map((kat) => Math.round(yalniz * kat)),
  );
  expect(BV.bonusHesap(d, { tur: "kale", agir: "at" }, false)).toEqual({ koc: 137, ari: 53, at: 53, gergedan: 53 });
  expect([BV.tasima({ koc: 10, karinca: 1 }, d), BV.yuk("at", d)]).toEqual([280 * 2 * 1.3, 78]);
  expect(BV.seferDetay(d)).toEqual({ taban: 99_360, tas: 0, ar: 10, bs: 20, bsKalan: 1000, top: 129_168 });
  expect([BV.seferSiniri(yeniDurum()), BV.hastaneKapasite(yeniDurum())]).toEqual([9936, 2252]);
});

describe("an attack on a castle", () => {
  const guclu = (ek: Partial<Durum> = {}) =>
    kale({ suru: { koc: 9000, ari: 1000, at: 0, gergedan: 0, karinca: 400 }, ...ek });

  it("brings loot, experience, a task, a mail and the report", () => {
    const d = guclu({ kale: 12, yoldasSv: 1, ist: { zafer: 2, enSv: 11 } as Durum["ist"] });
    const rapor = BV.savas(d, 10, 1, "Kuzey Kalesi", { koc: 99_999, karinca: 400 }, "at");
    expect(rapor).toMatchObject({ kazandi: true, oran: 0.03, xp: 600, atla: 1, yoldasSv: 2, hedefAd: "Kuzey Kalesi" });
    expect(rapor.ganimet).toEqual([66_500, 45_500]);
    expect([d.dem, d.ate]).toEqual([216_500, 145_500]);
    // 270 rams fall: 216 die, 54 are wounded; carriers lose half as many
    expect(rapor.satir.map((s: { olen: number; yarali: number }) => [s.olen, s.yarali])).toEqual([
      [216, 54],
      [0, 0],
      [0, 0],
      [0, 0],
      [5, 1],
    ]);
    expect(d.suru).toEqual({ koc: 8730, ari: 1000, at: 0, gergedan: 0, karinca: 394 });
    expect([d.yarali.koc, d.sonKayip]).toEqual([54, { t: T, birlik: { koc: 216, karinca: 5 } }]);
    expect(d.ist).toEqual({ zafer: 3, yenilgi: 0, dem: 66_500, ate: 45_500, yarali: 55, olen: 221, enSv: 11 });
    expect(d.gorev!.say).toEqual({ zafer: 1 });
    expect(d.rapor).toBe(rapor);
    expect(d.posta![0]).toMatchObject({
      baslik: "Kazandın · Kuzey Kalesi",
      tur: "zafer",
      veri: { tip: "savas", kaleBen: 12, gucBen: BV.guc(d), A: rapor.A },
    });
    expect(d.posta![0]!.govde.split("\n")).toEqual([
      `Güç puanın ${BV.guc(d).toLocaleString("tr")} · rakibin gücü ≈ 38.500 (Sv 10).`,
      "9.400 askerle saldırdın (Koç Muharibi 9.000, Taşıyıcı 400).",
      `Saldırı gücün ${rapor.A.toLocaleString("tr")} · karşı güç ${rapor.D.toLocaleString("tr")}.`,
      "Ganimet: +66.500 Demir, +45.500 Lav.",
      "Yaralı 55 · kayıp 221.",
    ]);
  });

  it("loses on a tie, and the hospital takes whom it has beds for", () => {
    const d = guclu({ yarali: { koc: 2242, ari: 0, at: 0, gergedan: 0, karinca: 0 } });
    vi.spyOn(BV, "savunmaGucu").mockReturnValue(BV.saldiriGucu(d, 1, undefined, { tur: "kale" }));
    const rapor = BV.savas(d, 3, 1, "Kale");
    expect(rapor).toMatchObject({ kazandi: false, ganimet: [0, 0], xp: 45 });
    expect(rapor.A).toBe(rapor.D);
    expect(rapor.satir.map((s: { yarali: number }) => s.yarali)).toEqual([10, 0, 0, 0, 0]);
    expect([d.ist!.yenilgi, d.gorev, d.posta![0]!.tur]).toEqual([1, undefined, "yenilgi"]);
    expect(d.posta![0]!.govde).not.toContain("Ganimet");
  });

  it("of several shares the loot that all can carry", () => {
    const ganimet = (n: number, asker: number) => {
      const d = guclu();
      vi.spyOn(BV, "savunmaGucu").mockReturnValue(1);
      return BV.savas(d, 10, n, "", { at: 0, koc: asker }).ganimet;
    };
    const tek = ganimet(1, 1000); // 970 survivors carry 20 each
    expect(tek[0]! + tek[1]!).toBeCloseTo(19_400, -1);
    expect(ganimet(3, 1000)).toEqual(tek);
    expect(ganimet(3, 9000)).toEqual([22_167, 15_167]);
  });
});

describe("a creature", () => {
  it.each([
    [26, 9, [15_000, 15_000, 3000, 0]],
    [26, 10, [5000, 5000, 1000, 0]],
    [3, 10, [1000, 1000, 1000, 1]],
    [8, 0, [1000, 1000, 1000, 2]],
  ])("of level %i leaves, after %i others: %j", (sv, bugun, odul) => {
    sans(0.1);
    expect(BV.yaratikOdul(sv, bugun)).toEqual(odul);
  });
  it("says what it leaves", () => {
    expect([5, 6, 11, 25, 26].map(BV.yaratikCikar)).toEqual([
      "1 Kara Elmas + az kaynak",
      "2 Kara Elmas + az kaynak",
      "2 kat Komutan XP + 2 kat dost XP + az kaynak",
      "2 kat Komutan XP + 2 kat dost XP + az kaynak",
      "Bol kaynak (Demir + Lav + Gümüş)",
    ]);
    expect([1, 10].map(BV.yaratikGuc)).toEqual([3000, 119_432]);
  });

  it("kills nobody, and opens the next level when it is beaten", () => {
    const d = kale();
    const suru = structuredClone(d.suru);
    expect(BV.yaratikSavas(d, 2, null, "Ejder", true, 0.0001)).toMatchObject({
      kazandi: false,
      xp: 20,
      ganimet: [0, 0],
    });
    expect([BV.yaratikBugun(d), BV.yaratikSinir(d), d.dem]).toEqual([0, 1, 150_000]);
    expect(BV.yaratikSavas(d, 2, null, "Ejder")).toMatchObject({ kazandi: true, xp: 160, yaratik: true });
    expect([d.suru, BV.yaratikBugun(d), BV.yaratikSinir(d), d.dem]).toEqual([suru, 1, 3, 151_000]);
    expect(d.posta![0]).toMatchObject({ baslik: "Kazandın · Ejder Sv 2", tur: "zafer" });
    expect(d.posta![0]!.govde).toContain("Ganimet: +1.000 Demir, +1.000 Lav, +1 Kara Elmas.");
    expect(d.ist).toMatchObject({ yaratik: 1, zafer: 0, yenilgi: 0, dem: 1000 });
    vi.setSystemTime(new Date(2026, 2, 19));
    expect([BV.yaratikBugun(d), BV.yaratikSinir(kale({ yaratikEn: 30 })), BV.yaratikHak(d)]).toEqual([0, 30, 12]);
  });
});

it("finished jobs are applied once: soldiers, levels, experience, tasks", () => {
  const d = kale({
    yoldasSv: 1,
    xp: 388,
    kuyruk: { koc: { adet: 50, bas: 0, bitis: T }, at: { adet: 9, bas: 0, bitis: T + 1 } },
    insaat: [{ kod: "kale", bitis: T }, null as never, { kod: "destek", bitis: T }, { kod: "ari", bitis: T + 1 }],
  });
  expect(BV.islerBitir(d)).toBe(true);
  expect([d.suru.koc, d.kale, d.bina.destek, d.bina.ari]).toEqual([710, 2, 1, 1]);
  expect([d.yoldasSv, d.xp]).toEqual([2, 388 + 600 + 120 - 400]);
  expect([Object.keys(d.kuyruk), d.insaat!.map((i) => i.kod)]).toEqual([["at"], ["ari"]]);
  expect(d.toplam).toEqual({ uret: 50, yukselt: 2 });
  const sonra = structuredClone(d);
  expect(BV.islerBitir(d)).toBe(false);
  expect(d).toEqual(sonra);
});

describe("a record of any age", () => {
  const sayilar = (x: unknown): number[] =>
    typeof x === "number" ? [x] : x && typeof x === "object" ? Object.values(x).flatMap(sayilar) : [];
  const saglam = (x: unknown) => {
    for (const n of sayilar(x)) expect(Number.isFinite(n) && n >= 0).toBe(true);
  };

  it.each([
    ["bare", { kale: 3 }],
    ["empty", {}],
    ["from the start", yeniDurum()],
  ])("gives real numbers: %s", (_, kayit) => {
    const d = kayit as Durum;
    saglam([
      BV.guc(d),
      BV.saldiriGucu(d),
      BV.bonusHesap(d),
      BV.seferDetay(d),
      BV.hastaneKapasite(d),
      BV.tasima({ koc: 5 }, d),
      BV.bakimSaatlik(d),
      BV.egitimSn(d, "at"),
      BV.depoKoru(d),
      BV.kuleSavunma(d),
      BV.yaratikHak(d),
      BV.bilBedel("kule", 1, d),
    ]);
    for (const yazi of [BV.bilBaslat(d, "ar", "koc"), BV.kyDov(d, "kilic"), BV.kepHarca(d, 1)])
      expect(yazi).not.toBe("");
  });

  it("survives a battle with whatever stands in its fields", () => {
    let tohum = 11;
    vi.spyOn(Math, "random").mockImplementation(() => {
      tohum = (tohum * 16_807) % 2_147_483_647;
      return tohum / 2_147_483_647;
    });
    const tuhaf = [null, undefined, -5, 2.5, "7", "x", [], {}, Number.NaN, 1e9, true];
    const alanlar = [
      ...Object.keys(yeniDurum()),
      "ist",
      "gorev",
      "toplam",
      "ar",
      "arQ",
      "dostK",
      "dostP",
      "kmTas",
      "vip",
      "yrtGun",
      "insaat",
      "sonKayip",
      "posta",
      "bakimT",
    ];
    for (let i = 0; i < 1500; i++) {
      const kayit: Record<string, unknown> = { ...yeniDurum() };
      for (let j = 0; j < 4; j++)
        kayit[alanlar[Math.floor(Math.random() * alanlar.length)]!] = tuhaf[Math.floor(Math.random() * tuhaf.length)];
      const d = durumTamamla(kayit);
      const neydi = JSON.stringify(kayit);
      BV.islerBitir(d);
      BV.bilIsle(d);
      BV.bakimIsle(d);
      const ordu: Ordu = { koc: 100, at: Number.NaN };
      const raporlar = [BV.savas(d, 1 + (i % 40), 1, "Kale", i % 2 ? ordu : null), BV.yaratikSavas(d, 1 + (i % 30))];
      const birlikler = (["suru", "yarali"] as const).map((k) => Object.values(d[k] as Record<Birim, number>));
      const hepsi = [d.dem, d.ate, d.kale, d.xp, d.yoldasSv, d.ist, birlikler, raporlar, BV.guc(d)];
      for (const n of sayilar(hepsi)) expect(Number.isFinite(n) && n >= 0, neydi).toBe(true);
    }
  }, 60_000);
});
