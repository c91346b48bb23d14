// What the staff's console asks for and does: one row a subject.
import type { Yollar } from "../yol";
import { IKINCI_SIFRE } from "./ikinci-sifre";
import { MODERATORLER } from "./moderatorler";
import { OYUNCU_ISLERI } from "./oyuncu-isleri";

export const YONETIM: Yollar = {
  ...IKINCI_SIFRE,
  ...MODERATORLER,
  ...OYUNCU_ISLERI,
};
