// What a siege remembers of its army: where its leaders walked last, and whether the scene showed it.

import type { Nokta } from "../../dunya/koordinat";
import type { Sahne } from "../../engine/ressam";
import { kaleEkranBoy } from "../../yerler/kale-duzen";
import type { Rota, Yuruyen } from "../kayitlar";
import type { SonYer } from "../ordu-sahne/an";

type Kim = "kom" | "dev";
/** A place in the world and a height in castle sizes: the player may move the map meanwhile. */
interface Iz {
  o: Nokta;
  boy: number;
  t: number;
}
const SON_MS = 800;
/** By army: the roads of other players' armies are made anew in every frame. */
const izler = new Map<Rota | number, Partial<Record<Kim, Iz>>>();
const ordusu = ({ diger, r }: Yuruyen) => diger?.id ?? r;

export function sonYerYaz({ gorus }: Sahne, y: Yuruyen, kim: Kim, { x, y: sy, bh }: SonYer): void {
  const t = performance.now();
  for (const [no, iz] of izler) if (Object.values(iz).every((i) => t - i.t > SON_MS)) izler.delete(no);
  const iz = { o: gorus.dunya(x, sy), boy: bh / kaleEkranBoy(gorus), t };
  izler.set(ordusu(y), { ...izler.get(ordusu(y)), [kim]: iz });
}
/** Null when he has not been seen just now. */
export function sonIz(y: Yuruyen, kim: Kim): Iz | null {
  const iz = izler.get(ordusu(y))?.[kim];
  return iz && performance.now() - iz.t < SON_MS ? iz : null;
}
/** Where that is on the screen. */
export function izYeri({ gorus }: Sahne, iz: Iz | null): SonYer | null {
  if (!iz) return null;
  const [x, y] = gorus.ekran(iz.o);
  return { x, y, bh: iz.boy * kaleEkranBoy(gorus) };
}

/** Roads whose siege the scene showed: the army stands formed up outside the ring, and leaves from there. */
export const sahnelenen = new WeakSet<Rota>();
