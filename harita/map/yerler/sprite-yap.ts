// Prepares the pictures of castles and mines: size, side colours, badges, the ground under them.
import { okunur } from "../../core/okunur";
import { figurleriKes, type Kesik } from "../../shell/kes-piksel";
import type { Taraf } from "../dunya/kayitlar";
import { resimAl } from "../engine/resim-al";
import { boyaGetir, type Resim, yuzeyAc } from "../engine/yuzey";
import { adaTabani, boyaIndir, cimTabani, type Sprite, tabansiz } from "./taban";

/** `kale` and `maden` give one sprite, `us` one for each side, `rozet` a round picture for each badge. */
export interface SpriteIsi {
  tur: "kale" | "maden" | "us" | "rozet";
  adres: string;
  boy: number;
}
export type SpriteSonucu = Record<string, Sprite>;

const ROZET_AD = ["kartal", "aslan", "kaplan", "ayi", "boga", "at", "sahin", "baykus", "yilan"];
const ROZET_BOY = 160;

function pikseller(resim: Resim): ImageData {
  const c = yuzeyAc(resim.width, resim.height, { willReadFrequently: true });
  c.drawImage(resim, 0, 0);
  return c.getImageData(0, 0, resim.width, resim.height);
}
const kesikler = (resim: Resim, n: number): Kesik[] => {
  const { data, width, height } = pikseller(resim);
  return figurleriKes(data, width, height, n);
};

/** The blue parts of the castle show its side. */
const BOYA: Record<Taraf, (r: number, g: number, b: number) => [number, number, number]> = {
  mavi: (r, g, b) => [r, g, b],
  kirmizi: (r, g, b) => [b, Math.min(g, r + 20), r],
  yesil: (r, g, b) => [r, b, Math.min(g, r + 30)],
};
export function taraflaBoya(p: Uint8ClampedArray<ArrayBuffer>, taraf: Taraf): Uint8ClampedArray<ArrayBuffer> {
  const yeni = p.slice();
  for (let i = 0; i < p.length; i += 4) {
    const [r, g, b] = [p[i]!, p[i + 1]!, p[i + 2]!];
    if (b > r + 22 && b > g + 8) yeni.set(BOYA[taraf](r, g, b), i);
  }
  return yeni;
}
function usler(resim: Resim, boy: number): SpriteSonucu {
  const [kale] = kesikler(resim, 1);
  const sonuc: SpriteSonucu = {};
  for (const taraf of Object.keys(BOYA) as Taraf[]) {
    const c = yuzeyAc(kale!.w, kale!.h);
    c.putImageData(new ImageData(taraflaBoya(kale!.piksel, taraf), kale!.w, kale!.h), 0, 0);
    sonuc[taraf] = tabanli(boyaGetir(c.canvas, boy), cimTabani);
  }
  return sonuc;
}
function rozetler(resim: Resim): SpriteSonucu {
  const satirli = kesikler(resim, 9).sort((a, b) => a.ky - b.ky);
  const sonuc: SpriteSonucu = {};
  for (let i = 0; i < satirli.length; i += 3)
    for (const [j, { kx, ky, w, h }] of satirli
      .slice(i, i + 3)
      .sort((a, b) => a.kx - b.kx)
      .entries()) {
      const r = Math.max(w, h) / 2 + 2;
      const c = yuzeyAc(ROZET_BOY, ROZET_BOY);
      c.arc(ROZET_BOY / 2, ROZET_BOY / 2, ROZET_BOY / 2 - 1, 0, 7);
      c.clip();
      c.imageSmoothingQuality = "high";
      c.drawImage(resim, kx + w / 2 - r, ky + h / 2 - r, 2 * r, 2 * r, 0, 0, ROZET_BOY, ROZET_BOY);
      sonuc[ROZET_AD[i + j]!] = tabansiz(c.canvas);
    }
  return sonuc;
}
function tabanli(resim: Resim, taban: (r: Resim) => Sprite): Sprite {
  try {
    return taban(resim);
  } catch {
    return tabansiz(resim);
  }
}

/** Nothing when the file is missing. */
export async function spriteYap({ tur, adres, boy }: SpriteIsi): Promise<SpriteSonucu> {
  const resim = await resimAl(adres, "high");
  if (!resim) return {};
  if (tur === "us" || tur === "rozet") {
    if (!okunur()) return {}; // nobody knows where the figures lie in their sheet
    return tur === "us" ? usler(resim, boy) : rozetler(resim);
  }
  return { "": tur === "kale" ? tabanli(boyaIndir(resim, boy), adaTabani) : tabanli(boyaGetir(resim, boy), cimTabani) };
}
