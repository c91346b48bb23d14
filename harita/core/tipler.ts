// The records that the whole game speaks of. Times are epoch milliseconds, durations seconds, counts whole numbers.

export type Birim = "koc" | "ari" | "at" | "gergedan" | "karinca";
export type Ordu = Partial<Record<Birim, number>>;
/** The four barracks bear the name of their unit. */
export type Bina = "koc" | "at" | "gergedan" | "ari" | "karinca" | "depo" | "tamir" | "kule" | "destek";
export type InsaatKod = "kale" | Bina;
export type Parca = "migfer" | "zirh" | "kalkan" | "kilic" | "eldiven" | "cizme";
export type Tuzak = "ok" | "tas" | "cukur";
export type Kaynak = "dem" | "ate" | "gum";

export interface Insaat {
  kod: InsaatKod;
  bitis: number;
  ad?: string;
}
export interface Egitim {
  adet: number;
  bas: number;
  bitis: number;
}
export interface Iyilesme {
  sure: number;
  bitis: number;
  birlik: Ordu;
}
export interface TuzakIsi {
  i: string;
  k: Tuzak;
  n: number;
  onar?: 1 | true;
  bitis: number;
}
export interface HazirOrdu extends Ordu {
  _dostsuz?: 1;
}
/** What became of one kind of troops in a battle. */
export interface SavasSatiri {
  k: Birim;
  ad: string;
  giden: number;
  yarali: number;
  olen: number;
  kalan: number;
}
/** A commander in a battle or scout report. */
export interface RaporKomutani {
  gorunum: string;
  sv: number;
  sal?: number;
  sav?: number;
  xp?: number;
  xpYok?: string;
  atladi?: number;
}
/** Battle and scout reports come from our own rules and from the server; readers test `tip` and the fields they need. */
export interface Rapor {
  tip?: string;
  // biome-ignore lint/suspicious/noExplicitAny: the report windows check each field before they show it
  [alan: string]: any;
}
export interface Posta {
  z: number;
  baslik: string;
  govde: string;
  tur: string;
  yeni: number;
  veri?: Rapor;
  koor?: [number, number];
}
export interface Ist {
  zafer: number;
  yenilgi: number;
  dem: number;
  ate: number;
  yarali: number;
  olen: number;
  enSv: number;
  yaratik?: number;
}
export interface Goster {
  dost: boolean;
  kom: boolean;
}
export interface Tarla {
  x: number;
  y: number;
  sv: number;
  t: number;
  dem: number;
  ate: number;
  gum: number;
}

/** The player's own castle, troops, items, jobs and counters; stored as JSON and sent to the server. */
export interface Durum {
  dem: number;
  ate: number;
  gum: number;
  elmas: number;
  kale: number;
  kaleAd?: string;
  /** Companion experience collected toward the next level. */
  xp: number;
  yoldasSv: number;
  bina: Partial<Record<Bina, number>>;
  canta: Record<string, number>;

  suru: Record<Birim, number>;
  yarali: Record<Birim, number>;
  hazir: (HazirOrdu | null)[];
  dostDisarda?: 0 | 1;

  kuyruk: Partial<Record<Birim, Egitim | null>>;
  insaat?: Insaat[];
  iyilesme?: Iyilesme | null;
  ar?: Record<string, number>;
  arQ?: Record<string, { bitis: number }>;
  bilQ?: { tur: string; kod: string; bitis: number } | null;
  dstQ?: { bitis: number } | null;
  tuzakQ?: TuzakIsi[];

  vip?: number;
  kalkan?: number;
  kalkanYasak?: number;
  kristal?: number;
  bSefer?: number;
  topHiz?: number;
  gozEngel?: number;
  yangin?: number;

  sur?: number | null;
  surT?: number;
  tuzak?: Partial<Record<Tuzak, number>>;
  tuzakHasar?: Partial<Record<Tuzak, number>>;

  /** Charged by the server when it had been spent already: taken from what comes next. */
  borc?: Partial<Record<Kaynak | "elmas", number>>;
  harcama?: { hafta?: string; ht?: number; ay?: string; at?: number };
  paket?: {
    hafta?: string;
    hf?: Record<string, number>;
    ay?: string;
    al?: Record<string, number>;
    bir?: Record<string, number>;
  };
  takasH?: { h: number; n: number };
  tuccar?: { gun: string; elmas: number };
  gonderi?: { gun: string; top: number };
  telafiP?: { i: string | number; dem: number; ate: number }[];
  sonKayip?: { t: number; birlik: Ordu } | null;
  bakimT?: number;
  kepG?: { g: string; n: number };
  dkG?: { g: string; n: number; v: number };
  yrtGun?: { g: string; n: number };
  yaratikEn?: number;
  gorev?: { gun: string; say: Record<string, number>; alindi: Record<string, number> };
  toplam?: Record<string, number>;
  ist?: Ist;
  unvan?: string;
  isinSay?: number;

  /** The companion's six equipment rows: levels and socketed gem levels (0 = empty). */
  dostP?: { sv: number[]; t: number[][]; v2?: 1 };
  dostK?: Partial<Record<Parca, number>>;
  dostR?: number;
  kmKiy?: Partial<Record<Parca, number>>;
  kmTas?: number[][];
  /** Stones of older versions; a migration turns them into gems and removes both fields. */
  tas?: (string | null)[];
  tasSure?: Record<string, number>;

  posta?: Posta[];
  rapor?: Rapor | null;
  farm?: Tarla[];
  egitim?: number;
  rehberBitti?: number | boolean;
  goster?: Goster;
  _ver?: string;
  /** Acknowledge the server's last full reset and lock. */
  _sifirGordu?: number;
  _kilitGordu?: number;
}

export interface Yoldas {
  kod: string;
  ad: string;
}
