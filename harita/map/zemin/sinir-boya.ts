// The borders of the alliances' land, painted into the ground.
import { GORUNME, type Gorus, type Nokta } from "../dunya/koordinat";
import type { Firca } from "../engine/yuzey";

export interface Sinir {
  /** The tower's point and the corners around it, in km. */
  o: Nokta;
  koseler: readonly Nokta[];
  /** Under a shield, of the own alliance, and how its alliance stands to the own one ("dost", "savas"). */
  acik: boolean;
  benim: boolean;
  iliski: string;
}

const renk = ({ benim, acik, iliski }: Sinir): string => {
  if (benim) return "#3ddc6e";
  if (acik) return "#5fd0ff";
  return iliski === "dost"
    ? "rgba(160,255,200,.85)"
    : iliski === "savas"
      ? "rgba(255,106,92,.9)"
      : "rgba(255,255,255,.55)";
};

/** A strip of light on the grass, from its faint rim to its middle: widths in window pixels at the far level, and opacities. */
const SERIT = [
  [19, 0.16],
  [14, 0.22],
  [9, 0.34],
  [4, 0.7],
] as const;
/** Light on light grass would be lost without some shade around it. */
const GOLGE = [
  [24, 0.07],
  [17, 0.1],
] as const;
/** Inside, the land takes a little of the colour. */
const ICERI = [
  [76, 0.06],
  [46, 0.08],
] as const;

/** They lie on the ground: to be painted before anything that stands there. */
export function sinirlariCiz(c: Firca, gorus: Gorus, sinirlar: readonly Sinir[]): void {
  const { W, H, dpr, zd, mod } = gorus;
  const kat = dpr * Math.min(1.7, Math.max(0.6, zd / 7.7));
  const pay = GOLGE[0][0] * kat;
  for (const s of sinirlar) {
    if (!s.benim && zd < GORUNME) continue;
    const koseler = s.koseler.map(([x, y]) => gorus.zeminEkran([s.o[0] + x, s.o[1] + y]));
    const xler = koseler.map((k) => k[0]);
    const yler = koseler.map((k) => k[1]);
    if (Math.min(...xler) > W + pay || Math.max(...xler) < -pay) continue;
    if (Math.min(...yler) > H + pay || Math.max(...yler) < -pay) continue;
    c.save();
    c.scale(1, mod.egik); // strips are as much narrower towards the horizon as the ground itself
    const yol = new Path2D();
    for (const [x, y] of koseler) yol.lineTo(x, y / mod.egik);
    yol.closePath();
    if (s.acik) {
      c.fillStyle = "rgba(95,208,255,.12)";
      c.fill(yol);
    }
    c.lineJoin = "round";
    const seritler = (liste: readonly (readonly [en: number, opak: number])[]) => {
      for (const [en, opak] of liste) {
        c.globalAlpha = opak;
        c.lineWidth = en * kat;
        c.stroke(yol);
      }
    };
    c.strokeStyle = "#06402c";
    seritler(GOLGE);
    c.strokeStyle = renk(s);
    seritler(SERIT);
    c.clip(yol);
    seritler(ICERI);
    c.restore();
  }
}
