// The second half of a double tap was meant for what lay under the finger at the first.

/** Two taps within this time are one double tap. */
export const CIFT_MS = 400;
/** Its halves lie no further apart, in pixels: phones also count a quick tap on the next button. */
const CIFT_PX = 24;

let son = { ne: "", an: 0, x: 0, y: 0, geldi: false };
/**
 * Has the first half put this there? `ne` names what the second would do. Whoever taps on means the first, too: browsers
 * count to three and begin anew.
 */
export function altinaGeldi(ne: string, { detail, timeStamp: an, clientX: x, clientY: y }: MouseEvent): boolean {
  const surer = (detail > 1 || son.geldi) && an - son.an < CIFT_MS && Math.hypot(x - son.x, y - son.y) < CIFT_PX;
  const geldi = surer && ne !== son.ne;
  son = { ne: geldi ? son.ne : ne, an, x, y, geldi };
  return geldi;
}

/** What closes a window takes the whole tap: the second half would press whatever lay below. */
export function ikinciyiTut({ detail, clientX, clientY }: MouseEvent): void {
  if (!detail) return; // by keyboard
  const siper = document.createElement("i");
  siper.style.cssText = `position:fixed;z-index:2147483647;left:${clientX - CIFT_PX}px;top:${clientY - CIFT_PX}px;width:${2 * CIFT_PX}px;height:${2 * CIFT_PX}px;border-radius:50%`;
  document.body.append(siper);
  setTimeout(() => siper.remove(), CIFT_MS);
}
