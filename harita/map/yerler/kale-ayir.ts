// Pushes overlapping castles apart, so that each can be seen and tapped.

/** How far a castle may be moved, as a share of its size. */
const KAYMA = 0.3;
const TUR = 4;

export interface Ayrilan {
  /** Where it stands, and how far it was pushed. */
  ax: number;
  ay: number;
  dx: number;
  dy: number;
}

/** All castles are squares of the same size. */
export function kaleAyristir(liste: readonly Ayrilan[], boy: number): void {
  for (const k of liste) k.dx = k.dy = 0;
  if (liste.length < 2 || !(boy > 0)) return;
  for (let tur = 0; tur < TUR; tur++) {
    const itme = it(liste, boy);
    if (!itme) return;
    for (const [i, k] of liste.entries()) {
      k.dx += itme[2 * i]!;
      k.dy += itme[2 * i + 1]!;
      const yol = Math.hypot(k.dx, k.dy);
      if (yol > KAYMA * boy) {
        k.dx *= (KAYMA * boy) / yol;
        k.dy *= (KAYMA * boy) / yol;
      }
    }
  }
}

/** The pushes of one round; null when nothing overlaps. */
function it(liste: readonly Ayrilan[], boy: number): Float64Array | null {
  const kareler = new Map<string, number[]>();
  const kare = (k: Ayrilan) => [Math.floor((k.ax + k.dx) / boy), Math.floor((k.ay + k.dy) / boy)] as const;
  for (const [i, k] of liste.entries()) {
    const no = kare(k).join();
    const kutu = kareler.get(no);
    if (kutu) kutu.push(i);
    else kareler.set(no, [i]);
  }
  const itme = new Float64Array(2 * liste.length);
  let degdi = false;
  for (const [n, a] of liste.entries()) {
    const [ki, kj] = kare(a);
    for (let i = ki - 1; i <= ki + 1; i++)
      for (let j = kj - 1; j <= kj + 1; j++)
        for (const m of kareler.get(`${i},${j}`) ?? []) {
          if (m <= n) continue;
          const b = liste[m]!;
          const [x, y] = [b.ax + b.dx - a.ax - a.dx, b.ay + b.dy - a.ay - a.dy];
          const [gx, gy] = [boy - Math.abs(x), boy - Math.abs(y)];
          if (gx <= 0 || gy <= 0) continue;
          degdi = true;
          const uzaklik = Math.hypot(x, y);
          const [ux, uy] = uzaklik ? [x / uzaklik, y / uzaklik] : [1, 0];
          const p = Math.min(ux ? gx / Math.abs(ux) : Infinity, uy ? gy / Math.abs(uy) : Infinity) / 2;
          itme[2 * n]! -= ux * p;
          itme[2 * n + 1]! -= uy * p;
          itme[2 * m]! += ux * p;
          itme[2 * m + 1]! += uy * p;
        }
  }
  return degdi ? itme : null;
}
