// Pictures of the five troop kinds, cut from their sheets, for the windows that show troops.
import type { Birim } from "../core/tipler";
import { belirgin } from "../shell/figur-sec";
import type { Figur } from "../shell/kes";

type Resimler = Partial<Record<Birim, HTMLCanvasElement>>;
declare global {
  interface Window {
    bvBirlikRes?: Resimler;
    /** Addresses of the pictures that some window has cut already; asking for them cuts nothing. */
    birlikResimleri?: Partial<Record<Birim, string>>;
  }
}

/** The troops in the order in which they stand on their sheet; the rider comes from his own walking sheet. */
const SURU: readonly (Birim | null)[] = ["koc", "ari", null, "gergedan", "karinca"];

const res: Resimler = {};
let birlikler: Promise<void> | undefined;
/** Fills `bvBirlikRes` as the pictures arrive; a failure leaves its pictures out. */
function birlikleriKes(): Promise<void> {
  birlikler ??= (async () => {
    const suru = await window.brenvaldFigurler!("gorsel/suru.webp", 5).catch((): Figur[] => []);
    SURU.forEach((b, i) => {
      const f = suru[i];
      if (b && f) res[b] = window.brenvaldKucult!(f, 90);
    });
    const at = await yandanKare("gorsel/yuru-at-hepsi.webp");
    if (at) res.at = window.brenvaldKucult!(at, 100);
  })().catch(() => {});
  return birlikler;
}

/** The sheets are large and no window of the start shows them: the first look at the record has them cut. */
export function birlikResimKur(): void {
  window.birlikResimleri = pngler;
  Object.defineProperty(window, "bvBirlikRes", {
    configurable: true,
    get() {
      void birlikleriKes();
      return res;
    },
  });
}

/** The first side view of a walking sheet: the leftmost figure of its upper row. */
async function yandanKare(yol: string): Promise<Figur | null> {
  const kareler = belirgin(await window.brenvaldFigurler!(yol, 40).catch((): Figur[] => []), 0.15);
  const orta = (f: Figur) => f.ky + f.height / 2;
  const ortalar = kareler.map(orta);
  const sinir = (Math.min(...ortalar) + Math.max(...ortalar)) / 2;
  return kareler.filter((f) => orta(f) < sinir).sort((a, b) => a.kx - b.kx)[0] ?? null;
}

const pngler: Partial<Record<Birim, string>> = {};
let adresler: Promise<void> | undefined;
/** Pictures of the units as addresses; made once. */
export function birlikResimleri(): Promise<void> {
  adresler ??= birlikleriKes().then(() => {
    for (const [b, resim] of Object.entries(res)) pngler[b as Birim] = resim.toDataURL();
  });
  return adresler;
}
export const birlikResmi = (b: Birim): string | undefined => pngler[b];
