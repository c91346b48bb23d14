// A world for one machine: forty players of its own, their alliances, towers and islands, so that nobody starts alone.
// The same seed gives the same world. What they do from then on is in `demo-tur.ts`.
import type { Durum } from "../../harita/core/tipler";
import { karisik } from "../../harita/map/dunya/tohum";
import type { Dunya } from "../dunya";
import { adaVer } from "../yeryuzu/ada";
import { GUN, SAAT } from "../yol";
import { botlar, ILK_NO } from "./botlar";
import { ilkSohbet } from "./ilk-sohbet";
import { ittifaklariKur } from "./ittifaklar";
import { yonetimVerisi } from "./yonetim-verisi";

/** Fills an empty world; one that has its players already stays as it is. */
export function demoKur(dunya: Dunya, tohum: number): void {
  if (dunya.oyuncular.has(ILK_NO)) return;
  const zar = karisik(tohum);
  const bot = botlar(dunya, zar);
  ittifaklariKur(dunya, bot);
  const buyukler = [...bot].sort((a, b) => b.ozet!.sv - a.ozet!.sv);
  for (const [i, isim] of ["Martı Koyu", "Fener Adası", "İnci"].entries()) adaVer(dunya, buyukler[i]!, 1, isim);
  // Castles in every state that a neighbour can meet
  const simdi = Date.now();
  const haller: Partial<Durum>[] = [
    { yangin: simdi + SAAT / 2 },
    { vip: simdi + 30 * GUN },
    { kristal: simdi + 30 * GUN },
    { kalkan: simdi + GUN },
  ];
  haller.forEach((hal, i) => {
    const h = bot[4 + 5 * i]!; // the last one is no friend of the prepared players
    dunya.kaleler.set(h.id, { ...dunya.kaleler.get(h.id)!, ...hal });
    dunya.ozetle(h);
  });
  dunya.oyuncular.set(bot[20]!.id, Object.assign(bot[20]!, { tatil: { bitis: null } }));
  ilkSohbet(dunya, bot);
  yonetimVerisi(dunya, bot, zar);
}
