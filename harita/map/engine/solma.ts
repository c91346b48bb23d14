// What was painted anew fades in: a copy of its old picture lies over it and goes. The page's compositor does it, so it is
// smooth on slow phones too.
import type { Gorus } from "../dunya/koordinat";
import { canliTuval } from "./canli";
import { HAFIF, pencere, tuval } from "./cozunurluk";
import type { Ressam } from "./ressam";
import { tuvalSil } from "./yuzey";

const SOLMA_MS = 220;
interface Kutucuk {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}
/** The copy, and the zoom and pixel of the world's zero at which it was taken. */
let solan: { c: HTMLCanvasElement; z: number; ox: number; oy: number } | undefined;

function bitir(): void {
  if (solan) tuvalSil(solan.c);
  solan = undefined;
}

/** Called before the surface changes; `parcalar` are about to show something else, and stood `kay` pixels away on it. */
export function soldur(
  parcalar: readonly Kutucuk[],
  kay: readonly [number, number],
  { W, H, kam }: Gorus,
  sifir: readonly [number, number],
): void {
  bitir();
  if (HAFIF) return;
  const eski = tuval();
  const c = document.createElement("canvas");
  c.className = "solan";
  c.width = W;
  c.height = H;
  const g = c.getContext("2d")!;
  for (const { x0, y0, x1, y1 } of parcalar) {
    const [en, boy] = [x1 - x0, y1 - y0];
    if (en > 0 && boy > 0) g.drawImage(eski, x0 - kay[0], y0 - kay[1], en, boy, x0, y0, en, boy);
  }
  canliTuval().before(c);
  solan = { c, z: kam.z, ox: sifir[0], oy: sifir[1] };
  c.animate([{ opacity: 1 }, { opacity: 0 }], { duration: SOLMA_MS, fill: "both" }).onfinish = () => {
    if (solan?.c === c) bitir();
  };
}

/** Keeps the copy over its land while the view moves. */
export const solmaRessami: Ressam = {
  ad: "solma",
  katman: "sayfa",
  dunya: "da",
  temizde: true,
  ciz({ gorus }) {
    if (!solan) return;
    if (solan.z !== gorus.kam.z) return bitir();
    const [ox, oy] = gorus.sifir();
    const [x, y] = [((ox - solan.ox) * pencere.en) / gorus.W, ((oy - solan.oy) * pencere.boy) / gorus.H];
    solan.c.style.transform = x || y ? `translate(${x}px,${y}px)` : "";
  },
};
