// Who may hurry an army: a phone takes the item out of its bag, asks the server, and uploads its castle at any moment between.
import { adet } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Kale, Oyuncu } from "../tipler";

/** By upload: speed-ups since then. Below zero are those that were out of the bag already, and are still to come. */
const hizlanan = new WeakMap<Kale, number>();

export function hizHakki(dunya: Dunya, h: Oyuncu): boolean {
  const kale = dunya.kaleler.get(h.id);
  if (!kale) return false;
  const d = dunya.guncel(h);
  const fiyat = BV.URUN.find((u) => u.k === "ohiz")?.fiyat ?? 1;
  const n = hizlanan.get(kale) ?? 0;
  if (n >= adet(d.canta.ohiz) + Math.floor(d.elmas / fiyat)) return false;
  hizlanan.set(kale, n + 1);
  return true;
}
/** A castle was uploaded over another one. */
export function hizDevri(eski: Kale, yeni: Kale): void {
  const cikan = adet(eski.canta?.ohiz) - adet(yeni.canta?.ohiz);
  hizlanan.set(yeni, Math.min(0, Math.max(0, hizlanan.get(eski) ?? 0) - cikan));
}
