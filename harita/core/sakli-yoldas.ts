import { HAYVANLAR } from "./kural/sinirlar";
import type { Yoldas } from "./tipler";
import { depo } from "./yardimci";

/** The player's companion; null until he has chosen one. */
export const sakliYoldas = (): Partial<Yoldas> | null => depo.json("brenvald_yoldas");
/** The lion stands in for one that is not chosen yet, and for a kind without pictures. */
export const yoldasTuru = (): (typeof HAYVANLAR)[number] => {
  const kod = sakliYoldas()?.kod;
  return HAYVANLAR.find((k) => k === kod) ?? "aslan";
};
