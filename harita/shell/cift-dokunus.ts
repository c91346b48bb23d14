// The second half of a double tap was meant for what lay under the finger at the first.

/** Two taps within this time are one double tap. */
export const CIFT_MS = 400;
/** Its halves lie no further apart, in pixels: phones also count a quick tap on the next button. */
const CIFT_PX = 24;

let basilan = { ne: "", an: 0, x: 0, y: 0 };
/** Has the first half put this there? `ne` names what the second would do. */
export function altinaGeldi(ne: string, { detail, timeStamp: an, clientX: x, clientY: y }: MouseEvent): boolean {
  const ikinci = detail > 1 && an - basilan.an < CIFT_MS && Math.hypot(x - basilan.x, y - basilan.y) < CIFT_PX;
  const geldi = ikinci && ne !== basilan.ne;
  basilan = { ne: geldi ? basilan.ne : ne, an, x, y };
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
