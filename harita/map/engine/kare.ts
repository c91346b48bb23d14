// The frame: whoever changes what the map shows asks for one, and requests are merged into one painting a display frame.
import { BV } from "../../core/bv";
import { type Kutu, sinirla } from "../dunya/koordinat";
import { canliAdlar, canliBayat, canliBekler, canliBos, canliBoya, canliBoz, canliKur, yavasBoz } from "./canli";
import { hemenBoyar } from "./canli-boyaci";
import { adim, boyut, hizDenetle, tuval } from "./cozunurluk";
import { durgunBirak, durgunBoya, durgunBoz, durgunSoldur } from "./durgun";
import { M } from "./ortak";
import type { Etiket, Ressam, Sahne } from "./ressam";
import { uykudaBirak, uyuyor } from "./uyku";

let ressamlar: readonly Ressam[] = [];
/** Those of a view by what they do; the same lists as long as the kind of view stays the same. */
function grupla(dunya: boolean) {
  const { temiz } = M.secenek;
  const hepsi = ressamlar.filter((r) => (dunya ? r.dunya : r.dunya !== "yalniz") && (r.temizde || temiz === null));
  const katman = (ad: Ressam["katman"]) => hepsi.filter((r) => r.katman === ad);
  return {
    ...{ dunya, temiz, ressamlar },
    ...{ zemin: katman("zemin"), durgun: katman("durgun"), canli: katman("canli"), sayfa: katman("sayfa") },
    hazirlanan: hepsi.filter((r) => r.hazirla),
    etiketli: hepsi.filter((r) => r.etiketle),
  };
}
let grup: ReturnType<typeof grupla> | undefined;
let bekleyen = 0;
/** The names that show are chosen for a view a little larger than the screen: while it moves, most frames only take them along. */
const AD_PAY = 40;
/** They may wait for a frame with less to do until the view has moved so much further. */
const AD_BEKLER = 1.5;
let adlanan = { z: 0, x: 0, y: 0, an: 0 };
/** What they say may also change by the clock alone. */
const AD_MS = 3000;
let adlarBayat = true;
/** This frame has chosen them anew. */
export let adlarYeni = false;
/** Where the world's zero lay in the last frame. */
let sonYer = [0, 0];
/** The next frame looks at everything: lists, ground, names, the frame's own signs. Others only paint what lives. */
let butun = true;
/** When everything was last looked at. What goes by the clock alone (a shield that ends) may show this much later. */
let butunAn = 0;
const BUTUN_MS = 1000;
/** The timer of a frame for what lives, and when it is due. */
let sonra: ReturnType<typeof setTimeout> | undefined;
let sonraAn = Number.POSITIVE_INFINITY;
/** Somebody wanted a frame under a window that covers the map: one is drawn when it closes. */
let ortuluBekler = false;
/** A list that the browser keeps: it is asked many times a second, and mostly empty. */
let tamlar: HTMLCollectionOf<Element> | undefined;
const ortulu = () =>
  (!tamlar || tamlar.length > 0 || !!document.getElementById("bvada")) &&
  !!document.querySelector("#bvada,.bvkat:not(.yanda)>.pen.tam");
/** When the last frame was asked for. */
export let istekAn = 0;
/** The texts of this frame, written by the label layer at its end. */
export const etiketler: Etiket[] = [];

