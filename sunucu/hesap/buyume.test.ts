// Honest players of every kind live through months, and no upload of theirs is ever more than could have grown; each lie is.
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { egitimSiparisi, enCokEgitim, insaatSure, iyPlan, maliyet } from "../../harita/castle/avlu/formul";
import { BIRIMLER, birimleri, birimMi } from "../../harita/core/kural/birlikler";
import type { Durum, InsaatKod } from "../../harita/core/tipler";
import { adet, arasi, cantaAl } from "../../harita/core/yardimci";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { karisik } from "../../harita/map/dunya/tohum";
import { Hat } from "../deneme";
import { BV } from "../kural";
import { paketAl } from "../paket";
import { DK, GUN, SAAT } from "../yol";
import { yardimAldi } from "./buyume";

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 5, 1, 12), toFake: ["Date"] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A phone that plays by the castle's own rules, and a server that hears of it now and then. */
function oyuncuAc(tur: string, tohum: number, saatFarki = 0) {
  const zar = karisik(tohum);
  vi.spyOn(Math, "random").mockImplementation(zar);
  const hat = new Hat(zar);
  const { dunya } = hat;
  const sunucuda = <T>(is: () => T): T => {
    const simdi = Date.now();
    vi.setSystemTime(simdi - saatFarki);
    const sonuc = dunya.islem(is);
    vi.setSystemTime(simdi);
    return sonuc;
  };
  // A new guest has no castle on the server yet.
  const h = sunucuda(() => dunya.oyuncular.get(tur === "misafir" ? dunya.oyuncuAc().id : hat.oyuncu(tur).id)!);
  const ilk = dunya.kaydi(h);
  let d: Durum = ilk ? (structuredClone(ilk) as Durum) : yeniDurum();
  let tamam = 0;
  const yukle = (duydu = true) =>
    sunucuda(() => {
      for (const o of dunya.olaylar.get(h.id) ?? [])
        if (duydu && o.id > tamam) {
          d = BV.olayUygula(d, structuredClone(o));
          tamam = o.id;
        }
      const durum = { ...structuredClone(d), _yoldas: null };
      paketAl(dunya, h, { durum, x: null, y: null, ittifak: "", disarda: null, olayTamam: tamam });
      dunya.oyuncular.set(h.id, h);
    });
  return {
    zar,
    hat,
    dunya,
    h,
    d: () => d,
    yukle,
    olay: (o: object) => sunucuda(() => dunya.olayEkle(h, o as never)),
  };
}
type Oyun = ReturnType<typeof oyuncuAc>;

const sec = <T>(zar: () => number, l: readonly T[]): T => l[Math.floor(zar() * l.length)]!;
function ode(d: Durum, [dem, ate, gum = 0]: readonly number[]): boolean {
  if (d.dem < dem! || d.ate < ate! || d.gum < gum) return false;
  d.dem -= dem!;
  d.ate -= ate!;
  d.gum -= gum;
  return true;
}
const KODLAR: InsaatKod[] = ["kale", "koc", "at", "gergedan", "ari", "karinca", "depo", "tamir"];

