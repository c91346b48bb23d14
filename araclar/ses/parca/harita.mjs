// The wide map: a calm walk over the high plain. Ney and saz share one tune, the strings open the view in the middle.
const YOL = "Dm | C | Dm | Am | F | C | G | Dm";
const UFUK = "F | C/E | Dm | Am | Bb | F | G | Asus4 A";

const ezgi = `a4:3 d5:1 | e5:2 d5:1 c5 | d5:1.5 c5:.5 a4:2, | -:1 a4 c5 d5 |
  f5:2* e5:1 d5 | e5:1.5 d5:.5 c5:1 g4, | b4:1 c5:.5 b4 a4:1 g4 | a4:3.5, -:.5`;
const suslu = `a4:2.5 c5:.5 d5 e5 | e5:1.5* f5:.5 e5 d5 c5:1 | d5:1 e5:.5 d5 c5:1 a4, | -:.5 g4 a4 c5 d5:1 e5 |
  f5:1.5* g5:.5 a5:1 g5 | e5:1.5 f5:.5 e5 d5 c5:1, | b4:1 d5:.5 c5 b4:1 a4:.5 g4 | a4:3.5, -:.5`;
const donus = `a4:3 d5:1 | e5:2* d5:1 c5 | d5:1.5 e5:.5 f5:1 a5, | g5:1 f5:.5 e5 d5:1 e5 |
  f5:1.5 a5:.5 g5:1 f5 | e5:1.5* f5:.5 e5 d5 c5:1, | b4:1 c5:.5 d5 f5:1 e5 | d5:3.5, -:.5`;
const genis = `a4:1 c5 f5:2 | e5:1.5 d5:.5 c5:2, | d5:1 e5 f5 a5 | e5:3, c5:1 |
  f5:1.5 d5:.5 bb4:1 d5 | c5:1.5 d5:.5 f5:2, | d5:1 b4 g4 b4 | a4:4,`;
const karsi = `f4:4 | g4:2 e4 | f4:4 | e4:2 c4:1 e4 | a4:4 | g4:2 e4:2 | d4:2 g4 | f4:4`;

const kirik = "0:.5 2 3 4 5 4 3 2";
const seyrek = "0:.5 2 4 5. -:2";
const bas = "R:2.5 R:.5. V:1";
const def = `D:1.5 t:.5 D:1 t:.5 k. | D:1.5 t:.5 D:1 t:1. | D:1.5 t:.5 D:1 t:.5 k. | D:1 t:.5 k. D k. t k.`;

export default {
  hiz: 74,
  olcu: 4,
  makam: "d huseyni",
  vurgu: [0, 2],
  oda: { sure: 3, koyu: 5500 },
  kuyruk: 4,
  calgi: {
    ney: { ses: 0, yer: -0.15, oda: 0.5 },
    saz: { ses: 1, yer: 0.3, oda: 0.25 },
    kemence: { ses: -7, yer: 0.35, oda: 0.45 },
    yayli: { ses: -1, oda: 0.45 },
    zemin: { ses: -9, oda: 0.5, taban: "a3" },
    kanun: { ses: -8, yer: 0.1, oda: 0.4, taban: "a3" },
    ud: { ses: -7, yer: -0.1, oda: 0.15, taban: "a2" },
    bendir: { ses: -7, yer: -0.2, oda: 0.3 },
  },
  bolum: [
    {
      akor: "Dm | Dm | C | Dm",
      guc: [0.6, 0.65],
      zemin: "=",
      kanun: seyrek,
      saz: "-:4 | d4:.5 f4 a4:1 d5:2 | c5:.5 b4 a4 g4 e4:2 | g4:.5 a4 a4:3~",
    },
    { akor: YOL, guc: [0.6, 0.7], hiz: [1.02, 0.97], ney: ezgi, zemin: "=", kanun: seyrek, ud: "R:4" },
    {
      akor: YOL,
      guc: 0.7,
      hiz: [1.02, 0.98],
      saz: suslu,
      kemence: karsi,
      zemin: "=",
      kanun: kirik,
      ud: bas,
      bendir: def,
    },
    { akor: UFUK, guc: [0.65, 0.8], hiz: [1.02, 0.98], yayli: genis, zemin: "=", kanun: kirik, ud: bas, bendir: def },
    {
      akor: YOL,
      guc: [0.78, 0.7],
      hiz: [1.02, 0.98],
      ney: donus,
      saz: donus,
      kemence: karsi,
      zemin: "=",
      kanun: kirik,
      ud: bas,
      bendir: def,
    },
    {
      akor: "Bb | C | Dm | Dm",
      guc: [0.65, 0.5],
      hiz: [1, 0.8],
      ney: "d5:2 f5:1 d5 | e5:1.5 d5:.5 c5:2 | d5:4 | _",
      zemin: "=",
      kanun: "0:.5 2 4 5. -:2 | 0:.5 2 4 5. -:2 | 0:.5 2 4 5. -:2 | =:4",
      ud: "R:4 | R | R | R",
    },
  ],
};
