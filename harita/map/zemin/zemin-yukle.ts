// Loads what the ground is painted from: land classes, textures, masks, trees and mountains. Whoever paints loads it for
// itself, in most cases the tile worker alone: the masks of the whole world take much memory.
import type { Kutu } from "../dunya/koordinat";
import { SINIF_H, SINIF_W, type SinifIzgara } from "../dunya/sinif";
import { paketAc } from "../engine/paket";
import { adresi, resimAl, resimYap } from "../engine/resim-al";
import { olcekle, type Resim, yuzeyAc } from "../engine/yuzey";
import type { KirResimleri, KirTuru } from "./kir-boya";
import type { EvdeGerek, IcKara, Yakindan, ZeminKat, ZeminVeri } from "./zemin-boya";

const KLASOR = "gorsel/zemin/";
const sirali = (bas: string, ...nolar: number[]) => nolar.map((n) => `${bas}-${String(n).padStart(2, "0")}`);

const BOLGELER: { ad: string; sn: number; k: Kutu }[] = [
  { ad: "kum", sn: 7, k: { x0: -6621, y0: -5127, x1: 9771, y1: 2787 } },
  { ad: "kar", sn: 1, k: { x0: -8409, y0: -8079, x1: 7239, y1: -4023 } },
  { ad: "tundra", sn: 8, k: { x0: -9603, y0: -8175, x1: 12681, y1: -6033 } },
];

// Land classes

const BOY = SINIF_W * SINIF_H;
async function baytlar(adres: string): Promise<Uint8Array | null> {
  const yanit = await fetch(adresi(adres)).catch(() => null);
  return yanit?.ok ? new Uint8Array(await yanit.arrayBuffer()) : null;
}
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
async function katAl(al: Al): Promise<Partial<ZeminKat>> {
  const [kara, kiyi, ton] = await Promise.all(["k-kara", "k-kiyi", "k-ton"].map(al));
  return { kara, ton, kiyi };
}
/** How many pictures there are of each group of the open country. */
const KIR: Record<KirTuru, number> = { tarla: 8, golet: 2, koru: 4, kaya: 3, cali: 4 };
const BOS_KIR: KirResimleri = { tarla: [], golet: [], koru: [], kaya: [], cali: [] };
async function kirAl(al: Al): Promise<KirResimleri> {
  const turler = Object.entries(KIR).map(async ([tur, kac]) => {
    const nolar = Array.from({ length: kac }, (_, i) => i + 1);
    return [tur, await hepsi(al, sirali(tur, ...nolar))];
  });
  return Object.fromEntries(await Promise.all(turler)) as KirResimleri;
}

/** Side of one square of `IcKara`, in pixels of the mask. */
const IC_KARE = 16;
function icKara(kara: Resim): IcKara {
  const kucuk = olcekle(kara, kara.width / IC_KARE, kara.height / IC_KARE);
  const { width: en, height: boy } = kucuk;
  const c = yuzeyAc(en, boy, { willReadFrequently: true });
  c.drawImage(kucuk, 0, 0);
  const { data } = c.getImageData(0, 0, en, boy);
  const dolu = Uint8Array.from({ length: en * boy }, (_, n) => {
    for (let j = -1; j <= 1; j++) for (let i = -1; i <= 1; i++) if (!(data[4 * (n + j * en + i) + 3]! >= 254)) return 0;
    return 1;
  });
  return { en, boy, dolu };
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

/** What can be painted before all has arrived. */
interface Yarisi {
  /** The home country's bare land. */
  sade: (v: ZeminVeri) => void;
  /** All of the home country but its sand and snow: see `evdeGerek`. */
  ev: (v: ZeminVeri) => void;
  /** These, too. */
  bolge: (v: ZeminVeri) => void;
  /** The same for the nearest view. */
  yakin: (v: ZeminVeri) => void;
  /** What the first view does not need waits for these: the nearest view's pictures, and the rest of the world's. */
  yakina: Promise<unknown>;
  devam: Promise<unknown>;
}
/** Null when something is missing without which there is no ground; other missing pictures are simply not painted. */
export async function zeminYukle(yarisi?: Yarisi): Promise<ZeminVeri | null> {
  const paket = paketAc(`${KLASOR}yuz.paket`);
  const yuz = resimli("yuz", paket);
  const bitki = resimli("ev");
  const [evSinif, cimen, ton, kara, kiyi, deniz] = await Promise.all([
    paket("sinif").then(evIzgarasi),
    ...["cimen", "k-tr-ton", "k-tr-kara", "k-tr-kiyi", "deniz"].map(yuz),
  ] as const);
  const sinif = evSinif ?? (await sinifAl());
  if (!sinif || !cimen) return null;
  const tr = kara && ton && kiyi ? { kara, ton, kiyi, ic: icKara(kara) } : undefined;
  const sade = { sinif, cimen, deniz, tr, kir: BOS_KIR, doku: [], agac: [], dag: [], colAgac: [], karAgac: [] };
  if (tr) yarisi?.sade({ ...sade, ...tr });
  const yakindan = Promise.resolve(yarisi && Promise.race([yarisi.yakina, yarisi.devam])).then(() =>
    yakindanAl(resimli("yakin")),
  );
  const ciplak = { ...sade, ...(await yakindanAl(bitki)), cimen };
  if (tr) yarisi?.ev({ ...ciplak, ...tr });
  const [kum, kar, colAgac, karAgac] = await Promise.all([
    bolgeAl(bitki, 0),
    bolgeAl(bitki, 1),
    hepsi(bitki, [...sirali("palm", 1, 2, 3), ...sirali("kaktus", 1)]),
    hepsi(bitki, sirali("karcam", 1, 2)),
  ]);
  const evde = { ...ciplak, doku: [...kum, ...kar], colAgac, karAgac };
  if (tr) yarisi?.bolge({ ...evde, ...tr });

  if (tr) void yakindan.then((yakin) => yarisi?.yakin({ ...evde, ...tr, yakin }));
  await yarisi?.devam;
  const uzak = resimli("dunya");
  const [yakin, tamSinif, dunya, tundra] = await Promise.all([
    yakindan,
    evSinif ? sinifAl() : sinif,
    katAl(uzak),
    bolgeAl(uzak, 2),
  ]);
  if (!tamSinif) return null;
  sinif.set(tamSinif); // all that was handed out goes on with it
  return dunya.kara ? { ...evde, yakin, ...dunya, kara: dunya.kara, doku: [...evde.doku, ...tundra] } : null;
}
const yakindanTamam = (v?: Yakindan): boolean =>
  !!(v?.cimen && v.cayir) &&
  Object.entries(KIR).every(([tur, kac]) => v.kir[tur as KirTuru].length === kac) &&
  v.agac.length === 12 &&
  v.dag.length === 4;
/** Has every picture of the home country arrived, as a view shows it? */
export const evTamam = (v: ZeminVeri, gerek: EvdeGerek): boolean =>
  !!(v.deniz && v.tr) &&
  yakindanTamam(v) &&
  (gerek === "ev" || (v.doku.length > 1 && v.colAgac.length === 4 && v.karAgac.length === 2)) &&
  (gerek !== "yakin" || yakindanTamam(v.yakin));
/** Has every picture arrived? */
export const zeminTamam = (v: ZeminVeri): boolean => evTamam(v, "yakin") && !!(v.ton && v.kiyi) && v.doku.length === 3;
