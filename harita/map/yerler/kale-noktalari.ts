// What helps to find one's way when castles are small: the own castle, one's islands and allies as dots, and in the world
// view every player's castle as a square.

import type { Yer } from "../dunya/kayitlar";
import type { Kalem } from "../engine/kalem";
import { M } from "../engine/ortak";
import { gorunur, type Ressam, type Sahne } from "../engine/ressam";
import { elmas } from "./elmas";
import { simgeyle } from "./resimler";

function daire(g: Kalem, x: number, y: number, r: number, renk: string, kenar?: string, en = 0): void {
  g.beginPath();
  g.arc(x, y, r, 0, 7);
  g.fillStyle = renk;
  g.fill();
  if (!kenar) return;
  g.strokeStyle = kenar;
  g.lineWidth = en;
  g.stroke();
}
const ittifakli = (y: Yer) => !!M.ikBen && y.ittifakKisa === M.ikBen;

/** In the world view: own alliance blue, enemies as red diamonds, others white. */
export const dunyaKaleleri: Ressam = {
  ad: "dunya-kaleleri",
  katman: "durgun",
  dunya: "yalniz",
  ciz(s) {
    const { g, d, gorus } = s;
    const boy = 4.4 * d;
    g.lineWidth = d;
    g.strokeStyle = "rgba(0,0,0,.75)";
    for (const yer of M.ILCE) {
      if (!yer.gercek) continue;
      const [x, y] = gorus.ekran(yer.o);
      if (x < s.x0 - 6 || x > s.x1 + 6 || y < s.y0 - 6 || y > s.y1 + 6) continue;
      const savas = M.ikIliski.get(yer.ittifakKisa ?? "") === "savas";
      g.fillStyle = ittifakli(yer) ? "#6fc3ff" : savas ? "#ff6a5c" : "#e8ecf5";
      if (savas) elmas(g, x, y, 0.75 * boy);
      else {
        g.beginPath();
        g.rect(x - boy / 2, y - boy / 2, boy, boy);
      }
      g.fill();
      g.stroke();
    }
  },
};

/** In the world view no castle is drawn as one; elsewhere its picture may still be on its way. */
const kaleCizili = ({ gorus }: Sahne, yer: Yer) => !gorus.dunyaMi() && (M.uzakCizilen.has(yer) || !simgeyle());
let uyeler: Yer[] = [];
let uyeT = 0;
/** Allies as green dots, where their castles are not drawn. */
export const ittifakNoktalari: Ressam = {
  ad: "ittifak-noktalari",
  katman: "canli",
  dunya: "da",
  temizde: true,
  ciz(s) {
    if (!M.ikBen || s.gorus.seviyeNe() > 2) return;
    if (s.simdi - uyeT > 2000) {
      uyeT = s.simdi;
      uyeler = M.ILCE.filter((y) => y.gercek && ittifakli(y));
    }
    for (const yer of uyeler) {
      const p = s.gorus.ekran(yer.o);
      if (kaleCizili(s, yer) || !gorunur(s, ...p, 10)) continue;
      daire(s.g, ...p, 4.5 * s.d, "#35e36b", "rgba(0,0,0,.85)", 1.5 * s.d);
    }
  },
};

/** The own islands as diamonds, the own castle as a yellow disc. */
export const benimNokta: Ressam = {
  ad: "benim-nokta",
  katman: "canli",
  dunya: "da",
  temizde: true,
  ciz(s) {
    const { g, d, gorus } = s;
    if (!M.benim || gorus.seviyeNe() > 2) return;
    for (const ada of M.DENIZ_US) {
      const [x, y] = gorus.ekran(ada.o);
      if (!ada.benim || !gorunur(s, x, y, 10)) continue;
      elmas(g, x, y, 5.5 * d);
      g.fillStyle = "#ff9a1f";
      g.fill();
      g.strokeStyle = "#fff";
      g.lineWidth = 1.6 * d;
      g.stroke();
    }
    if (kaleCizili(s, M.benim)) return;
    const [x, y] = gorus.ekran(M.benim.o);
    daire(g, x, y, 8.5 * d, "rgba(255,255,255,.95)");
    daire(g, x, y, 6 * d, "#ffd23f", "#3a2200", 2 * d);
  },
};
