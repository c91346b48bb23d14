// Where soldiers fight who stand outside a castle, a row each: what their owner, and whoever attacks them, reads of it.
import type { SavasYeri } from "../tipler";

/** When the place was held, and when it was lost. */
type Cift = readonly [dayandi: string, dustu: string];
interface Satir {
  /** The mail's title, the report's, and how its owner tells friends of it. */
  mektup: Cift;
  rapor: Cift;
  paylas: Cift;
  /** What stands before the place's name, and what its soldiers are called. */
  yer: string;
  asker: string;
  /** What the attacker reads who has won. */
  alindi: string;
}

export const SAVAS_YERLERI: Record<SavasYeri | "kale", Satir> = {
  kale: {
    mektup: ["Destekle savunuldu", "Destek verdiğin kale düştü"],
    rapor: ["Destekle Savunuldu!", "Destek Verilen Kale Düştü!"],
    paylas: ["Destekle savundum", "Destek verdiğim kale düştü"],
    yer: "🛡 Destek verilen kale",
    asker: "Destek askeri",
    alindi: "Yağmalama Başarılı!",
  },
  maden: {
    mektup: ["Madendeki ordun dayandı", "Madendeki ordun yenildi"],
    rapor: ["Madendeki Ordu Dayandı!", "Madendeki Ordu Yenildi!"],
    paylas: ["Madendeki ordum dayandı", "Madendeki ordum yenildi"],
    yer: "⛏ Maden",
    asker: "Toplayan asker",
    alindi: "Maden Baskını Başarılı!",
  },
  ada: {
    mektup: ["Destek verdiğin ada dayandı", "Destek verdiğin ada düştü"],
    rapor: ["Ada Destekle Savunuldu!", "Destek Verilen Ada Düştü!"],
    paylas: ["Destek verdiğim ada dayandı", "Destek verdiğim ada düştü"],
    yer: "🏝️ Destek verilen ada",
    asker: "Destek askeri",
    alindi: "Ada Yağmalandı!",
  },
  kule: {
    mektup: ["Garnizonun kuleyi savundu", "Kuledeki garnizonun yenildi"],
    rapor: ["Kule Savunuldu!", "Kule Garnizonu Yenildi!"],
    paylas: ["Garnizonum kuleyi savundu", "Kuledeki garnizonum yenildi"],
    yer: "🗼 Kule",
    asker: "Garnizon",
    alindi: "Kule Kuşatıldı!",
  },
  kusatma: {
    mektup: ["Kuşatman dayandı", "Kuşatman kırıldı"],
    rapor: ["Kuşatma Sürüyor!", "Kuşatma Kırıldı!"],
    paylas: ["Kuşatmam dayandı", "Kuşatmam kırıldı"],
    yer: "🗼 Kuşatılan kule",
    asker: "Kuşatan asker",
    alindi: "Kuşatma Kırıldı!",
  },
};
