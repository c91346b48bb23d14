// What every army does where it arrives. A kind of march that is missing here does not compile.
import { destekVarisi } from "./marches/destek";
import { gozcuVarisi, savasVarisi, yardimVarisi, ziyaretVarisi } from "./marches/sonuc";
import { toplamaVarisi } from "./marches/toplama";
import { katilimVarisi } from "./marches/toplu";
import type { Varislar } from "./marches/varis";
import { ciftlikVarisi } from "./objects/ciftlik";
import { agacVarisi } from "./objects/engel";
import { etkinlikVarisi } from "./objects/etkinlik";
import { kampVarisi } from "./objects/kamp";
import { kuleVarisi } from "./objects/kule-kart";
import { yaratikVarisi } from "./objects/yaratik";

export const VARISLAR = {
  savas: savasVarisi,
  gozcu: gozcuVarisi,
  yardim: yardimVarisi,
  ziyaret: ziyaretVarisi,
  katilim: katilimVarisi,
  destek: destekVarisi,
  toplama: toplamaVarisi,
  yaratik: yaratikVarisi,
  agac: agacVarisi,
  kule: kuleVarisi,
  etkinlik: etkinlikVarisi,
  kamp: kampVarisi,
  ciftlik: ciftlikVarisi,
} satisfies Varislar;
