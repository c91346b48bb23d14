// Requests for help: the jobs of a castle with which others can help, each asked for once.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import { YARDIM_EN_KISA_SN } from "../../harita/core/kural/sinirlar";
import type { YardimTuru } from "../../harita/core/sozlesme";
import type { Bina, Birim, Durum } from "../../harita/core/tipler";
import { adet, arasi, kalanMs, sayi } from "../../harita/core/yardimci";
import { yeniDurum } from "../../harita/core/yeni-durum";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu, YardimK } from "../tipler";

/** More jobs cannot run at once. */
const EN_COK_IS = 20;

interface Is {
  /** What stands there now, and what shows that the job is done: a level, or soldiers of a kind. */
  simdi: number;
  sonra: number;
  /** When a training began: no other one did. */
  bas?: number | undefined;
}
/** The level, or the soldiers, that he has of it; undefined for what the game does not have. */
function simdiki(d: Durum, tur: YardimTuru, kod: string): number | undefined {
  if (tur === "egitim") {
    const b = BIRIMLER.find((b) => b === kod);
    return b && adet(d.suru[b]) + adet(d.yarali[b]);
  }
  if (tur === "arastirma") return kod === "kule" ? BV.kuleSv(d) : BV.arSv(d, kod);
  if (kod === "destek") return BV.destekSv(d);
  if (kod === "kale") return d.kale;
  return Object.hasOwn(yeniDurum().bina, kod) ? sayi(d.bina[kod as Bina]) : undefined;
}
/** The longest that so many take. One more soldier each moment, said to take hours, would be a job to help with each time. */
const egitimSn = (d: Durum, b: Birim, n: unknown): number => adet(n) * BV.egitimSn({ ...d, ar: {}, rehberBitti: 1 }, b);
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
  if (eski && is && !yeniMi(eski, is)) {
    if (Math.abs(bitis - eski.bitis) < 1000) return; // his castle has said so before
    eski.bitis = bitis;
  } else {
    if (kalanSn <= YARDIM_EN_KISA_SN || (!eski && surenler(dunya, h).length >= EN_COK_IS)) return;
    const birim = Math.round(arasi(kalanSn / 100, 60, 1800));
    const yeni = { tur, kod, bitis, birim, edenler: [], yeni: 0, sonra: is?.sonra, bas: is?.bas };
    if (eski) Object.assign(eski, yeni);
    else hepsi.push(yeni);
  }
  dunya.yardimlar.set(h.id, hepsi);
}

/**
 * His castle tells what runs there: who begins something and leaves at once has no phone that asks for help with it, and what
 * he has finished with speed-ups needs none any more.
 */
export function isleriniBildir(dunya: Dunya, h: Oyuncu): void {
  if (!h.ittifak) return;
  const d = dunya.bak(h);
  const bitenler = surenler(dunya, h).filter((y) => (simdiki(d, y.tur, y.kod) ?? 0) >= (y.sonra ?? Infinity));
  for (const y of bitenler) y.bitis = Date.now();
  if (bitenler.length) dunya.yardimlar.set(h.id, dunya.yardimlar.get(h.id)!);
  for (const { tur, kod, is } of BV.yardimIsleri(d)) {
    const simdi = simdiki(d, tur, kod);
    if (simdi === undefined) continue;
    const sonra = simdi + (tur === "egitim" ? Math.ceil(adet(is.adet) / 2) : 1); // some fall before he is heard of again
    const sn = Math.min(kalanMs(is.bitis) / 1000, tur === "egitim" ? egitimSn(d, kod as Birim, is.adet) : Infinity);
    yardimIste(dunya, h, tur, kod, sn, { simdi, sonra, bas: is.bas });
  }
}
