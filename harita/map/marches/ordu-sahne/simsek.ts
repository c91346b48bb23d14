// What the leader sends against the castle: lightning, and the waves of his roar.
import type { Nokta } from "../../dunya/koordinat";
import { type An, gurultu } from "./an";
import { isik, isikCizgi } from "./etki";

const Z = 340_000;

/** A broken line whose inner points are pushed aside by up to half of `sapma`. */
export function kirikCizgi([x0, y0]: Nokta, [x1, y1]: Nokta, sapma: number, tohum: number): Nokta[] {
  const [dx, dy] = [x1 - x0, y1 - y0];
  const uzun = Math.hypot(dx, dy) || 1;
  return Array.from({ length: 11 }, (_, i): Nokta => {
    const yana = i % 10 ? ((gurultu(7.3 * i + tohum) - 0.5) * sapma) / uzun : 0;
    return [x0 + (dx * i) / 10 - dy * yana, y0 + (dy * i) / 10 + dx * yana];
  });
}

/** `a` is the bolt's age from 0 to 1. */
export function simsekCiz(an: An, bas: Nokta, son: Nokta, a: number, vurus: number): void {
  const { F, N, f, k } = an;
  const cizgi = kirikCizgi(bas, son, 0.9 * N, 31 * vurus + Math.floor(20 * F));
  const alfa = 1 - a;
  isikCizgi(an, cizgi, { en: 20 * k.d, z: Z, renk: 0x3a7aff, alfa: 0.55 * alfa });
  isikCizgi(an, cizgi, { en: 8 * k.d, z: Z, renk: 0x8ac4ff, alfa: 0.7 * alfa });
  f.ustCizgi(cizgi.flat(), { en: 1.6 * k.d, renk: 0xffffff, alfa });
  isik(an, ...son, 0.6 * N * (1 + a), Z, 0xaad7ff, alfa);
  isik(an, ...bas, 0.35 * N, Z, 0xaad7ff, alfa);
}

/** Three arcs that run from the leader's mouth to the castle's edge; `t` seconds after the roar began. */
export function kukremeCiz(an: An, [x, y]: Nokta, yol: number, t: number): void {
  const { k } = an;
  const yon = Math.atan2(k.cy - y, k.cx - x);
  for (const w of [0, 1, 2]) {
    const n = (t - 0.12 * w) / 0.5;
    if (n <= 0 || n > 1.15) continue;
    const r = yol * Math.min(1, n);
    const yari = 0.5 - 0.15 * n;
    const yay = Array.from({ length: 13 }, (_, i): Nokta => {
      const aci = yon + yari * (i / 6 - 1);
      return [x + Math.cos(aci) * r, y + Math.sin(aci) * r];
    });
    const alfa = Math.min(1, (1.15 - n) / 0.15);
    const ince = 2 * (1 - 0.4 * n) * k.d;
    isikCizgi(an, yay, { en: 9 * ince, z: Z, renk: 0xff2a00, alfa: 0.5 * alfa });
    isikCizgi(an, yay, { en: 3 * ince, z: Z, renk: 0xff8a3a, alfa: 0.6 * alfa });
  }
}
