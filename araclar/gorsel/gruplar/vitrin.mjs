// The shop window: covers of the bundles, pages of the great ones, heads of shop and bag, the campaign's banner.
import sharp from "sharp";
import { img } from "../sheets.mjs";

export const png = (im) => im.png({ compressionLevel: 1 }).toBuffer();
export const svg = (w, h, body, defs = "") => Buffer.from(`<svg width="${w}" height="${h}"><defs>${defs}</defs>${body}</svg>`);
const nokta = (x, y, r, c, o) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${c}" opacity="${o}"/>`;
/** Four-pointed glint. */
const pirilti = (x, y, r, o = 1) => `<g transform="translate(${x} ${y}) scale(${r / 12})" opacity="${o}"><circle r="9" fill="#fff" opacity=".22"/><path d="M0-12Q1-1 12 0Q1 1 0 12Q-1 1-12 0Q-1-1 0-12Z" fill="#fff"/></g>`;
/** Beams round a point. */
function isinlar(x, y, r, n, c) {
  const kama = (i) => {
    const [a, b] = [((i + 0.2) / n) * 2 * Math.PI, ((i + 0.62 + (i % 3) * 0.06) / n) * 2 * Math.PI];
    return `M${x} ${y}L${x + Math.cos(a) * r} ${y + Math.sin(a) * r}L${x + Math.cos(b) * r} ${y + Math.sin(b) * r}Z`;
  };
  return [
    `<path d="${Array.from({ length: n }, (_, i) => kama(i)).join("")}" fill="url(#isin)" filter="url(#yumusak)"/>`,
    `<filter id="yumusak"><feGaussianBlur stdDeviation="9"/></filter><radialGradient id="isin" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${r}"><stop stop-color="${c}" stop-opacity=".55"/><stop offset=".45" stop-color="${c}" stop-opacity=".16"/><stop offset="1" stop-color="${c}" stop-opacity="0"/></radialGradient>`,
  ];
}
/** What is bright spreads its light. */
async function parlat(resim, r = 14, guc = 0.28) {
  const { data, info } = await sharp(resim).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  for (let i = 0; i < data.length; i += 3) {
    const k = Math.max(0, (Math.max(data[i], data[i + 1], data[i + 2]) - 185) / 70) * guc;
    for (let j = 0; j < 3; j++) data[i + j] *= k;
  }
  const isik = await png(sharp(data, { raw: { width: info.width, height: info.height, channels: 3 } }).blur(r));
  return png(sharp(resim).composite([{ input: isik, blend: "screen" }]));
}

/** Cover of a bundle: ground, light, beams; the motif stands in the right third, the left is for texts. */
const KAPAK = {
  h1: { zemin: ["#0c1a4a", "#1d49a8"], isik: "#6fb4ff" },
  a1: { zemin: ["#1b1250", "#5f2fb4"], isik: "#c98cff" },
  a2: { zemin: ["#2c1038", "#a8402c"], isik: "#ffc25a" },
  v1: { zemin: ["#2a0c3c", "#8f2468"], isik: "#ff9ad0" },
};
async function kapak(a, kod) {
  const { zemin, isik } = KAPAK[kod];
  const [W, H, x, y] = [900, 460, 730, 200];
  const p = await a.draw({ model: "showcase", args: { code: kod }, elev: 15, fit: [330, 426], n: 28, sm: 2048 });
  const [beam, def] = isinlar(x, y, 620, 15, isik);
  const arka = svg(
    W,
    H,
    `<rect width="${W}" height="${H}" fill="url(#g)"/>${beam}<ellipse cx="${x}" cy="432" rx="300" ry="46" fill="${isik}" opacity=".2"/><ellipse cx="${x}" cy="430" rx="190" ry="24" fill="#0a0820" opacity=".5"/>` +
      [[560, 90, 9], [600, 300, 6], [872, 60, 12], [640, 40, 5], [520, 210, 5], [880, 250, 7]].map(([cx, cy, r]) => nokta(cx, cy, r, isik, 0.35)).join(""),
    `<radialGradient id="g" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="520"><stop stop-color="${isik}"/><stop offset=".28" stop-color="${zemin[1]}"/><stop offset=".9" stop-color="${zemin[0]}"/></radialGradient>${def}`,
  );
  
  const perde = svg(W, H, `<rect width="${W}" height="${H}" fill="url(#p)"/>`, `<linearGradient id="p"><stop offset=".42" stop-color="#0b1030" stop-opacity=".74"/><stop offset=".6" stop-color="#0b1030" stop-opacity=".42"/><stop offset=".76" stop-color="#0b1030" stop-opacity="0"/></linearGradient>`);
  const sahne = await png(sharp(arka).composite([{ input: perde }, { input: await png(img(p)), left: Math.round(x - p.w / 2), top: 446 - p.h }]));
  const yildiz = svg(W, H, [[596, 120, 15], [858, 150, 20], [838, 320, 12], [690, 60, 11], [612, 262, 9]].map(([cx, cy, r]) => pirilti(cx, cy, r, 0.9)).join(""));
  await a.save(sharp(await parlat(sahne)).composite([{ input: yildiz }]).removeAlpha(), `pkt-${kod}.webp`, { quality: 84 });
}

