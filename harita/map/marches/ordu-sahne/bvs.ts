// The siege scene as all others know it, and what stands in its place while none is open.
import { birlikBoy, DONUS_BAS, DURAK, type Kom, olcek, type SahneKaydi, yaricap } from "./an";

export interface Bvs {
  /** False while pictures are missing, and for good after a failure. */
  hazir: boolean;
  /** True when it has drawn the siege: the map adds the commander, at `kom`. */
  ciz(k: SahneKaydi): boolean;
  kom: Kom | null;
  /** No siege is in view any more. */
  dur(): void;
  gizle(): void;
  /** Gives back what it holds. */
  kapat(): void;
  /** To look closer: another speed, other sizes. */
  agir(f: number): void;
  olcek(n: number): void;
  yaricap: typeof yaricap;
  birlikBoy: typeof birlikBoy;
  DURAK: number;
  DONUS_BAS: number;
}

/** Scene seconds a second. */
export const AYAR = { hiz: 0.5 };
/** What holds for every scene, also for the next one. */
export const AYARLAR = {
  agir(f: number): void {
    AYAR.hiz = f;
  },
  ...{ olcek, yaricap, birlikBoy, DURAK, DONUS_BAS },
};
const bos = (): void => {};
export const KAPALI: Bvs = { hazir: false, kom: null, ciz: () => false, dur: bos, gizle: bos, kapat: bos, ...AYARLAR };
