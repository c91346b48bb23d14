// What the map and the rankings show of a castle, kept beside its record: nobody computes ten thousand states for a list.
import type { Durum } from "../../harita/core/tipler";
import { adTemizle, sayi } from "../../harita/core/yardimci";
import { BV } from "../kural";

export interface KaleOzeti {
  ad: string;
  sv: number;
  guc: number;
  unvan: string;
  /** When the castle's running step ends, 0 without one. */
  yukselis: number;
  /** Ends of the shield, VIP, the crystal and the fire. */
  kalkan: number;
  vip: number;
  kristal: number;
  yangin: number;
}

export function kaleOzeti(d: Durum): KaleOzeti {
  const unvan = String(d.unvan ?? "");
  return {
    ad: adTemizle(String(d.kaleAd ?? "")).slice(0, 24),
    sv: Math.max(1, Math.floor(sayi(d.kale, 1))),
    guc: Math.round(BV.guc(d)),
    unvan: BV.BASARIM.some(([k]) => k === unvan) ? unvan : "",
    yukselis: sayi(BV.insaatlar(d).find((i) => i.kod === "kale")?.bitis),
    kalkan: sayi(d.kalkan),
    vip: sayi(d.vip),
    kristal: sayi(d.kristal),
    yangin: sayi(d.yangin),
  };
}
/** The level by now: a step may have ended since. */
export const ozetSv = (o: KaleOzeti, simdi: number): number => o.sv + (o.yukselis > 0 && o.yukselis <= simdi ? 1 : 0);
/** His castle's level; one that was never sent counts as new. */
export const seviyesi = ({ ozet }: { ozet?: KaleOzeti }, simdi = Date.now()): number =>
  ozet ? ozetSv(ozet, simdi) : 1;
