// The road to what the player looks at, before he sends anybody. What stands at its end stays there meanwhile.
import { M } from "../engine/ortak";
import type { Rota } from "./kayitlar";

export function planla<R extends Rota>(r: R): R {
  M.plan = r;
  return r;
}
export function planBirak(): void {
  M.plan = null;
}
