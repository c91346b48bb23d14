// Loads what the ground is painted from: land classes, textures, masks, trees and mountains. Whoever paints loads it for
// itself, in most cases the tile worker alone: the masks of the whole world take much memory.
import { dosyaIste, hatGelince } from "../../core/hat";
import type { Kutu } from "../dunya/koordinat";
import { SINIF_H, SINIF_W, type SinifIzgara } from "../dunya/sinif";
import { paketAc } from "../engine/paket";
import { adresi, resimAl, resimYap } from "../engine/resim-al";
import { type Resim, yuzeyAc } from "../engine/yuzey";
import type { SuResimleri } from "./deniz-boya";
import type { KirResimleri, KirTuru } from "./kir-boya";
import { type IcKara, PARCALAR, type Parca, type Yakindan, type ZeminVeri } from "./zemin-boya";

const KLASOR = "gorsel/zemin/";
const sirali = (bas: string, ...nolar: number[]) => nolar.map((n) => `${bas}-${String(n).padStart(2, "0")}`);

const BOLGELER: { ad: string; sn: number; k: Kutu }[] = [
  { ad: "kum", sn: 7, k: { x0: -6621, y0: -5127, x1: 9771, y1: 2787 } },
  { ad: "kar", sn: 1, k: { x0: -8409, y0: -8079, x1: 7239, y1: -4023 } },
  { ad: "tundra", sn: 8, k: { x0: -9603, y0: -8175, x1: 12681, y1: -6033 } },
];

// Land classes

const BOY = SINIF_W * SINIF_H;
const baytlar = (adres: string): Promise<Uint8Array | null> =>
  hatGelince(async () => {
    const yanit = await dosyaIste(adresi(adres));
    return yanit.ok ? new Uint8Array(await yanit.arrayBuffer()) : null;
  });
async function gzipAc(b: Uint8Array): Promise<Uint8Array<ArrayBuffer> | null> {
  if (b[0] !== 31 || b[1] !== 139 || typeof DecompressionStream === "undefined") return null;
  const akis = new Blob([b as Uint8Array<ArrayBuffer>]).stream().pipeThrough(new DecompressionStream("gzip"));
  return new Uint8Array(await new Response(akis).arrayBuffer());
}
/** The grid from a file's bytes, which a server may have left compressed; null for anything else. */
export async function izgaraCoz(b: Uint8Array): Promise<SinifIzgara | null> {
  if (b.length === BOY) return b;
  const acik = await gzipAc(b);
  return acik?.length === BOY ? acik : null;
}
/** A grid that knows only the land around the home country. */
async function evIzgarasi(b: Uint8Array | undefined): Promise<SinifIzgara | null> {
  const acik = b && (await gzipAc(b).catch(() => null));
  if (!acik) return null;
  const [i0, j0, en, boy] = new Uint16Array(acik.buffer, 0, 4) as unknown as [number, number, number, number];
  const izgara = new Uint8Array(BOY);
  for (let j = 0; j < boy; j++) izgara.set(acik.subarray(8 + j * en, 8 + (j + 1) * en), (j0 + j) * SINIF_W + i0);
  return izgara;
}
/** In the biome picture each class has its own red. */
const KIRMIZI = [40, 245, 130, 20, 90, 200, 8, 230, 165];
export const kirmizidanSinif: Uint8Array = Uint8Array.from({ length: 256 }, (_, r) =>
  KIRMIZI.reduce((en, k, sinif) => (Math.abs(k - r) < Math.abs(KIRMIZI[en]! - r) ? sinif : en), 0),
);
async function biyomdan(): Promise<SinifIzgara | undefined> {
  const resim = await resimAl(`${KLASOR}biyom-dunya.png`);
  if (!resim) return undefined;
  const c = yuzeyAc(SINIF_W, SINIF_H, { willReadFrequently: true });
  c.drawImage(resim, 0, 0);
  const { data } = c.getImageData(0, 0, SINIF_W, SINIF_H);
  return Uint8Array.from({ length: BOY }, (_, i) => kirmizidanSinif[data[4 * i]!]!);
}
export async function sinifAl(): Promise<SinifIzgara | undefined> {
  try {
    const b = (await baytlar(`${KLASOR}k-sinif.bin`)) ?? (await baytlar(`${KLASOR}k-sinif.bin.gz`));
    const izgara = b && (await izgaraCoz(b));
    if (izgara) return izgara;
  } catch {}
  return biyomdan().catch(() => undefined);
}

