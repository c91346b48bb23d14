import { depo, isaretsiz, isim } from "./yardimci";

// What modules ask of the language layer. It is there before any of them, but not on the server.
interface Dil {
  kod: string;
  cevir(metin: string): string;
}
/** The rules use this file on the server, too, where there is no page. */
type Sayfa = typeof globalThis & { document: { documentElement: { lang: string } } };
const dil = () => (globalThis as { BV_DIL?: Dil }).BV_DIL;

/** One displayed text in the player's language; for what reaches the screen by other ways than the page's own texts. */
export const cevir = (metin = ""): string => dil()?.cevir(metin) ?? metin;
/** Stores an account, and the language on the screen beside it: an account without one would mean Turkish from then on. */
export function hesapYaz(metin: string): boolean {
  const { kod } = dil() ?? {};
  if (kod && !depo.oku("brenvald_dil")) depo.yaz("brenvald_dil", kod);
  return depo.yaz("brenvald_hesap", metin);
}

/** The same for what leaves the page, such as a notification. */
export const disariCevir = (metin: string): string => isaretsiz(cevir(metin));

/** In which dates are written and countries named. */
export const tarihDili = (): string =>
  (dil()?.kod ?? "tr") === "tr" ? "tr-TR" : (globalThis as Sayfa).document.documentElement.lang;

/**
 * Names and words of players inside a text that is told or drawn: they stay as they were written. Invisible signs around
 * them keep them apart, also from a language that is written from right to left. Markup has `data-cevirme` for it.
 */
export const aynen = (metin = ""): string => ((dil()?.kod ?? "tr") === "tr" ? metin : isim(metin));
/** How a castle without a name is called: by its player's number. Who has left the game has none any more. */
export const ADSIZ = /^(?:Oyuncu \d{5,}|Ayrılan oyuncu)$/;
/** A player's name where `data-cevirme` keeps it from the translator. */
export const oyuncuAdi = (ad: string): string => (ADSIZ.test(ad) ? cevir(ad) : ad);
/** A word of ours inside a sentence, translated by itself: what is around it is one text in every language. */
export const terim = (metin = ""): string => aynen(cevir(metin));
/** A sentence in the player's language, cut where `isim` has marked a part: every second piece is such a part. */
export const parcalari = (cumle: string): string[] => cevir(cumle).split(/[\u2068\u2069]/);
/** Towers, mines, and islands that nobody named: the server puts them behind whose they are, in our words. */
const ADSIZ_YER = /^(.*)( · )(\d+\. Ada|maden)$|^(\[.*\])( )(İttifak Kulesi)$/;
/** The name of a castle, or of another place, as the server tells it. */
export function yerAynen(ad: string): string {
  const [kim, ara, yer] = (ADSIZ_YER.exec(ad) ?? []).slice(1).filter(Boolean);
  return yer ? `${aynen(kim)}${ara}${terim(yer)}` : aynen(ad);
}
/** A text that the server put together; where it has not marked the names in it, these are looked for. */
export function adlarAynen(metin: string, adlar: () => readonly (string | undefined)[]): string {
  if ((dil()?.kod ?? "tr") === "tr") return isaretsiz(metin);
  if (metin.includes("\u2068")) return metin;
  const olan = adlar().filter((ad) => ad !== undefined && ad.length > 1) as string[];
  const biri = olan
    .sort((a, b) => b.length - a.length)
    .map((ad) => ad.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&"))
    .join("|");
  return biri ? metin.replace(new RegExp(biri, "g"), (ad) => yerAynen(ad)) : metin;
}
