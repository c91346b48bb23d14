// Other players, as lists, map and talk hand them to the player card and show their faces.
import { BV } from "../core/bv";
import type { Isaret } from "./isaret";
import { avatar } from "./parca";

/** Who a player card is about. What the caller knows shows at once, the server tells the rest. */
export interface OyuncuKimligi {
  /** Account id; 0 for a castle without a player. */
  id: number;
  ad: string;
  /** Picture code. */
  resim?: string;
  sv?: number;
  /** Tag or name; empty for none. */
  ittifak?: string;
  unvan?: string;
  guc?: number;
  /** His castle's place, and how far away it is, as players read them. */
  koor?: string;
  yol?: string;
  /** Support troops may be sent to him. */
  destek?: boolean;
  /** Blocks him; the card offers it where the caller can. */
  engelle?: () => void;
}

/** Companions by their kind. */
export const HAYVAN_AD: Record<string, string> = {
  aslan: "Aslan",
  boga: "Boğa",
  kurt: "Kurt",
  kartal: "Kartal",
  ayi: "Ayı",
};

/** The address of a player's picture, "" for none. The own one is as new as this device knows it. */
export const oyuncuResmi = ({ id, resim }: Pick<OyuncuKimligi, "id" | "resim">): string =>
  window.bvResimSrc?.(id && id === BV.benimId() ? BV.benimResim() : resim) ?? "";
/** His face in its frame, with his castle's level. */
export const oyuncuAvatar = (kim: Pick<OyuncuKimligi, "id" | "ad" | "resim" | "sv">): Isaret =>
  avatar(oyuncuResmi(kim), kim.sv, kim.ad);
