// What shop and bag show of the player's state: which item stands under which chip, what the bag holds and what a tap on it
// is called, until when a price is locked, what a bundle saves.
import { BV } from "../../core/bv";
import { tarihDili } from "../../core/dil";
import type { Urun } from "../../core/kural/urun";
import type { Durum, Kaynak } from "../../core/tipler";
import { cantaAl, sayi } from "../../core/yardimci";

// --- Chips -----------------------------------------------------------------------------------------------------------

/** An item belongs to the first chip whose pattern its key fits. */
const CIPLER = [
  ["kaynak", "Kaynak", /^(k?(dem|ate|gum)\d*|avt)$/],
  ["hiz", "Hızlandırma", /^([iey]?hiz\d*|ohiz|tophiz\d*)$/],
  ["savas", "Savaş", /^(i?kalkan|kalkan\d+|isin|geri|hizlicek|gozengel|ttas|ilac|telafi)$/],
  ["dost", "Dost", /^(psayfa|pstakim|kristal\d*)$/],
  ["ekipman", "Ekipman", /^(dt\d|dttakim|kep|kep1000|ky_.*|kytakim|kmtakim|[sv][123])$/],
  ["diger", "Diğer", /^/],
] as const;
export type Cip = "hepsi" | (typeof CIPLER)[number][0];
export const CIP_ADLARI: readonly (readonly [Cip, string])[] = [
  ["hepsi", "Hepsi"],
  ...CIPLER.map(([k, ad]) => [k, ad] as const),
];
export const cipi = (k: string): Cip => CIPLER.find(([, , desen]) => desen.test(k))![0];
export const cipteMi = (cip: Cip, k: string): boolean => cip === "hepsi" || cip === cipi(k);

// --- Bag -------------------------------------------------------------------------------------------------------------

export const urunBul = (k: string): Urun | undefined => BV.URUN.find((u) => u.k === k);

/** Speed-ups for one kind of job lie with those for any job: ihiz60 is shown as hiz60. */
const duzHiz = (k: string): string | undefined => /^[iey](hiz\d+)$/.exec(k)?.[1];
/** How many of an item the player has, as he sees it. */
export const cantaSayisi = (d: Durum, k: string): number =>
  (/^hiz\d+$/.test(k) ? ["", "i", "e", "y"] : [""]).reduce((t, on) => t + BV.cantaAdet(d, on + k), 0);
export function cantaSatirlari(d: Durum): Urun[] {
  const katlanir = (k: string) => {
    const duz = duzHiz(k);
    return !!duz && !!urunBul(duz);
  };
  return BV.URUN.filter(({ k }) => !katlanir(k) && cantaSayisi(d, k) > 0);
}

export interface YedekParca {
  k: string;
  ad: string;
  kademe: number;
  n: number;
}
/** Outfit pieces that nobody wears, the best of each kind first. */
export const yedekParcalar = (d: Durum): YedekParca[] =>
  BV.KIYAFET.flatMap(([k, ad]) =>
    [4, 3, 2, 1].map((kademe) => ({ k, ad, kademe, n: BV.cantaAdet(d, BV.kyKod(k, kademe)) })),
  ).filter(({ n }) => n > 0);

export const cantaToplam = (d: Durum): number =>
  cantaSatirlari(d).reduce((t, { k }) => t + cantaSayisi(d, k), 0) + yedekParcalar(d).reduce((t, { n }) => t + n, 0);

export const hizMi = (k: string): boolean => /^[iey]?hiz\d*$/.test(k);
export const mucevherMi = (k: string): boolean => /^dt\d$/.test(k);
/** What the button of an item in the bag says. */
export function kullanYazisi(d: Durum, u: Urun): string {
  if (mucevherMi(u.k) || u.k === "gozengel") return "Tak";
  if (u.k === "psayfa") return "Demirci";
  if (u.harita) return "Haritada";
  if (hizMi(u.k)) return "Kalede";
  const donen = u.k === "reset" ? BV.resetSay(d) : 0;
  return donen ? `Kullan · +${donen}` : "Kullan";
}

const kaynakSandigi = (u: Urun): boolean => /^k(dem|ate|gum)\d*$/.test(u.k) && !!u.ver;
export const sandikVar = (d: Durum): boolean => BV.URUN.some((u) => kaynakSandigi(u) && BV.cantaAdet(d, u.k) > 0);
/** Opens all small resource chests; tells what was in them. */
export function sandiklariAc(d: Durum): Record<Kaynak, number> {
  const toplam = { dem: 0, ate: 0, gum: 0 };
  for (const u of BV.URUN.filter(kaynakSandigi)) {
    const [kaynak, her] = u.ver!;
    const n = BV.cantaAdet(d, u.k);
    if (!n || !cantaAl(d, u.k, n)) continue;
    toplam[kaynak] += n * her;
    d[kaynak] = sayi(d[kaynak]) + n * her;
  }
  return toplam;
}

// --- Spending limit --------------------------------------------------------------------------------------------------

export interface Kilit {
  donem: "Aylık" | "Haftalık";
  /** The first day on which the price can be paid, in the player's language. */
  gun: string;
}
/** Why and until when the spending limit forbids a price; null when it can be paid. Days turn as in Turkey. */
export function kilit(d: Durum, fiyat: number, simdi: number = Date.now()): Kilit | null {
  if (fiyat <= BV.harcamaKalan(d)) return null;
  const t = new Date(simdi + 3 * 3_600_000);
  const [yil, ay, gun] = [t.getUTCFullYear(), t.getUTCMonth(), t.getUTCDate()];
  const ayda = fiyat > BV.AYLIK_ELMAS - BV.harcananAy(d) ? Date.UTC(yil, ay + 1, 1) : 0;
  const haftada =
    fiyat > BV.HAFTALIK_ELMAS - BV.harcananHafta(d) ? Date.UTC(yil, ay, gun + ((8 - t.getUTCDay()) % 7 || 7)) : 0;
  const acilis = new Date(Math.max(ayda, haftada));
  const bicim = { day: "numeric", month: "long", timeZone: "UTC" } as const;
  return { donem: ayda ? "Aylık" : "Haftalık", gun: acilis.toLocaleDateString(tarihDili(), bicim) };
}

// --- Prices ----------------------------------------------------------------------------------------------------------

/** What a price saves of a value, in per cent. */
export const indirim = (fiyat: number, deger: number): number => Math.round(100 * (1 - fiyat / Math.max(1, deger)));

/** Days until the campaign's month is over. */
export function kampanyaGun(simdi: number = Date.now()): number {
  const g = new Date(simdi);
  return Math.max(1, Math.ceil((new Date(g.getFullYear(), g.getMonth() + 1, 1).getTime() - simdi) / 86_400_000));
}
