// What the modules of the map share: its records, and the one record `M` that holds its state. Each field of `M` has one
// owner, named at its line; everybody else reads it.
import type { Yanit } from "../../core/istek";
import type { HaritaAdasi, HaritaKalesi, Toplama } from "../../core/sozlesme";
import type { Ordu } from "../../core/tipler";
import { Gorus, KAMERA_MODU, type Kamera, type Kutu, type Nokta } from "./koordinat";

export type { Kamera, Kutu, Nokta } from "./koordinat";

/** Work in many small steps, each `yield` a place to pause. */
export type Adimlar<T = void> = Generator<undefined, T>;

/** Own castle, or the two colours in which the other players' castles stand. */
export type Taraf = "mavi" | "kirmizi" | "yesil";
/** Closed outlines, each x1, y1, x2, y2 …; a point inside any of them is inside. */
export interface Alan extends Kutu {
  hs: ArrayLike<number>[];
}
export interface Ulke extends Alan {
  ad: string;
  il: number;
  o: Nokta;
}

/** Whatever mines, creatures and armies stand on: a place, a spot inside one, open land or sea. */
export interface Konak {
  o: Nokta;
  ad: string;
  il?: number;
  uzak?: boolean;
  /** The place around this spot; only `true` for a mine that the server knows and this device does not. */
  alt?: Yer | true;
  /** Open land between the places, and its number. */
  dolgu?: true;
  denizMaden?: true;
  n?: number;
}
/** A site for a castle. A castle that stands beside its middle is a copy of the place. */
export interface Yer extends Konak, Alan {
  il: number;
  us: boolean;
  sahip: Taraf | null;
  kaleAd?: string;
  seviye?: number;
  kopya?: true;
  /** A real player's castle, with what the server tells of him. */
  gercek?: true;
  hesapId?: number;
  resim?: string;
  ittifakKisa?: string;
  kalkanli?: boolean;
  tatil?: boolean;
  unvan?: string;
  vip?: boolean;
  dt?: HaritaKalesi["dt"];
  madenTid?: number;
  /** Far places: region and the two seeded numbers of the place. */
  bolge?: string;
  r?: number;
  r2?: number;
}

export interface Maden {
  o: Nokta;
  ilce: Konak;
  /** Iron, lava, silver. */
  tur: 0 | 1 | 2;
  sv: number;
  /** Kept for a gathering that the server still counts. */
  koru?: true;
}
export interface Yaratik {
  o: Nokta;
  ilce: Konak;
  sv: number;
}
export interface Engel {
  o: Nokta;
  ilce: Yer;
  tur: "agac" | "kaya";
}
/** An island, its point in the world, and whether it is the player's own. */
export interface Ada extends HaritaAdasi {
  o: Nokta;
  benim: boolean;
}
/** The rings of light around a castle that has come or gone; `t0` on the frame clock. */
export interface Isin {
  o: Nokta;
  t0: number;
}
/** A burning castle; `bas` and `bitis` in epoch milliseconds. */
export interface Yanan {
  o: Nokta;
  bas?: number;
  bitis: number;
}

