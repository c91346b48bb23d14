// What players pay: gems for money, and things for gems.
import { tr } from "../../harita/core/yardimci";
import { type Dunya, ozet } from "../dunya";
import { BV } from "../kural";
import type { Alis, OdemeK, Oyuncu } from "../tipler";
import { GUN, temizYazi } from "../yol";
import { yonetimOku } from "./kapi";
import { gunSay } from "./olcum";

const SAKLANAN = 20_000;
const GORUNEN = 200;
const AY = 30 * GUN;

const SONUC = { verildi: "", tekrar: "Bu satın alma daha önce verildi", hata: "Satın alma doğrulanamadı" };

/** Notes an attempt. The store's token opens a purchase, so only its mark is kept where there is no order number. */
export function odemeYaz(
  dunya: Dunya,
  h: Oyuncu,
  sonuc: OdemeK["sonuc"],
  { urun, jeton }: { urun?: unknown; jeton?: unknown },
  { siparis, deneme = false }: Partial<Alis> = {},
  elmas = 0,
): void {
  const id = dunya.no("odeme");
  const no = siparis ?? (jeton ? `BV.${ozet(String(jeton)).slice(0, 12).toUpperCase()}` : "");
  const kayit = { id, hesap: h.id, sonuc, urun: temizYazi(urun, 40), elmas, deneme, siparis: no, z: Date.now() };
  dunya.odemeler.set(id, { ...kayit, ...(SONUC[sonuc] && { ayrinti: SONUC[sonuc] }) });
  dunya.odemeler.delete(id - SAKLANAN);
  if (elmas) gunSay(dunya, "gelir", elmas);
}

/** Gems that were paid for since then, or in the last thirty days, the newest first. */
export const satislar = (dunya: Dunya, bas = Date.now() - AY): OdemeK[] =>
  [...dunya.odemeler.values()].filter((o) => o.sonuc === "verildi" && o.z >= bas).reverse();

export const ODEMELER = {
  ...yonetimOku("GET /yonetim/odeme", "odeme", (_h, g, { dunya }) => {
    const aranan = String(g.q ?? "")
      .trim()
      .toLowerCase();
    const uyan = (o: OdemeK) =>
      !aranan || String(BV.oyuncuNo(o.hesap)) === aranan || (!!o.siparis && o.siparis.toLowerCase() === aranan);
    const ay = satislar(dunya);
    const hepsi = [...dunya.odemeler.values()].filter((o) => o.z > Date.now() - AY && uyan(o)).reverse();
    const satiri = ({ hesap, urun, elmas, siparis, z }: OdemeK) => {
      const h = dunya.oyuncular.get(hesap);
      return { ad: h?.ozet?.ad ?? "", hesapId: hesap, urun, elmas, siparis, zaman: z };
    };
    return {
      ozet: {
        adet: ay.length,
        elmas: ay.reduce((t, o) => t + o.elmas, 0),
        deneme: ay.filter((o) => o.deneme).length,
      },
      satin: ay
        .filter(uyan)
        .slice(0, GORUNEN)
        .map((o) => ({ ...satiri(o), deneme: o.deneme })),
      deneme: hepsi.slice(0, GORUNEN).map((o) => {
        const { elmas, ...satir } = satiri(o);
        return { ...satir, sonuc: o.sonuc, ayrinti: o.ayrinti ?? (elmas ? `+${tr(elmas)} Elmas` : "") };
      }),
    };
  }),
};
