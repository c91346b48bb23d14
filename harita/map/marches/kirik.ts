// The path of a march: two legs with one bend, so that armies seldom walk through castles and never all on one line.
import { BV } from "../../core/bv";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { koorDunya } from "../dunya/koordinat";
import { HUCRE, izgara } from "../dunya/uzam";
import { M } from "../engine/ortak";
import { bak } from "../yerler/bakilan";
import type { Rota } from "./kayitlar";
import { uzaklik } from "./yol";

// Kilometres
const KALE_YARICAP = 3;
const KUCUK_YARICAP = 1.65;
const UC_BOLGE = 4.8;
const PAY = 1.2;

/** A length as it looks on the tilted map. */
function duzBoy(a: Readonly<Nokta>, b: Readonly<Nokta>, egik: number = M.gorus.mod.egik): number {
  return Math.hypot(b[0] - a[0], (b[1] - a[1]) * egik);
}

/** How near a point comes to a leg. */
function ayakUzak(p: Nokta, a: Nokta, b: Nokta): number {
  const [dx, dy] = [b[0] - a[0], b[1] - a[1]];
  const boy = dx * dx + dy * dy;
  const t = boy ? Math.min(1, Math.max(0, ((p[0] - a[0]) * dx + (p[1] - a[1]) * dy) / boy)) : 0;
  return Math.hypot(p[0] - a[0] - t * dx, p[1] - a[1] - t * dy);
}

/** Cells of the spatial hash along a leg and around it. */
function hucreler(a: Nokta, b: Nokta, kume: Set<number>): boolean {
  const adim = Math.max(1, Math.ceil(uzaklik(a, b) / 15));
  if (adim > 4000) return false;
  for (let j = 0; j <= adim; j++) {
    const cx = Math.floor((a[0] + ((b[0] - a[0]) * j) / adim) / HUCRE);
    const cy = Math.floor((a[1] + ((b[1] - a[1]) * j) / adim) / HUCRE);
    for (let x = cx - 1; x <= cx + 1; x++) for (let y = cy - 1; y <= cy + 1; y++) kume.add(65536 * x + y);
  }
  return true;
}

/** The places that hold a castle. */
const kaleEngel = (): Yer[] => M.ILCE.filter((y) => y.us);

/** What stands in the way of two legs: 3 for a castle, 1 for a mine, creature or farm. */
export function yolEngel(bas: Nokta, kose: Nokta, son: Nokta, egik: number = M.gorus.mod.egik): number {
  const kume = new Set<number>();
  if (!hucreler(bas, kose, kume) || !hucreler(kose, son, kume)) return 0;
  for (const [p, q] of [
    [bas, kose],
    [kose, son],
  ] as const)
    bak({ x0: Math.min(p[0], q[0]), y0: Math.min(p[1], q[1]), x1: Math.max(p[0], q[0]), y1: Math.max(p[1], q[1]) });
  const e = ([x, y]: Nokta): Nokta => [x, y * egik];
  const [a, k, b] = [e(bas), e(kose), e(son)];
  const carpar = (o: Nokta, yaricap: number) => {
    const p = e(o);
    if (uzaklik(p, a) < UC_BOLGE || uzaklik(p, b) < UC_BOLGE) return false;
    return Math.min(ayakUzak(p, a, k), ayakUzak(p, k, b)) < yaricap + PAY;
  };
  let agirlik = 0;
  for (const [liste, kat, yaricap] of [
    [kaleEngel(), 3, KALE_YARICAP],
    [M.KAYNAK, 1, KUCUK_YARICAP],
    [M.YARATIK, 1, KUCUK_YARICAP],
  ] as const) {
    const iz = izgara(liste);
    for (const h of kume) for (const i of iz.get(h) ?? []) if (carpar(liste[i]!.o, yaricap)) agirlik += kat;
  }
  for (const { x, y } of BV.yukleOku().farm ?? []) if (carpar(koorDunya(x, y), KUCUK_YARICAP)) agirlik++;
  return agirlik;
}

const isaret = (x: number) => (x < 0 ? -1 : 1);

/** The two bends that a way offers, the preferred one first; none for a way of no length. */
function koseler(bas: Nokta, son: Nokta, eve: boolean, egik: number): [Nokta, Nokta] | null {
  const dx = son[0] - bas[0];
  const dy = (son[1] - bas[1]) * egik;
  const [ax, ay] = [Math.abs(dx), Math.abs(dy)];
  const c: Nokta = ax >= ay ? [isaret(dx) * ay, dy] : [dx, isaret(dy) * ax];
  const d: Nokta = [dx - c[0], dy - c[1]];
  const [u, v] = [Math.hypot(...c), Math.hypot(...d)];
  if (u + v === 0) return null;
  const dunya = ([x, y]: Nokta): Nokta => [bas[0] + x, bas[1] + y / egik];
  if (Math.min(u, v) < 0.08 * (u + v)) {
    // Nearly straight: a bow to one side in place of a corner.
    const boy = Math.hypot(dx, dy);
    let n: Nokta = [-dy / boy, dx / boy];
    if (n[1] < 0 || (n[1] === 0 && n[0] < 0)) n = [-n[0], -n[1]];
    const yana = (k: number) => dunya([dx / 2 + k * 0.12 * boy * n[0], dy / 2 + k * 0.12 * boy * n[1]]);
    return [yana(1), yana(-1)];
  }
  // Out over the shorter leg first, home over the longer one: both are the same corner.
  return u >= v === eve ? [dunya(c), dunya(d)] : [dunya(d), dunya(c)];
}

/** The bend of a route, or null. Counted once: it is asked for every visible army in every frame. */
export function rotaKirik(r: Rota | null): Nokta | null {
  if (!r?.p || r._duz) return null;
  if (r.M) return r.M;
  const [bas, son] = r.p;
  const no = r.seferId ?? (r.tur === "donus" ? r.sonucId : 0) ?? 0; // home on the road on which it came
  if (r._kM !== undefined && r._kP0 === bas && r._kP1 === son && r._kS === no) return r._kM;
  const egik = M.gorus.mod.egik;
  const aday = koseler(bas, son, r.hedef === M.benim, egik);
  let kose: Nokta | null = null;
  if (aday) {
    const tek = Math.abs(no % 2);
    const [ilk, oteki] = [aday[tek]!, aday[1 - tek]!];
    const engel = yolEngel(bas, ilk, son, egik);
    kose = engel > 0 && yolEngel(bas, oteki, son, egik) < engel ? oteki : ilk;
  }
  Object.assign(r, { _kM: kose, _kP0: bas, _kP1: son, _kS: no });
  return kose;
}

/** The point after a share of the way, and the leg on which it lies. */
export function rotaYer(r: Rota, f: number): { n: Nokta; a: Nokta; b: Nokta } {
  const oran = Math.min(1, Math.max(0, f || 0));
  const [bas, son] = r.p;
  const ara = (a: Nokta, b: Nokta, t: number) => {
    const n: Nokta = [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t];
    return { n, a, b };
  };
  const k = rotaKirik(r);
  if (!k) return ara(bas, son, oran);
  const [L1, L2] = [duzBoy(bas, k), duzBoy(k, son)];
  const c = oran * (L1 + L2);
  if (c <= L1) return ara(bas, k, L1 ? c / L1 : 1);
  return ara(k, son, L2 ? (c - L1) / L2 : 1);
}
