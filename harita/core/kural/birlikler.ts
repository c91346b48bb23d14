// The troop kinds, one row each: what the rules ask of a kind is a column of this table. Its price stands in `insaat.ts`, its
// description in `harita/castle`: the compiler asks for both when `Birim` has a new name.
import type { Birim, Ordu } from "../tipler";
import { adet } from "../yardimci";

interface Satir {
  ad: string;
  /** The building that trains it. */
  bina: string;
  saldiri: number;
  guc: number;
  yuk: number;
  /** Which kind it beats. */
  yener?: Birim;
  /** Of an army's losses it bears this many times its share. */
  kayip: number;
}
export const BIRLIKLER = {
  koc: { ad: "Koç Muharibi", bina: "Muharip Kışlası", saldiri: 10, guc: 4, yuk: 20, yener: "at", kayip: 1 },
  ari: { ad: "Gök Akıncı", bina: "Ejderha Yuvası", saldiri: 16, guc: 4, yuk: 10, yener: "koc", kayip: 1.3 },
  at: { ad: "Fırtına Süvarisi", bina: "Süvari Ahırı", saldiri: 12, guc: 6, yuk: 30, yener: "ari", kayip: 1 },
  gergedan: { ad: "Çelik Muhafız", bina: "Çelik Atölyesi", saldiri: 9, guc: 14, yuk: 40, kayip: 1 },
  karinca: { ad: "Taşıyıcı", bina: "Taşıyıcı Kampı", saldiri: 0, guc: 1, yuk: 80, kayip: 0.5 },
} satisfies Record<Birim, Satir>;

/** One column of the table, by kind. */
export const sutun = <K extends keyof Satir>(tablo: Record<Birim, Satir>, k: K): Record<Birim, Satir[K]> =>
  Object.fromEntries(Object.entries(tablo).map(([b, s]) => [b, s[k]])) as Record<Birim, Satir[K]>;

const satirlar = Object.entries(BIRLIKLER) as [Birim, Satir][];

export const BIRIMLER: readonly Birim[] = satirlar.map(([b]) => b);
/** A barracks is called by the kind that it trains. */
export const birimMi = (kod: string): kod is Birim => Object.hasOwn(BIRLIKLER, kod);
/**
 * An army, or whatever else is kept for each kind, row by row as it stands there. Kinds of a newer server are among them, so that
 * nobody is lost who is written back; who looks into a table with them asks `birimMi` first.
 */
export const birimleri = <T>(ordu: Partial<Record<Birim, T>> | undefined): [Birim, T][] =>
  Object.entries(ordu ?? {}) as [Birim, T][];
/** Several armies as one. */
export const orduTopla = (ordular: readonly (Ordu | undefined)[]): Ordu =>
  Object.fromEntries(BIRIMLER.map((k) => [k, ordular.reduce((t, o) => t + adet(o?.[k]), 0)]));
/** Those that fight, and of these the heavy ones: each is beaten by another. */
export const SAVASANLAR: Birim[] = satirlar.filter(([, s]) => s.saldiri > 0).map(([b]) => b);
export const AGIRLAR: Birim[] = satirlar.filter(([, s]) => s.yener).map(([b]) => b);
/** Who beats this kind. */
export const yenen = (b: string): Birim | undefined => satirlar.find(([, s]) => s.yener === b)?.[0];

export const BINA_ADI: Record<Birim | "depo" | "tamir", string> = {
  ...sutun(BIRLIKLER, "bina"),
  depo: "Depo",
  tamir: "Hastane",
};
