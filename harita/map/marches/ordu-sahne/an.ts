// One moment of a siege, as everything that stands, walks or burns in it is told: the map's record, the ring around the castle,
// the scene's time, and what lives on from frame to frame.
import type { Nokta } from "../../dunya/koordinat";
import type { FilmKaresi } from "../../engine/film";
import type { Satir } from "../ciz/dizi";
import type { Yuruyus } from "../ciz/kare";
import type { Doku, Firca, Kaynak } from "./firca";

/** Where something was drawn last on the march: its ground point and its height. */
export interface SonYer {
  x: number;
  y: number;
  bh: number;
}
/** What the map tells of a siege in every frame; all places and lengths in device pixels of its surface. */
export interface SahneKaydi {
  /** When the siege began, on the page's own clock; another value is another siege. */
  t0: number;
  W: number;
  H: number;
  d: number;
  /** The castle's anchor and size, and how far the ring shrinks because others stand near. */
  cx: number;
  cy: number;
  kb: number;
  halkaK: number;
  komsu: readonly { x: number; y: number; s: number }[];
  /** The castle's picture as the map painted it, and the line on which it stands. */
  kale: { res: Kaynak; x: number; y: number; w: number; h: number; alt: number } | null;
  /** Where the army stopped, in ring radii, if not at its usual place: a near neighbour's inside the ring. */
  durak?: number;
  /** Heading of the approach, on the ground. */
  aci: number;
  /** The castle's level, 10 if it is not known. */
  sv?: number;
  benimki: boolean;
  /** The column that marches home; without it the troopers fade where they gather. */
  duzen?: readonly Satir[];
  birimBoy: number;
  /** How far from the castle the head of that column stands, if not at its usual place. */
  cikis?: number;
  /** The army's leader. */
  lider: Yuruyus | null;
  /** The leader is a giant; `bvN` of them came. */
  brenvald: boolean;
  bvN: number;
  bvBas: SonYer | null;
  komBas: SonYer | null;
  komOran?: number;
  /** The companion, who leads the way home. */
  dost: Yuruyus | null;
}

/** Where the map draws the commander in this frame. */
export interface Kom {
  x: number;
  y: number;
  hop: number;
  /** Share of the way from the march to his post beside the leader. */
  kay: number;
  b: number;
  sag: boolean;
  yuru: boolean;
  ux: number;
  uy: number;
}

export interface Sayfalar {
  gergedan: Doku[];
  okcu: Doku[];
  ari?: Doku[];
  brenvaldYum?: Doku[];
  /** Archers and rams from other sides than their own sheets. */
  yonler?: Doku[];
  /** Adds light, like `isik`. */
  ates: Doku[];
  /** White discs, to be tinted: one with a hard edge, one with a soft one, and a glow. */
  yuvarlak: Doku;
  golge: Doku;
  isik: Doku;
}

export type Rol = "gergedan" | "okcu" | "ari";
/** A trooper and his part in it. */
export interface Asker {
  rol: Rol;
  id: number;
  /** His place among the `n` of his group, and the radius of his own ring. */
  i: number;
  n: number;
  halka: number;
  /** His rank: 0 stands nearest to the castle. */
  sira: number;
  /** Keeps his movements apart from his neighbours'. */
  faz: number;
  /** Way round the castle (1 or -1), the angle to walk, and the whole way in ring radii. */
  yan: number;
  del: number;
  yol: number;
  /** From where he sets off, in ring radii. */
  bas: number;
  kalkis: number;
  varT: number;
  /** His rank on the way back, and when it begins. */
  kol: number;
  donKalkis: number;
  /** The last blow, shot or breath that was made. */
  vurus: number;
  /** Where the fire of one who flies comes from. */
  agiz?: Nokta;
}

