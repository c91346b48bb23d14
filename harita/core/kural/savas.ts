// Battles against castles that the device itself decides, and what an army can do.

import { BV } from "../bv";
import type { Birim, Durum, Ordu, SavasRaporu, SavasSatiri } from "../tipler";
import { adet, arasi, istatistik, kalanMs, sayi, tr } from "../yardimci";
import type { SavasHali } from "./birlik";
import { BIRIMLER, BIRLIKLER, birimMi } from "./birlikler";
import { gidenOrdu, raporYaz, savasOzeti } from "./savas-ortak";

export const KALE_PUAN: number = 4;
/** Per cent that VIP adds to attack and defence. */
export const VIP_GUC: number = 5;
// Round battles: share killed a round at equal strength, exponent of the strength ratio, most rounds, most lost a round
export const TUR_K: number = 0.095;
export const TUR_E: number = 1.5;
export const TUR_SAYI: number = 5;
export const TUR_TAVAN: number = 0.85;
/** Soldiers a march takes per castle level. */
export const SEFER_KAT: number = 9936;
export const BSEFER_YUZDE: number = 20;
export const TOPHIZ_YUZDE: number = 25;
export const HASTANE_KAT: number = 1.15;

const kaleKat = (d: Durum) => 1 + (BV.KALE_PUAN / 100) * sayi(d.kale, 1);

export function ekGucYuzde(d: Durum, tur = "sal"): number {
  const vip = kalanMs(d.vip) > 0 ? BV.VIP_GUC : 0;
  return BV.tasYuzde(d, tur) + vip + BV.parsYuzde(d, tur) + BV.parsYuzde(d, "can");
}
export function ekGuc(d: Durum, hal?: SavasHali): number {
  return 1 + BV.ekGucYuzde(d, hal?.tur === "savunma" ? "sav" : "sal") / 100;
}
/** What the companion multiplies an army's power with. */
export function dostCarpan(d: Durum): number {
  const kat = BV.KALE_PUAN / 100;
  return (2 * (1 + kat * (sayi(d.kale, 1) + sayi(d.yoldasSv, 1)))) / (1 + kat * sayi(d.kale, 1));
}
/** What fighting together gives. */
export function brenvaldKat(n: number): number {
  return n >= 5 ? 1.4 : n >= 3 ? 1.3 : 1.2;
}
export function saldiriGucu(d: Durum, n = 1, ordu?: Ordu | null, hal?: SavasHali): number {
  const giden = ordu ?? d.suru;
  const temel = BIRIMLER.reduce((t, b) => t + adet(giden?.[b]) * BV.birlikGuc(d, b, hal), 0);
  return Math.round(temel * BV.dostCarpan(d) * kaleKat(d) * BV.ekGuc(d, hal) * n * (n >= 2 ? BV.brenvaldKat(n) : 1));
}
/** Bonus of each fighting unit over its bare attack, in per cent. */
export function bonusHesap(d: Durum, hal?: SavasHali, dostlu = true): Partial<Record<Birim, number>> {
  const ortak = (dostlu ? BV.dostCarpan(d) : 1) * kaleKat(d) * BV.ekGuc(d, hal);
  return Object.fromEntries(
    BIRIMLER.filter((b) => BV.BIRLIK[b][0] > 0).map((b) => [
      b,
      Math.round(100 * ((BV.birlikGuc(d, b, hal) / BV.BIRLIK[b][0]) * ortak - 1)),
    ]),
  );
}

export function yukKat(d: Durum = BV.yukle()): number {
  return Math.max(1, Math.round(sayi(d.kale, 1) / 5)) * (1 + (BV.parsYuzde(d, "yuk") + BV.arEk(d, "yuk")) / 100);
}
export function yuk(b: Birim, d?: Durum): number {
  return BV.BIRLIK[b][2] * BV.yukKat(d);
}
export function tasima(ordu: Ordu, d?: Durum): number {
  const kat = BV.yukKat(d);
  return BIRIMLER.reduce((t, b) => t + adet(ordu?.[b]) * BV.BIRLIK[b][2], 0) * kat;
}

