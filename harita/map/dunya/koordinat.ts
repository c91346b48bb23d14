// Where a point of the world stands on the screen, and back. Pure: a view is a camera, a surface and a camera mode.
//
// The world is measured in kilometres, x to the east, y to the south. The server counts from the corner of the home box, and
// players read that number with an offset (`BV.koorGos`). Screen points are device pixels of the map's surface.

export type Nokta = [x: number, y: number];
export interface Kutu {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}
/** The world point in the middle of the view, and its zoom in device pixels a kilometre. */
export interface Kamera {
  x: number;
  y: number;
  z: number;
}

const KM = 111.32;
const COS = Math.cos((39 * Math.PI) / 180);
export const proj = (boylam: number, enlem: number): Nokta => [boylam * COS * KM, -enlem * KM];
export const projGeri = ([x, y]: Nokta): [boylam: number, enlem: number] => [x / COS / KM, -y / KM];

export const DUNYA: Readonly<Kutu> = { x0: -9591, y0: -8307, x1: 12849, y1: 3405 };
/** The box around the home country whose corner is the server's zero. */
export const HS: Readonly<Kutu> = (() => {
  const [x0, y1] = proj(24.6, 33.5);
  const [x1, y0] = proj(44.9, 43.7);
  const f = 0.98 * Math.min(2400 / (x1 - x0), 1500 / (y1 - y0));
  const [ox, oy, en, boy] = [(x0 + x1) / 2, (y0 + y1) / 2, 1200 / f, 750 / f];
  return { x0: ox - en, y0: oy - boy, x1: ox + en, y1: oy + boy };
})();
export const kutudaMi = (k: Readonly<Kutu>, x: number, y: number): boolean =>
  x > k.x0 && x < k.x1 && y > k.y0 && y < k.y1;
/** The server's whole numbers of a world point. */
export const koor = ([x, y]: Nokta): Nokta => [Math.round(x - HS.x0), Math.round(y - HS.y0)];
export const koorDunya = (x: number, y: number): Nokta => [x + HS.x0, y + HS.y0];

/** No two castles stand nearer than this, to the side and up or down, in km. */
export const KALE_ARA: Readonly<Nokta> = [7.5, 14];
export const kaleYakin = ([x, y]: Nokta, [a, b]: Nokta): boolean =>
  ((x - a) / KALE_ARA[0]) ** 2 + ((y - b) / KALE_ARA[1]) ** 2 < 1;

/**
 * Towers are high, and most players see the land from low above it: a finger finds no castle that stands closer behind one than
 * this, to the side and to the north, in km.
 */
export const KULE_ARDI: Readonly<Nokta> = [3, 28];
/** Does the tower leave no room for a castle here? */
export const kuleYakin = ([x, y]: Nokta, kule: Nokta): boolean =>
  kaleYakin([x, y], kule) || (Math.abs(x - kule[0]) < KULE_ARDI[0] && y < kule[1] && kule[1] - y < KULE_ARDI[1]);

/** Zooms of many rules are written as multiples of this. */
export const HARITA_YAKIN = 6;
/** Zoom a pixel ratio from which castles and everything around them stand on the map. */
export const GORUNME = 7.2;
/** Below this one, castles are drawn small, with names instead of plates. */
const UZAK_ESIK = 12;
/** The share of the view that may show open space above and below the world. */
const DENIZ_UST = 0.17;
const DENIZ_ALT = 0.15;

export interface KameraModu {
  /** How flat the ground lies: a kilometre to the south is this much shorter on the screen. */
  egik: number;
  /** The perspective's strength, 0 for none. */
  h: number;
  /** The row of the camera's point, as a share of the height. */
  orta: number;
}
export const KAMERA_MODU = {
  normal: { egik: 0.6, h: 0, orta: 0.5 },
  egik: { egik: 0.34, h: 0, orta: 0.5 },
  "3b": { egik: 0.55, h: 0.2, orta: 1 / 1.8 },
} satisfies Record<string, KameraModu>;

