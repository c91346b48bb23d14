// Members shorten each other's buildings, trainings and researches. Their castles tell of the long ones, and the
// phones shorten them by what they are told here.
import type { Dunya } from "../dunya";
import { yardimAldi } from "../hesap/buyume";
import { seviyesi } from "../hesap/kale-ozeti";
import type { IttifakK, Oyuncu, YardimK } from "../tipler";
import { hesapli, paketli, yoklama } from "../yol";
import { hedefIlerlet } from "./hedef";
import { uyeleri } from "./uyelik";
import { isleriniBildir, surenler } from "./yardim-istegi";
import { uyeOl } from "./yetki";

const EN_COK_EDEN = 20;
const PUAN = 5;
/** Iron for each help and level of the helper's castle. */
const DEMIR = 500;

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

export const YARDIM = {
  ...paketli("POST /yardim/iste", (h, _g, { dunya }) => {
    uyeOl(dunya, h);
    isleriniBildir(dunya, h); // it is one of the jobs in the castle that came along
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
