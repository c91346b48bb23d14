// Paints the land for one view: sea, coasts, grass and regions cut to the land, hills, paths, streams, borders, what grows. It
// touches no page and no shared state, because the tile worker runs the same code and must give the same pictures.

import { okunur } from "../../core/okunur";
import { DUNYA, Gorus, type Kutu, type Nokta } from "../dunya/koordinat";
import { COL, DENIZ, KAR, SINIF_H, SINIF_W, type SinifIzgara, TUNDRA } from "../dunya/sinif";
import { type Firca, type Resim, yuzeyAc } from "../engine/yuzey";
import { araziTonu, cayirlar } from "./arazi-boya";
import { bitkileriCiz } from "./bitki-boya";
import type { Bosluk } from "./bosluk";
import { denizSusle, type SuResimleri } from "./deniz-boya";
import { dokuSer } from "./doku-boya";
import { akis, type Izler, irmaklariCiz, kopruleriCiz } from "./irmak-boya";
import { type KirResimleri, kirGorunur, uzakta } from "./kir-boya";
import { kiyiBoya } from "./kiyi-boya";
import { patikalar, patikalariCiz } from "./patika-boya";
import { type Sinir, sinirlariCiz } from "./sinir-boya";

/** The three pictures that follow the land's shape: what is land, its tone, the shallows around it. */
interface ZeminKat {
  kara?: Resim;
  ton?: Resim;
  kiyi?: Resim;
}
/** What the home country looks like, in a size of its own for the nearest view. */
export interface Yakindan {
  cimen?: Resim;
  /** Grass full of flowers. */
  cayir?: Resim;
  agac: Resim[];
  dag: Resim[];
  kir: KirResimleri;
}
/** The parts in which all this comes, behind the home country's bare land. */
export const PARCALAR = ["kiyi", "ev", "bolge", "yakin", "dunya"] as const;
export type Parca = (typeof PARCALAR)[number];
/** Grows while the parts come in. */
export interface ZeminVeri extends ZeminKat, Yakindan {
  sinif: SinifIzgara;
  cimen: Resim;
  deniz?: Resim;
  /** What the open sea shows here and there. */
  su?: SuResimleri;
  yakin?: Yakindan;
  /** Finer pictures of the home country and its neighbours. */
  tr?: ZeminKat & { ic: IcKara };
  /** Ground of the regions: picture, class, where the class lies, the box in which it can lie. */
  doku: { im: Resim; sn: number; m: Resim; k: Kutu }[];
  colAgac: Resim[];
  karAgac: Resim[];
}
/** Where the land's mask is solid all around, one number for a square of it: there is neither sea nor coast. */
export interface IcKara {
  en: number;
  boy: number;
  dolu: Uint8Array;
}
/** What stands on the land and changes how it is painted. */
interface ZeminUstu {
  kaleler: readonly Nokta[];
  /** Where no trees grow. */
  bosluklar: readonly Bosluk[];
  sinirlar: readonly Sinir[];
}

/** The home country and its neighbours. */
export const TR_KUTU: Kutu = { x0: 1475, y0: -5260, x1: 4496, y1: -3227.5 };
/** Kilometres that one width of the grass covers; the sea's covers twice as many. */
const DOKU_KM = 160 / 6;
/** From this zoom on flowers can be seen. */
const CAYIR_ZD = 5;

/** From this zoom on all is drawn from its large pictures. */
const YAKIN_ZD = 10;
const yakindanMi = (gorus: Gorus): boolean => gorus.zd > YAKIN_ZD;

const KABA_EN = 1536;
/** The whole world, small: shown wherever the ground itself is still being painted. */
export function kabaBoya(yz: ZeminVeri): Firca {
  const [en, boy] = [DUNYA.x1 - DUNYA.x0, DUNYA.y1 - DUNYA.y0];
  const z = KABA_EN / en;
  const kam = { x: (DUNYA.x0 + DUNYA.x1) / 2, y: (DUNYA.y0 + DUNYA.y1) / 2, z };
  const c = yuzeyAc(KABA_EN, Math.round(boy * z));
  const gorus = new Gorus(kam, c.canvas.width, c.canvas.height, 1, { egik: 1, h: 0, orta: 0.5 });
  const kir = { tarla: [], golet: [], koru: [], kaya: [], cali: [] };
  const bos = { ...yz, su: undefined, agac: [], colAgac: [], karAgac: [], dag: [], kir }; // they would be blown up with it
  yeniZeminBoya(c, gorus, bos, { kaleler: [], bosluklar: [], sinirlar: [] });
  return c;
}

