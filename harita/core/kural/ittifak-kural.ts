// Alliances: the tower and its area, ranks and rights, technologies, shop, goals, markers, help with jobs.
import { BV } from "../bv";
import type { IsaretTuru, IttifakTeknigi, YardimTuru } from "../sozlesme";
import type { Durum } from "../tipler";
import { arasi, sayi } from "../yardimci";

export const IK: Record<"kur" | "kurAte" | "ust" | "kalkanSaat" | "kalkanBekle" | "gonder" | "R0", number> = {
  kur: 2_000_000,
  kurAte: 2_700_000,
  ust: 10,
  kalkanSaat: 8,
  kalkanBekle: 24,
  gonder: 5_000_000,
  R0: 27.5,
};
/** The tower's area: a polygon of so many corners, stretched vertically. */
export const IK_KENAR: number = 14;
export const IK_DIKEY: number = 2;
export const IK_KOSE: number = 1.148;
export const IK_YIKIM_EN_AZ_DK: number = 360;
export const IK_ONARIM_SA: number = 6;
export const IK_YAGMA: number = 30;
export const IK_BAGIS_GUN: number = 4_000_000;
export const IK_TEK_UST: number = 10;
export const IK_HEDIYE_GUN: number = 7;
export const IK_AD_BEDEL: number = 2000;
export const IK_AD_GUN: number = 7;
export const IK_TASI_BEDEL: number = 1000;
export const IK_TASI_SAAT: number = 24;
export const IK_TASI_YAKIN: number = 40;
export const IK_ISARET_N: number = 5;
export const IK_ISARET_SA: number = 12;

export const IK_ROL: string[] = ["Üye", "Muhafız", "Komutan", "Yardımcı", "Kurucu"];
export const IK_ROL_AD: Record<string, string> = {
  Üye: "R1 · Üye",
  Muhafız: "R2 · Muhafız",
  Komutan: "R3 · Komutan",
  Yardımcı: "R4 · Yardımcı",
  Kurucu: "R5 · Lider",
};
/** The lowest rank that holds each right. */
export const IK_YETKI = {
  isaret: 3,
  kalkan: 4,
  kule: 4,
  uye: 4,
  duyuru: 4,
  tek: 4,
  dip: 4,
  rol: 4,
  hedef: 4,
  ayar: 5,
  dagit: 5,
} satisfies Record<string, number>;
export type IttifakYetkisi = keyof typeof IK_YETKI;
export const IK_TEK: { k: IttifakTeknigi; ad: string; simge: string; yazi: string }[] = [
  { k: "sal", ad: "Savaş Sanatı", simge: "⚔️", yazi: "Bütün üyelerin oyuncu kalelerine saldırı gücü" },
  { k: "sav", ad: "Kale Surları", simge: "🛡️", yazi: "Bütün üyelerin kale savunma gücü" },
  { k: "gan", ad: "Yağma Ustalığı", simge: "💰", yazi: "Kazanılan savaşlarda alınan ganimet" },
  { k: "kor", ad: "Kule Koruması", simge: "🗼", yazi: "Kule alanındaki üye kalelerine ek savunma" },
];
export const IK_MAGAZA: { k: string; puan: number; rutbe?: number }[] = [
  { k: "hiz60", puan: 600 },
  { k: "hiz480", puan: 4000 },
  { k: "kdem", puan: 900 },
  { k: "kate", puan: 900 },
  { k: "kalkan2", puan: 2500 },
  { k: "bsefer", puan: 3000 },
  { k: "isin", puan: 12000 },
  { k: "ikalkan", puan: 60000, rutbe: 4 },
];
export const IK_HEDEF: {
  k: string;
  ad: string;
  hedef: number;
  odul: { dem?: number; ate?: number; urun?: Record<string, number> };
  puan: number;
}[] = [
  {
    k: "bagis",
    ad: "Bu hafta 2.000 bağış puanı topla",
    hedef: 2000,
    odul: { dem: 100_000, ate: 100_000 },
    puan: 300,
  },
  { k: "zafer", ad: "Bu hafta 20 kale zaferi kazan", hedef: 20, odul: { urun: { hiz480: 1 } }, puan: 300 },
  { k: "brenvald", ad: "Bu hafta 5 Brenvald saldırısı yap", hedef: 5, odul: { urun: { bsefer: 1 } }, puan: 300 },
  { k: "yardim", ad: "Bu hafta üyelere 200 kez yardım et", hedef: 200, odul: { urun: { hiz60: 3 } }, puan: 200 },
];
export const IK_AMBLEM: string[] = Array.from({ length: 12 }, (_, i) => `a${String(i + 1).padStart(2, "0")}`);
export const IK_ISARET_TUR: Record<IsaretTuru, [simge: string, ad: string]> = {
  topla: ["🚩", "Toplanın"],
  sal: ["⚔️", "Saldırın"],
  savun: ["🛡️", "Savunun"],
  dikkat: ["⚠️", "Dikkat"],
};

