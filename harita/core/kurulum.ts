// What the owner of an installation sets. An empty text hides what needs it.

declare global {
  interface Window {
    /** The game server's address, set by a script in front of the game's own. Without it, that lies beside the pages. */
    BV_API?: string;
  }
}

export const API: string = (typeof window === "undefined" ? undefined : window.BV_API) ?? "api";

/** Where players write who cannot get into the game. */
export const DESTEK_ADRESI: string = "";
/** The game's page in the phone's store. */
export const MAGAZA_SAYFASI: string = "";
/** Where the game is downloaded outside a store. */
export const INDIRME_SAYFASI: string = "";
/** The sender of the news of a version, as the staff reads it. */
export const HABER_ADRESI: string = "haber@ornek.invalid";
/** The handbook's video; without one its poster stands there. */
export const REHBER_VIDEO: string = "";
/** Ids at the phone's game service: achievements, and the leaderboard of the power score. */
export const BV_PGS: Record<"avIlk" | "zaferIlk" | "kale10" | "kale25" | "kale45" | "ittifak" | "gucTablo", string> = {
  avIlk: "",
  zaferIlk: "",
  kale10: "",
  kale25: "",
  kale45: "",
  ittifak: "",
  gucTablo: "",
};
