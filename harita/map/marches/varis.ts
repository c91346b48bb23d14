// What an army does where it arrives: one table for the army in front and for those behind it. Each kind's file enters its
// case in `VARIS`; a kind without one looks around and walks home.
import { M } from "../engine/ortak";
import { BEKLEYEN, cikar, seferDegisti } from "./kayit";
import type { Rota } from "./kayitlar";
import { dusmanMi } from "./yol";

export interface Varis {
  r: Rota;
  /** When it arrived (epoch ms). What has passed since then is taken off the way home. */
  t: number;
  /** The player watches this army: windows and banners may open. For others a short message is enough. */
  onde: boolean;
  /** Nobody looked when it arrived: the map was closed, or the phone slept. Such an army is never `onde`. */
  gec: boolean;
}

/** The first kind whose test holds. */
const TURLER = [
  ["toplu", (r: Rota) => r.tgit],
  ["kule", (r: Rota) => r.kuleSal],
  ["gozcu", (r: Rota) => r.gozcu],
  ["etkinlik", (r: Rota) => r.etk],
  ["yaratik", (r: Rota) => r.yaratik],
  ["agac", (r: Rota) => r.agac],
  ["ciftlik", (r: Rota) => r.farm !== undefined],
  ["kamp", (r: Rota) => r.kamp],
  ["yardim", (r: Rota) => r.yardim],
  ["destek", (r: Rota) => r.destek],
  ["toplama", (r: Rota) => r.kaynak],
  // A gathering that is attacked has an owner but no walls: its battle comes as mail.
  ["maden", (r: Rota) => r.hedef?.madenTid],
  ["oyuncu", (r: Rota) => dusmanMi(r.hedef) && (r.seferId || r.hedef?.gercek)],
  ["kale", (r: Rota) => dusmanMi(r.hedef)],
  ["ziyaret", () => true],
] as const;
type VarisTuru = (typeof TURLER)[number][0];
const varisTuru = (r: Rota): VarisTuru => TURLER.find((t) => t[1](r))![0];

/**
 * Ends with the army on its way home (`eveDon`), standing somewhere (`duranEkle`), or home. Until then it counts as being
 * outside, also while the server is asked.
 */
export const VARIS: Partial<Record<VarisTuru, (v: Varis) => unknown>> = {};

/** Seconds that an army fights before its arrival is settled. */
export const KUSATMA_SN = 25;
export const YARATIK_SN = 5;
export function savasSn(r: Rota): number {
  const tur = varisTuru(r);
  if (tur === "yaratik" || tur === "etkinlik") return YARATIK_SN;
  return tur === "oyuncu" || tur === "kale" ? KUSATMA_SN : 0;
}

export async function varis(v: Varis): Promise<void> {
  const b = { r: v.r, t: v.t };
  v.r.bitT = performance.now();
  BEKLEYEN.push(b);
  seferDegisti();
  try {
    await (VARIS[varisTuru(v.r)] ?? VARIS.ziyaret)?.(v);
  } catch (e) {
    console.error(e);
  }
  if (cikar(BEKLEYEN, b)) seferDegisti();
}

/** A march home is over. */
export function eveVardi(r: Rota): void {
  if (M.rota === r) M.rota = null;
  seferDegisti();
  window.bvUstGuncelle?.();
}
