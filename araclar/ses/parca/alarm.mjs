// Alarm: the horn on the wall calls, every drum answers. Played for fifteen seconds.
export default {
  hiz: 118,
  olcu: 4,
  makam: "d kurdi",
  vurgu: [0, 2],
  oda: { sure: 2, koyu: 5500 },
  kuyruk: 2.5,
  calgi: {
    korno: { ses: 0, yer: -0.1, oda: 0.45 },
    davul: { ses: -5, yer: 0.1, oda: 0.3 },
    kos: { ses: -10, yer: -0.2, oda: 0.3 },
    cello: { ses: -7, oda: 0.25, taban: "d2" },
    yayli: { ses: -8, yer: 0.2, oda: 0.4 },
  },
  bolum: [
    {
      akor: "D5 | D5 | Eb | D5",
      guc: [0.8, 0.88],
      korno: "d4:.5 d4 a4:3, | d4:.5 d4 a4:1 d5:2, | eb4:.5 eb4 bb4:3, | a4:.5 a4 a4:1 d5:2,",
      davul: "D:1! t:.5 t D:1 t:.5 t",
      kos: "D:4!",
      cello: "R:.5! R. R. R.",
    },
    {
      akor: "Eb | Gm | D5",
      guc: [0.88, 0.95],
      korno: "eb4:.5 eb4 bb4:1 eb5:2, | d5:1 bb4:.5 bb4 g4:1 bb4 | a4:1 d5:3,",
      yayli: "bb4:4 | bb4 | a4",
      davul: "D:.5! t D t D! t t t | D:.5! t D t D! t t t | D:4!",
      kos: "D:2! D | D:1! D D D | D:4!",
      cello: "R:.5! R. R. R. R R. R. R. | R:.5! R. R. R. R R. R. R. | R:4!",
    },
  ],
};
