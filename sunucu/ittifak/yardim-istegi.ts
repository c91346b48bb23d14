// Requests for help: the jobs of a castle with which others can help, each asked for once.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import { YARDIM_EN_KISA_SN } from "../../harita/core/kural/sinirlar";
import { yardimIsleri } from "../../harita/core/kural/yardim-isi";
import type { YardimTuru } from "../../harita/core/sozlesme";
import type { Bina, Durum } from "../../harita/core/tipler";
import { adet, arasi, kalanMs, sayi } from "../../harita/core/yardimci";
import { yeniDurum } from "../../harita/core/yeni-durum";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu, YardimK } from "../tipler";

/** More jobs cannot run at once. */
const EN_COK_IS = 20;

interface Is {
  /** What stands there now, and what will when the job is done: a level, or soldiers of a kind. */
  simdi: number;
  sonra: number;
  /** When a training began: no other one did. */
  bas?: number;
}
/** The job in his castle that is called so. */
export function isi(d: Durum, tur: YardimTuru, kod: string): Is | undefined {
  const adim = (sv: number, is: unknown): Is | undefined => (is ? { simdi: sv, sonra: sv + 1 } : undefined);
  if (tur === "egitim") {
    const b = BIRIMLER.find((b) => b === kod);
    const is = b && d.kuyruk[b];
    const n = b ? adet(d.suru[b]) + adet(d.yarali[b]) : 0;
    return is ? { simdi: n, sonra: n + adet(is.adet), bas: is.bas } : undefined;
  }
  if (tur === "arastirma")
    return kod === "kule" ? adim(BV.kuleSv(d), BV.bilQ(d)) : adim(BV.arSv(d, kod), BV.arQ(d, kod));
  if (kod === "destek") return adim(BV.destekSv(d), BV.destekQ(d));
  const sv = kod === "kale" ? d.kale : Object.hasOwn(yeniDurum().bina, kod) ? sayi(d.bina[kod as Bina]) : 0;
  return adim(
    sv,
    BV.insaatlar(d).find((i) => sv && i.kod === kod),
  );
}
/** Soldiers fall, and their like is trained again: there the end of the last job counts, too. Levels only rise. */
function yeniMi(eski: YardimK, { simdi, sonra, bas }: Is): boolean {
  if (eski.tur !== "egitim") return sonra > (eski.sonra ?? 0);
  if (bas && bas === eski.bas) return false; // whatever time it was said to take
  return simdi >= (eski.sonra ?? 0) || eski.bitis <= Date.now();
}

export const surenler = (dunya: Dunya, h: Oyuncu): YardimK[] => {
  const simdi = Date.now();
  return (dunya.yardimlar.get(h.id) ?? []).filter((y) => y.bitis > simdi);
};
/** Whoever has helped with a job has done so once, however often it is asked for: it is remembered until the next one. */
export function yardimIste(dunya: Dunya, h: Oyuncu, tur: YardimTuru, kod: string, kalanSn: number, is?: Is): void {
  const hepsi = dunya.yardimlar.get(h.id) ?? [];
  const eski = hepsi.find((y) => y.tur === tur && y.kod === kod);
  const bitis = Date.now() + 1000 * kalanSn;
  if (eski && is && !yeniMi(eski, is)) eski.bitis = bitis;
  else if (eski || surenler(dunya, h).length < EN_COK_IS) {
    const birim = Math.round(arasi(kalanSn / 100, 60, 1800));
    const yeni = { tur, kod, bitis, birim, edenler: [], yeni: 0, sonra: is?.sonra, bas: is?.bas };
    if (eski) Object.assign(eski, yeni);
    else hepsi.push(yeni);
  }
  dunya.yardimlar.set(h.id, hepsi);
}

/** Who begins something and leaves at once has no phone that asks for help with it: his castle tells. */
export function isleriniBildir(dunya: Dunya, h: Oyuncu): void {
  if (!h.ittifak) return;
  const d = dunya.bak(h);
  const eskiler = dunya.yardimlar.get(h.id) ?? [];
  for (const { tur, kod, is: suren } of yardimIsleri(d)) {
    const is = isi(d, tur, kod);
    const eski = eskiler.find((y) => y.tur === tur && y.kod === kod);
    const kalan = kalanMs(suren.bitis) / 1000;
    if (is && kalan > YARDIM_EN_KISA_SN && !(eski && !yeniMi(eski, is))) yardimIste(dunya, h, tur, kod, kalan, is);
  }
}
