// The pictures of the figures that walk over the map, cut out of their sheets when the first army needs them.
import { isi } from "../../../core/kural/sefer-turleri";
import { depo, uyu } from "../../../core/yardimci";
import type { Figur as Kesik } from "../../../shell/kes";
import { kareIste } from "../../engine/kare";
import { M } from "../../engine/ortak";
import { resimAl } from "../../engine/resim-al";
import { boyaGetir, olcekle, type Resim, yuzeyAc } from "../../engine/yuzey";
import { devMi, duzen, type FigurTuru, ucanMi } from "./dizi";

export interface Kare {
  c: Resim;
  /** The body's middle and how far the picture hangs below the ground, in pixels of `c`. */
  ax: number;
  dy: number;
}
export type Yon = "yan" | "yukari" | "asagi" | "caprazYukari" | "caprazAsagi";
export type KareTakimi = Partial<Record<Yon, Kare[]>> & {
  /** The frames are played in turn; else only the first is used, and its legs swing. */
  video?: true;
};
export const KARE = new Map<FigurTuru, KareTakimi>();
/** One picture of each kind, for as long as its frames are missing. */
export const HAYVAN = new Map<FigurTuru, Resim>();
export const ARABA_YON: Partial<Record<Yon, Resim[]>> = {};

const orta = (sayilar: number[]): number => sayilar.sort((a, b) => a - b)[Math.floor(sayilar.length / 2)] ?? 0;

// Cutting

type Parca = Pick<Kesik, "kx" | "ky" | "width" | "height"> & { c: Resim };
async function kes(ad: string, n: number, enKucuk = 0): Promise<Parca[]> {
  const figurler = (await window.brenvaldFigurler?.(`gorsel/${ad}.webp`, n).catch(() => null)) ?? [];
  const enBuyuk = Math.max(...figurler.map((f) => f.alan));
  return figurler
    .filter((f) => f.alan >= enKucuk * enBuyuk)
    .sort((a, b) => a.kx - b.kx)
    .map((f) => ({ c: f, kx: f.kx, ky: f.ky, width: f.width, height: f.height }));
}

/** Figures that touch in the sheet are cut apart where they are thinnest. */
function bol(parcalar: Parca[], en: number): Parca[] {
  return parcalar.flatMap((p) => {
    const e = Math.round(p.width / en);
    if (e < 2) return [p];
    const g = yuzeyAc(p.width, p.height, { willReadFrequently: true });
    g.drawImage(p.c, 0, 0);
    const { data } = g.getImageData(0, 0, p.width, p.height);
    const dolu = (x: number) => {
      let say = 0;
      for (let y = 0; y < p.height; y++) if (data[4 * (y * p.width + x) + 3]) say++;
      return say;
    };
    const kesim = [0];
    for (let k = 1; k < e; k++) {
      const ideal = Math.round((k * p.width) / e);
      const pay = Math.floor((0.22 * p.width) / e);
      let [enIyi, enAz] = [ideal, dolu(ideal)];
      for (let x = ideal - pay; x <= ideal + pay; x++)
        if (dolu(x) < enAz) {
          enAz = dolu(x);
          enIyi = x;
        }
      kesim.push(enIyi);
    }
    kesim.push(p.width);
    return kesim.slice(1).map((son, i) => {
      const bas = kesim[i]!;
      const c = yuzeyAc(son - bas, p.height);
      c.drawImage(p.c, -bas, 0);
      return { c: c.canvas, kx: p.kx + bas, ky: p.ky, width: son - bas, height: p.height };
    });
  });
}

/** The middle of the part that doesn't swing: a figure turned by its outline would stagger. */
function govdeX(c: Resim, tur: FigurTuru): number {
  const [enCok, boyCok] = devMi(tur) ? [160, 400] : [40, 60];
  const en = Math.min(enCok, c.width);
  const boy = Math.min(boyCok, Math.max(2, Math.round((c.height * en) / c.width)));
  const g = yuzeyAc(en, boy, { willReadFrequently: true });
  g.drawImage(c, 0, 0, en, boy);
  const [ust, alt] = devMi(tur) ? [0.06, 0.36] : ucanMi(tur) ? [0.5, 1] : [0, 0.5];
  const y0 = Math.floor(ust * boy);
  const { data, width, height } = g.getImageData(0, y0, en, Math.max(1, Math.round(alt * boy) - y0));
  let [toplam, say] = [0, 0];
  for (let i = 0; i < width * height; i++)
    if (data[4 * i + 3]! > 60) {
      toplam += (i % width) + 0.5;
      say++;
    }
  return say ? ((toplam / say) * c.width) / en : c.width / 2;
}

