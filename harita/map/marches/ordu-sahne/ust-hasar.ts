// On an own siege each blow makes the player's power figure in the top bar flash.
import { tr } from "../../../core/yardimci";

/** A red number that rises beside the figure while the figure turns red. */
export function ustHasar(miktar: number): void {
  const guc = document.querySelector("#bvbar :is(.a2, .ad) > span");
  if (!guc) return;
  const metin = document.createRange();
  metin.selectNodeContents(guc);
  const { right, top, width, height } = metin.getBoundingClientRect();
  if (!width) return; // the bar is hidden
  const yazi = document.createElement("b");
  yazi.textContent = `-${tr(miktar)}`;
  yazi.style.cssText = `position:fixed;left:${right + 4}px;top:${top}px;z-index:99;font-size:13px;line-height:${height}px;color:#ff5a48;text-shadow:0 0 2px #000,0 0 3px #000;pointer-events:none`;
  document.body.append(yazi);
  guc.animate({ color: ["#ff5a48", "#ff5a48"] }, 260);
  const sakin = matchMedia("(prefers-reduced-motion: reduce)").matches;
  const yol = { opacity: [1, 0], ...(!sakin && { translate: ["0 0", "0 -16px"] }) };
  yazi.animate(yol, { duration: 1100, fill: "forwards" }).onfinish = () => yazi.remove();
}
