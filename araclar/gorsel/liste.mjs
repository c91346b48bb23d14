// Reads resimler.txt, the list of all pictures and sounds, and fits a drawing into the file that the list asks for.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import sharp from "sharp";
import { HERE } from "./ortam.mjs";

/** a{b,c} gives ab and ac. */
function ac(s) {
  const m = /\{([^}]*)\}/.exec(s);
  return m ? m[1].split(",").flatMap((d) => ac(s.replace(m[0], d))) : [s];
}
export const tamYol = (ad) => (ad.startsWith("ses/") ? ad : `gorsel/${ad}${/\.\w+$/.test(ad) ? "" : ".webp"}`);
const KURAL = /^(alpha|opaque|white|any|fill|crop|foot|perde|harita|grid=.+|N=\d+|[xy]=\d+-\d+|=\S+)$/;

/** [{ yol, boy, kural: Map }]: rules as the head of resimler.txt explains them. */
export const SATIRLAR = readFileSync(join(HERE, "resimler.txt"), "utf8")
  .split("\n")
  .filter((s) => s && !s.startsWith("#"))
  .flatMap((s) => {
    const [ad, boy, ...sozler] = s.split(/\s+/);
    const kural = new Map();
    for (const k of sozler.slice(0, sozler.findIndex((k) => !KURAL.test(k)))) {
      const [, anahtar, deger] = /^([^=]*)=?(.*)$/.exec(k);
      kural.set(anahtar || "kopya", deger);
    }
    return ac(ad).map((yol) => ({ yol: tamYol(yol), boy, kural }));
  });
const dizin = new Map(SATIRLAR.map((s) => [s.yol, s]));

/** A drawing of its own size as the file that the list asks for: without its margin, or centred on clear ground (foot: standing on its lower edge). */
export async function oturt(resim, yol) {
  const s = dizin.get(yol);
  if (!s?.kural.has("crop") && !s?.kural.has("fill")) return resim;
  const { data, info } = await resim.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const [en, boy] = [info.width, info.height];
  let [x0, y0, x1, y1] = [en, boy, 0, 0];
  for (let y = 0; y < boy; y++)
    for (let x = 0; x < en; x++)
      if (data[4 * (x + en * y) + 3] > 24) {
        x0 = Math.min(x0, x);
        x1 = Math.max(x1, x);
        y0 = Math.min(y0, y);
        y1 = Math.max(y1, y);
      }
  const [W, H] = s.boy.split("x").map(Number); // NaN where the list leaves it free
  const durur = !s.kural.has("foot") || y1 >= boy - 2;
  if (s.kural.has("fill") && durur && en === W && boy === H && Math.max((x1 - x0 + 1) / W, (y1 - y0 + 1) / H) >= 0.9) return resim;
  const govde = sharp(data, { raw: { width: en, height: boy, channels: 4 } }).extract({ left: x0, top: y0, width: x1 - x0 + 1, height: y1 - y0 + 1 });
  const kirpik = await govde.png({ compressionLevel: 1 }).toBuffer();
  if (s.kural.has("crop")) return sharp(kirpik).resize(W || null, W ? null : H || null);
  const sigan = await sharp(kirpik).resize(W - 2, H - (s.kural.has("foot") ? 1 : 2), { fit: "inside" }).png({ compressionLevel: 1 }).toBuffer({ resolveWithObject: true });
  const top = s.kural.has("foot") ? H - sigan.info.height : (H - sigan.info.height) >> 1;
  return sharp({ create: { width: W, height: H, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } }).composite([{ input: sigan.data, left: (W - sigan.info.width) >> 1, top }]);
}
