// Boxes that must not cover each other: names, plates, badges.
import type { Kutu } from "../dunya/koordinat";

const KARE = 256;

export class Cakisma {
  private readonly kareler = new Map<string, Kutu[]>();

  private *kareleri(k: Kutu): Generator<string> {
    for (let i = Math.floor(k.x0 / KARE); i <= Math.floor(k.x1 / KARE); i++)
      for (let j = Math.floor(k.y0 / KARE); j <= Math.floor(k.y1 / KARE); j++) yield `${i},${j}`;
  }
  bos(k: Kutu): boolean {
    for (const no of this.kareleri(k))
      if (this.kareler.get(no)?.some((e) => e.x0 < k.x1 && e.x1 > k.x0 && e.y0 < k.y1 && e.y1 > k.y0)) return false;
    return true;
  }
  koy(k: Kutu): void {
    for (const no of this.kareleri(k)) {
      const kare = this.kareler.get(no);
      if (kare) kare.push(k);
      else this.kareler.set(no, [k]);
    }
  }
  /** Takes the box when nothing is in its way. */
  al(k: Kutu): boolean {
    if (!this.bos(k)) return false;
    this.koy(k);
    return true;
  }
}
