// The battle between players: the game's own strengths and rounds, laid over everybody who stands on either side. Pure.
import { AGIRLAR, BIRIMLER, BIRLIKLER, orduTopla } from "../../harita/core/kural/birlikler";
import type { Durum, Ordu, SavasSatiri } from "../../harita/core/tipler";
import { adet, askerToplam } from "../../harita/core/yardimci";
import { BV } from "../kural";

/** The troops of one player on one side. */
export interface Birlik {
  d: Durum;
  ordu: Ordu;
  /** Does his companion fight along? */
  dostlu: boolean;
  /** His commander's level, 0 without one. */
  komSv: number;
  /** Alliance research, in per cent. */
  ek: number;
}
interface Meydan {
  /** The founder of a rally first. */
  saldiran: Birlik[];
  /** What fighting together gives the attackers. */
  kat: number;
  /** Who owns the place; without him only helpers stand there. */
  savunan?: Birlik;
  destek: Birlik[];
  /** Tower, wall and traps of the owner count; in the open only armies do. */
  kalede: boolean;
  /** What the alliance's area adds to a castle's defence, as a fraction. */
  alan: number;
}
export interface SavasSonucu {
  kazandi: boolean;
  A: number;
  D: number;
  turlar: [number, number][];
  /** The share that the attackers lost. */
  oran: number;
  saldiran: SavasSatiri[][];
  savunan: SavasSatiri[];
  destek: SavasSatiri[][];
  tuzakGuc: number;
  /** The defenders' heaviest kind. */
  agir: string;
}

/** Fortune decides between equals. */
const SANS = 0.05;
/** Of those who fall, this part dies at once; the others reach the hospital while it has room. */
const OLEN_PAY = 0.3;
/** What even the easiest attack costs. */
const EN_AZ_KAYIP = 0.03;
/** So many a soldier fells at most: carriers have no strength of their own, and a single one would beat thousands. */
export const EN_COK_DUSEN = 10;
/** A castle without a wall. */
const SURSUZ = 0.8;

/** Of every kind as many as there are. */
export const enAz = (ordu: Ordu, olan: Ordu): Ordu =>
  Object.fromEntries(BIRIMLER.map((k) => [k, Math.min(adet(ordu[k]), adet(olan[k]))]));
/** The heavy kind of which an army has most: others beat it more easily. Without any it has no weak side. */
export function enAgir(ordu: Ordu): string {
  const agir = AGIRLAR.reduce((enCok, k) => (adet(ordu[k]) > adet(ordu[enCok]) ? k : enCok));
  return adet(ordu[agir]) ? agir : "";
}

function guc(b: Birlik, tur: "kale" | "savunma", agir: string): number {
  const temel = BV.saldiriGucu(b.d, 1, b.ordu, { tur, agir }) / (b.dostlu ? 1 : BV.dostCarpan(b.d));
  const komutan = b.komSv ? (tur === "kale" ? BV.komKatSal(b.komSv) : BV.komKatSav(b.komSv)) : 1;
  return temel * komutan * (1 + b.ek / 100);
}

function kayiplar({ d, ordu }: Birlik, oran: number): SavasSatiri[] {
  let yer = Math.max(0, BV.hastaneKapasite(d) - BV.yaraliSay(d));
  return BIRIMLER.map((k) => {
    const giden = adet(ordu[k]);
    const dusen = Math.min(giden, Math.round(giden * oran * BIRLIKLER[k].kayip));
    const yarali = Math.min(dusen - Math.round(OLEN_PAY * dusen), yer);
    yer -= yarali;
    return { k, ad: BV.AD[k], giden, yarali, olen: dusen - yarali, kalan: giden - dusen };
  });
}

const hepsi = (birlikler: Birlik[], tur: "kale" | "savunma", karsi: string): number =>
  birlikler.reduce((t, b) => t + guc(b, tur, karsi), 0);
const savunanlari = ({ savunan, destek }: Pick<Meydan, "savunan" | "destek">): Birlik[] =>
  savunan ? [savunan, ...destek] : destek;

