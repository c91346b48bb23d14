// The living layer: what moves by itself, on a surface of its own above the land. It moves slowly, the view quickly: while only
// the view moves, the page's compositor moves the layer's last picture, and most frames paint nothing of it. Whoever lives
// asks for a frame when he wants to move on. Another thread paints it (`canli-boyaci.ts`): a picture shows a moment after it was
// drawn, and lies where the land is by then.

import { arasi } from "../../core/yardimci";
import { canliBaslat } from "./canli-basla";
import { boyaciGitsin, boyaciHazir, boyaciKur, boyat, hemenBoyar, kalem, tuvaller, ulasti } from "./canli-boyaci";
import { pencere, tuval } from "./cozunurluk";
import type { Kalem } from "./kalem";
import { M } from "./ortak";
import type { Etiket, Ressam, Sahne } from "./ressam";
import { tuvalSil } from "./yuzey";

/** The layer reaches so far beyond the screen, in window pixels: the view can move as far before it is painted anew. */
const PAY = 48;
/** A view that has not moved for so long needs less, and the layer and its copies take less memory. */
const [DURGUN_PAY, DURGUN_MS] = [12, 4000];
let kaydi = Number.NEGATIVE_INFINITY;
const payi = (dpr: number): number => Math.round(dpr * (performance.now() - kaydi > DURGUN_MS ? DURGUN_PAY : PAY));

/** A view: its zoom, and the pixel of the world's zero. */
interface Yer {
  z: number;
  x: number;
  y: number;
}
const uzaklik = (a: Yer, b: Yer): number => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y));

/** The last painting: its view, where its canvas lies, what was drawn, and the names that belong to it. */
let duran: (Yer & { yuz: Yuz; liste: readonly Ressam[]; etiketler: Etiket[] }) | null = null;
/** Somebody has moved on since. */
let bayat = true;
/** It goes together with something that the compositor does not move along. */
let bagli = false;
/** The last painting is still being painted; whoever wants the next one waits for it. */
let boyaniyor = false;
let bekleyenVar = false;
let haber: () => void = () => {};
/** Walkers and creatures take their steps more slowly than this: in between only the view moves. */
const ARA_MS = 62;
/** While the land runs by, so many window pixels a frame and more, nobody sees single steps. */
const KAYAN_PX = 3;
const KAYAN_MS = 250;
let kayar = false;
/** When it was painted last. */
let boyandi = Number.NEGATIVE_INFINITY;
export const sonBoyama = (): number => boyandi;
/** Milliseconds until what lives may move on. */
export const canliBekler = (): number =>
  bagli ? 0 : Math.max(0, boyandi + (kayar ? KAYAN_MS : ARA_MS) - performance.now());
/** Whoever has been painting for so long will not answer any more. */
const KAYIP_MS = 4000;
/** The canvases keep what they show. */
let durdu = false;
/** Can it be painted now? Otherwise `canliKur`'s caller hears when it can. */
export function canliBos(): boolean {
  if (!durdu && boyaciHazir() && (!boyaniyor || performance.now() - ulasti > KAYIP_MS)) return true;
  bekleyenVar = true;
  return false;
}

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

let kutu: HTMLElement | undefined;
/** The layer's place in the page; elements above the armies go behind it. */
export function canliTuval(): HTMLElement {
  if (!kutu) {
    kutu = document.createElement("div");
    kutu.id = "canli";
    tuval().after(kutu);
  }
  return kutu;
}
/** `olur` is called when a painting that had to wait can begin. */
export function canliKur(olur: () => void): void {
  haber = olur;
  tuvalleriKoy();
}
function tuvalleriKoy(): void {
  boyaciKur(() => {
    tuvallerYeni();
    haber();
  });
  tuvallerYeni();
}
/** The canvases are others now, and empty. */
function tuvallerYeni(): void {
  canliTuval().replaceChildren(...(kalan ? [kalan.c] : []), ...tuvaller);
  yuzler.length = 0;
  if (!kalan) duran = null; // else its names still belong to what shows
  boyaniyor = false;
  yavasBoz();
}

