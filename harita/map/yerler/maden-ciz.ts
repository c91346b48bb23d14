// Mines on the land, each with its level.

import type { Maden } from "../dunya/kayitlar";
import { GORUNME, type Gorus } from "../dunya/koordinat";
import { gorunen } from "../dunya/uzam";
import { resimCiz } from "../engine/boylar";
import { pencere } from "../engine/cozunurluk";
import { M } from "../engine/ortak";
import type { Ressam, Sahne } from "../engine/ressam";
import { elmas } from "./elmas";
import { KAYNAK_RES, simgeyle, spriteKutu } from "./resimler";

const MADEN_BOY = 48 * 1.2;
const RENK = ["#3d9bff", "#ffd23f", "#dfe8f5"];

/** Height of a mine in device pixels, and its width. */
export function madenBoy(gorus: Gorus, { sv, tur }: Maden): { en: number; boy: number } {
  const boy = Math.max(18 * gorus.dpr, MADEN_BOY * gorus.olcek() * (0.8 + 0.07 * sv));
  const resim = KAYNAK_RES[tur];
  return { en: resim ? (boy * resim.en) / resim.boy : boy, boy };
}
const payi = (gorus: Gorus) => 90 * gorus.dpr + 75 * gorus.olcek();

function renkliNokta({ g, d, zd }: Sahne, x: number, y: number, renk: string): void {
  const r = Math.max(2.2, Math.min(4.5, 3.2 * zd)) * d;
  for (const [k, dolgu] of [
    [r + d, "#1a1206"],
    [r, renk],
  ] as const) {
    g.fillStyle = dolgu;
    elmas(g, x, y, k * Math.SQRT2);
    g.fill();
  }
}

export const madenRessami: Ressam = {
  ad: "madenler",
  katman: "durgun",
  ciz(s) {
    const { g, gorus, zd } = s;
    if (zd < GORUNME) return;
    for (const m of gorunen(M.KAYNAK, s, payi(gorus))) {
      const [x, y] = gorus.zeminEkran(m.o);
      const resim = KAYNAK_RES[m.tur];
      if (!resim) {
        if (simgeyle()) renkliNokta(s, x, y, RENK[m.tur]!);
        continue;
      }
      const { en, boy } = madenBoy(gorus, m);
      const k = spriteKutu(resim, x, y + 0.38 * boy, en, boy);
      if (k.x < s.x1 && k.x + k.w > s.x0 && k.y < s.y1 && k.y + k.h > s.y0) resimCiz(g, resim.resim, k);
    }
  },
  etiketle(s) {
    const { gorus, d, zd } = s;
    if (zd < GORUNME) return;
    for (const m of gorunen(M.KAYNAK, s, 40 * d)) {
      if (!KAYNAK_RES[m.tur]) continue;
      const { en, boy } = madenBoy(gorus, m);
      const [x, y] = gorus.zeminEkran(m.o);
      if (x < s.x0 - en || x > s.x1 + en || y < s.y0 - boy || y > s.y1 + boy) continue;
      s.etiket({
        t: "r",
        x: x + 0.36 * en,
        y: y + 0.3 * boy,
        r: Math.sqrt(pencere.buyut) * Math.max(6.6 * d, 0.0675 * boy),
        n: `${m.sv}`,
        c: "d",
      });
    }
  },
};