/** What holds a place against an army; a scout does not know yet which one will come. */
export function savunmaGucu(m: Omit<Meydan, "saldiran" | "kat">, gelen: Ordu = {}): { D: number; tuzakGuc: number } {
  const ev = m.savunan?.d;
  const kale = m.kalede && ev ? (1 + BV.kuleSavunma(ev) + m.alan) * (ev.sur === 0 ? SURSUZ : 1) : 1;
  const tuzakGuc = m.kalede && ev ? BV.tuzakGuc(ev, gelen) : 0;
  return { D: Math.round(hepsi(savunanlari(m), "savunma", enAgir(gelen)) * kale + tuzakGuc), tuzakGuc };
}

export function savas(m: Meydan, zar: () => number): SavasSonucu {
  const savunanlar = savunanlari(m);
  const [gelen, duran] = [m.saldiran, savunanlar].map((taraf) => orduTopla(taraf.map((b) => b.ordu))) as [Ordu, Ordu];
  const agir = enAgir(duran);
  const A = Math.round(hepsi(m.saldiran, "kale", agir) * m.kat * (1 - SANS + 2 * SANS * zar()));
  const { D, tuzakGuc } = savunmaGucu(m, gelen);

  // Where nobody stands nobody falls. Nor does an army fell more than it is itself: a castle with one soldier would cost
  // whoever takes it thousands, and a single attacker a full one the fiftieth part of its own.
  const enAz = [Math.min(EN_AZ_KAYIP, D / Math.max(1, A)), 0] as const;
  const { ka, kd, turlar } = savunanlar.length ? BV.turSavas(A / Math.max(1, D), enAz) : { ka: 0, kd: 0, turlar: [] };
  const dusen = Math.min(kd, (EN_COK_DUSEN * askerToplam(gelen)) / Math.max(1, askerToplam(duran)));
  return {
    kazandi: A > D,
    A,
    D,
    turlar: turlar.map(([a, d]) => [a, Math.max(d, Math.floor(1000 * (1 - dusen)) / 10)]), // whoever did not fall is there
    oran: ka,
    saldiran: m.saldiran.map((b) => kayiplar(b, ka)),
    savunan: m.savunan ? kayiplar(m.savunan, dusen) : [],
    destek: m.destek.map((b) => kayiplar(b, dusen)),
    tuzakGuc,
    agir,
  };
}

export const kalanOrdu = (satir: readonly SavasSatiri[]): Ordu => Object.fromEntries(satir.map((s) => [s.k, s.kalan]));
export const toplam = (satir: readonly Omit<SavasSatiri, "k">[], alan: "giden" | "yarali" | "olen" | "kalan"): number =>
  satir.reduce((t, s) => t + s[alan], 0);
/** What an army's losses change in its owner's state. */
export function kayipDelta(satir: readonly SavasSatiri[]): { suru: Ordu; yarali: Ordu } {
  const dusen = satir.filter((s) => s.yarali + s.olen > 0);
  return {
    suru: Object.fromEntries(dusen.map((s) => [s.k, -(s.yarali + s.olen)])),
    yarali: Object.fromEntries(dusen.filter((s) => s.yarali > 0).map((s) => [s.k, s.yarali])),
  };
}

const YAGMA = 0.25;
/**
 * What winners carry home: a part of what the store does not protect, in equal shares of both kinds. Their alliance's research
 * takes `ek` per cent more.
 */
export function ganimet(ev: Durum, tasinan: number, ek = 0): [dem: number, ate: number] {
  const acik = 1 - BV.depoKoru(ev);
  const [dem, ate] = [adet(ev.dem) * acik * YAGMA, adet(ev.ate) * acik * YAGMA];
  const pay = Math.min(1, tasinan / Math.max(1, dem + ate)) * (1 + ek / 100);
  return [Math.floor(dem * pay), Math.floor(ate * pay)];
}
export const bosMu = (ordu: Ordu): boolean => askerToplam(ordu) === 0;
