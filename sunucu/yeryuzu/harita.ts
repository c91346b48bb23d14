// What everybody sees on the map: castles, islands, towers, gatherings and armies under way.
import { createHash } from "node:crypto";
import type { HaritaKalesi, HaritaKulesi, Toplama, Yuruyus } from "../../harita/core/sozlesme";
import { askerToplam, kalanMs } from "../../harita/core/yardimci";
import { pencereNo } from "../../harita/map/dunya/tohum";
import type { Dunya } from "../dunya";
import { ozetSv } from "../hesap/kale-ozeti";
import { kuleCan, kuleCanMax, kusatanlar } from "../ittifak/kule";
import { BV } from "../kural";
import { tatilde } from "../savas/hedef";
import type { Oyuncu } from "../tipler";
import { acik, ortak, type Yollar } from "../yol";
import { yuruyusler } from "./yuruyus";

function kale(dunya: Dunya, h: Oyuncu, simdi: number): HaritaKalesi | undefined {
  const o = h.ozet;
  if (h.x === null || h.y === null || !o) return undefined;
  return {
    id: h.id,
    x: h.x,
    y: h.y,
    sv: ozetSv(o, simdi),
    ad: o.ad,
    resim: h.resim,
    ittifak: dunya.etiket(h),
    kalkanli: o.kalkan > simdi,
    tatil: tatilde(h, simdi),
    unvan: o.unvan,
    vip: o.vip > simdi,
    dt: o.kristal > simdi ? 1 : 0,
    yanan: kalanMs(o.yangin, simdi),
  };
}
function kaleler(dunya: Dunya): HaritaKalesi[] {
  const simdi = Date.now();
  return [...dunya.oyuncular.values()].flatMap((h) => kale(dunya, h, simdi) ?? []);
}

/**
 * A mark that changes with the list of castles: phones then fetch it again. The more castles there are, the less often
 * it is looked at, or ten thousand phones would fetch ten thousand castles all the time.
 */
const KALE_BAKIS_MS = 10;
const EN_SIK_MS = 2000;
const surumler = new WeakMap<Dunya, { t: number; ks: string }>();
function kaleSurumu(dunya: Dunya): string {
  const eski = surumler.get(dunya);
  const simdi = Date.now();
  if (eski && simdi - eski.t < Math.max(EN_SIK_MS, KALE_BAKIS_MS * dunya.oyuncular.size)) return eski.ks;
  const ozet = createHash("sha1");
  for (const { yanan, ...k } of kaleler(dunya)) ozet.update(`${Object.values(k).join("|")}|${yanan > 0}\n`);
  const ks = ozet.digest("base64url").slice(0, 12);
  surumler.set(dunya, { t: simdi, ks });
  return ks;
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

export const HARITA: Yollar = {
  ...ortak("GET /harita/kaleler", (dunya) => ({ kaleler: kaleler(dunya) })),
  ...ortak(
    "GET /harita/yuruyusler",
    (dunya) => ({ liste: yuruyusler(dunya) satisfies Yuruyus[], ks: kaleSurumu(dunya) }),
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
