// What the world's lists hold: its places, and what stands on them.
import type { HaritaKalesi } from "../../core/sozlesme";
import type { Kutu, Nokta } from "./koordinat";

/** Work in many small steps, each `yield` a place to pause. */
export type Adimlar<T = void> = Generator<undefined, T>;

/** Where the numbers of the far places begin. */
export const UZAK_ANAHTAR = 1_000_000;

/** Own castle, or the two colours in which the other players' castles stand. */
export type Taraf = "mavi" | "kirmizi" | "yesil";
/** Whose something is, for the player who looks: his own, his alliance's, of a friendly or hostile one, of anybody else. */
export type Kim = "ben" | "uye" | "dost" | "savas" | "yabanci";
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
  /** The home country's place around this spot. */
  alt?: Yer;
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
  ikKorur?: boolean | undefined;
  tatil?: boolean;
  unvan?: string;
  vip?: boolean;
  dt?: HaritaKalesi["dt"];
  madenTid?: number;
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

/** Refills a list in place: others hold on to it. (A spread of so many records would overflow the stack.) */
export function yenile<T>(liste: T[], yeni: readonly T[]): void {
  liste.length = 0;
  for (const x of yeni) liste.push(x);
}
