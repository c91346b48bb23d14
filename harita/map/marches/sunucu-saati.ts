// The server's clock, read from what it says of the marches. Its own time stands in the list; where it is missing, the
// listed marches bound it, for each of them has begun and none has ended.

let fark = 0;
let yariTur = Number.POSITIVE_INFINITY;
let alinma = 0;
const ESKI_MS = 600_000;

export const sunucuSimdi = (): number => Date.now() + fark;
export const saatVar = (): boolean => alinma > 0;

/** One reading: the offset, and half of the way there and back, which is how wrong it may be. */
export function saatOrnek(yeniFark: number, yari: number): void {
  if (!Number.isFinite(yeniFark) || !Number.isFinite(yari)) return;
  const simdi = Date.now();
  if (yari > 1.5 * yariTur + 50 && simdi - alinma < ESKI_MS) return;
  fark = yeniFark;
  yariTur = yari;
  alinma = simdi;
}
/** Before the first reading: between the last beginning and the first end. */
export function saatSinirla(enAz: number, enCok: number): void {
  if (saatVar() || !(enAz <= enCok)) return;
  const orta = (enCok - enAz) / 2;
  if (fark < enAz) fark = enAz + Math.min(orta, enAz - fark);
  else if (fark > enCok) fark = enCok - Math.min(orta, fark - enCok);
}
