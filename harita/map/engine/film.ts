// What moves on the map: all frames of a figure lie in one sheet, which is shipped in four sizes. The one in which it is drawn is
// loaded when it is first seen, and let go when nobody has drawn it for a while; nothing is cut or scaled here.

import { gorunumTam } from "../../shell/gorunum";
import type { Nokta } from "../dunya/koordinat";
import { sonBoyama } from "./canli";
import { boyacida, boyacidanAl, boyaciyaVer } from "./canli-boyaci";
import type { Kalem, UzakResim } from "./kalem";
import { kareIste } from "./kare";
import { resimAl } from "./resim-al";
import type { Resim } from "./yuzey";

/** A frame, as a part of its sheet. */
export interface FilmKaresi<R = Resim | UzakResim> {
  resim: R;
  x: number;
  y: number;
  w: number;
  h: number;
}
const SUTUN = 8;
/** Each size is half as large as the one before. */
const KADEME = 4;
const EN_KUCUK = KADEME - 1;

const dosya = (ad: string, kademe: number) => `gorsel/film/${ad}-${kademe}.webp`;
/** The first frame as a background that fills a square. Until a large size has come, a smaller one behind it is seen. */
export const ilkKareZemini = (ad: string, kademeler: readonly number[]): string =>
  kademeler.map((k) => `url(${dosya(ad, k)}) 0 0 / ${100 * SUTUN}%`).join();

let ilkGorunum: boolean | undefined;
/** Until all that stands in view has come, the smallest size has to do. */
function kucukYeter(): boolean {
  if (ilkGorunum === undefined) {
    ilkGorunum = true;
    void gorunumTam().then(() => {
      ilkGorunum = false;
      kareIste();
    });
  }
  return ilkGorunum;
}

/** Nobody has drawn it for so long: it is let go. */
const BIRAK_MS = 25_000;
const BAK_MS = 5000;
/** What hardly moves is painted from a record for a second: what was drawn so shortly before the last painting is in view. */
const GORUNEN_MS = 2000;

/** Where the sheets of a film are kept: with whoever draws them. */
interface Yer<R> {
  al(yol: string): Promise<R | undefined>;
  birak(resim: R): void;
  /** It may have got lost on the way. */
  var(resim: R): boolean;
}
const BOYACIDA: Yer<Resim | UzakResim> = {
  al: (yol) => resimAl(yol, undefined, boyaciyaVer),
  birak: boyacidanAl,
  var: boyacida,
};
const SAYFADA: Yer<Resim> = {
  al: (yol) => resimAl(yol),
  birak: (resim) => "close" in resim && resim.close(),
  var: () => true,
};

interface Sayfa<R> {
  resim: R;
  kareler: FilmKaresi<R>[];
  /** When one of them was drawn last. */
  an: number;
}
const raflar: Pick<Raf<Resim>, "birak" | "bosalt">[] = [];
/** The sheets of one film in one place. */
class Raf<R extends Resim | UzakResim> {
  /** By size: undefined before anybody wanted it, null on its way and where it failed. */
  private sayfalar: (Sayfa<R> | null | undefined)[] = [];
  constructor(
    private readonly ad: string,
    private readonly boy: number,
    private readonly yer: Yer<R>,
  ) {}

