// What was tapped stays in sight: the view makes room for its ring of buttons, or beside its card.

import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";

/** Window pixels that must be free around a point: at its sides, above, below. */
type Pay = readonly [yan: number, ust: number, alt: number];
const HALKA_PAYI: Pay = [112, 124, 60];
const KART_PAYI: Pay = [90, 60, 40];

/** The nearest place for a point that leaves room around it inside a box; where there is too little, at its sides and above. */
function serbestYer(
  [x, y]: Readonly<Nokta>,
  [x0, y0, x1, y1]: readonly [number, number, number, number],
  [yan, ust, alt]: Pay,
): Nokta {
  return [Math.max(x0 + yan, Math.min(x1 - yan, x)), Math.max(y0 + ust, Math.min(y1 - alt, y))];
}

/** The part of the window between the bars that open cards and the beginner's guide leave free. */
function serbestKutu(): [number, number, number, number] {
  const kutu = (id: string) => {
    const k = document.getElementById(id)?.getBoundingClientRect();
    return k?.width ? k : undefined;
  };
  const kart = kutu("panel");
  const rehber = kutu("bvyol");
  const yan = innerWidth > innerHeight;
  const altlar = [kutu("bvmenu")?.top, !yan && kart?.top];
  const sag = (yan && kart?.left) || kutu("bvsag")?.left;
  // Sideways there is room beside the guide, but not between it and a card.
  const yaninda = yan && !kart;
  return [
    (yaninda && rehber?.right) || 0,
    (!yaninda && rehber?.bottom) || (kutu("bvbar")?.bottom ?? 0),
    sag ?? innerWidth,
    Math.min(innerHeight, ...altlar.filter((y) => typeof y === "number")),
  ];
}

/** Moves the view until the point stands free; it stays where it is when it does already. */
export function acigaCek(o: Readonly<Nokta>): void {
  const pay = document.getElementById("bvhalka") ? HALKA_PAYI : KART_PAYI;
  const { gorus: g } = M;
  const yer = g.ekran(o).map((v) => v / g.dpr) as Nokta;
  const [x, y] = serbestYer(yer, serbestKutu(), pay);
  const [dx, dy] = [(yer[0] - x) * g.dpr, (yer[1] - y) * g.dpr];
  if (Math.hypot(dx, dy) > 2 * g.dpr) window.kalemeDon?.(true, g.dunya(g.W / 2 + dx, g.H * g.mod.orta + dy));
}
