// Who belongs to the staff, and who of it may do what.
import type { Oyuncu } from "../tipler";
import type { Kim, Yetki } from "../yonetim/yetki";

/** Accounts that whoever runs the server names when he starts it. Nobody else becomes an administrator. */
export const yoneticiMi = ({ id }: Pick<Oyuncu, "id">): boolean =>
  (process.env.YONETICI ?? "").split(",").some((no) => Number(no) === id);

export const yetkiliMi = (h: Oyuncu, kim: Kim): boolean => {
  if (yoneticiMi(h)) return true;
  if (kim === "yonetici" || !h.yetkiler?.length) return false;
  return kim === "gorevli" || [kim].flat().some((y) => h.yetkiler!.includes(y as Yetki));
};
/** What his phone is told of it. */
export const gorevi = (h: Oyuncu): { yonetici: boolean; modYetki?: string[] } => ({
  yonetici: yoneticiMi(h),
  ...(h.yetkiler?.length && { modYetki: h.yetkiler }),
});
