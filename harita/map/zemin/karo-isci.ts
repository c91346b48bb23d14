// Paints ground tiles beside the page, with the page's own painter.

import { Gorus, type Kamera, type KameraModu, type Nokta } from "../dunya/koordinat";
import { kokKoy } from "../engine/resim-al";
import { type Firca, yuzeyAc } from "../engine/yuzey";
import type { Bosluk } from "./bitki-boya";
import type { KaroYeri } from "./karo-bellek";
import type { Sinir } from "./sinir-boya";
import { kabaBoya, yeniZeminBoya, type ZeminVeri } from "./zemin-boya";
import { zeminTamam, zeminYukle } from "./zemin-yukle";

/** Everything that one tile's picture depends on. */
export interface KaroIsi {
  anahtar: string;
  yer: KaroYeri;
  /** The ground's version with which it was asked for. */
  surum: number;
  kam: Kamera;
  boy: number;
  dpr: number;
  mod: KameraModu;
  kaleler: Nokta[];
  bosluklar: Bosluk[];
  sinirlar: Sinir[];
}
export type IsciIstek = { t: "basla"; kok: string } | ({ t: "karo" } & KaroIsi) | { t: "kaba" };
export type IsciYanit =
  | { t: "hazir"; tam: boolean }
  | { t: "kaba"; kaba: ImageBitmap }
  | { t: "karo"; anahtar: string; b: ImageBitmap; ms: number }
  /** `h`: what went wrong. Whoever gets this paints on the page. */
  | { t: "bozuk"; h: string };

const yolla = (y: IsciYanit, ...devir: Transferable[]) => postMessage(y, { transfer: devir });
const resmi = (c: Firca) => (c.canvas as OffscreenCanvas).transferToImageBitmap();
let yz: ZeminVeri | null = null;
let firca: Firca | undefined;

async function basla(kok: string): Promise<void> {
  kokKoy(kok);
  yz = await zeminYukle();
  if (!yz) throw new Error("ground data is missing");
  yolla({ t: "hazir", tam: zeminTamam(yz) });
}
function kaba(): void {
  const b = resmi(kabaBoya(yz!));
  yolla({ t: "kaba", kaba: b }, b);
}
function karo({ anahtar, kam, boy, dpr, mod, ...ust }: KaroIsi): void {
  const basi = performance.now();
  firca ??= yuzeyAc(boy, boy, { alpha: false });
  yeniZeminBoya(firca, Gorus.karo(kam, boy, dpr, mod), yz!, ust);
  const b = resmi(firca);
  yolla({ t: "karo", anahtar, b, ms: performance.now() - basi }, b);
}
addEventListener("message", async ({ data }: MessageEvent<IsciIstek>) => {
  try {
    if (data.t === "basla") await basla(data.kok);
    else if (data.t === "kaba") kaba();
    else karo(data);
  } catch (e) {
    yolla({ t: "bozuk", h: String((e as Error)?.stack ?? e) });
  }
});
