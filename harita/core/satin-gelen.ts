// Purchases that the phone's store reports. A purchase stays with the store until the server has credited it; only then is
// it consumed. So it may be delivered any number of times, after a crash or a restart too, and is credited once.
import { gecici, hesapOku, type IstekHatasi, soran } from "./baglanti";
import { BV } from "./bv";
import { gorunur } from "./gorunur";
import { istek } from "./istek";
import { kanca } from "./kanca";
import { kopru, kopruVar } from "./kopru";
import { depo } from "./yardimci";

declare global {
  interface Window {
    bvSatinGeldi?: (urun: string, jeton: string) => Promise<void>;
    bvSatinHata?: typeof bvSatinHata;
  }
}

/** The page asked for forgotten purchases by itself: that the store can't be reached then is no news for the player. */
let kendiliginden = false;
export function oyuncuBasladi(): void {
  kendiliginden = false;
}

/** Purchases of which the player has read that they have to wait. */
const soylenen = new Set<string>();

/** Paid, and the server has not said yet what became of it: until it does, it is asked again. */
const acik = new Map<string, { urun: string; sonra?: ReturnType<typeof setTimeout> }>();
const YENIDEN_MS = [2000, 5000, 15_000, 60_000];

async function bvSatinGeldi(urun: string, jeton: string, deneme = 0): Promise<void> {
  if (!hesapOku()) return;
  const benim = soran();
  clearTimeout(acik.get(jeton)?.sonra);
  acik.set(jeton, { urun });
  try {
    const yanit = await istek("POST /elmas/play", { urun, jeton });
    acik.delete(jeton);
    if (!yanit.tamam) return;
    if (yanit.yeni) kanca("bvBilgi", "Satın alma tamam: Elmas hesabına ekleniyor");
    await BV.olayCek();
    kopru("satinTuket", String(jeton));
  } catch (e) {
    const yine = gecici(e as IstekHatasi);
    const yazi = !yine && (e as Error).message;
    if (!deneme && !(kendiliginden && soylenen.has(jeton)))
      kanca("bvBilgi", yazi || "Satın alma doğrulanamadı; Elmas birazdan eklenecek");
    soylenen.add(jeton);
    if (!yine) {
      acik.delete(jeton);
      return;
    }
    const bekle = YENIDEN_MS[Math.min(deneme, YENIDEN_MS.length - 1)];
    const sonra = setTimeout(() => void (benim() && bvSatinGeldi(urun, jeton, deneme + 1)), bekle);
    acik.set(jeton, { urun, sonra });
  }
}
/**
 * Before the account is left: whoever plays next would get what this player has paid for. False while the server does not
 * have it.
 */
export async function satinSonu(): Promise<boolean> {
  await Promise.all([...acik].map(([jeton, { urun }]) => bvSatinGeldi(urun, jeton, 1)));
  return !acik.size;
}

function hataMetni(kod: string): string {
  if (kod === "iptal") return "Satın alma iptal edildi";
  const sayi = Number(kod.split(":")[1]);
  if (sayi === 3)
    return `Google Play ödemesi bu telefonda kullanılamıyor (Play hesabını / Play Store güncellemesini kontrol et). Kod ${kod}`;
  if (sayi === 5 || kod.includes("yok"))
    return `Ürün bulunamadı: oyunu Google Play'den kurman gerekiyor (siteden kurulan sürümde ödeme çalışmaz). Kod ${kod}`;
  if (sayi === 7) return "Bu ürün zaten alınmış, işleniyor…";
  return `Satın alma başlatılamadı. Kod ${kod}`;
}
function bvSatinHata(kod: string): void {
  const metin = String(kod);
  if (kendiliginden && metin.startsWith("baglanti:")) {
    kendiliginden = false;
    return;
  }
  const yazi = hataMetni(metin);
  kanca("bvBilgi", yazi);
  if (yazi.startsWith("Bu ürün zaten")) kopru("satinBekleyen");
}

export function satinGelenKur(): void {
  window.bvSatinGeldi = (urun, jeton) => bvSatinGeldi(urun, jeton);
  window.bvSatinHata = bvSatinHata;
  document.addEventListener("visibilitychange", yineBakti);
}
/** Purchases that were paid but never credited, because the game was closed or offline, come now. */
export function satinBekleyenIste(): void {
  if (!kopruVar("satinAl") || !kopruVar("satinBekleyen") || !hesapOku()) return;
  kendiliginden = true;
  kopru("satinBekleyen");
}

/** A page asks so long after the player has come to it: what he has just paid for arrives by itself. */
export const SATIN_ILK_MS = 6000;
const ARA_MS = 5 * 60_000;
/**
 * Phones keep a page for days: what was put off is asked for again when the player comes back to it, by one of the app's pages
 * for all of them.
 */
function yineBakti(): void {
  const simdi = Date.now();
  if (!gorunur() || Math.abs(simdi - Number(depo.oku("brenvald_satinbak"))) < ARA_MS) return;
  depo.yaz("brenvald_satinbak", String(simdi));
  setTimeout(satinBekleyenIste, SATIN_ILK_MS);
}
