// Pictures put together from the emoji package and our own layers. path: [size, layer, layer …]; a layer is
// [source, centre x, centre y, size, changes] in per cent of the square.
import { HARITA } from "./bilesim-harita.mjs";
import { SOSYAL } from "./bilesim-sosyal.mjs";
import { OUT, PARCA } from "./ortam.mjs";

const parca = (ad) => `${PARCA}${ad}.webp`;
const bizim = (ad) => `${OUT}${ad}.webp`;
const kaynak = (s) => (/^[a-z]/.test(s) ? parca(s) : s);
const tek = (boy, s, m) => [boy, [kaynak(s), 50, 50, 98, m]];
const rozet = (renk, ...l) => [192, [parca(`rozet-${renk}`), 50, 50, 100], ...l];
/** A head that fills its badge. */
const bas = (renk, ad) => rozet(renk, [parca(ad), 50, 52, 84, { disc: 80 }]);

/** Small signs in lines of text. */
const ISARET = {
  kilic: tek(96, "kilic"),
  asker: [96, [parca("asker"), 50, 50, 98]],
  migfer: [96, [bizim("komutan/ky-migfer-4"), 50, 50, 98]],
  baret: tek(96, "baret"),
  cadir: tek(192, "⛺"),
  bilgi: tek(96, "ℹ️"),
  cift: tek(96, "ok-sag"),
  elmas: tek(96, "💎"),
  tik: tek(96, "tik"),
  carpi: tek(96, "carpi"),
  saat: tek(96, "⏰"),
};
/** Cast in gold, one family: profile, settings, top bar. -1: bright where the picture is dark. */
const ALTIN = {
  kalem: ["✏️", -1],
  kopya: ["📋", 1],
  kale: ["kale", 1],
  ssavas: ["kiliclar", 1],
  vip: ["👑", 1],
  disli: ["⚙️", 1],
  hprofil: ["👤", 1],
  hbasarim: ["🏆", 1],
  hyonetim: ["mektup", 1],
  hdost: ["pati", 1],
  sayar: ["🛠️", 1],
  skaynak: ["kulce", 1],
  sordu: ["birlik", 1],
  sbina: ["🏛️", 1],
  kamera: ["📷", -1],
  muzik: ["🎵", -1],
  ses: ["🔊", 1],
  dokunma: ["👆", 1],
  harita: ["🗺️", -1],
  hafif: ["🪶", 1],
  gozcu: ["durbun", 1],
  ittifak: ["sancak", -1],
  kalkan: ["kalkan", -1],
  telefon: ["📱", -1],
};
const altin = ([s, gold]) => [96, [kaynak(s), 50, 50, 98, { gold }]];
const gozlu = ([s, gold]) => [96, [kaynak(s), 42, 42, 82, { gold }], ["👁️", 70, 74, 50]];

/** What the shop sells and the bag holds. */
const MAGAZA = {
  hiz: [["⏳", 50, 50, 96]],
  hizb: [["🪽", 22, 40, 52, { flip: 1 }], ["🪽", 78, 40, 52], ["⏳", 50, 54, 88]],
  ohiz: [[bizim("komutan/ky-cizme-4"), 56, 48, 92], ["💨", 20, 74, 44]],
  tophiz: [["⛏️", 46, 50, 92], [parca("ok-ust"), 78, 70, 48]],
  ate: [[parca("varil"), 50, 50, 96]],
  avt: [[bizim("magaza-kgum"), 50, 32, 60], [bizim("magaza-kdem"), 29, 66, 60], [bizim("magaza-kate"), 71, 68, 60]],
  kalkan: [[parca("kalkan"), 50, 50, 96]],
  kalkanb: [[parca("kalkan-mor"), 50, 50, 96], ["⭐", 50, 47, 44]],
  ikalkan: [[bizim("kale2/kule"), 66, 44, 88], [parca("kalkan-yesil"), 38, 60, 72]],
  isin: [[parca("gecit"), 50, 50, 96]],
  adaisin: [[parca("gecit-kum"), 50, 50, 96], ["🏝️", 50, 52, 70]],
  geri: [[parca("boru"), 52, 40, 92], [parca("ok-don"), 34, 72, 50]],
  hizlicek: [[parca("kale"), 56, 46, 88], [parca("ok-sol"), 32, 74, 48]],
  gozengel: [[parca("durbun"), 50, 50, 98], [parca("yasak"), 50, 50, 84]],
  ilac: [["🧪", 50, 50, 94], ["❤️", 74, 72, 42]],
  kristal: [["🔮", 50, 50, 96, { light: 1.15 }], [parca("pati"), 50, 38, 40]],
  bsefer: [[parca("sancak"), 50, 50, 98]],
  reset: [["💚", 50, 50, 96], [parca("asker"), 50, 50, 62]],
};

