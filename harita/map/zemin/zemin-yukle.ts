// Loads what the ground is painted from: land classes, textures, masks, trees and mountains. Whoever paints loads it for
// itself, in most cases the tile worker alone: the masks of the whole world take much memory.
import type { Kutu } from "../dunya/koordinat";
import { SINIF_H, SINIF_W, type SinifIzgara } from "../dunya/sinif";
import { adresi, resimAl, resimlerAl } from "../engine/resim-al";
import { olcekle, type Resim, yuzeyAc } from "../engine/yuzey";
import type { KirResimleri, KirTuru } from "./kir-boya";
import type { IcKara, ZeminKat, ZeminVeri } from "./zemin-boya";

const KLASOR = "gorsel/zemin/";
const ad = (n: string) => `${KLASOR}${n}.webp`;
const sirali = (bas: string, ...nolar: number[]) => nolar.map((n) => ad(`${bas}-${String(n).padStart(2, "0")}`));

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
/** The grid from a file's bytes, which a server may have left compressed; null for anything else. */
export async function izgaraCoz(b: Uint8Array): Promise<SinifIzgara | null> {
  if (b.length === BOY) return b;
  if (b[0] !== 31 || b[1] !== 139 || typeof DecompressionStream === "undefined") return null;
  const akis = new Blob([b as Uint8Array<ArrayBuffer>]).stream().pipeThrough(new DecompressionStream("gzip"));
  const acik = new Uint8Array(await new Response(akis).arrayBuffer());
  return acik.length === BOY ? acik : null;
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

async function katAl(on: string): Promise<Partial<ZeminKat>> {
  const [kara, kiyi, ton] = await Promise.all(["kara", "kiyi", "ton"].map((n) => resimAl(ad(`${on}-${n}`))));
  return { kara, ton, kiyi };
}
/** How many pictures there are of each group of the open country. */
const KIR: Record<KirTuru, number> = { tarla: 8, golet: 2, koru: 4, kaya: 3, cali: 4 };
async function kirAl(): Promise<KirResimleri> {
  const turler = Object.entries(KIR).map(async ([tur, kac]) => {
    const nolar = Array.from({ length: kac }, (_, i) => i + 1);
    return [tur, await resimlerAl(sirali(tur, ...nolar))];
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

/**
 * Null when something is missing without which there is no ground; other missing pictures are simply not painted. The world's
 * large pictures come last: `evde` gets all others before, enough for the views of the home country (`evdeMi`).
 */
export async function zeminYukle(evde?: (v: ZeminVeri) => void): Promise<ZeminVeri | null> {
  const [sinif, cimen, cayir, kir, tr, deniz, doku, agac, dag, colAgac, karAgac] = await Promise.all([
    sinifAl(),
    resimAl(ad("cimen")),
    resimAl(ad("cayir")),
    kirAl(),
    katAl("k-tr"),
    resimAl(ad("deniz")),
    Promise.all(
      BOLGELER.map(async ({ ad: bolge, sn, k }) => {
        const [im, m] = await Promise.all([resimAl(ad(bolge)), resimAl(ad(`k-doku-${sn}`))]);
        return im && m ? [{ im, m, sn, k }] : [];
      }),
    ),
    resimlerAl(sirali("cam", 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12)),
    resimlerAl(sirali("dag", 1, 2, 3, 6)),
    resimlerAl([...sirali("palm", 1, 2, 3), ...sirali("kaktus", 1)]),
    resimlerAl(sirali("karcam", 1, 2)),
  ]);
  if (!sinif || !cimen) return null;
  const { kara, ton, kiyi } = tr;
  const ev = kara && ton && kiyi ? { kara, ton, kiyi, ic: icKara(kara) } : undefined;
  const veri = {
    sinif,
    cimen,
    cayir,
    kir,
    deniz,
    tr: ev,
    doku: doku.flat(),
    agac,
    dag,
    colAgac,
    karAgac,
  };
  if (ev) evde?.({ ...veri, ...ev });
  const dunya = await katAl("k");
  return dunya.kara ? { ...veri, ...dunya, kara: dunya.kara } : null;
}
/** Has every picture arrived? Only such ground is worth keeping for the next visit. */
export const zeminTamam = (v: ZeminVeri): boolean =>
  !!(v.cayir && v.deniz && v.ton && v.kiyi && v.tr) &&
  Object.entries(KIR).every(([tur, kac]) => v.kir[tur as KirTuru].length === kac) &&
  v.doku.length === 3 &&
  v.agac.length === 12 &&
  v.dag.length === 4 &&
  v.colAgac.length === 4 &&
  v.karAgac.length === 2;
