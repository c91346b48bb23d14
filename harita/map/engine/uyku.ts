// Nobody sees the map: it lies behind another app, or behind another screen of the game. A phone ends first what takes most, and
// whoever comes back would wait for the whole map again. So whatever can be made again goes until somebody looks; the picture
// that he left stays where it is.
import { gorunur } from "../../core/gorunur";
import { baslat } from "../../shell/baslat";
import { pikselden } from "./yuzey";

/** Whoever only reads a message is back by then, and finds all as it was: the second look at a hidden map counts. */
const BAK_MS = 3000;
let gizli = 0;
let uyur = false;
let uyaniyor = false;
/** The browser is about to keep the page as it is: nothing that takes time would be finished. */
let donar = false;
export const donuyor = (): boolean => donar;
/** Nothing is painted meanwhile. */
export const uyuyor = (): boolean => uyur;

/** A graphics chip takes back what it was given back with the work that follows, and nobody gives it any here. */
const ISLER = 3;
function cipiDurt(): void {
  if (typeof OffscreenCanvas === "undefined") return;
  const resim = pikselden({ en: 512, veri: new ArrayBuffer(4 * 512 * 512) });
  if ("close" in resim) resim.close();
}

const uyuyanlar: { uyut: () => void; uyandir?: () => void }[] = [];
/** `uyandir` is called when the map is painted again. */
export function uykudaBirak(uyut: () => void, uyandir?: () => void): void {
  uyuyanlar.push({ uyut, uyandir });
}
const kosullar: (() => boolean)[] = [];
/** The map falls asleep only when this is true: whoever comes back to an unfinished one would wait for all that it needs. */
export const uykuKosulu = (kosul: () => boolean): unknown => kosullar.push(kosul);
/** After so many looks it does anyway. */
const EN_COK_BAKIS = 10;
let alinacak: (() => Promise<unknown>)[] = [];
/** For whoever lets something go without which nothing can be painted: it is brought back before that. */
export const uyaninca = (al: () => Promise<unknown>): unknown => alinacak.push(al);
function uyu(): void {
  if (uyur) return;
  uyur = true;
  baslat(uyuyanlar.map((u) => u.uyut));
}
async function uyan(olmadi: () => void): Promise<void> {
  if (!gorunur()) return;
  gizli = 0;
  if (!uyur || uyaniyor) return;
  uyaniyor = true;
  const alinan = alinacak;
  alinacak = [];
  try {
    await Promise.all(alinan.map((al) => al()));
  } catch {
    return olmadi();
  }
  uyur = uyaniyor = false;
  baslat(uyuyanlar.flatMap((u) => u.uyandir ?? []));
}
/** `olmadi`: something could not be brought back, and the map can't be painted. */
export function uykuKur(olmadi: () => void): void {
  const geldi = () => void uyan(olmadi);
  setInterval(() => {
    gizli = gorunur() ? 0 : gizli + 1;
    if (uyur && gizli < 3 + ISLER) cipiDurt();
    if (!gizli || uyur || document.getElementById("bvperde")) return;
    const tamam = kosullar.every((k) => k()); // asked from the first look on: some see to it
    if (gizli >= (tamam ? 2 : EN_COK_BAKIS)) uyu();
  }, BAK_MS);
  document.addEventListener("visibilitychange", geldi);
  // Browsers keep pages that were left, for the back key: whoever goes to and fro between castle and map had a map for each time.
  addEventListener("pagehide", (o) => {
    donar = o.persisted;
    if (donar) uyu();
    donar = false;
  });
  addEventListener("pageshow", geldi);
}
