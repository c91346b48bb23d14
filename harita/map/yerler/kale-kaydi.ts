// A castle as the layout puts it on the screen, with its name and badge. Lengths are device pixels.
import type { Kim, Yer } from "../dunya/kayitlar";
import type { Kutu } from "../dunya/koordinat";
import type { Ayrilan } from "./kale-ayir";
import type { Sprite } from "./taban";

export interface KaleKaydi extends Ayrilan {
  yer: Yer;
  kim: Kim;
  /** Side of its square. */
  s: number;
  /** Width of the drawn castle. */
  en: number;
  bina?: Sprite;
  /** The drawn picture relative to the anchor, and the line on which it stands. */
  kutu?: { x: number; y: number; w: number; h: number };
  /** The same without the empty edges of the picture. */
  govde: Kutu;
  alt: number;
  etiket: KaleEtiketi;
}

/** Everything below is relative to the castle's anchor, in device pixels. */
interface KaleEtiketi {
  rozet?: { x: number; y: number; r: number };
  uzak?: { y: number; fs: number; etk: string; isim: string; amblem: number; en: number };
  plaka?: Plaka;
}
interface Plaka {
  /** Left edge and middle line of the band, its width, half the shield's width, the text's size. */
  x: number;
  y: number;
  en: number;
  A: number;
  fs: number;
  etk: string;
  isim: string;
}
