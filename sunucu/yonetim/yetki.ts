// What the staff may do. Administrators may do everything; a moderator has some of these rights.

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
