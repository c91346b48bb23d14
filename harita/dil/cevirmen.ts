// Turns a Turkish text into the player's language, by the table of that language: the whole text, or the text with its
// numbers as "#" and its players' names as "{}", or else the phrases that it is made of.
import { yazim } from "./yazim";

export type Tablo = Record<string, string>;
/** The translation of a text that stands alone in one place: [selector, Turkish text, translation]. */
export type OzelYer = readonly [secici: string, metin: string, ceviri: string];

const HARF = "A-Za-zÇĞİÖŞÜçğıöşü";
const IKI_HARF = new RegExp(`[${HARF}]{2}`);
const SIMGE = new RegExp(`^[^${HARF}\\d]+ `);
const TURKCE = /[ÇĞİÖŞÜçğıöşü]/;
/** 1.250.000 and 12,5 are one number, 10:30 are two, and so is -1481-3953, a place far in the west. */
const SAYI = /(?:(?<!\S)-(?=\d+-))?\d+(?:[.,]\d+)*/g;
/** What is taken away: its sign belongs to the number, wherever a language puts that. */
const EKSILI = /(?:(?<!\S)[-−])?\d+(?:[.,]\d+)*/g;
/** What players wrote, as `aynen` marks it; it stands in for itself as "{}" while the text around it is translated. */
const AYNEN = /\u2068[^\u2069]*\u2069/g;
/** The game's own words in the place of such a name: a castle or an island that nobody named. */
const ADSIZ = /(?<=^\u2068)(?:Oyuncu \d{5,}|\d+\. Ada)(?=\u2069$)/;
/** Labels put beside each other, and lines: each is a text of its own. */
const AYRAC = /(\s*·(?=\s|$)\s*|\s*\n\s*)/;
/** A place on the map: 8211-4489, -1481-3953. */
const YER = /(?<![\d\u2068-])-?\d{3,5}-\d{3,5}(?![\d-]|[.,]\d)/g;
const EN_COK = 12_000;

/** Takes the entries for single places, "@selector|text", out of a table. */
export function ozelYerler(tablo: Tablo): OzelYer[] {
  return Object.keys(tablo)
    .filter((k) => k.startsWith("@"))
    .map((k) => {
      const ayrac = k.indexOf("|");
      const ceviri = tablo[k]!;
      delete tablo[k];
      return [k.slice(1, ayrac), k.slice(ayrac + 1), ceviri] as const;
    });
}

/** Finds every key that stands as a word or more in a text, the longest first. */
function deyimler(sozluk: ReadonlyMap<string, string>): RegExp | undefined {
  // A sign in front is taken over; as a part of the phrase it would hide a longer one behind it.
  const simgeli = (k: string) => SIMGE.test(k) && sozluk.has(k.replace(SIMGE, ""));
  const anahtarlar = [...sozluk.keys()].filter((k) => k.length > 1 && !/#|\{\}/.test(k) && !simgeli(k));
  if (!anahtarlar.length) return undefined;
  const biri = anahtarlar
    .sort((a, b) => b.length - a.length)
    // "1 asker" is no part of "11 asker".
    .map((k) => (/^\d/.test(k) ? "(?<![\\d.,])" : "") + k.replace(/[\\^$.*+?()[\]{}|/]/g, "\\$&"))
    .join("|");
  return new RegExp(`(?<![${HARF}âîû])(?:${biri})(?![${HARF}âîû])`, "g");
}

/** The translator of a language's table; it tells `eksik` what the table left in Turkish. */
export function cevirmen(tablo: Tablo, dil = "en", eksik?: (metin: string) => void): <T>(metin: T) => T {
  const sozluk = new Map(Object.entries(tablo));
  const cogul = new Intl.PluralRules(dil);
  const deyim = deyimler(sozluk);
  const { yuzdele, isaretle, noktala, dizi } = yazim(sozluk);
  /** Arabic letters in front of a place turn its numbers around, unless it is kept apart as a name is. */
  const yerle = (metin: string) => (dil === "ar" ? metin.replace(YER, "\u2068$&\u2069") : metin);
  const bilinen = new Map<string, string>();
  const sakla = (metin: string, ceviri: string) => {
    if (bilinen.size > EN_COK) bilinen.clear();
    bilinen.set(metin, ceviri);
  };

  /** Beside "# üye" may stand "1 üye" and, for languages that say it differently of 2 to 4, "2 üye". */
  function sayili(kalip: string, n: string): string | undefined {
    const az = kalip.replace("#", "2");
    const adet = n.replace(/^[-−]/, "");
    const tur = adet !== "1" && sozluk.has(az) ? cogul.select(Number(adet.replaceAll(".", "").replace(",", "."))) : "";
    if (adet === "1" || tur === "one") return sozluk.get(kalip.replace("#", "1"))?.replace("1", n);
    return tur === "few" ? sozluk.get(az)!.replace("2", n) : undefined;
  }
  function sablon(metin: string, sayi = SAYI): string | undefined {
    const sayilar = metin.match(sayi);
    if (!sayilar) return undefined;
    const kalip = metin.replace(sayi, "#");
    const ozel = sayili(kalip, sayilar[0]);
    let i = ozel === undefined ? 0 : 1;
    return (ozel ?? sozluk.get(kalip))?.replace(/#/g, () => sayilar[i++] ?? "");
  }
  const butun = (metin: string) => sozluk.get(metin) ?? sablon(metin) ?? sablon(metin, EKSILI);
  /** A sentence with a list in brackets. */
  function parantezli(metin: string): string | undefined {
    const [, bas, ic, son] = /^([^{}]*\()([^()]+)(\)[^{}]*)$/.exec(metin) ?? [];
    return ic && butun(`${bas}{}${son}`)?.replace("{}", () => dizi(ic, butun, parcaParca) ?? deyimle(ic));
  }
  function deyimle(metin: string): string {
    const ceviri = deyim ? metin.replace(deyim, (d) => sozluk.get(d)!) : metin;
    return yuzdele(ceviri === metin ? metin : noktala(ceviri));
  }
  function parcaParca(metin: string): string {
    const ayri = metin.split(AYRAC);
    if (ayri.length > 1) return ayri.map((p, i) => (i % 2 || !p ? p : (butun(p) ?? parcaParca(p)))).join("");
    const ceviri = dizi(metin, butun, parcaParca) ?? parantezli(metin) ?? deyimle(metin);
    if (eksik && TURKCE.test(ceviri)) eksik(metin);
    return ceviri;
  }
  function cevir(metin: string): string {
    if (!IKI_HARF.test(metin)) return yerle(isaretle(metin));
    const eski = bilinen.get(metin);
    if (eski !== undefined) return eski;
    const oz = metin.trim();
    const bas = metin.indexOf(oz);
    const adlar = (oz.match(AYNEN) ?? []).map((ad) => ad.replace(ADSIZ, (k) => butun(k) ?? k));
    const adsiz = adlar.length ? oz.replace(AYNEN, "{}") : oz;
    const ceviri = yerle((butun(adsiz) ?? parcaParca(adsiz)).replace(/\{\}/g, (yer) => adlar.shift() ?? yer));
    const sonuc = metin.slice(0, bas) + ceviri + metin.slice(bas + oz.length);
    // A translation may come back, copied from the page: it is no Turkish text, whatever words it holds.
    if (ceviri !== oz && !sozluk.has(ceviri)) sakla(ceviri, ceviri);
    sakla(metin, sonuc);
    return sonuc;
  }
  return <T>(metin: T): T => (typeof metin === "string" ? (cevir(metin) as T) : metin);
}
