// Gems in the sockets of companion and commander, and the stones of older versions that became gems.
import { BV } from "../bv";
import type { Durum } from "../tipler";
import { cantaAl, cantaEkle, sayi } from "../yardimci";

export const DTAS_SV: number = 5;
/** Per cent per gem level. */
export const DT_KAT: number = 10;
/** Level-1 gems' worth that raises a gem from each level. */
export const DT_YUK: number[] = [1, 3, 6, 10];
/** What a bag gem of each level is worth in level-1 gems. */
export const DT_BIRIM: number[] = [0, 1, 2, 5, 11, 21];
export const KM_TAS_YER: number = 2;

export const TAS: Record<string, { tur: "sal" | "sav"; yuzde: number; sureli?: number }> = {
  s1: { tur: "sal", yuzde: 5 },
  s2: { tur: "sal", yuzde: 10, sureli: 7 },
  s3: { tur: "sal", yuzde: 15, sureli: 7 },
  v1: { tur: "sav", yuzde: 5 },
  v2: { tur: "sav", yuzde: 10, sureli: 7 },
  v3: { tur: "sav", yuzde: 15, sureli: 7 },
};
export const ESKI_DT: Record<string, number> = { s1: 2, v1: 2, s2: 3, v2: 3, s3: 4, v3: 4 };
export const TAS_YUVA: number = 6;
export const TAS_ORDU: number = 5;

const GECERSIZ = "Geçersiz";
const BOS = "Bu yuva boş";
const SEVIYELER = [1, 2, 3, 4, 5];
const anahtar = (sv: number) => `dt${sv}`;
const icinde = (x: unknown, n: number) => Number.isInteger(x) && (x as number) >= 0 && (x as number) < n;

/** Worth of the bag's gems in level-1 gems, keeping one of a level back. */
export function dtYakit(d: Durum, ayrilan?: number): number {
  return SEVIYELER.reduce(
    (t, sv) => t + Math.max(0, BV.cantaAdet(d, anahtar(sv)) - (sv === ayrilan ? 1 : 0)) * BV.DT_BIRIM[sv]!,
    0,
  );
}
/** Pays with bag gems, the cheapest first; what was paid too much comes back as level-1 gems. */
export function dtYakitHarca(d: Durum, tutar: number, ayrilan?: number): boolean {
  if (BV.dtYakit(d, ayrilan) < tutar) return false;
  let kalan = tutar;
  for (const sv of SEVIYELER) {
    const birim = BV.DT_BIRIM[sv]!;
    const elde = BV.cantaAdet(d, anahtar(sv)) - (sv === ayrilan ? 1 : 0);
    const n = Math.min(Math.max(0, elde), Math.ceil(Math.max(0, kalan) / birim));
    if (n) cantaAl(d, anahtar(sv), n);
    kalan -= n * birim;
  }
  if (kalan < 0) cantaEkle(d, "dt1", -kalan);
  return true;
}

// The sockets of both: read cleaned, written back cleaned.
interface Yuvalar {
  t: number[][];
  yaz: () => void;
}
function dostYuvalari(d: Durum): Yuvalar {
  const p = BV.dostP(d);
  return {
    t: p.t,
    yaz: () => {
      d.dostP = p;
    },
  };
}
function komutanYuvalari(d: Durum): Yuvalar {
  const t = BV.kmTas(d);
  return {
    t,
    yaz: () => {
      d.kmTas = t;
    },
  };
}
function tak(d: Durum, y: Yuvalar, i: number, j: number, sv: number): string {
  if (y.t[i]![j]) return "Bu yuva dolu";
  if (!SEVIYELER.includes(sv) || !cantaAl(d, anahtar(sv))) return "Çantanda bu mücevher yok";
  y.t[i]![j] = sv;
  y.yaz();
  return "";
}
function cikar(d: Durum, y: Yuvalar, i: number, j: number): string {
  const sv = y.t[i]?.[j];
  if (!sv) return BOS;
  y.t[i]![j] = 0;
  y.yaz();
  cantaEkle(d, anahtar(sv), 1);
  return "";
}
function yukselt(d: Durum, y: Yuvalar, i: number, j: number, kip?: string): string {
  const sv = y.t[i]?.[j];
  if (!sv) return BOS;
  if (sv >= BV.DTAS_SV) return "Mücevher en üst seviyede";
  if (kip === "tas") {
    const k = BV.DT_YUK[sv - 1]!;
    if (!BV.dtYakitHarca(d, k)) return `Çantadaki mücevherler ${k} tane Sv 1 değerinde olmalı`;
  } else {
    const hata = BV.kepHarca(d, BV.KEP_BEDEL[sv - 1]!);
    if (hata) return hata;
  }
  y.t[i]![j] = sv + 1;
  y.yaz();
  return "";
}

