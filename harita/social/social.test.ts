import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest";
import { BV } from "../core/kurallar";
import type { Gelen } from "../core/sozlesme";
import type { Posta, Rapor, SavasSatiri } from "../core/tipler";
import { saatYaz } from "../core/yardimci";
import { yeniDurum } from "../core/yeni-durum";
import { engelKur } from "./engel";
import { gelenKur } from "./gelen";
import { dakika, kartBasligi, tehditYap, uyari } from "./gelen-kural";
import { ittifakBirlestir } from "./ittifak-kayit";
import { acilacak } from "./posta-kural";
import { filmSonucu } from "./rapor/film";
import { paylasKur } from "./rapor/paylas";
import { raporGorunumu } from "./rapor/pencere";

const depo = new Map<string, string>();
beforeAll(() => {
  vi.stubGlobal("localStorage", {
    getItem: (k: string) => depo.get(k) ?? null,
    setItem: (k: string, v: string) => void depo.set(k, v),
    removeItem: (k: string) => void depo.delete(k),
  });
  vi.stubGlobal("window", globalThis);
  vi.stubGlobal("BV", Object.assign(BV, { komutanImg: () => "<img>", yukleOku: yeniDurum }));
});
beforeEach(() => depo.clear());

describe("alliance record", () => {
  const kale = { ad: "Bölge 3", il: 6, ilAd: "Ankara" };
  it("keeps what only this device knows as long as the tag stays", () => {
    const eski = { kisa: "KRT", kale, hazine: 5 };
    expect(ittifakBirlestir(eski, { kisa: "KRT", benRol: "Kurucu" })).toMatchObject({ kale, hazine: 5, kurucu: 1 });
    expect(ittifakBirlestir(eski, { kisa: "AYI" })).toEqual({
      kisa: "AYI",
      duyuru: "",
      kurucu: 0,
      onayli: false,
      basvurular: [],
      sunucu: 1,
    });
  });
});

