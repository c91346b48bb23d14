// The living layer: what moves by itself, on a surface of its own above the land. It moves slowly, the view quickly: while only
// the view moves, the page's compositor moves the layer's last picture, and most frames paint nothing of it. Whoever lives
// asks for a frame when he wants to move on.

import type { Gorus } from "../dunya/koordinat";
import { pencere, tuval } from "./cozunurluk";
import { M } from "./ortak";
import type { Etiket, Ressam, Sahne } from "./ressam";

/** The layer reaches so far beyond the screen, in window pixels: the view can move as far before it is painted anew. */
const PAY = 48;

/** The last painting: zoom, pixel of the world's zero, what was drawn, and the names that belong to it. */
interface Duran {
  z: number;
  x: number;
  y: number;
  liste: string;
  etiketler: Etiket[];
}
let duran: Duran | null = null;
/** Somebody has moved on since. */
let bayat = true;
/** It goes together with something that the compositor does not move along. */
let bagli = false;
/** Walkers and creatures take their steps more slowly than this: in between only the view moves. */
const ARA_MS = 62;
/** When it was painted last. */
let boyandi = Number.NEGATIVE_INFINITY;
/** Milliseconds until what lives may move on. */
export const canliBekler = (): number => (bagli ? 0 : Math.max(0, boyandi + ARA_MS - performance.now()));

export function canliBoz(): void {
  bayat = true;
}
/**
 * Every frame is painted as long as this is called: a picture continues in an element of the page, follows a finger, stays in the
 * middle of a view that moves, or shows a fight.
 */
export function herKareCiz(): void {
  bagli = true;
}

let g: CanvasRenderingContext2D | undefined;
/** The layer's own surface; elements above the armies go behind it in the page. */
export function canliTuval(): HTMLCanvasElement {
  if (!g) {
    const c = document.createElement("canvas");
    c.id = "canli";
    tuval().after(c);
    g = c.getContext("2d")!;
  }
  return g.canvas;
}
/** Where the last painting lies now. */
let yer: readonly [x: number, y: number] = [0, 0];
/** Margin of the layer in pixels of the surface, and pixels of the window for each of them. */
let pay = 0;
let oran: [x: number, y: number] = [1, 1];
function boyutla({ W, H, dpr }: Gorus): void {
  const c = canliTuval();
  pay = Math.round(PAY * dpr);
  const [en, boy] = [W + 2 * pay, H + 2 * pay];
  const yeni = [pencere.en / W, pencere.boy / H] as typeof oran;
  if (c.width === en && c.height === boy && yeni[0] === oran[0] && yeni[1] === oran[1]) return;
  oran = yeni;
  c.width = en;
  c.height = boy;
  const [ox, oy] = [pay * oran[0], pay * oran[1]];
  Object.assign(c.style, {
    left: `${-ox}px`,
    top: `${-oy}px`,
    width: `${en * oran[0]}px`,
    height: `${boy * oran[1]}px`,
    transformOrigin: `${ox}px ${oy}px`,
  });
  duran = null;
}

/** Where the last painting lies in this view; null when it doesn't fit any more. */
function kayma({ kam, duz }: Gorus, [x, y]: readonly [number, number], liste: string): [number, number] | null {
  if (!duran || !duz || duran.z !== kam.z || duran.liste !== liste) return null;
  const [dx, dy] = [Math.round(x - duran.x), Math.round(y - duran.y)];
  return Math.max(Math.abs(dx), Math.abs(dy)) <= pay ? [dx, dy] : null;
}

export function canliBoya(s: Sahne, ressamlar: readonly Ressam[], dene: (r: Ressam, is: () => void) => void): void {
  const { gorus } = s;
  boyutla(gorus);
  const sifir = gorus.sifir();
  const liste = ressamlar.map((r) => r.ad).join();
  const kaymis = (bayat && !canliBekler()) || bagli || M.gecis ? null : kayma(gorus, sifir, liste);
  yer = kaymis ?? [0, 0];
  if (!kaymis) {
    bayat = bagli = false;
    boyandi = performance.now();
    const etiketler: Etiket[] = [];
    duran = { z: gorus.kam.z, x: sifir[0], y: sifir[1], liste, etiketler };
    const c = g!;
    c.clearRect(0, 0, c.canvas.width, c.canvas.height);
    const sahne: Sahne = {
      ...s,
      g: c,
      x0: -pay,
      y0: -pay,
      x1: gorus.W + pay,
      y1: gorus.H + pay,
      etiket: (e) => etiketler.push(e),
    };
    for (const r of ressamlar) {
      if (!r.ciz) continue;
      c.save();
      c.translate(pay, pay);
      c.lineJoin = c.lineCap = "round";
      dene(r, () => r.ciz!(sahne));
      c.restore();
    }
  }
  const [dx, dy] = yer;
  const tasi = dx || dy ? `translate(${dx * oran[0]}px,${dy * oran[1]}px)` : "";
  if (g!.canvas.style.transform !== tasi) g!.canvas.style.transform = tasi;
  for (const e of duran!.etiketler) s.etiket(dx || dy ? { ...e, x: e.x + dx, y: e.y + dy } : e);
}

/** The layer as it shows now, for a copy of the map's picture. */
export function canliKopyala(hedef: CanvasRenderingContext2D): void {
  if (g && duran) hedef.drawImage(g.canvas, yer[0] - pay, yer[1] - pay);
}
