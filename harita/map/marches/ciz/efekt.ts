// Small pieces of which fights are drawn. All depend on their arguments alone, so that a battle looks the same whenever it is
// drawn. Lengths are pixels, `d` the pixel ratio.

import { sinPay } from "../../dunya/tohum";
import { yaziBas } from "../../engine/damga";
import type { Kalem } from "../../engine/kalem";

/** A number from 0 to 1 that belongs to `x`. */
export const srnd = (x: number): number => sinPay(12.9898 * x + 78.233);

/** An arrow after a share of its flight, which rises by `kavis`. */
export function okCiz(
  g: Kalem,
  [x0, y0]: readonly [number, number],
  [x1, y1]: readonly [number, number],
  t: number,
  o: { kavis: number; renk: string; d: number },
): void {
  const { kavis, renk, d } = o;
  const aci = Math.atan2(y1 - y0 - 4 * kavis * (1 - 2 * t), x1 - x0);
  const m = 12 * d;
  const cizgi = (a: number, b: number, en: number, stil: string) => {
    g.beginPath();
    g.moveTo(a, 0);
    g.lineTo(b, 0);
    g.lineWidth = en;
    g.strokeStyle = stil;
    g.stroke();
  };
  g.save();
  g.translate(x0 + (x1 - x0) * t, y0 + (y1 - y0) * t - 4 * kavis * t * (1 - t));
  g.rotate(aci);
  cizgi(-2.8 * m, -m, d, "rgba(255,240,200,.22)");
  cizgi(-m, 0, 1.6 * d, renk);
  g.beginPath();
  g.moveTo(3.2 * d, 0);
  g.lineTo(0, -2 * d);
  g.lineTo(0, 2 * d);
  g.fillStyle = "#eef0f6";
  g.fill();
  g.restore();
}

/** Texts that grow are written in their greatest size, and stay sharp. */
const EN_BUYUK = 1.2;
/** A number that pops up and fades; `yas` runs from 0 to 1. */
export function hasarYaz(
  g: Kalem,
  x: number,
  y: number,
  yazi: string,
  o: { yas: number; kritik?: boolean; d: number },
): void {
  const { yas, kritik, d } = o;
  const kat = yas < 0.15 ? 0.6 + (yas / 0.15) * 0.6 : EN_BUYUK - Math.min(0.2, yas - 0.15);
  const boy = (kritik ? 20 : 16) * d * EN_BUYUK;
  const renk = kritik ? "rgb(255,214,80)" : "rgb(255,96,72)";
  const stil = { kalin: 900, renk, kenar: "rgba(0,0,0,.85)", kenarEn: 3.2 * d * EN_BUYUK };
  g.save();
  g.globalAlpha = Math.max(0, 1 - yas);
  g.translate(x, y);
  g.scale(kat / EN_BUYUK, kat / EN_BUYUK);
  yaziBas(g, yazi, 0, 0, { ...stil, boy });
  if (kritik) yaziBas(g, "KRİTİK!", 0, -0.95 * boy, { ...stil, boy: 0.62 * boy });
  g.restore();
}

export function patlamaCiz(
  g: Kalem,
  x: number,
  y: number,
  e: number,
  o: { t: number; tohum: number; d: number },
): void {
  const { t, tohum, d } = o;
  g.save();
  if (t < 0.35) {
    const f = 1 - t / 0.35;
    const isik = g.createRadialGradient(x, y, 0, x, y, 0.5 * e);
    isik.addColorStop(0, `rgba(255,250,220,${0.6 * f})`);
    isik.addColorStop(0.45, `rgba(255,160,60,${0.5 * f})`);
    isik.addColorStop(1, "rgba(255,160,60,0)");
    g.globalCompositeOperation = "lighter";
    g.fillStyle = isik;
    g.beginPath();
    g.arc(x, y, 0.5 * e, 0, 7);
    g.fill();
    g.globalCompositeOperation = "source-over";
  }
  g.beginPath();
  g.ellipse(x, y + 0.05 * e, e * (0.1 + 0.55 * t), e * (0.05 + 0.24 * t), 0, 0, 7);
  g.strokeStyle = `rgba(255,220,160,${0.75 * (1 - t)})`;
  g.lineWidth = Math.max(0.5, 2.6 * d * (1 - t));
  g.stroke();
  for (let k = 0; k < 10; k++) {
    const aci = 6.28 * srnd(31 * tohum + k);
    const uzak = e * (0.25 + 0.4 * srnd(k + tohum)) * t;
    const yan = (2 + 2 * srnd(3 * k + tohum)) * d;
    g.fillStyle = k % 3 ? `rgba(92,72,56,${1 - t})` : `rgba(255,180,70,${1 - t})`;
    const [px, py] = [x + Math.cos(aci) * uzak, y + Math.sin(aci) * uzak * 0.6 - 0.55 * e * t + e * t * t];
    g.fillRect(px - yan / 2, py - yan / 2, yan, yan);
  }
  g.restore();
}
