// Named places over the rest of the world, and the points of the open sea: one jittered grid, the same on every device.
import { DUNYA, type Kutu, type Nokta, projGeri } from "./koordinat";
import type { Adimlar, Yer } from "./ortak";
import { DENIZ, dagVar, SIK_ORMAN, type SinifIzgara, sinifBul } from "./sinif";
import { sinPay } from "./tohum";

const ARALIK = 70;
/** Half side of the box around a far place. */
const YARI = 22;

export interface UzakDunya {
  yerler: Yer[];
  denizNokta: Nokta[];
  denizEk: Nokta[];
}

/** The continent or region of a world point. */
export function bolgeAdi(p: Nokta): string {
  const [boylam, enlem] = projGeri(p);
  if (boylam < -25) return enlem > 13 ? "Kuzey Amerika" : "Güney Amerika";
  if (enlem > 66 && boylam < -10) return "Grönland";
  if (boylam > 110 && enlem < -10) return "Avustralya";
  if ((enlem < 37 && boylam < 34) || (enlem < 30 && boylam < 43 && !(boylam > 34 && enlem > 12))) return "Afrika";
  if (boylam < 40 && enlem >= 36) return boylam > 27 && enlem > 45 ? "Rusya" : "Avrupa";
  if (enlem > 50 || (enlem > 45 && boylam < 60)) return "Rusya";
  return boylam < 63 && enlem < 42 ? "Orta Doğu" : "Asya";
}

/** `ev`: the box of the home cells' points with its margin, in which no far place stands. */
export function* uzakDunyaUret(izgara: SinifIzgara, ev: Kutu): Adimlar<UzakDunya> {
  const { x0, y0, x1, y1 } = DUNYA;
  const dunya: UzakDunya = { yerler: [], denizNokta: [], denizEk: [] };
  const sayilar = new Map<string, number>();
  for (let satir = 0; ; satir++) {
    const y = y0 + 35 + ARALIK * satir;
    if (y >= y1) return dunya;
    yield;
    for (let sutun = 0; ; sutun++) {
      const x = x0 + 35 + ARALIK * sutun;
      if (x >= x1) break;
      const r = sinPay(12.9898 * sutun + 78.233 * satir);
      const r2 = sinPay(39.34 * sutun + 11.13 * satir);
      const o: Nokta = [Math.round(x + ARALIK * (r - 0.5) * 0.7), Math.round(y + ARALIK * (r2 - 0.5) * 0.7)];
      const sinif = sinifBul(izgara, ...o);
      if (sinif === DENIZ) {
        if (r < 0.35) dunya.denizNokta.push(o);
        else if (r < 0.6) dunya.denizEk.push(o);
        continue;
      }
      if (sinif === SIK_ORMAN || icinde(ev, o) || dagVar(izgara, ...o)) continue;
      const bolge = bolgeAdi(o);
      const no = (sayilar.get(bolge) ?? 0) + 1;
      sayilar.set(bolge, no);
      dunya.yerler.push({
        ad: `${bolge} ${no}`,
        il: 0,
        hs: [],
        o,
        x0: o[0] - YARI,
        y0: o[1] - YARI,
        x1: o[0] + YARI,
        y1: o[1] + YARI,
        us: false,
        sahip: null,
        uzak: true,
        bolge,
        r,
        r2,
        n: dunya.yerler.length,
      });
    }
  }
}
const icinde = ({ x0, y0, x1, y1 }: Kutu, [x, y]: Nokta) => x > x0 && x < x1 && y > y0 && y < y1;
