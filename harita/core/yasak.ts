import { epostaYaz, hesapOku, soran } from "./baglanti";
import { BV } from "./bv";
import { istek } from "./istek";
import { depo } from "./yardimci";
import { type Yasak, yasakKarti } from "./yasak-karti";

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
  } catch {}
}

/** Covers the screen of a banned player; without a record it is uncovered. */
export function yasakGoster(yasak?: Yasak | null): void {
  yasakKarti(yasak ?? null);
}
