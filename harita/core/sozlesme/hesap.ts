// The account, the castle as it goes up, and the account's picture.
import type { HAYVANLAR } from "../kural/sinirlar";
import type { Durum, Ordu } from "../tipler";
import type { DurumPaketi, Nokta, Olay, Satir, SunucuDurumu, Yok } from "./ortak";

/** The account as the device stores it. */
export interface Hesap {
  id: number;
  anahtar: string;
  eposta?: string;
}

/** The castle as the server keeps it. */
export interface KaleDurumu {
  durum: SunucuDurumu | null;
  x: number | null;
  y: number | null;
  resim?: string;
  /** The number of the upload that brought it. */
  sira?: number;
}

/** Values that the server does not let a device hold. */
export interface Duzelt {
  sifir?: { t: number; kale: number; bina: Durum["bina"]; yoldasSv: number };
  elmas?: number;
  kale?: number;
  suru?: Ordu;
  tas?: Durum["tas"];
  tasSure?: Durum["tasSure"];
  taslar?: Record<string, number>;
  ek?: Partial<Record<"dem" | "ate" | "gum" | "yoldasSv" | "vip" | "kalkan" | "kristal", number>> &
    Partial<Record<"bina" | "ar" | "canta" | "tuzak", Record<string, number>>>;
}
export interface KaleCevabi {
  /** A newer upload came first; this one was not stored. */
  eski?: true;
  /** The number of the newest upload that the server knows. */
  sira?: number;
  kaleAd?: string;
  konum?: Nokta;
  sifir?: { t: number; durum: SunucuDurumu };
  duzelt?: Duzelt;
}

/** An army on its way to the player. */
export interface Gelen extends Partial<Nokta> {
  id: number;
  /** A scout, a scout or an attack at a mine, a rally that forms, an attack. */
  tur: "gozcu" | "mgozcu" | "maden" | "toplu" | "saldiri";
  ad: string;
  sv: number;
  ittifak: string;
  ordu: Ordu;
  asker: number;
  kisi: number;
  dostlu: boolean;
  komSv: number;
  /** The island that they are after. */
  ada?: { no: number; isim?: string };
  toplamMs: number;
  kalanMs: number;
}

/**
 * Whose castle lies on the phone, and how many ms ago it was uploaded: a server that has lost that day leaves it there. `dilek` is
 * the same until its player is in: a request that was given up can arrive after that.
 */
interface Telefondaki {
  dilek?: string;
  id?: number | undefined;
  gecen?: number;
}

export interface HesapYollari {
  // The account
  "POST /hesap/yeni": Satir<Yok, Hesap>;
  /**
   * What a server says whose data was put back from a copy: `kayip`, that the account got lost, whose number registered phones
   * tell; `adressiz`, that the account has no address, so that a phone may have to forget one. `sira` is the number of the castle
   * that it has: a phone that has forgotten its last minutes does not know it.
   */
  "GET /hesap/durum": Satir<
    { id?: number },
    {
      var: boolean;
      kayip?: true;
      kayitli?: true;
      eposta?: string;
      adressiz?: true;
      sira?: number;
      yasak?: boolean;
      bitis?: number | null;
      tatil?: boolean;
    }
  >;
  "POST /hesap/giris": Satir<{ eposta: string; sifre: string } & Telefondaki, Hesap & { kale?: KaleDurumu }>;
  /**
   * With `sor` nobody is logged in: where the Google account has another castle, the reply says only that. With `giris` one that
   * has none is refused; it does not register the castle on the phone.
   */
  "POST /hesap/google": Satir<
    { idToken: string; sor?: 1; giris?: boolean } & Telefondaki,
    | (Hesap & { durum: "giris"; kale?: KaleDurumu })
    | { durum: "giris"; anahtar?: never; kale?: never }
    | { eposta: string }
  >;
  "POST /hesap/bagla": Satir<{ eposta: string; sifre: string }, { dogrulama: true } | { eposta: string }>;
  "POST /hesap/dogrula": Satir<{ kod: string }, { tamam: true; eposta: string } | { tamam: false; hata: string }>;
  "POST /hesap/sifre-iste": Satir<{ eposta: string }>;
  "POST /hesap/sifre-yeni": Satir<{ eposta: string; kod: string; sifre: string }, { tamam: true } | { hata: string }>;
  "POST /hesap/cikis": Satir<Yok>;
  "POST /hesap/sil": Satir<{ onay: "SIL" }>;
  "POST /hesap/ulke": Satir<{ ulke: string }>;
  "GET /ben": Satir<Yok, { kale?: KaleDurumu }>;
  "GET /oyunda": Satir<Yok, { n: number }>;

  // The player's state
  "PUT /kale": Satir<DurumPaketi, KaleCevabi>;
  "GET /olaylar": Satir<Yok, { olaylar: Olay[]; yonetici: boolean; modYetki?: string[]; gelen: Gelen[] }>;
  "GET /ayar": Satir<Yok, { ayar: Record<string, number> }>;
  "GET /surum": Satir<Yok, { surum: string }>;
  "POST /tani": Satir<{ mesaj: string }>;

  // Pictures
  "POST /resim": Satir<{ veri: string }, { dosya: string }>;
  "POST /resim/avatar": Satir<{ kod: (typeof HAYVANLAR)[number] }, { resim: string }>;
  "POST /resim/sil": Satir<Yok>;
  "POST /resim/sikayet": Satir<{ hedefId: number }>;
}
