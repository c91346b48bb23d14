// Where armies go, when it is no place of the map's own: other players' castles, towers and islands.
import { BV } from "../../core/bv";
import { koorDunya } from "../engine/koordinat";
import { type Hedef, M, type Nokta, type Yer } from "../engine/ortak";

export const esitMi = (a: Readonly<Nokta> | undefined, b: Readonly<Nokta> | undefined): boolean =>
  !!a && !!b && a[0] === b[0] && a[1] === b[1];

/** An alliance tower; x and y as the server counts them. */
export function kuleHedef({ etiket, x, y, sv }: { etiket: string; x: number; y: number; sv: number }): Hedef {
  const ad = `[${etiket}] İttifak Kulesi`;
  return { o: koorDunya(x, y), ad, kaleAd: ad, gercek: true, kule: etiket, seviye: sv };
}
/** A player's castle on the map. */
export function gercekKale(id: number, o?: Readonly<Nokta>): Yer | undefined {
  return M.ILCE.find((y) => y.gercek && y.hesapId === id && (!o || esitMi(y.o, o)));
}
/** The colour in which a player's castle stands. */
export const tarafi = (id: number): "kirmizi" | "yesil" => (id % 2 ? "yesil" : "kirmizi");

/** A player's castle: the map's own record, else one made of what is known. A mine is no castle, though it has an owner. */
export function gercekHedef(h: Hedef & { hesapId: number }): Hedef {
  return (!h.madenTid && gercekKale(h.hesapId, h.o)) || { ...h, kaleAd: h.kaleAd ?? h.ad, gercek: true, kopya: true };
}
/** Does the server run what happens there? */
export const sunucuda = (h: Hedef | null | undefined): boolean => !!h?.gercek;
export const oyuncuAdi = (id: number): string => `Oyuncu ${BV.oyuncuNo(id)}`;
