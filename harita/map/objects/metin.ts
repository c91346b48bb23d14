// A line of text on the map, readable on every ground.
import type { Kutu } from "../dunya/koordinat";
import { pencere } from "../engine/cozunurluk";
import { yaziBas } from "../engine/damga";
import type { Sahne } from "../engine/ressam";
import { yaziEn } from "../engine/yazi-olc";

const KENAR = "rgba(0,0,0,.82)";

/** What such a line takes. */
export function metinKutusu({ d }: Sahne, yazi: string, x: number, y: number, boy: number): Kutu {
  const fs = boy * d * pencere.buyut;
  const yari = yaziEn(yazi, fs) / 2 + 2 * d;
  return { x0: x - yari, x1: x + yari, y0: y - fs, y1: y + 0.3 * fs };
}
/** `boy` in window pixels; (x, y) is the middle of its base line. */
export function metin({ g, d }: Sahne, yazi: string, x: number, y: number, boy: number, renk: string): void {
  yaziBas(g, yazi, x, y, { boy: boy * d * pencere.buyut, kalin: 800, renk, kenar: KENAR, kenarEn: 3 * d });
}
