// What stands in view comes first: whatever can wait for it asks here, like the music and the typeface of signs.

const ARA_MS = 100;
/** After the page's beginning. */
const EN_COK_MS = 15_000;
/** A slow line needs longer than this for the page itself. */
const YAVAS_HAT_MS = 100;
export function yavasHat(): boolean {
  const [sayfa] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  return !!sayfa && sayfa.responseEnd - sayfa.requestStart > YAVAS_HAT_MS;
}
const kosullar: (() => boolean)[] = [
  () => document.readyState === "complete",
  () => document.fonts.status === "loaded",
  // What a page adds after its start is in no ready state. Lazy ones may lie where nobody looks.
  () => [...document.images].every((r) => r.complete || r.loading === "lazy"),
];
const bekle = (oldu: () => boolean): Promise<void> =>
  new Promise((tamam) => {
    const bak = () => {
      if (performance.now() > EN_COK_MS || oldu()) tamam();
      else setTimeout(bak, ARA_MS);
    };
    bak();
  });

/** Resolves when the curtain begins to go: a moment later the player can tap. */
export const perdeKalkti = (): Promise<void> => bekle(() => !document.querySelector("#bvyukle,#bvperde:not(.soluyor)"));

/** The view is complete only when this is true, too. */
export function gorunumKosulu(kosul: () => boolean): void {
  kosullar.push(kosul);
}

let gorunen: Promise<void> | undefined;
/** Resolves when all that the page shows has arrived, or has had its time. */
export function gorunumGeldi(): Promise<void> {
  gorunen ??= bekle(() => kosullar.every((k) => k()));
  return gorunen;
}
let dokunulan: Promise<unknown> | undefined;
/** What a tap needs: a slow line brings it before all that waits for the view. */
export function onceGelsin(is: Promise<unknown>): void {
  if (yavasHat()) dokunulan = is;
}
/** Resolves when it is the turn of what can wait. */
export async function gorunumTam(): Promise<void> {
  await gorunumGeldi();
  await dokunulan;
}