const yardimli = new WeakSet<object>();
const avlar = new WeakMap<object, { gun: number; n: number }>();
/** What players do, as often as it says. */
const ISLER: [sik: number, is: (o: Oyun, d: Durum) => unknown][] = [
  [
    9,
    ({ zar }, d) => {
      const kod = sec(zar, zar() < 0.4 ? ["kale" as const] : KODLAR);
      const sv = kod === "kale" ? d.kale : adet(d.bina[kod]);
      const isler = BV.insaatlar(d);
      const olmaz = isler.some((i) => i.kod === kod) || isler.length >= BV.insaatciSay(d) || sv >= BV.EN_UST_SEVIYE;
      if (olmaz || (kod !== "kale" && sv >= d.kale) || (birimMi(kod) && d.kuyruk[kod])) return;
      if (ode(d, maliyet(d, sv, kod === "kale")))
        isler.push({ kod, bitis: Date.now() + 1000 * insaatSure(d, sv, kod === "kale") });
    },
  ],
  [
    9,
    ({ zar }, d) => {
      const b = sec(zar, BIRIMLER);
      const n = enCokEgitim(d, b);
      const { bedel, sn } = egitimSiparisi(d, b, n);
      const bos = BV.KISLA_KAP * adet(d.bina[b]) - adet(d.suru[b]) - adet(d.yarali[b]);
      if (d.kuyruk[b] || BV.insaatlar(d).some((i) => i.kod === b) || bos < n || !ode(d, bedel)) return;
      d.kuyruk[b] = { adet: n, bas: Date.now(), bitis: Date.now() + 1000 * sn };
    },
  ],
  [2, ({ zar }, d) => BV.bilBaslat(d, "ar", sec(zar, [...BV.AR_KOD, ...Object.keys(BV.AR_EK)]))],
  [1, (_, d) => BV.bilBaslat(d, "kule", "")],
  [1, (_, d) => BV.destekBaslat(d)],
  [2, ({ zar }, d) => BV.tuzakKur(d, sec(zar, ["ok", "tas", "cukur"]), 50)],
  // Everything that shortens a job, down to the last item.
  [
    8,
    ({ zar }, d) => {
      const isler = [...BV.hizIsler(d).map((x) => x.is), d.bilQ, d.dstQ, ...Object.values(d.arQ ?? {})].filter(
        (x) => !!x,
      );
      const is = isler.length && sec(zar, isler);
      if (!is) return;
      const hepsi = zar() < 0.3;
      for (const [k, sn] of BV.HIZ_ESYA)
        while (is.bitis > Date.now() && cantaAl(d, k)) {
          is.bitis -= 1000 * sn;
          if (!hepsi) return;
        }
      if (zar() < 0.5 && !BV.elmasHarca(d, Math.ceil(Math.max(0, is.bitis - Date.now()) / 1000 / BV.HIZ_SN)))
        is.bitis = Date.now();
    },
  ],
  // A whole alliance helps, once with each job.
  [
    3,
    ({ zar, h }, d) => {
      const is = sec(zar, [...BV.insaatlar(d), ...Object.values(d.kuyruk)]);
      if (!is || yardimli.has(is)) return;
      yardimli.add(is);
      const sn = 20 * arasi((is.bitis - Date.now()) / 100_000, 60, 1800);
      is.bitis -= 1000 * sn;
      yardimAldi(h, sn);
    },
  ],
  // Battles against the game's own castles, the hospital, and what brings the dead back.
  [4, ({ zar }, d) => BV.savas(d, 1 + Math.floor(zar() * d.kale), 1, "Kale")],
  // A creature may carry something, which the phone finds by itself; so many fall a day.
  [
    4,
    ({ zar, h }, d) => {
      BV.yaratikSavas(d, 1 + Math.floor(zar() * BV.yaratikSinir(d)), null, "Canavar");
      const gun = Math.floor(Date.now() / GUN);
      const av = avlar.get(h)?.gun === gun ? avlar.get(h)! : { gun, n: 0 };
      avlar.set(h, av);
      if (av.n++ < BV.yaratikHak(d))
        for (const [k, sans] of Object.entries({ druh_1: 0.1, ky_migfer_1: 0.08, hiz60: 0.05, hiz5: 0.24 }))
          if (zar() < sans) d.canta[k] = adet(d.canta[k]) + 1;
    },
  ],
  [
    3,
    (_, d) => {
      const p = iyPlan(d);
      if (!d.iyilesme && p.n && ode(d, p.bedel))
        d.iyilesme = { sure: p.sn, bitis: Date.now() + 1000 * p.sn, birlik: p.birlik };
    },
  ],
  [
    3,
    ({ zar }, d) => BV.kullan(d, sec(zar, ["reset", "ilac", "vip", "telafi", "hiz", "dem", "ate", "kgum", "kalkan8"])),
  ],
  // The shop: packs of gems arrive, and go again.
  [1, ({ olay, zar }) => olay({ tip: "satin", delta: { elmas: sec(zar, BV.ELMAS_PAKET).elmas } })],
  [4, ({ zar }, d) => BV.satinAl(d, sec(zar, BV.URUN).k)],
  [2, ({ zar }, d) => BV.paketAl(d, sec(zar, BV.PAKET).k)],
  [1, ({ zar }, d) => BV.takas(d, sec(zar, BV.TUCCAR).k, 100_000)],
  // Outfits and gemstones change their form.
  [
    4,
    ({ zar }, d) => {
      const [p, sv] = [sec(zar, BV.KIYAFET)[0], 1 + Math.floor(4 * zar())];
      const [i, j] = [Math.floor(6 * zar()), Math.floor(2 * zar())];
      sec(zar, [
        () => BV.kyDov(d, p),
        () => BV.kyBirlestir(d, p, sv),
        () => BV.kyGiyiliBirlestir(d, p, sec(zar, ["km", ""])),
        () => BV.kyBoz(d, p, sv, 2),
        () => BV.kyGiyEnIyi(d, p),
        () => BV.kmKyTak(d, p, sv),
        () => BV.kyYukselt(d, p),
        () => BV.kmKyYukselt(d, p),
        () => BV.dtasTak(d, i, j, sv),
        () => BV.kmTasTak(d, i, j, sv),
        () => BV.dtYukselt(d, i, j, sec(zar, ["kep", "tas"])),
        () => BV.dtasBirlestir(d, sv),
        () => BV.kepDonustur(d),
        () => BV.kepVer(d, 1),
        () => BV.drVer(d, sv),
      ])();
    },
  ],
  // What others send: gifts, loot, chests for the fallen, soldiers that the staff gives back, battles at home.
  [
    3,
    ({ olay, zar }) =>
      olay(
        sec(zar, [
          { tip: "hediye", delta: { elmas: 20_000 } },
          { tip: "odul", delta: { dem: 4e6, ate: 3e6, gum: 9e5, urun: { hiz1440: 5, kep: 9, dt2: 1, reset: 1 } } },
          { tip: "yonetim", delta: { urun: { hiz: 500, ehiz1440: 40 }, suru: { at: 30_000 } } },
          {
            tip: "savunma",
            delta: { suru: { koc: -900 }, yarali: { koc: 400 }, telafi: { i: zar(), dem: 9e5, ate: 9e5, hiz: 40 } },
          },
          { tip: "ciftlik", delta: { dem: 900_000, ate: 900_000, gum: 90_000 } },
        ]),
      ),
  ],
];
const TOPLAM = ISLER.reduce((t, [n]) => t + n, 0);
const ARALAR = [DK, 5 * DK, SAAT, 8 * SAAT, 3 * GUN, 21 * GUN];

