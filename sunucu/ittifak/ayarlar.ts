// How the alliance presents itself, and who may join.
import { kalanMs } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { IttifakK } from "../tipler";
import { GUN, hesapli, Ret, temizYazi } from "../yol";
import { gunlugeYaz, ittifakIsmi } from "./gunluk";
import { adOku } from "./katilim";
import { yetkiliOl } from "./yetki";

export const adBekle = (i: IttifakK): number => kalanMs((i.adZ ?? 0) + BV.IK_AD_GUN * GUN);

/** The others and the armies under way know an alliance by its short name. */
export function kisaDegistir(dunya: Dunya, i: IttifakK, kisa: string): void {
  const eski = i.kisa;
  for (const o of dunya.ittifaklar.values()) {
    const tur = Object.hasOwn(o.iliski, eski) && o.iliski[eski];
    if (!tur) continue;
    delete o.iliski[eski];
    o.iliski[kisa] = tur;
    dunya.ittifaklar.set(o.id, o);
  }
  for (const d of dunya.duranlar.values())
    if (d.yer.kule === eski) dunya.duranlar.set(d.sefer, { ...d, yer: { ...d.yer, kule: kisa } });
  for (const s of dunya.seferler.values())
    if (s.hedef.kule === eski) dunya.seferler.set(s.id, { ...s, hedef: { ...s.hedef, kule: kisa } });
}

export const AYARLAR = {
  ...hesapli("POST /ittifak/ad", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "ayar");
    const yeni = adOku(dunya, g, i);
    if (yeni.ad === i.ad && yeni.kisa === i.kisa) return yeni; // which costs nothing
    if (adBekle(i)) throw new Ret(409, "7 günde bir değişir");
    if (i.hazine < BV.IK_AD_BEDEL) throw new Ret(409, "Hazine yetmiyor");
    if (yeni.kisa !== i.kisa) kisaDegistir(dunya, i, yeni.kisa);
    Object.assign(i, yeni, { hazine: i.hazine - BV.IK_AD_BEDEL, adZ: Date.now() });
    dunya.ittifaklar.set(i.id, i);
    gunlugeYaz(dunya, i, `✏️ İttifakın adı artık ${ittifakIsmi(yeni)}`);
    return yeni;
  }),
  ...hesapli("POST /ittifak/amblem", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "ayar");
    const amblem = BV.IK_AMBLEM.find((a) => a === g.amblem);
    if (!amblem) throw new Ret(400, "Geçersiz");
    dunya.ittifaklar.set(i.id, Object.assign(i, { amblem }));
    return {};
  }),
  ...hesapli("POST /ittifak/duyuru", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "duyuru");
    dunya.ittifaklar.set(i.id, Object.assign(i, { duyuru: temizYazi(g.yazi, 80) }));
    return {};
  }),
  ...hesapli("POST /ittifak/ayar", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "ayar");
    const minSv = g.minSv === undefined ? i.minSv : Number(g.minSv);
    if (!Number.isInteger(minSv) || minSv < 1 || minSv > 50) throw new Ret(400, "Seviye 1 ile 50 arasında olmalı");
    const onayli = typeof g.onayli === "boolean" ? g.onayli : i.onayli;
    dunya.ittifaklar.set(i.id, Object.assign(i, { minSv, onayli }));
    return { onayli };
  }),
};
