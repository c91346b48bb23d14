// Using what lies in the bag.

import { BV } from "../bv";
import { terim } from "../dil";
import type { Durum, Ordu } from "../tipler";
import { adet, cantaAl, kalanMs, sayi } from "../yardimci";
import { birimleri } from "./birlikler";

const GUN = 86_400_000;
const SAAT = 3_600_000;

/** Share of the fallen that a reset brings back, and for how many hours it can. */
export const RESET_ORAN: number = 0.5;
export const RESET_SAAT: number = 24;

const HIZLAR: [string, number][] = [
  ["hiz5", 300],
  ["hiz60", 3600],
  ["hiz480", 28_800],
  ["hiz1440", 86_400],
];
/** Speed-ups with their seconds. */
export const HIZ_ESYA: [k: string, sn: number][] = [
  ["hiz5", 300],
  ["hiz60", 3600],
  ["hiz", 7200],
  ["hiz480", 28_800],
  ["hiz1440", 86_400],
  ...["i", "e", "y"].flatMap((on) => HIZLAR.map(([k, sn]): [string, number] => [on + k, sn])),
];

export interface HizIs {
  ad: string;
  is: { bitis: number };
}
/** The running jobs that a speed-up can shorten. */
export function hizIsler(d: Durum): HizIs[] {
  const isler: HizIs[] = BV.insaatlar(d).map((i) => ({ ad: `🏗️ İnşaat: ${i.ad || i.kod || "bina"}`, is: i }));
  for (const [b, q] of Object.entries(d.kuyruk ?? {}))
    if (q) isler.push({ ad: `⚔️ Eğitim: ${(q as { ad?: string }).ad || b}`, is: q });
  if (d.iyilesme) isler.push({ ad: "🏥 Hastane (iyileşme)", is: d.iyilesme });
  return isler.filter((x) => kalanMs(x.is.bitis) > 0);
}

/** Remembers a battle's dead for the item that brings some of them back. */
export function kayipYaz(d: Durum, satirlar: readonly { k: string; olen: number }[]): void {
  const olenler = satirlar.filter((s) => s.olen > 0);
  if (olenler.length) d.sonKayip = { t: Date.now(), birlik: Object.fromEntries(olenler.map((s) => [s.k, s.olen])) };
}
function donenler(d: Durum): Ordu {
  const k = d.sonKayip;
  if (!k || Date.now() - sayi(k.t) > BV.RESET_SAAT * SAAT) return {};
  return Object.fromEntries(Object.entries(k.birlik ?? {}).map(([b, n]) => [b, Math.round(adet(n) * BV.RESET_ORAN)]));
}
export function resetSay(d: Durum): number {
  return Object.values(donenler(d)).reduce<number>((t, n) => t + adet(n), 0);
}

/** Fields of the castle that hold until when an item works. */
export type Zamanlayici = "gozEngel" | "vip" | "kalkan" | "kristal" | "topHiz" | "bSefer";
/** Items whose time does not add up while it still runs. */
const SURELI: readonly [RegExp, Zamanlayici, string][] = [
  [/^gozengel$/, "gozEngel", "Gözcü engeli"],
  [/^vip$/, "vip", "VIP"],
  [/^kalkan\d/, "kalkan", "Kalkan"],
  [/^kristal\d/, "kristal", "Kristal"],
  [/^tophiz24$/, "topHiz", "Toplama hızı"],
];
const sureliBul = (k: string) => SURELI.find(([ne]) => ne.test(k));
/** Items that are used in another window. */
const BASKA_YERDE: readonly [RegExp, string][] = [
  [/^ikalkan$/, "İttifak › 🗼 İttifak Kulesi penceresinden aç"],
  [/^[sv][123]$/, "Profilindeki taş yuvasına dokunarak tak"],
  [/^isin$/, 'Haritada boş bir araziye dokun, "Buraya ışınlan"a bas'],
  [/^kep$/, "Dost › kristale ya da kıyafete dokunarak harcanır"],
  [/^psayfa$/, "Dost › 🔨 Demirci'de kıyafet dövmeye harcanır"],
  [/^dt\d$/, "Dost penceresinde parşömenin yanındaki yuvaya tak"],
  [/^hizlicek$/, "Haritada, sol üstteki ordu listesinde ⏪ Tümü Geri Çek düğmesine bas"],
  [/^geri$/, "Haritada, sol üstteki ordu listesinde yoldaki ordunun ↩ düğmesine bas"],
  [/^ohiz$/, "Haritada, sol üstteki ordu listesinde yoldaki ordunun » düğmesine bas"],
];

