// Everything that the map shows, from the ground up. A new thing on the map is one line here.

import { etiketRessami } from "./engine/etiket";
import { hazirRessami } from "./engine/hazir";
import { pusRessami } from "./engine/pus";
import type { Ressam } from "./engine/ressam";
import { solmaRessami } from "./engine/solma";
import { hediyeRessami } from "./marches/ciz/hediye";
import { yolRessami, yolSeritRessami, yuruyusRessami } from "./marches/isaret-ciz";
import { toplamaRessami } from "./marches/toplama-ciz";
import { adaRessami } from "./objects/ada/ciz";
import { adaSeritRessami } from "./objects/ada/serit";
import { ciftlikRessami } from "./objects/ciftlik";
import { dogaRessami } from "./objects/engel";
import { etkinlikRessami } from "./objects/etkinlik";
import { isinRessami } from "./objects/isin-ciz";
import { kampRessami } from "./objects/kamp";
import { kubbeRessami } from "./objects/kubbe";
import { kuleRessami, kusatilanKuleler } from "./objects/kule-ciz";
import { yaratikRessami } from "./objects/yaratik";
import { yerSecRessami } from "./objects/yer-sec";
import { bakisRessami } from "./yerler/dunya";
import { yanginRessami } from "./yerler/efekt";
import { benimNokta, dunyaKaleleri, ittifakNoktalari } from "./yerler/kale-noktalari";
import { kaleRessami, uzakKaleRessami } from "./yerler/kaleler";
import { madenRessami } from "./yerler/maden-ciz";
import { zeminRessami } from "./zemin/karo";
import { maviVatanRessami } from "./zemin/mavi-vatan-ciz";

export const RESSAMLAR: readonly Ressam[] = [
  bakisRessami, // first: it lets come to stand what the others draw

  // The land
  zeminRessami,
  maviVatanRessami,

  // What stands still upon it
  dunyaKaleleri,
  dogaRessami,
  madenRessami,
  kaleRessami,
  uzakKaleRessami,
  adaRessami,

  // What lives
  yolRessami,
  yolSeritRessami,
  toplamaRessami,
  kuleRessami,
  kusatilanKuleler,
  yerSecRessami,
  isinRessami,
  yaratikRessami,
  etkinlikRessami,
  ciftlikRessami,
  kampRessami,
  yuruyusRessami,
  hediyeRessami,
  kubbeRessami,
  yanginRessami,
  ittifakNoktalari,
  benimNokta,

  // Elements of the page above it
  solmaRessami,
  etiketRessami,
  pusRessami,
  adaSeritRessami,
  hazirRessami,
];
