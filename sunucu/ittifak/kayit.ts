// The alliance as its members see it, and the list of those that can be joined.
import type { Ittifak, IttifakSatiri } from "../../harita/core/sozlesme";
import { askerToplam, kalanMs } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { DuranK, IttifakK, Oyuncu, UyeK } from "../tipler";
import { izlenenKayit } from "../yol";
import { adBekle } from "./ayarlar";
import { bugunBagis } from "./ekonomi";
import { kuleCan, kuleCanMax, kusatanlar } from "./kule";
import { kalkanBekle, tasiBekle } from "./kule-isleri";
import { kapaliSandik } from "./sandik";
import { sinir, uyeleri, uyeSayisi, xpGerek } from "./uyelik";
import { uyeligi } from "./yetki";

function basvurular(dunya: Dunya, i: IttifakK): Ittifak["basvurular"] {
  return [...dunya.basvurular.values()].flatMap(({ hesap, ittifak }) => {
    const o = ittifak === i.id && dunya.oyuncular.get(hesap);
    return o ? { id: o.id, ad: dunya.adi(o), sv: seviyesi(o), guc: o.ozet?.guc ?? 0 } : [];
  });
}

/** Every field is sent every time: the phone keeps what is missing, and a fallen tower would stay for ever. */
function kayit(dunya: Dunya, h: Oyuncu, i: IttifakK, ben: UyeK): Ittifak {
  const simdi = Date.now();
  const uyeler = uyeleri(dunya, i).map((o) => {
    const { rol, puan, bagis } = i.uyeler[o.id]!;
    const kim = { id: o.id, ad: dunya.adi(o), rol, sv: seviyesi(o), guc: o.ozet?.guc ?? 0 };
    return { ...kim, puan, son: dunya.sonIstek(o), bagis, resim: o.resim, ben: o === h };
  });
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
    xpGerek: xpGerek(i.sv),
    sinir: sinir(i),
    hazine: i.hazine,
    benRol: ben.rol,
    benPuan: ben.puan,
    minSv: i.minSv,
    onayli: i.onayli,
    duyuru: i.duyuru,
    korumam: !kalanMs(k?.kalkan, simdi) || dunya.ittifakKalkani(h, simdi),
    tek: i.tek,
    hediye: kapaliSandik(dunya, h, ben),
    bugunBagis: bugunBagis(h),
    adBekleMs: adBekle(i),
    uyeler,
    basvurular: BV.ikYetki(ben.rol, "uye") ? basvurular(dunya, i) : [],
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
          bekleMs: kalkanBekle(k),
          tasiBekleMs: tasiBekle(k),
          dem: k.depo.dem,
          ate: k.depo.ate,
        }
      : null,
    kusatan: birlikler(kusatanlar(dunya, i.kisa)).map(({ o, n }) => ({ itt: dunya.etiket(o), ad: dunya.adi(o), n })),
    garnizon: birlikler(garnizon).map(({ o, n, ordu }) => ({ ad: dunya.adi(o), ben: o === h, n, ordu })),
  };
}

/** As text that all replies share, made again only when something about an alliance has changed. */
interface Katilinabilen {
  id: number;
  dolu: boolean;
  metin: string;
}
const listeler = new WeakMap<Dunya, { surum: number; liste: Katilinabilen[] }>();
function katilinabilen(dunya: Dunya): Katilinabilen[] {
  const { surum } = dunya.ittifaklar;
  const eski = listeler.get(dunya);
  if (eski?.surum === surum) return eski.liste;
  const satirlar = [...dunya.ittifaklar.values()].map((i): IttifakSatiri => {
    const { id, kisa, ad, amblem, sv, onayli, minSv } = i;
    const lider = uyeleri(dunya, i).find((o) => i.uyeler[o.id]!.rol === "Kurucu");
    const kurucu = lider ? dunya.adi(lider) : "";
    return { id, kisa, ad, amblem, sv, uye: uyeSayisi(i), sinir: sinir(i), kurucu, onayli, minSv };
  });
  satirlar.sort((a, b) => b.uye - a.uye);
  const liste = satirlar.map((s) => ({ id: s.id, dolu: s.uye >= s.sinir, metin: JSON.stringify(s) }));
  listeler.set(dunya, { surum, liste });
  return liste;
}

export const KAYIT = izlenenKayit("GET /ittifak", (h, dunya) => {
  const benim = uyeligi(dunya, h);
  const basvuru = dunya.basvurular.get(h.id)?.ittifak ?? 0;
  const liste = katilinabilen(dunya).filter((s) => s.id !== benim?.i.id && (!s.dolu || s.id === basvuru));
  const ittifak = benim ? kayit(dunya, h, benim.i, benim.ben) : null;
  return `{"liste":[${liste.map((s) => s.metin).join()}],"basvuru":${basvuru},"ittifak":${JSON.stringify(ittifak)}}`;
});
