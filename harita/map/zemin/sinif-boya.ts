// The land in its plainest form: a pixel for each square of the class grid. It is there long before anything is painted.
import { DUNYA, type Kutu } from "../dunya/koordinat";
import { SINIF_H, SINIF_W, type SinifIzgara } from "../dunya/sinif";
import { type Firca, yuzeyAc } from "../engine/yuzey";

/** What each class looks like from afar. */
const RENK = [
  [84, 184, 238],
  [232, 240, 248],
  [134, 158, 80],
  [98, 160, 56],
  [118, 182, 64],
  [156, 180, 76],
  [82, 146, 62],
  [234, 202, 140],
  [162, 176, 124],
] as const;

/** The part of the grid that lies in this box, as a picture. */
export function siniflariBoya(sinif: SinifIzgara, k: Kutu): Firca {
  const km = (DUNYA.x1 - DUNYA.x0) / SINIF_W;
  const [i0, j0] = [Math.floor((k.x0 - DUNYA.x0) / km), Math.floor((k.y0 - DUNYA.y0) / km)];
  const [en, boy] = [Math.round((k.x1 - k.x0) / km), Math.round((k.y1 - k.y0) / km)];
  const im = new ImageData(en, boy);
  for (let j = 0; j < boy; j++)
    for (let i = 0; i < en; i++) {
      const icinde = j0 + j >= 0 && j0 + j < SINIF_H && i0 + i >= 0 && i0 + i < SINIF_W;
      im.data.set([...RENK[icinde ? sinif[(j0 + j) * SINIF_W + i0 + i]! : 0]!, 255], 4 * (j * en + i));
    }
  const c = yuzeyAc(en, boy);
  c.putImageData(im, 0, 0);
  return c;
}
