// Pictures of the five troop kinds, cut from their sheets, for the windows that show troops.
import type { Birim } from "../core/tipler";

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
  window
    .brenvaldFigurler?.("gorsel/yuru-at-hepsi.webp", 40)
    .then((figurler) => {
      const enBuyuk = Math.max(...figurler.map((f) => f.alan));
      const kareler = figurler.filter((f) => f.alan >= 0.15 * enBuyuk);
      const orta = (f: { ky: number; height: number }) => f.ky + f.height / 2;
      const ortalar = kareler.map(orta);
      const sinir = (Math.min(...ortalar) + Math.max(...ortalar)) / 2;
      const yandan = kareler.filter((f) => orta(f) < sinir).sort((a, b) => a.kx - b.kx)[0];
      if (yandan) res.at = window.brenvaldKucult!(yandan, 100);
    })
    .catch(() => {});
}