describe("incoming threats", () => {
  const gelen = (tur: string, kalanMs = 61_000) =>
    tehditYap({ id: 1, tur, ad: "Mert", sv: 9, toplamMs: 90_000, kalanMs, asker: 5 } as Gelen, 1000);
  it.each([
    ["saldiri", "ordu", "⚔ SALDIRI GELİYOR", "Kalen saldırı altında!"],
    ["gozcu", "gozcu", "🔭 GÖZCÜ GELİYOR", "Kalene gözcü geliyor"],
    ["mgozcu", "gozcu", "🔭 MADENE GÖZCÜ", "Madendeki orduna gözcü geliyor"],
    ["maden", "maden", "⚔ MADENE SALDIRI", "Madendeki ordun saldırı altında!"],
    ["toplu", "toplu", "⚔ BRENVALD KURULUYOR", "Kalene Brenvald kuruluyor!"],
    ["constructor", "ordu", "⚔ SALDIRI GELİYOR", "Kalen saldırı altında!"],
  ])("%s", (ham, tur, baslik, bildirim) => {
    const t = gelen(ham);
    expect([t.tur, t.hamTur, kartBasligi(t), uyari(t, 1000).baslik]).toEqual([tur, ham, baslik, bildirim]);
    expect([t.t0, t.bitis]).toEqual([-28_000, 62_000]);
  });
  it("names the island that they are after", () => {
    const t = { ...gelen("saldiri"), ada: { no: 2, isim: "" } };
    expect([uyari(t, 1000).bilgi, kartBasligi(t)]).toEqual(["⚠ Adana saldırı geliyor: 2. Ada", "⚔ ADAYA SALDIRI"]);
  });
  it("the frame goes out with an attack that is called back, also when a scout still comes", () => {
    vi.useFakeTimers();
    const alarm: boolean[] = [];
    vi.stubGlobal("bvAlarm", (acik: boolean) => alarm.push(acik));
    vi.stubGlobal("BV_GELEN", null);
    vi.stubGlobal("BV_GELEN_LISTE", true);
    vi.stubGlobal("document", { getElementById: () => null, addEventListener() {} });
    gelenKur();
    const [saldiri, gozcu] = ["saldiri", "gozcu"].map(
      (tur, i) => ({ id: 10 + i, tur, ad: "Mert", sv: 9, toplamMs: 9e4, kalanMs: 6e4 }) as Gelen,
    );
    window.bvGelenGercek!([gozcu!]);
    window.bvGelenGercek!([gozcu!, saldiri!]);
    window.bvGelenGercek!([gozcu!]);
    vi.useRealTimers();
    expect(alarm.slice(-2)).toEqual([true, false]);
  });
  it.each([
    ["gozcu", [true, false]],
    ["saldiri", [true]],
  ])("after a defence the red frame goes out unless an attack follows: %s", (ham, beklenen) => {
    vi.useFakeTimers();
    const alarm: boolean[] = [];
    vi.stubGlobal("bvAlarm", (acik: boolean) => alarm.push(acik));
    vi.stubGlobal("BV_GELEN", { ...gelen(ham), bitis: Date.now() + 60_000 });
    engelKur();
    window.bvOlayGeldi!({ id: 1, tip: "savunma", posta: { baslik: "Kalen düştü", govde: "", tur: "yenilgi" } });
    vi.advanceTimersByTime(5000);
    vi.useRealTimers();
    expect(alarm).toEqual(beklenen);
  });
  it("an attack that sets out behind a scout lights the frame, too", () => {
    vi.useFakeTimers(); // no second turn
    const alarm: boolean[] = [];
    vi.stubGlobal("bvAlarm", (acik: boolean) => alarm.push(acik));
    vi.stubGlobal("BV_GELEN", null);
    vi.stubGlobal("BV_GELEN_LISTE", true);
    vi.stubGlobal("document", { getElementById: () => null, addEventListener() {} });
    gelenKur();
    const sunucudan = (id: number, tur: string) =>
      ({ id, tur, ad: "Mert", sv: 9, toplamMs: 9e4, kalanMs: 6e4 }) as Gelen;
    const liste = [sunucudan(1, "gozcu"), sunucudan(2, "saldiri")];
    for (const l of [liste.slice(0, 1), liste, liste, []]) window.bvGelenGercek!(l);
    vi.useRealTimers();
    expect(alarm).toEqual([false, true, false]);
  });
  it("who is attacked all evening uploads his castle some times a minute, and what he has done last before each arrival", async () => {
    vi.useFakeTimers({ now: 1e12 });
    vi.stubGlobal("BV_GELEN", null);
    vi.stubGlobal("BV_GELEN_LISTE", true);
    vi.stubGlobal("document", { getElementById: () => null, addEventListener() {} });
    const yuklemeler: number[] = [];
    BV.sunucuyaYaz = ((zorla?: boolean) =>
      zorla ? Promise.resolve(yuklemeler.push(Date.now()) > 0) : undefined) as never;
    gelenKur();
    for (let sn = 0; sn < 60; sn++) {
      const gelenler = [10, 20].map((ms) => ({ ...gelen("saldiri"), kalanMs: 1000 * (ms - (sn % 10)) }));
      window.bvGelenGercek!(gelenler as unknown as Gelen[]);
      BV.sunucuyaYaz();
      await vi.advanceTimersByTimeAsync(1000);
      if (sn % 10 === 9) expect(Date.now() - yuklemeler.at(-1)!).toBeLessThanOrEqual(1000);
    }
    vi.useRealTimers();
    expect(yuklemeler.length).toBeLessThan(30);
  });
  it("counts in the phone's own time", () => {
    expect([dakika(3_725_000, 0), saatYaz(3725), saatYaz(59.1), dakika(0, 9)]).toEqual([
      "62:05",
      "1:02:05",
      "1:00",
      "0:00",
    ]);
    expect(uyari(gelen("toplu"), 1000).bilgi).toContain("2 dk sonra");
  });
});

describe("block list", () => {
  it("follows a player to his next name, and knows names that objects have, too", () => {
    engelKur();
    const { bvEngelli, bvEngelDegistir } = window as Required<Pick<Window, "bvEngelli" | "bvEngelDegistir">>;
    expect(["toString", "__proto__"].map((ad) => bvEngelli(ad))).toEqual([false, false]);
    bvEngelDegistir("__proto__");
    expect(bvEngelli("__proto__")).toBe(true);
    bvEngelDegistir("Mert");
    depo.set("brenvald_mesaj_kim", '{"Mert":7}');
    expect([bvEngelli("Mert"), bvEngelli("Yeni Ad", 7), bvEngelli("Mert", 8)]).toEqual([true, true, false]);
    bvEngelDegistir("Yeni Ad", 7);
    expect(bvEngelli("Mert")).toBe(false);
  });
});

describe("mailbox", () => {
  const p = (tur: string, yeni = 1): Posta => ({ z: 1, baslik: "", govde: "", tur, yeni });
  it.each([
    [[p("brenvald")], 0, ["brenvald"]],
    [[p("brenvald"), p("gozcu")], 0, ["rapor", "gozcu"]],
    [[p("gozcu"), p("zafer")], 0, ["rapor", "savas"]],
    [[p("zafer", 0)], 2, ["mesaj"]],
    [[p("zafer", 0)], 0, null],
  ])("opens where the news are (%#)", (posta, mesaj, beklenen) => {
    expect(acilacak({ posta }, mesaj)).toEqual(beklenen);
  });
});

