// Which records of a long list lie in the view, and whether a point lies inside an outline: both without looking at all.

import type { Alan } from "./kayitlar";
import type { Kutu, Nokta } from "./koordinat";
import { DUNYA, type Gorus } from "./koordinat";

interface Noktali {
  o: Readonly<Nokta>;
}
/** Side of a square, km. */
export const HUCRE = 30;
const KISA_LISTE = 300;
const kare = (v: number) => Math.floor(v / HUCRE);
const anahtar = (i: number, j: number) => 65536 * i + j;

/** The world's squares, with room around it; what lies farther out shares the squares of the rim. */
const [I0, J0, EN, BOY] = [kare(DUNYA.x0) - 9, kare(DUNYA.y0) - 9, 768, 410];
/** From this length on the heads stand in a table of the whole world; it would be too large for the many short lists. */
const UZUN_LISTE = 5000;

/** Record numbers by square, as chains: the mines of the world are laid in a few milliseconds. */
class Hucreler {
  private readonly kafa: Map<number, number> | Int32Array;
  private sonraki: Int32Array;
  private ilk: unknown;
  private son: unknown;
  size = 0;
  constructor(liste: readonly Noktali[]) {
    this.kafa = liste.length < UZUN_LISTE ? new Map() : new Int32Array(EN * BOY);
    this.sonraki = new Int32Array(liste.length);
    this.ekle(liste);
  }
  /** Is this still the list, at most with more records behind the old ones? */
  uyar(liste: readonly Noktali[]): boolean {
    const n = this.size;
    const tablolu = !(this.kafa instanceof Map);
    return (
      n > 0 &&
      liste.length >= n &&
      liste[0] === this.ilk &&
      liste[n - 1] === this.son &&
      (tablolu || liste.length < UZUN_LISTE)
    );
  }
  ekle(liste: readonly Noktali[]): void {
    if (liste.length > this.sonraki.length) {
      const yeni = new Int32Array(Math.max(liste.length, 2 * this.size));
      yeni.set(this.sonraki);
      this.sonraki = yeni;
    }
    for (let k = this.size; k < liste.length; k++) {
      const { o } = liste[k]!;
      const a = this.yer(kare(o[0]), kare(o[1]));
      // 0 ends a chain, so that a fresh table needs no filling.
      if (this.kafa instanceof Map) {
        this.sonraki[k] = this.kafa.get(a) ?? 0;
        this.kafa.set(a, k + 1);
      } else {
        this.sonraki[k] = this.kafa[a]!;
        this.kafa[a] = k + 1;
      }
    }
    this.size = liste.length;
    this.ilk = liste[0];
    this.son = liste.at(-1);
  }
  private yer(i: number, j: number): number {
    if (this.kafa instanceof Map) return anahtar(i, j);
    return Math.min(EN - 1, Math.max(0, i - I0)) * BOY + Math.min(BOY - 1, Math.max(0, j - J0));
  }
  /** The numbers of the records in a square, in the list's order. */
  get(no: number): number[] {
    const i = Math.round(no / 65536);
    const a = this.yer(i, no - 65536 * i);
    const sira: number[] = [];
    let k = (this.kafa instanceof Map ? this.kafa.get(a) : this.kafa[a]) ?? 0;
    for (; k; k = this.sonraki[k - 1]!) sira.push(k - 1);
    return sira.reverse();
  }
}
const izgaralar = new WeakMap<readonly Noktali[], Hucreler>();

/**
 * The list's records by squares of 30 km. Built anew when the list has another length, beginning or end; what is only
 * appended is added. A record whose point changes must be replaced, not edited.
 */
export function izgara(liste: readonly Noktali[]): Hucreler {
  let iz = izgaralar.get(liste);
  if (!iz?.uyar(liste)) {
    iz = new Hucreler(liste);
    izgaralar.set(liste, iz);
  } else if (liste.length > iz.size) iz.ekle(liste);
  return iz;
}
/** The list's records in the squares that a box touches, and so some around it. */
export function kutuda<T extends Noktali>(liste: readonly T[], k: Readonly<Kutu>): T[] {
  const iz = izgara(liste);
  const sonuc: T[] = [];
  for (let i = kare(k.x0); i <= kare(k.x1); i++)
    for (let j = kare(k.y0); j <= kare(k.y1); j++) for (const n of iz.get(anahtar(i, j))) sonuc.push(liste[n]!);
  return sonuc;
}
/** The list's records in the square of a point. */
export const hucrede = <T extends Noktali>(liste: readonly T[], [x, y]: Readonly<Nokta>): T[] =>
  izgara(liste)
    .get(anahtar(kare(x), kare(y)))
    .map((k) => liste[k]!);

