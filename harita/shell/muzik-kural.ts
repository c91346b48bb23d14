// Which music fits what is on screen.

export const LISTE = ["harita", "kale", "ana-menu", "gece"] as const;
/** Jingles end by themselves after so many seconds; they do not loop. */
export const JENERIK: Readonly<Record<string, number>> = { zafer: 30, yenilgi: 30, alarm: 15 };
export const listedeMi = (ad: string): boolean => (LISTE as readonly string[]).includes(ad);
export const donerMi = (ad: string): boolean => !listedeMi(ad) && !(ad in JENERIK);

/** What is on screen, first match first; the alarm's jingle gives way to the siege once it has run out. */
const DURUMLAR: readonly (readonly [secici: string, parca: string])[] = [
  ["#bvalarm.acik", "alarm"],
  ["#bvalarm.acik", "kusatma"],
  ["#bvrapor.acik h2.zf", "zafer"],
  ["#bvrapor.acik h2.yn", "yenilgi"],
];

export interface Secim {
  parca: string;
  /** The jingle that ran out and must not start again while its situation lasts. */
  biten: string | null;
}
export function muzikSec(
  ekranda: (secici: string) => boolean,
  siradaki: string,
  biten: string | null,
  savasMs: number | null,
): Secim {
  let parca: string | null = null;
  let suruyor = false;
  for (const [secici, ad] of DURUMLAR) {
    if (!ekranda(secici)) continue;
    if (ad === biten) suruyor = true;
    else parca ??= ad;
  }
  if (!parca && savasMs !== null && savasMs < 6000) parca = "savas";
  return { parca: parca ?? siradaki, biten: suruyor ? biten : null };
}

/** Volume of a piece that ends after `sinir` seconds: its last two fade. */
export const solma = (tam: number, kalan: number): number => (kalan < 2 ? (tam * Math.max(0, kalan)) / 2 : tam);