const KALKAN_DOST = ["aslan", "kartal", "ayi"];
/** Frames of one list in one size: the tallest is five times the figure's size. */
async function duzelt(parcalar: Parca[], tur: FigurTuru, kod: string, boy: number): Promise<Kare[]> {
  const f = (5 * boy) / Math.max(...parcalar.map((p) => p.height));
  const alt = (p: Parca) => p.ky + p.height;
  const yer = orta(parcalar.map(alt));
  const kalkan = devMi(tur) || (tur === "yoldas" && KALKAN_DOST.includes(kod));
  const kareler: Kare[] = [];
  for (const p of parcalar) {
    const c = olcekle(p.c, p.width * f, p.height * f);
    kareler.push({ c, ax: govdeX(c, tur), dy: kalkan ? (alt(p) - yer) * f : 0 });
    if (kareler.length % 4 === 0) await uyu(0);
  }
  return kareler;
}

const YONLER: [Yon, ek: string, enAz: number][] = [
  ["yukari", "-yukari", 4],
  ["asagi", "-asagi", 4],
  ["caprazYukari", "-capraz-yukari", 8],
  ["caprazAsagi", "-capraz-asagi", 8],
];

/** A walk sheet with all three views: the side above, front and back below. */
async function hepsi(kod: string): Promise<Partial<Record<Yon, Parca[]>> | null> {
  const p = await kes(`yuru-${kod}-hepsi`, 40);
  if (p.length < 9) return null;
  const buyukler = await kes(`yuru-${kod}-hepsi`, 40, 0.15);
  const kyler = buyukler.map((x) => x.ky);
  const cizgi = (Math.min(...kyler) + Math.max(...kyler)) / 2;
  const ustler = buyukler.filter((x) => x.ky < cizgi);
  const altlar = buyukler.filter((x) => x.ky >= cizgi);
  const yan = bol(ustler, orta(ustler.map((x) => x.width)));
  if (yan.length < 4) return null;
  if (altlar.length < 2) return { yan };
  const ara = altlar.slice(1).map((x, i) => x.kx - altlar[i]!.kx - altlar[i]!.width);
  const k = ara.indexOf(Math.max(...ara)) + 1;
  const grup = (g: Parca[]) => bol(g, (g.at(-1)!.kx + g.at(-1)!.width - g[0]!.kx) / yan.length);
  return { yan, asagi: grup(altlar.slice(0, k)), yukari: grup(altlar.slice(k)) };
}

async function kareYukle(tur: FigurTuru, kod: string, boy: number): Promise<void> {
  const takim: KareTakimi = {};
  const koy = async (yon: Yon, p: Parca[]) => {
    takim[yon] = await duzelt(p, tur, kod, boy);
  };
  const yan = kod === "ari" ? [] : await kes(`video-${kod}`, 30, 0.3);
  if (yan.length >= 4) {
    takim.video = true;
    await koy("yan", yan);
    // Already walking from the side while the other views come.
    KARE.set(tur, takim);
    kareIste();
    for (const [yon, ek, enAz] of YONLER) {
      const p = await kes(`video-${kod}${ek}`, 30, 0.3);
      if (p.length >= enAz) await koy(yon, p);
    }
    return;
  }
  const sayfa = await hepsi(kod);
  if (sayfa) for (const [yon, p] of Object.entries(sayfa)) await koy(yon as Yon, p);
  else
    for (const [yon, ek] of [["yan", ""], ...YONLER.slice(0, 2)] as [Yon, string][]) {
      const p = await kes(`yuru-${kod}${ek}`, 6);
      if (p.length >= 4) await koy(yon, p);
    }
  if (takim.yan) KARE.set(tur, takim);
}

// Loading, when the first army leaves

