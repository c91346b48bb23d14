// What the open sea shows here and there: crags, ships, dolphins. Each stands where a number of its grid square puts it.
import type { Gorus } from "../dunya/koordinat";
import { MV_YAZI } from "../dunya/mavi-vatan";
import { DENIZ, type SinifIzgara, sinifBul } from "../dunya/sinif";
import { resimCiz } from "../engine/boylar";
import type { Firca, Resim } from "../engine/yuzey";
import { type Bosluk, doluMu, ekrandakiler } from "./bosluk";
import { pay } from "./desen";

type SuTuru = "kayalik" | "yelken" | "balik";
export type SuResimleri = Record<SuTuru, Resim[]>;
/** Width in km, the least width in window pixels, and the waterline as a share of the picture's height. */
const OLCU: Record<SuTuru, readonly [km: number, enAz: number, su: number]> = {
  kayalik: [5.4, 20, 0.6],
  yelken: [4.8, 20, 0.82],
  balik: [5.2, 20, 0.7],
};
/** Sides of the squares that hold at most one each, in km, and the least width in window pixels. */
const KARE = [38, 66, 62] as const;
const SIK = 0.5;
/** So far from land sails begin, and crags end, in km. */
const ACIK_KM = 34;
/** Half the room that a sea's name takes, in window pixels. */
const AD = [120, 34] as const;

/** Is there nothing but sea in a ring around the point? */
const acik = (sinif: SinifIzgara, x: number, y: number, km: number): boolean =>
  [-1, 0, 1].every((u) => [-1, 0, 1].every((v) => sinifBul(sinif, x + u * km, y + 1.6 * v * km) === DENIZ));

export function denizSusle(
  c: Firca,
  gorus: Gorus,
  sinif: SinifIzgara,
  resimler: SuResimleri,
  bosluklar: readonly Bosluk[],
): void {
  const { W, H, kam, dpr, mod, zd } = gorus;
  const uzak = Math.max(1, KARE[2] / (KARE[0] * zd));
  const [kx, ky] = [KARE[0] * uzak, KARE[1] * uzak];
  const kenar = 120 * dpr;
  const [x0, y0] = gorus.dunya(-kenar, -kenar);
  const [x1, y1] = gorus.dunya(W + kenar, H + kenar);
  const dolu = ekrandakiler(gorus, bosluklar, kenar);
  for (const { o } of MV_YAZI) {
    const [x, y] = gorus.ekran(o);
    dolu.push({ x, y: y + 8 * dpr, rx: AD[0] * dpr, ry: AD[1] * dpr });
  }
  for (let j = Math.floor(y0 / ky); j <= y1 / ky; j++)
    for (let i = Math.floor(x0 / kx); i <= x1 / kx; i++) {
      if (pay(i, j, 401) > SIK) continue;
      const [x, y] = [(i + 0.15 + 0.7 * pay(i, j, 402)) * kx, (j + 0.15 + 0.7 * pay(i, j, 403)) * ky];
      const r = pay(i, j, 404);
      const tur: SuTuru = r < 0.3 ? "balik" : acik(sinif, x, y, ACIK_KM * uzak) ? "yelken" : "kayalik";
      const [km, enAz, su] = OLCU[tur];
      const im = resimler[tur][Math.floor(resimler[tur].length * pay(i, j, 405))];
      if (!im) continue;
      const w = Math.max(km * kam.z, enAz * dpr);
      const h = (w * im.height) / im.width;
      const [ex, ey] = gorus.ekran([x, y]);
      if (ex + w < 0 || ex - w > W || ey + h < 0 || ey - h > H) continue;
      if (!acik(sinif, x, y, Math.max(9, w / kam.z, h / (kam.z * mod.egik)))) continue;
      if (doluMu(dolu, ex, ey - 0.3 * h, 0.5 * w, 0.5 * h)) continue;
      resimCiz(c, im, { x: ex - w / 2, y: ey - su * h, w, h });
    }
}
