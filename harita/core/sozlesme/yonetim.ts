// The game's staff: the second password, and what the console reads and does.
import type { Bos, Satir, Yok } from "./ortak";

/** `anahtar` is the device's key; without `gun` it ends with the server's session. */
interface CihazAnahtari {
  anahtar: string;
  gun?: 30;
}

export interface YonetimYollari {
  // The second password
  "POST /yon2/kur": Satir<{ sifre: string; hatirla: boolean }, CihazAnahtari>;
  "POST /yon2/gir": Satir<{ sifre: string; hatirla: boolean }, CihazAnahtari>;
  "POST /yon2/unuttum": Satir<Bos, { eposta: string }>;
  "POST /yon2/yenile": Satir<{ kod: string; sifre: string; hatirla: boolean }, CihazAnahtari>;

  // Settings and prices
  "GET /yonetim/ayarlar": Satir<
    Yok,
    {
      liste: {
        k: string;
        ad: string;
        deger: number;
        varsayilan: number;
        min: number;
        max: number;
        degisti: boolean;
      }[];
    }
  >;
  /** null brings the default back. */
  "POST /yonetim/ayar": Satir<{ k: string; v: number | null }, { deger: number }>;
  "GET /yonetim/fiyatlar": Satir<
    Yok,
    { liste: { k: string; fiyat: number; varsayilan: number; degisti: boolean }[]; ust: number; kampanya: boolean }
  >;
  "POST /yonetim/fiyat": Satir<{ k: string; v: number | null }, { fiyat: number }>;
  "POST /yonetim/kampanya": Satir<{ ac: boolean }, { kampanya: boolean }>;

  // Talk
  "GET /yonetim/sohbet": Satir<
    Yok,
    { liste: { id: number; ad: string; kanal: string; hesapId: number; yazi: string; zaman: number }[] }
  >;
  "POST /yonetim/sohbet-sil": Satir<{ id: number }>;
  "POST /yonetim/sohbet-temizle": Satir<{ kanal: "genel" | "ittifak" }, { silinen?: number }>;
}
