// Windows do not pile up: opening a main window closes the others, and the phone's back key closes what lies on top.
import { oncesinde } from "../core/ardindan";
import { pencereBul } from "./pencere";

/** Main windows by the operation that opens them. */
const PENCERELER = {
  bvAyar: "bvayar",
  bvProfil: "bvprofil",
  bvPosta: "bvposta",
  bvGorev: "bvgorev",
  bvMagaza: "bvmagaza",
  bvIttifak: "bvik",
  bvOrdu: "bvordu",
} as const;
type Acici = keyof typeof PENCERELER;

function digerleriniKapat(acilan: Acici): void {
  for (const [acici, id] of Object.entries(PENCERELER)) {
    if (acici === acilan) continue;
    pencereBul(id)?.kapat();
    // Settings inside the profile belong to the profile.
    for (const e of document.querySelectorAll(`[id="${id}"]:not(.gom)`)) e.classList.remove("acik");
  }
  document.getElementById("bvasker")?.classList.remove("acik");
  document.getElementById("uret")?.remove();
  for (const id of ["bvasker", "uret"]) pencereBul(id)?.kapat();
  window.bvPanelKapat?.();
}

/** Small boxes beside their buttons, by what opens and closes them. */
const KUTULAR = [
  ["#bvadamenu", "bvAdaMenu"],
  ["#arakutu.acik", "bvAra"],
  ["#bvyrsec", "bvYaratikBul"],
] as const;

/** Nothing may take these away but those who put them there. */
const KALICI = ["bvyasak", "bvyukle", "bvperde"];
const ENUST = 40;

/** How high a window lies; 0 when it is none that the back key closes. */
function pencereKati(e: HTMLElement): number {
  if (!e.matches("[id^=bv],.bvkat,.ypen") || KALICI.includes(e.id)) return 0;
  const s = getComputedStyle(e);
  if (s.display === "none" || s.visibility === "hidden" || s.position !== "fixed") return 0;
  const { width, height } = e.getBoundingClientRect();
  const kucuk = width < 0.9 * innerWidth || height < 0.9 * innerHeight;
  if (kucuk && !e.matches(".bvkat")) return 0; // a keyboard makes windows smaller
  const kat = Number.parseInt(s.zIndex, 10) || 0;
  return kat < ENUST ? 0 : kat;
}
/** The phone's back key. Tells whether there was a window, or something smaller, to close. */
function bvGeri(): boolean {
  try {
    if (document.getElementById("bvyasak")) return false;
    let ust: HTMLElement | undefined;
    let enUst = 0;
    for (const e of document.body.children) {
      const kat = e instanceof HTMLElement ? pencereKati(e) : 0;
      if (kat && kat >= enUst) [ust, enUst] = [e as HTMLElement, kat];
    }
    if (!ust) {
      const kutu = KUTULAR.find(([secici]) => document.querySelector(secici));
      if (kutu) {
        window[kutu[1]]?.();
        return true;
      }
      const kart = !!document.getElementById("panel")?.firstChild;
      if (kart) window.bvPanelKapat?.();
      return kart;
    }
    const kapat = ust.querySelector<HTMLElement>(".kx,.kp,.yx");
    if (kapat) kapat.click();
    else if (ust.classList.contains("acik")) ust.classList.remove("acik");
    else if (ust.style.display === "flex") ust.style.display = "none";
    else ust.remove();
    return true;
  } catch {
    return false;
  }
}

declare global {
  interface Window {
    bvGeri?: typeof bvGeri;
  }
}
/** Runs after all openers of the screen are there. */
export function geriKur(): void {
  window.bvGeri = bvGeri;
  for (const acici of Object.keys(PENCERELER) as Acici[])
    oncesinde(window, acici, (...a: unknown[]) => {
      if (acici === "bvAyar" && a[0]) return; // drawn inside another window
      digerleriniKapat(acici);
    });
}
