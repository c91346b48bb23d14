// The flat picture of the home country, for the first moments and for devices on which the ground's data never arrives.
import { HS } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { resimAl } from "../engine/resim-al";
import type { ZeminSahnesi } from "../engine/ressam";
import type { Resim } from "../engine/yuzey";

/** The colour around the picture. */
const DIS = { gunduz: "#0b2c52", gece: "#040f26", eski: "#06203c" };
let resim: Resim | undefined;

export async function duzZeminYukle(): Promise<void> {
  if (M.secenek.zemin === "eski") return;
  resim = await resimAl(M.secenek.zemin === "gece" ? "gorsel/zemin-gece.webp" : "gorsel/zemin.webp");
}

export function zeminBoya({ g, gorus, x0, y0, x1, y1 }: ZeminSahnesi): void {
  g.fillStyle = DIS[M.secenek.zemin];
  g.fillRect(x0, y0, x1 - x0, y1 - y0);
  if (!resim) return;
  const [ax, ay] = gorus.ekran([HS.x0, HS.y0]);
  const [bx, by] = gorus.ekran([HS.x1, HS.y1]);
  g.imageSmoothingQuality = "high";
  g.drawImage(resim, ax, ay, bx - ax, by - ay);
}
