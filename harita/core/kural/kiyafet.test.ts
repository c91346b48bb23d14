import { beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../kurallar";
import type { Durum } from "../tipler";
import { yeniDurum } from "../yeni-durum";

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 2, 18, 12) });
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  };
});
const kale = (ek: Partial<Durum> = {}): Durum => ({ ...yeniDurum(), canta: {}, ...ek });

describe("the bonus", () => {
  const d = kale({
    dostK: { kilic: 2, kalkan: 4, cizme: 9 },
    dostR: 2,
    dostP: { sv: [], t: [[], [], [], [5, 1, 7], [], [1]], v2: 1 },
    kmKiy: { eldiven: 1, zirh: 3 },
    kmTas: [[], [2], [], [], [3, 3, 3]],
  });
  it.each([
    // companion's gems + outfit and spirit + commander
    ["sal", 60 + 26, 10 + 60],
    ["sav", 6, 30 + 20],
    ["can", 46, 0],
    ["hiz", 10, 0],
    ["top", 0, 0],
    ["yuk", 0, 0],
  ])("of kind %s adds up what both wear", (tur, dost, komutan) => {
    expect([BV.dostYuzde(d, tur), BV.kmYuzde(d, tur), BV.parsYuzde(d, tur)]).toEqual([dost, komutan, dost + komutan]);
  });
  it("of somebody who wears nothing is none", () => {
    expect([BV.parsYuzde(null, "sal"), BV.parsYuzde({} as Durum, "sal"), BV.parsTemel(null, "can")]).toEqual([0, 0, 0]);
  });
});

describe("whatever is moved, merged, broken or raised", () => {
  // In level-1 gems, merging and breaking neither create nor destroy worth. Raising with black diamonds does, and is paid.
  const parcaDegeri = (sv = 0) => BV.KY_BOZ[sv]!;
  const deger = (d: Durum) => {
    let top = 0;
    for (const [k, n] of Object.entries(d.canta)) {
      expect(n).toBeGreaterThan(0);
      if (k.startsWith("dt")) top += n * BV.DT_BIRIM[Number(k[2])]!;
      else if (k.startsWith("ky_")) top += n * parcaDegeri(Number(k.at(-1)));
      else if (k.startsWith("druh_")) top += n * 3 ** Number(k.at(-1));
    }
    for (const giyilen of [d.dostK, d.kmKiy]) for (const sv of Object.values(giyilen ?? {})) top += parcaDegeri(sv);
    for (const sv of [d.dostP?.t, d.kmTas].flat(2)) top += BV.DT_BIRIM[sv ?? 0]!;
    return top + (d.dostR ? 3 ** d.dostR : 0);
  };
  const sec = <X>(l: readonly X[]) => l[Math.floor(Math.random() * l.length)]!;
  const parca = () => sec([...BV.KIYAFET.map(([p]) => p), "toString"]);
  const sv = () => sec([0, 1, 2, 3, 4, 5, 1.5, Number.NaN]);
  const yer = () => [sec([-1, 0, 1, 2, 3, 4, 5, 6]), sec([0, 1, 2, 3])] as const;
  const islemler: Record<string, (d: Durum) => string> = {
    kyBirlestir: (d) => BV.kyBirlestir(d, parca(), sv()),
    kyGiyiliBirlestir: (d) => BV.kyGiyiliBirlestir(d, parca(), sec(["km", "dost"])),
    kyBoz: (d) => BV.kyBoz(d, parca(), sv(), sec([1, 2, -3, 99])),
    kyGiy: (d) => BV.kyGiy(d, parca(), sv()),
    kyGiyEnIyi: (d) => BV.kyGiyEnIyi(d, parca()),
    kyCikar: (d) => BV.kyCikar(d, parca()),
    kmKyTak: (d) => BV.kmKyTak(d, parca(), sv()),
    kmKyCikar: (d) => BV.kmKyCikar(d, parca()),
    drBirlestir: (d) => BV.drBirlestir(d, sv()),
    drVer: (d) => BV.drVer(d, sv()),
    dtasTak: (d) => BV.dtasTak(d, ...yer(), sv()),
    dtasCikar: (d) => BV.dtasCikar(d, ...yer()),
    dtYukselt: (d) => BV.dtYukselt(d, ...yer(), "tas"),
    kmTasTak: (d) => BV.kmTasTak(d, ...yer(), sv()),
    kmTasCikar: (d) => BV.kmTasCikar(d, ...yer()),
    kmTasYukselt: (d) => BV.kmTasYukselt(d, ...yer(), "tas"),
    dtasBirlestir: (d) => BV.dtasBirlestir(d, sv()),
    kyYukselt: (d) => BV.kyYukselt(d, parca()),
    kmKyYukselt: (d) => BV.kmKyYukselt(d, parca()),
    kepliDt: (d) => BV.dtYukselt(d, ...yer()),
    kepliKm: (d) => BV.kmTasYukselt(d, ...yer(), "kep"),
  };

  it("keeps its worth, and a refusal changes nothing", () => {
    let tohum = 7;
    vi.spyOn(Math, "random").mockImplementation(() => {
      tohum = (tohum * 16_807) % 2_147_483_647;
      return tohum / 2_147_483_647;
    });
    const canta: Durum["canta"] = { kep: 5000, druh_1: 9, druh_2: 2, dt1: 60, dt2: 9, dt3: 4, dt4: 3, dt5: 2 };
    for (const [p] of BV.KIYAFET) for (const n of [1, 2, 3]) canta[BV.kyKod(p, n)] = 6;
    const d = kale({ canta });
    const olan = new Set<string>();
    for (let i = 0; i < 6000; i++) {
      const ad = sec(Object.keys(islemler));
      const once = structuredClone(d);
      const yazi = islemler[ad]!(d);
      if (yazi) expect(d, `${ad}: ${yazi}`).toEqual(once);
      else {
        olan.add(ad);
        const odenen = BV.cantaAdet(once, "kep") - BV.cantaAdet(d, "kep");
        if (odenen) expect([BV.KEP_BEDEL.includes(odenen), deger(d) > deger(once)]).toEqual([true, true]);
        else expect(deger(d), ad).toBe(deger(once));
      }
    }
    expect([...olan].sort()).toEqual(Object.keys(islemler).sort());
  });
});

