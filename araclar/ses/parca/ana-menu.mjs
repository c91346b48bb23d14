// The start: a hero's theme. Horns call, strings take it over, a quiet middle remembers home, and all return in major.
const SANCAK = "Dm | F | F C | Bb | Dm Bb | F | Gm | Asus4 A";
const SON = "Dm | F | F C | Bb | Dm Bb | F | Gm A | D";
const YUVA = "Bb | F | Gm | Dm | Bb | C | F | A";

const ezgi = `d4:1 a4:1.5 g4:.5 a4:1 | c5:1.5 bb4:.5 a4:2, | f4:1 c5:1.5 bb4:.5 c5:1 | d5:3 -:1 |
  d5:1 f5:1.5 e5:.5 d5:1 | c5:1.5 d5:.5 a4:2, | bb4:1 a4:.5 g4 f4:1 g4 | a4:3.5, -:.5`;
const zafer = `d5:1 a5:1.5 g5:.5 a5:1 | c6:1.5 bb5:.5 a5:2, | f5:1 c6:1.5 bb5:.5 c6:1 | d6:3 -:1 |
  d6:1 c6:.5 a5 bb5:1 d6 | c6:1.5 a5:.5 f5:2, | bb5:1 a5:.5 g5 a5:1 c#6 | d6:3.5, -:.5`;
const karsi = `f4:2 d4 | f4:3 g4:1 | a4:2 g4 | f4:1 g4 f4 d4 | a4:2 bb4 | a4:2 c5 | bb4:2 d4 | d4:2 c#4`;
const karsiSon = `f4:2 d4 | f4:3 g4:1 | a4:2 g4 | f4:1 g4 f4 d4 | a4:2 bb4 | a4:2 c5 | bb4:2 a4 | f#4:4`;
const yuva = `d5:2 f5:1 d5 | c5:3 a4:1 | bb4:1.5 c5:.5 d5:1 bb4 | a4:3.5, -:.5 | d5:1.5 e5:.5 f5:1 d5 | e5:1.5 f5:.5 g5:1 e5 | f5:2* c5:1 a4 | a4:3.5, -:.5`;

const at = "R:1 R:.5 R V:1 R:.5 V";
const davul = "D:1.5 t:.5 D:1 t:.5 t. | D:1.5 t:.5 D:1 t | D:1.5 t:.5 D:1 t:.5 t. | D:1 t:.5 t. D t D t";
const kirik = "0:.5 2 3 4 5 4 3 2";

export default {
  hiz: 94,
  olcu: 4,
  makam: "d nihavent",
  vurgu: [0, 2],
  oda: { sure: 2.8, koyu: 6100 },
  kuyruk: 4,
  calgi: {
    korno: { ses: -1, yer: -0.2, oda: 0.45 },
    yayli: { ses: -1, yer: 0.1, oda: 0.4 },
    ney: { ses: 0, yer: 0.15, oda: 0.5 },
    saz: { ses: -6, yer: 0.4, oda: 0.25 },
    zemin: { ses: -9, oda: 0.45, taban: "a3" },
    arp: { ses: -7, yer: 0.3, oda: 0.4, taban: "d4" },
    cello: { ses: -6, yer: 0.15, oda: 0.3, taban: "d2" },
    davul: { ses: -6, yer: -0.1, oda: 0.3 },
    kos: { ses: -9, yer: 0.2, oda: 0.35 },
  },
  bolum: [
    {
      akor: "Dm | Dm | Bb | C",
      guc: [0.62, 0.72],
      korno: "-:4 | d4:1 a4:3, | -:1 d4 bb4:2, | g4:1 c5:3,",
      zemin: "=",
      arp: kirik,
      kos: "D:4 | D:4 | D:4 | D:2 D:.5 D D D",
    },
    { akor: SANCAK, guc: 0.72, korno: ezgi, zemin: "=", cello: at, davul, kos: "D:4 | -:4" },
    { akor: SANCAK, guc: [0.75, 0.85], yayli: ezgi, korno: karsi, saz: ezgi, zemin: "=", arp: kirik, cello: at, davul },
    { akor: YUVA, guc: [0.6, 0.68], ney: yuva, zemin: "=", arp: kirik, cello: "R:4" },
    {
      akor: "Gm | Bb | C | A",
      guc: [0.55, 0.85],
      yayli: "g4:1 bb4 d5:2 | f5:1 d5 bb4:2 | g4:1 c5 e5 g5 | a5:2 e5:1 c#5",
      zemin: "=",
      arp: kirik,
      cello: "R:.5",
      kos: "-:4 | -:4 | D:1 D D D | A:.5 A A A A A A A",
    },
    {
      akor: SON,
      guc: [0.8, 0.88],
      yayli: zafer,
      korno: ezgi.replace("bb4:1 a4:.5 g4 f4:1 g4 | a4:3.5", "bb4:1 a4:.5 g4 a4:1 e4 | f#4:3.5"),
      saz: karsiSon,
      zemin: "=",
      arp: kirik,
      cello: at,
      davul,
      kos: "D:4 | -:4",
    },
    {
      akor: "Bb | C | D | D",
      guc: [0.8, 0.7],
      hiz: [1, 0.8],
      korno: "d4:1 bb4:3, | e4:1 c5:3, | d4:1 a4:3 | _:4",
      yayli: "f5:3 d5:1 | g5:3 e5:1 | f#5:4 | _",
      zemin: "=",
      arp: `${kirik} | ${kirik} | ${kirik} | =:4`,
      cello: "R:4 | R | R | _",
      kos: "D:4 | D:2 D:.5 D D D | D:4 | -",
      davul: "D:4 | D | D | -",
    },
  ],
};
