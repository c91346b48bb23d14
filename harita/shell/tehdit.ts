// Armies on their way to the player. The alarm keeps them; strip, march list and island marks show them.
import type { Gelen } from "../core/sozlesme";

/** Times are fixed on the device's clock when the list arrives: nobody compares it with the server's. */
export interface Tehdit extends Omit<Gelen, "tur" | "ada" | "toplamMs" | "kalanMs"> {
  gercek: true;
  /** How strip, card and map show it. */
  tur: "gozcu" | "maden" | "toplu" | "ordu";
  /** The kind as received: alarm and messages go by it. */
  hamTur: Gelen["tur"];
  /** The island that is attacked; null for the castle and armies at mines. */
  ada: { no: number } | null;
  t0: number;
  /** The arrival, or the departure of a rally that is being formed. */
  bitis: number;
}

/** Those still on their way, in the server's order. */
export const tehditler = (simdi: number = Date.now()): Tehdit[] =>
  [window.BV_GELEN, ...(window.BV_GELEN_DIGER ?? [])].filter((t) => !!t).filter((t) => t.bitis > simdi);

declare global {
  interface Window {
    /** The first threat, and those behind it. */
    BV_GELEN?: Tehdit | null;
    BV_GELEN_DIGER?: Tehdit[];
  }
}
