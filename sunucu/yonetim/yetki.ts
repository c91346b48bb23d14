// Who of the staff may do what. Administrators may do everything; a moderator has some of these rights.
import { yoneticiMi } from "../hesap/yonetici";
import type { Oyuncu } from "../tipler";

/** The rights as the administrator reads them, in the order of his boxes. */
export const YETKILER = {
  ozet: "Özet ve kaleler",
  oyuncu: "Oyuncular",
  ittifak: "İttifaklar",
  mesaj: "Yönetim mesajları",
  duyuru: "Duyuru",
  sohbet: "Sohbet",
  etkinlik: "Etkinlik",
  hediye: "Toplu hediye",
  odeme: "Ödemeler ve ekonomi",
  suphe: "Şüphe",
  kayit: "Kayıt",
  resim: "Resimler",
} as const;
export type Yetki = keyof typeof YETKILER;
/** Administrators alone, everybody of the staff, or whoever has one of these rights. */
export type Kim = "yonetici" | "gorevli" | Yetki | readonly Yetki[];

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
