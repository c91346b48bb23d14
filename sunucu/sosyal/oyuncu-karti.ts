// What somebody sees when he taps on another player.
import { HAYVANLAR } from "../../harita/core/kural/sinirlar";
import { adet, adTemizle, kalanMs } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import { kalkani } from "../savas/hedef";
import type { Oyuncu } from "../tipler";
import { acik, temizYazi } from "../yol";

const bul = (dunya: Dunya, id: unknown): Oyuncu | undefined => dunya.oyuncular.get(Number(id));

export const OYUNCU_KARTI = {
  ...acik("GET /kale/ozet", ({ id }, { dunya }) => {
    const h = bul(dunya, id);
    const kale = h && dunya.kaleler.get(h.id);
    if (!h?.ozet || !kale) return {};
    const kod = HAYVANLAR.find((k) => k === kale._yoldas?.kod);
    return {
      ittifak: dunya.ittifaki(h)?.ad ?? "",
      resim: h.resim,
      ulke: h.ulke ?? null,
      dt: kalanMs(h.ozet.kristal) && 1,
      sv: seviyesi(h),
      kalkanli: kalkani(dunya, h),
      vip: kalanMs(h.ozet.vip) > 0,
      ...(kale.goster?.dost && kod && { dost: { kod, sv: adet(kale.yoldasSv) } }),
    };
  }),
  ...acik("GET /oyuncu/kart", ({ id }, { dunya }) => {
    const h = bul(dunya, id);
    const i = dunya.ittifaki(h);
    const { zafer = 0, yenilgi = 0 } = (h && dunya.kaleler.get(h.id)?.ist) ?? {};
    return {
      itt: i ? { ad: i.ad, kisa: i.kisa } : null,
      galibiyet: adet(zafer),
      yenilgi: adet(yenilgi),
      les: h?.oldurdu ?? 0,
    };
  }),
  ...acik("GET /oyuncu/ekipman", ({ id }, { dunya }) => {
    const h = bul(dunya, id);
    const kale = h && dunya.kaleler.get(h.id);
    if (!kale) return {};
    const { goster, _yoldas } = kale;
    const d = dunya.guncel(h);
    const ad = adTemizle(temizYazi(_yoldas?.ad, 24));
    const dost = { acik: true, ad, sv: adet(d.yoldasSv), kiy: BV.dostK(d), tas: BV.dostP(d).t };
    const { gorunum } = h.komutan;
    const kom = { acik: true, ad: BV.komutanAd(gorunum), kiy: BV.kmKiy(d), tas: BV.kmTas(d) };
    return {
      dost: goster?.dost ? dost : { acik: false },
      ...(gorunum && { komutan: goster?.kom ? kom : { acik: false } }),
    };
  }),
};
