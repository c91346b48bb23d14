// From any screen to a place on the map: the map itself moves there, the others open it.
import { acikMi } from "../core/hat";
import { depo, uyu } from "../core/yardimci";
import { bilgi } from "./bilgi";

/**
 * Without a line a browser would show its own error page in the game's place. It can be wrong about the line: only the failure of
 * a question keeps the player here.
 */
const kopukMu = async (): Promise<boolean> =>
  !navigator.onLine && (await Promise.race([acikMi(), uyu(1000)])) === false;
/** To another screen, which the phone app may have kept. */
export async function ekranAc(adres: string): Promise<void> {
  if (!window.BrenvaldApp && (await kopukMu())) bilgi("Bağlantı yok");
  else location.href = adres;
}
/**
 * This screen anew, for a setting that it reads when it is loaded. False when there may be no line: then it is played on, and begins
 * anew as soon as there is one.
 */
export function ekranYenile(): boolean {
  if (navigator.onLine) {
    location.reload();
    return true;
  }
  void kopukMu().then((kopuk) => {
    if (!kopuk) return location.reload();
    bilgi("Bağlantı yok");
    window.bvKopuk?.(!window.bvBilgi); // the start screen has no other way to say so, and nothing to play
  });
  return false;
}

/** A coordinate as players read it. */
export function koordinataGit(x: number, y: number): void {
  if (window.bvKoordinatGit) window.bvKoordinatGit(x, y);
  else void ekranAc(`turkiye.html#git=${x},${y}`);
}
/** A point as the server counts. */
export function noktayaGit(x: number, y: number): void {
  if (window.bvKoorGit) {
    window.bvKoorGit(x, y);
    return;
  }
  depo.yaz("brenvald_git", JSON.stringify({ x, y, t: Date.now() }));
  void ekranAc("turkiye.html");
}

/** The map button: to the map, and there home and to the whole world by turns. */
export function dunyaVeyaEv(): void {
  if (!window.bvHaritaUzak) {
    void ekranAc("turkiye.html");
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
