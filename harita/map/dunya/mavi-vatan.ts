// The home seas ("Mavi Vatan"): which points of the sea belong to them, and what each sea is called.

import type { Alan } from "./kayitlar";
import { type Kutu, type Nokta, proj } from "./koordinat";
import { MV_COKGEN } from "./mavi-vatan-tablo";
import { halkada, icinde } from "./uzam";

/** The outlines in km, x and y in turn. */
export const MV_KM: readonly (readonly number[])[] = MV_COKGEN.map((halka) =>
  halka.flatMap((boylam, i) => (i % 2 ? [] : proj(boylam, halka[i + 1]!))),
);
const eksen = (k: 0 | 1) => MV_KM.flatMap((halka) => halka.filter((_, i) => i % 2 === k));
export const MV_KUTU: Kutu = {
  x0: Math.min(...eksen(0)),
  y0: Math.min(...eksen(1)),
  x1: Math.max(...eksen(0)),
  y1: Math.max(...eksen(1)),
};
/** Name, place, and whether the subtitle stands under it. */
export const MV_YAZI: readonly { ad: string; o: Nokta; alt: boolean }[] = [
  { ad: "KARADENİZ", o: proj(34.5, 42.65), alt: true },
  { ad: "ADALAR DENİZİ", o: proj(25.5, 38.95), alt: true },
  { ad: "AKDENİZ", o: proj(29.4, 34.55), alt: true },
  { ad: "MARMARA", o: proj(28.1, 40.72), alt: false },
];

/** Inside one of the outlines and on no land. */
export const mvIcinde = (p: Readonly<Nokta>, ulkeler: readonly Alan[]): boolean =>
  MV_KM.some((halka) => halkada(p, halka)) && !ulkeler.some((u) => icinde(p, u));
