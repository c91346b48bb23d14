// The records of the world, as they lie in memory and in the store. Times are epoch milliseconds of this server.
import type { Zamanlayici } from "../harita/core/kural/esya";
import type {
  HedefKodu,
  Iliski,
  Ittifak,
  IttifakIsareti,
  IttifakUyesi,
  SeferTuru,
  SohbetEki,
  SunucuDurumu,
  YardimTuru,
  YeniOlay,
  YerelOrdu,
} from "../harita/core/sozlesme";
import type { Birim, Ordu, Posta, Rapor } from "../harita/core/tipler";
import type { KaleOzeti } from "./hesap/kale-ozeti";
import type { Yetki } from "./yonetim/yetki";

export interface SifreOzeti {
  tuz: string;
  ozet: string;
}

/** `bitis` null: no end. */
export interface EngelK {
  bitis: number | null;
}

/** When his castle was looked at last, and by how many seconds of work each place was ahead of its time then. */
export interface Emek {
  t: number;
  onde?: Record<string, number>;
  /** Seconds that speed-ups and gems have paid and no job has shown yet. */
  odenen?: number;
  /** What he may still have earned without the server: for his tasks, and from creatures. */
  gelir?: number;
  avParca?: number;
  avHiz?: number;
}

/** An account. What his device uploads lies apart in `Kale`. */
export interface Oyuncu {
  id: number;
  eposta?: string;
  sifre?: SifreOzeti;
  /** The number of his Google account. */
  google?: string;
  /** A demo player: no phone applies his events, so the server does. */
  bot?: true;
  olusturma: number;
  /** Last request that did something; `Dunya.sonIstek` knows the others too. */
  son: number;
  /** Hashes of the keys that still open this account. */
  anahtarlar: string[];

  /** Where the castle stands, null before it has a place. */
  x: number | null;
  y: number | null;
  /** What lists tell of the castle. */
  ozet?: KaleOzeti;
  /** The alliance's number, 0 without one. */
  ittifak: number;
  /** Alliances' shields that end by then don't protect him. */
  korumasiz?: number;
  /** On holiday: he stays out, and nobody attacks him or scouts him. */
  tatil?: EngelK;
  /** Banned: he stays out, and his castle can be attacked. */
  yasak?: EngelK;
  /** Until then he writes nothing where everybody reads. */
  susturma?: number;
  /** What a moderator may do. */
  yetkiler?: Yetki[];
  /** The staff's second password. `eposta`: where its codes go while he has not told it since his address changed; "" nowhere. */
  ikinciSifre?: SifreOzeti & { eposta?: string };
  /** The island in use, 0 for the castle. */
  us: number;
  /** Troops that are away, as the device counts them. */
  disarda: Ordu;
  /** Armies outside that this server does not run, until `t`. */
  yerel?: YerelK[];
  /** Armies that he has hurried since his last upload. Below zero: items that an upload has shown gone before their requests came. */
  hizlanan?: number;
  /** The last event that the device has applied, and its newest upload. */
  tamam: number;
  sira: number;
  resim: string;
  /** The flag, "" for none; missing until one was chosen. */
  ulke?: string;

