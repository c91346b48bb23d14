// All that an alliance answers.
import { AYARLAR } from "./ayarlar";
import { EKONOMI } from "./ekonomi";
import { GUNLUK } from "./gunluk";
import { HEDEF } from "./hedef";
import { ILISKI } from "./iliski";
import { ISARET } from "./isaret";
import { KATILIM } from "./katilim";
import { KAYIT } from "./kayit";
import { KULE_ISLERI } from "./kule-isleri";
import { SANDIK } from "./sandik";
import { TEHDIT } from "./tehdit";
import { UYELER } from "./uyeler";
import { YARDIM } from "./yardim";

export const ITTIFAK = {
  ...KAYIT,
  ...KATILIM,
  ...UYELER,
  ...AYARLAR,
  ...KULE_ISLERI,
  ...EKONOMI,
  ...HEDEF,
  ...SANDIK,
  ...GUNLUK,
  ...ILISKI,
  ...ISARET,
  ...TEHDIT,
  ...YARDIM,
};
