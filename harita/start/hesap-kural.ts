// What the account forms of the start page and of the settings have in common.

export const epostaMi = (metin: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(metin);

/** Keyboards write the same letter in several ways; the server knows one. */
export const sifreDuz = (metin: string): string => metin.trim().normalize("NFC");

/** What the player reads when a request failed. */
export function hataYazisi(e: unknown, yoksa = "Olmadı"): string {
  const mesaj = e instanceof Error ? e.message : "";
  if (/abort|fetch|network/i.test(mesaj)) return "Sunucuya ulaşılamadı";
  return mesaj || yoksa;
}
