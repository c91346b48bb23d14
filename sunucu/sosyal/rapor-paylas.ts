// Reports on the server: opened by their owner and by whoever reads the chat in which he shared them.
import type { SohbetEki } from "../../harita/core/sozlesme";
import type { Rapor } from "../../harita/core/tipler";
import type { Dunya } from "../dunya";
import { genelYazabilir } from "../hesap/engel";
import type { Oyuncu } from "../tipler";
import { hesapli, Ret, sinirla, yetkinYok } from "../yol";
import { kanalNo, sohbeteYaz } from "./sohbet";

type PaylasilanRapor = Extract<SohbetEki, { rapor: object }>["rapor"];
const raporu = (ek: SohbetEki | undefined): PaylasilanRapor | undefined => (ek && "rapor" in ek ? ek.rapor : undefined);

const oku = (dunya: Dunya, id: unknown) => (Number.isInteger(Number(id)) ? dunya.raporlar.oku(Number(id)) : undefined);
function benim(dunya: Dunya, h: Oyuncu, id: unknown) {
  const rapor = oku(dunya, id);
  if (rapor && rapor.sahip !== h.id) throw new Ret(403, "Bu rapor senin değil");
  return rapor;
}
const gorulur = (dunya: Dunya, h: Oyuncu, id: number): boolean =>
  [...dunya.sohbetler.values()].some((s) => raporu(s.ek)?.id === id && (!s.kanal || s.kanal === h.ittifak));

export function raporEki(id: number, r: Rapor, ad: string): PaylasilanRapor {
  if (r.tip === "gozcu") return { id, gozcu: true, sav: false, kazandi: false, hedef: r.ad ?? "", A: 0, D: 0 };
  const sav = r.tip === "savunma";
  const hedef = r.tip === "savunma" ? ad : (r.hedefAd ?? r.ad ?? "");
  return { id, gozcu: false, sav, kazandi: !!r.kazandi, hedef, A: r.A ?? 0, D: r.D ?? 0 };
}

export const RAPOR = {
  ...hesapli("GET /rapor", (h, g, { dunya }) => {
    const id = Number(g.id);
    const rapor = oku(dunya, id);
    if (!rapor) return {};
    const ben = rapor.sahip === h.id;
    if (!ben && !gorulur(dunya, h, id)) throw new Ret(403, "Bu raporu göremezsin");
    const sahip = dunya.oyuncular.get(rapor.sahip);
    return { rapor: { id, veri: rapor.veri, ben, sahip: sahip ? dunya.adi(sahip) : "" } };
  }),
  ...hesapli("POST /rapor/paylas", (h, g, { dunya }) => {
    const rapor = benim(dunya, h, g.id);
    if (!rapor) throw new Ret(404, "Rapor silinmiş");
    const kanal = kanalNo(h, g.kanal);
    if (!kanal) genelYazabilir(h);
    sinirla(`paylas|${h.id}`, 5, 60_000);
    const ek = { rapor: raporEki(Number(g.id), rapor.veri, dunya.adi(h)) };
    sohbeteYaz(dunya, h, kanal, "📣 Rapor paylaştı", ek);
    return {};
  }),
  // One that is gone already is no refusal, or its mail could never be deleted.
  ...hesapli("POST /rapor/sil", (h, g, { dunya }) => {
    if (!benim(dunya, h, g.id)) return {};
    dunya.raporlar.sil(Number(g.id));
    for (const s of dunya.sohbetler.values()) if (raporu(s.ek)?.id === Number(g.id)) dunya.sohbetler.delete(s.id);
    return {};
  }),
  ...hesapli("POST /rapor/kaldir", (h, g, { dunya }) => {
    const s = dunya.sohbetler.get(Number(g.sohbetId));
    if (s && s.hesap !== h.id) throw yetkinYok();
    if (s) dunya.sohbetler.delete(s.id);
    return {};
  }),
};
