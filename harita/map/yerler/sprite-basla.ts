/** Prepares the pictures of castles and mines; null where a device can't have it. */
export const SPRITE: { isci?: Worker | null } = {};

/** Started before the page knows its player: the curtain waits for what it makes. */
export function spriteBaslat(): void {
  if (typeof Worker === "undefined" || typeof OffscreenCanvas === "undefined") {
    SPRITE.isci = null;
    return;
  }
  SPRITE.isci = new Worker(new URL("./sprite-isci.ts", import.meta.url), { type: "module", name: document.baseURI });
  SPRITE.isci.onerror = () => {
    SPRITE.isci = null;
  };
}
