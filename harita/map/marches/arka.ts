// Armies on the road behind the one in front.
import { M } from "../engine/ortak";
import { panelBosalt } from "../panel";
import { ekKalan, konvoyKalan, seferDegisti, yeniNo } from "./kayit";
import type { ArkaSefer, Rota } from "./kayitlar";
import { rotaHizi } from "./yol";

export function arkaEkle(r: Rota, donus = false, kalan: number = r.saniye): ArkaSefer {
  const e: ArkaSefer = {
    no: yeniNo(),
    r,
    donus,
    gozcu: !!r.gozcu,
    kalan0: kalan,
    t0: Date.now(),
    hiz: rotaHizi(r),
  };
  M.ARKA.push(e);
  seferDegisti();
  return e;
}

/** Sieges, rallies of several and woodcutters stay in front. */
const ondeKalir = () => {
  const k = M.konvoy!;
  return !!k.kusatma || (!!k.r.toplu && (k.r.topluN ?? 2) > 1) || !!k.r.agac;
};
/** Moves the army in front behind the others; false when it must stay. */
export function arkayaAl(): boolean {
  const k = M.konvoy;
  if (!k) return true;
  if (ondeKalir()) return false;
  M.konvoy = null;
  M.rota = null;
  panelBosalt();
  arkaEkle(k.r, k.donus, konvoyKalan(k) - ekKalan(k));
  return true;
}
