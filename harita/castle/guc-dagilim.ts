// Where the attack power of the player's troops comes from. The shares add up to the total that the same window shows.
import type { Cekirdek } from "../core/bv";
import { BIRIMLER } from "../core/kural/birlikler";
import type { Birim, Durum } from "../core/tipler";
import { adet } from "../core/yardimci";

export interface Dagilim {
  /** Bare troops, and everything together. */
  B: number;
  T: number;
  kisla: number;
  arastirma: number;
  ekipman: number;
  mucevher: number;
  dost: number;
  diger: number;
  /** Percentages of outfits, gems, stones with VIP, and the castle's level. */
  E: number;
  G: number;
  V: number;
  kaleYuzde: number;
  /** Factors of companion, castle and everything else. */
  fD: number;
  fK: number;
  fE: number;
  birimGuc: (b: Birim) => number;
}

/** The part of a gain that a factor explains: factors multiply, so the gain is split by their logarithms. */
export const logPay = (f: number, once: number, sonra: number): number =>
  once > 0 && sonra > once && f > 0 ? (Math.log(f) / Math.log(sonra / once)) * (sonra - once) : 0;

/** A share divided in proportion to three percentages. */
export function ucePay(pay: number, E: number, G: number, V: number): [number, number, number] {
  const t = E + G + V;
  return t > 0 ? [(pay * E) / t, (pay * G) / t, (pay * V) / t] : [0, 0, 0];
}

function komutanKiyafeti(BV: Cekirdek, d: Durum): number {
  if (!d.kmKiy && !d.kmTas) return 0;
  const giyilen = BV.kmKiy(d);
  return BV.KIYAFET.reduce(
    (t, [k, , tur, yuzde]) => (tur === "sal" || tur === "can" ? t + yuzde * (BV.KY_KAT[adet(giyilen[k])] ?? 0) : t),
    0,
  );
}

export function gucDagilimi(BV: Cekirdek, d: Durum): Dagilim {
  const topla = (f: (b: Birim) => number) => BIRIMLER.reduce((t, b) => t + adet(d.suru[b]) * BV.BIRLIK[b][0] * f(b), 0);
  const arastirmaKat = (b: Birim) => 1 + (BV.AR_PUAN / 100) * BV.arSv(d, b);
  const B = topla(() => 1);
  const K = topla((b) => BV.kislaKat(d, b));
  const R = topla((b) => BV.kislaKat(d, b) * arastirmaKat(b));
  const fD = BV.dostCarpan(d);
  const fK = 1 + (BV.KALE_PUAN / 100) * d.kale;
  const fE = BV.ekGuc(d);
  const T = BV.saldiriGucu(d);
  const E = BV.kyYuzde(d, "sal") + BV.kyYuzde(d, "can") + komutanKiyafeti(BV, d);
  const G = Math.max(0, BV.parsYuzde(d, "sal") + BV.parsYuzde(d, "can") - E);
  const V = BV.tasYuzde(d, "sal") + ((d.vip ?? 0) > Date.now() ? BV.VIP_GUC : 0);
  const pay = (f: number) => logPay(f, B, T);
  const [ekipman, mucevher, tasVip] = ucePay(pay(fE), E, G, V);
  return {
    B,
    T,
    kisla: B ? pay(K / B) : 0,
    arastirma: K ? pay(R / K) : 0,
    ekipman,
    mucevher,
    dost: pay(fD),
    diger: pay(fK) + tasVip,
    E,
    G,
    V,
    kaleYuzde: BV.KALE_PUAN * d.kale,
    fD,
    fK,
    fE,
    birimGuc: (b) => adet(d.suru[b]) * BV.birlikGuc(d, b) * fD * fK * fE,
  };
}