describe("gems", () => {
  it.each<[string, Durum["canta"], number, boolean, Durum["canta"]]>([
    ["of the lowest level pay first, and change comes back", { dt2: 1, dt5: 1 }, 3, true, { dt1: 20 }],
    ["that are too few stay", { dt2: 1 }, 3, false, { dt2: 1 }],
  ])("%s", (_, canta, tutar, odendi, sonra) => {
    const d = kale({ canta });
    expect([BV.dtYakitHarca(d, tutar), d.canta]).toEqual([odendi, sonra]);
  });

  it.each<[Durum["canta"], number, string, Durum["canta"]]>([
    [{ dt1: 2 }, 1, "", { dt2: 1 }],
    [{ dt1: 2, dt2: 1 }, 2, "Sv 2 Mücevher + 3 tane Sv 1 değerinde mücevher gerekir", { dt1: 2, dt2: 1 }],
    [{ dt5: 9 }, 5, "Bu mücevher birleştirilemez", { dt5: 9 }],
  ])("%j merged at level %i: %s", (canta, sv, yazi, sonra) => {
    const d = kale({ canta });
    expect([BV.dtasBirlestir(d, sv), d.canta]).toEqual([yazi, sonra]);
  });

  it("are raised for black diamonds or gems, and the texts name the price", () => {
    const d = kale({ canta: { kep: 119, dt1: 9 }, dostP: { sv: [], t: [[4, 5]], v2: 1 } });
    expect([BV.dtYukselt(d, 0, 0), BV.dtYukselt(d, 0, 0, "tas"), BV.dtYukselt(d, 0, 1), BV.dtYukselt(d, 0, 2)]).toEqual(
      [
        "120 Kara Elmas gerekir (sende 119)",
        "Çantadaki mücevherler 10 tane Sv 1 değerinde olmalı",
        "Mücevher en üst seviyede",
        "Bu yuva boş",
      ],
    );
  });

  it("came from the stones of older versions at the first look at a player's power", () => {
    const gecmis = Date.now() - 1;
    const d = kale({
      canta: { v1: 2, s3: 1 },
      tas: ["s2", null, "gtas", "v3"],
      tasSure: { v3: gecmis, s2: gecmis + 9 },
    });
    BV.saldiriGucu(d);
    expect([d.canta, "tas" in d, "tasSure" in d]).toEqual([{ dt2: 2, dt3: 1, dt4: 2 }, false, false]);
    expect([BV.tasTak(d, 0, "v1"), BV.tasTak(d, 3, "v1"), BV.tasTak(d, 6, "v1"), BV.tasSayi(d, "v1")]).toEqual([
      "Bu yuvaya yalnız saldırı taşı takılır",
      "Çantanda taş yok",
      "Geçersiz",
      0,
    ]);
  });
});

it("a piece is forged from pages, iron and silver", () => {
  const d = kale({ canta: { psayfa: 5 }, dem: 50_000, gum: 1999 });
  const yazilar = [BV.kyDov(d, "tac"), BV.kyDov(d, "kilic")];
  d.gum = 2000;
  yazilar.push(BV.kyDov(d, "kilic"), BV.kyDov(d, "kilic"));
  expect(yazilar).toEqual(["Geçersiz", "Gümüş yetmiyor", "", "5 Parşömen Sayfası gerekir"]);
  expect(d).toMatchObject({ dem: 0, gum: 0, canta: { ky_kilic_1: 1 } });
});

describe("companion books", () => {
  it("are granted within the limits of a day in Turkey", () => {
    const d = kale();
    expect(["dk3", "dk3", "dk1"].map((k) => BV.dkVer(d, k))).toEqual([1, 1, 0]);
    vi.setSystemTime(Date.UTC(2026, 2, 18, 21));
    expect(["dk1", "dk1", "dk1", "dk1", "dk1", "dk1", "dk1", "adet"].map((k) => BV.dkVer(d, k))).toEqual([
      1, 1, 1, 1, 1, 1, 0, 0,
    ]);
    expect(d.canta).toEqual({ dk1: 6, dk3: 2 });
  });

  it("are read as far as they help", () => {
    const d = kale({ kale: 3, canta: { dk1: 9 } });
    expect(BV.dkKullan(d, "dk1", 9)).toEqual({ harcanan: 3, xp: 1500, atla: 2 });
    expect([d.canta, d.yoldasSv, d.xp]).toEqual([{ dk1: 6 }, 3, 300]);
    expect(BV.dkKullan(d, "dk1", 1)).toEqual({ hata: "Dost tavanda: önce kaleni yükselt" });
    d.kale = 4;
    expect(["dk2", "gunAdet"].map((k) => BV.dkKullan(d, k, 1))).toEqual([
      { hata: "Yeterli kitap yok" },
      { hata: "Geçersiz" },
    ]);
  });
});
