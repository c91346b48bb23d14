// What fingers mean: a drag, a flick, a pinch, a long press or a tap. Pure: events in, orders out. Points are window pixels.

export interface Konum {
  x: number;
  y: number;
}
export type Emir =
  /** The view has been dragged this far since the drag began; `ilk` at its first step. */
  | { is: "kaydir"; bas: Konum; son: Konum; ilk: boolean }
  /** A flick: speed in pixels a millisecond. */
  | { is: "savur"; vx: number; vy: number }
  /** A pinch: one level nearer or farther around a point. */
  | { is: "seviye"; yon: 1 | -1; orta: Konum }
  | { is: "dokun"; yer: Konum }
  /** The finger rests, moves the chosen spot, lets go. */
  | { is: "uzunBas" | "uzunOynat" | "uzunBirak"; yer: Konum };

export const UZUN_MS = 450;
/** The view follows a finger that is this much ahead: a trembling hand moves nothing. */
const IP = 3.5;
const CIMDIK_AC = 1.3;
const CIMDIK_KAPA = 0.77;
const TAZE_MS = 90;
const SAVUR_EN_AZ = 0.3;
const SAVUR_EN_COK = 1.2;

/** Device pixels that a finger may tremble before it drags. */
const esik = (dpr: number): number => Math.max(16, 12 * dpr);

interface Surukleme {
  bas: Konum;
  /** The point that the view follows, once the drag has begun. */
  iz?: Konum;
}

export class Dokunus {
  private readonly parmak = new Map<number, Konum>();
  private surukle: Surukleme | null = null;
  private cimdik: { u: number; atladi: boolean } | null = null;
  /** The finger has dragged: its end is no tap. */
  kaydi = false;
  private uzun = false;
  private hiz: { x: number; y: number; t: number; v?: [number, number] } | null = null;

  constructor(private readonly dpr: () => number) {}

  get sayi(): number {
    return this.parmak.size;
  }
  get tek(): boolean {
    return this.parmak.size === 1 && !!this.surukle;
  }
  /** May this still become a long press? */
  get bekliyor(): boolean {
    return this.tek && !this.kaydi && !this.uzun;
  }
  var(id: number): boolean {
    return this.parmak.has(id);
  }
  temizle(): void {
    this.parmak.clear();
    this.surukle = this.cimdik = this.hiz = null;
    this.kaydi = this.uzun = false;
  }

  bas(id: number, yer: Konum, birincil: boolean): void {
    // Events can get lost: the first finger of a new touch finds nobody else on the screen.
    if (birincil) this.temizle();
    this.hiz = null;
    this.parmak.set(id, yer);
    if (this.parmak.size === 1) {
      this.surukle = { bas: yer };
      this.kaydi = false;
    } else {
      this.cimdik = { u: this.aralik() || 1, atladi: false };
      this.surukle = null;
      this.kaydi = true;
    }
  }
  private aralik(): number {
    const [a, b] = [...this.parmak.values()];
    return Math.hypot(a!.x - b!.x, a!.y - b!.y);
  }

  /** The finger has rested long enough. */
  uzunBasildi(): Emir | null {
    if (!this.bekliyor) return null;
    this.uzun = true;
    return { is: "uzunBas", yer: this.surukle!.bas };
  }

  oynat(id: number, yer: Konum, t: number): Emir | null {
    if (!this.parmak.has(id)) return null;
    this.parmak.set(id, yer);
    if (this.cimdik && this.parmak.size >= 2) return this.cimdikle();
    if (this.uzun) return { is: "uzunOynat", yer };
    const s = this.surukle;
    if (!s) return null;
    if (!this.kaydi) {
      if ((Math.abs(yer.x - s.bas.x) + Math.abs(yer.y - s.bas.y)) * this.dpr() <= esik(this.dpr())) return null;
      this.kaydi = true;
      this.surukle = { bas: yer }; // from here on, so that the view doesn't jump by the threshold
      return null;
    }
    this.olc(yer, t);
    const ilk = !s.iz;
    const iz = s.iz ?? s.bas;
    const u = Math.hypot(yer.x - iz.x, yer.y - iz.y);
    if (u <= IP) return null;
    s.iz = { x: yer.x - ((yer.x - iz.x) / u) * IP, y: yer.y - ((yer.y - iz.y) / u) * IP };
    return { is: "kaydir", bas: s.bas, son: s.iz, ilk };
  }
  private cimdikle(): Emir | null {
    const oran = this.aralik() / this.cimdik!.u;
    if (this.cimdik!.atladi || (oran <= CIMDIK_AC && oran >= CIMDIK_KAPA)) return null;
    this.cimdik!.atladi = true;
    const [a, b] = [...this.parmak.values()];
    return { is: "seviye", yon: oran > 1 ? 1 : -1, orta: { x: (a!.x + b!.x) / 2, y: (a!.y + b!.y) / 2 } };
  }
  private olc({ x, y }: Konum, t: number): void {
    const h = this.hiz;
    let v = h?.v;
    if (h && t > h.t) {
      const yeni: [number, number] = [(x - h.x) / (t - h.t), (y - h.y) / (t - h.t)];
      v = v ? [(v[0] + yeni[0]) / 2, (v[1] + yeni[1]) / 2] : yeni;
    }
    this.hiz = { x, y, t, v };
  }

  /** `kalkti` is false when the platform took the finger away: that is never a tap. */
  birak(id: number, yer: Konum, t: number, kalkti: boolean): Emir | null {
    if (!this.parmak.has(id)) return null;
    const { tek } = this;
    this.parmak.delete(id);
    if (this.parmak.size < 2) this.cimdik = null;
    const { hiz } = this;
    this.hiz = null;
    if (this.uzun) {
      this.temizle();
      return { is: "uzunBirak", yer };
    }
    if (this.parmak.size === 1) {
      // What is left of a pinch pans, and opens nothing when it goes.
      this.surukle = { bas: [...this.parmak.values()][0]! };
      this.kaydi = true;
      return null;
    }
    this.surukle = null;
    if (!tek) return null;
    if (!this.kaydi) return kalkti ? { is: "dokun", yer } : null;
    const [vx, vy] = hiz?.v ?? [0, 0];
    const v = Math.hypot(vx, vy);
    if (!hiz || t - hiz.t >= TAZE_MS || v <= SAVUR_EN_AZ) return null;
    const k = 0.5 * Math.min(1, SAVUR_EN_COK / (0.5 * v));
    return { is: "savur", vx: vx * k, vy: vy * k };
  }
}

const TEKER_MS = 450;
/**
 * One level a turn of the wheel, at most one in 450 ms. A touchpad goes on for a second after the fingers have left it, ever
 * weaker: that tail is no new wish.
 */
export class Teker {
  private son = Number.NEGATIVE_INFINITY;
  private olay = { t: Number.NEGATIVE_INFINITY, dy: 0 };
  cevir(dy: number, t: number): 1 | -1 | 0 {
    const { olay } = this;
    this.olay = { t, dy };
    const kuyruk = t - olay.t < 120 && Math.sign(dy) === Math.sign(olay.dy) && Math.abs(dy) < Math.abs(olay.dy);
    if (!dy || t - this.son < TEKER_MS || kuyruk) return 0;
    this.son = t;
    return dy < 0 ? 1 : -1;
  }
}
