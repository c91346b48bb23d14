/** Tells the player something in a line that goes by itself. */
export const bilgi = (metin: string): void => window.bvBilgi?.(metin);

const bekleyenler: string[] = [];
function sonraki(): void {
  if (!document.querySelector("#bvbilgi.acik")) bilgi(bekleyenler.shift()!);
  if (bekleyenler.length) setTimeout(sonraki, 400);
}
/** The same for what comes by itself: after the message that stands there, not in its place, and one after the other. */
export function sirayaBilgi(metin: string): void {
  if (bekleyenler.push(metin) === 1) sonraki();
}
