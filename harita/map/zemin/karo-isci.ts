// Paints ground tiles beside the page, with the page's own painter.

import { Gorus, type Kamera, type KameraModu, type Nokta } from "../dunya/koordinat";
import { type Firca, yuzeyAc } from "../engine/yuzey";
import type { Bosluk } from "./bosluk";
import type { KaroYeri } from "./karo-bellek";
import { kasaYaz, kasaYazar } from "./karo-kasa";
import type { Sinir } from "./sinir-boya";
import { evdeGerek, evdeMi, kabaBoya, yeniZeminBoya, type ZeminVeri } from "./zemin-boya";
import { evTamam, zeminTamam, zeminYukle } from "./zemin-yukle";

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
  /** Somebody sees it. */
  gorunur: boolean;
}
export type IsciIstek = ({ t: "karo" } & KaroIsi) | { t: "kaba" };
export type IsciYanit =
  | { t: "hazir" }
  | { t: "kaba"; kaba: ImageBitmap }
  /** `sade`: only the bare land. The tile comes once more. */
  | { t: "karo"; anahtar: string; b: ImageBitmap; ms: number; sade: boolean }
  /** `h`: what went wrong. Whoever gets this paints on the page. */
  | { t: "bozuk"; h: string };

const yolla = (y: IsciYanit, ...devir: Transferable[]) => postMessage(y, { transfer: devir });
const resmi = (c: Firca) => (c.canvas as OffscreenCanvas).transferToImageBitmap();
let firca: Firca | undefined;

/** So long all that grows may take after the bare land has come: most lines bring it sooner, and no tile is painted twice. */
const SADE_MS = 250;
function soz<T = void>(): [Promise<T>, (sonuc: T) => void] {
  let tut!: (sonuc: T) => void;
  const s = new Promise<T>((tamam) => {
    tut = tamam;
  });
  return [s, tut];
}
const [sade, sadeGeldi] = soz<ZeminVeri>();
const [ev, evGeldi] = soz<ZeminVeri>();
const [bolge, bolgeGeldi] = soz<ZeminVeri>();
const [yakin, yakinGeldi] = soz<ZeminVeri>();
/** The nearest view and other countries leave the line to the first view, until somebody wants them. */
const [yakina, yakinaGit] = soz();
const [devam, devamEt] = soz();
async function basla(): Promise<ZeminVeri> {
  const yz = await zeminYukle({
    sade: (v) => setTimeout(sadeGeldi, SADE_MS, v),
    ev: evGeldi,
    bolge: bolgeGeldi,
    yakin: yakinGeldi,
    yakina,
    devam,
  });
  if (!yz) throw new Error("ground data is missing");
  yolla({ t: "hazir" });
  return yz;
}
function kaba(yz: ZeminVeri): void {
  const b = resmi(kabaBoya(yz));
  yolla({ t: "kaba", kaba: b }, b);
}
const SAKLA_ARA_MS = 200;
const SAKLA_EN_COK = 24;
/** Pixels on their way to the next visit: encoding takes longer than painting, so the tiles that the player waits for go first. */
const saklanacak = new Map<string, { egik: number; piksel: ImageData }>();
let sakliyor = false;
let kasaFircasi: Firca | undefined;
function sirayla(): void {
  if (sakliyor || !saklanacak.size) return;
  sakliyor = true;
  setTimeout(async () => {
    const [anahtar, { egik, piksel }] = saklanacak.entries().next().value!;
    saklanacak.delete(anahtar);
    kasaFircasi ??= yuzeyAc(piksel.width, piksel.height, { alpha: false });
    kasaFircasi.putImageData(piksel, 0, 0);
    await kasaYaz(anahtar, kasaFircasi.canvas as OffscreenCanvas, egik);
    sakliyor = false;
    sirayla();
  }, SAKLA_ARA_MS);
}

function boya({ anahtar, kam, boy, dpr, mod, sakla, gorunur: _, ...ust }: KaroIsi, yz: ZeminVeri, yarim = false): void {
  const basi = performance.now();
  firca ??= yuzeyAc(boy, boy, { alpha: false });
  yeniZeminBoya(firca, Gorus.karo(kam, boy, dpr, mod), yz, ust);
  if (sakla && kasaYazar() && saklanacak.size < SAKLA_EN_COK)
    saklanacak.set(anahtar, { egik: mod.egik, piksel: firca.getImageData(0, 0, boy, boy) });
  sirayla();
  const b = resmi(firca);
  yolla({ t: "karo", anahtar, b, ms: performance.now() - basi, sade: yarim }, b);
}
let son = Promise.resolve();
/** One after another, each after what has come in the meantime. */
const sirada = (): Promise<void> => {
  son = son.then(() => new Promise((tamam) => setTimeout(tamam)));
  return son;
};
async function karo(is: KaroIsi): Promise<void> {
  const gorus = Gorus.karo(is.kam, is.boy, is.dpr, is.mod);
  /** What is there, the fullest first: of those that have come already, the first one is taken. */
  const gelenler = [veri, yakin, bolge, ev];
  const olan = evdeMi(gorus) ? await Promise.race([...gelenler, sade]) : undefined;
  const gerek = olan && evdeGerek(gorus, olan.sinif);
  const yeten = gelenler.slice(0, gerek ? { yakin: 2, bolge: 3, ev: 4 }[gerek] : 1);
  if (is.gorunur && gerek === "yakin") yakinaGit();
  if (is.gorunur && !gerek) devamEt();
  if (olan && !(await Promise.race([...yeten, undefined]))) {
    boya({ ...is, sakla: false }, olan, true);
    await Promise.race(yeten);
    await sirada(); // new places may be waiting
  }
  const yz = await Promise.race(yeten);
  boya({ ...is, sakla: is.sakla && (gerek ? evTamam(yz, gerek) : zeminTamam(yz)) }, yz);
}
const bozuldu = (e: unknown) => yolla({ t: "bozuk", h: String((e as Error)?.stack ?? e) });

/** Begins without being told: the first message comes only when the page has a moment. */
const veri = basla();
veri.catch(bozuldu);
addEventListener("message", async ({ data }: MessageEvent<IsciIstek>) => {
  try {
    if (data.t === "kaba") {
      devamEt();
      kaba(await veri);
    } else await karo(data);
  } catch (e) {
    bozuldu(e);
  }
});