  async yukle(kademe: number): Promise<void> {
    const { sayfalar } = this;
    if (sayfalar[kademe] !== undefined) return;
    if (!raflar.length) setInterval(() => filmleriBirak(BIRAK_MS), BAK_MS);
    if (!raflar.includes(this)) raflar.push(this);
    sayfalar[kademe] = null;
    const resim = await this.yer.al(dosya(this.ad, kademe));
    if (!resim) return;
    if (sayfalar !== this.sayfalar) return this.yer.birak(resim);
    const [w, h] = [resim.width / SUTUN, this.boy / 2 ** kademe];
    const kareler = Array.from({ length: SUTUN * Math.round(resim.height / h) }, (_, k) => ({
      resim,
      x: (k % SUTUN) * w,
      y: Math.floor(k / SUTUN) * h,
      w,
      h,
    }));
    sayfalar[kademe] = { resim, kareler, an: performance.now() };
    kareIste();
  }
  kare(no: number, kademe: number): FilmKaresi<R> | undefined {
    if (this.sayfalar.some((s) => s && !this.yer.var(s.resim))) this.sayfalar = [];
    if (this.sayfalar[kademe] === undefined) void this.yukle(kademe);
    const sayfa = this.sayfalar[kademe] ?? this.sayfalar.find(Boolean);
    if (sayfa) sayfa.an = performance.now();
    return sayfa?.kareler[no];
  }
  /** The sizes that are in view. */
  gorunen(): number[] {
    return [...this.sayfalar.keys()].filter((k) => sonBoyama() - (this.sayfalar[k]?.an ?? -Infinity) < GORUNEN_MS);
  }
  /** Lets go what is out of view and was not drawn for so long. The smallest stays, to be shown at once when it is seen again. */
  birak(ms: number): void {
    const gorunen = this.gorunen();
    for (const [kademe, sayfa] of this.sayfalar.entries()) {
      if (!sayfa || kademe === EN_KUCUK || gorunen.includes(kademe) || performance.now() - sayfa.an < ms) continue;
      const kucuk = this.sayfalar[EN_KUCUK];
      if (kucuk === undefined) void this.yukle(EN_KUCUK).then(() => this.birak(ms));
      if (!kucuk) return;
      this.sayfalar[kademe] = undefined;
      this.yer.birak(sayfa.resim);
    }
  }
  /** Lets all go. Who calls what is returned has again what was in view, or on its way. */
  bosalt(): () => Promise<unknown> {
    const gorunen = [...this.gorunen(), ...[...this.sayfalar.keys()].filter((k) => this.sayfalar[k] === null)];
    const vardi = this.sayfalar.some(Boolean);
    for (const sayfa of this.sayfalar) if (sayfa) this.yer.birak(sayfa.resim);
    this.sayfalar = [];
    return async () => {
      await Promise.all(gorunen.map((kademe) => this.yukle(kademe)));
      if (vardi) void this.yukle(EN_KUCUK); // out of view: to be shown at once when it is seen again
    };
  }
}
function filmleriBirak(ms: number): void {
  for (const raf of raflar) raf.birak(ms);
}
/** Lets go also what is in view. Whoever calls what is returned has that again. */
export function filmleriBosalt(): () => Promise<unknown> {
  const geri = raflar.map((raf) => raf.bosalt());
  return () => Promise.all(geri.map((al) => al()));
}

export class Film {
  private readonly boyacida: Raf<Resim | UzakResim>;
  private readonly sahnede: Raf<Resim>;
  /** `boy`: height of a frame in the largest size. */
  constructor(
    ad: string,
    private readonly boy: number,
  ) {
    this.boyacida = new Raf(ad, boy, BOYACIDA);
    this.sahnede = new Raf(ad, boy, SAYFADA);
  }

  private kademe(boy: number): number {
    return kucukYeter() ? EN_KUCUK : Math.max(0, Math.min(EN_KUCUK, Math.floor(Math.log2(this.boy / boy))));
  }
  /** A frame for this height on the surface; in another size as long as the right one is missing. */
  kare(no: number, boy: number): FilmKaresi | undefined {
    return this.boyacida.kare(no, this.kademe(boy));
  }
  /** The same for a scene that the page draws by itself: it has sheets of its own. */
  sahneKaresi(no: number, boy: number): FilmKaresi<Resim> | undefined {
    return this.sahnede.kare(no, this.kademe(boy));
  }
  /** Such a scene is near: it gets what is in view now. */
  sahneyeIste(): void {
    for (const kademe of [EN_KUCUK, ...this.boyacida.gorunen()]) this.sahnede.kare(0, kademe);
  }
  /** Gives back the memory of what is out of view; it loads again when it is next seen. */
  birak(): void {
    this.boyacida.birak(0);
  }
}

/** Draws a frame with its lower edge's middle on a point, mirrored with `ters`. */
export function kareBas(
  g: Kalem,
  { resim, x, y, w, h }: FilmKaresi,
  boy: number,
  [ax, ay]: Readonly<Nokta>,
  ters = false,
): void {
  const en = (boy * w) / h;
  if (ters) g.scale(-1, 1);
  g.drawImage(resim, x, y, w, h, (ters ? -ax : ax) - en / 2, ay - boy, en, boy);
  if (ters) g.scale(-1, 1);
}
