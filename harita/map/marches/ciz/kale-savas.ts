// What flies over a castle under siege: arrows both ways, fireballs, damage, and fire on its roofs. A function of the elapsed
// time and the place: two looks at one moment show the same.
import { tr } from "../../../core/yardimci";
import type { Nokta } from "../../dunya/koordinat";
import type { Sahne } from "../../engine/ressam";
import { alevler, dumanCiz } from "../../yerler/efekt";
import { hasarYaz, okCiz, patlamaCiz, srnd } from "./efekt";
import { parilti } from "./simsek";
import { type Kavga, tur, yerTohumu } from "./yaratik-savas";

const BASLA = 1.2;
const halkada = ({ cx, cy, R, f }: Kavga, yana: number, rx: number, ry: number): Nokta => [
  cx + Math.cos(f + yana) * rx * R,
  cy + Math.sin(f + yana) * ry * R,
];
/** A point of the walls: `x` and `y` from 0 to 1. */
const surda = ({ cx, cy, c }: Kavga, x: number, y: number): Nokta => [
  cx + (x - 0.5) * 0.5 * c,
  cy + (y - 1.3) * 0.33 * c,
];

function oklar({ g, d }: Sahne, k: Kavga, t: number): void {
  const m = yerTohumu(k.o);
  for (let j = 0; j < 18; j++) {
    const [q, pay] = tur(t / 0.95 + srnd(j + m));
    const bas = halkada(k, 2.3 * (srnd(3 * j + q) - 0.5), 1.05, 0.65);
    okCiz(g, bas, surda(k, srnd(j + 5 * q), srnd(7 * j + q)), pay, { kavis: 0.55 * k.R, renk: "#6b4a2a", d });
  }
  for (let j = 0; j < 8; j++) {
    const [q, pay] = tur(t / 1.15 + srnd(11 * j + m));
    const son = halkada(k, 2.6 * (srnd(5 * j + 3 * q) - 0.5), 1, 0.62);
    okCiz(g, surda(k, srnd(j + q), 0), son, pay, { kavis: 0.45 * k.R, renk: "#30303c", d });
  }
}

const ATIS_SN = 1.5;
const UCUS_SN = 0.85;
function gulleler({ g, d }: Sahne, k: Kavga, t: number): void {
  const { R, c, sv } = k;
  for (let j = 0; j < 3; j++) {
    const [q, pay] = tur(t / ATIS_SN - j / 3);
    if (q < 0) continue;
    const [x0, y0] = halkada(k, 1.3 * (srnd(17 * j + q) - 0.5), 1.75, 1.08);
    const [x1, y1] = surda(k, srnd(23 * j + q), srnd(29 * j + q));
    const u = (pay * ATIS_SN) / UCUS_SN;
    if (u < 1) {
      const yer = (w: number): Nokta => [x0 + (x1 - x0) * w, y0 + (y1 - y0) * w - 4 * 0.95 * R * w * (1 - w)];
      for (let i = 6; i >= 0; i--) {
        const [x, y] = yer(Math.max(0, u - 0.028 * i));
        g.beginPath();
        g.arc(x, y, (6 - 0.7 * i) * d, 0, 7);
        g.fillStyle = i ? `rgba(255,${110 + 18 * i},40,${0.5 - 0.06 * i})` : "#3b3028";
        g.fill();
      }
      g.save();
      g.globalCompositeOperation = "lighter";
      parilti(g, yer(u), 9 * d, [
        [0, "rgba(255,246,192,.95)"],
        [0.4, "rgba(255,174,58,.7)"],
        [1, "rgba(255,174,58,0)"],
      ]);
      g.restore();
      continue;
    }
    const yas = (pay * ATIS_SN - UCUS_SN) / (ATIS_SN - UCUS_SN);
    const s = 10_000 * j + q;
    patlamaCiz(g, x1, y1, 0.6 * c, { t: yas, tohum: s, d });
    const kritik = srnd(43 * s) > 0.74;
    const hasar = Math.round((180 * sv + srnd(41 * s) * 260 * sv) * (kritik ? 2.2 : 1));
    hasarYaz(g, x1, y1 - (0.35 + 0.55 * yas) * c, `−${tr(hasar)}`, { yas, kritik, d: 0.85 * d });
  }
}

function yaralar({ g, d }: Sahne, k: Kavga, t: number): void {
  for (let j = 0; j < 4; j++) {
    const [q, yas] = tur(t / 1.3 + j / 4);
    const s = 70_000 + 97 * j + q;
    const [x, y] = halkada(k, 2.4 * (srnd(s) - 0.5), 0.95, 0.6);
    const hasar = Math.round(40 * k.sv + srnd(3 * s) * 60 * k.sv);
    hasarYaz(g, x, y - (0.25 + 0.3 * yas) * k.R, `−${tr(hasar)}`, { yas, d: 0.7 * d });
  }
}

/** Trampled and scorched ground around the castle, which is painted already. */
export function kaleZemini({ g }: Sahne, { kale, R, n, opak, w }: Kavga): void {
  const koyu = Math.min(0.42, 0.12 * (n - BASLA)) * opak * w;
  if (!kale || koyu <= 0) return;
  const [x, y] = [kale.ax, kale.ay + 0.15 * kale.s];
  g.save();
  g.translate(x, y);
  g.scale(1, 0.57);
  parilti(g, [0, 0], 1.3 * R, [
    [0.45, "rgba(34,20,10,0)"],
    [0.75, `rgba(34,20,10,${koyu})`],
    [1, "rgba(34,20,10,0)"],
  ]);
  g.restore();
}

/** The roofs catch fire one after the other. Whoever holds out puts them out when the army leaves. */
export function kaleYangini({ g }: Sahne, { kale, n, o, bitti, w, opak }: Kavga): void {
  const t = n - BASLA - 1;
  if (kale?.ciz && t > 0) alevler(g, kale.ciz, o, (no) => Math.min(1, (t - 0.7 * no) / 2) * (bitti ? w * opak : 1));
}

export function kaleSahnesi(s: Sahne, k: Kavga): void {
  const t = k.n - BASLA;
  if (t < 0) return;
  const { g, simdi } = s;
  const { cx, cy, c, o } = k;
  oklar(s, k, t);
  if (t > 1.6) dumanCiz(g, cx, cy - 0.45 * c, 0.9 * c, simdi + yerTohumu(o));
  gulleler(s, k, t);
  yaralar(s, k, t);
}