export const yoldasKod = (): string => depo.json<{ kod?: string }>("brenvald_yoldas")?.kod || "aslan";

async function durguYukle(): Promise<void> {
  const suru = await kes("suru", 5);
  for (const [i, tur] of [
    [0, "koc"],
    [1, "ari"],
    [3, "gergedan"],
  ] as const)
    if (suru[i]) HAYVAN.set(tur, boyaGetir(suru[i].c, 160));
  const dost = await kes(`hayvan-${yoldasKod()}`, 3);
  if (dost[1]) HAYVAN.set("yoldas", boyaGetir(dost[1].c, 270));
  kareIste();
}
const ARABA: [Yon, string][] = [
  ["yan", ""],
  ["asagi", "-on"],
  ["yukari", "-arka"],
  ["caprazAsagi", "-capraz-on"],
  ["caprazYukari", "-capraz-arka"],
];
async function arabaYukle(): Promise<void> {
  for (const [yon, ek] of ARABA) {
    const serit = await resimAl(`gorsel/video-araba${ek}.webp`);
    if (!serit) continue;
    const en = Math.round(serit.width / 12);
    ARABA_YON[yon] = Array.from({ length: 12 }, (_, k) => {
      const g = yuzeyAc(en, serit.height);
      g.drawImage(serit, -k * en, 0);
      return g.canvas;
    });
    if (yon === "yan") HAYVAN.set("araba", ARABA_YON.yan![0]!);
    kareIste();
  }
}

const LISTE = (): [FigurTuru, kod: string, boy: number][] => [
  ["yoldas", yoldasKod(), 62],
  ["gergedan", "gergedan2", 32],
  ["at", "at", 32],
  ["ari", "ari", 32],
  ["koc", "koc", 32],
  ["gozcu", "gozcu", 48],
  ["kucuk", "brenvald6", 76],
  ["brenvald", "brenvald6", 76],
];
function kullanilan(): Set<FigurTuru> {
  const yolda = [...(M.konvoy ? [M.konvoy] : []), ...M.ARKA];
  return new Set(yolda.flatMap((y) => (isi(y.r).dusman === "gozcu" ? ["gozcu" as const] : duzen(y).map((s) => s[0]))));
}

let sefer = 0;
let basladi = false;
/** Loads one kind after the other, those on the road first. */
async function yukle(no: number): Promise<void> {
  await uyu(50);
  if (!HAYVAN.size) await Promise.all([durguYukle(), arabaYukle()]);
  const kalan = LISTE();
  while (kalan.length && no === sefer) {
    const gerek = kullanilan();
    const i = Math.max(
      0,
      kalan.findIndex(([t]) => gerek.has(t) && !KARE.has(t)),
    );
    const [tur, kod, boy] = kalan.splice(i, 1)[0]!;
    if (KARE.has(tur)) continue;
    const oteki = devMi(tur) && KARE.get(tur === "kucuk" ? "brenvald" : "kucuk");
    if (oteki) KARE.set(tur, oteki);
    else await kareYukle(tur, kod, boy).catch(() => {});
    const ilk = KARE.get(tur)?.yan?.[0];
    if (ilk && !HAYVAN.has(tur)) HAYVAN.set(tur, ilk.c);
    kareIste();
    await uyu(60);
  }
}
/** Allies' companions, by their codes. */
export async function dostlariYukle(kodlar: readonly string[]): Promise<void> {
  for (const kod of kodlar) {
    const tur = `d_${kod}` as const;
    if (!KARE.has(tur)) await kareYukle(tur, kod, 62).catch(() => {});
    const ilk = KARE.get(tur)?.yan?.[0];
    if (ilk && !HAYVAN.has(tur)) HAYVAN.set(tur, ilk.c);
  }
}
export function bvKareBasla(): void {
  if (basladi) return;
  basladi = true;
  void yukle(++sefer);
}
/** The device is short of memory, and nobody is on the road. */
function bvKareBirak(): void {
  if (!basladi) return;
  basladi = false;
  sefer++;
  KARE.clear();
}
declare global {
  interface Window {
    bvKareBirak?: typeof bvKareBirak;
  }
}
export function kareYuklemeKur(): void {
  Object.assign(window, { bvKareBasla, bvKareBirak });
}
