// Where land lies on the globe, read from the map's own mask: old maps and the globe are drawn with it.
import sharp from "sharp";
import { DUNYA, izdusum } from "../harita/dunya.mjs";
import { OUT } from "./ortam.mjs";

/** (degrees east, degrees north) => 0 sea to 1 land. */
export async function kara() {
  const { data, info } = await sharp(`${OUT}zemin/k-kara.webp`).ensureAlpha().extractChannel(3).raw().toBuffer({ resolveWithObject: true });
  return (boylam, enlem) => {
    const [x, y] = izdusum([boylam, enlem]);
    const c = Math.round((x - DUNYA.x0) / DUNYA.adim);
    const r = Math.round((y - DUNYA.y0) / DUNYA.adim);
    return c < 0 || r < 0 || c >= info.width || r >= info.height ? 0 : data[r * info.width + c] / 255;
  };
}
