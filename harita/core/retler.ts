// Refusals that the game acts on. They are known by their words, because a status says too little: our own server sends the
// text, the pattern also knows how other servers put it.
const RETLER = {
  /** The key is dead or missing. */
  giris: ["Giriş gerekli", /giri[sş] gerekli/i],
  /** Asked again later. */
  cokSik: ["Çok sık", /çok sık/i],
  /** An army has nothing to dig here. */
  madenDolu: ["Burada başka bir oyuncu topluyor", /başka bir oyuncu/],
  /** The server does not count him among those in the voice room. */
  odaDisi: ["Önce odaya gir", /önce odaya gir/i],
  /** The player may type it once more. */
  kodYanlis: ["Kod yanlış", /yanlış/i],
  /** No refusal: there was no answer. */
  cevapYok: ["Bağlantı yok", /^bağlantı yok$/i],
  /** The same in a browser's own words. */
  koptu: ["Sunucuya ulaşılamadı", /abort|fetch|network/i],
} as const satisfies Record<string, readonly [yazi: string, desen: RegExp]>;
type RetAdi = keyof typeof RETLER;

/** The words that say it. */
export const retYazisi = (ad: RetAdi): string => RETLER[ad][0];
/** Is that what this failure or text says? */
export function retMi(ad: RetAdi, hata: unknown): boolean {
  const yazi = hata instanceof Error ? hata.message : String(hata ?? "");
  return RETLER[ad][1].test(yazi);
}
