// Quiet dark grounds under light texts: chat, voice room, old maps, the market at night. Usable when any side is cut off.
import sharp from "sharp";
import { kara } from "../dunya-kara.mjs";
import { img } from "../sheets.mjs";
import { png, svg } from "./vitrin.mjs";

const gece = (w, h, ust, alt, o = [0.6, 0.85]) => svg(w, h, `<rect width="${w}" height="${h}" fill="url(#g)"/>`, `<linearGradient id="g" x2="0" y2="1"><stop stop-color="${ust}" stop-opacity="${o[0]}"/><stop offset="1" stop-color="${alt}" stop-opacity="${o[1]}"/></linearGradient>`);

/** A globe as old maps show it: land lighter than the sea, its coast drawn, meridians over both. */
async function kure(r, boylam0, enlem0, { sea, land, coast, line }) {
  const k = await kara();
  const [n, rad] = [2 * r, Math.PI / 180];
  const px = Buffer.alloc(n * n * 4);
  const [s0, c0] = [Math.sin(enlem0 * rad), Math.cos(enlem0 * rad)];
  const yer = (x, y) => {
    const z2 = 1 - x * x - y * y;
    if (z2 < 0) return;
    const z = Math.sqrt(z2);
    return [boylam0 + Math.atan2(x, z * c0 - y * s0) / rad, Math.asin(y * c0 + z * s0) / rad];
  };
  for (let j = 0; j < n; j++)
    for (let i = 0; i < n; i++) {
      const p = yer((i + 0.5) / r - 1, 1 - (j + 0.5) / r);
      if (!p) continue;
      const v = k(...p);
      const uzak = yer((i + 4.5) / r - 1, 1 - (j + 4.5) / r);
      const kiyi = uzak && v < 0.5 && k(...uzak) > 0.5;
      const ag = [p[0], p[1]].some((d, q) => Math.abs(d / 15 - Math.round(d / 15)) * 15 < 0.14 / (q ? 1 : Math.max(0.2, Math.cos(p[1] * rad))));
      const c = kiyi ? coast : ag ? line : v > 0.5 ? land : sea;
      px.set([...c, 255], 4 * (i + n * j));
    }
  return png(sharp(px, { raw: { width: n, height: n, channels: 4 } }).blur(0.8));
}
/** Compass lines from one point over the whole sheet. */
const yonler = (x, y, n, r, c, o) => Array.from({ length: n }, (_, i) => `<path d="M${x} ${y}L${x + Math.cos((i / n) * 6.2832) * r} ${y + Math.sin((i / n) * 6.2832) * r}" stroke="${c}" stroke-width="2" opacity="${o}"/>`).join("");
const gul = (x, y, r, c, d) => `<g transform="translate(${x} ${y})">${[0, 45, 90, 135, 180, 225, 270, 315].map((a) => `<g transform="rotate(${a}) scale(${a % 90 ? 0.62 : 1})"><path d="M0 ${-r}L${r * 0.15} ${-r * 0.15}L0 0Z" fill="${c}"/><path d="M0 ${-r}L${-r * 0.15} ${-r * 0.15}L0 0Z" fill="${d}"/></g>`).join("")}<circle r="${r * 0.62}" fill="none" stroke="${c}" stroke-width="2"/></g>`;

