// Time texts, for windows of every screen.
import { kalanMs } from "../core/yardimci";

/** A duration in its two largest fields: 1 gün 1 sa, 1 sa 0 dk, 1 dk 0 sn, 59 sn. */
export function sureY(sn: number): string {
  if (sn >= 86_400) return `${Math.floor(sn / 86_400)} gün ${Math.floor((sn % 86_400) / 3600)} sa`;
  if (sn >= 3600) return `${Math.floor(sn / 3600)} sa ${Math.floor((sn % 3600) / 60)} dk`;
  if (sn >= 60) return `${Math.floor(sn / 60)} dk ${Math.floor(sn % 60)} sn`;
  return `${Math.floor(sn)} sn`;
}
/** Whole seconds until a moment, rounded up: a running job never shows 0. */
export const kalanSn = (bitis: number | null | undefined): number => Math.ceil(kalanMs(bitis) / 1000);
/** What is left of a running job, at least a second. */
export const geriSayim = (bitis: number): string => sureY(Math.max(1, kalanSn(bitis)));
