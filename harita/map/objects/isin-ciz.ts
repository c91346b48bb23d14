// The rings of light in which castles come and go.

import { canlandir } from "../engine/kare";
import type { Isin } from "../engine/ortak";
import { M } from "../engine/ortak";
import type { Ressam, Sahne } from "../engine/ressam";
import { srnd } from "../marches/ciz/efekt";
import { elmas } from "../yerler/elmas";
import { kaleEkranBoy } from "../yerler/kale-duzen";
import { isinlar } from "./isinlan";

const ISIN_MS = 5000;

/** The sparkling ring in which a castle comes or goes. False when it is over. */
function isinHalka({ g, d, gorus, simdi }: Sahne, { o, t0 }: Isin): boolean {
  const p = (simdi - t0) / ISIN_MS;
  if (p >= 1) return false;
  const sn = (simdi - t0) / 1000;
  const [x, y] = gorus.zeminEkran(o);
  const boy = 0.62 * kaleEkranBoy(gorus);
  const f = 1 - p;
  const oval = (rx: number, ry: number) => {
    g.beginPath();
    g.ellipse(x, y, rx, ry, 0, 0, 7);
  };
  g.save();
  const k = Math.min(1, 2 * sn);
  g.fillStyle = `rgba(214,186,128,${0.5 * f})`;
  oval(1.35 * boy * k, 0.66 * boy * k);
  g.fill();
  g.globalCompositeOperation = "lighter";
  const r = boy * (0.9 + 0.25 * Math.sin(22 * p));
  g.fillStyle = `rgba(255,200,90,${0.22 * f})`;
  oval(1.25 * r, 0.62 * r);
  g.fill();
  g.strokeStyle = `rgba(255,222,140,${0.9 * f})`;
  for (const [oran, kalin] of [
    [1, 4],
    [0.7, 2],
  ] as const) {
    g.lineWidth = kalin * d;
    oval(r * oran, (r * oran) / 2);
    g.stroke();
  }
  g.fillStyle = "#ffd77a";
  for (let i = 0; i < 12; i++) {
    const a = (i / 12) * 2 * Math.PI + 1.4 * sn;
    const px = x + 1.12 * boy * Math.cos(a);
    const py = y + 0.56 * boy * Math.sin(a);
    const u = 3.2 * d;
    g.globalAlpha = f;
    elmas(g, px, py, u);
    g.fill();
  }
  for (let i = 0; i < 22; i++) {
    const c = (0.7 * sn + srnd(7.3 * i)) % 1;
    const a = 2 * Math.PI * srnd(3.1 * i);
    const u = srnd(5.7 * i) * boy;
    g.globalAlpha = 0.85 * (1 - c) * f;
    g.beginPath();
    g.arc(x + u * Math.cos(a), y + (u / 2) * Math.sin(a) - 1.6 * boy * c, (1.2 + 1.8 * srnd(i)) * d, 0, 7);
    g.fill();
  }
  g.restore();
  return true;
}

export const isinRessami: Ressam = {
  ad: "isinlanma",
  katman: "canli",
  ciz(s) {
    for (const liste of [M.DIGER_ISIN, isinlar]) {
      const suren = liste.filter((i) => isinHalka(s, i));
      if (suren.length !== liste.length) liste.splice(0, liste.length, ...suren);
      if (suren.length) canlandir(40);
    }
  },
};
