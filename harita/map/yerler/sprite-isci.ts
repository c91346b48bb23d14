// Prepares pictures beside the page: reading their pixels would make it stumble.
import { type Firca, olcekle, type Pikseller, pikselDevri, pikselleri, type Resim } from "../engine/yuzey";
import { type SpriteIsi, spriteYap } from "./sprite-yap";
import type { Sprite } from "./taban";

/** What the map draws far away. */
const EN_KUCUK = 48;
/** The picture, and halved again and again. */
function boylari(resim: Resim): Pikseller[] {
  const boylar: Pikseller[] = [];
  let r = resim instanceof OffscreenCanvas ? resim : olcekle(resim, resim.width, resim.height);
  for (;;) {
    boylar.push(pikselleri(r.getContext("2d") as Firca));
    if (r.height <= EN_KUCUK) return boylar;
    r = olcekle(r, r.width / 2, r.height / 2);
  }
}

export type SpriteIstek = SpriteIsi & { no: number };
/** A sprite whose picture and its smaller copies are still pixels. */
export type SpritePikselleri = Omit<Sprite, "resim" | "yarilar"> & { boylar: Pikseller[] };
export interface SpriteYanit {
  no: number;
  /** Missing when it failed. */
  sonuc?: Record<string, SpritePikselleri>;
}

addEventListener("message", async ({ data }: MessageEvent<SpriteIstek>) => {
  const { no, ...is } = data;
  try {
    const sonuc: SpriteYanit["sonuc"] = {};
    for (const [ad, { resim, ...s }] of Object.entries(await spriteYap(is)))
      sonuc[ad] = { ...s, boylar: boylari(resim) };
    const devir = Object.values(sonuc).flatMap((s) => s.boylar.map(pikselDevri));
    postMessage({ no, sonuc } satisfies SpriteYanit, { transfer: devir });
  } catch {
    postMessage({ no } satisfies SpriteYanit);
  }
});
