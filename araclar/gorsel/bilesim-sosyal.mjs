// Icons of alliance, chat, voice room, shop, guide and console, in the same form as in bilesim.mjs; and their sheets of equal cells.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import sharp from "sharp";
import { icon } from "./icons.mjs";
import { BAYRAK, OUT, PARCA } from "./ortam.mjs";

const parca = (ad) => `${PARCA}${ad}.webp`;
const bizim = (ad) => `${OUT}${ad}.webp`;
const kaynak = (s) => (/^[a-z][\w-]*$/.test(s) ? parca(s) : s);
/** One sign that fills its square, or several: [source, x, y, size]. */
const katman = (l) => (typeof l === "string" ? [[kaynak(l), 50, 50, 98]] : l.map(([s, ...k]) => [kaynak(s), ...k]));
const rozet = (renk, ...l) => [[parca(`rozet-${renk}`), 50, 50, 100], ...katman(l)];
const tablo = (kok, boy, o) => Object.fromEntries(Object.entries(o).map(([ad, l]) => [kok + ad, [boy, ...katman(l)]]));

const ejder = rozet("purple", ["bas-ejder", 57, 53, 96, { disc: 80 }]);
/** Tabs of shop and bag, and the chips over their rows. */
const MAGAZA = {
  elmas: "💎",
  vip: "👑",
  avantaj: "🏷️",
  magaza: "tezgah",
  canta: "canta",
  takas: "takas",
  kaynak: [[bizim("maden-demirkan"), 50, 50, 98]],
  hiz: "⏳",
  savas: "kiliclar",
  dost: "pati-altin",
  ekipman: [[bizim("komutan/ky-zirh-4"), 50, 50, 98]],
  diger: "noktalar",
};
/** Menu and cards of the console. */
const YONETIM = {
  "g-pano": "📊",
  "g-oyuncu": "kisiler",
  "g-kale": "kale",
  "g-ittifak": "kalkan",
  "g-iletisim": [["mektup", 42, 60, 82], ["💬", 72, 28, 52]],
  "g-etkinlik": ejder,
  "g-ekonomi": [["🪙", 66, 34, 62], ["🪙", 36, 62, 72]],
  "g-guvenlik": "🔒",
  "g-ayar": "⚙️",
  "p-cevrim": "🟢",
  "p-giren": [["🚪", 64, 50, 96], ["ok-gir", 30, 56, 58]],
  "p-hafta": "📅",
  "p-yeni": [["kisi", 42, 50, 92], ["arti", 76, 72, 46]],
  "p-hesap": "ikili",
  "p-eposta": "mektup",
  "p-kalkan": "kalkan-mor",
  "p-sefer": "sancak",
  "p-elmas": "💎",
  "p-cikan": [["🚪", 36, 50, 96], ["ok-cik", 70, 56, 58]],
  "p-magaza": "tezgah",
  "p-yasak": "⛔",
  "p-kyuk": [["kale", 46, 50, 92], ["ok-ust", 76, 68, 50]],
  "p-kyapim": "cekic",
  "p-kale": "kale",
};
export const SOSYAL = {
  ...tablo("mg/sk-", 96, MAGAZA),
  ...tablo("yon/", 96, YONETIM),
  "ps-kure": [96, ["🌐", 50, 50, 98]],
  "kk-takip": [192, ...rozet("green", ["kisi", 44, 51, 58], ["arti", 69, 64, 28])],
  "kk-mesaj": [192, ...rozet("sky", ["💬", 50, 50, 62])],
  "kk-hediye": [192, ...rozet("purple", ["🎁", 50, 49, 60])],
  "kk-profil": [192, ...rozet("navy", ["asker", 50, 50, 70])],
  "ses-geri": [192, ...rozet("navy", ["ok-geri", 48, 50, 52])],
  "ses-sira": [192, ...rozet("purple", ["🏆", 50, 37, 44])],
  "ses-dost": [192, ...rozet("green", ["ikili", 50, 50, 62])],
};

/** Sheets of equal cells: [columns, size of a cell, margin, icons]; null leaves a cell empty. */
export const HUCRELI = {
  /** General, members, war, tower; technology, gifts to the alliance, shop, chests; goals, diplomacy, log, more. */
  "ik/sekme-ikon": [4, 128, 8, ["🏛️", "kisiler", "kiliclar", [[bizim("ik/kule-1"), 50, 50, 98]], "🧪", [["🪙", 52, 28, 52], ["🫴", 50, 68, 92]], "tezgah", "🎁", "🎯", "🤝", "📒", "izgara"].map(katman)],
  /** Castle, farm, soldier, creature, name, hospital, support, store, gem. */
  "asistan-ik": [9, 128, 4, ["kale", [[bizim("kale2/cf-dem"), 50, 50, 98]], "asker", ejder, "🪧", ...["tamir", "destek", "depo"].map((ad) => [[bizim(`kale2/${ad}`), 50, 50, 98]]), "💎"].map(katman)],
  /** Chats, reports, letters of the management, battle reports, scout reports, select. */
  "ps-mesaj-ik": [6, 72, 6, ["💬", "📜", [["mektup", 50, 62, 90], [bizim("kp-tac"), 50, 24, 56]], "kiliclar", "durbun", "✅"].map(katman)],
  "ses-menu-ik": [4, 96, 6, ["💬", "kalkan", "kisiler", "⚙️"].map(katman)],
  /** The room's round buttons: profile, microphone off and on; sound on and off, gift, emoji; send. */
  "ses-yuvarlak": [4, 128, 2, [
    null, rozet("navy", ["asker", 50, 50, 70]), rozet("red", ["🎙️", 50, 50, 58], ["cizik", 50, 50, 62]), rozet("green", ["🎙️", 50, 50, 60]),
    rozet("green", ["🔊", 50, 50, 60]), rozet("red", ["🔈", 50, 50, 56], ["cizik", 50, 50, 62]), rozet("purple", ["🎁", 50, 49, 58]), rozet("navy", ["😀", 50, 50, 62]),
    rozet("sky", ["gonder", 49, 50, 60]), null, null, null,
  ]],
};
export async function hucreler([sutun, boy, pay, resimler]) {
  const parcalar = await Promise.all(
    resimler.map(async (l, i) => l && { input: await (await icon(boy - 2 * pay, l)).png().toBuffer(), left: boy * (i % sutun) + pay, top: boy * Math.floor(i / sutun) + pay }),
  );
  return sharp({ create: { width: boy * sutun, height: boy * Math.ceil(resimler.length / sutun), channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } }).composite(parcalar.filter(Boolean));
}

/** 243 flags by the letters of their codes, sixteen in a row; the last cells stay dark. */
export async function bayraklar() {
  const ulkeler = JSON.parse(readFileSync(join(BAYRAK, "country.json"), "utf8"));
  const kodlar = ulkeler.filter((u) => (u.iso && !/^(aq|bv|gs|hm|sj|tf|um)$/.test(u.code)) || u.code === "xk").map((u) => u.code).sort();
  if (kodlar.length !== 243) throw new Error(`${kodlar.length} flags`);
  const parcalar = await Promise.all(
    kodlar.map(async (k, i) => ({ input: await sharp(join(BAYRAK, `flags/4x3/${k}.svg`)).resize(96, 72, { fit: "fill" }).png().toBuffer(), left: 96 * (i % 16), top: 72 * Math.floor(i / 16) })),
  );
  return sharp({ create: { width: 1536, height: 1152, channels: 3, background: "#172a47" } }).composite(parcalar).removeAlpha();
}
