// An army's road as it lies on the screen.

import type { Nokta } from "../../dunya/koordinat";
import type { Sahne } from "../../engine/ressam";
import { kaleCizimi } from "../../yerler/kale-duzen";
import type { Rota } from "../kayitlar";
import { rotaKirik } from "../kirik";
import { type KoseYol, koseYol, tersYol, yolSonu } from "./kose-yol";

const KOSE = 140;

/** The road on the screen, from castle to castle as they are drawn. */
export function ekranYolu({ gorus, d }: Pick<Sahne, "gorus" | "d">, r: Rota): KoseYol {
  if (r.tur === "donus" && r.dondu) return yolSonu(tersYol(ekranYolu({ gorus, d }, r.dondu)), r.km / r.dondu.km);
  const yer = (o: Nokta): Nokta => {
    const k = kaleCizimi(o, gorus);
    return k ? [k.ax, k.ay] : gorus.ekran(o);
  };
  const kirik = rotaKirik(r);
  return koseYol(yer(r.p[0]), kirik && gorus.ekran(kirik), yer(r.p[1]), KOSE * d);
}
