// Where nothing grows: around everything that stands on the map, as `../bosluklar.ts` lists it.

import type { Gorus, Nokta } from "../dunya/koordinat";
import { GORUNME } from "../dunya/koordinat";
import type { Bosluk } from "./bosluk";

/** What stands at a point, in device pixels: its width, and how far it reaches above and below the point. */
export interface Duran {
  o: Readonly<Nokta>;
  en: number;
  ust: number;
  alt: number;
  kale?: true;
}
/** `pay`, `kalePay`: how far outside of the view things still matter, and castles, in pixels. */
export type DuranVeren = (gorus: Gorus, pay: number, kalePay: number) => Iterable<Duran>;
/** What stands on the map where castles are drawn as such, and in the wide views before the whole world. */
export interface Duranlar {
  yakin: readonly DuranVeren[];
  uzak: readonly DuranVeren[];
}
let duranlar: Duranlar = { yakin: [], uzak: [] };
export function boslukKur(d: Duranlar): void {
  duranlar = d;
}
/** From farther off castles are nothing but dots. */
const UZAK_ZD = 3;

/** `agacBoy`: height of a tree in this view; `kenar`, `kaleUzak`: how much farther all this is asked for, and castles. In pixels. */
export function agacEngelleri(gorus: Gorus, agacBoy: number, kenar: number, kaleUzak: number): Bosluk[] {
  const verenler = gorus.zd >= GORUNME ? duranlar.yakin : gorus.zd >= UZAK_ZD ? duranlar.uzak : [];
  const sonuc: Bosluk[] = [];
  const pay = kenar + 400 * gorus.dpr + 2 * agacBoy;
  try {
    for (const veren of verenler)
      for (const { o, en, ust, alt, kale } of veren(gorus, pay, pay + kaleUzak))
        sonuc.push({
          x: o[0],
          y: o[1],
          rx: 0.58 * en + 0.2 * agacBoy,
          ry: (ust + alt + 0.9 * agacBoy) / 2,
          asagi: (alt + 0.9 * agacBoy - ust) / 2,
          kale,
        });
  } catch (e) {
    console.error(e); // a tree in the wrong place is better than no ground
  }
  return sonuc;
}
