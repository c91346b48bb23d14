// Where a tower can stand: on open land near a member's castle.
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { IttifakK, Oyuncu } from "../tipler";
import { dagMi, denizMi } from "../yeryuzu/arazi";
import { haritada, kaleOrter, kuleYaninda, ortulu } from "../yeryuzu/yer";
import { Ret } from "../yol";
import { uyeleri } from "./uyelik";

interface Nokta {
  x: number;
  y: number;
}
export function noktaOku(g: { x?: unknown; y?: unknown }): Nokta {
  const [x, y] = [Number(g.x ?? Number.NaN), Number(g.y ?? Number.NaN)];
  if (!Number.isInteger(x) || !Number.isInteger(y) || !haritada(x, y)) throw new Ret(400, "Geçersiz");
  return { x, y };
}

const bosMu = (dunya: Dunya, i: IttifakK, { x, y }: Nokta): boolean =>
  !denizMi(x, y) &&
  !dagMi(x, y) &&
  haritada(x, y) &&
  !kaleOrter(dunya, x, y) &&
  !kuleYaninda(dunya, x, y, i) &&
  !ortulu(dunya, x, y);

const EN_YAKIN = 21;
/** Kilometres between the rings on which to look, and spots on each: among many castles it takes a closer look. */
const ARAMALAR = [
  [7, 12],
  [1, 120],
] as const;
/** A free spot around his castle, one of the nearest. */
export function kaleYani(dunya: Dunya, i: IttifakK, h: Oyuncu): Nokta {
  if (h.x === null || h.y === null) throw new Ret(409, "Kalenin yeri bilinmiyor");
  for (const [adim, kac] of ARAMALAR)
    for (let km = EN_YAKIN; km < BV.IK_TASI_YAKIN; km += adim)
      for (let n = 1; n <= kac; n++) {
        const aci = (2 * Math.PI * n) / kac;
        const yer = { x: Math.round(h.x + km * Math.cos(aci)), y: Math.round(h.y + km * Math.sin(aci)) };
        if (bosMu(dunya, i, yer)) return yer;
      }
  throw new Ret(409, "Kalenin yanında boş yer yok");
}
export function yerDenetle(dunya: Dunya, i: IttifakK, yer: Nokta): Nokta {
  const yakin = uyeleri(dunya, i).some(
    (o) => o.x !== null && o.y !== null && Math.hypot(o.x - yer.x, o.y - yer.y) <= BV.IK_TASI_YAKIN,
  );
  if (!yakin) throw new Ret(409, "Üye kalesine 40 birimden uzak");
  if (!bosMu(dunya, i, yer)) throw new Ret(409, "Kule buraya kurulamaz");
  return yer;
}
