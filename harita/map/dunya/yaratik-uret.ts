// Where the creatures of a six-hour window stand beyond the home country's places: inside places, and on the open land.

import type { DunyaVerisi, EvVerisi } from "./dunya-uret";
import { DuranListesi, type Duranlar } from "./duranlar";
import { type Cekilis, dogrusal, ozet, pay1, pay2, pencereTohumu } from "./tohum";

export const yaratikCekilisi = (k: number, pencere: number): Cekilis => dogrusal(pencereTohumu(k, pencere));
/** Most are weak. */
export const yaratikDuzeyi = (pay: number): number => 1 + Math.floor(pay * pay * 30);

const ESIK = 0.06339375;
/** Both draws of a spot are taken, whatever becomes of them. */
export function dunyaYaratiklari(d: DunyaVerisi, ev: EvVerisi, pencere: number): Duranlar {
  const liste = new DuranListesi();
  const evSayi = ev.yerler.length / 2;
  function sec(xy: Int16Array, i: number, yer: number, cek: Cekilis): void {
    const var_ = cek();
    const n = cek();
    if (var_ <= ESIK) liste.ekle(xy[2 * i]!, xy[2 * i + 1]!, yer, yaratikDuzeyi(n));
  }
  let cek = yaratikCekilisi(9191, pencere);
  for (let k = 0; 2 * k < d.uzakXY.length; k++) sec(d.uzakXY, k, evSayi + k + 1, cek);
  cek = yaratikCekilisi(7331, pencere);
  for (const [{ altXY, altBas }, ilk] of [
    [ev, 1],
    [d, evSayi + 1],
  ] as const)
    for (let k = 0; k + 1 < altBas.length; k++)
      for (let j = altBas[k]!; j < altBas[k + 1]!; j++) sec(altXY, j, ilk + k, cek);
  const { xy, no } = d.yaratik;
  for (let i = 0; i < no.length; i++) {
    const h = ozet(no[i]! + 9437189, pencere);
    if (pay1(h) < 0.92) liste.ekle(xy[2 * i]!, xy[2 * i + 1]!, 0, yaratikDuzeyi(pay2(h)));
  }
  return liste.bitir();
}
