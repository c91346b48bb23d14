// The signs in the game's texts (⚔ 💎 🏰 …) as a typeface of our own pictures: texts stay whole, so that the language tables
// find them, and no device shows its own emoji.
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { emojiYolu, icon } from "./icons.mjs";
import { OUT, PARCA } from "./ortam.mjs";

const parca = (ad) => [[`${PARCA}${ad}.webp`, 50, 50, 100]];
const bizim = (ad) => [[`${OUT}${ad}.webp`, 50, 50, 100]];
/** Signs that have a picture in the game. All others take the emoji package's. */
export const BIZIM = {
  "⚔": parca("kiliclar"),
  "🛡": parca("kalkan"),
  "🏰": parca("kale"),
  "🔨": parca("cekic"),
  "⚒": parca("cekic"),
  "🎒": parca("canta"),
  "✉": parca("mektup"),
  "🔭": parca("durbun"),
  "🐾": parca("pati"),
  "🚩": parca("sancak"),
  "📍": parca("konum"),
  "🚫": parca("yasak"),
  "🌀": parca("gecit"),
  "🛢": parca("varil"),
  "🏪": parca("tezgah"),
  "🛒": parca("tezgah"),
  "⬆": parca("ok-ust"),
  "⏪": parca("ok-sol"),
  "↩": parca("ok-don"),
  "✖": parca("carpi"),
  "🐉": parca("bas-ejder"),
  "🐲": parca("bas-ejder"),
  "🗼": bizim("kale2/kule"),
  "🪖": bizim("komutan/ky-migfer-4"),
  "👣": bizim("komutan/ky-cizme-4"),
  "💠": bizim("dost/dt1"),
  "🖤": bizim("dost/kara-elmas"),
  "🔵": bizim("maden-demirkan"),
  "🏴": bizim("magaza-ttas"),
  "🏥": bizim("kale2/tamir"),
  "🔺": bizim("tas-s1"),
  "🔷": bizim("tas-v1"),
  "👤": [["👤", 50, 50, 100, { gold: 1 }]],
  "👥": [["👥", 50, 50, 100, { gold: 1 }]],
  "◈": [["🪙", 50, 50, 100, { silver: 1 }]],
};
/** Drawn in the colour of their text, as letters are. */
const HARF = "▶©®™↔↕";

/** Every sign that stands in the game's code, those first that most files name. */
export function isaretler(kok) {
  const bulunan = new Map();
  for (const d of ["harita", "sunucu"])
    for (const f of readdirSync(join(kok, d), { recursive: true }))
      if (/(?<!\.test)\.(ts|html)$/.test(f) && !f.includes("uretilen"))
        for (const c of new Set(readFileSync(join(kok, d, f), "utf8").match(/\p{Extended_Pictographic}|◈/gu))) bulunan.set(c, (bulunan.get(c) ?? 0) + 1);
  const sirali = [...bulunan].sort(([a, n], [b, m]) => m - n || a.codePointAt() - b.codePointAt());
  return sirali.map(([c]) => c).filter((c) => !HARF.includes(c) && (BIZIM[c] || emojiYolu(c)));
}

// Sizes in pixels of the one strike; EM of them make up the height of a letter.
const EM = 64;
const BOY = 72;
const GENIS = 76;
const UST = 56;
const BIRIM = 2048;
const emde = (px) => Math.round((px / EM) * BIRIM);

/** Numbers as bytes: [width, value …] … */
const yaz = (...gruplar) => {
  const b = Buffer.alloc(gruplar.reduce((t, [en, ...d]) => t + en * d.length, 0));
  let yer = 0;
  for (const [en, ...d] of gruplar) for (const n of d) yer = b.writeUIntBE(n < 0 ? n + 2 ** (8 * en) : n, yer, en);
  return b;
};

/** The strike: where the picture of each glyph lies (CBLC), and the pictures (CBDT). */
function resimTablolari(resimler) {
  const parcalar = resimler.map((png) => Buffer.concat([yaz([1, BOY, BOY, (GENIS - BOY) / 2, UST, GENIS], [4, png.length]), png]));
  const yerler = [0];
  for (const p of parcalar) yerler.push(yerler.at(-1) + p.length);
  const [ilk, son] = [2, resimler.length + 1];
  const satir = yaz([1, UST, UST - BOY, GENIS, 1, 0, 0, 0, 0, UST, UST - BOY, 0, 0]);
  const dizin = yaz([2, ilk, son], [4, 8], [2, 1, 17], [4, 4, ...yerler]);
  return {
    CBDT: Buffer.concat([yaz([2, 3, 0]), ...parcalar]),
    CBLC: Buffer.concat([yaz([2, 3, 0], [4, 1, 56, dizin.length, 1, 0]), satir, satir, yaz([2, ilk, son], [1, EM, EM, 32, 1]), dizin]),
  };
}

/** The outline of ✕: two bars that cross. Corners clockwise, in units. */
const CARPI = (() => {
  const [x0, y0, x1, y1, kose] = [257, 143, 1458, 1344, 140];
  const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2].map(Math.round);
  return [[x0 + kose, y0], [x0, y0 + kose], [x - kose, y], [x0, y1 - kose], [x0 + kose, y1], [x, y + kose], [x1 - kose, y1], [x1, y1 - kose], [x + kose, y], [x1, y0 + kose], [x1 - kose, y0], [x, y - kose]];
})();
/**
 * ✕ closes everything in the game, in letters of many sizes, and no typeface of ours has it: for each size a browser would
 * search those of the device.
 */
