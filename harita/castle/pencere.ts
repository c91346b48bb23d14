// Windows of the castle page: one framed box over the dimmed courtyard, and the fitting of its contents in landscape.
import { h, type Isaret } from "../shell/isaret";
import "./pencere.css";

export const pSim = (ad: string): Isaret => (ad ? h`<img src="gorsel/panel/${ad}.webp" alt="">` : h``);

/** Opens the window with this id, or replaces what it shows. A tap on the backdrop or on the close mark removes it. */
export function ypen(id: string, icerik: Isaret): HTMLElement {
  let pen = document.getElementById(id);
  if (!pen) {
    pen = document.createElement("div");
    pen.id = id;
    pen.className = "ypen";
    pen.addEventListener("click", (o) => {
      if (o.target === pen || (o.target as Element).closest(".yx")) pen!.remove();
    });
    document.body.append(pen);
  }
  pen.innerHTML = String(
    h`<div class="yk"><button class="yx" aria-label="Kapat"></button><div class="yic">${icerik}</div></div>`,
  );
  return pen;
}

const ILK_ZUM = 0.85;
const EN_KUCUK_ZUM = 0.65;

function sigdir(yan: boolean): void {
  for (const kutu of document.querySelectorAll<HTMLElement>(".ypen:not([hidden]) .yic")) {
    const cocuklar = [...kutu.querySelectorAll<HTMLElement>(":scope > :not(.pb)")]; // the title lies on the frame
    if (!yan) {
      if (kutu.dataset.zum) {
        delete kutu.dataset.zum;
        for (const c of cocuklar) c.style.zoom = "";
      }
      continue;
    }
    if (!kutu.clientHeight || kutu.scrollHeight <= kutu.clientHeight + 1) continue;
    const simdiki = Number(kutu.dataset.zum) || ILK_ZUM;
    const yeni = Math.max(EN_KUCUK_ZUM, (simdiki * kutu.clientHeight) / kutu.scrollHeight);
    if (yeni >= simdiki - 0.005) continue; // also ends the answer to our own change
    kutu.dataset.zum = String(yeni);
    for (const c of cocuklar) c.style.zoom = String(yeni);
  }
}

/** In landscape, contents taller than their window are drawn smaller: at most one fitting a frame, none without a window. */
export function pencereSigdirKur(yanMi: () => boolean): void {
  let bekliyor = false;
  new MutationObserver(() => {
    if (bekliyor || !document.querySelector(".ypen:not([hidden])")) return;
    bekliyor = true;
    requestAnimationFrame(() => {
      bekliyor = false;
      sigdir(yanMi());
    });
  }).observe(document.body, { childList: true, subtree: true, characterData: true });
}
