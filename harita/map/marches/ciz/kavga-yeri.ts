// Where a fight takes place on the screen: its middle, the ring around it, and how far from it an army stops.

import { isi } from "../../../core/kural/sefer-turleri";
import type { Gorus, Nokta } from "../../dunya/koordinat";
import { etkBoy, yaratikBoy } from "../../engine/nesne-boy";
import type { Sahne } from "../../engine/ressam";
import { duvarUzak, type KaleCizimi, kaleCizimi, kaleEkranBoy } from "../../yerler/kale-duzen";
import type { Rota, RotaTur } from "../kayitlar";
import { sahneOlur } from "../ordu-sahne/yukle";
import { LIDER_PAY } from "./dizi";
import { ekranYolu } from "./ekran-yolu";
import { durakUzak, kusatmaGeom } from "./kusatma-yeri";

/** The ground lies flat: circles on it are ellipses. */
export const YATIK = 0.62;
/** Armies that fight a creature are drawn smaller. */
export const YRT_BOY = 0.725;
/** What the map does not know is fought as something of this level. */
const SEVIYE = 10;

export interface KavgaYeri {
  /** The ring's middle on the screen and its radius; it is flattened like the ground. */
  cx: number;
  cy: number;
  R: number;
  /** The angle of the side on which the army stands. */
  f: number;
  /** Pixels from the end of the road to where its leader stops. */
  durak: number;
  /** Pixels from a castle to the ring around its siege. */
  halka?: number;
  /** The target's place in the world, its level, and its height on the screen. */
  o: Nokta;
  sv: number;
  c: number;
  kale?: KaleCizimi;
  /** It carries a plate with its true health. */
  plakali?: boolean;
}

/** Does it go to a creature? */
export const kavgaliMi = (r: Rota): r is RotaTur<"canavar" | "etkinlik"> => r.tur === "canavar" || r.tur === "etkinlik";
/** Where an army has fought that walks home from there. */
export function savastigi(r: Rota): Rota | undefined {
  const geldi = r.tur === "donus" ? r.geldi : undefined;
  return geldi && (geldi.varT !== undefined || isi(geldi).varis === "kule") ? geldi : undefined;
}

/** So much of its road an army is seen to walk to a near neighbour: the ring of his siege reaches beyond its own castle. */
const GORUNEN_YOL = 0.6;
const ARKA = -Math.PI / 2;
const ARKA_PAY = 0.75;
/** An army that comes from behind a castle gathers beside it, where its leader is seen. */
function yandan(f: number): number {
  const fark = Math.atan2(Math.sin(f - ARKA), Math.cos(f - ARKA));
  return Math.abs(fark) < ARKA_PAY ? ARKA + (fark < 0 ? -ARKA_PAY : ARKA_PAY) : f;
}
/** The commander walks before his soldiers: there must be room for him before the walls. */
const kaleDurak = (uzak: number, f: number, kale: KaleCizimi) =>
  Math.max(uzak, duvarUzak(kale, Math.atan2(Math.sin(f) * YATIK, Math.cos(f))) + 0.35 * kale.s);

/** In the widest views castles are signs, and the own army still besieges them. */
function uzakKale(gorus: Gorus, { hedef }: Rota): KaleCizimi | undefined {
  if (!hedef?.us || !gorus.uzakGorunum()) return undefined;
  const [ax, ay] = gorus.zeminEkran(hedef.o);
  const s = kaleEkranBoy(gorus);
  const [x, y] = [ax - s / 2, ay - 0.62 * s];
  const govde = { x0: x, y0: y, x1: x + s, y1: y + s };
  return { o: hedef.o, seviye: hedef.seviye, ax, ay, s, x, y, w: s, h: s, govde };
}
/** For a road and the pixels that a unit takes there; null when there is nothing to stand around. */
export function kavgaYeri(s: Sahne, r: Rota, n: number): KavgaYeri | null {
  const { gorus } = s;
  const kale = kavgaliMi(r) ? undefined : (kaleCizimi(r.p[1], gorus) ?? uzakKale(gorus, r));
  const yol = ekranYolu(s, r);
  const { aci } = yol(yol.boy);
  const f = Math.atan2(-Math.sin(aci) / YATIK, -Math.cos(aci));
  const uzak = (R: number) => LIDER_PAY * R * Math.hypot(Math.cos(f), Math.sin(f) * YATIK);
  const enAz = 44 * gorus.olcek();
  if (kavgaliMi(r)) {
    const plakali = r.tur === "etkinlik";
    const { o } = plakali ? r.etk : r.yaratik;
    const sv = (!plakali && r.yaratik.sv) || r.hedef?.seviye || SEVIYE;
    const c = plakali ? etkBoy(gorus, !!r.etk.resimli) : yaratikBoy(gorus, sv);
    const [cx, cy] = gorus.zeminEkran(o);
    const R = 1.3 * Math.max(78 * YRT_BOY * n, enAz, (plakali ? 0.7 : 0.85) * c);
    return { cx, cy, R, f, durak: uzak(R), o, sv, c, plakali };
  }
  if (!kale) return null;
  const { ax, ay, s: b, o } = kale;
  // Everybody who watches sees the same numbers fly: other players' armies don't tell the level.
  const sv = r.hedef?.seviye || kale.seviye || SEVIYE;
  const R = Math.max(60 * n, enAz, 0.66 * b);
  const halka = durakUzak(kusatmaGeom(s, o), aci);
  const yakin = kaleDurak(uzak(R), f, kale);
  const durak = sahneOlur() ? Math.min(halka, Math.max((1 - GORUNEN_YOL) * yol.boy, yakin)) : yakin;
  return { cx: ax, cy: ay + 0.15 * b, R, f: yandan(f), durak, halka, o, sv, c: 0.8 * b, kale };
}
