import { epostaYaz, hesapOku, soran } from "./baglanti";
import { BV } from "./bv";
import { unuttuMu } from "./durum-paketi";
import { istek } from "./istek";
import { depo } from "./yardimci";
import { type Yasak, yasakKarti } from "./yasak-karti";
import { hatirla } from "./yukleme";

declare global {
  interface Window {
    /** The core serves a login form only: no uploads, no event feed, no updates. */
    BV_SESSIZ?: boolean;
  }
}

/** Asks the server whether the account is banned or frozen. Without an answer everything stays as it is. */
export async function yasakBak(): Promise<void> {
  const hesap = hesapOku();
  if (!hesap) return;
  const benim = soran();
  try {
    const yanit = await istek("GET /hesap/durum");
    if (!benim()) return;
    // After its data was put back from a copy the server may know the castle, but not yet whose address it has. A phone may not
    // know it either: the page was gone before the answer to its registration came, or the staff has replaced the address.
    const eposta = yanit.adressiz ? "" : (yanit.eposta ?? hesap.eposta ?? "");
    if (eposta !== (hesap.eposta ?? "")) epostaYaz(eposta);
    const yasak: Yasak | null = yanit.yasak ? { bitis: yanit.bitis ?? null } : null;
    if (yasak && yanit.tatil === true) yasak.tatil = true;
    if (yasak) depo.yaz("brenvald_yasak", JSON.stringify(yasak));
    else depo.sil("brenvald_yasak");
    BV.yasakGoster(yasak);
    if (!window.BV_SESSIZ && unuttuMu(yanit.sira)) await hatirla(); // before its player misses what he did last, and does it again
  } catch {}
}

/** Covers the screen of a banned player; without a record it is uncovered. */
export function yasakGoster(yasak?: Yasak | null): void {
  yasakKarti(yasak ?? null);
}