  ciftlik: { sv: number; birikmis: number; t: number }[];
  komutan: {
    gorunum?: string;
    sv: number;
    xp: number;
    esya: { kk1: number; kk2: number; kk3: number };
    /** Today's experience and books, and how often he fought whom. */
    gun: { g: string; savas: number; yaratik: number; kitap: number; karsi?: Record<number, number> };
  };
  odul: {
    kayit?: 1;
    gecis?: 1;
    basarim: string[];
    giris: { g: string; gun: number };
    vip: string;
    /** Today's hunts, and those of the day before. */
    yaratik: { g: string; n: number; dunku: number };
    /** What was sent to others today, and given to the alliance. */
    gonderi?: { g: string; n: number };
    /** Gems given away since Monday. */
    hediye?: { h: string; n: number };
    /** What one player could get of his events since Monday, in gems, when he is a moderator. */
    etkinlik?: { h: string; n: number };
    /** The step of the beginner's guide that is due. */
    rehber?: number;
    /** Naming the castle and choosing a picture are rewarded once. */
    kaleAd?: 1;
    resim?: 1;
    bagis?: { g: string; n: number };
    /** The alliance goals of this week that were paid out. */
    hedef?: { h: string; alinan: HedefKodu[] };
  };
  /** Prices that the phone takes itself, as long as it may not know yet that it has to. */
  bedeller?: BedelK[];
  /** When the demo players come next. */
  ziyaret?: { gozcu: number; saldiri: number };
  /** When his castle was attacked last. */
  sonSaldiri?: number;
  /** Attacks lost one after the other, and when the last one came. */
  saldirildi?: { n: number; t: number };
  /** Gems that he has bought, and those among them that he has given away. */
  alinanElmas: number;
  verilenElmas?: number;
  oldurdu: number;
  /** The language in which he plays. */
  dil?: string;
  emek?: Emek;
  /** His castle has grown by more than it could; the staff is to look at it. */
  suphe?: { z: number; ayrinti: string } | undefined;
  /** By how many ms his phone's clock is behind the server's; the ends in his castle are written by it. */
  saatFarki?: number;
  /** When by the server's clock ends what his items have begun. */
  sureler?: Partial<Record<Zamanlayici, number>>;
  /** Until when the time is used up in which a device can have done what it reports. */
  harcananSure: { topla?: number; oldur?: number };
}
/** Paid once the phone knows of `olay`. */
export interface BedelK {
  olay: number;
  dem: number;
  ate: number;
  ikalkan: number;
}
export interface YerelK extends Omit<YerelOrdu, "ms"> {
  t?: number;
  /** It was on its way home before the device could say so: noted here until the device knows this event. */
  olay?: number;
}
/** The castle as its device sent it last, without the mailbox. What happened since waits among the events. */
export type Kale = Omit<SunucuDurumu, keyof PostaKutusu>;
export interface PostaKutusu {
  posta?: Posta[];
  rapor?: Rapor | null;
  _yolda?: SunucuDurumu["_yolda"];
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
  /** Its price at that moment. */
  elmas?: number;
  z: number;
}
/** It keeps its number when its owner gives it another address. */
export interface GoogleHesabi {
  no: string;
  adres: string;
}
/** What the phone's store knows of a purchase there. */
export interface Alis {
  /** The order's number, as it stands on the player's receipt. */
  siparis?: string;
  /** Paid with a card of the store that costs nothing. */
  deneme: boolean;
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
/** An attack of several: until it sets off, its members' armies stand with the founder. */
export interface TopluK {
  id: number;
  /** The founder, who is also the first member. */
  hesap: number;
  hedef: number;
  kisi: number;
  dostlu: boolean;
  acilis: number;
  kalkis: number;
  uyeler: {
    hesap: number;
    ordu: Ordu;
    varis: number /** The walk to the founder. */;
    yol?: { id: number; cikis: number };
  }[];
  /** The march that it has become. */
  sefer?: number;
}
/** An army that stands elsewhere: support, garrison or besieger. */
export interface DuranK {
  sefer: number;
  hesap: number;
  yer: SeferK["hedef"];
  ordu: Ordu;
  kusatma?: true;
}

/** An island: a second base at sea with farms and a store of its own. */
export interface AdaK {
  id: number;
  sahip: number;
  no: number;
  x: number;
  y: number;
  isim: string;
  depo: { dem: number; ate: number; gum: number };
  cft: { sv: number; birikmis: number; t: number }[];
}
/** An army at work in a mine. */
export interface ToplamaK {
  id: number;
  hesap: number;
  mx: number;
  my: number;
  tur: 0 | 1 | 2;
  sv: number;
  ordu: Ordu;
  miktar: number;
  bas: number;
  bit: number;
  /** The server ends it and pays. */
  oto?: true;
  dostlu?: true;
  /** The key of the request that it came with, and the hash of its phone's. */
  ik?: string;
  telefon?: string;
}
export interface KuleK {
  x: number;
  y: number;
  sv: number;
  /** Health at the moment `t`; what it is by now tells `kuleCan`. */
  can: number;
  t: number;
  kalkan: number;
  depo: { dem: number; ate: number };
  /** When it was moved last. */
  tasindi?: number;
  /** Besiegers tear it down until then, and since when. */
  yikim?: number;
  yikimBas?: number;
}
/** A member, by his account. */
export interface UyeK extends Pick<IttifakUyesi, "rol" | "puan" | "bagis"> {
  /** Since when; chests that are older belong to the others. */
  z?: number;
}
export interface IttifakK
  extends Pick<
    Ittifak,
    "id" | "ad" | "kisa" | "amblem" | "sv" | "xp" | "hazine" | "minSv" | "onayli" | "duyuru" | "tek"
  > {
  /** When it was founded. */
  z?: number;
  uyeler: Record<number, UyeK>;
  kule?: KuleK;
  isaretler: IttifakIsareti[];
  /** By the other's short name. One-sided; a friendship counts when both want it. */
  iliski: Record<string, Iliski>;
  /** When name and short name changed last. */
  adZ?: number;
  /** What besiegers left of the last tower's store: the next tower begins with it. */
  kalanDepo?: KuleK["depo"];
  /** What its members have done together since Monday. */
  hafta?: { h: string; n: Partial<Record<HedefKodu, number>> };
}
/** Somebody asks to join; by his own number, so that he has one application at most. */
export interface BasvuruK {
  hesap: number;
  ittifak: number;
  z: number;
}
export interface GunlukSatiriK {
  m: string;
  z: number;
}
/** A chest that everybody may open who was a member when it came. */
export interface SandikK {
  id: number;
  ittifak: number;
  tur: "buyuk" | "kucuk";
  kimden: string;
  z: number;
  acan: number[];
}
/** A job with which the alliance can help. */
export interface YardimK {
  tur: YardimTuru;
  kod: string;
  bitis: number;
  /** Seconds that one help is worth. */
  birim: number;
  edenler: number[];
  /** Helps that his phone has not heard of yet. */
  yeni: number;
  /** With this level, or so many soldiers, it is over. */
  sonra?: number | undefined;
  /** When that training began. */
  bas?: number | undefined;
}
/** A voice room: an alliance's by its number, or 0 for everybody's. Times are ends. */
export interface OdaK {
  id: number;
  koltuk: 10 | 15;
  /** Who is there, and on which seat; -1 for a listener. */
  kisiler: Record<number, { no: number; mik: 0 | 1 }>;
  susturulan: Record<number, number>;
  atilan: Record<number, number>;
  yetkililer: number[];
  /** Everybody may sit down, and players without an e-mail address may speak and write. */
  herkes: boolean;
  kayitsiz: boolean;
  bot: number;
}
export interface SesSikayetiK {
  id: number;
  hesap: number;
  hedef: number;
  neden: string;
  etiket: string;
  z: number;
  /** Somebody of the staff has looked at it. */
  bakildi?: true;
}
/** What a mine has given in a six-hour window of the world. */
export interface AlinanK {
  pen: number;
  mx: number;
  my: number;
  alinan: number;
}
/** A line of a chat: the general one, or an alliance's by its number. */
export interface SohbetK {
  id: number;
  kanal: number;
  hesap: number;
  m: string;
  z: number;
  ek?: SohbetEki;
}
export interface YazismaK {
  /** The latest messages, oldest first. */
  satirlar: { id: number; kim: number; m: string; z: number }[];
  /** By player: up to which message he has deleted it. */
  silen?: Record<number, number>;
}
export interface MuhatapK {
  /** In the order in which they first wrote to each other. */
  kimler: number[];
  /** Rises with every change of one of his conversations. */
  surum: number;
}
/** Both lists the newest first. */
export interface TakipK {
  takip: number[];
  takipci: number[];
}
interface HediyeK {
  kim: number;
  elmas: number;
  z: number;
}
/** The newest first. */
export interface HediyeDefteriK {
  alinan: HediyeK[];
  gonderilen: HediyeK[];
}
export interface YonetimeK {
  id: number;
  yazi: string;
  z: number;
  cevap?: { yazi: string; z: number };
}
/** A device on which somebody of the staff has told the second password. */
export interface CihazK {
  hesap: number;
  bitis: number;
}
/** What the staff has done: who, what, to whom. */
export interface KayitK {
  id: number;
  kim: number;
  ne: string;
  hedef?: number;
  ayrinti?: string;
  /** An account's address, before and after. */
  eposta?: [eski: string, yeni: string];
  z: number;
}
/** A battle as the staff looks it up. */
export interface SavasK {
  karsi: number;
  karsiAd: string;
  kazandi: boolean;
  saldiran: boolean;
  kayip: number;
  kayipKarsi: number;
  ganimet: number;
  z: number;
}
/** An attempt to buy gems, and what came of it. */
export interface OdemeK {
  id: number;
  hesap: number;
  sonuc: "verildi" | "tekrar" | "hata";
  urun: string;
  elmas: number;
  /** Paid with a card of the store that costs nothing. */
  deneme: boolean;
  siparis: string;
  ayrinti?: string;
  z: number;
}
/** What a castle had at a full hour. */
export interface AnlikK {
  z: number;
  suru: Ordu;
  yarali: Ordu;
  x: number | null;
  y: number | null;
}
export interface ResimK {
  sahip: number;
  sikayet: number[];
}
/** A monster that everybody attacks together, until it is dead or its time is over. */
export interface EtkinlikK extends Odul {
  id: number;
  /** Who of the staff began it. */
  baslatan?: number;
  ad: string;
  gorsel: "hidra-mavi" | "hidra-kizil" | "cerber";
  x: number;
  y: number;
  bitis: number;
  can: number;
  hasar: number;
  zayif: Birim;
  /** Attacks that each player has. */
  hak: number;
  vuranlar: Record<number, { hasar: number; n: number }>;
  /** By player: when his armies are there that have not struck yet, the first one first. */
  varislar?: Record<number, number[]>;
  toplular: { tid: number; bitis: number; uyeler: { hesap: number; ordu: Ordu }[] }[];
}
interface Odul {
  dem: number;
  ate: number;
  gum: number;
  elmas: number;
  kep: number;
}
/** For some time creatures of one level leave gifts. */
export interface YaratikEtkK {
  id: number;
  /** Who of the staff began it, and whether he has been told how it went. */
  baslatan?: number;
  raporlu?: true;
  sv: number;
  /** Chance of a gift in per cent. */
  oran: number;
  odul: Odul & { dtSv: number; dtAdet: number };
  kisiHak: number;
  sinir: number;
  verilen: number;
  bitis: number;
  alanlar: Record<number, number>;
  /** Those of the day that it names. */
  bugun?: { g: string; n: Record<number, number> };
}
/** What a day brought. */
export type GunK = Partial<Record<"aktif" | "yeni" | "gelir" | "savas" | "eposta", number>>;
/** A castle that has risen. */
export interface YukselisK {
  id: number;
  hesap: number;
  eski: number;
  yeni: number;
  z: number;
}
/** An error or a freeze, in the words of the phone that had it; `hesap` 0 without an account. */
export interface TaniK {
  id: number;
  hesap: number;
  m: string;
  z: number;
}
export interface SupheK {
  id: number;
  hesap: number;
  ayrinti: string;
  z: number;
}
/** What many get, and who still waits for his. */
export interface DagitimK {
  id: number;
  olay: YeniOlay;
  kalan: number[];
}
export interface TopluHediyeK {
  id: number;
  yazi: string;
  grup: string;
  kisi: number;
  z: number;
}
/** News of a version. Mails leave one after the other: `kalan` still waits for his. */
export interface HaberK {
  id: number;
  kanal: "oyun" | "eposta";
  surum: string;
  kisi: number;
  giden: number;
  hatali?: number;
  hediye: Partial<Record<"elmas" | "dem" | "ate" | "gum", number>>;
  /** Who reads the news without the gift. */
  hediyesiz?: number[];
  kalan?: number[];
  z: number;
}
