// News that can't wait for their turn. Whatever the phone asks, the server's answer says whether an army has just set out
// against the player, or was called back: then he asks for his events at once.

/** The header that says so. */
export const ACELE = "x-bv-acele";

/** Several answers may say it before the events have come. */
const ARA_MS = 2000;
let son = Number.NEGATIVE_INFINITY;
let is = (): unknown => undefined;
/** What is done then. */
export function aceleOlunca(yeni: () => unknown): void {
  is = yeni;
}
/** `adres` is what was asked: the events themselves have told it. */
export function aceleMi(yanit: Response, adres: string): void {
  const simdi = performance.now();
  if (yanit.headers.get(ACELE) !== "1" || adres.startsWith("/olaylar") || simdi - son < ARA_MS) return;
  son = simdi;
  is();
}