/** Perspective: where a row of the flat picture goes, back, and how wide it gets there. Rows are shares of the height. */
export const camF = (v: number, h: number): number => ((1 - h) * v) / (1 - h * v);
const camFI = (u: number, h: number): number => u / (1 - h + h * u);
export const camS = (v: number, h: number): number => 1 / (1 - h * v);
const camFT = (v: number, h: number): number => (1 - h) / (1 - h * v) ** 2;

export class Gorus {
  constructor(
    readonly kam: Kamera,
    readonly W: number,
    readonly H: number,
    /** Surface pixels a window pixel. */
    readonly dpr: number,
    readonly mod: KameraModu,
    /** Without perspective: the ground is painted flat and bent afterwards. */
    readonly duz: boolean = mod.h === 0,
  ) {}

  /** The view of one ground tile. */
  static karo(kam: Kamera, boy: number, dpr: number, mod: KameraModu): Gorus {
    return new Gorus(kam, boy, boy, dpr, { ...mod, orta: 0.5 }, true);
  }
  duzlestir(): Gorus {
    return this.duz ? this : new Gorus(this.kam, this.W, this.H, this.dpr, this.mod, true);
  }
  /** The same view with its world on whole pixels (every `adim`-th), so that a moved picture equals one painted there. */
  oturt(adim: number): Gorus {
    if (!this.duz) return this;
    const { x, y, z } = this.kam;
    const orta = this.H * this.mod.orta;
    const ze = z * this.mod.egik;
    const kam = {
      x: (this.W / 2 - adim * Math.round((this.W / 2 - x * z) / adim)) / z,
      y: (orta - adim * Math.round((orta - y * ze) / adim)) / ze,
      z,
    };
    return new Gorus(kam, this.W, this.H, this.dpr, this.mod, true);
  }
  /** The pixel on which the world's zero stands. */
  sifir(): Nokta {
    const { x, y, z } = this.kam;
    return [this.W / 2 - x * z, this.H * this.mod.orta - y * z * this.mod.egik];
  }

  private duzEkran(x: number, y: number): Nokta {
    const { kam, mod } = this;
    return [(x - kam.x) * kam.z + this.W / 2, (y - kam.y) * kam.z * mod.egik + this.H * mod.orta];
  }
  private dunyaDuz(sx: number, sy: number): Nokta {
    const { kam, mod } = this;
    return [(sx - this.W / 2) / kam.z + kam.x, (sy - this.H * mod.orta) / (kam.z * mod.egik) + kam.y];
  }
  /** A screen point as it would stand without perspective. */
  ekranDuz(sx: number, sy: number): Nokta {
    if (this.duz) return [sx, sy];
    const u = camFI(sy / this.H, this.mod.h);
    return [this.W / 2 + (sx - this.W / 2) / camS(u, this.mod.h), u * this.H];
  }
  ekran([x, y]: Readonly<Nokta>): Nokta {
    const p = this.duzEkran(x, y);
    if (this.duz) return p;
    const v = p[1] / this.H;
    return [this.W / 2 + (p[0] - this.W / 2) * camS(v, this.mod.h), this.H * camF(v, this.mod.h)];
  }
  dunya(sx: number, sy: number): Nokta {
    return this.dunyaDuz(...this.ekranDuz(sx, sy));
  }
  /** The screen point on whole pixels, for pictures that must meet the ground's. */
  zeminEkran(p: Readonly<Nokta>): Nokta {
    const e = this.ekran(p);
    if (!this.duz) return e;
    const [ox, oy] = this.sifir();
    return [Math.round(e[0] + Math.round(ox) - ox), Math.round(e[1] + Math.round(oy) - oy)];
  }
  /** How many device pixels long a way of the world is at the camera's row. */
  ekranUzak(dx: number, dy: number): number {
    const { h, orta, egik } = this.mod;
    const [s, f] = this.duz ? [1, 1] : [camS(orta, h), camFT(orta, h)];
    return Math.hypot(dx * this.kam.z * s, dy * this.kam.z * egik * f);
  }
  /** The box of the world that a part of the surface shows; the whole surface when none is named. */
  kutu(x0 = 0, y0 = 0, x1 = this.W, y1 = this.H): Kutu {
    const koseler = [this.dunya(x0, y0), this.dunya(x1, y0), this.dunya(x0, y1), this.dunya(x1, y1)];
    const xler = koseler.map((k) => k[0]);
    const yler = koseler.map((k) => k[1]);
    return { x0: Math.min(...xler), y0: Math.min(...yler), x1: Math.max(...xler), y1: Math.max(...yler) };
  }