/** The classes that a view shows; without an answer the view is too wide to look. */
function gorunenSiniflar(gorus: Gorus, sinif: SinifIzgara): Set<number> | null {
  const k = gorus.kutu();
  const sutun = (x: number) => Math.floor(((x - DUNYA.x0) / (DUNYA.x1 - DUNYA.x0)) * SINIF_W);
  const satir = (y: number) => Math.floor(((y - DUNYA.y0) / (DUNYA.y1 - DUNYA.y0)) * SINIF_H);
  const [i0, i1, j0, j1] = [sutun(k.x0) - 2, sutun(k.x1) + 2, satir(k.y0) - 2, satir(k.y1) + 2];
  const sayi = (i1 - i0 + 1) * (j1 - j0 + 1);
  if (!(sayi <= 6000)) return null;
  const var_ = new Set<number>();
  for (let j = j0; j <= j1; j++)
    for (let i = i0; i <= i1; i++)
      var_.add(i < 0 || j < 0 || i >= SINIF_W || j >= SINIF_H ? DENIZ : sinif[j * SINIF_W + i]!);
  return var_;
}

const ekranKutu = (gorus: Gorus, k: Kutu): Kutu => {
  const [x0, y0] = gorus.ekran([k.x0, k.y0]);
  const [x1, y1] = gorus.ekran([k.x1, k.y1]);
  return { x0, y0, x1, y1 };
};
const KOMSU = 4;
/** Stretches a picture over a box of the screen, but only the part that shows is scaled. */
function kutuyaCiz(c: Firca, im: Resim, k: Kutu, W: number, H: number): void {
  const [fx, fy] = [im.width / (k.x1 - k.x0), im.height / (k.y1 - k.y0)];
  // Whole pixels of the picture, with a few more around, so that smoothing sees the same neighbours in every tile.
  const sx0 = Math.max(0, Math.floor(-k.x0 * fx) - KOMSU);
  const sy0 = Math.max(0, Math.floor(-k.y0 * fy) - KOMSU);
  const sx1 = Math.min(im.width, Math.ceil((W - k.x0) * fx) + KOMSU);
  const sy1 = Math.min(im.height, Math.ceil((H - k.y0) * fy) + KOMSU);
  if (sx1 <= sx0 || sy1 <= sy0) {
    if (c.globalCompositeOperation === "destination-in") c.clearRect(0, 0, W, H); // nothing of the mask: nothing stays
    return;
  }
  const [sw, sh] = [sx1 - sx0, sy1 - sy0];
  c.drawImage(im, sx0, sy0, sw, sh, k.x0 + sx0 / fx, k.y0 + sy0 / fy, sw / fx, sh / fy);
}

const trEkran = (gorus: Gorus) => {
  const k = ekranKutu(gorus, TR_KUTU);
  return [k.x0, k.y0, k.x1, k.y1].map(Math.round) as [number, number, number, number];
};
/** Is the view near enough for the finer pictures, and do they show in it? */
function trGorunur(gorus: Gorus): boolean {
  const [x0, y0, x1, y1] = trEkran(gorus);
  return gorus.zd > 2 && x0 < gorus.W && y0 < gorus.H && x1 > 0 && y1 > 0;
}
/** Does the view show nothing but the home country's finer pictures? */
function evdeMi(gorus: Gorus): boolean {
  const [x0, y0, x1, y1] = trEkran(gorus);
  return trGorunur(gorus) && x0 <= 0 && y0 <= 0 && x1 >= gorus.W && y1 >= gorus.H;
}
/** Does the view show sea, or a coast? */
const kiyida = (gorus: Gorus, { tr }: ZeminVeri, siniflar: Set<number> | null): boolean =>
  !siniflar || siniflar.has(DENIZ) || !tr || !karada(gorus, tr.ic);
