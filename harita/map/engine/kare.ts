// The frame: whoever changes what the map shows asks for one, and requests are merged into one painting a display frame.
import { BV } from "../../core/bv";
import { type Kutu, sinirla } from "../dunya/koordinat";
import { canliBekler, canliBoya, canliBoz } from "./canli";
import { adim, boyut, hizDenetle, tuval } from "./cozunurluk";
import { durgunBoya, durgunBoz, durgunSoldur } from "./durgun";
import { M } from "./ortak";
import type { Etiket, Ressam, Sahne } from "./ressam";

let ressamlar: readonly Ressam[] = [];
let bekleyen = 0;
/** The timer of a frame for what lives. */
let sonra: ReturnType<typeof setTimeout> | undefined;
/** Somebody wanted a frame under a window that covers the map: one is drawn when it closes. */
let ortuluBekler = false;
const ortulu = () => !!document.querySelector("#bvada,.bvkat:not(.yanda)>.pen.tam");
/** When the last frame was asked for. */
export let istekAn = 0;
/** The texts of this frame, written by the label layer at its end. */
export const etiketler: Etiket[] = [];

/** The next frame, for what moves by itself. What stands still is not painted again. */
export function kareIste(): void {
  canliBoz();
  const bekle = canliBekler();
  if (!bekle) return bakisIste();
  sonra ??= setTimeout(() => {
    sonra = undefined;
    bakisIste();
  }, bekle);
}
/** The next frame, because the view has moved or land has come in. What was painted goes along. */
export function bakisIste(): void {
  if (bekleyen) return;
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
/** The next frame, painted anew: something that stands on the map has changed. */
export function ciz(): void {
  durgunBoz();
  kareIste();
}
/** The same, and what is new fades in. */
export function cizSolarak(): void {
  durgunSoldur();
  kareIste();
}
/** The same for what lies in one box of the world. */
export function bolgeCiz(kutu: Kutu): void {
  durgunBoz(kutu);
  bakisIste();
}
export const kareBekliyor = (): boolean => bekleyen > 0 || sonra !== undefined;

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

/** Draws the frame now. Only `kareIste` and the host's signal call it. */
export function kareCiz(): void {
  const basi = performance.now();
  boyut();
  const { gorus, kam, olcu, secenek } = M;
  if (!M.IL.length || !gorus.W || !gorus.H) return;
  sinirla(gorus);
  // Through a copy of the camera: what is on its way to be moved by a finger stays exact.
  const bakis = gorus.oturt(adim());
  const dunya = bakis.dunyaMi();
  const gorunen = ressamlar.filter(
    (r) => (dunya ? r.dunya : r.dunya !== "yalniz") && (r.temizde || secenek.temiz === null),
  );
  const g = tuval().getContext("2d", { alpha: false })!;
  const s: Sahne = {
    g,
    gorus: bakis,
    d: bakis.dpr,
    zd: kam.z / bakis.dpr,
    simdi: basi,
    x0: 0,
    y0: 0,
    x1: bakis.W,
    y1: bakis.H,
    etiket: (e) => etiketler.push(e),
  };
  etiketler.length = 0;
  for (const r of gorunen) if (r.hazirla) dene(r, () => r.hazirla!(s));

  const durgunBasi = performance.now();
  const butun = durgunBoya(
    s,
    gorunen.filter((r) => r.katman === "zemin"),
    gorunen.filter((r) => r.katman === "durgun"),
    dene,
  );
  olcu.cizim = performance.now() - durgunBasi;
  // The first picture of a level scales its figures: that is no sign of a slow phone.
  const olagan = butun && !dunya && !M.gecis && olcu.zeminKaro && !olcu.karoYapildi;
  if (basi - M.gorunurAn > 3000) hizDenetle(olcu.cizim, olagan);

  const canliBasi = performance.now();
  canliBoya(
    s,
    gorunen.filter((r) => r.katman === "canli"),
    dene,
  );
  olcu.dinamik = performance.now() - canliBasi;
  for (const r of gorunen) if (r.etiketle) dene(r, () => r.etiketle!(s));
  olcu.kare = performance.now() - basi;
  olcu.her++;
  if (olcu.zeminTam) olcu.tam++;
  for (const r of gorunen) if (r.katman === "sayfa" && r.ciz) dene(r, () => r.ciz!(s));
}

export function kareKur(liste: readonly Ressam[]): void {
  ressamlar = liste;
  new MutationObserver(() => {
    if (!ortuluBekler || ortulu()) return;
    ortuluBekler = false;
    M.gorunurAn = performance.now();
    ciz();
  }).observe(document.body, { childList: true });
}