/** Where an army goes: a castle or place, a tower, a camp, open sea. */
export interface Hedef extends Partial<Omit<Yer, "o" | "ad">> {
  o: Nokta;
  ad: string;
  kampYer?: true;
  /** The tag of an alliance tower; the server's id of an island. */
  kule?: string;
  ada?: number;
}
/** The road of one army. Times in seconds, length in kilometres. */
export interface Rota {
  p: [Nokta, Nokta];
  km: number;
  saniye: number;
  hedef: Hedef | null;
  denizOran?: number;
  ordu?: Ordu;
  dostlu?: boolean;
  tip?: "topla" | "yardim" | "kamp" | "destek";
  kaynak?: Maden;
  yaratik?: Yaratik;
  etk?: { id: number; o: Nokta; resimli?: boolean };
  agac?: Engel;
  farm?: number;
  kamp?: boolean;
  destek?: boolean;
  yardim?: boolean;
  yuk?: { dem: number; ate: number };
  kuleSal?: boolean;
  kusatma?: boolean;
  gozcu?: boolean;
  /** How it is drawn: hostile, home from a siege, with loot, home from a creature. */
  kirmizi?: boolean;
  dusmanKale?: boolean;
  ganimet?: boolean;
  yrtDon?: boolean;
  seferId?: number;
  /** Timed by the server. */
  gercekZaman?: boolean;
  toplu?: 3 | 5;
  topluN?: number;
  tgit?: number;
  zafer?: boolean;
  /** The march whose battle this way home comes from: its report may still arrive. */
  sonucId?: number;
  /** The same for a way home from a mine. */
  toplamaId?: number;
  /** Those who fell or were wounded are no longer in `ordu`. */
  dustu?: true;
  /** Frame clock: when it arrived at a fight, and when that was over. */
  varT?: number;
  bitT?: number;
  /** The road on which an army came that now walks home: its drawers let it leave from where it stood. */
  geldi?: Rota;
  /** It was called back on its way and turns round on the spot. */
  dondu?: true;
  /** On the way home from a battle: the rows of the column that fell. */
  kayip?: Set<number>;
  /** The server's reservation of a mine. */
  tplRez?: number;
  /** Key of the request that registers it there, for as long as that has no answer. */
  tplIk?: string;
  tplOto?: boolean;
  tplSure?: number;
  tplMiktar?: number;
  /** Announcement to the other players. */
  _yid?: number;
  _yb?: boolean;
  /** The road's bend: given, left out, or computed once. */
  M?: Nokta;
  _duz?: boolean;
  _kM?: Nokta | null;
  _kP0?: Nokta;
  _kP1?: Nokta;
  _kS?: number;
}
/** A speed-up that takes effect gradually from a moment of the frame clock. */
export interface Hizlanma {
  m: number;
  t: number;
}
export interface Hizlanan {
  r: Rota;
  donus?: boolean;
  gozcu?: boolean;
  ekQ?: Hizlanma[];
}
/** Whose army it is, when it is another player's. */
export interface DigerKimlik {
  id: number;
  renk: string;
  ad: string;
  saldiri: boolean;
  kom?: { gorunum: string; sv: number };
  itt: string;
  resim?: string;
}
/**
 * One army with its road, on the way or laying siege (`kusatma`): all that the drawers of armies take. The own army in front
 * is one; `arkaYuruyen` and `digerYuruyen` make them of those behind it and of other players' armies.
 */
export interface Yuruyen extends Hizlanan {
  m?: number;
  kalan?: number;
  t0d?: number;
  hz?: number;
  kayip?: Set<number> | null;
  dostsuz?: boolean;
  kusatma?: true;
  /** Frame clock at the siege's start, and its target. */
  t0?: number;
  h?: Hedef;
  /** The fight ended at `t`; the army leaves on `yol` at `cikis`, as soon as that is known. Frame clock. */
  bitti?: { t: number; yol?: Rota; cikis?: number };
  /** It waits at the end of its road. */
  durur?: boolean;
  /** A fight that is only shown: when it fades, and whether it appears out of nothing. */
  sonT?: number;
  belirir?: boolean;
  diger?: DigerKimlik;
  /** The figure that leads it, when that is an ally's companion. */
  dost?: string;
  /** Notes of the column's drawer that last from frame to frame. */
  ciz?: Record<string, unknown>;
}
/** An army on the road behind the one in front. */
export interface ArkaSefer extends Hizlanan {
  no: number;
  kalan0: number;
  t0: number;
  hiz: number;
  gec?: number;
  esitBekle?: number;
  iptalBekle?: boolean;
  savasT?: number;
  ciz?: Record<string, unknown>;
}
/** An army that stands outside: gathering, supporting, camping, waiting for a rally. */
export interface DuranSefer {
  no: number;
  ad: string;
  t0: number;
  /** Planned seconds; Infinity until it is called back. */
  sure: number;
  r: Partial<Rota>;
  ordu: Ordu;
  hedefMiktar?: number;
  dostlu?: boolean;
  destek?: boolean;
  kamp?: boolean;
  o?: Nokta;
  topluUye?: boolean;
  topluId?: number;
  /** When that rally leaves. */
  topluCikis?: number;
  cikti?: boolean;
  yola?: boolean;
  tid?: number;
  oto?: boolean;
  geriBekle?: boolean;
  /** Until then it waits for the server's word on how long it still takes. */
  esitBekle?: number;
}

