// Farms and islands.
import type { Kaynak as KaynakAdi } from "../tipler";
import type { Bos, Kaynak, Nokta, Paketli, Satir, Yok } from "./ortak";

export interface CiftlikBinasi {
  tur: KaynakAdi;
  sv: number;
  saatlik: number;
  depo: number;
  birikmis: number;
  bedel: [dem: number, ate: number];
  enCok: number;
}
export interface CiftlikDurumu {
  binalar: CiftlikBinasi[];
  kale: number;
}
export interface AdaDurumu {
  /** The island in use, 0 for the main castle. */
  us: number;
  adalar: (Nokta & {
    no: number;
    isim: string;
    depo: Kaynak;
    cft: { i: number; sv: number; saatlik: number; birikmis: number }[];
    garnizon: { ad: string; n: number; ben: boolean }[];
  })[];
}

export interface CiftlikYollari {
  "GET /ciftlik": Satir<Yok, CiftlikDurumu>;
  "POST /ciftlik/topla": Paketli<{ bina: number }, { toplanan: Kaynak; binalar: CiftlikBinasi[] }>;
  /** `sv`: the level that is wanted, which a request that comes late does not raise further. Pages from before an update don't say it. */
  "POST /ciftlik/yukselt": Paketli<{ bina: number; sv?: number }, { sv: number; binalar: CiftlikBinasi[] }>;
  "POST /ciftlik/gecis": Paketli<Bos, { delta?: Kaynak }>;
  "GET /ada": Satir<Yok, AdaDurumu>;
  /** `kalan` is what the player has left now; without it an event takes the price. */
  "POST /ada/kur": Paketli<{ no: number } & Nokta, { kalan?: { adaisin?: number; elmas?: number } }>;
  "POST /ada/tasi": Paketli<{ no: number } & Nokta, { kalan?: { adaisin?: number; elmas?: number } }>;
  "POST /ada/gec": Paketli<{ no: number }, AdaDurumu>;
  "POST /ada/isim": Paketli<{ no: number; isim: string }, AdaDurumu>;
  "POST /ada/topla": Paketli<{ no: number }, AdaDurumu>;
  "POST /ada/yukselt": Paketli<{ no: number; bina: number; sv?: number }, AdaDurumu>;
  "POST /ada/aktar": Paketli<{ no: number }, AdaDurumu & { aktarilan: Kaynak }>;
}
