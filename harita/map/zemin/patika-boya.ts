// Worn paths from gate to gate of castles that are neighbours: two are, when no third one lies nearer to both.
import type { Gorus } from "../dunya/koordinat";
import type { Firca } from "../engine/yuzey";
import { type Bosluk, ekrandaki } from "./bosluk";
import { gurultu, pay } from "./desen";

/** Longest way between neighbours, as it looks on the screen. */
const YOL_KM = 26;
/** So far outside of the view woods still give way to a path, in km. */
const KENAR_KM = 9;
/** A path's points on the surface, from gate to gate. */
export type Patika = readonly (readonly [x: number, y: number])[];
const NOKTA = 12;

interface Kapi {
  x: number;
  y: number;
  /** The castle in the world. */
  wx: number;
  wy: number;
}

export function patikalar(gorus: Gorus, bosluklar: readonly Bosluk[]): Patika[] {
  const { W, H, kam } = gorus;
  const en = YOL_KM * kam.z;
  const dis = KENAR_KM * kam.z;
  const icinde = (k: Kapi, kenar: number) => k.x > -kenar && k.x < W + kenar && k.y > -kenar && k.y < H + kenar;
  const kapilar = bosluklar
    .filter((b) => b.kale)
    .map((b) => {
      const e = ekrandaki(gorus, b);
      return { x: e.x, y: e.y + 0.3 * e.ry, wx: b.x, wy: b.y };
    })
    .filter((k) => icinde(k, 2 * en + dis))
    .sort((a, b) => a.wx - b.wx || a.wy - b.wy); // the same pair is always the same way round
  return kapilar.flatMap((a, n) => {
    if (!icinde(a, en + dis)) return [];
    const cevre = kapilar.filter((k) => k !== a && Math.hypot(k.x - a.x, k.y - a.y) < en);
    return kapilar.slice(n + 1).flatMap((b) => {
      const u = Math.hypot(b.x - a.x, b.y - a.y);
      const kenar = 0.25 * u + dis; // bends reach so far
      const gorunmez =
        b.x + kenar < 0 || a.x - kenar > W || Math.max(a.y, b.y) + kenar < 0 || Math.min(a.y, b.y) - kenar > H;
      if (u > en || gorunmez) return [];
      if (cevre.some((k) => Math.hypot(k.x - a.x, k.y - a.y) < u && Math.hypot(k.x - b.x, k.y - b.y) < u)) return [];
      return [kivir(gorus, a, b, u)];
    });
  });
}
/** The way between two gates: out to the front, and with small bends of its own. */
function kivir(gorus: Gorus, a: Kapi, b: Kapi, u: number): Patika {
  const [ox, oy] = gorus.sifir();
  const { z } = gorus.kam;
  const yana = (pay(Math.round(a.wx), Math.round(b.wy), 61) - 0.5) * 0.5 * u;
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const [x1, y1] = [a.x + 0.2 * dx + yana, a.y + 0.1 * dy + 0.3 * u];
  const [x2, y2] = [b.x - 0.2 * dx + yana, b.y - 0.1 * dy + 0.3 * u];
  return Array.from({ length: NOKTA + 1 }, (_, i) => {
    const t = i / NOKTA;
    const [k0, k1, k2, k3] = [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3];
    const x = k0 * a.x + k1 * x1 + k2 * x2 + k3 * b.x;
    const y = k0 * a.y + k1 * y1 + k2 * y2 + k3 * b.y;
    const kay = 5 * z * Math.min(1, 4 * t * (1 - t));
    const [p, q] = [(x - ox) / z / 4, (y - oy) / z / 4];
    return [x + kay * (gurultu(p, q, 62) - 0.5), y + 0.7 * kay * (gurultu(p, q, 63) - 0.5)] as const;
  });
}

/** From the trodden grass to the pale middle: colour and width. */
const KATLAR = [
  ["rgba(120,128,52,.3)", 2.1],
  ["rgba(196,164,100,.45)", 1.5],
  ["rgba(214,184,122,.6)", 1.05],
  ["rgba(232,210,158,.5)", 0.55],
] as const;
export const patikaEni = ({ kam, dpr }: Gorus): number => Math.max(0.4 * kam.z, 1.5 * dpr);
export function patikalariCiz(c: Firca, gorus: Gorus, yollar: readonly Patika[]): void {
  if (!yollar.length) return;
  const en = patikaEni(gorus);
  c.save();
  c.beginPath();
  for (const yol of yollar) {
    c.moveTo(...yol[0]!);
    for (let i = 1; i < NOKTA; i++) {
      const [p, q] = [yol[i]!, yol[i + 1]!];
      c.quadraticCurveTo(...p, (p[0] + q[0]) / 2, (p[1] + q[1]) / 2);
    }
    c.lineTo(...yol[NOKTA]!);
  }
  c.lineCap = c.lineJoin = "round";
  for (const [renk, kat] of KATLAR) {
    c.strokeStyle = renk;
    c.lineWidth = kat * en;
    c.stroke();
  }
  c.restore();
}