/** Which parts a view needs: those of the whole world where it shows more than the home country. */
export function gerekenler(gorus: Gorus, veri: ZeminVeri): readonly Parca[] {
  const siniflar = veri.tr && evdeMi(gorus) ? gorunenSiniflar(gorus, veri.sinif) : null;
  const gerek: Parca[] = [yakindanMi(gorus) ? "yakin" : "ev"];
  if (!siniflar || siniflar.has(TUNDRA)) return [...gerek, "kiyi", "bolge", "dunya"];
  if (siniflar.has(COL) || siniflar.has(KAR)) gerek.push("bolge");
  if (kiyida(gorus, veri, siniflar)) gerek.push("kiyi");
  return gerek;
}
/** Draws one of the world pictures, with the finer one in its own box where the view is near enough to need it. */
function katCiz(c: Firca, gorus: Gorus, dunya: Resim | undefined, tr: Resim | undefined): void {
  const { W, H } = gorus;
  const [x0, y0, x1, y1] = trEkran(gorus);
  const kirp = (cizer: () => void, disari: boolean) => {
    c.save();
    c.beginPath();
    if (disari) c.rect(0, 0, W, H);
    c.rect(x0, y0, x1 - x0, y1 - y0);
    c.clip("evenodd");
    cizer();
    c.restore();
  };
  const disi = () => dunya && kutuyaCiz(c, dunya, ekranKutu(gorus, DUNYA), W, H);
  if (!tr || !trGorunur(gorus)) disi();
  else {
    if (!(x0 <= 0 && y0 <= 0 && x1 >= W && y1 >= H)) kirp(disi, true);
    kirp(() => kutuyaCiz(c, tr, ekranKutu(gorus, TR_KUTU), W, H), false);
  }
}

let katman: Firca | undefined;
let dokuKatmani: Firca | undefined;
let maske: Firca | undefined;
/** A work surface of the painted size, empty and with all settings as new. */
function isYuzeyi(eski: Firca | undefined, W: number, H: number, okunur = false): Firca {
  const ayni = eski?.canvas.width === W && eski.canvas.height === H;
  const c = ayni ? eski : yuzeyAc(W, H, okunur ? { willReadFrequently: true } : {});
  c.setTransform(1, 0, 0, 1, 0, 0);
  c.globalCompositeOperation = "source-over";
  c.clearRect(0, 0, W, H);
  c.imageSmoothingQuality = "medium";
  return c;
}

/** Nothing but land: no sea, no coast, no need to cut anything. */
function karada(gorus: Gorus, ic: IcKara): boolean {
  if (!evdeMi(gorus)) return false;
  const k = gorus.kutu();
  const sutun = (x: number) => Math.floor(((x - TR_KUTU.x0) / (TR_KUTU.x1 - TR_KUTU.x0)) * ic.en);
  const satir = (y: number) => Math.floor(((y - TR_KUTU.y0) / (TR_KUTU.y1 - TR_KUTU.y0)) * ic.boy);
  for (let j = Math.max(0, satir(k.y0)); j <= Math.min(ic.boy - 1, satir(k.y1)); j++)
    for (let i = Math.max(0, sutun(k.x0)); i <= Math.min(ic.en - 1, sutun(k.x1)); i++)
      if (!ic.dolu[j * ic.en + i]) return false;
  return true;
}

export function yeniZeminBoya(c: Firca, gorus: Gorus, veri: ZeminVeri, ust: ZeminUstu): void {
  const yz = yakindanMi(gorus) ? { ...veri, ...veri.yakin } : veri;
  const { W, H } = gorus;
  const siniflar = gorunenSiniflar(gorus, yz.sinif);
  const gorunur = (sinif: number) => !siniflar || siniflar.has(sinif);
  const kir = kirGorunur(gorus);
  const izler = { yollar: kir ? patikalar(gorus, ust.bosluklar) : [], dalgasi: akis(gorus, ust.bosluklar) };

  c.imageSmoothingEnabled = true;
  c.imageSmoothingQuality = "medium";
  if (!kiyida(gorus, yz, siniflar)) yuzuBoya(c, gorus, yz, gorunur, izler);
  else {
    const derin = c.createLinearGradient(0, 0, 0, H);
    derin.addColorStop(0, "#55b6ee");
    derin.addColorStop(1, "#4aaee9");
    c.fillStyle = derin;
    c.fillRect(0, 0, W, H);
    if (yz.deniz && gorunur(DENIZ)) dokuSer(c, gorus, yz.deniz, 2 * DOKU_KM);
    katCiz(c, gorus, yz.kiyi, yz.tr?.kiyi);
    if (!siniflar || [...siniflar].some((s) => s !== DENIZ)) {
      katman = isYuzeyi(katman, W, H);
      yuzuBoya(katman, gorus, yz, gorunur, izler);
      karayaKes(c, katman, gorus, yz, gorunur(DENIZ));
    }
    if (yz.su && gorunur(DENIZ)) denizSusle(c, gorus, yz.sinif, yz.su, ust.bosluklar);
  }
  sinirlariCiz(c, gorus, ust.sinirlar);
  bitkileriCiz(c, gorus, yz, ust.kaleler, ust.bosluklar, izler);
}