/** Power shown for a computer castle, and the defence it fights with. */
export function kaleGucu(sv: number): number {
  return 3850 * sv;
}
export function savunmaGucu(sv: number): number {
  return Math.round(1200 * sv ** 1.25 * 2 * (1 + (BV.KALE_PUAN / 100) * (sv + Math.round(sv / 2))));
}

export interface TurSonucu {
  /** Shares that attacker and defender lose. */
  ka: number;
  kd: number;
  tur: number;
  /** What is left of both after each round, in per cent. */
  turlar: [number, number][];
}
/** `enAz`: the shares that the two sides lose at least. */
export function turSavas(oran: number, enAz: readonly [ka: number, kd: number] = [0.03, 0.02]): TurSonucu {
  const r = arasi(Number(oran) || 0, 0.001, 1000);
  const turlar: [number, number][] = [];
  const yuzde = (x: number) => Math.round(1000 * x) / 10;
  let e = 1;
  let d = 1;
  while (turlar.length < BV.TUR_SAYI && e > 0.001 && d > 0.001) {
    const s = r * e;
    const t = d;
    e -= e * Math.min(BV.TUR_TAVAN, BV.TUR_K * (t / s) ** BV.TUR_E);
    d -= d * Math.min(BV.TUR_TAVAN, BV.TUR_K * (s / t) ** BV.TUR_E);
    if (d < 0.001 || (d < 0.03 && e > 0.3)) d = 0; // the defence breaks
    const cekildi = e < 0.1;
    if (cekildi) e = 0.1;
    turlar.push([yuzde(e), yuzde(d)]);
    if (cekildi) break;
  }
  const son = turlar.at(-1);
  if (son) {
    son[0] = Math.min(yuzde(1 - enAz[0]), son[0]);
    son[1] = Math.min(yuzde(1 - enAz[1]), son[1]);
  }
  return { ka: arasi(1 - e, enAz[0], 0.9), kd: arasi(1 - d, enAz[1], 1), tur: turlar.length, turlar };
}

export interface SeferDetay {
  taban: number;
  tas: number;
  ar: number;
  bs: number;
  bsKalan: number;
  top: number;
}
/** The march limit and what it is made of. */
export function seferDetay(d: Durum): SeferDetay {
  const taban = sayi(d.kale, 1) * BV.SEFER_KAT;
  const tas = BV.TAS_ORDU * BV.taslar(d).filter(Boolean).length;
  const ar = BV.arEk(d, "sef");
  const bsKalan = kalanMs(d.bSefer);
  const bs = bsKalan ? BV.BSEFER_YUZDE : 0;
  return { taban, tas, ar, bs, bsKalan, top: Math.round(taban * (1 + (tas + ar + bs) / 100)) };
}
export function seferSiniri(d: Durum): number {
  return BV.seferDetay(d).top;
}
export function topHizEk(d: Durum): number {
  return kalanMs(d.topHiz) ? BV.TOPHIZ_YUZDE : 0;
}
export function yaraliSay(d: Durum): number {
  return BIRIMLER.reduce((t, b) => t + adet(d.yarali?.[b]), 0);
}
export function hastaneKapasite(d: Durum): number {
  const sv = sayi(d.bina?.tamir, 1);
  return Math.round((1000 + sv ** 2 * 958.4) * BV.HASTANE_KAT * (1 + BV.arEk(d, "hst") / 100));
}

/** Losses of an army, unit by unit: the hospital takes whom it has room for, the rest dies. */
function kayiplar(d: Durum, ordu: Ordu, oran: number): SavasSatiri[] {
  let yer = Math.max(0, BV.hastaneKapasite(d) - BV.yaraliSay(d));
  return BIRIMLER.map((k) => {
    const n = adet(ordu[k]);
    const dusen = Math.min(n, Math.round(n * oran * BIRLIKLER[k].kayip));
    const yarali = Math.min(dusen - Math.round(0.8 * dusen), yer);
    yer -= yarali;
    d.suru[k] = adet(d.suru[k]) - dusen;
    d.yarali[k] = adet(d.yarali[k]) + yarali;
    return { k, ad: BV.AD[k], giden: n, yarali, olen: dusen - yarali, kalan: n - dusen };
  });
}
function kaleGanimeti(d: Durum, sv: number, n: number, kalan: Ordu): [number, number] {
  const taban = [5 * Math.max(1330 * sv, 12 * sv ** 3), 5 * Math.max(910 * sv, 8 * sv ** 3)] as const;
  const pay = Math.min(1, (BV.tasima(kalan, d) * n) / Math.max(1, taban[0] + taban[1])) / n;
  return [Math.round(taban[0] * pay), Math.round(taban[1] * pay)];
}

