// What the castle says of an army on the map, computed from the summary that the map left behind.
import { saatYaz } from "../core/yardimci";

export interface SeferMeta {
  /** Seconds of the way out. */
  top: number;
  /** Seconds of the way back; -1 stays at its target, -2 gathers, 0 none. */
  d: number;
  /** The kind of march as shown. */
  t?: string;
}
export type SeferSatiri = readonly [
  simge: string,
  baslik: string,
  sure: string,
  meta: SeferMeta | null,
  dostlu?: 0 | 1,
];
export interface OzetSatiri {
  simge: string;
  baslik: string;
  yazi: string;
  /** 0 to 1 */
  dolu: number;
  kirmizi: boolean;
  dostlu: boolean;
}

function saniye(metin: string): number | null {
  const m = /^(?:(\d+):)?(\d+):(\d\d)$/.exec(metin);
  return m ? Number(m[1] ?? 0) * 3600 + Number(m[2]) * 60 + Number(m[3]) : null;
}

/** One row `gecen` seconds after the summary was written; null when the army is home. */
export function ozetSatiri([simge, baslik, sure, meta, dostlu]: SeferSatiri, gecen: number): OzetSatiri | null {
  const satir = (ad: string, yazi: string, dolu: number, kirmizi = simge === "⚔"): OzetSatiri => ({
    simge,
    baslik: ad,
    yazi,
    dolu: Math.min(1, Math.max(0, dolu)),
    kirmizi,
    dostlu: !!dostlu,
  });
  const D = saniye(sure);
  if (D === null) return satir(baslik, sure, 0);
  const u = Math.ceil(D - gecen);
  if (u > 0) return satir(baslik, saatYaz(u), meta?.top ? 1 - u / meta.top : 0);
  if (!meta) return satir(baslik, "vardı · haritaya gir", 1);
  if (meta.d > 0) {
    const w = Math.ceil(meta.d - (gecen - D));
    return w > 0 ? satir(`${meta.t ?? "Ordu"} · dönüyor`, saatYaz(w), 1 - w / meta.d, false) : null;
  }
  if (meta.d === -1) return satir(baslik, "yerinde", 1, false);
  if (meta.d === -2) return satir(baslik, "toplanıyor", 1, false);
  return null;
}
