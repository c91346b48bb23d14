// The fire that bees breathe in a fight.

import { sinPay } from "../../dunya/tohum";
import type { Kalem } from "../../engine/kalem";

const TOP = 44;
const ro = (v: number) => sinPay(12.9898 * v);

/** `t` is the breath's age from 0 to 1: its head runs out first, then its tail follows. */
export function alevPuskur(
  g: Kalem,
  [x0, y0]: readonly [number, number],
  [x1, y1]: readonly [number, number],
  o: { t: number; boy: number; simdi: number; tohum: number },
): void {
  const { t, boy, simdi, tohum } = o;
  const bas = Math.min(1, t / 0.3);
  const kuyruk = Math.max(0, (t - 0.7) / 0.3);
  const u = Math.floor(simdi / 33);
  const uzun = Math.hypot(x1 - x0, y1 - y0) || 1;
  const [nx, ny] = [-(y1 - y0) / uzun, (x1 - x0) / uzun];
  g.save();
  g.globalCompositeOperation = "lighter";
  g.globalAlpha = 1 - 0.6 * kuyruk;
  for (let j = TOP - 1; j >= 0; j--) {
    const l = kuyruk + ((bas - kuyruk) * j) / (TOP - 1);
    const yana = (ro(13.7 * j + u + tohum) - 0.5) * boy * 0.45 * l;
    const r = Math.max(1.5, boy * (0.08 + 0.95 * l * l) * (0.85 + 0.3 * ro(5.3 * j + 1.7 * u + tohum)));
    const [x, y] = [x0 + (x1 - x0) * l + nx * yana, y0 + (y1 - y0) * l + ny * yana];
    for (const [pay, renk] of [
      [1, l < 0.25 ? "rgba(255,150,40,.3)" : "rgba(230,60,12,.24)"],
      [0.5, l < 0.3 ? "rgba(255,248,210,.55)" : "rgba(255,180,50,.32)"],
    ] as const) {
      g.fillStyle = renk;
      g.beginPath();
      g.arc(x, y, r * pay, 0, 7);
      g.fill();
    }
  }
  g.restore();
}
