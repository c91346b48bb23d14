// Daily tasks, achievements, login gifts and black diamonds. The server calls that pay them are wrappers elsewhere.
import { BV } from "../bv";
import type { Durum } from "../tipler";
import { adet, cantaAl, cantaEkle, gunAnahtari, kepGunu, sayi } from "../yardimci";

export const GOREV: { k: string; ad: string; hedef: number; odul: { elmas?: number; dem?: number; ate?: number } }[] = [
  { k: "yaratik", ad: "3 yaratık yen", hedef: 3, odul: { elmas: 100 } },
  { k: "topla", ad: "2 kez kaynak topla", hedef: 2, odul: { dem: 15_000, elmas: 25 } },
  { k: "zafer", ad: "1 kale saldırısı kazan", hedef: 1, odul: { elmas: 100 } },
  { k: "uret", ad: "50 asker üret", hedef: 50, odul: { ate: 10_000, elmas: 25 } },
  { k: "yukselt", ad: "1 bina ya da kale yükselt", hedef: 1, odul: { elmas: 50 } },
];
/** Key, title, sign, the three thresholds, what counts. */
export const BASARIM: [k: string, ad: string, simge: string, esikler: [number, number, number], etiket: string][] = [
  ["yaratik", "Canavar Avcısı", "🐉", [10, 100, 500], "canavar öldür"],
  ["zafer", "Fatih", "⚔️", [5, 50, 250], "savaş kazan"],
  ["uret", "Talimci", "🪖", [5000, 100_000, 1_000_000], "asker eğit"],
  ["yukselt", "Usta Mimar", "🏗️", [20, 100, 300], "bina yükselt"],
  ["topla", "Tüccar", "⛏️", [10, 100, 500], "kaynak topla"],
  ["yardim", "Yardımsever", "🤝", [20, 200, 1000], "ittifak yardımı yap"],
  ["kale", "Lord", "🏰", [10, 20, 30], "kale seviyesi"],
  ["guc", "Kudretli", "💪", [500_000, 2_000_000, 10_000_000], "güç puanı"],
];
export const BASARIM_KADEME: [ad: string, renk: string, odul: { elmas: number; psayfa: number }][] = [
  ["Bronz", "#cd7f32", { elmas: 50, psayfa: 1 }],
  ["Gümüş", "#c0c8d8", { elmas: 150, psayfa: 2 }],
  ["Altın", "#ffd166", { elmas: 400, psayfa: 3 }],
];
const GUNLUK = { dem: 5000, ate: 5000 };
export const GIRIS_ODUL: { dem: number; ate: number; urun?: Record<string, number> }[] = [
  { ...GUNLUK },
  { ...GUNLUK, urun: { hiz: 1 } },
  { ...GUNLUK },
  { ...GUNLUK, urun: { kalkan3: 1 } },
  { ...GUNLUK, urun: { kep: 1 } },
  { ...GUNLUK, urun: { hiz: 2 } },
  { ...GUNLUK, urun: { kep: 3, isin: 1 } },
];
/** The day that black diamonds, books and the login series count by. */
export { kepGunu as kepGun } from "../yardimci";

/** Black diamonds that may be granted on one day of UTC+3. */
export const KEP_GUN: number = 5;
/** Black diamonds that raise a gem or an outfit piece from each level. */
export const KEP_BEDEL: number[] = [15, 30, 60, 120, 240];

export function gorevDurum(d: Durum): NonNullable<Durum["gorev"]> {
  const gun = gunAnahtari();
  if (d.gorev?.gun !== gun) d.gorev = { gun, say: {}, alindi: {} };
  d.gorev.say ??= {};
  d.gorev.alindi ??= {};
  return d.gorev;
}
export function gorevSay(d: Durum, k: string, n = 1): void {
  const { say } = BV.gorevDurum(d);
  say[k] = sayi(say[k]) + n;
  d.toplam = { ...d.toplam, [k]: sayi(d.toplam?.[k]) + n };
}
/** Gives a task's reward, once a day. */
export function gorevAl(d: Durum, k: string): boolean {
  const gorev = BV.GOREV.find((g) => g.k === k);
  const { say, alindi } = BV.gorevDurum(d);
  if (!gorev || alindi[k] || sayi(say[k]) < gorev.hedef) return false;
  alindi[k] = 1;
  for (const [kaynak, n] of Object.entries(gorev.odul) as ["elmas" | "dem" | "ate", number][])
    d[kaynak] = sayi(d[kaynak]) + n;
  return true;
}

export function basarimDeger(d: Durum, k: string): number {
  if (k === "kale") return Math.floor(sayi(d.kale, 1));
  return Math.floor(k === "guc" ? BV.guc(d) : sayi(d.toplam?.[k]));
}
export function basarimKademe(d: Durum, k: string): number {
  const satir = BV.BASARIM.find(([x]) => x === k);
  const v = BV.basarimDeger(d, k);
  return satir ? satir[3].filter((esik) => v >= esik).length : 0;
}
export function unvanAd(k: string | null | undefined): string {
  const satir = BV.BASARIM.find(([x]) => x === k);
  return satir ? `${satir[2]} ${satir[1]}` : "";
}

export function kepBugun(d: Durum): number {
  return d.kepG?.g === kepGunu() ? adet(d.kepG.n) : 0;
}
export function kepVer(d: Durum, n: number): number {
  const bugun = BV.kepBugun(d);
  const k = Math.max(0, Math.min(adet(n), BV.KEP_GUN - bugun));
  d.kepG = { g: kepGunu(), n: bugun + k };
  if (k) cantaEkle(d, "kep", k);
  return k;
}
export function kepHarca(d: Durum, n: number): string {
  return cantaAl(d, "kep", n) ? "" : `${n} Kara Elmas gerekir (sende ${BV.cantaAdet(d, "kep")})`;
}
