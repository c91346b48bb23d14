// Live settings: the server retunes rule constants and prices without a new client.
import { BV } from "../bv";
import { sayi } from "../yardimci";

/** Key (a path from `BV`), label, lowest and highest accepted value. */
export const AYAR_LISTE: [anahtar: string, etiket: string, enAz: number, enCok: number][] = [
  ["IK.kalkanSaat", "İttifak kalkanı süresi (saat)", 1, 48],
  ["IK.kalkanBekle", "İttifak kalkanı sonrası bekleme (saat)", 0, 72],
  ["IK.R0", "Kule ilk alanı (yarıçap)", 10, 60],
  ["SEFER_KAT", "Sefer sınırı: kale seviyesi başına asker", 1000, 20_000],
  ["BSEFER_YUZDE", "Büyük Sefer etkisi (%)", 0, 100],
  ["YARATIK_GUN", "Günlük yaratık hakkı", 1, 100],
  ["YARATIK_VIP_EK", "VIP ek yaratık hakkı", 0, 50],
  ["IK_BAGIS_GUN", "Günlük ittifak bağış sınırı", 100_000, 100_000_000],
  ["IL_SAV", "İl hakimiyeti savunma (%)", 0, 20],
  ["IL_ESIK", "İl hakimiyeti için en az kale", 1, 20],
  ["KALKAN_YASAK_DK", "Kalkan bozunca yeni kalkan yasağı (dk)", 0, 240],
  ["TUR_K", "Tur tur savaş: tur başına ölüm katsayısı (büyüdükçe savaş kısalır)", 0.02, 0.4],
  ["TUR_E", "Tur tur savaş: güç farkı üssü (büyüdükçe güçlü taraf daha çabuk ezer)", 0.5, 4],
  ["TUR_SAYI", "Tur tur savaş: en çok tur", 2, 15],
  ["TUR_TAVAN", "Tur tur savaş: bir turda en çok ölen oranı (0,85 = en az 2 tur)", 0.3, 1],
];
export const FIYAT_UST: number = 10_000_000;
export const KAMPANYA: boolean = false;
export const KAMPANYA_KAT: number = 0.5;
/** What a province gives to the alliance that holds it. None can be held yet: whatever the staff sets here changes nothing. */
export const IL_SAV: number = 3;
export const IL_ESIK: number = 3;
/** The values that the game was built with, remembered when the first settings come. */
export const _ayarIlk: Record<string, number> = {};
export const _fiyatIlk: Record<string, number> = {};

type Ayarlar = Record<string, unknown>;
type Sahip = Record<string, unknown>;

function yol(anahtar: string): [sahip: Sahip | undefined, ad: string] {
  const adlar = anahtar.split(".");
  const ad = adlar.pop()!;
  const sahip = adlar.reduce<unknown>((s, a) => (s as Sahip | undefined)?.[a], BV);
  return [sahip as Sahip | undefined, ad];
}
/** What converts to a number. Nothing, an empty text and an empty list would be 0, which several ranges allow. */
function deger(ayarlar: Ayarlar, anahtar: string, enAz: number, enCok: number): number | null {
  const v = Object.hasOwn(ayarlar, anahtar) ? ayarlar[anahtar] : null;
  if (!String(v ?? "").trim()) return null;
  const n = Number(v);
  return Number.isFinite(n) && n >= enAz && n <= enCok ? n : null;
}

export function ayarAl(anahtar: string): unknown {
  const [sahip, ad] = yol(anahtar);
  return sahip?.[ad];
}

/** Takes the server's settings over; what is missing or out of its range becomes the built-in value again. */
export function ayarUygula(gelen?: object | null): void {
  const ayarlar = (gelen ?? {}) as Ayarlar;
  for (const [anahtar, , enAz, enCok] of BV.AYAR_LISTE) {
    const [sahip, ad] = yol(anahtar);
    if (!sahip) continue;
    BV._ayarIlk[anahtar] ??= sayi(sahip[ad]);
    sahip[ad] = deger(ayarlar, anahtar, enAz, enCok) ?? BV._ayarIlk[anahtar];
  }
  BV.KAMPANYA = deger(ayarlar, "KAMPANYA", 1, 1) === 1;
  for (const u of BV.URUN) {
    BV._fiyatIlk[u.k] ??= u.fiyat;
    const yeni = u.satilmaz ? null : deger(ayarlar, `FIYAT.${u.k}`, 1, BV.FIYAT_UST);
    u.fiyat = yeni === null ? BV._fiyatIlk[u.k]! : Math.floor(yeni);
    u.tamFiyat = u.fiyat;
    if (BV.KAMPANYA && !u.satilmaz && u.fiyat > 1) u.fiyat = Math.max(1, Math.round(u.fiyat * BV.KAMPANYA_KAT));
  }
}
