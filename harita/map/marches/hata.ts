import type { IstekHatasi } from "../../core/baglanti";
import { retMi } from "../../core/retler";

/** Why a request failed, as a player reads it behind a colon. */
export const hataYazi = (e: unknown): string => {
  const metin = e instanceof Error ? e.message : "";
  return !metin || retMi("cevapYok", metin) ? "bağlantı yok" : metin;
};

/**
 * Sends a wish, and once more when its answer got lost. Both carry the same key, so that the server does it once and gives
 * its first answer again.
 */
export async function israrla<T>(iste: () => Promise<T>): Promise<T> {
  try {
    return await iste();
  } catch (e) {
    if (!(e as IstekHatasi).ag) throw e;
    return iste();
  }
}

/** So late an answer comes only when the phone has slept over it. */
const UYKU_MS = 30_000;
export const uyudu = (soruldu: number): boolean => Date.now() - soruldu > UYKU_MS;
/** What is true only for a while: asked again when the phone has slept over the answer, or its clock was set. Null without one. */
export async function taze<T>(iste: () => Promise<T>): Promise<T | null> {
  const basi = Date.now();
  const yanit = await iste().catch(() => null);
  return uyudu(basi) ? taze(iste) : yanit;
}
