// Reports between players: as words in the alliance's chat, or by their number, so that others open the report itself.
import { BV } from "../../core/bv";
import { disariCevir } from "../../core/dil";
import { sonucaDek } from "../../core/israr";
import type { Istek } from "../../core/sozlesme";
import { bilgi } from "../../shell/bilgi";

/** A report that only this device has becomes a line of the alliance's chat. Tells whether it went there. */
function bvRaporPaylas(metin: string, isaret = "🔭"): boolean {
  if (!window.bvIttifakOku?.()) {
    bilgi("Paylaşmak için bir ittifakta olmalısın");
    return false;
  }
  window.bvSohbetEkle?.("ittifak", "Sen", `${isaret} ${disariCevir(metin.replace(/\s*\n\s*/g, " · "))}`, { ben: 1 });
  bilgi("Rapor ittifak sohbetinde paylaşıldı");
  return true;
}

type Kanal = Istek<"POST /rapor/paylas">["kanal"];
const PAYLASILDI: Record<Kanal, string> = {
  ittifak: "📣 Rapor ittifak sohbetinde paylaşıldı",
  genel: "🌍 Rapor genel sohbette paylaşıldı",
};
/** A report that the server has is shared by its number. Tells whether it was. */
export async function raporPaylas(id: number, kanal: Kanal): Promise<boolean> {
  const govde = { id, kanal };
  try {
    await sonucaDek("/rapor/paylas", govde, () => BV.api("/rapor/paylas", govde), {
      koptu: () => bilgi("Bağlantı yok: yanıt bekleniyor"),
    });
  } catch (e) {
    bilgi((e as Error).message || "Paylaşılamadı");
    return false;
  }
  bilgi(PAYLASILDI[kanal]);
  document.dispatchEvent(new Event("bv-sohbet-yenile"));
  return true;
}

declare global {
  interface Window {
    bvRaporPaylas?: typeof bvRaporPaylas;
  }
}
export function paylasKur(): void {
  window.bvRaporPaylas = bvRaporPaylas;
}
