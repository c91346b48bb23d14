// The curtain over the half-built map, and the signal to the phone app that the map behind the castle can be shown.
import "./perde.css";
import { kopru } from "../../core/kopru";
import { hatirliyor } from "../../core/yukleme";
import { gorunumKosulu } from "../../shell/gorunum";
import { istekAn, kareBekliyor, kareCiz, kareIste } from "./kare";
import { M } from "./ortak";
import { resimBekler } from "./resim-al";
import type { Ressam } from "./ressam";

const PERDE_EN_COK_MS = 4000;
/** On a slow phone it stays so long when there would be nothing to see behind it. */
const PERDE_SON_MS = 8000;
const HAZIR_EN_COK_MS = 10_000;

interface Istek {
  /** Full frames and frames drawn when the request was opened. */
  tam: number;
  her: number;
  t: number;
  zamanlar: number[];
}
/** The open request, and the newest one: an older one never signals. */
let acik: Istek | null = null;
let son: Istek | null = null;

const gizli = () => document.hidden || !!window.BV_GIZLI;
export const perde = (): HTMLElement | null => document.getElementById("bvperde");

function hazirBitir(tam: boolean): void {
  const is = acik!;
  acik = null;
  for (const z of is.zamanlar) clearInterval(z);
  let dendi = false;
  const de = () => {
    if (dendi || is !== son) return;
    dendi = true;
    kopru("haritaHazir");
  };
  if (tam) requestAnimationFrame(() => requestAnimationFrame(de));
  setTimeout(de, tam ? 700 : 30);
}
/** Can the open request be answered? Asked after every frame. */
function hazirBak(): void {
  if (perde() || !acik) return;
  const is = acik;
  if (gizli()) {
    const z = window.setTimeout(() => {
      if (acik !== is) return;
      if (gizli()) hazirBitir(false);
      else kareIste();
    }, 250);
    is.zamanlar.push(z);
  } else if (M.olcu.tam > is.tam || (M.olcu.her > is.her && Date.now() - is.t > 9000)) hazirBitir(true);
}
export const hazirRessami: Ressam = { ad: "hazir", katman: "sayfa", dunya: "da", temizde: true, ciz: hazirBak };
/** The app wants to know when the map can be seen. */
export function hazirIste(): void {
  for (const z of acik?.zamanlar ?? []) clearInterval(z);
  const is: Istek = { tam: M.olcu.tam, her: M.olcu.her, t: Date.now(), zamanlar: [] };
  acik = son = is;
  // A map behind another screen gets no display frames: it draws without them.
  const pompa = () => {
    if (kareBekliyor() && !gizli() && !M.gecis && performance.now() - istekAn > 150) kareCiz();
  };
  is.zamanlar.push(
    window.setTimeout(() => {
      if (acik === is) hazirBitir(false);
    }, HAZIR_EN_COK_MS),
    window.setTimeout(() => is.zamanlar.push(window.setInterval(pompa, 60)), 200),
  );
  kareIste();
  hazirBak();
}

const kosullar: (() => boolean)[] = [
  () => M.olcu.tam > 0,
  () => document.documentElement.classList.contains("bv-ust2"),
];
/** The curtain waits for this too, though never longer than its 4 s. */
export function perdeKosulu(kosul: () => boolean): void {
  kosullar.push(kosul);
}
let ortaVar = () => true;
/** Is there land in the middle of the view? Without it the curtain waits longer. */
export function perdeOrtasi(kosul: () => boolean): void {
  ortaVar = kosul;
}
/** `gecen`: how long it has been there, in ms. */
function perdeKalkar(gecen: number): boolean {
  if (hatirliyor()) return false;
  if (kosullar.every((k) => k())) return true;
  return gecen >= PERDE_EN_COK_MS && (gecen >= PERDE_SON_MS || ortaVar());
}
function kaldir(): void {
  const p = perde();
  if (!p) return;
  p.remove();
  hazirBak();
}
export function perdeKur(): void {
  perde()?.classList.toggle("uygulama", !!window.BrenvaldApp);
  const basi = Date.now();
  gorunumKosulu(() => !perde() && !resimBekler());
  const bak = setInterval(() => {
    if (!perdeKalkar(Date.now() - basi)) return;
    clearInterval(bak);
    hazirIste();
    if (gizli()) return kaldir();
    requestAnimationFrame(() => {
      perde()?.classList.add("soluyor");
      setTimeout(kaldir, 380);
    });
    setTimeout(kaldir, 1500);
  }, 120);
}