/** The next frame, because a list, a picture or a choice has changed. What stands still is not painted again. */
export function kareIste(): void {
  butun = adlarBayat = true;
  yavasBoz();
  canlandir(0);
  if (dilek === undefined && !canliBos()) iste(); // the land need not wait for those who live on it
}
/** As often as armies take their steps: who lives moves together. */
export const CANLI_MS = 88;
/** What the drawers of this frame wish, as long as it is being painted. */
let dilek: number | undefined;
/** The next picture of what moves by itself, after so long. Drawers say it while they paint; the earliest wish counts. */
export function canlandir(ms: number): void {
  if (dilek !== undefined) {
    dilek = Math.min(dilek, ms);
    return;
  }
  const bekle = Math.max(ms, canliBekler());
  if (!bekle) {
    canliBoz();
    if (canliBos()) iste();
    return;
  }
  const an = performance.now() + bekle;
  if (an >= sonraAn) return;
  if (sonraAn < Number.POSITIVE_INFINITY) clearTimeout(sonra);
  sonraAn = an;
  sonra = setTimeout(() => {
    sonraAn = Number.POSITIVE_INFINITY;
    canliAdim();
  }, bekle);
}
/** What lives moves on. Where another thread paints it the page needs no display frame for that, which alone costs as much. */
function canliAdim(): void {
  if (canliBekler() > 0 || hemenBoyar() || bekleyen || document.hidden || uyuyor() || ortulu() || !canliBos())
    return canlandir(0);
  canliBoz();
  if (dileyerek(canliKare)) return;
  if (butun || M.gecis || !M.olcu.zeminTam) iste();
  else kareCiz(); // a look at everything, which mostly finds nothing to paint
}
/** The next frame, because the view has moved or land has come in. What was painted goes along. */
export function bakisIste(): void {
  butun = true;
  iste();
}
function iste(): void {
  if (bekleyen || uyuyor()) return;
  if (ortulu()) {
    ortuluBekler = true;
    return;
  }
  istekAn = performance.now();
  bekleyen = requestAnimationFrame(() => {
    bekleyen = 0;
    kareCiz();
  });
}
/**
 * When all that stands was last painted anew. What arrives soon after that shows together: fingers, and before them the curtain,
 * would wait for each of them.
 */
let hepsiAn = Number.NEGATIVE_INFINITY;
const HEPSI_ARA_MS = 500;
let toplanan: { solarak: boolean } | undefined;
function hepsiniCiz(solarak: boolean): void {
  const bekle = M.gecis ? 0 : hepsiAn + HEPSI_ARA_MS - performance.now();
  if (toplanan) toplanan.solarak ||= solarak;
  else if (bekle > 0) {
    toplanan = { solarak };
    setTimeout(() => {
      const hepsi = toplanan!;
      toplanan = undefined;
      if (hepsi.solarak) durgunSoldur();
      else durgunBoz();
      kareIste();
    }, bekle);
  } else if (solarak) durgunSoldur();
  else durgunBoz();
  kareIste();
}
/** Soon all is painted anew: something that stands on the map has changed. */
export const ciz = (): void => hepsiniCiz(false);
/** The same, and what is new fades in. */
export const cizSolarak = (): void => hepsiniCiz(true);
/** The same for what lies in one box of the world. */
export function bolgeCiz(kutu: Kutu): void {
  durgunBoz(kutu);
  bakisIste();
}
export const kareBekliyor = (): boolean => bekleyen > 0 || butun;
/** Does the map's picture still lack something that has changed already? */
export const cizimBekliyor = (): boolean => kareBekliyor() || !!toplanan;

const bildirilen = new Set<string>();
/** One broken drawer must not take the rest of the map with it; the staff hear of it once. */
function dene(r: Ressam, is: () => void): void {
  try {
    is();
  } catch (e) {
    if (bildirilen.has(r.ad)) return;
    bildirilen.add(r.ad);
    console.error(e);
    BV.taniGonder?.(`DINAMIKCIZ ${r.ad} ${String((e as Error)?.stack ?? e).slice(0, 400)}`);
  }
}

/** What the drawers wish while they paint is granted afterwards. */
function dileyerek<T>(is: () => T): T {
  dilek = Number.POSITIVE_INFINITY;
  try {
    return is();
  } finally {
    const ms = dilek;
    dilek = undefined;
    if (ms < Number.POSITIVE_INFINITY) canlandir(ms);
  }
}
/**
 * Draws the frame now. Only `kareIste` and the host's signal call it. One that was asked for before the map fell asleep comes as
 * soon as the page is seen again: too early.
 */
export function kareCiz(): void {
  if (!uyuyor()) dileyerek(boya);
}