  /** Zoom a pixel ratio: what the thresholds of the map are compared with. */
  get zd(): number {
    return this.kam.z / this.dpr;
  }
  /** The zoom at which the whole world fills the surface. */
  zDol(): number {
    const { x0, y0, x1, y1 } = DUNYA;
    return Math.max(this.W / (x1 - x0), (this.H * (1 - DENIZ_UST - DENIZ_ALT)) / ((y1 - y0) * this.mod.egik));
  }
  /** The four zoom levels: the world, very far, far, near. */
  seviyeZ(): [dunya: number, cokUzak: number, uzak: number, yakin: number] {
    return [this.zDol(), 3.84 * this.dpr, 7.68 * this.dpr, 19.2 * this.dpr];
  }
  ayniZ(z: number): boolean {
    return Math.abs(z / this.kam.z - 1) < 0.004;
  }
  /** Does the camera stand on one of the levels? Only there is the ground painted in tiles. */
  seviyede(): boolean {
    return this.seviyeZ().some((z) => this.ayniZ(z));
  }
  /** The nearest level that the zoom has reached. */
  seviyeNe(): 0 | 1 | 2 | 3 {
    if (this.dunyaMi()) return 0;
    const z = this.seviyeZ();
    return this.kam.z >= z[3] * 0.996 ? 3 : this.kam.z >= z[2] * 0.996 ? 2 : this.kam.z >= z[1] * 0.996 ? 1 : 0;
  }
  dunyaMi(): boolean {
    return this.zd < Math.min(0.9, Math.max(0.6, (1.25 * this.zDol()) / this.dpr));
  }
  uzakMod(): boolean {
    return this.zd < UZAK_ESIK && !this.dunyaMi();
  }
  uzakGorunum(): boolean {
    return this.zd < GORUNME;
  }
  canavarGizli(): boolean {
    return this.zd < 0.8 * 7.68 || this.dunyaMi();
  }
  /** What the size of a map object is multiplied with; small screens of far views have a floor of their own. */
  olcek(taban = 1 / 12): number {
    return this.dpr * Math.min(5, Math.max(taban, this.zd * 0.025));
  }
}

/** Keeps the camera over the world; called after every move of it. */
export function sinirla(g: Gorus): void {
  const { kam, W, H, mod } = g;
  if (!W || !H) return;
  kam.z = Math.max(kam.z, g.zDol());
  const yari = W / (2 * kam.z);
  kam.x =
    yari >= (DUNYA.x1 - DUNYA.x0) / 2
      ? (DUNYA.x0 + DUNYA.x1) / 2
      : Math.min(DUNYA.x1 - yari, Math.max(DUNYA.x0 + yari, kam.x));
  const boy = H / (kam.z * mod.egik);
  const enAz = DUNYA.y0 + boy * (mod.orta - DENIZ_UST);
  const enCok = DUNYA.y1 - boy * (1 - mod.orta - DENIZ_ALT);
  kam.y = enAz >= enCok ? (enAz + enCok) / 2 : Math.min(enCok, Math.max(enAz, kam.y));
}
