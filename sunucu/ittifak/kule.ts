// An alliance tower's health, and who besieges it.
import { arasi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { DuranK, KuleK } from "../tipler";
import { SAAT } from "../yol";

export const kuleCanMax = ({ sv }: Pick<KuleK, "sv">): number => 1_000_000 * sv;

/** Besiegers tear it down evenly; left alone it is whole again after some hours. */
export function kuleCan(k: KuleK, simdi: number): number {
  const gecen = Math.max(0, simdi - k.t);
  const can = k.yikim
    ? k.can * (1 - gecen / Math.max(1, k.yikim - k.t))
    : k.can + (kuleCanMax(k) * gecen) / (BV.IK_ONARIM_SA * SAAT);
  return Math.round(arasi(can, 0, kuleCanMax(k)));
}
export const kusatanlar = (dunya: Dunya, etiket: string): DuranK[] =>
  [...dunya.duranlar.values()].filter((d) => d.kusatma && d.yer.kule === etiket);
