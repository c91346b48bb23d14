// Who may hurry an army: a phone takes the item out of its bag, asks the server, and uploads its castle at any moment between.
import { adet } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Kale, Oyuncu } from "../tipler";

export function hizHakki(dunya: Dunya, h: Oyuncu): boolean {
  if (!dunya.kaleler.has(h.id)) return false;
  const d = dunya.guncel(h);
  const fiyat = BV.URUN.find((u) => u.k === "ohiz")?.fiyat ?? 1;
  const n = h.hizlanan ?? 0;
  if (n >= adet(d.canta.ohiz) + Math.floor(d.elmas / fiyat)) return false;
  h.hizlanan = n + 1;
  return true;
}
/** A castle was uploaded over another one. */
export function hizDevri(h: Oyuncu, eski: Kale, yeni: Kale): void {
  const cikan = adet(eski.canta?.ohiz) - adet(yeni.canta?.ohiz);
  h.hizlanan = Math.min(0, Math.max(0, h.hizlanan ?? 0) - cikan);
}
