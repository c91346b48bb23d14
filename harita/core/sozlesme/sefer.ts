// Marches, gathering, rallies and support troops.
import type { Ordu } from "../tipler";
import type { Nokta, Paketli, Satir, Yok } from "./ortak";

export type SeferTuru =
  "saldiri" | "gozcu" | "maden" | "mgozcu" | "yardim" | "destek" | "ada" | "agar" | "agoz" | "kule" | "kgar" | "kgoz";
export interface GidenSefer extends Nokta {
  id: number;
  tur: SeferTuru;
  kule?: string;
  sv: number;
  hedefId: number;
  ad: string;
  toplamaId?: number;
  ordu: Ordu;
  dostlu: boolean;
  cikis?: [number, number];
  kalanMs: number;
  toplamMs: number;
  yuk?: { dem: number; ate: number };
  toplu?: true;
}
/** As what armies on their way stand in the list that everybody sees. */
export type ListeTuru =
  "savas" | "gozcu" | "brenvald" | "canavar" | "topla" | "ciftlik" | "agac" | "yardim" | "destek" | "kamp" | "donus";
export interface Yuruyus {
  id: number;
  p: [number, number, number, number];
  bas: number;
  bit: number;
  hid: number;
  sid?: number;
  tur: ListeTuru;
  topluYol?: true;
  ad: string;
  itt: string;
  kom?: { gorunum: string; sv: number };
  resim?: string;
}
export interface Toplama {
  id: number;
  mx: number;
  my: number;
  hid: number;
  ad: string;
  ittifak: string;
  sv: number;
  tur: 0 | 1 | 2;
  n: number;
  miktar: number;
  bas: number;
  bit: number;
  resim: string;
}
/** An own army at a mine, or on its way there. */
export interface GidenToplama {
  id: number;
  /** The key of the request that registered it. */
  ik?: string;
  mx: number;
  my: number;
  tur: 0 | 1 | 2;
  sv: number;
  ordu: Ordu;
  dostlu: boolean;
  miktar: number;
  oto: boolean;
  /** Until it begins to dig, below 0 once it does, and until it has finished. */
  basMs: number;
  kalanMs: number;
}
export interface Toplu {
  id: number;
  durum: "bekliyor" | "yolda";
  kalan: number;
  seferId?: number;
  varis?: number;
  uyeler: { ad: string; asker: number }[];
  kisi: number;
  kurucuId: number;
  kurucu: string;
  benKurucu: boolean;
  ben: boolean;
  hedefId: number;
  hedef: string;
  hedefSv: number;
  asker: number;
  /** Of the player's own army. */
  ordu?: Ordu;
  dostlu: boolean;
  /** Where the army marches. */
  yer?: [number, number];
}

export interface SeferYollari {
  // Support troops
  "GET /destek": Satir<
    Yok,
    {
      gelen: { id: number; ad: string; n: number; ordu: Ordu }[];
      giden: (Nokta & {
        seferId: number;
        ordu: Ordu;
        n: number;
        hedef: number;
        kule?: string;
        ada?: number;
        sv: number;
        ad: string;
        kusatma: boolean;
      })[];
    }
  >;
  "POST /destek/geri": Satir<{ seferId: number } | { id: number }>;
  "GET /destek/kap": Satir<{ hedef: number }, { kap: number; bos: number }>;

  // Marches, gathering, rallies
  "POST /sefer": Paketli<
    {
      hedefId: number;
      tur: SeferTuru;
      ordu: Ordu;
      dostlu: boolean;
      koor: string;
      toplamaId?: number;
      ada?: number;
      kule?: string;
      dem?: number;
      ate?: number;
      dilim?: number;
      ik?: string;
    },
    /** `yer`: where the target stands by now. */
    { id: number; sure: number; ordu: Ordu; cikis?: [number, number]; yer?: [number, number] }
  >;
  "GET /sefer/giden": Satir<Yok, { seferler: GidenSefer[]; toplamalar?: GidenToplama[] }>;
  "POST /sefer/hizlandir": Satir<{ id: number; ik?: string }, { tamam: boolean; hata?: string }>;
  "POST /sefer/iptal": Satir<{ id: number; ik?: string }, { tamam: boolean; hata?: string }>;
  "POST /toplama/basla": Satir<
    {
      mx: number;
      my: number;
      tur: 0 | 1 | 2;
      sv: number;
      ordu: Ordu;
      sure: number;
      miktar: number;
      oto?: 1;
      varildi?: 1;
      yol?: number;
      dostlu?: boolean;
      ik?: string;
    },
    /** `miktar` is what is still in the mine for this army, `ordu` who went. */
    { id?: number; oto?: 1; miktar?: number; ordu?: Ordu }
  >;
  "POST /toplama/bitir": Satir<{ id: number; miktar: number; odul?: 1 }>;
  /** `gec`: so many seconds ago this was what remained. */
  "POST /toplama/kisalt": Satir<{ id: number; kalan: number; gec?: number }>;
  "GET /toplu": Satir<Yok, { liste: Toplu[] }>;
  "POST /toplu/ac": Paketli<
    { hedefId: number; kisi: number; dk: number; ordu: Ordu; dostlu: boolean; koor: string; ik?: string },
    { id: number; sure: number }
  >;
  /** `yer`: where the founder's castle stands by now. */
  "POST /toplu/katil": Paketli<
    { id: number; ordu: Ordu; ik?: string },
    { yol: number; ordu: Ordu; yer?: [number, number] }
  >;
  "POST /toplu/ayril": Satir<{ id: number }>;
  "POST /toplu/iptal": Satir<{ id: number }, { tamam?: true }>;
  "POST /yuruyus": Satir<
    { x0: number; y0: number; x1: number; y1: number; sure: number; tur: string; n: number },
    { id?: number }
  >;
  "POST /yuruyus/bitir": Satir<{ id: number }>;
}
