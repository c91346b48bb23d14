import { BV } from "../bv";
import type { YardimTuru } from "../sozlesme";
import type { Durum } from "../tipler";
import { sayi } from "../yardimci";

interface YardimIsi {
  tur: YardimTuru;
  kod: string;
  /** The job's own record. */
  is: { bitis: number };
}
/** The running jobs with which others can help. */
export function yardimIsleri(d: Durum, simdi: number = Date.now()): YardimIsi[] {
  const isler: [YardimTuru, string, { bitis: number } | null | undefined][] = [
    ...BV.insaatlar(d).map((is): (typeof isler)[0] => ["insaat", is.kod, is]),
    ["insaat", "destek", d.dstQ],
    ...Object.entries(d.kuyruk).map(([k, is]): (typeof isler)[0] => ["egitim", k, is]),
    ...BV.AR_KOD.map((k): (typeof isler)[0] => ["arastirma", k, BV.arQ(d, k)]),
    ["arastirma", "kule", d.bilQ],
  ];
  return isler.flatMap(([tur, kod, is]) => (is && sayi(is.bitis) > simdi ? [{ tur, kod, is }] : []));
}
