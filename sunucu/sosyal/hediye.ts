// Gifts of gems. Only bought gems can be given away, so that nobody farms them with many accounts.
import { SANDIKLAR } from "../../harita/core/kural/sinirlar";
import { isim, kepHaftasi, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { HediyeDefteriK, Oyuncu } from "../tipler";
import { hesapli, Ret } from "../yol";
import { kanalNo, sohbeteYaz } from "./sohbet";

const HAFTA_SINIRI = 100_000;
/** Rows that the history keeps of either kind. */
const SAKLANAN = 50;

const hakki = (h: Oyuncu): number => Math.max(0, h.alinanElmas - (h.verilenElmas ?? 0));
const buHafta = ({ odul: { hediye } }: Oyuncu): number => (hediye?.h === kepHaftasi() ? hediye.n : 0);
const defteri = (dunya: Dunya, { id }: Oyuncu): HediyeDefteriK =>
  dunya.hediyeler.get(id) ?? { alinan: [], gonderilen: [] };

/** Notes a gift in both histories. */
export function deftereYaz(dunya: Dunya, veren: Oyuncu, alan: Oyuncu, elmas: number, z = Date.now()): void {
  const yaz = (h: Oyuncu, liste: keyof HediyeDefteriK, kim: Oyuncu) => {
    const defter = defteri(dunya, h);
    const satirlar = [{ kim: kim.id, elmas, z }, ...defter[liste]].slice(0, SAKLANAN);
    dunya.hediyeler.set(h.id, { ...defter, [liste]: satirlar });
  };
  yaz(veren, "gonderilen", alan);
  yaz(alan, "alinan", veren);
}
/** The line with which a gift is announced. */
export function hediyeSatiri(dunya: Dunya, veren: Oyuncu, alan: Oyuncu, elmas: number, kanal: number): void {
  const aad = dunya.adi(alan);
  const hediye = { id: dunya.no("hediye"), alici: alan.id, aad, elmas };
  sohbeteYaz(dunya, veren, kanal, `🎁 ${isim(aad)} adlı oyuncuya ${tr(elmas)} Elmas hediye gönderdi`, { hediye });
}

export const HEDIYE = {
  ...hesapli("GET /hediye/gecmis", (h, _g, { dunya }) => {
    const satirlar = (liste: HediyeDefteriK["alinan"]) =>
      liste.map(({ kim, elmas, z }) => {
        const o = dunya.oyuncular.get(kim);
        return { ad: o ? dunya.adi(o) : "Ayrılan oyuncu", resim: o?.resim ?? "", zaman: z, elmas };
      });
    const { alinan, gonderilen } = defteri(dunya, h);
    const haklar = { hak: hakki(h), hafta: buHafta(h), haftaSinir: HAFTA_SINIRI };
    return { alinan: satirlar(alinan), gonderilen: satirlar(gonderilen), ...haklar };
  }),
  ...hesapli("POST /hediye/gonder", (h, g, { dunya }) => {
    const alici = dunya.oyuncular.get(Number(g.alici));
    const elmas = Number(g.elmas);
    if (!alici || alici === h || !SANDIKLAR.some((n) => n === elmas))
      throw new Ret(400, "Bu oyuncuya hediye gönderilemez");
    const kanal = kanalNo(h, g.kanal);
    if (hakki(h) < elmas) throw new Ret(409, "Hediye hakkın yetmiyor");
    if (buHafta(h) + elmas > HAFTA_SINIRI) throw new Ret(409, "Bu haftaki hediye sınırın doldu");
    if (dunya.bak(h).elmas < elmas) throw new Ret(409, "Elmasın yetmiyor");
    h.verilenElmas = (h.verilenElmas ?? 0) + elmas;
    h.odul.hediye = { h: kepHaftasi(), n: buHafta(h) + elmas };
    dunya.olayEkle(h, { tip: "hediye", bedel: true, delta: { elmas: -elmas } });
    const govde = `${isim(dunya.adi(h))} sana ${tr(elmas)} Elmas gönderdi.`;
    const posta = { baslik: "🎁 Hediye geldi", govde, tur: "brenvald", z: Date.now() };
    dunya.olayEkle(alici, { tip: "hediye", delta: { elmas }, posta });
    deftereYaz(dunya, h, alici, elmas);
    hediyeSatiri(dunya, h, alici, elmas, kanal);
    return {};
  }),
};
