import { BV } from "./bv";
import { kendiYazar } from "./gorunur";
import { damgala, eskiMi } from "./nesil";
import { kaleEksik, kaleOku, kaleYaz } from "./sakli-kale";
import type { Durum, Goster } from "./tipler";
import { borcOde, depo, jeton, nesneMi } from "./yardimci";
import { durumTamamla, hastaneBosalt, yeniDurum } from "./yeni-durum";

declare global {
  interface Window {
    /** The session token that this screen was loaded with. */
    BV_OTURUM?: string;
  }
}

/** The stored castle, completed and with its due jobs done; a new player's castle when there is none. */
export function yukle(): Durum {
  const kayitli = kaleOku();
  if (!kayitli) return damgala(yeniDurum());
  let degisti = hastaneBosalt(kayitli);
  const d = durumTamamla(kayitli);
  try {
    degisti = BV.islerBitir(d) || degisti;
  } catch (e) {
    console.error(e); // an odd job must not cost the player his castle
  }
  if (degisti && kendiYazar()) kaleYaz(d);
  const goster = BV.gosterOku();
  if (goster) d.goster = goster;
  return damgala(d);
}

let okunan: { metin: string | null; durum: Durum } | undefined;
/** For callers that read many times a second: the same object as long as the stored text stays the same. */
export function yukleOku(): Durum {
  const metin = depo.oku("brenvald_kale");
  if (!okunan || okunan.metin !== metin) okunan = { metin, durum: BV.yukle() };
  return okunan.durum;
}

/** Saves the state and lets the server and the phone's notifications follow. */
export function kaydet(d: Durum): void {
  if (BV.oturumEski() || eskiMi(d) || kaleEksik()) return;
  borcOde(d);
  d._ver = BV.SURUM;
  const goster = BV.gosterOku();
  if (goster) d.goster = goster;
  kaleYaz(d);
  void BV.sunucuyaYaz();
  BV.bildirimPlanla(d);
}

/** Another screen logged in, logged out or took a reset over since this one was loaded. */
export function oturumEski(): boolean {
  return (depo.oku("brenvald_oturum") ?? "") !== (window.BV_OTURUM ?? "");
}
/** Makes this screen, and those loaded later, the ones that save. */
export function oturumYenile(): void {
  depo.yaz("brenvald_oturum", jeton());
  window.BV_OTURUM = depo.oku("brenvald_oturum") ?? "";
}

/** Whether everybody may see the player's companion and commander; null when he never chose. */
export function gosterOku(): Goster | null {
  const g = depo.json<Partial<Goster>>("brenvald_goster");
  return nesneMi(g) ? { dost: g.dost === true, kom: g.kom === true } : null;
}
export function gosterYaz(g: Goster): void {
  depo.yaz("brenvald_goster", JSON.stringify({ dost: !!g.dost, kom: !!g.kom }));
}
