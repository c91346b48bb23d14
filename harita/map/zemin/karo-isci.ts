// Paints ground tiles beside the page, with the page's own painter.

import { okunur } from "../../core/okunur";
import { DUNYA, Gorus, type Kamera, type KameraModu, type Kutu, type Nokta } from "../dunya/koordinat";
import { type Firca, type Pikseller, pikselDevri, pikselleri, yuzeyAc } from "../engine/yuzey";
import type { Bosluk } from "./bosluk";
import type { KaroYeri } from "./karo-bellek";
import { kasaYaz, kasaYazar } from "./karo-kasa";
import { siniflariBoya } from "./sinif-boya";
import type { Sinir } from "./sinir-boya";
import { gerekenler, kabaBoya, PARCALAR, type Parca, TR_KUTU, yeniZeminBoya, type ZeminVeri } from "./zemin-boya";
import { CIPLAK, type Zemin, zeminAc, zeminTamam } from "./zemin-yukle";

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
/** The tiles of a view. */
export interface Bakis extends Pick<KaroIsi, "boy" | "dpr" | "mod"> {
  kamlar: Kamera[];
}
export type IsciIstek =
  ({ t: "karo" } & KaroIsi) | ({ t: "bakis" } & Bakis) | { t: "parca"; parca: Parca } | { t: "kaba" };
export type IsciYanit =
  | { t: "hazir" }
  /** Nothing was asked for in a while: said again and again. */
  | { t: "bosta" }
  | { t: "kaba"; im: ImageBitmap; k: Kutu }
  /** `sade`: only the bare land. The tile comes once more. */
  | { t: "karo"; anahtar: string; piksel: Pikseller; ms: number; sade: boolean }
  /** `h`: what went wrong. Whoever gets this paints on the page. */
  | { t: "bozuk"; h: string };

const yolla = (y: IsciYanit, ...devir: Transferable[]) => postMessage(y, { transfer: devir });
const resmi = (c: Firca) => (c.canvas as OffscreenCanvas).transferToImageBitmap();
let firca: Firca | undefined;

/** So long all that grows may take after the bare land has come: most lines bring it sooner, and no tile is painted twice. */
const SADE_MS = 250;
/** Pictures that no view needs yet leave the line to the others. */
let devamEt!: () => void;
const devam = new Promise<void>((tamam) => {
  devamEt = tamam;
});
async function basla(): Promise<Zemin> {
  const zemin = await zeminAc();
  if (!zemin) throw new Error("ground data is missing");
  return zemin;
}
/** The page has had a painter before: no land shows bare any more, and what no view needs is not fetched. */
const yeniden = self.name.endsWith("#yeniden");
async function hepsi(): Promise<ZeminVeri> {
  const { veri, iste } = await acilan;
  await Promise.all(PARCALAR.map(iste));
  return veri;
}
async function ilk(): Promise<void> {
  await acilan;
  await devam;
  if (yeniden) return;
  await hepsi();
  yolla({ t: "hazir" });
}
const BOSTA_MS = 500;
let bosta: ReturnType<typeof setTimeout> | undefined;
let calisan = 0;
async function calis(is: () => Promise<unknown>): Promise<void> {
  clearTimeout(bosta);
  calisan++;
  try {
    await is();
  } catch (e) {
    bozuldu(e);
  }
  if (!--calisan) bosta = setTimeout(bostaSoyle, BOSTA_MS);
}
function bostaSoyle(): void {
  if (!sakliyor) yolla({ t: "bosta" });
  bosta = setTimeout(bostaSoyle, BOSTA_MS); // the page may want him to stay for now
}
function kabaYolla(c: Firca, k: Kutu): void {
  const im = resmi(c);
  yolla({ t: "kaba", im, k }, im);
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
  if (sakla && okunur() && kasaYazar() && saklanacak.size < SAKLA_EN_COK)
    saklanacak.set(anahtar, { egik: mod.egik, piksel: firca.getImageData(0, 0, boy, boy) });
  sirayla();
  const piksel = pikselleri(firca);
  yolla({ t: "karo", anahtar, piksel, ms: performance.now() - basi, sade: yarim }, pikselDevri(piksel));
}
let son = Promise.resolve();
/** One after another, each after what has come in the meantime. */
const sirada = (): Promise<void> => {
  son = son.then(() => new Promise((tamam) => setTimeout(tamam)));
  return son;
};
async function karo(is: KaroIsi): Promise<void> {
  const gorus = Gorus.karo(is.kam, is.boy, is.dpr, is.mod);
  const { veri, gelen, iste } = await acilan;
  const gerek = gerekenler(gorus, veri);
  const eksik = () => gerek.some((p) => !gelen.has(p));
  if (!eksik()) return boya({ ...is, sakla: is.sakla && zeminTamam(veri, gerek) }, veri);
  if (!is.gorunur) await devam;
  const gelecek = Promise.all(gerek.map(iste));
  if (gerek.includes("dunya")) devamEt();
  else if (!yeniden) {
    await Promise.race([gelecek, Promise.all([sade, gerek.includes("kiyi") && iste("kiyi")])]);
    if (eksik()) boya({ ...is, sakla: false }, { ...veri, ...CIPLAK }, true);
  }
  await gelecek;
  await sirada(); // new places may be waiting
  return karo(is);
}
let sonBakis: Bakis | undefined;
/** Fetches what a view will need, long before its tiles are asked for: coasts first, without which nothing of it can show. */
async function bak(bakis: Bakis): Promise<void> {
  sonBakis = bakis;
  const { veri, iste } = await acilan;
  const { kamlar, boy, dpr, mod } = bakis;
  const gerek = new Set(kamlar.flatMap((kam) => gerekenler(Gorus.karo(kam, boy, dpr, mod), veri)));
  if (gerek.has("kiyi")) await iste("kiyi");
  if (bakis !== sonBakis) return; // the view has gone on
  await Promise.all([...gerek].map(iste));
}
const bozuldu = (e: unknown) => yolla({ t: "bozuk", h: String((e as Error)?.stack ?? e) });

/** Begins without being told: the first message comes only when the page has a moment. */
const acilan = yeniden
  ? new Promise((tamam) => addEventListener("message", tamam, { once: true })).then(basla)
  : basla();
if (yeniden) {
  devamEt();
  // A worker's first stroke waits for the page and the graphics process, for as long as both are busy: not while somebody waits.
  yuzeyAc(1, 1).fillRect(0, 0, 1, 1);
}
const sade = acilan.then(
  () => new Promise((tamam) => setTimeout(tamam, SADE_MS)),
  () => {}, // `acilis` tells it
);
const acilis = ilk();
void calis(() => acilis);
// Until land is painted, its colours stand in for it.
acilan.then(({ veri }) => yeniden || kabaYolla(siniflariBoya(veri.sinif, TR_KUTU), TR_KUTU)).catch(() => {}); // `acilis` tells it
addEventListener("message", ({ data }: MessageEvent<IsciIstek>) =>
  calis(async () => {
    if (data.t === "kaba") {
      devamEt();
      kabaYolla(kabaBoya(await hepsi()), DUNYA);
    } else if (data.t === "bakis") await bak(data);
    else if (data.t === "parca") await (await acilan).iste(data.parca);
    else await karo(data);
  }),
);
