// The commander who rides with an army.
import { BV } from "../../../core/bv";
import { isi } from "../../../core/kural/sefer-turleri";
import { resimAl } from "../../engine/resim-al";
import type { Sahne } from "../../engine/ressam";
import type { Resim } from "../../engine/yuzey";
import { mipKare } from "../../yerler/resimler";
import type { Yuruyen } from "../kayitlar";
import { ADIM_MS, golge } from "./figur";

export interface Komutan {
  gorunum?: string;
  sv?: number;
}
type KomutanYonu = "yan" | "on" | "arka" | "capon" | "caparka";
const DOSYA: Record<KomutanYonu, string> = { yan: "yuru", on: "on", arka: "arka", capon: "capon", caparka: "caparka" };
/** Height of a commander for a unit of size. */
const KOM_BOY = 1.38;
const KARE_SAYI = 12;

interface Gorunum {
  yuru: Partial<Record<KomutanYonu, Resim[]>>;
  binici?: Resim;
}
const gorunumler = new Map<string, Gorunum>();
async function yukle(dosya: string, g: Gorunum): Promise<void> {
  for (const yon of Object.keys(DOSYA) as KomutanYonu[]) {
    const adresler = Array.from({ length: KARE_SAYI }, (_, i) => `gorsel/komutan/${dosya}-${DOSYA[yon]}${i + 1}.webp`);
    const kareler = await Promise.all(adresler.map(resimAl));
    // A walk with a missing step is never shown.
    if (kareler.every((k) => k !== undefined)) g.yuru[yon] = kareler;
    // Only who can't walk sits on his horse: nobody dismounts on the way.
    else if (yon === "yan") g.binici = await resimAl(`gorsel/komutan/${dosya}-binici.webp`);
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

/** His pictures come before he is seen. */
export const komutanYukle = (): void => void gorunumAl(BV.komutanBen()?.gorunum);

export function komYon(dx: number, dy: number): KomutanYonu {
  const e = dy / (Math.hypot(dx, dy) || 1);
  if (Math.abs(e) > 0.82) return e < 0 ? "arka" : "on";
  if (Math.abs(e) > 0.38) return e < 0 ? "caparka" : "capon";
  return "yan";
}

/** He stands on the point; `T` is the clock of his steps, 0 while he stands still. */
export function komutanCiz(
  { g }: Sahne,
  kom: Komutan | null,
  k: { x: number; y: number; boy: number; saga: boolean; T: number; yon?: KomutanYonu },
): void {
  const gorunum = kom && gorunumAl(kom.gorunum);
  if (!gorunum) return;
  const yon = k.yon && gorunum.yuru[k.yon] ? k.yon : "yan";
  // Who stops stands in his first step: the rider's picture would put him on a horse.
  const adim = Math.floor(k.T / ADIM_MS) % KARE_SAYI;
  const yuru = gorunum.yuru[yon]?.[adim];
  const resim = yuru ?? gorunum.binici;
  if (!resim) return;
  const en = (resim.width * k.boy) / resim.height;
  // The walk looks to the right, the standing rider to the left.
  const ayna = yuru ? !k.saga && yon !== "on" && yon !== "arka" : k.saga;
  g.save();
  g.translate(k.x, k.y);
  if (ayna) g.scale(-1, 1);
  g.drawImage(mipKare(resim, k.boy), -en / 2, -k.boy, en, k.boy);
  g.restore();
}

export interface KomutanYeri {
  kom: Komutan;
  x: number;
  y: number;
  /** Where he looks, as an angle on the screen. */
  aci: number;
  /** The size of whom he leads with, in pixels, and whether that is a giant. */
  boy: number;
  dev: boolean;
  hop?: number;
  opak?: number;
}
/** His height beside a leader of this size. */
export const komutanBoyu = ({ boy, dev }: Pick<KomutanYeri, "boy" | "dev">): number =>
  boy * (dev ? 0.43 * 0.68 : 0.95) * KOM_BOY;

export function komutanFigurCiz(s: Sahne, k: KomutanYeri, T: number): void {
  const [dx, dy] = [Math.cos(k.aci), Math.sin(k.aci)];
  const { kom, x, y, hop = 0, opak = 1 } = k;
  const gorunum = gorunumAl(kom.gorunum);
  if (!gorunum?.binici && !gorunum?.yuru.yan) return;
  const boy = k.boy * (k.dev ? 0.43 : 1);
  s.g.globalAlpha = opak;
  golge(s.g, x, y, 0.25 * boy, 0.08 * boy, 0.34);
  komutanCiz(s, kom, { x, y: y - hop, boy: komutanBoyu(k), saga: dx >= 0, T, yon: komYon(dx, dy) });
  s.g.globalAlpha = 1;
}

/** Who leads an army; nobody leads scouts. */
export function konvoyKomutan(y: Yuruyen): Komutan | null {
  if (isi(y.r).dusman === "gozcu") return null;
  return y.diger ? (y.diger.kom ?? null) : BV.komutanBen();
}
