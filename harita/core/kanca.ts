// What the core tells the screen that is open. The core knows no screen: a screen publishes the hooks that it wants.
import type { DuranOlayi, Gelen, KomutanKaydi, Olay, YerelOrdu } from "./sozlesme";

/** Declared here alone: who publishes one is held to it. */
interface Kancalar {
  bvBilgi: (metin: string) => void;
  /** The stored state changed: read it again. */
  bvDurumDegisti: () => void;
  bvAdDegisti: () => void;
  /** Tells the windows that show the commander. */
  bvKomutanDegisti: (kayit: KomutanKaydi) => void;
  /** The server put the castle somewhere else. */
  bvKonumGeriAl: (x: number, y: number, yazi?: string) => void;
  bvOlayGeldi: (olay: Olay<"savunma" | "gozetlendi">) => void;
  /** The management has written: perhaps about who belongs to which alliance. */
  bvMektupGeldi: () => void;
  bvMadenSavas: (olay: Olay<"madenSavas">) => void;
  bvKuleOlay: (olay: DuranOlayi) => void;
  bvGelenGercek: (gelen: Gelen[]) => void;
  bvGuncelSerit: (kod: number) => void;
  bvKaleOdulBak: (zorla?: boolean) => void;
  /** The administration console's second password is wanted. */
  bvYon2Sor: (istenen: unknown) => void;
  /** Another phone has the castle now. */
  bvBaskaCihaz: (metin: string) => void;
  bvTaniEk: () => string;
  /** Armies that the map moves without the server. */
  bvYerelOrdular: () => YerelOrdu[];
}
declare global {
  interface Window extends Partial<Kancalar> {}
}

/** Puts names on `window`; one that is declared nowhere, or otherwise, does not compile. */
export function yayimla(adlar: Partial<Window>): void {
  Object.assign(window, adlar);
}

export function kancaVar(ad: keyof Kancalar): boolean {
  return typeof window[ad] === "function";
}
/** Calls a hook where the screen has it. A screen that fails in it must not stop what the core is about to finish. */
export function kanca<K extends keyof Kancalar>(
  ad: K,
  ...a: Parameters<Kancalar[K]>
): ReturnType<Kancalar[K]> | undefined {
  const f = window[ad] as ((...a: unknown[]) => ReturnType<Kancalar[K]>) | undefined;
  try {
    return typeof f === "function" ? f(...a) : undefined;
  } catch (e) {
    console.error(e);
    return undefined;
  }
}
