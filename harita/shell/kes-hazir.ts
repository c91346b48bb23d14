// The sheets that are shipped ready cut.

type HazirSatir = [sx: number, sy: number, w: number, h: number, kx: number, ky: number, alan: number];
interface HazirSayfa {
  /** The picture that holds the cut figures. */
  a: string;
  f: HazirSatir[];
}
/** By "sheet|how many figures were asked for". */
export type HazirListe = Record<string, HazirSayfa | undefined>;

/**
 * The n largest figures of a sheet, from left to right. A cut for more figures serves as well, and so does one that found
 * fewer than it was asked for: there are no others.
 */
export function hazirSatirlar(liste: HazirListe, yol: string, n: number): HazirSayfa | null {
  const tam = liste[`${yol}|${n}`];
  if (tam) return tam;
  for (const [anahtar, sayfa] of Object.entries(liste)) {
    const [y, m] = anahtar.split("|");
    if (y !== yol || !sayfa || (Number(m) < n && sayfa.f.length >= Number(m))) continue;
    const buyukler = new Set([...sayfa.f].sort((a, b) => b[6] - a[6]).slice(0, n));
    return { a: sayfa.a, f: sayfa.f.filter((s) => buyukler.has(s)) };
  }
  return null;
}
