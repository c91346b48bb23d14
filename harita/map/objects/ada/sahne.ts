// How an island looks from inside: where its buildings, farms, signs and walkers stand, in per cent of its picture. Every spot
// is the middle of what stands there, at its foot.

export type Yer = readonly [sol: number, ust: number, en: number];
interface AdaSahnesi {
  res: string;
  W: number;
  H: number;
  destek: Yer;
  depo: Yer;
  kule: Yer;
  /** Signs of iron, lava and silver. */
  et: readonly (readonly [number, number])[];
  /** Farms by their number. */
  yer: readonly Yer[];
  /** Who walks: row of the walkers' sheet, from, to, seconds there and back, width. */
  yuru: readonly (readonly [number, number, number, number, number, number, number])[];
}

type Uc = readonly [number, number, number];
/** The beds of one resource: three in the row above, three smaller ones in the row below. */
const grup = (ust: Uc, alt: Uc, [y1, y2]: readonly [number, number], [en1, en2]: readonly [number, number]): Yer[] => [
  ...ust.map((x): Yer => [x, y1, en1]),
  ...alt.map((x): Yer => [x, y2, en2]),
];

const DIK_EN = [12, 8.6] as const;
const YAN_EN = [6.1, 4.5] as const;
const YAN_Y = [44.1, 59.4] as const;

export const SAHNE: Record<"dik" | "yan", AdaSahnesi> = {
  dik: {
    res: "gorsel/ada/ada-ici.webp",
    W: 1024,
    H: 1536,
    destek: [50, 20, 26],
    depo: [22.5, 21, 18],
    kule: [77.1, 20.3, 13],
    et: [
      [16.5, 32.5],
      [15.8, 48.5],
      [15, 64.8],
    ],
    yer: [
      ...grup([30.5, 50, 69.3], [31.7, 50, 68.2], [29.3, 37.8], DIK_EN),
      ...grup([30, 50, 69.5], [31.7, 50, 68.4], [45.9, 53.7], DIK_EN),
      ...grup([29.3, 50, 70.5], [31.3, 50, 68.8], [62.2, 70.3], DIK_EN),
    ],
    yuru: [
      [0, 22, 40.4, 78, 40.4, 46, 7.2],
      [1, 30, 56.4, 70, 56.4, 40, 7.4],
      [0, 30, 74.9, 68, 74.9, 38, 7.2],
      [1, 24, 24.8, 40, 24.8, 30, 7],
    ],
  },
  yan: {
    res: "gorsel/ada/ada-ici-yan.webp",
    W: 1536,
    H: 1024,
    destek: [50, 27, 22],
    depo: [24.7, 28.5, 15],
    kule: [75.2, 27, 8.5],
    et: [
      [21, 66.5],
      [50.2, 66.5],
      [79.5, 66.5],
    ],
    yer: [
      ...grup([14.3, 21.6, 29.4], [13.2, 20.9, 28.7], YAN_Y, YAN_EN),
      ...grup([42.9, 50.4, 57.9], [42.4, 50.4, 58.4], YAN_Y, YAN_EN),
      ...grup([71.5, 79, 86.3], [72.4, 80.2, 87.9], YAN_Y, YAN_EN),
    ],
    yuru: [
      [0, 20, 68.5, 46, 68.5, 40, 3.9],
      [1, 56, 68.5, 80, 68.5, 36, 4],
      [0, 36.2, 42, 36.2, 64, 34, 3.9],
      [1, 60, 36, 76, 36, 30, 3.8],
    ],
  },
};
