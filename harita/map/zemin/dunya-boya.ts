// The whole world as a toy board: a mountain, a wood or a palm stands for the country around it.
import { type Gorus, HS, kutudaMi } from "../dunya/koordinat";
import { DENIZ, type SinifIzgara, sinifBul } from "../dunya/sinif";
import { resimCiz } from "../engine/boylar";
import type { Firca, Resim } from "../engine/yuzey";
import { pay } from "./desen";
import { denizeYakin } from "./kir-boya";

/** What stands for a land class: its pictures, their width in window pixels, and in how many of the spots one stands. */
type Simge = readonly [resimler: readonly Resim[], en: number, sik: number];
/** Sides of the squares that hold one each, in window pixels. */
const KARE = [31, 17] as const;

export function dunyaSimgeleri(c: Firca, gorus: Gorus, sinif: SinifIzgara, simgeler: readonly (Simge | null)[]): void {
  const { W, H, kam, dpr, mod } = gorus;
  const ze = kam.z * mod.egik;
  const [kx, ky] = [(KARE[0] * dpr) / kam.z, (KARE[1] * dpr) / ze];
  const [x0, y0] = gorus.dunya(-60 * dpr, -60 * dpr);
  const [x1, y1] = gorus.dunya(W + 60 * dpr, H + 60 * dpr);
  for (let j = Math.floor(y0 / ky); j <= y1 / ky; j++)
    for (let i = Math.floor(x0 / kx) - 1; i <= x1 / kx; i++) {
      const x = (i + 0.5 * (j & 1) + 0.6 * pay(i, j, 91)) * kx;
      const y = (j + 0.6 * pay(i, j, 92)) * ky;
      if (kutudaMi(HS, x, y)) continue; // the players' castles are marked there
      const s = sinifBul(sinif, x, y);
      const simge = s === DENIZ ? null : simgeler[s];
      if (!simge?.[0].length || pay(i, j, 93) > simge[2]) continue;
      const im = simge[0][Math.floor(simge[0].length * pay(i, j, 94))]!;
      const w = simge[1] * dpr * (0.85 + 0.1 * Math.floor(4 * pay(i, j, 95)));
      const h = (w * im.height) / im.width;
      if (denizeYakin(sinif, x, y, (0.5 * w) / kam.z, (0.4 * h) / ze)) continue;
      const [ex, ey] = gorus.ekran([x, y]);
      resimCiz(c, im, { x: ex - w / 2, y: ey - 0.7 * h, w, h });
    }
}
