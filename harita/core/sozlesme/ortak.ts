// What the rows of the contract are made of, and the records that rows of several subjects share.
import type { Durum, Kaynak as KaynakAdi, Ordu, Rapor, Yoldas } from "../tipler";

export type Kaynak = Record<KaynakAdi, number>;
export type Bos = Record<string, never>;
export type Yok = undefined;
export interface Nokta {
  x: number;
  y: number;
}

/** One request: what goes there and what comes back. Without a second type the reply is an empty record. */
export interface Satir<Istek, Yanit = Bos> {
  istek: Istek;
  yanit: Yanit;
}
/**
 * A request that takes the player's state along, beside the fields named here. The reply brings the events that wait for
 * him, so that a price is taken before anything else is paid with it.
 */
export interface Paketli<Istek, Yanit = Bos> extends Satir<Istek, Yanit & { olaylar?: Olay[] }> {
  paketli: true;
}

/** The player's state with the marks that only the server sets. `_yolda`: his armies, as his phone has stored them. */
export type SunucuDurumu = Durum & {
  _yoldas?: Yoldas | null;
  _yolda?: object | null;
  _sifir?: number;
  _kilit?: number;
};

/** An army outside that only the device runs, and when it will be home; without a time it stays where it is. */
export interface YerelOrdu {
  ordu: Ordu;
  ms?: number;
  /** The companion is with it. */
  dostlu?: true;
}
/** Goes along with every request that starts something on the server. */
export interface DurumPaketi {
  durum: SunucuDurumu;
  x: number | null;
  y: number | null;
  /** Short name of the own alliance. */
  ittifak: string;
  /** Troops away from the castle; null when the screen cannot tell. */
  disarda: Ordu | null;
  /** Those among them that the server does not run itself: it must know who defends the castle while the phone sleeps. */
  yerel?: YerelOrdu[];
  /** The last event that the device has applied. */
  olayTamam: number;
  /** Rises with every upload of a login: a late one never replaces a newer castle. */
  sira?: number;
  /**
   * The newest number that the device knows the server to have, and those it has sent since. A page tells them until the server
   * has taken a castle from it, and when it is looked at again.
   */
  siralar?: number[];
  /** The device's clock, by which the ends in the state are written. */
  saat?: number;
}

/** What an event adds to the player's state, or takes from it. */
export interface Delta extends Partial<Kaynak> {
  elmas?: number;
  xp?: number;
  suru?: Ordu;
  yarali?: Ordu;
  surD?: number;
  tuzakOran?: number;
  yangin?: number;
  tas?: string;
  dk?: Record<string, number>;
  /** These books count against the day's cap. */
  dkGun?: true;
  urun?: Record<string, number>;
  telafi?: { i: string | number; dem: number; ate: number; hiz: number };
  kalkanBoz?: true;
  /** Only of the player's own attacks on castles, alone or in a rally. */
  zafer?: boolean;
}
interface HerOlay {
  /** The march that ends with this event, and the rally that it was. */
  sefer?: number | undefined;
  toplu?: number | undefined;
  delta?: Delta;
  posta?: {
    baslik: string;
    govde: string;
    /** Where it lies in the mailbox: `Posta`. */
    tur: string;
    veri?: Rapor;
    koor?: [number, number];
    z?: number;
  };
  harcamaSifir?: true;
  /** The event is a price: what the player has spent otherwise meanwhile, he owes. */
  bedel?: true;
}
/** What the kinds of events say beside that: `core/olay.ts` tells it to the screens. */
interface OlayAlanlari {
  /** The castle was attacked, or looked into. */
  savunma: object;
  gozetlendi: object;
  /** A march has fought. */
  saldiri: object;
  /** It stays at the tower and tears it down. */
  kuleIsgal: { kalan: Ordu };
  /** News of an army at a tower; `bitti`: it goes home. */
  kuleBirlik: { kalan: Ordu; bitti?: boolean };
  kuleGarnizon: { kalan: Ordu; bitti?: boolean };
  /** Supporters have arrived or fought. */
  destek: { kalan?: Ordu; bitti?: boolean };
  /** The march could not do what it was sent for. */
  seferHata: { hata: string };
  madenSavas: { toplamaId: number; yenildi: boolean; kalan: Ordu };
  toplama: { toplamaId: number };
  /** The server has moved the castle. */
  otoIsin: { konum: Nokta; yazi?: string };
  /** The staff has renamed it. */
  isim: { ad: string };
  /** What the player did on another phone between its last upload and the login on this one. */
  devir: Record<"taban" | "benim", Partial<Durum>>;
  // The rest only changes the player's state or writes to him.
  ada: object;
  ciftlik: object;
  etkinlik: object;
  ganimet: object;
  gozcu: object;
  hediye: object;
  iade: object;
  kalkan: object;
  odul: object;
  posta: object;
  satin: object;
  yardim: object;
  yonetim: object;
}
type OlayTipi = keyof OlayAlanlari;
/** An event before it has its number. */
export type YeniOlay<T extends OlayTipi = OlayTipi> = { [K in T]: HerOlay & { tip: K } & OlayAlanlari[K] }[T];
/** Something that happened to the player on the server; he learns of it in the order of the numbers. */
export type Olay<T extends OlayTipi = OlayTipi> = YeniOlay<T> & { id: number };
/** Those that may be about an army that stands somewhere. */
export type DuranOlayi = Olay<"kuleBirlik" | "kuleGarnizon" | "destek" | "seferHata" | "saldiri">;
