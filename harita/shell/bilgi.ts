/** Tells the player something in a line that goes by itself. */
export const bilgi = (metin: string): void => window.bvBilgi?.(metin);
/** The same for what comes by itself: after the message that stands there, not in its place. */
export function sirayaBilgi(metin: string): void {
  if (document.querySelector("#bvbilgi.acik")) setTimeout(sirayaBilgi, 400, metin);
  else bilgi(metin);
}
