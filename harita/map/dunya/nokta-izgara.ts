// Points by square: keeps the world's generation fast.

interface Kayit<T> {
  x: number;
  y: number;
  v: T;
  /**
   * Insertion number, which settles ties in `enYakin`.
   */
  no: number;
}

/** Points in squares of `boy` km. */
class NoktaIzgara<T = undefined> {
  private readonly kareler = new Map<number, Kayit<T>[]>();
  private sayi = 0;
  /**
   * Lowest i and j, then highest i and j, of the filled squares; it only grows.
   */
  private readonly kutu = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY, -Infinity, -Infinity];

  constructor(private readonly boy: number) {}

  private kare(i: number, j: number): Kayit<T>[] | undefined {
    // Keys stay distinct while i and j lie between -32768 and 32767; `ekle` must build them the
    // same way.
    return this.kareler.get((i + 32768) * 65536 + (j + 32768));
  }

  ekle([x, y]: readonly [number, number], v: T): void {
    const i = Math.floor(x / this.boy);
    const j = Math.floor(y / this.boy);
    const anahtar = (i + 32768) * 65536 + (j + 32768);
    const kayit = { x, y, v, no: this.sayi++ };
    const kare = this.kareler.get(anahtar);
    if (kare) kare.push(kayit);
    else this.kareler.set(anahtar, [kayit]);
    const k = this.kutu as [number, number, number, number];
    k[0] = Math.min(k[0], i);
    k[1] = Math.min(k[1], j);
    k[2] = Math.max(k[2], i);
    k[3] = Math.max(k[3], j);
  }

  /** Whether a point in the 3 × 3 squares around passes the test of its offset. */
  varMi(x: number, y: number, dener: (dx: number, dy: number, v: T) => boolean): boolean {
    const i = Math.floor(x / this.boy);
    const j = Math.floor(y / this.boy);
    // A point farther than `boy` away may be missed, so the test's reach must not exceed it.
    for (let a = i - 1; a <= i + 1; a++)
      for (let b = j - 1; b <= j + 1; b++)
        for (const k of this.kare(a, b) ?? []) if (dener(k.x - x, k.y - y, k.v)) return true;
    return false;
  }

  /** The nearest point; of equally near ones the first inserted. */
  enYakin(x: number, y: number): { v: T; u: number } | null {
    const i = Math.floor(x / this.boy);
    const j = Math.floor(y / this.boy);
    const [i0, j0, i1, j1] = this.kutu as [number, number, number, number];
    // The last ring reaches the farthest filled square. An empty grid gets -1, since its infinite
    // bounds would keep the loop from ending.
    const sonHalka = this.sayi ? Math.max(Math.abs(i - i0), Math.abs(i - i1), Math.abs(j - j0), Math.abs(j - j1)) : -1;
    let en: Kayit<T> | undefined;
    let enKare = Number.POSITIVE_INFINITY;
    for (let t = 0; t <= sonHalka; t++) {
      // Ring t lies at least (t - 1) * `boy` away: with 40 km squares, ring 3 cannot beat a point
      // nearer than 80 km. The comparison is strict so that an equally near, earlier point is
      // still found.
      if (t > 1 && enKare < ((t - 1) * this.boy) ** 2) break;
      for (let a = i - t; a <= i + t; a++) {
        const kenar = a === i - t || a === i + t;
        // Outer columns are walked whole, inner ones only at their two ends: for t = 2 the step is
        // 4, from j - 2 to j + 2.
        for (let b = j - t; b <= j + t; b += kenar || t === 0 ? 1 : 2 * t)
          for (const k of this.kare(a, b) ?? []) {
            const u = (k.x - x) ** 2 + (k.y - y) ** 2;
            // Rings do not follow insertion order, so a tie needs the number.
            if (u < enKare || (u === enKare && k.no < en!.no)) {
              en = k;
              enKare = u;
            }
          }
      }
    }
    return en ? { v: en.v, u: Math.sqrt(enKare) } : null;
  }
}
export const noktaIzgara = <T = undefined>(boy: number) => new NoktaIzgara<T>(boy);
