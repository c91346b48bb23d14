// The objects' part of the map's start: each thing enters what a tap does with it, and what armies ask of it.
import { NESNE } from "../marches/nesne";
import { kalkanSor } from "./cikis-denetle";
import { dagitKur } from "./dagit";
import { halkaDinle } from "./halka";
import { orduSec } from "./ordu-sec";

export function nesneKur(): void {
  Object.assign(NESNE, {
    kalkanSor,
    orduSec: (baslik: string, onay: Parameters<typeof orduSec>[1], dugme?: string) => orduSec({ baslik, dugme }, onay),
  });
  dagitKur();
  halkaDinle();
}
