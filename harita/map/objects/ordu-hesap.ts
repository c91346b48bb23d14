// The arithmetic of the army dialog: how many may go, what that costs, and the chance to win. Pure.
import { BV } from "../../core/bv";
import { BIRIMLER } from "../../core/kural/birlikler";
import type { Birim, Durum, HazirOrdu } from "../../core/tipler";
import { adet, arasi, askerToplam, sayi } from "../../core/yardimci";

/** Every kind of unit, zeros included. */
export type Secim = Record<Birim, number>;

const herBiri = (f: (b: Birim) => number): Secim => Object.fromEntries(BIRIMLER.map((b) => [b, f(b)])) as Secim;

/** Down to the march limit, each kind by its share. */
export function sigdir(secim: Secim, sinir: number): Secim {
  const toplam = askerToplam(secim);
  return toplam > sinir ? herBiri((b) => Math.floor((secim[b] * sinir) / toplam)) : secim;
}
/** A share of those who may go. */
export function kismi(evde: Secim, oran: number, sinir: number): Secim {
  const gidebilen = sigdir(evde, sinir);
  return herBiri((b) => Math.round(adet(gidebilen[b]) * oran));
}
export const kayitli = (evde: Secim, ordu: HazirOrdu, sinir: number): Secim =>
  sigdir(
    herBiri((b) => Math.min(adet(evde[b]), adet(ordu[b]))),
    sinir,
  );

/** One kind set anew: never more than are at home, nor than the others leave room for. */
export function birimSec(secim: Secim, b: Birim, n: number, evde: Secim, sinir: number): Secim {
  const oda = Math.max(0, sinir - (askerToplam(secim) - secim[b]));
  return { ...secim, [b]: Math.min(arasi(adet(n), 0, adet(evde[b])), oda) };
}

/** Attack power of a selection; without the companion it is less than half. */
export function secimGucu(d: Durum, secim: Secim, dostlu: boolean, yaratik: boolean): number {
  const guc = BV.saldiriGucu(d, 1, secim, yaratik ? { tur: "yaratik" } : undefined);
  return dostlu ? guc : guc / BV.dostCarpan(d);
}
/** What the commander adds in a hunt, by the bonus that the server has told. */
export const komSalKat = (): number => 1 + Math.max(0, sayi(BV.komutanBen()?.bonus?.sal)) / 100;
/** Chance to beat a power that may turn out a tenth more or less, in per cent. */
export function kazanmaSansi(guc: number, rakip: number): number {
  return Math.round(100 * arasi((guc - 0.9 * rakip) / (0.2 * rakip), 0, 1));
}

/** Emblem of the heading and icon of the send button. */
export const AMBLEM = {
  destek: ["defnekalkan", "kalkan"],
  saldiri: ["kilic2", "kilic2"],
  yaratik: ["ejder", "kilic2"],
  kaynak: ["kazmaamb", "kazma"],
  kamp: ["kazmaamb", "cizme"],
  toplu: ["tepe", "cizme"],
} as const;
