// Everything that the map shows, from the ground up. A new thing on the map is one line here.
import { zeminRessami } from "./engine/karo";
import { maviVatanRessami } from "./engine/mavi-vatan-ciz";
import type { Ressam } from "./engine/ressam";

export const RESSAMLAR: readonly Ressam[] = [
  zeminRessami,
  maviVatanRessami,
  // Still: world view's castles; teleport rings, chosen spot, nature, mines and castles;
  // alliance land, towers, far castles, islands, gatherings.
  // Alive: creatures, events, farms, camps, others' marches, own marches and roads, domes, fires, the army in front.
  // Own markers, light. Page: names, the way home.
];
