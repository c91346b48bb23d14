// Where everything stands in the courtyard: two layouts, one a screen orientation. Positions are units of the courtyard
// picture (origin top left), a spot is the bottom centre of its item, widths are per cent of the scene's width.
import { BINA_ADI } from "../../core/kural/birlikler";
import { yanMi } from "../../shell/yon";

type Yer = readonly [x: number, y: number, en: number];
export type Nokta = readonly [x: number, y: number];
export type EkBina = "destek" | "kule" | "arastirma";

interface Duzen {
  W: number;
  H: number;
  /** The courtyard picture, without its ending. */
  res: string;
  /** Size of the effects on the live canvas. */
  kat: number;
  dost: Yer;
  kom: Yer;
  kale: Yer;
  ad: Nokta;
  sur: Nokta;
  ordu: Nokta;
  /** Labels of the three farm rows. */
  sat: readonly (readonly [ad: string, x: number, y: number])[];
  cften: number;
  cf: readonly Nokta[];
  yer: Readonly<Record<keyof typeof BINA_ADI, Yer>>;
  ek: readonly (readonly [EkBina, ...Yer])[];
}

/** Three rows of four farm plots: iron, lava, silver. */
const tarlalar = (ys: readonly number[], xs: readonly number[]): Nokta[] =>
  ys.flatMap((y) => xs.map((x) => [x, y] as const));

const DUZENLER: Record<"yan" | "dik", Duzen> = {
  yan: {
    W: 1300,
    H: 732,
    res: "gorsel/kale2/yan",
    kat: 0.29,
    dost: [470, 472, 6.3],
    kom: [825, 472, 6.3],
    kale: [650, 462, 17],
    ad: [650, 212],
    sur: [650, 562],
    ordu: [232, 494],
    sat: [
      ["Demir", 932, 335],
      ["Lav", 932, 410],
      ["Gümüş", 932, 488],
    ],
    cften: 4.9,
    cf: tarlalar([350, 427, 508], [987, 1050, 1113, 1175]),
    yer: {
      koc: [142, 317, 5.6],
      at: [131, 392, 5.6],
      gergedan: [293, 317, 5.6],
      ari: [133, 468, 5.6],
      depo: [270, 246, 13],
      karinca: [304, 392, 5.6],
      tamir: [870, 246, 9.6],
    },
    ek: [
      ["destek", 477, 346, 7.6],
      ["kule", 1020, 246, 8.2],
      ["arastirma", 432, 246, 8.8],
    ],
  },
  dik: {
    W: 720,
    H: 1680,
    res: "gorsel/kale2/dik",
    kat: 0.48,
    dost: [215, 790, 11.5],
    kom: [498, 790, 11],
    kale: [360, 958, 30],
    ad: [358, 612],
    sur: [358, 1290],
    ordu: [132, 838],
    sat: [
      ["Demir", 505, 922],
      ["Lav", 505, 1001],
      ["Gümüş", 505, 1080],
    ],
    cften: 8,
    cf: tarlalar([985, 1064, 1146], [498, 555, 612, 668]),
    yer: {
      koc: [88, 947, 11.5],
      at: [78, 1029, 11.5],
      gergedan: [215, 947, 11.5],
      ari: [71, 1120, 11.5],
      depo: [82, 730, 20],
      karinca: [218, 1029, 11.5],
      tamir: [543, 660, 17],
    },
    ek: [
      ["destek", 358, 1186, 18],
      ["kule", 612, 770, 13.5],
      ["arastirma", 180, 658, 16],
    ],
  },
};

/** The layout of the present orientation. */
export const av = (): Duzen => DUZENLER[yanMi() ? "yan" : "dik"];

/** What the seven buildings of the courtyard are for; their order is the index of their elements. */
const BINA_YAZI: Record<keyof typeof BINA_ADI, string> = {
  koc: "Yakın dövüş birliği: öne geçer, darbeyi karşılar.",
  at: "Hızlı baskın birliği.",
  gergedan: "Kuşatma birimi üretir. Kale tuzaklarına karşı etkilidir.",
  ari: "Uzaktan vuran birlik.",
  depo: "Yağmada kaynağının bir kısmını korur.",
  karinca: "İşçi: kaynak toplar ve taşır.",
  tamir: "Yaralı birlikler burada iyileşir.",
};
export const BINA = (Object.keys(BINA_YAZI) as (keyof typeof BINA_ADI)[]).map((kod) => ({
  kod,
  ad: BINA_ADI[kod],
  yazi: BINA_YAZI[kod],
}));
