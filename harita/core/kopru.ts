// The phone app around the game. It may be absent, older or newer than the game: every service is tested for, and its
// failure is as if it were missing.

/** Where the voice room stands that the phone is connected to, for all of the game's pages. */
export const SES_BAGLI = "brenvald_ses_bagli";

export interface Kopru {
  /** The account record that the app keeps for the day when the web view's store is wiped; "" when none. */
  hesapGetir?(): string;
  hesapSakla?(metin: string): void;
  googleGiris?(): void;
  satinAl?(urun: string, hesapId: string): void;
  satinBekleyen?(): void;
  satinTuket?(jeton: string): void;
  guncellemeBak?(): void;
  guncelle?(): void;
  siteMi?(): boolean;
  yukleyen?(): string;
  siteGuncelle?(): void;
  zamanla?(plan: string): void;
  bildirim?(baslik: string, govde: string): void;
  titret?(): void;
  muzikArka?(calsin: boolean): void;
  klavyeBildirir?: unknown;
  klavyeUstAc?(acik: boolean): void;
  pgsBasarim?(id: string): void;
  pgsSkor?(tablo: string, skor: number): void;
  yon?(yan: boolean): void;
  dilBildir?(kod: string): void;
  telBildirim?(acik: boolean): void;
  telBildirimAcik?(): boolean;
  /** True when the text is in the clipboard. */
  panoyaYaz?(metin: string): boolean;
  panodanOku?(): string;
  /** The map can be shown: it waits behind the castle. */
  haritaHazir?(): void;

  // The voice room. An app that offers `sesGir` offers all of them, and reports to `bvSesOlay`.
  /** Connects to the sound of a room. */
  sesGir?(adres: string, jeton: string): void;
  sesCik?(): void;
  sesMik?(acik: boolean): void;
  /** Speaking or only listening. */
  sesRol?(konusur: boolean): void;
  sesHoparlor?(acik: boolean): void;
  /** Whom this player does not want to hear: a list of account ids as JSON. */
  sesEngel?(idler: string): void;
  sesMikIzni?(): boolean;
  sesMikIzniIste?(): void;
  /** The connection as it stands, which outlives the game's pages: JSON with `bag`, `mik` and `ses`. */
  sesDurum?(): string;
}
type Islem = { [K in keyof Kopru as NonNullable<Kopru[K]> extends (...a: never[]) => unknown ? K : never]-?: Kopru[K] };
type Cagri<K extends keyof Islem> = Extract<NonNullable<Islem[K]>, (...a: never[]) => unknown>;

declare global {
  interface Window {
    BrenvaldApp?: Kopru;
  }
}

export function kopruVar(ad: keyof Islem): boolean {
  return !!window.BrenvaldApp?.[ad];
}
/** Calls a service of the app; undefined when it is missing or fails. */
export function kopru<K extends keyof Islem>(ad: K, ...a: Parameters<Cagri<K>>): ReturnType<Cagri<K>> | undefined {
  try {
    const app = window.BrenvaldApp as Record<K, ((...a: unknown[]) => ReturnType<Cagri<K>>) | undefined> | undefined;
    return app?.[ad]?.(...a); // called on the app's own object: native members refuse any other
  } catch {
    return undefined;
  }
}
/** The voice room that the phone is connected to, whatever page of the game is open. */
export function surenBaglanti(): { bag?: string; mik?: boolean; ses?: boolean } {
  try {
    return JSON.parse(kopru("sesDurum") || "{}") ?? {};
  } catch {
    return {};
  }
}
/** What the phone still does for an account that leaves it: announce what ends in its castle, speak in its voice room. */
export function telefonBiraksin(): void {
  kopru("zamanla", "[]");
  kopru("sesCik");
}