/** Page of a bundle. Texts are placed by fractions: its frames lie exactly there. */
const SAYFA = {
  dost: { ad: "gp-fon-dost", zemin: ["#0d2a4a", "#1f8f8a"], isik: "#9fffd8", hero: [620, 740], tepe: 240, alt: [670, 220] },
  komutan: { ad: "gp-fon-komutan", zemin: ["#2a0f3c", "#b02a58"], isik: "#ffd08a", hero: [670, 800], tepe: 246, alt: [696, 200] },
  mucevher: { ad: "gp-fon-mucevher", zemin: ["#150f48", "#5a35c8"], isik: "#a8dcff", hero: [620, 470], tepe: 238, alt: [680, 200] },
  gelisme: { ad: "gelisme-fon", zemin: ["#10285c", "#2f7fd8"], isik: "#ffe2a0", hero: [600, 680], tepe: 90, alt: [690, 128], uzun: 1 },
};
async function sayfa(a, kod) {
  const { ad, zemin, isik, hero, tepe, alt, uzun } = SAYFA[kod];
  const [W, H] = [768, 1152];
  const toplam = uzun ? 742 : 634;
  const ciz = (low, fit) => a.draw({ model: "showcase", args: { code: kod, low }, elev: low ? 10 : 12, fit, n: 24, sm: 2048 });
  const [ust, on] = [await ciz(0, hero), await ciz(1, alt)];
  const levha = (w, h, args) => a.draw({ model: "plate", args: { w, h, ...args }, w, h, ppu: 1, foot: [w / 2, h / 2], elev: 0, n: 16 }).then((p) => png(img(p)));
  const [beam, def] = isinlar(384, 380, 900, 18, isik);
  const arka = svg(
    W,
    H,
    `<rect width="${W}" height="${H}" fill="url(#g)"/>${beam}<rect y="${toplam + 130}" width="${W}" height="${H}" fill="url(#f)"/>`,
    `<radialGradient id="g" gradientUnits="userSpaceOnUse" cx="384" cy="380" r="760"><stop stop-color="${isik}"/><stop offset=".3" stop-color="${zemin[1]}"/><stop offset="1" stop-color="${zemin[0]}"/></radialGradient><linearGradient id="f" x2="0" y2="1"><stop stop-color="${zemin[0]}"/><stop offset=".28" stop-color="${zemin[1]}"/><stop offset=".75" stop-color="${zemin[0]}"/></linearGradient>${def}`,
  );
  const golge = svg(W, H, `<ellipse cx="384" cy="1000" rx="350" ry="16" fill="#060a24" opacity=".55"/>`);
  const sahne = await parlat(
    await png(
      sharp(arka).composite([
        { input: await png(img(ust).modulate({ saturation: 1.12 }).extract({ left: 0, top: 0, width: ust.w, height: Math.min(ust.h, toplam + 130 - tepe) })), left: (W - ust.w) >> 1, top: tepe }, // it ends behind the lower field
        { input: golge },
        { input: await png(img(on)), left: (W - on.w) >> 1, top: 1006 - on.h },
      ]),
    ),
    14,
    0.18,
  );
  const boyut = uzun ? 369 : 259;
  const cizgi = svg(
    W,
    H,
    `<rect width="${W}" height="120" fill="url(#u)"/><rect x="84" y="258" width="600" height="34" rx="17" fill="#0a1030" opacity=".26"/><rect x="23" y="18" width="641" height="50" rx="18" fill="#0b1238" opacity=".5"/><rect x="50" y="311" width="668" height="${boyut}" rx="22" fill="#0b1238" opacity=".05"/><rect x="51.5" y="312.5" width="665" height="${boyut - 3}" rx="21" fill="none" stroke="#ffcf6a" stroke-width="3" opacity=".45"/><rect x="39.5" y="${toplam + 1.5}" width="689" height="131" rx="26" fill="${zemin[0]}" fill-opacity=".72" stroke="#ffcf6a" stroke-width="3"/>` +
      [[51, 312], [717, 312], [51, 310 + boyut], [717, 310 + boyut], [39, toplam + 67], [729, toplam + 67]].map(([x, y]) => `<path d="M${x} ${y - 11}L${x + 11} ${y}L${x} ${y + 11}L${x - 11} ${y}Z" fill="#ffcf6a"/><path d="M${x} ${y - 6}L${x + 6} ${y}L${x} ${y + 6}L${x - 6} ${y}Z" fill="#3f86ff"/>`).join(""),
    `<linearGradient id="u" x2="0" y2="1"><stop stop-color="#0a1030" stop-opacity=".62"/><stop offset="1" stop-color="#0a1030" stop-opacity="0"/></linearGradient>`,
  );
  await a.save(
    sharp(sahne)
      .composite([
        { input: cizgi },
        { input: await levha(714, 111, { r: 28, e: 8, c: "#0d1742" }), left: 27, top: 1013 },
        { input: await levha(W, H, { r: 34, e: 13, hole: 1 }) },
      ])
      .removeAlpha(),
    `ada/${ad}.webp`,
    { quality: 82 },
  );
}