export default {
  /** Old map of the world, framed within its outer 4 %. */
  async harita(a) {
    const [W, H] = [920, 1380];
    const dunya = await kure(372, 36, 30, { sea: [22, 38, 92], land: [46, 68, 134], coast: [92, 116, 184], line: [34, 52, 110] });
    const kagit = svg(
      W,
      H,
      `<rect width="${W}" height="${H}" fill="url(#g)"/>${yonler(460, 660, 32, 1200, "#4a66b0", 0.22)}${gul(460, 1216, 104, "#5f7cc8", "#2c448c")}${gul(150, 150, 66, "#4a66b0", "#263c80")}${gul(770, 150, 66, "#4a66b0", "#263c80")}<circle cx="460" cy="660" r="388" fill="#0f1c4c" stroke="#5f7cc8" stroke-width="5"/>`,
      `<radialGradient id="g" cy=".46" r=".75"><stop stop-color="#1c2f72"/><stop offset="1" stop-color="#0b1538"/></radialGradient>`,
    );
    const cerceve = await a.draw({ model: "plate", args: { w: W, h: H, r: 40, e: 17, hole: 1 }, w: W, h: H, ppu: 1, foot: [W / 2, H / 2], elev: 0, n: 16 });
    const ic = svg(W, H, `<rect x="24" y="24" width="${W - 48}" height="${H - 48}" rx="26" fill="none" stroke="#e0a030" stroke-width="2.5" opacity=".7"/>`);
    await a.save(sharp(kagit).composite([{ input: dunya, left: 88, top: 288 }, { input: gece(W, H, "#0c1740", "#0a1230", [0.3, 0.42]) }, { input: ic }, { input: await png(img(cerceve)) }]).removeAlpha(), "ulke-fon.webp", { quality: 80 });

    // a leaf of the same map behind the choice of a language
    const [w, h] = [580, 1000];
    const yaprak = await kure(330, 30, 24, { sea: [18, 32, 78], land: [34, 54, 112], coast: [56, 78, 142], line: [26, 42, 94] });
    const solar = svg(w, h, `<rect width="${w}" height="${h}" fill="url(#s)"/>`, `<radialGradient id="s" gradientUnits="userSpaceOnUse" cx="290" cy="480" r="560" gradientTransform="translate(290 480) scale(.62 1) translate(-290 -480)"><stop offset=".3" stop-color="#101e50" stop-opacity=".1"/><stop offset=".84" stop-color="#101e50"/></radialGradient>`);
    await a.save(sharp(svg(w, h, `<rect width="${w}" height="${h}" fill="#12204f"/>${yonler(290, 480, 24, 700, "#3a54a0", 0.25)}`)).composite([{ input: await sharp(yaprak).extract({ left: 40, top: 0, width: 580, height: 660 }).png().toBuffer(), left: 0, top: 150 }, { input: solar }]).removeAlpha(), "ps-fon.webp", { quality: 80 });
  },
  async mekan(a) {
    const meclis = await a.draw({ model: "place", args: { code: "meclis" }, w: 1080, h: 900, ppu: 118, foot: [540, 640], elev: 13, n: 20, sm: 4096 });
    const oda = await png(sharp(await png(img(meclis).flatten({ background: "#141c4c" }))).blur(2.2));
    await a.save(sharp(oda).composite([{ input: gece(1080, 900, "#0c1540", "#0a1238", [0.74, 0.52]) }]).removeAlpha(), "ses-oda-fon.webp", { quality: 80 });
    const carsi = await a.draw({ model: "place", args: { code: "carsi" }, w: 1080, h: 1920, ppu: 186, foot: [540, 1160], elev: 20, n: 20, sm: 4096 });
    const han = await png(sharp(await png(img(carsi).flatten({ background: "#241f52" }))).blur(3));
    await a.save(sharp(han).composite([{ input: gece(1080, 1920, "#0c1238", "#0a0f30", [0.5, 0.62]) }]).removeAlpha(), "yon/magaza-fon.webp", { quality: 78 });
  },
  /** Walls behind texts. */
  async duvar(a) {
    const [W, H] = [840, 1000];
    const duvar = await a.draw({ model: "place", args: { code: "duvar" }, w: W, h: H, ppu: 120, foot: [W / 2, H / 2], elev: 0, n: 20, sm: 2048 });
    await a.save(sharp(await png(img(duvar).flatten({ background: "#101a44" }))).composite([{ input: gece(W, H, "#111d52", "#0a1230", [0.72, 0.86]) }]).removeAlpha(), "ses-sohbet-fon.webp", { quality: 78 });
    const kumas = await a.draw({ model: "place", args: { code: "kumas" }, w: W, h: H, ppu: 120, foot: [W / 2, H / 2], elev: 0, n: 20, sm: 2048 });
    await a.save(sharp(await png(img(kumas).flatten({ background: "#101a44" }))).composite([{ input: gece(W, H, "#10204f", "#0a1434", [0.7, 0.84]) }]).removeAlpha(), "sohbet-zemin.webp", { quality: 78 });
  },
};
