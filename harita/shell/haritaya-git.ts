// From any screen to a place on the map: the map itself moves there, the others open it.
import { depo } from "../core/yardimci";

/** A coordinate as players read it. */
export function koordinataGit(x: number, y: number): void {
  if (window.bvKoordinatGit) window.bvKoordinatGit(x, y);
  else location.href = `turkiye.html#git=${x},${y}`;
}
/** A point as the server counts. */
export function noktayaGit(x: number, y: number): void {
  if (window.bvKoorGit) {
    window.bvKoorGit(x, y);
    return;
  }
  depo.yaz("brenvald_git", JSON.stringify({ x, y, t: Date.now() }));
  location.href = "turkiye.html";
}

/** The map button: to the map, and there home and to the whole world by turns. */
export function dunyaVeyaEv(): void {
  if (!window.bvHaritaUzak) {
    location.href = "turkiye.html";
    return;
  }
  const eve = window.bvMerkezeDon ?? window.kalemeDon;
  window.__bvHt = !window.__bvHt;
  if (window.__bvHt && eve) eve();
  else window.bvHaritaUzak();
}

declare global {
  interface Window {
    /** The map button's next tap leads to the world view. */
    __bvHt?: boolean;
  }
}
