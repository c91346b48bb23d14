// Battle on the map: seven-eight time (2+2+3) in Hicaz, strings that gallop, horns above. Loops.
const CENK = "D | D | D | Cm | D | Gm | Cm | D";
const HUCUM = "Gm | Cm | D | Gm | Eb | Cm | D | D";

const ezgi = `a4:4 bb4:1 a4 g4 | f#4:4 g4:1 f#4 eb4 | d4:2 eb4 f#4:3 | g4:2 eb4 c4:3, |
  a4:4 c5:1 bb4 a4 | bb4:4 a4:1 g4 bb4 | g4:2 eb4 c5:1 bb4 g4 | a4:5, -:2`;
const hucum = `d5:4 bb4:1 c5 d5 | eb5:4 d5:1 c5 bb4 | d5:2 c5:1 bb4 a4:3 | bb4:4 g4:3, |
  g4:2 bb4 eb5:3 | c5:2 eb5 g5:3 | f#5:4 eb5:1 d5 c5 | d5:5, -:2`;
const saz = `d5:1 d5 eb5 d5 f#5 eb5 d5 | a4:1 a4 bb4 a4 d5 c5 a4 | d5:1 eb5 f#5 eb5 d5 c5 a4 | g4:1 g4 c5 g4 eb5 d5 c5 |
  d5:1 d5 eb5 d5 f#5 g5 a5 | bb5:1 a5 g5 a5 g5 f#5 d5 | eb5:1 d5 c5 d5 eb5 c5 g4 | a4:2 d5 d5:3`;

const kos = "R:1! R. R R. O! V. R.";
const dort = "D:1! k. t k. D t k. | D:1! k. t k. D t k. | D:1! k. t k. D t k. | D:1! k. t t D:.5 t t t k t";
const sik = "D:1! k t k D! t t | D:1! k t k D! t k | D:1! k t k D! t t | D:1! t D! t D:.5! k t k t t";

export default {
  hiz: 296,
  olcu: 7,
  makam: "d hicaz",
  vurgu: [2, 4],
  dongu: true,
  oda: { sure: 1.7, koyu: 5500 },
  calgi: {
    korno: { ses: -1, yer: -0.2, oda: 0.35 },
    yayli: { ses: -2, yer: 0.15, oda: 0.35 },
    saz: { ses: -1, yer: 0.35, oda: 0.2 },
    zemin: { ses: -11, oda: 0.4, taban: "a3" },
    cello: { ses: -5, yer: 0.1, oda: 0.2, taban: "d2" },
    davul: { ses: -5, yer: -0.1, oda: 0.25 },
    darbuka: { ses: -7, yer: 0.3, oda: 0.2 },
  },
  bolum: [
    {
      akor: "D | D | D | D",
      guc: [0.8, 0.75],
      cello: kos,
      saz: "d4:1 d4 eb4 d4 f#4 eb4 d4 | d4:1 d4 eb4 d4 g4 f#4 eb4",
      davul: "D:4! t:2 t:1",
      darbuka: dort,
      zemin: "=",
    },
    {
      akor: CENK,
      guc: 0.75,
      korno: ezgi,
      cello: kos,
      davul: "D:4! D:2 t:1 | D:4! D:2 t:1 | D:4! D:2 t:1 | D:2! t D:1 D t",
      darbuka: dort,
    },
    {
      akor: CENK,
      guc: [0.75, 0.85],
      saz,
      korno: "d4:7. | _ | d4. | c4. | d4. | d4. | eb4. | d4.",
      cello: kos,
      davul: "D:4! D:2 t:1 | D:4! D:2 t:1 | D:4! D:2 t:1 | D:2! t D:1 D t",
      darbuka: sik,
      zemin: "=",
    },
    {
      akor: HUCUM,
      guc: [0.8, 0.95],
      yayli: hucum,
      korno: "bb3:7 | c4 | a3 | bb3 | bb3 | c4 | a3 | a3",
      cello: kos,
      davul: "D:2! t D:2! t:1",
      darbuka: sik,
      zemin: "=",
    },
    {
      akor: CENK,
      guc: 0.88,
      korno: ezgi,
      yayli: ezgi,
      saz,
      cello: kos,
      davul: "D:4! D:2 t:1 | D:4! D:2 t:1 | D:4! D:2 t:1 | D:2! t D:1 D t",
      darbuka: sik,
      zemin: "=",
    },
  ],
};