/** With `yogun` all of it happens within days: one purchase and speed-up after the other. */
function oyna(o: Oyun, adim: number, yogun: boolean): void {
  const aralar = yogun ? ARALAR.slice(0, 2) : ARALAR;
  for (let i = 0; i < adim; i++) {
    let z = o.zar() * TOPLAM;
    const d = o.d();
    ISLER.find(([n]) => {
      z -= n;
      return z < 0;
    })![1](o, d);
    if (o.zar() < 0.3) {
      vi.setSystemTime(Date.now() + sec(o.zar, aralar.slice(0, o.zar() < 0.9 ? 4 : 6)) * o.zar());
      for (const is of [BV.islerBitir, BV.bilIsle, BV.tuzakIsle, BV.surIsle]) is(d);
      if (d.iyilesme && d.iyilesme.bitis <= Date.now()) {
        for (const [b, n] of birimleri(d.iyilesme.birlik)) {
          const k = Math.min(n, d.yarali[b]);
          d.yarali[b] -= k;
          d.suru[b] += k;
        }
        d.iyilesme = null;
      }
    }
    // Sometimes a phone has no connection for weeks.
    if (o.zar() < 0.25) o.yukle();
    if (o.h.suphe) expect.fail(`step ${i}: ${o.h.suphe.ayrinti}`);
  }
  o.yukle();
  expect(o.h.suphe).toBeUndefined();
}

it.each(
  ["misafir", "yeni", "orta", "zengin"].flatMap((tur) =>
    (process.env.TOHUMLAR ?? "2 23").split(" ").map((t) => [tur, Number(t)] as const),
  ),
)("an honest player is never under suspicion (%s, %i)", (tur, tohum) => {
  const o = oyuncuAc(tur, tohum, sec(karisik(tohum), [0, -2 * SAAT, 2 * SAAT, 60 * GUN]));
  try {
    oyna(o, 1200, tohum % 2 === 0);
  } finally {
    o.hat.kapat();
  }
});

it("a castle of which nothing was noted yet can have grown since it is there", () => {
  const o = oyuncuAc("orta", 1);
  vi.setSystemTime(Date.now() + 21 * GUN);
  o.h.son = Date.now(); // his phone has asked for something else first
  for (const b of ["koc", "at", "depo"] as const) o.d().bina[b]! += 1;
  o.d().suru.koc += 9000;
  o.yukle();
  o.hat.kapat();
  expect(o.h.suphe).toBeUndefined();
});

it("a shield holds from the first upload after days away", () => {
  const o = oyuncuAc("orta", 1);
  o.yukle();
  vi.setSystemTime(Date.now() + 4 * GUN);
  o.d().kalkan = Date.now() + 8 * SAAT;
  o.yukle();
  o.hat.kapat();
  expect(o.h.ozet?.kalkan).toBe(o.d().kalkan);
});

/** Without a break something works in every place, and nothing is hurried. */
function calis(o: Oyun, kez: number, ms: number, sonra = () => {}): void {
  for (; kez--; vi.setSystemTime(Date.now() + ms)) {
    const d = o.d();
    for (const is of [BV.islerBitir, BV.bilIsle]) is(d);
    Object.assign(d, { dem: 1e12, ate: 1e12, gum: 1e12 });
    for (const [, is] of ISLER.slice(0, 5)) for (let i = 0; i < 20; i++) is(o, d);
    sonra();
  }
}
it("a phone whose clock is late for weeks tells of every job too early", () => {
  const o = oyuncuAc("orta", 1, -30 * GUN);
  calis(o, 240, 3 * SAAT, o.yukle);
  o.hat.kapat();
  expect(o.h.suphe).toBeUndefined();
});

