// An army's road as it lies on the screen.

import { isi, KUSATMA_SN } from "../../../core/kural/sefer-turleri";
import type { Nokta } from "../../dunya/koordinat";
import type { Sahne } from "../../engine/ressam";
import { kaleCizimi } from "../../yerler/kale-duzen";
import type { Rota } from "../kayitlar";
import { rotaKirik } from "../kirik";
import { sahneOlur } from "../ordu-sahne/yukle";
import { type KoseYol, koseYol, tersYol, yolSonu } from "./kose-yol";
import { yoluDuzlestir } from "./kusatma-yeri";

const KOSE = 140;

/** The road on the screen, from castle to castle as they are drawn. */
export function ekranYolu({ gorus, d }: Pick<Sahne, "gorus" | "d">, r: Rota): KoseYol {
  if (r.tur === "donus" && r.dondu) return yolSonu(tersYol(ekranYolu({ gorus, d }, r.dondu)), r.km / r.dondu.km);
  const kusatan = r.tur === "donus" ? r.geldi : r;
  if (kusatan && isi(kusatan).savasSn === KUSATMA_SN && sahneOlur())
    yoluDuzlestir({ gorus, d }, r, r === kusatan ? 1 : 0);
  const yer = (o: Nokta): Nokta => {
    const k = kaleCizimi(o, gorus);
    return k ? [k.ax, k.ay] : gorus.ekran(o);
  };
  const kirik = rotaKirik(r);
  return koseYol(yer(r.p[0]), kirik && gorus.ekran(kirik), yer(r.p[1]), KOSE * d);
}
