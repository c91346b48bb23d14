// Prepares pictures beside the page: reading their pixels would make it stumble.
import { olcekle, type Resim } from "../engine/yuzey";
import { type SpriteIsi, type SpriteSonucu, spriteYap } from "./sprite-yap";

/** What the map draws far away. */
const EN_KUCUK = 48;
function yariYap(resim: Resim): Resim[] {
  const yarilar: Resim[] = [];
  for (let r = resim; r.height > EN_KUCUK; yarilar.push(r)) r = olcekle(r, r.width / 2, r.height / 2);
  return yarilar;
}

export type SpriteIstek = SpriteIsi & { no: number };
export interface SpriteYanit {
  no: number;
  /** Missing when it failed. */
  sonuc?: SpriteSonucu;
}

addEventListener("message", async ({ data }: MessageEvent<SpriteIstek>) => {
  const { no, ...is } = data;
  try {
    const sonuc = await spriteYap(is);
    const devir: ImageBitmap[] = [];
    const ver = (r: Resim): ImageBitmap => {
      const b = r instanceof OffscreenCanvas ? r.transferToImageBitmap() : (r as ImageBitmap);
      devir.push(b);
      return b;
    };
    for (const s of Object.values(sonuc)) {
      s.yarilar = yariYap(s.resim).map(ver);
      s.resim = ver(s.resim);
    }
    postMessage({ no, sonuc } satisfies SpriteYanit, { transfer: devir });
  } catch {
    postMessage({ no } satisfies SpriteYanit);
  }
});
