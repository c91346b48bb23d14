// What everybody sees on the map: castles, islands, towers, gatherings and armies under way.
import type { HaritaKulesi, Toplama, Yuruyus } from "../../harita/core/sozlesme";
import { askerToplam, kalanMs } from "../../harita/core/yardimci";
import { pencereNo } from "../../harita/map/dunya/tohum";
import type { Dunya } from "../dunya";
import { ozetSv } from "../hesap/kale-ozeti";
import { kuleCan, kuleCanMax, kusatanlar } from "../ittifak/kule";
import { BV } from "../kural";
import { acik, ortak, ortakMetin } from "../yol";
import { KaleListesi } from "./kale-listesi";
import { yuruyusler } from "./yuruyus";

const listeler = new WeakMap<Dunya, KaleListesi>();
export function kaleListesi(dunya: Dunya): KaleListesi {
  const liste = listeler.get(dunya) ?? new KaleListesi(dunya);
  listeler.set(dunya, liste);
  return liste;
}

function kuleler(dunya: Dunya): HaritaKulesi[] {
  const simdi = Date.now();
  return [...dunya.ittifaklar.values()].flatMap(({ kisa, ad, amblem, kule: k }) => {
    if (!k) return [];
    const kusatan = kusatanlar(dunya, kisa);
    return {
      etiket: kisa,
      x: k.x,
      y: k.y,
      sv: k.sv,
      r: BV.ikR(k.sv),
      ad,
      amblem,
      can: kuleCan(k, simdi),
      canMax: kuleCanMax(k),
      kalkanMs: kalanMs(k.kalkan, simdi),
      yikim: !!k.yikim,
      yikimMs: kalanMs(k.yikim, simdi),
      isgal: kusatan.reduce((n, { ordu }) => n + askerToplam(ordu), 0),
      kus: [...new Set(kusatan.map(({ hesap }) => dunya.etiket(dunya.oyuncular.get(hesap))))].filter(Boolean),
    };
  });
}
function toplamalar(dunya: Dunya): Toplama[] {
  return [...dunya.toplamalar.values()].flatMap((t) => {
    const h = dunya.oyuncular.get(t.hesap);
    if (!h) return [];
    const { id, mx, my, sv, tur, miktar, bas, bit } = t;
    const kim = { hid: h.id, ad: dunya.adi(h), ittifak: dunya.etiket(h), resim: h.resim };
    return { id, mx, my, ...kim, sv, tur, n: askerToplam(t.ordu), miktar, bas, bit };
  });
}

const adaListesi = (dunya: Dunya) => ({
  adalar: [...dunya.adalar.values()].flatMap(({ id, no, x, y, sahip, isim }) => {
    const h = dunya.oyuncular.get(sahip);
    if (!h?.ozet) return [];
    const simdi = Date.now();
    const kim = { ad: dunya.adi(h), sv: ozetSv(h.ozet, simdi), resim: h.resim, ittifak: dunya.etiket(h) };
    return { id, no, x, y, sahip, isim, ...kim, kalkanli: h.ozet.kalkan > simdi || dunya.ittifakKalkani(h, simdi) };
  }),
});

export const HARITA = {
  ...ortakMetin("GET /harita/kaleler", (dunya) => `{"kaleler":${kaleListesi(dunya).metin()}}`, {
    surum: (dunya) => kaleListesi(dunya).soylendi(),
    omur: (dunya) => Math.max(1000, 0.5 * dunya.oyuncular.size), // ten thousand are a text of megabytes
  }),
  ...ortak(
    "GET /harita/yuruyusler",
    (dunya) => ({ liste: yuruyusler(dunya) satisfies Yuruyus[], ks: kaleListesi(dunya).surum() }),
    { son: () => ({ simdi: Date.now() }) },
  ),
  ...ortak("GET /harita/adalar", adaListesi, { surum: (dunya) => dunya.adalar.surum }),
  ...ortak("GET /harita/kuleler", (dunya) => ({ kuleler: kuleler(dunya) }), {
    surum: (dunya) => dunya.ittifaklar.surum + dunya.duranlar.surum,
  }),
  ...ortak(
    "GET /harita/amblemler",
    (dunya) => ({
      amblem: Object.fromEntries([...dunya.ittifaklar.values()].map(({ kisa, amblem }) => [kisa, amblem])),
    }),
    { surum: (dunya) => dunya.ittifaklar.surum },
  ),
  ...ortak(
    "GET /harita/toplamalar",
    (dunya) => {
      const pen = pencereNo();
      const kalan = [...dunya.alinanlar.values()].filter((a) => a.pen === pen);
      return { toplama: toplamalar(dunya), kalan: kalan.map(({ mx, my, alinan }) => ({ mx, my, alinan })), pen };
    },
    { surum: (dunya) => dunya.toplamalar.surum + dunya.alinanlar.surum },
  ),
  ...acik("GET /harita/isaretler", (_g, { dunya, anahtar }) => {
    const ittifak = dunya.ittifaki(dunya.anahtardan(anahtar));
    const simdi = Date.now();
    const liste = ittifak?.isaretler.filter((i) => i.bitis > simdi) ?? [];
    return { liste: liste.map(({ x, y, tur, yazi, bitis }) => ({ x, y, tur, etiket: ittifak!.kisa, yazi, bitis })) };
  }),
};