// Pictures

type Al = (ad: string) => Promise<Resim | undefined>;
/** The pictures of one file. A browser that can't read them gets an older format, from a file of its own. */
function resimli(paket: string, al = paketAc(`${KLASOR}${paket}.paket`)): Al {
  let eski: typeof al | undefined;
  const coz = async (b: BlobPart | undefined) => (b === undefined ? b : resimYap(new Blob([b])));
  return async (ad) => {
    const b = await al(ad);
    const resim = await coz(b);
    if (resim || !b) return resim;
    eski ??= paketAc(`${KLASOR}${paket}-webp.paket`);
    return coz(await eski(ad));
  };
}
const hepsi = async (al: Al, adlar: string[]): Promise<Resim[]> =>
  (await Promise.all(adlar.map(al))).filter((r) => r !== undefined);
/** How many pictures there are of each group of the open country. */
const KIR: Record<KirTuru, number> = { tarla: 8, golet: 2, koru: 4, kaya: 3, cali: 4 };
/** Land on which nothing grows. */
export const CIPLAK = {
  kir: { tarla: [], golet: [], koru: [], kaya: [], cali: [] } satisfies KirResimleri,
  ...{ cayir: undefined, yakin: undefined, doku: [], agac: [], dag: [], colAgac: [], karAgac: [] },
};
async function kirAl(al: Al): Promise<KirResimleri> {
  const turler = Object.entries(KIR).map(async ([tur, kac]) => {
    const nolar = Array.from({ length: kac }, (_, i) => i + 1);
    return [tur, await hepsi(al, sirali(tur, ...nolar))];
  });
  return Object.fromEntries(await Promise.all(turler)) as KirResimleri;
}

async function suAl(al: Al): Promise<SuResimleri> {
  const [kayalik, yelken, balik] = await Promise.all([
    hepsi(al, sirali("kayalik", 1, 2, 3)),
    hepsi(al, sirali("yelken", 1, 2)),
    hepsi(al, sirali("balik", 1, 2)),
  ]);
  return { kayalik, yelken, balik };
}

async function icKara(b: Uint8Array | undefined): Promise<IcKara | undefined> {
  const acik = b && (await gzipAc(b).catch(() => null));
  if (!acik) return undefined;
  const [en, boy] = new Uint16Array(acik.buffer, 0, 2) as unknown as [number, number];
  return { en, boy, dolu: acik.subarray(4) };
}

async function bolgeAl(al: Al, sira: number): Promise<ZeminVeri["doku"]> {
  const { ad, sn, k } = BOLGELER[sira]!;
  const [im, m] = await Promise.all([al(ad), al(`k-doku-${sn}`)]);
  return im && m ? [{ im, m, sn, k }] : [];
}
async function yakindanAl(al: Al): Promise<Yakindan> {
  const [cimen, cayir, kir, agac, dag] = await Promise.all([
    al("cimen"),
    al("cayir"),
    kirAl(al),
    hepsi(al, sirali("cam", 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12)),
    hepsi(al, sirali("dag", 1, 2, 3, 6)),
  ]);
  return { ...(cimen && { cimen }), cayir, kir, agac, dag };
}

