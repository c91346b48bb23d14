// Everything that the map shows, from the ground up. A new thing on the map is one line here.
import { etiketRessami } from "./engine/etiket";
import { hazirRessami } from "./engine/hazir";
import { benimNokta, dunyaKaleleri, ittifakNoktalari } from "./engine/isaretler";
import { zeminRessami } from "./engine/karo";
import { maviVatanRessami } from "./engine/mavi-vatan-ciz";
import { pusRessami } from "./engine/pus";
import type { Ressam } from "./engine/ressam";

export const RESSAMLAR: readonly Ressam[] = [
  // The land
  zeminRessami,
  maviVatanRessami,

  // What stands still upon it: world view's castles; teleport rings, chosen spot, nature, mines and castles; alliance land,
  // towers, far castles, islands, gatherings
  dunyaKaleleri,

  // What lives: creatures, events, farms, camps, others' marches, own marches and roads, domes, fires, the army in front
  ittifakNoktalari,
  benimNokta,

  // Elements of the page above it
  etiketRessami,
  pusRessami,
  hazirRessami,
];