/** What the canvases show, and which of them the page shows. */
interface Yuz extends Yer {
  W: number;
  H: number;
  /** Margin in its own pixels, and pixels of the window for each of them. */
  pay: number;
  oran: readonly [x: number, y: number];
}
const yuzler: (Yuz | undefined)[] = [];
let on = 0;
/** Since when the page has shown that one; after so long the other gives its memory back. */
let degisti = 0;
const KUCUL_MS = 3000;
/** A copy of what showed last, while its painter is away and until the next one has painted. */
let kalan: { c: HTMLCanvasElement; yuz: Yuz } | undefined;
/** Brings a canvas to where its land lies in this view. */
function tasi(c: HTMLCanvasElement, { z, x, y, oran }: Yuz, simdi: Yer): void {
  const r = simdi.z / z;
  const [kx, ky] = [(simdi.x - r * x) * oran[0], (simdi.y - r * y) * oran[1]];
  const yeri = kx || ky || r !== 1 ? `translate(${kx}px,${ky}px) scale(${r})` : "none";
  if (c.style.transform !== yeri) c.style.transform = yeri;
}
/** Shows one of the two canvases, and hides the other one. */
function yerlestir(simdi: Yer): void {
  if (kalan) tasi(kalan.c, kalan.yuz, simdi);
  for (const [no, c] of tuvaller.entries()) {
    const yuz = yuzler[no];
    if (!yuz) continue;
    if (no === on) tasi(c, yuz, simdi);
    else if (c.style.transform) c.style.transform = "";
  }
}
/** A canvas shows another part of the window than before. */
function boyutla(c: HTMLCanvasElement, { W, H, pay, oran }: Yuz): void {
  const [ox, oy] = [pay * oran[0], pay * oran[1]];
  Object.assign(c.style, {
    left: `${-ox}px`,
    top: `${-oy}px`,
    width: `${(W + 2 * pay) * oran[0]}px`,
    height: `${(H + 2 * pay) * oran[1]}px`,
    transformOrigin: `${ox}px ${oy}px`,
  });
}

/**
 * Nothing is painted until `canliSurdur`. The painter goes, and all that he has; a copy of his last picture goes on showing: not
 * every browser still has what a worker painted when a hidden page is shown again.
 */
export function canliDurdur(): void {
  durdu = true;
  if (hemenBoyar()) return;
  const yuz = yuzler[on];
  // Who left during a flight would see it blown up.
  if (yuz && Math.abs(yuz.z / M.kam.z - 1) < 0.01) {
    const c = document.createElement("canvas");
    Object.assign(c, { width: yuz.W + 2 * yuz.pay, height: yuz.H + 2 * yuz.pay });
    c.getContext("2d")!.drawImage(tuvaller[on]!, 0, 0);
    boyutla(c, yuz);
    kalan = { c, yuz };
  }
  boyaciGitsin();
  tuvallerYeni();
  yerlestir(sonYer);
}
/** There is a painter again, who can be given pictures. */
export function boyaciGelsin(): void {
  if (boyaciHazir()) return;
  canliBaslat();
  tuvalleriKoy();
}
export function canliSurdur(): void {
  durdu = false;
  canliBoz();
  yavasBoz();
  haber();
}

type Dene = (r: Ressam, is: () => void) => void;
/** Paints on a surface whose corner lies at `kose` in this view. */
function listeBoya(
  ressamlar: readonly Ressam[],
  s: Sahne,
  kose: readonly [x: number, y: number],
  en: number,
  boy: number,
  dene: Dene,
): void {
  const g: Kalem = kalem;
  const sahne = { ...s, g, x0: kose[0], y0: kose[1], x1: kose[0] + en, y1: kose[1] + boy };
  for (const r of ressamlar) {
    if (!r.ciz || !!r.yavas !== !!s.yavas) continue;
    const { derinlik } = kalem;
    g.save();
    g.translate(-kose[0], -kose[1]);
    g.lineJoin = g.lineCap = "round";
    dene(r, () => r.ciz!(sahne));
    while (kalem.derinlik > derinlik) g.restore(); // also what a broken drawer has left
  }
}

/**
 * What hardly moves is drawn for a part that reaches twice as far beyond the screen, and painted again from the same record until
 * it is out of date. When it was drawn, where it lies, and the view of that moment.
 */
const yavas = { an: 0, pay: 0, yer: { z: 0, x: 0, y: 0 }, bakis: { z: 0, x: 0, y: 0 } };
const YAVAS_MS = 950;

/**
 * The view for which a new surface is laid out: as far ahead as it has moved since the last painting, because it goes on while
 * this one is painted. A finger may turn round and needs room on both sides; a view that follows somebody does not.
 */
function ondekiYer(simdi: Yer, pay: number): Yer {
  if (duran?.z !== simdi.z) return simdi;
  const ileri = (k: "x" | "y") => simdi[k] + Math.round(arasi(simdi[k] - duran![k], -pay, pay));
  return { z: simdi.z, x: ileri("x"), y: ileri("y") };
}