export function dtasTak(d: Durum, i: number, j: number, sv: number): string {
  return icinde(i, 6) && icinde(j, 3) ? tak(d, dostYuvalari(d), i, j, sv) : GECERSIZ;
}
export function dtasCikar(d: Durum, i: number, j: number): string {
  return cikar(d, dostYuvalari(d), i, j);
}
export function dtYukselt(d: Durum, i: number, j: number, kip?: "kep" | "tas"): string {
  return yukselt(d, dostYuvalari(d), i, j, kip);
}
export function kmTasTak(d: Durum, parca: number, yuva: number, seviye: number): string {
  const [i, j, sv] = [Number(parca), Number(yuva), Math.floor(Number(seviye))];
  if (!icinde(i, 6) || !icinde(j, BV.KM_TAS_YER) || !SEVIYELER.includes(sv)) return GECERSIZ;
  return tak(d, komutanYuvalari(d), i, j, sv);
}
export function kmTasCikar(d: Durum, i: number, j: number): string {
  return cikar(d, komutanYuvalari(d), i, j);
}
export function kmTasYukselt(d: Durum, i: number, j: number, kip?: "kep" | "tas"): string {
  return yukselt(d, komutanYuvalari(d), i, j, kip);
}

/** One gem and others of the needed worth become one gem of the next level. */
export function dtasBirlestir(d: Durum, sv: number): string {
  const k = BV.DT_YUK[sv - 1];
  if (!Number.isInteger(sv) || !k) return "Bu mücevher birleştirilemez";
  if (!BV.cantaAdet(d, anahtar(sv)) || !BV.dtYakitHarca(d, k, sv))
    return `Sv ${sv} Mücevher + ${k} tane Sv 1 değerinde mücevher gerekir`;
  cantaAl(d, anahtar(sv));
  cantaEkle(d, anahtar(sv + 1), 1);
  return "";
}

// Stones: whatever is left of them turns into gems at the first look, so their sockets are always empty.
export function taslar(d: Durum): null[] {
  BV.eskiTasCevir(d);
  return Array(BV.TAS_YUVA).fill(null);
}
export function tasYuvaTur(i: number): "sal" | "sav" {
  return i < BV.TAS_YUVA / 2 ? "sal" : "sav";
}
export function tasYuzde(d: Durum, _tur = "sal"): number {
  BV.taslar(d);
  return 0;
}
export function tasSayi(d: Durum, k: string): number {
  BV.taslar(d);
  return BV.cantaAdet(d, k);
}
export function tasVer(d: Durum, k: string): void {
  const sv = Object.hasOwn(BV.ESKI_DT, k) ? sayi(BV.ESKI_DT[k]) : 0;
  if (sv) cantaEkle(d, anahtar(sv), 1);
}
export function tasTak(d: Durum, i: number, k: string): string {
  const tas = Object.hasOwn(BV.TAS, k) ? BV.TAS[k] : undefined;
  if (!tas || !icinde(i, BV.TAS_YUVA)) return GECERSIZ;
  const tur = BV.tasYuvaTur(i);
  if (tas.tur !== tur) return `Bu yuvaya yalnız ${tur === "sal" ? "saldırı" : "savunma"} taşı takılır`;
  BV.taslar(d);
  return "Çantanda taş yok";
}
export function tasCikar(d: Durum, _i: number): string {
  BV.taslar(d);
  return BOS;
}
