// What a castle is called on the map.

import { BV } from "../../core/bv";
import { ADSIZ, cevir } from "../../core/dil";
import type { Kim, Taraf, Yer } from "../dunya/kayitlar";
import { M } from "../engine/ortak";

export const RENK: Record<Taraf, string> = { mavi: "#3b8bff", kirmizi: "#ff4d5e", yesil: "#35d07f" };
/** The team of each side: its name, and its badge. */
export const ITTIFAK: Record<Taraf, [ad: string, rozet: string]> = {
  mavi: ["Kartallar", "kartal"],
  kirmizi: ["Aslanlar", "aslan"],
  yesil: ["Ayılar", "ayi"],
};

const bizden = (yer: Yer) => (yer.sahip === "mavi" ? window.bvIttifakOku?.() : null);
const takim = (yer: Yer) => (yer.sahip ? ITTIFAK[yer.sahip][0] : "");

/** The tag in front of a name, or nothing. */
export function ittifakKisa(yer: Yer): string {
  if (yer.gercek) return yer.ittifakKisa ?? "";
  if (yer === M.benim) return M.ikBen;
  const kisa = bizden(yer)?.kisa;
  if (kisa) return kisa;
  return takim(yer).slice(0, 3).toLocaleUpperCase("tr");
}
const etiketli = (yer: Yer, ad: string) => {
  const kisa = ittifakKisa(yer);
  return kisa ? `[${kisa}] ${ad}` : ad;
};
/** A name has 8 letters at most; the number that stands for one is told whole. */
const yalinAd = (yer: Yer): string => {
  const ad = yer === M.benim ? BV.yukleOku().kaleAd : (yer.kaleAd ?? yer.ad);
  if (ad === undefined) return cevir("Kalen");
  return ADSIZ.test(ad) ? cevir(ad) : [...ad].slice(0, 8).join("");
};
export const kaleAdi = (yer: Yer): string => etiketli(yer, yalinAd(yer));
const vipTac = (yer: Yer): string => ((yer === M.benim ? BV.vipKalan(BV.yukleOku()) > 0 : yer.vip) ? " 👑" : "");
/** The name on the map without its tag, which stands beside it in another colour. */
export const haritaYalin = (yer: Yer): string => (yer === M.benim ? cevir("Kalem") : yalinAd(yer)) + vipTac(yer);

/** How the player stands to an alliance. */
export const ittifakKim = (etiket: string | undefined): Kim => {
  if (!etiket) return "yabanci";
  if (etiket === M.ikBen) return "uye";
  const iliski = M.ikIliski.get(etiket);
  return iliski === "dost" || iliski === "savas" ? iliski : "yabanci";
};
/** Whose castle it is. */
export function kimin(yer: Yer): Kim {
  if (yer === M.benim) return "ben";
  return !yer.gercek && bizden(yer) ? "uye" : ittifakKim(ittifakKisa(yer));
}
/** Who keeps his name where there is no room for all. */
export const KIM_SIRA: Record<Kim, number> = { ben: 0, uye: 1, dost: 2, savas: 2, yabanci: 3 };
