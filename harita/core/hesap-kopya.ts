// The account record's copy for the day when the store is wiped, and with it the only key to a nameless castle. The phone app
// keeps one. Safari wipes the store of whoever has not played for a week, and all cookies that a page has written: it spares those
// that come from the server.
import { hesapYaz } from "./dil";
import { kopru, kopruVar } from "./kopru";
import { API } from "./kurulum";
import { depo } from "./yardimci";

const guvenli = (): boolean => location.protocol === "https:";
/** Cookies don't tell ports apart. */
const cerezAdi = (): string => `${guvenli() ? "__Host-" : ""}brenvald_hesap${location.port}=`;
function cerezler(yeni?: string): string[] {
  try {
    // biome-ignore lint/suspicious/noDocumentCookie: older phones have no other way
    if (yeni) document.cookie = yeni;
    return document.cookie.split("; ");
  } catch {
    return []; // a browser may refuse them
  }
}

let istenen = "";
/**
 * Asks the server for the cookie, once a page. Nobody waits for it: cookies come over the connections that pictures and music keep
 * busy. Where it lies already none is asked for: an answer that comes after a logout would bring it back.
 */
export function cerezIste(): void {
  const metin = depo.oku("brenvald_hesap");
  if (!metin || kopruVar("hesapGetir") || API.includes("//")) return; // another site's cookies are not ours
  const cerez = cerezAdi() + encodeURIComponent(metin);
  if (cerez === istenen || cerezler().includes(cerez)) return;
  istenen = cerez;
  const authorization = `Bearer ${depo.json<{ anahtar?: string }>("brenvald_hesap")?.anahtar}`;
  fetch(`${API}/hesap/durum`, { headers: { authorization, "x-bv-cerez": cerez } })
    .then((yanit) => yanit.text()) // unread, the request would not end
    .catch(() => {});
}

export function kopyaSil(): void {
  kopru("hesapSakla", "");
  cerezler(`${cerezAdi()}; path=/; max-age=0${guvenli() ? "; secure" : ""}`);
}
function cerezOku(): string {
  const cerez = cerezler().find((c) => c.startsWith(cerezAdi()));
  if (!cerez) return "";
  if (!depo.oku("brenvald_oturum")) return new URLSearchParams(cerez).get(cerezAdi().slice(0, -1))!; // a damaged one throws nowhere
  kopyaSil(); // a logout has emptied this store, and left the token of a new session: the cookie came after it
  return "";
}
/** Puts the copy into a wiped store. */
export function hesapGeriAl(): void {
  if (depo.oku("brenvald_hesap")) return;
  const kopya = kopruVar("hesapGetir") ? kopru("hesapGetir") : cerezOku();
  if (kopya?.includes("anahtar")) hesapYaz(kopya);
}
