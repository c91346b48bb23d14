// The forty neighbours: who they are and how far they have come.
import { HAYVANLAR } from "../../harita/core/kural/sinirlar";
import type { Durum } from "../../harita/core/tipler";
import { yeniDurum } from "../../harita/core/yeni-durum";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";
import { dagMi, denizMi, yerler } from "../yeryuzu/arazi";
import { GUN } from "../yol";
import { ADAS } from "./ilk-sohbet";

/** Real players count from 1. */
export const ILK_NO = 900_001;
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
export type Zar = () => number;
const sec = <T>(zar: Zar, liste: readonly T[]): T => liste[Math.floor(zar() * liste.length) % liste.length]!;

/** How many soldiers a castle of this level keeps: a little fewer than somebody who plays every day. */
export function botOrdusu(sv: number, kat = 1): Durum["suru"] {
  const n = 160 * sv ** 2 * kat;
  const [koc, at, ari, gergedan, karinca] = [0.34, 0.26, 0.24, 0.06, 0.1].map((p) => Math.round(n * p));
  return { koc: koc!, at: at!, ari: ari!, gergedan: gergedan!, karinca: karinca! };
}
/** What those to look up to wear: the higher the castle, the better. Commanders are a step behind. */
function botKiyafeti(sv: number): Pick<Durum, "dostK" | "dostP" | "kmKiy"> {
  const kademe = Math.floor(sv / 12);
  const giyilen = (n: number) => Object.fromEntries(BV.KIYAFET.map(([p]) => [p, n]));
  return {
    dostK: giyilen(kademe),
    dostP: { sv: [0, 0, 0, 0, 0, 0], t: BV.KIYAFET.map((_, i) => [i % 2 ? kademe : 0, 0, 0]), v2: 1 },
    kmKiy: giyilen(kademe - 1),
  };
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
    ...(sv >= 18 && botKiyafeti(sv)),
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

export function botlar(dunya: Dunya, zar: Zar): Oyuncu[] {
  const yer = botYerleri(zar, SEVIYELER.length);
  return SEVIYELER.map((sv, i) => {
    const h = dunya.oyuncuAc(ILK_NO + i);
    const ad = ADLAR[i]!;
    const kod = sec(zar, HAYVANLAR);
    const olusturma = Date.now() - 90 * GUN; // fights with them teach a commander something
    Object.assign(h, {
      bot: true,
      olusturma,
      x: yer[i]![0],
      y: yer[i]![1],
      resim: zar() < 0.7 ? `av-${sec(zar, HAYVANLAR)}` : "",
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
