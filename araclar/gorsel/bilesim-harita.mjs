// Signs and buttons of the map's windows, in the same form as in bilesim.mjs; and the few that are not square.
import sharp from "sharp";
import { icon } from "./icons.mjs";
import { OUT, PARCA } from "./ortam.mjs";

const parca = (ad) => `${PARCA}${ad}.webp`;
const bizim = (ad) => `${OUT}${ad}.webp`;
const tek = (boy, s, m) => [boy, [/^[a-z]/.test(s) ? parca(s) : s, 50, 50, 98, m]];
/** Round button of the ring round a castle: its label covers the lowest fifth. */
const halka = (renk, ...l) => [192, [parca(`rozet-${renk}`), 50, 50, 100], ...l];
const ejder = (renk) => [192, [parca(`rozet-${renk}`), 50, 50, 100], [parca("bas-ejder"), 57, 53, 96, { disc: 80 }]];

/** Small bold signs in the cards of the army dialog and the finder. */
const KUCUK = {
  lavdamla: ["damla"],
  kulce: ["kulce"],
  kumsaati: ["⏳"],
  konum: ["konum"],
  kronometre: ["⏱️"],
  kilic: ["kilic"],
  bilet: ["🎟️"],
  kazma: ["⛏️"],
  kalkan: ["kalkan"],
};
export const HARITA = {
  ...Object.fromEntries(Object.entries(KUCUK).map(([k, [s]]) => [`ps-${k}`, tek(96, s)])),
  "ps-lav": [96, [parca("damla"), 66, 38, 62], [parca("damla"), 36, 58, 80]],
  "ps-demir": [96, [bizim("maden-demirkan"), 50, 50, 98]],
  "ps-migfer": [96, [bizim("komutan/ky-migfer-4"), 50, 50, 98]],
  "ps-cizme": [96, [bizim("komutan/ky-cizme-4"), 50, 50, 98]],
  "ps-sandik": [96, [bizim("magaza-telafi"), 50, 50, 98]],
  "ps-kule": [96, [bizim("kale2/kule"), 50, 50, 98]],
  "ps-defnekalkan": [192, [bizim("kp-defne"), 50, 74, 98], [parca("kalkan"), 50, 44, 84]],
  "ps-kilic2": tek(192, "kiliclar"),
  "ps-kazmaamb": halka("gold", ["⛏️", 50, 50, 62]),
  "ps-ejder": ejder("purple"),
  "panel/dg-yaratik": ejder("purple"),

  "mg/hk-git": halka("red", [parca("kiliclar"), 50, 43, 60]),
  "mg/hk-toplu": halka("gold", [parca("sancak"), 51, 44, 60]),
  "mg/hk-destek": halka("green", [parca("kalkan"), 50, 44, 58]),
  "mg/hk-yardim": halka("sky", ["📦", 50, 43, 58]),
  "mg/hk-gozcu": halka("purple", [parca("durbun"), 50, 43, 58]),
  "mg/hk-pmesaj": halka("navy", [parca("mektup"), 50, 42, 60]),
  "mg/hk-pprofil": halka("navy", [parca("asker"), 50, 44, 64]),
  "mg/pk-arma": [256, [parca("kalkan"), 50, 50, 98], [bizim("kp-tac"), 50, 46, 50]],
  "mg/pk-elmas": [96, [bizim("dost/dt1"), 50, 50, 98]],

  "kp-kalkan2": [256, [parca("kalkan"), 50, 50, 98]],
  "kp-kalkan24": [256, [parca("kalkan-mor"), 50, 50, 98]],
  "kp-kale": [256, [parca("kale"), 50, 50, 98]],
  "yonetim-amblem": halka("gold", [parca("kalkan-mor"), 50, 55, 62], [bizim("kp-tac"), 50, 29, 48]),
};

/** Gold line that fades out on both sides of a jewel. */
const cizgi = () =>
  sharp(
    Buffer.from(`<svg width="480" height="24"><defs><linearGradient id="a"><stop stop-color="#f7a21b" stop-opacity="0"/><stop offset=".4" stop-color="#ffc64a"/><stop offset=".6" stop-color="#ffc64a"/><stop offset="1" stop-color="#f7a21b" stop-opacity="0"/></linearGradient><linearGradient id="k" x2=".6" y2="1"><stop stop-color="#9fd0ff"/><stop offset=".5" stop-color="#3f86ff"/><stop offset="1" stop-color="#1c4fc4"/></linearGradient></defs>
<rect y="10.5" width="480" height="3" fill="url(#a)"/><circle cx="205" cy="12" r="3.5" fill="#ffc64a"/><circle cx="275" cy="12" r="3.5" fill="#ffc64a"/><path d="M240 .5 L256 12 L240 23.5 L224 12Z" fill="#d87f14"/><path d="M240 3 L253 12 L240 21 L227 12Z" fill="#ffd36a"/><path d="M240 5.5 L249 12 L240 18.5 L231 12Z" fill="url(#k)"/></svg>`),
  );
/** Table by candle light, on which the post lies: dark and quiet under light text. */
async function postaMasasi() {
  const [en, boy] = [920, 1080];
  const tahta = Array.from({ length: 6 }, (_, i) => `<rect x="0" y="${i * 180}" width="${en}" height="177" fill="${["#3a2340", "#34203c", "#3e2644"][i % 3]}"/><rect x="0" y="${i * 180 + 177}" width="${en}" height="3" fill="#1a1026"/>`).join("");
  const kagit = (x, y, r, w, h) => `<g transform="translate(${x} ${y}) rotate(${r})"><rect x="6" y="10" width="${w}" height="${h}" rx="10" fill="#120a1e" opacity=".5"/><rect width="${w}" height="${h}" rx="10" fill="#a88458"/>${Array.from({ length: 7 }, (_, i) => `<rect x="34" y="${48 + i * 44}" width="${w - 68 - (i % 3) * 60}" height="9" rx="4" fill="#6d4f38" opacity=".7"/>`).join("")}</g>`;
  const masa = `<svg width="${en}" height="${boy}">${tahta}${kagit(90, 160, -9, 420, 400)}${kagit(420, 480, 7, 430, 420)}</svg>`;
  const gece = `<svg width="${en}" height="${boy}"><defs><radialGradient id="g" cx=".78" cy=".12" r=".9"><stop stop-color="#ffb45a" stop-opacity=".22"/><stop offset=".35" stop-color="#2a1c48" stop-opacity=".6"/><stop offset="1" stop-color="#0a1130" stop-opacity=".9"/></radialGradient></defs><rect width="${en}" height="${boy}" fill="#101a42" opacity=".5"/><rect width="${en}" height="${boy}" fill="url(#g)"/></svg>`;
  const mum = await (await icon(190, [["🕯️", 50, 50, 98]])).png().toBuffer();
  const zemin = await sharp(Buffer.from(masa)).composite([{ input: mum, left: 660, top: 40 }]).png().toBuffer();
  return sharp(await sharp(zemin).blur(3).png().toBuffer()).composite([{ input: Buffer.from(gece) }]).removeAlpha();
}
export const HARITA_OZEL = { "ps-cizgi": cizgi, "ps-mesaj-fon": postaMasasi };
