// How a language writes what stands in no sentence of its table. A row of the table tells it for each: "%#" a percentage,
// "+%#" a bonus before its reason, "#." a rank, "#× {}" so many of a thing, "{}: {}, {} → {}." a list.
type Bul = (metin: string) => string | undefined;

/** "Ganimet: +5 Demir, +3 Lav." */
const DIZI = /^(?:([^:]+): )?(.+?)(\.?)$/;
const YUZDE = /%(\d+(?:[.,]\d+)*)|(\d+(?:[.,]\d+)*) %/g;
const TANELI = /^(\d+(?:\.\d+)*)(?: ×)? (.+)$/;

export function yazim(sozluk: ReadonlyMap<string, string>) {
  const yuzde = sozluk.get("%#");
  const sira = sozluk.get("#.");
  const tane = sozluk.get("#× {}");
  const satir = sozluk.get("{}: {}, {} → {}.");
  const [, iki = ": ", virgul = ", ", ok = " → ", nokta = "."] = satir?.split("{}") ?? [];

  const yuzdele = (metin: string): string =>
    yuzde ? metin.replace(YUZDE, (_, n: string, o: string) => yuzde.replace("#", n ?? o)) : metin;
  /** A text without words. */
  const isaretle = (metin: string): string =>
    sira && /^\d+\.$/.test(metin) ? sira.replace("#", metin.slice(0, -1)) : yuzdele(metin.replace(/^: /, iki));
  /** The signs between translated phrases. */
  const noktala = (metin: string): string =>
    satir
      ? metin
          .replace(/ ?[:：] /g, iki)
          .replace(/(?<! ):$/, iki.trimEnd())
          .replace(/[,،、，] /g, virgul)
          .replaceAll(" → ", ok)
          .replace(/\.$/, nokta)
      : metin;
  function taneli(metin: string): string | undefined {
    const [, n, ad] = TANELI.exec(metin) ?? [];
    const ceviri = ad && sozluk.get(ad);
    return ceviri ? tane?.replace("#", n!).replace("{}", () => ceviri) : undefined;
  }
  /** Sentences and lists of which the table knows every part. `butun` finds a part, `baslik` translates what is listed. */
  function dizi(metin: string, butun: Bul, baslik: (metin: string) => string): string | undefined {
    const cumleler = metin.split(/(?<=\.) /).map((cumle) => {
      const [, bas, govde = "", son] = DIZI.exec(cumle) ?? [];
      const ogeler = govde
        .split(/(, | \+ | → )/)
        .map((p, i) => (i % 2 ? p : (butun(p) ?? (/\p{L}/u.test(p) ? taneli(p) : yuzdele(p)))));
      if (ogeler.includes(undefined)) return butun(cumle);
      const ad = bas ? (butun(`${bas}:`)?.replace(/ ?[:：]$/, "") ?? baslik(bas)) + iki : "";
      return ad + ogeler.join("").replaceAll(", ", virgul).replaceAll(" → ", ok) + (son && nokta);
    });
    return cumleler.includes(undefined) ? undefined : cumleler.join(nokta === "。" ? "" : " ");
  }
  return { yuzdele, isaretle, noktala, dizi };
}
