// Nobody sees the map: it lies behind another app, or behind another screen of the game. A phone ends first what takes most, and
// whoever comes back would wait for the whole map again. So whatever can be made again goes until somebody looks; the picture
// that he left stays where it is.
import { gorunur } from "../../core/gorunur";
import { pikselden } from "./yuzey";

/** Whoever only reads a message is back by then, and finds all as it was: the second look at a hidden map counts. */
const BAK_MS = 3000;
let gizli = 0;
let uyur = false;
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
/** `uyandir` is called before anything is painted again. */
export function uykudaBirak(uyut: () => void, uyandir?: () => void): void {
  uyuyanlar.push({ uyut, uyandir });
}
function uyu(): void {
  if (uyur) return;
  uyur = true;
  for (const u of uyuyanlar) u.uyut();
}
function uyan(): void {
  if (!gorunur()) return;
  gizli = 0;
  if (!uyur) return;
  uyur = false;
  for (const u of uyuyanlar) u.uyandir?.();
}
export function uykuKur(): void {
  setInterval(() => {
    gizli = gorunur() ? 0 : gizli + 1;
    if (uyur && gizli < 3 + ISLER) cipiDurt();
    if (gizli >= 2) uyu();
  }, BAK_MS);
  document.addEventListener("visibilitychange", uyan);
  // Browsers keep pages that were left, for the back key: whoever goes to and fro between castle and map had a map for each time.
  addEventListener("pagehide", (o) => o.persisted && uyu());
  addEventListener("pageshow", uyan);
}
