// What the engine asks of the modules that stand on it: objects, panels, armies. Each sets its own entry in its `kur…()`;
// the engine tests for it.
import type { Nokta } from "../dunya/koordinat";

interface Ust {
  /** The own castle as the player's state tells it now: level and fire. */
  benimTazele(): void;
  /** One phrase for error reports: how many tiles of ground there are, and who paints them. */
  zeminTani(): string;
  /** A tap at a point of the world: finds what stands there and opens its panel. Does nothing while a rally disperses. */
  hedefSec(p: Nokta, yeri?: boolean): void;
  /** Another player's army under a point of the surface? Then it is shown. */
  digerYolTik(sx: number, sy: number): boolean;
  /** A finger rests on free land: the panel of that spot. */
  yerGoster(p: Nokta): void;
  /** The finger moves the chosen spot; at its end the spot is forgotten unless a panel still shows it. */
  yerSecTasi(p: Nokta): void;
  yerSecBitir(): void;
  /** Before the world view opens: chosen spot, panel and planned road go. */
  secimBirak(): void;
  /** Nobody looks at the planned road any more. */
  planBirak(): void;
  /** The view was sent somewhere: lists that change by the minute are fetched again. */
  etkYenile(): void;
  digerYolYukle(): void;
  /** Resolves when mines and creatures stand in the whole world, or can't. */
  dunyaHazir(): Promise<void>;
  /** Shows how a rally of so many looks on the road. */
  demoToplu(kisi: 3 | 5): void;
  /** Where the player's armies set out, when that is not his castle: the island he is on. */
  adaUs(): Nokta | null;
}
export const UST: Partial<Ust> = {};