/** The part of a view's surface that is being painted. */
interface Parca {
  gorus: Gorus;
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}
/** All that a view shows, for `gorunen`. */
export const butunu = (gorus: Gorus): Parca => ({ gorus, x0: 0, y0: 0, x1: gorus.W, y1: gorus.H });
/**
 * The records in the part of the surface that is being painted, grown by a margin of device pixels, in the list's order.
 * Some may lie a little outside; short lists come back whole.
 */
export function gorunen<T extends Noktali>(
  liste: readonly T[],
  { gorus, x0, y0, x1, y1 }: Parca,
  pay: number,
  altPay = pay,
): readonly T[] {
  if (liste.length < KISA_LISTE) return liste;
  const k = gorus.kutu(x0 - pay, y0 - pay, x1 + pay, y1 + altPay);
  const [i0, i1, j0, j1] = [kare(k.x0), kare(k.x1), kare(k.y0), kare(k.y1)];
  if (!((i1 - i0 + 1) * (j1 - j0 + 1) <= liste.length / 3)) return liste; // also when a corner has no point in the world
  const hucreler = izgara(liste);
  const sira: number[] = [];
  for (let i = i0; i <= i1; i++) for (let j = j0; j <= j1; j++) sira.push(...hucreler.get(anahtar(i, j)));
  return sira.sort((a, b) => a - b).map((n) => liste[n]!);
}

/** The edges of an outline by rows, so that a test looks at a few dozen of them. Edge i ends in point i. */
interface Kenarlar {
  y0: number;
  y1: number;
  h: number;
  bas: Uint32Array;
  kenar: Uint32Array;
}
const kenarlar = new WeakMap<ArrayLike<number>, Kenarlar>();
function kenarIzgara(halka: ArrayLike<number>): Kenarlar {
  const eski = kenarlar.get(halka);
  if (eski) return eski;
  const n = halka.length / 2;
  let [y0, y1] = [Infinity, -Infinity];
  for (let i = 0; i < n; i++) {
    y0 = Math.min(y0, halka[2 * i + 1]!);
    y1 = Math.max(y1, halka[2 * i + 1]!);
  }
  const N = Math.max(1, Math.min(4096, Math.ceil(halka.length / 32)));
  const h = (y1 - y0) / N || 1;
  const satir = (y: number) => Math.min(N - 1, Math.max(0, Math.floor((y - y0) / h)));
  const gez = (is: (satir: number, kenar: number) => void) => {
    for (let i = 0; i < n; i++) {
      const [a, b] = [halka[2 * i + 1]!, halka[2 * (i || n) - 1]!];
      for (let r = satir(Math.min(a, b)); r <= satir(Math.max(a, b)); r++) is(r, i);
    }
  };
  const bas = new Uint32Array(N + 1);
  gez((r) => bas[r + 1]!++);
  for (let r = 0; r < N; r++) bas[r + 1]! += bas[r]!;
  const dolu = bas.slice();
  const kenar = new Uint32Array(bas[N]!);
  gez((r, i) => {
    kenar[dolu[r]!++] = i;
  });
  const k = { y0, y1, h, bas, kenar };
  kenarlar.set(halka, k);
  return k;
}

/** Even-odd test of one outline; its last point joins the first. */
export function halkada([x, y]: Readonly<Nokta>, halka: ArrayLike<number>): boolean {
  const k = kenarIzgara(halka);
  if (y < k.y0 || y > k.y1) return false;
  const r = Math.min(k.bas.length - 2, Math.max(0, Math.floor((y - k.y0) / k.h)));
  let ic = false;
  for (let e = k.bas[r]!; e < k.bas[r + 1]!; e++) {
    const i = 2 * k.kenar[e]!;
    const j = (i || halka.length) - 2;
    const [ax, ay, bx, by] = [halka[i]!, halka[i + 1]!, halka[j]!, halka[j + 1]!];
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) ic = !ic;
  }
  return ic;
}
/** Does the point lie inside one of the area's outlines? They are separate areas, not holes. */
export function icinde(p: Readonly<Nokta>, alan: Alan): boolean {
  const [x, y] = p;
  if (x < alan.x0 || x > alan.x1 || y < alan.y0 || y > alan.y1) return false;
  for (let i = 0; i < alan.hs.length; i++) if (halkada(p, alan.hs[i]!)) return true;
  return false;
}
