// Markers on the map, seen by all members.
import type { IsaretTuru } from "../../harita/core/sozlesme";
import { BV } from "../kural";
import { sohbeteYaz } from "../sosyal/sohbet";
import { acik, DK, hesapli, Ret, SAAT, sinirla, temizYazi } from "../yol";
import { noktaOku } from "./kule-yeri";
import { yetkiliOl } from "./yetki";

export const ISARET = {
  ...acik("GET /ittifak/isaretler", (_g, { dunya, anahtar }) => {
    const i = dunya.ittifaki(dunya.anahtardan(anahtar));
    if (!i) return { liste: [], iliski: {}, etiket: "" };
    const simdi = Date.now();
    const karsilikli = ([kisa, tur]: [string, string]) =>
      tur === "savas" || dunya.ittifakBul(kisa)?.iliski[i.kisa] === "dost";
    return {
      liste: i.isaretler.filter((x) => x.bitis > simdi),
      iliski: Object.fromEntries(Object.entries(i.iliski).filter(karsilikli)),
      etiket: i.kisa,
    };
  }),
  ...hesapli("POST /ittifak/isaret", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "isaret");
    const nokta = noktaOku(g);
    const tur = String(g.tur) as IsaretTuru;
    if (!Object.hasOwn(BV.IK_ISARET_TUR, tur)) throw new Ret(400, "Geçersiz");
    const simdi = Date.now();
    const duran = i.isaretler.filter(({ bitis }) => bitis > simdi);
    if (duran.length >= BV.IK_ISARET_N) throw new Ret(409, "En çok 5 işaret konur");
    sinirla(`isaret|${h.id}`, 10, 10 * DK); // each is a line in the chat, too
    const yazi = temizYazi(g.yazi, 40);
    const bitis = simdi + BV.IK_ISARET_SA * SAAT;
    const isaret = { id: dunya.no("isaret"), tur, yazi, ...nokta, kim: dunya.adi(h), bitis };
    dunya.ittifaklar.set(i.id, Object.assign(i, { isaretler: [...duran, isaret] }));
    const [simge, ad] = BV.IK_ISARET_TUR[tur];
    const m = [`${simge} ${ad}`, yazi, BV.koorGos(nokta.x, nokta.y)].filter(Boolean).join(" · ");
    sohbeteYaz(dunya, h, i.id, m, { isaret });
    return {};
  }),
  ...hesapli("POST /ittifak/isaret-sil", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "isaret");
    dunya.ittifaklar.set(i.id, Object.assign(i, { isaretler: i.isaretler.filter(({ id }) => id !== g.id) }));
    return {};
  }),
};