function boya(
  s: Sahne,
  simdi: Yer,
  ressamlar: readonly Ressam[],
  dene: Dene,
  izlenir: boolean,
): NonNullable<typeof duran> {
  const { W, H, dpr, duz } = s.gorus;
  const pay = payi(dpr);
  const eski = yuzler[on];
  // Where the view has hardly moved its picture is painted over; another view gets the other canvas, which shows when it is done.
  const kalir =
    eski?.z === simdi.z &&
    eski.W === W &&
    eski.H === H &&
    eski.pay === pay &&
    uzaklik(eski, simdi) <= (duz ? pay / 2 : 0);
  const no = kalir || hemenBoyar() ? on : 1 - on;
  const yer0 = duz ? ondekiYer(simdi, izlenir ? pay : pay / 2) : simdi;
  const yuz: Yuz = kalir ? eski : { ...yer0, W, H, pay, oran: [pencere.en / W, pencere.boy / H] };
  const kose = (p: number) => [Math.round(simdi.x - yuz.x) - p, Math.round(simdi.y - yuz.y) - p] as const;

  const { yer } = yavas;
  const uyar = yavas.pay === pay && yer.z === yuz.z && uzaklik(yer, yuz) <= (duz ? pay : 0);
  if (!uyar || boyandi - yavas.an > YAVAS_MS) {
    Object.assign(yavas, { an: boyandi, pay, yer: { z: yuz.z, x: yuz.x, y: yuz.y }, bakis: simdi });
    const [en, boy] = [W + 4 * pay, H + 4 * pay];
    kalem.duranBasla();
    listeBoya(ressamlar, { ...s, yavas: true }, kose(2 * pay), en, boy, dene);
  }
  if (no === on && yuzler[1 - on] && boyandi - degisti > KUCUL_MS) {
    yuzler[1 - on] = undefined;
    kalem.yuzey(1 - on, 1, 1);
  }
  const [en, boy] = [W + 2 * pay, H + 2 * pay];
  kalem.yuzey(no, en, boy);
  const etiketler: Etiket[] = [];
  const kay = [Math.round(simdi.x - yavas.bakis.x), Math.round(simdi.y - yavas.bakis.y)] as const;
  const sahne = { ...s, kay, etiket: (e: Etiket) => etiketler.push(e) };
  const sira = ressamlar.findLastIndex((r) => r.yavas) + 1;
  listeBoya(ressamlar.slice(0, sira), sahne, kose(pay), en, boy, dene);
  kalem.duranCiz(Math.round(yuz.x - yavas.yer.x) - pay, Math.round(yuz.y - yavas.yer.y) - pay);
  listeBoya(ressamlar.slice(sira), sahne, kose(pay), en, boy, dene);

  boyaniyor = true;
  boyat(no !== on, () => {
    boyaniyor = false;
    if (yuzler[no] !== yuz) {
      yuzler[no] = yuz;
      boyutla(tuvaller[no]!, yuz);
      on = no;
      degisti = performance.now();
      if (kalan) tuvalSil(kalan.c);
      kalan = undefined;
      yerlestir(sonYer);
    }
    if (!bekleyenVar) return;
    bekleyenVar = false;
    haber();
  });
  return { ...simdi, yuz, liste: ressamlar, etiketler };
}

/** The view of the last frame. */
let sonYer: Yer = { z: 1, x: 0, y: 0 };
/** The same name on the same spot of the land, in a view that has moved by (dx, dy). */
const ayni = (a: Etiket, b: Etiket | undefined, dx: number, dy: number): boolean =>
  !!b &&
  Math.abs(a.x - b.x - dx) < 0.5 &&
  Math.abs(a.y - b.y - dy) < 0.5 &&
  (Object.keys(a) as (keyof Etiket)[]).every((k) => k === "x" || k === "y" || a[k] === b[k]);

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
  const { kam, duz, dpr } = s.gorus;
  const [x, y] = s.gorus.sifir();
  const yer = { z: kam.z, x, y };
  const uzak = uzaklik(sonYer, yer);
  kayar = uzak >= KAYAN_PX * dpr;
  if (uzak || sonYer.z !== yer.z) kaydi = performance.now();
  sonYer = yer;
  const eski = duran;
  // The last painting still covers the window.
  const uyar = duz && eski?.z === kam.z && eski.liste === ressamlar && uzaklik(eski.yuz, sonYer) <= eski.yuz.pay;
  const yeter = uyar && !bagli && !M.gecis && (!bayat || ertele || canliBekler() > 0);
  if (yeter || !canliBos()) {
    yerlestir(sonYer);
    return "durur";
  }
  const izlenir = bagli;
  bayat = bagli = false;
  boyandi = performance.now();
  duran = boya(s, sonYer, ressamlar, dene, izlenir);
  const { etiketler } = duran;
  yerlestir(sonYer);
  const ayniMi =
    eski?.z === kam.z &&
    eski.etiketler.length === etiketler.length &&
    etiketler.every((e, i) => ayni(e, eski.etiketler[i], x - eski.x, y - eski.y));
  return ayniMi ? "ayni" : "baska";
}

/** The names of the last painting. */
export function canliAdlar(s: Sahne): void {
  if (!duran) return;
  const r = sonYer.z / duran.z;
  const [x, y] = [sonYer.x - r * duran.x, sonYer.y - r * duran.y];
  for (const e of duran.etiketler) s.etiket(x || y || r !== 1 ? { ...e, x: r * e.x + x, y: r * e.y + y } : e);
}

/** The layer as it shows now, for a copy of the map's picture. */
export function canliKopyala(hedef: CanvasRenderingContext2D): void {
  const yuz = yuzler[on];
  if (!yuz) return;
  const r = sonYer.z / yuz.z;
  const { width, height } = tuvaller[on]!;
  hedef.drawImage(
    tuvaller[on]!,
    sonYer.x - r * yuz.x - r * yuz.pay,
    sonYer.y - r * yuz.y - r * yuz.pay,
    r * width,
    r * height,
  );
}
