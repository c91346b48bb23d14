// The alliance as its members see it. Founding, joining and managing come with their windows.
import type { Ittifak } from "../../harita/core/sozlesme";
import { askerToplam, kalanMs, kepGunu } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import { seviyesi } from "../savas/hedef";
import type { DuranK, IttifakK, Oyuncu } from "../tipler";
import { acik, hesapli, paketli, type Yollar } from "../yol";
import { kuleCan, kuleCanMax, kusatanlar } from "./kule";

const SINIR = 50;
/** Donation points from a level to the next: so many times its square. */
const XP_GEREK = 5000;
const sinir = (i: IttifakK) => SINIR + 5 * (i.sv - 1);

/** Every field is sent every time: the phone keeps what is missing, and a fallen tower would stay for ever. */
function kayit(dunya: Dunya, h: Oyuncu, i: IttifakK): Ittifak {
  const simdi = Date.now();
  const uyeler = Object.entries(i.uyeler).flatMap(([id, u]) => {
    const o = dunya.oyuncular.get(Number(id));
    if (!o) return [];
    const { rol, puan, bagis } = u;
    const kim = { id: o.id, ad: dunya.adi(o), rol, sv: seviyesi(o), guc: o.ozet?.guc ?? 0 };
    return { ...kim, puan, son: dunya.sonIstek(o), bagis, resim: o.resim, ben: o === h };
  });
  const ben = i.uyeler[h.id]!;
  const k = i.kule;
  const birlikler = (liste: DuranK[]) =>
    liste.flatMap((d) => {
      const o = dunya.oyuncular.get(d.hesap);
      return o ? { o, ordu: d.ordu, n: askerToplam(d.ordu) } : [];
    });
  const garnizon = [...dunya.duranlar.values()].filter((d) => d.yer.kule === i.kisa && !d.kusatma);
  return {
    id: i.id,
    ad: i.ad,
    kisa: i.kisa,
    amblem: i.amblem,
    sv: i.sv,
    xp: i.xp,
    xpGerek: XP_GEREK * i.sv ** 2,
    sinir: sinir(i),
    hazine: i.hazine,
    benRol: ben.rol,
    benPuan: ben.puan,
    minSv: i.minSv,
    onayli: i.onayli,
    duyuru: i.duyuru,
    korumam: !k || h.korumasiz !== k.kalkan,
    tek: i.tek,
    hediye: 0,
    bugunBagis: ben.bagisGunu === kepGunu() ? ben.bagis : 0,
    adBekleMs: 0,
    uyeler,
    basvurular: [],
    kule: k
      ? {
          sv: k.sv,
          r: BV.ikR(k.sv),
          x: k.x,
          y: k.y,
          can: kuleCan(k, simdi),
          canMax: kuleCanMax(k),
          yikim: !!k.yikim,
          yikimMs: kalanMs(k.yikim, simdi),
          kalkanMs: kalanMs(k.kalkan, simdi),
          bekleMs: 0,
          tasiBekleMs: 0,
          dem: k.depo.dem,
          ate: k.depo.ate,
        }
      : null,
    kusatan: birlikler(kusatanlar(dunya, i.kisa)).map(({ o, n }) => ({ itt: dunya.etiket(o), ad: dunya.adi(o), n })),
    garnizon: birlikler(garnizon).map(({ o, n, ordu }) => ({ ad: dunya.adi(o), ben: o === h, n, ordu })),
  };
}

export const ITTIFAK: Yollar = {
  ...hesapli("GET /ittifak", (h, _g, { dunya }) => {
    const benim = dunya.ittifaki(h);
    const liste = [...dunya.ittifaklar.values()].filter((i) => i !== benim);
    return {
      liste: liste
        .map((i) => {
          const uyeler = Object.entries(i.uyeler);
          const lider = dunya.oyuncular.get(Number(uyeler.find(([, u]) => u.rol === "Kurucu")?.[0]));
          const { id, kisa, ad, amblem, sv, onayli, minSv } = i;
          const kurucu = lider ? dunya.adi(lider) : "";
          return { id, kisa, ad, amblem, sv, uye: uyeler.length, sinir: sinir(i), kurucu, onayli, minSv };
        })
        .sort((a, b) => b.uye - a.uye),
      basvuru: 0,
      ittifak: benim ? kayit(dunya, h, benim) : null,
    };
  }),
  ...acik("GET /ittifak/isaretler", (_g, { dunya, anahtar }) => {
    const i = dunya.ittifaki(dunya.anahtardan(anahtar));
    if (!i) return { liste: [], iliski: {}, etiket: "" };
    const simdi = Date.now();
    const karsilikli = ([kisa, tur]: [string, string]) =>
      tur === "savas" || dunya.ittifakBul(kisa)?.iliski[i.kisa] === "dost";
    return {
      liste: i.isaretler.filter((x) => x.bitis > simdi),
      iliski: Object.fromEntries(Object.entries(i.iliski).filter(karsilikli)),
      etiket: i.kisa,
    };
  }),
  ...paketli("POST /ittifak/kalkan-boz", (h, _g, { dunya }) => {
    h.korumasiz = dunya.ittifaki(h)?.kule?.kalkan;
    return {};
  }),
};
