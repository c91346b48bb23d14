// The records that the whole game speaks of. Times are epoch milliseconds, durations seconds, counts whole numbers.

export type Birim = "koc" | "ari" | "at" | "gergedan" | "karinca";
export type Ordu = Partial<Record<Birim, number>>;
/** The barracks bear the name of their unit. */
export type Bina = Birim | "depo" | "tamir" | "kule" | "destek";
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
interface Iyilesme {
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

/** Where soldiers stand outside a castle: at work in a mine, on an island, in a tower, or around one. */
export type SavasYeri = "maden" | "ada" | "kule" | "kusatma";
interface HerRapor {
  /** Its number on the server; the device's own reports have none. */
  raporId?: number;
  koor?: string;
  sv: number;
  /** The other side, and whose card tells more about it. */
  ad?: string;
  kim?: number | undefined;
  komutan?: RaporKomutani | undefined;
  komutanBen?: RaporKomutani | undefined;
  komutanO?: RaporKomutani | undefined;
}
type Cift = readonly [number, number];
/** Per cent over the bare attack: of all units, or of each. */
export type RaporBonusu = number | Partial<Record<Birim, number>>;
/** What every battle tells. */
export interface HerSavas extends HerRapor {
  kazandi: boolean;
  /** Where it was fought, when not at a castle. */
  yer?: SavasYeri | undefined;
  A: number;
  D: number;
  satir: SavasSatiri[];
  /** What was left of attacker and defender after each round, in per cent. */
  turlar?: Cift[];
  kaleBen?: number;
  gucBen?: number;
  /** To the hospital, and dead. */
  rakipKayip?: Cift;
}
/** An attack or a hunt. */
export interface SavasRaporu extends HerSavas {
  tip?: "savas";
  hedefAd: string;
  /** Iron, lava; of creatures silver and black diamonds, too. */
  ganimet: readonly [dem: number, ate: number, gum?: number, kep?: number];
  xp: number;
  atla: number;
  yoldasSv: number;
  dostlu: boolean;
  bonus: RaporBonusu;
  /** The share that fell. */
  oran: number;
  agir?: string | undefined;
  /** The rounds are told from the defender's side. */
  turSav?: true;
  rakipGuc?: number;
  rakipDestek?: number;
  rakipOrdu?: Ordu;
  rakipBonus?: RaporBonusu;
  /** Members of the rally, and what fighting together gave them. */
  kat?: number;
  topluBonus?: number;
  topluListe?: {
    kurucu: boolean;
    ad: string;
    giden: number;
    yarali: number;
    olen: number;
    dem: number;
    ate: number;
  }[];
  tas?: string;
  yaratik?: true;
  kule?: true;
  yikimDk?: number;
}
/** An attack from the defenders' side. */
export interface HerSavunma extends HerSavas {
  tip: "savunma";
  gercek: boolean;
  gucO: number;
  asker: number;
  kayip: readonly [dem: number, ate: number, gum?: number];
  yarali: number;
  olen: number;
  dostVar: boolean;
  kristal: boolean;
  sur: Cift;
  surH: number;
  tuzakGuc: number;
  /** `kisi`: how many armies share a row; one that is missing is a single one. */
  destekler: (Omit<SavasSatiri, "k"> & { kisi?: number })[];
  saldiranlar?: { kurucu: boolean; ad: string; giden: number }[] | undefined;
  ordu: Ordu;
  orduBen: Ordu;
  bonusO: RaporBonusu;
  bonusBen: RaporBonusu;
}
/** The own castle was attacked, or an own island. */
export interface SavunmaRaporu extends HerSavunma {
  destek?: undefined;
  adaAd?: string;
}
/** A castle was attacked in which own troops stood, or another place. */
export interface DestekRaporu extends HerSavunma {
  destek: true;
  kaleAd: string;
  kaleSv: number;
  kalanSay: number;
  /** What a beaten army had dug and brings home all the same. */
  kazilan?: readonly [dem: number, ate: number, gum: number];
}
export interface GozcuRaporu extends HerRapor {
  tip: "gozcu";
  kapali?: undefined;
  yer?: undefined;
  /** The watchtowers, the own one first. */
  kule: Cift;
  guc: number;
  savunma: number;
  sayi: Ordu;
  karinca: number;
  yarali: number;
  depo: Cift;
  toplanmamis: Cift;
  /** Guests, and room for them. */
  destek: Cift;
  agir: string;
  gercek?: true;
  kalkanli?: boolean;
  korumada?: boolean;
  /** The other tower stands higher: what follows was not seen. */
  kisitli?: true;
  dostVar?: boolean;
  kristal?: boolean;
  ar?: Partial<Record<Birim, number>>;
  sur?: Cift;
  yanan?: number;
  tuzak?: Record<Tuzak, number>;
  destekOrdu?: Ordu;
  destekKim?: { ad: string; n: number }[];
}
/** A look at an alliance's tower. */
export interface KuleGozcuRaporu extends HerRapor {
  tip: "gozcu";
  kapali?: undefined;
  yer: "kule";
  can: Cift;
  kalkanli: boolean;
  /** The storehouse. */
  depo: Cift;
  /** Who defends it, and who besieges it. */
  garnizon: { ad: string; n: number }[];
  ordu: Ordu;
  kusatan: { ad: string; n: number }[];
}
/** The scout saw nothing, and why. */
export interface KapaliRapor extends HerRapor {
  tip: "gozcu";
  kapali: true;
  yer?: undefined;
  gercek?: true;
  engel?: true;
  fark?: Cift;
  kule?: Cift;
}
/** Reports lie in mailboxes for long, and come from other servers, too: only what tells their kinds apart is sure. */
export type Okunan<R extends { tip?: string }, Ayiran extends keyof R = "tip"> = Partial<R> & Pick<R, Ayiran>;
export type Rapor =
  | Okunan<SavasRaporu>
  | Okunan<SavunmaRaporu>
  | Okunan<DestekRaporu, "tip" | "destek">
  | Okunan<GozcuRaporu>
  | Okunan<KuleGozcuRaporu, "tip" | "yer">
  | Okunan<KapaliRapor, "tip" | "kapali">;
export interface Posta {
  z: number;
  baslik: string;
  govde: string;
  /** "brenvald": from the staff; "gozcu": a scout's. All others lie among the battles' reports, "zafer", "yenilgi" coloured. */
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
  /** Items that came while an older page of the game was open. */
  taninmayan?: Record<string, number>;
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
  /** Names the stored record, and the one that it was made from. They stay on the device. */
  _iz?: string;
  _onceki?: string;
  /** Acknowledge the server's last full reset and lock. */
  _sifirGordu?: number;
  _kilitGordu?: number;
}

export interface Yoldas {
  kod: string;
  ad: string;
}
