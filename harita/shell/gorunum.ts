// What stands in view comes first: whatever can wait for it asks here, like the music and the typeface of signs.

const ARA_MS = 100;
/** After the page's beginning. */
const EN_COK_MS = 15_000;
const kosullar: (() => boolean)[] = [
  () => document.readyState === "complete",
  () => document.fonts.status === "loaded",
  // What a page adds after its start is in no ready state. Lazy ones may lie where nobody looks.
  () => [...document.images].every((r) => r.complete || r.loading === "lazy"),
];
/** The view is complete only when this is true, too. */
export function gorunumKosulu(kosul: () => boolean): void {
  kosullar.push(kosul);
}

let tam: Promise<void> | undefined;
/** Resolves when all that the page shows has arrived, or has had its time. */
export function gorunumTam(): Promise<void> {
  tam ??= new Promise((tamam) => {
    const bak = () => {
      if (performance.now() > EN_COK_MS || kosullar.every((k) => k())) tamam();
      else setTimeout(bak, ARA_MS);
    };
    bak();
  });
  return tam;
}
