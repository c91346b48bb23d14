// A line of text on the map, readable on every ground.
import { yaziBas } from "../engine/damga";
import type { Sahne } from "../engine/ressam";
import { yaziTipi } from "../engine/yazi";

const KENAR = "rgba(0,0,0,.82)";

/** `boy` in window pixels; (x, y) is the middle of its base line. */
export function metin({ g, d }: Sahne, yazi: string, x: number, y: number, boy: number, renk: string): void {
  yaziBas(g, yazi, x, y, { boy: boy * d, kalin: 800, renk, kenar: KENAR, kenarEn: 3 * d });
}
/** The same for a text that looks different in every frame. */
export function canliMetin({ g, d }: Sahne, yazi: string, x: number, y: number, boy: number, renk: string): void {
  g.font = yaziTipi(boy * d, 800);
  g.textAlign = "center";
  g.lineWidth = 3 * d;
  g.strokeStyle = KENAR;
  g.strokeText(yazi, x, y);
  g.fillStyle = renk;
  g.fillText(yazi, x, y);
}
