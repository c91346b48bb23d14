// Rewards, purchases and the commander.
import type { Ordu } from "../tipler";
import type { Bos, Paketli, Satir, Yok } from "./ortak";

export interface KomutanKaydi {
  surum?: number;
  kapali?: boolean;
  /** True until a look has been chosen. */
  secim?: boolean;
  secenek?: string[];
  hosgeldin?: { kk1?: number };
  gorunum?: string;
  ad?: string;
  sv?: number;
  tavan?: number;
  xp?: number;
  gerek?: number;
  bonus?: { sal?: number; hiz?: number; sav?: number };
  yetenek?: { ad: string; esik: number; alan: string; deger: number; acik: boolean }[];
  esya?: { kk1?: number; kk2?: number; kk3?: number };
  gun?: {
    xpSavas: number;
    xpSavasTavan: number;
    xpYaratik: number;
    xpYaratikTavan: number;
    kitap: number;
    kitapTavan: number;
  };
  sonuc?: { harcanan?: number; eklenen?: number; atladi?: number; hosgeldin?: { kk1?: number } };
}
/** What a win brought the commander. */
export interface KomutanKazanci {
  komutan?: { sv: number; atladi: number };
  komutanOdul?: { kk1?: number; kk2?: number; kk3?: number };
}

export interface OdulYollari {
  // Rewards and purchases
  "POST /kazanc": Satir<
    /** `z`: when the phone's army was there, `gec` seconds ago. */
    (
      | { tur: "yaratik"; sv: number; ordu: Ordu; dilim?: number; z?: number; gec?: number }
      /** `basla` is the key of this gathering's `/toplama/basla`, when the device never learned what became of it. */
      | { tur: "topla"; sv: number; kaynak: 0 | 1 | 2; miktar: number; basla?: string }
    ) & { ik?: string },
    KomutanKazanci & { hediye?: object }
  >;
  "POST /elmas/play": Satir<{ urun: string; jeton: string }, { tamam: boolean; yeni?: true }>;
  "POST /kayit/satin": Satir<{ tur: "urun" | "paket"; k: string }>;
  "POST /basarim/liste": Satir<Bos, { alinan: string[] }>;
  "POST /basarim/al": Paketli<{ kod: string; kademe: number }>;
  /** In daily gifts `bugun` is the day that they are counted by, as `kepGunu` writes it. */
  "GET /giris/durum": Satir<
    Yok,
    {
      gun: number;
      bugunAlindi: boolean;
      odul?: { dem: number; ate: number; urun?: Record<string, number> }[];
      bugun?: string;
    }
  >;
  "POST /giris/odul": Paketli<Bos, { tamam: boolean; gun: number; odul: { dem: number; ate: number }; bugun?: string }>;
  "POST /vip/gunluk": Paketli<
    Bos,
    { tamam: boolean; seviye?: number; odul: { dem: number; ate: number; kep: number }; bugun?: string }
  >;
  /** Whether the castle's name and the picture were ever rewarded; `verilen` is what this request brought. */
  "POST /odul/kale": Satir<Bos, { ad: boolean; resim: boolean; verilen: number }>;
  /** `adim` is the guide's step that is due now. */
  "POST /odul/rehber": Satir<Bos, { adim: number; ek: { cft: number; ad: boolean; eposta: boolean }; verilen: number }>;
  "POST /oldurme": Satir<{ n: number }>;

  // The commander
  "GET /komutan": Satir<Yok, KomutanKaydi>;
  "GET /komutan/oyuncu": Satir<
    { id: number },
    { komutan?: { gorunum: string; sv: number }; gorunum?: string; sv?: number }
  >;
  "POST /komutan/sec": Satir<{ gorunum: string }, KomutanKaydi>;
  "POST /komutan/gorunum": Satir<{ gorunum: string }, KomutanKaydi>;
  "POST /komutan/kitap": Satir<{ tur: number; adet: number }, KomutanKaydi>;
}
