// The one record `M` that holds the map's state. Each field has one owner, named at its line; everybody else reads it.
import type { HaritaAdasi, Toplama, Yanit } from "../../core/sozlesme";
import type { Engel, Maden, Ulke, Yaratik, Yer } from "../dunya/kayitlar";
import { Gorus, KAMERA_MODU, type Kamera, type Nokta } from "../dunya/koordinat";
import type { ArkaSefer, DuranSefer, Rota, TopluBekle, Yuruyen } from "../marches/kayitlar";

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

const kam: Kamera = { x: 0, y: 0, z: 1 };

const ortak = {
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

  /** marches/plan: the road to what the player looks at. */
  plan: null as Rota | null,
  /** marches/kayit: the army in front, those behind it, those standing outside, the own rally that gathers. */
  konvoy: null as Yuruyen | null,
  ARKA: [] as ArkaSefer[],
  SEFER: [] as DuranSefer[],
  topluBekle: null as TopluBekle | null,
  /** ordu-sec: the companion stays at home when the army that is being chosen leaves. */
  dostsuz: false,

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
/** The places of the own armies: `marches/kayit` moves them, everybody else reads them in `M`. */
export const ORDULAR: Pick<typeof ortak, "konvoy" | "ARKA" | "SEFER" | "topluBekle"> = ortak;
type Okunur<T> = { readonly [K in keyof T]: T[K] extends (infer E)[] ? readonly E[] : T[K] };
export const M: Omit<typeof ortak, keyof typeof ORDULAR> & Okunur<typeof ORDULAR> = ortak;
