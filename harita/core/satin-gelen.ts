// Purchases that the phone's store reports. A purchase stays with the store until the server has credited it; only then is
// it consumed. So it may be delivered any number of times, after a crash or a restart too, and is credited once.
import { hesapOku } from "./baglanti";
import { BV } from "./bv";
import { istek } from "./istek";
import { kanca } from "./kanca";
import { kopru, kopruVar } from "./kopru";

declare global {
  interface Window {
    bvSatinGeldi?: typeof bvSatinGeldi;
    bvSatinHata?: typeof bvSatinHata;
  }
}

/** The page asked for forgotten purchases by itself: that the store can't be reached then is no news for the player. */
let kendiliginden = false;
export function oyuncuBasladi(): void {
  kendiliginden = false;
}

async function bvSatinGeldi(urun: string, jeton: string): Promise<void> {
  if (!hesapOku()) return;
  try {
    const yanit = await istek("POST /elmas/play", { urun, jeton });
    if (!yanit.tamam) return;
    if (yanit.yeni) kanca("bvBilgi", "Satın alma tamam: Elmas hesabına ekleniyor");
    await BV.olayCek();
    kopru("satinTuket", String(jeton));
  } catch (e) {
    kanca("bvBilgi", (e as Error).message || "Satın alma doğrulanamadı; Elmas birazdan eklenecek");
  }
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
  Object.assign(window, { bvSatinGeldi, bvSatinHata });
}
/** Purchases that were paid but never credited, because the game was closed or offline, come now. */
export function satinBekleyenIste(): void {
  if (!kopruVar("satinAl") || !kopruVar("satinBekleyen") || !hesapOku()) return;
  kendiliginden = true;
  kopru("satinBekleyen");
}
