// What a march can lead to: a castle, an island, a tower, or an army at work in a mine.
import { type GidisTuru, isi, SEFER_TURLERI } from "../../harita/core/kural/sefer-turleri";
import { isim } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { AdaK, IttifakK, Oyuncu, SeferK, ToplamaK } from "../tipler";

export interface Hedef {
  x: number;
  y: number;
  ad: string;
  sv: number;
  sahip?: Oyuncu;
  ada?: AdaK;
  toplama?: ToplamaK;
  ittifak?: IttifakK;
}
/** An army that is there. */
export interface Varis {
  dunya: Dunya;
  sefer: SeferK;
  h: Oyuncu;
  hedef: Hedef;
}

const turler = (Object.keys(SEFER_TURLERI) as GidisTuru[]).map((tur) => ({ tur, ...isi({ tur }) }));
const kume = (liste: typeof turler): ReadonlySet<GidisTuru> => new Set(liste.map((t) => t.tur));
export const GOZCU = kume(turler.filter((t) => t.dusman === "gozcu"));
export const SALDIRI = kume(turler.filter((t) => t.dusman === "saldiri"));
/** Who comes to stay. */
export const KALAN = kume(turler.filter((t) => t.kalir));

/** Where it is by now; undefined when it is gone. */
export function hedefBul(dunya: Dunya, hedef: SeferK["hedef"]): Hedef | undefined {
  const sahibi = (id: number) => {
    const sahip = dunya.oyuncular.get(id);
    return sahip && { sahip, ad: dunya.adi(sahip), sv: seviyesi(sahip) };
  };
  if (hedef.kule !== undefined) {
    const ittifak = dunya.ittifakBul(hedef.kule);
    const kule = ittifak?.kule;
    return kule && { x: kule.x, y: kule.y, ad: `[${ittifak.kisa}] İttifak Kulesi`, sv: kule.sv, ittifak };
  }
  if (hedef.ada !== undefined) {
    const ada = dunya.adalar.get(hedef.ada);
    const kim = ada && sahibi(ada.sahip);
    return kim && { x: ada.x, y: ada.y, ...kim, ad: `${kim.ad} · ${BV.adaIsim(ada)}`, ada };
  }
  if (hedef.toplama !== undefined) {
    const toplama = dunya.toplamalar.get(hedef.toplama);
    const kim = toplama && sahibi(toplama.hesap);
    return kim && { x: toplama.mx, y: toplama.my, ...kim, toplama };
  }
  const kim = sahibi(hedef.hesap ?? 0);
  const { x = null, y = null } = kim?.sahip ?? {};
  return kim && x !== null && y !== null ? { x, y, ...kim } : undefined;
}
/** In a letter: a player's castle stays as he called it, islands and towers are read in the reader's language. */
export const hedefIsmi = ({ ad, sahip, ada }: Hedef): string => (sahip && !ada ? isim(ad) : ad);
/** Do these two leave each other in peace? */
export function dostMu(dunya: Dunya, a: Oyuncu, b: Oyuncu | IttifakK): boolean {
  const benim = dunya.ittifaki(a);
  const onun = "uyeler" in b ? b : dunya.ittifaki(b);
  if (!benim || !onun) return false;
  return benim === onun || (benim.iliski[onun.kisa] === "dost" && onun.iliski[benim.kisa] === "dost");
}
/** Does a shield cover his castle, his own or the alliance's? */
export const kalkani = (dunya: Dunya, h: Oyuncu, simdi = Date.now()): boolean =>
  (h.ozet?.kalkan ?? 0) > simdi || dunya.ittifakKalkani(h, simdi);
