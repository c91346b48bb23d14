import type { Kalem } from "../engine/kalem";

/** The path of a diamond around a point, with its two half widths. */
export function elmas(g: Kalem, x: number, y: number, en: number, boy = en): void {
  g.beginPath();
  g.moveTo(x, y - boy);
  g.lineTo(x + en, y);
  g.lineTo(x, y + boy);
  g.lineTo(x - en, y);
  g.closePath();
}
