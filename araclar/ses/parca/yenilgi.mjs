// Defeat: a lament for fiddle over low strings; one drum, far away.
export default {
  hiz: 66,
  olcu: 4,
  makam: "d nihavent",
  oda: { sure: 3.4, koyu: 4100 },
  kuyruk: 3.5,
  calgi: {
    kemence: { ses: 0, yer: 0.1, oda: 0.55 },
    ney: { ses: -3, yer: -0.25, oda: 0.6 },
    zemin: { ses: -5, oda: 0.5, taban: "f3" },
    yayli: { ses: -7, yer: -0.1, oda: 0.4 },
    koro: { ses: -11, oda: 0.6, taban: "d3" },
    davul: { ses: -11, yer: -0.1, oda: 0.6 },
  },
  bolum: [
    {
      akor: "Dm | Gm | Bb A | Dm",
      guc: [0.6, 0.75],
      kemence: "a4:2.5 bb4:.5 a4 g4 | bb4:2* a4:1 g4, | f4:1 d4 e4:1.5 f4:.5 | d4:3, -:1",
      yayli: "d3:4 | g3 | bb3:2 a3 | d3:4",
      zemin: "=",
      davul: "D:3 D:1. | D:4",
    },
    {
      akor: "Bb | Gm A | Dm A | Dm",
      guc: [0.75, 0.5],
      hiz: [1, 0.88],
      kemence: "d5:2* c5:1 bb4 | bb4:1.5 a4:.5 g4:1 c#5 | d5:1.5 a4:.5 e4:2 | d4:4",
      ney: "f5:3 d5:1 | d5:2 e5, | f5:2 e5 | a4:4",
      yayli: "bb3:4 | g3:2 a3 | d3:2 a3 | d3:4",
      koro: "=",
      zemin: "=",
      davul: "D:3 D:1. | D:4 | D:3 D:1. | D:4",
    },
  ],
};
