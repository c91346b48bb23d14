// Picks and orders the figures that were cut from a sheet.

interface Yerli {
  kx: number;
  ky: number;
  alan: number;
  width: number;
  height: number;
}

/** Drops specks: figures smaller than a share of the largest. */
export function belirgin<F extends Yerli>(figurler: F[], pay = 0.2): F[] {
  const enBuyuk = Math.max(0, ...figurler.map((f) => f.alan));
  return figurler.filter((f) => f.alan >= pay * enBuyuk);
}
const soldan = (a: Yerli, b: Yerli) => a.kx - b.kx;
/** Two rows, the upper one first, each from left to right; a sheet lower than `tekSira` has one row. */
export function siraliSatirlar<F extends Yerli>(figurler: F[], tekSira = 0): F[] {
  const ustler = figurler.map((f) => f.ky);
  const [enUst, enAlt] = [Math.min(...ustler), Math.max(...ustler)];
  if (enAlt - enUst < tekSira) return figurler.toSorted(soldan);
  const orta = (enUst + enAlt) / 2;
  return [...figurler.filter((f) => f.ky < orta).sort(soldan), ...figurler.filter((f) => f.ky >= orta).sort(soldan)];
}
