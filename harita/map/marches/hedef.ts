// Where armies go, when it is no place of the map's own: other players' castles, towers and islands.

import { BV } from "../../core/bv";
import { aynen, yerAynen } from "../../core/dil";
import type { Yaratik, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { koor, koorDunya } from "../dunya/koordinat";
import { kutuda } from "../dunya/uzam";
import { M } from "../engine/ortak";
import { bak, cevresi } from "../yerler/bakilan";
import { kaleAdi } from "../yerler/kale-ad";
import type { DuranSefer, Hedef, Rota } from "./kayitlar";
import { uzaklik, yolSuresi } from "./yol";

export const esitMi = (a: Readonly<Nokta> | undefined, b: Readonly<Nokta> | undefined): boolean =>
  !!a && !!b && a[0] === b[0] && a[1] === b[1];

/** An alliance tower; x and y as the server counts them. */
export function kuleHedef({ etiket, x, y, sv }: { etiket: string; x: number; y: number; sv: number }): Hedef {
  const ad = `[${etiket}] İttifak Kulesi`;
  return { o: koorDunya(x, y), ad, kaleAd: ad, gercek: true, kule: etiket, seviye: sv };
}
/** A player's castle on the map. They stand behind the thousands of places. */
export function gercekKale(id: number, o?: Readonly<Nokta>): Yer | undefined {
  return M.ILCE.findLast((y) => y.gercek && y.hesapId === id && (!o || esitMi(y.o, o)));
}
export const TATIL = "🏖️ Bu kale tatil modunda, saldırıya kapalı";
/** Is this player on holiday? Then his islands and his armies at mines are left alone, too. */
export const tatilde = (id: number): boolean => !!gercekKale(id)?.tatil;
/** The creature at a point, found without a look at the whole world's. The server's places are whole kilometres. */
export function yaratikBul(o: Readonly<Nokta>): Yaratik | undefined {
  const kutu = cevresi(o, 1);
  bak(kutu);
  return kutuda(M.YARATIK, kutu).find((m) => uzaklik(m.o, o) < 1);
}
/** The colour in which a player's castle stands. */
export const tarafi = (id: number): "kirmizi" | "yesil" => (id % 2 ? "yesil" : "kirmizi");

/** A player's castle: the map's own record, else one made of what is known. A mine is no castle, though it has an owner. */
export function gercekHedef(h: Hedef & { hesapId: number }): Hedef {
  return (!h.madenTid && gercekKale(h.hesapId, h.o)) || { ...h, kaleAd: h.kaleAd ?? h.ad, gercek: true, kopya: true };
}
/** The road to the place that the server names: the castle may have moved since the player chose it. */
export function hedefeYol<R extends Rota>(r: R, yer: readonly [number, number] | undefined): R {
  const o = yer && koorDunya(...yer);
  const { hedef } = r;
  if (!o || !hedef || uzaklik(r.p[1], o) < 1) return r;
  const { hesapId } = hedef;
  const p: Rota["p"] = [r.p[0], o];
  const yeni = { ...hedef, o };
  return { ...r, p, km: uzaklik(...p), hedef: hesapId ? gercekHedef({ ...yeni, hesapId }) : yeni };
}
/** The name of a target as texts say it, and its place as players read it. */
export const hedefAdi = (h: Hedef | null | undefined): string =>
  h?.us && !h.madenTid ? aynen(kaleAdi(h as Yer)) : aynen(yerAynen(h?.kaleAd ?? "")) || h?.ad || "";
export const koorYaz = (o: Readonly<Nokta>): string => BV.koorGos(...koor(o as Nokta));

/** Soldiers in another player's castle, and that castle as the map has it now. */
export const destekKaleMi = ({ r }: DuranSefer): boolean => r.tur === "destek" && !!r.hedef && r.hedef !== M.benim;
export const destekKaleBul = (s: DuranSefer): Yer | undefined => gercekKale(s.r.hedef?.hesapId ?? 0);
/** Soldiers stay with a castle, an island or a tower that moves, and walk home from there; true when it has moved. */
export function destekYerGuncelle(s: DuranSefer, yer: Hedef | undefined): boolean {
  const { hedef } = s.r;
  if (!yer || !hedef || hedef === M.benim || uzaklik(hedef.o, yer.o) < 0.5) return false;
  const [cikis] = s.r.p;
  const km = uzaklik(cikis, yer.o);
  s.r = { ...s.r, hedef: yer, p: [cikis, yer.o], km, saniye: yolSuresi(km) };
  return true;
}
