// The ring around a besieged castle: other castles that stand close make it smaller; armies stop before it and gather outside it.

import type { Nokta } from "../../dunya/koordinat";
import type { Sahne } from "../../engine/ressam";
import { kaleCizimi, kaleDuzeni, kaleEkranBoy, kaleYeri } from "../../yerler/kale-duzen";
import type { Rota } from "../kayitlar";
import { rotaKirik } from "../kirik";
import { DURAK, type SahneKaydi, yaricap } from "../ordu-sahne/an";

/** The ground lies flat. */
export const YATIK = 0.6;
/** Other castles within this many km may stand in the ring. */
const YAKIN_KM = 16;

let komsuDuzeni: unknown;
const komsular = new Map<string, ReturnType<typeof kaleDuzeni>>();
function komsuEkran({ gorus }: Pick<Sahne, "gorus">, [x, y]: Readonly<Nokta>): { x: number; y: number; s: number }[] {
  const hepsi = kaleDuzeni(gorus);
  if (hepsi !== komsuDuzeni) komsular.clear();
  komsuDuzeni = hepsi;
  const anahtar = `${x},${y}`;
  let yakin = komsular.get(anahtar);
  if (!yakin) {
    const fark = ([kx, ky]: Nokta) => Math.max(Math.abs(kx - x), Math.abs(ky - y));
    yakin = hepsi.filter(({ yer: { o } }) => fark(o) > 0 && fark(o) < YAKIN_KM);
    komsular.set(anahtar, yakin);
  }
  return yakin.map((k) => {
    const [kx, ky] = kaleYeri(gorus, k);
    return { x: kx, y: ky, s: k.s };
  });
}

interface Geom {
  cx: number;
  cy: number;
  kb: number;
  Rx: number;
  halkaK: number;
  komsu: SahneKaydi["komsu"];
}
/** The ring around a castle; other castles that stand close make it smaller. */
export function kusatmaGeom(s: Pick<Sahne, "gorus" | "d">, o: Readonly<Nokta>): Geom {
  const kale = kaleCizimi(o, s.gorus);
  const [cx, cy] = kale ? [kale.ax, kale.ay] : s.gorus.zeminEkran(o as Nokta);
  const kb = kale?.s ?? kaleEkranBoy(s.gorus);
  const R = yaricap(kb, s.d, s.gorus.W, s.gorus.H);
  const komsu = komsuEkran(s, o);
  const paylar = komsu.map((k) => Math.max(0.6, Math.hypot(k.x - cx, (k.y - cy) / YATIK) / (1.55 * R)));
  const halkaK = Math.min(1, ...paylar);
  return { cx, cy, kb, Rx: R * halkaK, halkaK, komsu };
}
/** A bend so near to the ring that its army would turn on it is left out from now on: the road to `r.p[uc]` becomes straight. */
export function yoluDuzlestir(s: Pick<Sahne, "gorus" | "d">, r: Rota, uc: 0 | 1): void {
  const kirik = rotaKirik(r);
  if (!kirik || s.gorus.uzakGorunum()) return; // the widest views draw the ring far larger than it is
  const geom = kusatmaGeom(s, r.p[uc]);
  const [x, y] = s.gorus.ekran(kirik);
  const [dx, dy] = [geom.cx - x, geom.cy - y];
  if (Math.hypot(dx, dy) <= 1.25 * durakUzak(geom, Math.atan2(dy, dx)) + 20 * s.d) r._duz = true;
}
/** From the ring at which armies stop to its middle, for who comes at this angle of the screen. */
export function durakUzak({ Rx }: Geom, aci: number): number {
  const yerde = Math.atan2(Math.sin(aci) / YATIK, Math.cos(aci));
  return Rx * DURAK * Math.hypot(Math.cos(yerde), YATIK * Math.sin(yerde));
}
