// Plates, ribbons and frames of bundles, voice room, lists and language dialog; layers for their icons.
const orta = (w, h) => ({ w, h, foot: [w / 2, h / 2], elev: 0, n: 20, ppu: 1 });

const LEVHA = {
  "ada/gp-baslik": ["ribbon", 640, 214, { c: "#ffb52e", lo: "#e08a1e", dark: "#8f4f12", line: "#fff0b0" }],
  "ada/gp-serit": ["ribbon", 640, 111, { c: "#d92f45", lo: "#b3283c", dark: "#6d1428", line: "#ffc94a" }],
  "ada/gp-dugme": ["button", 640, 170, { kind: "buy" }],
  "ada/gp-kart": ["plate", 640, 128, { r: 24, e: 8, c: "#14235f" }],
  "asistan-balon2": ["balloon", 760, 242, {}],
  "mg/odul-pano": ["board", 720, 223, {}],
  "pr/d-altin": ["button", 400, 96, { kind: "gold" }],
  "pr/d-mavi": ["button", 400, 96, { kind: "navy" }],
  "ps-cerceve": ["border", 384, 384, {}],
  "ps-dug-mavi": ["button", 384, 116, { kind: "navy" }],
  "ps-dug-defne": ["laurelButton", 384, 116, {}],
  "ses-hap": ["plate", 300, 96, { r: 46, e: 7, c: "#1b3476", rim: "#5f7fd0" }],
  "ses-hap-sec": ["plate", 300, 96, { r: 46, e: 9, c: "#2f66d8" }],
};
const ISARET = {
  kisi: {}, kisiler: {}, ikili: {}, gonder: {}, noktalar: {}, izgara: {}, takas: {}, cizik: {}, arti: {},
  "ok-geri": { code: "duzok", sol: 1 },
  "ok-gir": { code: "duzok", c: "#3fbf4d" },
  "ok-cik": { code: "duzok", c: "#ff7a3a" },
  "gecit-kum": { code: "gecit", tas: ["#e8b25e", "#f6d08a"] },
  "pati-altin": { code: "pati", c: "#f7a21b" },
};
const MADALYA = [["#ffb52e", "#d87f14"], ["#cbd6f2", "#7f8fbe"], ["#d98a4c", "#96522a"]];

export default {
  async sosyal(a) {
    await a.all(Object.entries(LEVHA), async ([ad, [model, w, h, args]]) => a.save(await a.draw({ model, args: { w: w - 2, h: h - 2, ...args }, ...orta(w, h) }), `${ad}.webp`));
  },
  async simgeler(a) {
    await a.all(Object.entries(ISARET), async ([ad, o]) =>
      a.save(await a.draw({ model: "sign", args: { code: ad, ...o }, yaw: -12, elev: 8, fit: [256, 256], n: 20 }), `${ad}.webp`, { parca: 1 }),
    );
    await a.all(MADALYA, async ([c, d], i) =>
      a.save(await a.draw({ model: "sign", args: { code: "madalya", c, d }, elev: 0, fit: [192, 192], pad: 2, n: 20 }), `mg/sira-${i + 1}.webp`),
    );
  },
};
