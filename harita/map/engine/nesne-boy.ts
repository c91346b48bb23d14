// How high creatures and events stand on the screen: their pictures, their hit boxes and the fights around them agree on it.
import type { Gorus } from "../dunya/koordinat";

const ETK_OLCEK = 3;
/** Those with a moving picture are larger. */
export const etkBoy = (g: Gorus, resimli: boolean): number => (resimli ? 52 : 30) * ETK_OLCEK * g.olcek() * 1.5;

const YARATIK_OLCEK = 3.18;
/** `taban` is the floor of small views. */
export const yaratikBoy = (g: Gorus, sv: number, taban?: number): number =>
  (11 + 0.33 * Math.min(30, sv || 1)) * g.olcek(taban) * 1.52 * YARATIK_OLCEK;
