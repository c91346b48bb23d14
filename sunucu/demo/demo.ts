// A world for one machine: forty players of its own, their alliances, towers and islands, so that nobody starts alone.
// The same seed gives the same world. What they do from then on is in `demo-tur.ts`.
import type { Durum } from "../../harita/core/tipler";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { karisik } from "../../harita/map/dunya/tohum";
import type { Dunya } from "../dunya";
import { kuleCanMax } from "../ittifak/kule";
import { BV } from "../kural";
import { kusatmaGuncelle } from "../savas/kule-savasi";
import { DOSTLAR } from "../sosyal/oyuncu-karti";
import type { IttifakK, Oyuncu } from "../tipler";
import { adaVer } from "../yeryuzu/ada";
import { dagMi, denizMi, yerler } from "../yeryuzu/arazi";
import { GUN, SAAT } from "../yol";
import { ADAS, ilkSohbet } from "./ilk-sohbet";

/** Real players count from 1. */
const ILK_NO = 900_001;
/** Levels of the neighbours: many whom a newcomer soon meets as equals, a few to look up to. */
const SEVIYELER = [
  14, 38, 8, 22, 11, 6, 17, 9, 28, 12, 7, 5, 19, 13, 10, 24, 6, 15, 8, 32, 12, 9, 20, 7, 16, 11, 36, 10, 3, 13, 26, 8,
  18, 14, 7, 30, 9, 21, 1, 34,
];
/** The map shows eight letters. */
const ADLAR = [
  ["Akkale", "Demirhan", "Gökçe", "Bozok", ADAS, "Tulpar", "Yıldıray", "Karahan", "Altay", "Umay"],
  ["Tuğrul", "Selcen", "Alpagut", "Börü", "Ergene", "Toros", "Kayı", "Sungur", "Aybüke", "Bayındır"],
  ["Çağrı", "Doğan", "İlbilge", "Kubilay", "Mergen", "Oğuz", "Sarmaşık", "Tomris", "Ulubey", "Yamaç"],
  [ADAS, "Baran", "Ceylan", "Derya", "Efe", "Fırat", "Gülce", "Hazar", "Işık", "Koray"],
].flat();
const ITTIFAKLAR: [kisa: string, ad: string, amblem: string, uye: number, onayli: boolean][] = [
  ["KRT", "Kartal Yuvası", "a01", 18, false],
  ["ASL", "Aslan Pençesi", "a05", 11, false],
  ["AYI", "Ayı Postu", "a09", 6, true],
  ["BOZ", "Bozkırlılar", "a11", 3, false],
];

const ILISKILER: Record<string, IttifakK["iliski"]> = {
  KRT: { ASL: "savas", AYI: "dost" },
  ASL: { KRT: "savas" },
  AYI: { KRT: "dost" },
};

export type Zar = () => number;
const sec = <T>(zar: Zar, liste: readonly T[]): T => liste[Math.floor(zar() * liste.length) % liste.length]!;

/** How many soldiers a castle of this level keeps: a little fewer than somebody who plays every day. */
export function botOrdusu(sv: number, kat = 1): Durum["suru"] {
  const n = 160 * sv ** 2 * kat;
  const [koc, at, ari, gergedan, karinca] = [0.34, 0.26, 0.24, 0.06, 0.1].map((p) => Math.round(n * p));
  return { koc: koc!, at: at!, ari: ari!, gergedan: gergedan!, karinca: karinca! };
}
function botDurumu(sv: number, ad: string, zar: Zar): Durum {
  const bina = Math.max(1, sv - Math.floor(3 * zar()));
  const d = yeniDurum();
  return {
    ...d,
    kale: sv,
    kaleAd: ad,
    yoldasSv: Math.max(1, sv - 2),
    bina: {
      ...Object.fromEntries(Object.keys(d.bina).map((k) => [k, bina])),
      destek: sv >= 10 ? Math.ceil(sv / 6) : 0,
    },
    suru: botOrdusu(sv, 0.7 + 0.6 * zar()),
    dem: Math.round(45_000 * sv * (0.5 + zar())),
    ate: Math.round(35_000 * sv * (0.5 + zar())),
    gum: 4000 * sv,
    ...(sv >= 10 && { ar: Object.fromEntries(BV.AR_KOD.map((k) => [k, Math.floor(sv / 4)])) }),
    tuzak: { ok: 8 * sv, tas: 3 * sv, cukur: 5 * sv },
    ist: { zafer: 9 * sv, yenilgi: 4 * sv, dem: 0, ate: 0, yarali: 0, olen: 0, enSv: sv },
    unvan: zar() < 0.4 ? sec(zar, BV.BASARIM)[0] : "",
    goster: { dost: true, kom: true },
    rehberBitti: 1,
  };
}

