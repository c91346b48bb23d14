// What a player may choose or write: the screens offer it, and the server holds him to it.

/** The kinds of companions; a player without a picture of his own can wear the face of each. */
export const HAYVANLAR = ["aslan", "boga", "kurt", "kartal", "ayi"] as const;
/** From this castle level on he may found an alliance. */
export const KURMA_SV = 5;
/** Iron or lava that one tap puts into the tower's store, or gives to the alliance. */
export const AMBAR: readonly number[] = [100_000, 1_000_000];
export const BAGISLAR: readonly number[] = [10_000, 100_000, 1_000_000];
/** Shorter jobs need no help of the alliance. */
export const YARDIM_EN_KISA_SN = 120;
/** Minutes until a rally against a castle sets out, and until one against an event's creature does. */
export const TOPLU_DK: readonly number[] = [2, 5, 7];
export const ETKINLIK_TOPLU_DK: readonly number[] = [2, 4, 6];
/** The chests of gems that can be given. */
export const SANDIKLAR = [5000, 10_000, 20_000] as const;

/** Days for which the staff bans a player or freezes his castle, 0 for good; and for which it keeps him out of the chat. */
export const YASAK_GUN = [1, 3, 7, 30, 0] as const;
export const SUSTURMA_GUN = [1, 3, 7] as const;
/** Letters that the staff's second password has at least. */
export const IKINCI_SIFRE_EN_AZ = 8;

/** Letters of a line in the chat, of a private message, and of one to the management. */
export const SOHBET_HARF = 160;
export const MESAJ_HARF = 200;
export const YONETIME_HARF = 500;
/** Messages that are kept of a conversation. */
export const SAKLANAN_MESAJ = 80;
/** Armies of helpers that a battle's report names; the others share a row. Sixty reports go with every upload. */
export const RAPOR_DESTEK = 40;
/** Pixels of each side of an own picture. */
export const RESIM_KENAR = 256;
