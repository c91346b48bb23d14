// The named places over the rest of the world.
import type { DunyaVerisi } from "./dunya-uret";
import type { Adimlar, Yer } from "./kayitlar";
import { type Nokta, projGeri } from "./koordinat";

/** Half side of the box around a far place. */
const YARI = 22;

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

/** The records of the far places, in the order of their numbers; each region counts its own. */
export function* uzakYerler({ uzakXY, uzakR }: Pick<DunyaVerisi, "uzakXY" | "uzakR">): Adimlar<Yer[]> {
  const sayilar = new Map<string, number>();
  const yerler: Yer[] = [];
  for (let n = 0; 2 * n < uzakXY.length; n++) {
    if (n % 1000 === 999) yield;
    const o: Nokta = [uzakXY[2 * n]!, uzakXY[2 * n + 1]!];
    const bolge = bolgeAdi(o);
    const no = (sayilar.get(bolge) ?? 0) + 1;
    sayilar.set(bolge, no);
    yerler.push({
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
      r: uzakR[2 * n]!,
      r2: uzakR[2 * n + 1]!,
      n,
    });
  }
  return yerler;
}