/** Castles around the middle of the country, on every second place or so: near enough to march, far enough to breathe. */
function botYerleri(zar: Zar, n: number): [number, number][] {
  const hepsi = yerler();
  const [ox, oy] = hepsi[Math.floor(hepsi.length / 2)]!;
  return hepsi
    .filter(([x, y]) => !denizMi(x, y) && !dagMi(x, y))
    .sort((a, b) => Math.hypot(a[0] - ox, a[1] - oy) - Math.hypot(b[0] - ox, b[1] - oy))
    .slice(0, 2 * n)
    .map((yer) => ({ yer, sira: zar() }))
    .sort((a, b) => a.sira - b.sira)
    .slice(0, n)
    .map(({ yer }) => yer);
}

function botlar(dunya: Dunya, zar: Zar): Oyuncu[] {
  const yer = botYerleri(zar, SEVIYELER.length);
  return SEVIYELER.map((sv, i) => {
    const h = dunya.oyuncuAc(ILK_NO + i);
    const ad = ADLAR[i]!;
    const kod = sec(zar, DOSTLAR);
    const olusturma = Date.now() - 90 * GUN; // fights with them teach a commander something
    Object.assign(h, {
      bot: true,
      olusturma,
      x: yer[i]![0],
      y: yer[i]![1],
      resim: zar() < 0.7 ? `av-${sec(zar, DOSTLAR)}` : "",
    });
    if (sv >= 6) Object.assign(h.komutan, { gorunum: i % 2 ? "kral" : "kralice", sv: Math.max(1, sv - 3) });
    h.oldurdu = 500 * sv ** 2;
    h.ulke = zar() < 0.8 ? "TR" : sec(zar, ["AZ", "DE", "NL", "KZ"]);
    dunya.kaleler.set(h.id, {
      ...botDurumu(sv, ad, zar),
      _yoldas: { kod, ad: sec(zar, ["Pamuk", "Fırtına", "Gölge"]) },
    });
    dunya.ozetle(h);
    return h;
  });
}

export function uyeYap(dunya: Dunya, i: IttifakK, h: Oyuncu, rol: IttifakK["uyeler"][number]["rol"] = "Üye"): void {
  h.ittifak = i.id;
  dunya.oyuncular.set(h.id, h);
  dunya.ittifaklar.set(i.id, { ...i, uyeler: { ...i.uyeler, [h.id]: { rol, puan: 0, bagis: 0 } } });
}

