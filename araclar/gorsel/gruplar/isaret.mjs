// Layers of which the build puts icons together: signs, and the heads of the troops for their round emblems.
const ISARET = {
  kilic: {}, kiliclar: {}, birlik: {}, tezgah: {}, canta: {}, mektup: {}, durbun: {}, yasak: {}, konum: {}, varil: {}, gecit: {}, sancak: {}, baret: {}, cekic: {}, tik: {}, carpi: {}, kart: {}, boru: {}, pati: {},
  kalkan: {},
  "kalkan-mor": { code: "kalkan", c: "#7a35d8", hi: "#a96bf5" },
  "kalkan-yesil": { code: "kalkan", c: "#219a48", hi: "#4fcf62" },
  "ok-ust": { code: "ok" },
  "ok-don": { code: "ok", yon: "don" },
  "ok-sol": { code: "ok", yon: "sol" },
  "ok-sag": { code: "ok", yon: "sag" },
};
const BAS = { koc: [[0.04, 1.17, 0], 176], ari: [[0.7, 1.34, 0], 196], at: [[0.94, 1.26, 0], 176], gergedan: [[0.95, 0.78, 0], 164], karinca: [[0.46, 0.99, 0], 196] };

export default {
  demir: async (a) => a.save(await a.draw({ model: "ore", fit: [480, 440], elev: 30, n: 24 }), "maden-demirkan.webp"),
  async isaret(a) {
    await a.all(Object.entries(ISARET), async ([ad, o]) =>
      a.save(await a.draw({ model: "sign", args: { code: ad, ...o }, yaw: -18, elev: 12, fit: [256, 256], n: 20 }), `${ad}.webp`, { parca: 1 }),
    );
    await a.all(Object.entries(BAS), async ([code, [aim, ppu]]) =>
      a.save(await a.draw({ model: "troop", args: { code, still: 1, t: 0.1, look: 0.15 }, yaw: -58, elev: 8, w: 192, h: 192, ppu, aim, n: 20 }), `bas-${code}.webp`, { parca: 1 }),
    );
    await a.save(await a.draw({ model: "ingots", yaw: -32, elev: 26, fit: [256, 256], n: 20 }), "kulce.webp", { parca: 1 });
    const sovalye = { model: "person", args: { still: 1, look: 0.1, hat: "knight", cloth: "#2f6bff" }, yaw: -70, elev: 8 };
    await a.save(await a.draw({ ...sovalye, w: 192, h: 192, ppu: 170, aim: [0.02, 1.02, 0], n: 20 }), "asker.webp", { parca: 1 });
  },
};
