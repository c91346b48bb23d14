// The castle rises a level: a run on the kanun, a call, bells.
export default {
  hiz: 116,
  olcu: 4,
  makam: "d cargah",
  oda: { sure: 2.2, koyu: 6700 },
  kuyruk: 2.6,
  calgi: {
    korno: { ses: 0, yer: -0.15, oda: 0.4 },
    kanun: { ses: -4, yer: 0.2, oda: 0.4, taban: "d4" },
    yayli: { ses: -4, yer: 0.1, oda: 0.4 },
    can: { ses: -7, yer: 0.3, oda: 0.5, taban: "d5" },
    kos: { ses: -6, yer: -0.1, oda: 0.35 },
    davul: { ses: -8, yer: 0.1, oda: 0.3 },
    cello: { ses: -8, oda: 0.3, taban: "d2" },
  },
  bolum: [
    {
      akor: "D | G A | D",
      guc: [0.75, 0.95],
      hiz: [1, 0.95],
      korno: "-:1 d4:.5 f#4 a4:2 | b4:1 d5 c#5 e5 | f#5:4",
      kanun:
        "d4:.25 e4 f#4 g4 a4 b4 c#5 d5 a4:.5 d5 f#5 a5 | g5:.5 d5 b4 d5 e5 c#5 a4 c#5 | d4:.25 f#4 a4 d5 f#5 a5 d6:2.5",
      yayli: "-:2 f#4 | g4:1 b4 a4 c#5 | a4:4",
      can: "-:4 | -:4 | 3:.5 4 5 6:2.5",
      kos: "D:4 | G:2 A:.5 A A A | D:4!",
      davul: "-:4 | D:2 D:.5 D D D | D:4!",
      cello: "R:4 | R:2 R | R:4",
    },
  ],
};
