// What stands in view comes first: whatever can wait for it asks here, like the music and the typeface of signs.
import { yavasHat } from "../core/hat";

const ARA_MS = 100;
/** After the page's beginning. The slowest lines need twenty seconds for its code alone. */
const enCokMs = () => (yavasHat() ? 45_000 : 15_000);
const kosullar: (() => boolean)[] = [
  () => document.readyState === "complete",
  () => document.fonts.status === "loaded",
  // What a page adds after its start is in no ready state. Lazy ones may lie where nobody looks.
  () => [...document.images].every((r) => r.complete || r.loading === "lazy"),
];
const bekle = (oldu: () => boolean): Promise<void> =>
  new Promise((tamam) => {
    const sonunda = enCokMs();
    const bak = () => {
      if (performance.now() > sonunda || oldu()) tamam();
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

let tam: Promise<void> | undefined;
/** Resolves when all that the page shows has arrived, or has had its time. */
export function gorunumTam(): Promise<void> {
  tam ??= bekle(() => kosullar.every((k) => k()));
  return tam;
}
