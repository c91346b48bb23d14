// Voice rooms: who is there, who sits where, who was silenced or sent out. The sound itself goes elsewhere.
import type { Dunya } from "../dunya";
import type { OdaK } from "../tipler";
import { SAAT } from "../yol";

/** The room of everybody; the others carry the number of their alliance. */
export const GENEL = 0;
export const BOT_NO = 999_999_999_001;
/** Whoever is not heard of for so long has gone. */
const VARLIK_MS = 90_000;
export const SUSTURMA_MS = 24 * SAAT;
export const YASAK_MS = SAAT;

/** When each of them asked last. It is not stored: after a restart everybody has his time anew. */
interface Gorulenler {
  acilis: number;
  son: Map<string, number>;
}
const gorulenler = new WeakMap<Dunya, Gorulenler>();
function goren(dunya: Dunya): Gorulenler {
  const g = gorulenler.get(dunya) ?? { acilis: Date.now(), son: new Map() };
  gorulenler.set(dunya, g);
  return g;
}
export function odadaGorundu(dunya: Dunya, oda: OdaK, hesap: number): void {
  if (oda.kisiler[hesap]) goren(dunya).son.set(`${oda.id}|${hesap}`, Date.now());
}

/** The room as it is now, without those who have gone. */
export function odaBul(dunya: Dunya, id: number): OdaK {
  const oda = dunya.odalar.get(id) ?? {
    id,
    koltuk: 10,
    kisiler: {},
    susturulan: {},
    atilan: {},
    yetkililer: [],
    herkes: true,
    kayitsiz: true,
    bot: id === GENEL ? 30 : 0,
  };
  const { acilis, son } = goren(dunya);
  const simdi = Date.now();
  const giden = Object.keys(oda.kisiler).filter((h) => {
    const o = dunya.oyuncular.get(Number(h));
    return !o || (!o.bot && (son.get(`${id}|${h}`) ?? acilis) + VARLIK_MS < simdi);
  });
  for (const h of giden) {
    delete oda.kisiler[Number(h)];
    son.delete(`${id}|${h}`);
  }
  const suren = (liste: Record<number, number>) =>
    Object.fromEntries(Object.entries(liste).filter(([, bitis]) => bitis > simdi));
  const [susturulan, atilan] = [suren(oda.susturulan), suren(oda.atilan)];
  const sayi = (liste: object) => Object.keys(liste).length;
  if (giden.length || sayi(susturulan) + sayi(atilan) < sayi(oda.susturulan) + sayi(oda.atilan))
    dunya.odalar.set(id, Object.assign(oda, { susturulan, atilan }));
  return oda;
}
export function odadanCikar(dunya: Dunya, id: number, hesap: number): void {
  const oda = dunya.odalar.get(id);
  if (!oda?.kisiler[hesap]) return;
  delete oda.kisiler[hesap];
  dunya.odalar.set(id, oda);
}
export const odayiKapat = (dunya: Dunya, id: number): void => void dunya.odalar.delete(id);
