// An army's road as it lies on the screen.
import { kaleCizimi } from "../../engine/kale-duzen";
import type { Nokta, Rota } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import { rotaKirik } from "../kirik";
import { type KoseYol, koseYol } from "./kose-yol";

const KOSE = 140;

/** The road on the screen, from castle to castle as they are drawn. */
export function ekranYolu({ gorus, d }: Pick<Sahne, "gorus" | "d">, r: Rota): KoseYol {
  const yer = (o: Nokta): Nokta => {
    const k = kaleCizimi(o, gorus);
    return k ? [k.ax, k.ay] : gorus.ekran(o);
  };
  const kirik = rotaKirik(r);
  return koseYol(yer(r.p[0]), kirik && gorus.ekran(kirik), yer(r.p[1]), KOSE * d);
}
