// Night: a lullaby in three. Harp alone, then the ney above it; small bells for the stars.
const NINNI = "Am | G | F | C/E | Dm | Am | E | Am";
const YILDIZ = "F | G | Em | Am | F | G | C | E";

const ezgi = "e5:2 c5:1 | d5:2 b4:1 | c5:1.5 b4:.5 a4:1 | g4:3, | f4:1 a4 d5 | c5:2 a4:1 | b4:1 c5:.5 b4 g#4:1 | a4:3,";
const nefes = `e5:2* c5:1 | d5:1.5 e5:.5 d5 b4 | c5:1.5* b4:.5 a4:1 | g4:2.5, -:.5 | f4:1 a4:.5 c5 d5:1 | c5:1.5 d5:.5 c5 a4 | b4:1 c5:.5 b4 g#4:1 | a4:2.5, -:.5`;
const gok = "a5:2 g5:.5 f5 | g5:2 d5:1 | e5:1 g5 b4 | c5:3, | a4:1 c5 f5 | d5:1.5 e5:.5 d5:1 | e5:2 c5:1 | b4:2 g#4:1";
const altta = "c4:3 | b3 | a3 | g3:2 c4:1 | d4:3 | e4 | d4:2 b3:1 | c4:3";

const salla = "0:.5 1 2 3 2 1";
const damla = "-:1 5:1. 4.";

export default {
  hiz: 66,
  olcu: 3,
  makam: "a nihavent",
  oda: { sure: 3.4, koyu: 4600 },
  kuyruk: 5,
  calgi: {
    arp: { ses: -1, yer: -0.1, oda: 0.4 },
    arp2: { tur: "arp", ses: -7, yer: 0.15, oda: 0.4, taban: "a3" },
    ney: { ses: 0, yer: 0.15, oda: 0.6 },
    yayli: { ses: -2, yer: -0.1, oda: 0.5 },
    kemence: { ses: -7, yer: -0.3, oda: 0.5 },
    zemin: { ses: -8, oda: 0.5, taban: "e3" },
    can: { ses: -12, yer: 0.3, oda: 0.6, taban: "a5" },
    ud: { ses: -8, oda: 0.2, taban: "e2" },
  },
  bolum: [
    { akor: "Am | Am | F | E", guc: [0.62, 0.62], arp2: salla, zemin: "=" },
    { akor: NINNI, guc: 0.6, hiz: [1.02, 0.96], arp: ezgi, arp2: "0:1 2. 1.", zemin: "=", ud: "R:3" },
    {
      akor: NINNI,
      guc: [0.6, 0.68],
      hiz: [1.02, 0.96],
      ney: nefes,
      arp2: salla,
      kemence: altta,
      zemin: "=",
      ud: "R:3",
    },
    { akor: YILDIZ, guc: [0.6, 0.72], hiz: [1.02, 0.96], yayli: gok, arp2: salla, can: damla, zemin: "=", ud: "R:3" },
    {
      akor: NINNI,
      guc: [0.68, 0.58],
      hiz: [1.02, 0.96],
      ney: nefes,
      arp: "-:3 | -:1 g5:1. d5. | -:3 | -:1 c5. e5. | -:3 | -:1 e5. c5. | -:3 | -:1 c5. e5.",
      arp2: salla,
      kemence: altta,
      zemin: "=",
      ud: "R:3",
    },
    {
      akor: "F | E | Am | F | E | Am",
      guc: [0.58, 0.48],
      hiz: [1, 0.78],
      arp: "a4:1 c5 f5 | e5:2 b4:1 | c5:3 | a4:1 c5 f5 | e5:2 g#4:1 | a4:3",
      zemin: "=",
      can: "-:3 | -:3 | -:1 2:1. 4. | -:3 | -:3 | 0:3",
      arp2: `${salla} | ${salla} | ${salla} | ${salla} | 0:.5 1 2 3:1.5 | =:3`,
      ud: "R:3",
    },
  ],
};
