import betik from "./canli-isci?worker&url";
import { aceleIsci } from "./isci";

/** Paints what lives on the map; none where a device can't have it. */
export const CANLI: { isci?: Worker } = {};

/** Started before the page knows its player: what lives shows together with the land. */
export function canliBaslat(): void {
  if (typeof Worker === "undefined" || !("transferControlToOffscreen" in HTMLCanvasElement.prototype)) return;
  try {
    CANLI.isci = aceleIsci(betik);
  } catch {
    return; // the page paints
  }
  CANLI.isci.onerror = () => {
    CANLI.isci = undefined;
  };
}