it("a game can begin before there is an account", () => {
  const o = oyuncuAc("misafir", 1);
  calis(o, 200, 7 * DK);
  o.h.olusturma = Date.now();
  o.yukle();
  o.hat.kapat();
  expect(o.h.suphe).toBeUndefined();
});

it("VIP that ran without a connection has shortened every job", () => {
  const o = oyuncuAc("orta", 1);
  o.olay({ tip: "yonetim", delta: { urun: { vip: 2 } } });
  o.yukle();
  calis(o, 20 * 24, SAAT, () => BV.kullan(o.d(), "vip"));
  o.yukle();
  o.hat.kapat();
  expect(o.h.suphe).toBeUndefined();
});

it("no item brings whoever uses it under suspicion", () => {
  const o = oyuncuAc("orta", 1);
  for (const { k } of BV.URUN) {
    o.olay({ tip: "yonetim", delta: { urun: { [k]: 100 } } });
    o.yukle();
    for (let i = 0; i < 100; i++) BV.kullan(o.d(), k); // a few soldiers pass for a training
    o.yukle();
    expect(o.h.suphe?.ayrinti, k).toBeUndefined();
  }
  o.hat.kapat();
});

it("an item brings half of a lost battle's dead back, and nobody wonders where they come from", () => {
  const o = oyuncuAc("zengin", 1);
  o.yukle();
  const { koc } = o.d().suru;
  const savas = (n: number) =>
    o.olay({ tip: "saldiri", delta: { suru: { koc: -n }, yarali: { koc: 0.7 * n }, zafer: false } });
  savas(100_000);
  savas(10);
  o.yukle();
  o.d().canta.reset = 1;
  expect([BV.kullan(o.d(), "reset"), o.d().suru.koc]).toEqual(["", koc - 100_010 + 15_000]);
  savas(100_000);
  o.yukle(false); // his phone has not heard of this one yet
  o.hat.kapat();
  expect(o.h.suphe).toBeUndefined();
});

it.each([{ KAMPANYA: 1 }, { "FIYAT.kep1000": 200_000, "FIYAT.hiz1440": 2000 }])(
  "what was cheap a moment ago was paid (%o)",
  (ayar) => {
    const o = oyuncuAc("zengin", 1);
    BV.ayarUygula(ayar);
    o.yukle();
    for (const k of ["kep1000", "hiz1440", "hiz1440"]) BV.satinAl(o.d(), k);
    for (const { k } of BV.PAKET) BV.paketAl(o.d(), k);
    BV.ayarUygula();
    o.yukle();
    o.hat.kapat();
    expect(o.h.suphe).toBeUndefined();
  },
);

/** What a phone makes up, in one upload or in several, a second apart. */
const YALANLAR: Record<string, (d: Durum, i: number) => unknown> = {
  "a castle of the highest level": (d) => Object.assign(d, { kale: 50, bina: { ...d.bina, koc: 50 } }),
  "an army": (d) => Object.assign(d.suru, { koc: 80_000 }),
  "an army that is just being trained": (d, i) =>
    !i && Object.assign(d.kuyruk, { at: { adet: 90_000, bas: 1, bitis: Date.now() + 999 } }),
  "many builders who are just finishing": (d, i) =>
    !i && Object.assign(d, { insaat: Array.from({ length: 30 }, () => ({ kod: "kale", bitis: Date.now() + 999 })) }),
  "soldiers back from the dead": (d, i) =>
    i
      ? BV.kullan(d, "reset")
      : Object.assign(d, { canta: { ...d.canta, reset: 1 }, sonKayip: { t: Date.now(), birlik: { at: 200_000 } } }),
  research: (d) => Object.assign(d, { ar: { koc: 20, at: 20, sef: 10 } }),
  gems: (d) => Object.assign(d, { elmas: d.elmas + 900_000 }),
  "speed-ups": (d) => Object.assign(d.canta, { hiz1440: 200 }),
  outfits: (d) => Object.assign(d, { dostK: { kilic: 4, eldiven: 4 }, kmTas: Array(6).fill([5, 5]) }),
  "a little more each time": (d) => Object.assign(d.suru, { koc: d.suru.koc + 400 }),
};
it.each(Object.entries(YALANLAR))("%s out of nowhere is noticed", (_, yalan) => {
  for (const tur of ["misafir", "orta"]) {
    const o = oyuncuAc(tur, 1);
    try {
      o.yukle();
      for (let i = 0; i < 300 && !o.h.suphe; i++) {
        expect(i, "goes on unnoticed").toBeLessThan(299);
        yalan(o.d(), i);
        o.yukle();
        vi.setSystemTime(Date.now() + 1000);
      }
    } finally {
      o.hat.kapat();
    }
  }
});