export function carpiYaziTipi() {
  const farklar = (i) => CARPI.map((k, j) => k[i] - (CARPI[j - 1]?.[i] ?? 0));
  const kutu = [0, 1].flatMap((i) => Math.min(...CARPI.map((k) => k[i]))).concat([0, 1].map((i) => Math.max(...CARPI.map((k) => k[i]))));
  const glyf = yaz([2, 1, ...kutu, CARPI.length - 1, 0], [1, ...CARPI.map(() => 1)], [2, ...farklar(0), ...farklar(1)]);
  return ttf(["✕"], { glyf, loca: yaz([2, 0, 0, 0, glyf.length / 2]) }, 1716);
}

/** A typeface of these characters in their order. Its glyphs come as tables, each of the same width. */
function ttf(harfler, sekiller, genis = emde(GENIS)) {
  const n = harfler.length + 2; // before them: the missing glyph, and nothing for the sign that asks for an emoji's colours
  const [ust, alt] = [emde(UST), emde(UST - BOY)];
  const gruplar = [...harfler.map((c, i) => [c.codePointAt(), i + 2]), [0xfe0f, 1]].sort(([a], [b]) => a - b);
  const ad = Buffer.from("Simge", "utf16le").swap16();
  const tablolar = {
    ...sekiller,
    "OS/2": yaz([2, 4, genis, 400, 5, 0, ...Array(10).fill(0), 0], [1, ...Array(10).fill(0)], [4, 0, 0, 0, 0, 0], [2, 64, 0x2190, 0xffff, ust, alt, 0, ust, -alt], [4, 0, 0], [2, 0, 0, 0, 0, 0]),
    cmap: yaz([2, 0, 1, 3, 10], [4, 12], [2, 12, 0], [4, 16 + 12 * gruplar.length, 0, gruplar.length, ...gruplar.flatMap(([c, g]) => [c, c, g])]),
    head: yaz([4, 0x10000, 0x10000, 0, 0x5f0f3cf5], [2, 11, BIRIM], [4, 0, 0, 0, 0], [2, 0, alt, genis, ust, 0, 8, 2, 0, 0]),
    hhea: yaz([4, 0x10000], [2, ust, alt, 0, genis, ...Array(11).fill(0), n]),
    hmtx: yaz([2, genis, 0, 0, 0], ...harfler.map(() => [2, genis, 0])),
    maxp: yaz([4, 0x10000], [2, n, CARPI.length, 1, 0, 0, 2, ...Array(8).fill(0)]),
    name: Buffer.concat([yaz([2, 0, 4, 54], ...[1, 2, 4, 6].map((k) => [2, 3, 1, 0x409, k, ad.length, 0])), ad]),
    post: yaz([4, 0x30000, 0, 0, 0, 0, 0, 0, 0]),
  };
  const adlar = Object.keys(tablolar).sort();
  const us = Math.floor(Math.log2(adlar.length));
  let yer = 12 + 16 * adlar.length;
  const [baslar, govde] = [[], []];
  for (const k of adlar) {
    const t = tablolar[k];
    const dolu = Buffer.concat([t, Buffer.alloc(-t.length & 3)]);
    let toplam = 0;
    for (let i = 0; i < dolu.length; i += 4) toplam = (toplam + dolu.readUInt32BE(i)) >>> 0;
    baslar.push(Buffer.from(k), yaz([4, toplam, yer, t.length]));
    govde.push(dolu);
    yer += dolu.length;
  }
  return Buffer.concat([yaz([4, 0x10000], [2, adlar.length, 16 << us, us, 16 * adlar.length - (16 << us)]), ...baslar, ...govde]);
}

/** These stand on castle and map themselves, however few files name them. */
const GORUNUMDE = [..."🎖👑🤝💬🐲🔍📤"];
/** And these in the windows that players open most. */
const PENCEREDE = [..."💝📢✏🏦⭐🚪🔒⚖"];
const DOSYADA = 33;
/**
 * The typeface in several files, and the style sheet that tells which signs each one has: a browser fetches those that the
 * page shows, which is the first one in most cases.
 */
export async function yaziTipleri(harfler) {
  // Dithered, a picture comes out differently once in a while, and with the file's name that of all code that leads to it.
  const resim = async (c) => (await icon(BOY, BIZIM[c] ?? [[c, 50, 50, 100]])).png({ palette: true, quality: 70, dither: 0, effort: 4 }).toBuffer();
  const sirali = [...new Set([...GORUNUMDE, ...PENCEREDE, ...harfler])];
  const dilimler = Array.from({ length: Math.ceil(sirali.length / DOSYADA) }, (_, i) => sirali.slice(DOSYADA * i, DOSYADA * (i + 1)));
  const dosyalar = dilimler.map(async (dilim, i) => [`simge-${i + 1}.ttf`, ttf(dilim, resimTablolari(await Promise.all(dilim.map(resim))))]);
  const stil = dilimler.map((dilim, i) => {
    const kodlar = dilim.map((c) => `U+${c.codePointAt().toString(16)}`);
    return `@font-face{font-family:Simge;src:url(simge-${i + 1}.ttf) format("truetype") tech(color-cbdt);font-display:swap;unicode-range:${[...kodlar, ...(i ? [] : ["U+fe0f"])]}}`;
  });
  return { ...Object.fromEntries(await Promise.all(dosyalar)), "simge.css": stil.join("\n") };
}