describe("reports", () => {
  const yazi = (x: unknown) =>
    String(x)
      .replace(/<[^>]+>/g, " ")
      .replace(/\s+/g, " ");
  const butunu = (r: Rapor) => {
    const { ust, kisaca = "", govde, not } = raporGorunumu(r, {});
    return `${ust}${kisaca}${govde}${not.filter(Boolean)}`;
  };
  const satir: SavasSatiri[] = [{ k: "koc", ad: "Koç Muharibi", giden: 100, yarali: 8, olen: 2, kalan: 90 }];
  it("shows every kind with hardly a field in it", () => {
    const hepsi: Rapor[] = [
      {},
      { tip: "savunma" },
      { tip: "savunma", yer: "ada" },
      { tip: "savunma", destek: true },
      { tip: "savunma", destek: true, yer: "maden", kazilan: [0, 0, 5] },
      { yer: "kusatma" },
      { tip: "gozcu" },
      { tip: "gozcu", kapali: true },
      { tip: "gozcu", yer: "kule" },
      { yaratik: true },
    ];
    for (const r of hepsi) expect(yazi(butunu(r))).not.toMatch(/undefined|NaN|null/);
  });
  it.each([
    [[10, 35], "Saldıran ordu 1. turda geri çekildi."],
    [[10, 0], "Savunan ordu 1 turda dağıldı."],
    [[50, 40], "Her turda iki taraf aynı anda vurur"],
  ])("ends the rounds %j", (tur, son) => {
    expect(yazi(raporGorunumu({ turlar: [tur as [number, number]], satir }, {}).govde)).toContain(son);
  });
  it.each([
    [70, 30, false],
    [60, 40, true],
  ])("%i wounded and %i dead: a full hospital is to blame %s", (yarali, olen, dolu) => {
    const { not } = raporGorunumu(
      { satir: [{ k: "koc", ad: "Koç Muharibi", giden: 100, yarali, olen, kalan: 0 }] },
      {},
    );
    expect(String(not).includes("Hastanede yer kalmadığı")).toBe(dolu);
  });
  it("speaks of the owner when he shows it to somebody else", () => {
    const r: Rapor = {
      tip: "savunma",
      kazandi: false,
      ad: "Mert",
      sv: 9,
      surH: 4,
      kaleBen: 5,
      sur: [1, 2],
      dostVar: true,
      kristal: true,
    };
    const g = raporGorunumu(r, { paylasilan: true, sahip: "Elif" });
    expect([g.baslik, yazi(g.ust), ...g.not.slice(0, 2)]).toEqual([
      "Kalesi Düştü!",
      " Mert · Sv 9 kalesine saldırdı ",
      "Dost Kristali takılıydı: dostu seferdeyken de savundu.",
      "Savunması yetmedi.",
    ]);
    expect(yazi(g.govde)).toContain(" Elif ");
    expect(yazi(g.govde)).not.toContain("düğmesinden söndür");
  });
  it.each([
    [{ kazandi: true, ganimet: [1200, 0], satir }, "+1.200 Demir · +0 Lav · kayıp 10"],
    [{ ganimet: [0, 0], satir }, " · kayıp 10"],
    [{}, ""],
  ] as [Parameters<typeof filmSonucu>[0], string][])("its film ends with %#", (r, sonuc) => {
    expect(filmSonucu(r)).toBe(sonuc);
  });
  it("becomes one line of the alliance's chat, where there is one", () => {
    const ekle = vi.fn();
    vi.stubGlobal("bvSohbetEkle", ekle);
    vi.stubGlobal("bvIttifakOku", () => null);
    paylasKur();
    expect(window.bvRaporPaylas!("a")).toBe(false);
    vi.stubGlobal("bvIttifakOku", () => ({ kisa: "KRT" }));
    expect(window.bvRaporPaylas!("Zafer \n\n +5 Demir\nkayıp 3", "⚔️")).toBe(true);
    expect(ekle.mock.calls).toEqual([["ittifak", "Sen", "⚔️ Zafer · +5 Demir · kayıp 3", { ben: 1 }]]);
    vi.stubGlobal("BV_DIL", { kod: "fr", cevir: (m: string) => m.replace("Zafer", "Victoire") });
    window.bvRaporPaylas!("Zafer · \u2068Demir\u2069");
    expect(ekle).toHaveBeenLastCalledWith("ittifak", "Sen", "🔭 Victoire · Demir", { ben: 1 });
  });
  it("guesses a castle's strength where nobody counted", () => {
    const g = yazi(raporGorunumu({ sv: 10, agir: "koc", satir, hedefAd: "Kale" }, {}).govde);
    expect(g).toContain("≈ 1.400");
    expect(g).toContain("+220 %");
  });
});
