// Where castles stand: a new one gets its place here, and a move onto another castle is refused.
import { DUNYA, HS } from "../harita/map/engine/koordinat";
import { dagMi, denizMi, yerler } from "./arazi";
import type { Dunya } from "./dunya";
import type { Oyuncu } from "./tipler";

/** No two castles stand nearer than this, in km. */
const ARA_X = 7.5;
const ARA_Y = 14;
const yakin = (x: number, y: number, h: Oyuncu) => ((x - h.x!) / ARA_X) ** 2 + ((y - h.y!) / ARA_Y) ** 2 < 1;

export function yerUygun(dunya: Dunya, h: Oyuncu, x: number, y: number): boolean {
  const [wx, wy] = [x + HS.x0, y + HS.y0];
  if (!(wx >= DUNYA.x0 && wx <= DUNYA.x1 && wy >= DUNYA.y0 && wy <= DUNYA.y1)) return false;
  for (const o of dunya.oyuncular.values()) if (o !== h && o.x !== null && yakin(x, y, o)) return false;
  return true;
}

/** Comparisons that a newcomer is worth: in a small world every place is looked at. */
const BAKIS = 300_000;
/** Neighbours live between these distances; more than enough of them make no place better. */
const KOMSU_KM = [15, 90] as const;
const YETER = 8;

/** A free place in the home country, with company around it but nobody at the door. */
export function yerBul(dunya: Dunya, h: Oyuncu): [x: number, y: number] | null {
  const kaleler = [...dunya.oyuncular.values()].filter((o) => o !== h && o.x !== null);
  const puan = (x: number, y: number): number => {
    let n = 0;
    for (const o of kaleler) {
      if (yakin(x, y, o)) return -1;
      const km = Math.hypot(o.x! - x, o.y! - y);
      if (km < KOMSU_KM[0]) n -= 2;
      else if (km <= KOMSU_KM[1]) n++;
    }
    return denizMi(x, y) || dagMi(x, y) ? -1 : Math.max(0, Math.min(YETER, n));
  };
  const hepsi = yerler();
  const aday = Math.max(60, Math.min(2 * hepsi.length, BAKIS / Math.max(1, kaleler.length)));
  let iyi: [number, number] | null = null;
  let enCok = -1;
  for (let i = 0; i < aday && enCok < YETER; i++) {
    const [x, y] = hepsi[Math.floor(Math.random() * hepsi.length)]!;
    const p = puan(x, y);
    if (p > enCok) [iyi, enCok] = [[x, y], p];
  }
  return iyi;
}
