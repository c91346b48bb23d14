// What the armies need of the things on the map. Those stand above the marches and enter their own operations here.
import type { Ordu } from "../../core/tipler";
import type { Yaratik } from "../dunya/kayitlar";
import type { Sahne } from "../engine/ressam";

/** What the army dialog must know of the march that it is asked for. */
export interface OrduIstegi {
  baslik: string;
  /** To whom or where, as a line of its own. */
  hedef?: string;
  dugme: string;
  amblem: "saldiri" | "yaratik" | "destek" | "kaynak" | "kamp" | "toplu";
  /** Seconds of the way. */
  yol?: number;
  /** It costs no lava. */
  bedava?: boolean;
  /** The player may leave his companion at home. */
  dostSecilir?: boolean;
  /** The companion never goes along. */
  dostKalir?: boolean;
  /** They join an army that has its march already. */
  hakli?: boolean;
}

export const NESNE: {
  /** The player chooses an army and pays for its way. */
  orduSec?(istek: OrduIstegi, onay: (ordu: Ordu) => unknown): void;
  /** The own shield is read again. */
  kalkanOku?(): void;
  /** Asks before an attack breaks the own shield; `sonra` runs once that is settled. `kalir`: the server breaks it later. */
  kalkanSor?(sonra: () => void, kalir?: boolean): void;
  /** Does the alliance's protection cover the own castle? */
  ikKorunuyorum?(): boolean;
  /** Draws a creature that no longer stands on the map. */
  yaratikCiz?(s: Sahne, y: Yaratik): void;
} = {};
