// The commander's and the companion's strikes: a bolt from the hand into the creature's body, with its damage.

import { tr } from "../../../core/yardimci";
import type { Nokta } from "../../dunya/koordinat";
import type { Kalem } from "../../engine/kalem";
import { hasarYaz, srnd } from "./efekt";

const NOKTA = 10;
const SERIT = [
  [7, "90,150,255", 0.32],
  [3.2, "170,215,255", 0.85],
  [1.3, "255,255,255", 1],
] as const;

export function parilti(
  g: Kalem,
  [x, y]: Nokta,
  r: number,
  renkler: readonly (readonly [yer: number, renk: string])[],
): void {
  const isik = g.createRadialGradient(x, y, 0, x, y, r);
  for (const [yer, renk] of renkler) isik.addColorStop(yer, renk);
  g.fillStyle = isik;
  g.beginPath();
  g.arc(x, y, r, 0, 7);
  g.fill();
}

interface Simsek {
  /** Seconds since the strike began, and its number. */
  t: number;
  vurus: number;
  /** The creature's size and the caster's. */
  r: number;
  boy: number;
  sv: number;
  /** 1 for the commander; the companion strikes more weakly. */
  guc: number;
  /** Where in the world: the damage belongs to the place. */
  tohum: number;
  d: number;
}
export function yrtSimsek(g: Kalem, el: Nokta, govde: Nokta, o: Simsek): void {
  const { t, vurus, r, d } = o;
  const u = t / 0.5;
  const [dx, dy] = [govde[0] - el[0], govde[1] - el[1]];
  const uzun = Math.hypot(dx, dy) || 1;
  if (u < 1) {
    const sapma = Math.min(0.22 * uzun, 0.9 * r);
    g.save();
    g.globalCompositeOperation = "lighter";
    g.lineJoin = g.lineCap = "round";
    g.beginPath();
    for (let k = 0; k <= NOKTA; k++) {
      const yana = k % NOKTA ? (srnd(7.3 * k + 31 * vurus + Math.floor(t / 0.07)) - 0.5) * sapma : 0;
      g.lineTo(el[0] + (dx * k) / NOKTA - (dy / uzun) * yana, el[1] + (dy * k) / NOKTA + (dx / uzun) * yana);
    }
    for (const [en, renk, opak] of SERIT) {
      g.lineWidth = en * d;
      g.strokeStyle = `rgba(${renk},${opak * (1 - u * u)})`;
      g.stroke();
    }
    if (u < 0.45) {
      const k = 1 - u / 0.45;
      parilti(g, govde, 0.85 * r, [
        [0, `rgba(235,245,255,${0.75 * k})`],
        [0.4, `rgba(120,180,255,${0.4 * k})`],
        [1, "rgba(120,180,255,0)"],
      ]);
      parilti(g, el, Math.max(2, 0.07 * o.boy) * (1 + k), [
        [0, `rgba(220,240,255,${0.9 * k})`],
        [1, "rgba(220,240,255,0)"],
      ]);
    }
    g.restore();
  }
  if (t >= 1.1) return;
  const yas = t / 1.1;
  const hasar = Math.round(o.sv * (700 + 300 * srnd(90_000 + 7 * vurus + o.tohum)) * o.guc);
  const [yan, olcek] = o.guc === 1 ? [1, 0.85] : [-1, 0.75];
  const yazi = `−${tr(hasar)}`;
  hasarYaz(g, govde[0] + yan * 0.8 * r, govde[1] - (0.35 + 0.6 * yas) * r, yazi, { yas, kritik: true, d: olcek * d });
}
