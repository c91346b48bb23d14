// Armies on the road behind the one in front.

import { isi } from "../../core/kural/sefer-turleri";
import { M } from "../engine/ortak";
import { panelBosalt } from "../panel";
import { ekKalan, konvoyKalan, seferDegisti, yeniNo } from "./kayit";
import type { Rota, Yuruyen } from "./kayitlar";
import { kalabalik } from "./yol";

export function arkaEkle(r: Rota, kalan: number = r.saniye): void {
  M.ARKA.push({ no: yeniNo(), r, kalan0: kalan, t0: Date.now() });
  seferDegisti();
}

/** Sieges, rallies of several and woodcutters stay in front. */
const ondeKalir = ({ r, kusatma }: Yuruyen) => !!kusatma || kalabalik(r) || (r.tur !== "donus" && !!isi(r).donmez);
/** Moves the army in front behind the others; false when it must stay. */
export function arkayaAl(): boolean {
  const k = M.konvoy;
  if (!k) return true;
  if (ondeKalir(k)) return false;
  M.konvoy = null;
  panelBosalt();
  arkaEkle(k.r, konvoyKalan(k) - ekKalan(k));
  return true;
}
