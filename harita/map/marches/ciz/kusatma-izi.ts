// What a siege remembers of its army: where its leaders walked last, and whether the scene showed it.
import type { Rota } from "../../engine/ortak";
import type { SonYer } from "../ordu-sahne/an";

type Kim = "kom" | "dev";
const SON_MS = 800;
const yerler = new WeakMap<Rota, Partial<Record<Kim, SonYer & { t: number }>>>();
export function sonYerYaz(r: Rota, kim: Kim, x: number, y: number, bh: number): void {
  yerler.set(r, { ...yerler.get(r), [kim]: { x, y, bh, t: performance.now() } });
}
/** Null when he has not been seen just now. */
export function sonYer(r: Rota, kim: Kim): SonYer | null {
  const yer = yerler.get(r)?.[kim];
  return yer && performance.now() - yer.t < SON_MS ? yer : null;
}

/** Roads whose siege the scene showed: the army stands formed up outside the ring, and leaves from there. */
export const sahnelenen = new WeakSet<Rota>();