/** Decides an attack on a computer castle. The caller saves. */
export function savas(
  d: Durum,
  sv: number,
  n = 1,
  ad = "",
  ordu?: Ordu | null,
  agir?: string,
  dostlu = true,
): SavasRaporu {
  const sefer = gidenOrdu(d, ordu);
  const hal = { tur: "kale", agir };
  const A = Math.round(BV.saldiriGucu(d, n, sefer, hal) / (dostlu ? 1 : BV.dostCarpan(d)));
  const D = Math.round(BV.savunmaGucu(sv) * (0.85 + 0.3 * Math.random()));
  const kazandi = A > D;
  const { ka, turlar } = BV.turSavas(A / Math.max(1, D));
  const satir = kayiplar(d, sefer, ka);
  const kalan = Object.fromEntries(satir.map((s) => [s.k, s.kalan]));
  const ganimet: [number, number] = kazandi ? kaleGanimeti(d, sv, n, kalan) : [0, 0];
  d.dem = sayi(d.dem) + ganimet[0];
  d.ate = sayi(d.ate) + ganimet[1];

  BV.kayipYaz(d, satir);
  const gidenSay = satir.reduce((t, s) => t + s.giden, 0);
  const olduren = Math.round(gidenSay * (kazandi ? 0.6 : arasi((0.5 * A) / Math.max(1, D), 0.03, 0.45)));
  if (olduren > 0) void BV.oldurmeBildir?.(olduren); // the rules alone know no server

  const xp = (kazandi ? 60 : 15) * sv;
  const atla = BV.tecrube(d, xp);
  const ist = istatistik(d);
  if (kazandi) {
    ist.zafer++;
    ist.enSv = Math.max(ist.enSv, sv);
    BV.gorevSay(d, "zafer", 1);
  } else ist.yenilgi++;
  ist.dem += ganimet[0];
  ist.ate += ganimet[1];
  for (const s of satir) {
    ist.yarali += s.yarali;
    ist.olen += s.olen;
  }
  const rapor: SavasRaporu = {
    kazandi,
    A,
    D,
    kat: n,
    sv,
    hedefAd: ad,
    oran: ka,
    satir,
    ganimet,
    xp,
    atla,
    yoldasSv: d.yoldasSv,
    agir,
    dostlu,
    turlar,
    bonus: BV.bonusHesap(d, hal, dostlu),
  };
  const gucler = `Güç puanın ${tr(BV.guc(d))} · rakibin gücü ≈ ${tr(BV.kaleGucu(sv))} (Sv ${sv}).`;
  return raporYaz(d, rapor, ad, `${gucler}\n${savasOzeti(satir, A, D, ganimet)}`);
}

/** Completes training and builds that have ended; true when one had. */
export function islerBitir(d: Durum): boolean {
  const simdi = Date.now();
  let bitti = false;
  for (const [b, is] of Object.entries(d.kuyruk ?? {})) {
    if (!is || !birimMi(b) || sayi(is.bitis) > simdi) continue;
    const n = adet(is.adet);
    d.suru[b] = adet(d.suru[b]) + n;
    delete d.kuyruk[b]; // before anything else: what can't be counted must not be trained again
    BV.tecrube(d, 12 * n);
    BV.gorevSay(d, "uret", n);
    bitti = true;
  }
  const isler = BV.insaatlar(d);
  for (const is of isler.filter((i) => sayi(i.bitis) <= simdi)) {
    isler.splice(isler.indexOf(is), 1);
    if (is.kod === "kale") d.kale = sayi(d.kale, 1) + 1;
    else if (is.kod) d.bina[is.kod] = sayi(d.bina[is.kod]) + 1;
    BV.tecrube(d, 60);
    BV.gorevSay(d, "yukselt", 1);
    bitti = true;
  }
  return bitti;
}
