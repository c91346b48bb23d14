// The commander who rides with an army.
import { BV } from "../../../core/bv";
import type { Yuruyen } from "../../engine/ortak";
import { resimAl } from "../../engine/resim-al";
import { mipKare } from "../../engine/resimler";
import type { Sahne } from "../../engine/ressam";
import type { Resim } from "../../engine/yuzey";
import { ADIM_MS, golge } from "./figur";

export interface Komutan {
  gorunum?: string;
  sv?: number;
}
type KomutanYonu = "yan" | "on" | "arka" | "capon" | "caparka";
const DOSYA: Record<KomutanYonu, string> = { yan: "yuru", on: "on", arka: "arka", capon: "capon", caparka: "caparka" };
/** Height of a commander for a unit of size. */
export const KOM_BOY = 1.38;
const KARE_SAYI = 12;

interface Gorunum {
  yuru: Partial<Record<KomutanYonu, Resim[]>>;
  binici?: Resim;
}
const gorunumler = new Map<string, Gorunum>();
async function yukle(dosya: string, g: Gorunum): Promise<void> {
  g.binici = await resimAl(`gorsel/komutan/${dosya}-binici.webp`);
  for (const yon of Object.keys(DOSYA) as KomutanYonu[]) {
    const adresler = Array.from({ length: KARE_SAYI }, (_, i) => `gorsel/komutan/${dosya}-${DOSYA[yon]}${i + 1}.webp`);
    const kareler = await Promise.all(adresler.map(resimAl));
    // A walk with a missing step is never shown.
    if (kareler.every((k) => k !== undefined)) g.yuru[yon] = kareler;
  }
}
function gorunumAl(ad?: string): Gorunum | undefined {
  const dosya = BV.komutanGorunumVar(ad) && BV.KOM_GORUNUM[ad].dosya;
  if (!dosya) return undefined;
  let g = gorunumler.get(dosya);
  if (!g) {
    g = { yuru: {} };
    gorunumler.set(dosya, g);
    void yukle(dosya, g);
  }
  return g;
}

export function komYon(dx: number, dy: number): KomutanYonu {
  const e = dy / (Math.hypot(dx, dy) || 1);
  if (Math.abs(e) > 0.82) return e < 0 ? "arka" : "on";
  if (Math.abs(e) > 0.38) return e < 0 ? "caparka" : "capon";
  return "yan";
}

/** Stands on the point; gives the upper edge of the picture, or null while there is none. */
export function komutanCiz(
  { g, simdi }: Sahne,
  kom: Komutan | null,
  k: { x: number; y: number; boy: number; saga: boolean; yurur: boolean; faz?: number; yon?: KomutanYonu },
): number | null {
  const gorunum = kom && gorunumAl(kom.gorunum);
  if (!gorunum) return null;
  const yon = k.yon && gorunum.yuru[k.yon] ? k.yon : "yan";
  // Who stops stands in his first step: the rider's picture would put him on a horse.
  const adim = k.yurur ? (Math.floor(simdi / ADIM_MS) + (k.faz ?? 0)) % KARE_SAYI : 0;
  const yuru = gorunum.yuru[yon]?.[adim];
  const resim = yuru ?? gorunum.binici;
  if (!resim) return null;
  const en = (resim.width * k.boy) / resim.height;
  // The walk looks to the right, the standing rider to the left.
  const ayna = yuru ? !k.saga && yon !== "on" && yon !== "arka" : k.saga;
  g.save();
  g.translate(k.x, k.y);
  if (ayna) g.scale(-1, 1);
  g.drawImage(mipKare(resim, k.boy), -en / 2, -k.boy, en, k.boy);
  g.restore();
  return k.y - k.boy;
}

interface KomutanYeri {
  kom: Komutan;
  faz: number;
  x: number;
  y: number;
  hop: number;
}

/** Those behind the leader (`arkada`), or those before him. */
export function komutanlariCiz(
  s: Sahne,
  yerler: readonly KomutanYeri[],
  o: { liderY: number; arkada: boolean; boy: number; dev: boolean; dx: number; dy: number; yurur: boolean },
): number | null {
  const boy = o.boy * (o.dev ? 0.43 : 1);
  const bh = boy * (o.dev ? 0.68 : 0.95) * KOM_BOY;
  let ust: number | null = null;
  for (const { kom, faz, x, y, hop } of yerler) {
    if (y < o.liderY - 1 !== o.arkada) continue;
    golge(s.g, x, y, 0.25 * boy, 0.08 * boy, 0.34);
    const yon = komYon(o.dx, o.dy);
    const t = komutanCiz(s, kom, { x, y: y - hop, boy: bh, saga: o.dx >= 0, yurur: o.yurur, faz, yon });
    if (t === null) continue;
    ust = Math.min(ust ?? t, t);
  }
  return ust;
}

/** Who leads an army; nobody leads scouts. */
export function konvoyKomutan(y: Yuruyen): Komutan | null {
  if (y.gozcu) return null;
  return y.diger ? (y.diger.kom ?? null) : BV.komutanBen();
}
