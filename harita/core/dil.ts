// What modules ask of the language layer. It is there before any of them, but not on the server.
interface Dil {
  kod: string;
  cevir(metin: string): string;
}
const dil = () => (globalThis as { BV_DIL?: Dil }).BV_DIL;

/** One displayed text in the player's language; for what reaches the screen by other ways than the page's own texts. */
export const cevir = (metin: string): string => dil()?.cevir(metin) ?? metin;

/** In which dates are written and countries named. */
export const tarihDili = (): string => ((dil()?.kod ?? "tr") === "tr" ? "tr-TR" : document.documentElement.lang);

/**
 * Names and words of players inside a text that is told or drawn: they stay as they were written. Invisible signs around
 * them keep them apart, also from a language that is written from right to left. Markup has `data-cevirme` for it.
 */
export const aynen = (metin = ""): string => (metin && (dil()?.kod ?? "tr") !== "tr" ? `\u2068${metin}\u2069` : metin);
/** A text that somebody else put together, with these names in it. */
export function adlarAynen(metin: string, adlar: () => readonly (string | undefined)[]): string {
  if ((dil()?.kod ?? "tr") === "tr") return metin;
  const olan = adlar().filter((ad) => ad !== undefined && ad.length > 1) as string[];
  const biri = olan
    .sort((a, b) => b.length - a.length)
    .map((ad) => ad.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&"))
    .join("|");
  return biri ? metin.replace(new RegExp(biri, "g"), (ad) => aynen(ad)) : metin;
}
