// Long work in short slices between the frames, so that the map never stands still.

import type { Adimlar } from "../dunya/kayitlar";
import { M } from "./ortak";

/** How long one slice may take: short while the player moves the map. */
const parcaMs = (simdi: number = Date.now()): number => (simdi - M.etkilesim < 700 ? 6 : 24);

/** Resolves with what the steps return. */
export function parcala<T>(adimlar: Adimlar<T>): Promise<T> {
  return new Promise((tamam, hata) => {
    const dilim = () => {
      const son = performance.now() + parcaMs();
      try {
        do {
          const adim = adimlar.next();
          if (adim.done) return tamam(adim.value);
        } while (performance.now() < son);
        setTimeout(dilim, 0);
      } catch (e) {
        hata(e);
      }
    };
    dilim();
  });
}
