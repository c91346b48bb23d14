// What the account forms of the start page and of the settings have in common.
import type { Cekirdek } from "../core/bv";

export const epostaMi = (metin: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(metin);

/** Keyboards write the same letter in several ways; the server knows one. */
export const sifreDuz = (metin: string): string => metin.trim().normalize("NFC");

/** The typed password first; once more in its plain form, for keyboards that add a blank or write letters their own way. */
export async function girisYap(BV: Cekirdek, eposta: string, sifre: string): ReturnType<Cekirdek["hesapGiris"]> {
  return BV.hesapGiris(eposta, sifre).catch((e: Error & { kod?: number }) => {
    if (e.kod !== 401 || sifreDuz(sifre) === sifre) throw e;
    return BV.hesapGiris(eposta, sifreDuz(sifre));
  });
}

/** The eye beside a password hides and shows it. */
export function gozDegistir(goz: HTMLElement, alan: HTMLInputElement): void {
  const gizle = alan.type === "text";
  alan.type = gizle ? "password" : "text";
  goz.style.opacity = gizle ? "0.6" : "";
  goz.ariaLabel = gizle ? "Şifreyi göster" : "Şifreyi gizle";
}

/** What the player reads when a request failed. */
export function hataYazisi(e: unknown, yoksa = "Olmadı"): string {
  const mesaj = e instanceof Error ? e.message : "";
  if (/abort|fetch|network/i.test(mesaj)) return "Sunucuya ulaşılamadı";
  return mesaj || yoksa;
}
