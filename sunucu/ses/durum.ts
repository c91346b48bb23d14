// What a player is told of a voice room, and what he may do in it.
import type { SesKisisi, SesKoltugu, SesOdaDurumu, SesOdasi } from "../../harita/core/sozlesme";
import { kalanMs } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { yoneticiMi } from "../hesap/yonetici";
import { uyeligi } from "../ittifak/yetki";
import { BV } from "../kural";
import type { OdaK, Oyuncu } from "../tipler";
import { Ret } from "../yol";
import { BOT_ADLARI } from "./bot-adlari";
import { BOT_NO, GENEL, odaBul, odadaGorundu, YASAK_MS } from "./oda";

const YETKILI = "Oda Yetkilisi";
/** So long his own phone hears that he was sent out. One in a pocket asks only once a minute. */
const HABER_MS = 90_000;

/** Somebody in front of a room. */
export interface Odadaki {
  dunya: Dunya;
  oda: OdaK;
  h: Oyuncu;
  /** He owns the general room. */
  sahip: boolean;
  yonetir: boolean;
}
export function odaya(dunya: Dunya, h: Oyuncu, ad: SesOdasi): Odadaki {
  const benim = uyeligi(dunya, h);
  if (ad === "ses" && !benim) throw new Ret(403, "Bir ittifakta değilsin");
  const oda = odaBul(dunya, ad === "ses" ? benim!.i.id : GENEL);
  odadaGorundu(dunya, oda, h.id);
  if (ad === "ses") return { dunya, oda, h, sahip: false, yonetir: BV.ikRutbe(benim!.ben.rol) >= 4 };
  const sahip = yoneticiMi(h);
  return { dunya, oda, h, sahip, yonetir: sahip || oda.yetkililer.includes(h.id) };
}
export const rolu = (dunya: Dunya, oda: OdaK, o: Oyuncu): string =>
  oda.id === GENEL ? (oda.yetkililer.includes(o.id) ? YETKILI : "") : (uyeligi(dunya, o)?.ben.rol ?? "");
export const vipMi = (o: Oyuncu): boolean => kalanMs(o.ozet?.vip) > 0;

function koltuklar(dunya: Dunya, oda: OdaK): SesKoltugu[] {
  const oturan = new Map(Object.entries(oda.kisiler).map(([id, k]) => [k.no, Number(id)]));
  return Array.from({ length: oda.koltuk }, (_, no) => {
    const o = dunya.oyuncular.get(oturan.get(no) ?? 0);
    if (!o) return { no, id: 0, ad: "", resim: "", sv: 0, rol: "", mik: 0, sustu: 0 };
    const kim = { id: o.id, ad: dunya.adi(o), resim: o.resim, sv: seviyesi(o), rol: rolu(dunya, oda, o) };
    return { no, ...kim, mik: oda.kisiler[o.id]!.mik, sustu: oda.susturulan[o.id] ? 1 : 0 };
  });
}
export function odaDurumu({ dunya, oda, h, sahip, yonetir }: Odadaki): SesOdaDurumu {
  const genel = oda.id === GENEL;
  const yetkililer = oda.yetkililer.flatMap((id) => {
    const o = dunya.oyuncular.get(id);
    return o ? { id, ad: dunya.adi(o) } : [];
  });
  const atildi = oda.atilan[h.id];
  return {
    koltuklar: koltuklar(dunya, oda),
    ben: {
      id: h.id,
      koltuk: oda.kisiler[h.id]?.no ?? -1,
      yasak: atildi !== undefined && Date.now() < atildi - YASAK_MS + HABER_MS,
      yonetir,
      sahip,
      rol: rolu(dunya, oda, h),
      vip: vipMi(h),
      susturma: !!oda.susturulan[h.id],
      ...(oda.susturulan[h.id] && { susturmaMs: kalanMs(oda.susturulan[h.id]) }),
      ad: dunya.adi(h),
      resim: h.resim,
    },
    kisi: Object.keys(oda.kisiler).length + oda.bot,
    ...(genel && { herkes: oda.herkes, yetkililer, botSayi: oda.bot, kayitsizYaz: oda.kayitsiz ? 1 : 0 }),
  };
}
export function odadakiler({ dunya, oda }: Odadaki): SesKisisi[] {
  const gercek = Object.entries(oda.kisiler).flatMap(([id, { no: koltuk }]) => {
    const o = dunya.oyuncular.get(Number(id));
    const kim = o && { id: o.id, ad: dunya.adi(o), resim: o.resim, sv: seviyesi(o) };
    return kim ? { ...kim, koltuk, rol: rolu(dunya, oda, o), sustu: oda.susturulan[o.id] ? 1 : 0 } : [];
  });
  const bot = BOT_ADLARI.slice(0, oda.bot);
  return [
    ...gercek,
    ...bot.map((ad, i) => ({ id: BOT_NO + i, ad, resim: "", sv: 1 + ((7 * i) % 30), koltuk: -1, rol: "" })),
  ];
}
