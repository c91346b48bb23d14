// The objects' part of the map's start: each thing enters what a tap does with it, and what armies ask of it.
import { NESNE } from "../marches/nesne";
import { adaHaritaKur } from "./ada/kur";
import { benimMenuKur } from "./benim-menu";
import { ciftlikKur } from "./ciftlik";
import { kalkanSor } from "./cikis-denetle";
import { dagitKur } from "./dagit";
import { etkinlikKur } from "./etkinlik";
import { halkaDinle } from "./halka";
import { ittifakKaleKurulum } from "./ittifak-kale";
import { kampKur } from "./kamp";
import { kubbeKur } from "./kubbe";
import { kuleCizKur } from "./kule-ciz";
import { kuleKur } from "./kule-kart";
import { orduSec } from "./ordu-sec";
import { topluGosteriKur } from "./toplu-gosteri";
import { yaratikKur } from "./yaratik";
import { yaratikBulKur } from "./yaratik-bul";
import { yerSecKur } from "./yer-sec";

export function nesneKur(): void {
  Object.assign(NESNE, { kalkanSor, orduSec });
  dagitKur();
  halkaDinle();
  const kurulacak = [
    benimMenuKur,
    yaratikKur,
    yaratikBulKur,
    etkinlikKur,
    ciftlikKur,
    kampKur,
    kubbeKur,
    kuleCizKur,
    kuleKur,
    ittifakKaleKurulum,
    yerSecKur,
    adaHaritaKur,
    topluGosteriKur,
  ];
  for (const kur of kurulacak) kur();
}
