// What the staff's console asks for and does: one row a subject.
import type { Yollar } from "../yol";
import { GERI_YUKLE } from "./geri-yukle";
import { IKINCI_SIFRE } from "./ikinci-sifre";
import { ITTIFAKLAR } from "./ittifaklar";
import { MODERATORLER } from "./moderatorler";
import { OYUNCU_ISLERI } from "./oyuncu-isleri";
import { OYUNCULAR } from "./oyuncular";

export const YONETIM: Yollar = {
  ...IKINCI_SIFRE,
  ...MODERATORLER,
  ...OYUNCULAR,
  ...OYUNCU_ISLERI,
  ...GERI_YUKLE,
  ...ITTIFAKLAR,
};
