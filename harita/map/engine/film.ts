// What moves on the map: all frames of a figure lie in one sheet, which is shipped in four sizes. The one in which it is drawn is
// loaded when it is first seen; nothing is cut or scaled here.

import { gorunumTam } from "../../shell/gorunum";
import type { Nokta } from "../dunya/koordinat";
import type { Kalem } from "./kalem";
import { kareIste } from "./kare";
import { resimAl } from "./resim-al";
import type { Resim } from "./yuzey";

/** A frame, as a part of its sheet. */
export interface FilmKaresi {
  resim: Resim;
  x: number;
  y: number;
  w: number;
  h: number;
}
const SUTUN = 8;
/** Each size is half as large as the one before. */
const KADEME = 4;

const dosya = (ad: string, kademe: number) => `gorsel/film/${ad}-${kademe}.webp`;
/** The first frame as a background that fills a square. */
export const ilkKareZemini = (ad: string): string => `url(${dosya(ad, 0)}) 0 0 / ${100 * SUTUN}%`;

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

export class Film {
  /** By size: undefined before anybody wanted it, null on its way and where it failed. */
  private readonly sayfalar: (FilmKaresi[] | null | undefined)[] = [];
  /** `boy`: height of a frame in the largest size. */
  constructor(
    private readonly ad: string,
    private readonly boy: number,
  ) {}

  private async yukle(kademe: number): Promise<void> {
    this.sayfalar[kademe] = null;
    const resim = await resimAl(dosya(this.ad, kademe));
    if (!resim) return;
    const [w, h] = [resim.width / SUTUN, this.boy / 2 ** kademe];
    const sayi = SUTUN * Math.round(resim.height / h);
    this.sayfalar[kademe] = Array.from({ length: sayi }, (_, k) => ({
      resim,
      x: (k % SUTUN) * w,
      y: Math.floor(k / SUTUN) * h,
      w,
      h,
    }));
    kareIste();
  }
  /** A frame for this height on the surface; in another size as long as the right one is missing. */
  kare(no: number, boy: number): FilmKaresi | undefined {
    const kademe = kucukYeter() ? KADEME - 1 : Math.max(0, Math.min(KADEME - 1, Math.floor(Math.log2(this.boy / boy))));
    if (this.sayfalar[kademe] === undefined) void this.yukle(kademe);
    return (this.sayfalar[kademe] ?? this.sayfalar.find(Boolean))?.[no];
  }
  /** Gives its memory back; it loads again when it is next seen. */
  birak(): void {
    for (const [kare] of this.sayfalar.filter((s) => !!s)) if (kare && "close" in kare.resim) kare.resim.close();
    this.sayfalar.length = 0;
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
