// Codes that are mailed: six digits that serve once, for a quarter of an hour.
import { randomInt } from "node:crypto";
import { retYazisi } from "../../harita/core/retler";
import type { Dunya, Kod } from "../dunya";
import { agi, DK, SAAT, sinirla } from "../yol";
import { epostaGonder } from "./eposta";
import { epostaYazilari } from "./eposta-yazilari";

/** A caller's guesses, and everybody's: a stranger does not void the code that its owner holds, and many find none. */
const KOD_DENEME = 5;
const HEPSI_DENEME = 100;
/** All guesses at an owner's codes in an hour: a million strangers' guesses would find one, whatever number of codes it takes. */
const SAATLIK_DENEME = 300;
/** The same code again and again fills a mailbox. */
const EN_COK_POSTA = 10;

/**
 * Asked for once more, also by a stranger, a code stays what it is: its owner may just be typing it. One that is mailed no more
 * ends in its time, or strangers could keep it, and the mails from its owner, for ever.
 */
export function kodKur({ kodlar }: Dunya, ad: string, adres: string, alanlar: Pick<Kod, "eposta" | "sifre">): Kod {
  const simdi = Date.now();
  for (const [k, { bitis }] of kodlar) {
    if (simdi <= bitis) break; // the oldest stand first: who asks for thousands makes nobody walk through all
    kodlar.delete(k);
  }
  const eski = kodlar.get(ad);
  const surer = eski?.eposta === alanlar.eposta && simdi <= eski.bitis && eski.deneme < HEPSI_DENEME;
  const yeni = { kod: String(randomInt(1_000_000)).padStart(6, "0"), denemeler: new Map(), deneme: 0, istek: 0 };
  const kod: Kod = { ...(surer ? eski : yeni), ...alanlar, bitis: simdi + 15 * DK };
  if (++kod.istek > EN_COK_POSTA) kod.bitis = eski!.bitis;
  kod.denemeler.delete(agi(adres));
  kodlar.delete(ad);
  kodlar.set(ad, kod);
  return kod;
}
/** The code stands on a line of its own, where it is easily found and copied. */
export function postala(k: Kod, ne: "adres" | "sifre" | "ikinciSifre", dil?: string): void {
  const yazilar = epostaYazilari(dil);
  const [baslik, son] = yazilar.kod;
  if (k.istek <= EN_COK_POSTA) epostaGonder(k.eposta, baslik, [yazilar[ne], k.kod, son].join("\n\n"));
}
const denemesi = (k: Kod, adres: string): number => k.denemeler.get(agi(adres)) ?? 0;
/** Can this caller still use it? */
export const kodGecer = (k: Kod | undefined, adres: string): k is Kod =>
  !!k && Date.now() <= k.bitis && denemesi(k, adres) < KOD_DENEME && k.deneme < HEPSI_DENEME;
/** What the entered code stands for, or the message when it does not fit. A code serves once. */
export function kodKullan({ kodlar }: Dunya, ad: string, adres: string, girilen: unknown): Kod | string {
  const k = kodlar.get(ad);
  // There is none when the server has started anew since it mailed one: called wrong, it would be typed again and again.
  if (!kodGecer(k, adres)) return "Kodun süresi doldu";
  sinirla(`tahmin|${ad}`, SAATLIK_DENEME, SAAT);
  k.denemeler.set(agi(adres), denemesi(k, adres) + 1);
  k.deneme++;
  if (k.kod !== String(girilen ?? "").trim()) return retYazisi("kodYanlis");
  kodlar.delete(ad);
  return k;
}