/** Says that an item's like still runs; empty when none does. */
export function esyaSuruyor(d: Durum, k: string): string {
  const sureli = sureliBul(k);
  const kalan = sureli ? kalanMs(d[sureli[1]]) : 0;
  if (!sureli || !kalan) return "";
  const sure = kalan >= GUN ? `${Math.ceil(kalan / GUN)} gün` : `${Math.ceil(kalan / SAAT)} sa`;
  return `${terim(sureli[2])} zaten açık (${terim(sure)} kaldı): süre üst üste eklenmez, bitince kullan`;
}

/** Why an item can't be used now. */
function engel(d: Durum, k: string): string {
  if (!BV.cantaAdet(d, k)) return "Çantanda yok";
  const suren = BV.esyaSuruyor(d, k);
  if (suren) return suren;
  const yer = BASKA_YERDE.find(([ne]) => ne.test(k));
  if (yer) return yer[1];
  const yasak = BV.kalkanYasakKalan(d);
  if (k.startsWith("kalkan") && yasak > 0)
    return `Kalkanını bozdun: ${Math.ceil(yasak / 60_000)} dk sonra kalkan açabilirsin`;
  if (k === "reset" && !BV.resetSay(d)) return "Geri getirilecek kayıp yok (son 24 saatte ölen asker olmalı)";
  if (k === "ilac" && !BV.yaraliSay(d)) return "Yaralı asker yok";
  if (k === "hiz" && !BV.hizIsler(d).length)
    return "Süren inşaat ya da eğitim yok (kale ekranında Hızlandır düğmesinden de kullanılır)";
  return "";
}

/** Opens the oldest compensation chest. */
function telafiAc(d: Durum): string {
  const [ilk, ...kalan] = d.telafiP ?? [];
  if (ilk) {
    d.dem = sayi(d.dem) + adet(ilk.dem);
    d.ate = sayi(d.ate) + adet(ilk.ate);
    d.telafiP = kalan;
  }
  d.canta.telafi = kalan.length;
  return ilk ? "" : "Sandık boş";
}

function askerEkle(d: Durum, ordu: Ordu): void {
  for (const [b, n] of birimleri(ordu)) d.suru = { ...d.suru, [b]: adet(d.suru?.[b]) + adet(n) };
}

/**
 * Items with an effect of their own. One that brings soldiers, levels or gems is counted in `sunucu/hesap/buyume.ts`, too, or
 * whoever uses it comes under suspicion.
 */
const ETKI: Record<string, (d: Durum) => void> = {
  gozengel(d) {
    d.gozEngel = Date.now() + GUN;
  },
  ilac(d) {
    askerEkle(d, d.yarali);
    for (const [b] of birimleri(d.yarali)) d.yarali[b] = 0;
    d.iyilesme = null; // or the hospital would be busy with nobody, and take no others
  },
  hiz(d) {
    const isler = BV.hizIsler(d).map((x) => x.is);
    const enGec = Math.max(...isler.map((is) => is.bitis));
    isler.find((is) => is.bitis === enGec)!.bitis -= 2 * SAAT;
  },
  vip(d) {
    d.vip = Date.now() + 10 * GUN;
  },
  reset(d) {
    askerEkle(d, donenler(d));
    d.sonKayip = null;
  },
};

/** Uses one item from the bag; an empty text when it worked, else what to tell the player. */
export function kullan(d: Durum, k: string): string {
  const hata = engel(d, k);
  if (hata) return hata;
  if (k === "telafi") return telafiAc(d);
  const u = BV.URUN.find((x) => x.k === k);
  if (u?.ver) {
    const [alan, n] = u.ver;
    d[alan] = sayi(d[alan]) + n;
  } else if (Object.hasOwn(ETKI, k)) ETKI[k]!(d);
  else if (u?.saat) {
    const alan = k === "bsefer" ? "bSefer" : (sureliBul(k)?.[1] ?? "kalkan"); // a great march may be renewed while one runs
    d[alan] = Date.now() + u.saat * SAAT;
  } else if (k === "ttas") return "Brenvald kurarken harcanır: haritada bir kaleye dokun, Brenvald Kur'a bas";
  else if (k.includes("hiz")) return "Kale ekranında Hızlandır düğmesinden kullanılır";
  else return "Bu eşya ilgili pencerede kullanılır, burada harcanmaz";
  cantaAl(d, k);
  return "";
}