function ittifaklariKur(dunya: Dunya, bot: Oyuncu[]): void {
  const simdi = Date.now();
  let sira = 0;
  for (const [kisa, ad, amblem, n, onayli] of ITTIFAKLAR) {
    const id = dunya.no("ittifak");
    const uyeler = bot.slice(sira, sira + n).sort((a, b) => b.ozet!.sv - a.ozet!.sv);
    sira += n;
    const lider = uyeler[0]!;
    const kule = { x: lider.x! + 18, y: lider.y! + 12, sv: kisa === "KRT" ? 3 : 2, t: simdi, kalkan: 0 };
    dunya.ittifaklar.set(id, {
      id,
      ad,
      kisa,
      amblem,
      sv: kisa === "KRT" ? 4 : 2,
      xp: 3200,
      hazine: 12_000,
      minSv: kisa === "ASL" ? 8 : 1,
      onayli,
      duyuru: kisa === "KRT" ? "Hoş geldin! Kuleyi birlikte koruyoruz." : "",
      tek: { sal: 2, sav: 3, gan: 1, kor: 1 },
      uyeler: {},
      kule: { ...kule, can: 0, depo: { dem: 1_800_000, ate: 1_400_000 } },
      isaretler: [],
      iliski: ILISKILER[kisa] ?? {},
    });
    const roller = ["Kurucu", "Yardımcı", "Komutan", "Muhafız"] as const;
    uyeler.forEach((h, i) => {
      uyeYap(dunya, dunya.ittifaklar.get(id)!, h, roller[i] ?? "Üye");
    });
    const ittifak = dunya.ittifaklar.get(id)!;
    const tam = kuleCanMax(ittifak.kule!);
    ittifak.kule!.can = kisa === "KRT" ? tam / 2 : tam;
    if (kisa === "BOZ") ittifak.kule!.kalkan = simdi + 8 * SAAT;
    if (kisa === "KRT") {
      const [, bir, iki] = uyeler;
      const isaret = { tur: "topla" as const, yazi: "Burada buluşalım", kim: lider.ozet!.ad, bitis: simdi + 12 * SAAT };
      ittifak.isaretler = [{ ...isaret, id: dunya.no("isaret"), x: lider.x! - 20, y: lider.y! + 25 }];
      for (const h of [bir!, iki!]) duranKoy(dunya, h, kisa);
    }
  }
  const [, asl, ayi] = [...dunya.ittifaklar.values()];
  const kusatan = Object.keys(asl!.uyeler).slice(0, 2);
  for (const id of kusatan) duranKoy(dunya, dunya.oyuncular.get(Number(id))!, ayi!.kisa, true);
  kusatmaGuncelle(dunya, ayi!);
}
export function duranKoy(dunya: Dunya, h: Oyuncu, kule: string, kusatma?: true): void {
  const { koc, at } = dunya.kaleler.get(h.id)!.suru;
  const ordu = { koc: Math.round(koc / 4), at: Math.round(at / 4) };
  const sefer = dunya.no("sefer");
  dunya.duranlar.set(sefer, { sefer, hesap: h.id, yer: { kule }, ordu, ...(kusatma && { kusatma }) });
}

/** Fills an empty world; one that has its players already stays as it is. */
export function demoKur(dunya: Dunya, tohum: number): void {
  if (dunya.oyuncular.has(ILK_NO)) return;
  const zar = karisik(tohum);
  const bot = botlar(dunya, zar);
  ittifaklariKur(dunya, bot);
  const buyukler = [...bot].sort((a, b) => b.ozet!.sv - a.ozet!.sv);
  for (const [i, isim] of ["Martı Koyu", "Fener Adası", "İnci"].entries()) adaVer(dunya, buyukler[i]!, 1, isim);
  // Castles in every state that a neighbour can meet
  const simdi = Date.now();
  const haller: Partial<Durum>[] = [
    { yangin: simdi + SAAT / 2 },
    { vip: simdi + 30 * GUN },
    { kristal: simdi + 30 * GUN },
    { kalkan: simdi + GUN },
  ];
  haller.forEach((hal, i) => {
    const h = bot[4 + 5 * i]!; // the last one is no friend of the prepared players
    dunya.kaleler.set(h.id, { ...dunya.kaleler.get(h.id)!, ...hal });
    dunya.ozetle(h);
  });
  dunya.oyuncular.set(bot[20]!.id, Object.assign(bot[20]!, { tatil: { bitis: null } }));
  ilkSohbet(dunya, bot);
}