let g: CanvasRenderingContext2D | undefined;
/** The view of this frame; undefined before the map is there. */
function bak() {
  const yeniBoy = boyut();
  const { gorus, kam, secenek } = M;
  if (!M.IL.length || !gorus.W || !gorus.H) return undefined;
  sinirla(gorus);
  // Through a copy of the camera: what is on its way to be moved by a finger stays exact.
  const bakis = gorus.oturt(adim());
  const dunya = bakis.dunyaMi();
  if (grup?.dunya !== dunya || grup.temiz !== secenek.temiz || grup.ressamlar !== ressamlar) grup = grupla(dunya);
  g ??= tuval().getContext("2d", { alpha: false })!;
  const s: Sahne = {
    g,
    gorus: bakis,
    d: bakis.dpr,
    zd: kam.z / bakis.dpr,
    simdi: performance.now(),
    x0: 0,
    y0: 0,
    x1: bakis.W,
    y1: bakis.H,
    etiket: (e) => etiketler.push(e),
  };
  const [x, y] = bakis.sifir();
  const pay = AD_PAY * bakis.dpr;
  const uzak = Math.max(Math.abs(x - adlanan.x), Math.abs(y - adlanan.y));
  if (yeniBoy || adlanan.z !== kam.z || uzak > (bakis.duz ? pay : 0) || s.simdi - adlanan.an > AD_MS) adlarBayat = true;
  return { s, grup, yeniBoy, x, y, pay, uzak };
}
/** Paints only what lives; false where there is more to do. */
function canliKare(bakilan = bak()): boolean {
  if (!bakilan) return true;
  const { s, grup, yeniBoy } = bakilan;
  const { olcu } = M;
  if (butun || yeniBoy || M.gecis || !olcu.zeminTam || s.simdi - butunAn >= BUTUN_MS) return false;
  if (canliBoya(s, grup.canli, dene) === "baska") adlarBayat = true;
  olcu.dinamik = olcu.kare = performance.now() - s.simdi;
  if (adlarBayat) return false;
  olcu.her++;
  olcu.tam++;
  return true;
}
function boya(): void {
  const bakilan = bak();
  if (!bakilan || canliKare(bakilan)) return;
  const { s, grup, x, y, pay, uzak } = bakilan;
  const { z } = M.kam;
  const { gorus: bakis, simdi: basi } = s;
  const { olcu } = M;
  etiketler.length = 0;
  butun = false;
  butunAn = basi;
  for (const r of grup.hazirlanan) dene(r, () => r.hazirla!(s));

  const durgunBasi = performance.now();
  const boyanan = durgunBoya(s, grup, dene);
  olcu.cizim = performance.now() - durgunBasi;
  if (boyanan === "hepsi") hepsiAn = basi;
  // The first picture of a level scales its figures: that is no sign of a slow phone.
  const olagan = boyanan === "hepsi" && !grup.dunya && !M.gecis && olcu.zeminKaro && !olcu.karoYapildi;
  if (basi - M.gorunurAn > 3000) hizDenetle(olcu.cizim, olagan);

  const canliBasi = performance.now();
  // Land, what lives, names: while the view moves each has its own frame, and all of them fit.
  const kayar = boyanan !== "hepsi" && adlanan.z === z && (x !== sonYer[0] || y !== sonYer[1]);
  sonYer = [x, y];
  const canli = canliBoya(s, grup.canli, dene, kayar && boyanan === "parca");
  if (canli === "baska") adlarBayat = true;
  olcu.dinamik = performance.now() - canliBasi;
  adlarYeni = adlarBayat && !(kayar && uzak < AD_BEKLER * pay && (boyanan === "parca" || canli !== "durur"));
  if (adlarYeni) {
    const p = AD_BEKLER * pay;
    const genis = { ...s, x0: -p, y0: -p, x1: bakis.W + p, y1: bakis.H + p };
    canliAdlar(s);
    for (const r of grup.etiketli) dene(r, () => r.etiketle!(genis));
    adlanan = { z, x, y, an: basi };
    adlarBayat = false;
  }
  olcu.kare = performance.now() - basi;
  olcu.her++;
  if (olcu.zeminTam) olcu.tam++;
  for (const r of grup.sayfa) if (r.ciz) dene(r, () => r.ciz!(s));
  if (adlarBayat) bakisIste();
  if (canliBayat()) canlandir(0);
}

export function kareKur(liste: readonly Ressam[]): void {
  uykudaBirak(durgunBirak, ciz);
  ressamlar = liste;
  canliKur(canliAdim);
  tamlar = document.getElementsByClassName("tam");
  new MutationObserver(() => {
    if (!ortuluBekler || ortulu()) return;
    ortuluBekler = false;
    M.gorunurAn = performance.now();
    ciz();
  }).observe(document.body, { childList: true });
}