/** A damage number. */
interface Sayi {
  /** Its place: 0 to 3, or the big one's. */
  yuva: number;
  t0: number;
  doku: Doku;
  /** Height of its picture at its natural size. */
  boy: number;
}
/** What flies or burns for a moment: by points on the screen and a size, so that it can follow the castle. */
export interface Etki {
  t0: number;
  yer: Nokta[];
  b: number;
}
export interface Ucan extends Etki {
  hiz: Nokta;
}
export interface Atis extends Etki {
  sur: number;
}
export interface Nefes extends Etki {
  ari: { agiz?: Nokta };
  vurdu?: true;
}
export interface Etkiler {
  kivilcim: Etki[];
  patlama: Etki[];
  kaleAtesi: Etki[];
  alev: Ucan[];
  ok: Atis[];
  nefes: Nefes[];
  /** The cracks in the ground, each from the commander to the castle. */
  yarik: Etki[];
  sayi: Sayi[];
  /** Window pixels at the top that the numbers leave free. */
  ust: number;
  /** When the power figure flashed last. */
  ustT: number;
  okResmi?: Doku;
}

/** What lives on from frame to frame, for one siege. */
export interface Hal {
  t0: number;
  birim: Asker[];
  etki: Etkiler;
  /** What has happened already. */
  son: Set<string>;
}

export interface An {
  /** Scene seconds: half as fast as the clock. */
  F: number;
  k: SahneKaydi & Required<Pick<SahneKaydi, "sv" | "duzen" | "komOran">>;
  /** Half-axes of the ring; the side from which the army came; a trooper's height. */
  A: number;
  B: number;
  G: number;
  N: number;
  /** The castle's ground line and the upper line of its walls. */
  R: number;
  L: number;
  /** The leader's post, the way out from the castle there, and the way across it that leads to the screen's left. */
  Q: Nokta;
  V: Nokta;
  sol: Nokta;
  /** Where the army gathers again; wanders outward. */
  T: Nokta;
  kom: Kom;
  f: Firca;
  s: Sayfalar;
  /** Converts a picture of the record, once. */
  doku(resim: Kaynak | FilmKaresi<Kaynak>): Doku;
  hal: Hal;
}

/** Where an arriving army stops if its road is long enough, and where it stands at the end, in ring radii. */
export const DURAK = 1.5;
export const DONUS_BAS = 2.1;

/** Radius of the ring around a castle of `boy` pixels: all of it should be seen on a surface of this size. */
export const yaricap = (boy: number, d: number, W = 1e9, H = 1e9): number =>
  Math.max(110 * d, Math.min(1.75 * boy, 0.3 * W, 0.5 * H));
/** Troopers are this share of what stands beside the castle otherwise. */
let olcekPay = 0.4;
export function olcek(n: number): void {
  olcekPay = n;
}
/** Height of a trooper beside it. */
export const birlikBoy = (boy: number, d: number): number => Math.max(12 * d, 0.42 * boy * olcekPay);

/** Pixels from a castle of `boy` to the head of the column that leaves it: its last row stands clear of the walls. */
export const cikisUzak = (durak: number, boy: number, uzun: number): number =>
  Math.max((durak * DONUS_BAS) / DURAK, 0.55 * boy + uzun);

/** 0 to 1; every choice that looks like chance is this one, so that a siege looks the same each time. */
export function gurultu(t: number): number {
  const x = 43758.5453 * Math.sin(12.9898 * t + 78.233);
  return x - Math.floor(x);
}
export const yumusak = (t: number): number => (t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t));
/** What grows from 0 to 1 between two moments, and what falls. */
export const artar = (F: number, a: number, b: number): number => yumusak((F - a) / (b - a));
export const azalir = (F: number, a: number, b: number): number => 1 - artar(F, a, b);

export const halkada = ({ k, A, B }: An, yaricap: number, aci: number): Nokta => [
  k.cx + Math.cos(aci) * A * yaricap,
  k.cy + Math.sin(aci) * B * yaricap,
];
/** On a castle that stands near: nothing is drawn there. */
export const ortulu = ({ k }: An, x: number, y: number): boolean =>
  k.komsu.some((c) => ((x - c.x) / (0.62 * c.s)) ** 2 + ((y - c.y) / (0.45 * c.s)) ** 2 < 1);
/** True once a siege for each key. */
export function ilkKez({ hal }: An, anahtar: string): boolean {
  if (hal.son.has(anahtar)) return false;
  hal.son.add(anahtar);
  return true;
}
