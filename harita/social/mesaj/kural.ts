// Private messages as this device files them: a conversation under each partner's name. Pure. Names are players' texts, so
// the tables have no prototype; and a name can change its owner, so accounts decide who is who.
import { SAKLANAN_MESAJ } from "../../core/kural/sinirlar";
import type { OzelMesaj } from "../../core/sozlesme";

export type Tablo<D> = Record<string, D>;
export interface MesajSatiri {
  ben?: 1;
  m: string;
  z: number;
  /** Only this device has it so far: its time is the device's. */
  y?: 1;
}
/** Everything that is kept, table by table. */
export interface Defter {
  mesaj: Tablo<MesajSatiri[]>;
  /** The account behind a name. */
  kim: Tablo<number>;
  /** Up to when a conversation was deleted. */
  sildi: Tablo<number>;
  /** The last message that was read; null on a device that has seen no list yet. */
  oku: Tablo<number> | null;
  /** The partner's last message. */
  enson: Tablo<number>;
  yeni: Tablo<number>;
  resim: Tablo<string>;
  sessiz: Tablo<unknown>;
  /** The newest message of the last list. */
  son: number;
}

export const tablo = <D>(kayit?: object | null): Tablo<D> => Object.assign(Object.create(null), kayit);
const ekle = (liste: readonly MesajSatiri[] | undefined, ...s: MesajSatiri[]): MesajSatiri[] =>
  [...(liste ?? []), ...s].slice(-SAKLANAN_MESAJ);

export { ekle as satirEkle };

/** Partners who have another name by now: everything that is filed under the old one moves, all at once. */
function tasi(d: Defter, liste: readonly OzelMesaj[]): Map<string, string> {
  const adlar = new Map(liste.map((m) => [m.kim, m.ad]));
  const tablolar: Tablo<unknown>[] = [d.mesaj, d.sildi, d.oku ?? tablo(), d.enson, d.resim, d.sessiz];
  const tasinan = new Map<string, string>();
  for (const eski of new Set(tablolar.flatMap((t) => Object.keys(t)))) {
    const yeni = adlar.get(d.kim[eski] ?? 0);
    if (yeni !== undefined && yeni !== eski) tasinan.set(eski, yeni);
  }
  for (const t of tablolar) {
    const degerler = [...tasinan].map(([eski, yeni]) => [yeni, t[eski]] as const);
    for (const eski of tasinan.keys()) delete t[eski];
    for (const [yeni, deger] of degerler) if (deger !== undefined) t[yeni] = deger;
  }
  return tasinan;
}

/** What is hidden because the player has deleted it. */
export const gorunenler = (d: Defter, liste: readonly OzelMesaj[]): OzelMesaj[] =>
  liste.filter((m) => m.z > (d.sildi[m.ad] ?? 0));

interface Baglam {
  /** The partner whose conversation is on the screen. */
  acik: string;
  engelli(ad: string, kim: number): boolean;
  /** Own messages to him that the server does not have yet. */
  giden(kim: number): MesajSatiri[];
}
interface Islenen {
  /** Old names and new ones. */
  tasinan: Map<string, string>;
  /** The message that is announced. */
  haber?: OzelMesaj | undefined;
}
/** Takes the server's list over into the tables. */
export function mesajIsle(d: Defter, hepsi: readonly OzelMesaj[], { acik, engelli, giden }: Baglam): Islenen {
  const tasinan = tasi(d, hepsi);
  const liste = gorunenler(d, hepsi);
  const sessizMi = ({ ad, kim }: OzelMesaj) => ad in d.sessiz || engelli(ad, kim);

  d.enson = tablo();
  for (const { ad, id, ben } of liste) if (!ben) d.enson[ad] = Math.max(id, d.enson[ad] ?? 0);
  d.oku ??= tablo(d.enson);
  const simdiki = tasinan.get(acik) ?? acik;
  if (simdiki in d.enson) d.oku[simdiki] = d.enson[simdiki]!;
  d.yeni = tablo();
  for (const m of liste)
    if (!m.ben && m.id > (d.oku[m.ad] ?? 0) && !sessizMi(m)) d.yeni[m.ad] = (d.yeni[m.ad] ?? 0) + 1;

  const gruplar = tablo<MesajSatiri[]>();
  for (const { ad, kim, ben, m, z, resim } of liste) {
    if (resim) d.resim[ad] = resim;
    if (kim) d.kim[ad] = kim;
    gruplar[ad] ??= [];
    gruplar[ad].push(ben ? { ben: 1, m, z } : { m, z });
  }
  for (const [ad, satirlar] of Object.entries(gruplar)) d.mesaj[ad] = ekle(satirlar, ...giden(d.kim[ad] ?? 0));

  const son = liste.at(-1)?.id;
  const haber = d.son ? liste.findLast((m) => !m.ben && m.id > d.son) : undefined;
  if (son) d.son = son;
  return { tasinan, haber: haber && !sessizMi(haber) ? haber : undefined };
}

/**
 * Under which name the conversation with an account is filed: he may have had another name when it began, and somebody else
 * may have the same one.
 */
export function dosyaAdi(d: Pick<Defter, "mesaj" | "kim">, ad: string, kim: number, no: number): string {
  if (!kim) return ad;
  const sahibi = d.kim[ad];
  const dolu = !!d.mesaj[ad]?.length;
  if (dolu && (sahibi === undefined || sahibi === kim)) return ad;
  const eski = Object.keys(d.mesaj).find((a) => d.kim[a] === kim && d.mesaj[a]!.length);
  return eski ?? (dolu ? `${ad} #${no}` : ad);
}

/** Up to when a conversation that is deleted now stays hidden: by the server's clock, where it has said anything there. */
export function silmeAni(satirlar: readonly MesajSatiri[]): number {
  const sunucudan = satirlar.filter((s) => !s.y);
  return Math.max(0, ...(sunucudan.length ? sunucudan : satirlar).map((s) => s.z));
}
