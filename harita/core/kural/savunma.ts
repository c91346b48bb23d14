// The castle's defences: the wall that regrows or burns away, and the traps.
import { BV } from "../bv";
import type { Birim, Durum, Ordu, Tuzak, TuzakIsi } from "../tipler";
import { adet, sayi, tr } from "../yardimci";
import { BIRIMLER } from "./birlikler";

/** The name of silver, the level from which steps cost it, and its share of the iron price. */
export const GUM_AD: string = "Gümüş";
export const GUM_SEVIYE: number = 10;
export const GUM_ORAN: number = 0.15;

/** Name, sign, two numbers without a reader, power of one trap. */
export const TUZAK: Record<Tuzak, [ad: string, simge: string, a: number, b: number, guc: number]> = {
  ok: ["Ok Kulesi", "🏹", 30, 20, 6],
  tas: ["Taş Atar", "🪨", 60, 40, 14],
  cukur: ["Diken Çukuru", "🕳️", 20, 0, 4],
};
export const TUZAK_HEDEF: Record<Tuzak, Birim[]> = { ok: ["ari"], tas: ["gergedan", "koc"], cukur: ["at", "karinca"] };
export const TUZAK_HEDEF_AD: Record<Tuzak, string> = {
  ok: "Gök Akıncılara",
  tas: "Çelik Muhafızlara ve Koç Muhariplerine",
  cukur: "Fırtına Süvarilerine ve Taşıyıcılara",
};
/** Seconds that one trap takes; a repair takes half. */
export const TUZAK_SN: Record<Tuzak, number> = { ok: 3, tas: 6, cukur: 2 };

const turler = () => Object.keys(BV.TUZAK) as Tuzak[];
const tuzakMi = (k: string): k is Tuzak => Object.hasOwn(BV.TUZAK, k);
const topla = (o: Partial<Record<Tuzak, number>> | undefined) => turler().reduce((t, k) => t + adet(o?.[k]), 0);

export function surMax(d: Durum): number {
  return Math.round(10_000 * Math.max(1, sayi(d.kale, 1)) * (1 + BV.arEk(d, "sur") / 100));
}
/** Brings the wall up to now; true when it changed. */
export function surIsle(d: Durum): boolean {
  const M = BV.surMax(d);
  const simdi = Date.now();
  if (typeof d.sur !== "number" || !(d.sur >= 0)) {
    d.sur = M;
    d.surT = simdi;
    return true;
  }
  const dk = d.surT ? (simdi - d.surT) / 60_000 : 0;
  if (dk < 1) {
    // Without a time, or with one that lies ahead because the phone's clock was set back, the wall would never regrow.
    const saatYok = !d.surT || dk < 0;
    if (saatYok) d.surT = simdi;
    if (d.sur <= M) return saatYok;
    d.sur = M;
    return true;
  }
  const yaniyor = BV.yanginKalan(d) > 0;
  d.sur = Math.round(yaniyor ? Math.max(0, d.sur - 0.01 * M * dk) : Math.min(M, d.sur + ((0.05 * M) / 60) * dk));
  d.surT = simdi;
  return true;
}

export function tuzakKap(d: Pick<Durum, "kale">): number {
  return 2000 * Math.max(1, sayi(d.kale, 1));
}
export function tuzakSay(d: Durum): number {
  return topla(d.tuzak);
}
export function tuzakKuyruk(d: Durum): TuzakIsi[] {
  return Array.isArray(d.tuzakQ) ? d.tuzakQ : [];
}
export function tuzakKuyrukSay(d: Durum): number {
  return BV.tuzakKuyruk(d).reduce((t, q) => t + adet(q.n), 0);
}
export function tuzakHasarSay(d: Durum): number {
  return topla(d.tuzakHasar);
}
/** Moves what is ready out of the queue; gives how many entries were. */
export function tuzakIsle(d: Durum, zaman: number = Date.now()): number {
  const kuyruk = BV.tuzakKuyruk(d);
  if (!kuyruk.length) return 0;
  const bilinen = kuyruk.filter((q) => tuzakMi(q.k));
  const biten = bilinen.filter((q) => sayi(q.bitis) <= zaman);
  for (const q of biten) d.tuzak = { ...d.tuzak, [q.k]: adet(d.tuzak?.[q.k]) + adet(q.n) };
  d.tuzakQ = bilinen.filter((q) => !biten.includes(q));
  return biten.length;
}
/** The queue builds one entry after another. */
function siraya(d: Durum, k: Tuzak, n: number, ms: number, onar?: 1): void {
  const bas = Math.max(Date.now(), BV.tuzakKuyruk(d).at(-1)?.bitis ?? 0);
  const i = Date.now().toString(36) + Math.floor(Math.random() * 10_000);
  d.tuzakQ = [...BV.tuzakKuyruk(d), { i, k, n, ...(onar && { onar }), bitis: bas + n * ms }];
}
const dolu = (d: Durum) => BV.tuzakSay(d) + BV.tuzakKuyrukSay(d);
export function tuzakKur(d: Durum, k: string, n: number): string {
  const kac = adet(n);
  if (!tuzakMi(k) || !kac) return "Geçersiz";
  BV.tuzakIsle(d);
  if (dolu(d) + kac > BV.tuzakKap(d)) return `Tuzak yeri yetmiyor (${tr(dolu(d))} / ${tr(BV.tuzakKap(d))})`;
  siraya(d, k, kac, BV.TUZAK_SN[k] * 1000);
  return "";
}
export function tuzakOnar(d: Durum, k: string): string {
  const hasarli = tuzakMi(k) ? adet(d.tuzakHasar?.[k]) : 0;
  if (!tuzakMi(k) || !hasarli) return "Hasarlı tuzak yok";
  BV.tuzakIsle(d);
  const n = Math.min(hasarli, BV.tuzakKap(d) - dolu(d));
  if (n < 1) return "Tuzak yeri yetmiyor";
  siraya(d, k, n, BV.TUZAK_SN[k] * 500, 1);
  d.tuzakHasar = { ...d.tuzakHasar, [k]: hasarli - n };
  return "";
}

/** Defence power of the traps, against an army when one is given. */
export function tuzakGuc(d: Durum, ordu?: Ordu | null): number {
  const say = (birimler: readonly Birim[]) => birimler.reduce((t, b) => t + adet(ordu?.[b]), 0);
  const hepsi = say(BIRIMLER);
  const temel = turler().reduce((t, k) => {
    const f = hepsi ? 0.6 + (1.4 * say(BV.TUZAK_HEDEF[k])) / hepsi : 1;
    return t + adet(d.tuzak?.[k]) * BV.TUZAK[k][4] * f;
  }, 0);
  const muhafiz = say(["gergedan"]);
  const kusatma = !hepsi ? 1 : muhafiz ? Math.max(0.2, 1 - (4 * muhafiz) / hepsi) : 1.5;
  return Math.round(kusatma * temel * (1 + BV.arEk(d, "sur") / 100) * (1 + (BV.KALE_PUAN / 100) * sayi(d.kale)));
}
