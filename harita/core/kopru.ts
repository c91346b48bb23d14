// The phone app around the game. It may be absent, older or newer than the game: every service is tested for, and its
// failure is as if it were missing.
import { hesapYaz } from "./dil";
import { depo } from "./yardimci";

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
/** What the phone still does for an account that leaves it: announce what ends in its castle, speak in its voice room. */
export function telefonBiraksin(): void {
  kopru("zamanla", "[]");
  kopru("sesCik");
}

/** Cookies don't tell ports apart. */
const cerezAdi = (): string => `${location.protocol === "https:" ? "__Secure-" : ""}brenvald_hesap${location.port}`;
const CEREZ_SN = 400 * 86_400;
/**
 * The account record's copy for the day when the store is wiped: the phone app keeps it, else a cookie. Safari wipes the store of
 * whoever has not played for a week, and spares a cookie that came from the server: each upload of the castle brings it back.
 */
function hesapKopyasi(): string {
  if (kopruVar("hesapGetir")) return kopru("hesapGetir") ?? "";
  try {
    const cerez = document.cookie.split("; ").find((s) => s.startsWith(`${cerezAdi()}=`));
    return decodeURIComponent(cerez?.split("=")[1] ?? "");
  } catch {
    return ""; // a browser may refuse them
  }
}
export function hesapKopyala(metin: string): void {
  if (kopruVar("hesapGetir")) return kopru("hesapSakla", metin);
  if (metin === hesapKopyasi()) return; // Safari keeps one that a page has written for a week
  const ad = cerezAdi();
  const guvenli = ad.startsWith("__Secure-") ? "; secure" : "";
  // biome-ignore lint/suspicious/noDocumentCookie: older phones have no other way
  document.cookie = `${ad}=${encodeURIComponent(metin)}; path=/; max-age=${metin ? CEREZ_SN : 0}; samesite=lax${guvenli}`;
}
let bakildi = false;
/**
 * Puts the copy into a wiped store; a browser wipes it only while no page is open. One that a logout has emptied holds the token of a
 * new session: the answer to an upload that was on its way then brings the cookie back.
 */
export function hesapGeriAl(): void {
  const sorulur = !bakildi || kopruVar("hesapGetir");
  bakildi = true;
  if (!sorulur || depo.oku("brenvald_hesap") || depo.oku("brenvald_oturum")) return;
  const kopya = hesapKopyasi();
  if (kopya.includes("anahtar")) hesapYaz(kopya);
}
