// Fire, smoke and the cloud of a battle over the map.

import type { Nokta } from "../dunya/koordinat";
import { canliResim } from "../engine/canli-resim";
import type { Kalem } from "../engine/kalem";
import { CANLI_MS, canlandir } from "../engine/kare";
import { M, type Yanan } from "../engine/ortak";
import { gorunur, type Ressam } from "../engine/ressam";
import { kaleCizimi, kaleEkranBoy } from "./kale-duzen";

const EFEKT_KARE = 16;
const EFEKT_MS = 83;
type Efekt = "ates" | "savas" | "yangin";

/** One picture of an effect with its foot at the point. They play forward and back; smoke only rises. */
export function efektCiz(
  g: Kalem,
  ad: Efekt,
  [x, y, boy]: readonly [x: number, y: number, boy: number],
  zaman: number,
  opak: number,
): void {
  const serit = canliResim(`gorsel/efekt-${ad}.webp`);
  if (!serit) return;
  const tur = ad === "yangin" ? EFEKT_KARE : 2 * EFEKT_KARE - 2;
  const k = Math.floor(zaman / EFEKT_MS) % tur;
  const kare = k < EFEKT_KARE ? k : tur - k;
  const w = serit.width / EFEKT_KARE;
  const en = (boy * w) / serit.height;
  const onceki = g.globalAlpha;
  g.globalAlpha = onceki * opak;
  g.drawImage(serit, kare * w, 0, w, serit.height, x - en / 2, y - boy, en, boy);
  g.globalAlpha = onceki;
}
export function atesCiz(g: Kalem, x: number, y: number, boy: number, zaman: number, opak = 1): void {
  efektCiz(g, "ates", [x, y, boy], zaman, opak);
}

const DUMAN = 14;
const DUMAN_MS = 9000;
export function dumanCiz(g: Kalem, x: number, y: number, boy: number, zaman: number): void {
  for (let e = 0; e < DUMAN; e++) {
    const r = (zaman / DUMAN_MS + e / DUMAN) % 1;
    const px = x + Math.sin(5 * r + zaman / 2600 + 0.7 * e) * 0.1 * boy * (0.4 + 1.6 * r) + 0.12 * boy * r;
    const py = y - 0.9 * boy * r;
    const yaricap = 0.1 * boy * (0.45 + 1.5 * r);
    const q = 0.38 * Math.sin(Math.PI * r) * (1 - 0.4 * r);
    const bulut = g.createRadialGradient(px, py, 0, px, py, yaricap);
    bulut.addColorStop(0, `rgba(225,225,228,${q})`);
    bulut.addColorStop(0.6, `rgba(200,200,205,${0.45 * q})`);
    bulut.addColorStop(1, "rgba(190,190,195,0)");
    g.fillStyle = bulut;
    g.beginPath();
    g.arc(px, py, yaricap, 0, 7);
    g.fill();
  }
}

/** Flames at first, then smoke until the fire is out. */
const ATES_MS = 30_000;
/** Fires low on the walls, in shares of the castle's picture: place, way up from its foot, height with the smoke; the farthest first. */
const ALEVLER = [
  [0.19, 0.2, 0.66],
  [-0.16, 0.08, 0.78],
] as const;
interface Yanik {
  x: number;
  w: number;
  h: number;
  alt: number;
}
/** `buyuk` gives the size of each flame, for a castle that only begins to burn. */
export function alevler(
  g: Kalem,
  { x, w, h, alt }: Yanik,
  o: Readonly<Nokta>,
  buyuk: (no: number) => number = () => 1,
): void {
  const zaman = (Date.now() + 37 * Math.abs(o[0])) / 1.3;
  for (const [i, [dx, yukari, boy]] of ALEVLER.entries()) {
    const b = buyuk(i);
    if (b <= 0) continue;
    efektCiz(g, "yangin", [x + (0.5 + dx) * w, alt - yukari * h, b * boy * h], zaman + 370 * i, 1);
  }
}

export const yanginRessami: Ressam = {
  ad: "yanginlar",
  katman: "canli",
  ciz(s) {
    const { g, gorus } = s;
    const simdi = Date.now();
    const sonen = M.YANANLAR.findIndex((y) => y.bitis <= simdi);
    if (sonen >= 0) M.YANANLAR.splice(0, M.YANANLAR.length, ...M.YANANLAR.filter((y) => y.bitis > simdi));
    if (!M.YANANLAR.length) return;
    // Of a heap of castles the widest views show one: no fire without its castle.
    const gorunmez = gorus.uzakGorunum()
      ? ({ o }: Yanan) => ![...M.uzakCizilen].some((k) => k.o[0] === o[0] && k.o[1] === o[1])
      : () => false;
    let yaniyor = false;
    for (const y of M.YANANLAR) {
      y.bas ??= simdi;
      if (gorunmez(y)) continue;
      const kale = kaleCizimi(y.o, gorus);
      const boy = kale?.s ?? kaleEkranBoy(gorus);
      const [px, py] = kale ? [kale.ax, kale.ay] : gorus.ekran(y.o);
      if (!gorunur(s, px, py, boy, 2 * boy)) continue;
      yaniyor = true;
      if (simdi - y.bas < ATES_MS)
        alevler(g, kale?.ciz ?? { x: px - boy / 2, w: boy, h: boy, alt: py + 0.38 * boy }, y.o);
      else dumanCiz(g, px, py - 0.35 * boy, boy, simdi + 997 * Math.abs(y.o[0]));
    }
    if (yaniyor) canlandir(CANLI_MS);
  },
};
