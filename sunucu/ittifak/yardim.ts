// Members shorten each other's buildings, trainings and researches. The phone asks for its own long jobs by itself, and
// shortens them by what it is told here.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import { YARDIM_EN_KISA_SN } from "../../harita/core/kural/sinirlar";
import type { YardimTuru } from "../../harita/core/sozlesme";
import type { Bina, Durum } from "../../harita/core/tipler";
import { adet, arasi, sayi } from "../../harita/core/yardimci";
import { yeniDurum } from "../../harita/core/yeni-durum";
import type { Dunya } from "../dunya";
import { yardimAldi } from "../hesap/buyume";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { IttifakK, Oyuncu, YardimK } from "../tipler";
import { GUN, hesapli, paketli, Ret, yoklama } from "../yol";
import { hedefIlerlet } from "./hedef";
import { uyeleri } from "./uyelik";
import { uyeOl } from "./yetki";

const EN_COK_EDEN = 20;
const PUAN = 5;
/** Iron for each help and level of the helper's castle. */
const DEMIR = 500;
/** More jobs cannot run at once. */
const EN_COK_IS = 20;
const TURLER: YardimTuru[] = ["insaat", "egitim", "arastirma"];

interface Is {
  /** What stands there now, and what will when the job is done: a level, or soldiers of a kind. */
  simdi: number;
  sonra: number;
  /** When a training began: no other one did. */
  bas?: number;
}
/** The job in his castle that is called so. */
function isi(d: Durum, tur: YardimTuru, kod: string): Is | undefined {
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

const surenler = (dunya: Dunya, h: Oyuncu): YardimK[] => {
  const simdi = Date.now();
  return (dunya.yardimlar.get(h.id) ?? []).filter((y) => y.bitis > simdi);
};
/** Jobs that were helped since his phone asked last. */
const gelenler = (dunya: Dunya, h: Oyuncu): YardimK[] => surenler(dunya, h).filter((y) => y.yeni);
/** Requests of the others with which he can still help. */
function* bekleyenler(dunya: Dunya, i: IttifakK, h: Oyuncu): Generator<{ sahip: Oyuncu; y: YardimK }> {
  const simdi = Date.now();
  for (const sahip of uyeleri(dunya, i)) {
    if (sahip === h) continue;
    for (const y of dunya.yardimlar.get(sahip.id) ?? [])
      if (y.bitis > simdi && y.edenler.length < EN_COK_EDEN && !y.edenler.includes(h.id)) yield { sahip, y };
  }
}
function acikListe(dunya: Dunya, h: Oyuncu): object[] {
  const i = dunya.ittifaki(h);
  return i ? [...bekleyenler(dunya, i, h)].map(({ y: { tur, kod } }) => ({ tur, kod })) : [];
}
/** He helps with these requests: each counts once for him, and its owner hears of it. Gives back whose they were. */
export function yardimEt(dunya: Dunya, i: IttifakK, h: Oyuncu, kime: (o: Oyuncu) => boolean = () => true): Oyuncu[] {
  const liste = [...bekleyenler(dunya, i, h)].filter(({ sahip }) => kime(sahip));
  for (const { sahip, y } of liste) {
    y.edenler.push(h.id);
    y.yeni++;
    dunya.yardimlar.set(sahip.id, dunya.yardimlar.get(sahip.id)!);
  }
  return liste.map(({ sahip }) => sahip);
}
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

export const YARDIM = {
  ...paketli("POST /yardim/iste", (h, g, { dunya }) => {
    uyeOl(dunya, h);
    const tur = TURLER.find((t) => t === g.tur);
    const kalan = Number(g.kalanSn);
    const kod = String(g.kod ?? "");
    if (!tur || !/^[a-z][a-z0-9]{0,15}$/i.test(kod) || !(kalan > 0)) throw new Ret(400, "Geçersiz");
    const is = isi(dunya.guncel(h), tur, kod);
    if (is && kalan > YARDIM_EN_KISA_SN) yardimIste(dunya, h, tur, kod, Math.min(kalan, (60 * GUN) / 1000), is);
    return {};
  }),
  ...yoklama(
    "POST /yardim/liste",
    (h, { dunya }) => (gelenler(dunya, h).length ? undefined : { liste: acikListe(dunya, h), yeni: [] }),
    (h, _g, { dunya }) => {
      yardimAldi(
        h,
        gelenler(dunya, h).reduce((t, y) => t + y.yeni * y.birim, 0),
      );
      const yeni = gelenler(dunya, h).map(({ tur, kod, yeni: adet, birim }) => ({ tur, kod, adet, birim }));
      const kisalan = ({ yeni, birim, ...y }: YardimK) => ({
        ...y,
        birim,
        bitis: y.bitis - 1000 * yeni * birim,
        yeni: 0,
      });
      dunya.yardimlar.set(h.id, dunya.yardimlar.get(h.id)!.map(kisalan));
      return { liste: acikListe(dunya, h), yeni };
    },
  ),
  ...hesapli("POST /yardim/et", (h, _g, { dunya }) => {
    const { i, ben } = uyeOl(dunya, h);
    const kime = yardimEt(dunya, i, h);
    const odenen = kime.filter((o) => !o.suphe).length; // made-up castles have jobs without end
    ben.puan += PUAN * odenen;
    hedefIlerlet(dunya, i, "yardim", odenen);
    const dem = DEMIR * seviyesi(h) * odenen;
    if (dem) dunya.olayEkle(h, { tip: "yardim", delta: { dem } });
    return { adet: kime.length, dem };
  }),
};
