// An army that the server sends: help, support, garrisons, attacks on islands and towers all leave in this one way.

import type { SeferTuru } from "../../core/sozlesme";
import type { Ordu } from "../../core/tipler";
import { bilgi } from "../../shell/bilgi";
import { koorDunya } from "../dunya/koordinat";
import { seferBaslat } from "../marches/esitle";
import { hataYazi } from "../marches/hata";
import { koorYaz } from "../marches/hedef";
import type { Rota } from "../marches/kayitlar";
import { yuruyus } from "../marches/on";
import { orduGercek } from "../marches/sonuc";
import { panelBosalt, panelSefer } from "../panel";

interface Cikis {
  /** The player whose it is; 0 for what belongs to nobody. */
  kime: number;
  tur: SeferTuru;
  ordu: Ordu;
  dostlu?: boolean;
  /** What the request carries besides. */
  ek?: object;
  /** The planned road, and what the march is on the map. */
  r: Rota;
  isim: string;
  /** "yardım", "destek": is on its way. */
  ne: string;
  /** "Destek gönderilemedi" */
  hata: string;
}
/** False when the server refused, which the player has been told. */
export async function sunucuYuru({ kime, tur, ordu, dostlu = false, ek, r, isim, ne, hata }: Cikis): Promise<boolean> {
  panelBosalt();
  try {
    const yanit = await seferBaslat(kime, tur, ordu, dostlu, koorYaz(r.hedef!.o), ek);
    panelSefer(isim, ` › ${ne} yolda`);
    yuruyus({
      ...r,
      p: yanit.cikis ? [koorDunya(...yanit.cikis), r.p[1]] : r.p, // it knows whether the player is on an island
      ordu: orduGercek(yanit, ordu),
      dostlu,
      saniye: yanit.sure,
      seferId: yanit.id,
      gercekZaman: true,
    });
    return true;
  } catch (e) {
    panelBosalt();
    bilgi(`${hata}: ${hataYazi(e)}`);
    return false;
  }
}
