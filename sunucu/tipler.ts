// The records of the world, as they lie in memory and in the store. Times are epoch milliseconds of this server.
import type { SeferTuru, SunucuDurumu } from "../harita/core/sozlesme";
import type { Ordu, Posta, Rapor } from "../harita/core/tipler";

export interface SifreOzeti {
  tuz: string;
  ozet: string;
}

/** An account. What his device uploads lies apart in `Kale`. */
export interface Oyuncu {
  id: number;
  eposta?: string;
  sifre?: SifreOzeti;
  google?: string;
  olusturma: number;
  /** Last request that did something; `Dunya.sonIstek` knows the others too. */
  son: number;
  /** Hashes of the keys that still open this account. */
  anahtarlar: string[];

  /** Where the castle stands, null before it has a place. */
  x: number | null;
  y: number | null;
  ittifak: string;
  /** Troops that are away, as the device counts them. */
  disarda: Ordu;
  /** The last event that the device has applied, and its newest upload. */
  tamam: number;
  sira: number;
  resim: string;

  ciftlik: { sv: number; birikmis: number; t: number }[];
  komutan: {
    gorunum?: string;
    sv: number;
    xp: number;
    esya: { kk1: number; kk2: number; kk3: number };
    gun: { g: string; savas: number; yaratik: number; kitap: number };
  };
  odul: {
    kayit?: 1;
    gecis?: 1;
    basarim: string[];
    giris: { g: string; gun: number };
    vip: string;
    yaratik: { g: string; n: number };
  };
  alinanElmas: number;
  oldurdu: number;
  /** Until when the time is used up in which a device can have done what it reports. */
  harcananSure: { topla?: number; oldur?: number };
}
/** The castle as its device sent it last, without the mailbox. What happened since waits among the events. */
export type Kale = Omit<SunucuDurumu, "posta" | "rapor">;
export interface PostaKutusu {
  posta?: Posta[];
  rapor?: Rapor | null;
}
/** A key that was replaced stays listed, so that its device is not taken for one whose account is gone. */
export interface AnahtarK {
  hesap: number;
  oldu?: true;
  /** The player deleted this account; only then may his devices empty themselves. */
  silindi?: true;
}
export interface SatinK {
  hesap: number;
  tur: string;
  k: string;
  z: number;
}

/** An army under way. */
export interface SeferK {
  id: number;
  hesap: number;
  tur: SeferTuru;
  hedef: { hesap?: number; ada?: number; kule?: string; toplama?: number };
  /** From where to where. */
  p: [x0: number, y0: number, x1: number, y1: number];
  cikis: number;
  varis: number;
  ordu: Ordu;
  dostlu: boolean;
  yuk?: { dem: number; ate: number };
  toplu?: number;
}
/** An army that stands elsewhere: support, garrison or besieger. */
export interface DuranK {
  sefer: number;
  hesap: number;
  yer: SeferK["hedef"];
  ordu: Ordu;
  kusatma?: true;
}
