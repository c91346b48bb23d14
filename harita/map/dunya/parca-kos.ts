import type { Adimlar } from "./kayitlar";

/** Runs long work at once; between the frames, `parcala` does. */
export function birden<T>(adimlar: Adimlar<T>): T {
  for (;;) {
    const adim = adimlar.next();
    if (adim.done) return adim.value;
  }
}
