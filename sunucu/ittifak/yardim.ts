// Members shorten each other's buildings, trainings and researches. The phone asks for its own long jobs by itself, and
// shortens them by what it is told here.
import type { YardimTuru } from "../../harita/core/sozlesme";
import { arasi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../savas/hedef";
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
/** Shorter jobs need no help. */
const EN_KISA_SN = 120;
const TURLER: YardimTuru[] = ["insaat", "egitim", "arastirma"];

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
/** He helps with these requests: each counts once for him, and its owner hears of it. */
export function yardimEt(dunya: Dunya, i: IttifakK, h: Oyuncu, kime: (o: Oyuncu) => boolean = () => true): number {
  const liste = [...bekleyenler(dunya, i, h)].filter(({ sahip }) => kime(sahip));
  for (const { sahip, y } of liste) {
    y.edenler.push(h.id);
    y.yeni++;
    dunya.yardimlar.set(sahip.id, dunya.yardimlar.get(sahip.id)!);
  }
  return liste.length;
}
export function yardimIste(dunya: Dunya, h: Oyuncu, tur: YardimTuru, kod: string, kalanSn: number): void {
  const birim = Math.round(arasi(kalanSn / 100, 60, 1800));
  const suren = surenler(dunya, h);
  const eski = suren.find((y) => y.tur === tur && y.kod === kod);
  const bitis = Date.now() + 1000 * kalanSn;
  if (eski) eski.bitis = bitis;
  else if (suren.length < EN_COK_IS) suren.push({ tur, kod, bitis, birim, edenler: [], yeni: 0 });
  dunya.yardimlar.set(h.id, suren);
}

export const YARDIM = {
  ...paketli("POST /yardim/iste", (h, g, { dunya }) => {
    uyeOl(dunya, h);
    const tur = TURLER.find((t) => t === g.tur);
    const kalan = Number(g.kalanSn);
    const kod = String(g.kod ?? "");
    if (!tur || !/^[a-z][a-z0-9]{0,15}$/i.test(kod) || !(kalan > 0)) throw new Ret(400, "Geçersiz");
    if (kalan > EN_KISA_SN) yardimIste(dunya, h, tur, kod, Math.min(kalan, (60 * GUN) / 1000));
    return {};
  }),
  ...yoklama(
    "POST /yardim/liste",
    (h, { dunya }) => (gelenler(dunya, h).length ? undefined : { liste: acikListe(dunya, h), yeni: [] }),
    (h, _g, { dunya }) => {
      const yeni = gelenler(dunya, h).map(({ tur, kod, yeni: adet, birim }) => ({ tur, kod, adet, birim }));
      const kisalan = surenler(dunya, h).map((y) => ({ ...y, bitis: y.bitis - 1000 * y.yeni * y.birim, yeni: 0 }));
      dunya.yardimlar.set(h.id, kisalan);
      return { liste: acikListe(dunya, h), yeni };
    },
  ),
  ...hesapli("POST /yardim/et", (h, _g, { dunya }) => {
    const { i, ben } = uyeOl(dunya, h);
    const adet = yardimEt(dunya, i, h);
    ben.puan += PUAN * adet;
    hedefIlerlet(dunya, i, "yardim", adet);
    const dem = DEMIR * seviyesi(h) * adet;
    if (dem) dunya.olayEkle(h, { tip: "yardim", delta: { dem } });
    return { adet, dem };
  }),
};
