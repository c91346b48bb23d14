// The objects' part of the map's start: each thing enters what a tap does with it, and what armies ask of it.
import { NESNE } from "../marches/nesne";
import { benimMenuKur } from "./benim-menu";
import { kalkanSor } from "./cikis-denetle";
import { dagitKur } from "./dagit";
import { halkaDinle } from "./halka";
import { orduSec } from "./ordu-sec";
import { yaratikKur } from "./yaratik";
import { yaratikBulKur } from "./yaratik-bul";

export function nesneKur(): void {
  Object.assign(NESNE, {
    kalkanSor,
    orduSec: (baslik: string, onay: Parameters<typeof orduSec>[1], dugme?: string) => orduSec({ baslik, dugme }, onay),
  });
  dagitKur();
  halkaDinle();
  for (const kur of [benimMenuKur, yaratikKur, yaratikBulKur]) kur();
}
