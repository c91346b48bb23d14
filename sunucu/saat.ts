// What happens by itself: each line is called four times a second, as a step of its own.
import type { Dunya } from "./dunya";

/** Does everything that is due by now. All ends are stored times, so that a restart just catches up. */
type Vade = (dunya: Dunya, simdi: number) => void;

const VADELER: Vade[] = [];

const ADIM_MS = 250;
const TEMIZLIK_MS = 3_600_000;

/** Starts the clock; the function that comes back stops it. */
export function saatKur(dunya: Dunya): () => void {
  const isle = () => {
    for (const vade of VADELER)
      try {
        dunya.islem(() => vade(dunya, Date.now()));
      } catch (e) {
        console.error(`Timer ${vade.name}:`, e);
      }
  };
  const saatler = [setInterval(isle, ADIM_MS), setInterval(() => dunya.eskileriSil(), TEMIZLIK_MS)];
  return () => {
    for (const s of saatler) clearInterval(s);
  };
}
