import { aceleIsci } from "../engine/isci";
import betik from "./sprite-isci?worker&url";

/** Prepares the pictures of castles and mines, and goes when it has nothing to do; null where a device can't have it. */
export const SPRITE: { isci?: Worker | null } = {};

/** Started before the page knows its player: the curtain waits for what it makes. */
export function spriteBaslat(): void {
  if (typeof Worker === "undefined" || typeof OffscreenCanvas === "undefined") {
    SPRITE.isci = null;
    return;
  }
  SPRITE.isci = aceleIsci(betik);
  SPRITE.isci.onerror = () => {
    SPRITE.isci = null;
  };
}
