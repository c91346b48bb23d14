// The living layer: what moves by itself, on a surface of its own above the land. It moves slowly, the view quickly: while only
// the view moves, the page's compositor moves the layer's last picture, and most frames paint nothing of it. Whoever lives
// asks for a frame when he wants to move on.

import type { Gorus } from "../dunya/koordinat";
import { pencere, tuval } from "./cozunurluk";
import { M } from "./ortak";
import type { Etiket, Ressam, Sahne } from "./ressam";
import { yuzeyAc } from "./yuzey";

/** The layer reaches so far beyond the screen, in window pixels: the view can move as far before it is painted anew. */
const PAY = 48;

/** The last painting: zoom, pixel of the world's zero, what was drawn, and the names that belong to it. */
interface Duran {
  z: number;
  x: number;
  y: number;
  liste: readonly Ressam[];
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

export const canliBayat = (): boolean => bayat;
export function canliBoz(): void {
  bayat = true;
}
/** What hardly moves has changed, too. */
export function yavasBoz(): void {
  yavas.an = Number.NEGATIVE_INFINITY;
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
/**
 * What hardly moves lies on a surface of its own that reaches twice as far beyond the screen: each painting of the layer begins
 * with a copy of it. When it was painted, and the view of that moment.
 */
const yavas = { g: undefined as CanvasRenderingContext2D | undefined, an: 0, z: 0, x: 0, y: 0 };
const YAVAS_MS = 950;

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
function kayma(
  { kam, duz }: Gorus,
  [x, y]: readonly [number, number],
  liste: readonly Ressam[],
): [number, number] | null {
  if (!duran || !duz || duran.z !== kam.z || duran.liste !== liste) return null;
  const [dx, dy] = [Math.round(x - duran.x), Math.round(y - duran.y)];
  return Math.max(Math.abs(dx), Math.abs(dy)) <= pay ? [dx, dy] : null;
}

/** The same name on the same spot of the land, in a view that has moved by (dx, dy). */
const ayni = (a: Etiket, b: Etiket | undefined, dx: number, dy: number): boolean =>
  !!b &&
  Math.abs(a.x - b.x - dx) < 0.5 &&
  Math.abs(a.y - b.y - dy) < 0.5 &&
  (Object.keys(a) as (keyof Etiket)[]).every((k) => k === "x" || k === "y" || a[k] === b[k]);

type Dene = (r: Ressam, is: () => void) => void;
function listeBoya(g: CanvasRenderingContext2D, ressamlar: readonly Ressam[], s: Sahne, pay: number, dene: Dene): void {
  const sahne = { ...s, g, x0: -pay, y0: -pay, x1: s.gorus.W + pay, y1: s.gorus.H + pay };
  for (const r of ressamlar) {
    if (!r.ciz || !!r.yavas !== !!s.yavas) continue;
    g.save();
    g.translate(pay, pay);
    g.lineJoin = g.lineCap = "round";
    dene(r, () => r.ciz!(sahne));
    g.restore();
  }
}
/** Begins a painting with what hardly moves; how far the view has moved since that was painted. */
function yavasKoy(c: CanvasRenderingContext2D, s: Sahne, ressamlar: readonly Ressam[], dene: Dene): [number, number] {
  const { W, H, kam, duz } = s.gorus;
  const [en, boy] = [W + 4 * pay, H + 4 * pay];
  if (yavas.g?.canvas.width !== en || yavas.g.canvas.height !== boy) {
    yavas.g = yuzeyAc(en, boy) as CanvasRenderingContext2D;
    yavas.an = Number.NEGATIVE_INFINITY;
  }
  const [x, y] = s.gorus.sifir();
  let kay: [number, number] = [Math.round(x - yavas.x), Math.round(y - yavas.y)];
  const uzak = Math.max(Math.abs(x - yavas.x), Math.abs(y - yavas.y));
  if (boyandi - yavas.an > YAVAS_MS || yavas.z !== kam.z || uzak > (duz ? pay : 0)) {
    Object.assign(yavas, { an: boyandi, z: kam.z, x, y });
    kay = [0, 0];
    yavas.g.clearRect(0, 0, en, boy);
    listeBoya(yavas.g, ressamlar, { ...s, yavas: true }, 2 * pay, dene);
  }
  c.globalCompositeOperation = "copy";
  c.drawImage(yavas.g.canvas, kay[0] - pay, kay[1] - pay);
  c.globalCompositeOperation = "source-over";
  return kay;
}

/**
 * Brings the layer up to date. With `ertele` what has only moved on by itself waits for the next frame. Tells whether it was painted,
 * and whether its names are then where they were on the land.
 */
export function canliBoya(
  s: Sahne,
  ressamlar: readonly Ressam[],
  dene: Dene,
  ertele = false,
): "durur" | "ayni" | "baska" {
  const { gorus } = s;
  boyutla(gorus);
  const [x, y] = gorus.sifir();
  const kalir = !bayat || ertele || canliBekler() > 0;
  const kaymis = kalir && !bagli && !M.gecis ? kayma(gorus, [x, y], ressamlar) : null;
  yer = kaymis ?? [0, 0];
  const eski = duran;
  if (!kaymis) {
    bayat = bagli = false;
    boyandi = performance.now();
    const etiketler: Etiket[] = [];
    const kay = yavasKoy(g!, s, ressamlar, dene);
    listeBoya(g!, ressamlar, { ...s, kay, etiket: (e) => etiketler.push(e) }, pay, dene);
    duran = { z: gorus.kam.z, x, y, liste: ressamlar, etiketler };
  }
  const [dx, dy] = yer;
  const tasi = dx || dy ? `translate(${dx * oran[0]}px,${dy * oran[1]}px)` : "";
  if (g!.canvas.style.transform !== tasi) g!.canvas.style.transform = tasi;
  if (!duran || eski === duran) return "durur";
  const { etiketler } = duran;
  const ayniMi =
    eski?.z === gorus.kam.z &&
    eski.etiketler.length === etiketler.length &&
    etiketler.every((e, i) => ayni(e, eski.etiketler[i], x - eski.x, y - eski.y));
  return ayniMi ? "ayni" : "baska";
}

/** The names of the last painting. */
export function canliAdlar(s: Sahne): void {
  const [x, y] = yer;
  for (const e of duran?.etiketler ?? []) s.etiket(x || y ? { ...e, x: e.x + x, y: e.y + y } : e);
}

/** The layer as it shows now, for a copy of the map's picture. */
export function canliKopyala(hedef: CanvasRenderingContext2D): void {
  if (g && duran) hedef.drawImage(g.canvas, yer[0] - pay, yer[1] - pay);
}
