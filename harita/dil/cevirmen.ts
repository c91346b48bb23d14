// Turns a Turkish text into the player's language, by the table of that language: the whole text, or the text with its
// numbers as "#" and its players' names as "{}", or else the phrases that it is made of.

export type Tablo = Record<string, string>;
/** The translation of a text that stands alone in one place: [selector, Turkish text, translation]. */
export type OzelYer = readonly [secici: string, metin: string, ceviri: string];

const HARF = "A-Za-zÇĞİÖŞÜçğıöşü";
const IKI_HARF = new RegExp(`[${HARF}]{2}`);
const SIMGE = new RegExp(`^[^${HARF}\\d]+ `);
const TURKCE = /[ÇĞİÖŞÜçğıöşü]/;
/** 1.250.000 and 12,5 are one number, 10:30 are two. */
const SAYI = /\d+(?:[.,]\d+)*/g;
/** What players wrote, as `aynen` marks it; it stands in for itself as "{}" while the text around it is translated. */
const AYNEN = /\u2068[^\u2069]*\u2069/g;
/** Labels put beside each other, and lines: each is a text of its own. */
const AYRAC = /(\s*·(?=\s|$)\s*|\s*\n\s*)/;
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

/** The translator of a table; it tells `eksik` what the table left in Turkish. */
export function cevirmen(tablo: Tablo, eksik?: (metin: string) => void): <T>(metin: T) => T {
  const sozluk = new Map(Object.entries(tablo));
  const deyim = deyimler(sozluk);
  /** How this language writes a percentage that stands in no sentence of the table. */
  const yuzde = sozluk.get("%#");
  const yuzdele = (metin: string) =>
    yuzde ? metin.replace(/%(\d+(?:[.,]\d+)*)/g, (_, n: string) => yuzde.replace("#", n)) : metin;
  const bilinen = new Map<string, string>();
  const sakla = (metin: string, ceviri: string) => {
    if (bilinen.size > EN_COK) bilinen.clear();
    bilinen.set(metin, ceviri);
  };

  function sablon(metin: string): string | undefined {
    const sayilar = metin.match(SAYI);
    if (!sayilar) return undefined;
    let i = 0;
    return sozluk.get(metin.replace(SAYI, "#"))?.replace(/#/g, () => sayilar[i++] ?? "");
  }
  const butun = (metin: string) => sozluk.get(metin) ?? sablon(metin);
  function parcaParca(metin: string): string {
    const ayri = metin.split(AYRAC);
    if (ayri.length > 1) return ayri.map((p, i) => (i % 2 || !p ? p : (butun(p) ?? parcaParca(p)))).join("");
    if (!deyim) return metin;
    const ceviri = yuzdele(metin.replace(deyim, (d) => sozluk.get(d)!));
    if (eksik && TURKCE.test(ceviri)) eksik(metin);
    return ceviri;
  }
  function cevir(metin: string): string {
    if (!IKI_HARF.test(metin)) return yuzdele(metin);
    const eski = bilinen.get(metin);
    if (eski !== undefined) return eski;
    const oz = metin.trim();
    const bas = metin.indexOf(oz);
    const adlar = oz.match(AYNEN) ?? [];
    const adsiz = adlar.length ? oz.replace(AYNEN, "{}") : oz;
    const ceviri = (butun(adsiz) ?? parcaParca(adsiz)).replace(/\{\}/g, (yer) => adlar.shift() ?? yer);
    const sonuc = metin.slice(0, bas) + ceviri + metin.slice(bas + oz.length);
    // A translation may come back, copied from the page: it is no Turkish text, whatever words it holds.
    if (ceviri !== oz && !sozluk.has(ceviri)) sakla(ceviri, ceviri);
    sakla(metin, sonuc);
    return sonuc;
  }
  return <T>(metin: T): T => (typeof metin === "string" ? (cevir(metin) as T) : metin);
}
