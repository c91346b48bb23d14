// Chat, messages, gifts, reports, rankings and other players.

import type { SANDIKLAR } from "../kural/sinirlar";
import type { Parca, Rapor } from "../tipler";
import type { IttifakIsareti } from "./ittifak";
import type { Satir, Yok } from "./ortak";

export type SohbetEki =
  | { toplu: number; bitis: number }
  | { isaret: IttifakIsareti }
  | { hediye: { id: number; alici: number; aad: string; elmas: number } }
  | { rapor: { id: number; gozcu: boolean; sav: boolean; kazandi: boolean; hedef: string; A: number; D: number } };
export interface SohbetMesaji {
  id: number;
  ad: string;
  m: string;
  ben: boolean;
  kim: number;
  resim: string;
  sv: number;
  itt: string;
  vip: boolean;
  cins: string;
  ek?: SohbetEki;
  /** When it was said, where the server tells it. */
  z?: number;
}
export interface OzelMesaj {
  id: number;
  ad: string;
  kim: number;
  ben: boolean;
  m: string;
  z: number;
  resim?: string;
}
interface TakipSatiri {
  id: number;
  ad: string;
  sv: number;
  resim: string;
  ittifak: string;
}
interface HediyeSatiri {
  ad: string;
  resim: string;
  zaman: number;
  elmas: number;
}
/** The best, and the own place among all. */
export interface Siralama<S> {
  ilk: S[];
  sira?: number;
  toplam: number;
}
export interface OyuncuSirasi {
  id: number;
  ad: string;
  resim: string;
  sv: number;
  ittifak: string;
  /** Power, or soldiers killed. */
  guc: number;
}
export interface IttifakSirasi {
  id: number;
  kisa: string;
  ad: string;
  amblem: string;
  sv: number;
  uye: number;
  guc: number;
  kule?: number;
}
interface Ekipman {
  /** False when that player hides it; nothing else is then told. */
  acik: boolean;
  ad?: string;
  sv?: number;
  kiy?: Partial<Record<Parca, number>>;
  tas?: number[][];
}

export interface SosyalYollari {
  // Gifts
  "POST /hediye/gonder": Satir<{
    alici: number;
    elmas: (typeof SANDIKLAR)[number];
    kanal: "ittifak" | "genel";
    ik?: string;
  }>;
  "GET /hediye/gecmis": Satir<
    Yok,
    { alinan: HediyeSatiri[]; gonderilen: HediyeSatiri[]; hak: number; hafta: number; haftaSinir: number }
  >;

  // Talk
  "GET /sohbet": Satir<Yok, { genel: SohbetMesaji[]; ittifak: SohbetMesaji[]; ittifakVar: boolean }>;
  "POST /sohbet": Satir<{ kanal: "genel" | "ittifak"; yazi: string; ik?: string }>;
  "GET /mesaj": Satir<Yok, { mesajlar: OzelMesaj[] }>;
  "POST /mesaj": Satir<{ kimeId: number; yazi: string; ik?: string }>;
  "POST /mesaj/sil": Satir<{ kim: number }>;
  "POST /ceviri": Satir<{ metin: string; hedef: string }, { ceviri: string }>;
  "POST /destek": Satir<{ yazi: string }>;
  "GET /destek/benim": Satir<
    Yok,
    { mesajlar: { yazi: string; zaman: number; cevap: string; cevap_zaman: number | null }[] }
  >;

  // Other players
  "GET /rapor": Satir<{ id: number }, { rapor?: { id: number; veri: Rapor; ben: boolean; sahip: string } }>;
  "POST /rapor/paylas": Satir<{ id: number; kanal: "ittifak" | "genel" }>;
  "POST /rapor/sil": Satir<{ id: number }>;
  "POST /rapor/kaldir": Satir<{ sohbetId: number }>;
  "GET /siralama": Satir<
    { tur?: "oldurme" | "ittifak"; hid?: number },
    /** `hedef` answers `hid` and comes alone. */
    Partial<Siralama<OyuncuSirasi | IttifakSirasi>> & { hedef?: { guc: number; sira: number } }
  >;
  "GET /oyuncu/kart": Satir<
    { id: number },
    { itt: { ad: string; kisa: string } | null; galibiyet: number; yenilgi: number; les: number }
  >;
  "GET /oyuncu/ekipman": Satir<{ id: number }, { dost?: Ekipman; komutan?: Ekipman }>;
  "GET /kale/ozet": Satir<
    { id: number },
    {
      ittifak?: string;
      resim?: string;
      ulke?: string | null;
      dt?: number;
      sv?: number;
      kalkanli?: boolean;
      vip?: boolean;
      dost?: { kod: string; sv: number };
    }
  >;
  "GET /takip/durum": Satir<{ id: number }, { takip: boolean; kendi: boolean }>;
  "GET /takip": Satir<Yok, { takip: TakipSatiri[]; takipci: TakipSatiri[] }>;
  "POST /takip": Satir<{ id: number; ac: boolean }, { takip: boolean }>;
}
