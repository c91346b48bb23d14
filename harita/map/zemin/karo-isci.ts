// Paints ground tiles beside the page, with the page's own painter.

import { Gorus, type Kamera, type KameraModu, type Nokta } from "../dunya/koordinat";
import { type Firca, yuzeyAc } from "../engine/yuzey";
import type { Bosluk } from "./bosluk";
import type { KaroYeri } from "./karo-bellek";
import { kasaYaz } from "./karo-kasa";
import type { Sinir } from "./sinir-boya";
import { evdeMi, kabaBoya, yeniZeminBoya, type ZeminVeri } from "./zemin-boya";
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
  /** Worth keeping for the next visit. */
  sakla: boolean;
}
export type IsciIstek = ({ t: "karo" } & KaroIsi) | { t: "kaba" };
export type IsciYanit =
  | { t: "hazir" }
  | { t: "kaba"; kaba: ImageBitmap }
  | { t: "karo"; anahtar: string; b: ImageBitmap; ms: number }
  /** `h`: what went wrong. Whoever gets this paints on the page. */
  | { t: "bozuk"; h: string };

const yolla = (y: IsciYanit, ...devir: Transferable[]) => postMessage(y, { transfer: devir });
const resmi = (c: Firca) => (c.canvas as OffscreenCanvas).transferToImageBitmap();
let firca: Firca | undefined;

let evVerisi!: (yz: ZeminVeri) => void;
/** Enough for the tiles of the home country. */
const ev = new Promise<ZeminVeri>((tamam) => {
  evVerisi = tamam;
});
async function basla(): Promise<ZeminVeri> {
  const yz = await zeminYukle(evVerisi);
  if (!yz) throw new Error("ground data is missing");
  yolla({ t: "hazir" });
  return yz;
}
function kaba(yz: ZeminVeri): void {
  const b = resmi(kabaBoya(yz));
  yolla({ t: "kaba", kaba: b }, b);
}
async function karo({ anahtar, kam, boy, dpr, mod, sakla, ...ust }: KaroIsi): Promise<void> {
  const gorus = Gorus.karo(kam, boy, dpr, mod);
  const yz = await (evdeMi(gorus) ? Promise.race([ev, veri]) : veri);
  const basi = performance.now();
  firca ??= yuzeyAc(boy, boy, { alpha: false });
  yeniZeminBoya(firca, gorus, yz, ust);
  if (sakla && zeminTamam(yz)) void kasaYaz(anahtar, firca.canvas as OffscreenCanvas, mod.egik);
  const b = resmi(firca);
  yolla({ t: "karo", anahtar, b, ms: performance.now() - basi }, b);
}
const bozuldu = (e: unknown) => yolla({ t: "bozuk", h: String((e as Error)?.stack ?? e) });

/** Begins without being told: the first message comes only when the page has a moment. */
const veri = basla();
veri.catch(bozuldu);
addEventListener("message", async ({ data }: MessageEvent<IsciIstek>) => {
  try {
    if (data.t === "kaba") kaba(await veri);
    else await karo(data);
  } catch (e) {
    bozuldu(e);
  }
});
