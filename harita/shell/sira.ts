// The small dialog that several windows share: one owner at a time. Who takes it over stops the clock of who had it.
import { doldur, type Isaret } from "./isaret";
import { katman, katmanAcik } from "./katman";
import "./sira.css";

const KIMLIK = "bvsira";
let sahip = "";
let zaman = 0;

/** True while this owner's dialog is on screen. */
export const siraAcik = (kim: string): boolean => sahip === kim && katmanAcik(KIMLIK);

/**
 * Shows a dialog, or redraws it when its owner has it already. With `saniyede`, that runs every second until the dialog
 * is closed or taken over.
 */
export function siraAc(kim: string, isaret: Isaret, saniyede?: () => void): HTMLElement {
  const pen = katman(KIMLIK);
  if (siraAcik(kim)) {
    doldur(pen, isaret);
    return pen;
  }
  clearInterval(zaman);
  sahip = kim;
  pen.onclick = null;
  pen.innerHTML = String(isaret);
  pen.classList.add("acik");
  if (saniyede)
    zaman = window.setInterval(() => {
      if (siraAcik(kim)) saniyede();
      else clearInterval(zaman);
    }, 1000);
  return pen;
}
