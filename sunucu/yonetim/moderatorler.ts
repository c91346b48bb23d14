// The moderators: whom the administrators trust, and with what.
import { Ret } from "../yol";
import { degisir, siradanOyuncu, yonetimOku, yonetimYap } from "./kapi";
import { YETKILER, type Yetki } from "./yetki";

const HEPSI = Object.keys(YETKILER) as Yetki[];

export const MODERATORLER = {
  ...yonetimOku("GET /yonetim/moderatorler", "yonetici", (_h, _g, { dunya }) => ({
    yetkiler: YETKILER,
    liste: [...dunya.oyuncular.values()]
      .filter((o) => o.yetkiler?.length)
      .map((o) => ({ id: o.id, ad: o.ozet?.ad ?? "", son: dunya.sonIstek(o), yetki: o.yetkiler! })),
  })),
  ...yonetimYap("POST /yonetim/moderator", "yonetici", (_h, g, { dunya }) => {
    const hedef = siradanOyuncu(dunya, g.hedefId);
    const istenen = g.yetkiler;
    if (!Array.isArray(istenen)) throw new Ret(400, "Geçersiz"); // no list is not an empty one, which withdraws the role
    const yetkiler = HEPSI.filter((y) => istenen.includes(y));
    if (istenen.length !== yetkiler.length) throw new Ret(400, "Geçersiz");
    degisir(yetkiler.join() !== (hedef.yetkiler ?? []).join());
    hedef.yetkiler = yetkiler.length ? yetkiler : undefined;
    if (!yetkiler.length) dunya.cihazlariBitir(hedef);
    dunya.oyuncular.set(hedef.id, hedef);
    if (!yetkiler.length) return { yanit: {}, ne: "Moderatörlük kaldırıldı", hedef };
    return { yanit: {}, ne: "Moderatör yetkileri", hedef, ayrinti: yetkiler.map((y) => YETKILER[y]).join(", ") };
  }),
};
