// Prepares pictures beside the page: reading their pixels would make it stumble.
import { type SpriteIsi, type SpriteSonucu, spriteYap } from "./sprite-yap";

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
    for (const s of Object.values(sonuc))
      if (s.resim instanceof OffscreenCanvas) s.resim = s.resim.transferToImageBitmap();
    postMessage({ no, sonuc } satisfies SpriteYanit, {
      transfer: Object.values(sonuc).map((s) => s.resim as ImageBitmap),
    });
  } catch {
    postMessage({ no } satisfies SpriteYanit);
  }
});