export interface Zemin {
  /** The home country's bare land, and whatever else has come. */
  veri: ZeminVeri;
  gelen: ReadonlySet<Parca>;
  /** Fetches a part when it is first wanted. */
  iste: (parca: Parca) => Promise<void>;
}
/** Null when something is missing without which there is no ground; other missing pictures are simply not painted. */
export async function zeminAc(): Promise<Zemin | null> {
  const paket = paketAc(`${KLASOR}yuz.paket`);
  const yuz = resimli("yuz", paket);
  const [evSinif, ic, cimen, ton] = await Promise.all([
    paket("sinif").then(evIzgarasi),
    paket("ic").then(icKara),
    yuz("cimen"),
    yuz("k-tr-ton"),
  ]);
  const sinif = evSinif ?? (await sinifAl());
  if (!sinif || !cimen) return null;
  const tr = ic && ton && { ic, ton };
  const veri: ZeminVeri = { sinif, cimen, tr, ...CIPLAK };

  let evPaketi: Al | undefined;
  const ev: Al = (ad) => {
    evPaketi ??= resimli("ev");
    return evPaketi(ad);
  };
  const parcalar: Record<Parca, () => Promise<void>> = {
    async kiyi() {
      const al = resimli("kiyi");
      const [kara, kiyi, deniz, su] = await Promise.all([al("k-tr-kara"), al("k-tr-kiyi"), al("deniz"), suAl(al)]);
      Object.assign(veri, { deniz, su });
      veri.tr = veri.tr && kara && kiyi && { ...veri.tr, kara, kiyi };
    },
    async ev() {
      Object.assign(veri, await yakindanAl(ev), { cimen });
    },
    async bolge() {
      const [kum, kar, colAgac, karAgac] = await Promise.all([
        bolgeAl(ev, 0),
        bolgeAl(ev, 1),
        hepsi(ev, [...sirali("palm", 1, 2, 3), ...sirali("kaktus", 1)]),
        hepsi(ev, sirali("karcam", 1, 2)),
      ]);
      Object.assign(veri, { doku: [...kum, ...kar], colAgac, karAgac });
    },
    async yakin() {
      veri.yakin = await yakindanAl(resimli("yakin"));
    },
    async dunya() {
      const uzak = resimli("dunya");
      const [tamSinif, tundra, kara, kiyi, ton] = await Promise.all([
        evSinif ? sinifAl() : sinif,
        bolgeAl(uzak, 2),
        ...["k-kara", "k-kiyi", "k-ton"].map(uzak),
        iste("bolge"), // its ground lies under that of the others
      ] as const);
      if (!tamSinif || !kara) throw new Error("ground data is missing");
      sinif.set(tamSinif);
      Object.assign(veri, { kara, kiyi, ton, doku: [...veri.doku, ...tundra] });
    },
  };
  const gelen = new Set<Parca>();
  const isler = new Map<Parca, Promise<void>>();
  const iste = (parca: Parca): Promise<void> => {
    const is = isler.get(parca) ?? parcalar[parca]().then(() => void gelen.add(parca));
    isler.set(parca, is);
    return is;
  };
  return { veri, gelen, iste };
}
/** All of it. */
export async function zeminYukle(): Promise<ZeminVeri | null> {
  const zemin = await zeminAc();
  if (!zemin) return null;
  return Promise.all(PARCALAR.map(zemin.iste)).then(
    () => zemin.veri,
    () => null,
  );
}

const yakindanTamam = (v?: Yakindan): boolean =>
  !!(v?.cimen && v.cayir) &&
  Object.entries(KIR).every(([tur, kac]) => v.kir[tur as KirTuru].length === kac) &&
  v.agac.length === 12 &&
  v.dag.length === 4;
/** Has every picture of a part arrived? */
const TAMAM: Record<Parca, (v: ZeminVeri) => boolean> = {
  kiyi: (v) => !!(v.deniz && v.tr?.kara),
  ev: yakindanTamam,
  bolge: (v) => v.doku.length > 1 && v.colAgac.length === 4 && v.karAgac.length === 2,
  yakin: (v) => yakindanTamam(v.yakin),
  dunya: (v) => !!(v.ton && v.kiyi) && v.doku.length === 3,
};
export const zeminTamam = (v: ZeminVeri, parcalar: readonly Parca[]): boolean => parcalar.every((p) => TAMAM[p](v));
