// Whole pictures: the start screen, the curtain, the hall of the companions.
import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { join } from "node:path";
import sharp from "sharp";
import { HERE } from "../ortam.mjs";

const dawn = (w, h) => sharp(join(HERE, "model/dawn.svg")).resize(w, h, { fit: "fill" }).png().toBuffer();
const font = () => readFileSync(createRequire(import.meta.url).resolve("@fontsource-variable/baloo-2/files/baloo-2-latin-wght-normal.woff2")).toString("base64");

/** The game's emblem: a shield with the castle, its name on a ribbon. */
const emblem = (kale) => `<style>
@font-face{font-family:F;src:url(data:font/woff2;base64,${font()});font-weight:400 800}
text{font-family:F;font-weight:800;text-anchor:middle}</style>
<svg width="1000" height="800" viewBox="0 0 1000 800"><defs>
<linearGradient id="au" x2="0" y2="1"><stop stop-color="#fff0b0"/><stop offset=".45" stop-color="#ffc233"/><stop offset="1" stop-color="#c9701a"/></linearGradient>
<linearGradient id="au2" x2="0" y2="1"><stop stop-color="#fffbe4"/><stop offset=".5" stop-color="#ffdc6e"/><stop offset="1" stop-color="#f79a1b"/></linearGradient>
<linearGradient id="na" x2="0" y2="1"><stop stop-color="#4f8ef5"/><stop offset="1" stop-color="#16307e"/></linearGradient>
<linearGradient id="re" x2="0" y2="1"><stop stop-color="#f0566a"/><stop offset="1" stop-color="#a81f3c"/></linearGradient>
<filter id="sh" x="-20%" y="-20%" width="140%" height="150%"><feDropShadow dx="0" dy="14" stdDeviation="14" flood-color="#140a3c" flood-opacity=".55"/></filter></defs>
<g filter="url(#sh)">
<path d="M500 20 C600 74 690 78 762 70 C782 250 742 408 500 520 C258 408 218 250 238 70 C310 78 400 74 500 20Z" fill="url(#au)"/>
<path d="M500 62 C590 108 664 114 722 110 C732 250 694 378 500 472 C306 378 268 250 278 110 C336 114 410 108 500 62Z" fill="url(#na)"/>
<path d="M500 62 C590 108 664 114 722 110 C728 190 716 262 672 326 C560 250 420 250 300 300 C276 240 272 176 278 110 C336 114 410 108 500 62Z" fill="#fff" opacity=".13"/></g>
<image href="data:image/png;base64,${kale}" x="320" y="84" width="360" height="360" preserveAspectRatio="xMidYMid meet"/>
<g filter="url(#sh)">
<path d="M20 470 L150 450 L170 640 L20 690 L84 580Z" fill="#8f1b35"/><path d="M980 470 L850 450 L830 640 L980 690 L916 580Z" fill="#8f1b35"/>
<path d="M90 430 Q500 340 910 430 L910 640 Q500 550 90 640Z" fill="url(#re)" stroke="url(#au)" stroke-width="14" stroke-linejoin="round"/>
<path id="y" d="M90 592 Q500 506 910 592" fill="none"/>
<text font-size="172" letter-spacing="3" fill="#5c0f2a" stroke="#5c0f2a" stroke-width="30" stroke-linejoin="round"><textPath href="#y" startOffset="50%">Brenvald</textPath></text>
<text font-size="172" letter-spacing="3" fill="url(#au2)"><textPath href="#y" startOffset="50%">Brenvald</textPath></text></g></svg>`;

const adYap = async (a) => {
  const kale = await a.png(await a.draw({ model: "castle", args: { lv: 9 }, fit: [640, 640], elev: 18, n: 24 }));
  return sharp(await a.html(1000, 800, emblem(kale.toString("base64")))).resize(860);
};

