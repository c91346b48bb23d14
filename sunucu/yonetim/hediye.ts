// What the staff gives or takes, as the event's part and in the words of the report.
import type { Delta } from "../../harita/core/sozlesme";
import { adet, arasi, sayi, tr } from "../../harita/core/yardimci";
import { BV } from "../kural";
import { Ret } from "../yol";

const KAYNAKLAR = [
  ["elmas", "Elmas"],
  ["dem", "Demir"],
  ["ate", "Lav"],
  ["gum", "Gümüş"],
] as const;
/** Phones take in no more of one thing at once. */
const BIR_SEFERDE = 1000;
const EN_COK_KAYNAK = 1e12;

interface Verilen {
  delta: Delta;
  yazi: string;
}
type Istenen = { [K in "elmas" | "dem" | "ate" | "gum" | "xp" | "adet" | "tas" | "urun"]?: unknown };

/** `var_`: what he has, where something may be taken too: nobody loses more than that. */
export function hediyeOku(
  g: Istenen,
  enCokAdet: number,
  var_?: Record<"elmas" | "dem" | "ate" | "gum", number>,
): Verilen {
  const delta: Delta = {};
  const yazilar: string[] = [];
  for (const [k, ad] of KAYNAKLAR) {
    const enAz = var_ ? -Math.floor(sayi(var_[k])) : 0;
    const n = arasi(Math.trunc(sayi(g[k])), enAz, EN_COK_KAYNAK);
    if (!n) continue;
    delta[k] = n;
    yazilar.push(`${tr(n)} ${ad}`);
  }
  const xp = arasi(Math.floor(sayi(g.xp)), 0, EN_COK_KAYNAK);
  if (xp) {
    delta.xp = xp;
    yazilar.push(`${tr(xp)} Dost tecrübesi`);
  }
  if (g.tas) {
    const tas = String(g.tas);
    if (!Object.hasOwn(BV.TAS, tas)) throw new Ret(400, "Geçersiz");
    delta.tas = tas;
    const mucevher = `dt${BV.ESKI_DT[tas]}`; // his phone makes it of the stone
    yazilar.push(BV.URUN.find(({ k }) => k === mucevher)?.ad ?? tas);
  }
  if (g.urun) {
    const urun = BV.URUN.find(({ k }) => k === g.urun && !Object.hasOwn(BV.TAS, k));
    if (!urun) throw new Ret(400, "Geçersiz");
    if (urun.k === "telafi") throw new Ret(400, "Sandık boş"); // only a lost defence fills it
    const tane = arasi(Math.floor(sayi(g.adet)) || 1, 1, enCokAdet);
    const icindekiler = Object.entries(urun.ic ?? { [urun.k]: 1 }).filter(([k]) => k[0] !== "_");
    const sigan = Math.floor(BIR_SEFERDE / Math.max(...icindekiler.map(([, n]) => n)));
    if (tane > sigan) throw new Ret(400, `Bir seferde en çok ${sigan} tane · ${urun.ad}`);
    delta.urun = Object.fromEntries(icindekiler.map(([k, n]) => [k, n * tane]));
    yazilar.push(`${tr(tane)} ${urun.ad}`);
  }
  return { delta, yazi: yazilar.join(", ") };
}

type Kaynaklar = Partial<Record<(typeof KAYNAKLAR)[number][0], number>>;
/** Gems and resources alone, as a query may bring them too. */
export function kaynakOku(g: { [K in keyof Kaynaklar]?: unknown }): { delta: Kaynaklar; yazi: string } {
  const { delta, yazi } = hediyeOku(Object.fromEntries(KAYNAKLAR.map(([k]) => [k, adet(g[k])])), 0);
  return { delta: delta as Kaynaklar, yazi };
}
