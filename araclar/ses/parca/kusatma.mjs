// The siege: great drums before the walls, dark voices, and a fiddle that waits. Loops.
const yavas = "D:1.5! D:.5. t:1 D:.5 D. | D:1.5! D:.5. t:1 t:.5 t.";
const hizli = "D:1! D:.5. D. t:1 D:.5 D. | D:1.5! D:.5. t:1 t:.5 t.";
const SUR = "D5 | D5 | Eb | D5 | Gm | Eb | Cm | D5";

export default {
  hiz: 84,
  olcu: 4,
  makam: "d kurdi",
  vurgu: [0, 2],
  dongu: true,
  oda: { sure: 2.8, koyu: 4400 },
  calgi: {
    davul: { ses: -4, yer: -0.15, oda: 0.35 },
    kos: { ses: -8, yer: 0.2, oda: 0.4 },
    bendir: { ses: -9, yer: 0.35, oda: 0.35 },
    koro: { ses: -5, oda: 0.5, taban: "d3" },
    cello: { ses: -7, yer: 0.1, oda: 0.3, taban: "d2" },
    korno: { ses: 0, yer: -0.25, oda: 0.5 },
    kemence: { ses: 0, yer: 0.25, oda: 0.5 },
  },
  bolum: [
    {
      akor: SUR,
      guc: [0.75, 0.85],
      davul: `${yavas} | ${yavas} | ${yavas} | D:1.5! D:.5. t:1 D:.5 D. | D:1! t:.5 t D t D t`,
      kos: "D:4! | -:2 D:1 D.",
      bendir: "-:.5 k. t k. -:.5 k. t:.25 k. t k.",
      cello: "R:1 R:.5. R. R:1 V.",
      koro: "=",
      kemence:
        "-:4 | a4:3 bb4:.5 a4 | g4:2* bb4:1 g4 | a4:3.5, -:.5 | d5:3* c5:.5 bb4 | bb4:2 g4:1 eb4 | g4:2 f4:.5 eb4 c4:1 | d4:3.5, -:.5",
    },
    {
      akor: SUR,
      guc: [0.85, 0.8],
      davul: `${hizli} | ${hizli} | ${hizli} | D:1! D:.5. D. t:1 D:.5 D. | D:.5. t. D. t. D t D t`,
      kos: "D:2! D:1 D. | D:3! D:.5 D.",
      bendir: "-:.5 k. t k. -:.5 k. t:.25 k. t k.",
      cello: "R:.5 R. R. R. R R. V V.",
      koro: "=",
      korno: "d4:1 a4:3, | -:4 | eb4:1 bb4:3, | a4:3.5, -:.5 | g4:1 d5:3 | bb4:2 g4, | c4:1 g4:2 eb4:1 | d4:3.5, -:.5",
    },
  ],
};