export default {
  /** For long phones, and with more land at its sides for short ones and tablets. */
  async acilis(a) {
    const ad = await (await adYap(a)).png().toBuffer();
    const resim = async (w, side) => {
      const far = await a.draw({ model: "opening", args: { wide: 1, side }, w, h: 2340, ppu: 96, elev: 14, foot: [w / 2, 1692], n: 20, sm: 4096 });
      // the sky stays deep behind the lines below the emblem and brightens towards the mountains
      const sky = Buffer.from(`<svg width="${w}" height="2340"><defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#15235f"/><stop offset=".3" stop-color="#2f3f9c"/><stop offset=".43" stop-color="#5a4fb0"/><stop offset=".5" stop-color="#b56cb8"/><stop offset=".555" stop-color="#ff9f9a"/><stop offset=".6" stop-color="#ffd9a0"/></linearGradient><radialGradient id="s" gradientUnits="userSpaceOnUse" cx="${w / 2}" cy="1310" r="520"><stop stop-color="#fff3c8"/><stop offset=".4" stop-color="#ffe0a4" stop-opacity=".6"/><stop offset="1" stop-color="#ffb0a0" stop-opacity="0"/></radialGradient></defs><rect width="${w}" height="2340" fill="url(#g)"/><rect width="${w}" height="2340" fill="url(#s)"/><rect y="1830" width="${w}" height="510" fill="#6fb33d"/></svg>`);
      const veil = Buffer.from(`<svg width="${w}" height="2340"><defs><linearGradient id="h" x2="0" y2="1"><stop stop-color="#0b1440" stop-opacity="0"/><stop offset="1" stop-color="#0b1440" stop-opacity=".6"/></linearGradient></defs><rect y="1800" width="${w}" height="540" fill="url(#h)"/></svg>`);
      const katlar = [{ input: await a.png(far) }, { input: veil }, { input: ad, left: w / 2 - 430, top: 150 }];
      return sharp(await sharp(sky).composite(katlar).removeAlpha().png().toBuffer());
    };
    await a.save(await resim(1080), "acilis.webp", { quality: 82 });
    await a.save((await resim(1756, 1)).resize(1440, 1920, { fit: "fill" }), "acilis-genis.webp", { quality: 80 });
  },
  /** The same place on a wide screen: castle and companions at the left, the emblem a picture of its own. */
  async "acilis-yan"(a) {
    const p = await a.draw({ model: "opening", args: { wide: 1, side: 1 }, w: 1920, h: 1080, ppu: 118, elev: 14, foot: [620, 905], n: 20, sm: 4096 });
    const sky = Buffer.from(`<svg width="1920" height="1080"><defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#3a46a6"/><stop offset=".12" stop-color="#6a56b6"/><stop offset=".24" stop-color="#c173ba"/><stop offset=".33" stop-color="#ff9f9a"/><stop offset=".42" stop-color="#ffd9a0"/></linearGradient><radialGradient id="s" gradientUnits="userSpaceOnUse" cx="620" cy="500" r="560"><stop stop-color="#fff3c8"/><stop offset=".4" stop-color="#ffe0a4" stop-opacity=".6"/><stop offset="1" stop-color="#ffb0a0" stop-opacity="0"/></radialGradient></defs><rect width="1920" height="1080" fill="url(#g)"/><rect width="1920" height="1080" fill="url(#s)"/></svg>`);
    // dusk behind the column of emblem and buttons
    const veil = Buffer.from(`<svg width="1920" height="1080"><defs><linearGradient id="h"><stop offset=".5" stop-color="#0b1440" stop-opacity="0"/><stop offset=".78" stop-color="#0b1440" stop-opacity=".62"/></linearGradient></defs><rect width="1920" height="1080" fill="url(#h)"/></svg>`);
    await a.save(sharp(sky).composite([{ input: await a.png(p) }, { input: veil }]).removeAlpha(), "acilis-yan.webp", { quality: 80 });
    await a.save(await adYap(a), "acilis-ad.webp", { quality: 88 });
  },
  async perde(a) {
    const p = await a.draw({ model: "opening", w: 1080, h: 2340, ppu: 152, elev: 14, foot: [540, 1720], n: 20, sm: 4096 });
    const dusk = Buffer.from(`<svg width="1080" height="2340"><linearGradient id="g" x2="0" y2="1"><stop stop-color="#6a6ad0"/><stop offset=".42" stop-color="#ffbca6"/><stop offset=".66" stop-color="#c0a4ea"/></linearGradient><rect width="1080" height="2340" fill="url(#g)"/></svg>`);
    const night = Buffer.from(`<svg width="1080" height="2340"><linearGradient id="g" x2="0" y2="1"><stop offset=".66" stop-color="#232a78" stop-opacity="0"/><stop offset=".84" stop-color="#232a78" stop-opacity=".78"/><stop offset="1" stop-color="#151d5a" stop-opacity=".94"/></linearGradient><rect width="1080" height="2340" fill="url(#g)"/></svg>`);
    const day = await sharp(await dawn(1080, 2340)).composite([{ input: await a.png(p) }]).png().toBuffer();
    await a.save(sharp(day).composite([{ input: dusk, blend: "multiply" }, { input: night }]).removeAlpha(), "acilis-perde.webp", { quality: 78 });
  },
  async salon(a) {
    const night = (w, h, x) => Buffer.from(`<svg width="${w}" height="${h}"><defs><radialGradient id="g" gradientUnits="userSpaceOnUse" cx="${x}" cy="${h * 0.42}" r="${h * 0.62}"><stop stop-color="#8fb4ff" stop-opacity=".16"/><stop offset=".5" stop-color="#141c5a" stop-opacity=".18"/><stop offset="1" stop-color="#0a1030" stop-opacity=".62"/></radialGradient><linearGradient id="h" x2="0" y2="1"><stop offset=".6" stop-color="#0a1730" stop-opacity="0"/><stop offset=".86" stop-color="#0a1730"/></linearGradient></defs><rect width="${w}" height="${h}" fill="url(#g)"/><rect width="${w}" height="${h}" fill="url(#h)"/></svg>`);
    const one = async (file, w, h, foot, ppu, args) => {
      const p = await a.draw({ model: "hall", args, w, h, ppu, foot, elev: 16, n: 20, sm: 4096 });
      const flat = await sharp({ create: { width: w, height: h, channels: 3, background: "#1a2350" } }).composite([{ input: await a.png(p) }]).png().toBuffer();
      await a.save(sharp(flat).composite([{ input: night(w, h, foot[0]) }]).removeAlpha(), file, { quality: 82 });
    };
    await one("dost-zemin-dik.webp", 1080, 1920, [540, 1050], 209, {});
    await one("dost-zemin-yan.webp", 1920, 1080, [540, 626], 207, { wide: 1 });
  },
};