/** Head of the shop or of the bag: things at both ends, the middle half plain under a title. */
async function bas(a, kod, ad, c) {
  const [W, H] = [920, 240];
  const p = await a.draw({ model: "place", args: { code: kod }, w: W, h: H, ppu: 96, foot: [W / 2, 128], elev: 8, n: 28, sm: 4096 });
  const perde = svg(W, H, `<rect width="${W}" height="${H}" fill="url(#p)"/><rect width="${W}" height="${H}" fill="url(#a)"/>`, `<linearGradient id="p"><stop offset=".2" stop-color="${c}" stop-opacity="0"/><stop offset=".29" stop-color="${c}" stop-opacity=".84"/><stop offset=".71" stop-color="${c}" stop-opacity=".84"/><stop offset=".8" stop-color="${c}" stop-opacity="0"/></linearGradient><linearGradient id="a" x2="0" y2="1"><stop offset=".7" stop-color="${c}" stop-opacity="0"/><stop offset="1" stop-color="${c}" stop-opacity=".6"/></linearGradient>`);
  await a.save(sharp(await parlat(await png(img(p).flatten({ background: c })))).composite([{ input: perde }]).removeAlpha(), `mg/${ad}-bas.webp`, { quality: 84 });
}

/** Red cloth between gold rims: a ring for the seal at the left, garlands, a plain field for four lines. */
async function serit(a) {
  const [W, H] = [1200, 400];
  const kat = Array.from({ length: 17 }, (_, i) => `<stop offset="${i / 16}" stop-color="${i % 2 ? "#c41f36" : "#a3142c"}"/>`).join("");
  const [beam, def] = isinlar(198, 200, 900, 20, "#ffb45a");
  const kumas = svg(W, H, `<rect width="${W}" height="${H}" fill="url(#k)"/>${beam}<rect width="${W}" height="${H}" fill="url(#v)"/>`, `<linearGradient id="k" x2="1" y2=".12">${kat}</linearGradient><linearGradient id="v" x2="0" y2="1"><stop stop-color="#5a0a1e" stop-opacity=".5"/><stop offset=".3" stop-color="#5a0a1e" stop-opacity="0"/><stop offset="1" stop-color="#4a0618" stop-opacity=".62"/></linearGradient>${def}`);
  const cerceve = await a.draw({ model: "plate", args: { w: W, h: H, r: 30, e: 15, hole: 1 }, w: W, h: H, ppu: 1, foot: [W / 2, H / 2], elev: 0, n: 20 });
  const flama = await a.draw({ model: "place", args: { code: "flama" }, w: 812, h: 40, ppu: 93, foot: [406, 9], elev: 0, n: 20 });
  const halka = await a.draw({ model: "showcase", args: { code: "halka" }, w: 360, h: 360, ppu: 132, foot: [180, 180], elev: 0, n: 24 });
  await a.save(sharp(kumas).composite([{ input: await png(img(flama)), left: 368, top: 13 }, { input: await png(img(halka)), left: 18, top: 20 }, { input: await png(img(cerceve)) }]).removeAlpha(), "mg/kampanya-serit.webp", { quality: 84 });
}

export default {
  async kapak(a) {
    await a.all(Object.keys(KAPAK), (k) => kapak(a, k));
  },
  async sayfa(a) {
    await a.all(Object.keys(SAYFA), (k) => sayfa(a, k));
  },
  async bas(a) {
    await bas(a, "tezgah", "magaza", "#2a1440");
    await bas(a, "canta", "canta", "#2c1838");
    await serit(a);
  },
};
