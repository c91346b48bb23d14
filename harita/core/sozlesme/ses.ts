// The voice rooms: the alliance's own and the general one.
import type { Bos, Satir, Yok } from "./ortak";

/** "ses" is the alliance's room. */
export type SesOdasi = "ses" | "ses-genel";
export interface SesKoltugu {
  no: number;
  /** 0: empty. */
  id: number;
  ad: string;
  resim: string;
  sv: number;
  rol: string;
  mik: 0 | 1;
  sustu: 0 | 1;
}
/** What a room in use tells. The last four fields come from the general one only. */
export interface SesOdaDurumu {
  kapali?: undefined;
  koltuklar: SesKoltugu[];
  ben: {
    id: number;
    /** -1: listening. */
    koltuk: number;
    yasak: boolean;
    yonetir: boolean;
    sahip: boolean;
    rol: string;
    vip: boolean;
    susturma: boolean;
    /** How much longer he is silenced. */
    susturmaMs?: number;
    ad: string;
    resim: string;
  };
  kisi: number;
  herkes?: boolean;
  yetkililer?: { id: number; ad: string }[];
  botSayi?: number;
  kayitsizYaz?: 0 | 1;
}
export interface SesKisisi {
  id: number;
  ad: string;
  resim: string;
  sv: number;
  koltuk: number;
  rol: string;
  sustu?: 0 | 1;
}

type Oda<Is extends string, S> = { [Y in `POST /ittifak/${SesOdasi}/${Is}`]: S };
type Genel<Is extends string, S> = { [Y in `POST /ittifak/ses-genel/${Is}`]: S };

export interface SesYollari
  extends Record<`GET /ittifak/${SesOdasi}`, Satir<Yok, SesOdaDurumu | { kapali: true }>>,
    Record<`GET /ittifak/${SesOdasi}/kisiler`, Satir<Yok, { kisiler: SesKisisi[] }>>,
    Oda<"gir", Satir<Bos, { url: string; token: string; durum: SesOdaDurumu }>>,
    Oda<"cik", Satir<Bos>>,
    Oda<"otur", Satir<{ no: number }, SesOdaDurumu>>,
    Oda<"kalk", Satir<Bos, SesOdaDurumu>>,
    Oda<"mik", Satir<{ acik: boolean }>>,
    Oda<"mod", Satir<{ koltuk: 10 | 15 }, SesOdaDurumu>>,
    Oda<"yonet", Satir<{ hedef: number; is: "sustur" | "ac" | "indir" | "at" }, SesOdaDurumu>>,
    Oda<"sikayet", Satir<{ hedef: number; neden: "küfür" | "taciz" | "nefret" | "reklam" | "diğer" }>>,
    Genel<"bot", Satir<{ sayi: number }, SesOdaDurumu>>,
    Genel<"kayitsiz-yaz", Satir<{ acik: boolean }, SesOdaDurumu>>,
    Genel<"koltuk-izin", Satir<{ herkes: boolean }, SesOdaDurumu>>,
    Genel<"yetkili", Satir<{ hedef: number; ver: boolean }, SesOdaDurumu>> {}
