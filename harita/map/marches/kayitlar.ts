// Armies and their roads, as the map holds them.
import type { GidisTuru } from "../../core/kural/sefer-turleri";
import type { Ordu } from "../../core/tipler";
import type { Engel, Maden, Yaratik, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";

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
interface Yol {
  p: [Nokta, Nokta];
  km: number;
  saniye: number;
  hedef: Hedef | null;
  ordu?: Ordu;
  dostlu?: boolean;
  /** The server's number of this march. */
  seferId?: number;
  /** It walks as a rally, with small or great giants, and of so many players. */
  toplu?: 3 | 5;
  topluN?: number;
  zafer?: boolean;
  /** Those who fell or were wounded are no longer in `ordu`. */
  dustu?: true;
  /** Frame clock: when it arrived at a fight, and when that was over. */
  varT?: number;
  bitT?: number;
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
/** To a mine. */
interface Toplar {
  tur: "topla";
  kaynak: Maden;
  /** The server's reservation of it. */
  tplRez?: number;
  /** Key of the request that registers it there, for as long as that has no answer. */
  tplIk?: string;
  tplOto?: boolean;
  tplSure?: number;
  tplMiktar?: number;
}
interface Donus {
  tur: "donus";
  nereden: GidisTuru;
  /** The march whose battle it comes from: its report may still arrive. */
  sonucId?: number;
  /** The same for a way home from a mine. */
  toplamaId?: number;
  /** The road on which it came: its drawers let it leave from where it stood. */
  geldi?: Rota;
  /** The road on which it was called back: it turns round on the spot, and goes back there as it came. */
  dondu?: Rota;
  /** The rows of the column that fell. */
  kayip?: Set<number>;
}
type Yuklu =
  | Toplar
  | Donus
  /** `ik`: the key of what it wins. A killed phone that has forgotten the fight is not paid for it again. */
  | { tur: "canavar"; yaratik: Yaratik; ik?: string }
  /** `ik`: the attack's key. An army strikes once, also when the map is left before the answer. */
  | { tur: "etkinlik"; etk: { id: number; o: Nokta; resimli?: boolean; ik?: string } }
  | { tur: "agac"; agac: Engel }
  | { tur: "ciftlik"; farm: number }
  | { tur: "yardim"; yuk?: { dem: number; ate: number } }
  /** The server's number of the rally. */
  | { tur: "katilim"; tgit: number };
/** What an army is about, and what only that kind has. The rest of it stands in `SEFER_TURLERI`. */
export type Is = Yuklu | { [T in Exclude<GidisTuru, Yuklu["tur"]>]: { tur: T } }[Exclude<GidisTuru, Yuklu["tur"]>];
export type Rota = Yol & Is;
export type RotaTur<T extends Rota["tur"]> = Rota & { tur: T };
/** A speed-up that takes effect gradually from a moment of the frame clock. */
interface Hizlanma {
  m: number;
  t: number;
}
export interface Hizlanan {
  r: Rota;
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
  /** Kilometres behind it, seconds before it, and when it set out. */
  gidilen?: number;
  kalan?: number;
  t0d?: number;
  dostsuz?: boolean;
  kusatma?: true;
  /** Frame clock at the siege's start. */
  t0?: number;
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
  gec?: number;
  esitBekle?: number;
  iptalBekle?: boolean;
  savasT?: number;
  ciz?: Record<string, unknown>;
}
/** An army that stands outside: gathering, supporting, camping, waiting for a rally (`katilim`). */
export interface DuranSefer {
  no: number;
  ad: string;
  t0: number;
  /** Planned seconds; Infinity until it is called back. */
  sure: number;
  r: Rota;
  ordu: Ordu;
  dostlu?: boolean;
  /** When the rally leaves. */
  topluCikis?: number;
  cikti?: boolean;
  yola?: boolean;
  /** At a mine: what it will bring, the server's number, and whether the server ends it. */
  hedefMiktar?: number;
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
