// How long armies are on their way: phones tell it before they leave, the server decides it.
import { arasi } from "./yardimci";

/** Seconds a kilometre. */
const SN_KM = { gozcu: 5 / 48, yaratik: 0.5859375, toplama: 0.48828125, saldiri: 0.9765625 };
export type HizTuru = keyof typeof SN_KM;
export const EN_UZUN_YOL_SN = 3600;

/** Whole seconds of a way, for an army that is faster by so many per cent. */
export function yolSn(km: number, tur: HizTuru, hiz: number): number {
  return arasi(Math.round((SN_KM[tur] * km) / (1 + hiz / 100)), tur === "gozcu" ? 3 : 10, EN_UZUN_YOL_SN);
}
