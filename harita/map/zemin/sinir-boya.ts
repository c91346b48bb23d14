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

export function sinirlariCiz(c: Firca, gorus: Gorus, sinirlar: readonly Sinir[]): void {
  const { W, H, dpr, zd } = gorus;
  for (const s of sinirlar) {
    if (!s.benim && zd < GORUNME) continue;
    const koseler = s.koseler.map(([x, y]) => gorus.zeminEkran([s.o[0] + x, s.o[1] + y]));
    const xler = koseler.map((k) => k[0]);
    const yler = koseler.map((k) => k[1]);
    if (Math.min(...xler) > W || Math.max(...xler) < 0 || Math.min(...yler) > H || Math.max(...yler) < 0) continue;
    c.beginPath();
    for (const k of koseler) c.lineTo(...k);
    c.closePath();
    if (s.acik) {
      c.fillStyle = "rgba(95,208,255,.12)";
      c.fill();
    }
    c.lineJoin = "miter";
    c.strokeStyle = "rgba(0,0,0,.35)";
    c.lineWidth = (s.benim ? 5 : 4) * dpr;
    c.stroke();
    c.strokeStyle = renk(s);
    c.lineWidth = (s.benim ? 3 : 2) * dpr;
    c.stroke();
  }
}
