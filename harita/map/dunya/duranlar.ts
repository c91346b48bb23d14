// Mines and creatures as numbers, by squares of the world: there are some 200,000, and nobody ever looks at most of them.
import { DUNYA, type Kutu } from "./koordinat";

/** Side of a square, km. */
export const KARE = 150;
const EN = Math.ceil((DUNYA.x1 - DUNYA.x0) / KARE);
const BOY = Math.ceil((DUNYA.y1 - DUNYA.y0) / KARE);
const sutun = (x: number) => Math.min(EN - 1, Math.max(0, Math.floor((x - DUNYA.x0) / KARE)));
const satir = (y: number) => Math.min(BOY - 1, Math.max(0, Math.floor((y - DUNYA.y0) / KARE)));
/** The square of a point; what lies outside of the world belongs to its rim. */
export const kareNo = (x: number, y: number): number => sutun(x) * BOY + satir(y);
/** All squares that a box touches. */
export function kareler({ x0, y0, x1, y1 }: Readonly<Kutu>): number[] {
  const sonuc: number[] = [];
  for (let i = sutun(x0); i <= sutun(x1); i++) for (let j = satir(y0); j <= satir(y1); j++) sonuc.push(i * BOY + j);
  return sonuc;
}
/** The squares and those around them. */
export function komsular(nolar: Iterable<number>): Set<number> {
  const sonuc = new Set<number>();
  for (const no of nolar) {
    const [i, j] = [Math.floor(no / BOY), no % BOY];
    for (let a = Math.max(0, i - 1); a <= Math.min(EN - 1, i + 1); a++)
      for (let b = Math.max(0, j - 1); b <= Math.min(BOY - 1, j + 1); b++) sonuc.add(a * BOY + b);
  }
  return sonuc;
}

export interface Duranlar {
  /** Those of square k begin at `bas[k]`. */
  bas: Uint32Array<ArrayBuffer>;
  xy: Int16Array<ArrayBuffer>;
  /** The kind of a mine. */
  tur: Uint8Array<ArrayBuffer>;
  sv: Uint8Array<ArrayBuffer>;
  /** The place to which the spot belongs, counted from 1; 0 on open land and at sea. */
  yer: Uint16Array<ArrayBuffer>;
}

/** Takes them in any order. */
export class DuranListesi {
  private readonly sayilar: number[] = [];
  ekle(x: number, y: number, yer: number, sv: number, tur = 0): void {
    this.sayilar.push(x, y, yer, sv, tur);
  }
  /** Within a square they keep their order. */
  bitir(): Duranlar {
    const s = this.sayilar;
    const n = s.length / 5;
    const bas = new Uint32Array(EN * BOY + 1);
    for (let i = 0; i < s.length; i += 5) bas[kareNo(s[i]!, s[i + 1]!) + 1]!++;
    for (let k = 0; k < EN * BOY; k++) bas[k + 1]! += bas[k]!;
    const dolan = bas.slice();
    const d = {
      ...{ bas, xy: new Int16Array(2 * n), yer: new Uint16Array(n) },
      ...{ sv: new Uint8Array(n), tur: new Uint8Array(n) },
    };
    for (let i = 0; i < s.length; i += 5) {
      const yeri = dolan[kareNo(s[i]!, s[i + 1]!)]!++;
      d.xy[2 * yeri] = s[i]!;
      d.xy[2 * yeri + 1] = s[i + 1]!;
      d.yer[yeri] = s[i + 2]!;
      d.sv[yeri] = s[i + 3]!;
      d.tur[yeri] = s[i + 4]!;
    }
    return d;
  }
}
