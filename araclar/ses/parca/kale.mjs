// The castle by day: a market in nine-eight time (2+2+2+3). Saz and kanun talk to each other over goblet drum and ud.
const CARSI = "G | Am | G | D | C | G | D | G";
const AVLU = "Em | D | C | G | Am | Em | C | D";

const ezgi = `g4:2 b4 d5 e5:1 d5 b4 | c5:2 b4:1 a4 c5:2 b4:1 a4 g4 | b4:2 c5:1 d5 e5:2 d5:1 c5 b4 | a4:2* b4:1 c5 a4:5 |
  e5:2 d5:1 c5 e5:2 d5:1 c5 b4 | d5:2 c5:1 b4 d5:2 b4:1 a4 g4 | a4:2 b4:1 c5 b4:2 a4:1 g4 f#4 | g4:2* g4:1 a4 g4:5`;
const oyun = `g4:1 a4 b4:2 d5 e5:1 d5 b4 | c5:1 d5 c5 b4 a4:2 b4:1 a4 g4 | b4:1 c5 d5:2 g5 f#5:1 e5 d5 | a4:1 b4 c5 a4 d5:5 |
  e5:1 f#5 g5 e5 c5:2 e5:1 d5 c5 | d5:1 e5 d5 b4 g4:2 b4:1 a4 g4 | a4:1 b4 c5 a4 f#4:2 a4:1 g4 f#4 | g4:2* g4:1 a4 g4:5`;
const ruzgar = `e5:4 g5:2 f#5:1 e5 d5 | d5:4* f#5:2 e5:1 d5 c5 | c5:4 e5:2 d5:1 c5 b4 | b4:4* d5:5, |
  c5:4 e5:2 a5:1 g5 e5 | g5:4* e5:2 d5:1 b4 g4 | c5:2 d5 e5 g5:1 e5 c5 | d5:6* -:3`;
const ikinci = `d4:4 b3:2 d4:3 | e4:4 c4:2 e4:3 | d4:4 g4:2 d4:3 | f#4:4 d4:5 | e4:4 g4:2 e4:3 | d4:4 g4:2 d4:3 | f#4:4 d4:2 c4:3 | b3:9`;
// One asks, the other answers.
const soru = `g4:1 b4 d5 b4 g5:2 e5:1 d5 b4 | -:9 | a4:1 c5 e5 c5 a5:2 g5:1 e5 c5 | -:9 | g5:2 e5:1 d5 e5:2 d5:1 b4 g4 | -:9 | a4:1 b4 c5 d5 e5:2 f#5:1 e5 d5 | g5:2* d5 b4 g4:3`;
const cevap = `-:9 | d5:1 b4 g4 b4 d5:2 e5:1 d5 b4 | -:9 | e5:1 c5 a4 c5 f#5:2 e5:1 d5 a4 | -:9 | d5:1 c5 b4 a4 g4:2 a4:1 b4 d5 | -:9 | g4:2 b4 d5 g5:3~`;

const yurur = "0:1 2 3 2 4 3 2:1 3 4";
const hafif = "0:2 2 3 2:1 3 2";
const bas = "R:2 V O V:3";
const olcu = "D:2 t D t:1 k. t";
const usul = `${olcu} | D:2 t:1 k. D:2 t:1 k. t | ${olcu} | D:2 t:1 k. D k. t t. t`;
const canli =
  "D:1 k. t k. D t t k. t | D:1 k. t k. D k. t t. k | D:1 k. t k. D t t k. t | D:1 t t. k D:.5 k. t k. t:1 t k";

export default {
  hiz: 236,
  olcu: 9,
  makam: "g rast",
  vurgu: [2, 4, 6],
  oda: { sure: 1.6, koyu: 6700 },
  kuyruk: 3,
  calgi: {
    saz: { ses: 1, yer: -0.25, oda: 0.2 },
    kanun: { ses: -7, yer: 0.35, oda: 0.3, taban: "g4" },
    kanun2: { tur: "kanun", ses: -1, yer: 0.35, oda: 0.3 },
    ney: { ses: -1, yer: 0.1, oda: 0.4 },
    kemence: { ses: -6, yer: 0.2, oda: 0.35 },
    zemin: { ses: -12, oda: 0.4, taban: "b3" },
    ud: { ses: -6, oda: 0.1, taban: "e2" },
    darbuka: { ses: -6, yer: 0.1, oda: 0.2 },
    zil: { ses: -22, yer: 0.3, oda: 0.3 },
  },
  bolum: [
    { akor: "G | G | C | D", guc: [0.7, 0.75], kanun: hafif, ud: bas, darbuka: usul },
    { akor: CARSI, guc: 0.7, saz: ezgi, kanun: hafif, ud: bas, darbuka: usul },
    {
      akor: CARSI,
      guc: 0.75,
      saz: oyun,
      kemence: ikinci,
      kanun: yurur,
      zemin: "=",
      ud: bas,
      darbuka: canli,
      zil: "-:4 z:2 z:3",
    },
    { akor: AVLU, guc: [0.6, 0.75], ney: ruzgar, kanun: yurur, zemin: "=", ud: "R:4 V:5", darbuka: usul },
    {
      akor: CARSI,
      guc: 0.7,
      saz: ezgi,
      ney: "-:9 | -:9 | -:9 | -:4 e5:2 f#5:3 | g5:9, | -:9 | -:4 d5:2 c5:3 | b4:9,",
      kanun: hafif,
      zemin: "=",
      ud: bas,
      darbuka: canli,
    },
    {
      akor: "G | G | Am | D | C | G | D | G",
      guc: [0.7, 0.8],
      saz: soru,
      kanun2: cevap,
      ud: bas,
      darbuka: usul,
      zil: "-:4 z:2 z:3",
    },
    {
      akor: CARSI,
      guc: 0.78,
      saz: oyun,
      ney: ezgi,
      kemence: ikinci,
      kanun: yurur,
      zemin: "=",
      ud: bas,
      darbuka: canli,
      zil: "-:4 z:2 z:3",
    },
    {
      akor: "C | G | D | G",
      guc: [0.8, 0.65],
      hiz: [1, 0.82],
      saz: "e5:2 d5:1 c5 e5:2 d5:1 c5 b4 | d5:2 c5:1 b4 d5:2 b4:1 a4 g4 | a4:2 b4:1 c5 b4:2 a4:1 g4 f#4 | g4:9",
      kanun: `${hafif} | ${hafif} | ${hafif} | =:9`,
      zemin: "=",
      ud: `${bas} | ${bas} | ${bas} | R:9`,
      darbuka: `${olcu} | ${olcu} | ${olcu} | D:9`,
    },
  ],
};
