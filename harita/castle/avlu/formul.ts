// Costs and durations of the castle page. Every figure is computed from the record handed in.
import { BV } from "../../core/bv";
import { birimleri } from "../../core/kural/birlikler";
import { URETIM } from "../../core/kural/insaat";
import type { Birim, Durum, Insaat, InsaatKod, Ordu } from "../../core/tipler";
import { adet, sayi } from "../../core/yardimci";
import type { Bedel } from "../../shell/parca";
import { kalanSn } from "../sure";

/** Units with a training row, in the order of their buildings. */
export const KISLALAR = birimleri(URETIM).map(([b]) => b);

const yuze = (x: number) => 100 * Math.round(x / 100);

/** What the next step from `sv` costs, of the castle or of a building. */
export function maliyet(d: Durum, sv: number, kale = false): Bedel {
  const m = Math.min(sv, BV.INS_ESIK);
  let g = 1;
  if (sv >= BV.INS_ESIK) g = 1.16 * BV.BEDEL_KAT * BV.ustArt(sv);
  if (kale && sv > BV.INS_ESIK) g *= BV.KALE_UST_KAT;
  const dem = Math.max(500, yuze((kale ? 120 : 48) * m ** 3 * g * BV.kaleBedelKat(sv, d.kale)));
  const ate = yuze(0.7 * dem * BV.LAV_KAT);
  const gum = BV.binaGumVar(d, sv, kale) ? yuze(dem * BV.GUM_ORAN) : 0;
  return [dem, ate, gum];
}

/** Seconds of that step. */
export function insaatSure(d: Durum, sv: number, kale = false): number {
  if (BV.rehberHizli(d, kale ? "kale" : "bina", sv)) return 3;
  return Math.max(3, Math.round(BV.insaatSn(sv, kale) * BV.vipKat(d) * (1 - BV.arEk(d, "ins") / 100)));
}

/** Seconds of one training batch, not rounded. */
function sure(d: Durum, birim: Birim): number {
  const u = BV.URETIM[birim];
  return Math.max(4, u[4] * 1.085 ** (binaSv(d, birim) - 1) * BV.vipKat(d) * (1 - BV.arEk(d, "egt") / 100));
}

export const binaSv = (d: Durum, kod: InsaatKod): number =>
  kod === "kale" ? Math.max(1, Math.floor(sayi(d.kale, 1))) : sayi(d.bina[kod], kod === "destek" ? 0 : 1);

export const insBul = (d: Durum, kod: InsaatKod): Insaat | undefined => BV.insaatlar(d).find((i) => i.kod === kod);
export const insaatKalan = (d: Durum, kod: InsaatKod): number => kalanSn(insBul(d, kod)?.bitis);

/** Gems that finish so many seconds at once. */
export const bitirElmas = (sn: number): number => Math.max(1, Math.ceil(sn / BV.HIZ_SN));

// Barracks: healthy and wounded soldiers of a unit take the same room.
export const kislaKap = (d: Durum, b: Birim): number => binaSv(d, b) * BV.KISLA_KAP;
export const kislaDolu = (d: Durum, b: Birim): number => adet(d.suru[b]) + adet(d.yarali[b]);
export const kislaBos = (d: Durum, b: Birim): number => Math.max(0, kislaKap(d, b) - kislaDolu(d, b));

/** Price growth of a unit with its barracks and the castle. */
const fiyatKat = (d: Durum, b: Birim): number => 1.085 ** (binaSv(d, b) - 1) * BV.adaKaleKat(d.kale);
/** Silver share of a unit's iron price. */
const egtGum = (d: Durum, b: Birim): number =>
  binaSv(d, b) >= BV.GUM_SEVIYE || d.kale >= BV.GUM_UST_KALE ? BV.GUM_ORAN_EGT(d) : 0;

