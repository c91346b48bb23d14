// The damage numbers above the besieged castle.
import { tr } from "../../../core/yardimci";
import type { An } from "./an";
import { YAZI_PAY, yaziBoya } from "./boya";
import { ustHasar } from "./ust-hasar";

const SUR = 1.3;
const BUYUK = 9;
const KABARMA = 1.2;
/** Room that the numbers take above the castle and to its sides, and what the top bar takes of the screen. */
const ALAN = 160;
const YAN = 120;
const UST = 40;
const Z = 500_000;

/** Where the room above a castle begins: under the top bar, and under the list of armies where that reaches over the castle. */
function ustKenar(x: number): number {
  const liste = globalThis.document?.getElementById("bvseritler")?.getBoundingClientRect();
  return liste?.height && liste.right > x - YAN ? Math.max(UST, liste.bottom) : UST;
}
/** A damage number of the siege; a small one is dropped while all four places are taken. */
export function hasar(an: An, miktar: number, { kritik = false, buyuk = false, kat = 1 } = {}): void {
  const { F, k, hal } = an;
  const { etki } = hal;
  const dolu = new Set(etki.sayi.filter((s) => F - s.t0 < SUR).map((s) => s.yuva));
  const yuva = buyuk ? BUYUK : [0, 1, 2, 3].find((q) => !dolu.has(q));
  if (yuva === undefined) return;
  const punto = (kritik ? 22 * 1.15 : 30 * 0.8) * kat * k.d * (buyuk ? 1.6 : 1);
  const metin = `${kritik ? "KRİTİK! " : ""}-${tr(miktar)}`;
  const doku = an.doku(yaziBoya(metin, Math.round(punto * KABARMA), kritik));
  etki.sayi = etki.sayi.filter((s) => s.yuva !== yuva);
  etki.ust = ustKenar(k.cx / k.d);
  etki.sayi.push({ yuva, t0: F, doku, boy: punto * YAZI_PAY });
  if (k.benimki && F - etki.ustT >= 0.45) {
    etki.ustT = F;
    ustHasar(Math.max(1, Math.round(miktar / 40)));
  }
}

export function sayiCiz({ F, k, f, hal }: An): void {
  const { d } = k;
  const kaleTepe = (k.kale ? k.kale.y : k.cy - 0.7 * k.kb) - 6 * d;
  // On a low screen they move together, and down over the roofs.
  const { ust } = hal.etki;
  const tepe = Math.max(kaleTepe, (ust + 0.6 * ALAN) * d);
  const sikis = Math.min(1, (tepe / d - ust) / ALAN);
  hal.etki.sayi = hal.etki.sayi.filter((s) => F - s.t0 < SUR);
  for (const { yuva, t0, doku, boy } of hal.etki.sayi) {
    const a = (F - t0) / SUR;
    const kat = a < 0.15 ? 0.5 + (a / 0.15) * 0.7 : KABARMA - Math.min(0.2, a - 0.15);
    const [yana, yukari] = yuva === BUYUK ? [0, 125] : [yuva % 2 ? 62 : -62, 30 * yuva];
    const y = tepe - (yukari + 16 * a) * sikis * d;
    f.resim({ doku, x: k.cx + yana * d, y, z: Z + yuva, boy: boy * kat, ay: 0.5, alfa: Math.min(1, (1 - a) / 0.3) });
  }
}
