// All mines and creatures of a six-hour window beyond what the page lays out itself. Numbers in and numbers out, for a worker.
import { dunyaUret, type EvVerisi } from "./dunya-uret";
import type { Duranlar } from "./duranlar";
import type { Adimlar, Alan } from "./kayitlar";
import { denizMadenleri, dunyaMadenleri, maviVatanMadenleri } from "./maden-uret";
import type { SinifIzgara } from "./sinif";
import { uzakNolari } from "./uzak-yer";
import { dunyaYaratiklari } from "./yaratik-uret";

export interface PencereIstegi {
  ev: EvVerisi;
  /** The home country's outlines. */
  kara: readonly Alan[];
  pencere: number;
}
export interface PencereVerisi {
  pencere: number;
  /** How many places the home country has. */
  evSayi: number;
  /** The far places: their points, and their numbers within their regions. */
  uzakXY: Int16Array<ArrayBuffer>;
  uzakNo: Uint16Array<ArrayBuffer>;
  maden: Duranlar;
  yaratik: Duranlar;
  deniz: Duranlar;
  denizEk: Duranlar;
  maviVatan: Int16Array<ArrayBuffer>;
}
export function* pencereUret(sinif: SinifIzgara, { ev, kara, pencere }: PencereIstegi): Adimlar<PencereVerisi> {
  const dunya = yield* dunyaUret(sinif, ev);
  yield;
  const maden = dunyaMadenleri(dunya, ev, pencere);
  yield;
  const yaratik = dunyaYaratiklari(dunya, ev, pencere);
  yield;
  const [deniz, denizEk] = denizMadenleri(dunya, kara, pencere);
  yield;
  const maviVatan = maviVatanMadenleri([ev.yerler, dunya.uzakXY], kara, pencere);
  const { uzakXY } = dunya;
  return {
    pencere,
    evSayi: ev.yerler.length / 2,
    uzakXY,
    uzakNo: uzakNolari(uzakXY),
    maden,
    yaratik,
    deniz,
    denizEk,
    maviVatan,
  };
}
