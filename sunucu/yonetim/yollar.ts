// What the staff's console asks for and does: one row a subject.
import { AYARLAR } from "./ayarlar";
import { DONMALAR } from "./donma";
import { ETKINLIKLER } from "./etkinlikler";
import { GERI_YUKLE } from "./geri-yukle";
import { GUVENLIK } from "./guvenlik";
import { HABERLER } from "./haber";
import { IKINCI_SIFRE } from "./ikinci-sifre";
import { ILETISIM } from "./iletisim";
import { ITTIFAKLAR } from "./ittifaklar";
import { KALELER } from "./kaleler";
import { MODERATORLER } from "./moderatorler";
import { ODEMELER } from "./odemeler";
import { OYUNCU_ISLERI } from "./oyuncu-isleri";
import { OYUNCULAR } from "./oyuncular";
import { PANO } from "./pano";
import { SOHBETLER } from "./sohbet";
import { TOPLU_HEDIYE } from "./toplu-hediye";

export const YONETIM = {
  ...IKINCI_SIFRE,
  ...PANO,
  ...OYUNCULAR,
  ...OYUNCU_ISLERI,
  ...GERI_YUKLE,
  ...KALELER,
  ...ITTIFAKLAR,
  ...ILETISIM,
  ...SOHBETLER,
  ...ETKINLIKLER,
  ...TOPLU_HEDIYE,
  ...HABERLER,
  ...ODEMELER,
  ...GUVENLIK,
  ...MODERATORLER,
  ...AYARLAR,
  ...DONMALAR,
};
