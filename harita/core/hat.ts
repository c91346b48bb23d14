// The line to the server, for whoever waits for a file: phones lose it in tunnels and lifts, and nobody presses "reload".
import { uyu } from "./yardimci";

/** A worker lies somewhere else than its page, whose address it has for a name. */
export const sayfaAdresi = (): string => (typeof document === "undefined" ? self.name : document.baseURI);

/** A slow line needs longer than this for the page itself. */
const YAVAS_HAT_MS = 100;
export function yavasHat(): boolean {
  const [sayfa] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  return !!sayfa && sayfa.responseEnd - sayfa.requestStart > YAVAS_HAT_MS;
}
/**
 * Does the server answer? Without cookies the question has a connection of its own: on a slow line pictures and music keep the others
 * busy. Who guards the server may want them.
 */
export async function acikMi(): Promise<boolean> {
  const signal = AbortSignal.timeout(10_000);
  const sor = (credentials: RequestCredentials) =>
    fetch(sayfaAdresi(), { cache: "no-store", credentials, signal }).then(
      (yanit) => yanit.ok,
      () => false,
    );
  return (await sor("omit")) || (await sor("same-origin"));
}
const ARA_MS = [500, 1000, 2000, 4000, 8000];
const ara = (kacinci: number): Promise<void> => uyu(ARA_MS[Math.min(kacinci, ARA_MS.length - 1)]!);

let soru: Promise<void> | undefined;
async function sor(): Promise<void> {
  for (let i = 0; !(await acikMi()); i++) await ara(i);
  soru = undefined;
}
/** Resolves when the server answers: at once where nothing is wrong. All who wait share one question. */
export function hatVar(): Promise<void> {
  soru ??= sor();
  return soru;
}
/** While the server starts anew a proxy answers in its place: that is a line that is cut. */
export const kesikMi = ({ status }: Response): boolean => [502, 503, 504].includes(status);
/** A file of the game. */
export async function dosyaIste(adres: string, secenek?: RequestInit): Promise<Response> {
  const yanit = await fetch(adres, secenek);
  if (kesikMi(yanit)) throw new TypeError(`${adres}: ${yanit.status}`);
  return yanit;
}
/** Asks for something again as long as the line is cut. An answer is taken as it is. */
export async function hatGelince<T>(al: () => Promise<T>): Promise<T> {
  for (let i = 0; ; i++)
    try {
      return await al();
    } catch (e) {
      if (!(e instanceof TypeError)) throw e; // what `fetch` says of a line
      await Promise.all([hatVar(), ara(i)]);
    }
}
