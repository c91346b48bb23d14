import type { DepoAdi } from "../core/saklanan";

/**
 * Codes of the languages with their own names, in the order in which the player chooses from them. One is offered as soon as
 * it has a table, which `npm run dil -- sv lines.tsv` begins; its mails stand in `sunucu/hesap/eposta-yazilari.ts` and
 * `sunucu/yonetim/haber-yazilari.ts`.
 */
export const DILLER: Record<string, string> = {
  tr: "Türkçe",
  en: "English",
  de: "Deutsch",
  es: "Español",
  fr: "Français",
  ru: "Русский",
  ar: "العربية",
  hi: "हिन्दी",
  zh: "中文",
  ko: "한국어",
  th: "ไทย",
  ja: "日本語",
  pt: "Português",
  id: "Indonesia",
  vi: "Tiếng Việt",
  it: "Italiano",
  pl: "Polski",
  zt: "繁體中文",
  ms: "Melayu",
  nl: "Nederlands",
  sv: "Svenska",
  uk: "Українська",
  tl: "Filipino",
};

/** The code for a device's language tag; it may be none of ours. */
function etiketKodu(etiket: string): string {
  const e = etiket.toLowerCase();
  if (/^zh-(tw|hk|mo|hant)/.test(e)) return "zt";
  if (e.startsWith("fil")) return "tl";
  if (e === "in" || e.startsWith("in-")) return "id";
  return e.slice(0, 2);
}

/** The document's language tag, where it is not the code itself. */
export const BELGE_DILI: Record<string, string> = { zt: "zh-Hant", tl: "fil" };

/**
 * The interface's language: the player's own choice; else Turkish for a device that already has an account; else the
 * first of the device's languages that we know; else English.
 */
export function dilSec(oku: (anahtar: DepoAdi) => string | null, cihaz: readonly string[]): string {
  const secilen = oku("brenvald_dil");
  if (secilen && Object.hasOwn(DILLER, secilen)) return secilen;
  if (oku("brenvald_hesap") || oku("brenvald_kayit")) return "tr";
  return cihaz.map(etiketKodu).find((k) => Object.hasOwn(DILLER, k)) ?? "en";
}