/** A rally that gathers at the own castle, with the founder's army in `r0`. */
export interface TopluBekle {
  r0: Rota;
  b: Hedef;
  kisi: number;
  /** Seconds, and its end in epoch milliseconds. */
  sure: number;
  bitis: number;
  /** The server's rally; none gathers for a computer castle. */
  id?: number;
}

const kam: Kamera = { x: 0, y: 0, z: 1 };

export const M = {
  /** girdi, gezinme; kept over the world by `sinirla`. One object for the page's life. */
  kam,
  /** cozunurluk: the view through `kam`, renewed when surface or resolution change. Ask it where things stand. */
  gorus: new Gorus(kam, 0, 0, 1, KAMERA_MODU.egik),
  /** girdi, gezinme: when the player last moved the view; 0 before he did. */
  etkilesim: 0,
  /** gecis: the view flies to another level; its new picture lies below the old one until its ground is complete. */
  gecis: false,
  /** sayfa: since when the page is visible. */
  gorunurAn: 0,
  /** acilis, from the page's address: `temiz` shows the bare land, `zemin` chooses the flat picture. */
  secenek: { temiz: null as string | null, zemin: "gunduz" as "gunduz" | "gece" | "eski" },

  /** yerler: outlines of the home country. */
  IL: [] as Ulke[],
  /** yerler, uzak-yer: every place and every castle; one list for the page's life. */
  ILCE: [] as Yer[],
  /** konum, and the objects' `kaleKoy`: the own castle. */
  benim: null as Yer | null,
  /** maden, yaratik, engel: one list each for the page's life, refilled in place. */
  KAYNAK: [] as Maden[],
  YARATIK: [] as Yaratik[],
  ENGEL: [] as Engel[],
  /** kaleler; the castle list and won sieges add to it. */
  YANANLAR: [] as Yanan[],
  /** marches: armies at mines, as the server lists them. */
  TOPLAMALAR: [] as Toplama[],
  /** kaleler: the castles that this frame shows with their picture; dots leave them out. */
  uzakCizilen: new Set<Yer>(),
  /** islands: one list for the page's life. */
  DENIZ_US: [] as Ada[],
  /** kale-listesi: castles of others that moved; who draws the rings takes them out. */
  DIGER_ISIN: [] as Isin[],

  /** marches/kayit: the planned or running road in front, its army, those behind it, those standing outside. */
  rota: null as Rota | null,
  konvoy: null as Yuruyen | null,
  ARKA: [] as ArkaSefer[],
  SEFER: [] as DuranSefer[],
  /** ordu-sec: the companion stays at home when the army that is being chosen leaves. */
  dostsuz: false,
  /** marches/toplu: the own rally that gathers. */
  topluBekle: null as TopluBekle | null,

  /** ittifak-harita: the own alliance's tag, its relations and emblems by tag. Tags are players' texts: no plain objects. */
  ikBen: "",
  ikIliski: new Map<string, string>(),
  ikAmblem: new Map<string, string>(),
  isaretler: [] as Yanit<"GET /harita/isaretler">["liste"],

  /** kare, karo: what the last frame took (ms) and how its ground was made. */
  olcu: {
    zemin: 0,
    cizim: 0,
    dinamik: 0,
    kare: 0,
    /** Frames so far, and those whose ground was complete. */
    her: 0,
    tam: 0,
    zeminTam: false,
    /** The ground came from tiles; some were painted on this thread. */
    zeminKaro: false,
    karoYapildi: false,
  },
};

/** Refills a list in place: others hold on to it. (A spread of so many records would overflow the stack.) */
export function yenile<T>(liste: T[], yeni: readonly T[]): void {
  liste.length = 0;
  for (const x of yeni) liste.push(x);
}
