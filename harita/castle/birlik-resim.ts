// Pictures of the five troop kinds, cut from their sheets, for the windows that show troops.
import type { Birim } from "../core/tipler";
import type { Figur } from "../shell/kes";

type Resimler = Partial<Record<Birim, HTMLCanvasElement>>;
declare global {
  interface Window {
    bvBirlikRes?: Resimler;
  }
}

/** The troops in the order in which they stand on their sheet; the rider comes from his own walking sheet. */
const SURU: readonly (Birim | null)[] = ["koc", "ari", null, "gergedan", "karinca"];

/** Fills `bvBirlikRes` as the pictures arrive; a failure leaves its pictures out. */
export function birlikResimKur(): void {
  const res: Resimler = {};
  window.bvBirlikRes = res;
  window
    .brenvaldFigurler?.("gorsel/suru.webp", 5)
    .then((figurler) => {
      SURU.forEach((b, i) => {
        const f = figurler[i];
        if (b && f) res[b] = window.brenvaldKucult!(f, 90);
      });
    })
    .catch(() => {});
  void yandanKare("gorsel/yuru-at-hepsi.webp").then((f) => {
    if (f) res.at = window.brenvaldKucult!(f, 100);
  });
}

/** The first side view of a walking sheet: the leftmost figure of its upper row. */
export async function yandanKare(yol: string): Promise<Figur | null> {
  const figurler = await window.brenvaldFigurler?.(yol, 40).catch(() => []);
  if (!figurler?.length) return null;
  const enBuyuk = Math.max(...figurler.map((f) => f.alan));
  const kareler = figurler.filter((f) => f.alan >= 0.15 * enBuyuk);
  const orta = (f: Figur) => f.ky + f.height / 2;
  const ortalar = kareler.map(orta);
  const sinir = (Math.min(...ortalar) + Math.max(...ortalar)) / 2;
  return kareler.filter((f) => orta(f) < sinir).sort((a, b) => a.kx - b.kx)[0] ?? null;
}

const KOD = ["koc", "ari", "at", "gergedan"] as const;
const pngler: Partial<Record<Birim, string>> = {};
let kesim: Promise<void> | undefined;
/** Pictures of the units that can be researched, as addresses; made once, wherever the troops were cut first. */
export function birlikResimleri(): Promise<void> {
  kesim ??= (async () => {
    const hazir = window.bvBirlikRes;
    const suru = KOD.every((b) => hazir?.[b]) ? [] : await window.brenvaldFigurler!("gorsel/suru.webp", 5);
    KOD.forEach((b, i) => {
      const f = hazir?.[b] ?? suru[i];
      if (f) pngler[b] = f.toDataURL();
    });
  })().catch(() => {});
  return kesim;
}
export const birlikResmi = (b: Birim): string | undefined => pngler[b];
