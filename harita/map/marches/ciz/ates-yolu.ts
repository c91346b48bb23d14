// Fire that runs ahead of an attack, from its first soldier to the castle, and flares up around it.

import type { Sahne } from "../../engine/ressam";
import { atesCiz } from "../../yerler/efekt";
import { srnd } from "./efekt";
import type { KavgaYeri } from "./kavga-yeri";
import type { Kolon } from "./kolon";

const SURE_MS = 2600;
const UZUN = 0.3;
const ALEV = 22;
const HALKA = 24;
const PARCA = 16;
const SERIT = [
  [0.7, "255,74,10", 0.22],
  [0.2, "255,160,64", 0.8],
] as const;

export function atesYoluCiz(s: Sahne, { yol, bas: ucu, kom }: Kolon, { kale }: KavgaYeri): void {
  if (!kale) return;
  const { g, d, simdi, x0, y0, x1, y1 } = s;
  const q = (simdi % SURE_MS) / SURE_MS;
  const o = Math.max(6 * d, 0.08 * kale.s);
  const bas = Math.max(ucu, kom?.p ?? 0) + o;
  const uzun = yol.boy - 0.55 * kale.s - bas;
  if (uzun <= 2 * o) return;
  const gorunur = (x: number, y: number) => x > x0 - 2 * o && x < x1 + 2 * o && y > y0 - 2 * o && y < y1 + 4 * o;
  const [on, soluk] = [q / 0.7, Math.min(1, Math.max(0, (0.8 - q) / 0.1))];

  if (soluk > 0) {
    const onde = Math.min(1, on);
    const nokta = (i: number) => yol(bas + uzun * Math.max(0, onde - UZUN * (1 - i / PARCA)));
    g.save();
    g.globalCompositeOperation = "lighter";
    g.lineCap = "butt";
    // It brightens towards its head, piece by piece.
    for (const [en, renk, opak] of SERIT) {
      g.strokeStyle = `rgb(${renk})`;
      g.lineWidth = en * o;
      for (let i = 0; i < PARCA; i++) {
        const [a, b] = [nokta(i), nokta(i + 1)];
        g.globalAlpha = opak * soluk * Math.min(1, (i + 0.5) / PARCA / 0.6);
        g.beginPath();
        g.moveTo(a.x, a.y);
        g.lineTo(b.x, b.y);
        g.stroke();
      }
    }
    g.restore();
  }
  for (let k = 0; k < ALEV; k++) {
    const u = (k + 0.5) / ALEV;
    const yas = (on - u) / UZUN;
    if (yas < 0 || yas > 1) continue;
    const { x, y } = yol(bas + uzun * u);
    if (!gorunur(x, y)) continue;
    const guc = Math.sin(Math.PI * yas);
    const boy = o * (0.75 + 0.45 * guc) * (0.85 + 0.3 * srnd(k));
    atesCiz(g, x, y, boy, simdi + 53 * k, 0.9 * guc);
  }

  // The ring of flames
  if (q < 0.68 || q > 0.98 || !gorunur(kale.ax, kale.ay)) return;
  const guc = Math.sin((Math.PI * (q - 0.68)) / 0.3);
  const r = 0.62 * kale.s;
  const { aci } = yol(yol.boy);
  g.save();
  g.globalCompositeOperation = "lighter";
  g.beginPath();
  g.ellipse(kale.ax, kale.ay + 0.15 * kale.s, r, 0.6 * r, 0, 0, 7);
  for (const [en, renk, opak] of SERIT) {
    g.strokeStyle = `rgba(${renk},${opak * guc})`;
    g.lineWidth = en * o;
    g.stroke();
  }
  g.restore();
  for (let k = 0; k < HALKA; k++) {
    const a = aci + Math.PI + (2 * Math.PI * k) / HALKA;
    const boy = o * (0.75 + 0.45 * guc) * (0.85 + 0.3 * srnd(k + 7));
    const [x, y] = [kale.ax + Math.cos(a) * r, kale.ay + 0.15 * kale.s + Math.sin(a) * 0.6 * r];
    atesCiz(g, x, y, boy, simdi + 71 * k, 0.9 * guc);
  }
}