export const RESIMLER = {
  ...HARITA,
  ...SOSYAL,
  ...Object.fromEntries(Object.entries(ISARET).map(([k, v]) => [`panel/s-${k}`, v])),
  ...Object.fromEntries(Object.entries(ALTIN).map(([k, v]) => [`pr/${k}`, altin(v)])),
  ...Object.fromEntries(Object.entries(MAGAZA).map(([k, l]) => [`magaza-${k}`, [256, ...l]])),
  "ayar/dostgor": gozlu(["pati", 1]),
  "ayar/komgor": gozlu(["👑", 1]),

  "panel/amb-koc": bas("green", "bas-koc"),
  "panel/amb-at": bas("sky", "bas-at"),
  "panel/amb-gergedan": bas("navy", "bas-gergedan"),
  "panel/amb-ari": bas("purple", "bas-ari"),
  "panel/amb-karinca": bas("sky", "bas-karinca"),
  "panel/amb-depo": rozet("navy", [bizim("kale2/depo"), 50, 48, 68]),
  "panel/amb-sifa": rozet("green", ["❤️‍🩹", 50, 50, 58]),
  "panel/amb-kale": rozet("navy", [parca("kale"), 50, 47, 68]),
  "panel/amb-kalkan": rozet("red", [parca("kalkan"), 50, 50, 62]),
  "panel/amb-kule": rozet("sky", [bizim("kale2/kule"), 50, 47, 72]),
  "panel/amb-sise": rozet("purple", ["🧪", 50, 49, 60]),
  "panel/amb-insaat": rozet("gold", [parca("cekic"), 50, 50, 62]),
  "panel/amb-guc": rozet("red", ["💪", 50, 50, 62]),
  "panel/amb-gumus": tek(192, "🪙", { silver: 1 }),

  "panel/dg-ara": rozet("navy", ["🔍", 50, 50, 60]),
  "panel/dg-arti": rozet("navy", ["➕", 50, 50, 46, { light: 4 }]),
  "panel/dg-eksi": rozet("navy", ["➖", 50, 50, 46, { light: 4 }]),
  "panel/dg-sohbet": rozet("navy", ["💬", 50, 50, 60]),
  "panel/sg-dunya": rozet("navy", ["🌍", 50, 49, 64]),
  "panel/sg-bilgi": rozet("green", ["📖", 50, 50, 64]),
  "panel/sg-gorev": rozet("navy", ["📜", 48, 48, 62], [parca("tik"), 66, 64, 36]),
  "ada/ik-adalar": [192, ["🏝️", 36, 56, 74], ["🏝️", 76, 34, 48, { flip: 1 }]],
  "ada/ik-ada": [192, ["🏝️", 50, 50, 96]],
  "ada/ik-isin": tek(192, "gecit"),
  "ada/ik-kur": [192, ["🏝️", 44, 62, 70], [parca("sancak"), 66, 34, 60]],
  "ada/ik-kale": tek(192, "kale"),
  "ada/ik-kilit": [192, ["🔒", 50, 50, 96]],
  "ada/dg-hediye": [192, ["🎁", 50, 50, 96]],

  "dost/dost-dugme": rozet("navy", [parca("pati"), 50, 50, 56]),
  "dost/dk-saldiri": tek(96, "kilic"),
  "dost/dk-savunma": tek(96, "kalkan"),
  "dost/dk-can": tek(96, "❤️"),
  "dost/dk-yuruyus": [96, [bizim("komutan/ky-cizme-4"), 50, 50, 98]],
  "dost/psayfa": [256, ["📜", 50, 50, 96]],

  "mg/menu-magaza": tek(192, "tezgah"),
  "mg/menu-ittifak": [192, [parca("kalkan"), 50, 50, 98], ["🤝", 50, 47, 60]],
  "mg/menu-canta": tek(192, "canta"),
  "mg/menu-birlik": tek(192, "birlik"),
  "mg/menu-kale": tek(192, "kale"),
  "mg/menu-mesaj": tek(192, "mektup"),
  "mg/vip": tek(256, "kart"),
  "mg/kristal-takimi": [256, [bizim("komutan/ky-zirh-2"), 50, 50, 96], [bizim("dost/dt4"), 26, 76, 34], [bizim("dost/dt1"), 50, 80, 34], [bizim("dost/dt2"), 74, 76, 34]],
};

/** Dim grounds of windows: a scene of ours far behind a large faint sign. */
export const FON = { "fon/gorev": "📜", "fon/ayar": "⚙️", "fon/dostlar": parca("pati"), "fon/rapor": parca("kiliclar") };

/** One picture, two addresses. */
export const KOPYA = {
  "kesik/dg-ara": "panel/dg-ara",
  "magaza-kep": "dost/kara-elmas",
  "mg/dost-tasi": "dost/dt1",
  "ps-sekme": "ordum/sekme",
  "ses-baslik": "ordum/baslik",
  "ps-sekme-sec": "ordum/sekme-sec",
  "mg/gozcu-engel": "magaza-gozengel",
  ...Object.fromEntries(["dem", "ate", "gum"].map((k) => [`ada/cf-${k}`, `kale2/cf-${k}`])),
  ...Object.fromEntries(["muzik", "ses", "dokunma", "harita", "hafif", "gozcu", "ittifak", "kalkan", "telefon"].map((k) => [`ayar/${k}`, `pr/${k}`])),
};

/** Icon sheets that the shell cuts: two rows of four. */
export const MENU = [
  [["📜", 50, 50, 96], [parca("tik"), 72, 76, 50]],
  [[parca("kalkan"), 50, 50, 98], ["🤝", 50, 46, 62]],
  [[parca("canta"), 50, 50, 98]],
  [[parca("mektup"), 50, 50, 98]],
  [[parca("kale"), 50, 50, 100]],
  [["🗺️", 50, 55, 96], ["📍", 58, 34, 58]],
  [[parca("kiliclar"), 50, 50, 98]],
  [["⏳", 45, 50, 98], [parca("ok-sag"), 74, 74, 48]],
];
export const SIMGE2 = ["💎", "🎁", "🏆", bizim("komutan/ky-migfer-4"), "⚙️", parca("cekic"), parca("kalkan"), parca("durbun")].map((s) => [[s, 50, 50, 98]]);