/** The land's face: grass and regions with their tone, hills, paths and streams. */
function yuzuBoya(c: Firca, gorus: Gorus, yz: ZeminVeri, gorunur: (sinif: number) => boolean, izler: Izler): void {
  const { W, H } = gorus;
  dokuSer(c, gorus, yz.cimen, DOKU_KM);
  if (yz.cayir && gorus.zd > CAYIR_ZD) cayirSer(c, gorus, yz.cayir);
  for (const { im, sn, m, k } of yz.doku) {
    const e = ekranKutu(gorus, k);
    if (!gorunur(sn) || e.x0 >= W || e.y0 >= H || e.x1 <= 0 || e.y1 <= 0) continue;
    dokuKatmani = isYuzeyi(dokuKatmani, W, H);
    dokuSer(dokuKatmani, gorus, im, DOKU_KM);
    dokuKatmani.globalCompositeOperation = "destination-in";
    katCiz(dokuKatmani, gorus, m, undefined);
    c.drawImage(dokuKatmani.canvas, 0, 0);
  }
  c.globalCompositeOperation = "source-atop";
  katCiz(c, gorus, yz.ton, yz.tr?.ton);
  if (kirGorunur(gorus)) {
    araziTonu(c, gorus, yz.sinif);
    patikalariCiz(c, gorus, izler.yollar);
    irmaklariCiz(c, gorus, yz.sinif, izler, uzakta(gorus, 0.6));
    kopruleriCiz(c, gorus, yz.sinif, izler);
  }
  c.globalCompositeOperation = "source-over";
}

function cayirSer(c: Firca, gorus: Gorus, doku: Resim): void {
  const { seritler, kes } = cayirlar(gorus);
  if (!seritler.length) return;
  const k = isYuzeyi(dokuKatmani, gorus.W, gorus.H);
  dokuKatmani = k;
  const alan = new Path2D();
  for (const s of seritler) alan.rect(...s);
  k.save();
  k.clip(alan);
  dokuSer(k, gorus, doku, DOKU_KM);
  kes(k);
  k.restore();
  // Not through the same clip: page and worker would round its colours differently.
  for (const s of seritler) c.drawImage(k.canvas, ...s, ...s);
}

/** Lays the land's face into the sea, with a sharp coast where the view is near enough to see one. */
function karayaKes(c: Firca, yuz: Firca, gorus: Gorus, yz: ZeminVeri, denizli: boolean): void {
  const { W, H } = gorus;
  maske = isYuzeyi(maske, W, H, true);
  maske.imageSmoothingQuality = "high";
  katCiz(maske, gorus, yz.kara, yz.tr?.kara);
  const olcegi = (k: Kutu, kara?: Resim) => (kara ? (gorus.kam.z * (k.x1 - k.x0)) / kara.width : 0);
  const olcek = (trGorunur(gorus) && olcegi(TR_KUTU, yz.tr?.kara)) || olcegi(DUNYA, yz.kara);
  const kiyi = olcek > 1.5 && denizli && okunur() ? maske.createImageData(W, H) : null;
  if (kiyi) {
    const piksel = maske.getImageData(0, 0, W, H);
    kiyiBoya(piksel, kiyi, olcek, gorus.dpr, gorus.kam.z);
    maske.putImageData(piksel, 0, 0);
  }
  yuz.globalCompositeOperation = "destination-in";
  yuz.drawImage(maske.canvas, 0, 0);
  c.drawImage(yuz.canvas, 0, 0);
  if (!kiyi) return;
  maske.putImageData(kiyi, 0, 0);
  c.drawImage(maske.canvas, 0, 0);
}
