// An alliance tower at this moment: its list tells times, which run on until the next one comes.
import { BV } from "../../core/bv";
import type { HaritaKulesi } from "../../core/sozlesme";
import { sayi } from "../../core/yardimci";
import type { Nokta } from "../dunya/koordinat";
import { koorDunya } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import type { Sinir } from "../zemin/sinir-boya";

export interface KuleDurumu {
  o: Nokta;
  benim: boolean;
  can: number;
  /** 0 to 1 */
  oran: number;
  kalkanli: boolean;
  yikim: boolean;
  kalanMs: number;
}
export const ikEtiket = (): string => M.ikBen || window.bvIttifakOku?.()?.kisa || "";

export function kuleDurumu(k: HaritaKulesi, simdi = Date.now()): KuleDurumu {
  const gecen = simdi - (window.BV_KULE_T ?? simdi);
  const can = BV.ikKuleCan(k, gecen);
  return {
    o: koorDunya(k.x, k.y),
    benim: k.etiket === ikEtiket(),
    can,
    oran: k.canMax ? Math.max(0, Math.min(1, can / k.canMax)) : 1,
    kalkanli: sayi(k.kalkanMs) > gecen,
    yikim: !!k.yikim,
    kalanMs: Math.max(0, sayi(k.yikimMs) - gecen),
  };
}

/** The alliances' land, for the ground's painter. */
export const ikSinirListe = (simdi = Date.now()): Sinir[] =>
  (window.BV_KULE ?? []).map((k) => {
    const d = kuleDurumu(k, simdi);
    return {
      o: d.o,
      koseler: BV.ikCokgen(k.r ?? BV.ikR(k.sv)) as Nokta[],
      acik: d.kalkanli,
      benim: d.benim,
      iliski: M.ikIliski.get(k.etiket) ?? "",
    };
  });