/** Iron and lava each that the tower's store must hold for its next level. */
export function ikBedel(sv: number): number {
  return 5_000_000 * sv;
}
export function ikR(_sv?: unknown): number {
  return BV.IK.R0;
}
export function ikCokgen(r: number): [number, number][] {
  return Array.from({ length: BV.IK_KENAR }, (_, i) => {
    const a = (2 * Math.PI * i) / BV.IK_KENAR;
    return [r * BV.IK_KOSE * Math.cos(a), r * BV.IK_KOSE * BV.IK_DIKEY * Math.sin(a)];
  });
}
export function ikIcinde(x: number, y: number, r: number): boolean {
  const dilim = (2 * Math.PI) / BV.IK_KENAR;
  const yy = y / BV.IK_DIKEY;
  const a = (((Math.atan2(yy, x) % dilim) + dilim) % dilim) - dilim / 2;
  return Math.hypot(x, yy) * Math.cos(a) <= r * BV.IK_KOSE * Math.cos(dilim / 2) + 1e-9;
}
export function ikGarKap(sv?: number): number {
  return 1_000_000 * Math.max(1, sayi(sv, 1));
}
/** A tower's health so many milliseconds after it was told: besiegers tear it down evenly. */
export function ikKuleCan(k: { can: number; yikim?: boolean; yikimMs?: number }, gecen: number): number {
  return k.yikim ? Math.max(0, k.can * (1 - gecen / Math.max(1, sayi(k.yikimMs)))) : sayi(k.can);
}
/** Defence that members' castles in the area get, as a fraction. */
export function ikAlanSav(sv: number, tek?: Partial<Record<IttifakTeknigi, number>>): number {
  return (Math.max(1, sayi(sv, 1)) + BV.ikTekYuzde(tek, "kor")) / 100;
}
export function dkYaz(dk: number): string {
  const n = Math.floor(sayi(dk));
  return n >= 60 ? `${Math.floor(n / 60)} sa ${n % 60} dk` : `${n} dk`;
}
export function ikRutbe(rol: string): number {
  return Math.max(1, BV.IK_ROL.indexOf(rol) + 1);
}
export function ikYetki(rol: string, yetki: string): boolean {
  return BV.ikRutbe(rol) >= (Object.hasOwn(BV.IK_YETKI, yetki) ? BV.IK_YETKI[yetki as IttifakYetkisi] : 5);
}
export function ikTekBedel(sv: number): number {
  return 1500 * (sv + 1) ** 2;
}
export function ikTekYuzde(tek: Partial<Record<IttifakTeknigi, number>> | null | undefined, k: IttifakTeknigi): number {
  return arasi(sayi(tek?.[k]), 0, BV.IK_TEK_UST);
}

interface YardimIsi {
  tur: YardimTuru;
  kod: string;
  /** The job's own record; a training has soldiers, and a beginning. */
  is: { bitis: number; adet?: number; bas?: number };
}
/** The running jobs with which others can help. */
export function yardimIsleri(d: Durum, simdi: number = Date.now()): YardimIsi[] {
  const isler: [YardimTuru, string, YardimIsi["is"] | null | undefined][] = [
    ...BV.insaatlar(d).map((is): (typeof isler)[0] => ["insaat", is.kod, is]),
    ["insaat", "destek", d.dstQ],
    ...Object.entries(d.kuyruk).map(([k, is]): (typeof isler)[0] => ["egitim", k, is]),
    ...BV.AR_KOD.map((k): (typeof isler)[0] => ["arastirma", k, BV.arQ(d, k)]),
    ["arastirma", "kule", d.bilQ],
  ];
  return isler.flatMap(([tur, kod, is]) => (is && sayi(is.bitis) > simdi ? [{ tur, kod, is }] : []));
}
