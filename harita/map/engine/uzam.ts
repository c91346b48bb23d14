// Which records of a long list lie in the view, and whether a point lies inside an outline: both without looking at all.
import type { Alan, Nokta } from "./ortak";
import type { Sahne } from "./ressam";

interface Noktali {
  o: Readonly<Nokta>;
}
interface Izgara {
  hucre: Map<number, number[]>;
  boy: number;
  ilk: unknown;
  son: unknown;
}
/** Side of a square, km. */
export const HUCRE = 30;
const KISA_LISTE = 300;
const anahtar = (i: number, j: number) => 65536 * i + j;
const izgaralar = new WeakMap<readonly Noktali[], Izgara>();

/**
 * The list's records by squares of 30 km. Built anew when the list has another length, beginning or end; what is only
 * appended is added. A record whose point changes must be replaced, not edited.
 */
export function izgara(liste: readonly Noktali[]): Map<number, number[]> {
  let iz = izgaralar.get(liste);
  const n = liste.length;
  const uzadi = iz && iz.boy > 0 && n >= iz.boy && liste[0] === iz.ilk && liste[iz.boy - 1] === iz.son;
  if (!iz || !uzadi) {
    iz = { hucre: new Map(), boy: 0, ilk: liste[0], son: undefined };
    izgaralar.set(liste, iz);
  }
  for (let k = iz.boy; k < n; k++) {
    const [x, y] = liste[k]!.o;
    const a = anahtar(Math.floor(x / HUCRE), Math.floor(y / HUCRE));
    const hucre = iz.hucre.get(a);
    if (hucre) hucre.push(k);
    else iz.hucre.set(a, [k]);
  }
  iz.boy = n;
  iz.son = liste[n - 1];
  return iz.hucre;
}

/**
 * The records in the part of the surface that is being painted, grown by a margin of device pixels, in the list's order.
 * Some may lie a little outside; short lists come back whole.
 */
export function gorunen<T extends Noktali>(
  liste: readonly T[],
  { gorus, x0, y0, x1, y1 }: Pick<Sahne, "gorus" | "x0" | "y0" | "x1" | "y1">,
  pay: number,
  altPay = pay,
): readonly T[] {
  if (liste.length < KISA_LISTE) return liste;
  const k = gorus.kutu(x0 - pay, y0 - pay, x1 + pay, y1 + altPay);
  const [i0, i1, j0, j1] = [k.x0, k.x1, k.y0, k.y1].map((v) => Math.floor(v / HUCRE)) as [
    number,
    number,
    number,
    number,
  ];
  if (!((i1 - i0 + 1) * (j1 - j0 + 1) <= liste.length / 3)) return liste; // also when a corner has no point in the world
  const hucreler = izgara(liste);
  const sira: number[] = [];
  for (let i = i0; i <= i1; i++)
    for (let j = j0; j <= j1; j++) {
      const h = hucreler.get(anahtar(i, j));
      if (h) sira.push(...h);
    }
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
