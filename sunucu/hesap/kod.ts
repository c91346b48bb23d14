// Codes that are mailed: six digits that serve once, for a quarter of an hour.
import { randomInt } from "node:crypto";
import { retYazisi } from "../../harita/core/retler";
import type { Dunya, Kod } from "../dunya";
import { DK, SAAT } from "../yol";
import { epostaGonder } from "./eposta";

const KOD_DENEME = 5;

export function kodKur({ kodlar }: Dunya, ad: string, alanlar: Pick<Kod, "eposta" | "sifre">): Kod {
  const simdi = Date.now();
  for (const [k, { bitis }] of kodlar) if (simdi > bitis + SAAT) kodlar.delete(k);
  const kod = { ...alanlar, kod: String(randomInt(1_000_000)).padStart(6, "0"), bitis: simdi + 15 * DK, deneme: 0 };
  kodlar.set(ad, kod);
  return kod;
}
export const postala = ({ eposta, kod }: Kod) => epostaGonder(eposta, "Brenvald onay kodun", `kod ${kod}`);
/** What the entered code stands for, or the message when it does not fit. A code serves once. */
export function kodKullan({ kodlar }: Dunya, ad: string, girilen: unknown): Kod | string {
  const k = kodlar.get(ad);
  if (!k) return retYazisi("kodYanlis");
  if (Date.now() > k.bitis || k.deneme >= KOD_DENEME) return "Kodun süresi doldu";
  k.deneme++;
  if (k.kod !== String(girilen ?? "").trim()) return retYazisi("kodYanlis");
  kodlar.delete(ad);
  return k;
}
