// The names of the places over the rest of the world.
import { type Nokta, projGeri } from "./koordinat";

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

/** Each region counts its places: by this number the names of two of them differ. */
export function uzakNolari(uzakXY: Int16Array): Uint16Array<ArrayBuffer> {
  const sayilar = new Map<string, number>();
  return Uint16Array.from({ length: uzakXY.length / 2 }, (_, n) => {
    const bolge = bolgeAdi([uzakXY[2 * n]!, uzakXY[2 * n + 1]!]);
    const no = (sayilar.get(bolge) ?? 0) + 1;
    sayilar.set(bolge, no);
    return no;
  });
}