interface EgitimSiparisi {
  bedel: Bedel;
  sn: number;
  elmas: number;
}
function askerBedeli(d: Durum, b: Birim): Bedel {
  const [, parti, dem, ate] = BV.URETIM[b];
  const kat = (fiyatKat(d, b) * BV.EGITIM_UCRET) / parti;
  return [dem * kat, ate * kat, dem * kat * egtGum(d, b)];
}
/** Price, duration and gems of training n soldiers. */
export function egitimSiparisi(d: Durum, b: Birim, n: number): EgitimSiparisi {
  const [dem, ate, gum] = askerBedeli(d, b);
  const egitimVar = Object.values(d.kuyruk).some((k) => k?.bitis);
  const hizli = BV.rehberHizli(d, "egitim") && !egitimVar;
  const sn = hizli ? 3 : Math.max(2, Math.round((n * sure(d, b)) / BV.URETIM[b][1]));
  return { bedel: [Math.round(n * dem), Math.round(n * ate), Math.round(n * gum)], sn, elmas: bitirElmas(sn) };
}
/** The largest order that room, barracks and resources allow; 1 also where not even one soldier can be paid. */
export function enCokEgitim(d: Durum, b: Birim): number {
  const [dem, ate, gum] = askerBedeli(d, b);
  const sinirlar = [kislaBos(d, b), binaSv(d, b) * BV.EGITIM_KAP, d.dem / dem, d.ate / ate];
  if (gum > 0) sinirlar.push(d.gum / gum);
  return Math.max(1, Math.floor(Math.min(...sinirlar)));
}

/** Price and seconds of healing these wounded. */
interface IyilesmeBedeli {
  bedel: Bedel;
  sn: number;
}
export function iyBedel(d: Durum, yarali: Ordu = d.yarali): IyilesmeBedeli {
  let dem = 0;
  let ate = 0;
  let gum = 0;
  let sn = 0;
  for (const b of KISLALAR) {
    const n = adet(yarali[b]);
    if (!n) continue;
    const [, parti, pDem, pAte] = BV.URETIM[b];
    const bDem = ((n * pDem) / parti) * fiyatKat(d, b);
    dem += bDem;
    ate += ((n * pAte) / parti) * fiyatKat(d, b);
    gum += bDem * egtGum(d, b);
    sn += (n * sure(d, b)) / parti / 2;
  }
  const k = BV.IYILESME_UCRET;
  return {
    bedel: [Math.round(dem * k), Math.round(ate * k), Math.round(gum * k)],
    sn: Math.max(2, Math.round(sn)),
  };
}

interface IyilesmePlani extends IyilesmeBedeli {
  n: number;
  /** Every wounded soldier is in the plan. */
  tam: boolean;
  birlik: Ordu;
}
const topla = (o: Ordu) => KISLALAR.reduce((t, b) => t + adet(o[b]), 0);

/**
 * Whom the player's iron and lava can heal now: everybody, else the same share of each unit and then one by one what
 * still fits. Silver never limits a healing.
 */
export function iyPlan(d: Durum): IyilesmePlani {
  const sigar = (birlik: Ordu) => {
    const { bedel } = iyBedel(d, birlik);
    return bedel[0] <= d.dem && bedel[1] <= d.ate;
  };
  const plan = (birlik: Ordu, tam: boolean) => ({ n: topla(birlik), tam, birlik, ...iyBedel(d, birlik) });
  const hepsi: Ordu = Object.fromEntries(KISLALAR.map((b) => [b, adet(d.yarali[b])]).filter(([, n]) => n));
  if (sigar(hepsi)) return plan(hepsi, true);

  const pay = (oran: number): Ordu =>
    Object.fromEntries(Object.entries(hepsi).map(([b, n]) => [b, Math.floor(n * oran)]));
  let az = 0;
  let cok = 1;
  for (let i = 0; i < 30; i++) {
    const orta = (az + cok) / 2;
    if (sigar(pay(orta))) az = orta;
    else cok = orta;
  }
  const birlik = pay(az);
  for (const b of KISLALAR) {
    while (adet(birlik[b]) < adet(hepsi[b])) {
      const dahaCok = { ...birlik, [b]: adet(birlik[b]) + 1 };
      if (!sigar(dahaCok)) break;
      birlik[b] = dahaCok[b];
    }
  }
  for (const b of KISLALAR) if (!birlik[b]) delete birlik[b];
  return plan(birlik, false);
}
export const iyKalan = (d: Durum): number => kalanSn(d.iyilesme?.bitis);
