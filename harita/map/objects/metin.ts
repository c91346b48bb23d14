// A line of text on the map, readable on every ground.
import type { Sahne } from "../engine/ressam";
import { yaziTipi } from "../engine/yazi";

/** `boy` in window pixels; (x, y) is the middle of its base line. */
export function metin({ g, d }: Sahne, yazi: string, x: number, y: number, boy: number, renk: string): void {
  g.font = yaziTipi(boy * d, 800);
  g.textAlign = "center";
  g.lineWidth = 3 * d;
  g.lineJoin = "round";
  g.strokeStyle = "rgba(0,0,0,.82)";
  g.strokeText(yazi, x, y);
  g.fillStyle = renk;
  g.fillText(yazi, x, y);
}
