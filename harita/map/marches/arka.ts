// The army in front makes room for another.

import { isi } from "../../core/kural/sefer-turleri";
import { M } from "../engine/ortak";
import { panelBosalt } from "../panel";
import { arkaEkle, ekKalan, konvoySure, yerindenAl } from "./kayit";
import type { Yuruyen } from "./kayitlar";
import { kalabalik } from "./yol";

/** Sieges, rallies of several and woodcutters stay in front. */
const ondeKalir = ({ r, kusatma }: Yuruyen) => !!kusatma || kalabalik(r) || (r.tur !== "donus" && !!isi(r).donmez);
/** Moves the army in front behind the others; false when it must stay. */
export function arkayaAl(): boolean {
  const k = M.konvoy;
  if (!k) return true;
  if (ondeKalir(k)) return false;
  yerindenAl(k);
  panelBosalt();
  arkaEkle(k.r, konvoySure(k) - ekKalan(k));
  return true;
}
