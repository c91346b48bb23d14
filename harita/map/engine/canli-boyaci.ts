// Who paints what lives: a worker, or the page itself where there is none or it has broken.
import { BV } from "../../core/bv";
import { CANLI } from "./canli-basla";
import type { CanliIstek, CanliYanit } from "./canli-isci";
import { iscisiz } from "./isci";
import { KayitKalemi, UzakResim } from "./kalem";
import type { Oynatici } from "./oynat";
import type { Firca, Resim } from "./yuzey";

/** The canvases that show: one of them at a time, while the other is painted for another view. */
export let tuvaller: HTMLCanvasElement[] = [];
let sayfa: Oynatici | undefined;
/** It is painted before `boyat` returns. */
export const hemenBoyar = (): boolean => !CANLI.isci;
export const boyaciHazir = (): boolean => !!(CANLI.isci || sayfa);

/** The pictures that the painter has, or that are on their way to him, by their numbers. */
let numaralar = new WeakMap<Resim, number>();
let sonNo = 0;
let yeniler: [no: number, resim: Resim][] = [];
/** What nobody can draw any more need not be kept there either. */
let birakilan: number[] = [];
const gidenler = new FinalizationRegistry<number>((no) => birakilan.push(no));
function resimNo(resim: Resim | UzakResim): number {
  if (resim instanceof UzakResim) return resim.no;
  let no = numaralar.get(resim);
  if (no === undefined) {
    no = ++sonNo;
    numaralar.set(resim, no);
    yeniler.push([no, resim]);
  }
  return no;
}
export let kalem = new KayitKalemi(resimNo);

let bitti: (() => void) | undefined;
const yolla = (istek: CanliIstek, devir: Transferable[] = []) => CANLI.isci?.postMessage(istek, devir);
/** Until the last painting is with the painter, with all its pictures. */
let gidiyor: Promise<unknown> = Promise.resolve();
/** Since when he has it. Before that nobody may hand him the next one, which names texts that come with this one. */
export let ulasti = 0;

/** Large pictures on their way to him, by their numbers. */
const beklenen = new Map<number, (boy?: readonly [en: number, boy: number]) => void>();
/** Decodes a picture where the painter has it, and nobody else. Rejects what can't be decoded there. */
export async function boyaciyaVer(dosya: Blob): Promise<UzakResim | Resim> {
  if (!CANLI.isci) return createImageBitmap(dosya);
  const no = ++sonNo;
  const boy = await new Promise<readonly [number, number] | undefined>((tamam) => {
    beklenen.set(no, tamam);
    yolla({ t: "resim", no, dosya });
  });
  if (boy) return new UzakResim(no, ...boy);
  if (CANLI.isci) throw new Error("not decoded");
  return createImageBitmap(dosya); // the painter has broken meanwhile
}
/** Does whoever paints now have this picture? */
export const boyacida = (resim: Resim | UzakResim): boolean => !(resim instanceof UzakResim) || !!CANLI.isci;
/** Nobody will draw it any more. */
export function boyacidanAl(resim: Resim | UzakResim): void {
  if (resim instanceof UzakResim) void gidiyor.then(() => yolla({ t: "birak", nolar: [resim.no] }));
  else if ("close" in resim) resim.close();
}
/** He goes, with his pictures and canvases; `boyaciKur` brings another one. */
export function boyaciGitsin(): void {
  CANLI.isci?.terminate();
  CANLI.isci = bitti = undefined;
  tuvaller = [];
  [numaralar, yeniler, kalem] = [new WeakMap(), [], new KayitKalemi(resimNo)];
  for (const tamam of beklenen.values()) tamam();
  beklenen.clear();
}

/** `degisti`: there are other canvases, and all is to be painted again. */
export function boyaciKur(degisti: () => void): void {
  const tuvalAc = () => {
    tuvaller = [0, 1].map(() => document.createElement("canvas"));
  };
  const sayfada = async () => {
    const { Oynatici } = await iscisiz();
    sayfa = new Oynatici(tuvaller.map((c) => c.getContext("2d") as Firca));
    degisti();
  };
  tuvalAc();
  const { isci } = CANLI;
  if (!isci) return void sayfada();
  isci.onmessage = ({ data }: MessageEvent<CanliYanit>) => {
    if (data.t === "bitti") return bitti?.();
    beklenen.get(data.no)?.(data.boy);
    beklenen.delete(data.no);
  };
  isci.onerror = (o) => {
    BV.taniGonder?.(`CANLI ISCI KAPANDI ${o.message}`);
    boyaciGitsin();
    tuvalAc();
    void sayfada();
  };
  const devredilen = tuvaller.map((c) => c.transferControlToOffscreen());
  yolla({ t: "tuval", tuvaller: devredilen }, devredilen);
}

/** Hands over what the brush has written down. */
export function boyat(gorunmez: boolean, tamam: () => void): void {
  gidiyor = gonder(gorunmez, tamam);
}
async function gonder(gorunmez: boolean, tamam: () => void): Promise<void> {
  const kayit = kalem.al();
  const gelen = yeniler;
  yeniler = [];
  if (sayfa) {
    sayfa.oynat(kayit, new Map(gelen));
    numaralar = new WeakMap();
    return tamam();
  }
  bitti = tamam;
  ulasti = Number.POSITIVE_INFINITY; // a slow phone needs seconds to copy a picture
  const { isci } = CANLI;
  const resimler: [number, ImageBitmap][] = [];
  if (gelen.length)
    await Promise.all(
      gelen.map(async ([no, resim]) => {
        gidenler.register(resim, no);
        const kopya = await createImageBitmap(resim).catch(() => null);
        if (kopya) resimler.push([no, kopya]);
      }),
    );
  if (isci !== CANLI.isci) return; // he has gone meanwhile, and another one knows nothing of this record
  const giden = birakilan;
  birakilan = [];
  const acik = !document.getElementById("bvperde");
  ulasti = performance.now();
  yolla({ t: "boya", gorunmez, acik, kayit, resimler, birakilan: giden }, [
    kayit.komutlar.buffer,
    ...resimler.map(([, r]) => r),
  ]);
}
