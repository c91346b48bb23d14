// A farm moves to another place, for one stone.

import { BV } from "../../core/bv";
import { sayi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import type { Nokta } from "../dunya/koordinat";
import { koor } from "../dunya/koordinat";
import { yerUygun } from "../yerler/kale-koy";
import { OZEL } from "./dagit";
import { isinTasi } from "./isinlan";

/** The farm that waits for a new place, and what shows it there. */
let tasinan: { i: number; sonra: () => void } | null = null;
export const ciftlikTasi = (i: number, sonra: () => void): void => {
  tasinan = { i, sonra };
};
export const ciftlikBekler = (): boolean => tasinan !== null && !!BV.yukleOku().farm?.[tasinan.i];

export function ciftlikKoy(o: Nokta): void {
  const { i, sonra } = tasinan!;
  const engel = yerUygun(o);
  if (engel) {
    bilgi(engel);
    return;
  }
  if (!isinTasi()) {
    window.bvHizliAl?.("isin", () => ciftlikKoy(o), "Çiftliği taşımak için gerekir.");
    return;
  }
  const [x, y] = koor(o);
  const tasindi = durumDegistir(
    (d) => {
      const f = d.farm?.[i];
      if (!f) return false;
      Object.assign(f, { x, y });
      d.canta.isin = sayi(d.canta.isin) - 1;
      return "";
    },
    `🌾 Çiftlik ${i + 1} taşındı`,
  );
  tasinan = null;
  OZEL.yerSecSil?.();
  if (tasindi) sonra();
}
